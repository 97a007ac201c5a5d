"""The Shivers: their kinds, and the items that carry their strength to each place."""
import columns
from cast import BOSSES, FREEZES_ONLY_IN_WATER, HEAVIER_THAN_A_WHIRLWIND, KINDS, MONSTERS
from curves import *
from units import READY_AFTER, add_basic_skill, add_stats, basic_stats, effect

NUMBER = 1000001
FLYING = dict(bat='aerial_middle', bubbler='aerial_low', wispling='aerial_low')
RIG = {row[1]: row[2] for row in MONSTERS + BOSSES}
SIZE = {row[1]: row[3] for row in MONSTERS}
KIND = {row[1]: row[4] for row in MONSTERS} | {row[1]: 'boss' for row in BOSSES}
BOSS = {row[1]: row for row in BOSSES}
COLLECTION_GOLD, BOSS_COLLECTION_GOLD = 500, 5000
BOSS_SKILL_WAIT = 14


def add_rows():
    """What is the same everywhere: the rows of the kinds, their skills and those of the bosses."""
    for kind, (attack, bullet, hits, targets, h, d, walk, reach, _, special) in KINDS.items():
        shots = dict(shooter='spore', bomber='stone', mage='snow')
        add_basic_skill(f'skill_level_enemy_basic_{kind}_01', bullet, attack, reach, 1.2 if targets > 1 else 1, targets,
                        'all_ally', shots.get(kind, ''), dict(slow=15) if kind == 'mage' else {})
    for key in KIND:
        kind = KIND[key]
        flying = FLYING.get(key, 'aerial_middle') if RIG[key] == 'flyer' else 'ground'
        columns.enemies.add(
            index_name=f'enemy_{key}', attack_type=KINDS[kind][0], move_type=flying,
            character_type='monster' if kind != 'boss' else
            'event_frozen_boss' if key in HEAVIER_THAN_A_WHIRLWIND else 'boss',
            class_type=KINDS[kind][8], unit_type=f'unit_{SIZE.get(key, "large")}', name_text=f'name_text_enemy_{key}',
            tooltip_text=f'tooltip_text_enemy_{key}', resource_icon=key, resource_char=key)
    for key, row in BOSS.items():
        add_boss_skill(key, *row[5].split())


def add_boss_skill(key, kind, value, count):
    value, count = int(value), int(count)
    name = f'skill_level_enemy_active_{key}_01'
    common = dict(index_name=name, skill_category_type='active', cooldown_type='time', cooldown_value=BOSS_SKILL_WAIT,
                  cooldown_start_value=READY_AFTER, name_text=f'name_text_{name}',
                  tooltip_text=f'tooltip_text_skill_enemy_{kind}', resource_icon=f'boss_{kind}')
    if kind == 'melee':
        columns.unit_skills.add(skill_type='unit_active_melee', skill_dmg_per=value, range_distance=2.5,
                                damage_extent=2, apply_target='all_ally_unit', apply_num=8, apply_count=count, **common)
        return
    if kind == 'shield':    # on himself
        part = effect('shield', 'use_unit', 1, 1, count, 'stat_skill_max_hp_def_sum_defence_per', value,
                      buff_condition_type='none')
    else:                   # sends everybody near him back a few steps
        part = effect('knockback', 'all_ally_unit', 6, 20, 0, 'stat_skill_knockback_rate_per', value,
                      buff_condition_type='none', duration_type='none')
    columns.effects.add(index=f'status_effect_{name}', attributes=[part])
    columns.unit_skills.add(
        skill_type=f'unit_active_{kind}', skill_dmg_per=0, range_distance=2.5, damage_extent=1,
        apply_target='use_unit', apply_num=0, status_effect_ref=f'status_effect_{name}', **common)


def add(key, place, strength, gain, content_type='enemy', element='none', health=1.0, damage=1.0, skills=True):
    """The item of a monster in one place, 0203 for instance: made once, then only named.

    Its strength is that of level 0 and the gain of each level, which is the number of the stage or endless wave."""
    item = f'item_enemy_{key}_{place}'
    if item in named:
        return item
    named.add(item)
    kind = KIND[key]
    attack, _, hits, _, h, d, walk, reach, _, special = KINDS[kind]
    if kind == 'boss':
        h, d = float(BOSS[key][3]), float(BOSS[key][4])
    if kind in FREEZES_ONLY_IN_WATER and element != 'water':
        special = {}
    columns.items.add(
        index_num=NUMBER, index_utf='m', index_name=item, item_type='unitcard',
        content_type=content_type, unit_img_size=100, amount_max=1,
        gallery_reward_gold=BOSS_COLLECTION_GOLD if kind == 'boss' else COLLECTION_GOLD,
        enemy_unit_detail_ref=f'enemy_{key}', name_text=f'name_text_enemy_{key}',
        tooltip_text=f'tooltip_text_enemy_{key}', resource_icon=key)
    health *= HEALTH * h
    damage *= DAMAGE * d
    grows = ('stat_basic_hp_max', 'stat_basic_atk_dmg')
    add_stats(f'stat_{item}', 'enemy', [
        (stat, value * strength, value * gain) if stat in grows else (stat, value, 0)
        for stat, value, _ in basic_stats(health, damage, hits, walk * WALK, special, defence=0)])
    columns.stat_groups.add(index_name=f'stat_group_{item}', item_ref=item, stat_basic_ref=f'stat_{item}')
    active = f'skill_level_enemy_active_{key}_01' if kind == 'boss' and skills else 'none'
    columns.skill_groups.add(index_name=f'skill_group_{item}', item_ref=item, attributes=[dict(
        skill_group_type='unit_skill', unit_basic_skill_ref=f'skill_level_enemy_basic_{kind}_01',
        unit_active_skill_ref=active)])
    return item


named = set()


def add_all():
    add_rows()
