"""Every tuning number of the game's data. Change one here, run tools/content/make, and play.

Chapters of the story count k = 0 to 34, its stages n = 1 to 350, the stages of one chapter s = 1 to 10.
Strength 1 is a Squire at level 1.
"""
RANKS = ['common', 'rare', 'legend', 'superlegend']


def by_rank(*values):
    return dict(zip(RANKS, values))


# The Squire at level 1: all strengths compare with him.
HEALTH, DAMAGE, WALK = 500, 50, 1.8
DEFENCE = 0.10                          # of the health, as a shield that is used up first
BIG_HIT_CHANCE, BIG_HIT = 5, 50         # per cent: how often, and how much more damage

# Units. Health and damage grow with the food a unit costs, by rank and by the class (cast.py).
FOOD = 40                               # what strength 1 costs
RANK_STRENGTH = by_rank(1, 1.15, 1.35, 1.6)
MAX_LEVEL, BAND = 100, 10               # what grows by a power is written in straight pieces of ten levels
LEVEL_GROWTH = 1.05
LOOKS = [(1, 'skin_1'), (30, 'skin_2'), (60, 'skin_3')]


def training_time(food):
    return round(1 + food / 15, 1)


def places(food):
    return 1 if food <= 60 else 2 if food <= 120 else 3 if food <= 200 else 4


# Prices of units.
RANK_PRICE = by_rank(1.0, 1.25, 1.6, 2.0)
LEVEL_PRICE, LEVEL_PRICE_GROWTH = 1600, 1.065
BREAK_PIECES = by_rank(12, 6, 3, 2)     # x (level / 10 - 1) at every tenth level
HIRE_PIECES = by_rank(10, 20, 30, 40)
PIECE_GEMS = by_rank(2, 5, 20, 60)


def level_price(level):
    return LEVEL_PRICE * LEVEL_PRICE_GROWTH ** (level - 1)


# Promotions: star shards for a promotion, powerstones for a step of a star.
PROMOTION_LEVELS = [10, 20, 30, 40, 50]
PROMOTION_SHARDS = [10, 20, 40, 80, 160]
PROMOTION_GAIN, STAR_STEPS, STAR_GAIN = 8, 5, 1     # per cent
STAR_POWERSTONES = 20                   # x promotion, for each step

# Monsters.
WELCOME = [.60, .72, .82, .90, .96]     # the first five chapters are kinder
START, CHAPTER_GROWTH, STAGE_GROWTH = 1.35, 1.155, 0.0125


def chapter_strength(k):
    return START * CHAPTER_GROWTH ** k * (WELCOME[k] if k < len(WELCOME) else 1)


CASTLE_HEALTH, CASTLE_DAMAGE, CASTLE_STAGE_GROWTH = 5000, 40, 0.08
VISITOR_HEALTH, VISITOR_DAMAGE = 0.5, 0.7           # a boss who only looks in, at stage 5
TOWER_START, TOWER_GROWTH, TOWER_STEP = 1.2, 1.045, 5       # floors; a new set of monsters every five
ENDLESS_GROWTH, ENDLESS_STEP = 1.05, 10
FESTIVAL_START, FROST_START, EVENT_GROWTH = 1.6, 3.0, 1.24

# A story battle: (kind, alive, seconds until the next) and (kind, castle health in per cent, how many at stage s).
REFILL = [('grunt', 6, 6), ('runner', 2, 15), ('shooter', 2, 18), ('guard', 2, 24)]
ARRIVALS = [('guard', 80, lambda s: 2 + s // 6), ('runner', 55, lambda s: 3 + s // 4), ('brute', 30, lambda s: 1 + s // 7)]
BOSS_ARRIVALS = [('guard', 85, 2), ('boss', 65, 1), ('runner', 35, 3)]
VISIT_AT = 60
CASTLE_DISTANCE = 20                    # and half a unit more with each stage
HIRED_LEVEL, HIRED_GAIN = 14, 2         # heroes who help out, a chapter
START_FOOD, KILL_FOOD, LARGE_KILL_FOOD = 80, 4, 8
TIME_STAR, BOSS_TIME_STAR = 150, 180
STARS = [('stage_product_unit_less', 20), ('stage_use_food_less', 1200), ('elixir_skill_upgrade', 3),
         ('stage_battle_use_count', 12)]

# Income.
STAGE_GOLD, STAGE_GOLD_GROWTH = 1000, 1.01
FIRST_WIN_GOLD = 6                      # times a usual win
FIRST_WIN_GEMS = {5: 28, 10: 58}        # by stage of the chapter, 8 for the others
FIRST_WIN_GEMS_ELSE = 8
CHAPTER_STAR_GEMS = {10: 20, 20: 40, 30: 60}
THREE_STAR_PIECES = 2
CASTLE_BRICKS_FOUND = 10                # at the end of each chapter
GIFTS = {(1, 1, 4): 600}                # gems: for the first thirty calls
STAR_SHARD_RANK = [0, 0, 1, 1, 2, 2, 2]     # by part: a shard of this rank for the second and the third star of a stage
TREASURE_GEMS, TREASURE_SET_GEMS = 5, 20
# What the treasures of chapter 1 to 5 of each part raise by, in per cent for each treasure.
TREASURE_GAIN = dict(hp_max=1, atk_dmg=1, food_production=1, walls=2, rewards=1)


def stage_gold(n):
    return STAGE_GOLD * STAGE_GOLD_GROWTH ** (n - 1)


# Kettlekeep: key: (value at level 1, growth a level or gain a level, price x that of a common unit's level).
CASTLE_MAX_LEVEL = 80
CASTLE_WALLS, CASTLE_TOOTHPICKS, CASTLE_GROWTH = 6000, 60, 1.05
CASTLE_REACH, CASTLE_REACH_GAIN = 7, 0.5            # units; per cent a level
CASTLE_FOOD, CASTLE_FOOD_GAIN = 8, 0.1              # a second
CASTLE_POT_GAIN, CASTLE_THRIFT, CASTLE_BOOTS = 1, 0.1, 0.3      # per cent a level
CASTLE_BEDS, CASTLE_BEDS_GAIN = 24, 0.25
CASTLE_PRICE = dict(hp_max=1, atk_dmg=0.5, range=0.2, food_production=2, food_storage=0.5, unit_limit=0.3,
                    unit_cost=0.3, unit_time=0.2)
CASTLE_BRICKS = 5                       # x level / 20, for the level after every twentieth
POT, POT_LEVELS, POT_PRICE, POT_PRICE_GAIN = 100, 10, 40, 20    # how much the pot holds, and a larger one
VOLLEY_WAIT, SKILL_START_USES = 12, 4
CASTLE_LOOKS = [(1, 'skin_1'), (15, 'skin_2'), (30, 'skin_3'), (45, 'skin_4'), (60, 'skin_5')]


def rounded(value, digits=2):
    """Prices and rewards have two digits: 1,700 and not 1,704."""
    return int(float(f'{value:.{digits}g}'))


def lines(first, last, curve, step=BAND):
    """The straight pieces of a curve: (from, to, value at level 0, gain a level), right where a piece begins."""
    found, level = [], first
    while level <= last:
        end = min((level // step + 1) * step, last)
        if end == level:
            end = level + 1
        gain = (curve(end) - curve(level)) / (end - level)
        found.append((level, last if end == last else end - 1, curve(level) - gain * level, gain))
        level = last + 1 if end >= last else end
    return found

# The Sky Tower and Endless: monsters of wave w, and how they share the places that grunts leave.
WAVE_MONSTERS, WAVE_MONSTERS_GROWTH, WAVE_MONSTERS_MAX, WAVE_SECONDS = 10, 5, 30, 3
WAVE_SHARES = [('grunt', 0.5), ('runner', 0.2), ('shooter', 0.15), ('guard', 0.1), ('brute', 0.05)]
BOSS_WAVE, LAST_WAVE = 10, 300
CHAPTERS_A_SET = 8                      # waves until the next chapter's monsters come
POINTS_A_WAVE = 10                      # x the tens of the wave


def wave_monsters(wave):
    return min(WAVE_MONSTERS + wave // WAVE_MONSTERS_GROWTH, WAVE_MONSTERS_MAX)


# What the Sky Tower pays: for each monster with this chance in per cent, for each boss for sure.
TOWER_STONE_CHANCE, TOWER_BOSS_GEMS, TOWER_BOSS_STONES = 3, 2, 5
TOWER_BOX_WAVES = 10                    # waves for its box
ROOF_ARCHER, ROOF_CANNON, ROOF_REACH, ROOF_GAIN, ROOF_LEVELS = 3, 2, 9, 0.25, 50

# Festival and Frost Peak: pay for each win and for the first.
EVENT_GOLD = 1500
FESTIVAL_PIECES, FESTIVAL_FIRST_PIECES, FESTIVAL_FIRST_TICKETS = 1, 5, 1
FROST_SHARDS, FROST_FIRST_SHARDS = 1, 15
EVENT_STAR_GEMS = {10: 20, 20: 30, 30: 50}
