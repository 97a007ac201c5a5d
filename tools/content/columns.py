"""The generated tables. `build/play/tables columns NAME` lists what their rows can hold."""
from sheet import Table

RATE = {'reward_rate': 100}


def below(path, usual):
    return {f'{path}.{name}': value for name, value in usual.items()}


items = Table('ItemConfig', 'index_num', named='index_name')
skill_groups = Table('ItemSkillGroupConfig', 'index_name', 'attributes')
stat_groups = Table('ItemStatGroupConfig', 'index_name')
stats = Table('StatDetailConfig', 'index_num', named='index_name')
stat_contents = Table('StatContentDetailConfig', 'index_name')
units = Table('UnitAllyConfig', 'index_name')
enemies = Table('UnitEnemyConfig', 'index_name')
unit_levels = Table('UnitLevelConfig', 'index_name', 'attributes')
castle_levels = Table('TowerBaseLevelConfig', 'index_name', 'attributes')
promotions = Table('UnitPromotionConfig', 'index_name', 'attributes')
unit_skills = Table('UnitSkillConfig', 'index_name', usual=dict(
    range_std_type='use_unit', range_direction_type='center', apply_count=1, vfx_projectile_duration_type='time',
    vfx_projectile_size=100))
effects = Table('UnitSkillStatusEffectConfig', 'index', 'attributes', usual=below('attributes', dict(
    buff_condition_type='use_unit_attack', buff_range_std_type='apply_unit', duration_type='time')))
castle_skills = Table('BattleSkillLevelConfig', 'index_name', usual=dict(
    cooldown_type='time', apply_num=-1, apply_count=1, duration_type='time'))
parts = Table('StagePartConfig', 'index_num', 'attributes', usual=below('attributes.rewards', RATE))
chapters = Table('StageChapterConfig', 'index_num', 'attributes', usual=below('attributes.rewards', RATE))
stages = Table('StageConfig', 'index_num', usual=dict(enemy_tower_attack_avaliability='Y') | below('rewards', RATE))
waves = Table('StageMonGroupConfig', 'index_name', 'groupDetails')
mercenaries = Table('StageMercenaryConfig', 'index_name')
treasures = Table('TreasureBuffConfig', 'index_name', 'buffAttributes')
summons = Table('SummonDetailConfig', 'index_num')
summon_levels = Table('SummonLevelConfig', 'index_num', '_attributes')
summon_pools = Table('SummonItemConfig', 'index_num', 'attributes', usual=below('attributes', dict(
    item_unitcard_index_ref_count=1)))
shop = Table('ShopConfig', 'index_num', named='index_name', usual=dict(
    selling_type='individual', paid_type='all', buy_stage='1,1,1'))
boxes = Table('RandomBoxConfig', 'index')
cards = Table('ModeInfinityConfig', 'index_name')
tower_rewards = Table('ModeInfinityRewardConfig', 'index_num', 'attributes')
endless_rewards = Table('ModeEndlessRewardConfig', 'index_num', 'attributes')
passes = Table('GrowthPassConfig', 'index_type', 'attributes')
missions = Table('MissionConfig', 'index', 'attributes')
attendance = Table('AttendanceConfig', 'index_num', 'attributes', named='index')
boosters = Table('BuffShopConfig', 'index_num', 'attributes', usual=below('attributes', dict(
    buff_random_or_fix='Y', buff_random_rate=-1, apply_num=-1, apply_count=1)))
