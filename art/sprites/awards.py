"""Where prizes are handed over: the quay at night, the spotlights of the ring, the grey workshop."""
from scenery import *

luck.seed(22)
NIGHT = '#0B1E28'


def row_of_houses(y, widths, heights, share):
    parts, x = [], -20
    while x < 1080:
        width = luck.randint(*widths)
        height = luck.randint(*heights) * (.55 + abs(x + width / 2 - 540) / 900)       # low in the middle, where the prize is
        *walls, window = house(x, y, width, height, luck.choice(('sky', 'lagoon', 'iron')), luck.choice(('fang', 'sky', 'rose')))
        parts += [far(NIGHT, share, walls), far(NIGHT, luck.choice((.25, .45, .9)) + share / 8, window)]
        x += width + luck.randint(0, 10)
    return parts


picture('backgrounds/quay', 1080, 760,
        wash(plate(0, 0, 1080, 470), 0, 470, ('sky--', 0), ('sky--', .35), ('fang--', .7)),
        row_of_houses(450, (60, 84), (150, 220), .82), row_of_houses(464, (84, 116), (80, 130), .7),
        wash(plate(0, 470, 1080, 290), 470, 760, 'lagoon--', NIGHT),
        far(NIGHT, .42, flat(plate(-20, 448, 1120, 22), 'wood'), flat(plate(-20, 448, 1120, 6), 'wood+')),
        far(NIGHT, .55, flat(plate(-20, 470, 1120, 30), 'wood-'), [flat(plate(x, 470, 4, 30), 'wood--') for x in range(36, 1080, 72)]),
        [[far(NIGHT, .7, flat(plate(x - 9, 440, 18, 76, 4), 'wood-')), line(f'{x} 440  {x} 384', 'ink', 6), lamp(x, 372, 15),
          [flat(oval(x + luck.uniform(-12, 12), 540 + 30 * i, 46 - 7 * i, 4, 6), 'spark', .26 - .04 * i) for i in range(5)]]
         for x in (90, 270, 810, 990)], pen=0)

# Under the hero's feet: a hill above the bay, and a rock in the sea.
ridge = '0 96  130 84  300 44  440 34  640 34  800 52  950 80  1080 92'
picture('backgrounds/hilltop', 1080, 460, flat(ridge + '  1080 460  0 460', 'lagoon-'),
        flat(ridge + '  1080 128  900 104  760 82  560 66  380 74  220 110  0 132', '#5B9C94'),
        flat('440 34  640 34  800 52  950 80  760 82  560 66', '#7FB9A6'),
        flat('0 132  220 110  380 74  560 66  640 118  430 150  250 158  0 186', '#427F80'),
        flat('640 118  560 66  760 82  900 104  1080 128  1080 170  860 150', '#2F6A72'), pen=0)
picture('backgrounds/sea_rock', 1080, 300,
        [flat(oval(540, y, width, 9, 8), 'frost', opacity) for y, width, opacity in ((196, 430, .16), (222, 340, .12), (250, 230, .08))],
        far('#0E2E3A', .35, fold('180 190  214 120  330 60  430 34  650 34  760 64  850 112  900 190  700 206  360 206',
                                 ('#9A93B0', '#6F7398', '#4A5478', '#303A5C'), depth=.6)), pen=0)

picture('effects/beam', 128, 512, wash('58 0  70 0  126 512  2 512', 0, 512, ('white', .7), ('white', .5), ('white', 0)))


def grey_kite(x, y, size, degrees):
    return [line(f'{x} 0  {x} {y}', 'slate--', 3), far('iron--', .3, flyer(x, y, size, 'slate', degrees))]


def spool(x, y, name):
    return far('iron--', .35, fold(plate(x - 26, y - 66, 52, 60), name, 'shade: right', depth=0),
               [flat(plate(x - 36, top, 72, 12, 3), 'wood') for top in (y - 76, y - 12)])


picture('backgrounds/grey_workshop', 1080, 1920,
        [[flat(plate(x, 0, 108, 1920), mix('iron-', 'iron--', luck.choice((.2, .45, .7)))), flat(plate(x - 2, 0, 4, 1920), 'iron--')]
         for x in range(0, 1080, 108)],
        wash('440 0  640 0  1060 1560  20 1560', 0, 1560, ('frost', .22), ('frost', .1), ('frost', 0)),
        far('iron--', .55, [fold(band(brace, 44), 'wood', depth=0) for brace in ('-20 330  300 110', '1100 330  780 110')],
            fold(plate(-20, 84, 1120, 52), 'wood', 'shade: bottom', depth=0)),
        grey_kite(96, 290, 74, 8), grey_kite(290, 200, 50, -10), grey_kite(790, 206, 54, 10), grey_kite(984, 320, 70, -6),
        [flat(f'{540 + i * 120} 1700  {660 + i * 120} 1700  {720 + i * 180} 1920  {540 + i * 180} 1920', mix('wood--', 'iron--', (.5, .62, .72)[i % 3]))
         for i in range(-5, 5)],
        flat(plate(0, 1684, 1080, 20), 'ink', .7), spool(70, 1880, 'slate'), spool(150, 1900, 'iron'), spool(1000, 1890, 'slate'), pen=0)

# The water before the quay, down to the lower edge of the screen.
picture('backgrounds/night_water', 1080, 700, wash(plate(0, 0, 1080, 700), 0, 700, NIGHT, ('lagoon--', .55)),
        [flat(oval(luck.uniform(0, 1080), 10 + 15 * i, luck.uniform(30, 60) + 2 * i, 3 + i / 16, 6), 'lagoon+', .1) for i in range(46)], pen=0)
