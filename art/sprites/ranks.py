"""Draws the signs of leagues, of places in duels, and of the clan's fort and its duels."""

# ---------------------------------------------------------------- leagues

# A league is a kite. The higher the league, the more the kite has: tails, a stone, wings and a
# crown. Name and ramp, from the lowest to the highest.
LEAGUES = (
    ('calm', 'slate'), ('breeze', 'leaf'), ('gust', 'mint'), ('gale', 'sky'), ('squall', 'fang'),
    ('storm', 'rose'), ('tempest', 'ember'), ('eye', 'spark'))

# The angles of the tails. Two leagues have the same number of tails; the second has coloured ones.
TAIL_ANGLES = ([0], [-15, 15], [-27, 0, 27], [-39, -13, 13, 39])

for rank, (name, colours) in enumerate(LEAGUES):
    tail = fold('60 84  68 84  74 130  64 121  54 130', colours if rank % 2 else 'canvas',
                outline=5)
    tails = [turn(tail, -angle, 64, 84) for angle in TAIL_ANGLES[rank // 2]]

    stone, wings, crown = [], [], []
    if rank >= 3:
        stone = gem(64, 39, 13, 'rose' if colours == 'spark' else 'spark')
    if rank >= 6:
        wings = pair(fold(place('wing', 108, 42, 50, -20), 'canvas'))
    if rank == 7:
        crown = fold(place('crown', 64, 0, 42), 'spark', outline=5)

    icon(f'leagues/{name}',
        tails,
        wings,
        fold(kite(64, 46, 50), colours, '64 -4  64 96', '28 38  100 38', shine=True),
        stone,
        crown)

# ---------------------------------------------------------------- places in duels

# A boat in the metal of the place. If a clan has no place, the whole boat is grey.
# Name, and ramps of the sails and the hull, of the flag and of the mast.
PLATINUM = ('#FFFFFF', '#E6DDFF', '#B9A8F0', '#7F6BC0')
for name, colours, flag_colours, mast in (
        ('bronze', 'wood', 'ember', 'wood'), ('silver', 'slate', 'ember', 'wood'),
        ('gold', 'spark', 'ember', 'wood'), ('platinum', PLATINUM, 'ember', 'wood'),
        ('diamond', 'frost', 'ember', 'wood'), ('none', 'iron', 'iron', 'iron')):
    icon(f'clan/sail_{name}',
        fold('62 0  94 7  62 15', flag_colours, depth=0, outline=4),
        fold('59 0  65 0  68 92  56 92', mast, depth=0, outline=4),
        fold('56 12  57 84  6 84  18 62  38 40', colours),
        fold('70 24  90 42  108 62  116 84  69 84', colours),
        fold('0 84  128 84  122 98  102 124  26 124  8 100', colours, depth=.25))

# Medals with the numbers 1 to 3.
ONE = '54 26  70 26  70 76  56 76  56 42  46 44'
TWO = ('44 36  54 24  74 24  84 36  82 48  62 64  84 64  84 76  44 76  44 64  68 44  66 38  58 38  '
       '54 44')
THREE = ('44 26  82 26  82 38  70 46  84 56  82 70  72 78  52 78  42 70  52 62  58 66  68 66  '
         '70 60  66 56  54 56  54 46  62 38  44 38')
for number_of_place, digit, colours in ((1, ONE, 'spark'), (2, TWO, 'slate'), (3, THREE, 'wood')):
    icon(f'clan/top_{number_of_place}',
        fold('24 60  52 68  44 124  32 108  14 112', 'fang'),
        fold('104 60  76 68  84 124  96 108  114 112', 'fang'),
        fold(ngon(64, 50, 48, 10), colours, depth=.3, top='deep'),
        flat(digit, 'canvas+'))

# ---------------------------------------------------------------- the clan's fort

icon('clan/fort',
    fold('14 20  30 20  30 34  46 34  46 20  82 20  82 34  98 34  98 20  114 20  114 62  106 70  '
         '112 122  16 122  22 70  14 62', 'slate'),
    fold('| 78 84  78 122', 'fang', outline=5),
    fold('60 -14  66 -14  98 0  66 14  66 22  60 22', 'fang', outline=5))

# A wall and a hammer.
HAMMER = [
    fold(plate(56, 40, 16, 80, 3), 'wood'),
    fold('| 96 14  104 26  100 44', 'iron', 'spark: 52 0  76 0  76 50  52 50')]
icon('clan/build_start',
    fold('| 118 54  106 120', 'slate', '10 76  118 76', '14 98  112 98', '64 54  64 76',
         '40 76  40 98', '88 76  88 98'),
    turn(place(HAMMER, 76, 38, 90), 40, 76, 38))

# A clock with a bolt.
icon('clan/build_speedup',
    fold(ngon(64, 68, 52, 10), 'sky', depth=.25),
    fold(ngon(64, 68, 38, 10), 'canvas', depth=0, outline=4),
    fold(plate(54, 2, 20, 16, 4), 'sky', outline=5),
    fold(place('bolt', 64, 68, 62), 'spark', outline=5))

# ---------------------------------------------------------------- duels

GLOVES = [
    turn(place(glove('ember'), 38, 56, 76), 35, 38, 56),
    turn(place(flip(place(glove('sky'), 64, 64, 110)), 90, 56, 76), -35, 90, 56)]
icon('clan/duel_start', GLOVES)
icon('clan/duel_win',
    place(GLOVES, 64, 84, 110),
    fold(place('crown', 64, 22, 62), 'spark', outline=5))

# A torn flag.
icon('clan/duel_lose',
    fold('64 4  92 20  64 34  92 46', 'slate', outline=5),
    fold(plate(56, 4, 10, 118, 3), 'wood', outline=5),
    fold(plate(28, 104, 72, 18, 5), 'iron'),
    fold('66 8  118 18  100 40  114 62  66 66', 'slate'))

icon('clan/duel_full',
    sprite('resources/trophies'),
    fold(ngon(100, 100, 27, 8, 22.5), 'leaf', depth=.3),
    line('88 100  97 109  112 91', 'white', 8))

# A calendar with a sail.
icon('clan/duel_season',
    fold(plate(12, 20, 104, 98, 12), 'canvas', 'fang: top'),
    fold(plate(32, 8, 12, 24, 4), 'iron', outline=5),
    fold(plate(84, 8, 12, 24, 4), 'iron', outline=5),
    fold(place('sail', 64, 80, 58), 'spark', outline=5))
