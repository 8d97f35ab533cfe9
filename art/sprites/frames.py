"""Draws frames that the game stretches, small controls, and the slots in which things lie.

nine_slice.json says how wide the border of each frame is, which isn't stretched. Run this after
buttons.py, because the cards are copies of frames/card_sky.
"""

# ---------------------------------------------------------------- frames

# For what is sunk into a panel: a dark upper edge, and a light ground.
SUNKEN = ('#C2955C', '#F0D5A6', '#F0D5A6', '#FFF9EA')


def frame(name, colours, cut=14, size=64, top='base', depth=.32, outline=5):
    picture(f'frames/{name}', size, size,
        fold(plate(2.5, 2.5, size - 5, size - 5, cut), colours, top=top, depth=depth,
             outline=outline))


def copy_in(colours, source, source_colours, target):
    """Writes an existing frame again, in another ramp."""
    side, body = existing(f'frames/{source}')
    write(f'frames/{target}', redyed(body, source_colours, colours), side)


frame('input', SUNKEN, top='deep', depth=.2)
frame('bubble', 'canvas', cut=16, depth=.25)

for name in ('spark', 'leaf', 'iron', 'slate', 'wood', 'white'):
    copy_in(name, 'card_sky', 'sky', f'card_{name}')
copy_in('white', 'progress_fill', 'leaf', 'progress_fill_change')
copy_in('white', 'badge_gold', 'spark', 'badge_white')

# The frame around a view.
picture('frames/picture', 96, 96, line([plate(4, 4, 88, 88, 20)[0]], 'ink', 8, closed=True))

# Lies over several empty slots on a cream panel, and says in words what is missing.
place = plate(2, 2, 60, 60, 14)[0]
picture('frames/place', 64, 64, flat(place, '#F8E7C6'), line([place], '#DABD92', 3, closed=True))

# The field of frames/panel_header in grey, so that a template can colour it.
picture('frames/header_field', 192, 112,
    flat('38 15  154 15  176 37  176 70  154 92  38 92  16 70  16 37', '#B9B9B9'),
    flat('38 15  154 15  176 37  176 50  16 50  16 37', '#F0F0F0'),
    flat('38 15  154 15  158 19  34 19', 'white'))

# The arrow of a speech bubble. Its second part hides the outline between the arrow and the bubble.
picture('frames/bubble_arrow', 64, 40,
    fold('4 -10  60 -10  32 36', 'canvas', depth=.25, outline=5),
    flat('8 -12  56 -12  54 -2  10 -2', 'canvas'))

picture('frames/slot_count', 64, 64,
    fold(plate(2.5, 2.5, 59, 59, 16), ('#7FB0BE', '#35606F', '#10222D', '#1D3D4C'), top='shade',
         depth=.16, outline=5))

# ---------------------------------------------------------------- controls

for name, colours, knob_x in (('on', 'leaf', 92), ('off', 'iron', 36)):
    picture(f'ui/toggle_{name}', 128, 72,
        fold(plate(4, 6, 120, 60, 20), colours, depth=.3),
        fold(ngon(knob_x, 35, 31, 8, 22.5), 'canvas', depth=.35))
icon('ui/knob',
    fold(ngon(64, 64, 58, 8, 22.5), 'canvas', depth=.4),
    fold(kite(64, 64, 26), 'spark', outline=5))

TICK = '30 64  56 92  104 28'
for name, inside in (('off', []), ('on', [line(TICK, 'ink', 30), line(TICK, 'leaf', 17)])):
    icon(f'ui/checkbox_{name}',
        fold(plate(8, 8, 112, 112, 20), SUNKEN, top='deep', depth=.18),
        inside,
        fit=0)

# Lies on what has been collected.
SEAL_TICK = '38 66  57 86  92 44'
icon('ui/seal',
    fold(star(64, 64, 60, 49, 12, 15), 'leaf', depth=.25),
    line(SEAL_TICK, 'leaf--', 27),
    line(SEAL_TICK, 'white', 15),
    fit=120)

# ---------------------------------------------------------------- slots

# A slot is a rim of folded cloth around a field. A light behind the thing in it tells how much the
# thing is worth.
RIM = plate(5, 5, 118, 118, 22)[0]
FIELD = plate(14, 14, 100, 97, 17)[0]
LIGHT = complex(64, 62)         # the middle of the light


RIM_SIDES = rim_sides(RIM, FIELD)


def rim_in(tones):
    """Returns the rim with a colour for each of its sides."""
    return [flat(side, tone) for side, tone in zip(RIM_SIDES, tones)]


def field(top, bottom):
    """Returns the field as SVG text, in a gradient between two colours."""
    gradient = ('<linearGradient id="f" x1="0%" y1="0%" x2="0%" y2="100%">'
                f'<stop offset="0" stop-color="{top}"/><stop offset="1" stop-color="{bottom}"/>'
                '</linearGradient>')
    shape_of_field = drawing(flat([FIELD], '#000000'), 6).replace('#000000', 'url(#f)')
    return f'{gradient}\n{shape_of_field}\n'


def disc(radius):
    return ngon(LIGHT.real, LIGHT.imag, radius, 8, 22.5)


def edge_of_field(degrees):
    """Returns the point of the field's edge that lies in this direction from the light."""
    way = polar(0, 0, 1, degrees)
    x, y = abs(way.real), abs(way.imag)

    # The edge is 50 away at the sides, and 48 above and below. At a cut corner, x + y is 81.
    return LIGHT + way / max(x / 50, y / 48, (x + y) / 81)


def ray(degrees, width=11):
    return [LIGHT, edge_of_field(degrees - width), edge_of_field(degrees + width)]


def light_behind(kind, tone):
    """Returns the light of a slot: 'none', 'disc', 'discs' or 'rays'."""
    if kind == 'disc':
        return [flat(disc(44), tone, .42)]
    if kind == 'discs':
        return [flat(disc(48), tone, .3), flat(disc(35), tone, .38)]
    if kind == 'rays':
        return [flat([ray(45 * i) for i in range(8)], tone, .55), flat(disc(30), tone, .7)]
    return []


def slot(name, colours, light, rim=None, ground=None):
    """Draws a slot in a ramp.

    light    the kind of the light behind the thing
    rim      the colours of the rim's sides, if they aren't those of the ramp
    ground   the upper and the lower colour of the field, if they aren't those of the ramp
    """
    bright, base, shade, deep = ramp(colours)
    low = mix(shade, deep, .3)
    if not rim:
        rim = (bright, mix(bright, base, .4), shade, low, low, low, base, bright)
    if not ground:
        ground = (mix(shade, deep, .35), mix(base, shade, .55))

    write(f'slots/{name}',
        drawing([flat([RIM], shade), rim_in(rim)], 6) + '\n'
        + field(*ground)
        + drawing([light_behind(light, bright), line([RIM], 'ink', 6, closed=True)], 6),
        (0, 0, 128, 128))


slot('slot_common', 'slate', 'none', ground=('#475B66', '#7F959A'))
slot('slot_rare', 'sky', 'disc', ground=('#3F9AD2', '#5AAFE0'))
slot('slot_epic', 'fang', 'discs')
slot('slot_legendary', 'spark', 'rays')
slot('slot_aurora', 'fang', 'rays',
    ground=('#3B1B66', '#D63C8C'),
    rim=('#C6FFE6', '#86DDFF', '#C86DEB', '#FF4775', '#C9204F', '#FF5A36', '#FFD22E', '#D6F76C'))
slot('slot_white', 'white', 'none')

# A slot in three white layers, which the game colours: the rim, the field, and the light on both.
picture('slots/tint_edge', 128, 128, flat([RIM], 'white'))
write('slots/tint_field',
    drawing([flat(RIM_SIDES[i], '#DCDFE2') for i in (3, 4, 5)], 6) + '\n'
    + field('#E0E6EC', '#FFFFFF'),
    (0, 0, 128, 128))
picture('slots/tint_light', 128, 128,
    [flat(RIM_SIDES[i], 'white', opacity) for i, opacity in ((7, .5), (0, .5), (1, .35))],
    flat(disc(44), 'white', .2),
    line([RIM], 'ink', 6, closed=True))

# A hollow in the felt of a drawer. Its upper edge lies in the shade, and its lower edge is lit.
picture('slots/hollow', 128, 128,
    flat(plate(10, 10, 108, 106, 18), '#08252E', .1),
    flat('10 28  28 10  100 10  118 28  118 34  100 16  28 16  10 34', '#08252E', .12),
    flat('10 98  28 116  100 116  118 98  118 102  100 120  28 120  10 102', 'white', .05))

# A place for something that is missing: a quiet outline, which the game colours.
picture('slots/place', 128, 128,
    line([plate(7, 7, 114, 114, 21)[0]], 'white', 5, closed=True))
