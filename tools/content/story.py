"""The story: parts, chapters, stages and their waves, treasures, stars and hired heroes."""
import castle
import columns
import monsters
from cast import (CHAPTERS, CHAPTERS_A_PART, HIRED, PARTS, RANK_OF, SKILLS_FROM_PART, STAGES, boss_of, newest,
                  piece_item, unit_item)
from curves import *
from units import add_stats

GOLD, GEM = 'item_resource_gold', 'item_resource_gem'
TREASURE_NUMBER = 300001
TREASURE_STAGES = [3, 6, 9]
SETS = dict(     # by chapter: who gains, and which stat
    hp_max=('unit', 'stat_basic_hp_max_inc_per'), atk_dmg=('unit', 'stat_basic_atk_dmg_inc_per'),
    food_production=('tower', 'stat_basic_food_production_inc_per'), walls=('tower', 'stat_basic_hp_max_inc_per'),
    rewards=('tower', 'stat_buff_clear_reward_inc_per_01'))
SET_RANKS = ['common', 'common', 'rare', 'rare', 'legend', 'legend', 'superlegend']


def place(part, chapter):
    return f'{part:02}{chapter:02}'


def slot(kind, alive, wait):
    return dict(mon_item_ref=kind, mon_occur_value=1, mon_max_limit=alive, mon_condition_type='cooldown_time',
                mon_condition_value=wait)


def reserve(kind, total, wait, at_once=1):
    """When all of them have come, no more do."""
    return dict(mon_item_ref=kind, mon_occur_value=at_once, mon_max_limit=total,
                mon_condition_type='cooldown_time_max_limit', mon_condition_value=wait)


def arrival(kind, count, below):
    return dict(mon_item_ref=kind, mon_occur_value=count, mon_max_limit=count,
                mon_condition_type='enemy_tower_below_hp_per', mon_condition_value=below)


# What an element fears.
FEARS = dict(fire='water', water='wind', wind='fire')


def pack_element(k, element):
    """Who beats the chapter's monsters is beaten by these."""
    return FEARS[FEARS[element]] if element in FEARS else 'none' if k == 0 else list(FEARS)[k % len(FEARS)]


def waves(name, k, stage, part, element):
    """Monsters who come again and again, and those who come when their castle is in trouble."""
    where = place(part, k % CHAPTERS_A_PART + 1)
    strength, siege, packs, lord = ASKED[k]
    gain = strength * STAGE_GROWTH
    refill, reserves = FIRST_COME if k == 0 and stage <= FIRST_STAGES else BESIDES.get(stage, (REFILL, RESERVES))

    def item(kind, as_what='', **other):
        key = (boss_of(k) if kind == 'boss' else newest(kind, k, stage))[1]
        return monsters.add(key, where + as_what, strength, gain, element=element, **other)

    groups = [slot(item(kind), *often) for kind, *often in refill] + [
        reserve(item(kind), *often) for kind, *often in reserves]
    if stage == SIEGE_STAGE:
        tough = dict(health=siege * SIEGE_HEALTH, damage=siege * SIEGE_DAMAGE)
        begins = SIEGE_BEGINS if k else FIRST_SIEGE_BEGINS
        groups += [reserve(item(kind, '_siege', **tough), count(k), begins + after, at_once=count(k))
                   for kind, count, after in SIEGE]
    if stage == PACK_STAGE:
        kind, count, wait = PACK
        pack = item(kind, '_pack', health=packs, damage=packs)
        groups.append(reserve(pack, PACKS * count, wait, at_once=count) if k else arrival(pack, *FIRST_PACK))
        element = pack_element(k, element)
    if k == 0 and stage in TOO_EARLY:
        key, count, after = TOO_EARLY[stage]
        groups.append(reserve(monsters.add(key, where, strength, gain), count, after, at_once=count))
    if stage == STAGES:
        boss = item('boss', health=lord * BOSS_HEALTH, damage=lord)
        guests = [(boss if kind == 'boss' else item(kind), count, below) for kind, below, count in BOSS_ARRIVALS]
    else:
        guests = [(item(kind), count(stage), below) for kind, below, count in ARRIVALS]
        if stage == STAGES // 2:
            visitor = item('boss', '_visit', health=VISITOR_HEALTH, damage=VISITOR_DAMAGE, skills=False)
            guests.append((visitor, 1, VISIT_AT))
    columns.waves.add(index_name=name, group_type='boss' if stage == STAGES else 'monster', groupDetails=[dict(
        unit_group_min=1, unit_group_max=-1, enemy_monster_elemental=element, enemy_boss_elemental=element,
        enemy_boss_active_skill='use' if stage == STAGES and part >= SKILLS_FROM_PART else 'none',
        groups=groups + [arrival(*guest) for guest in guests])])


def kill_food(times=1):
    """Every monster drops food, a large one twice as much."""
    return [dict(reward_condition_type=kind, reward_condition_value=1, reward_item_ref='item_resource_food',
                 reward_item_value=times * amount) for kind, amount in (
        ('monster_kill', KILL_FOOD), ('monster_kill_unit_large', LARGE_KILL_FOOD - KILL_FOOD),
        ('boss_kill', LARGE_KILL_FOOD))]


def hired(k, stage, part):
    """The hero who helps at the frontier: once for something done, at stage 5 once for an advert, once for a price."""
    name = f'mercenary_{place(part, k % CHAPTERS_A_PART + 1)}_{stage}'
    if stage == STAGES:
        missions = [('main_base_hp_remain', 50), ('gold', rounded(5 * stage_gold(k * STAGES + stage)))]
    else:
        missions = [('kill_monster', 20), ('watch_ad', 1), ('gem', 30)]
    columns.mercenaries.add(
        index_name=name, item_unit_unitcard_ref=unit_item(HIRED[part - 1]), level_applied=HIRED_LEVEL + HIRED_GAIN * k,
        attributes=[dict(condition_type=kind, condition_value=value, num_unitcard_used=1) for kind, value in missions])
    return name


def rewards(part, chapter, stage, unit, treasure):
    """What a win pays. Wins pay the rewards for a clear and for stars twice over, so half of each stands here."""
    n = ((part - 1) * CHAPTERS_A_PART + chapter - 1) * STAGES + stage
    gold = stage_gold(n)
    # Winning the very last stage never counts as a first clear, so its presents are numbered ones.
    once = 'reward_num' if n == PARTS * CHAPTERS_A_PART * STAGES else 'first_clear'
    swept = dict(reward_sweep_type='sweep_apply_amount_per', reward_sweep_value=100)
    found = [
        dict(reward_condition_type='stage_clear', reward_item_ref=GOLD, reward_item_value=rounded(gold / 2), **swept),
        dict(reward_condition_type=once, reward_item_ref=GOLD, reward_item_value=rounded((FIRST_WIN_GOLD - 1) * gold)),
        dict(reward_condition_type=once, reward_item_ref=GEM,
             reward_item_value=FIRST_WIN_GEMS.get(stage, FIRST_WIN_GEMS_ELSE) + GIFTS.get((part, chapter, stage), 0)),
        dict(reward_condition_type='stage_star_collected_stack', reward_condition_value=3,
             reward_item_ref=piece_item(unit), reward_item_value=THREE_STAR_PIECES // 2, **swept)]
    if treasure:
        found.append(dict(reward_condition_type=once, reward_item_ref=treasure, reward_item_value=1))
    if stage == STAGES:
        found.append(dict(reward_condition_type=once, reward_item_ref=castle.BRICK,
                          reward_item_value=CASTLE_BRICKS_FOUND))
        if chapter == CHAPTERS_A_PART:
            found.append(dict(reward_condition_type=once, reward_item_ref=part_present(part), reward_item_value=1))
        # What was taken is saved by its place, so what came later stands last.
        if pieces := CHAPTER_PIECES[RANK_OF[unit]]:
            found.append(dict(reward_condition_type=once, reward_item_ref=piece_item(unit), reward_item_value=pieces))
    return found


def part_present(part):
    rank = 'superlegend' if part in (4, 7) else 'legend'
    return f'item_resource_unitcard_select_ticket_{rank}'


def stars(part, chapter, stage):
    kind, values = STARS[((part - 1) * CHAPTERS_A_PART + chapter - 1 + stage) % len(STARS)]
    shard = f'item_resource_star_promotion_{STAR_SHARD_RANK[part - 1] + 1:02}'
    reward = dict(stage_achieve_reward_item_ref=shard, stage_achieve_reward_count=1)
    return [dict(stage_achieve_condition='stage_clear_stage', stage_achieve_condition_value=1),
            dict(stage_achieve_condition='stage_time_limit',
                 stage_achieve_condition_value=TIME_STAR[stage == STAGES][part - 1], **reward),
            dict(stage_achieve_condition=kind, stage_achieve_condition_value=values[part - 1], **reward)]


def add_stage(part, chapter, stage, element, unit):
    k = (part - 1) * CHAPTERS_A_PART + chapter - 1
    where = place(part, chapter)
    name = f'stage_{where}_{stage:02}'
    waves(f'mon_group_{where}_{stage:02}', k, stage, part, element)
    columns.stages.add(
        index_num=10000000 + (part * 100 + chapter) * 1000 + stage, index_name=name, stage_type='normal',
        summon_mercenary_ref=hired(k, stage, part) if stage in (STAGES // 2, STAGES) else 'none',
        enemy_tower_item_ref=f'item_tower_enemy_{where}' + ('_boss' if stage == STAGES else ''),
        enemy_ally_tower_distance=CASTLE_DISTANCE + stage // 2, wave_mon_group_ref=f'mon_group_{where}_{stage:02}',
        rewards=kill_food(), gallery_reward_item_ref=GOLD,
        gallery_reward_item_value=rounded(stage_gold(k * STAGES + stage)), resource_background=f'bg_{where}',
        name_text=f'name_text_chapter_{where}', tooltip_text=f'tooltip_text_chapter_{where}')
    treasure = 'none'
    if stage in TREASURE_STAGES:
        number = TREASURE_STAGES.index(stage)
        treasure = f'item_treasure_{where}_{number + 1}'
        columns.items.add(
            index_num=TREASURE_NUMBER, index_utf='x', index_name=treasure, item_type='treasure_item',
            content_type='treasure', rank=SET_RANKS[part - 1], amount_max=1, gallery_reward_gem=TREASURE_GEMS, short_cut_ref='tooltip_treasure', shortcutType='stage',
            shortcutValue=name, name_text=f'name_text_{treasure}', tooltip_text='tooltip_text_treasure',
            resource_icon=f'treasure_{where}_{number + 1}')
    box = f'box_stage_part{part}' + ('_boss' if stage == STAGES else '')
    return dict(stage_ref=name, rewards=rewards(part, chapter, stage, unit, treasure if treasure != 'none' else None),
                stageAchieves=stars(part, chapter, stage), stageAchievesBonus=dict(
                    achieve_additional_reward_star_count=3, achieve_additional_reward_payment_type='select_box',
                    achieve_additional_reward_item_ref=box, achieve_additional_reward_item_count=1,
                    achieve_additional_reward_item_icon='Y'), sweep_button='Y', sweep_star_count=3)


def add_treasure_sets():
    """One set for each stat, with an entry for every part: the three treasures of one chapter."""
    for chapter, (key, (target, stat)) in enumerate(SETS.items(), 1):
        add_stats(f'stat_treasure_{key}', 'treasure', [(stat, 1, 0)])
        columns.treasures.add(index_name=f'treasure_{key}', buffAttributes=[dict(
            part=part, chapter=chapter, page=chapter, rankType=SET_RANKS[part - 1],
            buff_index_num=part * 100 + chapter, applyTargetType=target, stat_ref=f'stat_treasure_{key}',
            items=[dict(item_ref=f'item_treasure_{place(part, chapter)}_{i}', item_stat_value=TREASURE_GAIN[key])
                   for i in range(1, len(TREASURE_STAGES) + 1)],
            gallery_reward_item_ref=GEM, gallery_reward_item_value=TREASURE_SET_GEMS,
            name_text=f'name_text_treasure_{key}', tooltip_text=f'tooltip_text_treasure_{key}',
            resource_icon=f'treasure_set_{key}') for part in range(1, PARTS + 1)])
    columns.stat_contents.add(index_name='stat_clear_reward_inc_per', content_type='treasure', basic_stat_type='none',
                              basic_stat_type_value=100, contents_stat_value_ref='treasure_rewards')


def add_all():
    for part in range(1, PARTS + 1):
        entries = []
        for chapter in range(1, CHAPTERS_A_PART + 1):
            _, element, unit = CHAPTERS[(part - 1) * CHAPTERS_A_PART + chapter - 1]
            where = place(part, chapter)
            columns.chapters.add(
                index_num=10000 + part * 100 + chapter, index_name=f'chapter_{where}',
                attributes=[add_stage(part, chapter, stage, element, unit) for stage in range(1, STAGES + 1)],
                name_text=f'name_text_chapter_{where}', tooltip_text=f'tooltip_text_chapter_{where}')
            entries.append(dict(
                chapter_ref=f'chapter_{where}',
                chapterAchievements=[dict(
                    chapter_achieve_condition='chap_star_num', chapter_achieve_condition_value=count,
                    chapter_achieve_reward_payment_type='item', chapter_achieve_reward_item_ref=GEM,
                    chapter_achieve_reward_count=gems) for count, gems in CHAPTER_STAR_GEMS.items()]))
        columns.parts.add(index_num=100 + part, index_name=f'part_story_{part}', part_type='mode_story',
                          attributes=entries, name_text=f'name_text_part_mode_story_{part}',
                          tooltip_text=f'tooltip_text_part_mode_story_{part}')
    add_treasure_sets()
