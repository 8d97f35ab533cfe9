# The battle screen. The ribbon is white: the game colours it.
picture('ui/battle_ribbon', 820, 190,
        pair(fold('6 58  150 58  150 182  6 182  48 120', soft('white', .3, '--'), depth=.2), 410),
        fold(plate(92, 8, 636, 142, 20), 'white', depth=.22), pen=8)
TAIL = '70 84  84 108  106 96  116 116  140 108'
icon('ui/fallen_kite', line(TAIL, 'ink', 9), line(TAIL, 'slate+', 3),
     [fold(place('| 64 64  84 44  84 84', x, y, 20, 20), 'ember', outline=4) for x, y in ((96, 102), (128, 112))],
     turn([fold(kite(56, 50, 56), 'sky', 'spark: 56 -10  130 -10  130 42  56 42', 'ember: -2 42  56 42  56 130  -2 130', '56 -6  56 106',
                '16 42  96 42'),
           turn([fold(plate(40, 35, 44, 14, 4), 'canvas', outline=4), fold(plate(55, 20, 14, 44, 4), 'canvas', outline=4)], 45, 62, 42)], -28))
icon('effects/flash', flat(star(64, 64, 62, 16, 4), 'white'), flat(star(64, 64, 42, 14, 4, 45), 'spark+'), flat(ngon(64, 64, 18, 8), 'white'))
