"""What is held and spent: currencies, shards, stones and tickets."""
import columns
from cast import rows

NUMBER = 100001
FULL = 2000000000
# item, short form of its names | most that can be held | at the start | where it is found | kind | gems for the first
CURRENCIES = rows(f'''
item_resource_gem|{FULL}|50|tooltip_gem|resource|10
item_resource_gold|{FULL}|3000|tooltip_gold|resource|10
item_resource_powerstone_atk_dmg|{FULL}|0|tooltip_powerstone|resource|10
item_resource_powerstone_def|{FULL}|0|tooltip_powerstone|resource|10
item_resource_powerstone_hp_max|{FULL}|0|tooltip_powerstone|resource|10
item_resource_powerstone_atk_spd|{FULL}|0|tooltip_powerstone|resource|10
item_resource_powerstone_mov_spd|{FULL}|0|tooltip_powerstone|resource|10
item_resource_powerstone_cri_rate|{FULL}|0|tooltip_powerstone|resource|10
item_resource_food|{FULL}|80|none|resource|0
item_resource_summon_ticket|99999|0|tooltip_ticket|resource|10
item_resource_stage_story_sweep_ticket|99999|10|tooltip_sweep|resource|10
item_attendance_pass_ticket|1|0|tooltip_attendance_pass|pass|0
item_stage_pass_ticket|1|0|none|pass|0
item_summon_pass_ticket|1|0|tooltip_summon_pass|pass|0
item_resource_star_promotion_01|{FULL}|0|tooltip_star|resource|10
item_resource_star_promotion_02|{FULL}|0|tooltip_star|resource|10
item_resource_star_promotion_03|{FULL}|0|tooltip_legend_star|resource|10
item_resource_star_promotion_04|{FULL}|0|tooltip_superlegend_star|resource|10
item_resource_pickup_summon_ticket|99999|0|tooltip_festival_ticket|resource|10
item_resource_unitcard_select_ticket_common|999|0|tooltip_rank_ticket|select_ticket|0
item_resource_unitcard_select_ticket_rare|999|0|tooltip_shop_ticket|select_ticket|0
item_resource_unitcard_select_ticket_legend|999|0|tooltip_select_ticket|select_ticket|0
item_resource_unitcard_select_ticket_superlegend|999|0|tooltip_superlegend_ticket|select_ticket|0
item_stage_part1_pass_ticket|1|0|tooltip_pass|pass|0
item_stage_part2_pass_ticket|1|0|tooltip_pass|pass|0
item_stage_part3_pass_ticket|1|0|tooltip_pass|pass|0
item_stage_part4_pass_ticket|1|0|tooltip_pass|pass|0
item_resource_common_summon_ticket|999|0|tooltip_rank_ticket|select_ticket|0
item_resource_rare_summon_ticket|999|0|tooltip_rank_ticket|select_ticket|0
item_resource_legend_summon_ticket|999|0|tooltip_rank_ticket|select_ticket|0
item_resource_superlegend_summon_ticket|999|0|tooltip_rank_ticket|select_ticket|0
item_stage_part5_pass_ticket|1|0|tooltip_pass|pass|0
item_stage_part6_pass_ticket|1|0|tooltip_pass|pass|0
item_stage_part7_pass_ticket|1|0|tooltip_pass|pass|0
item_resource_endless_wave_point|{FULL}|0|tooltip_wave_point|resource|10
''')
# The pictures carry the names of the kinds of currency, not those of the items.
PICTURES = dict(stage_story_sweep_ticket='sweep_ticket', star_promotion_01='star_piece_common',
                star_promotion_02='star_piece_rare', star_promotion_03='star_piece_legend',
                star_promotion_04='star_piece_superlegend', common_summon_ticket='select_grade_ticket_common',
                rare_summon_ticket='select_grade_ticket_rare', legend_summon_ticket='select_grade_ticket_legend',
                superlegend_summon_ticket='select_grade_ticket_superlegend')


def picture(name):
    short = name.removeprefix('item_resource_')
    if name.startswith('item_stage_part'):
        return f'resource_icon_item_resource_{name}'
    return 'resource_icon_item_resource_' + PICTURES.get(short, short.removeprefix('item_'))


def add_all():
    for name, most, start, found, kind, gems in CURRENCIES:
        columns.items.add(
            index_num=NUMBER, index_utf='r', index_name=name, item_type='resource',
            content_type=dict(resource='resource', select_ticket='select_ticket').get(kind, 'ticket'),
            subcontent_type='pass' if kind == 'pass' else 'none', start_amount=int(start), amount_max=int(most),
            gallery_reward_gem=int(gems), short_cut_ref=found, shortcutType='shop' if kind == 'pass' else 'none',
            name_text=f'name_text_{name}', tooltip_text=f'tooltip_text_{name}', resource_icon=picture(name))
