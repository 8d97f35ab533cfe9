"""Draws what flies, bursts and clings in a battle, and some small signs."""
from scenery import *

# ---------------------------------------------------------------- hits

def impact(colours):
    """Returns a blow at its first moment: a white flash in a jagged burst, whose light shines around it."""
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

    # The pieces that a blow throws out, and of which the trails of shots consist. They have a bright
    # heart, and an outline, so that they stand out from every sky. Small crystals would look like
    # flames, so ice has splinters. Claws leave scratches.
    pieces = {'ice': '| 64 4  92 44  64 124', 'beast': '| 64 4  80 36  82 72  64 124'}
    piece = pieces.get(element, symbol)
    icon(f'effects/trail_{element}',
        line(place(piece, 64, 64, 104), 'ink', 11, closed=True),
        flat(place(piece, 64, 64, 104), colours),
        flat(place(piece, 64, 68, 62), colours + '+'),
        flat(place(piece, 64, 71, 30), 'white'))

for colours in ('spark', 'leaf'):
    icon(f'effects/burst_{colours}', sprite('effects/burst', ember=colours))

# ---------------------------------------------------------------- on fighters and figures

icon('effects/heal',
    fold(place('plus', 64, 64, 90), 'leaf', outline=6),
    [fold(place('plus', x, y, 28), 'leaf', outline=4) for x, y in ((14, 20), (116, 30), (18, 112))])

# A block of ice with a cap of snow. It is so deep blue that the crystal in it isn't taken for a free
# one.
EDGE = '22 7  106 7  121 22  121 106  106 121  22 121  7 106  7 22'
icon('effects/freeze',
    flat('22 4  106 4  124 22  124 106  106 124  22 124  4 106  4 22', '#1C63B8', .42),
    # two reflections, and a crack
    flat('74 30  98 30  40 116  16 116', 'white', .2),
    flat('110 34  120 34  70 116  58 116', 'white', .2),
    line('118 62  98 72  104 88  84 98  88 118', 'white', 3.5),
    line('98 72  80 66', 'white', 3.5),
    line(EDGE, 'frost--', 13, closed=True),
    line(EDGE, 'frost+', 7, closed=True),
    # the snow
    fold('20 2  108 2  126 20  126 44  117 62  108 42  96 34  88 52  78 36  64 30  52 38  44 60  '
         '34 40  22 36  13 54  2 42  2 20', 'white', depth=.3, outline=4),
    fit=0)

icon('effects/smoke',
    flat('8 80  22 50  46 44  60 18  92 24  104 50  122 66  112 96  80 108  34 104', 'canvas'),
    flat('8 80  30 88  62 78  84 90  112 70  122 66  112 96  80 108  34 104', 'canvas-'),
    flat('30 54  46 44  60 18  92 24  76 32  66 52  46 60', 'white'))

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
icon('ui/guide_arrow', fold('| 84 6  84 66  116 66  64 124', 'spark', depth=.4))
icon('slots/pip_empty', fold('64 12  108 64  64 116  20 64', 'lagoon'), fit=0)
