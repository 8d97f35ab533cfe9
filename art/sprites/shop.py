"""Draws what the shop shows: heaps of goods, bundles, the energy gauge and the awning."""

from boxes import Box
from dusk import cloud, glitter, swell
from scenery import bunting, far, flyer, tent, wash

# ---------------------------------------------------------------- heaps of goods

# Where the things of a heap lie: x, y and width, from back to front.
HANDFUL = [(36, 46, 70), (92, 46, 70), (64, 80, 88)]
CRATEFUL = [(66, 22, 44), (38, 36, 48), (94, 32, 48), (24, 58, 44), (106, 50, 42), (66, 50, 56)]


def full_crate(good):
    """Returns an open crate that is heaped with goods, and has one of them as its sign."""
    crate = Box(.002, width=88, depth=28)
    rim = crate.top(0, 1, 0, 1, 46)
    return [
        fold(rim, 'wood', depth=0, top='deep'),
        [place(good, x, y, width) for x, y, width in CRATEFUL],
        crate.body('wood', 0, 46),
        [line([crate.at(0, 0, up), crate.at(1, 0, up)], 'wood--', 2.5) for up in (15, 31)],
        [fold(crate.front(left, left + .13, 0, 46), 'canvas', depth=.2, outline=4)
         for left in (0, .87)],
        crate.sign(fold(kite(64, 64, 50), 'spark', outline=8), size=30, up=23)]


GOODS = dict(coins='coins', rubies='ruby', clan_tokens='clan_tokens',
             jewelry_tokens='jewelry_tokens', bells='hunt_trophy')
for name, resource in GOODS.items():
    good = sprite(f'resources/{resource}')
    icon(f'shop/{name}_1', place(good, 64, 66, 112), fit=0)
    icon(f'shop/{name}_2', [place(good, x, y, width) for x, y, width in HANDFUL], fit=0)
    icon(f'shop/{name}_3', full_crate(good))


# ---------------------------------------------------------------- the energy gauge

# The battery of the energy icon, which lies on its side. Its body and its cap are holes: the game
# draws the charge behind them.
BATTERY_BODY = plate(40, 44, 460, 224, 22)
BATTERY_CAP = plate(512, 104, 46, 104, 12)
picture('shop/gauge', 600, 312,
    fold(plate(6, 6, 588, 300, 36) + BATTERY_BODY + BATTERY_CAP,
         (colour('mint'), colour('mint-'), mix('mint-', 'mint--', .5), colour('mint--')),
         depth=.12, outline=8))

# ---------------------------------------------------------------- the page

# The awning over the shop's page. It is high, because on some phones it reaches up behind a notch.
# It begins and ends with half a stripe, which its mirror image beside it completes.
picture('shop/awning', 1080, 320,
    [fold(f'{x} -10  {x + 120} -10  {x + 120} 282  {x + 92} 312  {x + 28} 312  {x} 282', colours,
          f'shade: {x - 9} 246  {x + 129} 246  {x + 129} 330  {x - 9} 330', depth=0, outline=5)
     for x, colours in zip(range(-60, 1080, 120), 5 * ['ember', 'canvas'])])

# What one sees behind Skerry's counter: the market on the quay, by day.
TAR = '#3A1C14'
picture('shop/market', 1080, 420,
    wash(plate(0, 0, 1080, 270), 0, 270, '#2C8CC8', '#5FB8E0', '#B4E2E8'),
    far('#8FD0E8', .3, cloud(560, 130, 240, 'white'), cloud(1000, 100, 220, 'white')),
    swell(256, '#5CC0CC', 420, rise=0), swell(276, '#38A3BA', 420, 70, 8, crest='#8ADCDC'),
    glitter(560, 268, (70, 50), 'white', 18),
    far('#8FD0E8', .25,
        tent(420, 372, 210, 190, 'ember'), tent(960, 376, 260, 240, 'sky'),
        tent(110, 376, 250, 230, 'leaf')),
    [flyer(x, y, size, name, lean)
     for x, y, size, name, lean in ((480, 110, 30, 'spark', -14), (880, 84, 26, 'rose', 12))],
    # the quay, and the posts of the stall
    flat(plate(0, 366, 1080, 60), '#C98C52'), flat(plate(0, 366, 1080, 8), '#F0BE80'),
    bunting(40j, 1080 + 40j, 46, 14, ('ember', 'canvas', 'sky', 'spark'), 40),
    [[flat(plate(x, 0, 44, 420), 'wood-'), flat(plate(x, 0, 9, 420), 'wood+'),
      flat(plate(x + 34, 0, 10, 420), 'wood--')] for x in (-8, 1044)],
    # the shadow of the awning
    wash(plate(0, 0, 1080, 130), 0, 130, (TAR, .6), (TAR, 0)), pen=0)

# Shows that a picture says more when the player touches it.
icon('ui/info_badge',
    fold(ngon(64, 64, 60, 8, 22.5), 'sky', depth=.3),
    flat(plate(55, 56, 18, 44, 4) + ngon(64, 38, 12, 8, 22.5), 'white'),
    pen=9)

# The light behind goods on their card, in the colour that the game gives it.
picture('shop/niche', 128, 128,
    flat(ngon(64, 64, 62, 8, 22.5), 'white', .45),
    flat([[64 + 64j, polar(64, 64, 57, 45 * i - 11), polar(64, 64, 57, 45 * i + 11)]
          for i in range(8)], 'white', .5),
    flat(ngon(64, 64, 40, 8, 22.5), 'white', .4))
