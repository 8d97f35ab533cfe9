"""Draws the champions: their pictures, their portraits and their templates.

A champion has the joints of the big body (the Marsh Brute's), but nearly all of his parts are his
own. Each has a special attack. `prop` is what only this attack shows, such as the toad's tongue;
the clips that art/moves.py writes show and move it.

The numbers are points x, y in the space of 512 x 560 in which all fighters stand, looking to the
right. What sticks out of this space is drawn as well.
"""
from rig import champion

# Silhouettes that several champions share.
BIG = ('206 130  240 80  320 64  390 90  440 150  456 230  430 310  350 336  260 330  196 282  '
       '176 200')
ARM = '104 236  160 214  204 248  202 310  236 346  214 400  150 394  100 330  90 274'
THIN_ARM = band('146 240  136 330  220 378', 62, 50)
FIST = '236 330  290 300  356 304  396 346  392 410  346 446  270 444  232 408'


def new_champion(name, plain_attacks, head, **parts):
    """Draws a champion and his portrait.

    He opens with his special attack or with one of the plain ones, such as 'cross hook'.
    """
    fighter(name, 'brute', head=head, **parts)
    champion(name, plain_attacks)
    portrait(name)
    large_portrait(name)


def cuff(colours):
    """Returns the cuff of a glove."""
    return fold('198 332  240 322  252 420  208 428', colours)


def fist(colours, wrist):
    """Returns a boxing glove. `wrist` are the colours of its cuff."""
    return [
        fold(FIST, colours),
        fold('250 322  276 288  322 286  338 314  316 340  270 346', colours, outline=5),
        cuff(wrist)]


def leg(colours, foot, *marks, toes='146 480  244 478  258 500  296 510  304 532  142 532'):
    """Returns a leg with its foot. `toes` is the silhouette of the foot."""
    return [fold('150 416  236 416  236 490  158 490', colours), fold(toes, foot, *marks)]


def teeth(*corners):
    """Returns teeth. Each is given by its corners."""
    return fold(' / '.join(corners), 'white', outline=4)


def prop(parts, pivot, on='head'):
    """Returns what is hidden until the special attack shows it."""
    return Extra(parts, pivot=pivot, on=on, front=True, hidden=True)


# A crab's shell is dark red, so that his bright claws stand out before it.
SHELL = ('#EE5A3C', '#C93227', '#9C1F27', '#6A1226')
CLAW = tuple(mix(red, yellow, .5) for red, yellow in zip(ramp('ember'), ramp('spark')))

# A crab with a captain's cap.
new_champion('crab', 'cross hook',
    head=[
        # the stalks of the eyes
        fold(band('262 130  250 50', 26), SHELL),
        fold(band('360 130  384 50', 26), SHELL),
        # the shell and the mouth
        fold('220 112  380 104  452 156  466 224  420 290  330 314  230 306  160 260  146 176',
             SHELL),
        open_mouth('226 204  424 190  410 244  336 268  254 256',
            tongue='268 258  300 240  352 234  384 252  336 268',
            teeth='252 202  282 200  270 232 / 312 198  342 196  330 228 / '
                  '372 194  402 192  390 222'),
        # the cap
        turn([
            fold('110 150  150 76  230 40  310 76  346 150  230 136', 'iron', 'spark: bottom'),
            flat(place('anchor', 226, 90, 50), 'canvas+')], -22, 200, 150),
        # the eyes and their brows
        [fold(ngon(x, 50, 38, 8, 22.5), 'canvas') for x in (290, 388)],
        line('254 26  320 38', width=9),
        line('428 24  360 38', width=9),
        Eyes([flat(ngon(x + 12, 58, 15, 8), 'ink') for x in (290, 388)])],
    torso=[
        fold('60 250  30 200  100 214  120 160  170 196  340 196  400 270  384 380  330 444  '
             '160 444  70 380  24 310', SHELL),
        # the belly
        fold('190 290  370 280  356 380  316 430  210 430  176 370', 'canvas', '184 336  364 326',
             '186 384  354 378')],
    # two legs
    tail=Extra([
        fold(band('130 350  10 330  -26 420  -20 520', 34, 8), SHELL),
        fold(band('150 390  50 410  30 470  46 530', 34, 8), SHELL)],
        pivot=(150, 400), on=None),
    arm=[
        fold(THIN_ARM, SHELL),
        # the sleeve
        fold('92 236  150 204  204 228  200 262  96 270', 'iron', 'spark: bottom')],
    glove=[
        # the lower and the upper half of the claw, which is low enough to leave the chin free
        fold('282 402  356 406  416 392  390 442  328 466  268 450', CLAW,
             'canvas: 378 380  440 380  440 454  372 454'),
        fold('216 354  248 308  320 294  390 320  434 372  380 364  364 382  342 368  320 404  '
             '290 446  222 420', CLAW, 'canvas: 392 304  450 304  450 386  384 386', shine=True),
        cuff('iron')],
    leg=[fold(band('196 420  226 474  196 534', 64, 16), SHELL)])

new_champion('toad', 'jab hook',
    head=[
        # the bulges below the eyes
        [fold(ngon(x, 86, 48, 8, 22.5), 'leaf') for x in (250, 382)],
        # the head and the mouth with the tongue
        fold('176 140  230 100  284 62  348 62  400 96  456 138  480 210  440 300  330 336  '
             '220 316  156 232', 'leaf'),
        fold('170 216  300 232  472 200  440 276  330 312  220 290', 'ink'),
        fold('230 262  320 250  414 254  336 300', 'rose', outline=4),
        # the spots
        flat([ngon(x, y, radius, 8)[0]
              for x, y, radius in ((214, 166, 10), (236, 188, 7), (440, 160, 9))], 'leaf--'),
        # the crown, a water lily
        fold('280 70  268 14  298 34  316 -8  334 34  364 14  352 70', 'rose', 'canvas: bottom',
             outline=5),
        Eyes([
            # the eyes and their brows
            [[fold(ngon(x, 86, 29, 8, 22.5), 'spark', depth=0, outline=5),
              flat(plate(x - 12, 80, 34, 15, 4), 'ink')]
             for x in (254, 386)],
            line('206 58  284 70', width=10),
            line('430 54  356 70', width=10)])],
    torso=[
        fold('130 230  200 186  340 196  410 290  430 390  380 470  150 476  70 420  66 320',
             'leaf'),
        # the belly
        fold('220 290  380 290  416 384  370 456  230 460  190 380', 'canvas'),
        # the spots
        flat([ngon(x, y, radius, 8)[0]
              for x, y, radius in ((100, 390, 13), (130, 430, 9), (96, 340, 8))], 'leaf--')],
    wings=Extra([
        # two bulrushes behind the back
        [[line(f'140 300  {x} {y}', 'leaf--', 7),
          fold(place(plate(0, 0, 26, 80, 10), x, y, 84, angle), 'wood', outline=5)]
         for x, y, angle in ((70, 70, -17), (122, 40, -4))],
        # the vocal sac
        fold('170 210  90 150  10 190  -24 280  60 300  -10 350  30 440  130 460', 'lime',
             '150 300  10 190', '150 300  30 440')], pivot=(160, 280)),
    arm=[fold(ARM, 'leaf')],
    glove=[
        # three fingers and the palm
        [fold(band(f'260 376  {x} {y}', 50, 30), 'lime')
         for x, y in ((350, 306), (386, 370), (356, 436))],
        [fold(ngon(x, y, 27, 8), 'lime', outline=5)
         for x, y in ((356, 302), (392, 370), (360, 438))],
        fold(ngon(272, 376, 62, 8, 22.5), 'lime')],
    leg=[
        fold(ngon(180, 450, 66, 8, 22.5), 'leaf'),
        fold('140 496  230 492  300 490  284 510  326 518  322 532  130 532', 'lime')],
    prop=prop([
        # the tongue
        fold(band('350 266  480 250  600 270  700 262', 36, 30), 'rose'),
        fold(ngon(716, 262, 44, 8), 'rose', shine=True)], pivot=(350, 266)))


def ridged_horn(path, width, end):
    """Returns a horn that follows a path and gets thinner from `width` to `end`."""
    middle = shape(path)[0]
    last = len(middle) - 1
    ridges = []
    for i in range(1, last):
        across = right_angle(middle[i + 1] - middle[i - 1])
        width_here = width + (end - width) * i / last
        reach = width_here * .38        # less than half, so that it ends before the outline
        ridges.append([middle[i] - across * reach, middle[i] + across * reach])
    return [fold(band(path, width, end), 'spark'),
            line(ridges, 'spark--', 4)]


new_champion('ram', 'cross uppercut',
    head=[
        # the horn behind the head
        ridged_horn('350 120  372 70  420 44  472 60  492 108  474 150', 58, 10),
        # the wool and the ear
        fold(star(262, 164, 132, 112, 9), 'canvas'),
        fold('290 158  240 142  196 156  174 196  220 208  284 196', 'iron'),
        flat('270 172  232 162  202 176  194 190  226 192', 'rose+'),
        # the face with nostrils and mouth
        fold('280 136  396 130  440 200  462 266  432 316  366 328  310 296  270 216', 'iron'),
        # the muzzle with its nostrils and the mouth
        fold('396 258  444 240  464 266  434 318  386 324  376 296', soft('iron', .3, '+'),
             outline=5),
        line('404 264  424 276  446 256 / 424 276  424 294 / 390 306  424 294  444 298', width=6),
        eyes(360, 200, .85, 'ember'),
        # the iron plate on the forehead and its rivets
        fold('284 110  396 98  428 160  360 176  280 166', 'slate'),
        [flat(ngon(x, 138, 8, 8), 'iron') for x in (312, 352, 392)],
        # the horn in front
        ridged_horn('318 108  262 66  196 74  150 122  144 186  176 242  234 264  292 246  330 202',
                    78, 8)],
    torso=[
        # the wool and the apron with a bell
        fold(star(226, 310, 190, 164, 11), 'canvas'),
        fold('110 396  372 384  356 440  330 458  170 458  130 436', 'sky'),
        fold(place('bell', 300, 420, 84), 'spark', outline=5)],
    tail=[fold(star(44, 390, 46, 34, 6), 'canvas')],
    arm=[fold(THIN_ARM, 'iron'), fold(star(142, 256, 78, 64, 7), 'canvas')],
    glove=[
        fold('236 330  330 306  396 320  400 368  350 378  402 388  396 438  320 446  240 420',
             'slate', 'iron: right'),
        cuff('sky')],
    leg=leg('iron', 'slate', toes='152 486  240 486  262 532  214 532  206 514  198 532  144 532'))

new_champion('grindstone', 'hook smash',
    head=[
        # the millstone
        fold(cog(320, 180, 166, 146, 12), 'slate', depth=.3),
        fold(ngon(320, 180, 112, 12, 15), 'slate', depth=.25),
        eyes(326, 160, 1.2, 'ember'),
        # the mouth
        fold('262 216  392 208  380 250  276 256', 'ink', depth=0),
        teeth('284 215  310 213  310 234  286 236', '334 212  360 210  358 232  334 233'),
        # the cracks
        [line(path, 'ink', 6)
         for path in ('212 80  230 120  222 140', '446 250  414 236', '236 294  258 262')]],
    torso=[
        # a barrel with hoops, and a door in it
        fold('130 190  350 190  390 446  96 446', 'wood',
             'iron: 80 250  400 250  400 276  80 276 / 80 404  400 404  400 430  80 430', depth=.3),
        fold('226 446  226 350  262 320  300 350  300 446', 'iron', outline=5)],
    # the sails of a windmill
    wheel=Extra([
        around([
            fold(band('110 200  110 10', 14), 'wood', outline=5),
            fold('116 14  180 22  166 150  116 156', 'canvas', 'rose: hoops', depth=0, outline=5)],
            4, 110, 200),
        gem(110, 200, 26, 'iron', 8)], pivot=(110, 200)),
    arm=[
        fold(band('146 240  136 336  226 378', 56), 'wood', depth=.3),
        # the cogwheel at the shoulder
        fold(cog(148, 252, 58, 44, 8), 'iron'),
        gem(148, 252, 18, 'spark', 8)],
    glove=[
        cuff('iron'),
        # a small millstone in place of a fist
        fold(ngon(316, 374, 88, 10), 'slate', depth=.3),
        fold(plate(292, 350, 48, 48, 6), 'wood', outline=5)],
    leg=leg('wood', 'slate', toes='136 478  268 478  290 532  130 532'))

new_champion('walrus', 'hook cross',
    head=[
        fold(BIG, 'wood'),
        # the eye shadow
        flat('282 116  330 132  322 146  286 138 / 404 112  362 132  368 146  400 134', 'fang'),
        eyes(346, 160, .9, 'frost'),
        # the tusks
        fold('286 270  330 266  322 350  296 410', 'white'),
        fold('380 268  422 262  424 346  404 402', 'white'),
        # the muzzle with nose and whiskers
        fold('286 210  350 196  420 206  452 246  414 286  350 274  296 286  258 246', 'canvas'),
        fold('336 200  378 198  360 224', 'ink', depth=0, outline=4),
        [flat(ngon(x, y, 4, 6), 'wood-')
         for x, y in ((296, 240), (316, 252), (400, 236), (416, 252))],
        # the pearls around the neck
        [fold(ngon(x, y, 19, 8), 'frost', outline=5)
         for x, y in ((186, 268), (210, 300), (244, 324))],
        # the crown of ice
        fold('250 84  232 10  278 40  312 -20  344 38  390 14  372 86', 'frost', 'white: top',
             shine=True),
        gem(312, 56, 17, 'rose')],
    torso=[
        fold('130 220  200 186  340 196  384 270  370 370  130 370  104 290', 'wood'),
        # the gown and its belt
        fold('130 330  370 330  430 420  456 508  400 494  350 516  290 498  230 518  170 498  '
             '110 516  40 504  66 410', 'sky', 'white: bottom', '190 340  150 470',
             '310 340  350 470'),
        fold('120 318  378 318  386 354  112 354', 'rose')],
    wings=Extra([
        # the collar, which stands up behind the head
        fold('190 270  40 250  20 170  66 150  70 84  128 92  164 36  220 100', 'frost',
             '190 260  66 150', '190 260  128 92')], pivot=(190, 260)),
    tail=Extra([
        # the train of the gown
        fold('150 460  50 452  12 400  12 470  -14 526  60 524  150 520', 'wood')],
        pivot=(150, 500), on=None),
    # the fur at the shoulder
    arm=[fold(ARM, 'wood'), fold(star(144, 250, 74, 60, 7), 'white')],
    glove=[
        fold('236 332  310 304  390 318  424 350  398 366  418 396  384 404  388 436  310 444  '
             '240 418', 'white'),
        cuff('rose'),
        gem(340, 330, 18, 'rose')],
    leg=[fold('150 440  236 440  250 500  310 514  312 532  144 532', 'wood')])

new_champion('doldrum', 'jab smash',
    head=[
        # the spines of a puffer fish
        around(fold('296 70  320 20  344 70', 'fang'), 11, 320, 196),
        fold(ngon(320, 196, 140, 12, 15), 'spark'),
        # the pale lower half of the face
        fold('206 240  300 262  440 236  400 306  320 334  240 306', 'canvas', outline=5),
        eyes(336, 168, 1.1, 'fang'),
        # the round mouth, which blows
        fold(ngon(372, 250, 32, 8, 22.5), 'rose'),
        fold(ngon(374, 250, 14, 8, 22.5), 'ink', depth=0, outline=0),
        # the top hat and its brim
        fold('256 66  252 -30  386 -36  386 60', 'iron', 'fang: 240 20  400 10  400 40  240 50'),
        fold('216 66  424 48  428 74  220 92', 'iron')],
    torso=[
        fold('130 220  200 190  340 196  384 270  376 380  340 446  160 446  110 360', 'iron'),
        # the waistcoat and the belt
        fold('250 280  360 280  346 400  270 400', 'fang'),
        fold('120 396  372 386  356 436  140 440', 'wood'),
        # two bottles on the belt
        [[fold(f'{x} 400  {x + 20} 400  {x + 32} 424  {x + 32} 474  {x - 12} 474  {x - 12} 424',
               'mint', outline=5),
          fold(plate(x, 384, 20, 18, 3), 'wood', outline=4)]
         for x in (250, 312)]],
    pack=Extra([
        # a large bottle with a storm in it
        fold(band('76 110  76 50  30 20', 22, 44), 'spark'),
        fold('50 100  104 100  108 150  150 190  150 330  4 330  4 190  46 150', 'mint',
             shine=True),
        flat(place('whirl', 72, 246, 100), 'white', .8),
        fold(plate(42, 86, 70, 30, 6), 'wood')], pivot=(140, 300)),
    wings=Extra([
        # the cloak
        fold('180 200  100 270  20 400  -24 516  50 490  100 520  160 488  240 500', 'fang',
             'iron: bottom')], pivot=(180, 220)),
    arm=[
        fold(ARM, 'iron'),
        # the epaulette
        fold('84 232  150 200  208 224  206 256  190 280  170 256  150 282  128 256  106 282  '
             '84 262', 'spark')],
    glove=[fist('white', 'fang'), gem(366, 352, 17, 'mint')],
    leg=leg('iron', 'iron', 'white: left',
            toes='150 484  240 482  256 502  300 506  326 486  322 532  146 532'),
    # three gusts of wind
    prop=prop([
        fold(band('420 236  560 190  660 180  690 140  656 112  628 134', 46, 20), 'white',
             outline=3),
        fold(band('424 256  620 256  730 262  764 226  736 196', 46, 20), 'white',
             outline=3),
        fold(band('420 276  550 320  650 334  680 370  646 396  618 374', 46, 20), 'white',
             outline=3)],
        pivot=(400, 250)))

# An anglerfish.
new_champion('angler', 'hook headbutt',
    head=[
        # the rod with the lamp, which glows
        fold(band('280 90  290 10  360 -30  440 -6  462 50', 16, 8), 'mint'),
        flat(ngon(462, 70, 62, 10), 'spark+', .4),
        gem(462, 70, 36, 'spark', 8, 22.5),
        # the head and the mouth
        fold('196 130  240 74  320 58  396 90  446 150  460 214  490 226  462 320  366 360  '
             '256 346  190 290  168 200', 'mint'),
        open_mouth('226 220  330 240  456 206  466 240  436 310  290 322  236 276',
            tongue='262 302  330 276  420 282  436 310  290 322'),
        # the upper teeth, then the lower ones
        teeth('250 226  272 230  266 268', '296 234  320 238  308 284', '350 235  374 228  366 278',
              '402 220  424 214  420 260', '276 316  286 272  304 320', '334 320  342 280  362 318',
              '388 316  400 268  416 312', '434 306  462 226  460 290'),
        eyes(340, 164, 1.05, 'spark')],
    torso=[
        fold('60 270  140 180  330 196  384 270  376 380  320 450  160 450  70 390', 'mint',
             'lagoon: top', 'frost: bottom'),
        # spots that glow
        [gem(x, y, 11, 'spark') for x, y in ((92, 330), (108, 372), (144, 406))]],
    wings=Extra([
        # the fin on the back
        fold('220 190  190 40  156 110  104 50  100 134  30 110  56 190  0 210  90 280', 'fang',
             '156 110  170 200', '100 134  130 220')], pivot=(150, 230)),
    tail=Extra([
        # the fin of the tail
        fold('30 340  -64 256  -40 360  -76 470  34 410', 'fang', '20 374  -40 360'),
        fold('110 290  10 344  14 410  120 430', 'mint')], pivot=(100, 360)),
    arm=[fold(THIN_ARM, 'lagoon')],
    glove=[
        fold('226 344  320 292  404 296  380 340  424 372  380 402  398 450  310 444  230 408',
             'fang', '250 372  380 340', '250 380  380 402'),
        cuff('mint')],
    leg=leg('lagoon', 'fang', toes='150 490  236 486  300 488  286 510  326 532  140 532'),
    prop=prop([
        # a flash of the lamp
        flat(star(462, 70, 230, 90, 10), 'spark+', .55),
        flat(star(462, 70, 130, 60, 10, 18), 'white', .9)], pivot=(462, 70)))

new_champion('thunder_crow', 'jab kick',
    head=[
        # the feathers on the head
        fold('200 130  120 96  180 92  140 40  220 70  230 10  290 74', 'iron',
             'spark: 100 0  300 0  240 50  100 70'),
        fold(BIG, 'iron'),
        eyes(344, 166, 1.05, 'spark'),
        # the beak
        fold('386 190  470 182  526 240  514 276  446 256  388 270', 'spark'),
        line('392 230  460 222  512 250'),
        # a yellow bolt on the cheek
        fold(place('bolt', 240, 220, 100, 10), 'spark', outline=5)],
    torso=[
        fold('130 220  200 186  340 196  390 280  370 380  300 456  190 456  120 380', 'iron'),
        # the feathers on the breast
        fold('200 290  380 290  366 370  336 350  316 410  280 372  246 414  226 356  196 370',
             'slate')],
    wings=Extra([
        fold('220 250  190 90  90 0  -50 -20  0 44  -76 60  -4 120  -70 160  14 196  -30 256  '
             '60 262  50 320  170 330', 'iron', 'fang: -90 -30  30 -30  40 130  80 330  -90 330'),
        fold(place('bolt', 104, 150, 130, -14), 'spark', outline=5)], pivot=(180, 280)),
    tail=Extra([
        fold('160 390  20 380  60 416  -10 450  70 462  40 506  180 446', 'iron', 'fang: left')],
        pivot=(160, 420)),
    arm=[
        # the upper arm, which ends in feathers
        fold('100 236  160 214  204 248  202 310  236 346  214 400  150 420  146 384  100 390  '
             '108 350  66 330  92 300', 'iron')],
    glove=[
        # the claws
        [fold(band(f'300 {y}  380 {y - 14}  420 {y + 22}', 34, 4), 'white', outline=5)
         for y in (330, 372, 412)],
        fold('236 330  290 304  346 310  366 372  346 436  270 442  232 408', 'spark'),
        cuff('fang')],
    leg=[
        # the foot, then the feathers above it
        fold('178 450  214 450  216 500  290 504  320 532  120 532  140 508  180 500', 'spark'),
        fold('146 410  244 410  226 474  166 474', 'iron')],
    prop=prop([
        # a bolt out of a cloud
        fold('640 -260  790 -260  720 -30  790 -30  690 190  750 190  620 500  646 250  590 250  '
             '660 30  590 30', 'spark', 'white: stripe'),
        fold(place('cloud', 710, -240, 380), 'iron')], pivot=(690, -240), on='torso'))

new_champion('furnace_eel', 'cross headbutt',
    head=[
        # the flames on the head
        fold('190 160  130 60  210 90  226 10  290 70  340 0  370 84', 'spark'),
        fold('186 140  250 80  350 78  440 130  504 196  496 256  420 306  300 334  200 300  '
             '164 220', 'ember'),
        eyes(352, 160, 1, 'spark'),
        # the mouth, in which fire glows
        fold('270 240  380 244  492 214  478 256  400 294  300 290', 'ink', 'spark: bottom'),
        teeth('300 246  322 246  312 272', '350 248  372 246  364 274', '404 240  424 234  420 262',
              '448 227  468 221  464 248'),
        # a collar with rivets
        fold('170 200  236 190  250 300  200 306', 'iron'),
        [flat(ngon(212, y, 9, 8), 'spark') for y in (222, 250, 278)]],
    torso=[
        # the eel's body, which lies on the ground
        fold('90 450  130 400  350 400  410 460  390 528  110 528', 'ember', 'spark: bottom'),
        # the furnace, its door and the bars in front of the fire
        fold(plate(100, 196, 290, 250, 56), 'iron', depth=.3),
        fold(plate(226, 330, 136, 92, 14), 'spark', 'ember: top', depth=0, outline=5),
        [line(f'{x} 334  {x} 418', width=7) for x in (260, 294, 328)]],
    pack=Extra([
        # the chimney with its flame
        fold(place('flame', 62, 24, 120, -8), 'ember'),
        flat(place('flame', 62, 44, 66, -8), 'spark'),
        fold(band('140 320  62 290  62 90', 58), 'iron', depth=.4),
        fold(plate(18, 72, 88, 38, 8), 'spark')], pivot=(130, 310)),
    tail=Extra([
        # the tail and the flame at its end
        fold('-10 400  -70 330  -30 300  -20 240  20 310  36 380', 'spark'),
        fold(band('170 490  60 494  0 450  6 370', 76, 24), 'ember')], pivot=(150, 490), on=None),
    arm=[
        fold(THIN_ARM, 'ember'),
        # the pressure gauge
        fold(ngon(146, 252, 56, 8, 22.5), 'iron'),
        gem(146, 252, 28, 'canvas', 8, 22.5),
        line('146 252  160 236', 'ember')],
    glove=[
        fist('iron', 'spark'),
        # the slots, through which the glove glows
        [flat(plate(x, 366, 14, 52, 4), 'ember+') for x in (296, 324, 352)]],
    leg=None,
    prop=prop([
        # a breath of fire
        fold('470 250  560 190  570 214  680 140  672 190  790 180  740 250  800 310  690 316  '
             '700 370  570 300  560 324', 'ember'),
        flat('480 252  600 222  690 210  660 256  710 296  590 282', 'spark'),
        flat('486 254  600 242  590 268', 'white')], pivot=(470, 250)))


def bearer(x, trousers):
    """Returns the legs of one of the nine people under the dragon's cloth."""
    return fold(f'{x} 420  {x + 30} 420  {x + 30} 508  {x + 54} 516  {x + 54} 532  {x} 532',
                trousers, 'wood: bottom', outline=5)


# A dragon of cloth, which people carry.
new_champion('kite_dragon', 'jab kick',
    head=[
        # the mane of kites
        [fold(place('kite', x, y, 120, angle), colours)
         for x, y, angle, colours in ((176, 120, -50, 'rose'), (156, 216, -85, 'spark'),
                                      (236, 50, -20, 'spark'), (190, 296, -125, 'rose'))],
        # the head and the mouth
        fold('220 110  300 66  380 80  430 140  510 166  520 226  440 244  490 290  380 324  '
             '270 320  200 270  184 190', 'leaf', depth=.6),
        open_mouth('330 240  516 224  444 256  480 286  372 300  300 284',
            tongue='340 290  390 270  452 272  480 286  372 300'),
        teeth('380 237  402 235  392 262', '470 228  492 226  484 254'),
        eyes(346, 164, 1.05, 'rose'),
        # the whiskers
        [fold(band(path, 17, 6), 'spark')
         for path in ('480 176  506 120  550 110', '300 76  320 14  376 -10')]],
    torso=[
        fold('110 220  200 186  340 196  390 280  384 450  344 426  304 456  260 428  216 458  '
             '172 428  124 454  96 340', 'leaf', 'rose: bottom'),
        # the belly
        fold('240 290  380 290  372 396  256 396', 'spark', '244 326  378 326',
             '250 362  374 362')],
    tail=Extra([
        # the people, the kites on the back, and the cloth that hangs over them
        [bearer(x, colours)
         for x, colours in ((-96, 'sky'), (-34, 'fang'), (30, 'ember'), (88, 'iron'))],
        [fold(place('kite', x, y, 84, angle), 'spark')
         for x, y, angle in ((80, 210, -16), (10, 250, -26), (-56, 240, 14), (-118, 190, -30))],
        fold('190 250  70 236  0 286  -56 270  -110 210  -130 330  -104 456  -66 434  -30 462  '
             '10 434  50 462  96 434  190 456', 'leaf', 'rose: bottom', '70 236  60 420',
             '-10 286  -20 420')], pivot=(150, 440), on=None),
    arm=[fold(ARM, 'leaf', 'rose: hoops')],
    glove=[
        # the claws, which are kites
        [fold(place('kite', 384, y, 74, 90), 'spark', outline=5) for y in (330, 374, 418)],
        fold('236 330  290 304  350 308  376 374  350 440  270 444  232 408', 'rose'),
        cuff('spark')],
    leg=[fold('170 416  222 416  222 500  262 512  264 532  168 532', 'canvas', 'wood: bottom')])
