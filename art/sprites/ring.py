# The battle screen. The ribbon is white: the game colours it.
picture('ui/battle_ribbon', 820, 190,
        pair(fold('6 58  150 58  150 182  6 182  48 120', soft('white', .3, '--'), depth=.2), 410),
        fold(plate(92, 8, 636, 142, 20), 'white', depth=.22), pen=8)
