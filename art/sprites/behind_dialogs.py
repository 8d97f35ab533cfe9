"""Draws the places that are seen behind dialogs, one for each part of the game.

`art/draw art/sprites/behind_dialogs.py` writes them to `places`. Each is as large as the screen. A
dialog hides its middle, and reaches far up or down. So all that can be recognised stands in the
upper third or on the ground at the foot. Between them, at both sides, only a strip of 60 pixels is
seen: there, walls and air go on without any small things.

The ground at the foot ends in a front edge. What lies there goes on from side to side, such as a
rope or a rug. So a dialog may hide any part of it, and the rest still looks whole.

The light comes from behind the dialog, where its figure stands. Nothing has an outline or a bright
colour, because the dialog must stay the brightest thing.
"""
import grounds
from landmarks import standing
from scenery import *

luck.seed(4)

FOOT = 1920             # the lower edge of the pictures
GROUND = 1560           # where the ground at the foot begins
EDGE = 1822             # where it ends, in front of the viewer
MIDDLE = 540            # the x of the middle
DUSK = '#1B1446'        # what lies in the shade


def place_behind(name, *parts):
    """Writes the picture of a place."""
    picture(f'places/{name}', 1080, FOOT, *parts, pen=0)


# ---------------------------------------------------------------- parts that several places have

def clouds(tones, *spots):
    """Returns clouds that are lit from below. A spot is (x, y, width)."""
    return [fold(place('cloud', x, y, width), tones, depth=.5) for x, y, width in spots]


def boards(tones, seam, shade, light):
    """Returns the boards on which the viewer stands. `tones` are the lightest and the darkest."""
    return [
        grounds.deck(GROUND, EDGE, grounds.steps(*tones), seam, width=92, spread=1.6, seed=7),
        light_on_ground(shade, light)]


def flagstones(tones, seam, edge, shade, light):
    """Returns the stones on which the viewer stands. `edge` is the light on their upper edges."""
    return [
        grounds.paving(GROUND, EDGE, grounds.steps(*tones), seam, edge, 40, spread=1.8),
        light_on_ground(shade, light)]


def light_on_ground(shade, light):
    """Returns the light that comes from behind the dialog, and the shade at both sides.

    It falls in broad rays, which get wider and weaker towards the viewer.
    """
    ground = plate(0, GROUND, 1080, EDGE - GROUND)
    rays = [f'240 {GROUND}  330 {GROUND}  100 {EDGE}  -100 {EDGE}',
            f'390 {GROUND}  690 {GROUND}  840 {EDGE}  240 {EDGE}',
            f'750 {GROUND}  840 {GROUND}  1180 {EDGE}  980 {EDGE}']
    return [
        wash(ground, GROUND, EDGE, (shade, .1), (shade, .5)),
        [wash(ray, GROUND, EDGE, (light, .38), (light, .1)) for ray in rays],
        shone_on(ground, MIDDLE, GROUND + 60, 560, light, .5)]


def front(light, base, shade):
    """Returns the front edge of the ground: a lit beam, and below it a face in the shade."""
    return [
        wash(plate(0, EDGE, 1080, FOOT - EDGE), EDGE, FOOT, base, shade),
        flat(plate(0, EDGE, 1080, 22), mix(base, light, .35)),
        flat(plate(0, EDGE, 1080, 6), light),
        shone_on(plate(0, EDGE, 1080, 22), MIDDLE, EDGE, 520, light, .8),
        wash(plate(0, EDGE + 22, 1080, 22), EDGE + 22, EDGE + 44, (shade, .8), (shade, 0))]


def brass_nails(tone, light):
    """Returns a row of nails along the front edge. Each is a small kite."""
    spots = range(60, 1080, 120)
    return [flat([kite(x, EDGE + 76, 14)[0] for x in spots], tone),
            flat([kite(x, EDGE + 74, 7)[0] for x in spots], light)]


def hanging_rope(tone, light):
    """Returns a rope that hangs in arcs along the front edge."""
    holds = range(-90, 1100, 180)       # where it is fastened
    arcs = []
    for x in holds:
        arc = sagging(complex(x, EDGE + 36), complex(x + 180, EDGE + 36), 30, 8)
        arcs += [line(arc, tone, 13), line([point - 3j for point in arc], light, 5)]
    return [
        arcs,
        flat([plate(x - 9, EDGE + 24, 18, 26)[0] for x in holds], tone),
        flat([plate(x - 9, EDGE + 24, 18, 7)[0] for x in holds], light)]


def kerb(light, base, shade, height=44):
    """Returns the beam at the far edge of the ground. Its upper side catches the light."""
    top = GROUND - height
    return [
        flat(plate(0, top, 1080, height), base),
        flat(plate(0, top, 1080, 12), light),
        flat(plate(0, top + height - 12, 1080, 12), shade),
        wash(plate(0, GROUND, 1080, 40), GROUND, GROUND + 40, (shade, .7), (shade, 0))]


def hills(y, tone, *peaks):
    """Returns hills whose feet are at the height `y`. A peak is (x, height, width)."""
    parts = []
    for x, height, width in peaks:
        top = complex(x, y - height)
        shoulder = complex(x + width * .2, y - height * .6)
        left = complex(x - width / 2, y)
        right = complex(x + width / 2, y)
        parts += [flat([left, top, shoulder, right], tone),
                  flat([top, shoulder, right, x + width * .08 + y * 1j], mix(tone, DUSK, .16))]
    return parts


def glitter(y, widths, tone, strength):
    """Returns the light of the sky on water: narrow diamonds below each other.

    The nearest one is only half as strong as the one at the horizon.
    """
    parts = []
    for i, width in enumerate(widths):
        middle = MIDDLE + (-30, 40, -8)[i % 3]      # not exactly below each other
        height = y + i * 26
        diamond = (f'{middle - width} {height}  {middle} {height - 5}  '
                   f'{middle + width} {height}  {middle} {height + 5}')
        nearness = i / len(widths)
        parts.append(flat(diamond, tone, round(strength * (1 - nearness / 2), 2)))
    return parts


# ---------------------------------------------------------------- the harbour at dusk
# For everything that belongs to no other place, such as the settings.

SUNSET = '#FFA070'      # the light on what looks towards the sun


def warehouse(x, top, width, wall, windows=()):
    """Returns a house with a steep gable at the left side of the harbour. The sun is at its right.

    `windows` are the upper left corners of the lit ones.
    """
    eaves = top + width * .5
    peak = x + width / 2
    right = x + width
    corner = x + width * .74        # between the front and the lit side
    front = f'{x} {eaves}  {peak} {top}  {right} {eaves}  {right} {GROUND}  {x} {GROUND}'
    lit_side = (f'{corner} {eaves - width * .24}  {right} {eaves}  {right} {GROUND}  '
                f'{corner} {GROUND}')
    dark_roof = (f'{x - 12} {eaves + 6}  {peak} {top - 16}  {peak} {top + 14}  '
                 f'{x - 12} {eaves + 38}')
    lit_roof = (f'{peak} {top - 16}  {right + 12} {eaves + 6}  {right + 12} {eaves + 38}  '
                f'{peak} {top + 14}')
    return [
        flat(front, wall),
        wash(lit_side, eaves, GROUND, mix(wall, SUNSET, .52), mix(wall, SUNSET, .2)),
        [ledge(x, corner, right, y, wall) for y in range(int(eaves) + 40, GROUND - 160, 220)],
        flat(dark_roof, mix(wall, DUSK, .5)),
        flat(lit_roof, mix(wall, SUNSET, .7)),
        [lit_window(left, upper, wall) for left, upper in windows]]


def ledge(left, corner, right, y, wall):
    """Returns a ledge on a house, with its shadow. Beyond the corner, the sun shines on it."""
    return [
        flat(plate(left, y, corner - left, 9), mix(wall, SUNSET, .3)),
        flat(plate(corner, y, right - corner, 9), mix(wall, SUNSET, .62)),
        flat(plate(left, y + 9, right - left, 9), mix(wall, DUSK, .45))]


def lit_window(x, y, wall):
    """Returns a window with light around it."""
    return [
        glow(x + 14, y + 24, 74, '#FFB45E', .4),
        flat(plate(x, y, 28, 50), '#FFC874'),
        flat(plate(x + 12, y, 4, 50) + plate(x, y + 22, 28, 4), mix(wall, '#FFC874', .3)),
        flat(plate(x - 4, y + 50, 36, 7), mix(wall, DUSK, .5))]


def rigging(x, top, tone):
    """Returns the mast of a ship with its yards and furled sails."""
    parts = [flat(f'{x - 4} {top}  {x + 4} {top}  {x + 8} 1100  {x - 8} 1100', tone)]
    for y, half in ((top + 90, 62), (top + 210, 90)):
        sail = f'{x - half} {y}  {x + half} {y}  {x + half - 14} {y + 24}  {x - half + 14} {y + 24}'
        yard = plate(x - half - 12, y - 6, 2 * half + 24, 8)
        ropes = f'{x - half - 8} {y}  {x} {top + 8}  {x + half + 8} {y}'
        parts += [flat(sail, mix(tone, SUNSET, .45)), flat(yard, tone), line(ropes, tone, 3)]
    return parts


place_behind('harbour',
    wash(plate(0, 0, 1080, 1100), 0, 1100,
         '#1E1750', '#35267A', '#67398A', '#B4558A', '#EE7F78', '#FFB878'),
    stars(16, 1080, 300),
    glow(MIDDLE, 900, 760, '#FFC27A', .62),
    clouds(('#E2908E', '#B9628E', '#84468C', '#5C3684'), (236, 330, 330), (862, 236, 300)),
    clouds(('#FFC49A', '#F08C88', '#C8648C', '#9A4C8C'), (690, 520, 230), (330, 640, 200)),
    far('#7A4390', .4,
        [flyer(x, y, size, name, lean) for x, y, size, name, lean in
         ((270, 176, 30, 'ember', -16), (812, 128, 24, 'spark', 12))]),
    far('#EE7F78', .45, hills(1100, '#7A3F86', (330, 130, 420), (560, 84, 400), (800, 150, 460))),
    wash(plate(0, 1100, 1080, 470), 1100, 1570, '#D9727C', '#7A3F86', '#3A2468'),
    glitter(1116, (220, 150, 190, 110, 130, 60), '#FFD79A', .7),
    far('#B4558A', .5, rigging(790, 560, '#3A2468'), rigging(300, 640, '#3A2468')),
    warehouse(60, 700, 150, '#653A86', ((132, 850), (132, 960))),
    flip(warehouse(50, 640, 170, '#653A86', ((128, 800), (128, 920))), MIDDLE),
    warehouse(-110, 560, 220, '#4A2B72', ((18, 740), (18, 860), (18, 1180), (18, 1300))),
    flip(warehouse(-120, 470, 230, '#4A2B72', ((18, 660), (18, 780), (18, 1100), (18, 1220))),
         MIDDLE),
    # the quay
    kerb('#D98A5C', '#8A4A44', '#3C1C3C'),
    boards(('#9A5844', '#74403E'), '#43223A', DUSK, '#FFB068'),
    front('#F0A878', '#6E3C4E', '#241038'), hanging_rope('#7A4A54', '#D69A7C'))

# ---------------------------------------------------------------- the bay by day
# For dialogs of the map.


def windmill(x, y, size, tone, light):
    """Returns a windmill in two tones. (x, y) is the middle of its foot."""
    hub = -100j
    blades = []
    for angle in (20, 110, 200, 290):
        tip = polar(0, -100, 80, angle)
        start = hub + (tip - hub) * .22         # where the cloth begins
        side = (tip - hub) * .2j
        blades += [line([hub, tip], tone, size / 30),
                   flat([start, tip, tip + side, start + side], light)]

    parts = [
        # the tower with its dark side, and the roof
        flat('-20 -100  20 -100  30 0  -30 0', light),
        flat('6 -100  20 -100  30 0  9 0', tone),
        flat('0 -130  26 -96  -26 -96', '#C4705C'),
        blades]
    return standing(parts, x, y, size / 100)


def headland(tones, *layers):
    """Returns a coast at the left side, from its top down to the water.

    `tones` has the colours of its grass, its front and its shaded side. `layers` are its terraces,
    each with the x of its right end and the y of its upper edge.
    """
    grass_tone, front_tone, shaded_tone = tones
    parts = []
    for i, (right, top) in enumerate(layers):
        edge = f'-20 {top - 30}  {right * .5} {top - 14}  {right} {top}'
        whole = f'{edge}  {right + 50} {top + 120}  {right + 30} 1570  -20 1570'
        grass = f'{edge}  {right * .9} {top + 34}  {right * .4} {top + 22}  -20 {top + 46}'
        front = (f'-20 {top + 46}  {right * .4} {top + 22}  {right * .5} {top + 170}  '
                 f'{right * .3} 1570  -20 1570')

        darkness = i * .12          # lower terraces are darker
        parts += [flat(whole, mix(shaded_tone, '#1D5A6C', darkness)),
                  flat(grass, mix(grass_tone, '#2F8A80', darkness)),
                  flat(front, mix(front_tone, '#1D5A6C', darkness))]
    return parts


def pines(*spots):
    """Returns trees on the coast. A spot is (x, y, height)."""
    parts = []
    for x, y, height in spots:
        widest = height * .27       # half of the width at the foot
        # Each tree has three layers. `drop` is how far a layer begins below the top.
        for drop, width in ((0, .6), (.3, .85), (.55, 1)):
            half = widest * width
            upper = y - height * (1 - drop)
            lower = upper + height * .42
            parts += [
                flat(f'{x} {upper}  {x + half} {lower}  {x - half} {lower}', '#2E7F74'),
                flat(f'{x} {upper}  {x + half} {lower}  {x + widest * .1} {lower}', '#5DAE84')]
    return parts


def cottage(x, y, size, roof):
    """Returns a small house. (x, y) is the middle of its foot."""
    parts = [
        # the wall with its lit side, the window and the roof
        flat(plate(-50, -50, 100, 50), '#CFE0CC'),
        flat(plate(20, -50, 30, 50), '#F4EFD6'),
        flat(plate(-26, -36, 20, 22), '#3F8A94'),
        flat('-64 -50  -30 -92  30 -92  64 -50', roof)]
    return standing(parts, x, y, size / 100)


place_behind('bay',
    wash(plate(0, 0, 1080, 1000), 0, 1000, '#1F6E9C', '#3A9CBC', '#7CC8C8', '#D2E6C4', '#FFE6B0'),
    glow(MIDDLE, 640, 760, '#FFF2C4', .7),
    clouds(('#F4FBF2', '#CDE9E6', '#9CD0D8', '#7CBCD0'), (200, 190, 330), (880, 130, 320),
           (600, 330, 240)),
    far('#7CC8C8', .3,
        [flyer(x, y, size, name, lean) for x, y, size, name, lean in
         ((560, 84, 26, 'ember', -16), (700, 214, 24, 'spark', 12), (430, 450, 20, 'rose', 18))]),
    far('#BFE0CC', .6, hills(1000, '#3E8A94', (260, 210, 520), (560, 120, 460), (850, 240, 560))),
    wash(plate(0, 1000, 1080, 570), 1000, 1570, '#9CD8CC', '#46A4AE', '#23708C'),
    glitter(1016, (260, 180, 210, 130, 150, 80), '#FFF6D8', .7),
    windmill(196, 562, 160, '#8FB4B0', '#E4E8D2'), pines((100, 548, 90), (26, 538, 74)),
    pines((886, 480, 100), (1052, 464, 80)), cottage(966, 470, 96, '#D07A5C'),
    headland(('#8CCB92', '#4F9C92', '#35808A'), (300, 560), (210, 760)),
    flip(headland(('#8CCB92', '#4F9C92', '#35808A'), (240, 480), (170, 700)), MIDDLE),
    cottage(126, 768, 80, '#D07A5C'), pines((194, 764, 74), (950, 704, 80)),
    kerb('#F0C48C', '#B0744C', '#5A3A3C'),
    boards(('#C08A5C', '#A06C48'), '#6C4438', '#4A2C34', '#FFE2A0'),
    front('#FFE0A8', '#8A5A48', '#1D4A60'), hanging_rope('#8E6A58', '#F4DCB0'))

# ---------------------------------------------------------------- the hero's workshop
# For dialogs about what he wears and learns.

SHADOW = '#2A1028'
PANE = ngon(MIDDLE, 560, 330, 12, 15)


def shelf(x, y, width, light, base):
    """Returns a board on the wall, with its shadow and two brackets."""
    return [
        flat(plate(x, y + 18, width, 26), SHADOW, .35),
        [flat(f'{left} {y + 10}  {left + 16} {y + 10}  {left + 4} {y + 56}  {left} {y + 56}', base)
         for left in (x + 18, x + width - 40)],
        flat(plate(x, y, width, 18), base), flat(plate(x, y, width, 7), light)]


def on_shelf(name, x, y, size, ramp_name):
    """Returns a thing that stands on a shelf, in the half-light of the room."""
    return far('#7A3B5A', .34, fold(place(name, x, y - size / 2, size), ramp_name))


def hanging_lamp(x, bottom):
    """Returns a lamp that hangs from the ceiling, and its light."""
    lamp_parts = [
        # the shade with its lit side, and the bulb
        flat('-12 -46  12 -46  46 0  -46 0', '#5A3048'),
        flat('-12 -46  0 -46  -14 0  -46 0', '#8A4C5C'),
        flat('-28 0  28 0  14 16  -14 16', '#FFE9B0')]
    return [
        glow(x, bottom, 330, '#FFD08A', .5),
        flat(plate(x - 3, 0, 6, bottom - 40), SHADOW),
        standing(lamp_parts, x, bottom)]


def rug():
    """Returns the long rug on the boards. It has no corners that a dialog could cut."""
    far_edge = GROUND + 70
    near_edge = GROUND + 228
    whole = plate(0, far_edge, 1080, near_edge - far_edge)

    def strip(top, bottom, tone):
        return flat(plate(0, GROUND + top, 1080, bottom - top), tone)

    middle = GROUND + 147
    diamonds = [[complex(x - 34, middle), complex(x, middle - 24), complex(x + 34, middle),
                 complex(x, middle + 24)]
                for x in range(0, 1081, 90)]
    return [
        # its shadow on the boards
        wash(plate(0, near_edge - 2, 1080, 20), near_edge - 2, near_edge + 18,
             (SHADOW, .6), (SHADOW, 0)),
        strip(70, 228, '#C88A58'), strip(76, 220, '#7E2844'), strip(94, 200, '#C88A58'),
        strip(98, 195, '#A43A56'),
        flat(diamonds, '#C8705C'),
        shone_on(whole, MIDDLE, far_edge, 560, '#FFD090', .6),
        wash(whole, far_edge, near_edge, (SHADOW, 0), (SHADOW, .3))]


place_behind('workshop',
    grounds.wall(0, GROUND, grounds.steps('#874360', '#6E3453'), '#4C213C', '#9A5270', width=120),
    # the round window with the evening sky
    glow(MIDDLE, 560, 620, '#FFB070', .5),
    fold(ngon(MIDDLE, 560, 366, 12, 15), 'wood', depth=.2),
    wash(PANE, 240, 880, '#6A4AA0', '#C86A94', '#FFAE80', '#FFE2A8'),
    glow(MIDDLE, 700, 300, '#FFF4D0', .8),
    # the shadow below the ceiling, and its beam
    wash(plate(0, 0, 1080, 420), 0, 420, (SHADOW, .85), (SHADOW, 0)),
    flat(plate(0, 116, 1080, 44), '#5A2C34'), flat(plate(0, 116, 1080, 9), '#9A5A4C'),
    # what he has won stands on both sides
    shelf(-20, 440, 210, '#C07850', '#7A4438'), shelf(890, 440, 210, '#C07850', '#7A4438'),
    on_shelf('bell', 54, 440, 84, 'spark'), on_shelf('shield', 142, 440, 76, 'sky'),
    on_shelf('crown', 944, 440, 78, 'spark'), on_shelf('boot', 1028, 440, 84, 'ember'),
    hanging_lamp(170, 250), hanging_lamp(910, 250),
    kerb('#A86450', '#6E3A40', '#3A1830'),
    boards(('#94543E', '#6E3C38'), '#40203A', SHADOW, '#FFB874'),
    rug(), front('#F0B070', '#6E3440', '#260E26'), brass_nails('#D89A4C', '#FFE0A0'))

# ---------------------------------------------------------------- the stall
# For dialogs of the shop.

TAR = '#32160F'


def crate(x, y, size):
    """Returns a crate. (x, y) is the middle of its foot."""
    return [
        flat(plate(x - size * .45, y - size * .95, size * .9, size * .9), 'wood--'),
        fold(place('crate', x, y - size / 2, size), 'wood', depth=.3)]


def shelf_of_goods(y, *goods):
    """Returns a long shelf with two crates and other goods. Each is (shape, x, size, ramp)."""
    return [
        wash(plate(0, y - 170, 1080, 170), y - 170, y, (TAR, .1), (TAR, .5)),
        far('#6A3820', .4, crate(350, y, 110), crate(716, y, 110),
            [fold(place(name, x, y - size / 2, size), ramp_name)
             for name, x, size, ramp_name in goods]),
        flat(plate(0, y, 1080, 26), '#8A5230'), flat(plate(0, y, 1080, 8), '#D08A52'),
        wash(plate(0, y + 26, 1080, 40), y + 26, y + 66, (TAR, .55), (TAR, 0))]


def valance(stripes, pale, shade):
    """Returns striped cloth that hangs from the front edge."""
    top = EDGE + 22
    pieces = [shape(f'{x} {top}  {x + 90} {top}  {x + 90} {top + 44}  {x + 45} {top + 62}  '
                    f'{x} {top + 44}')[0]
              for x in range(0, 1080, 90)]
    return [
        flat(plate(0, top, 1080, 76), shade, .5),
        flat(pieces[::2], stripes), flat(pieces[1::2], pale),
        wash(plate(0, top, 1080, 30), top, top + 30, (shade, .75), (shade, 0))]


place_behind('stall',
    grounds.wall(0, GROUND, grounds.steps('#8C5230', '#744224'), '#4C2614', '#A4683C', width=135),
    glow(MIDDLE, 640, 700, '#FFC070', .5),
    # The title of a dialog hides all of these goods, or none.
    shelf_of_goods(330, ('gem', 232, 84, 'rose'), ('drop', 470, 96, 'mint'),
                   ('kite', 584, 120, 'ember'), ('hourglass', 836, 100, 'sky')),
    wash(plate(0, 0, 1080, 240), 0, 240, (TAR, .85), (TAR, 0)),
    hanging_lamp(650, 130), hanging_lamp(900, 106),
    kerb('#D8924E', '#8A5230', TAR),
    boards(('#8E5632', '#6C3E26'), '#3E2014', TAR, '#FFC070'),
    front('#F0B468', '#6C3C24', '#26100C'), valance('#A8402E', '#D8A878', TAR))

# ---------------------------------------------------------------- the fort
# For dialogs about clans.

STONE = '#8B6BB4', '#6B4C98', '#4C3478'     # its lit, its plain and its dark side


def tower(x, top, half, cloth):
    """Returns a tower at the left side, with a pointed roof and a flag. The sun is at its right.

    `half` is half of its width.
    """
    light, base, dark = STONE
    height = GROUND - top
    tip = top - half * 2        # of the roof
    return [
        flat(plate(x - half, top, 2 * half, height), base),
        flat(plate(x + half * .45, top, half * .55, height), light),
        flat(plate(x - half, top, half * .5, height), dark),
        # the ledge below the roof
        flat(plate(x - half - 14, top - 6, 2 * half + 28, 34), dark),
        flat(plate(x - half - 14, top - 6, 2 * half + 28, 9), light),
        # the roof, which has three sides
        flat(f'{x} {tip}  {x + half + 26} {top}  {x - half - 26} {top}', '#7E3E96'),
        flat(f'{x} {tip}  {x + half + 26} {top}  {x + half * .3} {top}', '#D07AAE'),
        flat(f'{x} {tip}  {x - half * .4} {top}  {x - half - 26} {top}', '#56287A'),
        # the flag
        flat(plate(x - 3, tip - 76, 6, 84), '#C08AB4'),
        flat(f'{x} {tip - 74}  {x + 62} {tip - 56}  {x} {tip - 36}', cloth)]


def battlements(y, tone, light):
    """Returns the wall between the towers. `light` lies on its upper edges and on some stones."""
    spots = range(10, 1080, 92)
    teeth = [plate(x, y - 40, 54, 42)[0] for x in spots]
    stones = []
    for row in range(6):
        first = 210 + 70 * (row % 2)
        stones += [plate(x, y + 60 + 74 * row, 64, 26)[0] for x in range(first, 860, 172)]
    return [flat(plate(0, y, 1080, GROUND - y), tone), flat(teeth, tone),
            flat(plate(0, y, 1080, 7), light),
            [flat(plate(x, y - 40, 54, 7), light) for x in spots],
            flat(stones, light, .16)]


def carpet():
    """Returns the carpet that leads from the gate to the viewer."""
    def strip(half):
        return (f'{MIDDLE - half} {GROUND}  {MIDDLE + half} {GROUND}  '
                f'{MIDDLE + half * 1.8} {EDGE}  {MIDDLE - half * 1.8} {EDGE}')
    return [
        flat(strip(184), '#2E1B5C', .6), flat(strip(170), '#D89A60'), flat(strip(158), '#7A2868'),
        wash(strip(138), GROUND, EDGE, '#D0709A', '#9C3A7C')]


def carpet_on_step():
    """Returns the part of the carpet that hangs over the front edge."""
    def strip(half, tone):
        return flat(plate(MIDDLE - half * 1.8, EDGE, half * 3.6, FOOT - EDGE), tone)
    return [strip(170, '#A8703E'), strip(158, '#641C58'), strip(138, '#7E2C68'),
            flat(plate(MIDDLE - 306, EDGE, 612, 8), '#FFD0A0', .7),
            wash(plate(MIDDLE - 306, EDGE, 612, FOOT - EDGE), EDGE, FOOT,
                 ('#1C1240', 0), ('#1C1240', .6))]


place_behind('fort',
    wash(plate(0, 0, 1080, 1100), 0, 1100, '#2C2068', '#7A50A4', '#D87E9C', '#FFB48C', '#FFD49C'),
    stars(14, 1080, 200),
    # the evening light behind the clan's flag
    glow(MIDDLE, 600, 640, '#FFDDA0', .95),
    clouds(('#EE9A9A', '#BC648E', '#84468C', '#5C3684'), (400, 220, 260), (760, 330, 260)),
    far('#C8648E', .5, hills(1010, '#6E3C86', (350, 160, 460), (700, 210, 480))),
    battlements(980, '#7C4E98', '#E08E9C'),
    tower(128, 480, 74, '#FFB648'), flip(tower(118, 420, 80, '#FFB648'), MIDDLE),
    wash(plate(0, 980, 1080, 580), 980, 1560, ('#2E1B5C', 0), ('#2E1B5C', .6)),
    flagstones(('#7C55AE', '#5F3E92'), '#3C2670', '#A27ED0', '#251A4C', '#FFB890'),
    carpet(), front('#D8A8E0', '#563890', '#1C1240'), carpet_on_step())

# ---------------------------------------------------------------- the lighthouse at night
# For dialogs about its lenses. The viewer stands on the gallery, below the lamp.

MIDNIGHT = '#0F1638'


def beam_of_light(angle, half, strength):
    """Returns a beam of the lamp, which stands behind the dialog. At 0 degrees, it leads upwards.

    `half` is half of its width, in degrees.
    """
    x, y, length = MIDDLE, 560, 1050
    cone = [complex(x, y), polar(x, y, length, angle - half), polar(x, y, length, angle + half)]
    return shone_on(cone, x, y, length, '#FFE9A0', strength)


def railing(tone, light):
    """Returns the iron railing of the gallery."""
    top = GROUND - 210
    posts = [plate(x, top, 16, 210)[0] for x in range(22, 1080, 170)]
    bars = [plate(x, top + 40, 7, 170)[0] for x in range(64, 1080, 42)]
    return [flat(bars, tone), flat(posts, tone), flat(plate(0, top, 1080, 26), tone),
            flat(plate(0, top, 1080, 7), light), flat(plate(0, top + 48, 1080, 8), tone)]


place_behind('lighthouse',
    wash(plate(0, 0, 1080, 1060), 0, 1060, '#131A44', '#20306C', '#3A5698', '#6C86BC', '#B0A8C4'),
    stars(34, 1080, 520),
    glow(190, 106, 150, '#C8DCFF', .5), flat(place('moon', 190, 106, 84), '#E8F0FF'),
    [beam_of_light(angle, half, strength) for angle, half, strength in
     ((-62, 11, .75), (62, 11, .75), (-62, 5, .5), (62, 5, .5))],
    glow(MIDDLE, 560, 560, '#FFE6A0', .75),
    clouds(('#7C90C4', '#566AA8', '#40548F', '#334680'), (190, 440, 300), (900, 500, 310)),
    far('#6C86BC', .4, hills(1060, '#2C3E78', (180, 170, 460), (560, 70, 420), (900, 210, 480))),
    wash(plate(0, 1060, 1080, 510), 1060, 1570, '#8C9CC8', '#34508E', '#182454'),
    glitter(1076, (220, 150, 180, 110, 130), '#FFE9B4', .7),
    railing('#161E48', '#8C9CD0'),
    kerb('#8C9CD0', '#3A4A82', MIDNIGHT),
    flagstones(('#4E5F9C', '#3A4880'), '#202C5C', '#7488C4', MIDNIGHT, '#FFE2A0'),
    front('#A8B4E0', '#34447E', MIDNIGHT), brass_nails('#B08A4C', '#FFE6A8'))

# ---------------------------------------------------------------- the fairground
# For dialogs of events.


def lights_on_rope(start, end, sag):
    """Returns a rope with small lamps."""
    knots = sagging(start, end, sag, 9)
    return [line(knots, '#5A2C66', 4),
            [glow(knot.real, knot.imag + 16, 54, '#FFD07A', .5) for knot in knots[1:-1]],
            flat([kite(knot.real, knot.imag + 16, 15)[0] for knot in knots[1:-1]], '#FFE9B0')]


def footlights():
    """Returns the lamps along the front edge."""
    spots = range(54, 1080, 108)
    return [[glow(x, EDGE + 68, 62, '#FFC870', .55) for x in spots],
            flat([kite(x, EDGE + 68, 18)[0] for x in spots], '#FFB848'),
            flat([kite(x, EDGE + 65, 10)[0] for x in spots], '#FFF3C4')]


place_behind('fairground',
    wash(plate(0, 0, 1080, 1200), 0, 1200, '#32215F', '#6A3684', '#B84E8C', '#F28A80', '#FFCB90'),
    stars(12, 1080, 240),
    glow(MIDDLE, 800, 760, '#FFD694', .65),
    clouds(('#F6A898', '#D4708E', '#A04E8C', '#74408A'), (330, 420, 280), (770, 360, 260)),
    far('#B84E8C', .3,
        [flyer(x, y, size, name, lean) for x, y, size, name, lean in
         ((300, 250, 34, 'spark', -14), (520, 200, 24, 'sky', 12), (700, 236, 30, 'mint', 16),
          (430, 560, 20, 'rose', -12), (640, 600, 22, 'fang', 12))]),
    far('#F28A80', .55, hills(1130, '#7A3F86', (300, 150, 460), (760, 190, 480))),
    wash(plate(0, 1130, 1080, 430), 1130, 1560, '#C86A80', '#6A2C60'),
    far('#E07A86', .42, tent(330, 1180, 230, 270, 'sky'), tent(760, 1180, 230, 250, 'fang')),
    far('#8E4688', .22, tent(90, 1560, 420, 960, 'rose'),
        flip(tent(80, 1560, 420, 1020, 'ember'), MIDDLE)),
    lights_on_rope(-40 + 150j, 560 + 120j, 70), lights_on_rope(520 + 120j, 1120 + 150j, 70),
    wash(plate(0, 1180, 1080, 380), 1180, 1560, ('#4A1A4E', 0), ('#4A1A4E', .85)),
    kerb('#E89A6C', '#94485C', '#40163C'),
    boards(('#B0486C', '#86305A'), '#521C42', '#35123A', '#FFC890'),
    front('#FFC088', '#84345A', '#2C0E34'), footlights())

# ---------------------------------------------------------------- the ring
# For dialogs during a battle. Sailcloth hangs around the ring.

CURTAIN = '#14324C'


def drapes():
    """Returns the folds of the cloth, which hangs from a beam."""
    folds = []
    x = -30
    while x < 1080:
        width = luck.choice((62, 84, 104))
        tone = mix('#2B6B84', '#1F4E6C', luck.random())
        folds += [flat(plate(x, 150, width, GROUND - 150), tone),
                  flat(f'{x} 150  {x + width * .34} 150  {x + width * .2} {GROUND}  {x} {GROUND}',
                       mix(tone, '#7CC8CC', .2)),
                  flat(plate(x + width - 12, 150, 12, GROUND - 150), mix(tone, CURTAIN, .6))]
        x += width
    return folds


def hanging_flag(x, top, width, height, colours):
    """Returns a long flag with the game's emblem. Its lower edge has a notch."""
    right = x + width
    middle = x + width / 2
    bottom = top + height
    notch = bottom - 44
    return [
        # its shadow, the cloth, and the darker half of it
        flat(f'{x + 12} {top + 12}  {right + 12} {top + 12}  {right + 12} {bottom + 10}  '
             f'{middle + 12} {notch + 10}  {x + 12} {bottom + 10}', CURTAIN, .4),
        flat(f'{x} {top}  {right} {top}  {right} {bottom}  {middle} {notch}  {x} {bottom}',
             colours),
        flat(f'{middle} {top}  {right} {top}  {right} {bottom}  {middle} {notch}', colours + '-'),
        flat(kite(middle, top + height * .44, width * .34), 'canvas'),
        flat(kite(middle, top + height * .44, width * .2), colours),
        flat(plate(x - 8, top - 10, width + 16, 18), '#8A5A48')]


def girder():
    """Returns the iron girder below the ceiling, which carries the cloth and the lamps."""
    bars = []
    for x in range(-20, 1100, 110):
        bars += band(f'{x} 138  {x + 55} 22  {x + 110} 138', 9)
    return [flat(plate(0, 0, 1080, 150), '#122A42'), flat(bars, '#1E4058'),
            flat(plate(0, 12, 1080, 12), '#24506A'), flat(plate(0, 134, 1080, 22), '#2C6078'),
            flat(plate(0, 134, 1080, 6), '#5AA0A8')]


def spotlight(x, lean):
    """Returns a lamp below the girder, which shines to the middle of the ring."""
    y = 210
    end = x + lean
    cone = f'{x - 18} {y}  {x + 18} {y}  {end + 240} 1300  {end - 240} 1300'
    return [shone_on(cone, x, y, 1150, '#FFF0C0', .5),
            glow(x, y, 120, '#FFF0C0', .7),
            flat(plate(x - 5, 150, 10, 30), '#122A42'),
            flat(f'{x - 26} 172  {x + 26} 172  {x + 40} {y}  {x - 40} {y}', '#1C3450'),
            flat(f'{x - 26} 172  {x - 6} 172  {x - 14} {y}  {x - 40} {y}', '#3A6C84'),
            flat(plate(x - 34, y, 68, 11), '#FFF3C4')]


def rope(y, name):
    """Returns a rope of the ring with its shadow. It is lit from above."""
    thickness = 22
    points = sagging(complex(-20, y), complex(1100, y), 20, 12)
    return [line([point + 8j for point in points], CURTAIN, thickness),
            line(points, mix(name + '-', CURTAIN, .1), thickness),
            line([point - 5j for point in points], mix(name, CURTAIN, .08), thickness * .42)]


def corner_post(x):
    """Returns a post of the ring, with its padding and a brass top."""
    return [
        # its shadow, the padding with its lit side and two seams, and the brass top
        flat(oval(x, 1602, 64, 14, 16), '#3A1C30', .5),
        flat(plate(x - 34, 1330, 68, 270), '#7E2434'),
        flat(plate(x - 34, 1330, 24, 270), '#C2404A'),
        flat(plate(x - 34, 1430, 68, 10) + plate(x - 34, 1520, 68, 10), CURTAIN, .5),
        flat(plate(x - 26, 1294, 52, 36), '#B8803C'),
        flat(plate(x - 26, 1294, 52, 12), '#F3C878')]


def canvas_of_ring():
    """Returns the seams of the canvas, and the game's emblem on it."""
    seams = [shape(f'{x} {GROUND}  {x + 4} {GROUND}  {near + 6} {EDGE}  {near} {EDGE}')[0]
             for x, near in ((20, -240), (280, 154), (796, 920), (1056, 1314))]
    middle = (GROUND + EDGE) / 2 - 6

    def emblem(half, height, tone):
        return flat(f'{MIDDLE} {middle - height}  {MIDDLE + half} {middle}  '
                    f'{MIDDLE} {middle + height * 1.15}  {MIDDLE - half} {middle}', tone)

    return [flat(seams, '#8A6A58', .5),
            emblem(370, 104, '#B4525A'), emblem(344, 96, '#C8645C'), emblem(190, 54, '#F0D4A8'),
            emblem(166, 46, '#B4525A')]


def apron():
    """Returns the pennants that hang from the padded edge of the ring."""
    return bunting(complex(-60, EDGE + 22), complex(1140, EDGE + 22), 0, 12,
                   ('canvas-', 'sky-', 'spark-'), drop=56)


place_behind('ring',
    drapes(),
    glow(MIDDLE, 640, 700, '#8CE0D8', .5),
    far('#1F4E6C', .3,
        hanging_flag(70, 176, 170, 420, 'ember'), hanging_flag(840, 176, 170, 420, 'sky')),
    girder(), spotlight(330, 120), spotlight(750, -120),
    rope(1390, 'canvas'), rope(1480, 'ember'),
    kerb('#F0D8B0', '#9C6A50', CURTAIN, 30),
    wash(plate(0, GROUND, 1080, EDGE - GROUND), GROUND, EDGE, '#DCC096', '#B08C6C'),
    light_on_ground('#3A1C30', '#FFF0C0'),
    canvas_of_ring(),
    front('#FFE8C0', '#A83C44', '#2A1028'), apron(),
    corner_post(26), corner_post(1054))
