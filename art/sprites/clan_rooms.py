# The rooms of a sea fort besides the fort itself.
icon('clan/barracks', [fold(plate(x, 10, 14, 112, 3), 'wood', outline=5) for x in (4, 110)],
     line('12 34  28 52', 'wood+', 6), line('116 34  100 52', 'wood+', 6),
     fold('22 48  44 70  64 76  84 70  106 48  100 88  64 106  28 88', 'canvas', 'rose: 52 0  76 0  76 130  52 130'))
icon('clan/lab', sprite('figures/poison'), fold(place('star', 98, 98, 40), 'spark', outline=5))
icon('clan/gym', fold(plate(54, -8, 20, 30, 3), 'iron', outline=5),
     fold('| 92 18  100 40  100 104  88 122', 'ember', 'canvas: 0 74  128 74  128 92  0 92'),
     flat(place('fist', 64, 50, 34), 'canvas+'))
icon('clan/research', turn(fold('6 24  44 14  84 26  122 14  122 100  84 112  44 100  6 110', 'canvas',
     'sky: 84 0  130 0  130 130  84 130', '44 14  44 100', '84 26  84 112'), -6),
     line('24 82  42 60  62 72  90 44', 'ember', 6), line('82 36  98 52', 'ember', 7),
     line('98 36  82 52', 'ember', 7))
icon('clan/ring', sprite('map/arena', sky='rose'))
icon('clan/vault', chest('wood', 'iron', 'spark'), place(sprite('shop/coins_2'), 96, 100, 62))
icon('clan/intel', fold(place('gull', 64, 34, 120), 'canvas'), fold(plate(30, 62, 68, 48, 5), 'sky', depth=.2),
     line('34 66  64 90  94 66', 'ink', 5), gem(64, 90, 9, 'ember'))
icon('clan/engineering', fold('gear', 'iron', depth=.4), fold(place('gear', 96, 92, 62), 'slate', depth=.4))
icon('clan/factory', fold('6 122  6 60  64 22  122 60  122 122', 'wood'),
     fold('26 122  26 74  102 74  102 122', 'ink', depth=0),
     fold(kite(64, 96, 34), 'leaf', '64 62  64 130', '40 91  88 91', outline=5))
