"""Draws Skerry, the coach: an old gull in a captain's cap, who also keeps the shop and the lookout.

He has a pose for each mood. In all of them he leans on something, such as the upper edge of a
panel. This edge is at y = 566, and one of his wings lies on it. So he needs no feet.

The numbers are points x, y in a space like that of the fighters, and he looks to the right.
"""

# White with cool shadows, so that he stands out from cream panels.
FEATHERS = ('#FFFFFF', colour('canvas+'), mix('slate+', 'slate', .25), mix('slate', 'slate-', .25))


# ---------------------------------------------------------------- his face

SKULL = fold('198 118  250 70  330 66  396 96  414 158  404 236  372 292  330 318  262 318  '
             '216 302  176 318  186 280  142 278  170 238  136 218  178 184', FEATHERS,
             'slate: 120 60  226 60  200 150  206 236  120 250')

UPPER_BEAK = [
    fold('322 222  362 190  430 184  504 206  550 248  542 290  512 266  444 252  372 256  328 250',
         'spark', shine=True),
    line('420 212  446 216')]       # the nostril

CLOSED = [
    fold('340 244  500 250  484 276  440 292  380 288  346 272', 'spark'),
    UPPER_BEAK,
    line('322 222  308 226', width=6)]
LAUGHING = [
    fold('338 240  500 250  490 294  438 326  376 318  344 284', 'spark'),
    flat('352 248  486 256  472 284  430 302  384 296  358 274', 'ink'),
    flat('384 284  432 272  462 286  430 302  384 296', 'rose'),
    UPPER_BEAK,
    line('326 226  306 214', width=6)]
ANXIOUS = [
    fold('344 246  470 252  460 284  420 298  376 292  350 276', 'spark'),
    flat('362 254  456 258  446 274  416 284  380 280', 'ink'),
    UPPER_BEAK,
    line('326 232  312 250', width=6)]

CAP = [
    fold('182 94  128 48  184 -8  300 -28  404 -8  430 42  400 94', 'sky',
         'white: 150 60  440 60  440 100  150 100', shine=True),
    fold(kite(316, 24, 28), 'spark', outline=5),
    # the peak
    fold('286 92  300 74  410 66  484 98  460 118  330 114',
         [colour(name) for name in ('sky', 'sky-', 'sky--', 'sky--')])]


def eye(x, y, size, look, lid, slope):
    """Draws an eye that looks into the direction `look`. The lid covers a share of it."""
    ball = ngon(x, y, size, 8, 22.5)[0]
    pupil = complex(x, y) + size * look
    lower_edge = complex(x, y + size * (2 * lid - 1))
    drawn = [
        fold([ball], 'white', depth=0, outline=5),
        flat(ngon(pupil.real, pupil.imag, size * .56, 8), 'ink'),
        flat(ngon(pupil.real - size * .17, pupil.imag - size * .22, size * .19, 6), 'white')]
    if lid:
        covered = part_above(ball, lower_edge, polar(0, 0, 1, 90 + slope))
        drawn.append(fold([covered], 'slate', depth=0, outline=5))
    return drawn


def part_above(loop, point, direction):
    """Returns the part of a loop above the line through a point."""
    kept = []
    for a, b in edges(loop):
        height_a = cross(a - point, direction)
        height_b = cross(b - point, direction)
        if height_a > 0:
            kept.append(a)
        if (height_a > 0) != (height_b > 0):
            kept.append(a + (b - a) * height_a / (height_a - height_b))
    return kept


def brow(x, y, size, degrees):
    """Draws a bushy brow."""
    tuft = shape('-55 12  -38 -20  -5 -27  38 -22  52 0  28 12  0 7  -25 16')[0]
    tuft = [complex(x + point.real * size / 50, y + point.imag) for point in tuft]
    return turn(fold([tuft], 'iron', outline=5), degrees, x, y)


def head(beak, look=.3, lids=(0, 0), lid_slope=0, brows=((0, 0), (0, 0)), lean=0):
    """Draws the head with its cap, turned by `lean` degrees.

    For each eye, `lids` says which share of it is closed. For each brow, `brows` says how far it is
    raised, and by how many degrees it is turned. Brows whose inner ends are raised look worried.
    """
    (raised, degrees), (far_raised, far_degrees) = brows
    return turn([
        SKULL,
        beak,
        eye(284, 178, 44, look, lids[0], lid_slope),
        eye(374, 174, 37, look, lids[1], -lid_slope),
        turn(CAP, -7, 290, 100),
        brow(276, 122 - raised, 50, degrees),
        brow(386, 118 - far_raised, 42, far_degrees)], lean, 290, 300)


# ---------------------------------------------------------------- his body

# The towel of a coach, and his whistle.
TOWEL = [
    fold('172 300  262 334  388 312  428 328  424 366  300 392  154 346', 'rose'),
    fold('374 356  424 340  436 452  388 460', 'rose',
         'canvas: 360 414  450 414  450 430  360 430'),
    line('300 388  306 414', width=6),
    fold('278 412  336 404  352 440  322 456  282 450', 'spark', outline=5)]

# His chest with the neck.
CHEST = fold('168 312  212 270  372 270  414 316  468 386  490 480  486 566  96 566  92 470  '
             '122 380', FEATHERS)
# The wing that lies on the edge, and its shadow there.
RESTING_WING = [
    flat('70 566  510 566  500 578  90 578', SHADOW, .45),
    fold('124 352  178 350  206 410  196 470  270 500  346 502  374 516  356 530  378 546  '
         '356 562  366 580  330 582  250 566  90 566  54 520  72 430', 'slate',
         'iron: 318 490  390 490  390 600  318 600')]

# The other wing carries something like a tray, waves, or holds up his chin.
CARRYING_WING = fold(
    '424 352  470 370  530 430  566 420  560 372  552 318  572 306  590 326  598 356  680 356  '
    '692 320  712 308  728 322  722 372  706 416  676 440  640 446  622 470  560 520  490 506  '
    '440 470', 'slate', 'iron: 540 300  740 300  740 344  540 344')
# Two of its feathers lie before the thing that it carries.
GRIP = [fold(f'{x} 434  {x - 8} 392  {x + 4} 364  {x + 24} 362  {x + 34} 390  {x + 30} 434',
             'slate', 'iron: top')
        for x in (640, 598)]
WAVING_WING = fold(
    '424 352  476 366  530 410  566 380  568 330  556 274  578 258  600 296  612 230  636 226  '
    '644 290  672 240  694 250  684 308  712 286  728 304  702 356  670 410  640 474  570 520  '
    '500 510  440 470', 'slate', 'iron: 540 200  740 200  740 306  660 290  540 290')
THINKING_WING = [
    fold('416 330  474 362  548 470  584 566  480 566  430 450', 'slate'),
    fold('566 582  480 582  434 520  412 430  382 396  352 350  368 330  400 350  392 310  '
         '414 298  440 340  446 300  472 298  480 344  500 322  522 334  512 384  528 450  584 540',
         'slate',
         'iron: 340 280  540 280  540 326  440 326  400 344  340 360')]


def holding_wing(thing):
    """Draws a wing whose feathers lie around a thing, such as the handle of a tool."""
    arm = fold('424 352  470 366  540 430  576 420  584 376  636 362  682 386  690 440  654 494  '
               '580 524  490 510  440 470', 'slate')
    feathers = [fold(f'{x} 374  {x + 30} 370  {x + 38} 396  {x + 30} 436  {x + 8} 440  {x - 4} 410',
                     'slate', 'iron: bottom', outline=5)
                for x in (644, 612, 580)]
    return [arm, thing, feathers]


# It points to the right, and turns about (0, 0). The hand is clenched except for one long feather.
POINTING_WING = fold(
    '-34 -34  30 -46  78 -36  110 -50  146 -48  232 -20  238 -4  162 2  172 16  160 34  136 46  '
    '96 46  66 40  30 48  -34 38  -46 2', 'slate', 'iron: 184 -60  320 -60  320 20  184 20')


# ---------------------------------------------------------------- what he holds

def with_fine_outlines(icon):
    """Returns an icon with outlines half as wide, because he holds it twice as large as usual."""
    paint = icon.paint

    def paint_finely(shapes, pen):
        return paint(shapes, pen).replace('stroke-width="6"', 'stroke-width="3"')

    icon.paint = paint_finely
    return icon


# The plug of a torn cable.
PLUG = [
    line('630 430  638 494  676 514  712 484', width=17),
    line('630 430  638 494  676 514  712 484', 'rose-', 8),
    # a spark at its torn end
    fold(place(star(0, 0, 10, 4, 6), 724, 470, 62), 'spark', outline=5),
    fold(plate(594, 178, 24, 70), 'spark', outline=5),
    fold('654 248  654 206  674 172  694 184  678 212  678 248', 'spark', outline=5),      # bent
    fold(plate(606, 330, 52, 60), 'rose'),
    fold(plate(572, 240, 130, 106, 20), 'rose', shine=True),
    [line(f'{x} 282  {x} 312', 'rose--', 6) for x in (613, 637, 661)]]
LIST = place(with_fine_outlines(sprite('ui/quests')), 640, 300, 240, 6)
WRENCH = place(with_fine_outlines(sprite('ui/maintenance')), 640, 324, 236)
PENCIL = turn([fold(plate(130, 112, 110, 22), 'spark', outline=5),
               fold('130 112  104 123  130 134', 'skin', outline=5)], 14, 200, 120)


# ---------------------------------------------------------------- pictures

def pose(name, *parts, frame=(20, -70, 740, 656)):
    """Writes a picture with the contour, the seams and the light of a fighter."""
    write(name, inked(drawing(parts, pen=9), behind=''), frame)


# Several pictures share these heads. The busy one looks at what he holds.
BUSY_HEAD = head(CLOSED, look=.32 + .2j, lids=(.3, .3), lid_slope=4, brows=((-2, 6), (-2, -4)),
                 lean=3)
GLAD_HEAD = head(LAUGHING, look=.34 - .04j, brows=((8, -12), (8, 10)), lean=-3)

pose('skerry/proud', CARRYING_WING, CHEST, TOWEL, GLAD_HEAD, RESTING_WING)
pose('skerry/grip', GRIP, frame=(570, 346, 120, 100))
pose('skerry/worried',
     CHEST, TOWEL,
     head(ANXIOUS, look=.2 - .3j, lids=(.1, .1), lid_slope=-8, brows=((10, -22), (10, 22)), lean=5),
     THINKING_WING, RESTING_WING)
pose('skerry/puzzled',
     holding_wing(PLUG), CHEST, TOWEL,
     head(ANXIOUS, look=.34 + .1j, lids=(0, .3), brows=((16, -14), (-4, -8)), lean=-2),
     RESTING_WING)
pose('skerry/busy', holding_wing(LIST), CHEST, TOWEL, BUSY_HEAD, PENCIL, RESTING_WING)
pose('skerry/mending', holding_wing(WRENCH), CHEST, TOWEL, BUSY_HEAD, RESTING_WING)

# In the guide, he looks at something above or below him. The game lays his wing over him, and turns
# it so that it points there.
LOOKING_UP = head(LAUGHING, look=.34 - .2j, brows=((8, -12), (8, 10)), lean=-6)
LOOKING_DOWN = head(LAUGHING, look=.3 + .26j, lids=(.12, .12), brows=((4, -8), (4, 8)), lean=4)
pose('skerry/points_up', CHEST, TOWEL, LOOKING_UP, RESTING_WING)
pose('skerry/points_down', CHEST, TOWEL, LOOKING_DOWN, RESTING_WING)
pose('skerry/wing', POINTING_WING, frame=(-60, -64, 320, 128))


def pointing_wing(degrees):
    """Returns his wing, which points to the right, or `degrees` below that."""
    return moved(turn(POINTING_WING, degrees, 0, 0), lambda point: point + 420 + 400j)


# In his shop, he points at the gauge beside him, or at the goods below the counter.
pose('shop/shows_gauge', CHEST, pointing_wing(-34), TOWEL, LOOKING_UP, RESTING_WING)
pose('shop/shows_goods', CHEST, pointing_wing(42), TOWEL, LOOKING_DOWN, RESTING_WING,
     frame=(20, -70, 740, 720))

# He waves to the customers of his shop.
pose('shop/keeper',
     WAVING_WING, CHEST, TOWEL,
     head(LAUGHING, look=.2, brows=((10, -12), (10, 10)), lean=4),
     RESTING_WING, frame=(30, -62, 720, 648))

# He looks through his spyglass at the horizon. His head is seen from the side, so he has one eye,
# and his beak is free below the tube.
LOOKING_BEAK = turn([
    fold('336 262  490 268  474 292  430 306  380 302  342 288', 'spark'),
    fold('318 240  358 214  426 208  494 228  538 268  530 308  500 286  436 272  368 276  324 268',
         'spark', shine=True),
    line('416 234  440 238')], 12, 330, 250)
TUBE = turn([
    fold(plate(352, 132, 118, 52), 'wood', depth=.4),
    fold(plate(456, 122, 118, 72), 'spark', depth=.4, shine=True),
    fold(plate(560, 110, 124, 96), 'sky', depth=.4),
    fold(plate(340, 120, 26, 76, 6), 'spark', outline=5),            # what he holds to his eye
    fold(plate(448, 114, 18, 88, 4), 'spark', outline=5),
    fold(plate(552, 102, 18, 112, 4), 'spark', outline=5),
    fold(plate(676, 96, 26, 124, 6), 'spark', outline=5)], -10, 340, 158)
HOLDING_ARM = fold('420 350  476 396  536 424  566 380  562 300  536 214  546 176  612 166  '
                   '628 214  642 300  650 390  620 470  560 516  480 506', 'slate')
HOLDING_FEATHERS = turn([
    fold(f'{x} 92  {x + 16} 82  {x + 30} 92  {x + 34} 160  {x + 22} 188  {x + 4} 186  {x - 4} 150',
         'slate', 'iron: top', outline=5)
    for x in (588, 560, 532)], -10, 570, 130)

pose('offers/lookout',
     HOLDING_ARM, CHEST, TOWEL,
     moved([
         SKULL, LOOKING_BEAK,
         eye(308, 168, 46, .5, 0, 0),
         turn(CAP, -7, 290, 100), brow(296, 106, 54, -8),
         TUBE, HOLDING_FEATHERS], lambda point: point + 12j),
     RESTING_WING)

icon('portraits/skerry', [
    fold('168 312  300 340  414 316  458 376  472 470  108 470  122 380', FEATHERS),
    TOWEL, GLAD_HEAD], pen=4)
