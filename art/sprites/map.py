# Places of the bay and what turns up there. A grey kite means: not yours.
def flag(x, y, ramp, size=34):
    return [line(f'{x} {y}  {x} {y + size * 1.3}', 'ink', 8), fold(kite(x, y, size), ramp, outline=5)]


def sails(ramp):
    return turn(around(fold('62 50  62 -6  88 -6  84 40', 'canvas', f'{ramp}: right', outline=5), 4, 64, 54), 25, 64,
        54)


MILL = [fold('| 84 44  98 122', 'canvas'), fold('| 76 92  76 122', 'wood', outline=5)]
icon('map/windmill', MILL, fold('| 64 4  94 48', 'ember'), sails('sky'), gem(64, 54, 11, 'spark'))
icon('map/windmill_grey', MILL, fold('| 64 4  94 48', 'iron'), sails('slate'), gem(64, 54, 11, 'slate'),
     flag(112, 30, 'slate', 26))
icon('map/lighthouse',
     fold('| 104 100  122 118  96 126', 'slate'),
     fold('| 80 44  92 112', 'canvas', 'ember: hoops'),
     fold('| 80 24  80 44', 'spark'),
     fold('| 90 42  90 52', 'iron', outline=5),
     fold('| 64 2  92 26', 'ember'))
icon('map/forge',
     fold(plate(84, 6, 24, 56), 'slate', 'ember: top'),
     fold('| 106 60  106 120', 'slate'),
     fold('| 64 20  124 62  108 76', 'iron'),
     fold('| 64 74  86 86  86 120', 'ink'),
     fold(place('flame', 64, 102, 38), 'ember', 'spark: bottom', outline=0))

PIER = [[fold(plate(x, 92, 12, 34, 2), 'wood', outline=5) for x in (16, 58, 100)],
    fold('4 82  124 82  116 100  12 100', 'wood', '12 91  120 91')]
icon('map/home_pier', PIER, fold('20 46  76 46  76 84  20 84', 'canvas'),
     fold('10 48  26 20  70 20  86 48', 'ember'), fold(plate(38, 58, 18, 26), 'sky', outline=5),
     flag(104, 30, 'ember', 28))

for name, ramp, top in (('tent', 'slate', 'slate'), ('tent_taken', 'canvas', 'spark')):
    icon(f'map/{name}', fold('| 64 26  88 62  118 112  104 120', ramp,
         f'{"iron" if ramp == "slate" else "ember"}: stripe'), fold('| 64 72  82 120', 'ink', depth=0),
         flag(64, 14, top, 22))


def hull(ramp, trim):
    return fold('4 74  124 74  104 114  28 114', ramp, f'{trim}: top')


BOAT = dict(boat=('ember', 'wood', []), boat_golden=('spark', 'wood', flag(64, 2, 'spark', 20)),
    landing=('slate', 'iron', []))
for name, (cloth, wood, top) in BOAT.items():
    icon(f'map/{name}', fold('58 8  58 70  14 70', cloth), fold('70 18  114 70  70 70',
         'canvas' if name != 'landing' else 'slate'), hull(wood, cloth), top)
icon('map/flagship', [fold(f'{x} {y}  {x + 34} {y + 14}  {x + 34} 62  {x} 66', 'slate')
     for x, y in ((18, 16), (56, -4), (92, 20))], fold('-4 62  20 70  108 70  136 54  118 112  20 112', 'iron',
     'slate: top'),
     [fold(plate(x, 80, 13, 22, 4), 'mint', outline=4) for x in (32, 56, 80)])
for name, ramp in dict(wreck='wood', wreck_golden='spark').items():
    icon(f'map/{name}', line('44 78  30 8', 'ink', 13), line('44 78  30 8', 'wood', 6), fold('36 14  78 20  66 32  72 46  44 52', 'canvas', outline=5),
         fold('0 60  60 80  52 116  20 104', 'wood', '8 78  56 96'),
         fold('70 42  86 50  104 42  96 64  120 88  116 116  60 116  56 88  78 64', 'ember' if ramp == 'wood' else ramp),
         fold(plate(74, 58, 26, 10, 3), 'canvas', outline=4), place(sprite('resources/coins'), 88, 92, 38),
         fold('0 112  20 104  42 112  64 106  86 113  108 106  128 112  112 124  16 124', 'mint', depth=.2, outline=5))
for name, roof in dict(cart='sky', cart_golden='spark').items():
    icon(f'map/{name}', fold(plate(16, 46, 92, 48, 4), 'wood'),
         fold('4 48  22 14  102 14  120 48', roof, 'canvas: 34 0  60 0  56 60  26 60 / 82 0  110 0  130 60  86 60'),
         flat(place('gear', 62, 68, 30), 'canvas+'),
         [[fold(ngon(x, 100, 21, 8, 22.5), 'iron'), gem(x, 100, 8, 'spark')] for x in (34, 92)],
         flag(64, -6, 'spark', 20) if 'golden' in name else [])
icon('map/buoy', fold('| 78 34  88 84', 'ember', 'canvas: hoops'), fold('| 64 12  78 34', 'spark'),
     fold('10 82  118 82  102 112  26 112', 'sky'))
icon('map/arena', fold('6 84  64 60  122 84  64 116', 'canvas'),
     [line(path, 'ink', 12) for path in ('8 60  64 84  120 60', '8 42  64 66  120 42')],
     [line(path, name, 6) for path, name in (('8 60  64 84  120 60', 'sky'), ('8 42  64 66  120 42', 'ember'))],
     [fold(plate(x - 7, y, 14, 62, 3), 'wood', outline=5) for x, y in ((10, 28), (118, 28), (64, 50))],
     flag(64, 26, 'sky', 22))
icon('map/jewelry', fold('4 84  124 84  112 104  16 104', 'wood', '10 94  118 94'),
     fold('24 84  24 48  104 48  104 84', 'lagoon'), fold('12 50  30 22  98 22  116 50', 'rose'),
     place(sprite('resources/ruby'), 64, 66, 40))
