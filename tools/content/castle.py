"""Kettlekeep and the castles of the Shivers: stats, levels, prices and skills."""
import columns
from cast import CHAPTERS_A_PART, PARTS
from curves import *
from units import add_stats

OWN, OWN_NUMBER = 'item_tower_ally_01', 500001
BRICK = 'item_towerpiece_brick_01'
ENEMY_NUMBER = 510001
GOLD = 'item_resource_gold'


def volley(level):
    first, sooner, later = CASTLE_TOOTHPICKS
    return first * sooner ** min(level - 1, 9) * later ** max(level - 10, 0)


# What can be improved: key, content type, stat, value at level l.
AXES = [
    ('hp_max', 'upgrade_tower', 'stat_tower_hp_max', lambda l: CASTLE_WALLS * CASTLE_WALLS_GROWTH ** (l - 1)),
    ('atk_dmg', 'upgrade_tower_arrow', 'stat_tower_atk_dmg', volley),
    ('range', 'upgrade_tower_arrow', 'stat_tower_skill_range_distance_inc_per', castle_gain(*CASTLE_REACH_GAIN)),
    ('food_production', 'upgrade_tower_elixir', 'stat_tower_food_production', castle_gain(*CASTLE_FOOD_GAIN)),
    ('food_storage', 'upgrade_tower_elixir', 'stat_tower_food_storage_max_inc_per', castle_gain(*CASTLE_POT_GAIN)),
    ('unit_limit', 'upgrade_tower_unit', 'stat_tower_unit_production_limit', lambda l: CASTLE_BEDS_GAIN * l),
    ('unit_cost', 'upgrade_tower_unit', 'stat_tower_unit_production_cost_dec_per_01', castle_gain(*CASTLE_THRIFT)),
    ('unit_time', 'upgrade_tower_unit', 'stat_tower_unit_production_time_dec_per_01', castle_gain(*CASTLE_BOOTS))]
# What some of them raise besides: stat, and how much a level. No two raise the same, as each stat has a line of its own.
ALSO = dict(range=('stat_tower_skill_cooldown_time_dec_per', CASTLE_SKILLS),
            unit_limit=('stat_tower_hp_recovery_inc_per', CASTLE_MENDING),
            unit_time=('stat_tower_food_unit_looting_inc_per', CASTLE_LOOT_GAIN))


def growth_row(key, content_type, stat, value):
    """The levels of one thing that can be improved, in pieces: new stats, a new look or a price in bricks."""
    name = f'tower_level_ally_{key}_0001'
    art = dict(name_text=f'name_text_tower_{key}', tooltip_text=f'tooltip_text_tower_{key}',
               resource_icon=f'tower_{key}', resource_char='castle', towerpiece_item_ref=BRICK)
    price = lines(1, CASTLE_MAX_LEVEL, lambda level: level_price(level) * CASTLE_PRICE[key] * (
        CASTLE_FIRST_PRICE if level == 1 else 1))
    looks = [level for level, _ in CASTLE_LOOKS] if key == 'hp_max' else []
    bands = []
    for i, (first, last, start, gain) in enumerate(lines(1, CASTLE_MAX_LEVEL, value)):
        if key == 'hp_max':     # hundreds at every level: treasures add whole per cents, and its bar tells tenths
            gain = round(gain, -2)
            start = round(value(first), -2) - gain * first
        also = [(ALSO[key][0], -ALSO[key][1], ALSO[key][1])] if key in ALSO else []
        add_stats(f'stat_{name}_{i + 1:02}', 'tower_level', [(stat, start, gain), *also])
        add = rounded(price[i][3])
        begin = rounded(price[i][2] + price[i][3] * first)
        bricks = CASTLE_BRICKS * (last + 1) // 20 if (last + 1) % 20 == 0 else 0
        cuts = sorted({first, *(level for level in looks if first <= level <= last), *([last] if bricks else [])})
        for low, after in zip(cuts, cuts[1:] + [last + 1]):
            paid = bricks if low == last else 0
            bands.append(dict(
                levelup_type='normal_lv', level_min=low, level_max=after - 1, levelup_item_ref=GOLD,
                levelup_cost_init=begin - add * first, levelup_cost_add=add,
                levelup_share_use_item_ref=[BRICK] if paid else [], levelup_share_use_cost_init=paid,
                stat_ref=f'stat_{name}_{i + 1:02}',
                resource_char_skin_type=max(look for look in CASTLE_LOOKS if look[0] <= low)[1], **art))
    columns.castle_levels.add(index_name=name, content_type=content_type, attributes=bands)
    return name


def add_own():
    columns.items.add(
        index_num=OWN_NUMBER, index_utf='t', index_name=OWN, item_type='tower', content_type='upgrade_tower',
        subcontent_type='tower', start_amount=1, amount_max=1, name_text='name_text_tower_ally',
        tooltip_text='tooltip_text_tower_ally', resource_icon='castle')
    columns.items.add(
        index_num=OWN_NUMBER, index_utf='t', index_name=BRICK, item_type='towerpiece',
        content_type='upgrade_tower', subcontent_type='tower', rank='common', amount_max=99999, short_cut_ref='tooltip_brick',
        name_text='name_text_towerpiece_brick', tooltip_text='tooltip_text_towerpiece_brick', resource_icon='brick')
    # A reach of 100 per cent: the skills say how many units that is.
    add_stats('stat_tower_basic_ally', 'basic', [
        ('stat_basic_food_production', CASTLE_FOOD, 0), ('stat_basic_unit_production_limit', CASTLE_BEDS, 0),
        ('stat_basic_skill_range_distance_inc_per', 100, 0)])
    columns.stat_groups.add(index_name='stat_group_tower_ally', item_ref=OWN, stat_basic_ref='stat_tower_basic_ally',
                            level_growth_axis_refs=[growth_row(*axis) for axis in AXES])
    columns.skill_groups.add(index_name='skill_group_tower_ally', item_ref=OWN, attributes=[dict(
        skill_group_type='battle_skill', tower_skill_ref=add_own_skills())])


def texts(key):
    return dict(name_text=f'name_text_battle_skill_{key}', tooltip_text=f'tooltip_text_battle_skill_{key}',
                resource_icon=f'battle_skill_{key}')


def add_own_skills():
    pot = dict(
        content_type='battle_skill_basic', skill_type='food_storage', levelup_type='normal_lv', level_max=POT_LEVELS,
        levelup_item_ref='item_resource_food', levelup_cost_init=POT_PRICE, levelup_cost_add=POT_PRICE_GAIN,
        cooldown_value=1, cooldown_start_value=0, range_std_type='ally_tower', range_direction_type='none',
        apply_target='user', duration_time=1, stat_type='stat_skill_food_storage_max', stat_init=POT, stat_add=POT_GAIN)
    volley = dict(
        content_type='battle_skill_basic', skill_type='basic_range_attack', cooldown_value=VOLLEY_WAIT,
        cooldown_start_value=5, range_std_type='ally_tower', range_direction_type='right', range_distance=CASTLE_REACH,
        apply_target='all_enemy_unit', stat_type='stat_skill_atk_dmg')
    spoon = dict(
        skill_type='super_range_attack', cooldown_value=40, cooldown_start_value=20, range_std_type='camera',
        range_direction_type='center', range_distance=3, apply_target='all_enemy_unit', duration_time=2,
        stat_type='stat_skill_max_hp_def_sum_dmg_per', stat_init=20)
    whisk = dict(
        skill_type='range_knockback', cooldown_value=60, cooldown_start_value=30, range_std_type='ally_tower',
        range_direction_type='right', range_distance=40, apply_target='all_enemy_unit', duration_time=10,
        stat_type='stat_skill_knockback_rate_per', stat_init=100)
    lids = dict(
        skill_type='defence', cooldown_value=45, cooldown_start_value=20, range_std_type='ally_tower',
        range_direction_type='right', range_distance=40, apply_target='all_ally_unit', duration_time=10,
        stat_type='stat_skill_max_hp_def_sum_defence_per', stat_init=25)
    sold = dict(content_type='battle_skill_sale', condition_type='mode_story_clear', start_use_amount=SKILL_START_USES,
                use_battle_limit=2, purchaseAttributes=[
                    dict(purchase_item_ref='ad_watch', purchase_max=2, use_recovery_count=2),
                    dict(purchase_item_ref='item_resource_gem', purchase_max=-1, purchase_cost_init=20,
                         purchase_cost_add=10, use_recovery_count=2)])
    columns.castle_skills.add(index_name='battle_skill_food_storage_01', **pot, **texts('food_storage'))
    columns.castle_skills.add(index_name='battle_skill_arrow_01', **volley, **texts('arrow'))
    names = ['battle_skill_food_storage_01', 'battle_skill_arrow_01']
    for key, skill, opens in (('sword', spoon, '1,1,7'), ('tornado', whisk, '1,2,3'), ('shield', lids, '1,2,8')):
        columns.castle_skills.add(index_name=f'battle_skill_{key}_01', condition_value=opens, **sold, **skill,
                                  **texts(key))
        names.append(f'battle_skill_{key}_01')
    own_skills.extend(names)
    return names


def enemy_skill(key, wait, differs=None):
    """The name of a skill of the Shivers' castles that waits so many seconds; its row is made when first asked for.

    One that differs from the others belongs to a single castle, which needs a wait of its own for it."""
    name = f'battle_skill_enemy_{key}_{wait}'
    if not differs and name in columns.castle_skills.keys:
        return name
    common = dict(content_type='battle_skill_enemy', cooldown_value=wait, cooldown_start_value=wait, **texts(
        f'enemy_{key}'))
    rows = dict(
        icicles=dict(skill_type='basic_range_attack', range_std_type='enemy_tower', range_direction_type='left',
                     range_distance=8, apply_target='all_ally_unit', stat_type='stat_skill_atk_dmg'),
        spoon=dict(skill_type='super_range_attack', range_std_type='enemy_tower', range_direction_type='left',
                   range_distance=8, apply_target='all_ally_unit', duration_time=2,
                   stat_type='stat_skill_max_hp_def_sum_dmg_per', stat_init=8),
        lids=dict(skill_type='defence', range_std_type='enemy_tower', range_direction_type='left', range_distance=40,
                  apply_target='all_enemy_unit', duration_time=6, stat_type='stat_skill_max_hp_def_sum_defence_per',
                  stat_init=15),
        draught=dict(skill_type='range_knockback', range_std_type='enemy_tower', range_direction_type='left',
                     range_distance=40, apply_target='all_ally_unit', duration_time=10,
                     stat_type='stat_skill_knockback_rate_per', stat_init=100))
    columns.castle_skills.add(index_name=name, **rows[key] | common | (differs or {}))
    return name


# The skills of the castles in chapters 1 to 5 and at each chapter's end: (skill, seconds in the first parts).
ENEMY_SKILLS = [[('icicles', 25)], [('icicles', 25), ('lids', 50)], [('icicles', 22), ('draught', 70)],
                [('icicles', 22), ('spoon', 45)], [('icicles', 20), ('lids', 45), ('draught', 70)]]
BOSS_SKILLS = [('icicles', 20), ('spoon', 40), ('lids', 40)]
FASTER_A_PART, FIRST_CHAPTER_WITH_SKILLS = 2, 2


def add_enemy(name, strength, skills, digits=0):
    """A castle of the Shivers; its level is the number of the stage. Its health has no more digits than that."""
    columns.items.add(
        index_num=ENEMY_NUMBER, index_utf='e', index_name=f'item_tower_{name}', item_type='tower',
        content_type='enemy', subcontent_type='tower', amount_max=1, name_text='name_text_tower_enemy',
        tooltip_text='tooltip_text_tower_enemy', resource_icon='lair')
    health = CASTLE_HEALTH * strength
    add_stats(f'stat_tower_{name}', 'basic', [
        ('stat_basic_hp_max', round(health, digits), round(health * CASTLE_STAGE_GROWTH, digits)),
        ('stat_basic_atk_dmg', CASTLE_DAMAGE * strength, CASTLE_DAMAGE * strength * STAGE_GROWTH),
        ('stat_basic_skill_range_distance_inc_per', 100, 0)])
    columns.stat_groups.add(index_name=f'stat_group_tower_{name}', item_ref=f'item_tower_{name}',
                            stat_basic_ref=f'stat_tower_{name}')
    columns.skill_groups.add(index_name=f'skill_group_tower_{name}', item_ref=f'item_tower_{name}', attributes=[dict(
        skill_group_type='battle_skill', tower_skill_ref=[enemy_skill(*skill) for skill in skills])])
    return f'item_tower_{name}'


def add_evening():
    """Kettlekeep on the first evening: the pot is full and grows once, and every skill is there."""
    item = 'item_tower_tutorial_01'
    columns.items.add(
        index_num=OWN_NUMBER, index_utf='t', index_name=item, item_type='tower', content_type='upgrade_tower',
        subcontent_type='tower', amount_max=1, name_text='name_text_tower_ally', tooltip_text='tooltip_text_tower_ally',
        resource_icon='castle')
    add_stats('stat_tower_tutorial', 'basic', [
        ('stat_basic_hp_max', 10 * CASTLE_WALLS, 0), ('stat_basic_atk_dmg', 6 * CASTLE_TOOTHPICKS[0], 0),
        ('stat_basic_food_storage_max', 300, 0), ('stat_basic_food_production', 7 * CASTLE_FOOD, 0),
        ('stat_basic_unit_production_limit', CASTLE_BEDS, 0), ('stat_basic_skill_range_distance_inc_per', 100, 0)])
    columns.stat_groups.add(index_name='stat_group_tower_tutorial', item_ref=item, stat_basic_ref='stat_tower_tutorial')
    skills = []
    for row in [row for row in columns.castle_skills.rows if row['index_name'] in own_skills]:
        skills.append(row['index_name'].replace('battle_skill', 'battle_skill_tutorial'))
        columns.castle_skills.add(**row | dict(
            index_name=skills[-1], content_type=f'tutorial_{row["content_type"]}', condition_type='none',
            cooldown_value=min(row['cooldown_value'], 15), cooldown_start_value=0,
            level_max=1 if 'level_max' in row else ''))
    columns.skill_groups.add(index_name='skill_group_tower_tutorial', item_ref=item, attributes=[dict(
        skill_group_type='battle_skill', tower_skill_ref=skills)])


own_skills = []


def add_all():
    add_own()
    add_evening()
    for k in range(PARTS * CHAPTERS_A_PART):
        part, chapter = k // CHAPTERS_A_PART, k % CHAPTERS_A_PART
        for ending, skills in (('', ENEMY_SKILLS[chapter]), ('_boss', BOSS_SKILLS)):
            sooner = [(key, wait - FASTER_A_PART * part) for key, wait in skills]
            add_enemy(f'enemy_{part + 1:02}{chapter + 1:02}{ending}', ASKED[k][0],
                      sooner if k >= FIRST_CHAPTER_WITH_SKILLS else [])
