"""Draws the boathouse of the Long Round, and the street of the Dusk Calendar.

`art/draw art/sprites/event_places.py` writes most sprites to `events`.
"""
import math

import grounds
from landmarks import standing
from scenery import *

luck.seed(7)

TIMBER = tuple(mix(code, 'ink', .3) for code in ramp('wood'))
DARK = '#221A33'

# ---------------------------------------------------------------- the boathouse from inside
# It has one storey for each champion.


def beam(y, height, colours='wood'):
    """Draws a beam across the picture, with a nail at each end."""
    bottom = y + height
    return [fold(plate(-20, y, 1120, height), colours,
                 f'light: -30 {y - 5}  1110 {y - 5}  1110 {y + 10}  -30 {y + 10}',
                 f'deep: -30 {bottom - 13}  1110 {bottom - 13}  1110 {bottom + 5}'
                 f'  -30 {bottom + 5}', depth=0),
            [fold(ngon(x, y + height / 2 - 1, 9, 6), 'spark', outline=3) for x in (36, 1044)]]


def gable_board(x, width, slope, peak, bottom):
    """Returns the corners of an upright board under the roof. Its upper end follows the slope."""
    left_top = abs(x - 540) * slope + peak
    right_top = abs(x + width - 540) * slope + peak
    return [complex(x, left_top), complex(x + width, right_top),
            complex(x + width, bottom), complex(x, bottom)]


# The ridge is above 0. Only tall phones show it.
roof = [wash(plate(0, -80, 1080, 392), 0, 210, '#251F4D', '#5A3C7E', '#B65C86', '#F49A74'),
        stars(16, 1080, 110),
        # the gable, every second board of it, and the roof
        flat('-20 236  540 -40  1100 236  1100 312  -20 312', TIMBER[2]),
        [flat(gable_board(x, 60, .49, -36, 312), TIMBER[3], .45) for x in range(0, 1080, 120)],
        fold('-30 214  540 -66  1110 214  1110 258  540 -22  -30 258', 'ember', 'shade: right',
             depth=.5),
        lamp(250, 164, 13), lamp(830, 164, 13)]
kit.write('events/hunt_roof', drawing(roof, 6), (0, -80, 1080, 392), download=True)

scene('events/hunt_beam', 1080, 64, beam(3, 58, ('#C17639', '#8B4B27', '#8B4B27', '#5A2C1C')))


def wall_boards(height):
    """Draws the darker boards of a storey's wall."""
    return flat([plate(x, 0, 60, height)[0] for x in range(0, 1080, 120)], 'ink', .13)


def ray(angle):
    """Returns a ray of the light behind the champion."""
    def end(degrees):
        down = -math.cos(math.radians(degrees))
        # A ray that points down ends 390 below its start, where the cloth of the ring hides it.
        return polar(540, 320, min(760, 390 / max(down, .01)), degrees)
    return [540 + 320j, end(angle), end(angle + 13)]


def spectators(y, size, dim, start):
    """Draws a row of spectators at each side. The window between them stays free."""
    tones = [mix(tone, DARK, dim) for tone in ('#A8456E', '#8A4480', '#B65C6A')]
    return [crowd(left, left + 330, y, size, tones) for left in (start - 70, start + 830)]


def ring_rope(y, colours):
    """Draws a rope of the ring: its far side, and the sides that lead to the posts in front."""
    left = complex(214, y)
    right = complex(866, y)
    front_y = y * 1.2 - 10
    far_side = sagging(left, right, 14, 8)
    left_side = [left, complex(28, front_y)]
    right_side = [right, complex(1052, front_y)]

    parts = []
    for rope in (far_side, left_side, right_side):
        parts += [line(rope, 'ink', 17), line(rope, colours, 9)]
    return parts


def ring_post(x, half, top, bottom):
    """Draws a post of the ring with its golden cap. `half` is half of its width."""
    cap = (f'{x - half - 6} {top + 14}  {x - half - 6} {top - 6}  {x} {top - 26}'
           f'  {x + half + 6} {top - 6}  {x + half + 6} {top + 14}')
    return [fold(plate(x - half, top, 2 * half, bottom - top, 4), 'wood', 'shade: right', depth=0,
                 outline=5),
            fold(cap, 'spark', outline=5)]


window = shape('290 470  290 250  324 156  420 84  540 60  660 84  756 156  790 250  790 470')
# The lower edge of the ring's cloth, from right to left.
fringe = '  '.join(f'{x} {(720, 752)[i % 2]}' for i, x in enumerate(range(1080, -1, -90)))
scene('events/hunt_ring', 1080, 960,
      wash(plate(0, 0, 1080, 580), 0, 480, DARK, '#3B2550', '#6B3460'), wall_boards(480),
      # the window with the sun and an island
      wash(window, 60, 450, '#B65C86', '#F49A74', '#FFD08A', '#FFF3A3'),
      sun(540, 320, 128),
      far('#F49A74', .55, land('290 400  340 350  400 410  470 430  640 430  720 370  790 396',
                               'fang', 470)),
      flat([ray(360 * (i - .25) / 14) for i in range(14)], 'spark+', .09),
      wash(plate(0, 0, 1080, 56), 0, 56, (DARK, 1), (DARK, 0)),
      line(window, 'wood--', 26), line(window, 'wood', 12),
      spectators(330, 16, .42, 6), spectators(372, 19, .26, 0),
      spectators(420, 22, .36, 14), spectators(476, 26, .5, -8),
      # the floor of the ring with a red circle, and the cloth in front of it
      fold('200 470  880 470  1090 574  -10 574', 'canvas',
           'shade: -20 460  260 460  110 580  -20 580 / 820 460  1100 460  1100 580  970 580',
           depth=0),
      flat(oval(540, 526, 280, 40), 'ember'), flat(oval(540, 525, 244, 31), 'canvas+'),
      fold(f'-10 574  1090 574  1090 720  {fringe}  -10 720', 'ember',
           'deep: -20 596  1100 596  1100 800  -20 800', depth=0),
      ring_rope(372, 'canvas'), ring_rope(420, 'ember'),
      ring_post(214, 13, 346, 478), ring_post(866, 13, 346, 478),
      ring_post(28, 18, 410, 578), ring_post(1052, 18, 410, 578))


def pleat(x):
    """Returns a fold of the cloth that hangs from the ring. Its left side is lit."""
    middle = x + 60
    right = x + 120
    lit_edge = x + 36
    shaded_edge = x + 88.8
    bottom = 456
    hem = 422               # where the pointed end begins
    return [
        flat(f'{x} 0  {right} 0  {right} {hem}  {middle} {bottom}  {x} {hem}', 'ember--'),
        flat(f'{x} 0  {lit_edge} 0  {lit_edge} {hem + 20}  {x} {hem}',
             mix('ember--', 'ember-', .3)),
        flat(f'{shaded_edge} 0  {right} 0  {right} {hem}  {shaded_edge} {hem + 17}',
             mix('ember--', 'ink', .22)),
        line(f'{x} {hem - 2}  {middle} {bottom - 2}  {right} {hem - 2}', 'spark-', 9)]


# The cloth in front of the ring, on which the next prizes lie. Below it, one sees the floor.
scene('events/hunt_cloth', 1080, 470,
      [flat(f'{x} 0  {x + 120} 0  {x + 120} 440  {x + 60} 470  {x} 440', 'ink', .35)
       for x in range(0, 1080, 120)],
      [pleat(x) for x in range(0, 1080, 120)],
      wash(plate(0, 0, 1080, 60), 0, 60, ('ink', .5), ('ink', 0)), pen=0)

scene('events/hunt_shelf', 1080, 104,
      wash(plate(0, 0, 1080, 104), 0, 104, DARK, '#3B2550'), wall_boards(104),
      far(DARK, .3,
          bunting(-10 + 6j, 310 + 44j, 26, 6, ('leaf', 'canvas'), 34),
          bunting(770 + 44j, 1090 + 6j, 26, 6, ('canvas', 'leaf'), 34)))

icon('buffs/none', badge('iron', 'question'))
icon('buffs/any', badge('spark', 'question'))
icon('bonuses/none', flat(ngon(64, 64, 58, 6), 'ink', .55),
     line(ngon(64, 64, 55, 6), 'wood-', 4, closed=True))
icon('buffs/off', fold(band('22 106  106 22', 11), 'white', depth=.4), fit=0)

# ---------------------------------------------------------------- the boathouse from outside


def posts(y, bottom):
    """Draws the posts on which the house stands in the water."""
    return [fold(plate(x - 16, y, 32, bottom - y, 4), TIMBER, 'shade: right', depth=0, outline=5)
            for x in (60, 300, 780, 1020)]


def ripples(top, bottom, count, name):
    """Draws short lines on the water between two heights."""
    parts = []
    for _ in range(count):
        x = luck.uniform(-40, 1000)
        y = luck.uniform(top, bottom)
        width = luck.uniform(60, 190)
        parts.append(flat(plate(x, y, width, 7, 3), name, .35))
    return parts


door = shape('250 900  250 620  290 512  400 426  540 396  680 426  790 512  830 620  830 900')
scene('events/hunt_house', 1080, 1920,
      wash(plate(0, 0, 1080, 900), 0, 860, '#251F4D', '#5A3C7E', '#B65C86', '#F49A74'),
      stars(40, 1080, 520),
      flyer(150, 250, 34, 'ember', -14), flyer(930, 300, 28, 'mint', 16),
      far('#B65C86', .55, land('0 760  90 690  200 770  860 780  980 680  1080 740', 'fang', 900)),
      wash(plate(0, 860, 1080, 1060), 860, 1500, '#8A4480', '#3B2550', DARK),
      ripples(880, 1110, 16, 'rose+'), posts(900, 1040),
      # the jetty in front, with the light on it and the things that stand there
      grounds.deck(1130, 1920, grounds.steps('#A25A72', '#7E4062'), '#4C2348', seed=12),
      flat(plate(0, 1120, 1080, 14), '#E08C8C'),
      grounds.pool(540, 1560, 560, 130, '#FFD08A'),
      wash(plate(0, 1500, 1080, 420), 1500, 1920, ('#2C1E40', 0), ('#2C1E40', .6)),
      grounds.crate(90, 1730, 210, '#2A1838', '#C07488'),
      grounds.barrel(990, 1740, 220, '#2A1838', '#C07488'),
      # the front of the house, every second board of it, and the roof
      fold('130 900  130 470  540 230  950 470  950 900', TIMBER, depth=0),
      flat([gable_board(x, 50, .585, 232, 897) for x in range(140, 900, 100)], TIMBER[3], .4),
      fold('70 500  540 196  1010 500  990 548  540 262  90 548', 'ember', 'shade: right',
           depth=.5),
      # the gate, through which the lit hall and people can be seen
      wash(door, 396, 900, '#F9A070', '#FFD98A', '#FFF3C8'),
      [flat(oval(540, 640, size * 1.1, size, 16), 'spark+', .3) for size in (230, 170, 110)],
      crowd(274, 806, 800, 24, ('#C9707A', '#B65C78')),
      wash(plate(250, 840, 580, 60), 840, 900, ('#8A4480', .1), ('#8A4480', .6)),
      line(door, 'wood--', 30), line(door, 'wood', 14),
      lamp(184, 600, 24), lamp(896, 600, 24), lamp(540, 330, 26),
      bunting(-10 + 560j, 130 + 540j, 16, 3, ('spark', 'ember', 'canvas')),
      bunting(950 + 540j, 1090 + 560j, 16, 3, ('canvas', 'ember', 'spark')),
      beam(890, 56))

PILES = (62, 126, 194, 258)
scene('events/hunt_place', 320, 320,
      flat(oval(160, 272, 148, 40), 'sky--', .3),
      [flat(oval(x, 292, 22, 8, 6), '#E4FBEA') for x in PILES],
      [fold(plate(x - 8, 250, 16, 42, 3), TIMBER, depth=0, outline=4) for x in PILES],
      # the walls, the roof, the lit door, and a round window
      fold('66 246  66 146  160 76  254 146  254 246', 'wood', 'shade: right', depth=0, outline=5),
      fold('42 152  160 58  278 152  266 174  160 92  54 174', 'ember', 'shade: right', depth=.5,
           outline=5),
      fold('128 244  128 186  138 164  160 156  182 164  192 186  192 244', 'spark', depth=0,
           top='light', outline=5),
      fold(ngon(160, 126, 13, 6), 'spark', outline=4),
      lamp(96, 196, 9), lamp(224, 196, 9),
      # the platform, and the flag on the roof
      fold(plate(36, 240, 248, 22, 5), 'wood', depth=.2, outline=5),
      line('160 60  160 16', 'ink', 5), fold('162 14  206 26  162 40', 'spark', outline=4))


def ticket(name, colours, anchor_colours):
    """Writes a pass as a ticket with an anchor. Its right end can be torn off."""
    paper = fold('4 34  124 34  124 54  114 64  124 74  124 94  4 94  4 74  14 64  4 54', colours,
                 'canvas: 92 30  130 30  130 98  92 98', depth=.2)
    anchor = fold(place('anchor', 50, 64, 44), anchor_colours, outline=4)
    icon(name, turn([paper, anchor, fold(star(104, 64, 9, 4), colours, outline=3)], -14))


ticket('events/pass_sailor', 'sky', 'canvas')
ticket('events/pass_captain', 'spark', 'ember')

# ---------------------------------------------------------------- the street of the Dusk Calendar
# Terraces of houses lead down to the quay. Each house has a window for one day.
# The dusk lies over all colours, so that the light of open windows outshines them. In each row,
# some houses tell a small story.

NIGHT = '#1F2148'


def dusky(name, share=.42):
    """Returns a ramp in the colours of the dusk."""
    return tuple(mix(code, NIGHT, share) for code in ramp(name))


def skyline():
    """Draws dim houses on the hill behind the street, in two tones by turns."""
    houses = []
    for x in range(-30, 1080, 100):
        roof = luck.uniform(44, 84)
        houses += shape(f'{x} 300  {x} {roof + 34}  {x + 52} {roof}  {x + 104} {roof + 34}'
                        f'  {x + 104} 300')
    return [flat(houses[0::2], '#2C2E5E'), flat(houses[1::2], '#343568')]


def roof_of(form, left, right, eaves, top):
    """Returns the corners of a roof. `form` is 'pointed', 'flat', 'bent' or 'stepped'."""
    middle = (left + right) / 2
    if form == 'pointed':
        return f'{left - 10} {eaves}  {middle} {top}  {right + 10} {eaves}'
    if form == 'flat':
        return (f'{left - 10} {eaves}  {left + 34} {top + 8}  {right - 34} {top + 8}'
                f'  {right + 10} {eaves}')
    if form == 'bent':
        return (f'{left - 10} {eaves}  {left + 24} {top + 30}  {middle} {top - 2}'
                f'  {right - 24} {top + 30}  {right + 10} {eaves}')

    step = (eaves - top) / 3
    return (f'{left - 6} {eaves}  {left - 6} {eaves - step}  {left + 32} {eaves - step}'
            f'  {left + 32} {top + step}  {left + 70} {top + step}  {left + 70} {top}'
            f'  {right - 70} {top}  {right - 70} {top + step}  {right - 32} {top + step}'
            f'  {right - 32} {eaves - step}  {right + 6} {eaves - step}  {right + 6} {eaves}')


def townhouse(x, walls, roof, form, half=116, eaves=92, ground=272, dusk=.56):
    """Draws a house between its eaves and the ground. `half` is half of its width.

    `dusk` is how much of the evening lies over its colours, from 0 to 1.
    """
    left = x - half
    right = x + half
    top = eaves - half * .62
    # The upper left corners of single bricks.
    bricks = ((left + 8, eaves + 18), (left + 16, eaves + 32), (left + 8, ground - 40),
              (left + 16, ground - 54), (right - 32, eaves + 70), (right - 40, eaves + 84))

    chimney = [fold(plate(x + half * .42, top + 2, 30, 60), dusky('slate', .4), 'shade: right',
                    depth=0, outline=5),
               fold(plate(x + half * .42 - 5, top - 4, 40, 12, 3), dusky('iron', .3), outline=4)]
    front = fold(plate(left, eaves - 6, 2 * half, ground - eaves + 12), dusky(walls, dusk),
                 f'shade: {right - 20} 0  {right + 9} 0  {right + 9} 400  {right - 20} 400',
                 f'deep: {left - 9} 0  {right + 9} 0  {right + 9} {eaves + 12}'
                 f'  {left - 9} {eaves + 12}', depth=0)
    return [chimney, front,
            flat([plate(brick_x, brick_y, 22, 9)[0] for brick_x, brick_y in bricks], 'ink', .16),
            fold(roof_of(form, left, right, eaves, top), dusky(roof, dusk - .1), 'shade: right',
                 depth=.3)]


# What can be seen on and beside the houses. (x, y) is the middle of the thing's lower edge.

def attic(x, y):
    """Draws a lit window in a roof."""
    return standing([
        flat(ngon(0, -15, 34, 8, 22.5), 'spark', .2),
        fold('-17 0  -17 -20  0 -34  17 -20  17 0', 'spark', depth=0, top='light', outline=5),
        line('0 -30  0 0', 'ink', 3)], x, y)


def cat(x, y):
    """Draws a cat that looks at the player."""
    return standing([
        # the body, the head with its ears, and the eyes
        fold('-18 0  -12 -22  12 -22  18 0', dusky('iron', .6), depth=0, outline=4),
        fold('-16 -18  -17 -46  -6 -38  6 -38  17 -46  16 -18', dusky('iron', .6), depth=0,
             outline=4),
        flat(kite(-7, -28, 5) + kite(7, -28, 5), 'spark')], x, y)


def roof_gull(x, y):
    """Draws a gull that looks to the left."""
    return standing([
        # the leg, the body, the beak and the eye
        line('-3 0  -3 -10', 'spark-', 4),
        fold('-14 -8  -20 -34  -8 -42  2 -28  28 -18  10 -8', 'white', outline=4),
        fold('-19 -34  -32 -29  -18 -27', 'spark', outline=3),
        flat(ngon(-12, -33, 3, 6), 'ink')], x, y)


def lost_kite(x, y):
    """Draws a kite that has landed on a roof, with its tail."""
    return standing([
        line('4 -12  26 -6  34 12  52 18', 'canvas', 4),
        turn(fold(kite(0, -24, 26), 'ember', outline=4), 24, 0, -24)], x, y)


def flowers(x, y):
    """Draws a climbing plant with flowers on the side of a house."""
    leaves = [flat(kite(x + side, y - up, 15), 'leaf--' if side < 0 else 'leaf-')
              for side, up in ((-5, 8), (6, 26), (-6, 46), (5, 66), (-4, 86), (4, 104))]
    blossoms = [flat(star(x + side, y - up, 9, 4, 5), 'rose+')
                for side, up in ((5, 14), (-7, 58), (6, 96))]
    return [leaves, blossoms]


def quayside(y, height):
    """Draws the wall on which the houses stand, with the joints between its stones."""
    return [fold(plate(-20, y, 1120, height), dusky('slate', .58),
                 f'light: -30 {y - 10}  1110 {y - 10}  1110 {y + 10}  -30 {y + 10}', depth=0),
            [line(f'{x} {y + 12}  {x} {y + height}', 'ink', 3) for x in range(60, 1080, 120)]]


def terrace(number, houses, lamps, *stories):
    """Writes a row of four houses.

    A house has the ramp of its walls, the ramp of its roof and the roof's form: 'fang sky flat'.
    `lamps` has the x of each street lamp. `stories` are parts on and between the houses.
    """
    row = []
    for i, house in enumerate(houses):
        walls, roof, form = house.split()
        row.append(townhouse(141 + 266 * i, walls, roof, form))

    scene(f'events/terrace_{number}', 1080, 300,
          flat(plate(0, 90, 1080, 210), NIGHT), skyline(), row, quayside(268, 60),
          [[line(f'{x} 268  {x} 172', 'ink', 7), lamp(x, 158, 13)] for x in lamps], stories)


terrace(1, ('rose sky pointed', 'sky ember flat', 'canvas fang stepped', 'mint sky bent'), (806,),
        attic(141, 84), roof_gull(392, 46), flowers(274, 266), cat(626, 68))
terrace(2, ('spark fang stepped', 'fang sky bent', 'sky rose pointed', 'ember iron flat'), (540,),
        lost_kite(360, 76), attic(673, 84), cat(990, 74))
terrace(3, ('leaf iron bent', 'canvas ember pointed', 'fang mint flat', 'sky spark stepped'),
        (274,), attic(407, 84), flowers(806, 266), roof_gull(640, 46), attic(939, 84))

scene('events/dusk_sky', 1080, 330,
      wash(plate(0, 0, 1080, 330), 120, 330, '#251F4D', '#5A3C7E', '#B65C86', '#F49A74'),
      moved(stars(16, 1080, 60), lambda p: p + 196j),
      flyer(274, 236, 22, 'ember', -12), flyer(806, 232, 20, 'mint', 14))


def moored_boat(x, y, hull):
    """Draws a sailing boat with a lamp at its bow."""
    return [fold(f'{x - 62} {y}  {x + 62} {y}  {x + 42} {y + 28}  {x - 42} {y + 28}',
                 dusky(hull, .25), outline=5),
            fold(f'{x} {y - 6}  {x} {y - 92}  {x + 52} {y - 6}', dusky('canvas', .25), outline=5),
            lamp(x - 42, y - 16, 8)]


# The last house stands alone on the quay. It is larger and brighter.
scene('events/dusk_quay', 1080, 366,
      wash(plate(0, 34, 1080, 332), 34, 300, '#3B2F6E', NIGHT), ripples(80, 250, 16, 'spark'),
      moored_boat(170, 200, 'ember'), moored_boat(910, 220, 'sky'),
      townhouse(540, 'rose', 'spark', 'stepped', half=156, eaves=122, ground=280, dusk=.25),
      quayside(274, 100),
      [[line(f'{x} 276  {x} 190', 'ink', 7), lamp(x, 178, 11)] for x in (336, 744)])

# ---------------------------------------------------------------- the windows of the Dusk Calendar

pane = shape('50 200  50 62  70 26  110 12  150 26  170 62  170 200')
sill = fold(plate(28, 196, 164, 22, 4), 'canvas', depth=.2, outline=5)


def open_shutters():
    left = fold('50 62  12 44  12 206  50 196', 'lagoon', depth=.15, outline=5)
    return [left, flip(left, 110)]


def closed_shutters(colours):
    """Draws closed shutters with four slats on each side."""
    left = [fold('50 198  50 62  70 26  110 12  110 198', colours, depth=.15, outline=5),
            [line(f'62 {y}  100 {y}', 'ink', 3) for y in (78, 106, 134, 162)]]
    return [left, flip(left, 110)]


# A window is shut until its day comes. Then it is lit, until the player has taken its gift.
scene('events/window_shut', 220, 230, closed_shutters(dusky('lagoon', .15)), sill)
for name in ('fang', 'iron', 'sky'):
    scene(f'events/window_shut_{name}', 220, 230, closed_shutters(dusky(name)), sill)
scene('events/window_waiting', 220, 230, fold(pane, 'spark', depth=0, top='light'), open_shutters(),
      sill)
scene('events/window_empty', 220, 230,
      wash(pane, 12, 200, '#34407C', '#232A5C'),
      line('110 14  110 198', 'iron--', 7), line('52 110  168 110', 'iron--', 7),
      line(pane, 'ink', 6, closed=True), open_shutters(), sill)
