"""Draws the maps of the six events in which a course leads from battle to battle.

`art/draw art/sprites/event_maps.py` writes the sprites in `events/maps`. Each map has its own
ground, a way from stop to stop, two kinds of stops with their pads, a stand for the small
champions, and a stage for the big one.

All maps share one course. It runs under the places of Prefabs/Events/Maps/BattlePage. It keeps out
of the 180 at each side, because tablets show these sides again beside the map. There they are
mirrored, and without the things that stand on the ground.
"""
import grounds
from scenery import *

luck.seed(7)

# The corners of the course from the first stop to the last, and those of the branch for the event's
# pass, which leaves the course at its third corner.
COURSE = [(260, 1970), (820, 1870), (530, 1760), (204, 1540), (530, 1396), (204, 1190), (520, 1040),
          (204, 800), (540, 680)]
PASS_COURSE = [(800, 1680), (880, 1560), (876, 1250), (876, 1040)]
# The area of the pass at the right edge of the map, in three layers. The widest comes first.
PASS_SIDE = ('1090 690  860 700  740 830  710 1100  730 1330  750 1600  860 1740  1090 1760',
             '1090 740  880 750  776 860  752 1100  772 1330  792 1580  880 1690  1090 1710',
             '1090 800  900 810  816 890  796 1100  816 1330  834 1560  900 1640  1090 1660')
# Where there is room for scenery beside the course: x, y and the size of the thing. Nothing stands
# between the two ways, so that the eye can follow each of them.
CLEARINGS = ((50, 1350, 90), (70, 1700, 150), (990, 1900, 190), (70, 2040, 130), (790, 2040, 110),
             (60, 930, 80), (930, 620, 90))
NIGHT = '#14284B'


scene('events/maps/pass_side', 1080, 1100,
      moved([flat(side, 'fang-', .17) for side in PASS_SIDE], lambda p: p - 680j))


# ---------------------------------------------------------------- the way from stop to stop

# A way is drawn by a function that gets its corners and two ramps, `one` and `other`.

def stretches(corners):
    """Returns the straight parts of a way as (start, end, ahead).

    `ahead` points from the start to the end, and has the length 1.
    """
    found = []
    for corner, next_corner in zip(corners, corners[1:]):
        start = complex(*corner)
        end = complex(*next_corner)
        found.append((start, end, (end - start) / abs(end - start)))
    return found


def laid(corners, gap, piece):
    """Draws pieces of a way, about `gap` apart.

    `piece(at, ahead, i)` returns the parts of piece number i, which lies at the point `at`. `ahead`
    points to the next piece, and has the length 1.
    """
    parts = []
    for start, end, ahead in stretches(corners):
        count = round(abs(end - start) / gap)
        parts += [piece(start + (end - start) * (i + .5) / count, ahead, i) for i in range(count)]
    return parts


def strip(corners, width, name, opacity=1, lower=0):
    """Draws a straight strip along each part of a way. It can lie a little lower than the way."""
    return [flat(band([start + lower * 1j, end + lower * 1j], width), name, opacity)
            for start, end, _ in stretches(corners)]


def tile(at, ahead, length, width):
    """Returns the corners of a tile that lies across a way."""
    along = ahead * length / 2
    across = ahead * 1j * width / 2
    return [[at - along - across, at + along - across, at + along + across, at - along + across]]


def floats(corners, one, other):
    """Draws a rope with floats on the water."""
    def buoyed(at, ahead, i):
        name = (one, other)[i % 2]
        return [flat(oval(at.real, at.imag + 5, 26, 20, 8), 'ink', .6),
                flat(oval(at.real, at.imag + 3, 22, 16, 8), name + '-'),
                flat(oval(at.real, at.imag - 3, 22, 13, 8), name + '+')]
    return [strip(corners, 16, 'ink', .5), strip(corners, 9, 'canvas'),
            laid(corners, 54, buoyed)]


def runner(corners, one, other):
    """Draws a strip of cloth with arrows, which point to the next stop."""
    def arrow(at, ahead, i):
        side = ahead * 1j * 11
        return flat([at - side - ahead * 6, at + ahead * 5, at + side - ahead * 6,
                     at + side + ahead * 4, at + ahead * 15, at - side + ahead * 4], one)
    return [strip(corners, 42, 'ink', .28, lower=6), strip(corners, 40, one + '-'),
            strip(corners, 28, other), laid(corners, 42, arrow)]


def track(corners, one, other):
    """Draws the rails and sleepers of a mine railway, on a bed of white salt."""
    def sleeper(at, ahead, i):
        return [flat(tile(at + 3j, ahead, 14, 50), one + '--'), flat(tile(at, ahead, 13, 50), one)]

    rails = []
    for start, end, ahead in stretches(corners):
        for rail in (-ahead * 12j, ahead * 12j):        # on the left and on the right
            rails += [flat(band([start + rail + 2j, end + rail + 2j], 11), 'ink'),
                      flat(band([start + rail, end + rail], 6), other)]
    return [strip(corners, 74, 'ink', .5, lower=4), strip(corners, 64, 'canvas+'),
            laid(corners, 34, sleeper), rails]


def stepping_stones(corners, one, other):
    """Draws flat stones. After each three of them comes a light."""
    def stone(at, ahead, i):
        if i % 4 == 3:
            return [flat(oval(at.real, at.imag, 22, 15, 8), other, .22),
                    flat(kite(at.real, at.imag - 2, 10), other + '+')]
        return [flat(oval(at.real, at.imag + 5, 31, 22, 7), 'ink', .6),
                flat(oval(at.real, at.imag + 4, 27, 18, 7), one + '-'),
                flat(oval(at.real, at.imag - 3, 27, 15, 7), one + '+')]
    return laid(corners, 52, stone)


def paved(corners, one, other, gap='ink'):
    """Draws a way of slabs, in two ramps by turns. `gap` is the colour between them."""
    def slab(at, ahead, i):
        name = (one, other)[i % 2]
        return [flat(tile(at + 3j, ahead, 36, 46), name + '-'),
                flat(tile(at - 1j, ahead, 36, 44), name + '+')]
    return [strip(corners, 66, 'ink', .45, lower=5), strip(corners, 56, gap),
            laid(corners, 42, slab)]


# ---------------------------------------------------------------- stops

def pad(name, one, other, water):
    """Writes the ring of floats, planks or stones around a stop, in two ramps by turns.

    `water` is the ramp of what lies inside the ring. The same pad is also written in a wide form.
    """
    outer = oval(130, 56, 118, 46)[0]
    inner = oval(130, 53, 86, 29)[0]
    # The front half of the outer edge is lowered by the thickness of the ring.
    silhouette = [corner + 17j if corner.imag > 56 else corner for corner in outer]

    front = []
    top = []
    for (a, b), (c, d), dye in zip(edges(outer), edges(inner), (one, other) * 6):
        if min(a.imag, b.imag) > 56:
            step = '--' if a.real > 140 else '-'
            front.append(flat([a, b, b + 17j, a + 17j], dye + step))
        light = '+' if a.imag < 56 else ''
        top.append(flat([a, b, d, c], dye + light))

    parts = [flat(oval(130, 92, 127, 44), 'ink', .24),
             fold([silhouette], one, depth=0),
             front,
             top,
             line([silhouette], 'ink', 6, closed=True),
             fold([inner], water, depth=0, outline=4),
             flat(oval(130, 57, 62, 17), water + '+', .45)]
    wide_parts = moved(parts, lambda p: complex(p.real * 2, p.imag * 1.5))
    scene(f'events/maps/{name}', 260, 140, parts)
    scene(f'events/maps/{name}_wide', 520, 210, wide_parts)


pad('pad_current', 'spark', 'spark', 'canvas')
pad('pad_pass', 'fang', 'canvas', 'canvas')
pad('pad_pass_passive', 'fang', 'slate', 'iron')
pad('moon/pad', 'slate', 'sky', 'lagoon')
pad('mothership/pad', 'canvas', 'sky', 'sky')
pad('deep_mine/pad', 'wood', 'canvas', 'iron')
pad('zombie/pad', 'slate', 'leaf', 'lagoon')
pad('volcano/pad', 'canvas', 'ember', 'iron')
pad('bandits/pad', 'canvas', 'rose', 'fang')

# A kite on a peg marks a stop that the player has won.
KITE_STRING = '64 156  54 126  72 104  64 84'
scene('events/maps/won', 128, 170,
      line(KITE_STRING, 'ink', 9), line(KITE_STRING, 'canvas', 3),
      turn(fold(kite(66, 48, 42), 'ember', '66 6  66 90', '36 42  96 42'), 10, 66, 48),
      fold(plate(48, 144, 32, 18, 5), 'wood', outline=5))


def sky(*colours):
    """Draws the sky of a map, down to its horizon at y = 520."""
    return wash(plate(0, 0, 1080, 524), 0, 520, *colours)


def rows():
    """Returns the heights at which the rows of a ground begin. Near rows are higher."""
    heights = [520]
    height = 42
    while heights[-1] < 2400:
        heights.append(heights[-1] + height)
        height *= 1.13
    return heights


def slabs(light, dark, seam):
    """Draws a ground of crooked slabs, from the horizon to the lower edge.

    They become darker towards the viewer, from `light` to `dark`. The seams are faint, because the
    way lies on this ground.
    """
    corners = [corners_of_slabs(i, y) for i, y in enumerate(rows())]
    pieces = []
    for i, (upper, lower) in enumerate(zip(corners, corners[1:])):
        tone = mix(light, dark, i / len(corners))
        for slab in zip(upper, upper[1:], lower[1:], lower):
            upper_left, upper_right, _, _ = slab
            is_on_map = upper_right.real >= 0 and upper_left.real <= 1080
            if is_on_map:
                pieces += crooked_slab(slab, tone)
    return [wash(plate(0, 520, 1080, 1880), 520, 2400, mix(light, seam, .25), mix(dark, seam, .4)),
            grounds.patchwork(pieces)]


def corners_of_slabs(i, y):
    """Returns the upper corners of the slabs in row number i, from left to right."""
    width = 84 + 13 * i
    shift = width / 2 if i % 2 else 0
    corners = []
    for column in range(-8, 9):
        x = 540 + width * column + shift + luck.uniform(-.16, .16) * width
        drop = luck.uniform(-.12, .12) * width if i > 0 else 0      # the horizon is level
        corners.append(complex(x, y + drop))
    return corners


def crooked_slab(corners, tone):
    """Returns a slab and its bright upper edge, for `patchwork`. Its own tone differs a little."""
    # It is smaller than its place, so that a seam remains.
    middle = sum(corners) / 4
    slab = [middle + (corner - middle) * .965 for corner in corners]
    edge = [slab[0], slab[1], slab[1] + 5j, slab[0] + 5j]
    own_tone = mix(tone, luck.choice(('#FFFFFF', '#10222D', tone)), .03)
    return [([(point.real, point.imag) for point in slab], own_tone),
            ([(point.real, point.imag) for point in edge], mix(tone, '#FFFFFF', .08))]


def waves(light, dark, crest, rise=1):
    """Draws rows of folded waves or dunes, from the horizon to the lower edge.

    They become darker towards the viewer, from `light` to `dark`. `crest` is the colour of the
    light on them.
    """
    parts = [flat(plate(0, 520, 1080, 60), light)]
    heights = rows()
    for i, y in enumerate(heights):
        tone = mix(light, dark, i / len(heights))
        troughs = troughs_of_waves(46 + 9 * i)
        parts += row_of_waves(y, troughs, (8 + 2.4 * i) * rise, tone, crest)
    return parts


def troughs_of_waves(half_width):
    """Returns the x of the troughs between waves of this size, from side to side of the map."""
    start = -luck.uniform(0, 2 * half_width)
    troughs = [start + 2 * half_width * i + luck.uniform(-.2, .2) * half_width for i in range(24)]
    return [x for x in troughs if x < 1080 + 3 * half_width]


def row_of_waves(y, troughs, height, tone, crest):
    """Draws a row of waves, and what lies below it. Each wave has a lit and a shaded side."""
    outline = []
    lit = []
    shaded = []
    for left, right in zip(troughs, troughs[1:]):
        top = complex(left + (right - left) * .42, y - height)
        outline += [complex(left, y), top]
        lit.append([complex(left, y), top, top + (right - left) * .14 + height * .9j])
        shaded.append([top, complex(right, y), top + height * 2.6j])
    outline += [complex(troughs[-1], y), complex(troughs[-1], 2410), complex(troughs[0], 2410)]
    return [flat(outline, tone), flat(shaded, mix(tone, '#10222D', .1)),
            flat(lit, mix(tone, crest, .34))]


def lit_way(name):
    """Draws the light that lies around the stops, and the shade at both sides of the ground."""
    return [[glow(x, y - 10, 270, name, .2) for x, y in COURSE[:-1]],
            [glow(x, y, 330, 'ink', .3) for x in (0, 1080) for y in range(900, 2400, 260)]]


def strewn(haze, thing, clearings=CLEARINGS):
    """Draws a thing with its shadow in every clearing.

    `thing(i)` returns the parts for the clearing number i, drawn in a square of 128.
    """
    parts = []
    for i, (x, y, size) in enumerate(clearings):
        parts += [flat(oval(x, y + size * .44, size * .56, size * .13), 'ink', .32),
                  far(haze, .2, place(thing(i), x, y, size * .8), pen=4)]
    return parts


def posts(colours, top=50):
    """Draws the two posts of a stage, each on its stone."""
    return [[fold(plate(x - 14, top, 28, 370 - top, 4), colours, 'shade: right', depth=0),
             fold(plate(x - 24, 352, 48, 26, 8), 'slate', outline=5)]
            for x in (50, 410)]


def upper_sky(colours):
    """Returns the colours of the sky down to a height of 250, where it becomes see-through.

    The game lays it over the upper edge of the map, behind the title.
    """
    found = []
    for y in range(0, 250, 35):
        # The colours lie at equal distances between the upper edge and the horizon, y = 520.
        place_in_list = y / 520 * (len(colours) - 1)
        above = int(place_in_list)
        found.append(mix(colours[above], colours[above + 1], place_in_list - above))

    lowest = found.pop()
    return [*found, (lowest, 0)]


def event_map(key, ground, things, air, way, stops, colours, stand, rail, stage,
              floor_colours='wood'):
    """Writes all sprites of an event's map.

    `ground` is the scenery that tablets repeat at the sides, and `things` stand on it only once.
    `air` are the colours of the sky from top to bottom. `way` is a function that draws a way, with
    the two ramps for it. `stops` are two functions, so that neighbours look different: `stop(trim,
    foot)` returns the parts of a stop in two ramps. These are the map's own `colours`, or those of
    the pass. `stand`, `rail` and `stage` are lists of parts. The stage stands on a floor in
    `floor_colours`.
    """
    def draw(name, *rest):
        scene(f'events/maps/{key}/{name}', *rest)

    stop, other_stop = stops
    draw_way, *ramps = way
    ways = [draw_way([COURSE[2]] + PASS_COURSE, 'fang', 'canvas'), draw_way(COURSE, *ramps)]

    draw('ground', 1080, 2400, ground, things)
    draw('bare', 1080, 2400, ground)
    # What is seen behind the event's dialogs: the same place in the dusk.
    draw('behind', 1080, 1920, far(mix(air[0], 'ink', .4), .42, ground),
         wash(plate(0, 0, 1080, 1920), 0, 1920, ('ink', 0), ('ink', .5)))
    draw('air', 16, 64, wash(plate(0, 0, 16, 64), 42, 64, *upper_sky(air)))
    draw('course', 720, 1360, moved(ways, lambda point: point - 180 - 660j))
    draw('stop', 128, 170, stop(*colours))
    draw('other_stop', 128, 170, other_stop(*colours))
    draw('pass_stop', 128, 170, stop('fang', 'spark'))
    draw('stand', 300, 260, stand)
    draw('rail', 300, 90, rail)
    draw('stage', 460, 450, floor_of_stage(floor_colours, stripe=colours[1]), stage)
    # The event's place on the map of the bay.
    draw('place', 320, 320,
         flat(oval(160, 270, 150, 42), 'sky--', .3),
         fold(oval(160, 262, 132, 36, 10), floor_colours, depth=.3, outline=5),
         place(sprite(f'events/{key}'), 160, 168, 200),
         [place(stop(*colours), x, 236, 84) for x in (58, 262)])


def floor_of_stage(colours, stripe):
    """Draws the floor of a stage: its front with a stripe, and its upper side."""
    return [
        fold('14 376  446 376  410 440  50 440', colours,
             f'{stripe}: 0 392  460 392  460 410  0 410', 'shade: right', depth=0),
        fold('56 346  404 346  452 384  8 384', colours, depth=0, top='light')]


# ---------------------------------------------------------------- Moonlit Regatta

SKERRY = '0 60  18 26  40 30  58 0  88 14  100 40  128 60  70 72'


def skerry(x, y, size, is_flipped):
    """Draws a rock in the sea."""
    rock = flip(SKERRY) if is_flipped else SKERRY
    return [flat(oval(x, y + size * .2, size * .62, size * .15), 'frost', .2),
            far(NIGHT, .2, fold(place(rock, x, y, size), 'iron', depth=1))]


def dinghy(x, y, size, name):
    """Draws a sailing boat. Its large sail has the ramp `name`."""
    boat = [flat('58 6  58 82  16 82', 'canvas'),
            flat('68 18  114 82  68 82', name), flat('68 18  80 82  68 82', name + '-'),
            flat('6 90  122 90  100 120  28 120', 'slate+'),
            flat('64 90  122 90  100 120  64 120', 'slate')]
    return [flat(oval(x, y + size * .48, size * .7, size * .12), 'frost', .22),
            far('sky-', .2, place(boat, x, y, size))]


def racing_boat(trim, foot):
    """Draws another stop of the regatta: a boat with two sails."""
    return [fold(plate(58, 10, 10, 116, 2), 'wood', depth=0, outline=5),
            fold('54 18  54 114  8 114', 'canvas', f'{trim}: bottom', outline=5),
            fold('72 26  120 114  72 114', trim, outline=5),
            fold('6 120  122 120  102 154  28 154', foot, 'canvas: top', depth=.3)]


def glitter(y):
    """Draws a gleam of moonlight on the water, which is wide and bright near the horizon."""
    distance = y - 520
    width = (250 - distance * .12) * luck.uniform(.45, 1)
    gleam = oval(540 + luck.uniform(-50, 50), y, width, 5 + distance / 130, 6)
    return flat(gleam, 'frost+', max(.05, .55 - distance / 1250))


def finish_banner(start, end):
    """Draws the chequered banner over the finish, which curves upwards between two points."""
    parts = []
    for a, b in edges(sagging(start, end, -34, 6))[:-1]:      # the last edge closes the loop
        middle = (a + b) / 2
        parts += [fold([[a, b, b + 56j, a + 56j]], 'white', depth=0, outline=5),
                  flat([[a, middle, middle + 28j, a + 28j],
                        [middle + 28j, b + 28j, b + 56j, middle + 56j]], 'iron--')]
    return parts


def buoy(trim, foot):
    """Draws a stop of the regatta: a buoy with a lamp."""
    return [flat(ngon(64, 42, 42, 8, 22.5), 'spark+', .22),
            fold('46 62  82 62  100 136  28 136', 'canvas', f'{trim}: hoops', 'shade: right',
                 depth=0),
            fold('14 130  114 130  106 154  84 164  44 164  22 154', foot, depth=.5),
            fold(plate(46, 28, 36, 34, 4), 'spark', top='light', outline=5),
            fold('36 30  64 8  92 30', trim, outline=5)]


REGATTA_SKY = '#101B3C', '#1D3566', '#2F62A0', '#6FB4DE'
regatta_ground = [
    sky(*REGATTA_SKY),
    stars(70, 1080, 400),
    # the moon: its glow, its disc, the shade at its right, and its craters
    [flat(ngon(540, 440, radius, 12, 15), 'frost', opacity)
     for radius, opacity in ((440, .08), (346, .16))],
    flat(ngon(540, 440, 262, 12, 15), 'frost+'),
    flat('725 255  793 372  793 530  716 530  740 400', 'frost', .4),
    flat(ngon(326, 400, 22, 6) + ngon(440, 372, 26, 6) + ngon(334, 462, 12, 6)
         + ngon(652, 372, 18, 6), 'frost', .45),
    far('#2F62A0', .68,
        fold(place('cloud', 190, 250, 320), 'white'),
        fold(place(flip('cloud'), 900, 300, 280), 'white')),
    far('#3F78B0', .7,
        land('0 440  110 400  220 470  300 450  380 520', 'iron', 524),
        land('700 520  800 450  880 470  990 400  1080 430', 'iron', 524)),
    # the sea
    waves('#3E90C8', '#17466F', '#BFEBFF'), lit_way('frost'),
    [glitter(y) for y in range(530, 1180, 22)],
    # the shores at both sides of the bay, and the one in front
    far(NIGHT, .3,
        land('-10 380  60 350  130 400  150 480  230 510  290 590', 'iron', 600, .8),
        land('800 600  860 530  930 510  960 450  1090 430', 'iron', 610, .8)),
    far(NIGHT, .3,
        land('-10 2180  140 2140  330 2210  760 2220  930 2130  1090 2160', 'iron', 2410)),
]
regatta_things = [
    far(NIGHT, .16, [house(x, y, width, height, 'slate', roof) for x, y, width, height, roof in
                     ((10, 400, 46, 50, 'rose'), (66, 420, 52, 46, 'sky'), (24, 500, 56, 50, 'sky'),
                      (96, 510, 46, 60, 'rose'), (160, 548, 48, 40, 'ember'),
                      (890, 560, 44, 40, 'rose'))]),
    # the lighthouse: its beam, its tower, its roof, its gallery, and its lamp
    wash('866 378  566 310  566 410', 310, 410, ('spark+', .1), ('spark+', .22), ('spark+', .1)),
    far(NIGHT, .16,
        fold('848 400  884 400  896 560  836 560', 'slate', 'rose: hoops', 'shade: right', depth=0),
        fold('842 362  866 336  890 362', 'rose', 'shade: right', depth=0),
        flat(plate(840, 394, 52, 9), 'iron--')),
    lamp(866, 378, 20),
    # the lights of the houses on the water: x, y and half of the width
    [flat(oval(x, y, width, 4, 6), 'spark', .4)
     for x, y, width in ((50, 616, 30), (120, 624, 22), (60, 636, 18), (866, 626, 34),
                         (856, 646, 20))],
    [skerry(x, y, size, i % 2) for i, (x, y, size) in enumerate(CLEARINGS[1:3])],
    dinghy(250, 600, 52, 'spark'), dinghy(800, 640, 46, 'rose'), dinghy(226, 1350, 76, 'mint'),
]
event_map(
    'moon', regatta_ground, regatta_things, REGATTA_SKY, (floats, 'ember', 'canvas'),
    (buoy, racing_boat), ('ember', 'sky'),
    # a mast with two sails and a pennant
    stand=[fold(band('76 250  76 14', 12), 'wood', outline=5),
           fold('68 30  68 196  6 196', 'canvas', 'sky: bottom'),
           fold('84 22  200 196  84 196', 'canvas', 'sky: bottom'),
           fold('82 6  126 18  82 32', 'ember', outline=4)],
    # a rowing boat
    rail=fold('6 8  70 24  230 24  294 8  250 82  50 82', 'wood',
              'sky: -10 -10  310 -10  310 22  230 42  70 42  -10 22', depth=.4),
    # the finish: two posts with lanterns, and a banner between them
    stage=[posts('wood'),
           [[flat(ngon(x, 34, 34, 8, 22.5), 'spark', .25),
             fold(kite(x, 34, 28), 'spark', outline=5)]
            for x in (50, 410)],
           finish_banner(62 + 62j, 398 + 62j)])

# ---------------------------------------------------------------- Cloud Barge

# The deck of the barge seen from its stern, which lies below the lower edge of the map.
DECK = '330 540  750 540  950 640  1110 690  1110 2410  -30 2410  -30 690  130 640'
# The sky that one sees on the left and on the right of the bow.
BESIDE_BOW = ('-10 535  330 535  330 540  130 640  -30 690',
              '1090 535  750 535  750 540  950 640  1110 690')


def parcel(x, y, size, colours='wood'):
    """Draws a parcel with crossed cords. (x, y) is its upper left corner."""
    near = size * .2
    end = size * .8
    return [fold(plate(x, y, size, size, size / 10), colours, depth=.25, outline=5),
            line(f'{x + near} {y + near}  {x + end} {y + end}', colours + '--', size / 12),
            line(f'{x + end} {y + near}  {x + near} {y + end}', colours + '--', size / 12)]


def parcels(i):
    """Draws a pile of three parcels."""
    return [parcel(0, 60, 66), parcel(62, 60, 66, 'canvas'),
            parcel(30, 0, 62, ('sky', 'wood')[i % 2])]


def balloon(x, y, size, trim):
    return fold(place('| 64 4  100 16  116 50  104 86  76 116', x, y, size), 'canvas',
                f'{trim}: bars', 'shade: right', depth=0, outline=5)


def moored_balloon(x, y, size, trim, foot):
    """Draws a balloon that carries the barge. One rope leads to x = `foot`, another further in."""
    knot = y + size * .4
    inner_foot = foot + (540 - foot) * .4
    return [line(f'{x} {knot}  {foot} 620', 'wood-', 4),
            line(f'{x} {knot}  {inner_foot} 550', 'wood-', 4),
            far('#84D3F5', .1, balloon(x, y, size, trim), pen=6)]


def flying_parcel(trim, foot):
    """Draws a stop of the barge: a parcel that hangs from a balloon."""
    return [line('44 116  64 70  84 116', 'ink', 4), balloon(64, 46, 80, trim),
            parcel(36, 106, 56, foot)]


def windsock(trim, foot):
    """Draws another stop of the barge: a windsock on a mast between parcels."""
    return [fold(plate(28, 12, 10, 140, 2), 'wood', depth=0, outline=5),
            fold('38 14  116 34  116 58  38 70', 'canvas', f'{trim}: bars', depth=0, outline=5),
            parcel(46, 92, 62, foot), parcel(12, 120, 38, trim)]


def deck_boards():
    """Draws the boards of the deck. They run towards the viewer."""
    tones = grounds.steps('#D9B080', '#BC8C5E')
    return [grounds.deck(540, 2400, tones, '#835C44', width=62, spread=2.4, seed=4),
            wash(DECK, 540, 2400, ('#FFF1D0', .3), ('#8B5A3C', 0), ('#5A2C3C', .4))]


BARGE_SKY = '#1D6CA9', '#2F8FCE', '#5FBBE6', '#B4E6FA'
barge_ground = [
    sky(*BARGE_SKY),
    sun(540, 430, 200),
    far('#84D3F5', .3, [fold(place('cloud', x, y, size), 'white') for x, y, size in
                        ((130, 520, 420), (960, 500, 440), (340, 580, 300), (760, 580, 320))]),
    deck_boards(), lit_way('spark+'),
    # the sky outside the deck
    [wash(patch, 500, 700, '#A9DFF6', '#DFF4FC') for patch in BESIDE_BOW],
    # the rail
    line(DECK, 'wood--', 30, closed=True), line(DECK, 'sky', 14, closed=True),
]
barge_things = [
    moored_balloon(226, 356, 170, 'sky', 190), moored_balloon(854, 346, 170, 'rose', 890),
    strewn('wood', parcels, CLEARINGS[1:5]),
]
event_map(
    'mothership', barge_ground, barge_things, BARGE_SKY, (runner, 'sky', 'canvas'),
    (flying_parcel, windsock), ('sky', 'wood'),
    # a hut with a window and a roof
    stand=[fold(plate(14, 70, 110, 180, 4), 'canvas', 'sky: hoops', 'shade: right', depth=0),
           fold(plate(38, 104, 62, 60, 8), 'ink', depth=0),
           fold('4 76  69 16  134 76', 'sky', 'shade: right', depth=0)],
    # a barrier
    rail=[[fold(plate(x, 20, 26, 62, 4), 'iron', outline=5) for x in (30, 244)],
          fold(plate(8, 26, 284, 30, 8), 'canvas', 'ember: bars', depth=0)],
    # a bridge with three windows, posts, and a roof with a kite
    stage=[fold(plate(56, 90, 348, 258, 6), 'canvas', 'shade: right', depth=0),
           [fold(plate(x, 122, 92, 84, 12), 'frost', depth=.3) for x in (80, 184, 288)],
           posts('sky', 80),
           fold('10 96  70 40  390 40  450 96', 'sky', depth=.4),
           fold(kite(230, 44, 38), 'spark', outline=5)])

# ---------------------------------------------------------------- Old Salt Mine


def salt(x, y, size, colours='white'):
    """Draws three crystals of salt. The middle one is the largest, and stands in front."""
    parts = []
    for side in (-1, 1, 0):
        distance = abs(side)
        crystal = place('crystal', x + side * size * .3, y + distance * size * .16,
                        size * (1 - distance * .3), side * 28)
        parts.append(fold(crystal, colours, outline=4))
    return parts


def mine_lamp(trim, foot):
    """Draws another stop of the mine: a lamp on a post, with salt at its foot."""
    return [flat(ngon(92, 76, 36, 8, 22.5), 'spark', .3),
            fold(plate(22, 16, 16, 140, 3), trim, 'shade: right', depth=0, outline=5),
            fold(plate(12, 16, 96, 16, 4), trim, depth=0, outline=5),
            line('92 34  92 54', 'ink', 5),
            fold('78 54  106 54  112 92  92 102  72 92', 'spark', top='light', outline=5),
            salt(64, 130, 74), fold(plate(10, 146, 108, 16, 5), foot, depth=0, outline=5)]


def salt_cart(trim, foot):
    """Draws a stop of the mine: a cart full of salt."""
    return [salt(64, 66, 86), fold('10 88  118 88  104 146  24 146', trim, depth=.3),
            [fold(ngon(x, 148, 16, 8, 22.5), foot, outline=5) for x in (40, 88)]]


MINE_SKY = '#141A28', '#252F44', '#52637B', '#F0D5A6'
mine_ground = [
    sky(*MINE_SKY),
    sun(540, 420, 190, 'spark+'),
    far('#3A475E', .5,
        land('-10 200  90 300  170 280  250 440  330 520', 'iron', 526),
        land('750 520  830 420  920 300  1000 320  1090 190', 'iron', 526)),
    # rocks that hang from the roof of the cave
    far('#141A28', .45, [fold(f'{x - 90} -10  {x + 90} -10  {x + 10} {luck.uniform(150, 290)}',
                              'iron', 'shade: right', depth=0) for x in range(0, 1100, 120)]),
    slabs('#5C6A92', '#303C62', '#1B2440'), lit_way('canvas'),
]
mine_things = [
    far('frost', .16, salt(130, 480, 200), salt(930, 460, 230), salt(290, 530, 90, 'rose'), pen=9),
    strewn('iron', lambda i: salt(64, 64, 110, ('white', 'frost', 'rose')[i % 3])),
    # lamps that hang from the roof
    [[line(f'{x} 0  {x} {y}', 'ink', 4), lamp(x, y, 20)] for x, y in ((220, 300), (860, 260))],
]
event_map(
    'deep_mine', mine_ground, mine_things, MINE_SKY, (track, 'wood', 'slate+'),
    (salt_cart, mine_lamp), ('wood', 'slate'),
    # a wheel on a frame of beams
    stand=[fold(ring(150, 44, 38, 18, 8), 'slate', outline=5),
           [fold(band(beam, 18), 'wood', outline=5)
            for beam in ('24 254  44 50', '276 254  256 50', '24 56  276 56')]],
    # a piece of a track
    rail=[[fold(plate(x, 14, 14, 60), 'slate', outline=4, depth=0) for x in range(40, 260, 41)],
          [fold(plate(26, y, 248, 18, 5), 'iron', outline=5) for y in (8, 64)]],
    # the mouth of a tunnel between timbers, with salt and two lamps
    stage=[fold('60 350  60 90  400 90  400 350', 'iron', depth=.3, top='deep'),
           # the light behind the champion, who is as grey as the rock
           fold('96 350  96 150  140 116  320 116  364 150  364 350', 'canvas', depth=.3,
                top='light'),
           posts('wood', 70),
           fold(plate(14, 50, 432, 44, 8), 'wood', depth=.3),
           salt(230, 40, 72), salt(40, 330, 76, 'frost'), salt(420, 330, 76, 'rose'),
           [lamp(x, 124, 16) for x in (96, 364)]],
    floor_colours='slate')

# ---------------------------------------------------------------- Kelp Night


def frond(x, y, height, colours, sway=1):
    """Draws a winding leaf of kelp that grows from (x, y). `sway` is -1 for a mirrored one."""
    stem = [complex(x + sway * height * across, y - height * up)
            for across, up in ((0, 0), (.1, .3), (-.08, .58), (.08, .82), (0, 1))]
    return fold(band(stem, height * .2, height * .06), colours, outline=5)


def kelp(x, y, height, colours='leaf'):
    """Draws three fronds. The middle one is the highest, and has the ramp `colours`."""
    return [frond(x - height * .24, y, height * .74, 'lime', -1),
            frond(x + height * .24, y, height * .8, 'lime'),
            frond(x, y, height, colours)]


def kelp_head(trim, foot):
    """Draws a stop of the kelp night: a stone with eyes, and kelp for hair."""
    return [kelp(64, 150, 140, trim), fold('20 164  30 112  64 96  98 112  108 164', foot),
            eyes(64, 130, .55)]


def pearl_shell(trim, foot):
    """Draws another stop of the kelp night: an open shell with a pearl."""
    return [flat(ngon(64, 92, 58, 8, 22.5), 'lime+', .2),
            fold('64 96  16 88  10 52  36 22  64 14  92 22  118 52  112 88', trim,
                 '64 96  36 22', '64 96  64 14', '64 96  92 22', '64 96  12 56', '64 96  116 56'),
            fold(ngon(64, 100, 24, 10), 'white', outline=5, shine=True),
            fold('8 108  120 108  104 146  64 158  24 146', foot, depth=.4)]


BEACH = shape('-10 760  200 690  420 790  640 740  860 660  1090 700  1090 2410  -10 2410')[0]


def beach():
    """Draws the beach with its dunes."""
    dunes = waves('#5C9C96', '#24505E', '#C6FFE6', .8)
    return [flat([BEACH], '#5C9C96'), dunes[9:]]        # the first dunes would lie in the water


KELP_SKY = '#1E1238', '#3E1F66', '#6B3F9A', '#7FCB8A'
kelp_ground = [
    sky(*KELP_SKY),
    stars(50, 1080, 380),
    sun(540, 400, 220, 'lime+'),
    wash(plate(0, 520, 1080, 300), 520, 820, '#2F8F78', '#1F6A5E'),
    # the moon's light on the water
    [flat(oval(540 + luck.uniform(-60, 60), y, luck.uniform(90, 240), 6, 6), 'lime+', .3)
     for y in range(534, 640, 24)],
    # the surf, and the sand with its dunes
    flat([[corner - 20j for corner in BEACH]], 'mint+', .4), beach(), lit_way('mint+'),
    far('#3E1F66', .4,
        land('-10 400  90 380  200 470  290 560', 'iron', 570),
        land('800 560  900 460  1000 420  1090 440', 'iron', 570)),
]
kelp_things = [
    far('#3E1F66', .4, [house(x, y, 56, 52, 'slate', 'fang', 'lime')
                        for x, y in ((20, 440), (110, 490), (900, 510), (990, 470))]),
    far('#3E1F66', .25, kelp(230, 620, 200), kelp(850, 620, 180)),
    strewn('lagoon', lambda i: kelp(64, 128, 128, ('leaf', 'fang')[i % 3 == 0])),
    [lamp(x, y - size * .7, 10, 'lime') for x, y, size in CLEARINGS],
]
event_map(
    'zombie', kelp_ground, kelp_things, KELP_SKY, (stepping_stones, 'canvas', 'lime'),
    (kelp_head, pearl_shell), ('leaf', 'mint'),
    # a camp fire on two logs
    stand=[flat(ngon(98, 150, 68, 8, 22.5), 'spark', .2),
           fold(place('flame', 98, 130, 180), 'ember', 'spark: bottom'),
           [fold(band(log, 20), 'wood', outline=5)
            for log in ('42 240  154 208', '42 208  154 240')]],
    # a log between two tufts of kelp
    rail=[fold(plate(24, 40, 252, 42, 14), 'wood', depth=.6), kelp(40, 84, 72), kelp(262, 84, 66)],
    # an arch of kelp with three stars
    stage=[frond(50, 372, 300, 'leaf', .5), frond(410, 372, 300, 'leaf', -.5),
           fold(band(sagging(50 + 100j, 410 + 100j, -60, 6), 34), 'leaf'),
           [fold(place('star', x, y, 52), name, outline=4)
            for x, y, name in ((130, 60, 'rose'), (230, 36, 'spark'), (330, 60, 'fang'))]],
    floor_colours='iron')

# ---------------------------------------------------------------- Chimney Island


def chimney(x, y, width, height, bricks='ember', cap='iron'):
    """Draws a chimney. (x, y) is the middle of its foot."""
    left = x - width / 2
    right = left + width
    top = y - height
    seams = [line(f'{left + 10} {at}  {right - 10} {at}', bricks + '--', 3)
             for at in range(int(top + 30), int(y - 8), 22)]
    return [fold(f'{left + 6} {top}  {right - 6} {top}  {right} {y}  {left} {y}', bricks,
                 'shade: right', depth=0),
            seams,
            fold(plate(left - 6, top - 10, width + 12, 24, 5), cap, outline=5)]


def smoke(x, y, size):
    """Draws three puffs of smoke that rise from (x, y)."""
    return [flat(ngon(x + size * across, y - size * up, size * radius, 7), 'slate', .55)
            for across, up, radius in ((0, 0, .5), (.5, .7, .65), (-.2, 1.3, .45))]


def smoking_chimney(trim, foot):
    """Draws a stop of the island."""
    return [smoke(62, 46, 24), chimney(64, 162, 68, 90, trim, foot)]


def forge(trim, foot):
    """Draws another stop of the island: a hill with a fire in it."""
    return [fold(place('flame', 64, 40, 70), 'spark', 'ember: bottom', outline=5),
            fold('6 156  34 82  48 62  80 62  96 82  122 156', foot, depth=.5),
            fold('46 62  82 62  76 92  84 122  66 112  56 134  50 96', trim, depth=0, top='light',
                 outline=4)]


def lava(stream):
    """Draws a crack in the ground with lava in it. Its width changes along the way."""
    bends = shape(stream)[0]
    points = []             # each with half of the width there
    for start, end in zip(bends, bends[1:]):
        count = max(2, round(abs(end - start) / 46))
        for i in range(count):
            shift = complex(luck.uniform(-9, 9), luck.uniform(-6, 6))
            points.append((start + (end - start) * i / count + shift, luck.uniform(5, 17)))
    points.append((bends[-1], 8))

    first, _ = points[0]
    last, _ = points[-1]
    across = right_angle(last - first)

    def crack(extra, share, name):
        """Returns the crack in one colour: `share` of its width, and `extra` more on each side."""
        left = [point + across * (half * share + extra) for point, half in points]
        right = [point - across * (half * share + extra) for point, half in points]
        return flat(left + right[::-1], name)

    return [crack(11, 1, '#2A1826'), crack(2, 1, 'ember--'), crack(0, .8, 'ember'),
            crack(-1, .45, 'spark-')]


LAVA_STREAMS = ('740 530  850 600  960 610  1090 650',
                '-10 1080  90 1020  190 1036', '-10 1600  160 1690  330 1640',
                '1090 1840  900 1900')
ISLAND_SKY = '#2A1420', '#6E1E28', '#DB4A2E', '#FFB064'
island_ground = [
    sky(*ISLAND_SKY),
    far('#6E1E28', .65, [fold(place('cloud', x, y, 380), 'slate')
                         for x, y in ((160, 220), (900, 180))]),
    rays(540, 300, 700, 14, 'spark', .08),
    # the volcano, and the lava that runs over its rim
    far('#961C25', .3, land('120 524  330 380  440 220  640 220  750 380  960 524', 'iron', 526)),
    flat('440 220  640 220  668 262  620 250  596 340  556 256  500 300  470 250  416 256',
         'ember+'),
    slabs('#94545A', '#4A3348', '#2A1826'), lit_way('ember+'),
    [lava(stream) for stream in LAVA_STREAMS],
]
island_things = [
    far('#961C25', .35,
        chimney(50, 560, 70, 240), chimney(150, 570, 56, 150),
        chimney(930, 570, 60, 170), chimney(1030, 560, 74, 270)),
    smoke(50, 280, 44), smoke(1030, 250, 48),
    strewn('iron--', lambda i: fold('0 110  18 66  50 60  70 30  104 54  128 110  70 122', 'iron',
                                    depth=1)),
]
event_map(
    'volcano', island_ground, island_things, ISLAND_SKY, (paved, 'canvas', 'slate', 'iron--'),
    (smoking_chimney, forge), ('ember', 'iron'),
    stand=[smoke(64, 48, 26), chimney(64, 254, 100, 180)],
    # a brick wall with an iron rim
    rail=[fold(plate(24, 30, 252, 52, 6), 'ember', 'shade: bottom', depth=0),
          [line(f'{x} 40  {x} 76', 'ember--', 4) for x in range(66, 260, 42)],
          fold(plate(14, 18, 272, 22, 6), 'iron', outline=5)],
    # a furnace between two burning chimneys
    stage=[fold('70 350  70 150  130 76  330 76  390 150  390 350', 'iron', depth=.25),
           fold('104 348  104 170  150 112  310 112  356 170  356 348', 'spark', depth=.3,
                top='light'),
           chimney(50, 372, 66, 300), chimney(410, 372, 66, 300),
           [fold(place('flame', x, 34, 58), 'ember', 'spark: bottom', outline=5)
            for x in (50, 410)]],
    floor_colours='iron')

# ---------------------------------------------------------------- Magpie Market


def awning(left, right, y, height, cloth, count):
    """Draws an awning of `count` strips with pointed ends, in `cloth` and white by turns."""
    step = (right - left) / count
    parts = []
    for i in range(count):
        start = left + step * i
        end = start + step
        # The awning is narrower at its upper edge.
        upper_start = start + (left + right - 2 * start) * .08
        upper_end = end + (left + right - 2 * end) * .08
        strip = (f'{upper_start} {y}  {upper_end} {y}  {end} {y + height * .75}  '
                 f'{start + step / 2} {y + height}  {start} {y + height * .75}')
        parts.append(fold(strip, (cloth, 'canvas')[i % 2], depth=0, outline=5))
    return parts


def stall(trim, foot):
    """Draws a stop of the market: a stall with the event's goods."""
    return [[fold(plate(x, 60, 10, 70), 'wood', depth=0, outline=4) for x in (20, 98)],
            place(sprite('resources/gloves_resource_bandits'), 64, 102, 40),
            fold(plate(14, 118, 100, 44, 5), foot, depth=.3),
            awning(6, 122, 30, 48, trim, 5)]


def round_tent(trim, foot):
    """Draws another stop of the market: a round tent with a flag."""
    return [line('64 24  64 4', 'ink', 6), fold('66 2  98 11  66 20', 'spark', outline=4),
            fold('22 84  106 84  112 154  16 154', 'canvas', f'{trim}: bars', depth=0),
            fold('52 154  52 112  64 98  76 112  76 154', foot, depth=0, top='deep', outline=5),
            fold('64 20  122 84  104 98  84 86  64 98  44 86  24 98  6 84', trim, '64 20  44 86',
                 '64 20  84 86')]


def market_house(x):
    """Draws a house behind the market. In the middle they are low, so that the sun can be seen."""
    is_at_side = abs(x - 500) > 260
    lowest, highest = (130, 260) if is_at_side else (30, 60)
    return house(x, 526, 96, luck.uniform(lowest, highest), 'canvas',
                 ('fang', 'ember', 'sky')[x % 3])


def cask(i):
    """Draws a cask. They all look the same, so it doesn't need the number that `strewn` gives."""
    return [fold('34 26  94 26  104 74  94 122  34 122  24 74', 'wood', 'shade: right', depth=0),
            line('28 50  100 50', 'iron', 7), line('28 100  100 100', 'iron', 7),
            fold(oval(64, 26, 32, 12), 'wood', depth=0, top='light', outline=5)]


MARKET_SKY = '#3B2A68', '#8F3EC6', '#F08A80', '#FFDC96'
market_ground = [
    sky(*MARKET_SKY),
    sun(540, 440, 210),
    far('#B65C86', .45, [market_house(x) for x in range(-20, 1080, 104)]),
    slabs('#DDA878', '#8A5648', '#4A2E3C'), lit_way('canvas'),
    bunting(-10 + 250j, 540 + 226j, 40, 9, ('spark', 'fang', 'canvas')),
    bunting(540 + 226j, 1090 + 250j, 40, 9, ('canvas', 'fang', 'spark')),
]
market_things = [
    far('#B65C86', .2, tent(122, 660, 230, 190, 'fang'), tent(964, 640, 220, 180, 'spark')),
    strewn('#8A5E86', cask),
]
event_map(
    'bandits', market_ground, market_things, MARKET_SKY, (paved, 'canvas', 'rose', 'rose--'),
    (stall, round_tent), ('rose', 'wood'),
    stand=[[fold(plate(x, 50, 16, 204), 'wood', depth=0, outline=5) for x in (22, 262)],
           awning(6, 294, 6, 62, 'fang', 7)],
    # a counter with coins and a star
    rail=[fold(plate(22, 34, 256, 48, 6), 'wood', 'spark: stripe', depth=.2),
          place(sprite('resources/coins'), 52, 26, 46),
          place(sprite('resources/star'), 250, 26, 44)],
    # a booth with open curtains, and an auctioneer's hammer above it
    stage=[fold(plate(56, 70, 348, 278), 'fang', depth=0, top='deep'),
           pair(fold('60 70  170 70  130 190  84 250  104 348  60 348', 'rose', depth=.6), 230),
           posts('spark', 70),
           awning(10, 450, 30, 76, 'fang', 9),
           fold(place('hammer', 230, 40, 68), 'spark', outline=5)])
