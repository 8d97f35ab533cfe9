"""What the hero can own and learn: items, gloves, banners, artifacts, skins and talents. Most of
them improve perks, and this module also sets the cap of each perk."""
from .balance import ELEMENTS, EQUIPMENT, JEWELRY, OPENS, PERK_SIZES, RARITIES, join
from .texts import text

# ---- Items ----

# The gadgets of each element. Players can find the first as soon as the element's slot is open, the
# second 10 levels later, and the third 20 levels later.
GADGETS = dict(
    fire=["lantern", "punch", "cracker"], ice=["whirl", "snow_sling", "ice_bell"],
    poison=["kettle", "bellows", "perfume"], electro=["coil", "magnet", "eel_jar"],
    beast=["whistle", "crab_basket", "ram_horn"],
)
LEVELS_BETWEEN_GADGETS = 10

# The sets of equipment, with the level from which players can find them
SETS = dict(sailcloth=3, lamplight=6, gale=10, diver=16, tide=24, glacier=34)
# Sets that are only in the chest of the same name. All their pieces are legendary.
CHEST_SETS = ["predator", "warrior"]
CHEST_SETS_LEVEL = 5

# Common and rare jewels. Legendary jewels always belong to a collection.
JEWELS = ["tide", "frost", "ember"]
# The collections of legendary jewels, with the reward for a complete collection
COLLECTIONS = dict(kraken=dict(gloves_id=13), phoenix=dict(banner_id=4), dragon=dict(banner_id=5),
                   galaxy=dict(banner_id=6))
# The five pieces of a collection, and what kind of jewel each is
PIECES = dict(ring1="ring", ring2="ring", bracelet1="bracelet", bracelet2="bracelet",
              necklace="necklace")

SKINS = ["male", "female", "puffin", "diver", "keeper", "baker"]
FIRST_SKINS = ["male", "female"]  # the skins that every player has


def gadgets():
    items = []
    for element, keywords in GADGETS.items():
        level = OPENS["gadget"][element]
        for keyword in keywords:
            items.append(dict(keyword=keyword, slot=element, level=level, rarity=RARITIES))
            level += LEVELS_BETWEEN_GADGETS
    return items


def equipment():
    items = []
    for keyword, set_level in SETS.items():
        for piece in EQUIPMENT:
            level = max(set_level, OPENS["equipment"][piece])
            items.append(dict(keyword=keyword, type=piece, level=level, rarity=RARITIES,
                              chest=False))

    for keyword in CHEST_SETS:
        for piece in EQUIPMENT:
            level = max(CHEST_SETS_LEVEL, OPENS["equipment"][piece])
            items.append(dict(keyword=keyword, type=piece, level=level, rarity=["legendary"],
                              chest=True))
    return items


def jewelry():
    items = []
    for keyword in JEWELS:
        for kind in JEWELRY:
            level = OPENS["jewelry"][kind]
            items.append(dict(keyword=keyword, type=kind, level=level, rarity=["common", "rare"]))

    for collection in COLLECTIONS:
        for piece, kind in PIECES.items():
            level = OPENS["jewelry"][kind]
            keyword = f"{collection}_{piece}"
            items.append(dict(keyword=keyword, type=kind, level=level, rarity=["legendary"]))
    return items


def items():
    """Returns the kinds of items that players can find, and the level from which they find each.
    Only the server reads this file. The client gets an item's data when the player finds it."""
    return dict(gadgets=gadgets(), equipment=equipment(), jewelry=jewelry(), skins=SKINS)


# ---- Perks ----

# All perks whose values are per cent, by their size in PERK_SIZES
PERKS = dict(
    chance="""crit_chance block dodge add_attack reflection vampiric_hit gadget_add_attack
              boss_crit_chance booster_rage_crit_chance""",
    amount="""damage health megaline_damage healing_between gadget_damage_all gadget_damage_fire
              gadget_damage_ice gadget_damage_poison gadget_damage_electro gadget_damage_beast
              health_helmet health_armor health_boots health_equipment vampiric_heal
              damage_from_health boss_damage boss_bonus_hit pvp_damage damage_alien damage_bandit
              damage_engineer damage_security damage_miner block_reduce reflection_power
              booster_heal booster_shield_reflect booster_clock_add_damage
              booster_battery_gadget_damage booster_rage_health health_before_turn
              damage_grows_before_turn rage_health_recovery rage_damage_start""",
    strong="crit_damage",
    element="""line_damage_fire line_damage_ice line_damage_poison line_damage_electro
               line_damage_beast""",
    coins="""fight_coins win_coins overkill_coins bonushit_coins base_coins main_base_coins
             time_coins gm_capacity_base gm_capacity_mainbase""",
    lower="""boss_reduction boss_resistance_reduction boss_health_sub pvp_opp_health_reduction
             pvp_opp_damage_reduction pvp_opp_crit_chance_reduction pvp_opp_crit_damage_reduction
             pvp_opp_block_reduction pvp_opp_dodge_reduction pvp_opp_vampiric_chance_reduction
             pvp_opp_reflect_chance_reduction booster_aidkit_reduce_opp booster_hammer_health_take
             timeactivity_reduce_workshop timeactivity_reduce_takeover timeactivity_reduce_rare""",
)

# The size of each perk: "chance" for "block"
SIZE_OF = {}
for _size, _perks in PERKS.items():
    SIZE_OF.update(dict.fromkeys(_perks.split(), _size))

# Perks whose values are whole numbers, for example of turns or figures, with their caps
COUNTS = dict(
    gadget_reload_fire=10, gadget_reload_ice=10, gadget_reload_poison=10, gadget_reload_electro=10,
    gadget_reload_beast=10, gadget_reload_all=10, clan_place=20, booster_battery_reload_gadget=5,
    booster_vortex_x3_bonus=5, booster_paint_random=3, boss_miss_first_turn=1, boss_resist_off=3,
    resurect_once=1, soft_blocks_start_destroy=10, soft_blocks_turn_destroy=3, start_with_shield=1,
    start_with_aidkit=1, start_with_x5_bonus=3,
)

# Perks with another cap than their size has. `healing_between` restores health between two
# opponents, so more than 100 per cent would have no effect.
OWN_CAPS = dict(healing_between=100)


def perks_limit():
    caps = {perk: PERK_SIZES[size]["cap"] for perk, size in SIZE_OF.items()}
    caps.update(OWN_CAPS)
    caps.update(COUNTS)
    return dict(items=[dict(keyword=perk, value=str(cap)) for perk, cap in caps.items()])


# ---- Gloves and banners ----

# Each pair has its id, its keyword, its type, and up to three perks.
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
GLOVES_FOR_SALE = [1, 2, 3, 4, 5]
GLOVES_SWITCHED_OFF = [9]
GLOVES_PRICES = [300, 500, 900]  # in rubies, for the first, second and third star

# Gloves whose perks have other values than usual. Number 8 improves the two most important perks,
# damage and health, so each of them grows a little less.
OWN_GLOVES_VALUES = {8: [4, 7, 10]}


def gloves_values(number, perk):
    """Returns how much the gloves improve the perk with one, two and three stars."""
    if number in OWN_GLOVES_VALUES:
        return OWN_GLOVES_VALUES[number]
    return PERK_SIZES[SIZE_OF[perk]]["gloves"]


def gloves_entry(number, keyword, kind, perks):
    status = "off" if number in GLOVES_SWITCHED_OFF else "on"
    entry = dict(id=number, keyword=keyword, type=kind, status=status)

    # The file has fields for three perks. Those that the gloves don't need are empty.
    for place in (1, 2, 3):
        has_perk = place <= len(perks)
        perk = perks[place - 1] if has_perk else ""
        values = gloves_values(number, perk) if has_perk else []
        entry[f"bonus{place}"] = perk
        entry[f"value{place}"] = values[0] if has_perk else 0
        entry[f"values{place}"] = join(values)

    prices = GLOVES_PRICES if number in GLOVES_FOR_SALE else [0, 0, 0]
    entry.update(values="", points="", prices=join(prices))
    return entry


def gloves():
    entries = [gloves_entry(number, keyword, kind, perks.split())
               for number, keyword, kind, perks in GLOVES]
    return dict(items=entries)


# The perks and the names of the banners, whose ids are 1 to 6
BANNERS = [("win_coins", "kite"), ("block", "anchor"), ("dodge", "gull"), ("health", "sun"),
           ("crit_damage", "storm"), ("damage", "star")]


def banners():
    entries = []
    for number, (perk, name) in enumerate(BANNERS, 1):
        values = PERK_SIZES[SIZE_OF[perk]]["banner"]
        entries.append(dict(id=number, status="on", bonus=perk, value1=values[0], value2=values[1],
                            value3=values[2], name=f"banner_{name}"))
    return dict(items=entries)


# ---- Artifacts ----

# The artifacts, whose ids are 1 to 9. Each has the event in which players find its pieces, and its
# strength at levels 1 to 5. docs/world.md says what each artifact does.
ARTIFACTS = [
    ("bandits", [20, 30, 40, 50, 60]), ("hunt", [1, 2, 3, 4, 5]), ("hunt_2", [1, 2, 3, 4, 5]),
    ("moon", [10, 15, 20, 25, 30]), ("deep_mine", [1, 2, 3, 4, 5]),
    ("zombie", [10, 15, 20, 25, 30]), ("volcano", [10, 13, 16, 20, 25]),
    ("mothership", [2, 4, 6, 8, 10]), ("hunt_3", [10, 15, 20, 25, 30]),
]


def artifacts():
    entries = [dict(id=number, event_key=event, state="on", limits=join(strengths))
               for number, (event, strengths) in enumerate(ARTIFACTS, 1)]
    return dict(artifacts=entries)


# ---- Talents ----

# The rows of talents, in the order of the page. Each row begins with the points that the player
# must have spent before he can learn its talents. Then come the ids of the talents, each with the
# perk that it improves. Some talents have an effect of their own instead of a perk. For these, the
# second number says how much each level adds.
TALENTS = {
    0: {5: "block", 6: "dodge", 7: "crit_chance", 1: "win_coins", 13: "healing_between", 14: 4},
    6: {50: "line_damage_fire", 51: "line_damage_ice", 52: "line_damage_poison",
        53: "line_damage_electro", 54: "line_damage_beast", 10: 3},
    14: {8: "crit_damage", 25: "reflection", 26: "vampiric_hit", 27: "add_attack", 9: 1, 24: 1},
    24: {38: "boss_damage", 28: "boss_reduction", 30: "megaline_damage", 22: 4,
         23: "gadget_add_attack", 46: "pvp_opp_health_reduction"},
}

# Talents that players can't learn yet. The file must contain them, too.
UNUSED_TALENTS = {
    2: "base_coins", 3: "main_base_coins", 4: "time_coins", 11: 2, 12: 3, 15: 2, 16: 2,
    17: "damage_alien", 18: "damage_bandit", 19: "damage_miner", 20: "damage_security", 21: 2,
    29: "damage_engineer", 31: "reflection_power", 32: "vampiric_heal", 33: "gadget_damage_fire",
    34: "gadget_damage_ice", 35: "gadget_damage_poison", 36: "gadget_damage_electro",
    37: "gadget_damage_beast", 39: "boss_crit_chance", 40: "boss_bonus_hit",
    41: "boss_resistance_reduction", 42: "pvp_opp_block_reduction", 43: "pvp_opp_dodge_reduction",
    44: "pvp_opp_vampiric_chance_reduction", 45: "pvp_opp_reflect_chance_reduction",
    47: "pvp_opp_damage_reduction", 48: "pvp_opp_crit_chance_reduction",
    49: "pvp_opp_crit_damage_reduction",
}
UNUSED_TALENTS_OPEN_POINTS = 24

TALENT_PRICES = [1, 1, 2, 2, 3]  # in talent points, for levels 1 to 5
OWN_TALENT_PRICES = {24: [3]}  # talent 24 has only one level
# What the player can choose the talent for: a kind of equipment, or an element
TALENT_CHOICES = {14: EQUIPMENT, 24: ELEMENTS}


def talent(number, effect, open_points, state):
    """Returns the file's entry for a talent. `effect` is a perk, or the value of one level."""
    is_perk = isinstance(effect, str)
    value_per_level = PERK_SIZES[SIZE_OF[effect]]["talent"] if is_perk else effect
    prices = OWN_TALENT_PRICES.get(number, TALENT_PRICES)
    max_level = len(prices)
    values = [value_per_level * level for level in range(1, max_level + 1)]

    return dict(id=number, max_lvl=max_level, values=join(values), points=join(prices),
                open_pts=open_points, selector=join(TALENT_CHOICES.get(number, [])), state=state,
                name=text(f"Talent.Name.{number}", f"talent {number}"))


def talents():
    entries = []
    for open_points, row in TALENTS.items():
        for number, effect in row.items():
            entries.append(talent(number, effect, open_points, "on"))
    for number, effect in UNUSED_TALENTS.items():
        entries.append(talent(number, effect, UNUSED_TALENTS_OPEN_POINTS, "off"))
    return dict(items=entries)


def files():
    return dict(items=items(), perks_limit=perks_limit(), gloves=gloves(), banners=banners(),
                artifacts=artifacts(), talents=talents())
