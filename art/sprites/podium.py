# The podium of the leaderboards.
from dusk import *
from scenery import far

scenery('ranks', 1040, sky(960, ((0, '124772'), (30, '1D6CA9'), (58, '6FB4C4'), (80, 'FFD79B'), (100, 'FFAF7C'))),
        [flat([[540 + 560j, polar(540, 560, 900, a - 5), polar(540, 560, 900, a + 5)]], '#FFF3C9', .1) for a in range(0, 360, 24)],
        sun(540, 520, 160), hazy([cloud(120, 470, 300, 'white'), cloud(980, 430, 280, 'white')], '#84C4D5', .5),
        hazy(land('0 760  90 690  220 800  360 760  540 860  720 770  860 810  990 700  1080 770', 'skin', 1100), '#C99584', .5),
        hazy([land('-40 700  20 620  90 780  170 860  300 960', 'lagoon', 1100),
              land('780 960  920 860  990 790  1056 640  1120 700', 'lagoon', 1100)], '#7FB9A6', .4),
        bunting(-20 + 196j, 285 + 168j, 56, 6, ('spark', 'rose', 'canvas', 'mint'), 44),
        bunting(795 + 168j, 1100 + 196j, 56, 6, ('canvas', 'rose', 'spark', 'mint'), 44),
        flying_kite(318, 350, 26, 'ember', -16), flying_kite(770, 340, 24, 'spark', 14),
        [flat(turn(plate(x, y, 16, 9), x * 7, x, y), name) for x, y, name in (
            (360, 430, 'spark'), (395, 290, 'mint'), (700, 290, 'rose+'), (745, 450, 'ember'), (240, 400, 'canvas'),
            (850, 400, 'fang'), (372, 560, 'rose'), (720, 590, 'sky'), (46, 560, 'spark'), (1030, 540, 'mint'))],
        flat(plate(0, 790, 1080, 250), 'lagoon'), flat(plate(0, 790, 1080, 14), 'lagoon+'))


def pedestal(name, colours, width, height):
    """The fighter stands 30 below its upper edge; name, clan and score go on the cloth."""
    l, r, b, middle = 4, width - 4, height + 10, width / 2
    picture(f'ui/podium_{name}', width, height,
            fold(plate(l + 8, 60, width - 24, b - 60), colours, 'shade: 0 0  999 0  999 999  0 999',
                 f'base: 0 0  {middle} 0  {middle} 999  0 999', 'deep: 0 0  999 0  999 92  0 92', depth=0),
            fold(f'{l + 32} 70  {r - 32} 70  {r - 32} {height - 42}  {middle} {height - 16}  {l + 32} {height - 42}', 'canvas',
                 f'shade: 0 0  999 0  999 92  0 92 / {r - 44} 92  999 92  999 999  {r - 44} 999', depth=0, outline=5),
            fold(f'{l + 34} 4  {r - 34} 4  {r} 46  {r} 78  {l} 78  {l} 46', colours, 'light: 0 0  999 0  999 46  0 46',
                 f'shade: {r - 30} 46  999 46  999 99  {r - 30} 99', depth=0))


pedestal('first', 'spark', 372, 364)
pedestal('second', 'slate', 340, 316)
pedestal('third', 'wood', 340, 292)
pedestal('other', 'sky', 340, 292)

# A silhouette in one colour, for dialogs about a player or rival without a face.
picture('ui/nobody', 512, 560, far('#2F6E90', 1, sprite('fighters/diver')))


def shadow(part):
    """The same figure in blue, as if it stood in the dark. Its outlines stay."""
    def dark(code):
        return code[0] if code[0] == INK else mix(code[0], '#2F6E90', .82)
    return Part(lambda shapes, pen: re.sub('#[0-9A-F]{6}', dark, drawing(part, pen)), [plate(0, 0, 1, 1)])


# Stands on a step that nobody has reached yet.
picture('ui/podium_nobody', 512, 560, shadow(sprite('fighters/diver')))

# The sails of the three best clans.
for place_, cloth in (('first', ('#FFE27A', '#FFC62B', '#F5AE1C', '#E8960F')), ('second', ('#DCE8EE', '#B9CCD9', '#9FB6C6', '#7F99AB')),
                      ('third', ('#F2AE78', '#DF8C4E', '#CB763B', '#B5622B'))):
    picture(f'ui/podium_sail_{place_}', 336, 470,
            fold(plate(157, 4, 22, 464), 'wood', 'shade: right', depth=0, outline=5),
            fold('22 40  314 40  328 196  320 446  168 430  16 446  8 196', cloth, 'deep: 0 384  168 368  336 384  336 470  0 470',
                 'shade: 258 0  336 0  336 470  266 470  284 196', depth=0, outline=6),
            fold(plate(6, 20, 324, 24, 7), 'wood', outline=5))
