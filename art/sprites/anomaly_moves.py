"""Draws the moves that help against the anomalies of event maps, each on a piece of the board.

`art/draw art/sprites/anomaly_moves.py` writes the sprites to `events/moves`. They are 3 x 2 cells
large. Prefabs/Events/Anomalies shows them before a battle.
"""
from scenery import *

CELL = 128


def middle(column, row):
    """Returns the middle of a cell."""
    return complex((column + .5) * CELL, (row + .5) * CELL)


def cell(column, row):
    left, top = column * CELL, row * CELL
    return [flat(plate(left + 4, top + 4, CELL - 8, CELL - 8, 16), '#35708E'),
            flat(plate(left + 8, top + 10, CELL - 16, CELL - 18, 14), '#1D4560')]


def thing(name, column, row, size=100):
    """Draws a figure or a block in its cell."""
    at = middle(column, row)
    return place(sprite(name), at.real, at.imag, size)


def band_of_chain(points, tone, width, plate_radius):
    """Draws one colour of a chain: a band, and a plate below each figure."""
    plates = [flat(ngon(point.real, point.imag, plate_radius, 8, 22.5), tone) for point in points]
    return [line(points, tone, width), plates]


def chain(cells, colours):
    """Draws a chain through these cells, as on the board."""
    points = [middle(*at) for at in cells]
    return [band_of_chain(points, 'ink', 54, 65), band_of_chain(points, 'white', 44, 60),
            band_of_chain(points, colours, 32, 54)]


def move(key, chained, colours, path, others):
    """Writes the picture for an anomaly.

    `path` has the cells of the chain, which consists of the figure `chained`. `others` has the
    things in the other cells, each with its column and its row.
    """
    scene(f'events/moves/{key}', 3 * CELL, 2 * CELL,
        flat(plate(0, 0, 3 * CELL, 2 * CELL, 20), 'ink'),
        [cell(column, row) for column in range(3) for row in range(2)],
        [thing(name, column, row) for name, column, row in others],
        chain(path, colours),
        [thing(chained, *at, 92) for at in path])


ROW = (0, 1), (1, 1), (2, 1)
AROUND = (0, 0), (0, 1), (1, 1), (2, 1), (2, 0)

# The chain has to run around what blocks the board: a hole, or a frozen figure.
move('meteorite', 'figures/fire', 'ember', AROUND, [('blocks/crater', 1, 0)])
move('freeze', 'figures/fire', 'ember', AROUND,
     [('figures/poison', 1, 0), ('effects/freeze', 1, 0)])

# The chain has to run beside what it breaks.
for key, block in dict(rockfall='blocks/stone', ashes='blocks/soot', zombie_hand='blocks/kelp',
                       virus='blocks/mildew', repair_block='blocks/crate_3', lava='blocks/coals',
                       dynamite='blocks/firework').items():
    move(key, 'figures/electro', 'spark', ROW,
         [('figures/poison', 0, 0), (block, 1, 0), ('figures/beast', 2, 0)])

# These figures themselves help.
for key, figure in dict(radiation='figures/rad_tablet', security_system='figures/keyboard',
                        super_mutant='figures/mut_tablet').items():
    move(key, figure, 'mint', ROW,
         [('figures/fire', 0, 0), ('figures/electro', 1, 0), ('figures/beast', 2, 0)])
