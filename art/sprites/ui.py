"""Draws the signs of the interface. White ones lie on buttons, and coloured ones stand alone."""


def mark(name, *loops, size=104):
    """Draws a filled white sign. It has the ink outline that text on buttons has."""
    icon(f'ui/{name}', [fold(loop, 'white', depth=0, outline=8) for loop in loops], fit=size)


def stroke(name, *paths, width=15, size=104):
    """Draws a white sign of lines, with the same outline."""
    lines = [shape(path)[0] for path in paths]
    icon(f'ui/{name}',
        line(lines, 'ink', width + 14),
        line(lines, 'white', width),
        fit=size - width)


# ---------------------------------------------------------------- signs on buttons

CHEVRON = '44 20  86 64  44 108'
for name, degrees in dict(down=90, up=270).items():
    stroke(f'small_{name}', turn(CHEVRON, degrees), size=100)

# A door and an arrow that leads out of it.
stroke('exit', '66 20  22 20  22 108  66 108', '54 64  110 64', '86 38  112 64  86 90')
stroke('retry', '100 52  92 30  70 18  44 22  24 44  22 74  38 98  64 106  90 98',
    '102 20  102 52  70 52')
stroke('copy', '38 92  20 92  20 20  86 20  86 34', '42 42  108 42  108 108  42 108  42 42',
    width=12)
stroke('search', '50 16  78 28  88 54  76 80  50 90  24 80  14 54  24 28  50 16', '80 84  112 116')
mark('info', plate(50, 50, 28, 68, 5), ngon(64, 24, 17, 8, 22.5))
mark('question',
    band('34 44  40 22  62 12  86 20  94 42  82 58  64 68  64 86', 21),
    ngon(64, 112, 14, 8, 22.5))

# ---------------------------------------------------------------- phones

PHONE = [
    fold(plate(22, 0, 84, 128, 14), 'slate', depth=.2),
    fold(plate(32, 14, 64, 90, 0), 'lagoon', depth=0, outline=4)]
PHONE_BUTTON = flat(plate(54, 112, 20, 6, 3), 'ink')

icon('ui/phone', PHONE, PHONE_BUTTON)

# A phone with the hero on its screen.
icon('ui/account',
    PHONE,
    place(sprite('portraits/male'), 63, 58, 68),
    PHONE_BUTTON)

# ---------------------------------------------------------------- sound and music

LOUDSPEAKER = '10 46  34 46  66 16  66 112  34 82  10 82'
SOUND_WAVES = [*shape('82 44  92 64  82 84'), *shape('100 26  116 64  100 102')]
CROSS = [*shape('84 48  116 80'), *shape('116 48  84 80')]
icon('ui/sound_on',
    fold(LOUDSPEAKER, 'sky', depth=0, outline=8),
    line(SOUND_WAVES, 'ink', 24),
    line(SOUND_WAVES, 'white', 11),
    fit=104)
icon('ui/sound_off',
    fold(LOUDSPEAKER, 'slate', depth=0, outline=8),
    line(CROSS, 'ink', 24),
    line(CROSS, 'ember', 11),
    fit=104)

# Two notes with a common beam. The outlines lie behind the whole sign, so that no line divides it.
NOTES = [
    *shape('42 22  112 6  112 26  56 39  56 100  42 100'), *ngon(36, 100, 20, 8, 22.5),
    *shape('98 20  112 16  112 84  98 84'), *ngon(92, 84, 20, 8, 22.5)]
OUTLINES = [fold([loop], 'ink', depth=0, outline=15) for loop in NOTES]
BAR = '20 14  108 114'
for name, colours, bar in (('music_on', 'fang', []),
                           ('music_off', 'slate', [line(BAR, 'ink', 24), line(BAR, 'ember', 11)])):
    icon(f'ui/{name}', OUTLINES, flat(NOTES, colours), bar, fit=104)

# ---------------------------------------------------------------- eyes


def eye(name, iris, *more):
    """Draws the button that shows or hides a worn piece on the hero. It has no plate, so that it is as quiet as the
    name beside it."""
    picture(f'ui/{name}', 128, 88,
        fold('5 44  32 17  64 7  96 17  123 44  96 71  64 81  32 71', 'white', depth=0, outline=9),
        flat(ngon(64, 44, 26, 8, 22.5), iris),
        flat(ngon(64, 44, 13, 8, 22.5), 'ink'),
        flat(ngon(55, 35, 7, 4), 'white'),
        *more)


eye('eye_open', 'sky')
eye('eye_crossed', 'slate',
    line('28 76  100 10', 'ink', 22),
    line('28 76  100 10', 'ember', 12))

# ---------------------------------------------------------------- coloured signs

# A pencil.
icon('ui/edit',
    turn([
        fold('| 78 22  78 92', 'spark', '64 22  64 92'),
        fold('| 78 92  64 122', 'canvas'),
        flat('| 69 111  64 122', 'ink'),
        fold(plate(49, 4, 30, 20, 4), 'rose')], 40))

icon('ui/language',
    fold(ngon(64, 64, 57, 10), 'sky',
         'leaf: 20 30  60 18  70 40  50 62  36 56  30 74  6 60 / 78 52  112 46  124 76  96 110  '
         '74 92  82 74', depth=.25),
    # the meridians and the equator
    [line(path, 'sky+', 3)
     for path in ('64 14  42 42  42 86  64 114', '64 14  86 42  86 86  64 114', '14 64  114 64')])

# A letter with a seal.
icon('ui/feedback',
    fold(plate(8, 26, 112, 80, 8), 'canvas', depth=.2),
    line('14 34  64 74  114 34', 'ink', 6),
    gem(64, 76, 13, 'ember'))

# An open letter.
icon('ui/envelope',
    fold('8 50  64 6  120 50  120 118  8 118', 'rose'),
    fold('24 40  104 40  104 96  24 96', 'canvas', depth=0),
    flat(place('heart', 64, 62, 28), 'rose'),
    fold('8 50  64 94  120 50  120 118  8 118', 'rose', '8 118  64 94  120 118'))

icon('ui/chat',
    fold('12 14  90 14  102 26  102 66  90 78  50 78  26 100  28 78  12 78  2 66  2 26', 'canvas',
         depth=.2),
    [flat(ngon(x, 46, 8, 8, 22.5), 'wood') for x in (28, 52, 76)],
    fold('66 60  118 60  126 68  126 96  118 104  110 104  110 120  92 104  66 104  58 96  58 68',
         'sky', depth=.3))

# Three people.
icon('ui/community',
    [fold(f'{x - 26} 122  {x - 22} 82  {x - 10} 72  {x + 10} 72  {x + 22} 82  {x + 26} 122',
          colours)
     for x, colours in ((28, 'leaf'), (100, 'rose'))],
    [fold(ngon(x, 50, 19, 10), 'skin', outline=5) for x in (28, 100)],
    fold('32 126  38 82  52 70  76 70  90 82  96 126', 'sky'),
    fold(ngon(64, 42, 26, 10), 'skin'))

# A shield with a keyhole. A tick would say that the player has agreed already.
icon('ui/privacy', fold('shield', 'leaf', depth=.3),
    flat(ngon(64, 52, 15, 8, 22.5), 'white'), flat('58 58  70 58  77 90  51 90', 'white'))

# A sheet with a folded corner, and lines of text.
icon('ui/terms',
    fold('24 6  84 6  106 28  106 122  24 122', 'canvas', depth=.15),
    fold('84 6  106 28  84 28', 'canvas', top='deep', outline=5),
    [line(f'40 {y}  {x} {y}', 'wood', 6) for y, x in ((46, 88), (64, 88), (82, 88), (100, 68))])

# A spanner.
icon('ui/maintenance',
    turn(fold('50 52  36 38  34 18  46 4  46 24  64 34  82 24  82 4  94 18  92 38  78 52  78 110  '
              '70 124  58 124  50 110', 'sky', shine=True), 40))

# A circle of kites that get darker. The game turns it.
LOADING_COLOURS = ('canvas', 'frost', 'sky', 'sky', 'lagoon', 'lagoon', 'iron', 'iron')
icon('ui/loading',
    [turn(fold(kite(64, 18, 16), colours, outline=5), 45 * i)
     for i, colours in enumerate(LOADING_COLOURS)])

icon('ui/video',
    fold(plate(6, 20, 116, 88, 12), 'fang', depth=.2),
    fold('48 40  90 64  48 88', 'white', depth=0))

icon('ui/clock',
    fold(ngon(64, 64, 58, 10), 'spark', depth=.25),
    fold(ngon(64, 64, 42, 10), 'canvas', depth=0, outline=5),
    line('64 36  64 66  84 78', 'ink', 9))

icon('ui/fight', [
    turn(place(glove('ember'), 38, 64, 84), 30, 38, 64),
    turn(flip(place(glove('sky'), 38, 64, 84)), -30, 90, 64)])

# A crown on a ribbon with a star.
icon('ui/wins',
    fold(place('crown', 64, 34, 92), 'spark'),
    fold('8 78  30 70  98 70  120 78  104 92  120 112  96 116  32 116  8 112  24 92', 'ember'),
    flat(place('star', 64, 94, 34), 'canvas+'))

icon('ui/any_element',
    [turn(fold('64 64  42 10  86 10', colours, depth=.5, outline=5), 72 * i)
     for i, colours in enumerate(('ember', 'spark', 'lime', 'frost', 'fang'))],
    gem(64, 64, 17, 'canvas', 10))

icon('ui/gift',
    fold('16 56  112 56  106 120  22 120', 'rose'),
    fold('8 34  120 34  120 58  8 58', 'rose'),
    fold('52 34  76 34  76 120  52 120', 'spark', outline=5),
    # the bow
    pair(fold('66 32  72 8  96 2  108 16  96 32', 'spark', outline=5)))

DAYS = [(x, y) for x in (28, 54) for y in (56, 78, 98)] + [(78, 56), (78, 78)]
TODAY = (78, 78)
icon('ui/calendar',
    fold(plate(10, 18, 108, 102, 12), 'canvas', 'ember: top', depth=.15),
    [fold(plate(x, 6, 14, 26, 4), 'iron', outline=5) for x in (30, 84)],
    [flat(plate(x, y, 16, 14, 3), 'spark-' if (x, y) == TODAY else 'canvas--') for x, y in DAYS])

icon('ui/pass',
    fold('| 106 4  106 112  64 96', 'fang', depth=.2),
    fold(place('kite', 64, 50, 70), 'spark', '64 8  64 90', outline=5))

icon('ui/gull', fold(place('gull', 64, 64, 116), 'canvas'))

# ---------------------------------------------------------------- marks of news

# The red dot marks what to press. Its dark edge sets it off from light things.
icon('ui/red_dot',
    flat(ngon(64, 64, 63, 8, 22.5), 'ink'),
    flat(ngon(64, 64, 56, 8, 22.5), 'white'),
    fold(ngon(64, 64, 47, 8, 22.5), 'ember', depth=.2, outline=0),
    # an exclamation mark
    flat('53 30  75 30  71 72  57 72', 'white'),
    flat(ngon(64, 88, 11, 8, 22.5), 'white'))

# The blue dot marks something new, or a tab that leads to a red dot. It has no sign.
icon('ui/way_dot',
    flat(ngon(64, 64, 63, 8, 22.5), 'ink'),
    flat(ngon(64, 64, 48, 8, 22.5), 'frost'),
    # its lit upper edge
    flat('46 20  82 20  94 34  34 34', 'frost+'))
