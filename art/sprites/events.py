# Events: their signs, their anomalies, and the pictures of the season passes.
picture('events/harbour_cup', 960, 540,
        [place(sprite(f'backgrounds/harbour_{layer}'), 480, 230, 1000) for layer in ('far', 'mid', 'near')],
        place(sprite('fighters/puffin'), 300, 320, 380), flip(place(sprite('fighters/crab'), 310, 310, 400), 480))

icon('events/kite_fair', [fold(band(path, 7), 'canvas', outline=4)
     for path in ('34 70  44 98  62 120', '94 66  82 96  66 120', '64 60  64 120')],
     [turn(fold(kite(x, y, 36), ramp, outline=5), a, x, y) for x, y, ramp, a in ((26, 44, 'rose', -24),
         (102, 42, 'sky', 24), (64, 30, 'spark', 0))], fold(plate(50, 112, 28, 14, 4), 'wood', outline=5))
icon('events/hunt', sprite('resources/hunt_trophy'), fold(place('crown', 100, 100, 48), 'ember', outline=5))
icon('events/moon', fold('moon', 'frost'), place(sprite('resources/event_tickets_moon'), 88, 84, 72))
icon('events/volcano', fold('| 84 44  108 80  122 122', 'iron', 'ember: 46 30  82 30  76 74  64 62  54 86',
     depth=.5), fold(place('flame', 64, 26, 54), 'ember', 'spark: bottom'))
icon('events/mothership', fold('6 84  122 84  106 112  22 112', 'wood'),
     fold('2 60  22 30  50 26  64 8  92 14  104 36  126 54  112 78  16 78', 'canvas'),
     fold(kite(64, 48, 20), 'sky', outline=5))
icon('events/deep_mine', fold('4 120  14 58  44 22  84 14  116 54  124 120', 'iron'),
     fold('| 64 52  88 72  92 120', 'ink', depth=0), fold(place('pick', 64, 86, 58), 'canvas', outline=5))
icon('events/zombie', sprite('blocks/kelp'), fold(place('moon', 100, 26, 44), 'spark', outline=5))
icon('events/bandits', fold('4 44  16 12  112 12  124 44', 'fang', 'spark: bars'),
     fold(plate(14, 44, 100, 76, 4), 'wood'), fold(plate(28, 56, 72, 34, 4), 'ink', depth=0),
     [place(sprite(name), x, 74, 34) for name, x in (('resources/ruby', 42), ('resources/star', 64),
         ('resources/coins', 86))])
icon('events/calendar', sprite('ui/calendar'))
icon('events/duels', sprite('clan/duel_start'))

ANOMALIES = '''none sky sail, meteorite ember flame, freeze frost crystal, radiation mint sun,
    security_system spark bell, force_field wood crate, antigravity sky gust, rockfall slate miner,
    flashlight spark sun, blockage canvas sail,
    zombie_hand leaf leaf, virus lime drop, super_mutant ember pincer, volcano ember mill, lava ember burst,
    ashes iron crate, repair_block wood hammer, turret leaf coin, dynamite rose star'''
for key, ramp, symbol in map(str.split, ANOMALIES.split(',')):
    icon(f'anomalies/{key}', fold(ngon(64, 64, 60, 4), ramp, depth=.22, top='deep'),
         flat(place(symbol, 64, 64, 48), 'canvas+'))

# A season's picture: its colours, its sign as a great kite, and its tail of small ones.
PASSES = '''kraken iron mint wave, phoenix ember spark feather, dragon leaf rose kite, galaxy lagoon spark star,
    angel sky frost wing, dryad wood leaf leaf, cyber iron sky gear, vampire fang rose moon,
    reactive sky ember bolt'''
for theme, ground, light, symbol in map(str.split, PASSES.split(',')):
    picture(f'events/pass_{theme}', 1080, 480, flat(plate(0, 0, 1080, 480), ground + '--'),
            [flat(f'540 250  {p.real} {p.imag}  {q.real} {q.imag}', ground + '-', .6)
                for p, q in ((polar(540, 250, 900, a), polar(540, 250, 900, a + 12)) for a in range(0, 360, 24))],
            [turn(fold(kite(x, y, r), light if i % 2 else ground, depth=.7), a, x, y)
                for i, (x, y, r, a) in enumerate(((150, 120, 60, -20), (930, 110, 70, 18), (280, 330, 44, -10),
                    (820, 340, 50, 14), (60, 380, 36, -24), (1020, 390, 40, 26)))],
            line('540 440  500 470  570 500', light, 12), fold(kite(540, 230, 220), light, '540 10  540 450',
                '381 197  699 197', outline=9), fold(place(symbol, 540, 210, 150), 'canvas', outline=8))
