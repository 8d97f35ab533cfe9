"""Draws what gadgets bring into the ring besides themselves. art/gadgets.py moves it.

The pictures stand here in the order of the elements: fire, ice, poison, electro, beast.
"""

# ---------------------------------------------------------------- fire

# The light of the lantern, and the shutter in front of it.
picture('gadgets/beam', 256, 128,
    flat('0 54  256 0  256 128  0 74', 'ember+', .55),
    flat('0 57  256 22  256 106  0 71', 'spark', .7),
    flat('0 61  256 46  256 82  0 67', 'canvas+', .9))
icon('gadgets/shutter',
    fold('| 100 16  112 64  100 112', 'slate'),
    [line(f'36 {y}  92 {y}', 'ink', 6) for y in (46, 64, 82)])

# A white ring, which the game colours. It spreads like a wave.
icon('gadgets/ring', flat(ngon(64, 64, 60, 14) + [ngon(64, 64, 54, 14)[0][::-1]], 'white'))

# A boxing glove on an arm of crossed bars, which shoots out of a box.
icon('gadgets/punch_box',
    fold(plate(10, 24, 92, 80, 10), 'wood', 'spark: stripe'),
    fold(plate(96, 34, 20, 60, 6), 'slate'))
ZIGZAG = '8 10  56 54  104 10  152 54  200 10  248 54'
MIRRORED_ZIGZAG = '8 54  56 10  104 54  152 10  200 54  248 10'
picture('gadgets/punch_arm', 256, 64,
    [[line(bars, 'ink', 15), line(bars, tone, 8)]
     for bars, tone in ((ZIGZAG, 'slate-'), (MIRRORED_ZIGZAG, 'slate+'))])
icon('gadgets/punch_glove', turn(glove('ember'), 90))

icon('gadgets/firework',
    # the tail, the body and the tip
    fold('2 50  22 58  22 70  2 78  12 64', 'spark', outline=4),
    fold(plate(24, 48, 62, 32, 3), 'ember', 'canvas: bars'),
    fold('84 40  126 64  84 88', 'sky'))

# ---------------------------------------------------------------- ice

# A propeller on a stand, and the wind that it makes.
icon('gadgets/whirl',
    around(fold('60 60  40 22  64 2  86 16  72 60', 'frost'), 3),
    gem(64, 64, 17, 'ember', 8, 22.5),
    fit=0)
icon('gadgets/stand',
    fold(band('64 6  64 104', 12), 'wood', outline=5),
    fold('| 76 100  98 124', 'iron'))
icon('gadgets/gust',
    line('4 44  84 44  104 36  104 20  88 14', 'frost+', 8),
    line('20 66  124 66', 'frost', 8),
    line('4 88  70 88  88 96  88 110  74 114', 'frost+', 8))
icon('gadgets/snowflake',
    around([line('64 64  64 8', 'frost+', 11), line('46 20  64 36  82 20', 'frost+', 9)], 6))

icon('gadgets/sling',
    fold('54 126  54 84  24 52  20 16  40 12  44 44  64 66  84 44  88 12  108 16  104 52  74 84  '
         '74 126', 'wood'),
    line('30 22  64 34  98 22', 'rose', 7))
icon('gadgets/snowball',
    fold(ngon(64, 64, 56, 9), ('#FFFFFF', '#E6FBFF', '#86DDFF', '#3FA9E8'), shine=True))
icon('gadgets/icicle', fold('40 6  88 6  82 50  64 126  48 56', 'frost', depth=1, shine=True))

# ---------------------------------------------------------------- poison

# A blob of soup with vegetables in it.
icon('gadgets/soup',
    fold('8 70  24 36  56 30  74 10  100 24  120 58  106 98  70 112  30 104', 'lime', shine=True),
    gem(84, 66, 11, 'ember'),
    gem(48, 76, 9, 'canvas'))

BONES = ('26 64  94 64', '42 42  48 64  42 86', '62 42  68 64  62 86')
icon('gadgets/fishbone',
    line(BONES[0], 'ink', 15),
    [line(bone, 'ink', 14) for bone in BONES[1:]],
    line(BONES[0], 'canvas', 7),
    [line(bone, 'canvas', 6) for bone in BONES[1:]],
    # the head and the tail
    fold('84 38  112 48  126 66  110 82  84 90', 'canvas'),
    fold('2 40  30 64  2 88', 'canvas'),
    flat(ngon(104, 60, 5, 6), 'ink'))

icon('gadgets/mushroom',
    fold('| 76 60  82 116', 'canvas'),
    fold('| 88 14  116 44  120 70', 'lime'),
    flat([ngon(x, y, 9, 6)[0] for x, y in ((44, 46), (78, 34), (92, 56))], 'canvas+'))

PUFF = ('4 76  14 48  36 42  46 16  76 10  94 32  116 40  124 70  110 98  82 102  62 116  36 104  '
        '14 100')
icon('gadgets/puff', sprite('effects/smoke'))
for name, colours in dict(spores='lime', scent='rose').items():
    icon(f'gadgets/{name}', fold(PUFF, soft(colours, .4), outline=0))
icon('gadgets/heart', fold('heart', 'rose'))

# ---------------------------------------------------------------- electro

BOLT = '4 34  52 14  72 46  118 10  138 50  188 16  206 46  252 30'
picture('gadgets/lightning', 256, 64,
    line(BOLT, 'ink', 19),
    line(BOLT, 'spark', 12),
    line(BOLT, 'canvas+', 5))

# The magnet, and the things that it draws from an opponent: a tin of fish and a tooth.
icon('gadgets/magnet',
    turn(fold('| 64 8  96 14  118 40  120 110  86 110  84 52  64 40', 'rose',
              'slate: 0 84  128 84  128 128  0 128'), -90))
icon('gadgets/tin',
    fold(plate(28, 14, 72, 100, 8), 'slate', 'ember: 0 42  128 42  128 86  0 86'),
    flat(place('fish', 64, 64, 44), 'canvas'))
icon('gadgets/tooth',
    fold('| 64 22  88 10  110 30  104 70  92 118  78 116  64 76', 'white', shine=True))

icon('gadgets/storm_cloud',
    fold('2 74  14 54  34 50  46 30  76 26  94 44  114 48  126 72  110 92  20 92', 'iron'))

# A jar, and the electric eel that comes out of it, in a top hat and a bow tie.
icon('gadgets/jar',
    fold('| 92 24  112 42  112 108  96 122', 'frost', shine=True),
    fold(band('34 102  84 102  92 82  52 72  50 50  64 34', 14, 18), 'spark', outline=5),
    fold('| 96 8  96 26', 'wood', depth=.3))
icon('gadgets/eel',
    fold(band('44 128  34 96  52 66  50 40', 20, 24), 'spark'),
    fold('36 40  52 22  88 26  108 40  92 52  56 56', 'spark'),
    line('78 45  100 42', 'ink', 4),
    flat(ngon(68, 35, 5, 8), 'ink'),
    fold('38 24  42 16  48 18  48 -2  76 0  74 20  84 22  82 28', 'iron', outline=5),
    fold('34 58  50 66  66 58  66 76  50 68  34 76', 'rose', outline=4))

# ---------------------------------------------------------------- beast

icon('gadgets/whistle',
    fold('4 36  84 36  112 50  118 80  100 102  70 102  52 82  52 60  4 60', 'spark', shine=True),
    flat(plate(56, 36, 18, 12), 'ink'),
    flat(ngon(86, 74, 12, 8), 'spark--'))
icon('gadgets/chip', turn(fold(plate(52, 6, 24, 116, 5), 'spark'), 35))

# A basket with a flap, and the crabs in it.
icon('gadgets/basket',
    fold('8 28  120 28  106 104  22 104', 'wood', '36 28  43 104', '64 28  64 104', '92 28  85 104',
         '14 54  114 54', '18 80  110 80'),
    fold(plate(2, 18, 124, 16, 5), 'wood'))
picture('gadgets/basket_flap', 96, 24, fold(plate(4, 4, 88, 16, 4), 'wood', outline=5))

icon('gadgets/crab',
    pair([
        # a leg, the stalk of the eye, the claw and the eye
        line('84 92  104 100  108 116', 'ink', 8),
        line('76 60  78 44', 'ink', 6),
        fold(place('pincer', 108, 46, 46), 'ember', outline=5),
        fold(ngon(78, 40, 9, 8), 'white', outline=4),
        flat(ngon(78, 41, 4, 6), 'ink')]),
    # the shell and the mouth
    fold('| 88 58  104 78  92 102', 'ember'),
    line('54 84  64 90  74 84', 'ink', 4))

picture('gadgets/ram', 320, 256,
    # the legs behind the body
    [fold(band(leg, 22, 17), 'iron')
     for leg in ('96 170  58 204  20 206', '196 176  236 206  226 238')],
    # the fleece
    fold('30 110  44 72  84 62  112 44  160 50  200 46  230 84  236 140  206 184  150 192  '
         '100 188  52 170  14 132', 'canvas'),
    # the legs in front
    [fold(band(leg, 24, 18), 'iron')
     for leg in ('110 176  86 214  48 236', '180 180  186 216  156 236')],
    # the head and the horn
    fold('216 84  268 72  298 108  310 164  288 186  250 176  218 140', 'slate'),
    fold(band('274 84  250 44  204 44  180 84  198 124  232 122  236 96', 38, 14), 'fang'),
    # the eye and the mouth
    flat('262 118  292 128  284 140  266 136', 'ink'),
    flat('270 125  284 130  280 135  271 133', 'spark'),
    line('288 170  302 164', 'ink', 5),
    pen=8)

# ---------------------------------------------------------------- the potato cannon

icon('gadgets/potato',
    fold('14 60  34 28  84 20  116 46  110 88  66 106  26 94', 'wood'),
    flat([ngon(x, y, 6, 6)[0] for x, y in ((46, 54), (84, 50), (68, 80))], 'wood--'))
icon('gadgets/cannon_barrel', turn(fold('| 82 4  82 22  76 22  88 112  76 124', 'iron'), 90))
icon('gadgets/cannon_cart',
    fold('14 30  114 30  102 72  24 72', 'wood'),
    [[fold(ngon(x, 76, 26, 10), 'wood'), gem(x, 76, 9, 'spark')] for x in (32, 96)])
