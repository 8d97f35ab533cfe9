"""Functions that draw what stands behind and beside the boxing rings: huts, mills, rocks, a crowd.

They return parts for kit.py, without outlines. Many things are drawn around the point (0, 0), where
they stand on the ground, and `standing` moves them to their place.
"""
import random

from kit import *
from scenery import oval, sagging, wash


def standing(parts, x, y, size=1):
    """Returns parts that were drawn around (0, 0) at the place (x, y), `size` times as large."""
    return moved(parts, lambda point: point * size + complex(x, y))


def both_sides(parts):
    """Returns parts that stand at the left side, and their mirror image at the right one."""
    return [parts, flip(parts, 640)]


def bars(places, height, cut=0):
    """Returns horizontal bars for `flat`: gleams, or strips of fog. A place is (x, y, width)."""
    return [plate(x, y, width, height, cut)[0] for x, y, width in places]


# ---------------------------------------------------------------- sky and sea

def stars(*places):
    return flat([star(x, y, 7 + x % 5, 2.5, 4)[0] for x, y in places], 'canvas+', .9)


def birds(tone, *places):
    """Returns distant birds, each as one line with two arcs."""
    wings = '-16 -5  -7 -8  0 0  7 -8  16 -5'
    return [standing(line(wings, tone, 4), x, y) for x, y in places]


def gull(x, y, size, lean=0):
    """Returns a gull that flies near the viewer."""
    parts = [
        flat('0 34  40 14  62 40  40 30', 'canvas-'),
        flat('128 30  90 12  62 40  88 28', 'canvas+'),
        flat('46 34  62 28  84 34  66 50', 'white'),
        flat('84 34  96 38  82 41', 'spark-')]
    return place(parts, x, y, size, lean)


def clouds(colours, *places):
    """Returns clouds in the ramp `colours`. A place is (x, y, width)."""
    return [fold(place('cloud', x, y, width), colours) for x, y, width in places]


def northern_light(y, height, tone, seed):
    """Returns a curtain of light in the sky, which is brightest in its middle."""
    dice = random.Random(seed)
    foot = [complex(x, y + dice.uniform(-26, 26)) for x in range(0, 1281, 128)]
    top = [point - height * 1j for point in reversed(foot)]
    return wash([foot + top], y - height, y + 20, (tone, 0), (tone, .6), (tone, 0))


# The gleams of the sun's path on the water, beginning at the horizon: width, shift to the side.
GLEAMS = ((230, 0), (170, 24), (200, -22), (110, 10), (140, -14), (70, 16))


def sea(y, name, gleam):
    """Returns the water below the horizon at the height y, and the sun's path on it."""
    path_of_light = [plate(640 - width / 2 + shift, y + 8 + 13 * i, width, 5, 2)[0]
                     for i, (width, shift) in enumerate(GLEAMS)]
    return [flat(plate(0, y, 1280, 840 - y), name), flat(path_of_light, gleam, .9)]


def waves(y, shift, tone, crest):
    """Returns a row of waves, and the foam on their crests."""
    surface = []
    foam = []
    for x in range(-shift, 1400, 160):
        top = complex(x + 70, y)
        behind = complex(x + 100, y + 8)
        surface += [complex(x, y + 26), top, behind]
        foam.append([complex(x + 30, y + 15), top, behind, complex(x + 72, y + 12)])
    return [flat([surface + [complex(1400, 840), complex(-shift, 840)]], tone), flat(foam, crest)]


def boat(x, y, size, hull, sails):
    """Returns a sailing boat: its mast, its two sails and its hull."""
    parts = [
        line('64 4  64 100', hull + '--', 3),
        flat('68 6  116 88  68 88', sails),
        flat('60 22  60 88  24 88', sails + '-'),
        flat('8 94  124 94  108 116  26 116', hull + '--')]
    return place(parts, x, y, size)


# ---------------------------------------------------------------- what hangs on a line

def garland(left, right, y, sag, count, hang):
    """Returns a line that sags, and `count` things that hang from it.

    `hang(x, y, i)` returns the parts of thing number i, which hangs from the point (x, y).
    """
    start = complex(left, y)
    end = complex(right, y)

    # The line has 2 x count pieces. The things hang between each two of them.
    knots = sagging(start, end, sag, 2 * count)[1::2]
    things = [hang(knot.real, knot.imag, i) for i, knot in enumerate(knots)]
    return [line(sagging(start, end, sag, 16), 'iron--', 3), things]


def lantern(x, y, i):
    """Returns a burning lantern. Neighbours have different colours."""
    name = ('spark', 'ember', 'spark', 'rose')[i % 4]
    parts = [
        # two rings of light
        flat(ngon(0, 24, 40, 10), name + '+', .16),
        flat(ngon(0, 24, 28, 10), name + '+', .22),
        # the iron, the paper, and the flame behind it
        flat(plate(-7, 0, 14, 48), 'iron--'),
        flat(plate(-16, 6, 32, 36, 10), name),
        flat(plate(-9, 12, 18, 24, 6), name + '+')]
    return standing(parts, x, y)


def pennant(x, y, i):
    """Returns a pointed flag. Neighbours have different colours."""
    name = ('ember', 'spark', 'sky', 'canvas', 'leaf')[i % 5]
    parts = [flat('-17 0  17 0  0 44', name), flat('0 0  17 0  0 44', name + '-')]
    return standing(parts, x, y)


# ---------------------------------------------------------------- things on the floor

def barrel(x, y, size, name='wood'):
    parts = [
        flat(oval(0, 0, 50, 8), 'ink', .35),
        flat('-30 0  -40 -50  -30 -100  30 -100  40 -50  30 0', name + '-'),
        flat('8 0  10 -50  8 -100  30 -100  40 -50  30 0', name),
        flat(bars(((-37, -28, 74), (-37, -80, 74)), 9), 'iron'),
        flat(oval(0, -100, 30, 7), name + '+')]
    return standing(parts, x, y, size / 100)


def bale(x, y, size):
    """Returns a round bale of straw."""
    parts = [
        flat(oval(0, 0, 62, 10), 'ink', .35),
        flat(ngon(0, -46, 50, 12), '#C8802A'),
        flat(ngon(5, -48, 42, 12), '#F5B840'),
        line(ngon(5, -48, 27, 12), '#C8802A', 4, closed=True),
        flat(ngon(5, -48, 10, 8), '#C8802A')]
    return standing(parts, x, y, size / 100)


def bottle(x, y, name):
    """Returns a bottle in which a caught wind glows. (x, y) is its lower left corner."""
    parts = [
        flat(ngon(22, -36, 44, 10), name + '+', .2),
        flat('0 0  0 -56  14 -76  14 -92  30 -92  30 -76  44 -56  44 0', name + '-'),
        flat('6 -6  6 -44  38 -52  38 -6', name),
        flat(kite(22, -28, 15), name + '+'),
        flat(plate(12, -104, 20, 14, 2), 'wood')]
    return standing(parts, x, y)


# ---------------------------------------------------------------- buildings

def town_house(x, top, width, walls, roof):
    """Returns a house whose gable faces the viewer. Some of its windows are lit."""
    eaves = top + width * .55
    middle = x + width / 2
    right = x + width

    windows = []
    for y in range(int(eaves) + 22, 640, 56):
        for share in (.3, .7):
            is_lit = (x + y + share * 10) % 5 != 0      # looks like chance
            if is_lit:
                windows += plate(x + width * share - 9, y, 18, 26, 3)
    attic_window = ngon(middle, eaves - 10, 9, 6)

    chimney = plate(x + width * .68, top + 6, 16, 60)
    front = f'{x} {eaves}  {middle} {top + 10}  {right} {eaves}  {right} 700  {x} 700'
    tiles = band(f'{x - 10} {eaves + 8}  {middle} {top + 4}  {right + 10} {eaves + 8}', 16)
    return [
        flat(chimney, roof[3]),
        fold(front, walls, 'shade: right', depth=0),
        fold(tiles, roof, 'shade: right', depth=0),
        flat(windows + attic_window, '#FFD84A')]


def stilt_hut(x, y):
    """Returns a hut on stilts, with a thatched roof and warm light in it."""
    stilts = bars(((-92, -150, 14), (-30, -150, 12), (30, -150, 12), (80, -150, 14)), 130)
    parts = [
        flat(stilts, '#4A2A3A'),
        # the walls, the lit window with its cross, and the door
        flat('-96 -134  96 -134  88 -270  -88 -270', '#8A4A3C'),
        flat('8 -134  96 -134  88 -270  8 -270', '#B4643E'),
        flat(plate(-66, -240, 44, 48, 4), '#FFD84A'),
        flat(plate(-47, -240, 5, 48) + plate(-66, -219, 44, 5), '#8A4A3C'),
        flat(plate(26, -250, 46, 116, 4), '#FFC03A'),
        # the floor
        flat(plate(-124, -138, 248, 18, 3), '#6E3638'),
        flat(plate(-124, -138, 248, 10, 3), '#D98A4A'),
        # the thatch in three layers
        flat('-134 -254  -46 -390  46 -390  134 -254', '#2E7A54'),
        flat('6 -390  46 -390  134 -254  40 -254', '#57A850'),
        flat('-104 -300  -74 -346  74 -346  104 -300  80 -308  50 -296  16 -308  -20 -296'
             '  -60 -308', '#8CCB52'),
        flat('-50 -384  -30 -412  30 -412  50 -384', '#B8E060')]
    return standing(parts, x, y)


def windmill(x, y, size, degrees):
    """Returns a windmill. `degrees` is how far its sails are turned."""
    sail = [
        flat('-3 -112  -1 -212  3 -212  3 -112', '#7A3A3C'),
        flat('3 -134  3 -212  24 -212  20 -134', '#FFE8B0'),
        flat('3 -172  3 -182  23 -182  22 -172', '#E8604A')]
    parts = [
        # the tower, the roof, the window and the door
        flat('-34 0  -20 -100  20 -100  34 0', '#A84A48'),
        flat('2 0  2 -100  20 -100  34 0', '#DE7A50'),
        flat('-26 -100  0 -134  26 -100', '#6A2A4A'),
        flat('3 -100  0 -134  26 -100', '#A83E50'),
        flat(plate(-7, -72, 14, 18, 3), '#FFE060'),
        flat(plate(-8, -30, 16, 30, 3), '#5A2440'),
        turn(around(sail, 4, 0, -112), degrees, 0, -112),
        flat(ngon(0, -112, 7, 8), '#5A2440')]
    return standing(parts, x, y, size / 100)


# ---------------------------------------------------------------- plants and rocks

CROWN = shape('0 62  12 22  36 0  70 6  94 34')


def grove(y, height, colours, seed):
    """Returns the crowns of distant trees in a row."""
    dice = random.Random(seed)
    skyline = []
    x = -20
    while x < 1300:
        width = dice.uniform(70, 130)
        top = y - height * dice.uniform(.5, 1)
        skyline += stretched(CROWN, (x, top, x + width, y))[0]
        x += width
    return land([skyline], colours, depth=.12)


def reed(x, y, lean=0):
    """Returns a leaf of reed whose tip lies near (x, y)."""
    return [flat(f'{x + lean} {y}  {x + 14} 690  {x} 690', '#3E9A4A'),
            flat(f'{x + lean} {y}  {x + 14} 690  {x + 8} 690', '#9AD84E')]


def cattail(x, y):
    return [line(f'{x} {y}  {x + 3} 690', '#3E9A4A', 5),
            flat(plate(x - 8, y, 16, 54, 7), '#7A3A2C'),
            flat(plate(x + 1, y + 4, 6, 46, 3), '#C8743C')]


def fir(x, y, height):
    """Returns a fir with snow on its three layers."""
    layer = [
        flat('50 0  100 100  0 100', '#1F5C84'),
        flat('50 0  100 100  60 100', '#3A88A8'),
        flat('50 0  78 55  50 42  25 55', '#E4F6FF')]
    parts = []
    for top, bottom, half in ((.48, 1, .3), (.26, .72, .23), (0, .44, .16)):
        frame = (x - half * height, y - (1 - top) * height,
                 x + half * height, y - (1 - bottom) * height)
        parts.append(stretched(layer, frame))
    return parts


def field(skyline, tones):
    """Returns a field on a slope. Strips in three tones follow its upper edge."""
    edge = shape(skyline)[0]
    corners_below = [complex(edge[-1].real, 840), complex(edge[0].real, 840)]
    return [flat([[point + drop * 1j for point in edge] + corners_below], tone)
            for drop, tone in zip((0, 12, 44, 66, 104, 130), tones * 2)]


# The colours of the cliffs and of the grass on them, from light to dark.
CLIFF = '#FFBE78', '#F08850', '#C4544C', '#823458'
GRASS = '#B4E468', '#36905A'


def cliff(x, top, width, foot=700):
    """Returns a rock with a flat, green top. Its right side lies in the sun. x is its left edge."""
    parts = [
        flat('0 100  6 0  90 0  100 100', CLIFF[2]),
        flat('52 0  90 0  100 100  64 100  46 50', CLIFF[1]),
        flat('72 0  90 0  100 100  88 100  80 50', CLIFF[0]),
        # cracks, and two ledges with light on them
        flat('30 0  40 0  33 40 / 62 100  72 100  69 68 / 12 100  26 100  20 74', CLIFF[3]),
        flat(bars(((50, 31, 36), (8, 48, 30)), 3.6), CLIFF[3]),
        flat(bars(((50, 29, 38), (8, 46, 32)), 2.2), CLIFF[0]),
        # the grass, which hangs over the edge
        flat('0 2  8 -6  88 -6  96 2  84 8  72 2  58 10  42 3  28 9  14 2', GRASS[1]),
        flat('8 -6  88 -6  96 2  50 0  0 2', GRASS[0])]
    return stretched(parts, (x, top, x + width, foot))


def peak(x, top, width):
    """Returns a mountain of ice. The side that faces the sun is rosy. x is its middle."""
    parts = [
        flat('0 100  50 0  100 100', '#3F86CC'),
        flat('50 0  100 100  60 100  46 50', '#7CC4F0'),
        flat('50 0  70 40  60 34  53 50  48 26', '#FFD8E4'),
        flat('50 0  48 26  40 36  34 32', '#A8D4F4')]
    return stretched(parts, (x - width / 2, top, x + width / 2, 690))


# ---------------------------------------------------------------- the audience

# What the audience wears. The coats are quiet, and the hats shine.
COATS = '#3C78D0', '#5A54B8', '#2A94B4'
HATS = '#FFD04A', '#FF7A5C', '#FFF0D0'
SKIN = '#FFC08A'

# A pointed hat, a flat cap and a woollen hat.
HAT_SHAPES = ('-80 -135  0 -260  80 -135', '-80 -135  -55 -205  55 -205  80 -135',
              '-80 -135  -50 -195  0 -230  50 -195  80 -135')
EYES_AND_MOUTH = ('-32 -122  -14 -122  -14 -100  -32 -100 / 14 -122  32 -122  32 -100  14 -100'
                  ' / -26 -82  26 -82  12 -60  -12 -60')


def spectator(x, y, size, dice, features=False):
    """Returns a spectator: a coat, a face and a hat, and sometimes raised arms.

    Without `features`, the face has no eyes and no mouth.
    """
    coat = dice.choice(COATS)
    arm = [flat('40 0  100 -170  140 -170  95 50', coat),
           flat('88 -170  96 -225  144 -225  152 -170', SKIN)]
    # Three of seven spectators raise an arm, or both.
    raised_arms = dice.choice(([], [], [], [], [arm], [flip(arm, 0)], pair(arm, 0)))

    parts = [
        raised_arms,
        flat('-100 140  -70 -40  70 -40  100 140', coat),
        flat('-60 -150  60 -150  58 -60  0 -25  -58 -60', SKIN),
        flat(dice.choice(HAT_SHAPES), dice.choice(HATS))]
    if features:
        parts.append(flat(EYES_AND_MOUTH, '#9A4A54'))

    # Whole numbers keep the file small.
    return moved(standing(parts, x, y, size / 100),
                 lambda point: complex(round(point.real), round(point.imag)))
