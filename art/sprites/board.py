"""Draws what lies on the board besides the figures of the five elements, and the effects there."""
from scenery import *

# ---------------------------------------------------------------- special figures


def on_cell(*parts):
    """Returns the parts of a figure, and before them the soft shadow that it casts on its cell."""
    silhouettes = [clockwise(loop) for loop in outer_loops(parts)]
    near_shadow = moved(silhouettes, lambda point: point + 7j)
    far_shadow = moved(silhouettes, lambda point: point + 11j)
    return [flat(far_shadow, SHADOW, .22), flat(near_shadow, SHADOW, .34), *parts]


def outer_loops(thing):
    """Returns the silhouettes of all parts in a list of parts, which may contain further lists."""
    if isinstance(thing, Part):
        return thing.shapes[0]
    loops = []
    for inner in thing:
        loops += outer_loops(inner)
    return loops


icon('figures/aid_kit',
    on_cell(place(fold('plus', 'rose', depth=.4, shine=True), 64, 54, 100)), fit=0)

# The next three lower the bar of an anomaly. The game writes on them what they do.

# A salt shaker with holes in its cap.
icon('figures/rad_tablet',
    on_cell(place([
        fold('| 88 46  100 112  90 122', 'white', 'sky: 0 84  128 84  128 104  0 104', depth=.4),
        fold('| 76 4  94 18  96 46', 'slate', depth=.4, shine=True),
        [flat(ngon(x, y, 5.5, 6), 'ink') for x, y in ((50, 28), (64, 20), (78, 28), (64, 34))]],
        64, 54, 100)),
    fit=0)
# A pillow.
icon('figures/keyboard',
    on_cell(place(turn([
        fold('2 20  30 26  64 22  98 26  126 20  116 64  126 108  98 102  64 106  30 102  2 108  '
             '12 64', 'canvas', depth=.35, shine=True, outline=7),
        fold(place('moon', 64, 64, 50), 'sky', outline=0)], -8), 64, 54, 108)),
    fit=0)
# A camomile flower.
icon('figures/mut_tablet',
    on_cell(place([
        around(fold('52 46  44 14  64 -2  84 14  76 46', 'canvas', outline=5), 7),
        gem(64, 64, 23, 'spark', 8, 22.5)], 64, 55, 102)),
    fit=0)

# A pepper.
icon('figures/flask_rage',
    flat(oval(60, 110, 66, 14), SHADOW, .4),
    place(sprite('boosters/rage', ember='rose'), 64, 54, 106),
    fit=0)

# ---------------------------------------------------------------- crates


def crate(colours, straps, hits, lock='spark', sign=None):
    """Returns a crate of planks. The more hits it still takes, the more and better straps it has.

    A special crate has a sign in place of its lock, which says what is in it.
    """
    parts = [
        fold('32 10  96 10  118 32  118 96  96 118  32 118  10 96  10 32', colours, depth=.3),
        # the gaps between the planks
        [line(f'24 {y}  104 {y}', f'{colours}--', 4) for y in (46, 82)],
        *straps_of_crate(straps, hits)]

    if hits == 1 and not sign:
        parts.append(line('20 36  40 48  34 60  94 74  88 90  104 104', 'ink', 5))      # a crack
    if sign:
        # It stands above the number of hits, which is in the middle.
        parts.append(fold(place(sign, 64, 21, 48), lock, outline=4))
    elif hits > 1:
        parts.append(gem(64, 64, 18, lock))
    return parts


def straps_of_crate(straps, hits):
    """Returns the straps around a crate. From five hits on, they are of a better metal."""
    if hits == 5:
        straps = 'iron'
    elif hits > 5:
        straps = 'spark'

    parts = []
    if hits == 2:
        parts.append(fold(plate(54, 10, 20, 108), straps, depth=.3, outline=5))
    elif hits > 2:
        for left in (32, 78):
            parts.append(fold(plate(left, 10, 18, 108), straps, depth=.3, outline=5))
    if hits > 3:
        parts.append(fold('10 54  118 54  118 74  10 74', straps, depth=.3, outline=5))
    return parts


for hits in range(1, 7):
    icon(f'blocks/crate_{hits}', crate('wood', 'slate', hits, 'slate'))

# It runs down over the edge of a poisoned crate.
SLIME = ('10 30  32 8  96 8  118 30  118 64  110 76  102 62  98 46  88 42  80 50  70 38  54 38  '
         '46 52  36 46  30 70  22 82  16 66  10 58')
for hits in (1, 2, 3):
    icon(f'blocks/crate_poison_{hits}',
        crate('wood', 'iron', hits),
        fold(SLIME, 'lime', outline=5, shine=True),
        [gem(x, y, radius, 'lime', 8, 22.5) for x, y, radius in ((28, 100, 8), (98, 96, 6))])
    icon(f'blocks/crate_boss_{hits}', crate('fang', 'iron', hits, 'ember', 'crown'))
    icon(f'blocks/crate_gold_{hits}', crate('wood', 'spark', hits, 'spark', 'coin'))


# ---------------------------------------------------------------- blocks

# A stone among the figures breaks at the first hit.
icon('figures/stone', sprite('blocks/stone'), fit=0)

# Dynamite stands in an open box, so that nobody takes it for a figure.
icon('blocks/box',
    fold(plate(6, 6, 116, 116, 16), 'wood', depth=.2),
    flat(plate(17, 17, 94, 94, 10), 'wood--'))

# A small heart with a cross in the corner: this block heals the opponent.
HEART = place('heart', 100, 100, 50)
HEALS_OPPONENT = [
    line(HEART, 'white', 13, closed=True),
    fold(HEART, 'ember', depth=.3, outline=5),
    line('100 88  100 109', 'white', 7),
    line('90 98  110 98', 'white', 7)]
# A jar whose contents have gone mouldy. The number of hits is its label.
icon('blocks/mildew',
    fold('| 88 24  114 42  118 58  118 108  104 124', 'canvas', shine=True),
    [flat(ngon(x, y, radius, 7), 'mint-')
     for x, y, radius in ((28, 56, 14), (96, 48, 9), (104, 70, 7), (24, 96, 8), (44, 112, 11),
                          (66, 108, 6))],
    fold('| 96 2  96 28', 'rose', depth=.3),
    HEALS_OPPONENT)

# Kelp hangs before the whole cell like a curtain, in the colours of old rope, so that nobody takes
# it for a flask.
KELP = ('#F4F08C', '#CDD04C', '#94A034', '#5A6622')


def ribbon(x, top, sway):
    """Returns a wavy ribbon of kelp that grows from the bottom up to `top`."""
    middle = []
    for i, side in enumerate((1, -1, 1, -1, 1)):
        height = 128 + (top - 128) * i / 4
        middle.append(complex(x + side * sway, height))
    return fold(band(middle, 46, 6), KELP, depth=.9, outline=5)


icon('blocks/kelp',
    ribbon(24, 16, 9),
    ribbon(104, 20, -9),
    ribbon(64, 4, 10),
    fit=122)

# A heap of three black lumps, which still glow in their cracks.
COAL = ('#7E7E8C', '#41414D', '#2B2B35', '#1A1A21')
icon('blocks/coals',
    [[fold(lump, COAL, depth=.5),
      line(crack, 'ember', 6),
      line(crack, 'spark', 2.5)]
     for lump, crack in (('36 66  34 34  60 8  92 18  102 50  82 74  52 76',
                          '50 52  64 40  76 46  88 34'),
                         ('4 116  4 82  24 58  52 62  66 92  58 120', '16 98  32 84  42 94  54 88'),
                         ('58 120  62 86  84 62  114 70  124 96  118 120',
                          '74 104  88 88  98 98  112 90'))])

# A crate below a heap of soot, which hangs over its edge.
SOOT = '#5C5C68', '#33333D', '#24242C', '#15151C'
icon('blocks/soot',
    crate('wood', 'slate', 1),
    fold('6 42  14 26  34 16  46 4  64 0  82 6  94 16  114 26  122 42  112 52  98 46  90 58  76 50'
         '  62 56  50 46  36 62  26 48  14 52', SOOT, depth=.3, outline=5))

# A lantern: bright, weak or broken. The broken one has a crack in place of its flame.
FLAME = fold(place('flame', 64, 76, 44), 'canvas', outline=0)
CRACK = line('40 58  60 66  54 82  74 88  70 100', 'ink', 5)
for name, glass, inside in (('lantern', 'spark', FLAME), ('lantern_dim', 'ember', FLAME),
                            ('lantern_dark', 'slate', CRACK)):
    icon(f'blocks/{name}',
        fold(band('38 30  46 6  82 6  90 30', 9), 'iron', outline=5),
        fold('| 92 40  100 68  92 104', glass),
        inside,
        fold('| 78 20  104 42', 'iron'),
        fold('| 96 100  106 120', 'iron'))

# A hole burnt through a cell. Its edge is charred, and the embers below light its lower wall.
HOLE = ('34 28  54 18  76 24  98 20  112 44  106 66  112 90  92 110  66 104  42 112  18 94  22 68  '
        '14 44')
DEPTH = '38 42  56 32  76 38  94 36  102 54  96 70  98 84  82 92  64 86  46 92  30 80  32 64  26 52'
icon('blocks/crater',
    flat(plate(2, 2, 124, 124, 19), 'ink'),
    wash(plate(5, 5, 118, 118, 17), 5, 123, '#2B2230', '#4A2A2C'),
    shone_on(plate(5, 5, 118, 118, 17), 64, 74, 72, 'ember', .8),
    fold(HOLE, ('#3A2026', '#8A2E20', '#D94A1E', '#FF8A3A'), depth=.5, top='light', outline=5),
    line('18 94  42 112  66 104  92 110  112 90', 'spark', 5),
    wash(DEPTH, 32, 92, '#08080E', '#2C0E14'),
    fit=0)

# A stone without a crack, because the player can't break it.
icon('blocks/dent',
    fold('10 64  30 34  74 26  112 46  120 78  96 104  44 108  16 92', 'slate', depth=.5))

icon('blocks/chimney',
    fold('| 92 34  112 122', 'wood', 'slate: 0 0  128 0  128 60  0 60'),
    fold('| 98 20  98 42', 'iron'),
    fold(place('flame', 64, 20, 50), 'ember', 'spark: bottom', outline=5))

# Iron bars close a cell for the whole battle. Wood would look as breakable as the crates.
icon('blocks/closed',
    flat(plate(3, 3, 122, 122, 18), 'ink', .55),
    [[turn(fold(plate(-6, 49, 140, 30, 4), soft('slate', .5, '--'), depth=.25, outline=5), lean),
      [turn(flat(ngon(x, 64, 4.5, 6), 'ink'), lean) for x in (10, 118)]]
     for lean in (-45, 45)],
    fit=0)

# Darkens the floor of the cells around a broken lantern.
icon('blocks/night', flat(plate(2, 2, 124, 124, 12), '#0A1822', .86), fit=0)

# The lock on a locked cell. Its figure lies in the dark behind it.
icon('blocks/grating',
    place(sprite('ui/lock', spark='slate'), 64, 64, 54),
    fit=0)

# Three rockets with a white stripe and a yellow tip.
icon('blocks/firework',
    [[fold(place('| 64 0  88 30  78 30  78 100', x, y, 104, lean), 'rose',
           f'canvas: 0 {y + 2}  128 {y + 2}  128 {y + 20}  0 {y + 20}',
           f'spark: 0 -20  128 -20  128 {y - 21}  0 {y - 21}', outline=5)]
     for x, y, lean in ((34, 70, -12), (94, 70, 12), (64, 60, 0))])

# ---------------------------------------------------------------- marks on figures and crates

# A sea urchin.
icon('blocks/mine',
    around(fold('52 44  64 0  76 44', 'fang', outline=5), 11),
    fold(ngon(64, 66, 37, 10), 'fang', outline=5),
    eyes(64, 64, .62))

icon('effects/potato',
    fold('8 70  24 36  62 22  104 30  122 60  106 94  62 108  24 100', 'wood', depth=.6,
         top='light'),
    [flat(ngon(x, y, 7, 6), 'wood--') for x, y in ((42, 62), (78, 50), (80, 80))],
    fold(place('leaf', 98, 18, 44, 20), 'leaf'),
    pen=9)

icon('effects/alarm_bell',
    fold(ngon(64, 108, 17, 8), 'iron'),
    fold(place('bell', 64, 60, 108), 'spark', shine=True),
    pen=7)

# A sticking plaster, for crates that mend by themselves.
icon('effects/plaster',
    turn([
        line(plate(2, 40, 124, 48, 16), 'white', 12, closed=True),
        fold(plate(2, 40, 124, 48, 16), 'canvas', depth=.2),
        fold(plate(42, 40, 44, 48, 2), 'skin', depth=.2, outline=4),
        [flat(ngon(x, y, 4, 6), 'wood--') for x in (18, 30, 98, 110) for y in (54, 74)]], -40),
    pen=7)

# The flowers that fireworks draw into the sky. Each has ten thick petals around a small white heart.
PETAL = '64 60  53 26  64 3  75 26'
for colours in ('spark', 'rose', 'sky'):
    icon(f'effects/flower_{colours}',
        glow(64, 64, 64, colours, .8),
        around(line(PETAL, 'ink', 5, closed=True), 10),
        around(flat(PETAL, colours), 10),
        around(flat('64 60  58 28  64 14  70 28', colours + '+'), 10),
        flat(star(64, 64, 24, 13, 10), 'white'),
        fit=0)

# ---------------------------------------------------------------- wildcards

# A wildcard joins a chain of any colour, so it wears the colours of all five elements. The player
# recognizes its value from afar by the rim: 3, 5 or 9 hits.
RIMS = {3: ngon(64, 64, 62, 10), 5: star(64, 64, 72, 59, 5), 9: star(64, 64, 69, 58, 9)}

# Drawn with a pen: the sign "+" before the number, and the number.
PLUS = ['34 67  54 67', '44 57  44 77']
DIGITS = {
    3: '62 43  85 43  74 58  86 67  86 79  79 86  62 86',
    5: '84 43  65 43  64 59  78 59  85 67  85 79  78 86  63 86',
    9: '85 61  72 63  64 56  64 49  70 43  79 43  85 49  85 72  76 86  67 86'}


def wedge(index, colours):
    """Returns one of the five slices of a wildcard. Slice 0 is at the top, and 1 to its right."""
    corners = ['64 64']
    for angle in (72 * index - 36, 72 * index, 72 * index + 36):
        corner = polar(64, 64, 55, angle)
        corners.append(f'{corner.real:.1f} {corner.imag:.1f}')
    return fold('  '.join(corners), colours, depth=.15, outline=3)


WEDGES = [wedge(i, colours) for i, colours in enumerate(('ember', 'spark', 'lime', 'sky', 'fang'))]
for hits, digit in DIGITS.items():
    wildcard = [
        fold(RIMS[hits], 'canvas', depth=.1),
        WEDGES,
        [line(path, 'ink', 17) for path in PLUS + [digit]],
        [line(path, 'white', 9) for path in PLUS + [digit]]]
    icon(f'figures/wildcard_x{hits}', on_cell(place(wildcard, 64, 60, 112)), fit=0)

# ---------------------------------------------------------------- effects

# A lantern that falls from the sky and burns.
picture('effects/falling_lantern', 200, 520,
    fold('36 400  22 270  52 300  66 160  92 240  110 96  128 250  150 170  158 300  180 260  '
         '166 400', 'ember', depth=.3),
    flat('62 400  66 310  84 336  104 220  122 336  136 300  140 400', 'spark'),
    place(sprite('blocks/lantern'), 100, 410, 190, 12))


def gust(near, far, width, steps=12):
    """Returns a strip of wind that winds outwards around the middle, from radius `near` to `far`.

    It covers 300 degrees. It is as wide as `width` in the middle, and thin at both ends.
    """
    outer_edge, inner_edge = [], []
    for step in range(steps + 1):
        radius = near + (far - near) * step / steps
        angle = 300 * step / steps
        half_width = width * math.sin(math.pi * step / steps) ** .6 / 2
        outer_edge.append(polar(64, 64, radius + half_width, angle))
        inner_edge.append(polar(64, 64, radius - half_width, angle))

    # Both edges begin and end at the same points, so the inner one gives only what lies between.
    corners = outer_edge + inner_edge[-2:0:-1]
    return '  '.join(f'{corner.real:.1f} {corner.imag:.1f}' for corner in corners)


# The ground is seen between the strips, so that each has its own clear shape.
icon('effects/whirl',
    around(fold(gust(6, 58, 17), 'mint', depth=1, outline=8), 3))

icon('effects/explosion',
    glow(64, 64, 64, 'ember+', .9),
    line(star(64, 64, 55, 30, 11), 'ink', 5, closed=True),
    flat(star(64, 64, 55, 30, 11), 'ember'),
    flat(star(64, 64, 45, 27, 11), 'spark'),
    flat(star(64, 64, 33, 20, 11), 'white'),
    fit=0)


def marked_floor(colours, back):
    """Returns the floor of a cell whose figure does something special, with a bright rim.

    `back` is its darkest colour, at the upper edge. A light lies in the middle, behind the figure.
    """
    inner = plate(10, 10, 108, 108, 13)
    return [flat(plate(1, 1, 126, 126, 17), 'ink'),
            flat(plate(4, 4, 120, 120, 16), colours + '-'),
            flat(plate(4, 4, 120, 114, 16), colours),
            wash(inner, 10, 118, back, colours + '--'),
            shone_on(inner, 64, 70, 66, colours, .75)]


# A floor is red if it harms whoever chains the figure, golden if the figure should be chained soon,
# and green if it helps.
for name, colours, back in (('harm', 'ember', '#4A0D1A'), ('bait', 'spark', '#5E3A0C'),
                            ('help', 'leaf', '#0E4A2C')):
    icon(f'effects/{name}', marked_floor(colours, back), fit=0)

# On a burning cell, flames rise behind the figure on both sides.
TONGUES = '10 112  10 70  18 46  25 66  32 30  42 68  50 52  56 84  60 112'
icon('effects/blaze',
    marked_floor('ember', '#4A0D1A'),
    pair(flat(TONGUES, 'ember+')),
    pair(flat(place(TONGUES, 33, 90, 52), 'spark')),
    fit=0)

# The four cells beside a firework or a lantern. A chain through one of them puts out the firework, which helps the
# player, or breaks the lantern, which harms him.
BESIDE = [turn(plate(153, 3, 144, 144, 18), 90 * side, 225, 225) for side in range(4)]


def cells_beside(colour, opacity, rim):
    return [[flat(cell, colour, opacity) for cell in BESIDE],
            [line(cell, rim, 5, closed=True) for cell in BESIDE]]


picture('effects/beside', 450, 450, cells_beside('leaf', .42, 'leaf+'))
picture('effects/beside_lantern', 450, 450,
    cells_beside('ember-', .8, 'ember'),
    # A small cross in the upper left corner of each cell says "not here".
    [[line(f'{x} {y}  {x + 22} {y + 22}', 'white', 8), line(f'{x + 22} {y}  {x} {y + 22}', 'white', 8)]
     for x, y in ((167, 17), (317, 167), (167, 317), (17, 167))],
    [flat(ngon(225, 225, radius, 12, 15), 'spark', .34) for radius in (74, 60, 46)])

icon('ui/champion', fold('crown', 'spark', shine=True), gem(64, 82, 13, 'rose'), pen=8)

# A drop of paint that has burst. It is darker in the middle, where the new figure comes up.
SPLASH = ('62 5  71 2  79 7  82 19  86 25  93 25  100 26  107 30  109 37  108 45  107 52  111 57  '
         '123 62  125 71  120 78  109 82  103 86  103 93  102 100  97 106  90 108  83 108  76 107  '
         '71 111  66 123  57 126  49 121  46 109  42 103  35 103  28 102  21 98  19 91  20 83  '
         '21 76  17 71  6 66  4 57  9 50  19 46  25 42  25 35  25 27  29 20  37 18  45 20  52 21  '
         '57 17')
icon('effects/splash',
    fold(SPLASH, 'white', depth=.2, outline=5),
    shone_on(SPLASH, 64, 66, 50, 'ink', .3, FADING_SHADOW),
    flat('36 46  48 34  62 32  50 42  42 54', 'white', .8))

icon('effects/splinter',
    fold('10 54  100 30  122 46  104 62  118 74  24 92', 'white', depth=.3),
    pen=10)
icon('effects/pebble', fold('14 60  48 18  104 30  118 82  70 116  26 102', 'white'), pen=10)

icon('ui/guide_hand',
    fold('30 14  40 4  52 12  54 52  66 46  76 54  88 52  96 62  108 62  116 74  110 108  98 122  '
         '54 122  40 104  12 78  18 66  32 72', 'white', depth=.35),
    fold(plate(46, 112, 62, 22, 5), 'sky', outline=5))

# ---------------------------------------------------------------- the sail over the board

# Two red stripes run down the sail.
STRIPES = 'ember: 52 0  100 0  100 450  52 450 / 350 0  398 0  398 450  350 450'


def rope_turns(x):
    """Returns the rope that ties the sail to its spar."""
    return [fold(plate(x + 13 * turn, 4, 14, 54, 4), 'canvas', depth=.3, outline=4)
            for turn in range(2)]


def sail(cloth, spar, ropes, corners):
    """Returns a sail below its wooden spar. `corners` are the lower ones, where ropes hold it."""
    return [
        fold(cloth, 'canvas', STRIPES, depth=.12),
        fold(spar, 'wood', depth=.5),
        [rope_turns(x) for x in ropes],
        [fold(ring(x, y, 18, 8, 8), 'spark', outline=4) for x, y in corners]]


picture('blocks/sail', 450, 450,
    sail('8 36  442 36  438 140  436 240  438 340  444 444  330 438  225 436  120 438  6 444  '
         '12 340  14 240  12 140', plate(4, 14, 442, 34, 10), (62, 212, 362),
         ((36, 414), (414, 414))),
    # the seams between its strips of cloth
    [line(f'{x} 60  {x + lean} 432', 'canvas--', 3) for x, lean in ((150, -6), (300, 6))],
    pen=7)

# The sail when it is torn off. The two halves lie exactly on the whole one.
TEAR = '262 36  226 90  270 140  214 200  262 250  206 320  246 370  218 436'
picture('blocks/sail_left', 450, 450,
    sail(f'8 36  {TEAR}  120 438  6 444  12 340  14 240  12 140',
         '14 14  250 14  232 26  258 36  238 48  14 48  4 38  4 24', (62, 150), ((36, 414),)),
    pen=7)
picture('blocks/sail_right', 450, 450,
    sail(f'{TEAR}  330 438  444 444  438 340  436 240  438 140  442 36',
         '250 14  436 14  446 24  446 38  436 48  238 48  258 36  232 26', (280, 362),
         ((414, 414),)),
    pen=7)

# ---------------------------------------------------------------- walls

# A rope with floats, as between the lanes of swimmers. It hangs in front of the figures,
# and is as thin as the gap between two rows, so it hides none of them.
picture('blocks/net_wall', 96, 960,
    line('48 30  48 930', 'ink', 14),
    line('48 30  48 930', 'canvas', 6),
    [fold(plate(36, 56 + 53.5 * i, 24, 47, 7), 'canvas' if i % 2 else 'ember', depth=.3, outline=6)
     for i in range(16)],
    [fold(plate(22, y, 52, 42, 12), 'spark', depth=.3, outline=6) for y in (6, 912)])

# The two chimneys stand on one roof. It joins their cells, so that nobody takes them for figures.
picture('blocks/chimney_stack', 300, 170,
    fold(plate(5, 22, 290, 140, 18), 'iron', depth=.15),
    [line(f'14 {y}  286 {y}', 'iron--', 5) for y in (68, 115)],
    [line(f'{x} {y}  {x} {y + 38}', 'iron--', 5)
     for y, first in ((28, 54), (73, 102), (120, 54)) for x in range(first, 280, 96)],
    [place(sprite('blocks/chimney'), x, 85, 138) for x in (75, 225)])
