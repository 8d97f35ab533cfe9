"""Draws a round sign for each location where battles are fought.

`art/draw art/sprites/locations.py` writes the sprites in `locations`.
"""


def place_sign(name, sky, *parts):
    """Writes a sign: a plate in the ramp `sky`, and parts on it, each of which fills the plate."""
    icon(f'locations/{name}',
         fold(ngon(64, 64, 60, 8, 22.5), sky, depth=.18, top='deep'),
         [place(part, 64, 64, 80) for part in parts], fit=0)


# A boat with two sails.
place_sign('harbour', 'fang',
           [fold('56 0  56 74  8 74', 'canvas'), fold('68 14  112 74  68 74', 'ember'),
            fold('0 82  124 82  100 112  24 112', 'wood')])

# Two reeds, and a hut on stilts with a lit window.
place_sign('marsh', 'leaf',
           [[fold(f'{x} {y}  {x + 12} {y}  {x + 12} 112  {x} 112', 'lime', outline=5)
             for x, y in ((14, 44), (98, 36))],
            fold('30 50  64 20  98 50  90 90  38 90', 'wood'),
            [fold(plate(x, 88, 10, 30), 'wood', outline=5) for x in (38, 80)],
            gem(64, 66, 13, 'spark')])

# Cliffs, and a gull above them.
place_sign('gull_cliffs', 'sky',
           [fold('0 110  24 40  44 62  70 14  92 58  108 46  126 110', 'slate'),
            fold(place('gull', 38, 10, 70), 'canvas', outline=5)])

place_sign('mill_terraces', 'spark', sprite('map/windmill'))
place_sign('glacier', 'sky', fold('crystal', 'frost'))

# A bottle with a cork. Its label shows a gust of wind.
place_sign('cape', 'mint',
           [fold('| 76 0  76 28  96 48  96 116  88 122', 'mint',
                 'canvas: 0 66  128 66  128 96  0 96'),
            fold(plate(50, -10, 28, 18, 4), 'wood', outline=5),
            flat(place('gust', 64, 81, 28), 'slate-')])

place_sign('arena', 'sky', sprite('map/arena'))
place_sign('lighthouse', 'iron', sprite('map/lighthouse'))
place_sign('open_sea', 'lagoon', fold('wave', 'sky'))
