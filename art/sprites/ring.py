"""Draws the battle screen: ribbon, board, plates, chains, gadget slots, and the ring around them.

`art/draw art/sprites/ring.py` writes most sprites to `frames`.
"""
from scenery import *

# The ribbon has the shape of the golden title of great moments (awards.py), but no crown. Its rim
# is white and its field is grey: when the game colours it, the rim is bright and the field deep.
FIELD = '#7C8694', '#6C7584', '#5B6472', '#4C5461'
picture('ui/battle_ribbon', 820, 190,
        pair(fold('4 52  132 38  132 160  4 146  28 99', soft('slate', .2, '-'), depth=.3), 410),
        fold('106 8  714 8  762 50  762 136  714 178  106 178  58 136  58 50', 'white', depth=.2,
             shine=True),
        fold('116 26  704 26  742 60  742 124  704 156  116 156  78 124  78 60', FIELD, depth=.12,
             top='shade', outline=5),
        flat('120 36  700 36  732 64  732 92  88 92  88 64', 'white', .07),
        pen=8)
icon('effects/flash',
     line(star(64, 64, 60, 26, 8), 'ink', 4, closed=True),
     flat(star(64, 64, 60, 26, 8), 'spark'),
     flat(star(64, 64, 50, 24, 8), 'spark+'),
     flat(star(64, 64, 40, 20, 8), 'white'))

# ---------------------------------------------------------------- the board and its frame
# The board hangs in a timber frame with brass corners. The game stretches the middle of each side,
# so the light is painted on here instead of being calculated for each facet.

# The sides of the frame: top, right, bottom, left. Each has an outer bevel and its colour, then an
# inner bevel and its colour.
SIDES = (('37 3  139 3  124 18  52 18', '#F4BE7C',
          '52 18  124 18  130 34  46 34', 'wood'),
         ('139 3  173 37  158 52  124 18 / 173 37  173 139  158 124  158 52', '#B0682F',
          '158 52  158 124  142 130  142 46', 'wood-'),
         ('37 173  139 173  124 158  52 158 / 173 139  139 173  124 158  158 124', 'wood--',
          '52 158  124 158  130 142  46 142', '#9C5A2C'),
         ('3 37  37 3  52 18  18 52 / 3 139  37 173  52 158  18 124 / 3 37  3 139  18 124  18 52',
          '#DD9552',
          '18 52  18 124  34 130  34 46', '#B0682F'))
BRACKET = '3 70  3 37  37 3  70 3  62 35  46 35  35 46  35 62'


def bracket(degrees, upper, lower):
    """Draws a brass corner with a nail at the upper left, and then turns it to its place.

    `upper` and `lower` are the colours of its outer and its inner half.
    """
    parts = [flat(BRACKET, lower),
             flat('3 70  3 37  37 3  70 3  66 18  44 18  18 44  18 66', upper),
             line(BRACKET, 'ink', 5, closed=True),
             flat(kite(29, 29, 9), 'ink'), flat(kite(29, 28, 5), 'canvas+')]
    return turn(parts, degrees, 88, 88)


picture('frames/board_frame', 176, 176,
        flat(plate(3, 3, 170, 170, 34), 'wood-'),
        [[flat(outer, outer_colour), flat(inner, inner_colour)]
         for outer, outer_colour, inner, inner_colour in SIDES],
        flat(plate(32, 32, 112, 112, 24), 'ink'),
        line(plate(3, 3, 170, 170, 34)[0], 'ink', 6, closed=True),
        bracket(0, 'spark+', 'spark'), bracket(90, 'spark', 'spark-'),
        bracket(180, 'spark-', 'spark--'), bracket(270, 'spark', 'spark-'), pen=6)
picture('frames/board_well', 96, 96, flat(plate(0, 0, 96, 96, 22), '#0F2A42'))


def board_cell(name, back, front, foot):
    """Writes a cell of the board, which is sunk into it.

    Its upper edge lies in the shade, its floor gets lighter from `back` to `front`, and light falls
    on its lower edge, `foot`.
    """
    picture(f'frames/board_cell_{name}', 128, 128,
            flat(plate(3, 3, 122, 122, 18), foot),
            wash(plate(3, 3, 122, 118, 18), 3, 121, back, front),
            flat('21 3  107 3  125 21  125 28  106 10  22 10  3 28  3 21', '#0B2136', .6))


# The shades of both cells are close to each other, and calm, so that the figures shine.
board_cell('a', '#234B6B', '#2F6387', '#5B9CC4')
board_cell('b', '#193A56', '#234E70', '#437EA6')

# ---------------------------------------------------------------- the plate above the board

# A battle's news stands on this plate. Only words that spring up stand on the ribbon. Red is for
# what the opponent does, and for the moment from which both hit harder. Cream is for rules, which
# take longer to read.
for name, colours in (('battle_plate', 'sky'), ('battle_plate_enemy', 'ember'),
                      ('battle_plate_rule', 'canvas')):
    light, base, shade, deep = ramp(colours)
    picture(f'frames/{name}', 88, 88,
            flat(plate(3, 3, 82, 82, 20), deep),
            flat(plate(5, 5, 78, 73, 18), light),
            flat(plate(7, 10, 74, 68, 16), mix(base, shade, .35)),
            flat('7 44  81 44  81 62  65 78  23 78  7 62', mix(base, shade, .55)),
            line(plate(3, 3, 82, 82, 20)[0], 'ink', 6, closed=True))

# ---------------------------------------------------------------- a chain

# A line of light leads through the figures of a chain, and each of them stands on a lit floor. The
# game gives the light the colour of the figures. The core of the line and the rims stay white.
picture('frames/chain_light', 16, 64,
        wash(plate(0, 0, 16, 64), 0, 64, ('white', 0), ('white', .25), ('white', .95), 'white',
             ('white', .95), ('white', .25), ('white', 0)))
picture('frames/chain_core', 64, 64, flat(plate(0, 0, 64, 64, 20), 'white'))
picture('frames/chain_link', 64, 64,
        flat(plate(0, 0, 64, 64, 20), 'ink'), flat(plate(10, 10, 44, 44, 13), 'white'))

# The floor is 120 wide. Around it, its light gets weaker in steps that are too fine to be seen.
picture('frames/chain_floor', 160, 160,
        [flat(plate(20 - reach, 20 - reach, 120 + 2 * reach, 120 + 2 * reach, 18 + reach * .6),
              'white', .09)
         for reach in range(18, 0, -2)],
        flat(plate(20, 20, 120, 120, 18), 'white'),
        # darker below the figure, which has the same colour
        shone_on(plate(20, 20, 120, 120, 18), 80, 80, 84, 'ink', .6, FADING_SHADOW))
picture('frames/board_cell_selected', 128, 128,
        line(plate(5, 5, 118, 118, 17), 'white', 6, closed=True))

# ---------------------------------------------------------------- the gadgets below the board

# A slot is a glass vessel in a metal rim. The game gives the well and the charge the colour of the
# slot's figure: a deep one for the well, so that the bright charge stands out.
RIM = plate(4, 4, 120, 120, 22)[0]
WELL = plate(13, 13, 102, 102, 18)[0]
# The sides of the rim, clockwise from the upper one.
RIM_TONES = ('#F2FAFF', '#B9D3E6', '#7F9DB8', '#6485A2', '#55738F', '#6485A2', '#9DBAD0', '#D6E8F4')
picture('slots/gadget_well', 128, 128,
        wash([RIM], 4, 124, '#5A5A5A', '#868686'),
        shone_on([WELL], 64, 60, 58, 'white', .55))
picture('slots/gadget_rim', 128, 128,
        [flat(side, tone) for side, tone in zip(rim_sides(RIM, WELL), RIM_TONES)],
        line([WELL], 'ink', 4, closed=True), line([RIM], 'ink', 6, closed=True),
        # a gleam on the glass
        flat('19 38  24 33  24 88  19 88', 'white', .55))
picture('slots/charge', 32, 32, wash(plate(0, 0, 32, 32), 0, 32, 'white', '#D2D2D2'))
# Covers the well of a slot that isn't open yet.
LOCKED_TONES = ('#A9C0D2', '#8BA4B8', '#6C879D', '#5B758B', '#516A80', '#5B758B', '#7D97AC',
                '#9AB3C6')
picture('slots/gadget_locked', 128, 128,
        wash([RIM], 4, 124, '#5F7A91', '#8199AC'),
        [flat(side, tone) for side, tone in zip(rim_sides(RIM, WELL), LOCKED_TONES)],
        line([RIM], 'ink', 6, closed=True))

# ---------------------------------------------------------------- the ring

# A soft upright post beside the board, with a light and a dark side. The game colours it.
picture('frames/ring_post', 48, 16,
        flat(plate(0, 0, 48, 16), 'white', .12), flat(plate(0, 0, 12, 16), 'white', .12),
        flat(plate(38, 0, 10, 16), 'ink', .25))

# The front edge of the floor: a padded roll. The place gives it its colour.
picture('frames/ring_rim', 16, 24,
        flat(plate(0, 0, 16, 24), 'ink'), flat(plate(0, 4, 16, 16), '#C8C8C8'),
        flat(plate(0, 4, 16, 6), 'white'), flat(plate(0, 16, 16, 4), '#8C8C8C'))
