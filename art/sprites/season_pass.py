# The season pass: a picture for each of the nine themes, 1080 x 820, and the three lines of prizes.
import math

from scenery import *

luck.seed(13)


def arm(points, width):
    """A tentacle from its root to its tip, creased along its middle, with suckers on one side."""
    middle, outline = shape(points)[0], band(points, width, 10)[0]
    left, right, parts = outline[:len(middle)], outline[:len(middle) - 1:-1], []
    for side in (left, right):
        for i in range(len(middle) - 1):
            step = step_towards(side[i] + side[i + 1] - middle[i] - middle[i + 1])
            parts.append(flat([side[i], side[i + 1], middle[i + 1], middle[i]], SEA_GREEN[STEPS.index(step)]))
    spots = [(middle[i] + (middle[i + 1] - middle[i]) * t, abs(left[i] - right[i]) * .17) for i in range(len(middle) - 2) for t in (.25, .75)]
    return [flat([outline], 'mint'), parts, line([outline], 'ink', 7, closed=True),
            [[flat(ngon(p.real, p.imag, size, 6), 'canvas'), flat(ngon(p.real, p.imag, size * .45, 6), 'rose+')] for p, size in spots]]


def swell(y, height, step, name, shift=0):
    crest = [complex(x + shift, y - height * (i % 2)) for i, x in enumerate(range(-2 * step, 1080 + 2 * step, step))]
    return [flat([crest + [complex(1300, 820), complex(-200, 820)]], name),
            flat([[a, b, complex(b.real - step * .2, y + height * .7)] for a, b in zip(crest[::2], crest[1::2])], mix(name, 'mint+', .22))]


def sky(colours, glow, starry=30):
    return [wash(plate(0, 0, 1080, 820), 0, 560, *colours), stars(starry, 1080, 280), rays(540, 400, 900, 16, glow + '+', .07),
            [flat(ngon(540, 400, radius, 12, 15), name, opacity) for radius, name, opacity in ((400, glow, .12), (310, glow + '+', .22))],
            wash(plate(0, 0, 1080, 90), 0, 90, colours[0], (colours[0], 0))]


def clouds(haze):
    return far(haze, .7, fold(place('cloud', 120, 220, 300), 'white'), fold(place(flip('cloud'), 980, 200, 280), 'white'))


def gaze(x, y, size, look=0):
    return [fold(oval(x, y, size, size * 1.05, 8), 'white', depth=0, outline=6), flat(oval(x + look, y + size * .12, size * .44, size * .56, 8), 'ink'),
            flat(ngon(x + look - size * .15, y - size * .08, size * .17, 6), 'white')]


def medal(name, x, y, size=104, degrees=0):
    return [flat(ngon(x, y, size * .78, 8, 22.5), 'spark+', .22), fold(ngon(x, y, size * .62, 8, 22.5), 'spark', depth=.25, top='light', outline=5),
            place(sprite(name), x, y, size * 1.02, degrees)]


def pieces(theme, *places):
    """The five pieces of the theme's collection."""
    names = ('ring_{}_ring1', 'bracelet_{}_bracelet1', 'necklace_{}_necklace', 'bracelet_{}_bracelet2', 'ring_{}_ring2')
    return [medal('items/' + name.format(theme), *at) for name, at in zip(names, places)]


def season(theme, scenery, *figure, ground=()):
    """The picture, and the two ends of its scenery alone: wide screens show them mirrored beside it. Whatever nobody should see
    twice belongs to the figures."""
    ground = [ground, wash(plate(0, 580, 1080, 240), 580, 680, ('lagoon--', 0), 'lagoon--')]
    picture(f'pass/{theme}', 1080, 820, scenery, figure, ground)
    for side, x in (('left', 0), ('right', 840)):
        kit.write(f'pass/{theme}_{side}', drawing([scenery, ground], 6), (x, 0, 240, 820))


def sea():
    return [swell(584, 22, 72, '#17666E', 20), swell(630, 22, 90, '#12505C', -30)]


def town(haze, share, y, walls='iron', roof='ember'):
    return far(haze, share, [house(x, y, 84, luck.choice((70, 96, 124)), walls, roof) for x in range(-30, 1080, 96)])


SEA_GREEN = ('#8BF0CE', '#3FE0AE', '#14A98A', '#0F8878')
ARMS = (('400 640  300 590  200 596  112 556  70 484  78 424  112 400', 96), ('450 600  340 540  262 470  228 390  240 326  276 300', 92))
season('kraken', [sky(('#1B2238', '#2B4160', '#3E8A94', '#FFD79B'), 'mint'), flat(ngon(540, 400, 240, 12, 15), 'canvas'), clouds('#3F8F90'),
        far('#4FA39A', .55, land('0 420  70 380  160 470  260 500  330 540', 'iron', 560), land('760 540  850 490  930 480  1020 390  1080 410', 'iron', 560)),
        swell(536, 12, 60, '#1F7F80')],
        [arm(points, width) for points, width in ARMS], [arm(flip(points, 540), width) for points, width in ARMS],
        fold('540 216  650 232  722 300  738 390  706 470  668 510  700 600  380 600  412 510  374 470  342 390  358 300  430 232', SEA_GREEN, depth=.42, outline=8),
        flat(ngon(398, 350, 15, 6) + ngon(390, 392, 9, 6) + ngon(686, 352, 12, 6), 'mint-', .8),
        [[fold(oval(x, 412, 48, 50, 8), 'white', depth=0, outline=6), flat(oval(x + look, 418, 21, 27, 8), 'ink'), flat(ngon(x + look - 7, 408, 8, 6), 'white')]
         for x, look in ((470, 9), (610, -9))],
        pair(fold('510 352  452 328  400 366  450 360  506 376', 'white', outline=5), 540),
        flat(oval(540, 522, 30, 22, 8), 'ink'), flat(oval(540, 532, 17, 9, 6), 'rose'),
        pair(fold('540 474  496 462  452 486  408 470  424 512  484 526  540 502', 'white', outline=6), 540),
        turn([fold('410 276  386 222  460 192  620 192  694 222  670 276', 'iron', depth=.4, outline=7),
              fold('404 262  676 262  692 294  610 312  470 312  388 294', 'iron', 'spark: top', depth=.3, top='deep', outline=7)], -5, 540, 250),
        pieces('kraken', (116, 356, 104, -10), (282, 256, 104, 8), (538, 236, 80, -5), (798, 256, 104, -8), (964, 356, 104, 10)), ground=sea())

# Ember Heron spreads its wings on a warm chimney.
season('phoenix', [sky(('#3A1838', '#84123A', '#FF5A36', '#FFD79B'), 'spark', 16), flat(ngon(540, 400, 230, 12, 15), 'spark+'), clouds('#C9404A'),
       town('#E0704E', .6, 580), town('#5A2038', .5, 660)],
       pair([fold('510 470  480 400  380 330  220 250  250 320  170 330  226 388  160 420  244 452  214 504  330 500  400 520', 'ember', depth=.35, outline=7),
             fold('510 470  480 410  390 360  300 330  330 384  270 404  336 436  310 472  410 486', 'spark', depth=.4)], 540),
       fold(plate(440, 560, 200, 120), 'wood', depth=.2), fold(plate(420, 540, 240, 44, 10), 'wood', depth=.3),
       [fold(band(leg, 16, 14), 'spark', outline=5) for leg in ('512 490  510 548', '568 490  570 548')],
       fold('540 370  610 398  626 460  590 508  540 522  490 508  454 460  470 398', 'ember', outline=7),
       fold(band('540 470  574 400  540 340  520 290', 62, 48), 'canvas', outline=7),
       [fold(place('flame', x, y, size, a), cloth, outline=5) for x, y, size, a, cloth in ((446, 250, 96, -75, 'ember'), (474, 218, 90, -40, 'spark'))],
       fold('580 244  740 284  580 300', 'spark', outline=6), fold(oval(534, 268, 66, 56, 8), 'canvas', outline=7), gaze(548, 262, 25, 5),
              [flat(kite(luck.uniform(60, 1020), luck.uniform(190, 520), luck.choice((6, 9, 12))), 'spark+', .8) for _ in range(16)],
       pieces('phoenix', (96, 470, 96, -10), (130, 270, 104, 8), (540, 462, 76, 0), (950, 270, 104, -8), (984, 470, 96, 10)))

# Paper Dragon: nine people, one cloth.
SPINE = [complex(1010 - 72 * i, 400 + 62 * math.sin(i * .95 + 2.6)) for i in range(9)]
season('dragon', [sky(('#2A1845', '#5B2590', '#C9204F', '#FFAF7C'), 'rose', 20), town('#A8406A', .6, 590, 'iron', 'leaf')],
       [[line([p, complex(p.real, 570)], 'ink', 13), line([p, complex(p.real, 570)], 'wood+', 6), fold(plate(p.real - 4, 556, 50, 70, 12), cloth, outline=5),
         fold(ngon(p.real + 21, 538, 23, 8, 22.5), 'skin', depth=.3, outline=5), flat(ngon(p.real + 11, 537, 3.5, 6) + ngon(p.real + 25, 537, 3.5, 6), 'ink')]
        for p, cloth in zip(SPINE, ('sky', 'spark', 'canvas') * 3)],
       fold(place('flame', 1028, 400, 96, 70), 'rose'),
       [[fold(place('crystal', p.real, p.imag - 44 - 3 * i, 54), 'rose', outline=5),
         fold(oval(p.real, p.imag, 50, 42 + 3.4 * i, 8), ('leaf', 'mint')[i % 2], 'spark: bottom', depth=.4)] for i, p in enumerate(SPINE)],
       fold(star(330, 380, 170, 120, 11), 'rose', depth=.3, outline=7),
       [fold(band(horn, 34, 8), 'spark') for horn in ('330 300  370 230  430 200', '270 300  280 226  326 186')],
       fold('380 430  340 510  220 530  130 500  150 470  260 460', 'leaf', outline=7), flat('340 430  320 476  160 480  130 430', 'rose--'),
       fold(band('290 466  200 462  150 484  100 470', 26, 8), 'rose', outline=5),
       [fold([[complex(x, 420), complex(x + 34, 420), complex(x + 17, 458)]], 'white', depth=0, outline=4) for x in (120, 166, 212)],
       fold('410 380  380 296  290 272  226 316  200 352  130 336  84 364  96 426  260 434  370 446', 'leaf', depth=.4, outline=8),
       flat(oval(130, 370, 13, 9, 6), 'leaf--'), gaze(290, 346, 40, -10), fold('236 306  330 274  346 300  250 322', 'spark', outline=5),
       pieces('dragon', (520, 262, 88, -8), (640, 236, 88, 6), (760, 250, 88, 0), (880, 262, 88, -6), (996, 262, 88, 8)))


def lantern(x, y, size, cloth='spark'):
    return [flat(ngon(x, y, size * .8, 8, 22.5), 'spark+', .12),
            place([fold('64 4  102 16  116 50  96 112  32 112  12 50  26 16', cloth, '64 4  64 112', depth=.3, top='light', outline=4 if size < 100 else 7),
                   size > 300 and [flat('36 16  64 7  92 16  98 50  84 110  44 110  30 50', 'spark+', .6),
                                   flat('52 12  64 7  76 12  80 50  74 110  54 110  48 50', 'spark+', .7)] or [],
                   fold(plate(34, 106, 60, 14, 4), 'wood', outline=3 if size < 100 else 6)], x, y, size)]


# Lantern Sky: the biggest one has fallen asleep on the way up.
season('galaxy', [sky(('#0B1430', '#1B2C5C', '#27616F', '#3E8A94'), 'spark', 70),
       far('#27616F', .5, land('0 480  120 420  260 520  400 550', 'iron', 600), land('700 550  860 470  960 500  1080 430', 'iron', 600)),
       far('#27516A', .5, [lantern(luck.uniform(20, 1060), luck.uniform(170, 520), luck.uniform(26, 44)) for _ in range(26)]),
       swell(552, 10, 60, '#1F6F78')], fold(place('moon', 940, 200, 110, 20), 'canvas', outline=0), lantern(540, 366, 350),
       [line(points, 'ink', 9) for points in ('450 340  476 360  502 340', '578 340  604 360  630 340', '514 404  540 420  566 404')],
       flat(oval(446, 392, 24, 14, 8) + oval(634, 392, 24, 14, 8), 'ember', .55), fold(place('flame', 540, 476, 66), 'ember', outline=4),
       [[line([complex(x, y), complex(x, y + 90)], 'canvas', 4), lantern(x, y, 96, cloth)]
        for x, y, cloth in ((110, 350, 'rose'), (270, 270, 'sky'), (810, 270, 'sky'), (970, 350, 'rose'))],
       fold(ngon(540, 250, 64, 8, 22.5), 'sky', outline=5),
       pieces('galaxy', (110, 480, 92, -8), (270, 400, 92, 6), (540, 250, 80, 0), (810, 400, 92, -6), (970, 480, 92, 8)), ground=sea())


def goose(x, y, size, scarf='sky'):
    return place([fold('450 400  452 270  500 150  520 206  560 190  566 250  600 246  590 330  570 400', 'slate', 'iron: 440 130  620 130  620 250  440 214', outline=7),
                  fold(band('400 470  320 500  270 496', 20, 34), 'spark', outline=5),
                  fold('250 400  340 410  440 380  600 384  660 430  600 486  440 496  340 460', 'white', outline=7),
                  fold(band('610 430  700 400  770 340', 70, 50), 'white', outline=7), fold('806 306  890 336  806 356', 'ember'),
                  fold(oval(776, 326, 50, 42, 8), 'white', outline=7), gaze(786, 318, 19, 4),
                  fold(band('690 400  650 340  590 320', 30, 40), scarf, outline=5), fold(band('684 366  724 424', 36), scarf, outline=5),
                  fold('560 430  520 300  420 210  270 170  310 226  250 236  316 286  280 310  360 346  346 376  430 440', 'white', 'iron: 250 160  350 180  330 320  240 320',
                       depth=.4, outline=7)], x, y, size)


# Snow Geese over the frozen bay.
season('angel', [sky(('#1D4C8A', '#3FA9E8', '#B5ECFF', '#FFF9EA'), 'frost', 0), clouds('#8FD4F5'),
       far('#BFE8FA', .5, land('0 470  110 380  220 470  330 420  480 540  640 520  790 410  880 470  990 370  1080 440', 'frost', 640)),
       land('-20 570  160 540  340 580  560 556  760 584  930 540  1100 570', 'white', 700, .25)],
       far('#7CC4EE', .45, [goose(x, y, size) for x, y, size in ((150, 300, 150), (70, 220, 100), (930, 250, 140), (1020, 330, 100))]),
       goose(540, 370, 620, 'rose'),
       [flat(star(luck.uniform(0, 1080), luck.uniform(120, 560), size, size * .4, 6), 'white', .85) for size in (6, 8, 12) * 12])


def flower(x, y, size, cloth):
    return [fold(star(x, y, size, size * .62, 6), cloth, depth=.3, outline=4), flat(ngon(x, y, size * .3, 6), 'spark')]


# Driftwood Garden: an old tree has taken root in a rowing boat.
season('dryad', [sky(('#1D6477', '#4C9C9F', '#BFD3AE', '#FFF3A3'), 'lime', 0), clouds('#7FB9A6'),
       far('#8FC09A', .55, land('0 440  130 400  280 520  380 540', 'leaf', 580), land('720 540  860 450  980 410  1080 460', 'leaf', 580)),
       swell(548, 10, 60, '#2F9088')],
       pair([fold(band('500 400  390 370  300 380  220 330', 60, 20), 'wood'), fold(oval(220, 300, 100, 62, 7), 'lime', depth=.4)], 540),
       [fold(oval(x, y, wide, wide * .62, 7), 'leaf', depth=.4, outline=7) for x, y, wide in ((390, 270, 120), (690, 270, 120), (540, 270, 138))],
       fold('440 300  490 320  540 296  590 320  640 300  630 420  664 540  416 540  450 420', 'wood', depth=.3, outline=8),
       gaze(498, 384, 32, 5), gaze(582, 384, 32, -5), line('500 452  524 468  556 468  580 452', 'ink', 8),
       pair(fold(place('leaf', 490, 338, 62, -70), 'lime', outline=4), 540),
       [[line([complex(x, 520), complex(x, y)], 'leaf-', 9), flower(x, y, 34, cloth)]
        for x, y, cloth in ((300, 470, 'rose'), (370, 456, 'canvas'), (716, 460, 'fang'), (786, 474, 'rose'))],
       fold('220 496  540 516  860 496  800 610  280 610', 'sky', 'canvas: 200 480  880 480  880 532  540 546  200 532', depth=.2, outline=8),
       [flower(x, y, 22, 'rose') for x, y in ((360, 250), (476, 246), (616, 258), (730, 266), (190, 286), (890, 286))], ground=sea())


def tent(x, cloth):
    return [fold(plate(x - 90, 490, 180, 120), 'canvas', f'{cloth}: bars', depth=0),
            fold(f'{x - 112} 500  {x - 40} 450  {x} 380  {x + 40} 450  {x + 112} 500', cloth), fold(kite(x, 372, 20), 'spark', outline=4)]


# Clockwork Carnival: the big wheel is a clock, and it is wound up.
season('cyber', [sky(('#141B30', '#252F44', '#1D6CA9', '#84D3F5'), 'sky', 24)],
       far('#24527E', .65, [fold(cog(x, y, size, size * .78, 9, x) + ngon(x, y, size * .3, 8), 'slate', depth=.25)
                            for x, y, size in ((118, 236, 112), (262, 304, 78), (966, 230, 108), (826, 292, 74))]),
       pair(fold(band('540 400  400 620', 34), 'iron'), 540), fold(ring(540, 400, 222, 204, 16), 'slate', depth=0),
       [line([complex(540, 400), polar(540, 400, 210, a)], 'slate', 8) for a in range(15, 360, 30)],
       fold(cog(540, 400, 168, 140, 12), 'spark', depth=.2, outline=7), fold(ngon(540, 400, 120, 12, 15), 'canvas', depth=.12),
       gaze(494, 366, 30, 5), gaze(586, 366, 30, -5), line('506 462  528 476  552 476  574 462', 'ink', 8),
       pair(fold('540 412  480 436  440 408  470 456  540 436', 'iron', outline=4), 540), fold(ngon(540, 420, 20, 6), 'ember', outline=5),
       [[fold(plate(p.real - 32, p.imag, 64, 46, 12), cloth, outline=5), fold([[p - 38 + 4j, p - 26j, p + 38 + 4j]], 'canvas', outline=5)]
        for p, cloth in zip((polar(540, 400, 220, a) for a in (-112, -76, -40, 40, 76, 112)), ('sky', 'rose', 'mint') * 2)],
       tent(130, 'sky'), tent(950, 'rose'), ground=land('-20 600  1100 600', 'iron'))


def moth(x, y, size, degrees=0):
    wings = [fold('524 420  400 420  300 480  320 560  420 580  510 510', 'rose', depth=.35, outline=7), fold(kite(400, 505, 36), 'canvas', outline=4),
             fold('524 380  420 270  270 200  170 230  190 340  290 430  520 440', 'fang', depth=.35, outline=7),
             flat(ngon(310, 316, 62, 8, 22.5), 'fang+'), flat(ngon(310, 316, 34, 8, 22.5), 'fang--'),
             fold(band('520 290  490 236  430 200', 8, 34), 'canvas', outline=5)]
    return place([pair(wings, 540), fold(oval(540, 480, 50, 104, 8), 'iron', 'fang: hoops', outline=7), fold(star(540, 390, 92, 68, 10), 'canvas', depth=.3),
                  fold(oval(540, 326, 76, 62, 8), 'iron', depth=.3, outline=7), gaze(508, 320, 27, 4), gaze(572, 320, 27, -4),
                  pair(flat('518 360  534 360  526 380', 'white'), 540)], x, y, size, degrees)


# Velvet Moths dance before the full moon.
season('vampire', [sky(('#160F2C', '#2E1850', '#5B2590', '#C9407F'), 'fang', 44), flat(ngon(540, 390, 240, 12, 15), 'rose+'), clouds('#4A2478'),
       town('#4A2068', .55, 640, 'iron', 'fang')],
       far('#5B2590', .35, [moth(x, y, size, a) for x, y, size, a in ((90, 260, 120, -25), (1000, 280, 130, 20), (220, 520, 80, 15), (870, 520, 80, -20))]),
       moth(540, 346, 690))


def firework(x, y, size, name):
    return [flat(ngon(x, y, size, 12), name, .12), flat(star(x, y, size * .3, size * .12, 6), name + '+'),
            [[line([polar(x, y, size * .42, a), polar(x, y, size * .8, a)], name, 6), flat(ngon(polar(x, y, size, a).real, polar(x, y, size, a).imag, 6, 4), name + '+')]
             for a in range(0, 360, 30)]]


# Rocket Season: somebody has built one with a seat.
season('reactive', [sky(('#101C3C', '#124772', '#3398D6', '#FFAF7C'), 'sky', 30), town('#4A7FA8', .55, 640)],
       [firework(*each) for each in ((140, 260, 100, 'spark'), (330, 220, 56, 'rose'), (960, 400, 84, 'mint'), (970, 210, 60, 'rose'))],
       moved([turn([fold('480 560  600 560  620 640  580 630  540 790  500 630  460 640', 'ember'), fold('506 560  574 560  540 700', 'spark', outline=0),
             pair(fold('460 440  390 520  384 610  470 550', 'sky', outline=7), 540), fold(plate(476, 540, 128, 44, 10), 'iron'),
             fold('540 90  606 170  636 280  632 450  606 552  474 552  448 450  444 280  474 170', 'canvas', 'ember: 420 80  660 80  660 226  420 226',
                  'ember: 420 460  660 460  660 506  420 506', depth=.4, outline=8)], 62, 540, 390),
       fold(ngon(590, 364, 76, 10), 'slate', depth=.25), fold(ngon(590, 364, 56, 10), 'frost', depth=.1, outline=4),
       place(sprite('portraits/skerry'), 590, 362, 104)], lambda p: (p - 540 - 390j) * .86 + 540 + 362j))

for name, cloth in dict(free='canvas', advanced='sky', luxury='spark').items():
    light, base, shade, deep = ramp(cloth)
    ground = mix(base, shade, .55) if name == 'free' else mix(base, 'canvas+', .68)
    picture(f'pass/line_{name}', 288, 200, flat(plate(0, 0, 288, 200), ground), flat('0 0  288 0  144 100', light, .22),
            flat('0 200  288 200  144 100', deep, .13), flat('288 0  288 200  144 100', deep, .06),
            flat(plate(0, 0, 6, 200) + plate(282, 0, 6, 200), 'ink'), flat(plate(6, 0, 6, 200), light, .7), flat(plate(274, 0, 8, 200), deep, .55))
for name, cord in dict(reached='spark', ahead='iron').items():
    picture(f'pass/rope_{name}', 40, 200, flat(plate(5, 0, 30, 200), 'ink'), flat(plate(10, 0, 20, 200), cord),
            flat([[complex(10, y), complex(30, y - 12), complex(30, y - 3), complex(10, y + 9)] for y in range(0, 226, 25)], cord + '-'))
picture('pass/swell', 1080, 200, moved([swell(646, 22, 90, 'ink', 0), swell(654, 22, 90, '#17666E', 0), swell(720, 18, 108, '#12505C', 40)], lambda p: p - 620j))
