"""Draws the parts of clan emblems.

The game puts an emblem together from a form, a pattern, a border and a symbol. It gives the white
form the clan's first colour, and the white pattern the second. The border and the symbol keep the
colours that they have here. The file names are fixed, so some have a spelling of their own.
"""
# An example of a finished emblem.
icon('emblems/harbour_watch', emblem('shield', 'sky', 'canvas: chevron', 'anchor', 'spark'))


def joined(shapes):
    """Joins several shapes to one."""
    return [loop for form in shapes for loop in form]


# ---------------------------------------------------------------- forms and borders

FORMS = dict(
    shield='| 64 6  116 16  116 72  96 102  64 122',
    kite='| 64 4  124 56  64 124',
    sail='| 100 8  122 112  64 122',
    wheel=cog(64, 64, 62, 50),
    drop='| 64 4  100 34  118 68  104 104  80 122',
    hexagon=ngon(64, 64, 60, 6),
    flag='6 14  122 14  122 118  64 102  6 118',
    bell='| 78 6  110 28  112 80  122 112  86 122')

CENTRE = 64 + 64j
for name, form in FORMS.items():
    # A bit smaller than drawn, so that the border fits into the picture.
    form = moved(form, lambda point: CENTRE + (point - CENTRE) * .94)
    # One shadow lies over the whole cloth. Facets would cut the pattern at each corner.
    icon(f'emblems/form_{name}',
        fold(form, 'white', 'shade: 128 20  128 128  20 128', depth=0, outline=0), fit=0)
    icon(f'emblems/border_{name}',
        line(form, '#10222E', 13, closed=True),
        line(form, 'spark', 5, closed=True),
        fit=0)


# ---------------------------------------------------------------- patterns


def grid(step, cell):
    """Returns a pattern that has the shape `cell(x, y)` at every point of a grid."""
    return joined(cell(x, y) for x in range(0, 129, step) for y in range(0, 129, step))


def checkered(step, cell):
    """Returns a grid of which every second point is empty, as on a chessboard."""
    return grid(step, lambda x, y: cell(x, y) if (x + y) // step % 2 else [])


def bars(width, step, degrees=0):
    """Returns parallel bars: upright ones, or turned by some degrees."""
    return joined(turn(plate(x, -40, width, 210), degrees) for x in range(-40, 170, step))


def zigzags(step, height, width):
    """Returns zigzag lines, one below the other. They turn after each `step`."""
    lines = []
    for y in range(0, 140, 26):
        corners = [f'{x} {y + height * (i % 2)}' for i, x in enumerate(range(0, 140, step))]
        lines += band(' '.join(corners), width)
    return lines


def hole(form):
    """Turns a shape of one loop into a hole: the loop runs the other way round."""
    return [form[0][::-1]]


def honeycomb(x, y):
    is_shifted_row = y // 26 % 2 == 1
    return ngon(x + 13 if is_shifted_row else x, y, 12, 6)


PATTERNS_OF_CLANS = dict(
    angle_down=joined(
        shape(f'14 {y}  64 {y + 40}  114 {y}  114 {y + 17}  64 {y + 57}  14 {y + 17}')
        for y in (0, 34, 68)),
    rays=[[CENTRE, polar(64, 64, 80, angle), polar(64, 64, 80, angle + 22.5)]
          for angle in range(0, 360, 45)],
    rombs=checkered(21, lambda x, y: ngon(x, y, 13, 4)),
    squares=grid(24, lambda x, y: plate(x, y, 15, 15)),
    test=plate(0, 0, 128, 128),
    triangles=grid(22, lambda x, y: shape(f'{x} {y + 18}  {x + 10} {y}  {x + 20} {y + 18}')),
    twirl=joined(around(band('64 64  84 52  92 26  74 4', 6, 24), 5)),
    waves=zigzags(14, 9, 11),
    chess=checkered(22, lambda x, y: plate(x, y, 22, 22)),
    chess_small=checkered(12, lambda x, y: plate(x, y, 12, 12)),
    circle_square=plate(30, 30, 68, 68) + hole(ngon(64, 64, 26, 12)),
    dots=checkered(17, lambda x, y: ngon(x, y, 7, 8)),
    hex=grid(26, honeycomb),
    lines_diagonal=bars(12, 24, 45),
    lines_half=joined(plate(x, 0, 11, 128) for x in (64, 86, 108)),
    lines_vert=bars(13, 26),
    lines_vert_thin=bars(6, 14),
    ripple=joined(ngon(64, 64, radius, 12) + hole(ngon(64, 64, radius - 8, 12))
                  for radius in (40, 24, 10)),
    rombs2=checkered(16, lambda x, y: ngon(x, y, 9, 4)),
    waves_rounded=zigzags(9, 6, 12),
    star_center=star(64, 64, 46, 22, 8),
    lines_half_horizont=joined(plate(0, y, 128, 11) for y in (64, 84, 104)),
    lines_half_diagonal=joined(turn(plate(x, -40, 12, 210), 45) for x in (64, 88, 112)))


def clipped(loop, hull):
    """Returns the part of a loop that lies inside a convex hull, which must run clockwise.

    It cuts the loop at one edge of the hull after the other.
    """
    for edge_start, edge_end in edges(hull):
        edge = edge_end - edge_start
        kept = []
        for start, end in edges(loop):
            # These are positive inside the hull's edge, and negative outside.
            start_side = cross(edge, start - edge_start)
            end_side = cross(edge, end - edge_start)

            if start_side >= 0:
                kept.append(start)
            if start_side * end_side < 0:
                crossing = start + (end - start) * start_side / (start_side - end_side)
                kept.append(crossing)
        loop = kept
        if not loop:
            return []
    return loop


# All forms are large enough for this circle, so no pattern reaches over the edge of a form.
CIRCLE = ngon(64, 64, 44, 12, 15)[0]
for name, loops in PATTERNS_OF_CLANS.items():
    pieces = [clipped(loop, CIRCLE) for loop in loops]
    icon(f'emblems/pattern_{name}', flat([piece for piece in pieces if piece], 'white'), fit=0)


# ---------------------------------------------------------------- symbols

SYMBOLS = dict(
    ancor='anchor', leaf='leaf', lighthing='bolt', moon='moon', paw='paw', sherif='star',
    shield='shield',
    bat='| 72 34  76 18  84 40  104 26  126 40  116 84  98 72  84 88  64 108',
    horseshoe='| 84 10  112 36  114 74  100 116  74 116  88 72  84 46  64 36',
    trident='| 64 2  74 26  70 60  88 54  90 30  82 24  100 4  116 24  108 30  104 66  72 80  '
            '72 124')
for name, form in SYMBOLS.items():
    icon(f'emblems/symbol_{name}', fold(form, 'canvas'))

# Propellers: one blade, and how many there are.
for name, blade, count in (('suriken', '60 58  60 4  104 4  84 50', 4),
                           ('bio', '56 58  40 12  64 2  92 14  74 58', 3)):
    icon(f'emblems/symbol_{name}',
        [fold(turned, 'canvas', outline=5) for turned in around(blade, count)],
        gem(64, 64, 12, 'spark'))

# A boxing glove. A pointing hand would look like a hint where to tap.
icon('emblems/symbol_hand', glove('canvas', 'spark'))

# A kestrel.
icon('emblems/symbol_eagle',
    fold('6 40  38 46  58 26  84 14  108 22  122 44  100 46  98 72  76 100  80 122  54 108  '
         '30 114  40 88  14 76  28 62', 'canvas'),
    # the beak and the eye
    fold('100 28  126 46  102 46', 'spark', outline=4),
    flat(ngon(92, 32, 5, 8), 'ink'))
icon('emblems/symbol_owl',
    fold('| 84 22  108 4  112 60  100 104  64 122', 'canvas'),
    [fold(ngon(x, 50, 20, 8, 22.5), 'spark', depth=0, outline=5) for x in (42, 86)],
    [flat(ngon(x, 50, 9, 8), 'ink') for x in (42, 86)],
    fold('56 64  72 64  64 82', 'ember', outline=4))
icon('emblems/symbol_sambrero',
    # the crown of the hat, its brim and its ribbon
    fold('| 82 22  92 64', 'canvas'),
    fold('2 74  34 62  94 62  126 74  104 96  24 96', 'canvas'),
    flat('38 52  90 52  92 63  36 63', 'ember'))

# A diver's helmet, which has the place of a skull.
icon('emblems/symbol_skull', sprite('items/helmet_diver', spark='canvas', wood='slate'))

# An eel.
icon('emblems/symbol_shake',
    fold(band('14 112  46 116  58 92  34 70  40 44  70 38  96 48', 12, 26), 'canvas'),
    fold('84 26  112 32  126 50  104 66  84 66', 'canvas'),
    flat(ngon(102, 44, 5, 8), 'ink'))

LEGS = ('8 30  34 44  94 84  120 98', '8 98  34 84  94 44  120 30', '4 64  124 64')
icon('emblems/symbol_spider',
    [line(leg, 'ink', 15) for leg in LEGS],
    [line(leg, 'canvas', 6) for leg in LEGS],
    fold(ngon(64, 74, 32, 8, 22.5), 'canvas'),
    fold(ngon(64, 34, 19, 8, 22.5), 'canvas', outline=5),
    fit=100)

# A net.
SPOKES = ('64 6  64 122', '10 34  118 94', '118 34  10 94')
THREADS = (ngon(64, 64, 30, 6), ngon(64, 64, 56, 6))
icon('emblems/symbol_web',
    [line(spoke, 'ink', 15) for spoke in SPOKES],
    [line(thread, 'ink', 15, closed=True) for thread in THREADS],
    [line(spoke, 'canvas', 6) for spoke in SPOKES],
    [line(thread, 'canvas', 6, closed=True) for thread in THREADS],
    fit=100)

# A sea lion.
icon('emblems/symbol_lion',
    fold('10 120  20 80  46 60  50 26  72 8  100 14  118 40  96 54  88 80  104 112  80 106  62 120',
         'canvas'),
    flat(ngon(88, 28, 5, 8), 'ink'),
    # the whiskers
    line('102 44  122 52', 'ink', 4),
    line('98 48  112 62', 'ink', 4))

# A dragon kite with its tail.
icon('emblems/symbol_dragon',
    fold(band('64 84  40 96  64 112  44 128', 9), 'spark', outline=5),
    fold('| 64 2  76 24  110 20  98 48  116 62  86 70  64 98', 'canvas'),
    [flat('74 44  92 38  84 54', 'ember'), flat('54 44  36 38  44 54', 'ember')])

# A knot.
EIGHT = '64 64  38 36  14 50  14 78  38 92  90 36  114 50  114 78  90 92  64 64'
icon('emblems/symbol_eternity', line(EIGHT, 'ink', 26), line(EIGHT, 'canvas', 13), fit=100)

icon('emblems/symbol_octopus',
    [fold(band(path, 19, 9), 'canvas')
     for path in ('44 70  30 90  8 92  10 112', '84 70  98 90  120 92  118 112',
                  '54 76  50 104  34 122', '74 76  78 104  94 122')],
    fold('| 90 8  108 36  100 70  78 86', 'canvas'),
    [flat(ngon(x, 52, 7, 8), 'ink') for x in (50, 78)])

# A mask with a sun on the forehead.
icon('emblems/symbol_samurai',
    fold('| 64 20  92 4  116 30  108 82  84 118', 'canvas'),
    flat('26 50  56 60  54 72  32 68 / 102 50  72 60  74 72  96 68', 'ink'),
    fold(place('sun', 64, 20, 34), 'spark', outline=4),
    line('46 96  64 90  82 96', 'ink', 6))

icon('emblems/symbol_wolf', place(sprite('figures/beast', fang='canvas'), 64, 68, 116), fit=0)
