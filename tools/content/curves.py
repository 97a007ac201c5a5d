"""Every tuning number of the game's data, but for what the shop sells: that stands in economy.py. Change one here, run
tools/content/make, and play.

Chapters of the story count k = 0 to 34, its stages n = 1 to 350, the stages of one chapter s = 1 to 10.
Strength 1 is a Squire at level 1.
"""
import math

RANKS = ['common', 'rare', 'legend', 'superlegend']


def by_rank(*values):
    return dict(zip(RANKS, values))


# The Squire at level 1: all strengths compare with him.
HEALTH, DAMAGE, WALK = 500, 75, 1.8
DEFENCE = 0.10                          # of the health, as a shield that is used up first
BIG_HIT_CHANCE, BIG_HIT = 5, 50         # per cent: how often, and how much more damage

# Units. Health and damage grow with the food a unit costs, by rank and by the class (cast.py).
FOOD = 40                               # what strength 1 costs
RANK_STRENGTH = by_rank(1, 1.15, 1.35, 1.6)
RANK_FOOD = by_rank(1, 0.9, 0.65, 0.55)
MAX_LEVEL, BAND = 100, 10               # what grows by a power is written in straight pieces of ten levels
LEVEL_GROWTH = 1.05
LOOKS = [(1, 'skin_1'), (30, 'skin_2'), (60, 'skin_3')]


def training_time(food):
    """So long that no card fills the field alone, and that food for the dear ones gathers on auto too. Cheap ones are
    ready so soon that food is what one lacks."""
    return round(min(1 + 0.6 * food, 30 + food / 10), 1)


def unit_food(food, rank):
    """Heroes ask for less food than their strength would."""
    return 5 * round(food * RANK_FOOD[rank] / 5)


def places(food):
    return 1 + food // 40


# Prices of units.
RANK_PRICE = by_rank(1.0, 1.25, 1.6, 2.0)
LEVEL_PRICE, LEVEL_PRICE_GROWTH = 1600, 1.08
BREAK_PIECES = by_rank(12, 6, 3, 2)     # x (level / 10 - 1) at every tenth level
HIRE_PIECES = by_rank(10, 20, 30, 40)


def level_price(level):
    return LEVEL_PRICE * LEVEL_PRICE_GROWTH ** (level - 1)


# Promotions: star shards for a promotion, powerstones for a step of a star.
PROMOTION_LEVELS = [10, 20, 30, 40, 50]
PROMOTION_SHARDS = [10, 20, 40, 80, 160]
PROMOTION_GAIN, STAR_STEPS, STAR_GAIN = 8, 5, 1     # per cent
STAR_POWERSTONES = 20                   # x promotion, for each step

# Monsters. What each chapter asks for: their strength at its usual stages, and how much stronger than that are those
# who besiege, those who come in packs, and the boss. Fights decided these numbers: a player of that day's levels wins
# the usual stages nearly always, the other three more often than not.
ASKED = [
    (0.75, 2.05, 1.12, 1.20),
    (1.28, 1.80, 1.22, 1.05),
    (1.54, 1.44, 1.27, 1.13),
    (2.24, 1.11, 1.01, 1.00),
    (2.86, 1.29, 1.03, 0.78),
    (3.65, 1.37, 0.84, 0.79),
    (4.25, 1.17, 0.68, 0.79),
    (5.00, 1.31, 1.04, 0.74),
    (5.62, 1.23, 0.86, 0.70),
    (6.44, 1.18, 0.83, 0.73),
    (7.10, 1.21, 1.15, 0.72),
    (8.14, 1.07, 1.02, 0.91),
    (9.97, 0.93, 0.91, 0.69),
    (11.0, 0.89, 0.98, 0.85),
    (12.9, 0.75, 0.84, 0.42),
    (14.6, 1.06, 1.15, 0.78),
    (16.8, 0.90, 0.85, 0.56),
    (19.4, 0.86, 0.98, 0.64),
    (24.5, 0.69, 1.03, 0.88),
    (24.8, 0.95, 0.80, 0.88),
    (28.2, 0.88, 0.97, 0.84),
    (30.1, 0.84, 1.11, 0.82),
    (34.6, 0.73, 1.03, 0.78),
    (36.4, 0.75, 1.10, 0.82),
    (39.2, 0.75, 0.88, 0.71),
    (45.6, 0.90, 0.94, 0.67),
    (46.3, 0.99, 0.74, 0.89),
    (53.3, 0.90, 1.06, 0.53),
    (58.1, 0.86, 0.94, 1.39),
    (62.6, 0.82, 1.17, 0.42),
    (72.2, 0.74, 0.61, 0.65),
    (77.3, 0.87, 0.62, 0.97),
    (86.0, 0.82, 1.15, 0.44),
    (89.4, 0.90, 1.23, 0.46),
    (91.2, 0.90, 1.12, 0.51),
]
STAGE_GROWTH = 0.0115


CASTLE_HEALTH, CASTLE_DAMAGE, CASTLE_STAGE_GROWTH = 2500, 50, 0.05
BOSS_HEALTH = 1.6                                   # x what cast.py says
VISITOR_HEALTH, VISITOR_DAMAGE = 0.5, 0.7           # a boss who only looks in, at stage 5

# A battle: who always comes again (kind, alive, seconds until the next), who comes by the clock until all have come
# (kind, how many, seconds between them), and who comes when their castle is in trouble (kind, its health in per cent,
# how many at stage s). So whoever withstands the first two minutes wins soon.
REFILL = [('grunt', 4, 7)]
RESERVES = [('runner', 10, 11), ('shooter', 6, 18), ('guard', 4, 24)]
ARRIVALS = [('guard', 75, lambda s: 1 + s // 6), ('runner', 50, lambda s: 2 + s // 5), ('brute', 25, lambda s: 1)]
BOSS_ARRIVALS = [('guard', 85, 2), ('boss', 65, 1), ('runner', 35, 3)]
VISIT_AT = 60
# One stage of each chapter is a siege: tough ones who strike softly come all at once, and few after them. They come so
# early that nobody is at their castle before, and later only in the first chapter. (kind, how many in chapter k, how many
# seconds after the first)
SIEGE_STAGE = 4
SIEGE_BEGINS, FIRST_SIEGE_BEGINS = 12, 25
SIEGE = [('grunt', lambda k: 5 + k // 8, 0), ('guard', lambda k: 2, 1)]
SIEGE_HEALTH, SIEGE_DAMAGE = 1.35, 0.4
# Another one wants another army: packs come from the first minute on, with the element that whoever beats the others
# fears. In the first chapter there is one pack, and a large one: it runs out when their castle has lost a little.
PACK_STAGE = 7
PACKS, PACK = 6, ('runner', 4, 22)      # how often; kind, how many, seconds between them
FIRST_PACK = 14, 70                     # how many, below so many per cent of its health
# Who comes there by the clock besides, and with the boss of stage 10.
BESIDES = {SIEGE_STAGE: ([('grunt', 3, 8)], [('shooter', 5, 20)]),
           PACK_STAGE: ([('grunt', 3, 7)], [('shooter', 6, 18)]),
           10: ([('grunt', 3, 7)], [('shooter', 8, 18), ('guard', 5, 24)])}
# The first stages of all give time to find one's buttons: whoever sends somebody every few seconds wins them with the
# heroes he begins with. Fewer are there at once, and after the first minute only grunts still come by themselves.
FIRST_STAGES = 3
FIRST_COME = [('grunt', 3, 8)], [('runner', 4, 14), ('shooter', 2, 26)]
# The first chapter is for learning, so nobody of the usual army is dangerous there. Its other stages have a moment each:
# somebody who is too early, how many of them, and after how many seconds.
TOO_EARLY = {3: ('wolf', 3, 15), 6: ('bat', 6, 20), 8: ('toadstool', 4, 22), 9: ('bear', 2, 22)}
CASTLE_DISTANCE = 17                    # and half a unit more with each stage: the view holds 25 in all
HIRED_LEVEL, HIRED_GAIN = 2, 2          # heroes who help out, a chapter: they help, and don't win alone
KILL_FOOD, LARGE_KILL_FOOD = 5, 10
# Stars, by part. Whoever wins with his usual army earns each of them somewhat more often than not: the one for time
# (the second row is stage 10), and one of the others in turn.
TIME_STAR = [(75, 105, 110, 110, 115, 115, 115), (130, 160, 160, 160, 160, 160, 160)]
STARS = [('stage_product_unit_less', (13, 19, 22, 23, 24, 25, 27)),
         ('stage_use_food_less', (750, 1250, 1450, 1550, 1650, 1700, 1750)),
         ('elixir_skill_upgrade', (1, 1, 1, 2, 2, 2, 2)), ('stage_battle_use_count', (4, 6, 6, 6, 7, 7, 7))]

# Income.
STAGE_GOLD, STAGE_GOLD_GROWTH = 1000, 1.01
FIRST_WIN_GOLD = 6                      # times a usual win
FIRST_WIN_GEMS = {5: 28, 10: 58}        # by stage of the chapter, 8 for the others
FIRST_WIN_GEMS_ELSE = 8
CHAPTER_STAR_GEMS = {10: 20, 20: 40, 30: 60}
THREE_STAR_PIECES = 2
CHAPTER_PIECES = by_rank(0, 10, 20, 30)    # of who lives there, with the first win of its last stage: he joins then
CASTLE_BRICKS_FOUND = 10                # at the end of each chapter
GIFTS = {(1, 1, 4): 600}                # gems: for the first thirty calls
STAR_SHARD_RANK = [0, 0, 1, 1, 2, 2, 2]     # by part: a shard of this rank for the second and the third star of a stage
TREASURE_GEMS, TREASURE_SET_GEMS = 5, 20
# What the treasures of chapter 1 to 5 of each part raise by, in per cent for each treasure.
TREASURE_GAIN = dict(hp_max=1, atk_dmg=1, food_production=1, walls=2, rewards=1)


def stage_gold(n):
    return STAGE_GOLD * STAGE_GOLD_GROWTH ** (n - 1)


# Kettlekeep. Walls and toothpicks grow by a power. What else gains so much a level has two numbers: each of the first nine
# steps is larger than those after them, so that one feels it.
CASTLE_MAX_LEVEL = 80


def castle_gain(first, later):
    return lambda level: first * min(level - 1, 9) + later * max(level - 10, 0)


CASTLE_WALLS, CASTLE_WALLS_GROWTH = 16000, 1.065
# How a volley hits at level 1, and its growth in the first nine steps and later on. It has to thin out those who stand at
# the gate: where it doesn't, a battle is lost once they are there, and the same army wins or loses by chance.
CASTLE_TOOTHPICKS = 150, 1.1, 1.047
CASTLE_FOOD, CASTLE_FOOD_GAIN = 7, (0.2, 0.14)      # a second
# Per cent a level: reach (of so many units) and shorter waits of skills; a larger pot; cheaper units; shorter training
# and more food from the beaten. Beds give places, and per cent of its health that the castle mends a second.
CASTLE_REACH, CASTLE_REACH_GAIN, CASTLE_SKILLS = 7, (4, 2.8), 0.8
CASTLE_POT_GAIN = 5, 3.8
CASTLE_THRIFT = 0.5, 0.38
CASTLE_BOOTS, CASTLE_LOOT_GAIN = (0.5, 0.38), 6
CASTLE_BEDS, CASTLE_BEDS_GAIN, CASTLE_MENDING = 24, 0.5, 0.06
# x that of a common unit's level. The first one costs a quarter of it, and the tenth all.
CASTLE_PRICE = dict(hp_max=0.5, atk_dmg=1, range=0.2, food_production=2, food_storage=0.7, unit_limit=0.2,
                    unit_cost=0.3, unit_time=0.2)
CASTLE_FIRST_PRICE = 0.25
CASTLE_BRICKS = 5                       # x level / 20, for the level after every twentieth
# How much the pot holds, and what a larger one costs: all that is in it at first, so it's for those whose pot is full.
POT, POT_GAIN, POT_LEVELS, POT_PRICE, POT_PRICE_GAIN = 150, 100, 10, 150, 50
VOLLEY_WAIT, SKILL_START_USES = 10, 4
CASTLE_LOOKS = [(1, 'skin_1'), (15, 'skin_2'), (30, 'skin_3'), (45, 'skin_4'), (60, 'skin_5')]


def rounded(value, digits=2):
    """Prices and rewards have two digits: 1,700 and not 1,704."""
    return int(float(f'{value:.{digits}g}'))


def lines(first, last, curve, step=BAND):
    """The straight pieces of a curve: (from, to, value at level 0, gain a level), right where a piece begins."""
    knots = [first, *(level for level in range(step, last, step) if level > first), last]
    found = []
    for level, end in zip(knots, knots[1:]):
        gain = (curve(end) - curve(level)) / (end - level)
        found.append((level, last if end == last else end - 1, curve(level) - gain * level, gain))
    return found


# The Sky Tower and Endless. Their waves grow so fast that everybody is beaten within half an hour. Strength of the first,
# growth of the second, after how many waves it has doubled, and waves until a new set of monsters.
TOWER, TOWER_STEP = (2.0, 1.09, math.inf), 1
ENDLESS, ENDLESS_STEP = (0.31, 1.082, 300), 5


def wave_strength(curve, wave):
    start, growth, doubles = curve
    return start * growth ** (wave + wave ** 2 / (2 * doubles))


def wave_monsters(wave):
    """More with each wave while an army gathers, and hardly more later on."""
    return min(6 + wave, 16 + wave // 10)


# Who come one by one die at their gate. So each kind comes all at once: (kind, share of the wave, seconds until then).
TROOPS = [('guard', 0.1, 1), ('grunt', 0.5, 2.5), ('runner', 0.2, 4), ('shooter', 0.15, 5), ('brute', 0.05, 6)]
# In the Sky Tower they are tough and strike softly, x health and damage, which leaves time to save a castle. They come
# twice as soon, on a short way: a climb has many floors, and the cards between them take their time. Mages reach three at
# a time there, and every deck would end where the first of them wait.
TOWER_BOSS_TOUGHNESS = 1.4, 0.3
TOWER_TOUGHNESS, TOWER_MAGES, TOWER_DISTANCE = (1.2, 0.35), 0.6, 17
# On the endless road fights are short and hard: nobody besieges a lost castle for minutes. Its lord comes when an army may
# stand there: (after so many seconds, x health and damage).
ENDLESS_TOUGHNESS, ENDLESS_BOSS = (0.6, 1.25), (25, 0.4, 3)
BOSS_WAVE, BOSS_AFTER, LAST_WAVE = 10, 5, 120
TOWER_KILL_FOOD, ENDLESS_KILL_FOOD = 10, 10     # x the story's: who begins far along has an army soon
LIGHT = 0.05                            # x health and damage of those who come first and bring food
WAVES_A_CHAPTER = 2                     # until the next chapter's monsters come
POINTS_A_WAVE = 10                      # x the tens of the wave

# The road goes on where it was lost, and the same army has to get farther there. So a run ends by what only begins after
# a minute: their castle strikes everybody, and shields its own until the next time, (skill, seconds, what it does).
# Whoever begins there is fed by light ones, (how many, seconds between them, at once), and has a few seconds before the
# others come. Nobody is lost in the first waves, so these follow each other at once.
ENDLESS_SKILLS = [('icicles', 20), ('spoon', 60, dict(stat_init=95, range_distance=24)),
                  ('lids', 64, dict(stat_init=1500, duration_time=100))]
ENDLESS_FIRST_LOST, ENDLESS_LIGHT, ENDLESS_WAIT = 12, (12, 0.1, 12), 4

# A climb may begin at every tenth floor, without the cards and the army of those below. So the floors from there on are
# easier, each as if it lay so many floors lower: in the first ten, the second, the third and all later ones. How much
# decides what beginning higher costs, and how far somebody comes who has just passed the ninth.
# Light ones bring food there, (how many, seconds between them, at once), and the others come so many seconds later.
LANDING = 10
TOWER_EASE = [(8, 8, 4, 3, 2, 1, 0, 0, 0, 0), (12, 9, 8, 7, 6, 5, 5, 4, 4, 4), (12, 9, 8, 6, 4, 2, 1, 1, 1, 1),
              (12, 2, 2, 1, 1, 1, 0, 0, 0, 0)]
LANDING_LIGHT, LANDING_WAIT = (18, 4, 3), 40


def tower_strength(floor):
    landing, above = divmod(floor, LANDING)
    return wave_strength(TOWER, floor - TOWER_EASE[min(landing, len(TOWER_EASE) - 1)][above])


# What the Sky Tower pays: a powerstone for a monster, with this chance in per cent; gems for each boss.
TOWER_STONE_CHANCE, TOWER_BOSS_GEMS = 12, 10
TOWER_BOX_WAVES = 10                    # waves for its box
# The two on the roof have no levels of the player, so they help a little, and his deck decides how high he comes.
ROOF_ARCHER, ROOF_CANNON, ROOF_REACH, ROOF_GAIN, ROOF_LEVELS = 1.5, 0.45, 9, 0.05, 50

EVENING_KING, EVENING_KING_MERCY, EVENING_CASTLE = 4, 0.5, 12    # the first evening

# Festival and Frost Peak. Their first two chapters lead from the third day to the end of the story, and each stage is a
# good deal stronger than the one before. The later ones are for the months after it: as strong as units and castle
# still become, and worth more with each chapter.
EVENT_CHAPTERS, STEEP_CHAPTERS = 6, 2
FESTIVAL, FROST = (1.6, 1.24, 1.05), (2.2, 1.25, 1.037)   # strength of the first stage, and both growths
EVENT_DISTANCE = 20                     # between the castles
EVENT_GOLD = 2500, 1.1, 1.03
FESTIVAL_PIECES, FESTIVAL_FIRST_PIECES, FESTIVAL_FIRST_TICKETS = 3, 5, 1
FROST_SHARDS, FROST_FIRST_SHARDS = 5, 15
EVENT_STAGE_GEMS, EVENT_STAR_GEMS = 10, {10: 20, 20: 30, 30: 50}
# Stars, of the first two chapters and of the later ones: seconds, and the third one's values. The later ones ask for more
# at stages with a boss.
EVENT_TIME_STAR, LATE_TIME_STAR = 265, (90, 150)
EVENT_STARS = dict(stage_product_unit_less=35, stage_use_food_less=2050, elixir_skill_upgrade=2,
                   stage_battle_use_count=15)
LATE_STARS = dict(stage_product_unit_less=(28, 45), stage_use_food_less=(1100, 2200), elixir_skill_upgrade=(2, 2),
                  stage_battle_use_count=(22, 35))
# For each win and for the first one, by the rank that a half of a later chapter pays for.
LATE_PIECES, LATE_FIRST_PIECES = dict(legend=3, superlegend=1), dict(legend=5, superlegend=3)
LATE_GAIN = 0.2                         # so much more of all that, of shards and gems, with each later chapter


def event_curve(curve, e):
    """At stage e of an event, counted through its chapters."""
    start, steep, gentle = curve
    turn = STEEP_CHAPTERS * 10
    return start * steep ** (min(e, turn) - 1) * gentle ** max(e - turn, 0)


def event_pay(amount, chapter):
    return round(amount * (1 + LATE_GAIN * max(chapter - STEEP_CHAPTERS, 0)))


# Calls. By call level 1 to 10: chances of the ranks in per cent, and how many calls until the next level.
CALLS_TO_NEXT = [30, 50, 80, 120, 170, 230, 300, 400, 500, 500]
GOLDEN_CALLS_TO_NEXT, GOLDEN_CHANCES = [100, 200, 400, 800, 800], (80, 18.5, 1.5, 0)


def call_chances(level):
    i = level - 1
    return 74.85 - 2.5 * i, 22 + 1.55 * i, 3 + 0.8 * i, 0.15 * level


CARD_CHANCE = 20                        # per cent of the calls; the others are pieces
CALL_PIECES = by_rank(10, 6, 4, 3)
HERO_CALL = {1: 25, 10: 220, 30: 600, 100: 1900}        # gems
GOLDEN_CALL = {1: 5000, 10: 47500, 30: 135000, 100: 425000}    # gold
FESTIVAL_CALL = {amount: HERO_CALL[amount] for amount in (1, 10, 30)}   # the same units; its tickets pay, too
SPECIAL_CALL = {1: 30, 10: 270, 30: 750}                # with a guest, or better chances
FREE_CALLS_A_DAY, MINUTES_BETWEEN = 3, 10
CALL_LEVEL_GEMS = 20                    # x level
# From level 2 on. Nothing else brings calls of one rank to who buys nothing.
CALL_LEVEL_TICKETS = [('unitcard_select_ticket_common', 1), ('common_summon_ticket', 3), ('common_summon_ticket', 3),
                      ('rare_summon_ticket', 1), ('rare_summon_ticket', 1), ('rare_summon_ticket', 1),
                      ('legend_summon_ticket', 1), ('legend_summon_ticket', 1), ('superlegend_summon_ticket', 1)]
FEATURED_CHANCE, GUEST_CHANCE = 50, 300  # per cent more of a rank on its day, and of the unit of the week

# What a day, a week and a month bring beside the battles: (what to do, how often, reward, amount).
DAILY = [
    ('login_daily', 1, 'item_resource_gem', 5),
    ('stay_connected', 20, 'item_resource_stage_story_sweep_ticket', 5),
    ('stage_clear', 3, 'item_resource_gold', 6000),
    ('kill_monster', 100, 'item_resource_star_promotion_01', 8),
    ('kill_boss', 1, 'item_resource_star_promotion_02', 5),
    ('kill_tower', 3, 'item_share_unitpiece_common', 8),
    ('battle_skill_use', 10, 'item_share_unitpiece_rare', 5),
    ('spend_gold', 5000, 'item_resource_powerstone_hp_max', 5),
    ('summon_gem', 1, 'item_resource_gem', 15),
    ('clear_all_daily_missions', 1, 'item_resource_gem', 40)]
WEEKLY = [      # a present for each of the first four evenings, also for who collects them all at once
    ('login_daily', 1, 'item_resource_stage_story_sweep_ticket', 5),
    ('login_daily', 2, 'item_resource_star_promotion_02', 5),
    ('login_daily', 3, 'item_resource_gem', 30),
    ('login_daily', 4, 'item_resource_pickup_summon_ticket', 1),
    ('stage_clear', 30, 'item_resource_star_promotion_03', 25),
    ('kill_boss', 10, 'item_share_unitpiece_legend', 10),
    ('summon_gem', 20, 'item_resource_gem', 40),
    ('spend_gold', 50000, 'item_resource_summon_ticket', 3),
    ('clear_daily_missions', 40, 'item_resource_gem', 30),
    ('clear_all_weekly_missions', 1, 'item_resource_gem', 50)]
MONTHLY = [
    ('login_daily', 20, 'item_resource_gem', 100),
    ('kill_monster', 5000, 'item_resource_star_promotion_04', 25),
    ('stage_clear', 100, 'item_share_unitpiece_superlegend', 10),
    ('clear_weekly_missions', 30, 'item_resource_gem', 100),
    ('clear_all_monthly_missions', 1, 'item_resource_gem', 200)]
# Once in a life: the steps, then the last one again and again. Gems for each step.
ACHIEVEMENTS = dict(
    stage_clear=([5, 20, 50, 100, 200], 20), kill_monster=([200, 1000, 5000, 20000], 20),
    kill_boss=([3, 10, 50, 200], 20), kill_tower=([5, 20, 100, 300], 20),
    battle_skill_use=([20, 100, 500], 15), unit_skill_use=([10, 100, 1000], 15),
    summon_gem=([10, 50, 200, 500], 25), summon_gold=([10, 50, 200, 500], 15),
    spend_gold=([20000, 200000, 2000000], 20), stay_connected=([60, 300, 1200], 15))
# Fourteen days, and from the front again.
CALENDAR = [('item_resource_gold', 5000), ('item_resource_gem', 20), ('item_resource_stage_story_sweep_ticket', 10),
            ('item_share_unitpiece_common', 20), ('item_resource_gem', 30), ('item_resource_star_promotion_02', 20),
            ('item_resource_summon_ticket', 3), ('item_resource_gold', 20000), ('item_resource_gem', 40),
            ('item_share_unitpiece_rare', 20), ('item_resource_star_promotion_03', 10), ('item_resource_gem', 60),
            ('item_resource_summon_ticket', 5), ('item_resource_unitcard_select_ticket_legend', 1)]
WELCOME_CALENDAR = [('item_resource_gem', 100), ('item_resource_gold', 10000), ('item_resource_summon_ticket', 5),
                    ('item_resource_unitcard_select_ticket_rare', 1), ('item_resource_star_promotion_01', 30),
                    ('item_resource_gem', 200), ('item_resource_unitcard_select_ticket_legend', 1)]
# Wave points of a week: a reward at each. Whoever has raised everything and uses all entries comes to some 19,000.
POINT_STEPS = [100, 300, 600, 1000, 1600, 2400, 3500, 5000, 7000, 8500, 10000, 12000, 14000, 16000, 18000]
POINT_STEP_GEMS = 10
