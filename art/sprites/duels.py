"""Draws the duels between clans: the open sea, the two boats, and the raft between them."""
from dusk import glitter, sagging, swell
import grounds
from scenery import far, scene, wash

# ---------------------------------------------------------------- the sea

scene('backgrounds/duel', 1080, 1920,
    # the sky with the sun, clouds and gulls
    wash(plate(0, 0, 1080, 900), 0, 900, '#14405C', '#23667F', '#3F909C', '#7FC0B5', '#F2D7A1',
         '#FFB184'),
    sun(540, 800, 170),
    far('#BFD3AE', .45,
        fold(place('cloud', 500, 470, 250), 'white'),
        fold(place('cloud', 650, 590, 190), 'canvas')),
    [flat(place('gull', x, y, size, lean), 'canvas+', .8)
     for x, y, size, lean in ((470, 560, 40, -8), (610, 430, 30, 10))],
    # the waves, from far to near, and the light on them
    swell(896, '#5FAAB0', 1920, rise=0),
    swell(930, '#3E8A94', 1920, 90, 14, 30),
    swell(1010, '#2F7585', 1920, 130, 22, 80),
    swell(1120, '#27616F', 1920, 170, 28),
    swell(1280, '#1E5361', 1920, 200, 30, 90),
    swell(1480, '#184654', 1920, 240, 34),
    glitter(540, 912, (190, 150, 170, 110, 130, 80), '#FFF3C9', 26),
    [glitter(x, y, (44, 26), '#84D3F5', 18, .3)
     for x, y in ((90, 1250), (1000, 1260), (250, 1010), (850, 1020))],
    # the deck in front, with light on it, a coil of rope, a barrel and a crate
    grounds.deck(1490, 1920, grounds.steps('#A8713F', '#8A5530'), '#5A3320', seed=10),
    flat(plate(0, 1476, 1080, 16), '#E0A866'),
    flat(plate(0, 1492, 1080, 18), '#3A1C14', .4),
    grounds.pool(540, 1640, 520, 90),
    wash(plate(0, 1600, 1080, 320), 1600, 1920, ('#3A1C14', 0), ('#3A1C14', .5)),
    grounds.coil(110, 1744, 210, '#3A1C14', '#C8935A'),
    grounds.barrel(996, 1744, 230, '#3A1C14', '#C8935A'),
    grounds.crate(842, 1744, 120, '#3A1C14', '#C8935A'),
    pen=0)


# ---------------------------------------------------------------- the boats


def boat(colours):
    """Returns a boat with its bow on the right. The game puts the clan's emblem on the sail."""
    cloth = '34 82  370 82  392 220  384 400  206 384  22 400  14 220'
    return [
        # the mast, the flag, the sail and its yard
        fold(plate(193, 20, 22, 480), 'wood', 'shade: right', depth=0, outline=5),
        fold('204 6  120 16  144 30  120 46  204 46', colours, outline=5),
        fold(cloth, colours, 'light: 0 60  110 60  76 220  0 220',
             'shade: 300 60  420 60  420 420  310 420  330 220',
             'deep: 0 342  206 326  420 342  420 420  0 420', depth=0),
        fold(plate(14, 64, 376, 22, 7), 'wood', outline=5),
        # the hull with its portholes
        fold('8 462  264 470  326 452  362 424  378 438  352 522  294 590  30 590', 'wood',
             f'{colours}: -30 494  272 502  400 448  400 480  280 534  -30 526',
             'shade: -30 556  470 556  470 620  -30 620', depth=.3),
        [fold(ngon(x, 511 + x / 44, 13, 8, 22.5), 'spark', outline=4) for x in (62, 141, 220)],
        # the foam
        flat('-20 584  30 572  90 586  150 572  204 586  250 572  294 582  322 564  346 590  '
             '280 602  200 598  110 606  -20 598', '#BFE0D6')]


scene('clan/boat_ally', 464, 612, boat('sky'))
scene('clan/boat_enemy', 464, 612, flip(boat('ember'), 232))
scene('clan/boat_unknown', 464, 612, flip(boat('iron'), 232))

# Both boats with boxing gloves between them.
scene('map/places/duel', 1000, 620,
    moved([boat('sky'), flip(boat('ember'), 500)], lambda point: point + 4j),
    place(sprite('ui/fight'), 500, 300, 250),
    pen=16)

# ---------------------------------------------------------------- the raft


def post(x, top, width, height, tip):
    """Returns a post of the boxing ring. `tip` is the size of the kite on top of it."""
    return [
        fold(plate(x - width / 2, top, width, height), 'wood', 'shade: right', depth=0, outline=5),
        fold(kite(x, top - 4, tip), 'spark', outline=5)]


def rope(y, colours):
    """Returns a rope around the ring. It sags between the posts: at the back, and at both sides."""
    stretches = (
        (complex(130, y), complex(630, y)),
        (complex(50, y + 70), complex(130, y)),
        (complex(630, y), complex(710, y + 70)))
    return [line(sagging(start, end, 10, 6), name, width)
            for name, width in (('ink', 14), (colours, 7))
            for start, end in stretches]


scene('clan/raft', 760, 330,
    # the foam
    flat('0 280  60 250  700 250  760 280  700 318  560 306  440 326  300 308  170 326  60 312',
         'frost+', .55),
    # the posts at the back, and the ropes
    [post(130, 30, 26, 130, 22), post(630, 30, 26, 130, 22)],
    [rope(62, 'canvas'), rope(104, 'ember')],
    # the logs under the raft
    [fold(ngon(x, 274, 36, 8, 22.5), 'wood', depth=.4, top='light', outline=5)
     for x in range(72, 700, 68)],
    # the floor and the sign on it
    fold('112 146  648 146  736 240  736 264  24 264  24 240', 'canvas',
         'deep: 0 240  760 240  760 280  0 280', 'shade: 520 140  760 140  760 240  600 240',
         depth=0),
    fold('380 160  590 194  380 230  170 194', 'ember', 'shade: right', depth=0, outline=4),
    # the posts in front
    [post(50, 100, 30, 150, 25), post(710, 100, 30, 150, 25)])

# ---------------------------------------------------------------- signs

icon('clan/duel_stats',
    [fold(plate(x, 116 - height, 34, height, 4), colours, depth=.35)
     for x, height, colours in ((8, 62, 'sky'), (47, 104, 'spark'), (86, 44, 'ember'))])
icon('ui/crown', fold('crown', 'spark', shine=True), gem(64, 84, 13, 'rose'))
