"""The player's units: cards and pieces, what they can do, how they grow, and what that costs."""
import columns
from cast import (CHAPTERS, CLASSES, FLYING_UNITS, ONLY_AT_THE_FESTIVAL, STARTERS, UNITS, extras, piece_item,
                  unit_item)
from curves import *

BULLETS = dict(melee='unit_melee', splash='unit_melee', range_direct='unit_range_bullet')
CARD_NUMBER, TWIN_NUMBER, PIECE_NUMBER, SHARED_NUMBER = 200001, 200951, 210001, 220001
COLLECTION_GEMS = by_rank(10, 20, 40, 80)
SHARED_FOUND = by_rank('tooltip_shared_piece', 'tooltip_shared_piece', 'tooltip_shared_legend_piece',
                       'tooltip_shared_superlegend_piece')
# Flight of what is thrown or shot: seconds it may take (-1: until it arrives), seconds it stays, speed.
FLIGHT = dict(unit_melee=(0, 0, 0), unit_range_bullet=(-1, 0, 9), unit_range_arrow=(-1, 0.3, 3.5),
              unit_range_cannon=(-1, 0, 2.6), unit_range_magic=(1.4, 0, 5))
# What each promotion raises: two stars by PROMOTION_GAIN and by their steps, the third by its steps alone.
PROMOTIONS = [
    [('stat_unit_hp_max_inc_per_01', 'hp_max'), ('stat_unit_atk_dmg_inc_per_01', 'atk_dmg'),
     ('stat_unit_crit_rate_inc_per_01', 'cri_rate')],
    [('stat_unit_hp_max_inc_per_02', 'hp_max'), ('stat_unit_atk_dmg_inc_per_02', 'atk_dmg'),
     ('stat_unit_crit_dmg_inc_per_01', 'cri_rate')],
    [('stat_unit_hp_max_inc_per_03', 'hp_max'), ('stat_unit_atk_dmg_inc_per_03', 'atk_dmg'),
     ('stat_unit_crit_rate_inc_per_02', 'cri_rate')],
    [('stat_unit_hp_max_inc_per', 'hp_max'), ('stat_unit_atk_dmg_inc_per', 'atk_dmg'),
     ('stat_unit_crit_dmg_inc_per_02', 'cri_rate')],
    [('stat_unit_defence_inc_per', 'def'), ('stat_unit_atk_spd_inc_per', 'atk_spd'),
     ('stat_unit_mov_spd_inc_per', 'mov_spd')]]
# What breaking through a level of PROMOTION_LEVELS leaves behind. Nobody burns or tingles the units, and nothing stops
# one from being slowed: resistance to that would be worth nothing.
BREAKS = [('stat_unit_knockback_resist_per', 5), ('stat_unit_crit_rate_inc_per_03', 1),
          ('stat_unit_freeze_resist_per', 5), ('stat_unit_crit_dmg_inc_per_03', 5),
          ('stat_unit_hp_recovery_inc_per', 0.2)]


def add_stats(name, content_type, stats):
    """A row of stats: [(type, value at level 0, gain a level)]."""
    columns.stats.add(index_name=name, content_type=content_type,
                      stats=[dict(stat_type=kind, stat_init=value, stat_add=gain) for kind, value, gain in stats])


def basic_stats(health, damage, hits, walk, special, defence=DEFENCE):
    """The stats of a fighter who has this health and deals this damage a second."""
    found = [('stat_basic_hp_max', health), ('stat_basic_atk_dmg', damage / hits), ('stat_basic_atk_spd', hits),
             ('stat_basic_mov_spd', walk), ('stat_basic_defence', health * defence),
             ('stat_basic_crit_dmg_per', BIG_HIT), ('stat_basic_crit_rate_per', special.get('big', BIG_HIT_CHANCE))]
    more = dict(push='stat_basic_knockback_rate_per', freeze='stat_basic_freeze_rate_per',
                recover='stat_basic_hp_recovery_inc_per')
    return [(kind, value, 0) for kind, value in found if value] + \
           [(more[name], value, 0) for name, value in special.items() if name in more]


def effect(kind, target, reach, count, seconds, stat='none', value=0, gain=0, **other):
    """One part of a status effect; value and gain a level are those of its stat."""
    return dict(status_effect_type=kind, buff_apply_target=target, buff_range_distance=reach, buff_apply_num=count,
                duration_time=seconds, stats=[dict(stat_type=stat, stat_type_init=value, stat_type_add=gain)], **other)


def attack_effect(special, targets, reach, foes, friends):
    """What a basic attack does besides its damage, or None."""
    if 'burn' in special:
        return effect('burn', foes, reach, targets, 3, 'stat_skill_burn_rate_per', special['burn'], dot_damage_skill=30)
    if 'tingle' in special:
        return effect('electric', foes, reach, targets, 1, 'stat_skill_electric_rate_per', special['tingle'],
                      dot_damage_skill=20)
    if 'slow' in special:
        return effect('slow', foes, reach, targets, 2, 'stat_skill_mov_spd_dec_per', special['slow'])
    if 'heal' in special:       # the healer counts as the first friend
        return effect('recovery', friends, reach, int(special['heal']) + 1, 1, 'stat_skill_hp_recovery_inc_per',
                      special['by'])
    return None


def add_basic_skill(name, bullet, attack, reach, width, targets, foes, shot='', special=(), priority='unit'):
    special = dict(special)
    found = attack_effect(special, targets, reach, foes + '_unit', 'all_ally_unit')
    if found:
        columns.effects.add(index=f'status_effect_{name}', attributes=[found])
    seconds, stay, speed = FLIGHT[bullet]
    columns.unit_skills.add(
        index_name=name, skill_category_type='basic', skill_type=bullet, range_distance=reach, damage_extent=width,
        priorityAttackType=priority, apply_target=foes, apply_num=targets,
        status_effect_ref=f'status_effect_{name}' if found else 'none',
        resource_vfx=f'proj_{shot}' if shot else 'none', vfx_projectile_duration_time=seconds,
        vfx_projectile_hitting_duration_time=stay, vfx_projectile_speed=speed)


def bullet_of(attack, unit_class):
    if attack == 'range_indirect':
        return 'unit_range_arrow' if unit_class == 'archer' else 'unit_range_cannon'
    return BULLETS[attack]


# Active skills: per cent of damage, reach, width, how many, seconds until it is ready again, effects.
# A new one also needs a VFXType "skill_anticipation_KEY" in game/data/enums.txt, by which it is seen, two texts, and in
# ArgumentsOf (game/meta/UnitControllerLists.cpp) the numbers that they name, in their order. An icon of its own stands
# in content/assets/pictures.json.
def active_skills():
    shield, foe, friend = 'unit_active_shield', 'all_enemy_unit', 'all_ally_unit'
    blow = 'unit_active_melee'
    always = dict(buff_condition_type='none')
    dmg_less, dmg_more = 'stat_unit_atk_dmg_dec_per', 'stat_skill_atk_dmg_inc_per'
    slower, faster, calmer = 'stat_skill_mov_spd_dec_per', 'stat_skill_atk_spd_inc_per', 'stat_skill_atk_spd_dec_per'
    guard = 'stat_skill_max_hp_def_sum_defence_per'
    return dict(
        caesar_shield=(shield, 0, 6, 6, 0, 20, [effect('shield', friend, 6, 20, 8, guard, 20, .3, **always)]),
        leonidas_spear=(blow, 400, 5, 5, 12, 14, []),
        tristan_archer=(blow, 220, 7, 7, 15, 16, [effect('stun', foe, 7, 15, 2)]),
        ziravarad_uverezu_dezid=(blow, 350, 4, 4, 12, 15, [
            effect('knockback', foe, 6, 12, 0, 'stat_skill_knockback_rate_per', 100, duration_type='none')]),
        joan_paladin=(shield, 0, 6, 6, 0, 22, [effect('buff', friend, 6, 20, 8, dmg_more, 15, .3, **always),
                                               effect('shield', friend, 6, 20, 8, guard, 10, .2, **always)]),
        saintgermain_wizard=(blow, 250, 5.5, 4, 12, 18, [effect('debuff', foe, 7, 12, 5, dmg_less, 15, .2),
                                                         effect('slow', foe, 7, 12, 5, slower, 20, .2)]),
        knut_warrior=(blow, 500, 2.5, 2.5, 12, 14, []),
        hashashin_assassin=(shield, 0, 6, 6, 0, 25, [effect('clone', 'use_unit', 1, 1, 20, **always)]),
        marksman_gunner=(blow, 600, 6, 1.5, 4, 16, []),
        valkyrie_sword=(blow, 300, 2.5, 2.5, 12, 16, [effect('buff', 'use_unit', 1, 1, 6, faster, 25, .3, **always)]),
        daroza_vuzavu=(blow, 200, 2.5, 2.5, 10, 18, [
            effect('burn', foe, 3, 10, 5, 'stat_skill_burn_rate_per', 60, .3, dot_damage_skill=30)]),
        minerva_spear=(blow, 700, 8, 20, 30, 15, []),
        artemis_archer=(blow, 260, 7, 5, 15, 18, [effect('debuff', foe, 8, 15, 5, calmer, 30, .3),
                                                  effect('slow', foe, 8, 15, 5, slower, 40, .3)]),
        odin_cavalry_melee=(blow, 450, 3, 3, 12, 18, [effect('debuff', foe, 4, 12, 4, dmg_less, 30, .3)]),
        venus_fairy=(shield, 0, 6, 6, 0, 20, [
            effect('recovery', friend, 6, 20, 1, 'stat_skill_hp_recovery_inc_per', 25, .3, **always),
            effect('buff', friend, 6, 20, 6, faster, 20, .3, **always)]),
        hecate_wizard=(blow, 500, 6, 3, 12, 20, [
            effect('electric', foe, 7, 12, 4, 'stat_skill_electric_rate_per', 60, .3, dot_damage_skill=40)]),
        hercules_warrior=(blow, 400, 2.5, 3, 12, 18, [effect('slow', foe, 4, 12, 5, slower, 50, .3)]))


READY_AFTER = 5     # seconds on the field until a skill can first be used


def add_active_skill(key, skill_type, damage, reach, width, targets, wait, effects):
    name = f'skill_level_unit_active_{key}_01'
    if effects:
        columns.effects.add(index=f'status_effect_active_{key}', attributes=effects)
    columns.unit_skills.add(
        index_name=name, skill_category_type='active', skill_type=skill_type, skill_dmg_per=damage,
        cooldown_type='time', cooldown_value=wait, cooldown_start_value=READY_AFTER, range_distance=reach,
        damage_extent=width, apply_target='all_enemy', apply_num=targets,
        status_effect_ref=f'status_effect_active_{key}' if effects else 'none', name_text=f'name_text_{name}',
        tooltip_text=f'tooltip_text_{name}', resource_icon=f'active_{key}')
    return name


def levels(key, rank, health, damage, card, piece):
    """The bands of a unit's levels, and the stats that they name: what level 1 doesn't have yet."""
    art = dict(name_text=f'name_text_unit_{key}', tooltip_text=f'tooltip_text_unit_{key}', resource_icon=key,
               resource_char=key, unitpiece_item_ref=piece)
    bands = [dict(levelup_type='get_unit', level_min=1, level_max=1, levelup_item_ref=card, levelup_cost_init=1,
                  levelup_share_use_item_ref=[piece], levelup_share_use_cost_init=HIRE_PIECES[rank],
                  stat_ref=f'stat_unit_level_{key}_01', resource_char_skin_type=LOOKS[0][1], **art)]
    price = lines(1, MAX_LEVEL, lambda level: level_price(level) * RANK_PRICE[rank])
    growth = lines(1, MAX_LEVEL, lambda level: LEVEL_GROWTH ** (level - 1) - 1)
    for i, (first, last, start, gain) in enumerate(growth, 1):
        def in_tenths(base):        # cards tell all decimals that there are
            more = round(base * gain, 1)
            return round(base * (start + gain * first), 1) - more * first, more

        stat = f'stat_unit_level_{key}_{i:02}'
        add_stats(stat, 'unit_level', [('stat_unit_hp_max', *in_tenths(health)),
                                       ('stat_unit_atk_dmg', *in_tenths(damage)),
                                       ('stat_unit_defence', *in_tenths(health * DEFENCE))])
        skin = max(look for look in LOOKS if look[0] <= first)[1]
        look = dict(art, stat_ref=stat, resource_char_skin_type=skin)
        if skin != LOOKS[0][1]:
            look['resource_icon'] = f'{skin}/{key}'  # the card shows it too
        if first % BAND == 0:
            pieces = BREAK_PIECES[rank] * (first // BAND - 1)
            bands.append(dict(
                levelup_type='break_lv', level_min=first, level_max=first,
                levelup_share_use_item_ref=[piece, f'item_share_unitpiece_{rank}'] if pieces else [],
                levelup_share_use_cost_init=pieces, **look))
            first += 1
        add = rounded(price[i - 1][3])
        at_first = rounded(price[i - 1][2] + price[i - 1][3] * first)
        bands.append(dict(levelup_type='normal_lv', level_min=first, level_max=last,
                          levelup_item_ref='item_resource_gold', levelup_cost_init=at_first - add * first,
                          levelup_cost_add=add, **look))
    return bands


def promotion_bands(key, rank, piece):
    art = dict(name_text=f'name_text_unit_{key}', resource_icon=key, resource_char=key,
               resource_char_skin_type=LOOKS[0][1], unitpiece_item_ref=piece)
    steps = [dict(condition_type='unit_level', condition_value=level, levelup_type='promotion_lv', level_min=i,
                  level_max=i, levelup_item_ref=f'item_resource_star_promotion_{RANKS.index(rank) + 1:02}',
                  levelup_cost_init=PROMOTION_SHARDS[i], stat_ref=f'stat_promotion_break_{i + 1}', **art)
             for i, level in enumerate(PROMOTION_LEVELS)]
    stars = [dict(condition_type='promotion_lv', condition_value=i, levelup_type='promo_stat', level_min=1,
                  level_max=STAR_STEPS, levelup_item_ref=f'item_resource_powerstone_{stone}',
                  levelup_cost_init=STAR_POWERSTONES * i, stat_ref=f'stat_promotion_star_{i}_{place}', **art)
             for i, raised in enumerate(PROMOTIONS, 1) for place, (_, stone) in enumerate(raised, 1)]
    return steps + stars


def add_unit(key, unit_class, rank, element, food, special, shot):
    attack, hits, targets, reach, walk, h, d, width = CLASSES[unit_class]
    special, food = extras(special), int(food)
    cost = unit_food(food, rank)
    card, piece = unit_item(key), piece_item(key)
    worth = food / FOOD * RANK_STRENGTH[rank] * special.get('weaker', 1)
    health, dps = HEALTH * h * worth, DAMAGE * d * worth
    hits = special.get('speed', hits)
    texts = dict(name_text=f'name_text_unit_{key}', tooltip_text=f'tooltip_text_unit_{key}', resource_icon=key)
    card_found = 'tooltip_festival_unit' if key in ONLY_AT_THE_FESTIVAL else 'tooltip_unit'
    lives_in_chapter = any(key == unit for *_, unit in CHAPTERS)
    columns.items.add(
        index_num=CARD_NUMBER, index_utf='u', index_name=card, item_type='unitcard',
        content_type='upgrade', subcontent_type='character', rank=rank, start_amount=int(key in STARTERS),
        amount_max=999, gallery_reward_gem=COLLECTION_GEMS[rank], ally_unit_detail_ref=f'unit_{key}',
        short_cut_ref=card_found, shortcutType='summon', **texts)
    columns.items.add(
        index_num=PIECE_NUMBER, index_utf='p', index_name=piece, item_type='unitpiece',
        content_type='upgrade', rank=rank, amount_max=99999,
        short_cut_ref='tooltip_unit_piece' if lives_in_chapter else card_found, shortcutType='summon',
        name_text=f'name_text_unitpiece_{key}', tooltip_text='tooltip_text_unitpiece', resource_icon=key)
    columns.units.add(
        index_name=f'unit_{key}', character_type='ally', class_type=unit_class, attack_type=attack,
        unit_type='unit_large' if unit_class in ('cavalry_melee', 'cavalry_range', 'cannon') else 'unit_medium',
        install_type='install' if 'placed' in special else 'none',
        install_range_X_axis_max=9 if 'placed' in special else 0, move_type=FLYING_UNITS.get(unit_class, 'ground'),
        elemental_type=element, production_food_cost=cost, production_time=training_time(cost),
        unit_limit_cost=places(food))
    basic = f'skill_level_unit_basic_{key}_01'
    add_basic_skill(basic, bullet_of(attack, unit_class), attack, special.get('reach', reach), width,
                    int(special.get('targets', targets)), 'all_enemy', shot, special,
                    'unit_boss' if 'bosses' in special else 'unit')
    active = active_skills().get(key)
    columns.skill_groups.add(index_name=f'skill_group_{key}', item_ref=card, attributes=[dict(
        skill_group_type='unit_skill', unit_basic_skill_ref=basic,
        unit_active_skill_ref=add_active_skill(key, *active) if active else 'none')])
    health, damage = round(health, 1), round(dps / hits, 1)
    add_stats(f'stat_unit_basic_{key}', 'basic', basic_stats(health, damage * hits, hits, walk, special))
    columns.stat_groups.add(index_name=f'stat_group_{key}', item_ref=card, stat_basic_ref=f'stat_unit_basic_{key}',
                            level_growth_axis_refs=[f'unit_level_{key}', f'unit_promotion_{key}'])
    columns.unit_levels.add(index_name=f'unit_level_{key}', contentType='upgrade_character',
                            attributes=levels(key, rank, health, damage, card, piece))
    columns.promotions.add(index_name=f'unit_promotion_{key}', contentType='promotion',
                           attributes=promotion_bands(key, rank, piece))


def add_twin(key, name):
    """A second card of a unit, for the developers' tools: no list of the game shows it. It can be placed."""
    like = next(row for row in columns.units.rows if row['index_name'] == f'unit_{key}')
    columns.units.add(**like | dict(index_name=f'unit_placed_{key}', install_type='install', install_range_X_axis_max=9))
    columns.items.add(
        index_num=TWIN_NUMBER, index_utf='t', index_name=name, item_type='unitcard', content_type='normal',
        rank='common', amount_max=1, ally_unit_detail_ref=f'unit_placed_{key}', name_text=f'name_text_unit_{key}',
        tooltip_text=f'tooltip_text_unit_{key}', resource_icon=key)
    columns.skill_groups.add(index_name=f'skill_group_{name}', item_ref=name, attributes=[dict(
        skill_group_type='unit_skill', unit_basic_skill_ref=f'skill_level_unit_basic_{key}_01')])
    columns.stat_groups.add(index_name=f'stat_group_{name}', item_ref=name, stat_basic_ref=f'stat_unit_basic_{key}',
                            level_growth_axis_refs=[f'unit_level_{key}', f'unit_promotion_{key}'])


def add_all():
    for i, raised in enumerate(PROMOTIONS, 1):
        add_stats(f'stat_promotion_break_{i}', 'promotion', [(*BREAKS[i - 1], 0)])
        for place, (stat, _) in enumerate(raised, 1):
            add_stats(f'stat_promotion_star_{i}_{place}', 'promo_star',
                      [(stat, PROMOTION_GAIN if place < 3 else 0, STAR_GAIN * (2 if 'crit_dmg' in stat else 1))])
    for rank in RANKS:
        columns.items.add(
            index_num=SHARED_NUMBER, index_utf='s', index_name=f'item_share_unitpiece_{rank}',
            item_type='share_unitpiece', content_type='upgrade', rank=rank, amount_max=99999,
            short_cut_ref=SHARED_FOUND[rank], shortcutType='summon', name_text=f'name_text_share_unitpiece_{rank}',
            tooltip_text='tooltip_text_share_unitpiece', resource_icon=rank)
    for row in UNITS:
        add_unit(*row)
    add_twin('human_sword', 'item_unitcard_swordman_01')
