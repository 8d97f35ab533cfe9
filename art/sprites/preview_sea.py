"""Draws the evening sea behind the previews of bundles, with the ship that will bring them.

A panel hides the middle of the picture, from 850 to 1600. Skerry stands above it on the left, and
what he says on the right, well below the ship. The shop shows only the upper part.
"""
from dusk import glitter, swell
import grounds
from scenery import far, house, rays, wash

HORIZON = 366
SUN = 850               # its x
HAZE = '#F7BE8C'        # the air above the horizon
GLOW = '#FFE9A8'        # light on the water


def clouds(*places):
    """Draws clouds that are lit from below. A place is (x, y, width)."""
    drawn = []
    for x, y, width in places:
        drawn += [flat(place('cloud', x, y + width * .03, width), '#FFD9A0'),
                  flat(place('cloud', x, y, width), '#D98A86')]
    return drawn


def island(shore, *things):
    """Draws land at the horizon, with what stands on it."""
    return far(HAZE, .42, things, fold(shore, 'lagoon', depth=.4))


LIGHTHOUSE = [
    fold('70 240  106 240  114 372  62 372', 'canvas', 'ember: hoops', 'shade: right', depth=0),
    fold(plate(64, 214, 48, 28), 'spark', depth=0),
    fold('58 214  88 190  118 214', 'ember', 'shade: right', depth=0)]

# She is laden with crates, and sails towards the viewer's right.
SHIP = [
    fold(plate(78, 0, 9, 220), 'wood', outline=3, depth=0),
    fold(plate(168, 30, 8, 190), 'wood', outline=3, depth=0),
    fold('82 2  130 -10  118 6  130 22  82 16', 'spark', outline=3, depth=0),
    [fold(sail, colours, outline=3.5)
     for sail, colours in (('92 26  150 40  156 96  92 104', 'ember'),
                           ('92 112  162 104  166 178  92 190', 'canvas'),
                           ('180 50  228 66  232 116  180 120', 'canvas'),
                           ('180 128  238 122  240 182  180 190', 'ember'),
                           ('72 44  72 186  -4 186', 'canvas'))],
    [fold(plate(x, 190, width, 30), 'wood', depth=.25, outline=3)
     for x, width in ((30, 34), (112, 40))],
    fold('-24 206  60 216  200 216  280 196  250 254  214 270  26 270  -4 244', 'wood',
         'sky: -40 222  60 230  200 230  290 212  290 226  200 242  60 242  -40 234', depth=.4,
         outline=4)]


def wave(y, tone, step, rise, shift):
    """Draws a row of waves as `swell` does, with light on their crests."""
    return [swell(y - 2 - rise * .12, mix(tone, 'frost+', .22), 1920, step, rise, shift),
            swell(y, tone, 1920, step, rise, shift)]


# The ship is still far away, and sails a little to the right of the sun.
SHIP_PLACE = complex(SUN + 50, HORIZON + 12)
SHIP_SHADOW = flat('-10 270  120 260  270 270  140 294', '#123F5F', .4)
FAR_SHIP = moved([SHIP_SHADOW, SHIP], lambda point: (point - 130 - 250j) * .68 + SHIP_PLACE)

picture('backgrounds/preview_sea', 1080, 1920,
    # the sky with the setting sun
    wash(plate(0, 0, 1080, HORIZON + 4), 0, HORIZON, '#1B3F66', '#35648A', '#8C7F9C', '#E79C8A',
         '#FFC58A'),
    rays(SUN, HORIZON, 900, 14, '#FFE2A0', .13),
    clouds((150, 90, 330), (560, 150, 260), (1010, 120, 300), (420, 270, 220)),
    sun(SUN, HORIZON - 30, 150, GLOW),
    [flat(place('gull', x, y, size, lean), 'canvas+', .85)
     for x, y, size, lean in ((520, 214, 42, -8), (590, 250, 30, 10), (1010, 226, 34, 6))],
    # land on both sides
    moved([
        island('-20 380  40 356  130 366  220 352  300 380  380 404  -20 404', LIGHTHOUSE,
               house(150, 366, 40, 34, 'canvas', 'rose'), house(204, 360, 46, 40, 'canvas', 'sky')),
        island('980 404  1010 380  1050 350  1100 330  1100 404')],
        lambda point: point + (HORIZON - 400) * 1j),
    # the sea, from far to near
    swell(HORIZON, '#D9A98C', 1920, rise=0),
    wave(378, '#8FA9A0', 60, 6, 20),
    wave(402, '#5F98A0', 76, 9, 50),
    wave(440, '#3F8496', 96, 13, 10),
    wave(494, '#31748A', 120, 18, 70),
    wave(568, '#27647E', 150, 24, 20),
    wave(664, '#1F5673', 180, 28, 110),
    wave(780, '#194A67', 210, 32, 40),
    # the light on the waves
    glitter(SUN, HORIZON + 10, (150, 190, 150, 170, 130, 150, 110, 120, 80, 90, 60), GLOW, 27, .6),
    [glitter(x, y, (40, 24), '#84D3F5', 16, .4)
     for x, y in ((80, 470), (420, 500), (250, 560), (560, 620), (60, 660), (1020, 600),
                  (470, 740))],
    FAR_SHIP,
    # the pier, on which the panel stands
    grounds.deck(1520, 1920, grounds.steps('#B87A45', '#945A34'), '#5A3320', seed=10),
    flat(plate(0, 1504, 1080, 18), '#F0BC78'),
    wash(plate(0, 1522, 1080, 110), 1522, 1632, ('#3A1C14', .55), ('#3A1C14', 0)),
    grounds.pool(540, 1760, 480, 110),
    wash(plate(0, 1720, 1080, 200), 1720, 1920, ('#3A1C14', 0), ('#3A1C14', .5)),
    pen=5)
