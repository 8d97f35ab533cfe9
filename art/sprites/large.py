"""Draws the large versions of icons that can fill half a screen.

The game uses `<name>_large` in place of `<name>` from 262 px on. It has the same silhouette, but
more detail. Its outlines may be thick, because the game makes them finer.
"""

# ---------------------------------------------------------------- the spool of gold thread


def flange(y):
    """Returns one of the two wooden ends of the spool. Its upper edge is at `y`."""
    return [
        fold(plate(22, y, 84, 22, 4), 'wood', depth=.4),
        # the light on its edge, and the grain
        flat(plate(28, y + 4, 60, 3), 'canvas', .5),
        [line(f'{x} {y + 9}  {x + 15} {y + 10}', 'wood-', 1.6) for x in (34, 58, 76)]]


# The shadows between the turns of the thread are darker in the lower part.
thread = [flat(f'36 {y}  92 {y + 5}  92 {y + 8.4}  36 {y + 3.4}', 'spark-' if y < 84 else 'spark--')
          for y in range(24, 98, 6)]
icon('resources/gold_parts_large',
    # the loose end of the thread
    fold('92 82  104 86  114 96  110 108  116 118  109 120  103 108  107 98  99 91  90 89', 'spark',
         depth=0, outline=5),
    # the thread on the spool, with its light
    fold(plate(36, 24, 56, 80), 'spark', 'light: 36 24  64 24  64 104  36 104',
         'shade: 82 24  92 24  92 104  82 104', depth=0),
    thread,
    flat(plate(45, 28, 7, 72), 'white', .5),
    line('36 20  92 20  92 108  36 108', 'ink', 6, closed=True),
    flange(8),
    flange(98))

# ---------------------------------------------------------------- the champion's bell

icon('resources/hunt_trophy_large',
    # the clapper, and the bell with its light and its shadow
    fold(ngon(64, 108, 14, 8, 22.5), 'ember', outline=5, shine=True),
    fold('| 84 16  98 34  102 76  116 98  116 106', 'spark', 'light: 12 94  116 94  116 99  12 99',
         'light: 50 16  38 34  33 76  24 92  40 92  47 76  50 34  60 16',
         'shade: 86 16  98 34  102 76  116 98  116 106  92 106  90 76  84 34  78 16',
         'deep: 10 102  118 102  118 107  10 107', depth=0),
    # the grooves around it
    line('33 38  95 38', 'spark--', 3),
    line('32 43  96 43', 'spark--', 2),
    line('21 90  107 90', 'spark--', 3),
    # the sign, the light on the left, and the ring on top
    fold(kite(64, 66, 17), 'ember', outline=4),
    flat('40 48  46 48  42 80  36 80', 'white', .6),
    fold(ring(64, 14, 16, 7, 8, 22.5), 'wood', outline=5))

icon('events/hunt_large',
    sprite('resources/hunt_trophy_large'),
    fold(place('crown', 100, 100, 48), 'ember', outline=5),
    [gem(x, 107, 4, 'spark') for x in (88, 100, 112)])

# ---------------------------------------------------------------- lightning

icon('figures/electro_large',
    fold('56 6  104 6  84 44  114 44  42 122  56 76  16 76', 'spark', depth=.5),
    # the light on the upper left, and the shade on the lower right
    flat('62 13  92 13  76 49  100 49  58 94  67 69  29 69', 'spark+'),
    flat('62 13  78 13  46 69  29 69', 'white', .75),
    flat('76 49  100 49  58 94  67 69', 'spark'),
    flat('88 49  100 49  58 94  62 82', 'spark-'))


# ---------------------------------------------------------------- kites

icon('resources/premium_large',
    # the tail, and the kite with light on its upper left
    fold(band('64 100  54 112  72 122  58 134', 8), 'spark', outline=5),
    fold(kite(64, 54, 54), 'leaf', '64 0  64 108', '25 46  103 46'),
    flat('64 6  64 46  34 46', 'white', .28),
    # its two sticks, the seams and the knob in the middle
    line('64 2  64 106', 'wood-', 3),
    line('27 46  101 46', 'wood-', 3),
    stitched('59 12  35 43', 'canvas+', 6),
    stitched('69 12  93 43', 'canvas+', 6),
    stitched('36 53  60 97', 'canvas+', 8),
    stitched('92 53  68 97', 'canvas+', 8),
    fold(ngon(64, 46, 7, 8, 22.5), 'spark', outline=4))

# A smaller kite on a ring.
icon('resources/free_spins_large',
    # the string and the ring
    fold(band('78 78  96 92  88 108', 7), 'canvas', outline=5),
    fold(ring(90, 116, 16, 7, 8, 22.5), 'spark', outline=5),
    turn([
        fold(kite(56, 44, 48), 'rose', '56 -4  56 92', '22 37  90 37'),
        flat('56 2  56 37  30 37', 'white', .28),
        line('56 -2  56 90', 'wood-', 3),
        line('24 37  88 37', 'wood-', 3),
        stitched('52 7  31 34', 'canvas+', 6),
        stitched('60 7  81 34', 'canvas+', 6),
        stitched('32 43  52 81', 'canvas+', 7),
        stitched('80 43  60 81', 'canvas+', 7),
        fold(ngon(56, 37, 6, 8, 22.5), 'spark', outline=4)], -25, 56, 44))

# ---------------------------------------------------------------- cups


def cup(colours, foot):
    """Returns a cup with two handles. `foot` are the colours of its foot."""
    handle = fold('34 16  10 16  12 50  40 66  42 56  21 45  20 26  35 26', colours, depth=.4,
                  outline=5)
    return [
        pair(handle),
        # the stem, the foot and the plate on it
        fold('56 70  72 70  74 84  78 98  50 98  54 84', colours, 'shade: right', depth=0),
        fold(plate(50, 80, 28, 8, 3), foot, outline=4),
        fold('40 96  88 96  96 120  32 120', foot, depth=.4),
        fold(plate(48, 103, 32, 10, 2), colours, outline=3),
        # the bowl with its light and its shadow, the line below its rim, and the star
        fold('28 8  100 8  96 48  80 74  48 74  32 48', colours, 'light: 28 8  100 8  99 16  29 16',
             'shade: 84 8  100 8  96 48  80 74  70 74  82 48',
             'light: 38 16  48 16  50 48  58 74  48 74  36 46', depth=0),
        line('30 20  98 20', colours + '--', 2.4),
        fold(star(64, 45, 20, 9), 'canvas', outline=4)]


icon('resources/trophies_large', cup('slate', 'spark'))
icon('ui/leaderboard_large', cup('spark', 'wood'))

# ---------------------------------------------------------------- the key of the lighthouse

icon('resources/tower_keys_large',
    turn([
        # the bit and its notches
        fold('54 62  74 62  74 78  96 78  96 92  74 92  74 104  92 104  92 118  74 118  74 124  '
             '54 124', 'slate', 'light: 54 62  61 62  61 124  54 124', depth=.3),
        [line(f'66 {y}  72 {y}', 'slate--', 2) for y in (74, 98, 112)],
        # the head with a stone in it
        fold(plate(49, 58, 30, 11, 3), 'spark', outline=5),
        fold(ring(64, 35, 30, 15, 8, 22.5), 'spark', depth=.6),
        around(fold(ngon(64, 12, 3.4, 6), 'ember', outline=3), 4, 64, 35),
        gem(64, 35, 15, 'frost', 8, 22.5)], 35))

# ---------------------------------------------------------------- the heart

icon('boosters/heart_large',
    fold('34 14  54 16  64 28  74 16  94 14  114 30  118 54  106 76  64 118  22 76  10 54  14 30',
         'rose', depth=.55),
    # the light, and the cross
    flat('30 22  48 23  40 32  24 36  18 52  14 50  18 32', 'white', .55),
    fold('54 40  74 40  74 54  88 54  88 74  74 74  74 88  54 88  54 74  40 74  40 54  54 54',
         'canvas', depth=.35, outline=5))

# ---------------------------------------------------------------- the spyglass

icon('map/spyglass_large',
    turn([
        # the eyepiece
        fold(plate(4, 52, 40, 26, 4), 'wood', depth=.3),
        flat(plate(10, 56, 26, 3), 'canvas', .5),
        fold(plate(30, 49, 9, 32, 3), 'spark', outline=4),
        # the tube
        fold(plate(38, 46, 44, 38, 4), 'spark', depth=.3),
        flat(plate(46, 51, 26, 4), 'white', .6),
        line('60 47  60 83', 'spark--', 2),
        line('64 47  64 83', 'spark--', 2),
        # the front part
        fold('74 42  116 30  116 100  74 88', 'sky', depth=.25),
        flat('82 47  104 41  104 46  82 51', 'white', .55),
        fold(plate(74, 39, 9, 52, 3), 'spark', outline=4),
        # the lens in its frame
        fold('112 28  122 28  130 46  130 84  122 102  112 102  104 84  104 46', 'spark', depth=.2),
        fold('114 38  120 38  124 50  124 80  120 92  114 92  110 80  110 50', 'frost', depth=.5,
             outline=4, shine=True)], -32))

# ---------------------------------------------------------------- the globe of languages

icon('ui/language_large',
    fold(ngon(64, 64, 57, 10), 'sky',
         'leaf: 20 30  60 18  70 40  50 62  36 56  30 74  6 60 / 78 52  112 46  124 76  96 110  '
         '74 92  82 74', depth=.25, outline=11, shine=True))

# ---------------------------------------------------------------- the egg timer

# The marks of the scale. Every third one is shorter.
scale = []
for mark, x in enumerate(range(25, 104, 6)):
    end = 70 if mark % 3 == 0 else 75
    scale.append(line(f'{x} 64  {x} {end}', 'ink', 2.2))

# The marks of the clock face. Every third one is shorter and thicker.
minutes = []
for mark in range(12):
    start, width = (27, 3) if mark % 3 == 0 else (25.5, 1.8)
    minutes.append(turn(line(f'64 {start}  64 29.5', 'ink', width), 30 * mark, 64, 46))
icon('boosters/clock_large',
    # the shell with its speckles
    fold('| 84 14  108 50  104 92  84 118', 'canvas', 'light: 46 16  58 16  34 58  24 56'),
    [flat(ngon(x, y, radius, 6), 'canvas--', .7)
     for x, y, radius in ((34, 40, 2.6), (30, 52, 1.8), (92, 32, 2.4), (98, 46, 2), (86, 20, 1.8),
                          (40, 26, 1.8), (94, 56, 1.6), (38, 94, 2.6), (52, 108, 2), (72, 98, 1.8),
                          (90, 88, 2.4), (80, 110, 2))],
    # the ring that one turns
    fold('| 108 58  108 80', 'slate', depth=.25, outline=5),
    scale,
    # the clock face, its golden rim and its hands
    fold(ngon(64, 46, 27, 12, 15), 'spark', depth=.3, outline=4.5),
    flat(ngon(64, 46, 21.5, 12, 15), 'white'),
    minutes,
    line('64 33  64 46  74 51', 'ember', 4.5),
    flat(ngon(64, 46, 3.4, 8), 'ink'))
