"""Draws Skerry, the coach: a gull in a captain's cap, who also keeps the shop and the lookout.

The numbers are points x, y in the space in which fighters stand, looking to the right. His body is
larger than that of a fighter, so it reaches out of this space.
"""

# ---------------------------------------------------------------- the parts of his head

SKULL = fold('190 110  222 66  286 50  346 66  380 108  386 172  372 232  330 276  262 292  '
             '204 270  168 220  164 160', 'canvas', 'slate: 150 40  250 40  220 150  150 180')
CAP = [
    # the cap with its white band, the badge and the peak
    fold('176 84  150 26  206 -14  330 -20  392 10  386 76', 'sky',
         'canvas: 150 56  400 56  400 90  150 90', shine=True),
    fold(kite(290, 24, 24), 'spark', outline=6),
    fold('300 74  392 66  446 92  430 106  310 100', 'iron')]
TOWEL = [
    fold('160 262  260 282  384 254  400 300  280 332  150 306', 'rose'),
    # the whistle on its string
    line('300 314  312 344', 'ink', 7),
    fold('288 340  344 334  350 370  308 382  284 370', 'spark')]

# An open beak: the lower half, the tongue and the upper half.
LAUGHING_BEAK = [
    fold('352 204  420 206  462 214  440 240  392 252  356 240', 'spark'),
    flat('360 208  446 212  424 228  372 230', 'rose--'),
    fold('350 156  420 144  490 178  500 216  470 206  420 208  352 210', 'spark')]

HEAD = [
    SKULL,
    eyes(306, 158),
    CAP,
    fold('350 156  420 146  488 180  492 214  466 206  420 216  354 218', 'spark'),
    line('356 192  420 186  474 200')]

# ---------------------------------------------------------------- pictures

icon('portraits/skerry', [
    HEAD,
    fold('166 280  270 310  380 270  424 330  436 416  116 416  124 336', 'canvas',
         'slate: 110 320  190 330  206 416  110 416'),
    TOWEL], pen=4)

# The whole gull. He holds up a wing to show what he brings.
picture('guide/skerry', 460, 500,
    place([
        # the tail
        fold('170 500  60 560  -10 566  20 520  -20 500  40 470  130 420', 'slate'),
        # two legs with their feet
        [[fold(f'{x} 590  {x + 26} 590  {x + 26} 650  {x} 650', 'spark', outline=6),
          fold(f'{x - 8} 640  {x + 34} 640  {x + 84} 668  {x + 80} 684  {x - 16} 684', 'spark',
               outline=6)]
         for x in (292, 200)],
        # the raised wing
        fold('376 350  440 380  500 360  540 300  566 306  562 336  590 342  578 372  596 386  '
             '570 414  500 460  400 450', 'canvas', 'slate: 560 290  610 290  610 430  548 430'),
        # the body
        fold('166 280  270 310  380 270  424 350  434 450  400 550  330 612  220 612  140 556  '
             '108 450  122 346', 'canvas', 'slate: 90 480  200 560  240 620  90 620'),
        # the other wing
        fold('130 330  196 340  228 420  210 500  150 560  70 600  84 540  50 530  76 440', 'slate',
             'canvas: 100 320  240 320  240 420  60 430'),
        HEAD,
        TOWEL], 230, 250, 488),
    pen=7)

# He leans on the counter of his shop, and waves to the player.
picture('shop/keeper', 600, 540,
    moved([
        # the waving wing
        fold('384 356  452 340  506 282  528 206  552 184  564 212  590 192  600 220  620 216  '
             '620 248  604 308  542 394  460 440  400 440', 'slate',
             'iron: 500 170  640 170  640 278  570 266  516 250'),
        # the body
        fold('140 290  270 320  400 280  446 350  470 520  84 520  96 356', 'canvas'),
        turn([SKULL, eyes(306, 158, 1.1), LAUGHING_BEAK, CAP], 6, 270, 280),
        TOWEL,
        # the wing on the counter
        fold('106 340  160 326  192 380  190 428  270 444  390 446  424 462  404 480  428 494  '
             '394 512  250 520  124 516  74 470  80 392', 'slate',
             'iron: 350 420  440 420  440 530  350 530')], lambda point: point - 40 + 28j),
    pen=9)

# He stands in the crow's nest and looks through his spyglass.
picture('offers/lookout', 630, 680,
    moved([
        # the mast with its flag
        fold(plate(236, -118, 36, 620), 'wood', 'shade: right', depth=0),
        fold('236 -110  130 -96  62 -110  92 -76  56 -40  140 -48  236 -42', 'ember', depth=.4),
        fold(kite(254, -126, 22), 'spark', outline=6),
        # the body
        fold('150 286  270 320  392 276  440 340  456 470  100 470  108 350', 'canvas'),
        turn([
            # the closed eye and the beak
            SKULL,
            line('258 152  272 138  290 140  300 154', 'ink', 9),
            fold('350 176  420 170  484 204  492 236  466 226  420 232  352 232', 'spark'),
            line('356 210  420 206  474 222'),
            CAP], -4, 270, 280),
        TOWEL,
        place(sprite('map/spyglass_large'), 462, 92, 300, 4),
        # the wing that holds the spyglass
        fold('400 336  452 300  470 220  456 150  480 130  500 152  520 140  532 176  530 260  '
             '500 350  440 410  396 420', 'slate', 'iron: 440 110  560 110  560 200  440 200'),
        # the crow's nest: its boards, a yellow band and the rail
        fold('50 400  500 400  474 548  76 548', 'wood', depth=.25),
        [line(f'{x} 420  {x + (275 - x) * .1} 540', 'wood--', 5)
         for x in (140, 207, 275, 343, 410)],
        fold('56 456  494 456  488 494  62 494', 'spark', depth=.3, outline=6),
        fold(plate(30, 386, 490, 40, 10), 'wood', depth=.3)], lambda point: point + 10 + 156j),
    pen=9)
