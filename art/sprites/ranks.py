"""Draws the signs of leagues, of places in duels, and of the clan's fort and its duels."""

# ---------------------------------------------------------------- leagues

# A league is a flying kite. The higher the league, the more the kite has: bows on its tail, a
# stone, wings and a crown. Name and ramp, from the lowest to the highest.
LEAGUES = (
    ('calm', 'slate'), ('breeze', 'leaf'), ('gust', 'mint'), ('gale', 'sky'), ('squall', 'fang'),
    ('storm', 'rose'), ('tempest', 'ember'), ('eye', 'spark'))

# The way of a tail with one, two or three bows, and the places of the bows on it, with the angles at
# which they lie. A tail ends at its last bow.
TAILS = (
    '71 94  61 104  62 114', '71 94  61 104  58 114  68 122  82 120',
    '71 94  61 104  58 114  68 122  82 120  94 110  102 98')
BOWS = (62, 116, 50), (84, 118, -25), (101, 99, -60)


def bow(x, y, degrees, colours):
    """Returns a bow on the tail of a kite."""
    ribbon = fold('-14 -11  0 -4  14 -11  14 11  0 4  -14 11', colours, outline=5)
    return moved(turn(ribbon, degrees, 0, 0), lambda point: point + complex(x, y))


for rank, (name, colours) in enumerate(LEAGUES):
    count = min(1 + rank // 2, len(BOWS))
    bows = [bow(*spot, colours if rank % 2 else 'canvas') for spot in BOWS[:count]]
    tail = TAILS[count - 1]

    stone, wings, crown = [], [], []
    if rank >= 3:
        stone = gem(64, 39, 13, 'rose' if colours == 'spark' else 'spark')
    if rank >= 6:
        wings = pair(fold(place('wing', 104, 44, 48, -20), 'canvas'))
    if rank == 7:
        crown = fold(place('crown', 64, 0, 42), 'spark', outline=5)

    sail = [
        wings,
        fold(kite(64, 46, 52), colours, '64 -6  64 98', '26 38  102 38', shine=True),
        stone,
        crown]
    icon(f'leagues/{name}',
        line(tail, 'ink', 9),
        line(tail, 'canvas', 4),
        bows,
        turn(sail, -8, 64, 46))

# ---------------------------------------------------------------- places in duels

# A boat whose sails and hull are of the metal of the place. The hull is in its darker steps, and a
# wooden railing lies between both. If a clan has no place, all of it is grey. Name, and ramps of the
# metal, of the railing and of the flag.
BRONZE = ('#F2AE78', '#DF8C4E', '#CB763B', '#9A5220')
PLATINUM = ('#FFFFFF', '#E6DDFF', '#B9A8F0', '#7F6BC0')
RAILING = ('#B06A35', '#8B4B27', '#6B371F', '#4A2416')


def prize_boat(metal, railing, flag_colours, detailed=False):
    """Returns the parts of a boat. A detailed one also has a kite on its sail, seams, planks and nails."""
    light, base, shade, deep = ramp(metal)
    on_sails, on_hull, on_railing = [], [], []
    if detailed:
        on_sails = [
            # the hems
            stitched('52 14  54 72', light, 12, 1.3), stitched('54 72  8 72', deep, 10, 1.3),
            stitched('74 22  75 72', deep, 11, 1.3), stitched('75 72  114 72', deep, 9, 1.3),
            # the kite
            fold(kite(35, 54, 18), flag_colours, outline=4)]
        on_hull = [
            line('11 95  118 95', shade, 1.6), line('18 105  113 105', shade, 1.6),
            [flat(ngon(x, 90.5, 1.5, 6), deep) for x in range(12, 120, 12)]]
        on_railing = [
            line('4 81  104 82  130 73', 'canvas--', 1.6),
            [flat(ngon(x, 84.5, 1.7, 6), 'spark+') for x in range(12, 104, 14)]]
    return [
        fold('62 -4  96 5  62 15', flag_colours, depth=0, outline=4),
        fold('58 -4  65 -4  68 84  56 84', railing, depth=0, outline=4),
        # the two sails, which the wind fills, and their seams
        fold('55 8  58 76  0 76  8 54  27 31', metal, 'light: 55 8  27 31  8 54  0 76  14 76',
             'shade: 55 8  58 76  38 76', depth=0),
        line('28 37  53 40', deep, 2.5), line('13 56  54 59', deep, 2.5),
        fold('69 14  93 33  114 56  124 76  70 76', metal, 'light: 69 14  70 76  84 76',
             'shade: 69 14  93 33  114 56  124 76  106 76', depth=0),
        line('73 40  93 38', deep, 2.5), line('73 59  109 57', deep, 2.5),
        *on_sails,
        # the hull
        fold('0 84  126 84  120 104  104 122  36 122  12 106', (light, mix(base, shade, .4), shade, deep),
             'shade: 92 80  130 80  130 130  80 130', 'deep: 0 113  130 113  130 130  0 130',
             'light: 0 80  130 80  130 92  0 92', depth=0),
        *on_hull,
        fold('-6 76  104 78  136 68  128 88  2 88', railing, depth=.2, outline=5),
        *on_railing]


for name, metal, railing, flag_colours in (
        ('bronze', BRONZE, RAILING, 'ember'), ('silver', 'slate', RAILING, 'ember'),
        ('gold', 'spark', RAILING, 'ember'), ('platinum', PLATINUM, RAILING, 'ember'),
        ('diamond', 'frost', RAILING, 'ember'), ('none', 'iron', 'iron', 'iron')):
    icon(f'clan/sail_{name}', prize_boat(metal, railing, flag_colours))
    if name != 'none':
        icon(f'clan/sail_{name}_large', prize_boat(metal, railing, flag_colours, detailed=True))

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
