# Frames that stretch (their insets stand in nine_slice.json) and the small controls.
SUNKEN = ('#C2955C', '#F0D5A6', '#F0D5A6', '#FFF9EA')           # lit from below: dark upper edge, light ground
SUNKEN_DARK = ('#081C25', '#123642', '#1E5361', '#0E2A35')


def frame(name, colours, cut=14, size=64, top='base', depth=.32, outline=5):
    picture(f'frames/{name}', size, size, fold(plate(2.5, 2.5, size - 5, size - 5, cut), colours, top=top,
        depth=depth, outline=outline))


frame('input', SUNKEN, top='deep', depth=.2)
frame('input_dark', SUNKEN_DARK, top='deep', depth=.2)
frame('bubble', 'canvas', cut=16, depth=.25)
frame('subtab', 'lagoon', cut=12, depth=.25)
frame('subtab_active', 'sky', cut=12, depth=.25)
for name in ('spark', 'leaf', 'rose', 'iron', 'slate', 'wood', 'white'):
    side, body = existing('frames/card_sky')
    write(f'frames/card_{name}', redyed(body, 'sky', name), side)
side, body = existing('slots/slot_rare')
write('slots/slot_white', redyed(body, 'sky', 'white'), side)
for name, old, white in (('progress_fill', 'leaf', 'progress_fill_change'), ('badge_gold', 'spark', 'badge_white')):
    side, body = existing(f'frames/{name}')
    write(f'frames/{white}', redyed(body, old, 'white'), side)
frame('scroll_handle', 'canvas', cut=10, size=32, depth=.3, outline=4)
picture('frames/scroll_bar', 32, 32, fold(plate(6, 2, 20, 28, 7), SUNKEN_DARK, top='deep', depth=.3, outline=3))
picture('frames/bubble_arrow', 64, 40, fold('4 -10  60 -10  32 36', 'canvas', depth=.25, outline=5),
    flat('8 -12  56 -12  54 -2  10 -2', 'canvas'))

for name, colours, x in (('on', 'leaf', 92), ('off', 'iron', 36)):
    picture(f'ui/toggle_{name}', 128, 72, fold(plate(4, 6, 120, 60, 20), colours, depth=.3),
        fold(ngon(x, 35, 31, 8, 22.5), 'canvas', depth=.35))
icon('ui/knob', fold(ngon(64, 64, 58, 8, 22.5), 'canvas', depth=.4), fold(kite(64, 64, 26), 'spark', outline=5))
for name, inside in dict(off=[], on=[line('30 64  56 92  104 28', 'ink', 30),
        line('30 64  56 92  104 28', 'leaf', 17)]).items():
    icon(f'ui/checkbox_{name}', fold(plate(8, 8, 112, 112, 20), SUNKEN, top='deep', depth=.18), inside, fit=0)
