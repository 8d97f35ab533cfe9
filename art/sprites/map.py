"""Draws the icons of the places in the bay, and of what turns up there.

A grey kite on a place means that it doesn't belong to the player.
"""


def flag(x, y, colours, size=34):
    """Returns a kite on a pole."""
    return [
        line(f'{x} {y}  {x} {y + size * 1.3}', 'ink', 8),
        fold(kite(x, y, size), colours, outline=5)]


# ---------------------------------------------------------------- buildings


def sails(colours):
    """Returns the four sails of a windmill. Each is half white and half in these colours."""
    one_sail = fold('62 50  62 -6  88 -6  84 40', 'canvas', f'{colours}: right', outline=5)
    return turn(around(one_sail, 4, 64, 54), 25, 64, 54)


MILL = [fold('| 84 44  98 122', 'canvas'), fold('| 76 92  76 122', 'wood', outline=5)]
icon('map/windmill', MILL, fold('| 64 4  94 48', 'ember'), sails('sky'), gem(64, 54, 11, 'spark'))
icon('map/windmill_grey', MILL,
    fold('| 64 4  94 48', 'iron'),
    sails('slate'),
    gem(64, 54, 11, 'slate'),
    line('112 30  112 118', 'ink', 8),
    flag(112, 30, 'slate', 26))

icon('map/lighthouse',
    fold('| 104 100  122 118  96 126', 'slate'),
    fold('| 80 44  92 112', 'canvas', 'ember: hoops'),
    fold('| 80 24  80 44', 'spark'),
    fold('| 90 42  90 52', 'iron', outline=5),
    fold('| 64 2  92 26', 'ember'))

icon('map/forge',
    fold(plate(84, 6, 24, 56), 'slate', 'ember: top'),
    fold('| 106 60  106 120', 'slate'),
    # the stones of its wall
    [flat(plate(x, y, 14, 7), 'slate--', .5)
     for x, y in ((26, 80), (25, 104), (31, 92), (90, 84), (88, 108), (89, 96))],
    fold('| 64 20  124 62  108 76', 'iron'),
    fold('| 64 74  86 86  86 120', 'ink'),
    fold(place('flame', 64, 102, 38), 'ember', 'spark: bottom', outline=0))

PIER = [
    [fold(plate(x, 92, 12, 34, 2), 'wood', outline=5) for x in (16, 58, 100)],
    fold('4 82  124 82  116 100  12 100', 'wood', '12 91  120 91')]
icon('map/home_pier', PIER,
    fold('20 46  76 46  76 84  20 84', 'canvas'),
    fold('10 48  26 20  70 20  86 48', 'ember'),
    fold(plate(38, 58, 18, 26), 'sky', outline=5),
    line('104 30  104 80', 'ink', 8),       # the pole stands on the deck
    flag(104, 30, 'ember', 28))

# The tent of a champion: grey as long as he holds it, and coloured when he has lost it.
for name, cloth, stripe, flag_colours in (('tent', 'slate', 'iron', 'slate'),
                                          ('tent_taken', 'canvas', 'ember', 'spark')):
    icon(f'map/{name}',
        fold('| 64 26  88 62  118 112  104 120', cloth, f'{stripe}: stripe'),
        fold('| 64 72  82 120', 'ink', depth=0),
        flag(64, 14, flag_colours, 22))


# ---------------------------------------------------------------- ships

# The ramps of the front sail, of the back sail and of the hull, and what is on the mast.
for name, front_sail, back_sail, hull, top in (
        ('boat', 'ember', 'canvas', 'wood', []),
        ('boat_golden', 'spark', 'canvas', 'wood', flag(64, 2, 'spark', 20)),
        ('landing', 'slate', 'slate', 'iron', [])):
    icon(f'map/{name}',
        fold('58 8  58 70  14 70', front_sail),
        fold('70 18  114 70  70 70', back_sail),
        # the seams of the sails, the mast, and the planks of the hull
        [line(seam, f'{front_sail}--', 1.6) for seam in ('31 50  56 50', '45 29  56 29')],
        [line(seam, f'{back_sail}--', 1.6) for seam in ('72 52  96 52', '72 36  83 36')],
        fold(plate(60, 2, 7, 74, 2), 'wood', outline=3),
        fold('4 74  124 74  104 114  28 114', hull, f'{front_sail}: top'),
        [line(plank, f'{hull}--', 2) for plank in ('22 92  106 92', '26 102  102 102')],
        top)

# A large ship with three sails and lit windows.
icon('map/flagship',
    [fold(f'{x} {y}  {x + 34} {y + 14}  {x + 34} 62  {x} 66', 'slate')
     for x, y in ((18, 16), (56, -4), (92, 20))],
    fold('-4 62  20 70  108 70  136 54  118 112  20 112', 'iron', 'slate: top'),
    [fold(plate(x, 80, 13, 22, 4), 'mint', outline=4) for x in (32, 56, 80)])

# A broken boat with a sack of coins in it. The golden one has a golden hull, too.
for name, sack, hull, cloth in (('wreck', 'ember', 'wood', 'canvas'), ('wreck_golden', 'spark', 'spark', 'rose')):
    icon(f'map/{name}',
        fold('40 80  26 8  34 6  50 78', 'wood', depth=.3),
        # the torn flag and the hull
        fold('36 14  78 20  66 32  72 46  44 52', cloth, outline=5),
        fold('0 60  60 80  52 116  20 104', hull, '8 78  56 96'),
        [line(plank, f'{hull}--', 2) for plank in ('9 74  55 91', '16 90  50 103')],
        # the sack, its string and a coin
        fold('70 42  86 50  104 42  96 64  120 88  116 116  60 116  56 88  78 64', sack),
        fold(plate(74, 58, 26, 10, 3), 'canvas', outline=4),
        place(sprite('resources/coins'), 88, 92, 38),
        # the water
        fold('0 112  20 104  42 112  64 106  86 113  108 106  128 112  112 124  16 124', 'mint',
             depth=.2, outline=5))

# ---------------------------------------------------------------- other things

# A pedlar's cart: its body, the awning, a sign and two wheels.
for name, roof in dict(cart='sky', cart_golden='spark').items():
    icon(f'map/{name}',
        fold(plate(16, 46, 92, 48, 4), 'wood'),
        fold('4 48  22 14  102 14  120 48', roof,
             'canvas: 34 0  60 0  56 60  26 60 / 82 0  110 0  130 60  86 60'),
        flat(place('gear', 62, 68, 30), 'canvas+'),
        [[fold(ngon(x, 100, 21, 8, 22.5), 'iron'), gem(x, 100, 8, 'spark')] for x in (34, 92)],
        flag(64, -6, 'spark', 20) if 'golden' in name else [])

icon('map/buoy',
    fold('| 78 34  88 84', 'ember', 'canvas: hoops'),
    fold('| 64 12  78 34', 'spark'),
    fold('10 82  118 82  102 112  26 112', 'sky'))

# A boxing ring: the floor, the ropes and the posts.
icon('map/arena',
    fold('6 84  64 60  122 84  64 116', 'canvas'),
    [line(path, 'ink', 12) for path in ('8 60  64 84  120 60', '8 42  64 66  120 42')],
    [line(path, name, 6)
     for path, name in (('8 60  64 84  120 60', 'sky'), ('8 42  64 66  120 42', 'ember'))],
    [fold(plate(x - 7, y, 14, 62, 3), 'wood', outline=5)
     for x, y in ((10, 28), (118, 28), (64, 50))],
    flag(64, 26, 'sky', 22))

# The jeweller's raft: his ruby lies in a lit window, between two lanterns.
icon('map/jewelry',
    fold('4 84  124 84  112 104  16 104', 'wood', '10 94  118 94'),
    [line(f'{x} 87  {x} 101', 'wood--', 2) for x in (30, 52, 76, 98)],
    fold('24 84  24 48  104 48  104 84', 'lagoon'),
    fold(plate(42, 52, 44, 32, 4), 'spark', outline=4),
    fold('12 50  30 22  98 22  116 50', 'rose',
         'canvas: 38 10  52 10  50 60  32 60 / 76 10  90 10  96 60  78 60'),
    [[line(f'{x} 50  {x} 58', 'ink', 3), fold(plate(x - 5, 57, 10, 13, 3), 'spark', outline=3)]
     for x in (18, 110)],
    place(sprite('resources/ruby'), 64, 69, 30))
