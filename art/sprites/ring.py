# The battle screen. The ribbon is white: the game colours it.
picture('ui/battle_ribbon', 820, 190,
        pair(fold('6 58  150 58  150 182  6 182  48 120', soft('white', .3, '--'), depth=.2), 410),
        fold(plate(92, 8, 636, 142, 20), 'white', depth=.22), line(plate(118, 30, 584, 94, 12)[0], 'slate+', 4, closed=True), pen=8)
icon('effects/flash', flat(star(64, 64, 62, 16, 4), 'white'), flat(star(64, 64, 42, 14, 4, 45), 'spark+'), flat(ngon(64, 64, 18, 8), 'white'))

# ---------------------------------------------------------------- the board and what stands around it
# The board hangs in a timber frame with brass corners. Their middle stretches, so they have the light painted on.
SIDES = (('37 3  139 3  124 18  52 18', '#F4BE7C', '52 18  124 18  130 34  46 34', 'wood'),
         ('139 3  173 37  158 52  124 18 / 173 37  173 139  158 124  158 52', '#B0682F', '158 52  158 124  142 130  142 46', 'wood-'),
         ('37 173  139 173  124 158  52 158 / 173 139  139 173  124 158  158 124', 'wood--', '52 158  124 158  130 142  46 142', '#9C5A2C'),
         ('3 37  37 3  52 18  18 52 / 3 139  37 173  52 158  18 124 / 3 37  3 139  18 124  18 52', '#DD9552', '18 52  18 124  34 130  34 46', '#B0682F'))
BRACKET = '3 70  3 37  37 3  70 3  62 35  46 35  35 46  35 62'


def bracket(degrees, upper, lower):
    return turn([flat(BRACKET, lower), flat('3 70  3 37  37 3  70 3  66 18  44 18  18 44  18 66', upper), line(BRACKET, 'ink', 5, closed=True),
                 flat(kite(29, 29, 9), 'ink'), flat(kite(29, 28, 5), 'canvas+')], degrees, 88, 88)


picture('frames/board_frame', 176, 176, flat(plate(3, 3, 170, 170, 34), 'wood-'),
        [[flat(outer, light), flat(inner, shade)] for outer, light, inner, shade in SIDES],
        flat(plate(32, 32, 112, 112, 24), 'ink'), line(plate(3, 3, 170, 170, 34)[0], 'ink', 6, closed=True),
        bracket(0, 'spark+', 'spark'), bracket(90, 'spark', 'spark-'), bracket(180, 'spark-', 'spark--'), bracket(270, 'spark', 'spark-'), pen=6)
picture('frames/board_well', 96, 96, flat(plate(0, 0, 96, 96, 22), '#0F2A42'))
# Sunk into the board, and flat, so that only the figures shine. The two shades are so close that they help to count.
for name, ground, foot in (('a', '#285272', '#3C7096'), ('b', '#234A69', '#35668A')):
    picture(f'frames/board_cell_{name}', 128, 128, flat(plate(3, 3, 122, 122, 18), foot), flat(plate(3, 3, 122, 117, 18), ground))

# The ring's cloth: white, for the battle's place gives it its colour. It is stretched downwards.
FOLDS = ('#FFFFFF', '#E2E2E2', '#C4C4C4', '#DADADA', '#F4F4F4', '#CFCFCF', '#B4B4B4', '#E6E6E6')
WIDTHS = (34, 46, 30, 40)
folds, x = [], 0
for i in range(60):
    width = WIDTHS[i * 7 % 4]
    folds.append(flat(plate(x, 0, width + 1, 16), FOLDS[i % 8]))
    x += width
    if x >= 1440:
        break
picture('frames/ring_cloth', 1440, 16, folds)
picture('frames/ring_post', 48, 16, flat(plate(0, 0, 48, 16), 'ink'), flat(plate(5, 0, 38, 16), 'wood-'), flat(plate(5, 0, 14, 16), 'wood+'), flat(plate(19, 0, 13, 16), 'wood'))
icon('ui/lashing', [line(f'-4 {y}  132 {y + 8}', 'ink', 40) for y in (36, 82)], [line(f'-4 {y}  132 {y + 8}', code, 26) for y, code in ((36, 'canvas-'), (82, 'ember'))],
     [line(f'-4 {y - 6}  132 {y + 2}', code, 9) for y, code in ((36, 'canvas+'), (82, 'ember+'))],
     [line(f'{x} {y + 16}  {x + 16} {y - 8}', code, 5) for x in range(2, 128, 26) for y, code in ((36, 'canvas--'), (82, 'ember--'))], fit=0)
