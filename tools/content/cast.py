"""Who lives in the world, with what tells one from another. Names and looks: content/world.md and the texts."""


def rows(text):
    return [[cell.strip() for cell in line.split('|')] for line in text.strip().splitlines()]


def extras(text):
    """push=10 placed -> {'push': 10.0, 'placed': 1.0}"""
    return {name: float(value or 1) for name, _, value in (word.partition('=') for word in text.split())}


# class: attack kind, hits a second, targets, reach, walk, health and damage for their food, and how far round the
# one who is hit the blow still counts (at least 1, so that castles are hit too; arrows meet them on their way)
CLASSES = dict(
    sword=('melee', 1, 1, 1.2, 1.8, 1, 1, 1),
    shield=('melee', 0.7, 1, 1, 1.5, 1.96, 0.39, 1),
    spear=('splash', 0.8, 2, 2.2, 1.7, 0.79, 0.79, 1),
    archer=('range_indirect', 0.8, 1, 6, 1.7, 0.5, 1.25, 0.6),
    cavalry_melee=('splash', 0.8, 2, 1.5, 3.2, 1.1, 0.92, 1),
    cavalry_range=('range_direct', 0.9, 1, 4.5, 3, 0.65, 1.18, 1.2),
    fairy=('range_direct', 0.8, 1, 5, 1.7, 0.61, 0.55, 1.2),
    paladin=('splash', 0.7, 2, 1.4, 1.6, 1.3, 0.59, 1),
    wizard=('range_direct', 0.5, 4, 5.5, 1.5, 0.33, 0.67, 1.6),
    warrior=('splash', 0.6, 3, 1.4, 1.7, 0.77, 0.59, 1.2),
    aerial_range=('range_indirect', 0.6, 3, 4, 2.2, 0.43, 0.72, 1.2),
    assassin=('melee', 1.4, 1, 1, 2.8, 1.2, 2.2, 1),
    gunner=('range_direct', 0.6, 1, 5, 1.6, 0.52, 1.29, 1.2),
    cannon=('range_indirect', 0.25, 5, 8, 0.4, 0.32, 0.53, 1.8),
    animal=('range_indirect', 0.5, 2, 6.5, 1.4, 0.45, 0.75, 1.2))

# key | class | rank | element | food | what is special | what flies
#   big, push, freeze: chance of a hit in per cent. burn, tingle: chance of an attack. slow: per cent, always.
#   heal=3x4: each shot gives three friends 4 % of their health. recover: per cent of the own health a second.
#   bosses: goes for them first. placed: set down by hand. weaker: hits more than its class and pays for it.
UNITS = rows('''
human_sword|sword|common|fire|40|big=10|
furry_spear|spear|common|water|45||
dwarf_shield|shield|common|none|50|push=10|
furry_sword|sword|common|wind|55|speed=1.3|
furry_assassin|assassin|common|dark|60|bosses|
dwarf_spear|spear|common|fire|60|burn=10|
elf_archer|archer|common|wind|65||arrow
elf_spear|spear|common|wind|70|push=8|
dwarf_sword|sword|common|fire|75||
dwarf_archer|archer|common|water|80|speed=0.5 reach=7|bolt
furry_gunner|gunner|common|water|85|push=8|acorn
elf_assassin|assassin|rare|dark|70|bosses|
furry_warrior|warrior|rare|fire|85||
furry_cavalry_melee|cavalry_melee|rare|wind|90|push=12|
dwarf_gunner|gunner|rare|fire|95|push=15|cork
elf_fairy|fairy|rare|water|95|heal=3 by=4|drop
event_range_mole|animal|rare|none|100|push=10|turnip
human_fairy|fairy|rare|light|110|heal=5 by=3|star
furry_aerial_range|aerial_range|rare|fire|115||chestnut
dwarf_cavalry_melee|cavalry_melee|rare|none|120|push=20|
dwarf_wizard|wizard|rare|fire|120|burn=15|ember
elf_cavalry_range|cavalry_range|rare|wind|125||arrow
elf_paladin|paladin|rare|wind|140|recover=1|
dwarf_cannon|cannon|rare|none|180|push=25 placed|dumpling
human_wizard|wizard|legend|fire|120|burn=20|ember
furry_wizard|wizard|legend|dark|135|slow=20|spark
elf_wizard|wizard|legend|water|140|freeze=8|drop
elf_aerial_range|aerial_range|legend|light|150|tingle=10|star
hashashin_assassin|assassin|legend|dark|140|bosses|
leonidas_spear|spear|legend|water|150||
tristan_archer|archer|legend|wind|160|big=20|arrow
marksman_gunner|gunner|legend|fire|170|big=20|ember
caesar_shield|shield|legend|wind|180|push=15|
saintgermain_wizard|wizard|legend|fire|180|slow=20|drop
knut_warrior|warrior|legend|fire|190||
ziravarad_uverezu_dezid|cavalry_melee|legend|water|190|push=20|
joan_paladin|paladin|legend|light|200|recover=1|
venus_fairy|fairy|superlegend|light|200|heal=6 by=4|star
valkyrie_sword|sword|superlegend|wind|240|targets=3 weaker=0.71|
minerva_spear|spear|superlegend|fire|250|targets=4 weaker=0.84|
daroza_vuzavu|shield|superlegend|fire|260|burn=25|
artemis_archer|archer|superlegend|water|270|slow=25|arrow
odin_cavalry_melee|cavalry_melee|superlegend|water|280|push=30|
hecate_wizard|wizard|superlegend|dark|290|tingle=15|star
hercules_warrior|warrior|superlegend|none|300|push=30|
''')
RANK_OF = {key: rank for key, _, rank, *_ in UNITS}
STARTERS = ['human_sword', 'furry_spear', 'elf_archer', 'dwarf_shield']
FLYING_UNITS = dict(fairy='aerial_low', aerial_range='aerial_middle')
ONLY_AT_THE_FESTIVAL = ['event_range_mole']
SPECIAL_ITEMS = dict(event_range_mole='item_unitcard_event_range_mole_01')


def unit_item(key):
    return SPECIAL_ITEMS.get(key, f'item_unit_unitcard_{key}_01')


def piece_item(key):
    return f'item_unit_unitpiece_{key}_01'


# kind: attack, bullet, hits a second, targets, health, damage, walk, reach, class shown, what is special
KINDS = dict(
    grunt=('melee', 'unit_melee', 0.9, 1, 0.8, 0.7, 0.85, 1.1, 'warrior', {}),
    runner=('melee', 'unit_melee', 1.2, 1, 0.6, 0.8, 1.55, 1.0, 'assassin', dict(big=10)),
    guard=('melee', 'unit_melee', 0.7, 1, 2.4, 0.6, 0.7, 1.0, 'shield', dict(push=5)),
    brute=('splash', 'unit_melee', 0.5, 2, 3.0, 1.6, 0.65, 1.4, 'animal', dict(push=15)),
    shooter=('range_direct', 'unit_range_bullet', 0.7, 1, 0.6, 0.8, 0.8, 5.0, 'archer', {}),
    bomber=('range_indirect', 'unit_range_cannon', 0.5, 2, 0.7, 0.5, 1.1, 4.0, 'aerial_range', dict(push=5)),
    mage=('range_direct', 'unit_range_magic', 0.5, 3, 0.7, 0.4, 0.75, 5.0, 'wizard', dict(freeze=3)),
    boss=('splash', 'unit_melee', 0.5, 3, 1, 1, 0.5, 1.5, 'none', {}))
FREEZES_ONLY_IN_WATER = ['mage']

# from part.chapter | key | rig | size | kind. F: the Festival, I: Frost Peak
MONSTERS = rows('''
1.1|goblin|biped|small|grunt
1.1|wolf|beast|medium|runner
1.2|toadstool|blob|medium|shooter
1.2|bat|flyer|small|runner
1.3|slime|blob|medium|guard
1.3|boar|beast|medium|runner
1.4|harpy|flyer|medium|runner
1.4|bear|beast|large|brute
1.5|brute|biped|large|brute
1.5|wolfrider|cavalry|medium|runner
2.1|croaker|biped|medium|grunt
2.1|mudpie|blob|medium|guard
2.2|stilt|biped|medium|runner
2.3|snailshed|beast|large|guard
2.3|bubbler|flyer|small|shooter
2.4|wispling|flyer|small|mage
2.5|logjaw|beast|large|brute
3.1|skeleton|biped|medium|grunt
3.1|duster|blob|small|runner
3.2|pricklepunch|biped|medium|guard
3.3|baldwing|flyer|medium|bomber
3.3|boarknight|cavalry|medium|runner
3.4|bellsting|beast|medium|shooter
3.5|sandnoodle|blob|large|brute
4.1|barnacler|biped|medium|grunt
4.1|crumbgull|flyer|small|runner
4.2|wobblefish|blob|medium|mage
4.3|bigmussel|biped|medium|guard
4.3|lostglove|beast|small|runner
4.4|honkfog|flyer|medium|bomber
4.5|harbourturtle|beast|large|brute
5.1|wickling|biped|small|grunt
5.1|mouldy|blob|medium|guard
5.2|dangler|flyer|medium|bomber
5.3|gherkin|biped|medium|shooter
5.3|glimworm|beast|small|mage
5.4|corkscrew|beast|medium|runner
5.5|golem|giant|large|brute
6.1|tongster|biped|medium|grunt
6.1|bluespark|blob|small|runner
6.2|smokehound|beast|medium|runner
6.3|whelp|flyer|medium|shooter
6.3|sootmop|biped|small|mage
6.4|glassguard|biped|medium|guard
6.5|cindermammoth|beast|large|brute
7.1|icepage|biped|small|grunt
7.1|snowroll|blob|medium|runner
7.2|sledwolf|beast|medium|runner
7.3|hushowl|flyer|medium|mage
7.3|mittenthief|biped|small|shooter
7.4|rimeguard|biped|medium|guard
7.5|yawnyeti|biped|large|brute
F|balloonimp|flyer|small|bomber
F|popcorn|blob|small|runner
F|stiltclown|biped|medium|grunt
I|skater|biped|small|runner
I|penguard|biped|medium|guard
I|snowglobe|blob|medium|mage
''')

# chapters | key | rig | health | damage | active skill: kind, per cent, and how many blows or seconds
BOSSES = rows('''
1.1 1.3|sergeant_sock|biped|8|2.0|melee 200 1
1.2 1.4|auntie_hive|beast|8|2.0|shield 15 6
1.5|ogre|giant|9|2.2|knockback 100 0
2.1 2.3|toll_toad|beast|8|2.0|melee 220 1
2.2 2.4|madam_mire|blob|8|2.0|shield 15 6
2.5|count_gurgle|beast|9|2.2|knockback 100 0
3.1 3.3|sheriff_prickle|biped|8|2.0|melee 120 2
3.2 3.4|widow_whirl|blob|8|2.0|knockback 100 0
3.5|duchess_dune|blob|9|2.2|melee 260 1
4.1 4.3|bosun_barnacle|biped|8|2.0|melee 220 1
4.2 4.4|commodore_crumb|flyer|8|2.0|shield 15 6
4.5|captain_undertow|blob|9|2.2|knockback 100 0
5.1 5.3|foreman_flint|giant|8|2.0|melee 220 1
5.2 5.4|granny_mould|blob|8|2.0|shield 20 6
5.5|jam_wyrm|flyer|9|2.2|melee 90 3
6.1 6.3|chief_tongs|biped|8|2.0|melee 220 1
6.2 6.4|old_bellows|flyer|8|2.0|knockback 100 0
6.5|lady_simmer|blob|9|2.2|shield 20 6
7.1 7.3|chamberlain_sleet|biped|8|2.0|melee 220 1
7.2 7.4|marshal_hail|giant|8|2.0|knockback 100 0
7.5|king_nither|giant|10|2.4|melee 280 1
F|grumpolino|biped|8|2.0|knockback 100 0
I|grandfather_glacier|giant|10|2.2|shield 20 8
''')
HEAVIER_THAN_A_WHIRLWIND = ['grandfather_glacier']
SKILLS_FROM_PART = 2        # before that, bosses only hit

# part.chapter | element of its monsters | whose pieces a win with three stars gives
CHAPTERS = rows('''
1.1|none|human_sword
1.2|none|elf_cavalry_range
1.3|water|furry_warrior
1.4|wind|elf_fairy
1.5|fire|elf_archer
2.1|water|furry_spear
2.2|none|dwarf_sword
2.3|wind|furry_cavalry_melee
2.4|fire|elf_aerial_range
2.5|water|dwarf_shield
3.1|fire|dwarf_gunner
3.2|wind|elf_assassin
3.3|fire|dwarf_cavalry_melee
3.4|water|dwarf_wizard
3.5|fire|furry_gunner
4.1|water|dwarf_cannon
4.2|wind|odin_cavalry_melee
4.3|water|hashashin_assassin
4.4|fire|venus_fairy
4.5|wind|dwarf_archer
5.1|none|ziravarad_uverezu_dezid
5.2|water|daroza_vuzavu
5.3|wind|furry_aerial_range
5.4|fire|minerva_spear
5.5|dark|knut_warrior
6.1|fire|marksman_gunner
6.2|water|saintgermain_wizard
6.3|fire|hecate_wizard
6.4|wind|leonidas_spear
6.5|fire|tristan_archer
7.1|water|elf_paladin
7.2|wind|elf_wizard
7.3|fire|artemis_archer
7.4|light|caesar_shield
7.5|dark|joan_paladin
''')
# They live there: calls bring them only once their chapter is open. Legends are often invited before that, so the
# chapters of the second week hold rare units.
MET_IN_THE_STORY = ['elf_cavalry_range', 'furry_warrior', 'elf_fairy', 'dwarf_sword', 'furry_cavalry_melee',
                    'elf_aerial_range', 'elf_assassin', 'dwarf_cavalry_melee', 'dwarf_wizard', 'dwarf_cannon',
                    'odin_cavalry_melee', 'venus_fairy', 'ziravarad_uverezu_dezid', 'daroza_vuzavu',
                    'furry_aerial_range', 'minerva_spear', 'marksman_gunner', 'hecate_wizard', 'elf_paladin',
                    'artemis_archer']
HIRED = ['joan_paladin', 'caesar_shield', 'marksman_gunner', 'ziravarad_uverezu_dezid', 'knut_warrior', 'hecate_wizard',
         'hercules_warrior']      # by part
PARTS, CHAPTERS_A_PART, STAGES = 7, 5, 10


def before(place, k):
    """Whether somebody who first comes at place, 2.3, has come by chapter k = 0 to 34."""
    if not place[0].isdigit():
        return False
    part, chapter = map(int, place.split('.'))
    return (part - 1) * CHAPTERS_A_PART + chapter - 1 <= k


def newest(kind, k, turn=-1):
    """The monster of a kind that chapter k shows: the one that came last, or a grunt while there is none. Several who
    came together take turns."""
    shooters = ('shooter', 'bomber', 'mage')
    known = [row for row in MONSTERS if row[4] in (shooters if kind == 'shooter' else (kind,)) and before(row[0], k)]
    together = [row for row in known if row[0] == known[-1][0]]
    return together[turn % len(together)] if known else newest('grunt', k)


def boss_of(k):
    place = f'{k // CHAPTERS_A_PART + 1}.{k % CHAPTERS_A_PART + 1}'
    return next(row for row in BOSSES if place in row[0].split())
