"""Draws the icons of perks, of champions' tricks, of talents and of achievements.

All are badges. The frame says the kind: its colours, and how many sides it has. The symbol says
which one it is. Some symbols have a small mark in the corner, which says what happens: "more",
"less".
"""

# ---------------------------------------------------------------- marks and symbols

MARKS = dict(
    guard='shield', plus='plus', fast='bolt', gear='gear', coin='coin',
    up='| 64 12  112 62  84 62  84 116',
    down='| 44 12  44 66  16 66  64 116',
    less='14 48  114 48  114 80  14 80')

# Symbols that consist of several shapes. The plain shapes of ice and of a helmet would say too
# little in one flat colour, so they get a flake, and a visor with a crest.
FLAKE = [branch
         for spoke in around([band('64 64  64 2', 13), band('42 12  64 32  86 12', 11)], 6)
         for branch in spoke]
HELMET = [
    '| 64 22  96 30  114 56  115 62  64 62',                        # the shell
    '| 64 0  73 4  73 26',                                          # the crest
    '| 64 60  72 60  72 96  64 104',                                # the nose guard
    '13 60  28 60  28 82  48 90  48 126  16 106',                   # the cheeks
    '115 60  100 60  100 82  80 90  80 126  112 106']

# A shield with a hole in the shape of a crown: the loops of a hole run the other way round.
GUARD = [SHAPES['shield'] + [loop[::-1] for loop in place('crown', 64, 56, 62)]]
GEARS = [place('gear', 44, 46, 88), place('gear', 100, 98, 56)]
SWORD = '| 64 0  73 14  73 82  92 82  92 93  71 93  71 126'
SWORDS = [turn(SWORD, 45), turn(SWORD, -45)]
# A long chain, as the player draws it on the board.
CHAIN = [band('110 22  64 22  18 64  64 64  110 64  64 106  18 106', 11),
         *[ngon(x, y, 16, 8, 22.5)
           for x, y in ((110, 22), (64, 22), (18, 64), (64, 64), (110, 64), (64, 106), (18, 106))]]
SYMBOLS = dict(crystal=FLAKE, helmet=HELMET, guard=GUARD, gears=GEARS, swords=SWORDS, chain=CHAIN)


def sign(symbol):
    """Returns a symbol in the middle of a badge, with its shadow.

    `symbol` is one of SYMBOLS, or a shape of the kit.
    """
    patches = SYMBOLS.get(symbol, [symbol])
    size = 56 if len(patches) == 1 else 64
    shadow = place([flat(patch, 'ink', .55) for patch in patches], 64, 69, size)
    return [shadow, place([flat(patch, 'canvas+') for patch in patches], 64, 63, size)]


def corner_mark(mark):
    """Returns a small mark in the lower right corner of a badge."""
    return [
        fold(ngon(100, 100, 28, 8, 22.5), 'canvas', depth=.3, outline=6),
        flat(place(MARKS[mark], 100, 100, 30), 'ink')]


def family(folder, colours, text, sides=6):
    """Draws badges that have the same frame.

    The text lists them, separated by commas. 'health heart' draws the badge `health` with a heart,
    and 'health heart:up' also draws the mark `up`.
    """
    frame = badge(colours, 'star', sides)[0]
    for entry in text.split(','):
        key, symbol_and_mark = entry.split()
        symbol, _, mark = symbol_and_mark.partition(':')

        parts = [frame, sign(symbol)]
        if mark:
            parts += corner_mark(mark)
        icon(f'{folder}/{key}', parts)


# ---------------------------------------------------------------- perks

# Attack.
family('bonuses', 'ember', '''
    damage fist, crit_chance star, crit_damage burst, add_attack fist:plus, megaline_damage chain,
    damage_from_health heart:up''')

# Health.
family('bonuses', 'rose', '''
    health heart, health_helmet helmet, health_armor armour, health_boots boot,
    health_equipment armour:plus, healing_between plus, vampiric_hit fish, vampiric_heal fish:up''')

# Defence, and the map and the clan.
family('bonuses', 'slate', '''
    block shield, block_reduce shield:up, dodge feather, reflection bounce,
    reflection_power bounce:up, timeactivity_reduce_workshop cog:fast,
    timeactivity_reduce_takeover kite:fast, timeactivity_reduce_rare star:fast,
    clan_place anchor:plus, random question''')

# Elements: the key, the ramp and the symbol.
for element, colours, symbol in (
        ('fire', 'ember', 'flame'), ('ice', 'frost', 'crystal'), ('poison', 'lime', 'drop'),
        ('electro', 'spark', 'bolt'), ('beast', 'fang', 'paw')):
    family('bonuses', colours, f'''
        line_damage_{element} {symbol}, gadget_damage_{element} {symbol}:gear,
        gadget_reload_{element} {symbol}:fast''')

# Gadgets, and battles against rivals.
family('bonuses', 'sky', '''
    gadget_damage_all gear, gadget_reload_all gear:fast, gadget_add_attack gear:plus,
    pvp_damage fist, pvp_opp_health_reduction heart:down, pvp_opp_damage_reduction fist:down,
    pvp_opp_crit_chance_reduction star:down, pvp_opp_crit_damage_reduction burst:down,
    pvp_opp_block_reduction shield:down, pvp_opp_dodge_reduction feather:down,
    pvp_opp_vampiric_chance_reduction fish:down, pvp_opp_reflect_chance_reduction bounce:down''')

# Coins.
family('bonuses', 'spark', '''
    fight_coins fist:coin, win_coins crown:coin, overkill_coins burst:coin,
    bonushit_coins star:coin, base_coins mill:coin, main_base_coins house:coin,
    time_coins hourglass:coin, gm_capacity_base mill:plus, gm_capacity_mainbase house:plus''')

# Against one people.
family('bonuses', 'wood', '''
    damage_alien wave, damage_bandit gull, damage_engineer gear, damage_security bell,
    damage_miner pick''')

# Against champions.
family('bonuses', 'fang', '''
    boss_damage crown, boss_reduction crown:guard, boss_resistance_reduction shield:less,
    boss_crit_chance star:up, boss_bonus_hit burst:up, boss_miss_first_turn moon,
    boss_resist_off shield:down, boss_health_sub heart:down''')

# Boosters.
family('bonuses', 'leaf', '''
    booster_battery_reload_gadget bolt:plus, booster_battery_gadget_damage bolt:up,
    booster_vortex_x3_bonus whirl:plus, booster_paint_random drop:plus,
    booster_aidkit_reduce_opp plus:down, booster_rage_crit_chance pepper:up,
    booster_rage_health pepper:plus, booster_shield_reflect shield:up,
    booster_hammer_health_take hammer, booster_clock_add_damage hourglass:up,
    booster_heal heart:plus''')

# Only for the Long Round.
family('bonuses', 'mint', '''
    health_before_turn heart:up, resurect_once sun:up, damage_grows_before_turn fist:up,
    rage_health_recovery pepper:plus, soft_blocks_start_destroy crate:less,
    soft_blocks_turn_destroy crate:fast, start_with_shield shield, rage_damage_start pepper,
    start_with_aidkit plus''')

icon('bonuses/start_with_x5_bonus', sprite('figures/wildcard_x5'))

# ---------------------------------------------------------------- champions' tricks

# What makes a champion stronger, and what makes him weaker.
family('buffs', 'ember', '''
    boss_damage fist, boss_health heart:up, boss_increase_damage fist:up,
    boss_damage_low_health heart:fast, boss_rage_at_start flame, boss_crushing_hit burst,
    boss_hits_to_serial bounce, boss_hit_counts fist:plus, additional_boss_resist shield:plus,
    boss_double_dam_off shield, boss_fixed_hits clock, boss_take_health heart:down,
    gadget_slow_recovery gear:down, boss_player_heal_weak plus:down,
    boss_turn_health_recovery fish, boss_rage_health_recovery fish:fast, boss_vortex whirl,
    line_x_soft_blocks crate:down, boss_create_soft_blocks crate:plus,
    soft_block_double_durability crate:up, boss_mine_field sun, boss_poison_blocks drop''')

# ---------------------------------------------------------------- talents

family('talents', 'leaf', '5 shield, 6 feather, 7 star, 1 coin, 13 heart, 14 armour', sides=8)
family('talents', 'sky', '50 flame, 51 crystal, 52 drop, 53 bolt, 54 paw, 10 plus', sides=8)
family('talents', 'ember', '8 burst, 25 bounce, 26 fish, 27 fist, 9 hammer, 24 gear', sides=8)
family('talents', 'fang', '38 crown, 28 guard, 30 chain, 22 helmet, 23 gears, 46 swords', sides=8)

# ---------------------------------------------------------------- achievements


def medal(key, colours, thing):
    """Draws the medal of an achievement: a round frame, and the thing that the player needs for it."""
    icon(f'achievements/{key}', badge(colours, 'star', sides=10)[0], place(thing, 64, 64, 78))


# Each medal shows a sprite.
for colours, things in (
        ('ember', {
            1: 'ui/fight', 2: 'portraits/deckhand', 3: 'figures/fire', 4: 'figures/wildcard_x9',
            5: 'blocks/crate_1', 6: 'map/boat', 7: 'ui/clock'}),
        ('rose', {
            23: 'kinds/gadget_legendary', 24: 'items/glove_frost', 25: 'resources/talents'}),
        ('leaf', {41: 'map/windmill', 42: 'map/cart', 44: 'ui/crown'}),
        ('spark', {
            133: 'shop/coins_1', 134: 'shop/coins_2', 135: 'shop/coins_3', 139: 'boosters/hammer',
            140: 'boosters/paint', 141: 'boosters/heart', 142: 'boosters/shield',
            143: 'boosters/battery', 144: 'boosters/rage', 145: 'boosters/clock',
            146: 'chests/chest_tinker', 147: 'chests/chest_royal', 162: 'chests/chest_video'}),
        ('sky', {61: 'items/banner_anchor', 62: 'resources/free_spins'})):
    for key, name in things.items():
        medal(key, colours, sprite(name))

medal(21, 'rose', fold('heart', 'rose', shine=True))
medal(22, 'rose', fold('burst', 'spark'))
medal(43, 'leaf', fold(kite(64, 64, 60), 'ember'))

# The groups of achievements.
family('achievements', 'ember', 'battle fist', sides=10)
family('achievements', 'rose', 'hero heart', sides=10)
family('achievements', 'leaf', 'map sail', sides=10)
family('achievements', 'spark', 'shop coin', sides=10)
family('achievements', 'sky', 'other star', sides=10)
