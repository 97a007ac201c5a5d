#!/usr/bin/env python3
"""Saved games know rows by their numbers: somebody new in the middle of a list leaves those of all others as they were."""
import pathlib
import sys

sys.dont_write_bytecode = True
ROOT = pathlib.Path(__file__).resolve().parents[2]
sys.path.insert(0, str(ROOT / 'tools/content'))
import cast
# Before the others, who look at these lists at once.
cast.UNITS.insert(20, ['newcomer', *cast.UNITS[20][1:]])
cast.MONSTERS.insert(9, [cast.MONSTERS[9][0], 'newmonster', *cast.MONSTERS[9][2:]])

import castle
import columns
import economy
import items
import modes
import monsters
import story
import units
from sheet import committed

packages = economy.package_contents()
packages.insert(5, ('shop_new_package', *packages[5][1:]))      # with a box of its own
economy.package_contents = lambda: packages
for module in (items, units, castle, monsters, story, modes, economy):
    module.add_all()

wrong, new = [], set()
for table in vars(columns).values():
    if getattr(table, 'key', '') != 'index_num':
        continue
    before = {row['index_num']: row for row in committed(table.name) if row['index_num']}
    known = {row.get('index_name') or row.get('index') or row['index_num']: row for row in before.values()}
    for row in table.rows:
        name, number = row.get('index_name') or row.get('index') or str(row['index_num']), str(row['index_num'])
        if name not in known:
            new.add(name)
            if number in before:
                wrong.append(f'{table.name}: {name} takes {number}, which belongs to somebody else')
        elif (number, row.get('index_utf')) != (known[name]['index_num'], known[name].get('index_utf')):
            wrong.append(f'{table.name}: {name} was {known[name]["index_num"]} and becomes {number}')
for name in ('item_unit_unitcard_newcomer_01', 'box_shop_new_package', 'shop_new_package'):
    if name not in new:
        wrong.append(f'{name} is missing')
if not any('newmonster' in name for name in new):
    wrong.append('the new monster is missing')
print('\n'.join(wrong))
sys.exit(bool(wrong))
