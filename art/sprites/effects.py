"""Draws what flies, bursts and clings in a battle, and some small signs."""
from scenery import *

# ---------------------------------------------------------------- hits

def impact(colours):
    """Returns a blow at its first moment: a white flash in a jagged burst, with light around it."""
    return [glow(64, 64, 64, colours, .9),
            line(star(64, 64, 56, 25, 9, 8), 'ink', 5, closed=True),
            flat(star(64, 64, 56, 25, 9, 8), colours),
            flat(star(64, 64, 43, 22, 9, 8), colours + '+'),
            flat(star(64, 64, 33, 15, 9, 8), 'white')]


# The element, its ramp and its symbol.
for element, colours, symbol in (
        ('fire', 'ember', 'flame'), ('ice', 'frost', 'crystal'), ('poison', 'lime', 'drop'),
        ('electro', 'spark', 'bolt'), ('beast', 'fang', 'claw')):
    picture(f'effects/hit_{element}', 128, 128, impact('sky' if element == 'ice' else colours))

    # The pieces of which the trails of shots consist. They have a bright heart and an outline, so
    # that they stand out from every sky.
    piece = symbol
    if element == 'ice':
        piece = '| 64 4  92 44  64 124'             # a splinter: small crystals look like flames
    elif element == 'beast':
        piece = '| 64 4  80 36  82 72  64 124'      # a scratch, as claws leave it
    icon(f'effects/trail_{element}',
        line(place(piece, 64, 64, 104), 'ink', 11, closed=True),
        flat(place(piece, 64, 64, 104), colours),
        flat(place(piece, 64, 68, 62), colours + '+'),
        flat(place(piece, 64, 71, 30), 'white'))

    # The pieces that fly off where a blow lands.
    icon(f'effects/shard_{element}',
        line('| 64 4  96 52  64 124', 'ink', 12, closed=True),
        flat('| 64 4  96 52  64 124', 'sky' if element == 'ice' else colours),
        flat('| 64 24  82 54  64 100', colours + '+'),
        flat('| 64 36  74 55  64 82', 'white'))

# A shock wave: a ring that is bright at its edge and fades inwards.
FADING_INWARDS = (0, 0), (78, 0), (88, .4), (94, 1), (97, 1), (100, 0)
picture('effects/wave', 128, 128, glow(64, 64, 63, 'white', 1, FADING_INWARDS), pen=0)

for colours in ('spark', 'leaf'):
    icon(f'effects/burst_{colours}', sprite('effects/burst', ember=colours))

# ---------------------------------------------------------------- on fighters and figures

icon('effects/heal',
    fold(place('plus', 64, 64, 90), 'leaf', outline=6),
    [fold(place('plus', x, y, 28), 'leaf', outline=4) for x, y in ((14, 20), (116, 30), (18, 112))])

# A block of ice with a cap of snow. The ice is pale, so that even a crystal in it looks frozen, but the figure's colour
# can still be seen.
EDGE = '22 7  106 7  121 22  121 106  106 121  22 121  7 106  7 22'
icon('effects/freeze',
    flat('22 4  106 4  124 22  124 106  106 124  22 124  4 106  4 22', 'slate--', .22),
    flat('22 4  106 4  124 22  124 106  106 124  22 124  4 106  4 22', 'frost+', .3),
    # a reflection, and a crack
    flat('84 30  100 30  34 116  18 116', 'white', .16),
    line('118 62  98 72  104 88  84 98  88 118', 'white', 3.5),
    line('98 72  80 66', 'white', 3.5),
    line(EDGE, 'frost--', 16, closed=True),
    line(EDGE, 'frost+', 10, closed=True),
    # the snow
    fold('20 2  108 2  126 20  126 38  117 54  108 34  96 24  86 34  76 22  62 20  50 24  40 42  '
         '32 28  22 28  13 46  2 36  2 20', 'white', depth=.3, outline=4),
    fit=0)

# A round cloud with a dark rim and a white middle.
LOBES = (36, 76, 30), (64, 44, 34), (94, 72, 30), (66, 84, 32)
icon('effects/smoke',
    [flat(ngon(x, y, radius, 12), 'slate-') for x, y, radius in LOBES],
    [flat(ngon(x, y, radius - 5, 12), 'canvas-') for x, y, radius in LOBES],
    [flat(ngon(x - 2, y - 4, radius - 10, 12), 'white') for x, y, radius in LOBES])

# The stars that a dizzy fighter sees.
icon('effects/dizzy',
    [fold(place('star', x, y, 36), 'spark', outline=4) for x, y in ((20, 70), (64, 50), (108, 70))],
    fit=116)

icon('effects/shield_buff', sprite('boosters/shield', slate='sky'))

# What stands on something has this shadow. The templates make it flat.
picture('effects/shadow', 128, 128, glow(64, 64, 64, '#06121C', .66, FADING_SHADOW), pen=0)

# ---------------------------------------------------------------- particles

# The white one takes any colour.
icon('effects/kite', fold('kite', 'white'))
icon('effects/star', fold('star', 'spark'))

# ---------------------------------------------------------------- light

# Light behind things, white or golden. It fades evenly. The game colours and stretches it.
picture('effects/light', 128, 128, glow(64, 64, 60, '#FFFFFF', .85), pen=0)
picture('effects/glow', 128, 128,
    glow(64, 64, 60, '#FFD22E', .5), glow(64, 64, 48, '#FFF3C9', .7), pen=0)

# ---------------------------------------------------------------- other things

# Glows in the sea.
TENTACLES = ('38 70  32 92  42 118', '64 72  58 94  66 122', '90 70  98 92  88 118')
icon('effects/jellyfish',
    [line(tentacle, 'ink', 17) for tentacle in TENTACLES],
    [line(tentacle, 'mint+', 8) for tentacle in TENTACLES],
    fold('| 84 6  110 24  122 60  108 76  92 68  78 78', 'mint', shine=True),
    eyes(64, 50, .8),
    pen=8)

icon('ui/star_empty', fold('star', 'iron', depth=.2))
icon('ui/star_next', fold('star', 'spark'), flat(place('star', 64, 67, 64), 'ink'))
icon('ui/guide_arrow', fold('| 84 6  84 66  116 66  64 124', 'spark', depth=.4))
icon('slots/pip_empty', fold('64 12  108 64  64 116  20 64', 'lagoon'), fit=0)
