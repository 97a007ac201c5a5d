"""The columns of the tables that are generated, in the order in which the game reads them."""
from sheet import Table

REWARD = 'reward_condition_type=none reward_condition_value=0 reward_item_ref=none reward_item_value=0 reward_rate=100'
BAND = '''levelup_type level_min level_max levelup_item_ref=none levelup_cost_init=0 levelup_cost_add=0
    levelup_share_use_item_ref*2=none levelup_share_use_cost_init=0 levelup_share_use_cost_add=0 stat_ref=none
    name_text=none tooltip_text=none resource_icon=none resource_char=none resource_char_skin_type=none'''

items = Table('ItemConfig', '''index_num index_utf index_name item_type content_type subcontent_type=none
    unit_img_size=100 rank=none start_amount=0 amount_max=0 gallery_reward_gem=0 gallery_reward_gold=0
    ally_unit_detail_ref=none enemy_unit_detail_ref=none short_cut_ref=none shortcutType=none shortcutValue=none
    name_text tooltip_text=none resource_icon=none output_csv_data=output''')
skill_groups = Table('ItemSkillGroupConfig', '''index_name item_ref attributes@(skill_group_type
    unit_basic_skill_ref=none unit_active_skill_ref=none tower_skill_ref*10=none)''')
stat_groups = Table('ItemStatGroupConfig', 'index_name item_ref stat_basic_ref level_growth_axis_refs*8=none')
stats = Table('StatDetailConfig', '''index_num index_name content_type
    stats*11(stat_type=none stat_init=0 stat_add=0)''')
stat_contents = Table('StatContentDetailConfig', '''index_name content_type basic_stat_type basic_stat_type_value=0
    contents_stat_value_ref''')
units = Table('UnitAllyConfig', '''index_name character_type class_type unit_type attack_type install_type=none
    install_range_X_axis_min=0 install_range_X_axis_max=0 move_type elemental_type production_food_cost
    production_time unit_limit_cost''')
enemies = Table('UnitEnemyConfig', '''index_name character_type class_type unit_type attack_type move_type name_text
    tooltip_text resource_icon resource_char''')
unit_levels = Table('UnitLevelConfig', f'index_name contentType attributes@({BAND} unitpiece_item_ref=none)')
castle_levels = Table('TowerBaseLevelConfig', f'index_name content_type attributes@({BAND} towerpiece_item_ref=none)')
promotions = Table('UnitPromotionConfig', f'''index_name contentType attributes@(condition_type condition_value
    {BAND} unitpiece_item_ref=none)''')
unit_skills = Table('UnitSkillConfig', '''index_name skill_category_type skill_type skill_dmg_per=100
    condition_type=none condition_value=0 use_battle_limit=-1 cooldown_type=none cooldown_value=0
    cooldown_start_value=0 range_std_type=use_unit range_direction_type=center range_distance damage_extent
    priorityAttackType=unit apply_target apply_num apply_count=1 status_effect_ref=none name_text=none
    tooltip_text=none resource_icon=none resource_vfx=none vfx_projectile_duration_type=time
    vfx_projectile_duration_time=0 vfx_projectile_hitting_duration_time=0 vfx_projectile_speed=0
    vfx_projectile_size=100''')
effects = Table('UnitSkillStatusEffectConfig', '''index attributes@(status_effect_type
    buff_condition_type=use_unit_attack buff_condition_value=0 buff_apply_target buff_range_distance
    buff_range_std_type=apply_unit buff_apply_num apply_stack_max_count=1 duration_type=time duration_time=0
    dot_damage_skill=0 stats*3(stat_type=none stat_type_init=0 stat_type_add=0))''')
castle_skills = Table('BattleSkillLevelConfig', '''index_name content_type skill_type condition_type=none
    condition_value=none levelup_type=none level_min=0 level_max=0 levelup_item_ref=none levelup_cost_init=0
    levelup_cost_add=0 start_use_amount=0 use_battle_limit=-1
    purchaseAttributes*2(purchase_item_ref=none purchase_max=0 purchase_cost_init=0 purchase_cost_add=0
    use_recovery_count=0) cooldown_type=time cooldown_value cooldown_start_value range_std_type range_direction_type
    range_distance=0 apply_target apply_num=-1 apply_count=1 duration_type=time duration_time=0 add_duration_time=0
    stat_type stat_init=0 stat_add=0 name_text tooltip_text resource_icon''')
parts = Table('StagePartConfig', f'''index_num index_name part_type attributes@(chapter_ref rewards*2({REWARD})
    chapterAchievements*5(chapter_achieve_condition=none chapter_achieve_condition_value=0
    chapter_achieve_reward_payment_type=none chapter_achieve_reward_item_ref=none chapter_achieve_reward_count=0))
    name_text tooltip_text=none''')
chapters = Table('StageChapterConfig', f'''index_num index_name attributes@(stage_ref
    rewards*8({REWARD} reward_sweep_type=none reward_sweep_value=0)
    stageAchieves*3(stage_achieve_condition=none stage_achieve_condition_value=0 stage_achieve_reward_item_ref=none
    stage_achieve_reward_count=0)
    stageAchievesBonus(achieve_additional_reward_star_count=0 achieve_additional_reward_payment_type=none
    achieve_additional_reward_item_ref=none achieve_additional_reward_item_count=0
    achieve_additional_reward_item_icon=N)
    sweep_button=N sweep_star_count=3) name_text tooltip_text=none''')
stages = Table('StageConfig', f'''index_num index_name stage_type summon_mercenary_ref=none enemy_tower_item_ref
    enemy_tower_attack_avaliability=Y enemy_ally_tower_distance wave_condition_type=none wave_condition_value=0
    wave_repeat=0 wave_infinity_mon_group_ref=none wave_mon_group_ref=none rewards*5({REWARD})
    gallery_reward_item_ref=none gallery_reward_item_value=0 resource_background name_text tooltip_text=none''')
waves = Table('StageMonGroupConfig', '''index_name group_type groupDetails@(unit_group_min unit_group_max
    enemy_monster_elemental enemy_boss_elemental enemy_boss_active_skill=none
    reward_condition_types=none reward_condition_values=0 reward_item_refs=none reward_item_values=0 reward_rates=100
    groups*20(mon_item_ref=none mon_occur_value=0 mon_max_limit=0 mon_condition_type=none mon_condition_value=0))''')
mercenaries = Table('StageMercenaryConfig', '''index_name item_unit_unitcard_ref level_applied
    attributes*3(condition_type=none condition_value=0 num_unitcard_used=0)''')
treasures = Table('TreasureBuffConfig', '''index_name buffAttributes@(part chapter page numberType=percent rankType
    buff_index_num applyTargetType stat_ref items*10(item_ref=none item_stat_value=0) gallery_reward_item_ref
    gallery_reward_item_value name_text tooltip_text resource_icon)''')
summons = Table('SummonDetailConfig', '''index_num index_name summon_type summon_level_ref summon_limit=none
    summon_limit_count=0 fixedRewards*2(first_summon_item_ref=none first_summon_item_value=0)
    summon_ad_total_period_type=none summon_ad_total_period_limit_value=0 summon_ad_limit_minute_value=0
    summon_ad_limit_count=0 summon_ad_value=0
    attribute*4(summon_item_refs=none summon_item_cots=0 summon_values=0 summon_select_refs=none
    summon_select_grade_refs=none)
    summon_reward_ref name_text tooltip_text output_csv_data=output''')
summon_levels = Table('SummonLevelConfig', '''index_num index_name summon_level_type _attributes@(level
    level_upgrade_count unitcard_group_rate unitpiece_group_rate detail_rates*4=0
    rewards*3(summon_level_rewards=none summon_level_reward_counts=0) output_csv_data=output)''')
summon_pools = Table('SummonItemConfig', '''index_num index_name summon_item_type attributes@(conditionType=none
    condition_value=none item_unitcard_index_ref item_unitcard_index_ref_count=1 item_unitpiece_index_ref
    item_unitpiece_index_ref_count unit_force_chance_rate pickup_group_type=none pickup_period_type=none
    pickup_period_value=0 pickup_step=0 unit_pickup_rate_per=0 unit_pickup_change_grade=none unit_pickup_resource=none
    unit_pickup_event_item_ref=none info_text_ref=none output_csv_data=output)''')
shop = Table('ShopConfig', '''index_num index_name product_type=0 category_type subcategory_type=none
    subcategory_order selling_type=individual tag_type=none buy_time=0 buy_stage=1,1,1 buy_limit_type=none
    buy_limit_count=0 purchase_item purchase_waiting_time=0 purchase_price mileage=0 paid_type=all item_index_ref
    item_count name_text tooltip_text resource_image output_csv_data=output''')
boxes = Table('RandomBoxConfig', '''index box_type paid_type=random condition_type=none condition_value=0
    open_at_send=N boxTime*2(select_box_waiting_time=0 select_box_direct_open_item_ref=none
    select_box_direct_open_item_count=0) rewardItem*10(item_indexs=none item_rates=0 item_counts=0)
    output_csv_data=output''')
cards = Table('ModeInfinityConfig', '''index_name infinity_card_type acquired_quantity condition_type=none
    condition_value=none max_get_limit=-1 infinity_card_item_ref=none infinity_card_skill_ref=none name_text
    info_text_01 info_text_02=none''')
tower_rewards = Table('ModeInfinityRewardConfig', '''index_num reward_type attributes@(rank_receive_reward_min
    rank_receive_reward_max reset_type rewards*2(reward_item_refs=none reward_item_values=0)
    output_csv_data=output)''')
endless_rewards = Table('ModeEndlessRewardConfig', '''index_num reward_type reset_type
    attributes@(rank_receive_reward_min rank_receive_reward_max rewards*2(reward_item_refs=none reward_item_values=0)
    output_csv_data=output)''')
passes = Table('GrowthPassConfig', '''index_type pass_open=none free_icon_resource pass_icon_resource attributes@(slot
    requirement_type requirement_unlock_value free_reward_item free_reward_count ad_watch_type=N paid_reward_item
    paid_reward_count output_csv_data=output)''')
missions = Table('MissionConfig', '''index category_type attributes@(mission_type repeat_num repeat_count play_count=0
    play_time=0 support_go_location=Y content_location=battle reset_cycle reward_item_ref reward_item_value
    output_csv_data=output)''')
attendance = Table('AttendanceConfig', '''index_num index attributes@(day category reset_cycle reward_item
    reward_count output_csv_data=output)''')
boosters = Table('BuffShopConfig', '''index_num index_name buff_type attributes@(condition_type=none
    condition_value=none start_amount=0 buff_random_or_fix=Y buff_random_rate=-1 purchase_limit_type=none purchase_max
    purchase_item_ref purchase_cost_init=0 purchase_cost_add=0 apply_target apply_num=-1 apply_count=1 duration_type
    duration_time=0 add_duration_time=0 specifics*2(specific_type=none specific_value=0)
    stats*3(stat_type=none stat_type_init=0 stat_type_add=0) name_text tooltip_text resource_icon)
    output_csv_data=output''')
scripts = Table('TutorialScriptConfig', '''index_group attributes@(step script_type=character_script effect_type=none
    target_ui_name_type=all_screen script_action_type=none category_script_type=dialogue script_name_text=none
    script_script_text=none script_text_location_type=center characterScripts*2(script_fix_resource=none
    script_char_resource=none script_location_type=none script_light_type=none script_char_skin_type=none
    script_char_action_type=none))''')
