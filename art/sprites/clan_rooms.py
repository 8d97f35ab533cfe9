"""Draws things that stand in the rooms of a sea fort."""
from boxes import chest

# A folded map with a route to a cross.
icon('clan/research',
    turn(fold('6 24  44 14  84 26  122 14  122 100  84 112  44 100  6 110', 'canvas',
              'sky: 84 0  130 0  130 130  84 130', '44 14  44 100', '84 26  84 112'), -6),
    line('24 82  42 60  62 72  90 44', 'ember', 6),
    line('82 36  98 52', 'ember', 7),
    line('98 36  82 52', 'ember', 7))

icon('clan/vault', chest('wood', 'iron', 'spark'), place(sprite('shop/coins_2'), 96, 100, 62))

# A level of a room that is built.
icon('clan/level', fold(kite(64, 64, 58), 'spark', depth=.25), pen=14)
