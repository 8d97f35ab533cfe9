# The Rope Arena from the front row.
import random

import grounds
from facets import *

chance = random.Random(5)


def heap(x, y, width, colours, opacity=1):
    """A long evening cloud."""
    def points(*numbers):
        return [complex(x, y) + p * width / 262 for p in poly(*numbers)]
    return [flat(points(0, 40, 34, 14, 70, 20, 104, -10, 158, -4, 184, 22, 232, 26, 262, 50, 200, 62, 60, 62), colours[1], opacity),
            flat(points(34, 14, 70, 20, 104, -10, 158, -4, 184, 22, 120, 26, 60, 36), colours[0], opacity),
            flat(points(0, 40, 120, 44, 262, 50, 200, 62, 60, 62), colours[2], opacity)]


def sagging(x, y, sag):
    return y + sag * (1 - ((x - 540) / 540) ** 2)


def tier(y, size, tone, haze):
    """A row of spectators behind its parapet; the bowl curves away from us."""
    parts = []
    for x in range(-10 + chance.randrange(20), 1100, round(size * 2.35)):
        foot = sagging(x, y, -46) + chance.uniform(-3, 5)
        coat, hat = (mix(chance.choice(('ember', 'spark', 'sky', 'canvas', 'leaf', 'rose', 'fang', 'mint')), tone, haze) for _ in 'ab')
        skin = mix(chance.choice(('skin+', 'skin', 'skin-', 'skin--')), tone, haze)
        head = foot - size * 1.75
        if chance.random() < .22:
            parts += [line(poly(x + size * .8, foot - size * .6, x + size * 1.2, head - size * .9), coat, size * .4),
                      flat(kite(x + size * 1.25, head - size * 1.3, size * .62), hat)]
        parts += [flat(poly(x - size, foot + 8, x - size * .8, foot - size, x + size * .8, foot - size, x + size, foot + 8), coat),
                  flat(ngon(x, head, size * .72, 6, 30), skin),
                  flat(poly(x - size * .76, head - size * .1, x - size * .4, head - size * .78, x + size * .4, head - size * .78, x + size * .76, head - size * .1), hat)]
    edge = [complex(x, sagging(x, y, -46)) for x in range(0, 1081, 135)]
    return parts + [face(edge + [p + 130j for p in reversed(edge)], tone), face(edge + [p + 9j for p in reversed(edge)], mix(tone, 'sky+', .25))]


def bunting(y0, y1, sag, size):
    spots = [complex(x, sagging(x, y0 + (y1 - y0) * x / 1080, sag)) for x in range(-20, 1121, round(size * 1.3))]
    return [line(spots, 'lagoon--', 3)] + [
        [flat([a + 3, b - 3, (a + b) / 2 + size * 1.15j], mix(name, 'lagoon', .2)), flat([(a + b) / 2, b - 3, (a + b) / 2 + size * 1.15j], mix(name + '-', 'lagoon', .2))]
        for i, (a, b) in enumerate(zip(spots, spots[1:])) for name in [('ember', 'canvas', 'sky', 'spark')[i % 4]]]


def sail(x, width, lean):
    """A piece of the awning over the last row."""
    y = sagging(x, 650, -46)
    return [flat(poly(x - width, y, x + lean, y - 190, x, y), '#F3DDB4'), flat(poly(x, y, x + lean, y - 190, x + width, y), '#C9B293'),
            flat(poly(x - width * .4, y, x + lean, y - 190, x, y), '#5C9CBE'), flat(poly(x, y, x + lean, y - 190, x + width * .4, y), '#3A789E'),
            line(poly(x + lean, y - 186, x + lean, y - 232), 'lagoon--', 4),
            flat(poly(x + lean, y - 232, x + lean + 36, y - 221, x + lean, y - 208), '#E07B58')]


picture('backgrounds/arena_page', 1080, 1920,
        washed(plate(0, 0, 1080, 700), 'sky', 0, 0, 0, 640, (0, '#10344A'), (.35, '#1D6477'), (.68, '#5FA5A0'), (.88, '#E9D3A0'), (1, '#FFB98A')),
        heap(-80, 300, 340, ('#79B5B2', '#569A9F', '#458A94')), heap(820, 270, 330, ('#6CABAD', '#4A9099', '#3A808D')),
        [sail(x, 84, (x - 540) * .03) for x in (176, 904, 44, 1036)],
        face([complex(x, sagging(x, 620, -46)) for x in range(0, 1081, 135)] + [1080 + 1000j, 1000j], '#1B4E68'),
        [tier(y, size, tone, haze) for y, size, tone, haze in ((684, 15, '#1A4A66', .66), (752, 17, '#184560', .64), (828, 19, '#163F5A', .64),
                                                               (912, 21, '#143A52', .66), (1004, 23, '#12344A', .7))],
        grounds.deck(1060, 1920, grounds.steps('#46A0A0', '#2F808A'), '#1F606E', seed=8), grounds.pool(540, 1250, 560, 120),
        washed(plate(0, 1060, 1080, 120), 'foot', 0, 1060, 0, 1180, (0, '#0A2C38', .6), (1, '#0A2C38', 0)),
        washed(plate(0, 1300, 1080, 620), 'near', 0, 1300, 0, 1920, (0, '#0A2C38', 0), (1, '#0A2C38', .5)),
        grounds.crate(80, 1780, 210, '#0A2C38', '#5AB0AE'), grounds.coil(250, 1784, 120, '#0A2C38', '#6CBDB8'), grounds.barrel(1000, 1780, 220, '#0A2C38', '#5AB0AE'),
        bunting(520, 520, 130, 40))


def ring_post(x, y):
    return [solid(drum(x, y, 19, 19, 214, 'wood'), 5), [solid(drum(x, y - up, 23, 23, 14, 'canvas'), 3) for up in (66, 136)],
            solid(drum(x, y - 208, 26, 26, 20, 'spark') + drum(x, y - 228, 26, 0, 26, 'spark'), 5)]


picture('backgrounds/arena_ring', 1280, 720,
        [[line(rope, 'ink', 17), line(rope, name, 9)] for y, name in ((118, 'canvas'), (188, 'ember')) for rope in (
            [complex(118 + 104.4 * i, y + 14 * i * (10 - i) / 25) for i in range(11)], poly(118, y, 0, y + 100), poly(1162, y, 1280, y + 100))],
        solid([(poly(0, 340, 100, 250, 1180, 250, 1280, 340, 1280, 420, 0, 420), '#E3C898')], 6),
        [flat(poly(*corners), name) for name, corners in (('#D2B384', (100, 250, 1180, 250, 1204, 272, 76, 272)), ('#ECD5A8', (420, 272, 860, 272, 930, 420, 350, 420)))],
        ring_post(118, 266), ring_post(1162, 266),
        [face(poly(x, 420, x + 80, 420, x + 80, 720, x, 720), ('sky--', mix('sky--', 'sky-', .35))[x // 80 % 2]) for x in range(0, 1280, 80)],
        washed(plate(0, 440, 1280, 281), 'apron', 0, 440, 0, 720, (0, '#0A2C38', 0), (1, '#0A2C38', .5)),
        solid([(plate(-10, 412, 1300, 22), 'sky')], 5), flat(plate(0, 412, 1280, 7), 'sky+'))
picture('effects/spotlight', 360, 720, washed('140 0  220 0  352 660  8 660', 'cone', 0, 0, 0, 660, (0, '#FFF3C9', 0), (.35, '#FFF3C9', .3), (1, '#FFF3C9', .5)),
        flat(disc(180, 664, 174, 6, .26), '#FFFBEA', .85))
icon('ui/lost', line('84 30  104 34  98 14  120 10', 'ink', 11), line('84 30  104 34  98 14  120 10', 'slate+', 4),
     fold(turn(kite(54, 74, 58), 214, 54, 74), 'slate', depth=1),
     [fold(turn(plate(22, 71, 54, 17, 4), degrees, 49, 80), 'skin', depth=.2, outline=4) for degrees in (-10, 80)])
picture('frames/ribbon_white', 560, 116,
        pair(solid([('8 32  84 32  84 108  8 108  32 70', '#C3CFD2'), ('54 88  84 88  84 108', '#6C7F88')]), 280),
        solid([(plate(54, 6, 452, 82), '#F2F6F6'), (plate(54, 6, 452, 9), 'white'), (plate(54, 78, 452, 10), '#B4C2C6')], 6))
