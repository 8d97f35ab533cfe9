"""Draws the boosters, which help in a battle."""

# A pot of paint with a handle. The paint runs down over its edge.
icon('boosters/paint',
    fold(band('22 54  26 18  64 4  102 18  106 54', 9), 'iron', outline=5),
    fold('| 108 50  100 122', 'slate'),
    fold('| 112 42  112 58', 'slate'),
    fold('14 58  114 58  108 76  96 72  92 100  78 100  76 78  58 74  52 90  38 90  34 74  20 74',
         'rose', outline=5))

# The lid of a washtub.
icon('boosters/shield',
    fold(ngon(64, 64, 58, 10), 'slate', depth=.25),
    fold(ngon(64, 64, 38, 10), 'slate', depth=.3, outline=4),
    fold(plate(36, 52, 56, 22, 8), 'wood', outline=5))

# A hot pepper.
icon('boosters/rage',
    fold('72 26  92 18  112 32  114 62  96 94  62 114  14 122  46 92  54 62  56 38', 'ember',
         shine=True),
    fold('52 36  66 14  90 8  116 22  120 40  100 36  84 48  72 34', 'leaf'),
    fold(band('86 16  92 0  108 -6', 11), 'leaf', outline=5))

# A jar with a spark in it.
icon('boosters/battery',
    fold('| 92 30  104 44  104 110  92 122', 'mint', 'frost: 0 0  128 0  128 62  0 62'),
    fold('| 92 8  92 30', 'wood'),
    fold(place('bolt', 64, 80, 58), 'spark', outline=5))

# An egg timer.
icon('boosters/clock',
    fold('| 84 14  108 50  104 92  84 118', 'canvas', shine=True),
    # the ring that one turns, and its scale
    fold('| 108 58  108 80', 'slate', outline=5),
    [line(f'{x} {64 if x % 32 else 61}  {x} 75', 'ink', 4) for x in range(32, 97, 16)],
    # the clock face and its hands
    fold(ngon(64, 46, 25, 12), 'white', depth=.15, outline=5),
    line('64 31  64 46  75 52', 'ember', 6))

# An open box with a question mark.
icon('boosters/random',
    fold('10 44  64 64  64 124  14 98', 'fang'),
    fold('118 44  64 64  64 124  114 98', 'fang'),
    fold('| 64 2  122 34  64 62', 'sky'),
    fold(place('question', 64, 66, 70), 'spark', outline=6))

# The whirlwind that blows over the board and brings a new one.
icon('boosters/vortex', fold('whirl', 'mint', shine=True))
