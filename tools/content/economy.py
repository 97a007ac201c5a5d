"""Calls, boxes, the shop, passes, missions, calendars and boosters."""
import columns
from cast import (CHAPTERS, CHAPTERS_A_PART, MET_IN_THE_STORY, ONLY_AT_THE_FESTIVAL, PARTS, STAGES, UNITS, piece_item,
                  unit_item)
from castle import BRICK
from curves import *

GEM, GOLD = 'item_resource_gem', 'item_resource_gold'
CALL, FESTIVAL = 'item_resource_summon_ticket', 'item_resource_pickup_summon_ticket'
SWEEP = 'item_resource_stage_story_sweep_ticket'
# Who is featured: the unit of the week, the legend who comes as a rare unit for a day, and the rank of the day. Legends
# begin, because superlegends hardly ever come at the first call levels.
FEATURED = ['tristan_archer', 'ziravarad_uverezu_dezid', 'valkyrie_sword', 'artemis_archer', 'hercules_warrior',
            'venus_fairy', 'daroza_vuzavu', 'hecate_wizard', 'minerva_spear', 'odin_cavalry_melee']
MOVED = ['knut_warrior', 'caesar_shield', 'elf_wizard', 'marksman_gunner', 'leonidas_spear', 'furry_wizard',
         'tristan_archer', 'saintgermain_wizard', 'elf_aerial_range', 'hashashin_assassin', 'human_wizard',
         'ziravarad_uverezu_dezid']
CHANCE = {rank: f'chance_rate_{number:02}' for number, rank in enumerate(RANKS, 1)}


def level_row(number, name, kind, chances, steps, rewards=()):
    columns.summon_levels.add(index_num=number, index_name=name, summon_level_type=kind, _attributes=[dict(
        level=level, level_upgrade_count=count, group_probability=dict(
            unitcard_group_rate=CARD_CHANCE, unitpiece_group_rate=100 - CARD_CHANCE,
            detail_rates=[round(chance * 100) for chance in chances(level)]),
        reward=dict(summon_level_rewards=[ref for ref, _ in rewards(level)],
                    summon_level_reward_counts=[amount for _, amount in rewards(level)]) if rewards else {})
        for level, count in enumerate(steps, 1)])


def pool_row(number, name, kind, ranks, change=None):
    """Everybody of these ranks; change(key) adds what is special about somebody."""
    columns.summon_pools.add(index_num=number, index_name=name, summon_item_type=kind, attributes=[dict(
        item_unitcard_index_ref=unit_item(key), item_unitpiece_index_ref=piece_item(key),
        item_unitpiece_index_ref_count=CALL_PIECES[rank], unit_force_chance_rate=CHANCE[rank],
        **(change(key) if change else {}))
        for key, _, rank, *_ in UNITS if rank in ranks and key not in ONLY_AT_THE_FESTIVAL])


def offer(number, name, kind, levels, pool, prices=(), item=GEM, **other):
    columns.summons.add(**dict(
        index_num=number, index_name=f'summon_{name}', summon_type=kind, summon_level_ref=levels,
        summon_reward_ref=pool, name_text=f'name_text_summon_{name}', tooltip_text=f'tooltip_text_summon_{name}',
        attribute=dict(summon_item_refs=[item] * len(prices), summon_item_cots=list(dict(prices).values()),
                       summon_values=list(dict(prices)))) | other)


def from_his_chapter_on(key):
    """Who lives in the story comes once his chapter is open."""
    places = {unit: place for place, _, unit in CHAPTERS if unit in MET_IN_THE_STORY}
    return dict(conditionType='mode_story_clear',
                condition_value=places[key].replace('.', ',') + ',1') if key in places else {}


def add_calls():
    def rewards(level):
        helps = (SWEEP, 5) if level % 2 else (BRICK, 2)     # whoever lacks bricks is sent to the calls
        if level == 1:
            return [(GEM, CALL_LEVEL_GEMS)]
        ticket, amount = CALL_LEVEL_TICKETS[level - 2]
        return [(GEM, CALL_LEVEL_GEMS * level), (f'item_resource_{ticket}', amount), helps]

    # The first row serves the bar of the whole tab.
    level_row(1, 'summon_level', 'summon', call_chances, CALLS_TO_NEXT, rewards)
    level_row(2, 'summon_level_gold', 'summon_gold', lambda _: GOLDEN_CHANCES, GOLDEN_CALLS_TO_NEXT)
    for number, rank in enumerate(RANKS):
        level_row(3 + number, f'summon_level_{rank}', f'select_grade_{rank}',
                  lambda _, chosen=rank: [100 if other == chosen else 0 for other in RANKS], [100])
        pool_row(11 + number, f'summon_pool_{rank}', f'select_{rank}', [rank])
    pool_row(1, 'summon_pool', 'summon_gem', RANKS, from_his_chapter_on)
    pool_row(2, 'summon_pool_gold', 'summon_gold', RANKS[:3], from_his_chapter_on)

    def featured(key):
        return dict(pickup_group_type='unit', pickup_step=FEATURED.index(key), unit_pickup_rate_per=GUEST_CHANCE,
                    pickup_period_type='weekly_cyclic', pickup_period_value=1, unit_pickup_resource=key,
                    info_text_ref='info_text_pickup_unit',
                    unit_pickup_event_item_ref=unit_item(key)) if key in FEATURED else {}

    def moved(key):     # steps from 1: 0 means that somebody has no turn
        return dict(pickup_group_type='unit', pickup_step=MOVED.index(key) + 1, unit_pickup_change_grade=CHANCE['rare'],
                    pickup_period_type='daily_cyclic', pickup_period_value=1, unit_pickup_resource=key,
                    info_text_ref='info_text_pickup_rank',
                    unit_pickup_event_item_ref=unit_item(key)) if key in MOVED else {}

    days = {'human_sword': 'common', 'human_fairy': 'rare', 'joan_paladin': 'legend', 'valkyrie_sword': 'superlegend'}

    def rank_of_the_day(key):
        if key not in days or days[key] == 'common':
            return {}
        return dict(pickup_group_type=f'group_{days[key]}', pickup_step=RANKS.index(days[key]) - 1,
                    pickup_period_type='daily_cyclic', pickup_period_value=1, unit_pickup_rate_per=FEATURED_CHANCE,
                    info_text_ref='info_text_pickup_rank')

    pool_row(3, 'summon_pool_unit', 'summon_unit_pickup', RANKS, featured)
    pool_row(4, 'summon_pool_rank', 'summon_grade_pickup', RANKS, rank_of_the_day)
    pool_row(5, 'summon_pool_change', 'summon_grade_change', RANKS, moved)

    offer(1, 'gem', 'summon_gem', 'summon_level', 'summon_pool', HERO_CALL, fixedRewards=[
        dict(first_summon_item_ref=unit_item('joan_paladin'), first_summon_item_value=1),
        dict(first_summon_item_ref=unit_item('human_fairy'), first_summon_item_value=1)],
        summon_ad_total_period_type='daily', summon_ad_total_period_limit_value=1, summon_ad_value=1,
        summon_ad_limit_minute_value=MINUTES_BETWEEN, summon_ad_limit_count=FREE_CALLS_A_DAY)
    offer(2, 'gold', 'summon_gold', 'summon_level_gold', 'summon_pool_gold', GOLDEN_CALL, GOLD)
    offer(3, 'event', 'summon_event', 'summon_level', 'summon_pool', FESTIVAL_CALL)
    offer(4, 'unit', 'summon_unit_pickup', 'summon_level', 'summon_pool_unit', SPECIAL_CALL)
    offer(5, 'rank', 'summon_grade_pickup', 'summon_level', 'summon_pool_rank', SPECIAL_CALL)
    offer(6, 'change', 'summon_grade_change', 'summon_level', 'summon_pool_change', SPECIAL_CALL)
    choices = dict(summon_item_cots=[1] * 4, summon_values=[1] * 4,
                   summon_select_refs=[f'summon_pool_{rank}' for rank in RANKS])
    offer(7, 'select', 'summon_select', 'summon_level', 'summon_pool', attribute=dict(
        summon_item_refs=[f'item_resource_unitcard_select_ticket_{rank}' for rank in RANKS], **choices))
    offer(8, 'select_rank', 'summon_grade_select', 'summon_level', 'summon_pool', attribute=dict(
        summon_item_refs=[f'item_resource_{rank}_summon_ticket' for rank in RANKS],
        summon_select_grade_refs=[f'summon_level_{rank}' for rank in RANKS], **choices))


BOX_NUMBER = 400001


def box(name, kind, contents, **other):
    """A box and the item that stands for it. contents: [(item, amount, weight)]."""
    columns.items.add(
        index_num=BOX_NUMBER, index_utf='b', index_name=name, item_type='random_box', content_type='shop',
        subcontent_type='package', amount_max=999,
        name_text=f'name_text_box_{kind}', tooltip_text=f'tooltip_text_box_{kind}', resource_icon=f'box_{kind}')
    columns.boxes.add(index=name, rewardItem=dict(
        item_indexs=[item for item, _, _ in contents], item_rates=[weight for _, _, weight in contents],
        item_counts=[amount for _, amount, _ in contents]), **other)


def add_boxes():
    for part in range(1, PARTS + 1):
        gold = stage_gold((part - 0.5) * CHAPTERS_A_PART * STAGES)
        shard = f'item_resource_star_promotion_{STAR_SHARD_RANK[part - 1] + 1:02}'
        shared = f'item_share_unitpiece_{RANKS[min((part + 1) // 2, 3) - 1]}'
        for ending, times in (('', 1), ('_boss', 3)):
            # One thing of six; a second one opens for an advert.
            box(f'box_stage_part{part}{ending}', 'stage', [
                (GOLD, rounded(gold * times), 30), (shared, 2 * times, 20), (shard, 2 * times, 20),
                ('item_resource_powerstone_atk_dmg', 3 * times, 12), (SWEEP, 2 * times, 10), (GEM, 5 * times, 8)],
                box_type='select_box', condition_type='reward_limit', condition_value=2,
                boxTime=[dict(select_box_waiting_time=1, select_box_direct_open_item_ref=SWEEP,
                              select_box_direct_open_item_count=1)])
    box('box_infinite', 'tower', [
        (GEM, 10, 15), (CALL, 1, 10), (GOLD, 10000, 20)] + [
            (f'item_resource_powerstone_{stone}', 8, 9) for stone in
            ('atk_dmg', 'def', 'hp_max', 'atk_spd', 'mov_spd', 'cri_rate')],
        box_type='select_box', condition_type='reward_limit', condition_value=3, boxTime=[
            dict(select_box_waiting_time=1, select_box_direct_open_item_ref=SWEEP,
                 select_box_direct_open_item_count=1)] * 2)


# Packages: name, won and dollars, limit, how often, contents.
def package_contents():
    select = 'item_resource_unitcard_select_ticket_'
    return [
        ('shop_package_account_01', 1200, 0.99, 'account', 1, [(GEM, 300), (GOLD, 50000), (CALL, 5)]),
        ('shop_package_account_02', 5900, 4.99, 'account', 1, [(GEM, 1200), (GOLD, 200000), (CALL, 20)]),
        ('shop_package_account_03', 12000, 9.99, 'account', 1, [(GEM, 2500), (select + 'legend', 1), (CALL, 30)]),
        ('shop_launching_package_account_01', 5900, 4.99, 'account', 1, [
            (f'item_resource_powerstone_{stone}', 100) for stone in ('hp_max', 'atk_dmg', 'cri_rate')]),
        ('shop_launching_package_account_02', 12000, 9.99, 'account', 1, [(CALL, 80), (FESTIVAL, 20)]),
        ('shop_launching_package_account_03', 12000, 9.99, 'account', 1, [
            (GOLD, 1000000), ('item_resource_star_promotion_02', 100), ('item_resource_star_promotion_03', 60)]),
        ('shop_daily_summon_package_01', 1200, 0.99, 'daily', 1, [(CALL, 8)]),
        ('shop_daily_sweep_package_01', 1200, 0.99, 'daily', 1, [(SWEEP, 60)]),
        ('shop_weekly_summon_package_01', 5900, 4.99, 'weekly', 1, [(CALL, 45)]),
        ('shop_weekly_sweep_package_01', 3900, 2.99, 'weekly', 1, [(SWEEP, 250)]),
        ('shop_monthly_summon_package_01', 25000, 19.99, 'monthly', 1, [(CALL, 200), (FESTIVAL, 40)]),
        ('shop_monthly_sweep_package_01', 12000, 9.99, 'monthly', 1, [(SWEEP, 1000)]),
        ('shop_yearly_summon_package_01', 39000, 29.99, 'annual', 1, [(CALL, 365), (FESTIVAL, 60)]),
        ('shop_account_rare_package_01', 3900, 2.99, 'account', 3, [('item_resource_rare_summon_ticket', 10)]),
        ('shop_account_legend_package_01', 12000, 9.99, 'account', 3, [('item_resource_legend_summon_ticket', 10)]),
        ('shop_account_superlegend_package_01', 49000, 39.99, 'account', 3, [
            ('item_resource_superlegend_summon_ticket', 10)]),
        ('shop_account_rare_package_02', 2500, 1.99, 'account', 3, [
            (select + 'rare', 1), ('item_share_unitpiece_rare', 50)]),
        ('shop_account_legend_package_02', 9900, 7.99, 'account', 3, [
            (select + 'legend', 1), ('item_share_unitpiece_legend', 40)]),
        ('shop_account_superlegend_package_02', 39000, 29.99, 'account', 3, [
            (select + 'superlegend', 1), ('item_share_unitpiece_superlegend', 40)])]


GEM_PACKS = [(80, 1200, 0.99), (450, 5900, 4.99), (950, 12000, 9.99), (2000, 25000, 19.99), (5500, 65000, 49.99),
             (12000, 119000, 99.99)]
# Gold, gems, and the stage that must be won before: gems spare an evening of battles, and not a chapter.
GOLD_PACKS = [(2000, 10, 'none'), (11000, 50, 'none'), (24000, 100, 'none'), (90000, 300, '3,1,1'),
              (800000, 1000, '5,1,1'), (5000000, 3000, '7,1,1')]
ADVERTS = [(GEM, 10, 60), (GOLD, 5000, 60), (SWEEP, 5, 120), (CALL, 1, 240)]    # item, amount, minutes
PASS_PRICE = (5900, 4.99)
INVITATIONS_OPEN = '1,5,2'      # ContentConfig: with the win before
MONTHLY_GEMS = 1500
catalogue = []


def cash(product, won, dollars, kind=''):
    """The row of a product in the store's catalogue, prices in millionths. Of the kind "monthly" is what renews."""
    catalogue.append((product, kind, won * 1000000, round(dollars * 1000000)))
    return dict(purchase_item='cash', purchase_price=product)


def entry(index, order, **row):
    columns.shop.add(**dict(
        index_name=index, subcategory_order=order, name_text=f'name_text_{index}', tooltip_text='none',
        resource_image=index) | row)


def add_shop():
    for order, (name, won, dollars, limit, count, contents) in enumerate(package_contents()):
        units = 'account_' in name and name.split('_')[2] in RANKS
        box(f'box_{name}', 'package', [(item, amount, 100) for item, amount in contents], box_type='shop_package_box',
            paid_type='all')
        cycle = dict(daily='shop_daily', weekly='shop_weekly', monthly='shop_monthly', annual='none')
        opens = INVITATIONS_OPEN if any('select_ticket' in item for item, _ in contents) else '1,1,1'
        entry(name, order, buy_stage=opens, category_type='character' if units else 'package', selling_type='full',
              subcategory_type=cycle.get(limit, 'none' if units else 'shop_special'), buy_limit_type=limit,
              buy_limit_count=count, item_index_ref=f'box_{name}', item_count=1,
              tag_type='new_tag' if 'launching' in name else 'hot' if order == 0 else 'none',
              **cash(f'keepwarden.{name}', won, dollars))
    for number, (item, amount, minutes) in enumerate(ADVERTS, 1):
        entry(f'shop_ad_min_{number:02}', number, category_type='ad', selling_type='full',
              buy_limit_type='daily', buy_limit_count=3, purchase_item='free' if number == 1 else 'ad',
              purchase_price='0', purchase_waiting_time=minutes, item_index_ref=item, item_count=amount)
    for number, (amount, gems, won) in enumerate(GOLD_PACKS, 1):
        entry(f'gold_package_{number}', number, category_type='gold', purchase_item='item_resource_gem',
              purchase_price=str(gems), buy_stage=won, item_index_ref=GOLD, item_count=amount)
    for number, (amount, won, dollars) in enumerate(GEM_PACKS, 1):
        entry(f'gem_package_{number}', number, category_type='gem', item_index_ref=GEM, item_count=amount,
              **cash(f'keepwarden.gem_package_{number}', won, dollars))
    tickets = [('attendance_pass', 'pass_attendance', 'item_attendance_pass_ticket'),
               ('summon_pass', 'pass_summon', 'item_summon_pass_ticket')]
    tickets += [(f'stage_pass_part{part}', f'pass_stage_part{part}', f'item_stage_part{part}_pass_ticket')
                for part in range(1, PARTS + 1)]
    for order, (name, kind, ticket) in enumerate(tickets):
        entry(name, order, category_type='pass', subcategory_type=kind, selling_type='full', buy_limit_type='account',
              buy_limit_count=1, item_index_ref=ticket, item_count=1, name_text=f'name_text_{ticket}',
              tooltip_text=f'tooltip_text_{ticket}', **cash(f'keepwarden.{name}', *PASS_PRICE))
    # The subscription belongs to no tab, so it lies with the special offers.
    entry('stage_pass', len(tickets), category_type='subscription', subcategory_type='shop_special',
          product_type='subscription', selling_type='full', buy_limit_type='monthly', buy_limit_count=1,
          paid_type='subscription_daily', item_index_ref=GEM, item_count=MONTHLY_GEMS,
          name_text='name_text_shop_subscription', tooltip_text='tooltip_text_shop_subscription',
          **cash('keepwarden.monthly_gems', 5900, 4.99, 'monthly'))
    # A hero one can have for gems. Who knows him already gets his pieces all the same.
    box('box_shop_hero_01', 'package', [(f'item_unit_unit{kind}_tristan_archer_01', amount, 100)
                                        for kind, amount in (('card', 1), ('piece', 60))],
        box_type='shop_package_box', paid_type='all')
    entry('shop_hero_01', 0, category_type='character', selling_type='full', subcategory_type='none',
          buy_limit_type='account', buy_limit_count=1, item_index_ref='box_shop_hero_01', item_count=1,
          tag_type='new_tag', name_text='name_text_unit_tristan_archer', purchase_item='item_resource_gem',
          purchase_price='900')


def add_pass(name, ticket, requirement, slots):
    """slots: [(what opens it, free reward, paid reward)], rewards as (item, amount)."""
    columns.passes.add(
        index_type=name, pass_open=ticket, free_icon_resource='pass_free', pass_icon_resource=f'pass_{name}',
        attributes=[dict(slot=number, requirement_type=requirement, requirement_unlock_value=value,
                         free_reward_item=free[0], free_reward_count=free[1], paid_reward_item=paid[0],
                         paid_reward_count=paid[1], ad_watch_type='Y' if number % 5 == 0 else 'N')
                    for number, (value, free, paid) in enumerate(slots, 1)])


def add_passes():
    turns = [((GEM, 10), (GEM, 50)), ((SWEEP, 5), (SWEEP, 20)), ((GOLD, 5000), (GOLD, 40000)),
             ((CALL, 1), (CALL, 5)), (('item_share_unitpiece_common', 5), ('item_share_unitpiece_legend', 5))]
    add_pass('pass_attendance', 'item_attendance_pass_ticket', 'user_attendance',
             [(str(day), *turns[day % len(turns)]) for day in range(1, 31)])
    add_pass('pass_summon', 'item_summon_pass_ticket', 'summon_level',
             [(f'1,{level}', (CALL, 1 + level // 3), (CALL, 3 + level)) for level in range(2, 11)])
    for part in range(1, PARTS + 1):
        places = [(chapter, stage) for chapter in range(1, CHAPTERS_A_PART + 1) for stage in (2, 4, 6, 8, 10)]
        add_pass(f'pass_stage_part{part}', f'item_stage_part{part}_pass_ticket', 'clear_storymode',
                 [(f'{part},{chapter},{stage}', *turns[i % len(turns)]) for i, (chapter, stage) in enumerate(places)])


WHERE = dict(summon_gem='summon', summon_gold='summon', spend_gold='upgrade')


def add_missions():
    for category, cycle, rows in (('daily_mission', 'daily', DAILY), ('weekly_mission', 'weekly', WEEKLY),
                                  ('monthly_mission', 'monthly', MONTHLY)):
        for place, (kind, times, item, amount) in enumerate(rows):
            goes = 'N' if kind in ('login_daily', 'stay_connected') or kind.startswith('clear_') else 'Y'
            before = [row for row in rows[:place] if row[0] == kind]
            columns.missions.add(
                index=f'{cycle}_{kind}' + (f'_{len(before) + 1}' if before else ''), category_type=category,
                attributes=[dict(
                    mission_type=kind, repeat_count=0, reset_cycle=cycle, reward_item_ref=item,
                    reward_item_value=amount, support_go_location=goes,
                    content_location=WHERE.get(kind, 'battle') if goes == 'Y' else 'none',
                    **{'play_time' if kind == 'stay_connected' else 'play_count': times})])
    for kind, (steps, gems) in ACHIEVEMENTS.items():
        goes = 'N' if kind == 'stay_connected' else 'Y'
        columns.missions.add(index=f'achievement_{kind}', category_type='achievement', attributes=[dict(
            mission_type=kind, repeat_num=number, repeat_count=-1 if number == len(steps) else 1, reset_cycle='now',
            reward_item_ref=GEM, reward_item_value=gems, support_go_location=goes,
            content_location=WHERE.get(kind, 'battle') if goes == 'Y' else 'none',
            **{'play_time' if kind == 'stay_connected' else 'play_count': target})
            for number, target in enumerate(steps, 1)])


def add_calendars():
    for index, category, again, days in [
            ('regular_attendance_day', 'daily', 'claim_all', CALENDAR),
            ('new_user_attendance_day', 'new_user', 'none', WELCOME_CALENDAR)]:
        columns.attendance.add(index=index, attributes=[
            dict(day=day, category=category, reset_cycle=again, reward_item=item, reward_count=amount)
            for day, (item, amount) in enumerate(days, 1)])


def booster(number, name, kind, *options):
    columns.boosters.add(index_num=number, index_name=name, buff_type=kind, attributes=list(options))


def option(name, target, stats, seconds=0, item='ad_watch', price=0, more=0, most=5, **other):
    """One thing that a booster can do: stats as [(type, per cent, gain with each purchase)]. What runs for some time
    begins at level 1, what holds for a battle at 0."""
    return dict(dict(
        purchase_item_ref=item, purchase_cost_init=price, purchase_cost_add=more, purchase_max=most,
        apply_target=target, duration_type='time' if seconds else 'stage', duration_time=seconds,
        stats=[dict(stat_type=stat, stat_type_init=value - gain * bool(seconds), stat_type_add=gain)
               for stat, value, gain in stats],
        name_text=f'uitext_buff_shop_{name}', tooltip_text=f'tooltip_text_buff_shop_{name}',
        resource_icon=f'buff_{name}'), **other)


def add_boosters():
    half_hour, foes, friends, bosses = 1800, 'all_enemy_unit', 'all_ally_unit', 'all_enemy_boss_unit'
    adverts, combat, again = 'buy_buff_adshop', 'buy_buff_shop', 'buy_buff'
    booster(101, 'skill_level_buy_adbuff_shop_0001', adverts, option(
        'atk_spd_inc_per', friends, [('stat_buff_atk_spd_inc_per', 15, 1)], half_hour, buff_random_or_fix='N',
        start_amount=1))
    booster(102, 'skill_level_buy_adbuff_shop_0002', adverts, option(
        'mov_spd_inc_per', friends, [('stat_buff_mov_spd_inc_per', 20, 1)], half_hour, buff_random_or_fix='N',
        start_amount=1))
    booster(103, 'skill_level_buy_adbuff_shop_0003', adverts, option(
        'clear_reward_inc_per', 'user', [('stat_buff_shop_clear_reward_inc_per_01', 30, 1)], half_hour,
        buff_random_or_fix='N'))
    chance = [('atk_dmg_dec_per', foes, 'stat_skill_atk_dmg_dec_per', 10, 40),
              ('boss_hp_max_dec_per', bosses, 'stat_buff_hp_max_dec_per', 15, 30),
              ('boss_atk_dmg_dec_per', bosses, 'stat_buff_atk_dmg_dec_per', 20, 30)]
    booster(104, 'skill_level_buy_adbuff_shop_random_0004', adverts, *(
        option(name, target, [(stat, value, 1)], half_hour, buff_random_rate=weight)
        for name, target, stat, value, weight in chance))
    for number, (name, target, stat, value, again_value) in enumerate([
            ('soup', friends, 'stat_buff_atk_dmg_inc_per', 30, 15), ('wind', foes, 'stat_buff_mov_spd_dec_per', 30, 10),
            ('stove', 'all_ally', 'stat_buff_food_production_inc_per', 50, 25)], 201):
        booster(number, f'skill_level_buy_buff_shop_{name}', combat, option(
            name, target, [(stat, value, again_value)], 0, GEM, 10, 5, 3, buff_random_or_fix='N'))
    # To go on must be worth more than to begin anew, which is free and brings a whole castle too.
    second = dict(condition_value='0', buff_random_or_fix='N', duration_time=0)
    revive = [dict(specific_type='revive_tower', specific_value=100),
              dict(specific_type='recover_with_food', specific_value=100)]
    ready = [revive[0], dict(specific_type='reduce_tower_skill_start_cooldown_per', specific_value=100)]
    stronger = [('stat_skill_atk_dmg_inc_per_01', 20, 10)]
    for number, (condition, name, item, price, specifics, stats) in enumerate([
            ('stage_defeat', 'revive', 'ad_watch', 0, revive, []),
            ('stage_defeat', 'revive_ready', GEM, 30, ready, stronger),
            ('endless_defeat', 'revive_endless', 'ad_watch', 0, revive, []),
            ('endless_defeat', 'revive_endless_ready', GEM, 50, ready, stronger)], 301):
        booster(number, f'skill_level_buy_buff_{name}', again, option(
            name, 'all_ally', stats, 0, item, price, price, 1 if item == 'ad_watch' else 3, condition_type=condition,
            specifics=specifics, **second))


def add_rankings():
    """What the rankings of the Sky Tower and of Endless pay, and the ladder of wave points."""
    bands = [(1, 1, 1000), (2, 3, 800), (4, 10, 600), (11, 50, 400), (51, 200, 250), (201, 1000, 150),
             (1001, 1000000, 80)]

    def rewards(gems):
        pieces = gems // 100
        return dict(reward_item_refs=[GEM, 'item_share_unitpiece_superlegend' if pieces else 'none'],
                    reward_item_values=[gems, pieces])

    places = [dict(rank_receive_reward_min=first, rank_receive_reward_max=last, **rewards(gems))
              for first, last, gems in bands]
    columns.tower_rewards.add(index_num=1, reward_type='ranking_reward', attributes=[
        dict(reset_type='weekly', **place) for place in places])
    columns.endless_rewards.add(index_num=1, reward_type='ranking_reward', reset_type='weekly', attributes=places)
    steps, before = [], 0
    for number, points in enumerate(POINT_STEPS):
        other = ('item_share_unitpiece_superlegend', 1) if number % 3 == 2 else ('item_share_unitpiece_legend', 2)
        steps.append(dict(rank_receive_reward_min=before + 1, rank_receive_reward_max=points,
                          reward_item_refs=[GEM, other[0]], reward_item_values=[POINT_STEP_GEMS, other[1]]))
        before = points
    columns.endless_rewards.add(index_num=2, reward_type='score_point', reset_type='weekly', attributes=steps)


def catalogue_text():
    """The products as the store knows them: the first column and the prices are read."""
    lines = ['product,name,kind,state,language,note,prices']
    lines += [f'{product},,{kind},active,en,,KR;{won};US;{dollars}' for product, kind, won, dollars in catalogue]
    return '\n'.join(lines) + '\n'


def add_all():
    for part in (add_calls, add_boxes, add_shop, add_passes, add_missions, add_calendars, add_boosters, add_rankings):
        part()
