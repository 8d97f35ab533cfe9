"""Draws the eight sets of equipment as heroes wear them, and writes their templates.

Everything is drawn over the hero's body. The numbers are points x, y in the space of 512 x 560 in
which all fighters stand, looking to the right. A set consists of:

    helmet                  leaves the face free
    coat                    hangs on the back, behind the body
    torso, arm, leg, foot   replace the parts of the body that have these names
"""
from rig import worn

# The rarities in which a set exists. The last two sets come only out of chests.
ALL, CHEST = 'common rare legendary', 'legendary'

# The silhouette of a plain helmet, and the area over the forehead where many have a band.
SHELL = ('226 62  304 56  362 88  396 152  322 164  256 158  240 220  264 284  228 300  176 272  '
         '146 216  150 138  182 88')
BROW = '140 124  400 118  400 170  140 166'


def helmet(colours, *marks):
    return fold(SHELL, colours, *marks)


def cheek(colours):
    """Returns the plate that covers the cheek, below a helmet."""
    return fold('206 172  252 170  244 222  268 282  236 292  200 244', colours, outline=5)


def torso(colours, belt, *marks, collar=None):
    """Returns a jacket with belt and collar. A collar without colours has those of the belt."""
    return [
        fold('198 280  318 280  340 346  324 416  202 416  182 350', colours, *marks),
        fold('194 386  330 386  324 422  200 422', belt, outline=5),
        fold('196 268  336 270  342 298  290 318  214 314  186 296', collar or belt, outline=5),
        # the head's shadow
        cast_shadow('196 268  336 270  340 290  322 297  276 301  218 297  189 288')]


def sleeve(colours, shoulder=None):
    """Returns a sleeve, with a plate on the shoulder if it is given colours."""
    parts = [fold('196 306  232 304  250 336  272 352  264 398  214 392  182 352', colours)]
    if shoulder:
        parts.append(fold('166 322  190 292  234 290  254 318  238 350  176 358', shoulder))
    return parts


def trousers(colours, knee=None):
    """Returns a trouser leg, with a plate on the knee if it is given colours."""
    parts = [fold('192 392  268 392  272 440  256 472  204 472  190 438', colours),
             # the shadow of the jacket
             cast_shadow('191 420  270 420  272 438  190 438')]
    if knee:
        parts.append(fold(ngon(254, 442, 23, 6), knee, outline=5))
    return parts


def boot(colours, top, sole='wood'):
    """Returns a boot. `top` are the colours of its upper edge."""
    return [
        fold('196 462  266 462  270 490  306 500  316 532  192 532', colours,
             f'{sole}: 180 518  330 518  330 540  180 540'),
        fold('188 452  274 452  272 478  192 478', top, outline=5)]


def feathers(x, y, length, angles, colours):
    """Returns feathers that spread to the left from the point x, y.

    There is an angle for each of them, and a word in `colours`: (34, 10), 'canvas sky'.
    """
    feather = (f'{x} {y - 12}  {x - length * .55} {y - 24}  {x - length} {y}  '
               f'{x - length * .55} {y + 20}  {x} {y + 12}')
    return [fold(turn(feather, angle, x, y), name, outline=5)
            for angle, name in zip(angles, colours.split())]


def stitches(x, y, count, step, name='rose'):
    """Returns a row of stitches that begins at x, y and goes to the right."""
    return [line(f'{x + i * step} {y - 8}  {x + i * step + 4} {y + 8}', name, 4)
            for i in range(count)]


# A suit of patched sailcloth.
worn('sailcloth', ALL,
    helmet=[
        # The bobble stands on top, so that no raised arm cuts it off.
        fold(ngon(262, 34, 26, 8), 'rose'),
        # the cap with a patch
        fold('152 146  164 88  226 46  310 44  368 84  388 146', 'canvas'),
        fold('286 66  336 70  340 112  288 110', 'sky', outline=4),
        stitches(296, 68, 3, 15, 'canvas+'),
        # the brim
        fold('140 132  396 126  420 160  320 168  146 180', 'rose'),
        stitches(168, 152, 7, 30, 'canvas+')],
    coat=[
        fold('220 284  130 290  62 340  108 350  84 414  160 392  220 400', 'canvas',
             'rose: 40 316  240 316  240 338  40 338'),
        # a patch
        fold('124 350  160 346  162 378  128 382', 'sky', outline=4)],
    torso=[torso('canvas', 'rose'), fold('288 330  326 328  326 366  290 368', 'sky', outline=4)],
    arm=[sleeve('canvas', 'canvas'), stitches(188, 322, 4, 14)],
    leg=trousers('canvas', 'sky'),
    foot=[
        boot('canvas', 'rose'),
        line('246 490  266 496', 'rose', 4),
        line('256 504  280 508', 'rose', 4)])

# A lamplighter's suit.
worn('lamplight', ALL,
    helmet=[
        helmet('iron', f'spark: {BROW}'),
        cheek('iron'),
        # the lamp on the forehead
        fold(place('flame', 330, 22, 70), 'ember', outline=5),
        fold(plate(296, 48, 76, 70, 14), 'spark'),
        gem(338, 84, 22, 'canvas', 8, 22.5)],
    coat=[
        fold('220 290  150 310  120 440  170 424  214 446', 'iron', 'spark: bottom'),
        # a lantern on a stick
        fold(band('196 404  126 298  84 274  58 296', 13), 'wood', outline=5),
        fold('58 292  88 318  28 318', 'iron', outline=5),
        fold('32 318  84 318  78 376  38 376', 'spark', outline=5),
        flat(place('flame', 58, 348, 38), 'ember')],
    torso=[torso('iron', 'spark'), fold(place('flame', 306, 352, 52), 'spark', outline=4)],
    arm=sleeve('iron', 'spark'),
    leg=trousers('iron', 'spark'),
    foot=boot('iron', 'spark', 'ink'))

# Feathers of a sea bird.
worn('gale', ALL,
    helmet=[
        feathers(300, 84, 130, (96, 66), 'slate slate'),
        helmet('sky', 'spark: 286 40  330 40  372 170  330 170'),
        cheek('sky'),
        feathers(216, 150, 170, (62, 36, 10), 'canvas canvas canvas'),
        gem(214, 152, 24, 'spark')],
    coat=feathers(206, 330, 190, (34, 10, -14, -38), 'canvas sky canvas sky'),
    torso=[torso('sky', 'spark', 'canvas: chevron', collar='canvas'), gem(306, 346, 18, 'spark')],
    arm=sleeve('sky', 'canvas'),
    leg=trousers('sky'),
    foot=[boot('sky', 'canvas'), feathers(222, 496, 84, (36, 4), 'canvas canvas')])

worn('diver', ALL,
    helmet=[
        # the valve, and the helmet with a hole for the face
        fold(plate(240, 26, 58, 40, 10), 'spark'),
        fold(ngon(276, 180, 138, 10, 18) + ngon(322, 208, 64, 8, 22.5), 'spark', depth=.4),
        # the glass, its frame, and the window at the side
        flat(ngon(322, 208, 66, 8, 22.5), 'frost', .12),
        fold(ring(322, 208, 90, 66, 8, 22.5), 'wood', outline=5),
        fold(ngon(184, 186, 36, 8, 22.5), 'wood', outline=5),
        gem(184, 186, 20, 'lagoon', 8, 22.5)],
    coat=[
        # the hose and the air tank
        fold(band('140 290  112 240  130 204  160 210', 16), 'iron', outline=5),
        fold(plate(104, 280, 92, 150, 26), 'spark', 'wood: hoops')],
    torso=[
        torso('wood', 'spark'),
        fold(ngon(304, 352, 26, 8, 22.5), 'spark', outline=4),
        gem(304, 352, 14, 'lagoon', 8, 22.5)],
    arm=sleeve('wood', 'spark'),
    leg=trousers('wood', 'spark'),
    foot=[
        boot('wood', 'spark', 'iron'),
        # the toecap
        fold('272 492  308 498  320 532  272 532', 'spark', outline=5)])

worn('tide', ALL,
    helmet=[
        # a crest like a breaking wave
        fold('180 110  128 56  190 56  184 0  246 30  276 -22  330 76', 'frost', '190 56  220 90',
             '246 30  262 76'),
        helmet('mint', f'frost: {BROW}'),
        # a fin at the side
        fold('228 180  140 150  160 196  118 226  166 240  156 284  236 248', 'frost'),
        gem(338, 128, 18, 'rose')],
    coat=[
        fold('220 290  140 280  70 310  106 340  50 380  116 392  96 444  220 410', 'mint',
             'frost: waves')],
    torso=[torso('mint', 'spark', 'frost: waves', collar='frost'), gem(306, 346, 18, 'rose')],
    arm=sleeve('mint', 'spark'),
    leg=trousers('mint', 'frost'),
    foot=[
        # a fin at the heel
        fold('204 484  156 460  168 494  150 520  204 516', 'frost', outline=5),
        boot('mint', 'frost')])

worn('glacier', ALL,
    helmet=[
        fold(place('crystal', 250, 40, 170, -14), 'frost', shine=True),
        helmet('iron', f'frost: {BROW}'),
        cheek('frost'),
        # the point over the forehead
        fold('318 104  346 62  372 108  350 164', 'frost', outline=5)],
    coat=[
        fold('220 290  140 300  96 420  130 400  146 452  178 408  210 440', 'frost', 'white: top'),
        fold(place('crystal', 126, 290, 130, -58), 'frost')],
    torso=[torso('iron', 'frost', 'frost: chevron', collar='white'), gem(306, 346, 18, 'frost')],
    arm=[fold(place('crystal', 180, 290, 84, -40), 'frost', outline=5), sleeve('iron', 'frost')],
    leg=trousers('iron', 'frost'),
    foot=[
        fold(place('crystal', 188, 470, 64, -50), 'frost', outline=5),
        boot('iron', 'frost', 'frost')])

# A heron's feathers, beak and claws.
worn('predator', CHEST,
    helmet=[
        feathers(200, 110, 180, (44, 20, -4), 'sky iron sky'),
        helmet('slate', 'sky: 130 40  250 40  226 150  130 170'),
        cheek('white'),
        # the beak
        fold('300 112  374 100  500 156  384 170  304 160', 'spark'),
        line('316 140  390 138  486 154', width=4),
        # the heron's eye
        fold(ngon(276, 116, 17, 8), 'spark', outline=4),
        flat(ngon(280, 116, 7, 8), 'ink')],
    coat=feathers(214, 300, 200, (4, -18, -38, -58), 'sky slate sky slate'),
    torso=[torso('slate', 'spark', 'sky: chevron', collar='white'), gem(306, 346, 18, 'spark')],
    arm=[sleeve('slate'), feathers(236, 312, 96, (10, -18), 'sky white')],
    leg=trousers('slate', 'sky'),
    foot=[
        feathers(214, 490, 76, (30, -2), 'sky sky'),
        boot('slate', 'sky', 'spark'),
        # the claw
        fold('288 498  338 518  340 534  284 532', 'spark', outline=5)])

worn('warrior', CHEST,
    helmet=[
        helmet('ember', f'spark: {BROW}'),
        cheek('spark'),
        # the crown
        fold('184 104  158 16  216 48  268 -20  314 44  376 10  360 100', 'spark', shine=True),
        gem(272, 62, 22, 'rose'),
        [gem(x, y, 12, 'rose') for x, y in ((158, 14), (268, -22), (376, 8))]],
    coat=[
        fold('224 284  150 290  84 380  50 484  130 470  170 490  230 460', 'rose',
             'canvas: 30 456  240 430  240 500  30 500')],
    torso=[
        torso('ember', 'spark', collar='white'),
        # the buckle of the belt
        fold(ngon(286, 402, 38, 8, 22.5), 'spark'),
        gem(286, 402, 20, 'rose', 8, 22.5)],
    arm=[sleeve('ember', 'spark'), flat(place('star', 208, 322, 34), 'rose')],
    leg=trousers('ember', 'spark'),
    foot=[boot('ember', 'spark', 'iron'), fold(place('star', 232, 498, 36), 'spark', outline=3)])
