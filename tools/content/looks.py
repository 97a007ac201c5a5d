"""What the battle must know of the drawings: when a blow lands, how large effects are, and which are somebody's own."""
import json
import re

from cast import BOSSES, MONSTERS, UNITS

# The movement of an attack while nobody has drawn the character; afterwards skeleton/characters.json tells.
BY_CLASS = dict(archer='biped shoot', cavalry_melee='cavalry charge', cavalry_range='cavalry slash',
                aerial_range='cavalry slash')
BY_RIG = dict(biped='swing', beast='bite', flyer='dive', blob='slam', giant='slam', cavalry='charge')
HEAVY = dict(beast='swipe')                                      # guards, brutes and bosses
FROM_AFAR = dict(beast='swipe', flyer='breath', blob='spit')     # shooters, bombers and mages
HIT_POSE = 0.14     # seconds into their fall: still up, and surprised
EFFECT_SIZE = dict(small=0.8, medium=1, large=1.4, captain=1.7, lord=2)
# How large they stand on maps and in panels, where all share the same room.
PICTURE_SIZE = dict(small=1, medium=1, large=0.8, captain=0.7, lord=0.6)
MOUNTED = 0.85
# Whose drawing stands in until a character has its own.
SIMILAR = dict(sword='swordsman', shield='guard', spear='spearman', archer='archer', cavalry_melee='boarknight',
               cavalry_range='wolfrider', fairy='fairy', paladin='paladin', wizard='mage', warrior='warrior',
               aerial_range='wolfrider', assassin='assassin', gunner='gunner', cannon='gunner', animal='gunner',
               biped='goblin', beast='wolf', flyer='bat', blob='slime', giant='ogre', cavalry='wolfrider')
SIZE = dict(small=0.85, medium=1, large=1.25, captain=1.6, lord=1.8)

CATEGORIES = [      # start of an effect's name, what it is for
    ('hit_impact_', 'hit_impact'), ('burst_impact_', 'burst_impact'), ('slash_', 'slash_hit'), ('explode_', 'explode'),
    ('skill_anticipation_', 'skill_anticipation'), ('vfx_aura_skill_', 'skill_aura'), ('skill_caster_', 'skill_caster'),
    ('skill_explode_', 'skill_explode')]


def everybody():
    """Key, rig and movement of the attack, size, whom it resembles."""
    for key, unit_class, *_ in UNITS:
        yield key, *BY_CLASS.get(unit_class, 'biped swing').split(), 'medium', SIMILAR[unit_class]
    for _, key, rig, size, kind in MONSTERS:
        special = FROM_AFAR if kind in ('shooter', 'bomber', 'mage') else HEAVY if kind in ('guard', 'brute') else {}
        yield key, rig, special.get(rig, BY_RIG[rig]), size, SIMILAR[rig]
    for places, key, rig, health, *_ in BOSSES:
        yield key, rig, HEAVY.get(rig, BY_RIG[rig]), 'lord' if float(health) > 8 else 'captain', SIMILAR[rig]


def own_effects(keys, names):
    """{character: [effects made for it]}, found by their names."""
    found = {}
    for name in names:
        name_of_unit = name.replace('calvary', 'cavalry')
        for start, category in CATEGORIES:
            owner = next((key for key in keys if re.fullmatch(f'{start}(ally_)?{key}(_.*)?', name_of_unit)), None)
            if owner:
                if start == 'hit_impact_' and name.endswith('_activeskill'):
                    category = 'skill_hit_impact'
                found.setdefault(owner, []).append(dict(type=category, vfxType=name))
    return found


def write(path, member, entries):
    """One entry a line, so that a change shows."""
    lines = ',\n'.join('  ' + json.dumps(entry) for entry in entries)
    path.write_text(f'{{ "{member}": [\n{lines}\n] }}\n', encoding='utf-8')


def said(drawn, key, member):
    """A row that is like another one leaves out what is the same."""
    row = drawn[key]
    return row[member] if member in row else said(drawn, row['like'], member)


def impact(movement):
    """When it lands, as a share of its length."""
    return round(movement['impact'] / movement['length'], 2)


def write_all(content):
    def read(name):
        text = (content / 'skeleton' / f'{name}.json').read_text(encoding='utf-8')
        return json.loads(re.sub(r'^(\s*\{?)\s*//.*$|(?<=[\s,{}])// .*$', r'\1', text, flags=re.M))

    drawn, rigs = read('characters'), {rig: read(rig) for rig in [*BY_RIG, 'worm', 'cannon']}
    blows, poses, effect_sizes, picture_sizes, stand_ins = [], [], [], [], {}
    for key, rig, movement, size, similar in everybody():
        if key in drawn:
            rig, movement = said(drawn, key, 'rig'), said(drawn, key, 'animations')['attack']
        else:
            stand_ins[key] = dict(like=similar, size=SIZE[size], animations=dict(attack=movement))
        movements = rigs[rig]['animations']
        blows.append(dict(name=key, values=[impact(movements[movement])]))
        if key in drawn and 'active_skill' in said(drawn, key, 'animations'):
            blows[-1]['valuesActive'] = [impact(movements[said(drawn, key, 'animations')['active_skill']])]
        poses.append(dict(resource_char=key, type='die', time=HIT_POSE))
        effect_sizes.append(dict(resource_char=key, size=EFFECT_SIZE[size]))
        picture_sizes.append(dict(resource_char=key, scale=MOUNTED if rig == 'cavalry' else PICTURE_SIZE[size]))
    enums = (content.parent / 'game/data/enums.txt').read_text(encoding='utf-8')
    names = re.search(r'^VFXType .*?\n\n', enums, flags=re.M | re.S).group().split()
    effects = own_effects([key for key, *_ in UNITS], names)
    assets = content / 'assets'
    rows = ',\n'.join(f'  {json.dumps(key)}: {json.dumps(row)}' for key, row in stand_ins.items())
    (content / 'skeleton/stand-ins.json').write_text(f'{{\n{rows}\n}}\n', encoding='utf-8')
    write(assets / 'unit-impacts.json', 'datas', blows)
    write(assets / 'unit-hit-poses.json', 'attributes', poses)
    write(assets / 'unit-effect-sizes.json', 'datas', effect_sizes)
    write(assets / 'unit-picture-sizes.json', 'attributes', picture_sizes)
    write(assets / 'unit-effects.json', 'datas', [
        dict(resource_char=key, vfxTypes=own) for key, own in effects.items()])
