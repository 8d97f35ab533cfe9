# Leagues: a kite with more and more tails.
TAILS = ([0], [-15, 15], [-27, 0, 27], [-39, -13, 13, 39])
for i, (name, ramp) in enumerate(dict(calm='slate', breeze='leaf', gust='mint', gale='sky', squall='fang',
        storm='rose', tempest='ember', eye='spark').items()):
    ends = [turn(fold('60 84  68 84  74 130  64 121  54 130', ramp if i % 2 else 'canvas', outline=5), -a, 64, 84)
        for a in TAILS[i // 2]]
    icon(f'leagues/{name}', ends, pair(fold(place('wing', 108, 42, 50, -20), 'canvas')) if i > 5 else [],
         fold(kite(64, 46, 50), ramp, '64 -4  64 96', '28 38  100 38', shine=True),
         gem(64, 39, 13, 'spark' if ramp != 'spark' else 'rose') if i > 2 else [],
         fold(place('crown', 64, 0, 42), 'spark', outline=5) if i == 7 else [])

# Duel emblems: a boat in the metal of the place. Where a season brought none, all of it is grey.
for name, ramp in dict(bronze='wood', silver='slate', gold='spark', platinum=('#FFFFFF', '#E6DDFF', '#B9A8F0', '#7F6BC0'), diamond='frost',
        none='iron').items():
    icon(f'clan/sail_{name}', fold('62 0  94 7  62 15', 'iron' if name == 'none' else 'ember', depth=0, outline=4),
         fold('59 0  65 0  68 92  56 92', 'iron' if name == 'none' else 'wood', depth=0, outline=4),
         fold('56 12  57 84  6 84  18 62  38 40', ramp), fold('70 24  90 42  108 62  116 84  69 84', ramp),
         fold('0 84  128 84  122 98  102 124  26 124  8 100', ramp, depth=.25))
for place_, ramp in enumerate(('spark', 'slate', 'wood'), 1):
    icon(f'clan/top_{place_}', fold('24 60  52 68  44 124  32 108  14 112', 'fang'),
         fold('104 60  76 68  84 124  96 108  114 112', 'fang'),
         fold(ngon(64, 50, 48, 10), ramp, depth=.3, top='deep'),
         flat([[None, '54 26  70 26  70 76  56 76  56 42  46 44',
             '44 36  54 24  74 24  84 36  82 48  62 64  84 64  84 76  44 76  44 64  68 44  66 38  58 38  54 44',
                '44 26  82 26  82 38  70 46  84 56  82 70  72 78  52 78  42 70  52 62  58 66  68 66  70 60  66 56  '
                '54 56  54 46  62 38  44 38'][place_]][0], 'canvas+'))

icon('clan/fort', fold('14 20  30 20  30 34  46 34  46 20  82 20  82 34  98 34  98 20  114 20  114 62  106 70  '
     '112 122  16 122  22 70  14 62', 'slate'),
     fold('| 78 84  78 122', 'fang', outline=5), fold('60 -14  66 -14  98 0  66 14  66 22  60 22', 'fang', outline=5))
icon('clan/build_start', fold('| 118 54  106 120', 'slate', '10 76  118 76', '14 98  112 98', '64 54  64 76',
     '40 76  40 98', '88 76  88 98'), turn(place([
     fold(plate(56, 40, 16, 80, 3), 'wood'), fold('| 96 14  104 26  100 44', 'iron',
         'spark: 52 0  76 0  76 50  52 50')], 76, 38, 90), 40, 76, 38))
icon('clan/build_speedup', fold(ngon(64, 68, 52, 10), 'sky', depth=.25),
     fold(ngon(64, 68, 38, 10), 'canvas', depth=0, outline=4), fold(plate(54, 2, 20, 16, 4), 'sky', outline=5),
     fold(place('bolt', 64, 68, 62), 'spark', outline=5))
cross = [turn(place(glove('ember'), 38, 56, 76), 35, 38, 56),
    turn(place(flip(place(glove('sky'), 64, 64, 110)), 90, 56, 76), -35, 90, 56)]
icon('clan/duel_start', cross)
icon('clan/duel_win', place(cross, 64, 84, 110), fold(place('crown', 64, 22, 62), 'spark', outline=5))
icon('clan/duel_lose', fold('64 4  92 20  64 34  92 46', 'slate', outline=5),
     fold(plate(56, 4, 10, 118, 3), 'wood', outline=5), fold(plate(28, 104, 72, 18, 5), 'iron'),
     fold('66 8  118 18  100 40  114 62  66 66', 'slate'))
icon('clan/duel_full', sprite('resources/trophies'), fold(ngon(100, 100, 27, 8, 22.5), 'leaf', depth=.3),
     line('88 100  97 109  112 91', 'white', 8))
icon('clan/duel_season', fold(plate(12, 20, 104, 98, 12), 'canvas', 'fang: top'),
     fold(plate(32, 8, 12, 24, 4), 'iron', outline=5), fold(plate(84, 8, 12, 24, 4), 'iron', outline=5),
     fold(place('sail', 64, 80, 58), 'spark', outline=5))
