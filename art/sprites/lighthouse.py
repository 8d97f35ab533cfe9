"""Draws the lighthouse on its rock, the evening sea around it, its key and its stairs.

`art/draw art/sprites/lighthouse.py` writes most sprites to `tower`.
"""
import random

from dusk import long_cloud
from facets import *

# ---------------------------------------------------------------- the evening sea


chance = random.Random(5)


def evening_star():
    """Draws a star at a random place. It is paler the lower it stands."""
    y = chance.uniform(20, 480)
    size = chance.choice((4, 5, 6, 10))
    return flat(star(chance.uniform(20, 1060), y, size, size * .36, 4), 'canvas+',
                round(.9 - y / 700, 2))


def gleam(y, half, shift, opacity):
    """Draws the sun's light on the water. `half` is half of its width."""
    return flat(poly(250 - half, y, 250 + shift, y - 5, 250 + half, y, 250 + shift, y + 5),
                '#FFE2A8', opacity)


# The colours of the rocks at the horizon and of those nearby, from light to deep.
FAR = '#C79AA0', '#A9849C', '#836C92', '#6B5E88'
NEAR = '#7F7BA0', '#5E6390', '#434E7A', '#343F68'

picture('backgrounds/lighthouse_page', 1080, 1920,
        washed(plate(0, 0, 1080, 900), 'sky', 0, 0, 0, 900,
               (0, '#16264A'), (.34, '#34497A'), (.62, '#8A6A96'), (.84, '#EE9E7C'),
               (1, '#FFD590')),
        [evening_star() for _ in range(46)],
        sun(250, 880, 84, '#FFF0C0'),
        long_cloud(-70, 560, 400, ('#E3A7A4', '#B585A0', '#94739A')),
        long_cloud(730, 640, 420, ('#FFC9A0', '#E09C98', '#BD8496')),
        long_cloud(70, 722, 230, ('#FFE2B0', '#FBBE96', '#EEA488')),
        crag(20, 900, 260, 190, FAR), crag(1040, 900, 300, 170, FAR), crag(860, 900, 220, 86, FAR),
        washed(plate(0, 896, 1080, 1024), 'sea', 0, 896, 0, 1500,
               (0, '#B08C9C'), (.1, '#5F7AAE'), (.4, '#3F5C9C'), (1, '#2A3C78')),
        gleam(904, 110, 0, .9), gleam(924, 80, -20, .8), gleam(948, 100, 20, .6),
        gleam(976, 60, -10, .45), gleam(1006, 76, 0, .3),
        crag(-10, 990, 250, 190, NEAR), crag(110, 1000, 110, 70, NEAR),
        crag(1080, 1010, 240, 230, NEAR), crag(970, 1016, 110, 66, NEAR),
        [ripple(x, y, size, 'frost', .3) for x, y, size in
         ((800, 940, 36), (110, 1090, 54), (960, 1100, 56), (880, 1010, 30), (190, 1150, 40))])

# ---------------------------------------------------------------- the lighthouse

ROCK = '#9A93B0', '#6F7398', '#4A5478', '#303A5C'
FOOT = 850        # the y at which the tower stands
STOREY = 96       # the height of a storey


def girth(y):
    """Returns the radius of the tower at this height. It becomes narrower towards the top."""
    return 148 - (FOOT - y) * .135


def stairs(bottom, top):
    """Draws the stairs where they wind around the front of the tower, from the left to the right.

    They rise from the height `bottom` to `top`.
    """
    count = 11
    spots = []      # the outer end of each step
    for i in range(count + 1):
        y = bottom + (top - bottom) * i / count
        spots.append(rim_point(400, y, girth(y) + 16, 180 * i / count, .2))

    steps = []
    for spot, following in zip(spots, spots[1:]):
        steps += [spot, complex(spot.real, following.imag)]
    steps.append(spots[-1])

    rail = [spot - 36j for spot in spots]
    lower_edge = [spot + 17j for spot in reversed(spots)]
    return [[line([spot, spot - 36j], 'ink', 5) for spot in spots],
            line(rail, 'ink', 11), line(rail, 'spark', 4.5),
            solid([(steps + lower_edge, 'wood')], 4),
            line([spot + 13j for spot in spots], 'wood-', 6)]


def window(x, y):
    """Draws a lit window with a pointed top. Its right half is darker."""
    outline = poly(x - 14, y + 22, x - 14, y - 12, x, y - 26, x + 14, y - 12, x + 14, y + 22)
    return [solid([(outline, 'spark')], 5),
            flat(poly(x, y - 26, x + 14, y - 12, x + 14, y + 22, x, y + 22), 'spark-')]


def pine(x, y, size):
    return [solid(drum(x, y, size * .32, 0, size * .6, PINE), 5),
            solid(drum(x, y - size * .34, size * .24, 0, size * .52, PINE), 5)]


def tower_storeys():
    """Returns the facets of the five storeys, which are white and red by turns."""
    facets = []
    for i in range(5):
        y = FOOT - 14 - STOREY * i
        facets += drum(400, y, girth(y), girth(y - STOREY), STOREY, ('canvas', 'ember')[i % 2],
                       sides=6, tilt=.2)
    return facets


def gallery_rail(*angles):
    """Draws a piece of the railing around the lamp, between angles from 0 (left) to 180 (right)."""
    rail = [rim_point(400, 284, 126, degrees, .2) for degrees in angles]
    return [line(rail, 'ink', 12), line(rail, 'spark', 5)]


grass = poly(150, 880, 214, 842, 290, 816, 520, 816, 600, 848, 660, 884, 560, 902, 400, 914,
             240, 900)
picture('tower/lighthouse', 800, 1040,
        # foam, the rock, and the grass on it
        flat(disc(400, 966, 390, 6, .17), '#CFEFF0', .25),
        flat(disc(400, 962, 350, 7, .16), '#E4FBEA', .8),
        fold('92 962  132 886  214 850  290 820  520 820  600 856  676 890  712 964  600 1000'
             '  400 1012  200 1000', ROCK, depth=.6, outline=8),
        solid([(grass, '#5FA67C')], 5),
        house(606, 880, 54, 66, 52, 'sky', 5), pine(214, 862, 140), pine(176, 880, 96),
        # the tower on its base, the door with its two leaves, and the windows
        solid(drum(400, FOOT + 14, 170, 164, 30, 'slate', 'slate+', sides=6, tilt=.2), 7),
        solid(tower_storeys(), 8),
        solid([(poly(372, 862, 372, 806, 400, 782, 428, 806, 428, 862, 400, 866), 'wood-')], 5),
        line('400 786  400 864', 'wood--', 4),
        window(352, 622), window(366, 420),
        stairs(770, 640), stairs(560, 440),
        # the gallery
        solid(drum(400, 362, 84, 128, 30, 'iron', sides=6, tilt=.2)
              + drum(400, 332, 128, 128, 14, 'iron', 'iron+', sides=6, tilt=.2), 7),
        # the lamp room with the bars between its panes
        solid(drum(400, 316, 92, 92, 150, soft('spark', .55, '+'), sides=6, tilt=.2), 7),
        [line([rim_point(400, y, 92, degrees, .2) for y in (316, 166)], 'ink', 6)
         for degrees in (35, 145)],
        # the railing, which is open in the middle
        [line([rim_point(400, y, 126, degrees, .2) for y in (318, 284)], 'ink', 6)
         for degrees in (0, 30, 60, 120, 150, 180)],
        gallery_rail(0, 30, 60), gallery_rail(120, 150, 180),
        # the roof with a kite on its tip
        solid(drum(400, 156, 122, 122, 12, soft('ember', .4, '-'), sides=6, tilt=.14)
              + drum(400, 144, 122, 56, 52, 'ember', sides=6, tilt=.14)
              + drum(400, 92, 56, 0, 30, 'ember', sides=6, tilt=.14), 7),
        fold(kite(400, 36, 30), 'spark', depth=1))

# Its light, with a brighter core. The lamp is at the right end.
picture('tower/beam', 640, 400,
        washed('640 170  640 230  0 400  0 0', 'wide', 640, 0, 0, 0, (0, 'white', .7),
               (1, 'white', 0)),
        washed('640 186  640 214  0 290  0 110', 'core', 640, 0, 0, 0, (0, 'white', .8),
               (1, 'white', 0)))

# ---------------------------------------------------------------- the key and the stairs

icon('resources/tower_keys',
     turn([fold('key', 'slate', 'spark: 0 0  128 0  128 64  0 64'),
           gem(64, 35, 15, 'frost', 8, 22.5)], 35))
icon('tower/tab_perks', badge('spark', 'sun'))

STEPS = '8 120  8 90  38 90  38 62  68 62  68 34  120 34  120 120'
icon('tower/tab_stairs', fold(STEPS, 'wood', depth=.3), fold(kite(94, 8, 26), 'spark', outline=5))


def tread(left, y, right):
    """Draws the white board on a step."""
    return fold(f'{left} {y}  {right} {y}  {right} {y + 13}  {left} {y + 13}', 'canvas', depth=.3,
                outline=5)


icon('tower/brass_stairs',
     fold(STEPS, 'spark', 'shade: 8 120  120 50  120 120', 'deep: 52 120  120 78  120 120',
          depth=.3),
     tread(3, 86, 42), tread(33, 58, 72), tread(63, 30, 125),
     fold(star(94, 12, 21, 10, 5), 'ember', outline=5))
