"""What the battle must know of the drawings: when a blow lands, how large effects are, and which are somebody's own."""
import json
import re
import sys

from cast import BOSSES, MONSTERS, UNITS

HIT_POSE = 0.14     # seconds into their fall: still up, and surprised
EFFECT_SIZE = dict(small=0.8, medium=1, large=1.4, captain=1.7, lord=2)
# How large they stand on maps and in panels, where all share the same room.
PICTURE_SIZE = dict(small=1, medium=1, large=0.8, captain=0.7, lord=0.6)
MOUNTED = 0.85
TALL = dict(daroza_vuzavu=0.8, hercules_warrior=0.85, caesar_shield=0.87, saintgermain_wizard=0.88, minerva_spear=0.92,
            furry_warrior=0.92, leonidas_spear=0.95, tristan_archer=0.95, human_sword=0.95, hashashin_assassin=0.95,
            hecate_wizard=0.95)  # hats count

CATEGORIES = [      # start of an effect's name, what it is for
    ('hit_impact_', 'hit_impact'), ('burst_impact_', 'burst_impact'), ('slash_', 'slash_hit'), ('explode_', 'explode'),
    ('skill_anticipation_', 'skill_anticipation'), ('vfx_aura_skill_', 'skill_aura'), ('skill_caster_', 'skill_caster'),
    ('skill_explode_', 'skill_explode')]
# Whose moment is another one: it comes down on whom it hits, or friends wear it. None: another effect shows it.
MOMENTS = dict(
    skill_explode_saintgermain_wizard='skill_target_explode', skill_explode_artemis_archer='skill_target_explode',
    skill_explode_hecate_wizard='skill_target_explode', skill_explode_marksman_gunner=None,
    skill_explode_daroza_vuzavu=None, vfx_aura_skill_caesar_shield='se_shield', vfx_aura_skill_joan_paladin='se_buff')

SWING = 0.05            # seconds from where a weapon's arc begins to the blow
ARC = [0.5, 0]          # from his body to its middle
THRUST = [0.95, 0.55]   # from his feet to where it ends


def everybody():
    """Key and size."""
    for key, *_ in UNITS:
        yield key, 'medium'
    for _, key, _, size, _ in MONSTERS:
        yield key, size
    for _, key, _, health, *_ in BOSSES:
        yield key, 'lord' if float(health) > 8 else 'captain'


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
                category = next((moment for own, moment in MOMENTS.items() if name.startswith(own)), category)
                if category:
                    found.setdefault(owner, []).append(dict(type=category, vfxType=name))
    return found


def with_the_blow(effect, strikes):
    """What belongs to a blow that lands after so many seconds is seen then, not when he lifts his arm."""
    if effect['type'] == 'slash_hit':
        return effect | dict(offset=ARC, delay=round(strikes - SWING, 2))
    if effect['type'] == 'burst_impact':
        return effect | dict(offset=THRUST, delay=strikes)
    return effect


def captain_effects(strikes):
    """For each of the skills that a captain can have; it strikes after so many seconds."""
    return [dict(type='skill_unit_enemy_active_knockback', vfxType='vfx_captain_stomp', delay=strikes),
            dict(type='skill_unit_enemy_active_melee', vfxType='vfx_captain_blow'),
            dict(type='skill_unit_enemy_active_shield', vfxType='vfx_skeleton_enemy_shield')]


def text(member, entries):
    """One entry a line, so that a change shows."""
    lines = ',\n'.join('  ' + json.dumps(entry) for entry in entries)
    return f'{{ "{member}": [\n{lines}\n] }}\n'


def first_values(file, member, entries):
    """Who has a line already keeps it, as the developers' tools have set it. Without its line it is made anew."""
    def name(entry):
        return next(iter(entry.values()))

    lines = {name(entry): entry for entry in json.loads(file.read_text(encoding='utf-8'))[member]}
    made = {name(entry): entry for entry in entries}
    still_here = {key for key, _ in everybody()}
    return text(member, (made | {key: line for key, line in lines.items() if key in still_here}).values())


def said(drawn, key, member):
    """A row that is like another one leaves out what is the same."""
    row = drawn[key]
    return row[member] if member in row else said(drawn, row['like'], member)


def impact(movement):
    """When it lands, as a share of its length."""
    return round(movement['impact'] / movement['length'], 2)


def files(content):
    """{name in content/assets: text}"""
    def read(name):
        text = (content / 'skeleton' / f'{name}.json').read_text(encoding='utf-8')
        return json.loads(re.sub(r'^(\s*\{?)\s*//.*$|(?<=[\s,{}])// .*$', r'\1', text, flags=re.M))

    drawn = read('characters')
    undrawn = [key for key, _ in everybody() if key not in drawn]
    if undrawn:
        sys.exit(f'content/skeleton/characters.json has no row for {", ".join(undrawn)}')
    rigs = {rig: read(rig) for rig in {row['rig'] for row in drawn.values() if 'rig' in row}}
    blows, poses, effect_sizes, picture_sizes = [], [], [], []
    for key, size in everybody():
        rig, means = said(drawn, key, 'rig'), said(drawn, key, 'animations')
        movements = rigs[rig]['animations']
        blows.append(dict(name=key, values=[impact(movements[means['attack']])]))
        if 'active_skill' in means:
            blows[-1]['valuesActive'] = [impact(movements[means['active_skill']])]
        poses.append(dict(resource_char=key, type='die', time=HIT_POSE))
        effect_sizes.append(dict(resource_char=key, size=EFFECT_SIZE[size]))
        picture = MOUNTED if rig == 'cavalry' else TALL.get(key, PICTURE_SIZE[size])
        picture_sizes.append(dict(resource_char=key, scale=picture))
    enums = (content.parent / 'game/data/enums.txt').read_text(encoding='utf-8')
    names = re.search(r'^VFXType .*?\n\n', enums, flags=re.M | re.S).group().split()

    def strikes(key):
        return rigs[said(drawn, key, 'rig')]['animations'][said(drawn, key, 'animations')['attack']]['impact']

    effects = {key: [with_the_blow(effect, strikes(key)) for effect in own]
               for key, own in own_effects([key for key, *_ in UNITS], names).items()}
    for _, key, *_ in BOSSES:
        effects[key] = captain_effects(strikes(key))
    effects = [dict(resource_char=key, vfxTypes=own) for key, own in effects.items()]
    tuned = {'unit-impacts.json': ('datas', blows), 'unit-hit-poses.json': ('attributes', poses),
             'unit-effect-sizes.json': ('datas', effect_sizes), 'unit-effects.json': ('datas', effects)}
    return {name: first_values(content / 'assets' / name, *rows) for name, rows in tuned.items()} | {
        'unit-picture-sizes.json': text('attributes', picture_sizes)}
