# Figures and blocks of the board that are not one of the five elements.
icon('figures/aid_kit', fold('plus', 'rose', depth=.4, shine=True))
icon('figures/rad_tablet', fold('24 40  64 6  104 40  104 92  64 122  24 92', 'canvas', '24 40  64 58  104 40',
     '64 58  64 122', shine=True),
     fold('84 88  104 76  122 92  116 118  88 122', 'canvas', outline=5))
icon('figures/keyboard', fold('| 92 8  100 24  88 120', 'wood', shine=True),
     [flat(plate(x, y, 9, 9, 3), 'wood--') for x, y in ((50, 50), (72, 66), (54, 90), (78, 38))])
icon('figures/mut_tablet', around(fold('52 46  44 14  64 -2  84 14  76 46', 'canvas', outline=5), 7),
     gem(64, 64, 23, 'spark', 8, 22.5))
icon('figures/flask_rage', fold('| 86 28  106 48  106 108  90 122', 'ember', 'canvas: 0 70  128 70  128 98  0 98'),
     fold('| 90 6  90 28', 'wood'),
     fold(place('pepper', 64, 84, 44), 'ember', outline=4))


def crate(colours, straps, hits, lock='spark'):
    """A sailcloth crate: one strap for every hit it still takes, then iron corners."""
    parts = [fold('32 10  96 10  118 32  118 96  96 118  32 118  10 96  10 32', colours, depth=.45)]
    if hits > 3:
        parts += [turn(fold('32 10  56 10  10 56  10 32', 'iron' if hits < 6 else 'spark', outline=5), 90 * i)
            for i in range(4 if hits > 4 else 2)]
    if hits > 1:
        parts.append(fold('54 10  74 10  74 118  54 118', straps, depth=.3, outline=5))
    if hits > 2:
        parts.append(fold('10 54  118 54  118 74  10 74', straps, depth=.3, outline=5))
    if hits == 1:
        parts.append(line('28 44  50 56  44 76  70 86  64 104', 'ink', 5))
    return parts + [gem(64, 64, 17, lock)] * (hits > 1)


for hits in range(1, 7):
    icon(f'blocks/crate_{hits}', crate('canvas', 'rose', hits, 'rose'))
for hits in (1, 2, 3):
    icon(f'blocks/crate_poison_{hits}', crate('lime', 'iron', hits, 'fang'))
    icon(f'blocks/crate_boss_{hits}', crate('fang', 'iron', hits, 'ember'))
    icon(f'blocks/crate_gold_{hits}', crate('spark', 'wood', hits, 'rose'))

icon('blocks/mildew', fold('| 92 30  112 52  108 110  92 122', 'lime', 'frost: 0 0  128 0  128 60  0 60'),
     fold('| 90 8  90 30', 'wood'),
     [flat(ngon(x, y, r, 8), 'lime--') for x, y, r in ((46, 84, 12), (78, 76, 8), (76, 100, 11))])
icon('blocks/kelp', fold(plate(14, 78, 100, 42, 10), 'wood'),
     fold('40 92  44 62  22 56  12 34  30 40  46 46  38 14  52 10  60 42  70 4  84 8  76 46  98 18  108 28  92 58  '
         '88 92', 'leaf', outline=6))
icon('blocks/coals', fold('14 60  44 26  88 20  116 56  112 100  78 120  32 116  10 94', 'iron',
     'ember: 34 64  62 46  92 62  84 92  48 96', depth=.6),
     fold(place('flame', 64, 66, 50), 'ember', 'spark: bottom', outline=5))
icon('blocks/soot', fold('32 10  96 10  118 32  118 96  96 118  32 118  10 96  10 32', 'iron', depth=.5),
     fold('20 118  34 92  56 98  70 84  92 94  108 118', 'slate', outline=5),
     [flat(ngon(x, y, 6, 6), 'slate') for x, y in ((44, 46), (80, 60), (70, 34))])
for name, glass in dict(lantern='spark', lantern_dim='ember', lantern_dark='lagoon').items():
    icon(f'blocks/{name}', fold(band('38 30  46 6  82 6  90 30', 9), 'iron', outline=5),
         fold('| 92 40  100 68  92 104', glass),
         fold(place('flame', 64, 76, 44), 'canvas', outline=0) if glass != 'lagoon' else [],
         fold('| 78 20  104 42', 'iron'), fold('| 96 100  106 120', 'iron'))
icon('blocks/crater', fold('10 64  30 34  74 26  112 46  120 78  96 104  44 108  16 92', 'wood', depth=.5,
     top='deep'), flat('34 68  60 50  94 62  84 86  50 88', 'ink'))
icon('blocks/dent', fold('10 64  30 34  74 26  112 46  120 78  96 104  44 108  16 92', 'slate', depth=.5,
     top='deep'), line('36 66  58 78  74 60  94 76', 'ink', 5))
icon('blocks/chimney', fold('| 92 34  112 122', 'wood', 'slate: 0 0  128 0  128 60  0 60'),
     fold('| 98 20  98 42', 'iron'), fold(place('flame', 64, 20, 50), 'ember', 'spark: bottom', outline=5))
