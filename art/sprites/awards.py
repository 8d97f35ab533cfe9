"""Draws great moments: the plate with their title, the light behind a prize, and a workshop."""
from scenery import *

luck.seed(22)


# ---------------------------------------------------------------- the Grey Workshop


def grey_kite(x, y, size, degrees):
    """Returns a kite that hangs from the ceiling."""
    return [
        line(f'{x} 0  {x} {y}', 'slate--', 3),
        far('iron--', .3, flyer(x, y, size, 'slate', degrees))]


picture('backgrounds/grey_workshop', 1080, 1920,
    # the wall of planks, with light that falls on it from above
    [[flat(plate(x, 0, 108, 1920), mix('iron-', 'iron--', luck.choice((.2, .45, .7)))),
      flat(plate(x - 2, 0, 4, 1920), 'iron--')]
     for x in range(0, 1080, 108)],
    wash('440 0  640 0  1060 1560  20 1560', 0, 1560, ('frost', .22), ('frost', .1), ('frost', 0)),
    # two braces and a beam
    far('iron--', .55,
        [fold(band(brace, 44), 'wood', depth=0)
         for brace in ('-20 330  300 110', '1100 330  780 110')],
        fold(plate(-20, 84, 1120, 52), 'wood', 'shade: bottom', depth=0)),
    grey_kite(96, 290, 74, 8),
    grey_kite(290, 200, 50, -10),
    grey_kite(790, 206, 54, 10),
    grey_kite(984, 320, 70, -6),
    # the planks of the floor, which spread towards the viewer
    [flat(f'{540 + i * 120} 1700  {660 + i * 120} 1700  {720 + i * 180} 1920  {540 + i * 180} 1920',
          mix('wood--', 'iron--', (.5, .62, .72)[i % 3]))
     for i in range(-5, 5)],
    flat(plate(0, 1684, 1080, 20), 'ink', .7),
    pen=0)

# ---------------------------------------------------------------- the plate with the title

# The plate is golden and has a crown. The game lays a field on it and colours this by occasion.
picture('ui/award_title', 1060, 250,
    # the straps at both ends
    [fold(strap, 'ember', depth=.3, outline=8)
     for strap in ('4 82  170 64  170 206  4 188  34 135',
                   '1056 82  890 64  890 206  1056 188  1026 135')],
    # the crown, then the plate
    fold('430 62  406 14  474 38  530 7  586 38  654 14  630 62', 'spark', outline=8),
    fold('142 48  918 48  976 100  976 172  918 222  600 222  530 246  460 222  142 222  84 172  '
         '84 100', 'spark', depth=.26, outline=8, shine=True),
    # the stones
    fold(kite(530, 40, 25), 'rose', depth=1, outline=5),
    [fold(ngon(x, 136, 19, 8, 22.5), 'rose', depth=.6, outline=5) for x in (107, 953)])

# The field. Light falls on its middle, and a kite flies at each end.
NIGHT = '#0B2A66'
picture('ui/award_title_field', 800, 130,
    fold(plate(4, 4, 792, 122, 36), 'white', depth=.14),
    [flat(side, NIGHT, .42)
     for side in ('42 14  206 14  142 116  42 116  14 88  14 42',
                  '758 14  594 14  658 116  758 116  786 88  786 42')],
    flat('14 66  786 66  786 88  758 116  42 116  14 88', NIGHT, .16),
    [[flat(kite(x, 63, 34), 'white', .75), flat(f'{x} 29  {x + 24.5} 58  {x} 97', NIGHT, .3)]
     for x in (76, 724)])

SUNKEN = ('#1D6CA9', '#124772', '#0F3357', '#0B2440')
picture('frames/amount', 96, 96,
    fold(plate(4, 4, 88, 88, 24), 'spark', depth=.3, outline=7),
    fold(plate(15, 14, 66, 62, 17), SUNKEN, depth=.2, top='shade', outline=4))

# ---------------------------------------------------------------- the light behind a prize

# The light consists of the ground, twelve rays on it, and the sun behind the prize.

# The ground is tiny, because the game stretches it over the whole screen.
picture('effects/prize_ground', 16, 32,
    wash('0 0  16 0  16 32  0 32', 0, 32, '#F3F7F6', '#E0EAE9'),
    pen=0)

# One of the twelve rays. It is as wide as the screen, so the game never has to enlarge it, even
# while the light grows.
picture('effects/ray', 1360, 360, flat('0 180  1360 0  1360 360', 'white'), pen=0)

# The sun behind the prize. The game turns it, so its fifteen rays are faint: otherwise they would
# flicker. A pale haze lies around its gold, because gold that fades on blue looks grey.
HAZE = (0, 1), (52, .9), (64, .55), (78, .22), (90, .05), (100, 0)
GOLD = (0, 1), (45, 1), (70, .6), (88, .16), (100, 0)
CENTRE = (0, 1), (40, .95), (70, .45), (100, 0)


def pointed_rays(length):
    """Returns the fifteen rays of the sun, which end in points."""
    return [[polar(380, 380, 80, angle - 12), polar(380, 380, length, angle),
             polar(380, 380, 80, angle + 12)]
            for angle in range(0, 360, 24)]


picture('effects/prize_light', 760, 760,
    glow(380, 380, 378, '#FFF6D6', 1, HAZE),
    glow(380, 380, 290, '#FFD768', 1, GOLD),
    shone_on(pointed_rays(376), 380, 380, 376, '#FFFBEA', .6, ((0, 1), (60, .9), (100, 0))),
    glow(380, 380, 200, '#FFFEF6', 1, CENTRE),
    pen=0)

# The light behind the figure on a dialog, with fine rays. It ends where the dialog begins.
picture('effects/figure_light', 760, 600,
    glow(380, 370, 370, '#FFE2A6', .8),
    beams(380, 370, 370, 18, '#FFF6DC', .5, 5),
    pen=0)

# The low stage on a dialog's title. Its floor is deep enough for the hero and his whole shadow.
picture('ui/title_stage', 600, 124,
    # the wall with its golden foot
    fold('6 52  64 100  536 100  594 52  594 72  538 120  62 120  6 72', 'spark', depth=0,
         top='shade', outline=8),
    fold('6 46  64 92  536 92  594 46  594 62  538 108  62 108  6 62', 'wood',
         'shade: 538 0  600 0  600 124  538 124', depth=0),
    # the floor with its lit edge, the carpet, and the light on it
    fold('74 6  526 6  594 46  536 92  64 92  6 46', 'canvas', depth=0, outline=7),
    flat('78 9  522 9  584 46  560 46  514 18  86 18  40 46  16 46', '#FFFDF2'),
    flat('98 18  502 18  552 46  510 80  90 80  48 46', 'ember-'),
    flat('106 23  494 23  536 46  502 73  98 73  64 46', '#E8512F'),
    flat(oval(300, 48, 170, 20, 16), '#FF8A58', .8))

# ---------------------------------------------------------------- the stage

# A round stage, seen a little from above. Its rim and its carpet lie in the light.
RIM = '#FFFDF2'


def level(y, width):
    """Returns the outline of something round that lies on the stage."""
    return oval(450, y, width / 2, width * .13, sides=16)


picture('ui/award_stage', 900, 308,
    # the wall, darker towards the right, and its golden foot
    fold(level(178, 860), 'spark', 'shade: 560 0  900 0  900 308  560 308', depth=0, outline=8),
    fold(level(160, 860), 'wood', 'light: 0 0  150 0  150 308  0 308',
         'shade: 560 0  760 0  760 308  560 308', 'deep: 760 0  900 0  900 308  760 308', depth=0,
         outline=6),
    # the floor with its lit edge
    fold(level(118, 860), 'canvas', depth=0, outline=8),
    flat(level(114, 820), RIM),
    # the carpet, and the pool of light on it
    fold(level(118, 690), 'spark', depth=0, outline=6),
    fold(level(120, 640), 'ember', depth=0, outline=5),
    flat(level(124, 470), '#FF7A4A'),
    flat(level(126, 300), '#FF9E66'))


# ---------------------------------------------------------------- the dish under a prize


def round_dish(width, height, y=36):
    """Returns the outline of something round on the dish, which is seen from slightly above."""
    return oval(240, y, width / 2, height / 2, sides=16)


# The hero lifts it with both gloves. The prize's shadow lies on the velvet.
picture('ui/award_dish', 480, 100,
    # the two handles, and the outer side
    [fold(ngon(x, 50, 18, 8, 22.5), 'spark', depth=.5, outline=6) for x in (24, 456)],
    fold('14 38  466 38  450 62  396 82  300 94  180 94  84 82  30 62', 'spark',
         'light: 0 0  130 0  130 100  0 100', 'shade: 300 0  480 0  480 100  300 100', depth=0,
         outline=6.5),
    # the rim, and the velvet in it
    flat(round_dish(452, 66, 38), 'spark+'),
    line(round_dish(452, 66, 38), 'ink', 6, closed=True),
    flat(round_dish(414, 48, 39), 'fang--'),
    flat(round_dish(400, 42, 42), 'fang'),
    flat(round_dish(290, 29, 42), 'fang-'),
    flat(round_dish(240, 22, 42), 'fang--'))
