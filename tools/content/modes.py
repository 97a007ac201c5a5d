"""The Sky Tower, Endless, the Festival, Frost Peak and the first evening."""
import castle
import columns
import monsters
from cast import CHAPTERS_A_PART, MONSTERS, PARTS, STAGES, UNITS, boss_of, newest, piece_item, unit_item
from curves import *
from story import GEM, GOLD, arrival, kill_food, reserve, slot
from units import add_stats

STONES = ['atk_dmg', 'def', 'hp_max', 'atk_spd', 'mov_spd', 'cri_rate']
FESTIVAL_TICKET = 'item_resource_pickup_summon_ticket'


def add_mode(number, name, part_type, chapters):
    """A part with its chapters: [(stage entries, achievements)]."""
    entries = []
    for chapter, (stages, achievements) in enumerate(chapters, 1):
        key = f'chapter_{name}_{chapter}'
        columns.chapters.add(index_num=number * 100 + chapter, index_name=key, attributes=stages,
                             name_text=f'name_text_{key}', tooltip_text=f'tooltip_text_{key}')
        entries.append(dict(chapter_ref=key, chapterAchievements=achievements))
    columns.parts.add(index_num=number, index_name=f'part_{name}', part_type=part_type, attributes=entries,
                      name_text=f'name_text_part_{part_type}_1', tooltip_text=f'tooltip_text_part_{part_type}_1')


def troop(item, wave, share, seconds):
    """That share of a wave, all at once."""
    count = max(1, round(wave_monsters(wave) * share))
    return reserve(item, count, seconds, at_once=count)


def wave_guests(place, wave, step, strength):
    """Makes the monsters of a wave in a mode without end: those of the story in its order, alike for `step` waves.

    strength(first of these waves) tells their strength at level 0 and its gain a level."""
    first = max(1, wave // step * step)

    def chapter(at):
        return min((at - 1) // WAVES_A_CHAPTER, PARTS * CHAPTERS_A_PART - 1)

    def item(kind, toughness, as_what='', mages=1):
        monster = boss_of(chapter(wave)) if kind == 'boss' else newest(kind, chapter(first))
        health, damage = (value * (mages if monster[4] == 'mage' else 1) for value in toughness)
        return monsters.add(monster[1], f'{place}{wave // step + 1:02}{as_what}', *strength(first), health=health,
                            damage=damage)
    return item


def wave_details(describe):
    """What describe(wave) tells of each wave of a mode without end, once for those in a row that are alike."""
    details = []
    for wave in range(1, LAST_WAVE + 1):
        detail = describe(wave)
        if not details or details[-1] | detail != details[-1]:
            details.append(dict(unit_group_min=wave, unit_group_max=wave, **detail))
        details[-1]['unit_group_max'] = wave if wave < LAST_WAVE else -1
    return details


def tower_floor(floor):
    """Where a climb may begin, light ones with food come long before the others."""
    item = wave_guests('tower', floor, TOWER_STEP, lambda first: (tower_strength(first), 0))
    wait = 0 if floor % LANDING else LANDING_WAIT
    groups = [troop(item(kind, TOWER_TOUGHNESS, mages=TOWER_MAGES), floor, share, seconds / 2 + wait)
              for kind, share, seconds in TROOPS]
    if wait:
        groups.insert(0, reserve(item('runner', (LIGHT, LIGHT), '_light'), *LANDING_LIGHT))
    if floor % BOSS_WAVE == 0:
        groups.append(reserve(item('boss', TOWER_BOSS_TOUGHNESS), 1, BOSS_AFTER + 1.5 * wait))
    return dict(groups=groups, enemy_monster_elemental='none', enemy_boss_elemental='none',
                enemy_boss_active_skill='use')


def add_sky_tower():
    columns.waves.add(index_name='mode_infinity_mon_group', group_type='monster',
                      groupDetails=wave_details(tower_floor))
    castle.add_enemy('enemy_tower', 1, [])
    stones = [dict(reward_condition_type='monster_kill', reward_condition_value=1, reward_rate=TOWER_STONE_CHANCE,
                   reward_item_ref=f'item_resource_powerstone_{stone}', reward_item_value=1)
              for stone in ('hp_max', 'atk_dmg')]
    boss = [dict(reward_condition_type='boss_kill', reward_condition_value=1, reward_item_ref=GEM,
                 reward_item_value=TOWER_BOSS_GEMS)]
    add_endless_stage(20101001, 'stage_infinite_01', 'mode_infinity_stage', 'item_tower_enemy_tower',
                      'mode_infinity_start', 1, 'mode_infinity_mon_group',
                      kill_food(TOWER_KILL_FOOD)[:2] + stones + boss, 'bg_tower', TOWER_DISTANCE)
    add_mode(201, 'infinite', 'mode_infinite', [([dict(stage_ref='stage_infinite_01')], [dict(
        chapter_achieve_condition='wave_clear_num_repeat', chapter_achieve_condition_value=TOWER_BOX_WAVES,
        chapter_achieve_reward_payment_type='select_box', chapter_achieve_reward_item_ref='box_infinite',
        chapter_achieve_reward_count=1)])])


def add_endless_stage(number, name, stage_type, tower, start, first, group, rewards, background, distance=22):
    columns.stages.add(
        index_num=number, index_name=name, stage_type=stage_type, enemy_tower_item_ref=tower,
        enemy_tower_attack_avaliability='N', enemy_ally_tower_distance=distance, wave_condition_type=start,
        wave_condition_value=first, wave_infinity_mon_group_ref=group, rewards=rewards,
        resource_background=background, name_text=f'name_text_{name}', tooltip_text=f'tooltip_text_{name}')


def endless_strength(wave):
    """At level 0 and its gain a level: right at the first wave of a set and at the first of the next."""
    begin, end = wave_strength(ENDLESS, wave), wave_strength(ENDLESS, wave + ENDLESS_STEP)
    gain = (end - begin) / ENDLESS_STEP
    return begin - gain * wave, gain


def endless_wave(wave, element):
    """Where a run may begin, light ones with food run ahead of the others."""
    item = wave_guests('endless', wave, ENDLESS_STEP, endless_strength)
    wait = ENDLESS_WAIT if wave >= ENDLESS_FIRST_LOST else 0
    groups = [troop(item(kind, ENDLESS_TOUGHNESS), wave, share, seconds + wait) for kind, share, seconds in TROOPS]
    if wait:
        groups.insert(0, reserve(item('runner', (LIGHT, LIGHT), '_light'), *ENDLESS_LIGHT))
    if wave % BOSS_WAVE == 0:
        seconds, *toughness = ENDLESS_BOSS
        groups.append(reserve(item('boss', toughness), 1, seconds))
    points = dict(reward_condition_types='wave_clear', reward_condition_values=1, reward_rates=100,
                  reward_item_refs='item_resource_endless_wave_point',
                  reward_item_values=POINTS_A_WAVE * (1 + wave // 10))
    return dict(groups=groups, enemy_monster_elemental=element, enemy_boss_elemental=element,
                enemy_boss_active_skill='use', rewards=points)


def add_endless():
    castle.add_enemy('enemy_endless', 1, ENDLESS_SKILLS)
    entries = []
    for number, element in enumerate(['none', 'fire', 'wind', 'water'], 1):
        group = 'mode_endless_mon_group' + ('' if element == 'none' else f'_{element}')
        columns.waves.add(index_name=group, group_type='monster',
                          groupDetails=wave_details(lambda wave: endless_wave(wave, element)))
        name = f'stage_endless_{element}'
        add_endless_stage(60101000 + number, name, 'mode_endless', 'item_tower_enemy_endless', 'mode_endless_start', 1,
                          group, kill_food(ENDLESS_KILL_FOOD), f'bg_endless_{element}')
        entries.append(dict(stage_ref=name))
    add_mode(601, 'endless', 'mode_endless', [(entries, [])])


BOSS_ELEMENTS = dict(grumpolino='wind', grandfather_glacier='water')
HELPERS = dict(grunt='goblin', runner='wolf', shooter='toadstool', guard='slime', brute='brute')
LATE_ELEMENTS = ['wind', 'water', 'fire', 'none']       # of the later chapters


def event_monsters(place, home):
    """By kind: the event's own, and where it has none those of the story's first chapters, or of chapter `home`."""
    own = {row[4]: row[1] for row in MONSTERS if row[0] == place}
    own.setdefault('shooter', own.get('mage') or own.get('bomber'))
    return HELPERS | ({kind: newest(kind, home)[1] for kind in HELPERS} if home else {}) | own


def event_strength(curve, name, chapter, stage):
    """Who fights there: the name of their rows, their strength at level 0 and its gain a level. The stages of a later
    chapter are so much alike that they share theirs."""
    first, last = (chapter - 1) * STAGES + 1, chapter * STAGES
    if chapter <= STEEP_CHAPTERS:
        e = first + stage - 1
        return f'{name}_{e:02}', event_curve(curve, e), 0
    gain = (event_curve(curve, last) - event_curve(curve, first)) / (STAGES - 1)
    return f'{name}_chapter_{chapter}', event_curve(curve, first) - gain, gain


def event_waves(name, stage, item, lord, element, lord_element):
    has_boss = stage % 5 == 0
    groups = [slot(item(kind), *often) for kind, *often in REFILL] + [
        reserve(item(kind), *often) for kind, *often in RESERVES]
    if has_boss:
        guest = item(lord)
        groups += [arrival(item('guard'), 2, 85), arrival(guest, 1, 65), arrival(item('runner'), 3, 35)]
    else:
        groups += [arrival(item(kind), count(stage), below) for kind, below, count in ARRIVALS]
    columns.waves.add(
        index_name=name, group_type='boss' if has_boss else 'monster', groupDetails=[dict(
            unit_group_min=1, unit_group_max=-1, enemy_monster_elemental=element,
            enemy_boss_elemental=lord_element if has_boss else 'none', enemy_boss_active_skill='use', groups=groups)])


def event_entry(where, chapter, stage, wins, firsts):
    """What a stage pays and asks for: wins and firsts as [(item, amount)]."""
    # Winning what is the last stage of all never counts as a first clear. More may follow it one day, so whoever won it
    # has had its presents: at the end of a chapter they are numbered ones.
    once = 'reward_num' if stage == STAGES else 'first_clear'
    paid = [('stage_clear', *reward) for reward in wins] + [(once, *reward) for reward in firsts]
    kind, _ = STARS[stage % len(STARS)]
    seconds, third = EVENT_TIME_STAR, EVENT_STARS[kind]
    if chapter > STEEP_CHAPTERS:
        seconds, third = (by_boss[stage % 5 == 0] for by_boss in (LATE_TIME_STAR, LATE_STARS[kind]))
    return dict(
        stage_ref=f'stage_{where}',
        rewards=[dict(reward_condition_type=when, reward_item_ref=item, reward_item_value=amount)
                 for when, item, amount in paid],
        stageAchieves=[dict(stage_achieve_condition=star, stage_achieve_condition_value=count) for star, count in
                       (('stage_clear_stage', 1), ('stage_time_limit', seconds), (kind, third))],
        stageAchievesBonus=dict(
            achieve_additional_reward_star_count=3, achieve_additional_reward_payment_type='item_reward',
            achieve_additional_reward_item_ref=GEM,
            achieve_additional_reward_item_count=event_pay(EVENT_STAGE_GEMS, chapter),
            achieve_additional_reward_item_icon='Y'))


def add_event(number, name, part_type, place, boss, content_type, guests, curve, pay):
    """Chapters of ten stages. Halfway through each later one a lord of the story looks in, with Shivers of his part:
    first of the part `guests`, then of the next ones.

    pay(chapter, stage) tells what each win and what the first one pays besides gold: two lists of (item, amount)."""
    chapters = []
    for chapter in range(1, EVENT_CHAPTERS + 1):
        late = max(chapter - STEEP_CHAPTERS, 0)     # its number among the later ones
        home = (guests + late - 1) * CHAPTERS_A_PART - 1 if late else 0
        element = LATE_ELEMENTS[late - 1] if late else 'none'
        keys = event_monsters(place, home)
        entries, towers = [], {}
        for stage in range(1, STAGES + 1):
            e = (chapter - 1) * STAGES + stage
            where = f'{name}_{e:02}'
            who, strength, gain = event_strength(curve, name, chapter, stage)

            def item(kind):
                return monsters.add(keys.get(kind, kind), who, strength, gain, content_type, element)

            lord = boss_of(home)[1] if late and stage < STAGES else boss
            event_waves(f'mon_group_{where}', stage, item, lord, element, BOSS_ELEMENTS.get(lord, element))
            if who not in towers:
                # In hundreds, as the player's treasures add whole per cents to it.
                towers[who] = castle.add_enemy(f'enemy_{who}', strength + gain, [('icicles', 20), ('lids', 45)], -2)
            add_event_stage(number * 100000 + chapter * 1000 + stage, where, f'{name}_{chapter}', towers[who])
            wins, firsts = pay(chapter, stage)
            gold = GOLD, rounded(event_curve(EVENT_GOLD, e))
            entries.append(event_entry(where, chapter, stage, [gold, *wins], firsts))
        chapters.append((entries, [dict(
            chapter_achieve_condition='chap_star_num', chapter_achieve_condition_value=count,
            chapter_achieve_reward_payment_type='item', chapter_achieve_reward_item_ref=GEM,
            chapter_achieve_reward_count=event_pay(gems, chapter)) for count, gems in EVENT_STAR_GEMS.items()]))
    add_mode(number, name, part_type, chapters)


def add_event_stage(number, where, chapter, tower):
    columns.stages.add(
        index_num=number, index_name=f'stage_{where}', stage_type='event_stage',
        enemy_ally_tower_distance=EVENT_DISTANCE, enemy_tower_item_ref=tower,
        wave_mon_group_ref=f'mon_group_{where}', rewards=kill_food(),
        resource_background=f'bg_{chapter}', name_text=f'name_text_chapter_{chapter}',
        tooltip_text=f'tooltip_text_chapter_{chapter}')


def late_rank(stage):
    """Whom the two halves of a later chapter pay for."""
    return 'legend' if stage <= STAGES // 2 else 'superlegend'


def festival_pay(chapter, stage):
    """Pieces of the Fair Mole, who lives nowhere else, and later on such as fit every hero."""
    mole, tickets = piece_item('event_range_mole'), (FESTIVAL_TICKET, event_pay(FESTIVAL_FIRST_TICKETS, chapter))
    if chapter <= STEEP_CHAPTERS:
        return [(mole, FESTIVAL_PIECES)], [(mole, FESTIVAL_FIRST_PIECES), tickets]
    rank = late_rank(stage)
    piece = f'item_share_unitpiece_{rank}'
    return [(mole, FESTIVAL_PIECES), (piece, event_pay(LATE_PIECES[rank], chapter))], [
        (piece, event_pay(LATE_FIRST_PIECES[rank], chapter)), tickets]


def frost_pay(chapter, stage):
    """Star shards: of a better rank every five stages, then of the best two by turns."""
    rank = RANKS.index(late_rank(stage)) if chapter > STEEP_CHAPTERS else 2 * (chapter - 1) + (stage - 1) // 5
    shard = f'item_resource_star_promotion_{rank + 1:02}'
    return [(shard, event_pay(FROST_SHARDS, chapter))], [(shard, event_pay(FROST_FIRST_SHARDS, chapter))]


def add_first_evening():
    """King Nither comes to complain and meets Garlic, who is far too strong for everybody else."""
    king = monsters.add('king_nither', 'evening', EVENING_KING, 0, damage=EVENING_KING_MERCY)
    columns.waves.add(index_name='mon_group_evening', group_type='boss', groupDetails=[dict(
        unit_group_min=1, unit_group_max=-1, enemy_boss_active_skill='use', groups=[
            slot(monsters.add('goblin', 'evening', 1, 0), 8, 3), arrival(king, 1, 60)])])
    tower = castle.add_enemy('enemy_evening', EVENING_CASTLE, [])
    columns.stages.add(
        index_num=50101001, index_name='stage_evening', stage_type='tutorial_stage', enemy_tower_item_ref=tower,
        enemy_ally_tower_distance=14, wave_mon_group_ref='mon_group_evening', rewards=kill_food(),
        resource_background='bg_evening', name_text='name_text_chapter_evening_1',
        tooltip_text='tooltip_text_chapter_evening_1')
    add_mode(501, 'evening', 'tutorial_mode', [([dict(stage_ref='stage_evening')], [])])


def add_roof_units():
    """The two units of the Sky Tower that stand still; a card raises them by a level."""
    for key, model, times in [('install_archer', 'elf_archer', ROOF_ARCHER),
                              ('install_cannon', 'dwarf_cannon', ROOF_CANNON)]:
        item = f'item_unitcard_{key}_01'
        basic = next(row for row in columns.stats.rows if row['index_name'] == f'stat_unit_basic_{model}')['stats']
        raised = ('stat_basic_hp_max', 'stat_basic_atk_dmg')
        stats = [(stat['stat_type'], stat['stat_init'] * (times if stat['stat_type'] in raised else 1), 0)
                 for stat in basic if stat['stat_type'] != 'stat_basic_mov_spd']
        add_stats(f'stat_unit_basic_{key}', 'mode_infinity', stats)
        damage = next(value for kind, value, _ in stats if kind == 'stat_basic_atk_dmg')
        add_stats(f'stat_unit_level_{key}', 'mode_infinity_upgrade',
                  [('stat_unit_atk_dmg', -damage * ROOF_GAIN, damage * ROOF_GAIN)])
        texts = dict(name_text=f'name_text_unit_{key}', tooltip_text=f'tooltip_text_unit_{key}', resource_icon=key)
        columns.items.add(index_num=200901, index_utf='i', index_name=item, item_type='unitcard',
                          content_type='mode_infinity_upgrade', rank='common', amount_max=1,
                          ally_unit_detail_ref=f'unit_{key}', **texts)
        like = next(row for row in columns.units.rows if row['index_name'] == f'unit_{model}')
        columns.units.add(**like | dict(index_name=f'unit_{key}', character_type='non_ally', install_type='fix',
                                        move_type='fix', unit_limit_cost=0))
        skill = next(row for row in columns.unit_skills.rows
                     if row['index_name'] == f'skill_level_unit_basic_{model}_01')
        columns.unit_skills.add(**skill | dict(index_name=f'skill_level_unit_basic_{key}_01',
                                               range_distance=ROOF_REACH))
        columns.skill_groups.add(index_name=f'skill_group_{key}', item_ref=item, attributes=[dict(
            skill_group_type='infinity_card_skill', unit_basic_skill_ref=f'skill_level_unit_basic_{key}_01')])
        columns.stat_groups.add(index_name=f'stat_group_{key}', item_ref=item, stat_basic_ref=f'stat_unit_basic_{key}',
                                level_growth_axis_refs=[f'unit_level_{key}', 'unit_promotion_human_sword'])
        columns.unit_levels.add(index_name=f'unit_level_{key}', contentType='mode_infinity_upgrade', attributes=[dict(
            levelup_type='normal_lv', level_min=1, level_max=ROOF_LEVELS, stat_ref=f'stat_unit_level_{key}',
            resource_char=model, resource_char_skin_type='skin_1', **texts)])


def add_cards():
    """What the Sky Tower offers between two floors."""
    def card(name, kind, quantity, **other):
        columns.cards.add(**dict(
            index_name=f'card_{name}', infinity_card_type=kind, acquired_quantity=quantity,
            name_text=f'name_text_card_{name}', info_text_01=f'info_text_card_{kind}') | other)

    for key, most in (('install_archer', 1), ('install_cannon', 3)):
        item = f'item_unitcard_{key}_01'
        card(key, 'add_install_unit', 1, max_get_limit=most, infinity_card_item_ref=item,
             name_text=f'name_text_unit_{key}')
        card(f'upgrade_{key}', 'upgrade_install_unit', 1, condition_type='held_card', condition_value=f'card_{key}',
             infinity_card_item_ref=item, name_text=f'name_text_unit_{key}')
    for key, *_ in UNITS:
        card(key, 'add_unit', 1, max_get_limit=1, infinity_card_item_ref=unit_item(key),
             name_text=f'name_text_unit_{key}')
    for key, opens in (('food_storage', 'none'), ('sword', '1,1,7'), ('tornado', '1,2,3'), ('shield', '1,2,8')):
        card(f'skill_{key}', 'battle_skill', 1, infinity_card_skill_ref=f'battle_skill_{key}_01',
             condition_type='none' if opens == 'none' else 'mode_story_clear', condition_value=opens,
             name_text=f'name_text_battle_skill_{key}')
    for name, item, amount in [('gold', GOLD, 2000), ('gem', GEM, 3)] + [
            (f'powerstone_{stone}', f'item_resource_powerstone_{stone}', 5) for stone in STONES]:
        card(name, 'reward', amount, infinity_card_item_ref=item, name_text=f'name_text_{item}')
    card('unit_limit', 'unit_limit', 3)


def add_all():
    add_sky_tower()
    add_endless()
    add_event(301, 'festival', 'event_normal', 'F', 'grumpolino', 'mode_event', 1, FESTIVAL, festival_pay)
    add_event(401, 'frost', 'event_frozen', 'I', 'grandfather_glacier', 'mode_frozen', 4, FROST, frost_pay)
    add_first_evening()
    add_roof_units()
    add_cards()
