"""Draws the season pass: a picture for each of its nine themes, and the rope beside its prizes.

`art/draw art/sprites/season_pass.py` writes the sprites in `pass`. The picture of a theme is
1080 x 820.
"""
import math

from scenery import *

luck.seed(13)

# ---------------------------------------------------------------- what the themes share


def swell(y, height, step, name, shift=0):
    """Draws a row of waves down to the lower edge of the picture, each with a bright facet.

    `step` is half the distance between two crests.
    """
    crest = [complex(x + shift, y - height * (i % 2))
             for i, x in enumerate(range(-2 * step, 1080 + 2 * step, step))]
    gleams = []
    for a, b in zip(crest[::2], crest[1::2]):
        gleams.append([a, b, complex(b.real - step * .2, y + height * .7)])
    return [flat([crest + [complex(1300, 820), complex(-200, 820)]], name),
            flat(gleams, mix(name, 'mint+', .22))]


def sky(colours, glow, star_count=30):
    """Draws a sky with stars, and in its middle the glow that lights the theme's figure."""
    upper_shadow = wash(plate(0, 0, 1080, 90), 0, 90, colours[0], (colours[0], 0))
    return [wash(plate(0, 0, 1080, 820), 0, 560, *colours),
            stars(star_count, 1080, 280),
            rays(540, 400, 900, 16, glow + '+', .07),
            flat(ngon(540, 400, 400, 12, 15), glow, .12),
            flat(ngon(540, 400, 310, 12, 15), glow + '+', .22),
            upper_shadow]


def clouds(haze):
    """Draws a cloud at each side, in the colour of the air."""
    return far(haze, .7,
               fold(place('cloud', 120, 220, 300), 'white'),
               fold(place(flip('cloud'), 980, 200, 280), 'white'))


def sea():
    return [swell(584, 22, 72, '#17666E', 20), swell(630, 22, 90, '#12505C', -30)]


def town(haze, share, y, walls='iron', roof='ember'):
    """Draws a row of houses that stand on the height y."""
    return far(haze, share, [house(x, y, 84, luck.choice((70, 96, 124)), walls, roof)
                             for x in range(-30, 1080, 96)])


def gaze(x, y, size, look=0):
    """Draws an eye. It looks to the right by `look`, or to the left if that is below 0."""
    return [fold(oval(x, y, size, size * 1.05, 8), 'white', depth=0, outline=6),
            flat(oval(x + look, y + size * .12, size * .44, size * .56, 8), 'ink'),
            flat(ngon(x + look - size * .15, y - size * .08, size * .17, 6), 'white')]


def season(theme, scenery, *figure, ground=()):
    """Writes the picture of a theme, and the two ends of its scenery as sprites of their own.

    Wide screens show these ends mirrored beside the picture. So whatever should be there only once
    belongs to the figure. `ground` lies in front of it.
    """
    lower_edge = wash(plate(0, 580, 1080, 240), 580, 680, ('lagoon--', 0), 'lagoon--')
    picture(f'pass/{theme}', 1080, 820, scenery, figure, ground, lower_edge)
    for side, x in (('left', 0), ('right', 840)):
        kit.write(f'pass/{theme}_{side}', drawing([scenery, ground, lower_edge], 6),
                  (x, 0, 240, 820))


# ---------------------------------------------------------------- Kraken
# The kraken is a captain with a moustache.

SEA_GREEN = ('#8BF0CE', '#3FE0AE', '#14A98A', '#0F8878')


def arm(points, width):
    """Draws a tentacle from its root to its tip, with suckers on one side."""
    middle = shape(points)[0]
    outline = band(points, width, 10)[0]
    # The outline runs along the left side to the tip, and back along the right one.
    left = outline[:len(middle)]
    right = outline[:len(middle) - 1:-1]

    facets = []
    for side in (left, right):
        for i in range(len(middle) - 1):
            step = step_towards(side[i] + side[i + 1] - middle[i] - middle[i + 1])
            corners = [side[i], side[i + 1], middle[i + 1], middle[i]]
            facets.append(flat(corners, SEA_GREEN[STEPS.index(step)]))

    suckers = []
    for i in range(len(middle) - 2):
        size = abs(left[i] - right[i]) * .17
        for share in (.25, .75):
            at = middle[i] + (middle[i + 1] - middle[i]) * share
            suckers += [flat(ngon(at.real, at.imag, size, 6), 'canvas'),
                        flat(ngon(at.real, at.imag, size * .45, 6), 'rose+')]

    return [flat([outline], 'mint'), facets, line([outline], 'ink', 7, closed=True), suckers]


# Two arms at the left, from the root to the tip, and their widths.
ARMS = (('400 640  300 590  200 596  112 556  70 484  78 424  112 400', 96),
        ('450 600  340 540  262 470  228 390  240 326  276 300', 92))
kraken_scenery = [
    sky(('#1B2238', '#2B4160', '#3E8A94', '#FFD79B'), 'mint'),
    flat(ngon(540, 400, 240, 12, 15), 'canvas'),
    clouds('#3F8F90'),
    far('#4FA39A', .55,
        land('0 420  70 380  160 470  260 500  330 540', 'iron', 560),
        land('760 540  850 490  930 480  1020 390  1080 410', 'iron', 560)),
    swell(536, 12, 60, '#1F7F80'),
]
kraken_head = [
    fold('540 216  650 232  722 300  738 390  706 470  668 510  700 600  380 600  412 510  374 470'
         '  342 390  358 300  430 232', SEA_GREEN, depth=.42, outline=8),
    # spots
    flat(ngon(398, 350, 15, 6) + ngon(390, 392, 9, 6) + ngon(686, 352, 12, 6), 'mint-', .8),
    # the eyes, which look at each other, and the brows
    [[fold(oval(x, 412, 48, 50, 8), 'white', depth=0, outline=6),
      flat(oval(x + look, 418, 21, 27, 8), 'ink'),
      flat(ngon(x + look - 7, 408, 8, 6), 'white')] for x, look in ((470, 9), (610, -9))],
    pair(fold('510 352  452 328  400 366  450 360  506 376', 'white', outline=5), 540),
    # the mouth, the tongue and the moustache
    flat(oval(540, 522, 30, 22, 8), 'ink'), flat(oval(540, 532, 17, 9, 6), 'rose'),
    pair(fold('540 474  496 462  452 486  408 470  424 512  484 526  540 502', 'white', outline=6),
         540),
]
captains_cap = [
    fold('410 276  386 222  460 192  620 192  694 222  670 276', 'iron', depth=.4, outline=7),
    fold('404 262  676 262  692 294  610 312  470 312  388 294', 'iron', 'spark: top', depth=.3,
         top='deep', outline=7),
]
season('kraken', kraken_scenery,
       [arm(points, width) for points, width in ARMS],
       [arm(flip(points, 540), width) for points, width in ARMS],
       kraken_head, turn(captains_cap, -5, 540, 250),
       ground=sea())

# ---------------------------------------------------------------- Ember Heron
# The heron spreads its wings on a warm chimney.

heron_scenery = [
    sky(('#3A1838', '#84123A', '#FF5A36', '#FFD79B'), 'spark', 16),
    flat(ngon(540, 400, 230, 12, 15), 'spark+'),
    clouds('#C9404A'),
    town('#E0704E', .6, 580), town('#5A2038', .5, 660),
]
# The left wing: its feathers, and the bright ones on top.
heron_wing = [
    fold('510 470  480 400  380 330  220 250  250 320  170 330  226 388  160 420  244 452  214 504'
         '  330 500  400 520', 'ember', depth=.35, outline=7),
    fold('510 470  480 410  390 360  300 330  330 384  270 404  336 436  310 472  410 486', 'spark',
         depth=.4),
]
heron = [
    pair(heron_wing, 540),
    # the chimney
    fold(plate(440, 560, 200, 120), 'wood', depth=.2),
    fold(plate(420, 540, 240, 44, 10), 'wood', depth=.3),
    # legs, body, neck, and the feathers out of which the neck grows
    [fold(band(leg, 16, 14), 'spark', outline=5)
     for leg in ('512 490  510 548', '568 490  570 548')],
    fold('540 370  610 398  626 460  590 508  540 522  490 508  454 460  470 398', 'ember',
         outline=7),
    fold(band('540 470  574 400  540 340  520 290', 62, 48), 'canvas', outline=7),
    fold('474 462  500 432  516 452  536 424  556 446  580 420  594 444  612 430  622 462  590 508'
         '  540 522  490 508', 'ember', outline=5),
    # the two feathers on the head, the beak, the head and the eye
    fold(place('flame', 446, 250, 96, -75), 'ember', outline=5),
    fold(place('flame', 474, 218, 90, -40), 'spark', outline=5),
    fold('580 244  740 284  580 300', 'spark', outline=6),
    fold(oval(534, 268, 66, 56, 8), 'canvas', outline=7),
    gaze(548, 262, 25, 5),
]
sparks = [flat(kite(luck.uniform(60, 1020), luck.uniform(190, 520), luck.choice((6, 9, 12))),
               'spark+', .8)
          for _ in range(16)]
season('phoenix', heron_scenery, heron, sparks)

# ---------------------------------------------------------------- Paper Dragon
# Nine people carry the dragon, which is one long cloth.

# The middle of each piece of the dragon's body, from its tail to its head.
SPINE = [complex(974 - 68 * i, 400 + 62 * math.sin(i * .95 + 2.6)) for i in range(9)]


def carrier(at, cloth):
    """Draws one of the people, and the stick with which he holds up the dragon at this point."""
    stick = [at, complex(at.real, 570)]
    return [line(stick, 'ink', 13), line(stick, 'wood+', 6),
            fold(plate(at.real - 4, 556, 50, 70, 12), cloth, outline=5),
            fold(ngon(at.real + 21, 538, 23, 8, 22.5), 'skin', depth=.3, outline=5),
            flat(ngon(at.real + 11, 537, 3.5, 6) + ngon(at.real + 25, 537, 3.5, 6), 'ink')]


def dragon_piece(i, at):
    """Draws a piece of the dragon's body with its crest. The pieces grow towards the head."""
    return [fold(place('crystal', at.real, at.imag - 44 - 3 * i, 54), 'rose', outline=5),
            fold(oval(at.real, at.imag, 50, 42 + 3.4 * i, 8), ('leaf', 'mint')[i % 2],
                 'spark: bottom', depth=.4)]


dragon_head = [
    fold(star(330, 380, 170, 120, 11), 'rose', depth=.3, outline=7),      # the mane
    [fold(band(horn, 34, 8), 'spark')
     for horn in ('330 300  370 230  430 200', '270 300  280 226  326 186')],
    # the lower jaw, the inside of the mouth, the tongue and three teeth
    fold('380 430  340 510  220 530  130 500  150 470  260 460', 'leaf', outline=7),
    flat('340 430  320 476  160 480  130 430', 'rose--'),
    fold(band('290 466  200 462  150 484  100 470', 26, 8), 'rose', outline=5),
    [fold([[complex(x, 420), complex(x + 34, 420), complex(x + 17, 458)]], 'white', depth=0,
          outline=4)
     for x in (120, 166, 212)],
    # the upper jaw with a nostril, the eye and its brow
    fold('410 380  380 296  290 272  226 316  200 352  130 336  84 364  96 426  260 434  370 446',
         'leaf', depth=.4, outline=8),
    flat(oval(130, 370, 13, 9, 6), 'leaf--'),
    gaze(290, 346, 40, -10),
    fold('236 306  330 274  346 300  250 322', 'spark', outline=5),
]
season('dragon',
       [sky(('#2A1845', '#5B2590', '#C9204F', '#FFAF7C'), 'rose', 20),
        town('#A8406A', .6, 590, 'iron', 'leaf')],
       [carrier(at, cloth) for at, cloth in zip(SPINE, ('sky', 'spark', 'canvas') * 3)],
       fold(place('flame', 992, 400, 96, 70), 'rose'),      # the tip of the tail
       [dragon_piece(i, at) for i, at in enumerate(SPINE)],
       dragon_head)

# ---------------------------------------------------------------- Lantern Sky
# The biggest lantern has fallen asleep on its way up.


def lantern(x, y, size, cloth='spark'):
    """Draws a lantern that flies. A big one shows the light inside."""
    is_small = size < 100
    light = []
    if size > 300:
        light = [flat('36 16  64 7  92 16  98 50  84 110  44 110  30 50', 'spark+', .6),
                 flat('52 12  64 7  76 12  80 50  74 110  54 110  48 50', 'spark+', .7)]

    paper = fold('64 4  102 16  116 50  96 112  32 112  12 50  26 16', cloth, '64 4  64 112',
                 depth=.3, top='light', outline=4 if is_small else 7)
    rim = fold(plate(34, 106, 60, 14, 4), 'wood', outline=3 if is_small else 6)
    return [flat(ngon(x, y, size * .8, 8, 22.5), 'spark+', .12),
            place([paper, light, rim], x, y, size)]


lantern_scenery = [
    sky(('#0B1430', '#1B2C5C', '#27616F', '#3E8A94'), 'spark', 70),
    far('#27616F', .5,
        land('0 480  120 420  260 520  400 550', 'iron', 600),
        land('700 550  860 470  960 500  1080 430', 'iron', 600)),
    far('#27516A', .5, [lantern(luck.uniform(20, 1060), luck.uniform(170, 520),
                                luck.uniform(26, 44))
                        for _ in range(26)]),
    swell(552, 10, 60, '#1F6F78'),
]
sleeping_face = [
    # the closed eyes and the smile
    line('450 340  476 360  502 340', 'ink', 9), line('578 340  604 360  630 340', 'ink', 9),
    line('514 404  540 420  566 404', 'ink', 9),
    # the cheeks
    flat(oval(446, 392, 24, 14, 8) + oval(634, 392, 24, 14, 8), 'ember', .55),
]
season('galaxy', lantern_scenery,
       fold(place('moon', 888, 222, 110, 20), 'canvas', outline=0),
       lantern(540, 366, 350), sleeping_face,
       fold(place('flame', 540, 476, 66), 'ember', outline=4),
       lantern(120, 440, 130, 'rose'), lantern(264, 300, 110, 'sky'),
       lantern(816, 340, 110, 'sky'), lantern(968, 460, 130, 'rose'),
       ground=sea())

# ---------------------------------------------------------------- Snow Geese


def goose(x, y, size, scarf='sky'):
    """Draws a goose in a scarf that flies to the right."""
    parts = [
        # the far wing with its dark feathers, and the legs
        fold('450 400  452 270  500 150  520 206  560 190  566 250  600 246  590 330  570 400',
             'slate', 'iron: 440 130  620 130  620 250  440 214', outline=7),
        fold(band('400 470  320 500  270 496', 20, 34), 'spark', outline=5),
        # the body, the neck, the beak, the head and the eye
        fold('250 400  340 410  440 380  600 384  660 430  600 486  440 496  340 460', 'white',
             outline=7),
        fold(band('610 430  700 400  770 340', 70, 50), 'white', outline=7),
        fold('806 306  890 336  806 356', 'ember'),
        fold(oval(776, 326, 50, 42, 8), 'white', outline=7),
        gaze(786, 318, 19, 4),
        # the end of the scarf, which flies behind the goose, and the scarf around the neck
        fold(band('690 400  650 340  590 320', 30, 40), scarf, outline=5),
        fold(band('684 366  724 424', 36), scarf, outline=5),
        # the near wing with its dark feathers
        fold('560 430  520 300  420 210  270 170  310 226  250 236  316 286  280 310  360 346'
             '  346 376  430 440',
             'white', 'iron: 250 160  350 180  330 320  240 320', depth=.4, outline=7),
    ]
    return place(parts, x, y, size)


geese_scenery = [
    sky(('#1D4C8A', '#3FA9E8', '#B5ECFF', '#FFF9EA'), 'frost', 0),
    clouds('#8FD4F5'),
    far('#BFE8FA', .5, land('0 470  110 380  220 470  330 420  480 540  640 520  790 410  880 470'
                            '  990 370  1080 440', 'frost', 640)),
    land('-20 570  160 540  340 580  560 556  760 584  930 540  1100 570', 'white', 700, .25),
]
snowflakes = [flat(star(luck.uniform(0, 1080), luck.uniform(120, 560), size, size * .4, 6),
                   'white', .85)
              for size in (6, 8, 12) * 12]
season('angel', geese_scenery,
       far('#7CC4EE', .45,
           goose(150, 300, 150), goose(70, 220, 100), goose(930, 250, 140), goose(1020, 330, 100)),
       goose(540, 370, 620, 'rose'), snowflakes)

# ---------------------------------------------------------------- Driftwood Garden
# An old tree has taken root in a rowing boat.


def flower(x, y, size, cloth):
    return [fold(star(x, y, size, size * .62, 6), cloth, depth=.3, outline=4),
            flat(ngon(x, y, size * .3, 6), 'spark')]


def flower_on_stem(x, y, cloth):
    """Draws a flower that grows in the boat."""
    return [line([complex(x, 520), complex(x, y)], 'leaf-', 9), flower(x, y, 34, cloth)]


garden_scenery = [
    sky(('#1D6477', '#4C9C9F', '#BFD3AE', '#FFF3A3'), 'lime', 0),
    clouds('#7FB9A6'),
    far('#8FC09A', .55,
        land('0 440  130 400  280 520  380 540', 'leaf', 580),
        land('720 540  860 450  980 410  1080 460', 'leaf', 580)),
    swell(548, 10, 60, '#2F9088'),
]


def foliage(x, y, width, leaves):
    """Draws a flat clump of leaves with a jagged edge. Light leaves lie on its upper side."""
    edge = [complex(corner.real, y + (corner.imag - y) * .64)
            for corner in star(x, y, width, width * .9, 9, 10)[0]]
    return [fold([edge], leaves, depth=.4, outline=7),
            [flat(place('leaf', x + width * dx, y + width * dy, width * .3, turned), leaves + '+')
             for dx, dy, turned in ((-.3, -.1, -50), (.05, .02, 10), (.36, -.12, 50))]]


tree = [
    # the left bough with its leaves, and its mirror image
    pair([fold(band('500 400  390 370  300 380  220 330', 60, 20), 'wood'),
          foliage(212, 304, 108, 'lime')], 540),
    # the trunk, with the shadow of its crown and the furrows of its bark
    fold('440 300  490 320  540 296  590 320  640 300  630 420  664 540  416 540  450 420', 'wood',
         depth=.3, outline=8),
    flat('446 300  634 300  632 336  590 352  540 340  490 352  448 336', 'wood--', .5),
    pair([line('470 420  462 470  446 520', 'wood--', 6), line('492 486  484 526', 'wood--', 6)], 540),
    # the crown
    [foliage(x, y, width, 'leaf')
     for x, y, width in ((386, 276, 128), (694, 276, 128), (540, 276, 146))],
    # its face: eyes, a moustache of moss, and leaves for brows
    gaze(496, 386, 34, 5), gaze(584, 386, 34, -5),
    flat('514 452  566 452  552 476  528 476', 'wood--'),
    pair(fold('540 424  500 420  462 440  440 430  452 462  492 470  540 450', 'leaf', depth=.3,
              outline=6), 540),
    pair(fold(place('leaf', 490, 338, 66, -70), 'lime', outline=4), 540),
]
season('dryad', garden_scenery,
       tree,
       flower_on_stem(300, 470, 'rose'), flower_on_stem(370, 456, 'canvas'),
       flower_on_stem(716, 460, 'fang'), flower_on_stem(786, 474, 'rose'),
       # the boat
       fold('220 496  540 516  860 496  800 610  280 610', 'sky',
            'canvas: 200 480  880 480  880 532  540 546  200 532', depth=.2, outline=8),
       # the blossoms of the tree
       [flower(x, y, 27, 'rose')
        for x, y in ((326, 262), (464, 250), (616, 250), (754, 262), (168, 296), (912, 296))],
       ground=sea())

# ---------------------------------------------------------------- Clockwork Carnival
# The big wheel is a clock with a face.


def tent(x, cloth):
    return [fold(plate(x - 90, 490, 180, 120), 'canvas', f'{cloth}: bars', depth=0),
            fold(f'{x - 112} 500  {x - 40} 450  {x} 380  {x + 40} 450  {x + 112} 500', cloth),
            fold(kite(x, 372, 20), 'spark', outline=4)]


def cabin(degrees, cloth):
    """Draws a cabin of the big wheel with its white roof."""
    at = polar(540, 400, 220, degrees)
    return [fold(plate(at.real - 32, at.imag, 64, 46, 12), cloth, outline=5),
            fold([[at - 38 + 4j, at - 26j, at + 38 + 4j]], 'canvas', outline=5)]


cogwheels = [fold(cog(x, y, size, size * .78, 9, x) + ngon(x, y, size * .3, 8), 'slate', depth=.25)
             for x, y, size in ((118, 236, 112), (262, 304, 78), (966, 230, 108), (826, 292, 74))]
big_wheel = [
    # the supports, the rim and the spokes
    pair(fold(band('540 400  400 620', 34), 'iron'), 540),
    fold(ring(540, 400, 222, 204, 16), 'slate', depth=0),
    [line([complex(540, 400), polar(540, 400, 210, degrees)], 'slate', 8)
     for degrees in range(15, 360, 30)],
    # the clock and its face: eyes, mouth, moustache and nose
    fold(cog(540, 400, 168, 140, 12), 'spark', depth=.2, outline=7),
    fold(ngon(540, 400, 120, 12, 15), 'canvas', depth=.12),
    gaze(494, 366, 30, 5), gaze(586, 366, 30, -5),
    line('506 462  528 476  552 476  574 462', 'ink', 8),
    pair(fold('540 412  480 436  440 408  470 456  540 436', 'iron', outline=4), 540),
    fold(ngon(540, 420, 20, 6), 'ember', outline=5),
    cabin(-112, 'sky'), cabin(-76, 'rose'), cabin(-40, 'mint'),
    cabin(40, 'sky'), cabin(76, 'rose'), cabin(112, 'mint'),
]
season('cyber', sky(('#141B30', '#252F44', '#1D6CA9', '#84D3F5'), 'sky', 24),
       far('#24527E', .65, cogwheels), big_wheel, tent(130, 'sky'), tent(950, 'rose'),
       ground=land('-20 600  1100 600', 'iron'))

# ---------------------------------------------------------------- Velvet Moths
# They dance before the full moon.


def moth(x, y, size, degrees=0):
    # The left wings: the lower one with its spot, the upper one with its eye, and the feeler.
    wings = [fold('524 420  400 420  300 480  320 560  420 580  510 510', 'rose', depth=.35,
                  outline=7),
             fold(kite(400, 505, 36), 'canvas', outline=4),
             fold('524 380  420 270  270 200  170 230  190 340  290 430  520 440', 'fang',
                  depth=.35, outline=7),
             flat(ngon(310, 316, 62, 8, 22.5), 'fang+'),
             flat(ngon(310, 316, 34, 8, 22.5), 'fang--'),
             fold(band('520 290  490 236  430 200', 8, 34), 'canvas', outline=5)]
    body = [fold(oval(540, 480, 50, 104, 8), 'iron', 'fang: hoops', outline=7),
            fold(star(540, 390, 92, 68, 10), 'canvas', depth=.3)]      # with a collar of fur
    head = [fold(oval(540, 326, 76, 62, 8), 'iron', depth=.3, outline=7),
            gaze(508, 320, 27, 4), gaze(572, 320, 27, -4),
            pair(flat('518 360  534 360  526 380', 'white'), 540)]      # with two fangs
    return place([pair(wings, 540), body, head], x, y, size, degrees)


moth_scenery = [
    sky(('#160F2C', '#2E1850', '#5B2590', '#C9407F'), 'fang', 44),
    flat(ngon(540, 390, 240, 12, 15), 'rose+'),
    clouds('#4A2478'),
    town('#4A2068', .55, 640, 'iron', 'fang'),
]
season('vampire', moth_scenery,
       far('#5B2590', .35,
           moth(90, 260, 120, -25), moth(1000, 280, 130, 20), moth(220, 520, 80, 15),
           moth(870, 520, 80, -20)),
       moth(540, 346, 690))

# ---------------------------------------------------------------- Rocket Season
# Somebody has built a rocket with a seat.


def firework(x, y, size, name):
    """Draws a star that has just burst, with twelve rays."""
    parts = [flat(ngon(x, y, size, 12), name, .12),
             flat(star(x, y, size * .3, size * .12, 6), name + '+')]
    for degrees in range(0, 360, 30):
        ray = [polar(x, y, size * .42, degrees), polar(x, y, size * .8, degrees)]
        end = polar(x, y, size, degrees)
        parts += [line(ray, name, 6), flat(ngon(end.real, end.imag, 6, 4), name + '+')]
    return parts


# Drawn upright, and then turned.
rocket = [
    # the fire
    fold('480 560  600 560  620 640  580 630  540 790  500 630  460 640', 'ember'),
    fold('506 560  574 560  540 700', 'spark', outline=0),
    # the fins, the nozzle, and the body with its red tip and its red ring
    pair(fold('460 440  390 520  384 610  470 550', 'sky', outline=7), 540),
    fold(plate(476, 540, 128, 44, 10), 'iron'),
    fold('540 90  606 170  636 280  632 450  606 552  474 552  448 450  444 280  474 170', 'canvas',
         'ember: 420 80  660 80  660 226  420 226', 'ember: 420 460  660 460  660 506  420 506',
         depth=.4, outline=8),
]
window = [
    fold(ngon(590, 364, 76, 10), 'slate', depth=.25),
    fold(ngon(590, 364, 56, 10), 'frost', depth=.1, outline=4),
    place(sprite('portraits/skerry'), 590, 362, 104),
]
season('reactive',
       [sky(('#101C3C', '#124772', '#3398D6', '#FFAF7C'), 'sky', 30), town('#4A7FA8', .55, 640)],
       firework(140, 260, 100, 'spark'), firework(330, 220, 56, 'rose'),
       firework(960, 400, 84, 'mint'), firework(970, 210, 60, 'rose'),
       moved([turn(rocket, 62, 540, 390), window], lambda p: (p - 540 - 390j) * .86 + 540 + 362j))

# ---------------------------------------------------------------- the rope beside the prizes


def rope(name, cord):
    """Writes a piece of the rope that shows how far the player has come."""
    strands = [[complex(10, y), complex(30, y - 12), complex(30, y - 3), complex(10, y + 9)]
               for y in range(0, 226, 25)]
    picture(f'pass/rope_{name}', 40, 200,
            flat(plate(5, 0, 30, 200), 'ink'), flat(plate(10, 0, 20, 200), cord),
            flat(strands, cord + '-'))


rope('reached', 'spark')
rope('ahead', 'iron')
