"""Draws what the pages stand on: floors, walls and cloth, each place in a hue of its own.

They are lighter than the panels that lie on them. `art/draw art/sprites/grounds.py` writes the
sprites in `backgrounds`.
"""
import random

from grounds import *       # art/grounds.py, not this file
from scenery import shone_on, wash

# ---------------------------------------------------------------- boards
# They are white, so that each place can colour them.

picture('backgrounds/floor', 1080, 960,
        deck(0, 960, steps('#FFFFFF', '#D2D2DC'), '#9A9AA8', seed=6),
        pool(540, 330, 560, 170, '#FFFFFF', .16),
        wash(plate(0, 0, 1080, 130), 0, 130, ('#101830', .6), ('#101830', 0)),
        wash(plate(0, 300, 1080, 660), 300, 960, ('#101830', 0), ('#101830', .45)),
        pen=0)

# ---------------------------------------------------------------- while something loads
# Sailcloth with the seams of a kite, lit from above.

CLOTH = steps('#3A86A8', '#245A80')
SHADE = '#0A2C38'
# The facets of the cloth from the top to the bottom, each with the number of its tone in CLOTH.
FACETS = (('0 0  540 0  270 420  0 300', 0), ('540 0  1080 0  1080 300  810 420', 1),
          ('540 0  810 420  540 840  270 420', 0),
          ('0 300  270 420  0 840', 2), ('1080 300  1080 840  810 420', 1),
          ('270 420  540 840  270 1260  0 840', 1), ('810 420  1080 840  810 1260  540 840', 2),
          ('0 840  270 1260  0 1680', 3), ('1080 840  1080 1680  810 1260', 2),
          ('540 840  810 1260  540 1680  270 1260', 2),
          ('270 1260  540 1680  380 1920  0 1920  0 1680', 3),
          ('810 1260  1080 1680  1080 1920  700 1920  540 1680', 2),
          ('540 1680  700 1920  380 1920', 3))
picture('backgrounds/page', 1080, 1920,
        flat(plate(0, 0, 1080, 1920), CLOTH[2]),
        [flat(patch, CLOTH[tone]) for patch, tone in FACETS],
        pool(540, 620, 620, 520, '#7FE0E4', .06),
        wash(plate(0, 900, 1080, 1020), 900, 1920, (SHADE, 0), (SHADE, .55)), pen=0)

# ---------------------------------------------------------------- the shop's stall
# Warm boards in the shadow of the awning, with goods in the corners.

TAR = '#3A1C14'
picture('backgrounds/stall', 1080, 1920,
        wall(0, 1920, steps('#A46236', '#8A4D2A'), '#64321C', '#BC7844'),
        pool(540, 760, 640, 620, '#FFE0A0', .06),
        wash(plate(0, 0, 1080, 420), 0, 420, (TAR, .75), (TAR, 0)),
        wash(plate(0, 1100, 1080, 820), 1100, 1920, (TAR, 0), (TAR, .5)), pen=0)

# ---------------------------------------------------------------- the hero's cupboard
# The calm wall behind his shelves: whole boards in close tones.


def cupboard_board(i):
    """Draws board number i with its seam and its lit edge."""
    x = i * 120
    tone = ('#82405B', '#7A3A56', '#7E3D59')[i % 3]
    return [flat(plate(x, 0, 120, 840), tone), flat(plate(x, 0, 4, 840), '#57263F'),
            flat(plate(x + 4, 0, 4, 840), '#91506B')]


picture('backgrounds/cupboard', 1080, 840,
        [cupboard_board(i) for i in range(9)],
        # A lamp above the shelves lights their middle, and the corners stay dark.
        wash(plate(0, 300, 1080, 540), 300, 840, ('#2A1024', 0), ('#2A1024', .55)),
        shone_on(plate(0, 0, 1080, 840), 540, 240, 680, '#FFB98A', .42),
        wash(plate(0, 0, 1080, 110), 0, 110, ('#2A1024', .7), ('#2A1024', 0)), pen=0)

# ---------------------------------------------------------------- behind leaderboards and lists
# Sailcloth that hangs down. It is white, because each page gives it the colour of its place.


def hanging_folds():
    """Returns the folds of the cloth for `patchwork`, each with a darker seam at its left side."""
    dice = random.Random(2)
    pieces = []
    x = 0
    while x < 1080:
        width = dice.choice((60, 90, 120))
        tone = dice.choice(('#FFFFFF', '#F1F1F4', '#E4E4EA', '#D8D8E0'))
        # The cloth hangs a little aslant: 24 further right at the lower edge.
        pieces.append(([(x, 0), (x + width, 0), (x + width + 24, 900), (x + 24, 900)], tone))
        pieces.append(([(x, 0), (x + 5, 0), (x + 33, 900), (x + 24, 900)], '#BCBCC8'))
        x += width
    return pieces


picture('backgrounds/cloth', 1080, 900,
        flat(plate(0, 0, 1080, 900), '#E4E4EA'), patchwork(hanging_folds()),
        pool(540, 210, 620, 210, '#FFFFFF', .25),
        wash(plate(0, 0, 1080, 60), 0, 60, ('#101830', .5), ('#101830', 0)),
        wash(plate(0, 300, 1080, 600), 300, 900, ('#101830', 0), ('#101830', .42)),
        flat(plate(0, 0, 1080, 10), 'white'), pen=0)
