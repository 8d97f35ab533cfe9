# Frames that stretch (their insets stand in nine_slice.json) and the small controls.
SUNKEN = ('#C2955C', '#F0D5A6', '#F0D5A6', '#FFF9EA')           # lit from below: dark upper edge, light ground


def frame(name, colours, cut=14, size=64, top='base', depth=.32, outline=5):
    picture(f'frames/{name}', size, size, fold(plate(2.5, 2.5, size - 5, size - 5, cut), colours, top=top,
        depth=depth, outline=outline))


frame('input', SUNKEN, top='deep', depth=.2)
frame('bubble', 'canvas', cut=16, depth=.25)
for name in ('spark', 'leaf', 'iron', 'slate', 'wood', 'white'):
    side, body = existing('frames/card_sky')
    write(f'frames/card_{name}', redyed(body, 'sky', name), side)
for name, old, white in (('progress_fill', 'leaf', 'progress_fill_change'), ('badge_gold', 'spark', 'badge_white')):
    side, body = existing(f'frames/{name}')
    write(f'frames/{white}', redyed(body, old, 'white'), side)
picture('frames/picture', 96, 96, line([plate(4, 4, 88, 88, 20)[0]], 'ink', 8, True))      # around a view
# The field of frames/panel_header, which a template can dye.
picture('frames/header_field', 192, 112, flat('38 15  154 15  176 37  176 70  154 92  38 92  16 70  16 37', '#B9B9B9'),
    flat('38 15  154 15  176 37  176 50  16 50  16 37', '#F0F0F0'), flat('38 15  154 15  158 19  34 19', 'white'))
picture('frames/bubble_arrow', 64, 40, fold('4 -10  60 -10  32 36', 'canvas', depth=.25, outline=5),
    flat('8 -12  56 -12  54 -2  10 -2', 'canvas'))

for name, colours, x in (('on', 'leaf', 92), ('off', 'iron', 36)):
    picture(f'ui/toggle_{name}', 128, 72, fold(plate(4, 6, 120, 60, 20), colours, depth=.3),
        fold(ngon(x, 35, 31, 8, 22.5), 'canvas', depth=.35))
icon('ui/knob', fold(ngon(64, 64, 58, 8, 22.5), 'canvas', depth=.4), fold(kite(64, 64, 26), 'spark', outline=5))
for name, inside in dict(off=[], on=[line('30 64  56 92  104 28', 'ink', 30),
        line('30 64  56 92  104 28', 'leaf', 17)]).items():
    icon(f'ui/checkbox_{name}', fold(plate(8, 8, 112, 112, 20), SUNKEN, top='deep', depth=.18), inside, fit=0)

# Slots: a rim of folded cloth around a field. A light behind the thing tells how much it is worth.
RIM, FIELD = plate(5, 5, 118, 118, 22)[0], plate(14, 14, 100, 97, 17)[0]
FACETS = [[[RIM[i], RIM[(i + 1) % 8], FIELD[(i + 1) % 8], FIELD[i]]] for i in range(8)]     # clockwise from the top
LIGHT_X, LIGHT_Y = 64, 62


def disc(radius):
    return ngon(LIGHT_X, LIGHT_Y, radius, 8, 22.5)


def ray(degrees, width=11):
    """From the middle to the edge of the field."""
    def end(turn):
        way = polar(0, 0, 1, turn)
        x, y = abs(way.real), abs(way.imag)
        return complex(LIGHT_X, LIGHT_Y) + way / max(x / 50, y / 48, (x + y) / 81)
    return [complex(LIGHT_X, LIGHT_Y), end(degrees - width), end(degrees + width)]


LIGHTS = dict(
    none=lambda dye: [],
    disc=lambda dye: [flat(disc(44), dye, .42)],
    discs=lambda dye: [flat(disc(48), dye, .3), flat(disc(35), dye, .38)],
    rays=lambda dye: [flat([ray(45 * i) for i in range(8)], dye, .55), flat(disc(30), dye, .7)])


def field(top, bottom):
    return ('<linearGradient id="f" x1="0%" y1="0%" x2="0%" y2="100%">'
            f'<stop offset="0" stop-color="{top}"/><stop offset="1" stop-color="{bottom}"/></linearGradient>\n'
            + drawing(flat([FIELD], '#000000'), 6).replace('#000000', 'url(#f)') + '\n')


def slot(name, colours, light, rim=None, ground=None):
    bright, base, shade, deep = ramp(colours)
    low = mix(shade, deep, .3)
    rim = rim or (bright, mix(bright, base, .4), shade, low, low, low, base, bright)
    write(f'slots/{name}', drawing([flat([RIM], shade), [flat(side, dye) for side, dye in zip(FACETS, rim)]], 6) + '\n'
          + field(*(ground or (mix(shade, deep, .35), mix(base, shade, .55))))
          + drawing([LIGHTS[light](bright), line([RIM], 'ink', 6, True)], 6), (0, 0, 128, 128))


slot('slot_common', 'slate', 'none', ground=('#475B66', '#7F959A'))
slot('slot_rare', 'sky', 'disc', ground=('#3F9AD2', '#5AAFE0'))
slot('slot_epic', 'fang', 'discs')
slot('slot_legendary', 'spark', 'rays')
slot('slot_aurora', 'fang', 'rays', ground=('#3B1B66', '#D63C8C'),
     rim=('#C6FFE6', '#86DDFF', '#C86DEB', '#FF4775', '#C9204F', '#FF5A36', '#FFD22E', '#D6F76C'))
slot('slot_white', 'white', 'none')
# Only the rim: a gadget's charge fills the field below it.
bright, base, shade, deep = ramp('sky')
write('slots/slot_rim', drawing([flat(side, dye) for side, dye in zip(FACETS, (bright, base, shade, deep, deep, deep, shade, base))]
      + [line([FIELD], 'ink', 4, True), line([RIM], 'ink', 6, True)], 6), (0, 0, 128, 128))
picture('slots/charge', 32, 32, flat('0 0  32 0  32 32  0 32', '#C4C4C4'), flat('0 0  32 0  32 6  0 6', 'white'))

# The same in white layers, which the game colours: the rim, the field, and the light on both.
write('slots/tint_edge', drawing(flat([RIM], 'white'), 6), (0, 0, 128, 128))
write('slots/tint_field', drawing([flat(FACETS[i], '#DCDFE2') for i in (3, 4, 5)], 6) + '\n' + field('#E0E6EC', '#FFFFFF'),
      (0, 0, 128, 128))
picture('slots/tint_light', 128, 128, [flat(FACETS[i], 'white', share) for i, share in ((7, .5), (0, .5), (1, .35))],
        flat(disc(44), 'white', .2), line([RIM], 'ink', 6, True))

# Lies on what has been collected.
icon('ui/seal', fold(star(64, 64, 60, 49, 12, 15), 'leaf', depth=.25), line('38 66  57 86  92 44', 'leaf--', 27),
     line('38 66  57 86  92 44', 'white', 15), fit=120)
picture('frames/slot_count', 64, 64, fold(plate(2.5, 2.5, 59, 59, 16), ('#7FB0BE', '#35606F', '#10222D', '#1D3D4C'),
        top='shade', depth=.16, outline=5))
