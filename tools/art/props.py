"""Things that stand in the scenery. Each is drawn round its foot: x to the right, y downwards, in canvas units.

A prop gets its layer's colour c, from which it takes its own, so that far things stay pale."""
from colour import light, mix, shade


def path(colour, d, extra=''):
    return f'<path fill="{colour}" d="{d}"{extra}/>'


def line(colour, width, d):
    return f'<path fill="none" stroke="{colour}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round" d="{d}"/>'


def circle(colour, x, y, r, extra=''):
    return f'<circle fill="{colour}" cx="{x}" cy="{y}" r="{r}"{extra}/>'


def oval(colour, x, y, rx, ry, extra=''):
    return f'<ellipse fill="{colour}" cx="{x}" cy="{y}" rx="{rx}" ry="{ry}"{extra}/>'


def box(colour, x, y, width, height, round_=0):
    return f'<rect fill="{colour}" x="{x}" y="{y}" width="{width}" height="{height}" rx="{round_}"/>'


def group(inner, x=0, y=0, scale=1, turn=0):
    return f'<g transform="translate({x:g} {y:g}) rotate({turn:g}) scale({scale:g})">{inner}</g>'


def tint(c, colour, share=0.55):
    return mix(c, colour, share)


# ---- Plants

def round_tree(c):
    trunk = tint(c, '#8a5a3c')
    return (box(trunk, -7, -40, 14, 42, 5) + circle(c, 0, -84, 44) + circle(c, -30, -62, 30) + circle(c, 30, -60, 32)
            + path(shade(c), 'M-58 -54 Q-20 -34 20 -44 Q52 -50 60 -74 Q66 -30 30 -28 Q0 -20 -30 -32 Q-54 -34 -58 -54Z')
            + circle(light(c, 0.2), -16, -100, 14))


def fir(c):
    return (box(tint(c, '#8a5a3c'), -6, -20, 12, 22) + path(c, 'M0 -150 L34 -92 H18 L46 -50 H24 L54 -14 H-54 L-24 -50 H-46 L-18 -92 H-34Z')
            + path(shade(c), 'M0 -150 L34 -92 H18 L46 -50 H24 L54 -14 H8 Q18 -80 0 -150Z'))


def snowy_fir(c):
    snow = mix(c, '#ffffff', 0.8)
    return fir(c) + path(snow, 'M0 -150 L22 -112 Q8 -104 0 -114 Q-10 -104 -22 -112Z M-42 -56 Q-20 -42 -6 -56 Q10 -42 40 -56 L30 -70 H-30Z')


def tall_tree(c):
    trunk = tint(c, '#6a4a52', 0.6)
    eyes = circle('#fff3b0', -8, -150, 6) + circle('#fff3b0', 10, -150, 6) + circle('#2b1836', -7, -150, 2.5) + circle('#2b1836', 11, -150, 2.5)
    return (path(trunk, 'M-34 4 Q-18 -40 -22 -300 H26 Q22 -40 44 4 Q20 -8 6 2 Q-10 -8 -34 4Z') + oval(shade(trunk, 0.4), 1, -150, 20, 14) + eyes
            + oval(c, 0, -300, 120, 62) + oval(shade(c), 20, -276, 96, 34) + oval(c, -30, -316, 70, 36))


def bush(c):
    return (path(c, 'M-60 4 Q-66 -32 -34 -36 Q-20 -62 10 -50 Q44 -58 48 -28 Q68 -22 62 4Z')
            + path(shade(c), 'M-60 4 Q-58 -12 -40 -14 Q0 0 30 -12 Q56 -16 62 4Z'))


def grass(c):
    return path(c, 'M-18 4 Q-16 -22 -10 0 Q-6 -40 2 0 Q8 -28 14 4Z')


def flowers(colour):
    def draw(c):
        return ''.join(line(shade(c), 3, f'M{x} 2 V{y}') + circle(tint(c, colour, 0.9), x, y, 7) + circle('#fff1c0', x, y, 3)
                       for x, y in ((-22, -14), (0, -24), (20, -12), (36, -20)))
    return draw


def corn(c):
    ripe = tint(c, '#f2b53a', 0.8)
    return ''.join(line(shade(ripe), 3, f'M{x} 4 Q{x + 3} -20 {x + 6} -44') + oval(ripe, x + 7, -50, 6, 14) for x in range(-50, 51, 14))


def willow(c):
    return (line(tint(c, '#7a6a5a'), 14, 'M0 4 Q-10 -60 4 -110') + path(c, 'M-70 -20 Q-90 -140 0 -150 Q92 -140 74 -14 Q62 -60 50 -26 Q36 -70 22 -34 Q8 -74 -10 -30 Q-26 -70 -40 -24 Q-56 -60 -70 -20Z')
            + path(shade(c), 'M20 -100 Q60 -90 66 -30 Q52 -70 44 -30 Q32 -80 20 -100Z'))


def reeds(c):
    head = tint(c, '#8a5a3c')
    return ''.join(line(c, 4, f'M{x} 6 Q{x + lean} {top / 2} {x + 2 * lean} {top}') + oval(head, x + 2 * lean, top, 6, 16)
                   for x, lean, top in ((-30, -3, -66), (-10, 1, -92), (12, 4, -74), (30, 2, -54)))


def lily_pads(c):
    return (path(c, 'M-60 0 a34 10 0 1 0 60 -4 l-26 2Z') + oval(c, 34, 8, 28, 8) + circle('#ffd3e0', 30, 0, 7) + circle('#fff6d6', 30, -2, 3))


def cactus(c):
    green = tint(c, '#6fae7a', 0.5)
    return (line(green, 30, 'M0 0 V-110') + line(green, 18, 'M0 -46 H38 V-80 M0 -66 H-36 V-96') + line(light(green), 4, 'M-6 -6 V-106')
            + circle('#ff9fb0', 2, -126, 9))


def palm(c):
    return (line(tint(c, '#a8744c'), 12, 'M0 4 Q10 -60 -4 -110')
            + ''.join(path(c if i % 2 else shade(c), f'M-4 -110 Q{x / 2} {y - 26} {x} {y} Q{x / 2} {y + 4} -4 -110Z')
                      for i, (x, y) in enumerate(((-80, -84), (72, -86), (-52, -140), (46, -142), (-70, -110), (66, -112)))))


def glass_palm(c):
    return f'<g opacity=".8">{palm(mix(c, "#7fe8d0", 0.75))}</g>'


def baked_tree(c):
    trunk = tint(c, '#5a4a5a', 0.6)
    return (line(trunk, 14, 'M0 4 V-60 M0 -50 Q-30 -70 -44 -104 M0 -60 Q30 -74 40 -110 M0 -60 V-120') + oval(mix(c, '#d8cfd8', 0.6), 0, -112, 66, 22)
            + ''.join(circle('#d9603c', x, y, 9) for x, y in ((-40, -88), (36, -90), (2, -100), (-14, -80))))


def mushroom(c):
    cap = tint(c, '#c9607a', 0.5)
    return (path(mix(c, '#fff1e0', 0.7), 'M-12 4 Q-8 -30 -14 -50 H14 Q8 -30 14 4Z') + path(cap, 'M-46 -44 Q-40 -98 0 -98 Q42 -98 46 -44 Q0 -34 -46 -44Z')
            + circle('#fff1e0', -16, -70, 8) + circle('#fff1e0', 14, -62, 6) + circle('#fff1e0', 4, -86, 5))


# ---- Houses and what people build

def house(c, roof='#c9604a', height=90):
    wall = mix(c, '#fff1dc', 0.55)
    top = tint(c, roof, 0.6)
    return (box(wall, -52, -height, 104, height + 4) + box(shade(wall), 20, -height, 32, height + 4) + path(top, f'M-68 {-height} L0 {-height - 62} L68 {-height}Z')
            + path(shade(top), f'M0 {-height - 62} L68 {-height} H22Z') + box(tint(c, '#7a5240'), -14, -44, 28, 48, 12) + box('#ffe39a', -42, -72, 20, 20, 4))


def barn(c):
    red = tint(c, '#c2503f', 0.6)
    return (path(red, 'M-80 4 V-80 L-56 -126 L0 -150 L56 -126 L80 -80 V4Z') + path(shade(red), 'M30 4 V-138 L56 -126 L80 -80 V4Z')
            + box(mix(c, '#fff1dc', 0.7), -30, -62, 60, 66) + line(red, 6, 'M-30 -62 L30 4 M30 -62 L-30 4') + circle('#ffe39a', 0, -98, 12))


def windmill(c):
    wall = mix(c, '#ffffff', 0.4)
    return (path(wall, 'M-26 4 L-18 -96 H18 L26 4Z') + path(shade(wall), 'M4 -96 H18 L26 4 H8Z') + path(tint(c, '#b8604a', 0.5), 'M-24 -94 L0 -128 L24 -94Z')
            + ''.join(group(path(mix(c, '#ffffff', 0.65), 'M-3 0 V-84 H16 V-16Z'), 0, -100, 1, turn) for turn in (20, 110, 200, 290)))


def mill_wheel(c):
    wood = tint(c, '#8a5f44', 0.7)
    spokes = ''.join(group(line(wood, 8, 'M0 0 V-60') + box(shade(wood), -12, -70, 24, 12), 0, -62, 1, turn) for turn in range(0, 360, 45))
    return house(c, '#8a5f44') + group(f'<circle cx="0" cy="-62" r="56" fill="none" stroke="{wood}" stroke-width="10"/>' + spokes, 78)


def hut_on_stilts(c):
    wood = tint(c, '#8a6a50', 0.6)
    return line(wood, 7, 'M-34 6 V-60 M34 6 V-60 M-12 6 V-60 M14 6 V-60') + group(house(c, '#a8945a', 56), 0, -56, 0.82)


def fence(c):
    wood = tint(c, '#b98a56', 0.6)
    return line(wood, 10, 'M-66 4 V-38 M0 4 V-38 M66 4 V-38') + line(wood, 8, 'M-80 -26 H80 M-80 -8 H80')


def jetty(c):
    wood = tint(c, '#9a7654', 0.7)
    return line(shade(wood), 9, 'M-70 10 V-16 M-20 10 V-16 M34 10 V-16') + box(wood, -90, -26, 150, 13, 3) + half_boat(c)


def half_boat(c):
    red = tint(c, '#c9604a', 0.7)
    return group(path(red, 'M-44 -34 H40 Q30 4 4 6 L-8 -8 L-16 6 Q-34 0 -44 -34Z') + box('#fff1dc', -44, -38, 84, 8, 3), 100, 0)


def washing(c):
    pole = tint(c, '#8a6a50', 0.6)
    clothes = ''.join(path(colour, f'M{x} -84 h26 l-3 {size} h-20Z') for x, colour, size in ((-74, '#f6ead6', 40), (-36, '#f2a0a0', 28), (4, '#9fd0f0', 44), (42, '#ffe08a', 30)))
    return line(pole, 7, 'M-92 4 V-92 M92 4 V-92') + line('#fff6e4', 3, 'M-92 -88 Q0 -78 92 -88') + clothes


def stall(c, awning='#e5533f'):
    wood = tint(c, '#9a7654', 0.6)
    stripes = ''.join(path(awning if i % 2 else '#fff6e4', f'M{-66 + 22 * i} -92 h22 v22 a11 11 0 0 1 -22 0Z') for i in range(6))
    return line(wood, 7, 'M-58 4 V-86 M58 4 V-86') + box(wood, -62, -36, 124, 40, 4) + box(light(wood), -66, -42, 132, 10, 4) + stripes + circle('#ffb92e', -28, -50, 10) + circle('#e5533f', -8, -50, 10) + circle('#8ecf5a', 14, -50, 10)


def lanterns(c):
    return line(tint(c, '#4a3a5a', 0.5), 3, 'M-110 -110 Q0 -64 110 -110') + ''.join(
        circle('#ffe08a', x, y + 16, 26, ' opacity=".28"') + oval(colour, x, y + 16, 13, 16) + oval('#fff6d6', x, y + 16, 6, 9)
        for x, y, colour in ((-78, -98, '#ffb04a'), (-26, -88, '#f2816a'), (26, -88, '#ffd35c'), (78, -98, '#ff9f5a')))


def manor(c):
    return group(house(c, '#6a5a8a', 130), 0, 0, 1.2) + group(house(c, '#6a5a8a', 70), 92, 0) + box('#ffc53a', -6, -60, 12, 20, 4)


def signpost(c):
    wood = tint(c, '#a8744c', 0.7)
    arms = ''.join(group(path(light(wood, share), 'M0 -8 H56 L68 0 L56 8 H0Z'), 0, y, 1, turn) for y, turn, share in ((-96, -8, 0.2), (-76, 184, 0.3), (-56, 10, 0.15), (-38, 172, 0.35)))
    return line(wood, 10, 'M0 4 V-112') + arms


def ring(c):
    return (box(mix(c, '#fff1dc', 0.5), -100, -30, 200, 34, 6) + ''.join(line('#e5533f', 8, f'M{x} -28 V-92') for x in (-92, 92))
            + line('#fff6e4', 4, 'M-92 -84 H92 M-92 -66 H92 M-92 -48 H92') + group(cactus(c), 0, -28, 0.45))


def inn(c):
    wall = mix(c, '#fff6e4', 0.75)
    return (path(wall, 'M-100 4 V-90 Q-60 -150 -20 -90 V-110 H90 V4Z') + path(shade(wall), 'M50 -110 H90 V4 H50Z') + path(tint(c, '#7a5240', 0.8), 'M-76 4 V-40 Q-60 -66 -44 -40 V4Z')
            + ''.join(box(colour, x, -112, 24, 54) + line('#fff1dc', 3, f'M{x + 4} -100 h16 M{x + 4} -84 h16') for x, colour in ((0, '#c2503f'), (34, '#4f7fb8'), (64, '#d99a3a'))))


def parasols(c):
    return ''.join(line(shade(c), 5, f'M{x} 4 V{y}') + path(colour, f'M{x - 46} {y + 14} Q{x - 40} {y - 34} {x} {y - 36} Q{x + 40} {y - 34} {x + 46} {y + 14} Q{x + 30} {y} {x + 16} {y + 12} Q{x} {y} {x - 16} {y + 12} Q{x - 30} {y} {x - 46} {y + 14}Z')
                   for x, y, colour in ((-70, -80, '#f28a8a'), (64, -70, '#8fc6e6'), (-4, -108, '#ffd35c')))


def sand_castle(c):
    sand = mix(c, '#f2d79a', 0.7)
    return (box(sand, -40, -36, 80, 40) + ''.join(path(sand, f'M{x - 16} 4 V-52 h8 v8 h8 v-8 h8 v8 h8 V4Z') for x in (-42, 34)) + path(shade(sand), 'M0 4 V-20 Q10 -30 20 -20 V4Z')
            + line('#e5533f', 4, 'M0 -36 V-70') + path('#e5533f', 'M0 -70 L24 -62 L0 -54Z'))


def towels(c):
    return path('#f28a8a', 'M-70 0 L-30 -14 L10 -4 L-32 12Z') + path('#fff6e4', 'M-52 -6 L-14 -10 L-4 -7 L-44 -2Z') + path('#8fc6e6', 'M30 2 L62 -12 L96 -2 L62 14Z')


def crates(c):
    wood = tint(c, '#a8794c', 0.65)
    one = box(wood, -26, -48, 52, 52, 3) + line(shade(wood), 5, 'M-22 -44 L22 0 M-24 -46 H24 M-24 2 H24')
    return group(one, -28) + group(one, 28) + group(one, 0, -50, 0.9)


def boat_house(c):
    hull = tint(c, '#5f7fa8', 0.5)
    return path(hull, 'M-80 4 Q-86 -90 0 -150 Q86 -90 80 4Z') + path(shade(hull), 'M0 -150 Q86 -90 80 4 H40 Q50 -80 0 -150Z') + box(tint(c, '#7a5240', 0.8), -18, -52, 36, 56, 14) + circle('#ffe39a', 0, -88, 14)


def street_lamp(c):
    pole = tint(c, '#4a4a78', 0.6)
    return circle('#ffe9a0', 0, -136, 46, ' opacity=".3"') + line(pole, 8, 'M0 4 V-112') + path('#fff1b8', 'M-13 -116 L-16 -148 H16 L13 -116Z') + path(pole, 'M-20 -146 L0 -164 L20 -146Z') + box(pole, -16, -118, 32, 7, 3)


def lighthouse(c):
    wall = mix(c, '#ffffff', 0.6)
    return (path(wall, 'M-26 4 L-16 -150 H16 L26 4Z') + path(tint(c, '#e5533f', 0.6), 'M-24 -30 L-21 -70 H21 L24 -30Z M-18.500 -112 L-16 -150 H16 L18.500 -112Z')
            + box('#fff1a0', -14, -178, 28, 28, 3) + path(tint(c, '#e5533f', 0.6), 'M-20 -176 L0 -202 L20 -176Z') + path('#fff6c8', 'M14 -166 L220 -204 V-130Z', ' opacity=".35"'))


def sails(c):
    return ''.join(group(path(mix(c, '#ffffff', 0.75), 'M0 -80 Q40 -44 34 -14 H0Z M-6 -66 Q-30 -36 -28 -14 H-6Z') + path(tint(c, '#8a5f44', 0.5), 'M-40 -10 H44 Q34 8 20 8 H-18 Q-34 6 -40 -10Z'), x, y, s) for x, y, s in ((-60, 0, 1), (60, 6, 0.6)))


def hull_hall(c):
    wood = tint(c, '#7a5a4a', 0.6)
    return ''.join(line(wood, 16, f'M{x} 4 Q{x - 10} -150 {x + 60} -230') for x in (-120, -20, 80)) + line(shade(wood), 20, 'M-70 -226 H160') + lanterns(c)


# ---- The Underlarder

def shelf(c):
    """What has one colour is one path: there are nine shelves, and each shape takes its time."""
    boxes = lambda places, width, height: ''.join(f'M{x} {y}h{width}v{height}h{-width}z' for x, y in places)
    wood, boards = shade(c, 0.12), (-300, -244, -168, -92, -16)
    colours = {-66: '#e5533f', -34: '#ffb92e', 2: '#8ecf5a', 36: '#c9607a'}
    jars = ''
    for x, colour in colours.items():
        glass = mix(c, colour, 0.5)  # its outline makes it round
        jars += path(glass, boxes([(x + 7, y - 27) for y in boards[1:]], 10, 20), f' stroke="{glass}" stroke-width="14" stroke-linejoin="round"')
    lids = path(mix(c, '#fff1dc', 0.6), boxes([(x + 2, y - 40) for x in colours for y in boards[1:]], 20, 8))
    return path(wood, boxes([(-84, -300), (72, -300)], 12, 304)) + jars + lids + path(wood, boxes([(-84, y) for y in boards], 168, 11))


def barrel(c):
    wood = tint(c, '#9a6f4a', 0.6)
    return path(wood, 'M-30 4 Q-44 -36 -30 -76 H30 Q44 -36 30 4Z') + path(shade(wood), 'M12 4 Q22 -36 12 -76 H30 Q44 -36 30 4Z') + line(shade(wood, 0.35), 6, 'M-36 -18 H36 M-36 -56 H36')


def cheese(c):
    yellow = mix(c, '#ffd35c', 0.65)
    return path(yellow, 'M-64 4 V-36 Q0 -84 66 -44 V4Z') + path(light(yellow), 'M-64 -36 Q0 -84 66 -44 Q0 -30 -64 -36Z') + ''.join(circle(shade(yellow), x, y, r) for x, y, r in ((-34, -14, 9), (4, -18, 6), (38, -10, 11)))


def cheese_house(c):
    return group(cheese(c), 0, 0, 1.8) + box(tint(c, '#7a5240', 0.8), -12, -34, 24, 38, 10) + box('#ffe39a', 36, -40, 18, 18, 4)


def stairs(c):
    return ''.join(box(light(c, 0.08 * i), -120 + 40 * i, -34 * (i + 1), 240 - 40 * i, 36, 2) for i in range(5)) + path('#fff6d6', 'M60 -180 L120 -180 L-20 0 L-140 0Z', ' opacity=".18"')


def pickle_jar(c):
    glass = mix(c, '#b8f0c0', 0.5)
    return f'<g opacity=".85">{box(glass, -40, -104, 80, 108, 22)}</g>' + box(mix(c, '#fff1dc', 0.6), -34, -116, 68, 16, 5) + ''.join(group(oval('#6fae4a', 0, 0, 10, 26), x, y, 1, turn) for x, y, turn in ((-14, -40, 12), (14, -56, -16), (2, -24, 40)))


def crystals(c):
    mint = mix(c, '#8ff0d8', 0.6)
    return circle(mint, 0, -40, 60, ' opacity=".2"') + ''.join(group(path(mint, 'M-12 4 V-50 L0 -74 L12 -50 V4Z') + path(light(mint, 0.5), 'M-12 4 V-50 L0 -74 V4Z'), x, 0, s, turn) for x, s, turn in ((-24, 0.8, -18), (24, 0.9, 16), (0, 1.3, 0)))


def jam_jars(c):
    return ''.join(group(box(mix(c, '#e5334a', 0.7), -16, -40, 32, 44, 9) + box('#fff1dc', -14, -48, 28, 11, 3) + box('#fff1dc', -9, -26, 18, 14, 2), x, y, 1) for x, y in ((-54, 0), (-18, 0), (18, 0), (54, 0), (-36, -50), (0, -50), (36, -50), (-18, -100), (18, -100), (0, -150)))


def mouse_door(c):
    return path(tint(c, '#3a2450', 0.7), 'M-18 4 V-20 Q0 -44 18 -20 V4Z') + line(mix(c, '#ffd35c', 0.6), 5, 'M-18 4 V-20 Q0 -44 18 -20 V4')


# ---- Heat

def smoking_mountain(c):
    smoke = mix(c, '#ffffff', 0.35)
    return (''.join(circle(smoke, x, y, r, ' opacity=".7"') for x, y, r in ((0, -250, 26), (22, -284, 34), (58, -316, 42), (110, -336, 34)))
            + path(c, 'M-240 4 Q-90 -90 -42 -230 Q0 -214 42 -230 Q100 -90 250 4Z') + path(mix(c, '#ff8a4a', 0.6), 'M-42 -230 Q0 -214 42 -230 L50 -204 Q30 -190 24 -150 Q16 -196 0 -196 Q-18 -170 -26 -200 L-50 -206Z')
            + path(shade(c), 'M42 -230 Q100 -90 250 4 H70 Q60 -120 42 -230Z'))


def geyser(c):
    steam = mix(c, '#ffffff', 0.75)
    return ''.join(circle(steam, x, y, r, ' opacity=".8"') for x, y, r in ((-8, -120, 24), (14, -142, 28), (-14, -168, 22), (16, -186, 18))) + path(steam, 'M-8 0 Q-14 -70 -20 -110 H22 Q12 -70 8 0Z', ' opacity=".85"') + path(shade(c), 'M-40 6 Q-20 -18 0 -14 Q22 -18 42 6Z')


def bath_hut(c):
    return house(c, '#5f8f9a', 64) + group(line('#ffffff', 5, 'M0 0 q-10 -12 0 -24 q10 -12 0 -24'), 14, -132) + box('#9fe0ee', -30, -2, 70, 8, 4)


def black_glass(c):
    dark = mix(c, '#2b2040', 0.6)
    return path(dark, 'M-60 4 L-44 -80 L-18 -120 L0 -60 L24 -150 L52 -60 L64 4Z') + path(light(dark, 0.35), 'M-18 -120 L0 -60 L-12 4 H-30Z M24 -150 L34 -60 L24 4 H10Z')


def sheep(c):
    wool = mix(c, '#fff6ea', 0.85)
    dark = mix(c, '#4a3a4a', 0.7)
    return line(dark, 6, 'M-18 4 V-14 M16 4 V-14') + circle(wool, -18, -30, 18) + circle(wool, 0, -38, 20) + circle(wool, 18, -30, 18) + oval(wool, 0, -24, 34, 16) + oval(dark, 36, -34, 11, 13) + circle('#ffffff', 39, -37, 3)


def pool(c):
    return oval(mix(c, '#fff1dc', 0.6), 0, 0, 130, 22) + oval('#ffb04a', 0, 0, 112, 16) + oval('#ffe08a', -10, -3, 70, 8) + group(palm(c), -130, 0, 0.7)


# ---- Cold

def snowman(c):
    snow = mix(c, '#ffffff', 0.85)
    return (circle(snow, 0, -28, 32) + circle(snow, 0, -76, 24) + path(shade(snow, 0.1), 'M8 -8 Q34 -20 32 -36 Q30 -2 0 3Z') + circle('#2b1836', -8, -80, 3) + circle('#2b1836', 8, -80, 3)
            + path('#f08a34', 'M0 -76 L24 -70 L0 -68Z') + box(mix(c, '#5a3f7c', 0.8), -18, -120, 36, 22, 4) + box(mix(c, '#5a3f7c', 0.8), -27, -102, 54, 8, 4) + oval('#2b1836', 2, -63, 5, 4))


def sledge(c):
    wood = tint(c, '#a8643c', 0.75)
    return line(shade(wood), 7, 'M-60 2 H54 Q72 0 70 -22') + line(wood, 6, 'M-36 2 V-22 M30 2 V-22') + box(wood, -54, -32, 108, 11, 4) + group(path('#e5533f', 'M-20 0 Q-26 -36 0 -38 Q26 -36 20 0Z') + circle('#ffd35c', 0, -40, 6), -8, -32)


def telegraph(c):
    wood = tint(c, '#6a5a78', 0.6)
    return line(wood, 9, 'M0 4 V-170 M-34 -150 H34 M-26 -128 H26') + ''.join(circle('#ffffff', x, y, 5) for x, y in ((-32, -158), (32, -158), (-24, -136), (24, -136)))


def ice_table(c):
    ice = mix(c, '#e6f6ff', 0.7)
    return box(shade(ice), -110, -44, 14, 48) + box(shade(ice), 96, -44, 14, 48) + box(ice, -130, -58, 260, 17, 5) + ''.join(oval('#ffffff', x, -60, 19, 5) + oval(shade(ice), x, -61, 10, 2.5) for x in (-90, -30, 30, 90))


def kings_table(c):
    return group(ice_table(c), 0, 0, 0.8) + ''.join(path(mix(c, colour, 0.7), f'M{x - 15} 4 V-84 Q{x} -100 {x + 15} -84 V4 h-6 v-34 h-18 v34Z') for x, colour in ((-128, '#5a4fb0'), (128, '#c2503f')))


def palace(c):
    ice = mix(c, '#dff2ff', 0.55)
    return ''.join(path(ice, f'M{x - w} 4 V{-h} L{x} {-h - 60} L{x + w} {-h} V4Z') + path(shade(ice, 0.1), f'M{x} {-h - 60} L{x + w} {-h} V4 H{x + w * 0.3}Z') + box('#ffe9a0', x - 5, -h + 18, 10, 20, 5) for x, w, h in ((-72, 20, 90), (72, 20, 80), (-36, 22, 130), (38, 22, 120), (0, 30, 180)))


def ice_block(c):
    ice = mix(c, '#d4f0ff', 0.7)
    return path(ice, 'M-40 4 L-46 -40 L-10 -62 L40 -50 L46 4Z') + path('#ffffff', 'M-46 -40 L-10 -62 L40 -50 L4 -34Z', ' opacity=".8"') + path(shade(ice, 0.12), 'M4 -34 L40 -50 L46 4 H4Z')


def cable_car(c):
    steel = tint(c, '#4a4a78', 0.5)
    return line(steel, 9, 'M-300 4 V-216 M-322 -216 H-278 M300 4 V-144 M278 -144 H322') + line(steel, 4, 'M-300 -216 L300 -144') + line(steel, 6, 'M0 -180 V-150') + box('#e5533f', -36, -152, 72, 54, 12) + box('#cfeeff', -26, -142, 22, 22, 4) + box('#cfeeff', 4, -142, 22, 22, 4)


# ---- Fair, sky and small things

def kites(c):
    return ''.join(line('#fff6e4', 2.5, f'M{x} {y + 26} Q{x - 30} {y + 90} {x - 10} 0') + group(path(colour, 'M0 -30 L20 0 L0 32 L-20 0Z') + path('#ffffff', 'M0 -30 L20 0 H0Z', ' opacity=".4"'), x, y, 1, 14) for x, y, colour in ((-60, -200, '#f28a8a'), (40, -240, '#ffd35c'), (110, -170, '#8fc6e6')))


def scarecrow(c):
    return (line(tint(c, '#8a5f44', 0.7), 8, 'M0 4 V-96 M-46 -74 H34 L52 -104') + path('#c9604a', 'M-24 -84 H24 L18 -34 H-18Z') + circle('#ffe0a0', 0, -102, 17) + path('#d9a03a', 'M-30 -108 H30 L12 -114 L6 -134 H-8 L-14 -114Z')
            + circle('#2b1836', -6, -102, 2.5) + circle('#2b1836', 6, -102, 2.5) + line('#2b1836', 2.5, 'M-6 -94 Q0 -90 6 -94'))


def hay_cart(c):
    wood = tint(c, '#8a5f44', 0.7)
    return path('#f0c04a', 'M-64 -40 Q-50 -100 0 -98 Q52 -100 66 -40Z') + path('#d99a2e', 'M10 -40 Q40 -60 44 -88 Q62 -66 66 -40Z') + box(wood, -70, -44, 140, 20, 4) + ''.join(circle(wood, x, -12, 17) + circle(light(wood), x, -12, 8) for x in (-38, 38))


def spoon(c):
    metal = mix(c, '#e8eef6', 0.6)
    return group(line(metal, 12, 'M0 10 V-80') + oval(metal, 0, -108, 26, 36) + oval(shade(metal, 0.12), 4, -104, 16, 25), 0, 0, 1, 20) + path(c, 'M-30 8 Q0 -18 34 8Z')


def rock(c):
    return path(c, 'M-50 4 L-40 -30 L-8 -46 L34 -34 L52 4Z') + path(shade(c), 'M-8 -46 L34 -34 L52 4 H10Z')


def shells(c):
    return group(path('#ffd3c0', 'M0 2 Q-26 -6 -22 -24 Q0 -36 22 -24 Q26 -6 0 2Z') + line('#e8a890', 3, 'M0 0 V-28 M0 0 L-13 -24 M0 0 L13 -24'), -30) + group(circle('#fff1dc', 0, -9, 10) + circle('#e8c8a0', 0, -9, 5), 26)


def letter_box(c):
    """As pale as its surroundings: bright red on a small plate is a sign of the display."""
    red = tint(c, '#d9604a', 0.5)
    return (line(tint(c, '#8a6a50', 0.5), 9, 'M0 4 V-44') + path(red, 'M-30 -40 V-62 Q-30 -80 -12 -80 H14 Q32 -80 32 -62 V-40Z')
            + path(shade(red), 'M-4 -40 V-62 Q-4 -80 14 -80 Q32 -80 32 -62 V-40Z') + box(shade(red, 0.35), -25, -64, 16, 5, 2))


def clay_jar(c):
    clay = tint(c, '#c9704a', 0.6)
    return path(clay, 'M-12 -70 H12 V-58 Q40 -40 26 4 H-26 Q-40 -40 -12 -58Z') + path(shade(clay), 'M4 -58 H12 Q40 -40 26 4 H8 Q24 -30 4 -58Z') + box(light(clay), -17, -76, 34, 9, 4)


def net(c):
    rope = mix(c, '#f2e0b8', 0.6)
    return line(tint(c, '#8a6a50', 0.6), 8, 'M-70 4 V-90 M70 4 V-90') + line(rope, 3, 'M-70 -86 Q0 -50 70 -86 M-70 -60 Q0 -24 70 -60 M-70 -36 Q0 0 70 -36 M-50 -78 V-22 M-24 -66 V-8 M0 -64 V-4 M24 -66 V-8 M50 -78 V-22') + circle('#e5533f', -24, -38, 7) + circle('#ffb92e', 24, -38, 7)


def caravan(c):
    one = path(c, 'M-24 2 L-18 -26 Q-20 -40 -6 -36 Q0 -54 8 -36 Q20 -38 20 -26 L26 -46 Q36 -54 40 -44 L30 -40 L24 -10 L22 2 H16 L12 -14 H-10 L-16 2Z')
    return ''.join(group(one, x, 0) for x in (-90, -20, 50))


def wheel(c):
    frame = tint(c, '#8a5fb0', 0.4)
    spokes = ''.join(group(line(frame, 4, 'M0 0 V-120') + box(mix(c, colour, 0.6), -13, -132, 26, 22, 6), 0, -150, 1, turn) for turn, colour in zip(range(0, 360, 45), ('#f28a8a', '#ffd35c', '#8fc6e6', '#a0e08a') * 2))
    return line(frame, 10, 'M-60 4 L0 -150 L60 4') + f'<circle cx="0" cy="-150" r="116" fill="none" stroke="{frame}" stroke-width="8"/>' + spokes


def tent(c, colour='#e5533f'):
    a, b = mix(c, colour, 0.65), mix(c, '#fff1dc', 0.75)
    return (box(b, -74, -70, 148, 74) + ''.join(box(a, x, -70, 21, 74) for x in (-74, -32, 11, 53)) + path(a, 'M-92 -66 Q-40 -90 0 -152 Q40 -90 92 -66Z') + path(b, 'M-34 -66 Q-10 -100 0 -152 Q10 -100 34 -66Z')
            + line(a, 4, 'M0 -150 V-180') + path('#ffd35c', 'M0 -180 L28 -170 L0 -160Z') + path(tint(c, '#3a2450', 0.6), 'M-18 4 V-40 L0 -56 L18 -40 V4Z'))


def flags(c):
    return line('#fff6e4', 3, 'M-160 -130 Q0 -80 160 -130') + ''.join(path(colour, f'M{x - 14} {y} h28 l-14 30Z') for x, y, colour in zip(range(-135, 160, 45), (-121, -112, -107, -105, -107, -112, -121), ('#e5533f', '#ffd35c', '#8fc6e6', '#8ecf5a') * 2))


def balcony(c):
    return box(c, -120, -12, 240, 26, 8) + path(shade(c), 'M-90 14 H90 L40 60 H-40Z') + ''.join(line(light(c), 8, f'M{x} -12 V-46') for x in range(-108, 110, 36)) + box(light(c), -118, -54, 236, 12, 5)


def ember_bowl(c):
    dark = tint(c, '#4a3450', 0.7)
    return circle('#ff9f4a', 0, -76, 40, ' opacity=".3"') + path('#ff9f4a', 'M-22 -58 Q-20 -100 0 -116 Q4 -92 22 -88 Q26 -70 20 -58Z') + path('#ffe08a', 'M-10 -58 Q-8 -82 4 -92 Q6 -74 12 -58Z') + path(dark, 'M-34 -60 H34 Q28 -34 8 -32 L14 4 H-14 L-8 -32 Q-28 -34 -34 -60Z')


def puddle(c):
    return oval(mix(c, '#9fd0f0', 0.7), 0, 0, 70, 11) + oval('#ffffff', -16, -3, 24, 3, ' opacity=".6"')


def carousel(c):
    red, white, gold = mix(c, '#e5533f', 0.75), mix(c, '#fff6e4', 0.85), mix(c, '#ffc53a', 0.8)
    horses = ''.join(line(gold, 5, f'M{x} -10 V-118') + path(colour, f'M{x - 24} {y} Q{x - 26} {y - 20} {x - 4} {y - 18} L{x + 10} {y - 36} Q{x + 26} {y - 38} {x + 28} {y - 24} L{x + 16} {y - 20} L{x + 18} {y} L{x + 24} {y + 18} H{x + 16} L{x + 8} {y + 4} H{x - 12} L{x - 22} {y + 18} H{x - 30}Z')
                     for x, y, colour in ((-62, -40, '#ffffff'), (4, -56, '#ffd8a0'), (68, -38, '#ffffff')))
    return (oval(shade(red), 0, 0, 122, 20) + box(gold, -118, -14, 236, 14, 6) + box(mix(c, '#8a5fb0', 0.5), -18, -120, 36, 112) + horses + path(red, 'M-132 -112 Q-60 -132 0 -190 Q60 -132 132 -112Z')
            + path(white, 'M-84 -118 Q-36 -140 0 -190 Q-10 -140 -30 -112Z M84 -118 Q36 -140 0 -190 Q10 -140 30 -112Z') + path(gold, 'M-132 -112 H132 L118 -94 L102 -112 L84 -94 L66 -112 L48 -94 L30 -112 L12 -94 L-6 -112 L-24 -94 L-42 -112 L-60 -94 L-78 -112 L-96 -94 L-114 -112Z')
            + line(red, 4, 'M0 -188 V-214') + path(gold, 'M0 -216 L28 -206 L0 -196Z'))


def balloon(c):
    red, white = mix(c, '#e5533f', 0.75), mix(c, '#fff6e4', 0.85)
    return (line(tint(c, '#8a5f44', 0.7), 3, 'M-44 -176 L-18 -118 M44 -176 L18 -118') + circle(red, 0, -240, 84) + path(red, 'M-78 -210 L-24 -140 H24 L78 -210Z') + path(white, 'M-22 -321 Q-66 -240 -16 -142 H16 Q66 -240 22 -321 Q0 -328 -22 -321Z')
            + path(red, 'M-8 -324 Q-26 -240 -6 -142 H6 Q26 -240 8 -324Z') + circle('#ffffff', -40, -276, 14, ' opacity=".5"') + box(tint(c, '#b9783f', 0.8), -22, -118, 44, 32, 7) + box(tint(c, '#8a5236', 0.8), -24, -120, 48, 9, 4))


def helter_skelter(c):
    red, white, gold = mix(c, '#e5533f', 0.75), mix(c, '#fff6e4', 0.85), mix(c, '#ffc53a', 0.8)
    return (path(white, 'M-44 4 L-28 -190 H28 L44 4Z') + path(red, 'M-42 -22 L40 -50 L38 -78 L-40 -50Z M-38 -84 L35 -112 L33 -140 L-35 -112Z M-33 -146 L30 -172 L28 -190 H0Z') + path(red, 'M-40 -186 L0 -250 L40 -186Z') + path(white, 'M-14 -186 L0 -250 L14 -186Z')
            + line(gold, 14, 'M30 -150 Q70 -140 40 -116 Q-76 -96 -46 -66 Q70 -52 62 -26 Q56 -2 104 0') + line(red, 4, 'M0 -248 V-276') + path(gold, 'M0 -278 L28 -268 L0 -258Z') + path(tint(c, '#3a2450', 0.6), 'M-14 4 V-26 Q0 -42 14 -26 V4Z'))


def high_striker(c):
    return (box(tint(c, '#8a5236', 0.8), -36, -10, 72, 14, 4) + box(mix(c, '#fff6e4', 0.85), -10, -196, 20, 190, 5) + ''.join(box(colour, -10, y, 20, 26) for y, colour in ((-190, '#e5533f'), (-138, '#ffc53a'), (-86, '#8ecf5a'), (-34, '#8fc6e6')))
            + circle('#ffc53a', 0, -210, 20) + circle('#fff0a0', -6, -216, 6) + group(line(tint(c, '#8a5f44', 0.8), 7, 'M0 0 V-56') + box('#e5533f', -20, -74, 40, 24, 6), 58, 0, 1, 24))


def popcorn_cart(c):
    red, white = mix(c, '#e5533f', 0.75), mix(c, '#fff6e4', 0.9)
    return (circle(tint(c, '#8a5236', 0.8), -34, -14, 18) + circle(tint(c, '#8a5236', 0.8), 34, -14, 18) + box(red, -56, -62, 112, 46, 6) + box('#fff3b8', -46, -112, 92, 52, 4) + ''.join(circle('#fffaf0', x, y, 9) for x, y in ((-34, -68), (-18, -74), (0, -68), (16, -76), (34, -68), (-8, -86), (20, -90)))
            + ''.join(box(red if i % 2 else white, -62 + i * 18, -134, 18, 26, 4) for i in range(7)) + box('#ffc53a', -40, -48, 80, 14, 4))


def bandstand(c):
    red, white, gold = mix(c, '#c9506a', 0.75), mix(c, '#fff6e4', 0.85), mix(c, '#ffc53a', 0.8)
    return (box(tint(c, '#8a5f44', 0.7), -110, -26, 220, 30, 6) + ''.join(box(white, x, -120, 9, 96) for x in (-98, -34, 26, 90)) + path(red, 'M-126 -114 Q-50 -150 0 -184 Q50 -150 126 -114Z') + path(gold, 'M-126 -116 H126 V-106 H-126Z')
            + ''.join(circle('#ffe9a0', x, -96, 9) for x in range(-90, 100, 30)) + path(gold, 'M-58 -28 V-64 H-50 V-40 Q-40 -30 -30 -40 L-22 -60 L-6 -66 L-16 -36 Q-34 -18 -58 -28Z') + oval('#e5533f', 50, -48, 24, 22) + oval('#fff6e4', 50, -60, 22, 8))


def firework(colour):
    ray = line(colour, 6, 'M0 -26 V-64') + circle(colour, 0, -80, 5) + line(light(colour, 0.6), 4, 'M0 -12 V-20')
    return ''.join(group(ray, 0, 0, 1, turn) for turn in range(0, 360, 30)) + circle('#fffaf0', 0, 0, 6)


def fireworks(c):
    return ''.join(group(firework(colour), x, y, size) for x, y, size, colour in ((-150, -330, 0.8, '#ffd35c'), (10, -420, 1, '#ff9fb0'), (170, -300, 0.7, '#8fe0ff')))


def bunting(c):
    colours = ('#e5533f', '#ffd35c', '#8fc6e6', '#8ecf5a')
    return (line(tint(c, '#8a5f44', 0.8), 7, 'M-100 4 V-112 M100 4 V-112') + line('#fff6e4', 3, 'M-100 -108 Q0 -60 100 -108')
            + ''.join(path(colours[i % 4], f'M{x - 11} {y} h22 l-11 24Z') for i, (x, y) in enumerate(zip(range(-78, 90, 26), (-99, -91, -86, -84, -86, -91, -99)))))


def ducks(c):
    one = path('#ffd23f', 'M-20 0 Q-26 -16 -12 -14 Q-4 -14 -2 -20 Q-6 -38 10 -38 Q24 -36 20 -20 Q26 -2 8 0Z') + path('#f2813a', 'M20 -30 L32 -27 L20 -23Z') + circle('#2b1836', 12, -29, 2.5)
    return oval(mix(c, '#fff6e4', 0.6), 0, 0, 104, 30) + oval('#8fd3f0', 0, -2, 92, 23) + line('#d8f4ff', 4, 'M-60 4 h30 M20 8 h34') + ''.join(group(one, x, y) for x, y in ((-46, -2), (8, -8), (50, 2)))


# ---- Frost Peak

def igloo(c):
    snow = mix(c, '#ffffff', 0.6)
    return (path(snow, 'M-90 4 Q-88 -92 0 -94 Q88 -92 90 4Z') + path(shade(snow, 0.08), 'M40 -84 Q90 -62 90 4 H52 Q70 -40 40 -84Z') + line(shade(snow, 0.14), 4, 'M-84 -30 Q0 -44 84 -30 M-66 -62 Q0 -74 66 -62 M-44 -36 V0 M-20 -70 V-40 M26 -70 V-40 M52 -36 V0 M0 -93 V-72')
            + path(shade(snow, 0.05), 'M-32 4 Q-34 -52 0 -54 Q34 -52 32 4Z') + path('#3f4a86', 'M-20 4 Q-20 -38 0 -40 Q20 -38 20 4Z') + circle('#ffe08a', 0, -12, 7))


def slalom(c):
    gate = lambda x, y, colour: line('#ffffff', 5, f'M{x} {y} V{y - 62} M{x + 46} {y} V{y - 62}') + path(colour, f'M{x} {y - 62} H{x + 46} V{y - 34} H{x}Z')
    return line(shade(c, 0.06), 7, 'M-90 -112 Q40 -96 -20 -56 Q-80 -20 40 6') + gate(-70, -60, '#e5533f') + gate(-6, -26, '#3f86ee') + gate(-62, 6, '#e5533f')


def cocoa_hut(c):
    wood, snow = tint(c, '#a8643c', 0.85), mix(c, '#ffffff', 0.85)
    return (box(wood, -66, -84, 132, 88, 4) + line(shade(wood), 3, 'M-66 -58 H66 M-66 -30 H66') + box('#ffe08a', -44, -66, 56, 36, 3) + path(snow, 'M-88 -78 L0 -140 L88 -78 Q76 -64 62 -78 Q48 -62 32 -78 Q14 -62 0 -78 Q-18 -62 -34 -78 Q-50 -64 -62 -78 Q-78 -66 -88 -78Z')
            + box('#e5533f', 26, -56, 26, 60, 3) + path('#fff6e4', 'M-26 -158 H18 Q18 -128 -4 -126 Q-26 -128 -26 -158Z') + line('#fff6e4', 5, 'M18 -152 Q32 -148 16 -138') + line('#ffffff', 5, 'M-14 -166 q-8 -12 0 -22 M4 -166 q-8 -12 0 -22'))


def penguins(c):
    one = path('#3f4590', 'M-20 2 Q-26 -56 0 -62 Q26 -56 20 2Z') + path('#f8fbff', 'M-12 2 Q-16 -40 0 -42 Q16 -40 12 2Z') + path('#f0aa4a', 'M-6 -44 H8 L1 -34Z M-16 2 h14 v5 h-14Z M4 2 h14 v5 h-14Z') + circle('#ffffff', -7, -50, 4) + circle('#ffffff', 9, -50, 4) + circle('#2b1836', -6, -50, 2) + circle('#2b1836', 10, -50, 2)
    return group(one, -50) + group(one + path('#e5533f', 'M-19 -36 Q0 -28 20 -36 V-28 Q0 -20 -19 -28Z'), 2, 4, 1.2) + group(one, 54, 0, 0.8)


def ice_slide(c):
    ice = mix(c, '#bfeaff', 0.8)
    return (path(shade(ice, 0.08), 'M-96 4 V-150 H-50 V4Z') + path(mix(c, '#ffffff', 0.7), 'M-104 -150 L-73 -196 L-42 -150Z') + path(ice, 'M-54 -146 Q10 -128 20 -70 Q30 -22 118 -12 V4 H-20 Q-10 -80 -54 -110Z') + line('#ffffff', 6, 'M-50 -140 Q16 -122 28 -66 Q40 -20 116 -12')
            + line('#e5533f', 4, 'M-73 -194 V-222') + path('#e5533f', 'M-73 -224 L-44 -214 L-73 -204Z') + line(shade(ice, 0.2), 4, 'M-90 -20 H-56 M-90 -46 H-56 M-90 -72 H-56 M-90 -98 H-56'))


def ski_lift(c):
    steel = tint(c, '#5a62a8', 0.6)
    chair = lambda x, y: line(steel, 4, f'M{x} {y} V{y + 44}') + box('#e5533f', x - 22, y + 44, 44, 12, 5) + line('#e5533f', 5, f'M{x - 20} {y + 48} V{y + 24}')
    return line(steel, 10, 'M0 4 V-176 M-30 -170 H30') + line(steel, 4, 'M-190 -120 L-30 -170 L30 -170 L190 -220') + chair(-110, -145) + chair(110, -195)


def ice_castle(c):
    return palace(c) + ''.join(path('#e5533f', f'M{x} {-h - 86} l26 10 l-26 10Z') + line('#6f7fc0', 4, f'M{x} {-h - 60} V{-h - 88}') for x, h in ((-36, 130), (0, 180), (38, 120)))
