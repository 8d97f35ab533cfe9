"""Draws the places of a clan: its sea fort at dusk, the rooms in it, and what its chat is made of.

`art/draw art/sprites/clan_places.py` writes most sprites to `clan`.
"""
import random

import grounds
from dusk import *
from scenery import far, wash


def turret(x, top, bottom, half):
    """Draws a tower. `half` is half of its width at the top."""
    left = x - half
    right = x + half
    # The light and the shade reach far beyond the tower. `fold` cuts them off at its edge.
    return fold(f'{left} {top}  {right} {top}  {right + 6} {bottom}  {left - 6} {bottom}', 'slate',
                f'light: 0 -99  {x - half * .5} -99  {x - half * .55} 2000  0 2000',
                f'shade: {x + half * .4} -99  1200 -99  1200 2000  {x + half * .45} 2000',
                depth=0)


def battlements(left, right, top, bottom, teeth, colours='slate', notch=24, taper=14):
    """Draws a wall with teeth on top. `notch` is their height. `taper` cuts its lower corners."""
    count = teeth * 2 - 1      # the teeth and the gaps between them
    step = (right - left) / count
    crest = []
    for i in range(count):
        y = top + notch * (i % 2)
        crest += [complex(left + step * i, y), complex(left + step * (i + 1), y)]

    foot = shape(f'{right} {bottom - taper}  {right - taper} {bottom}  '
                 f'{left + taper} {bottom}  {left} {bottom - taper}')[0]
    # Without a taper, each lower corner is there twice.
    return fold([crest + list(dict.fromkeys(foot))], colours, depth=.22)


def spire(x, tip, eaves, half):
    """Draws the pointed roof of a tower, from its tip down to its eaves."""
    inner = half * .45
    return fold(f'{x} {tip}  {x + half} {eaves - 8}  {x + inner} {eaves + 4}'
                f'  {x - inner} {eaves + 4}  {x - half} {eaves - 8}', 'fang',
                f'light: {x} {tip}  {x - inner} {eaves + 4}  {x - half * 2} {eaves + 4}',
                f'shade: {x} {tip}  {x + inner} {eaves + 4}  {x + half * 2} {eaves + 4}', depth=0)


def window(x, y, width=30, height=50):
    """Draws a lit window with a pointed top at (x, y)."""
    half = width / 2
    return fold(f'{x} {y}  {x + half} {y + half}  {x + half} {y + height}'
                f'  {x - half} {y + height}  {x - half} {y + half}',
                'spark', 'light: left', depth=0, outline=5)


def pennant(x, y, colours, length=64, pole=46):
    """Draws a pennant that flies to the right, on a pole that begins at (x, y) and leads down."""
    return [line(f'{x} {y}  {x} {y + pole}', 'ink', 6),
            fold(f'{x} {y}  {x + length} {y + 8}  {x + length * .7} {y + 16}'
                 f'  {x + length} {y + 28}  {x} {y + 28}',
                 colours, 'shade: right', depth=0, outline=4)]


def bricks(name, *spots, opacity=1):
    """Draws single bricks on a wall. A spot is the upper left corner of a brick."""
    return [flat(plate(x, y, 44, 18, 4), name, opacity) for x, y in spots]


# ---------------------------------------------------------------- the hall of the fort
# The clan meets here. Its lists and its talk lie on the wall, so the stones differ only a little.


HALL_SHADE = '#14183A'


def hall_wall():
    """Returns the wall of large stones, each with a light upper edge."""
    dice = random.Random(12)
    tones = grounds.steps('#4E4B84', '#403D72')
    stones = []
    for row, y in enumerate(range(0, 1660, 112)):
        x = -120 * (row % 2) - 40
        while x < 1080:
            next_x = x + dice.choice((190, 230, 270))
            stones += grounds.lit_stone(x, next_x - 6, y, y + 106, dice.choice(tones), '#615E9A',
                                        edge_bottom=y + 6)
            x = next_x
    return grounds.patchwork(stones)


def hall_post(x):
    """Returns a timber post from the ceiling to the floor. Its left edge is lit."""
    return [flat(plate(x - 12, 0, 70, 1660), HALL_SHADE, .3),
            flat(plate(x, 0, 46, 1660), '#74486A'), flat(plate(x, 0, 8, 1660), '#AA7480'),
            flat(plate(x + 34, 0, 12, 1660), '#523458')]


background('clan_hall', 1920,
        [flat(plate(0, 0, 1080, 1660), '#302E5C'), hall_wall()],
        # the light of the lanterns above
        grounds.pool(540, 460, 700, 460, '#FFB98A', .05),
        [wash(plate(0, 0, 1080, 260), 0, 260, (HALL_SHADE, .75), (HALL_SHADE, 0)),
         wash(plate(0, 760, 1080, 900), 760, 1660, (HALL_SHADE, 0), (HALL_SHADE, .4))],
        [hall_post(-20), hall_post(1054)],
        # the floor, with its lit edge
        grounds.paving(1660, 1920, grounds.steps('#7C55AE', '#5F3E92'), '#3C2670', '#9C78CC', 50),
        flat(plate(0, 1636, 1080, 26), '#8A66BA'), flat(plate(0, 1660, 1080, 16), '#35245F'))

# Two lines with lanterns and kites by turns. They meet in the middle.
knots = sagging(-20 + 8j, 540 + 12j, 28, 6) + sagging(540 + 12j, 1100 + 8j, 28, 6)[1:]
picture('clan/lanterns', 1080, 130,
        line(knots, 'ink', 9), line(knots, 'canvas--', 4),
        [lantern(knot.real, knot.imag, 1.05, ('spark', 'ember', 'spark')[i % 3])
         for i, knot in enumerate(knots[1::2])],
        [fold(kite(knot.real, knot.imag + 24, 22), ('fang', 'canvas')[i % 2], depth=1, outline=4)
         for i, knot in enumerate(knots[2:-1:2])])

picture('clan/beam', 1080, 48,
        fold(plate(-20, 5, 1120, 38), 'wood', 'light: -30 0  1110 0  1110 16  -30 16',
             'shade: -30 31  1110 31  1110 60  -30 60', depth=0),
        # the grain of the wood, and a rope around each end
        line('150 24  260 24', 'wood-', 3), line('560 22  720 22', 'wood-', 3),
        line('840 25  900 25', 'wood-', 3),
        [[fold(plate(x + 13 * i, 2, 13, 44, 4), 'canvas', 'shade: bottom', depth=0, outline=4)
          for i in range(3)] for x in (22, 1019)])

picture('clan/table', 1080, 200,
        fold(plate(-20, 4, 1120, 220), 'wood', 'light: -30 0  1110 0  1110 18  -30 18',
             'shade: -30 76  1110 76  1110 140  -30 140',
             'deep: -30 140  1110 140  1110 240  -30 240', depth=0),
        # nails
        [[fold(ngon(x, y, 8, 6), 'iron', outline=3) for y in (46, 108)] for x in (28, 1052)])

picture('frames/bubble_tail', 36, 44,
        flat('36 4  25 4  4 12  25 40  36 40', 'white'), line('25 4  4 12  25 40', 'ink', 5.5))

# ---------------------------------------------------------------- the sea fort

# The air over the bay on a clear day.
DAY = ((0, '1F78B8'), (40, '3FA4D8'), (72, '93D6E8'), (90, 'E4F3DC'), (100, 'FFE9B8'))


def headland(x, width, height):
    """Returns a distant cliff at the horizon, lit from the left. Its middle is x."""
    left = x - width / 2
    right = x + width / 2
    top = 610 - height
    ledge = f'{left + width * .14} {top + height * .4}'
    peak = f'{x - width * .1} {top}'
    lower_peak = f'{x + width * .2} {top + height * .1}'
    slope = f'{right - width * .1} {top + height * .6}'
    return [
        flat(f'{left} 612  {ledge}  {peak}  {lower_peak}  {slope}  {right} 612', '#7FB9B4'),
        # its shaded side, and the grass on top
        flat(f'{peak}  {lower_peak}  {slope}  {right} 612  {x + width * .1} 612', '#5F9FA8'),
        flat(f'{ledge}  {peak}  {lower_peak}  {x} {top + height * .22}', '#A8D28E')]


background('clan_fort', 1920,
        sky(610, DAY),
        # the sun behind the keep
        [flat(ngon(540, 400, radius, 12, 15), '#FFF6CF', opacity)
         for radius, opacity in ((430, .14), (320, .2), (214, .3))],
        far('#BFE6F2', .35, cloud(96, 330, 330, 'white'), cloud(1010, 380, 340, 'white'),
            cloud(330, 210, 220, 'white')),
        [flat(place('gull', x, y, size, lean), 'white')
         for x, y, size, lean in ((180, 190, 44, -8), (270, 236, 30, 8), (930, 240, 40, 10))],
        [headland(40, 380, 120), headland(1050, 420, 150)],
        # the sea, from the horizon to the viewer
        swell(606, '#5CC0CC', 1920, rise=0), swell(636, '#38A3BA', 1920, 70, 10, crest='#7FD4D8'),
        swell(690, '#2A87A6', 1920, 90, 14, 40, crest='#55B4C6'),
        swell(790, '#21708F', 1920, 130, 20, crest='#3F97B0'),
        swell(960, '#1B5C7A', 1920, 170, 26, 60, crest='#2F7F9C'),
        swell(1200, '#174C68', 1920, 210, 30, crest='#266A88'),
        glitter(80, 630, (60, 40, 46), '#FFFFFF', 22),
        glitter(1000, 630, (50, 62, 30), '#FFFFFF', 22),
        far('#BFE6F2', .25, fold(place('sail', 84, 584, 84), 'canvas'),
            fold(place('sail', 1010, 588, 62), 'ember')))


def side_tower(x, flag):
    """Draws one of the two towers beside the keep."""
    shadow_of_roof = flat(plate(x - 60, 264, 120, 22), 'slate--', .45)
    return [flag, turret(x, 260, 500, 62),
            bricks('slate-', (x - 40, 372), (x - 16, 396), opacity=.6),
            shadow_of_roof, spire(x, 160, 268, 88), window(x - 2, 300)]


SEA_FORT = [
    battlements(270, 810, 318, 500, 10, ('#AEBFC0', '#768C92', '#475B66', '#3A475E'), 22),
    bunting(250 + 196j, 420 + 176j, 24, 4, ('spark', 'ember', 'canvas', 'sky'), 30, 3),
    bunting(660 + 176j, 830 + 196j, 24, 4, ('sky', 'canvas', 'ember', 'spark'), 30, 3),
    # The flags of both towers fly towards the keep.
    side_tower(236, pennant(236, 124, 'ember', 54)),
    side_tower(844, flip(pennant(844, 124, 'ember', 54), 844)),
    # the top of the keep
    pennant(540, 26, 'spark', 56, 40), turret(540, 120, 210, 66), spire(540, 58, 134, 96),
    window(516, 144, 22, 40), window(562, 144, 22, 40),
    # the keep
    turret(540, 220, 500, 132), flat(plate(411, 236, 258, 26), 'slate--', .45),
    bricks('slate', (416, 366), (422, 390)), bricks('slate--', (622, 372), (606, 396), opacity=.5),
    battlements(384, 696, 176, 246, 5), window(442, 284), window(638, 284),
    # its banner with a kite
    fold('484 236  596 236  596 372  540 410  484 372', 'fang', 'shade: right', depth=0),
    line('496 250  496 366  540 396  584 366  584 250', 'spark', 4),
    fold(kite(540, 316, 44), 'spark', depth=1, outline=5),
]
wall_shape = battlements(6, 1074, 428, 700, 11, notch=26, taper=0).shapes[0]
FRONT_WALL = fold(wall_shape, 'slate', 'light: 0 0  1080 0  1080 438  0 438',
                  'shade: 0 478  1080 478  1080 720  0 720', depth=0)
# The kite flies at the left, where no button covers it.
picture('clan/sea_fort', 1080, 640,
        flying_kite(378, 64, 26, 'mint', -20, 4), SEA_FORT,
        FRONT_WALL)

# The crew on the front wall. It lies on the picture above, 340 below its upper edge.
CREW = [
    crew_member(70, 446, 1, 'sky', 'canvas', 1), crew_member(148, 450, 1, 'ember', 'spark'),
    crew_member(934, 450, 1, 'leaf', 'ember'), crew_member(1012, 446, 1, 'spark', 'sky', -1)]
picture('clan/fort_crew', 1080, 124, moved([CREW, FRONT_WALL], lambda point: point - 340j))

# The fort that a young clan dreams of: a plan in white and blue, on a sheet between two posts.
planned_fort = moved(SEA_FORT, lambda point: point * .74 + complex(140, 66))
picture('clan/fort_dream', 1080, 506,
        [fold(plate(x, 14, 34, 486, 6), 'wood', 'shade: right', depth=0) for x in (84, 962)],
        fold('96 50  984 50  976 250  984 456  96 456  104 250', ('#F4FBFF', '#3D8CC0', '#2F78AC',
                                                                 '#1D5A88'),
             depth=.06),
        far('#DDF3FF', .8, planned_fort),
        fold(plate(60, 30, 960, 30, 8), 'wood', 'light: top', depth=0))


def wall_stones():
    """Returns the stones of a storey's wall for `patchwork`, each with a light upper edge."""
    dice = random.Random(4)
    tones = grounds.steps('#93A9B4', '#768C9A')
    pieces = []
    for row in range(6):
        y = 36 * row
        first = -54 + 54 * (row % 2)      # every second row is moved by half a stone
        for column in range(11):
            # The stones end at the wall's outline.
            left = max(first + 108 * column, 9)
            right = min(first + 108 * column + 104, 1071)
            pieces.append(([(left, y), (right, y), (right, y + 32), (left, y + 32)],
                           dice.choice(tones)))
            pieces.append(([(left, y), (right, y), (right, y + 5), (left, y + 5)], '#B4C6CC'))
    return pieces


# The wall around two rooms. It is 1080 wide, and storeys stand on one another without a seam.
picture('clan/storey', 1080, 216,
        flat(plate(6, 0, 1068, 216), '#5C7182'),
        grounds.patchwork(wall_stones()),
        flat(plate(0, 0, 9, 216), 'ink'), flat(plate(1071, 0, 9, 216), 'ink'))

# ---------------------------------------------------------------- the rooms of the fort


def porthole(x):
    """Draws a round window with the evening sky and the sea."""
    return [fold(ngon(x, 66, 36, 8, 22.5), 'wood', outline=4),
            flat(ngon(x, 66, 25, 8, 22.5), '#F0937E'),
            flat(f'{x - 23} 72  {x + 23} 72  {x + 23} 76  {x + 10} 89  {x - 10} 89  {x - 23} 76',
                 'fang--'),
            line(ngon(x, 66, 25, 8, 22.5), 'ink', 4, True)]


def room(name, wall, *props, floor='wood', lights=(), pane=None):
    """Writes a room that is cut open, 440 x 204.

    `wall` is the ramp of its walls, and `props` are the things in it. `lights` are the x at which
    its lanterns hang, and `pane` is that of its window.
    """
    tones = [mix(mix(wall + '-', wall + '--', share), 'iron-', .3) for share in (0, .3, .5, 1)]
    walls = [flat('4 22  22 4  418 4  436 22  436 200  4 200', tones[2]),
             [flat(plate(x, 4, 44, 156), tones[1]) for x in range(66, 360, 88)],
             # the side walls
             flat('4 22  22 4  44 4  44 158  4 200', tones[3]),
             flat('436 22  418 4  396 4  396 158  436 200', tones[3]),
             # the floor, the shadow at its far edge, and the seams of its boards
             flat('44 158  396 158  436 200  4 200', floor),
             flat('44 158  396 158  404 167  36 167', floor + '-'),
             [line(f'{220 + x * 58} 167  {220 + x * 68} 198', floor + '-', 3)
              for x in range(-2, 3)]]
    if pane:
        walls += porthole(pane)

    lanterns = [[line(f'{x} 6  {x} 30', 'ink', 4), lantern(x, 28, .75)] for x in lights]
    outline = line('4 22  22 4  418 4  436 22  436 200  4 200', 'ink', 7, True)
    picture(f'clan/room_{name}', 440, 204, walls, lanterns, props, outline)


def thing(name, x, y, size, degrees=0):
    """Draws an existing sprite as a thing in the room."""
    return place(sprite(name), x, y, size, degrees)


def hammock(x, y, half, stripe):
    """Draws a hammock with two stripes. `half` is half of its length."""
    upper_edge = (f'{x - half} {y}  {x - half * .5} {y + 26}  {x} {y + 32}  '
                  f'{x + half * .5} {y + 26}  {x + half} {y}')
    lower_edge = f'{x + half * .7} {y + 46}  {x} {y + 66}  {x - half * .7} {y + 46}'
    left_stripe = f'{x - 44} 0  {x - 18} 0  {x - 18} 300  {x - 44} 300'
    right_stripe = f'{x + 18} 0  {x + 44} 0  {x + 44} 300  {x + 18} 300'
    return fold(f'{upper_edge}  {lower_edge}', 'canvas',
                f'{stripe}: {left_stripe} / {right_stripe}', outline=5)


def bottle(x, y, colours, size=1):
    """Draws a bottle that stands on (x, y)."""
    glass = fold('-5 -44  5 -44  5 -30  14 -20  14 0  -14 0  -14 -20  -5 -30', colours, outline=4)
    return moved(glass, lambda point: point * size + complex(x, y))


def shelf(x, y, width):
    return fold(plate(x, y, width, 12), 'wood', 'shade: bottom', depth=0, outline=4)


def table(x, y, width):
    """Draws a table. Its top lies at y, and its legs reach down to the floor."""
    legs = [fold(plate(leg, y, 14, 184 - y), 'wood', 'shade: right', depth=0, outline=4)
            for leg in (x + 14, x + width - 28)]
    return [legs, fold(plate(x, y - 6, width, 18, 4), 'wood', outline=5)]


def bag(x, y, colours, swing=0, size=1):
    """Draws a punching bag on a rope with the length y. `swing` is the angle at which it hangs."""
    parts = [line(f'0 0  0 {y}', 'ink', 9), line(f'0 0  0 {y}', 'canvas--', 4),
             fold(plate(-9, y - 8, 18, 12, 3), 'iron', outline=4),
             fold(plate(-28, y, 56, 104, 12), colours,
                  f'canvas: -40 {y + 62}  40 {y + 62}  40 {y + 78}  -40 {y + 78}', outline=5)]
    hung_up = moved(parts, lambda point: point * size + complex(x, 8))
    return turn(hung_up, swing, x, 8)


room('barracks', 'wood',
     [fold(plate(x, 8, 16, 172), 'wood', 'shade: right', depth=0, outline=4)
      for x in (46, 244, 398)],
     thing('portraits/puffin', 116, 92, 72, -22), hammock(153, 82, 92, 'rose'),
     hammock(329, 44, 72, 'sky'), thing('chests/chest_wood', 304, 154, 66), lights=(196,))

room('lab', 'leaf',
     shelf(56, 76, 130), shelf(56, 138, 130),
     bottle(112, 76, 'frost', .9), bottle(142, 76, 'rose', 1.1), bottle(170, 76, 'spark', .8),
     bottle(78, 138, 'fang'), bottle(118, 138, 'lime', .9), bottle(160, 138, 'ember'),
     table(212, 146, 190), thing('figures/poison', 262, 94, 98),
     thing('items/gadget_eel_jar', 356, 108, 68),
     # bubbles
     [fold(ngon(x, y, radius, 6), 'lime', outline=3)
      for x, y, radius in ((292, 44, 8), (306, 26, 6))],
     lights=(356,))

room('gym', 'ember',
     # a mat, two bags, and the spark of a hit between them
     flat('120 170  330 170  348 194  102 194', 'sky-'),
     bag(130, 34, 'sky', 0, .95), bag(232, 36, 'spark', -14, 1.05),
     fold(star(200, 106, 26, 13, 7), 'white', outline=4, depth=0),
     # a dumb-bell
     line('330 178  392 178', 'ink', 9),
     [fold(plate(x, 158, 18, 38, 5), 'iron', outline=4) for x in (326, 378)],
     pane=346)

room('research', 'sky',
     thing('clan/research', 190, 82, 150, 6), table(96, 152, 220),
     thing('items/artifact_compass', 276, 118, 62),
     # a rolled chart on the table
     fold(plate(120, 130, 76, 16, 5), 'canvas', outline=4),
     thing('items/artifact_hourglass', 368, 158, 60), pane=346)


def ring_rope(y, colours):
    rope = sagging(complex(84, y), complex(356, y), 8, 6)
    return [line(rope, 'ink', 12), line(rope, colours, 6)]


room('ring', 'rose',
     fold('84 156  356 156  384 190  56 190', 'canvas', depth=.3, outline=5),
     ring_rope(104, 'canvas'), ring_rope(134, 'ember'),
     # the posts
     [[fold(plate(x - 9, 88, 18, 86), 'wood', outline=4), fold(kite(x, 84, 16), 'spark', outline=4)]
      for x in (84, 356)],
     thing('ui/fight', 220, 52, 76), lights=(130, 310))

room('vault', 'iron',
     thing('shop/coins_3', 120, 150, 110), thing('clan/vault', 236, 124, 130),
     thing('shop/coins_2', 350, 158, 80),
     floor='slate', lights=(130, 340))


def pigeonhole(x, y):
    """Draws a compartment of a letter rack, with an envelope in it."""
    return [fold(plate(x, y, 56, 44), 'wood', top='deep', depth=.25, outline=4),
            thing('ui/envelope', x + 28, y + 24, 36)]


room('intel', 'sky',
     [[pigeonhole(x, 66), pigeonhole(x, 110)] for x in (64, 120, 176)],
     table(262, 152, 130), thing('fighters/chip_gull', 326, 92, 116))

room('engineering', 'iron',
     fold(place('gear', 140, 100, 140), 'slate', depth=.4, outline=5),
     fold(place('gear', 236, 58, 84), 'spark', depth=.4, outline=5),
     # an anchor on a rope
     line('340 8  340 90', 'canvas-', 7), fold(place('anchor', 340, 130, 96), 'slate', outline=5),
     floor='slate')

room('factory', 'wood',
     flying_kite(130, 62, 40, 'leaf', 10, 5), flying_kite(224, 70, 46, 'rose', -6, 5),
     flying_kite(326, 56, 36, 'sky', -14, 5),
     table(280, 158, 120), thing('resources/gold_parts', 340, 132, 44))

icon('clan/perks', place(sprite('bonuses/health'), 34, 88, 70),
     place(sprite('bonuses/gadget_damage_all'), 94, 88, 70),
     place(sprite('bonuses/damage'), 64, 38, 70))

# Two pictures that lie over a room: the first if it isn't built yet, the second while it is built.
BOARDS = [shape(ends)[0] for ends in ('326 108  420 176', '420 108  326 176')]
NAILS = [start + (end - start) * share for start, end in BOARDS for share in (.1, .9)]
picture('clan/room_boarded', 440, 204,
        flat('4 22  22 4  418 4  436 22  436 200  4 200', '#12263C', .44),
        [fold(band(ends, 24), 'wood', depth=.3, outline=5) for ends in BOARDS],
        # a nail near each end
        [flat(ngon(nail.real, nail.imag, 3.5, 6), 'ink') for nail in NAILS])

slanting_stripes = [f'{x} 206  {x + 30} 170  {x + 54} 170  {x + 24} 206' for x in range(0, 420, 52)]
picture('clan/room_scaffold', 440, 204,
        [fold(plate(x, 2, 14, 200), 'spark', 'shade: right', depth=0, outline=4)
         for x in (24, 402)],
        fold(plate(4, 178, 432, 22), 'spark', 'iron: ' + ' / '.join(slanting_stripes), depth=0,
             outline=5))

# ---------------------------------------------------------------- the flag and the unfinished fort

# The sky over the fort's wall, and the flag that flies there with the clan's emblem.
flag_wall = battlements(-16, 1096, 424, 560, 11, notch=28, taper=0).shapes[0]
picture('clan/flag_sky', 1080, 480,
        wash(plate(0, 0, 1080, 480), 0, 420, '#2C8CC8', '#4FAEDC', '#8FD3EA', '#D6F0E2', '#FFEDC0'),
        [flat(ngon(540, 300, radius, 12, 15), '#FFF6CF', opacity)
         for radius, opacity in ((460, .16), (330, .22), (210, .3))],
        far('#BFE6F2', .35, cloud(90, 250, 280, 'white'), cloud(1000, 210, 290, 'white')),
        fold(flag_wall, 'slate', 'light: 0 0  1080 0  1080 434  0 434',
             'shade: 0 470  1080 470  1080 560  0 560', depth=0))

# The cloth is white, so that the game can dye it.
CLOTH = ('#E6E6E6', '#CCCCCC', '#B4B4B4', '#747474')
picture('clan/flag_pole', 44, 420,
        fold(plate(12, 24, 20, 390, 4), 'wood', 'shade: right', depth=0, outline=5),
        fold(kite(22, 22, 20), 'spark', depth=1, outline=5))
picture('clan/flag', 500, 420,
        fold('42 46  140 30  236 50  336 66  430 46  492 52  458 190  492 328  430 322  336 342'
             '  236 326  140 306  42 322', CLOTH,
             # the waves of the cloth
             'light: 42 0  110 0  96 420  42 420 / 290 0  376 0  362 420  276 420',
             'shade: 166 0  236 0  222 420  152 420 / 430 0  500 0  500 420  416 420', depth=0),
        # the upper and the lower hem
        line('58 68  140 54  236 74  336 90  430 70', 'white', 6),
        line('58 300  140 284  236 304  336 320  430 300', 'white', 6))
# The pale band in the middle of the cloth, on which every emblem stands out.
BAND = '120 38  140 35  236 55  336 71  405 56  405 322  336 337  236 321  140 301  120 304'
picture('clan/flag_band', 300, 330, moved([
    fold(BAND, 'canvas', 'light: 290 0  376 0  362 420  276 420',
         'shade: 166 0  236 0  222 420  152 420', depth=0, outline=0),
    line('120 38  120 304', 'canvas--', 4), line('405 56  405 322', 'canvas--', 4)],
    lambda point: point - 112 - 20j))
# The same waves over the emblem, so that it looks sewn on.
picture('clan/flag_folds', 500, 420,
        flat('291 76  370 74  360 318  280 312', 'white', .16),
        flat('165 54  234 66  224 306  153 292', 'ink', .16))

# The rock on which a young clan will build, and the builders' scaffold.
picture('clan/fort_rock', 1080, 420,
        fold('60 420  120 300  250 250  330 200  750 196  850 256  970 310  1030 420', 'slate',
             'light: 0 0  1080 0  1080 236  0 240',
             'base: 120 300  250 250  330 200  392 262  286 318',
             'shade: 750 196  850 256  970 310  800 322  676 258',
             'base: 392 262  676 258  800 322  540 350  286 318', depth=.5),
        bricks('slate--', (250, 330), (286, 356), (730, 300), (770, 326), opacity=.5))

picture('clan/fort_scaffold', 640, 420,
        battlements(110, 530, 250, 414, 5),
        bricks('slate--', (170, 330), (206, 356), (410, 340), opacity=.5),
        # the poles, the platforms, and the braces
        [fold(plate(x, 40, 20, 374, 4), 'wood', depth=0, outline=5) for x in (50, 310, 570)],
        [fold(plate(20, y, 600, 22, 4), 'wood', 'light: top', depth=0, outline=5)
         for y in (90, 220)],
        line('70 220  310 112', 'wood-', 9), line('330 112  570 220', 'wood-', 9))
