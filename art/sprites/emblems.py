# Clan emblems are put together by the game: a white form takes the first colour, a white pattern the second;
# the border and the symbol keep theirs. Forms and borders share one frame; patterns lie in the circle all forms have.
icon('emblems/harbour_watch', emblem('shield', 'sky', 'canvas: chevron', 'anchor', 'spark'))

FORMS = dict(shield='| 64 6  116 16  116 72  96 102  64 122', kite='| 64 4  124 56  64 124',
    sail='22 8  104 14  122 112  6 118', wheel=cog(64, 64, 62, 50),
             drop='| 64 4  100 34  118 68  104 104  80 122', hexagon=ngon(64, 64, 60, 6),
             flag='6 14  122 14  122 118  64 102  6 118',
             bell='| 78 6  110 28  112 80  122 112  86 122')
for name, form in FORMS.items():
    form = moved(form, lambda point: 64 + 64j + (point - 64 - 64j) * .94)  # so that the border fits into the picture
    icon(f'emblems/form_{name}', fold(form, 'white', depth=.4, outline=0), fit=0)
    icon(f'emblems/border_{name}', line(form, '#10222E', 13, closed=True), line(form, 'spark', 5, closed=True), fit=0)


def clipped(loop, hull):
    """The part of a loop that lies inside a convex hull that runs clockwise."""
    for a, b in edges(hull):
        kept = []
        for p, q in edges(loop):
            here, there = cross(b - a, p - a), cross(b - a, q - a)
            if here >= 0:
                kept.append(p)
            if here * there < 0:
                kept.append(p + (q - p) * here / (here - there))
        loop = kept
        if not loop:
            return []
    return loop


def grid(step, thing):
    return [loop for x in range(0, 129, step) for y in range(0, 129, step)
        for loop in thing(x, y, (x + y) // step % 2)]


def bars(width, step, degrees=0):
    return [loop for x in range(-40, 170, step) for loop in turn(plate(x, -40, width, 210), degrees)]


def zigzag(step, height, width):
    return [loop for y in range(0, 140, 26) for loop in band(' '.join(f'{x} {y + height * (i % 2)}'
        for i, x in enumerate(range(0, 140, step))), width)]


PATTERNS_OF_CLANS = dict(
    angle_down=[loop for y in (0, 34, 68)
        for loop in shape(f'14 {y}  64 {y + 40}  114 {y}  114 {y + 17}  64 {y + 57}  14 {y + 17}')],
    rays=[shape(f'64 64  {p.real} {p.imag}  {q.real} {q.imag}')[0]
        for p, q in ((polar(64, 64, 80, a), polar(64, 64, 80, a + 22.5)) for a in range(0, 360, 45))],
    rombs=grid(21, lambda x, y, odd: ngon(x, y, 13, 4) if odd else []),
    squares=grid(24, lambda x, y, odd: plate(x, y, 15, 15)), test=plate(0, 0, 128, 128),
    triangles=grid(22, lambda x, y, odd: shape(f'{x} {y + 18}  {x + 10} {y}  {x + 20} {y + 18}')),
    twirl=[loop for i in range(5) for loop in turn(band('64 64  84 52  92 26  74 4', 6, 24), 72 * i)],
    waves=zigzag(14, 9, 11), chess=grid(22, lambda x, y, odd: plate(x, y, 22, 22) if odd else []),
    chess_small=grid(12, lambda x, y, odd: plate(x, y, 12, 12) if odd else []),
    circle_square=[plate(30, 30, 68, 68)[0], ngon(64, 64, 26, 12)[0][::-1]],
    dots=grid(17, lambda x, y, odd: ngon(x, y, 7, 8) if odd else []),
    hex=grid(26, lambda x, y, odd: ngon(x + (13 if y // 26 % 2 else 0), y, 12, 6)), lines_diagonal=bars(12, 24, 45),
    lines_half=[plate(x, 0, 11, 128)[0] for x in (64, 86, 108)], lines_vert=bars(13, 26), lines_vert_thin=bars(6, 14),
    ripple=[loop for r in (40, 24, 10) for loop in (ngon(64, 64, r, 12)[0], ngon(64, 64, r - 8, 12)[0][::-1])],
    rombs2=grid(16, lambda x, y, odd: ngon(x, y, 9, 4) if odd else []),
    waves_rounded=zigzag(9, 6, 12), star_center=star(64, 64, 46, 22, 8),
    lines_half_horizont=[plate(0, y, 128, 11)[0] for y in (64, 84, 104)],
    lines_half_diagonal=[turn(plate(x, -40, 12, 210), 45)[0] for x in (64, 88, 112)])
for name, loops in PATTERNS_OF_CLANS.items():
    hull = ngon(64, 64, 44, 12, 15)[0]
    icon(f'emblems/pattern_{name}', flat([cut for loop in loops if (cut := clipped(loop, hull))], 'white'), fit=0)

SYMBOLS = dict(
    ancor='anchor', leaf='leaf', lighthing='bolt', moon='moon', paw='paw', sherif='star', shield='shield',
    bat='| 72 34  76 18  84 40  104 26  126 40  116 84  98 72  84 88  64 108',
    horseshoe='| 84 10  112 36  114 74  100 116  74 116  88 72  84 46  64 36',
    hand='hand', trident='| 64 2  74 26  70 60  88 54  90 30  82 24  100 4  116 24  108 30  104 66  72 80  72 124',
    suriken=[loop for i in range(4) for loop in turn('60 58  60 4  104 4  84 50', 90 * i)],
    bio=[loop for i in range(3) for loop in turn('56 58  40 12  64 2  92 14  74 58', 120 * i)])
for name, form in SYMBOLS.items():
    icon(f'emblems/symbol_{name}', fold(form, 'canvas') if name not in ('suriken',
         'bio') else [fold([loop], 'canvas', outline=5) for loop in shape(form)] + [gem(64, 64, 12, 'spark')])
icon('emblems/symbol_eagle',
     fold('6 40  38 46  58 26  84 14  108 22  122 44  100 46  98 72  76 100  80 122  54 108  30 114  40 88  14 76  '
         '28 62', 'canvas'), fold('100 28  126 46  102 46', 'spark', outline=4), flat(ngon(92, 32, 5, 8), 'ink'))
icon('emblems/symbol_owl', fold('| 84 22  108 4  112 60  100 104  64 122', 'canvas'),
     [fold(ngon(x, 50, 20, 8, 22.5), 'spark', depth=0, outline=5) for x in (42, 86)],
     [flat(ngon(x, 50, 9, 8), 'ink') for x in (42, 86)], fold('56 64  72 64  64 82', 'ember', outline=4))
icon('emblems/symbol_sambrero', fold('| 82 22  92 64', 'canvas'),
     fold('2 74  34 62  94 62  126 74  104 96  24 96', 'canvas'), flat('38 52  90 52  92 63  36 63', 'ember'))
icon('emblems/symbol_skull', sprite('items/helmet_diver', spark='canvas', wood='slate'))
icon('emblems/symbol_shake', fold(band('14 112  46 116  58 92  34 70  40 44  70 38  96 48', 12, 26), 'canvas'),
     fold('84 26  112 32  126 50  104 66  84 66', 'canvas'), flat(ngon(102, 44, 5, 8), 'ink'))
icon('emblems/symbol_spider', [line(path, 'ink', 15) for path in ('8 30  34 44  94 84  120 98',
     '8 98  34 84  94 44  120 30', '4 64  124 64')], [line(path, 'canvas', 6)
     for path in ('8 30  34 44  94 84  120 98', '8 98  34 84  94 44  120 30', '4 64  124 64')],
     fold(ngon(64, 74, 32, 8, 22.5), 'canvas'), fold(ngon(64, 34, 19, 8, 22.5), 'canvas', outline=5), fit=100)
icon('emblems/symbol_web', [line([*paths], 'ink', 15) for paths in (shape('64 6  64 122'), shape('10 34  118 94'),
     shape('118 34  10 94'))], [line(ngon(64, 64, r, 6), 'ink', 15, closed=True) for r in (30, 56)],
     [line([*paths], 'canvas', 6) for paths in (shape('64 6  64 122'), shape('10 34  118 94'),
         shape('118 34  10 94'))], [line(ngon(64, 64, r, 6), 'canvas', 6, closed=True) for r in (30, 56)], fit=100)
icon('emblems/symbol_lion',
     fold('10 120  20 80  46 60  50 26  72 8  100 14  118 40  96 54  88 80  104 112  80 106  62 120', 'canvas'),
     flat(ngon(88, 28, 5, 8), 'ink'), line('102 44  122 52', 'ink', 4), line('98 48  112 62', 'ink', 4))
icon('emblems/symbol_dragon', fold(band('64 84  40 96  64 112  44 128', 9), 'spark', outline=5),
     fold('| 64 2  76 24  110 20  98 48  116 62  86 70  64 98', 'canvas'),
     [flat('74 44  92 38  84 54', 'ember'), flat('54 44  36 38  44 54', 'ember')])
icon('emblems/symbol_eternity', [line(path, 'ink', 26)
     for path in ('64 64  38 36  14 50  14 78  38 92  90 36  114 50  114 78  90 92  64 64',)],
     line('64 64  38 36  14 50  14 78  38 92  90 36  114 50  114 78  90 92  64 64', 'canvas', 13), fit=100)
icon('emblems/symbol_octopus', [fold(band(path, 19, 9), 'canvas')
     for path in ('44 70  30 90  8 92  10 112', '84 70  98 90  120 92  118 112', '54 76  50 104  34 122',
         '74 76  78 104  94 122')], fold('| 90 8  108 36  100 70  78 86', 'canvas'),
     [flat(ngon(x, 52, 7, 8), 'ink') for x in (50, 78)])
icon('emblems/symbol_samurai', fold('| 64 20  92 4  116 30  108 82  84 118', 'canvas'),
     flat('26 50  56 60  54 72  32 68 / 102 50  72 60  74 72  96 68', 'ink'),
     fold(place('sun', 64, 20, 34), 'spark', outline=4), line('46 96  64 90  82 96', 'ink', 6))
icon('emblems/symbol_wolf', sprite('figures/beast', fang='canvas'))
