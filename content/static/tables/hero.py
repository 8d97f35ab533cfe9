"""What Pip wears, knows and carries: gloves, banners, artifacts, talents and the caps of all perks."""
from .balance import ELEMENTS, EQUIPMENT, JEWELRY, OPENS, PERK_SIZES, RARITIES, join
from .texts import text

# Gadgets by element: one when the slot opens, the next 10 and 20 levels later
GADGETS = dict(
    fire=["lantern", "punch", "cracker"], ice=["whirl", "snow_sling", "ice_bell"],
    poison=["kettle", "bellows", "perfume"], electro=["coil", "magnet", "eel_jar"],
    beast=["whistle", "crab_basket", "ram_horn"],
)
# Equipment sets by the level from which they drop; chest sets are legendary and come out of the chest of their name
SETS = dict(sailcloth=3, lamplight=6, gale=10, diver=16, tide=24, glacier=34)
CHEST_SETS = ["predator", "warrior"]
# Everyday jewels are common or rare; a legendary jewel is always a piece of a collection
JEWELS = ["tide", "frost", "ember"]
COLLECTIONS = dict(kraken=dict(gloves_id=13), phoenix=dict(banner_id=4), dragon=dict(banner_id=5),
                   galaxy=dict(banner_id=6))  # and what all five pieces bring
PIECES = dict(ring1="ring", ring2="ring", bracelet1="bracelet", bracelet2="bracelet", necklace="necklace")
SKINS = ["male", "female", "puffin", "diver", "keeper", "baker"]
FIRST_SKINS = ["male", "female"]


def items():
    """What can drop, and from which level on. The game itself learns of an item when it drops."""
    return dict(
        gadgets=[dict(keyword=keyword, slot=element, level=OPENS["gadget"][element] + 10 * step, rarity=RARITIES)
                 for element, row in GADGETS.items() for step, keyword in enumerate(row)],
        equipment=[dict(keyword=keyword, type=piece, level=max(level, OPENS["equipment"][piece]),
                        rarity=["legendary"] if keyword in CHEST_SETS else RARITIES, chest=keyword in CHEST_SETS)
                   for keyword, level in (SETS | dict.fromkeys(CHEST_SETS, 5)).items() for piece in EQUIPMENT],
        jewelry=[dict(keyword=keyword, type=kind, level=OPENS["jewelry"][kind], rarity=["common", "rare"])
                 for keyword in JEWELS for kind in JEWELRY]
                + [dict(keyword=f"{collection}_{piece}", type=kind, level=OPENS["jewelry"][kind], rarity=["legendary"])
                   for collection in COLLECTIONS for piece, kind in PIECES.items()],
        skins=SKINS)


# Every perk by the size it comes in (PERK_SIZES); "count" perks are whole things and have a cap of their own
PERKS = dict(
    chance="""crit_chance block dodge add_attack reflection vampiric_hit gadget_add_attack boss_crit_chance
              booster_rage_crit_chance""",
    amount="""damage health megaline_damage healing_between gadget_damage_all gadget_damage_fire gadget_damage_ice
              gadget_damage_poison gadget_damage_electro gadget_damage_beast health_helmet health_armor health_boots
              health_equipment vampiric_heal damage_from_health boss_damage boss_bonus_hit pvp_damage damage_alien
              damage_bandit damage_engineer damage_security damage_miner block_reduce reflection_power booster_heal
              booster_shield_reflect booster_clock_add_damage booster_battery_gadget_damage booster_rage_health
              health_before_turn damage_grows_before_turn rage_health_recovery rage_damage_start""",
    strong="crit_damage",
    element="line_damage_fire line_damage_ice line_damage_poison line_damage_electro line_damage_beast",
    coins="""fight_coins win_coins overkill_coins bonushit_coins base_coins main_base_coins time_coins gm_capacity_base
             gm_capacity_mainbase""",
    lower="""boss_reduction boss_resistance_reduction boss_health_sub pvp_opp_health_reduction
             pvp_opp_damage_reduction pvp_opp_crit_chance_reduction pvp_opp_crit_damage_reduction
             pvp_opp_block_reduction pvp_opp_dodge_reduction pvp_opp_vampiric_chance_reduction
             pvp_opp_reflect_chance_reduction booster_aidkit_reduce_opp booster_hammer_health_take
             timeactivity_reduce_workshop timeactivity_reduce_takeover timeactivity_reduce_rare""",
)
PERKS = {size: words.split() for size, words in PERKS.items()}
COUNTS = dict(
    gadget_reload_fire=10, gadget_reload_ice=10, gadget_reload_poison=10, gadget_reload_electro=10,
    gadget_reload_beast=10, gadget_reload_all=10, clan_place=20, booster_battery_reload_gadget=5,
    booster_vortex_x3_bonus=5, booster_paint_random=3, boss_miss_first_turn=1, boss_resist_off=3, resurect_once=1,
    soft_blocks_start_destroy=10, soft_blocks_turn_destroy=3, start_with_shield=1, start_with_aidkit=1,
    start_with_x5_bonus=3,
)
CAPS = dict(healing_between=100)  # nobody rests to more than full health

SIZE_OF = {perk: size for size, perks in PERKS.items() for perk in perks}


def perks_limit():
    caps = {perk: CAPS.get(perk, PERK_SIZES[size]["cap"]) for perk, size in SIZE_OF.items()} | COUNTS
    return dict(items=[dict(keyword=perk, value=str(cap)) for perk, cap in caps.items()])


# Number, key, kind, perks. "shop" gloves cost rubies, the others are earned.
SHOP_PRICES = [300, 500, 900]
GLOVES = [
    (0, "harbour", "common", ""),
    (1, "storm", "common", "line_damage_electro"),
    (2, "frost", "common", "line_damage_ice"),
    (3, "oven", "common", "line_damage_fire"),
    (4, "nettle", "common", "line_damage_poison"),
    (5, "paw", "common", "line_damage_beast"),
    (6, "crab", "common", "block"),
    (7, "predator", "elite", "crit_chance crit_damage"),
    (8, "warrior", "elite", "damage health"),
    (9, "pen_pal", "friend", "fight_coins"),
    (10, "moonlit", "event", "healing_between"),
    (11, "long_round", "event", "boss_damage"),
    (12, "chimney", "event", "gadget_damage_all"),
    (13, "kraken", "jewelry", "add_attack"),
]
FOR_SALE = [1, 2, 3, 4, 5]
OFF = [9]
OWN_SIZES = {8: [4, 7, 10]}  # the Champion's Gloves raise two big things at once, so each a little less


def gloves():
    def pair(number, keyword, kind, perks):
        perks = perks.split()
        entry = dict(id=number, keyword=keyword, type=kind, status="off" if number in OFF else "on")
        for place in (1, 2, 3):
            perk = perks[place - 1] if place <= len(perks) else ""
            sizes = OWN_SIZES.get(number) or PERK_SIZES[SIZE_OF[perk]]["gloves"] if perk else []
            entry |= {f"bonus{place}": perk, f"value{place}": sizes[0] if sizes else 0, f"values{place}": join(sizes)}
        return entry | dict(values="", points="", prices=join(SHOP_PRICES if number in FOR_SALE else [0, 0, 0]))
    return dict(items=[pair(*row) for row in GLOVES])


# Perk and name of banners 1 to 6
BANNERS = [("win_coins", "kite"), ("block", "anchor"), ("dodge", "gull"), ("health", "sun"), ("crit_damage", "storm"),
           ("damage", "star")]


def banners():
    def banner(number, perk, name):
        first, second, third = PERK_SIZES[SIZE_OF[perk]]["banner"]
        return dict(id=number, status="on", bonus=perk, value1=first, value2=second, value3=third, name=f"banner_{name}")
    return dict(items=[banner(number, *row) for number, row in enumerate(BANNERS, 1)])


# The event that brings artifacts 1 to 9, and what they do at levels 1 to 5
ARTIFACTS = [
    ("bandits", [20, 30, 40, 50, 60]), ("hunt", [1, 2, 3, 4, 5]), ("hunt_2", [1, 2, 3, 4, 5]),
    ("moon", [10, 15, 20, 25, 30]), ("deep_mine", [1, 2, 3, 4, 5]), ("zombie", [10, 15, 20, 25, 30]),
    ("volcano", [10, 13, 16, 20, 25]), ("mothership", [2, 4, 6, 8, 10]), ("hunt_3", [10, 15, 20, 25, 30]),
]


def artifacts():
    return dict(artifacts=[dict(id=number, event_key=event, state="on", limits=join(steps))
                           for number, (event, steps) in enumerate(ARTIFACTS, 1)])


# Talents by the points spent before they open, in the order of the page: number and what one level is worth
TALENT_PRICES = [1, 1, 2, 2, 3]
TALENTS = {
    0: {5: "block", 6: "dodge", 7: "crit_chance", 1: "win_coins", 13: "healing_between", 14: 4},
    6: {50: "line_damage_fire", 51: "line_damage_ice", 52: "line_damage_poison", 53: "line_damage_electro",
        54: "line_damage_beast", 10: 3},
    14: {8: "crit_damage", 25: "reflection", 26: "vampiric_hit", 27: "add_attack", 9: 1, 24: 1},
    24: {38: "boss_damage", 28: "boss_reduction", 30: "megaline_damage", 22: 4, 23: "gadget_add_attack",
         46: "pvp_opp_health_reduction"},
}
ONE_LEVEL = {24: 3}  # a thing you either have or not, and its price
TALENT_CHOICES = {14: EQUIPMENT, 24: ELEMENTS}
# Talents that nobody is offered yet. They still need their entry; a number without a meaning counts as an amount.
SLEEPING_TALENTS = {
    2: "base_coins", 3: "main_base_coins", 4: "time_coins", 11: 2, 12: 3, 15: 2, 16: 2, 17: "damage_alien",
    18: "damage_bandit", 19: "damage_miner", 20: "damage_security", 21: 2, 29: "damage_engineer",
    31: "reflection_power", 32: "vampiric_heal", 33: "gadget_damage_fire", 34: "gadget_damage_ice",
    35: "gadget_damage_poison", 36: "gadget_damage_electro", 37: "gadget_damage_beast", 39: "boss_crit_chance",
    40: "boss_bonus_hit", 41: "boss_resistance_reduction", 42: "pvp_opp_block_reduction",
    43: "pvp_opp_dodge_reduction", 44: "pvp_opp_vampiric_chance_reduction", 45: "pvp_opp_reflect_chance_reduction",
    47: "pvp_opp_damage_reduction", 48: "pvp_opp_crit_chance_reduction", 49: "pvp_opp_crit_damage_reduction",
}


def talents():
    def talent(number, worth, opens, state):
        step = worth if isinstance(worth, int) else PERK_SIZES[SIZE_OF[worth]]["talent"]
        prices = [ONE_LEVEL[number]] if number in ONE_LEVEL else TALENT_PRICES
        return dict(id=number, max_lvl=len(prices), values=join(step * level for level in range(1, len(prices) + 1)),
                    points=join(prices), open_pts=opens, selector=join(TALENT_CHOICES.get(number, [])),
                    state=state, name=text(f"Talent.Name.{number}", f"talent {number}"))
    awake = [talent(number, worth, opens, "on") for opens, row in TALENTS.items() for number, worth in row.items()]
    return dict(items=awake + [talent(number, worth, 24, "off") for number, worth in SLEEPING_TALENTS.items()])


def files():
    return dict(items=items(), perks_limit=perks_limit(), gloves=gloves(), banners=banners(), artifacts=artifacts(), talents=talents())
