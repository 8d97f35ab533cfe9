# The bay: its tiles, its places, and the sea behind them in dialogs.
import random

from facets import *


def flying(x, y, size, colours, string=None, tail=True, outline=5):
    """A kite on its string."""
    foot = turn(complex(x, y + size), 16, x, y)
    return [line([foot, (foot + string) / 2 + 5 + 4j, string], 'ink', 3.5) if string else [],
            line([foot + size * step for step in (0, .45 + .1j, .4 + .5j, .9 + .55j)], colours + '+', 4.5) if tail else [],
            fold(turn(kite(x, y, size), 16, x, y), colours, depth=1, outline=outline)]


def pennant(x, y, height, colours, size=34):
    return [line(poly(x, y, x, y - height), 'ink', 6),
            fold(poly(x, y - height, x + size, y - height + size * .3, x, y - height + size * .62), colours, outline=4, depth=.8)]


# ---------------------------------------------------------------- tiles
# Cells are 128 apart and rows 88. A tile is 132 wide (water 120 high, land 272) and ends 2 below its cell's lower tip,
# so that all can stand on their lower edge; land carries its own height and is drawn row by row from the back.
# Surf, foam and clouds are centred.

def cell(x, y, grown=1):
    return [complex(x, y) + point * grown for point in poly(0, -58, 64, -30, 64, 30, 0, 58, -64, 30, -64, -30)]


def creased(x, y, tone, light, dark, chance, strength):
    """A cell's top: six facets round a point near its middle, inside a pale hem."""
    inner = cell(x, y, .955)
    middle = complex(x + chance.uniform(-22, 22), y + chance.uniform(-14, 14))
    shares = (.25, -.55, -1, -.3, .45, 1)
    return [face(cell(x, y), mix(tone, light, strength * .4))] + [
        face([middle, a, b], mix(tone, light if share > 0 else dark, abs(share) * strength))
        for (a, b), share in zip(edges(inner), shares)]


def calm(colours, ground='#6DB478', strength=.3):
    """Softer colours for things that only fill the land, so that the places stand out."""
    return tuple(mix(colour, ground, strength) for colour in colours)


for depth, tone in dict(shallows='#45B3B0', sea='#2B8FA3', deep='#1F7192').items():
    for number in (1, 2, 3):
        chance = random.Random(number)
        own = mix(tone, ('#FFFFFF', '#124772', '#124772')[number - 1], (.02, .0, .06)[number - 1])
        picture(f'map/tiles/{depth}_{number}', 132, 120, creased(66, 60, own, '#C6FFE6', '#124772', chance, .05),
                [ripple(52, 52, 22, 'mint+', .45), ripple(84, 72, 14, 'mint+', .3)] if number == 1 else [])

picture('map/tiles/surf', 192, 176, flat([96 + 88j + (point * (1.36, 1.3)[i % 2]) for i, point in enumerate(
    p for a, b in edges(cell(0, 0)) for p in (a * .97, (a + b) * .55))], '#74D3C0'))
picture('map/tiles/foam', 192, 176, flat([96 + 90j + (point * (1.13, 1.2)[i % 2]) for i, point in enumerate(
    p for a, b in edges(cell(0, 0)) for p in (a, (a + b) / 2))], '#E4FBEA'))

CLIFF = '#F0BE8C', '#D99B6C', '#A96A55', '#7C4A48'
STONE = '#B9CBCB', '#8FA6AB', '#647C88', '#475B66'
AUTUMN = calm(('#FFC067', '#FFAE4E', '#E67E36', '#B8600C'))
WOODS = calm(('#48A377', '#2F9068', '#1C6A58', '#14504A'))
PEAK = '#D7E6D2', '#8DBBAA', '#548C8C', '#3B6F78'
REED = '#B5D67A', '#7FAE5A', '#4E8A50', '#2B6B40'


def ground(height, tone, sides, seed, lip=7):
    """A cell raised by `height`; its middle then lies at y = 180 - height."""
    chance, low, high = random.Random(seed), cell(66, 180), cell(66, 180 - height)
    parts = []
    for a, b, steps in ((4, 3, (1, 0, 1)), (3, 2, (2, 3, 2))):
        cuts = [(0, 0), (chance.uniform(.2, .45), chance.uniform(.15, .4)), (chance.uniform(.5, .65), chance.uniform(.65, .85)), (1, 1)]
        for (top0, low0), (top1, low1), step in zip(cuts, cuts[1:], steps):
            along = lambda points, share: points[a] + (points[b] - points[a]) * share
            parts.append(face([along(high, top0), along(high, top1), along(low, low1), along(low, low0)],
                              mix(sides[steps[0]], sides[step], .5)))
        if lip:
            hem = [high[b] + (high[a] - high[b]) * i / 4 + 1j * lip * (1, 1.7)[i % 2] for i in range(5)]
            parts.append(face([high[a], high[b], *hem], mix(tone, '#14504A', .28 if a == 4 else .5)))
    return parts + creased(66, 180 - height, tone, '#FFF3C9', '#1C6A58' if lip else sides[2], chance, .13)


def shade(x, y, radius):
    return flat(disc(x + radius * .3, y, radius, 3), '#14504A', .22)


def pine(x, y, size, colours=WOODS):
    return [shade(x, y, size * .36), face(plate(x - 2.5, y - 10, 5, 11), 'wood-'),
            [solid(drum(x, y - size * up, size * wide, 0, size * tall, colours, sides=4), 0)
             for up, wide, tall in ((.2, .32, .56), (.48, .24, .52))]]


def tree(x, y, size, colours=AUTUMN):
    return [shade(x, y, size * .36), face(plate(x - 2.5, y - 16, 5, 17), 'wood-'),
            fold(ngon(x, y - size * .6, size * .42, 6, 8), colours, depth=.8, outline=0)]


def tuft(x, y, name='#3F9A66'):
    return flat(poly(x - 8, y, x - 9, y - 9, x - 3, y - 3, x, y - 13, x + 3, y - 3, x + 9, y - 9, x + 8, y), name, .7)


def reeds(x, y):
    return [[line(poly(x + dx * .5, y, x + dx, y - tall), REED[3], 3), flat(plate(x + dx - 3, y - tall - 10, 6, 14, 2), 'wood-')]
            for dx, tall in ((-9, 20), (0, 30), (9, 23))]


def blooms(*spots):
    return [flat(kite(x, y, 4.5), name) for x, y, name in spots]


def tile(name, base, *things):
    """Things are given as on ground of 32 or 64, and lifted onto the higher kinds."""
    lift = 24 if name.startswith(('downs', 'peak', 'ice')) else 16 if name.startswith(('meadow', 'grove', 'village', 'wheat')) else 0
    picture(f'map/tiles/{name}', 132, 272, moved([base, moved(list(things), lambda p: p - lift * 1j)], lambda p: p + 32j))


SAND, MEADOW, DOWNS, WHEAT, MARSH = '#F3D6A0', '#6DB478', '#93C67E', '#EBC565', '#559C7C'
PANTILES, SLATES = calm(('#F5A878', '#E07B58', '#B5584A', '#7C4A48')), calm(('#8CC3DB', '#5A9DC0', '#3F7BA0', '#124772'))
tile('sand_1', ground(10, SAND, ramp('canvas')[1:] + ('#B08350',), 1, 0), blooms((40, 176, 'canvas--'), (88, 160, 'canvas+')))
tile('sand_2', ground(10, SAND, ramp('canvas')[1:] + ('#B08350',), 2, 0), crag(84, 176, 26, 15, STONE), flat(star(44, 164, 9, 4), 'ember+'))
tile('meadow_1', ground(48, MEADOW, CLIFF, 3), tuft(40, 146), tuft(88, 168))
tile('meadow_2', ground(48, mix(MEADOW, DOWNS, .3), CLIFF, 4), tuft(90, 140),
     blooms((34, 150, 'canvas+'), (48, 164, 'canvas+'), (52, 144, 'spark'), (84, 168, 'rose+')))
tile('grove_1', ground(48, MEADOW, CLIFF, 5), pine(74, 130, 62), pine(36, 156, 70), pine(90, 170, 58))
tile('grove_2', ground(48, MEADOW, CLIFF, 6), pine(44, 138, 66), tree(92, 150, 52), tree(56, 178, 44))
tile('village_1', ground(48, MEADOW, CLIFF, 7), shade(84, 140, 32), house(78, 146, 24, 32, 22, SLATES),
     shade(44, 168, 32), house(40, 178, 26, 34, 24, PANTILES))
tile('village_2', ground(48, MEADOW, CLIFF, 8), tree(34, 146, 48, WOODS), shade(74, 164, 40), house(68, 176, 26, 38, 24, PANTILES))
for number in (1, 2):
    furrows = [[line(poly(x0, y0, x1, y1), mix(WHEAT, '#DDA53F', .5), 5), line(poly(x0, y0 - 4, x1, y1 - 4), mix(WHEAT, '#FFE795', .4), 3)] for x0, y0, x1, y1 in
               ((14, 134, 80, 105), (14, 154, 104, 114), (16, 173, 118, 128), (38, 184, 118, 148), (62, 193, 118, 168))]
    tile(f'wheat_{number}', ground(48, WHEAT, CLIFF, 8 + number), furrows if number == 1 else
         [flip(furrows, 66), shade(84, 156, 18), solid(drum(84, 154, 17, 13, 14, AUTUMN) + drum(84, 140, 15, 0, 18, AUTUMN), 0)])
tile('marsh_1', ground(16, MARSH, STONE, 11, 5), flat(disc(58, 168, 38, 3), '#3F9A98'), flat(disc(66, 170, 10, 3), REED[0]), reeds(98, 160))
tile('marsh_2', ground(16, MARSH, STONE, 12, 5), flat(disc(80, 156, 28, 3), '#3F9A98'), reeds(36, 160), reeds(68, 194))
tile('downs_1', ground(88, DOWNS, CLIFF, 13), tuft(42, 122), blooms((86, 108, 'canvas+'), (94, 124, 'canvas+')))
tile('downs_2', ground(88, DOWNS, CLIFF, 14), pine(46, 110, 72), pine(86, 134, 64))
tile('peak_1', ground(88, DOWNS, CLIFF, 15), crag(66, 132, 118, 122, PEAK, True))
tile('peak_2', ground(88, DOWNS, CLIFF, 16), crag(84, 116, 84, 92, PEAK, True), crag(46, 138, 76, 62, PEAK))
SNOW, ICE = '#E6F3F2', ('#F4FDFF', '#BFE6F2', '#86BFDC', '#5A93BC')
tile('ice_1', ground(88, SNOW, ICE, 19, 0))
tile('ice_2', ground(88, SNOW, ICE, 20, 0), crag(80, 124, 44, 34, ICE), crag(50, 134, 28, 18, ICE))
tile('ice_3', ground(88, SNOW, ICE, 21, 0), pine(62, 124, 70, PEAK))
tile('rock_1', ground(32, mix(STONE[0], STONE[1], .5), STONE, 17, 0))
tile('rock_2', ground(14, mix(STONE[0], STONE[1], .5), STONE, 18, 0), crag(52, 166, 62, 46, STONE), crag(90, 182, 42, 26, STONE))
tile('reef', flat(disc(62, 188, 44, 4), '#E4FBEA', .85), crag(54, 184, 50, 44, STONE), crag(84, 192, 30, 22, STONE))

CLOUD = '#FFF9EA', '#FBE3C6', '#BDD3D0', '#93BCC0'


def puff(x, y, radius, lean):
    """A billow: bright on top and darker below, so that each row stands out against the one behind it."""
    def points(*numbers):
        return [complex(x + lean * p.real * radius, y + p.imag * radius) for p in poly(*numbers)]
    return [face(points(-1, .06, -.86, -.48, -.42, -.86, .2, -.92, .74, -.6, 1, -.04, .84, .48, .34, .78, -.3, .8, -.8, .52), CLOUD[2]),
            face(points(-1, .06, -.86, -.48, -.42, -.86, .2, -.92, .74, -.6, .94, -.16, .46, .2, -.1, .1, -.56, .3), CLOUD[1]),
            face(points(-.93, -.2, -.86, -.48, -.42, -.86, .2, -.92, .74, -.6, .24, -.3, -.36, -.36), CLOUD[0]),
            face(points(-.8, .52, -.2, .56, .5, .44, 1, -.04, .84, .48, .34, .78, -.3, .8), CLOUD[3])]


for number, puffs in enumerate((((106, 78, 80, 1), (180, 112, 50, -1), (52, 124, 40, 1)), ((138, 76, 80, -1), (62, 110, 54, 1)),
                                ((120, 84, 88, 1), (192, 128, 38, 1))), 1):
    picture(f'map/tiles/cloud_{number}', 240, 220, flat(disc(124, 166, 100, 4, .46), '#14404F', .2), face(cell(120, 84, 1.12), CLOUD[2]),
            [puff(*one) for one in puffs])

picture('map/wake', 220, 80, flat(disc(110, 40, 106, 5, .34), '#C6FFE6', .22), flat(disc(110, 38, 82, 5, .32), '#E4FBEA', .8))
picture('map/sandbank', 220, 100, flat(disc(110, 54, 106, 5, .4), '#E4FBEA', .85), solid(drum(110, 54, 88, 88, 9, 'wood', SAND, tilt=.4), 0))



# ---------------------------------------------------------------- places
# Each is 320 x 320 and stands with the point (160, 260) on the middle of its cell.

def place_of(name, *parts):
    picture(f'map/places/{name}', 320, 320, *parts)


def home_pier(roof, kite_colours):
    at = corner(150, 296)
    piles = [solid(drum(p.real, p.imag + 14, 7, 7, 40, soft('wood', .5, '-')), 4)
             for p in (at(4, 4, 0), at(62, 4, 0), at(118, 4, 0), at(4, 70, 0), at(4, 134, 0))]
    deck = corner(150, 268)
    return [flat(disc(160, 262, 150, 5, .36), '#124772', .3), [flat(disc(x, y, 19, 3), '#E4FBEA') for x, y in ((150, 308), (92, 283), (36, 258), (216, 279), (280, 251))], piles, solid(block(150, 280, 126, 142, 12, 'wood')),
            [line([deck(2, v, 0), deck(124, v, 0)], 'wood', 2.5) for v in range(18, 140, 18)],
            house(150, 224, 72, 84, 66, roof, 5),
            solid(drum(200, 232, 14, 14, 26, 'sky', 'sky+'), 4),
            line(poly(272, 206, 272, 176), 'ink', 8), flying(282, 96, 38, kite_colours, 272 + 178j, False)]


place_of('home_pier', home_pier('ember', 'ember'))
place_of('home_pier_held', home_pier('ember', 'ember')[2:])  # without its shadow and the rings in the water
place_of('home_pier_grey', home_pier('iron', 'slate'))

for name, walls, cap, cloth in (('windmill', 'canvas', 'ember', 'sky'), ('windmill_grey', 'slate', 'iron', 'iron')):
    place_of(name, shade(166, 262, 66), solid(drum(160, 258, 52, 50, 18, 'slate' if walls == 'canvas' else 'iron')),
             solid(drum(160, 240, 47, 31, 92, walls)), solid([(poly(146, 276, 146, 240, 158, 232, 170, 240, 170, 277), 'wood')], 3),
             solid(drum(160, 150, 40, 24, 28, cap) + drum(160, 122, 24, 0, 18, cap)),
             flying(248, 96, 28, 'slate', 196 + 214j, False) if walls == 'slate' else [])
    blade = [fold('100 76  100 14  132 14  126 76', 'canvas' if walls == 'canvas' else 'slate', f'{cloth}: top', depth=.3, outline=5),
             line('100 100  100 12', 'ink', 8)]
    picture(f'map/places/{name}_sails', 200, 200, around(blade, 4, 100, 100), gem(100, 100, 13, 'spark' if walls == 'canvas' else 'slate'))

for name, stripes, own in (('tent', ['slate', 'iron'], 'slate'), ('tent_taken', ['canvas', 'ember'], 'spark')):
    place_of(name, shade(166, 262, 88), solid(drum(160, 252, 74, 68, 52, stripes, sides=6)),
             solid([(poly(136, 283, 160, 226, 184, 283), 'ink')], 0),
             solid(drum(160, 204, 84, 84, 12, stripes[::-1], sides=6) + drum(160, 192, 84, 30, 42, stripes, sides=6)
                   + drum(160, 150, 30, 0, 36, stripes, sides=6)),
             flying(196, 72, 26, own, 160 + 114j, False))


def crystal(x, y, size, degrees):
    return fold(turn(poly(x - size * .2, y, x - size * .27, y - size * .68, x, y - size, x + size * .27, y - size * .68, x + size * .2, y),
                     degrees, x, y), 'rose', depth=1, outline=5)


place_of('ruby_grotto', shade(166, 262, 110), crystal(196, 160, 62, 24), crystal(176, 150, 44, -6),
         fold('58 262  74 196  112 146  150 124  196 148  236 190  260 262  212 282  108 282', 'iron', depth=.75),
         fold('118 282  120 222  158 192  198 222  202 282', 'ink', depth=0), flat('130 280  134 232  158 212  184 232  190 280', 'rose--'),
         place(sprite('resources/ruby'), 160, 250, 50), crystal(90, 280, 66, -20), crystal(108, 288, 40, 8), crystal(230, 284, 56, 18))


def roped(a, b, heights=(16, 32)):
    return [[line([a - up * 1j, b - up * 1j], 'ink', 7.5), line([a - up * 1j, b - up * 1j], name, 4)]
            for up, name in zip(heights, ('canvas+', 'ember'))]


def post(point):
    return [solid(drum(point.real, point.imag, 5, 5, 38, 'wood'), 3), fold(kite(point.real, point.imag - 42, 11), 'spark', outline=3.5, depth=1)]


def stand(radius, low, high, colours):
    """A tier of seats behind the ring."""
    return [([rim_point(160, 244 - low, radius - 18, a), rim_point(160, 244 - low, radius - 18, a + 30),
              rim_point(160, 244 - high, radius, a + 30), rim_point(160, 244 - high, radius, a)], colours[i % 2])
            for i, a in enumerate(range(180, 360, 30))]


left, back, right, front = 82 + 230j, 160 + 196j, 238 + 230j, 160 + 264j
place_of('arena', [pennant(p.real, p.imag, 44, name) for a, name in ((195, 'ember'), (245, 'spark'), (295, 'ember'), (345, 'spark'))
                   for p in [rim_point(160, 178, 128, a)]],
         solid(drum(160, 258, 130, 126, 16, 'wood', 'wood+', sides=6)),
         solid(stand(118, 0, 34, ('sky-', 'sky--')) + stand(136, 34, 70, ('sky', 'canvas')) + stand(119, 30, 38, ('sky+', 'sky+'))),
         solid(block(160, 280, 84, 84, 14, 'sky')[:2] + [(block(160, 280, 84, 84, 14, 'sky')[2][0], 'canvas+')], 4),
         flat(poly(160, 214, 196, 230, 160, 246, 124, 230), 'ember'),
         post(back), roped(left, back), roped(back, right), roped(left, front), roped(front, right), post(left), post(right), post(front))


def turret(x, y, radius, height, roof):
    return [solid(drum(x, y, radius * 1.08, radius, height, 'slate')), flat(plate(x - 11, y - height * .62, 9, 18, 3), 'ink'),
            solid(drum(x, y - height, radius * 1.3, 0, roof, 'fang'))]


place_of('sea_fort', flat(disc(160, 270, 158, 5, .33), '#E4FBEA'), solid(drum(160, 266, 134, 122, 16, STONE, STONE[0], sides=5, tilt=.34)), pennant(160, 84, 34, 'spark'), turret(160, 200, 38, 62, 62), solid(drum(160, 254, 84, 78, 46, 'slate')),
         [solid(block(p.real, p.imag + 2, 9, 9, 14, 'slate'), 3) for a in (58, 79, 101, 122) for p in [rim_point(160, 208, 76, a)]],
         solid([(poly(143, 285, 143, 260, 160, 250, 177, 260, 177, 285, 160, 290), 'fang-')], 3),
         turret(84, 266, 25, 66, 46), turret(236, 266, 25, 66, 46))

place_of('fort_rock', flat(disc(160, 270, 158, 5, .33), '#E4FBEA'), solid(drum(160, 266, 134, 122, 16, STONE, STONE[0], sides=5, tilt=.34)),
         pennant(160, 214, 96, 'fang'), solid(drum(160, 250, 84, 78, 26, 'slate')),
         [solid(block(p.real, p.imag + 2, 9, 9, 14, 'slate'), 3) for a in (40, 58, 122, 140) for p in [rim_point(160, 224, 76, a)]],
         [line(poly(x, 284, x, 196), 'wood--', 7) for x in (196, 246)], line('186 222  256 222', 'wood', 9), line('186 254  256 254', 'wood', 9),
         solid(block(92, 274, 18, 18, 18, 'slate'), 4), solid(block(122, 282, 13, 13, 14, 'wood'), 4))

place_of('lighthouse', shade(168, 264, 64), solid(drum(160, 262, 56, 52, 14, 'slate', 'slate+')),
         solid([f for i in range(4) for f in drum(160, 248 - 34 * i, 42 - 4 * i, 38 - 4 * i, 34, ('canvas', 'ember')[i % 2])]),
         flat('149 264  149 240  158 234  167 240  167 264', 'ink'), solid(drum(160, 112, 32, 42, 12, 'iron', 'iron+')),
         solid(drum(160, 98, 26, 26, 44, soft('spark', .4, '+')), 4), solid(drum(160, 50, 38, 0, 38, 'ember', tilt=.3)))
place_of('kite_fair', [flying(x, y, size, name, 160 + 190j, False) for x, y, size, name in
                       ((70, 122, 27, 'sky'), (250, 116, 27, 'leaf'), (124, 78, 30, 'spark'), (196, 70, 32, 'rose'))],
         solid(drum(160, 236, 58, 58, 40, soft('spark', .3, '-'), sides=6) + drum(160, 256, 58, 58, 22, ['canvas', 'rose'], sides=6)),
         line([rim_point(160, 234, 58, a) for a in range(0, 181, 30)], 'ink', 4),
         [line(poly(x, 254, x, 200), 'ink', 5) for x in (131, 189)],
         solid(drum(160, 196, 80, 80, 13, ['spark', 'rose'], sides=6, tilt=.3) + drum(160, 183, 80, 0, 46, ['rose', 'canvas'], sides=6, tilt=.3)))
picture('map/places/beam', 400, 160, washed('400 74  400 86  0 160  0 0', 'beam', 400, 0, 0, 0, (0, 'white', .85), (1, 'white', 0)))
# Signs beside the names on the map. They have the colour of the names, so that the map stays calm.
icon('map/upgrade', fold('arrow', 'canvas', outline=10))
icon('map/news', fold(kite(64, 64, 58), 'canvas', depth=.25), pen=14)
icon('map/spyglass', turn([fold(plate(4, 52, 40, 26, 4), 'wood'), fold(plate(36, 46, 46, 38, 4), 'spark'),
                           fold('74 42  116 34  116 96  74 88', 'sky'), fold(plate(110, 30, 16, 70, 5), 'spark', outline=5)], -32))
# The land on which a place stands in its dialog. It covers the lower part of the view, and has the same corners.
picture('map/island', 876, 176,
        flat('0 26  96 14  230 22  372 6  540 16  690 4  792 18  876 10  876 60  0 60', '#E4FBEA', .85),
        flat('0 36  96 24  230 32  372 16  540 26  690 14  792 28  876 20  876 70  0 70', SAND),
        flat('0 52  110 40  236 48  380 32  546 42  700 30  800 44  876 36  876 154  854 176  22 176  0 154', MEADOW),
        flat('0 52  110 40  236 48  150 92  0 108', mix(MEADOW, DOWNS, .5)), flat('546 42  700 30  800 44  876 36  876 96  690 84', mix(MEADOW, DOWNS, .5)),
        flat('0 132  180 146  420 138  640 150  876 128  876 154  854 176  22 176  0 154', mix(MEADOW, '#3F9A66', .35)),
        [tuft(x, y) for x, y in ((70, 92), (206, 122), (664, 118), (806, 82), (752, 148), (110, 150))],
        blooms((150, 78, 'canvas+'), (172, 90, 'rose+'), (716, 74, 'canvas+'), (740, 88, 'spark'), (640, 64, 'canvas+')))


def sea_view(name, sky, hills, water, cloud, light=()):
    """What a place stands before in its dialog. `light` lies on the sky, behind the clouds."""
    chance = random.Random(4)
    picture(f'map/{name}', 876, 940,
            washed('22 0  854 0  876 22  876 470  0 470  0 22', 'sky', 0, 0, 0, 450, (0, sky[0]), (1, sky[1])),
            light,
            [flat([complex(x, y) + point * size for point in poly(-1, .2, -.7, -.1, -.3, -.14, 0, -.42, .42, -.34, .6, -.06, 1, .2)], cloud, .85)
             for x, y, size in ((120, 262, 140), (716, 200, 136), (806, 316, 70))],
            face(poly(0, 360, 70, 316, 150, 380, 214, 362, 330, 452, 0, 452), hills[0]), face(poly(70, 316, 150, 380, 110, 452, 84, 452), hills[1]),
            face(poly(580, 452, 690, 380, 760, 402, 830, 340, 876, 372, 876, 452), hills[0]), face(poly(830, 340, 876, 372, 876, 452, 842, 452), hills[1]),
            washed('0 450  876 450  876 918  854 940  22 940  0 918', 'sea', 0, 450, 0, 940, (0, water[0]), (1, water[1])),
            [ripple(x + chance.uniform(-20, 20), y, y / 26, 'mint+', .4)
             for x, y in ((70, 520), (190, 600), (90, 780), (760, 504), (680, 640), (800, 740), (690, 870), (200, 880))])


sea_view('view_own', ('#84D3F5', '#FFF3D6'), ('#8DC7A4', '#6DAE96'), ('#5CC4B8', '#2B8FA3'), 'canvas+', sun(190, 168, 62))
sea_view('view_grey', ('#66728F', '#E3C3B4'), ('#6F8396', '#586C84'), ('#4C93A0', '#1F6080'), 'slate')
