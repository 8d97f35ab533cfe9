"""Draws the resources: what the player collects and pays with."""

# ---------------------------------------------------------------- what lies on tokens


def gear(metal, hub):
    return [fold(cog(64, 64, 60, 43), metal, depth=.4),
            fold(ngon(64, 64, 23, 8, 22.5), hub, depth=.5, outline=5)]


def breastplate(metal, shoulders):
    return [
        fold('| 64 32  80 20  100 22  104 50  94 76  100 106  64 122', metal,
             'light: 10 10  64 32  118 10  118 54  64 74  10 54',
             'shade: 64 74  118 54  118 130  64 130',
             'shade: 10 96  64 108  64 130  10 130',
             'deep: 64 108  118 92  118 130  64 130', depth=0),
        pair(fold('84 12  106 4  126 24  124 50  96 46', shoulders, outline=5))]


ANCHOR = fold('| 64 2  82 8  88 24  78 38  78 42  98 42  98 60  78 60  78 92  88 88  92 82  82 76'
              '  112 54  124 92  112 88  100 110  82 122  64 128 / 64 16  56 23  64 30  72 23',
              'slate', depth=.6)
DIAMOND = fold('| 96 16  124 50  64 120', 'frost',
               'light: 4 50  32 16  96 16  82 50  46 50', 'base: 64 16  82 50  46 50',
               'shade: 96 16  124 50  82 50', 'shade: 82 50  64 120  72 50',
               'deep: 82 50  124 50  64 120', depth=0)
FLAG = [fold('28 8  100 8  100 114  64 90  28 114', 'canvas', 'light: 20 0  108 0  108 22  20 22',
             'shade: 64 22  108 22  108 128  64 128', depth=0),
        fold(kite(64, 54, 30), 'fang', outline=4, depth=1)]
STAR = fold(star(64, 68, 62, 32), 'spark', depth=1)
# Three gusts of wind, which are thin where they come from. Two of them curl at the end. They are drawn again over their
# outlines, which would make them too thin.
GUSTS = ('6 53  40 46  76 43  87 37  87 28  78 24  72 32  62 28  67 15  82 10  98 15  103 32  96 50  80 59'
         '  40 57',
         '10 66  58 64  94 64  112 75  118 93  109 111  91 116  76 109  73 95  84 93  89 102  98 100  102 91  98 82'
         '  89 78  58 77',
         '19 87  40 84  64 84  64 96  40 95')
TAILWIND = [[fold(gust, 'canvas', depth=0, outline=9) for gust in GUSTS],
            [fold(gust, 'canvas', depth=.25, outline=0) for gust in GUSTS]]

# ---------------------------------------------------------------- tokens and medals

icon('resources/gadget_tokens', token('sky', gear('slate', 'spark')))
icon('resources/gadget_tokens_gold', token('spark', gear('spark', 'frost'), field='sky'))
icon('resources/equipment_tokens', token('ember', breastplate('slate', 'sky')))
icon('resources/equipment_tokens_gold',
    token('spark', breastplate('spark', 'ember'), field='ember'))
icon('resources/anchor_tokens', token('mint', ANCHOR))
icon('resources/jewelry_tokens', token('fang', DIAMOND))
icon('resources/clan_tokens', token('fang', FLAG))
icon('resources/talents', token('leaf', STAR))
icon('resources/rating_booster', token('sky', TAILWIND))

# A ticket with a stub. Another one lies behind it.
TICKET = '4 24  124 24  124 50  112 63  124 76  124 102  4 102  4 76  16 63  4 50'
icon('resources/tickets',
    turn(fold(TICKET, soft('sky', .7, '-'), depth=.2), 12),
    turn([
        fold(TICKET, 'sky', 'canvas: 88 0  128 0  128 128  88 128', depth=.2),
        line('88 34  88 92', 'ink', 4),
        fold(star(47, 66, 33, 17), 'spark', depth=1, outline=5)], -14))

# A medal with a boxing glove on a ribbon.
icon('resources/valor_marks',
    fold('22 0  60 0  70 50  44 62', 'ember'),
    fold('106 0  68 0  58 50  84 62', 'ember'),
    fold(ngon(64, 78, 48, 10), 'spark', depth=.24, top='deep'),
    place(glove('ember'), 64, 77, 60, -12))

# A rosette with two ribbons.
icon('resources/prestige_marks',
    fold('36 60  60 70  50 124  36 108  18 112', 'fang'),
    fold('92 60  68 70  78 124  92 108  110 112', 'fang'),
    fold(star(64, 48, 50, 40, 9), 'fang'),
    fold(ngon(64, 48, 25, 8, 22.5), 'spark', outline=5))

# A shard with a star in it.
icon('resources/tal_pcs',
    fold('58 0  98 22  92 54  112 88  62 128  20 98  34 62  18 34', 'leaf',
         'light: 58 0  98 22  64 40  18 34', 'base: 18 34  64 40  62 128  20 98  34 62',
         'shade: 64 40  98 22  92 54  112 88  62 128', 'deep: 112 88  62 128  62 104',
         'shade: 20 98  62 104  62 128', depth=0, shine=True),
    fold(star(64, 70, 34, 17), 'spark', depth=1, outline=5))

for name, colours in dict(key='spark', key_arena='sky', key_hunt='mint').items():
    icon(f'resources/{name}', turn(fold('key', colours, depth=.4), 35))

# ---------------------------------------------------------------- parts of things


def pinked(left, top, right, bottom):
    """Returns a rectangle whose edges a tailor has cut in teeth, so that the cloth doesn't fray."""
    corners = [complex(left, top), complex(right, top), complex(right, bottom), complex(left, bottom)]
    loop = []
    for corner, following, teeth in zip(corners, corners[1:] + corners[:1], (6, 5, 6, 5)):
        step = (following - corner) / teeth
        outwards = -1j * step / abs(step)
        for i in range(teeth):
            loop += [corner + step * i, corner + step * (i + .5) + 6 * outwards]
    return [loop]


# Two scraps of cloth: one with dots, and on it one with checks.
icon('resources/common_resource',
    turn([
        fold(pinked(14, 12, 86, 72), 'rose', depth=.1),
        [flat(ngon(x, y, 5, 8), 'canvas')
         for x, y in ((28, 26), (46, 26), (64, 26), (78, 40), (28, 44), (28, 62))]], -14, 50, 40),
    turn([
        fold(pinked(38, 50, 114, 110), 'canvas', depth=.1),
        [flat(plate(x, 51, 11, 58), 'sky', .5) for x in (50, 72, 94)],
        [flat(plate(39, y, 74, 11), 'sky', .5) for y in (62, 84)]], 10, 76, 80))

# A spool of gold thread.
icon('resources/gold_parts',
    fold('| 92 30  92 98', 'spark', '36 44  92 52', '36 60  92 68', '36 76  92 84'),
    line('92 84  112 92  104 116', 'spark-', 6),
    fold('| 106 8  106 30', 'wood'),
    fold('| 106 96  106 118', 'wood'))

# The splinter of a gem.
icon('resources/legendary_part',
    turn(fold('54 4  92 30  84 96  58 124  34 88  30 34', 'rose', '54 4  60 48  58 124',
              '30 34  60 48  92 30', shine=True), 20))

# A piece of a puzzle.
icon('resources/artifact_part',
    fold('14 34  43 34  38 22  45 7  63 7  70 22  65 34  94 34  94 63  106 58  121 65  121 83  '
         '106 90  94 85  94 114  65 114  70 102  62 88  46 88  38 102  43 114  14 114', 'spark',
         depth=.35, shine=True))

# ---------------------------------------------------------------- prizes and kites

# A bell with its clapper and its ring.
icon('resources/hunt_trophy',
    fold(ngon(64, 108, 14, 8, 22.5), 'ember', outline=5),
    fold('| 84 16  98 34  102 76  116 98  116 106', 'spark', shine=True),
    fold(ring(64, 14, 16, 7, 8, 22.5), 'wood', outline=5))
icon('resources/trophies', sprite('ui/leaderboard', spark='slate', wood='spark'))

icon('resources/box_free_open', sprite('chests/box_lamp'))

# A green kite with its tail.
icon('resources/premium',
    fold(band('64 100  54 112  72 122  58 134', 8), 'spark', outline=5),
    fold(kite(64, 54, 54), 'leaf', '64 0  64 108', '25 46  103 46', shine=True))

# A kite on a string with a ring, at which the player pulls.
icon('resources/free_spins',
    fold(band('78 78  96 92  88 108', 7), 'canvas', outline=5),
    fold(ring(90, 116, 16, 7, 8, 22.5), 'spark', outline=5),
    turn(fold(kite(56, 44, 48), 'rose', '56 -4  56 92', '22 37  90 37', shine=True), -25, 56, 44))

# ---------------------------------------------------------------- tickets of the events

# A paper boat.
icon('resources/event_tickets_moon',
    fold('64 6  96 74  64 74', 'canvas'),
    fold('58 14  58 74  26 74', 'frost'),
    fold('6 70  64 80  122 70  98 112  30 112', 'canvas', 'slate: 64 60  130 60  130 120  64 120'))

# A soot brush.
icon('resources/event_tickets_volcano',
    turn([
        fold('54 2  74 2  72 78  56 78', 'wood'),
        fold('| 82 72  82 90', 'ember', outline=5),
        fold('| 82 88  98 124  82 118  74 126', 'iron')], 35))

# A boarding card.
icon('resources/event_tickets_mothership',
    turn([
        fold(plate(4, 30, 120, 68, 12), 'canvas', 'sky: 0 0  40 0  40 128  0 128', depth=.2),
        flat(place('cloud', 80, 64, 58), 'sky')], -14))

# An oil can.
icon('resources/event_tickets_deep_mine',
    fold(band('84 84  122 42', 16, 8), 'slate'),
    fold('| 80 30  82 48  102 72  102 122', 'iron'),
    fold(plate(46, 12, 36, 22, 5), 'wood', outline=5),
    fold(place('drop', 64, 88, 44), 'spark', outline=4))

# A mask of kelp.
icon('resources/event_tickets_zombie',
    [fold(place('leaf', x, 30, 54, angle), 'lime', outline=5)
     for x, angle in ((34, -50), (94, 10), (64, -20))],
    fold('| 64 48  110 40  122 74  100 108  74 100  64 88', 'leaf'),
    pair(flat('76 72  104 62  98 86  84 86', 'ink')))

# A coupon.
icon('resources/event_tickets_bandits',
    turn([
        fold('4 30  124 30  124 52  112 64  124 76  124 98  4 98  4 76  16 64  4 52', 'fang',
             depth=.2),
        fold(star(64, 64, 26, 12), 'spark', outline=4)], -14))


# ---------------------------------------------------------------- yarn for gloves


def ball(colours, thread):
    """Returns a ball of yarn with a thread in another colour."""
    return [
        fold(band('84 96  108 108  120 124', 9), thread, outline=5),
        fold(ngon(60, 60, 54, 10), colours, depth=.8),
        [line(path, thread + '-', 5)
         for path in ('22 46  60 30  100 52', '20 72  58 50  98 78', '40 100  66 76  90 92')]]


icon('resources/gloves_resource_mothership', ball('sky', 'canvas'))
icon('resources/gloves_resource_deep_mine', ball('rose', 'canvas'))
icon('resources/gloves_resource_zombie', ball('leaf', 'fang'))
icon('resources/gloves_resource_bandits', ball('fang', 'spark'))
icon('resources/gloves_resource_moon', ball('frost', 'slate'))
icon('resources/gloves_resource_hunt', ball('wood', 'spark'))
icon('resources/gloves_resource_volcano', ball('ember', 'iron'))
