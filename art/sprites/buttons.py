# Buttons, panels and cards. All are slabs: thick plates with a lit face, a lip below it, and a hard shadow on the
# ground. The shadow is a part of the picture, so the face lies a little above the middle.


def octagon(left, top, right, bottom, cut, lowest=0):
    """A plate. Its lower corners are cut less if they would begin above `lowest`, where a stretched frame bends them."""
    corners = plate(left, top, right - left, bottom - top, cut)[0]
    low = min(cut, bottom - lowest)
    return corners[:3] + [complex(right, bottom - low), complex(right - low, bottom), complex(left + low, bottom),
        complex(left, bottom - low), corners[7]]


def rim(outer, inner, *colours):
    """The eight facets between two octagons, from the top clockwise."""
    return [path([[outer[i], outer[(i + 1) % 8], inner[(i + 1) % 8], inner[i]]], fill=colour(tone))
        for i, tone in enumerate(colours)]


def fade(name, top, bottom):
    return (f'<linearGradient id="{name}" x1="0%" y1="0%" x2="0%" y2="100%"><stop offset="0" stop-color="{colour(top)}"/>'
        f'<stop offset="1" stop-color="{colour(bottom)}"/></linearGradient>')


def slab(name, width, height, cut, border, face, light, side, lip, lip_light, thick=13, drop=7, edge=(6, 5),
         seam=None, gloss=None, outline=6, mark=()):
    """A thick plate with its shadow.

    border   its inset in nine_slice.json
    face     the upper and the lower colour of its face; `light` and `side` are those of its edges
    thick    the height of the lip, drop that of the shadow
    seam     draws a line inside the edge
    gloss    makes the upper half of the face lighter
    mark     parts that lie on the face
    """
    half, (top, wide) = outline / 2, edge
    right, bottom = width - half, height - half - drop
    foot = bottom - thick
    body, plane = octagon(half, half, right, bottom, cut), octagon(half, half, right, foot, cut, height - border)
    inner = octagon(half + wide, half + top, right - wide, foot - 4, cut - wide * .5, height - border)
    parts = [fade('f', *face), path([octagon(0, drop, width, height, cut + 1)], fill=SHADOW, opacity=.45),
        path([body], fill=colour(lip)), path([[body[5], body[6], plane[6], plane[5]]], fill=mix(lip, lip_light, .5)),
        path([plane], fill=colour(lip_light)),
        *rim(plane, inner, light, mix(light, side, .4), side, lip_light, lip_light, mix(lip_light, light, .3),
            mix(light, side, .5), light),
        path([inner], fill='url(#f)')]
    if gloss:
        left, end, middle = inner[7].real, inner[2].real, (half + foot) / 2
        parts.append(path([[inner[0], inner[1], inner[2], complex(end, middle - 5), complex(left, middle + 3), inner[7]]],
            fill=colour(gloss), opacity=.5))
        glint = half + top + 4
        parts.append(path([[complex(cut + 2, glint), complex(39, glint), complex(35, glint + 6),
            complex(cut + 4, glint + 6), complex(glint + 6, cut + 6), complex(glint, cut + 6)]], fill='#FFFFFF', opacity=.85))
    if seam:
        gap = 5
        inside = octagon(half + wide + gap, half + top + gap, right - wide - gap, foot - 4 - gap, cut - gap * .4,
            height - border)
        parts.append(path([inside], fill='none', stroke=colour(seam), stroke_width=3, stroke_linejoin='miter'))
    parts.append(path([body], fill='none', stroke=INK, stroke_width=outline, stroke_linejoin='round'))
    parts.append(drawing(mark, 6))
    write(name if '/' in name else f'frames/{name}', '\n'.join(parts).strip(), (0, 0, width, height))


for name, face, light, side, lip, lip_light, gloss in (
        ('primary', ('#FFD83A', '#FFC21F'), '#FFF9CF', '#FFDF5D', '#C9690A', '#F09A1A', '#FFF3A3'),
        ('positive', ('#55CF5C', '#3DB653'), '#CFFBB4', '#6FDB6C', '#13703A', '#2A9E4C', '#A4EE86'),
        ('secondary', ('#3CA3E2', '#2A8BCB'), '#BDEBFF', '#57B3E4', '#124F84', '#1F72B0', '#84D3F5'),
        ('danger', ('#FF6238', '#EE442C'), '#FFC79A', '#FF8350', '#8A1622', '#C22C26', '#FF9E57'),
        ('disabled', ('#A3B1B4', '#92A2A6'), '#DDE5E5', '#B4C0C2', '#4D6068', '#6F8288', '#C3CECF')):
    slab(f'button_{name}', 128, 128, 23, 48, face, light, side, lip, lip_light, thick=15, gloss=gloss)

slab('ui/close', 128, 128, 36, 48, ('#FF6238', '#EE442C'), '#FFC79A', '#FF8350', '#8A1622', '#C22C26', thick=13, drop=7,
    gloss='ember+', outline=8, mark=[line(way, dye, width) for dye, width in (('#7A1119', 27), ('white', 15))
        for way in ('46 38  82 74', '82 38  46 74')])
slab('panel', 160, 160, 34, 56, ('#FFF8E8', '#F6DDB0'), '#FFFFFF', '#FFF6E2', '#B57C3E', '#E3B878', thick=14, drop=8,
    seam='#EBCB96')
slab('panel_low', 128, 112, 26, 42, ('#FFF8E8', '#FBE9C6'), '#FFFFFF', '#FFF6E2', '#B57C3E', '#E3B878', thick=9, drop=6)
slab('panel_dark', 128, 128, 24, 40, ('#2B6288', '#1C4468'), '#8FCBEA', '#3F7FA8', '#0F2A45', '#17395A', thick=8, drop=6,
    edge=(5, 4))
for name in ('sky', 'fang', 'mint', 'ember'):       # frames.py dyes the others
    light, base, shade, deep = ramp(name)
    slab(f'card_{name}', 160, 160, 32, 50, (mix(base, light, .12), mix(base, shade, .9)), light, base, deep,
        mix(shade, deep, .45), thick=13, drop=8, seam=mix(base, light, .35))


def dialog(name, sheet, seam, edge, wood='sky'):
    """A panel in a painted frame, with brass on its corners."""
    light, base, shade, deep = ramp(wood)
    size, drop, cut = 208, 12, 40
    foot = 205 - drop
    body, groove, sunk = octagon(3, 3, 205, foot, cut), octagon(16, 16, 192, 176, 33), octagon(20, 19, 188, 172, 31)
    parts = [fade('f', *sheet), path([octagon(0, drop, size, size, cut + 1)], fill=SHADOW, opacity=.55),
        *rim(body, groove, mix(light, '#FFFFFF', .25), mix(light, base, .3), base, mix(shade, deep, .5), deep, shade,
            mix(light, base, .7), mix(light, '#FFFFFF', .45)),
        path([groove], fill=INK), path([sunk], fill=edge), path([octagon(22, 23, 186, 170, 30)], fill='url(#f)'),
        path([octagon(32, 33, 176, 160, 26)], fill='none', stroke=seam, stroke_width=3, stroke_linejoin='miter')]
    for x, across in ((3, 1), (205, -1)):
        for y, down, brass, shine in ((3, 1, 'spark', 'spark+'), (foot, -1, 'spark-', 'spark')):
            def corner(*places):
                return [[complex(x + across * a, y + down * b) for a, b in places]]
            fitting = corner((0, 54), (0, cut), (cut, 0), (54, 0), (54, 15), (46, 20), (20, 46), (15, 54))
            parts += [path(fitting, fill=colour(brass)),
                path(corner((0, 54), (0, cut), (cut, 0), (54, 0), (54, 6), (43, 6), (6, 43), (6, 54)), fill=colour(shine)),
                path(fitting, fill='none', stroke=INK, stroke_width=5, stroke_linejoin='round'),
                path(ngon(x + across * 28, y + down * 28, 5, 8, 22.5), fill=colour('spark--'))]
    parts.append(path([body], fill='none', stroke=INK, stroke_width=6, stroke_linejoin='round'))
    write(f'frames/{name}', '\n'.join(parts), (0, 0, size, size))


dialog('dialog', ('#FFF8E8', '#F6DDB0'), '#EBCB96', '#C2955C')
dialog('dialog_dark', ('#2B6288', '#1A3F61'), '#3F7FA8', '#0F2A45')
dialog('notice_board', ('#A5683A', '#87502C'), '#BC7E4A', '#5A2C1C', 'wood')


def hollow(name, size, cut, ground, shadow, side, light):
    """Sunk into a panel: a shadow falls on its upper edge, and its lower edge is lit."""
    outer, inner = octagon(0, 0, size, size, cut), octagon(3, 8, size - 3, size - 4, cut - 2)
    write(f'frames/{name}', '\n'.join([path([outer], fill=ground),
        *rim(outer, inner, shadow, shadow, side, light, light, light, side, shadow)]), (0, 0, size, size))


hollow('panel_inset', 96, 18, '#F0D7A9', '#C79A62', '#DDB980', '#FFFBEF')
hollow('socket', 96, 18, '#D9B680', '#8A5A34', '#96653C', '#B07A48')       # where a thing is missing
hollow('panel_inset_gold', 96, 18, '#FFE98F', '#E08610', '#F59B12', '#FFFBEF')
hollow('price_inset', 64, 14, '#B5620C', '#7C3A04', '#944B07', '#FFE98F')


def tag(name):
    """A small solid plate for white text: a light upper edge, a dark foot, and an outline all round."""
    body = octagon(2, 2, 62, 62, 13)
    inner = octagon(4, 4, 60, 56, 12)
    write(f'frames/{name}', '\n'.join([fade('f', '#204F74', '#1B4566'), path([body], fill='#0F2C45'),
        path([inner], fill='url(#f)'),
        path([[inner[0], inner[1], inner[1] + complex(3, 3), inner[0] + complex(-3, 3)]], fill='#4F8DB8'),
        path([body], fill='none', stroke=INK, stroke_width=4, stroke_linejoin='round')]), (0, 0, 64, 64))


tag('tag_dark')
tag('input_dark')           # the same on the pages of events


# A row of a list, or a bubble. The game colours it, mostly in cream, so its foot is a warm shade.
body, plane, inner = octagon(2.5, 2.5, 61.5, 61.5, 16), octagon(2.5, 2.5, 61.5, 52.5, 15, 40), octagon(6, 7, 58, 50.5, 13, 40)
write('frames/row_white', '\n'.join([fade('f', '#FFFFFF', '#FFF1DA'), path([body], fill='#BD9068'),
    path([plane], fill='#FFFFFF'), path([inner], fill='url(#f)'),
    path([body], fill='none', stroke=INK, stroke_width=5, stroke_linejoin='round')]), (0, 0, 64, 64))
