"""Draws the map of the bay: its tiles, its places, and what the dialogs of the places show.

`art/draw art/sprites/bay.py` writes the sprites in `map`, `map/tiles` and `map/places`.
"""
import random

from facets import *


def flying(x, y, size, colours, string_end):
    """Draws a kite in the air. Its string leads to the point `string_end`."""
    foot = turn(complex(x, y + size), 16, x, y)
    sagging_string = [foot, (foot + string_end) / 2 + 5 + 4j, string_end]

    return [line(sagging_string, 'ink', 3.5),
            fold(turn(kite(x, y, size), 16, x, y), colours, depth=1, outline=5)]


def pennant(x, y, height, colours):
    """Draws a pennant on its pole, which stands on (x, y)."""
    top = y - height
    return [line(poly(x, y, x, top), 'ink', 6),
            fold(poly(x, top, x + 34, top + 34 * .3, x, top + 34 * .62), colours, outline=4,
                 depth=.8)]


# ---------------------------------------------------------------- tiles
# The map is a grid of hexagonal cells. Their middles are 128 apart, and the rows 88.
#
# A tile is 132 wide. Water is 120 high and land 272, because land shows its cliffs too. Each tile
# ends 2 below the lower corner of its cell, so the game can place all of them by their lower edge.
# It draws land row by row from the back, so that cliffs cover what lies behind them.
# Surf, foam and clouds are placed by their middle instead.

def cell(x, y, grown=1):
    """Returns the corners of the cell around (x, y), clockwise from the top."""
    corners = poly(0, -58, 64, -30, 64, 30, 0, 58, -64, 30, -64, -30)
    return [complex(x, y) + corner * grown for corner in corners]


# How much lighter (above 0) or darker (below 0) the facets of a cell are. The first lies between
# the top and the corner at its upper right. The others follow clockwise.
FACET_LIGHT = (.25, -.55, -1, -.3, .45, 1)


def creased(x, y, tone, light, dark, chance, strength):
    """Draws the top of a cell: a pale hem, and inside it six facets that meet near the middle.

    The facets mix `tone` with `light` or `dark`, at most by the share `strength`.
    """
    inner = cell(x, y, .955)
    middle = complex(x + chance.uniform(-22, 22), y + chance.uniform(-14, 14))

    parts = [face(cell(x, y), mix(tone, light, strength * .4))]
    for (start, end), share in zip(edges(inner), FACET_LIGHT):
        other = light if share > 0 else dark
        parts.append(face([middle, start, end], mix(tone, other, abs(share) * strength)))
    return parts


def calm(colours, ground='#6DB478', strength=.3):
    """Returns softer colours for things that only fill the land, so that the places stand out."""
    return tuple(mix(code, ground, strength) for code in colours)


# The three variants of a water tile: what its colour is mixed with, and by which share.
WATER_TINTS = {1: ('#FFFFFF', .02), 2: ('#124772', 0), 3: ('#124772', .06)}


def water(depth, tone, variant):
    """Writes a tile of open water. Only the first variant has ripples, so that they stay rare."""
    tint, share = WATER_TINTS[variant]
    ripples = []
    if variant == 1:
        ripples = [ripple(52, 52, 22, 'mint+', .45), ripple(84, 72, 14, 'mint+', .3)]

    own_tone = mix(tone, tint, share)
    surface = creased(66, 60, own_tone, '#C6FFE6', '#124772', random.Random(variant), .05)
    picture(f'map/tiles/{depth}_{variant}', 132, 120, surface, ripples)


for depth, tone in dict(shallows='#45B3B0', sea='#2B8FA3', deep='#1F7192').items():
    for variant in WATER_TINTS:
        water(depth, tone, variant)


def wreath(middle, corner_reach, side_reach):
    """Returns the outline of the white water around a cell. It has twelve corners.

    The factors say how far it reaches beyond the corners of the cell, and beyond its sides.
    """
    points = []
    for start, end in edges(cell(0, 0)):
        points.append(middle + start * corner_reach)
        points.append(middle + (start + end) / 2 * side_reach)
    return points


picture('map/tiles/surf', 192, 176, flat(wreath(96 + 88j, 1.3192, 1.43), '#74D3C0'))
picture('map/tiles/foam', 192, 176, flat(wreath(96 + 90j, 1.13, 1.2), '#E4FBEA'))

# Four colours each, from light to deep.
CLIFF = '#F0BE8C', '#D99B6C', '#A96A55', '#7C4A48'
STONE = '#B9CBCB', '#8FA6AB', '#647C88', '#475B66'
AUTUMN = calm(('#FFC067', '#FFAE4E', '#E67E36', '#B8600C'))
WOODS = calm(('#48A377', '#2F9068', '#1C6A58', '#14504A'))
PEAK = '#D7E6D2', '#8DBBAA', '#548C8C', '#3B6F78'
REED = '#B5D67A', '#7FAE5A', '#4E8A50', '#2B6B40'


def along(edge, share):
    """Returns the point at this share of the way from the start to the end of an edge."""
    start, end = edge
    return start + (end - start) * share


def cliff(upper, lower, tones, chance):
    """Draws one side of a raised cell between its upper and its lower edge, in three facets."""
    # Where the cuts between the facets meet the upper and the lower edge.
    cuts = [(0, 0),
            (chance.uniform(.2, .45), chance.uniform(.15, .4)),
            (chance.uniform(.5, .65), chance.uniform(.65, .85)),
            (1, 1)]

    parts = []
    for (upper_start, lower_start), (upper_end, lower_end), tone in zip(cuts, cuts[1:], tones):
        corners = [along(upper, upper_start), along(upper, upper_end),
                   along(lower, lower_end), along(lower, lower_start)]
        parts.append(face(corners, tone))
    return parts


def turf(upper, lip, tone):
    """Draws the ragged edge of the grass, which hangs over a cliff by about `lip`."""
    start, end = upper
    hem = [end + (start - end) * i / 4 + 1j * lip * (1, 1.7)[i % 2] for i in range(5)]
    return face([start, end, *hem], tone)


def ground(height, tone, sides, seed, lip=7):
    """Draws a cell that is raised by `height`. The middle of its top then lies at y = 180 - height.

    `sides` are the four colours of its cliffs. If `lip` is 0, no grass hangs over them.
    """
    chance = random.Random(seed)
    light, base, shade, deep = sides
    top = cell(66, 180 - height)
    foot = cell(66, 180)

    # Only the two lower sides of a cell can be seen. They meet at its lowest corner, number 3.
    left_edge = (top[4], top[3])
    left_tones = (base, mix(base, light, .5), base)
    parts = cliff(left_edge, (foot[4], foot[3]), left_tones, chance)
    if lip:
        parts.append(turf(left_edge, lip, mix(tone, '#14504A', .28)))

    right_edge = (top[3], top[2])
    right_tones = (shade, mix(shade, deep, .5), shade)
    parts += cliff(right_edge, (foot[3], foot[2]), right_tones, chance)
    if lip:
        parts.append(turf(right_edge, lip, mix(tone, '#14504A', .5)))

    dark = '#1C6A58' if lip else shade
    return parts + creased(66, 180 - height, tone, '#FFF3C9', dark, chance, .13)


def shade(x, y, radius):
    """Draws the shadow of a thing that stands on (x, y)."""
    return flat(disc(x + radius * .3, y, radius, 3), '#14504A', .22)


def pine(x, y, size, colours=WOODS):
    lower = solid(drum(x, y - size * .2, size * .32, 0, size * .56, colours, sides=4), 0)
    upper = solid(drum(x, y - size * .48, size * .24, 0, size * .52, colours, sides=4), 0)
    return [shade(x, y, size * .36), face(plate(x - 2.5, y - 10, 5, 11), 'wood-'), lower, upper]


def tree(x, y, size, colours=AUTUMN):
    return [shade(x, y, size * .36),
            face(plate(x - 2.5, y - 16, 5, 17), 'wood-'),
            fold(ngon(x, y - size * .6, size * .42, 6, 8), colours, depth=.8, outline=0)]


def tuft(x, y, name='#3F9A66'):
    """Draws a tuft of grass with three blades."""
    blades = poly(x - 8, y, x - 9, y - 9, x - 3, y - 3, x, y - 13, x + 3, y - 3, x + 9, y - 9,
                  x + 8, y)
    return flat(blades, name, .7)


def reeds(x, y):
    """Draws three reeds, which lean apart."""
    parts = []
    for lean, height in ((-9, 20), (0, 30), (9, 23)):
        stalk = poly(x + lean * .5, y, x + lean, y - height)
        head = plate(x + lean - 3, y - height - 10, 6, 14, 2)
        parts += [line(stalk, REED[3], 3), flat(head, 'wood-')]
    return parts


def blooms(*spots):
    """Draws flowers. A spot is (x, y, colour)."""
    return [flat(kite(x, y, 4.5), name) for x, y, name in spots]


def tile(name, base, *things):
    """Writes a tile of land: its ground, and the things on it.

    On meadows, groves, villages and wheat, the things are drawn for a height of 32, and on downs,
    peaks and ice for 64. This ground is higher than that, so they are lifted by the difference.
    """
    lift = 0
    if name.startswith(('meadow', 'sunny', 'grove', 'village', 'wheat')):
        lift = 16
    if name.startswith(('downs', 'peak', 'ice')):
        lift = 24

    lifted = moved(list(things), lambda p: p - lift * 1j)
    picture(f'map/tiles/{name}', 132, 272, moved([base, lifted], lambda p: p + 32j))


SAND = '#F3D6A0'
MEADOW = '#6DB478'
DOWNS = '#93C67E'
WHEAT = '#EBC565'
MARSH = '#559C7C'
PANTILES = calm(('#F5A878', '#E07B58', '#B5584A', '#7C4A48'))
SLATES = calm(('#8CC3DB', '#5A9DC0', '#3F7BA0', '#124772'))
SAND_SIDES = ramp('canvas')[1:] + ('#B08350',)

tile('sand_1', ground(10, SAND, SAND_SIDES, 1, 0))
tile('sand_2', ground(10, SAND, SAND_SIDES, 2, 0),
     crag(84, 176, 26, 15, STONE), flat(star(44, 164, 9, 4), 'ember+'))


def bush(x, y, size):
    return [shade(x, y, size * .5),
            fold(ngon(x, y - size * .3, size * .5, 7, 8), WOODS, depth=.8, outline=0)]


def drift(x, y, name):
    """Returns the spots of seven flowers of one colour, which grow close together."""
    return [(x + dx, y + dy, name) for dx, dy in
            ((0, 0), (13, -6), (26, 1), (9, 8), (-12, 5), (22, 12), (38, -5))]


# Most meadows are bare, so that the eye finds the few things that grow there. Where the sun lies on
# the land, it is lighter.
SUNNY_MEADOW = mix(MEADOW, DOWNS, .55)
tile('meadow_1', ground(48, MEADOW, CLIFF, 3))
tile('meadow_2', ground(48, MEADOW, CLIFF, 4), tuft(92, 134), tuft(104, 142),
     blooms(*drift(42, 160, 'canvas+')))
tile('meadow_3', ground(48, MEADOW, CLIFF, 21), crag(94, 150, 26, 17, calm(STONE)),
     bush(44, 168, 30), bush(64, 174, 22))
tile('sunny_1', ground(48, SUNNY_MEADOW, CLIFF, 22))
tile('sunny_2', ground(48, SUNNY_MEADOW, CLIFF, 23), tuft(40, 140),
     blooms(*drift(64, 152, 'spark')))

tile('grove_1', ground(48, MEADOW, CLIFF, 5), pine(74, 130, 62), pine(36, 156, 70),
     pine(90, 170, 58))
tile('grove_2', ground(48, MEADOW, CLIFF, 6), pine(44, 138, 66), tree(92, 150, 52),
     tree(56, 178, 44))

tile('village_1', ground(48, MEADOW, CLIFF, 7),
     shade(84, 140, 32), house(78, 146, 24, 32, 22, SLATES),
     shade(44, 168, 32), house(40, 178, 26, 34, 24, PANTILES))
tile('village_2', ground(48, MEADOW, CLIFF, 8),
     tree(34, 146, 48, WOODS), shade(74, 164, 40), house(68, 176, 26, 38, 24, PANTILES))


def furrow(x0, y0, x1, y1):
    """Draws a furrow of a field as a dark line, and the ridge above it as a light one."""
    return [line(poly(x0, y0, x1, y1), mix(WHEAT, '#DDA53F', .5), 5),
            line(poly(x0, y0 - 4, x1, y1 - 4), mix(WHEAT, '#FFE795', .4), 3)]


furrows = [furrow(14, 134, 80, 105), furrow(14, 154, 104, 114), furrow(16, 173, 118, 128),
           furrow(38, 184, 118, 148), furrow(62, 193, 118, 168)]
haystack = drum(84, 154, 17, 13, 14, AUTUMN) + drum(84, 140, 15, 0, 18, AUTUMN)
tile('wheat_1', ground(48, WHEAT, CLIFF, 9), furrows)
tile('wheat_2', ground(48, WHEAT, CLIFF, 10), flip(furrows, 66), shade(84, 156, 18),
     solid(haystack, 0))

MARSH_GRASS = '#3F8A66'
tile('marsh_1', ground(16, MARSH, STONE, 11, 5),
     flat(disc(58, 168, 38, 3), '#3F9A98'), flat(disc(66, 170, 10, 3), REED[0]), reeds(98, 160))
tile('marsh_2', ground(16, MARSH, STONE, 12, 5),
     tuft(44, 176, MARSH_GRASS), tuft(88, 160, MARSH_GRASS))

tile('downs_1', ground(88, DOWNS, CLIFF, 13),
     tuft(42, 122), blooms((86, 108, 'canvas+'), (94, 124, 'canvas+')))
tile('downs_2', ground(88, DOWNS, CLIFF, 14), pine(46, 110, 72), pine(86, 134, 64))
tile('peak_1', ground(88, DOWNS, CLIFF, 15), crag(66, 132, 118, 122, PEAK, True))
tile('peak_2', ground(88, DOWNS, CLIFF, 16),
     crag(84, 116, 84, 92, PEAK, True), crag(46, 138, 76, 62, PEAK))

SNOW = '#E6F3F2'
ICE = '#F4FDFF', '#BFE6F2', '#86BFDC', '#5A93BC'
tile('ice_1', ground(88, SNOW, ICE, 19, 0))
tile('ice_2', ground(88, SNOW, ICE, 20, 0), crag(80, 124, 44, 34, ICE), crag(50, 134, 28, 18, ICE))
tile('ice_3', ground(88, SNOW, ICE, 21, 0), pine(62, 124, 70, PEAK))

BARE_ROCK = mix(STONE[0], STONE[1], .5)
tile('rock_1', ground(32, BARE_ROCK, STONE, 17, 0))
tile('rock_2', ground(14, BARE_ROCK, STONE, 18, 0),
     crag(52, 166, 62, 46, STONE), crag(90, 182, 42, 26, STONE))
tile('reef', flat(disc(62, 188, 44, 4), '#E4FBEA', .85),
     crag(54, 184, 50, 44, STONE), crag(84, 192, 30, 22, STONE))

CLOUD = '#FFF9EA', '#FBE3C6', '#BDD3D0', '#93BCC0'


def puff(x, y, radius, lean):
    """Draws a billow of a cloud. `lean` is 1, or -1 for a mirrored one.

    It is bright on top and darker below, so that each row of clouds stands out against the next.
    """
    def points(*numbers):
        return [complex(x + lean * p.real * radius, y + p.imag * radius) for p in poly(*numbers)]

    outline = points(-1, .06, -.86, -.48, -.42, -.86, .2, -.92, .74, -.6, 1, -.04,
                     .84, .48, .34, .78, -.3, .8, -.8, .52)
    middle = points(-1, .06, -.86, -.48, -.42, -.86, .2, -.92, .74, -.6, .94, -.16,
                    .46, .2, -.1, .1, -.56, .3)
    sunny_top = points(-.93, -.2, -.86, -.48, -.42, -.86, .2, -.92, .74, -.6, .24, -.3, -.36, -.36)
    dark_foot = points(-.8, .52, -.2, .56, .5, .44, 1, -.04, .84, .48, .34, .78, -.3, .8)
    return [face(outline, CLOUD[2]), face(middle, CLOUD[1]),
            face(sunny_top, CLOUD[0]), face(dark_foot, CLOUD[3])]


def cloud(number, *puffs):
    """Writes a cloud. Clouds hide the cells that the player hasn't reached."""
    shadow_on_sea = flat(disc(124, 166, 100, 4, .46), '#14404F', .2)
    picture(f'map/tiles/cloud_{number}', 240, 220,
            shadow_on_sea, face(cell(120, 84, 1.12), CLOUD[2]), puffs)


cloud(1, puff(106, 78, 80, 1), puff(180, 112, 50, -1), puff(52, 124, 40, 1))
cloud(2, puff(138, 76, 80, -1), puff(62, 110, 54, 1))
cloud(3, puff(120, 84, 88, 1), puff(192, 128, 38, 1))

picture('map/wake', 220, 80,
        flat(disc(110, 40, 106, 5, .34), '#C6FFE6', .22),
        flat(disc(110, 38, 82, 5, .32), '#E4FBEA', .8))
picture('map/sandbank', 220, 100,
        flat(disc(110, 54, 106, 5, .4), '#E4FBEA', .85),
        solid(drum(110, 54, 88, 88, 9, 'wood', SAND, tilt=.4), 0))


# ---------------------------------------------------------------- places
# The picture of a place is 320 x 320. Its point (160, 260) stands on the middle of the cell.

def place_of(name, *parts):
    picture(f'map/places/{name}', 320, 320, *parts)


def patch_on_wall(wall, degrees, up, half_width=9, height=8):
    """Returns the corners of a patch on the wall of a round building, such as a stone or a window.

    `wall` has the first five arguments of its `drum`. The middle of the patch lies at `degrees` and
    at the height `up`. `half_width` is in degrees, too.
    """
    x, y, low_radius, high_radius, wall_height = wall
    radius = low_radius + (high_radius - low_radius) * up / wall_height
    upper = y - up + height / 2
    lower = y - up - height / 2
    left = degrees - half_width
    right = degrees + half_width
    return [rim_point(x, upper, radius, left), rim_point(x, upper, radius, right),
            rim_point(x, lower, radius, right), rim_point(x, lower, radius, left)]


def lit_window(corners):
    """Draws a window with a lamp behind it, and its cross."""
    upper_left, upper_right, lower_right, lower_left = corners
    top = (upper_left + upper_right) / 2
    bottom = (lower_left + lower_right) / 2
    left = (upper_left + lower_left) / 2
    right = (upper_right + lower_right) / 2
    return [solid([(corners, 'spark')], 3),
            flat([upper_left, top, bottom, lower_left], 'spark+'),
            line([top, bottom], 'wood--', 2),
            line([left, right], 'wood--', 2)]


def lantern(x, y, size=1):
    """Draws a burning lantern, which hangs from (x, y)."""
    glass = plate(x - 6 * size, y + 6 * size, 12 * size, 15 * size, 3 * size)
    lid = poly(x - 8 * size, y + 7 * size, x, y + 1 * size, x + 8 * size, y + 7 * size)
    return [flat(ngon(x, y + 13 * size, 20 * size, 10), 'spark+', .3),
            line(poly(x, y, x, y + 6 * size), 'ink', 2.5),
            fold(glass, 'spark', outline=2.5, depth=.4),
            fold(lid, 'iron', outline=2)]


# The house on the pier: where its front corner stands, the lengths of its walls, and their height.
PIER_HOUSE = corner(176, 222)
LEFT_WALL = 66
RIGHT_WALL = 72
WALL_HEIGHT = 56


def on_right_wall(start, end, low, high):
    """Returns the corners of a patch on the right wall of the house on the pier, from the top."""
    at = PIER_HOUSE
    return [at(0, start, high), at(0, end, high), at(0, end, low), at(0, start, low)]


def pier_walls():
    """Draws the boarded walls, a door, and a lit window on each side."""
    at = PIER_HOUSE
    left_wall, right_wall, _ = block(176, 222, LEFT_WALL, RIGHT_WALL, WALL_HEIGHT, 'canvas')
    boards = [line([at(LEFT_WALL, 0, up), at(0, 0, up), at(0, RIGHT_WALL, up)], 'canvas--', 1.4)
              for up in (10, 20, 30, 40)]
    left_window = [at(44, 0, 38), at(22, 0, 38), at(22, 0, 16), at(44, 0, 16)]
    door_frame = on_right_wall(9, 32, 0, 43)
    door = on_right_wall(12, 29, 0, 40)
    handle = at(0, 25, 16)
    return [solid([left_wall, right_wall]), boards,
            line([at(0, 0, 0), at(0, 0, WALL_HEIGHT)], 'wood--', 4),
            lit_window(left_window),
            solid([(door_frame, 'wood+')], 2.5), solid([(door, 'sky-')], 1),
            line([at(0, 20.5, 0), at(0, 20.5, 40)], 'sky--', 1.6),
            flat(ngon(handle.real, handle.imag, 2.4, 6), 'spark'),
            lit_window(on_right_wall(42, 64, 16, 38))]


def pier_roof(colours):
    """Draws a roof with a chimney, whose four sides meet in a point. It gets steeper halfway up."""
    light, base, shade_tone, deep = ramp(colours)

    def rim(share, up):
        """Returns the left, the front and the right corner of the roof. At share 1 it is widest."""
        corners = []
        for left, right in ((1, -1), (-1, -1), (-1, 1)):
            corners.append(PIER_HOUSE(LEFT_WALL / 2 + left * share * (LEFT_WALL / 2 + 8),
                                      RIGHT_WALL / 2 + right * share * (RIGHT_WALL / 2 + 8),
                                      WALL_HEIGHT + up))
        return corners

    # Each row of tiles is a ring around the roof. The upper rows are steeper.
    rows = [rim(share, up) for share, up in
            ((1, -6), (1, 0), (.83, 9), (.66, 19), (.47, 33), (.26, 50), (0, 72))]
    facets = []
    for i, (lower, upper) in enumerate(zip(rows, rows[1:])):
        # The edge of the roof is dark, and every other row a little darker.
        share = 0 if i % 2 else .22
        left_tone = shade_tone if i == 0 else mix(mix(light, base, .45), base, share * 2)
        right_tone = deep if i == 0 else mix(mix(base, shade_tone, .55), shade_tone, share * 2)
        facets += [([lower[0], lower[1], upper[1], upper[0]], left_tone),
                   ([lower[1], lower[2], upper[2], upper[1]], right_tone)]

    gaps = [line(row, shade_tone, 1.6) for row in rows[2:-1]]
    hip = line([row[1] for row in rows[1:]], light, 3)
    top = rows[-1][0]
    return [solid(block(212, 124, 12, 12, 34, 'slate'), 4),
            solid(block(212, 92, 15, 15, 6, 'slate'), 3),
            solid(facets), gaps, hip,
            fold(kite(top.real, top.imag - 3, 8), 'spark', outline=3)]


def barrel(x, y, radius, height):
    """Draws a barrel with two iron hoops, which stands on (x, y) and is widest in its middle."""
    end = radius * .8
    half = height / 2
    staves = (drum(x, y, end, radius, half, 'wood', sides=6)
              + drum(x, y - half, radius, end, half, 'wood', 'wood--', sides=6))
    hoops = [drum(x, y - height * share, radius * .95, radius * .95, height * .13, 'iron', sides=6)
             for share in (.2, .67)]
    return [flat(disc(x + 4, y + 1, radius * 1.2), 'ink', .25),
            solid(staves, 4),
            [solid(hoop, 0) for hoop in hoops],
            flat(disc(x, y - height, end * .8, 6), 'wood+')]


def pier_deck():
    """Draws the piles with their iron rings, and the boards on them."""
    pile_top = corner(150, 296)
    piles = []
    for left, right in ((4, 4), (62, 4), (118, 4), (4, 70), (4, 134)):
        top = pile_top(left, right, 0)
        piles += [solid(drum(top.real, top.imag + 14, 7, 7, 40, soft('wood', .5, '-')), 4),
                  solid(drum(top.real, top.imag + 4, 7.6, 7.6, 6, 'iron'), 0)]

    at = corner(150, 268)
    boards = []
    for i in range(10):
        start = i * 14.2
        end = start + 14.2
        board = [at(0, start, 0), at(0, end, 0), at(126, end, 0), at(126, start, 0)]
        boards.append(face(board, mix('wood+', 'wood', (.05, .3, .16)[i % 3])))
        boards.append(line([at(0, start, 0), at(126, start, 0)], 'wood-', 1.8))
        nail = at(5, (start + end) / 2, 0)
        boards.append(flat(ngon(nail.real, nail.imag, 1.4, 4), 'wood--'))

    # The beam below the boards has a lit upper edge.
    edge = line([at(126, 0, -1.5), at(0, 0, -1.5), at(0, 142, -1.5)], 'wood+', 2)
    return [piles, solid(block(150, 280, 126, 142, 12, 'wood')), boards, edge]


def pier(roof, kite_colours):
    """Draws a player's pier with his house, a barrel, and a kite on a post."""
    house_shadow = [PIER_HOUSE(-8, -6, 0), PIER_HOUSE(-8, RIGHT_WALL + 4, 0),
                    PIER_HOUSE(0, RIGHT_WALL, 0), PIER_HOUSE(LEFT_WALL, 0, 0),
                    PIER_HOUSE(LEFT_WALL, -6, 0)]
    return [pier_deck(),
            flat(house_shadow, 'wood--', .45),
            pier_walls(), pier_roof(roof),
            barrel(234, 224, 11, 28),
            solid(drum(272, 212, 5, 5, 40, 'wood', 'wood+'), 4),
            lantern(272, 184, .9),
            flying(282, 96, 38, kite_colours, 272 + 174j)]


pier_shadow = flat(disc(160, 262, 150, 5, .36), '#124772', .3)
rings_in_water = [flat(disc(x, y, 19, 3), '#E4FBEA')
                  for x, y in ((150, 308), (92, 283), (36, 258), (216, 279), (280, 251))]
place_of('home_pier', pier_shadow, rings_in_water, pier('ember', 'ember'))
place_of('home_pier_grey', pier_shadow, rings_in_water, pier('iron', 'slate'))
# For a dialog, where there is no water.
place_of('home_pier_held', pier('ember', 'ember'))


def windmill(name, walls, foot, cap, stripe, hub, kite_beside=()):
    """Writes a windmill, and its sails as a sprite of their own, because the game turns them."""
    foot_wall = 160, 258, 52, 50, 18
    foot_stones = [flat(patch_on_wall(foot_wall, degrees, 9, 8, 6), foot + '--', .6)
                   for degrees in (18, 44, 68, 126, 152)]
    wall = 160, 240, 47, 31, 92
    stones = [flat(patch_on_wall(wall, degrees, up), walls + '-', .75)
              for degrees, up in ((20, 20), (34, 32), (60, 72), (28, 66), (122, 78), (136, 22),
                                  (150, 34), (128, 14), (152, 70))]
    windows = [lit_window(patch_on_wall(wall, degrees, 50, 9, 15)) for degrees in (48, 132)]
    place_of(name,
             shade(166, 262, 66),
             solid(drum(*foot_wall, foot)), foot_stones,
             solid(drum(*wall, walls)), stones,
             MILL_DOOR, windows,
             solid(drum(160, 150, 40, 24, 28, cap) + drum(160, 122, 24, 0, 18, cap)),
             kite_beside)
    picture(f'map/places/{name}_sails', 320, 320, mill_sails(walls, stripe, hub))


# The door with its lit half, its boards and its handle.
MILL_DOOR = [
    solid([(poly(146, 276, 146, 240, 158, 232, 170, 240, 170, 277), 'wood')], 3),
    flat(poly(146, 276, 146, 240, 158, 232, 158, 277), 'wood+', .5),
    [line(poly(x, 238, x, 276), 'wood--', 1.6) for x in (152, 164)],
    flat(ngon(166, 258, 2.6, 6), 'spark')]


def mill_sails(cloth, stripe, hub):
    """Draws the four sails of a windmill around its hub."""
    sail = fold('100 76  100 14  132 14  126 76', cloth, f'{stripe}: top', depth=.3, outline=6)
    spar = line('100 100  100 12', 'ink', 9)
    # the laths of the cloth
    laths = [line(f'102 {y}  129 {y}', 'ink', 1.6) for y in (30, 46, 62)]
    sails = [around([sail, spar, laths], 4, 100, 100), gem(100, 100, 13, hub)]
    return moved(sails, lambda point: point * 1.6)


windmill('windmill', walls='canvas', foot='slate', cap='ember', stripe='sky', hub='spark')
windmill('windmill_grey', walls='slate', foot='iron', cap='iron', stripe='iron', hub='slate',
         kite_beside=flying(248, 96, 28, 'slate', 196 + 214j))


def boss_tent(name, stripes, kite_colours):
    """Writes the tent of a boss. `stripes` are the two ramps of its cloth."""
    entrance = poly(136, 283, 160, 226, 184, 283)
    edge_of_roof = drum(160, 204, 84, 84, 12, stripes[::-1], sides=6)
    lower_roof = drum(160, 192, 84, 30, 42, stripes, sides=6)
    upper_roof = drum(160, 150, 30, 0, 36, stripes, sides=6)
    place_of(name,
             shade(166, 262, 88),
             solid(drum(160, 252, 74, 68, 52, stripes, sides=6)),
             solid([(entrance, 'ink')], 0),
             # the light inside, and the flaps of the entrance
             flat(poly(146, 283, 160, 246, 174, 283), 'spark-', .8),
             flat(poly(152, 283, 160, 262, 168, 283), 'spark+', .9),
             fold(poly(160, 222, 136, 284, 126, 278), stripes[0], outline=2.5, depth=0),
             fold(poly(160, 222, 184, 284, 194, 278), stripes[0], outline=2.5, depth=0),
             solid(edge_of_roof + lower_roof + upper_roof),
             # the seams of the roof, and a lantern on each side
             [line([rim_point(160, 200, 80, degrees), rim_point(160, 152, 33, degrees)],
                   stripes[1] + '--', 1.5) for degrees in (45, 75, 105, 135)],
             lantern(106, 224, .9), lantern(214, 224, .9),
             flying(196, 72, 26, kite_colours, 160 + 114j))


boss_tent('tent', ['slate', 'iron'], 'slate')
boss_tent('tent_taken', ['canvas', 'ember'], 'spark')


def crystal(x, y, size, degrees):
    """Draws a ruby that grows out of the ground at (x, y), leaning by `degrees`."""
    upright = poly(x - size * .2, y, x - size * .27, y - size * .68, x, y - size,
                   x + size * .27, y - size * .68, x + size * .2, y)
    return fold(turn(upright, degrees, x, y), 'rose', depth=1, outline=5)


place_of('ruby_grotto',
         shade(166, 262, 110),
         crystal(196, 160, 62, 24), crystal(176, 150, 44, -6),
         # the rock, its cave, and the red light inside
         fold('58 262  74 196  112 146  150 124  196 148  236 190  260 262  212 282  108 282',
              'iron', depth=.75),
         # the faces of the rock, from the lit top to the foot in the shade
         [flat(face, name, strength)
          for face, name, strength in (('112 148  150 127  158 164  104 192', 'slate', .75),
                                       ('150 127  195 150  186 186  158 164', 'slate--', .6),
                                       ('76 198  104 192  98 258  62 260', 'iron+', .55),
                                       ('195 150  233 191  212 222  186 186', 'iron-', .6),
                                       ('233 191  257 260  214 278  212 222', 'iron--', .6))],
         # the dark cave, in which rubies glow, and the beams that hold its roof
         fold('116 282  116 218  204 218  204 282', 'ink', depth=0),
         flat('122 280  134 246  186 246  198 280', 'rose--', .7),
         crystal(140, 280, 34, -10), crystal(182, 280, 30, 12),
         place(sprite('resources/ruby'), 160, 252, 54),
         [fold(plate(x, 220, 12, 64, 2), 'wood', outline=3) for x in (110, 198)],
         fold(plate(102, 210, 116, 16, 3), 'wood', outline=3),
         lantern(116, 230, .8), lantern(204, 230, .8),
         crystal(84, 200, 40, -34), crystal(236, 208, 36, 30),
         crystal(90, 280, 66, -20), crystal(108, 288, 40, 8), crystal(230, 284, 56, 18))


# It closes the cave as long as the player can't enter.
picture('map/gate', 152, 124,
        [fold(plate(x, 4, 26, 116, 3), 'wood', outline=4) for x in (6, 34, 62, 90, 118)],
        [fold(plate(2, y, 148, 18, 3), 'iron', outline=4) for y in (22, 84)],
        [flat(ngon(x, y, 3, 6), 'slate+') for x in (16, 136) for y in (31, 93)],
        place(sprite('ui/lock'), 76, 64, 78))


def ropes(start, end):
    """Draws the two ropes between two posts of the ring. The points are the feet of the posts."""
    parts = []
    for height, name in ((16, 'canvas+'), (32, 'ember')):
        rope = [start - height * 1j, end - height * 1j]
        parts += [line(rope, 'ink', 7.5), line(rope, name, 4)]
    return parts


def post(foot):
    return [solid(drum(foot.real, foot.imag, 5, 5, 38, 'wood'), 3),
            fold(kite(foot.real, foot.imag - 42, 11), 'spark', outline=3.5, depth=1)]


def stand(radius, low, high, colours):
    """Returns the facets of a tier of seats behind the ring, in two colours by turns.

    The tier rises from the height `low` to `high`, and is 18 deep.
    """
    facets = []
    for i, degrees in enumerate(range(180, 360, 30)):
        corners = [rim_point(160, 244 - low, radius - 18, degrees),
                   rim_point(160, 244 - low, radius - 18, degrees + 30),
                   rim_point(160, 244 - high, radius, degrees + 30),
                   rim_point(160, 244 - high, radius, degrees)]
        facets.append((corners, colours[i % 2]))
    return facets


def arena_pennant(degrees, colours):
    """Draws a pennant that stands on the highest tier."""
    foot = rim_point(160, 178, 128, degrees)
    return pennant(foot.real, foot.imag, 44, colours)


left_side, right_side, (floor_corners, _) = block(160, 280, 84, 84, 14, 'sky')
# The feet of the four posts.
left = 82 + 230j
back = 160 + 196j
right = 238 + 230j
front = 160 + 264j
place_of('arena',
         arena_pennant(195, 'ember'), arena_pennant(245, 'spark'),
         arena_pennant(295, 'ember'), arena_pennant(345, 'spark'),
         solid(drum(160, 258, 130, 126, 16, 'wood', 'wood+', sides=6)),
         solid(stand(118, 0, 34, ('sky-', 'sky--')) + stand(136, 34, 70, ('sky', 'canvas'))
               + stand(119, 30, 38, ('sky+', 'sky+'))),
         # the ring, and the red kite on its floor
         solid([left_side, right_side, (floor_corners, 'canvas+')], 4),
         flat(poly(160, 214, 196, 230, 160, 246, 124, 230), 'ember'),
         post(back), ropes(left, back), ropes(back, right), ropes(left, front), ropes(front, right),
         post(left), post(right), post(front))


def turret(x, y, radius, height, roof):
    """Draws a round tower with a slit. `roof` is the height of its pointed roof."""
    return [solid(drum(x, y, radius * 1.08, radius, height, 'slate')),
            flat(plate(x - 11, y - height * .62, 9, 18, 3), 'ink'),
            solid(drum(x, y - height, radius * 1.3, 0, roof, 'fang'))]


def merlons(y, *places):
    """Draws the teeth of the fort's wall. Their places are angles on its rim, which lies at y."""
    parts = []
    for degrees in places:
        foot = rim_point(160, y, 76, degrees)
        parts.append(solid(block(foot.real, foot.imag + 2, 9, 9, 14, 'slate'), 3))
    return parts


fort_island = [flat(disc(160, 270, 158, 5, .33), '#E4FBEA'),
               solid(drum(160, 266, 134, 122, 16, STONE, STONE[0], sides=5, tilt=.34))]
place_of('sea_fort',
         fort_island,
         pennant(160, 84, 34, 'spark'), turret(160, 200, 38, 62, 62),
         solid(drum(160, 254, 84, 78, 46, 'slate')), merlons(208, 58, 79, 101, 122),
         # the gate
         solid([(poly(143, 285, 143, 260, 160, 250, 177, 260, 177, 285, 160, 290), 'fang-')], 3),
         turret(84, 266, 25, 66, 46), turret(236, 266, 25, 66, 46))

# The same fort while the clan builds it: a low wall, a scaffold, and building material.
place_of('fort_rock',
         fort_island,
         pennant(160, 214, 96, 'fang'),
         solid(drum(160, 250, 84, 78, 26, 'slate')), merlons(224, 40, 58, 122, 140),
         [line(poly(x, 284, x, 196), 'wood--', 7) for x in (196, 246)],
         line('186 222  256 222', 'wood', 9), line('186 254  256 254', 'wood', 9),
         solid(block(92, 274, 18, 18, 18, 'slate'), 4),
         solid(block(122, 282, 13, 13, 14, 'wood'), 4))

# The storeys of the lighthouse are white and red by turns, and narrower towards the top.
storeys = []
for i in range(4):
    storeys += drum(160, 248 - 34 * i, 42 - 4 * i, 38 - 4 * i, 34, ('canvas', 'ember')[i % 2])
place_of('lighthouse',
         shade(168, 264, 64),
         solid(drum(160, 262, 56, 52, 14, 'slate', 'slate+')),
         solid(storeys),
         flat('149 264  149 240  158 234  167 240  167 264', 'ink'),
         # the gallery, the lamp and the roof
         solid(drum(160, 112, 32, 42, 12, 'iron', 'iron+')),
         solid(drum(160, 98, 26, 26, 44, soft('spark', .4, '+')), 4),
         solid(drum(160, 50, 38, 0, 38, 'ember', tilt=.3)))
picture('map/places/beam', 400, 160,
        washed('400 74  400 86  0 160  0 0', 'beam', 400, 0, 0, 0, (0, 'white', .85),
               (1, 'white', 0)))

# A round stall, whose four kites are tied to its counter.
place_of('kite_fair',
         [flying(x, y, size, name, 160 + 190j) for x, y, size, name in
          ((70, 122, 27, 'sky'), (250, 116, 27, 'leaf'), (124, 78, 30, 'spark'),
           (196, 70, 32, 'rose'))],
         solid(drum(160, 236, 58, 58, 40, soft('spark', .3, '-'), sides=6)
               + drum(160, 256, 58, 58, 22, ['canvas', 'rose'], sides=6)),
         line([rim_point(160, 234, 58, degrees) for degrees in range(0, 181, 30)], 'ink', 4),
         [line(poly(x, 254, x, 200), 'ink', 5) for x in (131, 189)],
         solid(drum(160, 196, 80, 80, 13, ['spark', 'rose'], sides=6, tilt=.3)
               + drum(160, 183, 80, 0, 46, ['rose', 'canvas'], sides=6, tilt=.3)))

icon('map/spyglass',
     turn([fold(plate(4, 52, 40, 26, 4), 'wood'), fold(plate(36, 46, 46, 38, 4), 'spark'),
           fold('74 42  116 34  116 96  74 88', 'sky'),
           fold(plate(110, 30, 16, 70, 5), 'spark', outline=5)], -32))

# ---------------------------------------------------------------- what the dialogs of places show

# The land on which a place stands in its dialog. It covers the lower part of the view (below), and
# has the same cut corners.
LIGHT_GRASS = mix(MEADOW, DOWNS, .5)
picture('map/island', 876, 176,
        # foam, beach and meadow
        flat('0 26  96 14  230 22  372 6  540 16  690 4  792 18  876 10  876 60  0 60', '#E4FBEA',
             .85),
        flat('0 36  96 24  230 32  372 16  540 26  690 14  792 28  876 20  876 70  0 70', SAND),
        flat('0 52  110 40  236 48  380 32  546 42  700 30  800 44  876 36  876 154  854 176'
             '  22 176  0 154', MEADOW),
        # two sunny slopes, and a darker strip in front
        flat('0 52  110 40  236 48  150 92  0 108', LIGHT_GRASS),
        flat('546 42  700 30  800 44  876 36  876 96  690 84', LIGHT_GRASS),
        flat('0 132  180 146  420 138  640 150  876 128  876 154  854 176  22 176  0 154',
             mix(MEADOW, '#3F9A66', .35)),
        [tuft(x, y) for x, y in ((70, 92), (206, 122), (664, 118), (806, 82), (752, 148),
                                 (110, 150))],
        blooms((150, 78, 'canvas+'), (172, 90, 'rose+'), (716, 74, 'canvas+'), (740, 88, 'spark'),
               (640, 64, 'canvas+')))


def view_cloud(x, y, size, tones):
    """Returns a cloud whose underside lies in the shade. `tones` are its lit and its dark one."""
    outline = poly(-1, .2, -.72, -.08, -.42, -.1, -.2, -.4, .16, -.5, .42, -.22, .68, -.16, 1, .2)
    underside = poly(-1, .2, -.72, .02, -.3, .08, .02, -.12, .36, .06, .7, .02, 1, .2)
    return [flat([complex(x, y) + point * size for point in outline], tones[0]),
            flat([complex(x, y) + point * size for point in underside], tones[1])]


def view_ridge(y, tones, *peaks):
    """Returns far mountains. A peak is (x, height, half of its width)."""
    parts = []
    for x, height, half in peaks:
        top = y - height
        parts += [
            face(poly(x - half, y, x, top, x + half, y), tones[0]),
            face(poly(x, top, x + half, y, x + half * .1, y, x + half * .22, top + height * .5),
                 tones[1])]
    return parts


def sea_view(name, sky, far_hills, hills, water, clouds, light=()):
    """Writes the view behind a place in its dialog.

    `sky` and `water` are the colours at their top and at their bottom. The hills and the clouds
    have a colour in the light and one in the shade. `light` lies on the sky, behind the clouds.
    """
    chance = random.Random(4)
    ripples = []
    for x, y in ((70, 520), (190, 600), (90, 780), (760, 504), (680, 640), (800, 740), (690, 870),
                 (200, 880)):
        ripples.append(ripple(x + chance.uniform(-20, 20), y, y / 26, 'mint+', .4))

    picture(f'map/{name}', 876, 940,
            washed('22 0  854 0  876 22  876 470  0 470  0 22', 'sky', 0, 0, 0, 450,
                   (0, sky[0]), (1, sky[1])),
            light,
            # a bank of clouds below the title, which hangs out of the picture at both sides
            [view_cloud(x, y, size, clouds) for x, y, size in
             ((476, 122, 120), (96, 126, 176), (770, 134, 210), (636, 250, 96))],
            view_ridge(452, far_hills, (280, 128, 180), (650, 196, 230), (440, 164, 190)),
            # the hills at the left, then those at the right, each with its shaded side
            face(poly(0, 320, 70, 276, 150, 352, 214, 340, 330, 452, 0, 452), hills[0]),
            face(poly(70, 276, 150, 352, 110, 452, 84, 452), hills[1]),
            face(poly(580, 452, 690, 350, 760, 376, 830, 290, 876, 330, 876, 452), hills[0]),
            face(poly(830, 290, 876, 330, 876, 452, 842, 452), hills[1]),
            washed('0 450  876 450  876 918  854 940  22 940  0 918', 'sea', 0, 450, 0, 940,
                   (0, water[0]), (1, water[1])),
            ripples)


def sunbeams(x, y, tone, strength):
    """Returns three broad rays that fall from a gap between the clouds to the sea."""
    rays = [poly(x + start, y, x + start + 34, y, x + end + width, 450, x + end, 450)
            for start, end, width in ((-90, -330, 110), (-20, -110, 150), (50, 130, 130))]
    return [flat(ray, tone, strength) for ray in rays]


# Behind the player's own places, and behind those that others hold.
sea_view('view_own', ('#5CBCEC', '#FFF3D6'), ('#BFE2D4', '#A6D3CC'), ('#8DC7A4', '#6DAE96'),
         ('#5CC4B8', '#2B8FA3'), ('#FFFDF4', '#CDE9F2'), sun(292, 196, 60))
sea_view('view_grey', ('#4E5A80', '#F0C8AE'), ('#A39CB0', '#8A88A4'), ('#6F8396', '#586C84'),
         ('#4C93A0', '#1F6080'), ('#8490AC', '#5E6A8C'), sunbeams(440, 150, '#FFE2B8', .22))
