"""Draws the Kite Fair: its ground, the awning, the prize kites and the winch."""
import grounds
from scenery import *

luck.seed(7)

# ---------------------------------------------------------------- the ground

scene('events/fair/ground', 1080, 1920,
    # the sky with the sun and clouds; the prizes fly high up, so only small kites are below them
    wash(plate(0, 0, 1080, 1200), 100, 1080, '#3B2A68', '#7A3F86', '#D0608A', '#F9A070', '#FFDC96'),
    [flat(ngon(540, 1010, radius, 12, 15), 'canvas+', opacity)
     for radius, opacity in ((400, .12), (290, .22), (200, .9))],
    far('#F08A80', .6,
        fold(place('cloud', 130, 850, 360), 'canvas'),
        fold(place(flip('cloud'), 960, 800, 340), 'canvas')),
    far('#A04E88', .4,
        [flyer(x, y, size, name, angle)
         for x, y, size, name, angle in ((204, 770, 16, 'canvas', 10), (872, 880, 18, 'sky', -12),
                                         (410, 850, 14, 'rose', -16), (680, 830, 13, 'fang', 12))]),
    # the hills, the water and the light on it
    far('#F9A070', .6,
        land('0 960  90 900  200 990  300 1010  400 1070  690 1070  800 1000  900 980  1000 890  '
             '1080 940', 'fang', 1120)),
    flat(plate(0, 1070, 1080, 140), '#C9787E'),
    [flat(oval(540, y, width, 4, 6), 'canvas+', .6) for y, width in ((1082, 190), (1100, 140))],
    # the tents and the people before them
    far('#E88A80', .4, tent(300, 1120, 170, 140, 'sky'), tent(790, 1120, 170, 140, 'fang')),
    far('#B65C86', .14, tent(100, 1170, 290, 240, 'rose'), tent(980, 1170, 290, 240, 'ember')),
    crowd(-10, 1100, 1150, 19, ['#6B3470', '#7A3F78', '#5A2C66']),
    # the deck, with light on it, and its railing
    grounds.deck(1230, 1920, grounds.steps('#B8456A', '#8E2F56'), '#5A1A40', seed=7),
    grounds.pool(540, 1640, 620, 180, '#FFD08A'),
    wash(plate(0, 1230, 1080, 690), 1230, 1920, ('#3A1533', .1), ('#3A1533', .55)),
    fold('-30 1186  1110 1186  1110 1226  -30 1226', 'wood', depth=0, top='light'),
    fold(plate(-20, 1222, 1120, 64), 'wood', 'shade: -30 1217  1110 1217  1110 1236  -30 1236',
         'deep: -30 1273  1110 1273  1110 1291  -30 1291', depth=0))

# ---------------------------------------------------------------- the awning


def scallop(x, colours):
    """Returns one of the flaps along the lower edge of the awning."""
    return fold(f'{x} 100  {x + 120} 100  {x + 120} 204  {x + 90} 234  {x + 30} 234  {x} 204',
                colours, f'shade: {x - 9} 90  {x + 129} 90  {x + 129} 178  {x - 9} 178', depth=0)


scene('events/fair/awning', 1080, 240,
    [scallop(120 * i, 'rose' if i % 2 else 'canvas') for i in range(9)],
    fold(plate(-20, -20, 1120, 178), 'rose', 'deep: -30 -30  1110 -30  1110 142  -30 142',
         'spark: -30 142  1110 142  1110 170  -30 170', depth=0),
    # darker stripes above the flaps
    flat([plate(x, 0, 120, 142)[0] for x in range(0, 1080, 240)], 'ink', .16))

# ---------------------------------------------------------------- the kites

# The prize kites: the ramps of the kite and of the bow on its string.
STRING = '120 350  112 420  130 470  120 520'
for name, bow in dict(sky='rose', rose='spark', mint='fang').items():
    scene(f'events/fair/kite_{name}', 240, 568,
        line(STRING, 'ink', 10),
        line(STRING, 'canvas', 4),
        fold('102 452  128 464  154 452  154 484  128 472  102 484', bow, outline=4),
        fold(ring(120, 534, 28, 13, 8, 22.5), 'wood', outline=5),
        fold('120 8  234 156  120 364  6 156', name,
             'canvas: 120 0  240 0  240 156  120 156 / 0 156  120 156  120 400  0 400',
             'shade: 120 156  240 156  240 400  120 400', 'light: 120 0  240 0  240 156  120 156',
             depth=0),
        line('120 14  120 356', 'wood-', 4),
        line('14 156  226 156', 'wood-', 4),
        # the field on which the prize is painted
        fold('120 50  202 156  120 300  38 156', 'canvas', depth=.12, outline=5))

# A kite with five bulbs on each of its edges.
BULB_EDGES = edges(shape('180 40  326 223  180 470  34 223')[0])
BULBS = [start + (end - start) * i / 5 for start, end in BULB_EDGES for i in range(5)]
scene('events/fair/kite_lit', 360, 520,
    fold('180 8  354 222  180 512  6 222', 'spark', depth=.3, top='shade'),
    [[flat(ngon(bulb.real, bulb.imag, 10, 6), 'spark--', .55),
      flat(ngon(bulb.real, bulb.imag, 7, 6), 'white')]
     for bulb in BULBS])

# ---------------------------------------------------------------- the winch

scene('events/fair/winch', 340, 220,
    # the crossed bars that carry the kite
    [fold(band(path, 15), 'slate', outline=5)
     for path in ('146 0  204 46  140 100', '194 0  136 46  200 100')],
    # the box with its lid and a sign
    fold('70 100  270 100  290 212  50 212', 'sky', depth=.3),
    fold(plate(56, 84, 228, 32, 9), 'spark', outline=5),
    fold(kite(170, 162, 32), 'spark', outline=5),
    # the crank
    fold(band('278 160  314 160  314 110', 15), 'iron', outline=5),
    fold(plate(294, 72, 40, 50, 11), 'rose', outline=5))
