# The lighthouse on its rock, the evening sea around it, its key and its stairs.
import random

from facets import *


def heap(x, y, width, colours, opacity=1):
    """A long evening cloud."""
    def points(*numbers):
        return [complex(x, y) + p * width / 262 for p in poly(*numbers)]
    return [flat(points(0, 40, 34, 14, 70, 20, 104, -10, 158, -4, 184, 22, 232, 26, 262, 50, 200, 62, 60, 62), colours[1], opacity),
            flat(points(34, 14, 70, 20, 104, -10, 158, -4, 184, 22, 120, 26, 60, 36), colours[0], opacity),
            flat(points(0, 40, 120, 44, 262, 50, 200, 62, 60, 62), colours[2], opacity)]


chance = random.Random(5)
FAR, NEAR = ('#C79AA0', '#A9849C', '#836C92', '#6B5E88'), ('#7F7BA0', '#5E6390', '#434E7A', '#343F68')
picture('backgrounds/lighthouse_page', 1080, 1920,
        washed(plate(0, 0, 1080, 900), 'sky', 0, 0, 0, 900, (0, '#16264A'), (.34, '#34497A'), (.62, '#8A6A96'), (.84, '#EE9E7C'), (1, '#FFD590')),
        [flat(star(chance.uniform(20, 1060), y, size, size * .36, 4), 'canvas+', round(.9 - y / 700, 2))
         for y, size in ((chance.uniform(20, 480), chance.choice((4, 5, 6, 10))) for _ in range(46))],
        sun(250, 880, 84, '#FFF0C0'),
        heap(-70, 560, 400, ('#E3A7A4', '#B585A0', '#94739A')), heap(730, 640, 420, ('#FFC9A0', '#E09C98', '#BD8496')),
        heap(70, 722, 230, ('#FFE2B0', '#FBBE96', '#EEA488')),
        crag(20, 900, 260, 190, FAR), crag(1040, 900, 300, 170, FAR), crag(860, 900, 220, 86, FAR),
        washed(plate(0, 896, 1080, 1024), 'sea', 0, 896, 0, 1500, (0, '#B08C9C'), (.1, '#5F7AAE'), (.4, '#3F5C9C'), (1, '#2A3C78')),
        [flat(poly(250 - w, y, 250 + dx, y - 5, 250 + w, y, 250 + dx, y + 5), '#FFE2A8', opacity)
         for y, w, dx, opacity in ((904, 110, 0, .9), (924, 80, -20, .8), (948, 100, 20, .6), (976, 60, -10, .45), (1006, 76, 0, .3))],
        crag(-10, 990, 250, 190, NEAR), crag(110, 1000, 110, 70, NEAR), crag(1080, 1010, 240, 230, NEAR), crag(970, 1016, 110, 66, NEAR),
        [ripple(x, y, size, 'frost', .3) for x, y, size in ((800, 940, 36), (110, 1090, 54), (960, 1100, 56), (880, 1010, 30), (190, 1150, 40))])

ROCK = '#9A93B0', '#6F7398', '#4A5478', '#303A5C'
FOOT, STOREY = 850, 96


def girth(y):
    return 148 - (FOOT - y) * .135


def stairs(start, end, y0, y1, x=400, girth=girth):
    """The stairs, where they wind round the front."""
    count = 11
    spots = [rim_point(x, y, girth(y) + 16, start + (end - start) * i / count, .2) for i in range(count + 1) for y in [y0 + (y1 - y0) * i / count]]
    steps = [p for a, b in zip(spots, spots[1:]) for p in (a, complex(a.real, b.imag))] + [spots[-1]]
    rail = [p - 36j for p in spots]
    return [[line([p, p - 36j], 'ink', 5) for p in spots], line(rail, 'ink', 11), line(rail, 'spark', 4.5),
            solid([(steps + [p + 17j for p in reversed(spots)], 'wood')], 4), line([p + 13j for p in spots], 'wood-', 6)]


def window(x, y):
    return [solid([(poly(x - 14, y + 22, x - 14, y - 12, x, y - 26, x + 14, y - 12, x + 14, y + 22), 'spark')], 5),
            flat(poly(x, y - 26, x + 14, y - 12, x + 14, y + 22, x, y + 22), 'spark-')]


picture('tower/lighthouse', 800, 1040,
        flat(disc(400, 966, 390, 6, .17), '#CFEFF0', .25), flat(disc(400, 962, 350, 7, .16), '#E4FBEA', .8),
        fold('92 962  132 886  214 850  290 820  520 820  600 856  676 890  712 964  600 1000  400 1012  200 1000', ROCK, depth=.6, outline=8),
        solid([(poly(150, 880, 214, 842, 290, 816, 520, 816, 600, 848, 660, 884, 560, 902, 400, 914, 240, 900), '#5FA67C')], 5),
        house(606, 880, 54, 66, 52, 'sky', 5), [[solid(drum(x, y - size * up, size * wide, 0, size * tall, PINE), 5)
                                                for up, wide, tall in ((0, .32, .6), (.34, .24, .52))] for x, y, size in ((214, 862, 140), (176, 880, 96))],
        solid(drum(400, FOOT + 14, 170, 164, 30, 'slate', 'slate+', sides=6, tilt=.2), 7),
        solid([f for i in range(5) for y in [FOOT - 14 - STOREY * i] for f in
               drum(400, y, girth(y), girth(y - STOREY), STOREY, ('canvas', 'ember')[i % 2], sides=6, tilt=.2)], 8),
        solid([(poly(372, 862, 372, 806, 400, 782, 428, 806, 428, 862, 400, 866), 'wood-')], 5), line('400 786  400 864', 'wood--', 4),
        window(352, 622), window(366, 420),
        stairs(0, 180, 770, 640), stairs(0, 180, 560, 440),
        solid(drum(400, 362, 84, 128, 30, 'iron', sides=6, tilt=.2) + drum(400, 332, 128, 128, 14, 'iron', 'iron+', sides=6, tilt=.2), 7),
        solid(drum(400, 316, 92, 92, 150, soft('spark', .55, '+'), sides=6, tilt=.2), 7),
        [line([rim_point(400, y, 92, a, .2) for y in (316, 166)], 'ink', 6) for a in (35, 145)],
        [line([rim_point(400, y, 126, a, .2) for y in (318, 284)], 'ink', 6) for a in (0, 30, 60, 120, 150, 180)],
        [line([rim_point(400, 284, 126, a, .2) for a in angles], name, width) for angles in ((0, 30, 60), (120, 150, 180)) for name, width in (('ink', 12), ('spark', 5))],
        solid(drum(400, 156, 122, 122, 12, soft('ember', .4, '-'), sides=6, tilt=.14) + drum(400, 144, 122, 56, 52, 'ember', sides=6, tilt=.14)
              + drum(400, 92, 56, 0, 30, 'ember', sides=6, tilt=.14), 7),
        fold(kite(400, 36, 30), 'spark', depth=1))
picture('tower/beam', 640, 400, washed('640 170  640 230  0 400  0 0', 'wide', 640, 0, 0, 0, (0, 'white', .7), (1, 'white', 0)),
        washed('640 186  640 214  0 290  0 110', 'core', 640, 0, 0, 0, (0, 'white', .8), (1, 'white', 0)))
icon('resources/tower_keys', turn([fold('key', 'slate', 'spark: 0 0  128 0  128 64  0 64'), gem(64, 35, 15, 'frost', 8, 22.5)], 35))
icon('tower/tab_perks', token('spark', 'sun'))
STEPS = '8 120  8 90  38 90  38 62  68 62  68 34  120 34  120 120'
icon('tower/tab_stairs', fold(STEPS, 'wood', depth=.3), fold(kite(94, 8, 26), 'spark', outline=5))
TREADS = [f'{x} {y}  {right} {y}  {right} {y + 13}  {x} {y + 13}' for x, y, right in ((3, 86, 42), (33, 58, 72), (63, 30, 125))]
icon('tower/brass_stairs', fold(STEPS, 'spark', 'shade: 8 120  120 50  120 120', 'deep: 52 120  120 78  120 120', depth=.3), [fold(tread, 'canvas', depth=.3, outline=5) for tread in TREADS],
     fold(star(94, 12, 21, 10, 5), 'ember', outline=5))

# One step of the stairs' page; they stand on one another without a seam.
picture('tower/storey', 240, 232,
        [face([complex(p.real, y) for p, y in zip(points, (high, high, low, low))], tone)
         for low, high, name in ((-4, 150, 'canvas'), (150, 236, 'ember')) for points, tone in drum(120, 0, 92, 92, 1, name, sides=6)],
        [line(poly(x, -8, x, 240), 'ink', 8) for x in (28, 212)],
        stairs(0, 180, 196, 146, 120, lambda y: 92))
