"""Draws the duels between clans: the open sea, the two boats, and the raft between them."""
from dusk import crew_member, glitter, sagging, swell
import grounds
from scenery import far, scene, wash

# ---------------------------------------------------------------- the sea


def cloud_bank(x, y, size):
    """Returns a heap of evening clouds, which the sun lights from below."""
    return far('#F7C79A', .3,
               fold(place('cloud', x - size * .2, y - size * .22, size * .8), 'white'),
               fold(place('cloud', x, y, size), 'canvas'))


scene('backgrounds/duel', 1080, 1920,
    # the sky with the sun, clouds and gulls
    wash(plate(0, 0, 1080, 900), 0, 900, '#1F5C94', '#3585B2', '#6DB4C4', '#BFDDBE', '#FFE0A0',
         '#FFB27A'),
    sun(540, 800, 190),
    cloud_bank(90, 400, 420), cloud_bank(1010, 360, 440), cloud_bank(560, 520, 230),
    [flat(place('gull', x, y, size, lean), 'white', .9)
     for x, y, size, lean in ((440, 640, 46, -8), (640, 430, 34, 10), (690, 660, 30, -6))],
    # the coast, and the boats of those who watch
    far('#F2B98C', .4,
        flat('0 898  0 780  70 740  150 790  250 770  330 850  420 880  440 898', 'lagoon+'),
        flat('1080 898  1080 760  1000 720  900 800  820 790  740 860  660 884  640 898',
             'lagoon+'),
        fold(place('sail', 446, 868, 66), 'canvas'), fold(place('sail', 640, 872, 54), 'ember')),
    # the waves, from far to near, and the light on them
    swell(896, '#5FB8B8', 1920, rise=0),
    swell(926, '#3A9AA6', 1920, 90, 12, 30, crest='#9BD8C8'),
    swell(990, '#2C8298', 1920, 130, 18, 80, crest='#5DB4BA'),
    swell(1090, '#236E88', 1920, 170, 24, crest='#469DAC'),
    swell(1230, '#1D5C78', 1920, 200, 28, 90, crest='#358498'),
    swell(1390, '#184B66', 1920, 240, 32, crest='#2A6E86'),
    glitter(540, 912, (230, 190, 210, 150, 180, 120, 140, 80), '#FFE9A8', 26, .6),
    [glitter(x, y, (54, 30), '#A8E4EE', 18, .4)
     for x, y in ((90, 1180), (1000, 1190), (250, 1010), (850, 1020), (120, 1330), (960, 1340))],
    # the quay in front, with light on it
    grounds.deck(1490, 1920, grounds.steps('#B97C46', '#95592F'), '#5A3320', seed=10),
    flat(plate(0, 1472, 1080, 22), '#EDB573'),
    flat(plate(0, 1494, 1080, 20), '#3A1C14', .4),
    grounds.pool(540, 1640, 520, 90),
    wash(plate(0, 1600, 1080, 320), 1600, 1920, ('#3A1C14', 0), ('#3A1C14', .5)),
    pen=0)


# ---------------------------------------------------------------- the boats


def boat(colours):
    """Returns a boat with its bow on the right. The game puts the clan's emblem on the sail."""
    cloth = '34 82  370 82  392 220  384 400  206 384  22 400  14 220'
    crew = [crew_member(66, 482, .74, colours, 'canvas'),
            crew_member(132, 482, .74, 'canvas', colours),
            crew_member(276, 482, .74, colours, 'canvas'),
            crew_member(330, 482, .74, 'canvas', colours)]
    return [
        # the mast and its ropes, and the flag
        [line(rope, 'ink', 5) for rope in ('204 60  16 462', '204 60  372 430')],
        fold(plate(192, 20, 24, 480), 'wood', 'shade: right', depth=0, outline=5),
        fold('204 6  120 16  144 30  120 46  204 46', colours, outline=5),
        crew,
        # the sail with its seams, and its yard
        fold(cloth, colours, 'light: 0 60  110 60  76 220  0 220',
             'shade: 300 60  420 60  420 420  310 420  330 220',
             'deep: 0 342  206 326  420 342  420 420  0 420', depth=0),
        line('26 330  206 314  380 330', f'{colours}-', 4),
        fold(plate(14, 64, 376, 22, 7), 'wood', 'light: top', outline=5),
        hull(colours)]


def hull(colours):
    """Returns the hull of a boat with its planks and its portholes, and the foam around it."""
    return [
        fold('6 452  78 458  84 474  264 478  330 458  372 418  396 430  360 526  296 592  30 592',
             'wood', f'{colours}: -30 500  272 508  420 446  420 482  280 540  -30 532',
             'shade: -30 558  470 558  470 620  -30 620', depth=.24),
        line('18 484  268 490  360 452', 'wood+', 5), line('24 560  300 562', 'wood--', 4),
        [fold(ngon(x, 517 + x / 44, 14, 8, 22.5), 'spark', outline=4) for x in (62, 141, 220)],
        flat('-20 588  30 572  90 588  150 572  204 588  250 572  294 584  322 562  350 590  '
             '280 606  200 600  110 610  -20 600', '#E4F6EE')]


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

# The points of a duel season: a pennant with a star.
icon('clan/duel_points',
     fold('14 6  28 6  28 122  14 122', 'wood', outline=5),
     fold('28 10  122 52  28 96', 'sky'),
     fold(star(59, 53, 27, 13), 'spark', outline=4))

icon('clan/duel_stats',
    [fold(plate(x, 116 - height, 34, height, 4), colours, depth=.35)
     for x, height, colours in ((8, 62, 'sky'), (47, 104, 'spark'), (86, 44, 'ember'))])
icon('ui/crown', fold('crown', 'spark', shine=True), gem(64, 84, 13, 'rose'))
