"""Draws the lenses of the lighthouse, the stones for them, and the wall of the lamp room."""
import random

import grounds
from scenery import *


def stone(x, y, size, colours, outline=6):
    """Returns a cut stone with eight sides."""
    return fold(ngon(x, y, size, 8, 22.5), colours, depth=.62, outline=outline, shine=True)


MOUNT = fold(ring(64, 64, 60, 40, 8, 22.5), 'iron', depth=.4)


def signed_stone(x, y, size, colours, symbol):
    """Returns a loose stone into which the sign of its element is cut. Its lower edge is lit."""
    sign = place(symbol, x, y, size * 1.06)
    return [
        fold(ngon(x, y, size, 8, 22.5), colours, depth=.34, shine=True),
        flat(moved(sign, lambda point: point + size * .06j), f'{colours}+'),
        flat(sign, f'{colours}--')]


# The name of a lens, its ramp, and the sign of its element.
for name, colours, symbol in (
        ('red', 'ember', 'flame'), ('ice', 'frost', 'crystal'), ('poison', 'lime', 'drop'),
        ('electro', 'spark', 'bolt'), ('beast', 'fang', 'claw'), ('onix', 'lagoon', 'star')):
    icon(f'tower/{name}_stone', MOUNT, stone(64, 64, 44, colours, outline=5))
    icon(f'tower/{name}_stone_slot',
        signed_stone(94, 38, 32, colours, symbol),
        signed_stone(48, 74, 46, colours, symbol))

# Stones for any lens.
icon('tower/stones', [
    stone(92, 44, 28, 'frost'),
    stone(34, 50, 26, 'lime'),
    stone(64, 80, 40, 'ember')])

# The lens that the player still has to choose.
icon('tower/select_stone',
    MOUNT,
    fold(ngon(64, 64, 44, 8, 22.5), 'canvas', depth=.5, outline=5),
    flat(place('question', 64, 64, 48), 'wood'))

# ---------------------------------------------------------------- the wall of the lamp room


def masonry():
    """Returns the stones of the wall, each with a light upper edge."""
    dice = random.Random(8)
    tones = grounds.steps('#6571BE', '#5360AC')
    stones = []
    for y in range(0, 900, 50):
        x = -dice.uniform(0, 120)
        while x < 1080:
            next_x = x + dice.uniform(110, 190)
            stones += grounds.lit_stone(x, next_x - 6, y, y + 46, dice.choice(tones), '#7C88D2',
                                        edge_bottom=y + 4)
            x = next_x
    return grounds.patchwork(stones)


# The game stretches it to nearly twice its height.
scene('tower/wall', 1080, 900,
      flat(plate(0, 0, 1080, 900), '#3F4790'),
      masonry(),
      grounds.pool(540, 250, 640, 270, '#FFE0A8', .09),
      wash(plate(0, 0, 1080, 60), 0, 60, ('#141A3C', .55), ('#141A3C', 0)),
      wash(plate(0, 340, 1080, 560), 340, 900, ('#1A2052', 0), ('#1A2052', .55)))
