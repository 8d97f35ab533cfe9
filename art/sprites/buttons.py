"""Draws buttons, panels, cards and dialogs, which the game stretches to any size.

Most are slabs: thick plates with a lit face, a lip below it, and a hard shadow on the ground. The
shadow is a part of the picture, so the face lies a little above the middle. nine_slice.json says
how wide the border of each picture is, which isn't stretched.
"""


def octagon(left, top, right, bottom, cut, lowest=0):
    """Returns the corners of a plate, clockwise from the left end of its upper edge.

    Its lower corners are cut less if the cut would begin above `lowest`, because a stretched frame
    would bend it there.
    """
    corners = plate(left, top, right - left, bottom - top, cut)[0]
    lower_cut = min(cut, bottom - lowest)
    return [
        *corners[:3],
        complex(right, bottom - lower_cut), complex(right - lower_cut, bottom),
        complex(left + lower_cut, bottom), complex(left, bottom - lower_cut),
        corners[7]]


def rim(outer, inner, *colours):
    """Returns the eight facets between two octagons. The colours go clockwise from the top."""
    return [path(side, fill=colour(tone)) for side, tone in zip(rim_sides(outer, inner), colours)]


def fade(name, top, bottom, end='100%'):
    """Returns a gradient, which ends at a height. A path uses it as fill='url(#name)'."""
    return (f'<linearGradient id="{name}" x1="0%" y1="0%" x2="0%" y2="{end}">'
            f'<stop offset="0" stop-color="{colour(top)}"/>'
            f'<stop offset="1" stop-color="{colour(bottom)}"/></linearGradient>')


# ---------------------------------------------------------------- slabs


def slab(name, width, height, cut, border, face, light, side, lip, lip_light, thick=13, drop=7,
         edge=(6, 5), seam=None, gloss=None, glint=39, outline=6, mark=()):
    """Draws a thick plate with its shadow. A name without a folder lies in `frames`.

    cut      how much of the corners is cut off
    border   its border in nine_slice.json
    face     the upper and the lower colour of its face
    light    the colour of the face's upper edge; `side` is that of its side edges
    lip      the colour of the lip below the face; `lip_light` is that of its lit edge
    thick    the height of the lip
    drop     the height of the shadow
    edge     the width of the face's edges: above, and at the sides
    seam     the colour of a line inside the edge, if there is one
    gloss    the colour that makes the upper half of the face lighter, if there is one
    glint    where the white glint in the upper left corner ends
    mark     parts that lie on the face
    """
    half = outline / 2
    edge_above, edge_beside = edge
    right = width - half
    bottom = height - half - drop
    face_bottom = bottom - thick
    lowest = height - border

    shadow = octagon(0, drop, width, height, cut + 1)
    body = octagon(half, half, right, bottom, cut)
    top = octagon(half, half, right, face_bottom, cut, lowest)
    inner = octagon(half + edge_beside, half + edge_above, right - edge_beside, face_bottom - 4,
                    cut - edge_beside * .5, lowest)

    parts = [
        fade('f', *face),
        path([shadow], fill=SHADOW, opacity=.45),
        path([body], fill=colour(lip)),
        # the lip's left corner
        path([[body[5], body[6], top[6], top[5]]], fill=mix(lip, lip_light, .5)),
        path([top], fill=colour(lip_light)),
        *rim(top, inner, light, mix(light, side, .4), side, lip_light, lip_light,
             mix(lip_light, light, .3), mix(light, side, .5), light),
        path([inner], fill='url(#f)')]
    if gloss:
        parts += shine(inner, (half + face_bottom) / 2, half + edge_above + 4, cut, gloss, glint)
    if seam:
        gap = 5
        line_inside = octagon(half + edge_beside + gap, half + edge_above + gap,
                              right - edge_beside - gap, face_bottom - 4 - gap,
                              cut - gap * .4, lowest)
        parts.append(path([line_inside], fill='none', stroke=colour(seam), stroke_width=3,
                          stroke_linejoin='miter'))
    parts.append(path([body], fill='none', stroke=INK, stroke_width=outline,
                      stroke_linejoin='round'))
    parts.append(drawing(mark, 6))

    file = name if '/' in name else f'frames/{name}'
    write(file, '\n'.join(parts).strip(), (0, 0, width, height))


def shine(face, middle, edge, cut, gloss, glint_end):
    """Returns the lighter upper half of a face, and a white glint in its upper left corner.

    The half ends at the height `middle`, and the glint begins at `edge`, counted from above and
    from the left. Its lower edge is level, because a slanting one becomes jagged on wide buttons.
    """
    left, right = face[7].real, face[2].real
    upper_half = [face[0], face[1], face[2], complex(right, middle), complex(left, middle), face[7]]
    glint = [complex(cut + 2, edge), complex(glint_end, edge), complex(glint_end - 4, edge + 6),
             complex(cut + 4, edge + 6), complex(edge + 6, cut + 6), complex(edge, cut + 6)]
    return [path([upper_half], fill=colour(gloss), opacity=.5),
            path([glint], fill='#FFFFFF', opacity=.85)]


# Name, upper and lower colour of the face, light, side, lip, lip_light, gloss.
BUTTONS = (
    ('primary', '#FFD83A', '#FFC21F', '#FFF9CF', '#FFDF5D', '#C9690A', '#F09A1A', '#FFF3A3'),
    ('positive', '#55CF5C', '#3DB653', '#CFFBB4', '#6FDB6C', '#13703A', '#2A9E4C', '#A4EE86'),
    ('secondary', '#3CA3E2', '#2A8BCB', '#BDEBFF', '#57B3E4', '#124F84', '#1F72B0', '#84D3F5'),
    ('danger', '#FF6238', '#EE442C', '#FFC79A', '#FF8350', '#8A1622', '#C22C26', '#FF9E57'),
    ('disabled', '#A3B1B4', '#92A2A6', '#DDE5E5', '#B4C0C2', '#4D6068', '#6F8288', '#C3CECF'))
for name, face_top, face_bottom, light, side, lip, lip_light, gloss in BUTTONS:
    slab(f'button_{name}', 128, 128, 23, 48, (face_top, face_bottom), light, side, lip, lip_light,
         thick=15, gloss=gloss)

# A quiet button: tabs, and ways to other pages beside the scene.
slab('subtab', 80, 80, 15, 30, ('#2F74A9', '#245F91'), '#93D0F2', '#3F88BC', '#0E2C4A', '#1A4A74',
     thick=8, drop=5, edge=(4, 4), gloss='#67AEDD', glint=28, outline=5)

CROSS = ('46 38  82 74', '82 38  46 74')
slab('ui/close', 128, 128, 36, 48,
     ('#FF6238', '#EE442C'), '#FFC79A', '#FF8350', '#8A1622', '#C22C26',
     gloss='ember+', outline=8,
     mark=[[line(bar, '#7A1119', 27) for bar in CROSS], [line(bar, 'white', 15) for bar in CROSS]])

slab('panel', 160, 160, 34, 56,
     ('#FFF8E8', '#F9E4BC'), '#FFFFFF', '#FFF6E2', '#B57C3E', '#E3B878',
     thick=14, drop=8)
slab('panel_low', 128, 112, 26, 42,
     ('#FFF8E8', '#FBE9C6'), '#FFFFFF', '#FFF6E2', '#B57C3E', '#E3B878',
     thick=9, drop=6)

# frames.py makes the other cards from the one in `sky`.
for name in ('sky', 'fang', 'mint', 'ember'):
    light, base, shade, deep = ramp(name)
    face = (mix(base, light, .12), mix(base, shade, .9))
    slab(f'card_{name}', 160, 160, 32, 50, face, light, base, deep, mix(shade, deep, .45),
         drop=8, seam=mix(base, light, .35))


# ---------------------------------------------------------------- dialogs

DIALOG_CUT = 40


def dialog(name, sheet, edge, wood='sky'):
    """Draws a panel in a painted frame, with brass on its corners.

    sheet   the upper and the lower colour of the panel
    edge    the colour of its edge
    wood    the ramp of the frame
    """
    light, base, shade, deep = ramp(wood)
    size = 208
    drop = 12
    bottom = 205 - drop

    # From the outside in: the frame, the groove around the panel, the panel with its edge.
    body = octagon(3, 3, 205, bottom, DIALOG_CUT)
    groove = octagon(16, 16, 192, 176, 33)
    panel_edge = octagon(20, 19, 188, 172, 31)
    panel = octagon(22, 23, 186, 170, 30)

    parts = [
        fade('f', *sheet),
        path([octagon(0, drop, size, size, DIALOG_CUT + 1)], fill=SHADOW, opacity=.55),
        *rim(body, groove, mix(light, '#FFFFFF', .25), mix(light, base, .3), base,
             mix(shade, deep, .5), deep, shade, mix(light, base, .7), mix(light, '#FFFFFF', .45)),
        path([groove], fill=INK),
        path([panel_edge], fill=edge),
        path([panel], fill='url(#f)')]
    for x, across in ((3, 1), (205, -1)):
        parts += fitting(x, 3, across, 1, 'spark', 'spark+')
        parts += fitting(x, bottom, across, -1, 'spark-', 'spark')
    parts.append(path([body], fill='none', stroke=INK, stroke_width=6, stroke_linejoin='round'))
    write(f'frames/{name}', '\n'.join(parts), (0, 0, size, size))


def fitting(x, y, across, down, brass, light):
    """Returns the brass on the corner x, y of a dialog.

    `across` and `down` say where the dialog lies, seen from this corner: 1 is to the right or
    below, and -1 is to the left or above.
    """
    def placed(*offsets):
        return [[complex(x + across * aside, y + down * below) for aside, below in offsets]]

    cut = DIALOG_CUT
    plate_of_brass = placed((0, 54), (0, cut), (cut, 0), (54, 0), (54, 15), (46, 20), (20, 46),
                            (15, 54))
    lit_edge = placed((0, 54), (0, cut), (cut, 0), (54, 0), (54, 6), (43, 6), (6, 43), (6, 54))
    nail = ngon(x + across * 28, y + down * 28, 5, 8, 22.5)
    return [
        path(plate_of_brass, fill=colour(brass)),
        path(lit_edge, fill=colour(light)),
        path(plate_of_brass, fill='none', stroke=INK, stroke_width=5, stroke_linejoin='round'),
        path(nail, fill=colour('spark--'))]


dialog('dialog', ('#FFF8E8', '#F9E4BC'), '#C2955C')
dialog('dialog_dark', ('#2B6288', '#1A3F61'), '#0F2A45')
dialog('notice_board', ('#A5683A', '#87502C'), '#5A2C1C', 'wood')


# ---------------------------------------------------------------- hollows


def hollow(name, size, cut, ground, shadow, outline, light, deep, light_opacity=1):
    """Draws a field that is sunk into its panel, with a closed outline. Nobody can tap it.

    ground          the upper and the lower colour of the field
    shadow          the colour of the shadow that falls on its upper part, `deep` px high
    light           the colour of the lit edge that lies below the outline
    """
    line = 4
    half = line / 2
    bottom = size - 4
    lit_edge = octagon(1, 5, size - 1, size, cut)
    body = octagon(half, half, size - half, bottom - half, cut)
    field = octagon(half, half + deep, size - half, bottom - half, cut)
    parts = [
        fade('f', *ground, end='55%'),
        path([lit_edge], fill=light, opacity=light_opacity),
        path([body], fill=shadow),
        path([field], fill='url(#f)'),
        path([body], fill='none', stroke=outline, stroke_width=line, stroke_linejoin='miter')]
    write(f'frames/{name}', '\n'.join(parts), (0, 0, size, size))


hollow('panel_inset', 96, 16, ('#EAC88F', '#F0D7A9'), '#C8985E', '#74452A', '#FFFFFF', deep=10)
hollow('panel_inset_gold', 96, 16, ('#FFDF78', '#FFEB9E'), '#EEA82C', '#864606', '#FFFFFF', deep=10)
hollow('price_inset', 64, 14, ('#B5620C', '#B5620C'), '#8A4405', '#7C3A04', '#FFE98F', deep=6)

# Dark blue is for values, times and states, and for areas of a page.
for name, size, cut, deep in (('panel_dark', 128, 22, 6), ('resource_pill', 64, 16, 6),
                              ('badge', 64, 16, 4), ('tag_dark', 64, 13, 4),
                              ('input_dark', 64, 13, 4)):
    hollow(name, size, cut, ('#163A5C', '#143552'), '#0E2843', INK, '#7FB6DA', deep,
           light_opacity=.4)


# ---------------------------------------------------------------- the drawer of the workbench


def drawer(felt_top, felt_bottom):
    """Writes an open drawer, seen from above: its wooden edge around a floor of felt."""
    light, base, shade, _ = ramp('wood')
    edge = octagon(3, 3, 157, 157, 26)
    inside = octagon(17, 17, 143, 143, 19)
    floor = octagon(17, 25, 143, 143, 19)
    seam = octagon(24, 32, 136, 136, 16)

    write('frames/drawer', '\n'.join([
        fade('f', felt_top, felt_bottom),
        path([edge], fill=colour(base)),
        *rim(edge, inside,
             mix(light, '#FFFFFF', .2), light, shade, shade, base, base, light, light),
        path([inside], fill=colour(mix(felt_bottom, INK, .55))),     # the shadow of the upper edge
        path([floor], fill='url(#f)'),
        path([seam], fill='none', stroke=mix(felt_top, '#FFFFFF', .16), stroke_width=2),
        path([inside], fill='none', stroke=INK, stroke_width=4, stroke_linejoin='miter'),
        path([edge], fill='none', stroke=INK, stroke_width=6, stroke_linejoin='round')]),
        (0, 0, 160, 160))


drawer('#2B6A72', '#17424F')


# ---------------------------------------------------------------- rows


# A row of a list, or a speech bubble. The game colours it, mostly in cream, so its foot is a warm
# shade.
body = octagon(2.5, 2.5, 61.5, 61.5, 16)
top = octagon(2.5, 2.5, 61.5, 52.5, 15, 40)
face = octagon(6, 7, 58, 50.5, 13, 40)
parts = [
    fade('f', '#FFFFFF', '#FFF1DA'),
    path([body], fill='#BD9068'),
    path([top], fill='#FFFFFF'),
    path([face], fill='url(#f)'),
    path([body], fill='none', stroke=INK, stroke_width=5, stroke_linejoin='round')]
write('frames/row_white', '\n'.join(parts), (0, 0, 64, 64))
