"""The battles of the campaign and of the map: their locations and their opponents. Also what all
chests can hold, and the colours of the board, which depend on the location."""

# ---- Opponents ----

# Each opponent belongs to one of these groups. Each group resists one element.
RESISTED_BY_GROUP = dict(alien="ice", bandit="beast", engineer="electro", security="poison",
                         miner="fire")

# The chapters of the campaign. Each has its location, its boss, and its other opponents with their
# groups. A boss has a keyword, the element that he is weak to, and the elements that he resists.
CHAPTERS = [
    ("harbour", ("crab", "electro", "ice"),
     dict(deckhand="security", chip_gull="bandit", barrel="alien")),
    ("marsh", ("toad", "fire", "poison"), dict(brute="miner", lamp_moth="security", newt="alien")),
    ("gull_cliffs", ("ram", "poison", "beast,fire"),
     dict(ledge_goat="miner", magpie="bandit", nest_guard="security")),
    ("mill_terraces", ("grindstone", "beast", "poison,electro"),
     dict(tin_miller="engineer", welder="engineer", scarecrow="engineer")),
    ("glacier", ("walrus", "fire", "ice,beast"),
     dict(penguin="miner", snow_fox="bandit", seal="security")),
    ("cape", ("doldrum", "electro", "ice,poison,fire"),
     dict(bottler="engineer", jelly="alien", grey_runner="bandit")),
]

# The bosses that only appear in events and on the map
OTHER_BOSSES = [
    ("angler", "electro", "poison"), ("thunder_crow", "ice", "electro"),
    ("furnace_eel", "ice", "fire,electro"), ("kite_dragon", "fire", "beast,poison"),
]


def boss_entry(keyword, weak_to, resists):
    return dict(keyword=keyword, group="", type="boss", double_damage=weak_to, resist=resists)


def bots():
    entries = []
    for chapter, (_, boss, opponents) in enumerate(CHAPTERS, 1):
        for keyword, group in opponents.items():
            # Opponents of the first chapter don't resist any element yet.
            resists = RESISTED_BY_GROUP[group] if chapter > 1 else ""
            entries.append(dict(keyword=keyword, group=group, type="", double_damage="",
                                resist=resists))
        entries.append(boss_entry(*boss))

    for boss in OTHER_BOSSES:
        entries.append(boss_entry(*boss))
    return dict(items=entries)


# ---- The campaign ----

STAGES_PER_CHAPTER = 10
# After the last chapter, the campaign begins again with stronger opponents. Nobody plays so many
# rounds.
ROUNDS = 20


def strength(level):
    """Returns the strength of the opponents at this level. Their health is a multiple of it, and
    they hit with up to a sixth of it. Each level above 40 adds another 0.5 per cent."""
    value = 1.35 * level * level + 41 * level + 250
    levels_above_40 = max(level - 40, 0)
    return value * (1 + 0.005 * levels_above_40)


def opponents_in(level, chapter, stage):
    """Returns the keywords of a stage's opponents, in the order in which they fight. `chapter` is
    the index in CHAPTERS, and `stage` is the stage in this chapter, from 0 to 9."""
    _, boss, opponents_of_chapter = CHAPTERS[chapter]
    available = list(opponents_of_chapter)

    is_last_stage = stage == STAGES_PER_CHAPTER - 1
    if is_last_stage:
        boss_keyword = boss[0]
        return [available[0], available[1], boss_keyword]

    if level <= 4:
        count = 2
    elif level <= 14:
        count = 3
    else:
        count = 4
    opponents = [available[(stage + place) % len(available)] for place in range(count)]

    # In the first six stages of a chapter, the first opponent comes from the chapter before.
    if level > STAGES_PER_CHAPTER and stage < 6:
        previous = list(CHAPTERS[chapter - 1][2])
        opponents[0] = previous[stage % len(previous)]
    return opponents


def campaign():
    stages = []
    level = 0
    for _ in range(ROUNDS):
        for chapter, (location, _, _) in enumerate(CHAPTERS):
            for stage in range(STAGES_PER_CHAPTER):
                level += 1
                stages.append(dict(level=level, location=location,
                                   bots=opponents_in(level, chapter, stage),
                                   strength=round(strength(level))))

    # The strength of the stage is multiplied by these factors for the first, second, … opponent.
    return dict(stages=stages,
                plain=dict(health=[0.6, 0.8, 1.0, 1.2], damage=[0.7, 0.8, 0.9, 1.0]),
                with_boss=dict(health=[0.6, 0.8, 2.0], damage=[0.7, 0.8, 0.9]))


# ---- The map ----

# The windmills and the bosses on the map, by their ids. Each has the level from which it is open.
# The program knows the ids, so they can't be changed.
WINDMILLS = {3: 8, 2: 13, 4: 19, 5: 27, 6: 36}
BOSSES_ON_MAP = {
    7: ("crab", 11), 8: ("angler", 16), 9: ("toad", 21), 10: ("ram", 31), 11: ("grindstone", 41),
    12: ("walrus", 51), 13: ("doldrum", 61),
}

# The activities that appear on the map for some hours. Each has its boss, or "" if it has none, and
# its other opponents.
ACTIVITIES = dict(
    gold_mine=("crab", "deckhand chip_gull barrel"),
    gadget=("grindstone", "tin_miller welder scarecrow"),
    equipment=("toad", "newt lamp_moth brute"),
    gold_mine_rare=("angler", "barrel newt jelly"),
    gadget_rare=("thunder_crow", "tin_miller welder bottler"),
    equipment_rare=("walrus", "penguin snow_fox seal"),
    enemy_workshop=("furnace_eel", "welder bottler scarecrow"),
    invasion=("", "grey_runner bottler jelly"),
    invasion_boss=("doldrum", "grey_runner bottler jelly"),
    takeover=("", "magpie chip_gull snow_fox"),
    takeover_main=("kite_dragon", "magpie grey_runner snow_fox"),
    jewelry=("angler", "newt jelly barrel"),
)


def map_entry(number, kind, level, boss="", chest_number=0, chest=""):
    return dict(id=number, type=kind, level=level, boss_key=boss, chest_no=chest_number,
                chest_key=chest)


def globalmap():
    # The game's name for a windmill is "baza", and "main_baza" is the player's home.
    places = [map_entry(1, "main_baza", 1)]
    for number, level in WINDMILLS.items():
        places.append(map_entry(number, "baza", level))
    for chest_number, (number, (boss, level)) in enumerate(BOSSES_ON_MAP.items(), 1):
        places.append(map_entry(number, "boss", level, boss, chest_number, "gm_boss"))

    activities = [dict(keyword=kind, boss_key=boss, bots=opponents.split())
                  for kind, (boss, opponents) in ACTIVITIES.items()]
    return dict(globalmap=places, gm_time_activities=activities)


# ---- Chests ----

ITEMS = "gadget:rare equipment:rare gadget:common equipment:common"
TOKENS = "gadget_tokens:dynamic equipment_tokens:dynamic"


def piece_of_set(keyword, piece, perks):
    """Returns the award for a legendary piece of equipment with these perks, such as "dodge=3"."""
    return f"equipment:legendary:{piece}:{keyword}::({perks})"


# What each chest can hold, as the game shows it before the player opens the chest. "dynamic" stands
# for an amount that depends on the player's level.
CHESTS = dict(
    daily=f"coins:dynamic ruby:5 {ITEMS}",
    advert="gadget:rare equipment:rare coins:dynamic",
    ruby_gadget="gadget:legendary gadget:rare gadget_tokens_gold:dynamic",
    ruby_equipment="equipment:legendary equipment:rare equipment_tokens_gold:dynamic",
    predator=" ".join([
        piece_of_set("predator", "helmet", "dodge=3,reflection=3,health=6"),
        piece_of_set("predator", "armor", "health=6,dodge=3,healing_between=6"),
        piece_of_set("predator", "boots", "dodge=3,block=3,health=6"),
        "gloves:7",
    ]),
    warrior=" ".join([
        piece_of_set("warrior", "helmet", "health=6,block=3,win_coins=12"),
        piece_of_set("warrior", "armor", "health=6,block=3,reflection=3"),
        piece_of_set("warrior", "boots", "health=6,dodge=3,healing_between=6"),
        "gloves:8",
    ]),
    alien="gadget:legendary:fire:cracker gadget:legendary:ice:ice_bell"
          " gadget:legendary:poison:perfume gadget:legendary:electro:eel_jar"
          " gadget:legendary:beast:ram_horn",
    premium=f"gadget:rare equipment:rare {TOKENS} coins:dynamic",
    jewelry="legendary_part:dynamic rare_jewelry:dynamic common_jewelry:dynamic"
            " jewelry_tokens:dynamic",
    campaign=f"{ITEMS} ruby:10",
    gm_boss="gadget:legendary equipment:legendary gadget:rare equipment:rare ruby:20",
    globalmap=f"{ITEMS} coins:dynamic",
    gold_mine="coins:dynamic",
    gold_mine_rare="coins:dynamic ruby:10 booster_random:dynamic",
    gadget="gadget:rare gadget:common gadget_tokens:dynamic",
    gadget_rare="gadget:legendary gadget:rare gadget_tokens_gold:dynamic",
    equipment="equipment:rare equipment:common equipment_tokens:dynamic",
    equipment_rare="equipment:legendary equipment:rare equipment_tokens_gold:dynamic",
    invasion=f"coins:dynamic {TOKENS} booster_random:dynamic",
    invasion_boss="gadget:rare equipment:rare coins:dynamic ruby:15",
    takeover=f"coins:dynamic {TOKENS}",
    takeover_main="gadget:rare equipment:rare coins:dynamic ruby:10",
    quests_small="ruby:3 booster_random:dynamic",
    quests=f"ruby:15 {TOKENS} booster_random:dynamic",
    quests_arena_small="tickets:1 gadget_tokens:dynamic",
    quests_arena=f"tickets:3 ruby:10 {TOKENS}",
    quests_hunt_small="hunt_tokens:3 booster_random:dynamic",
    quests_hunt=f"hunt_tokens:10 ruby:10 {TOKENS}",
    quests_clan=f"clan_tokens:dynamic ruby:15 {TOKENS}",
    arena=f"tickets:2 gadget:rare equipment:rare {TOKENS}",
    chief="gadget:rare equipment:rare clan_tokens:dynamic ruby:20",
    moon="gloves_resource:dynamic artifact_part:dynamic coins:dynamic booster_random:dynamic",
)


def chests():
    return dict(items=[dict(chest_key=keyword, chest_preview=awards.replace(" ", ";"))
                       for keyword, awards in CHESTS.items()])


# ---- Colours ----

LOCATIONS = [chapter[0] for chapter in CHAPTERS] + ["arena", "lighthouse", "open_sea"]

# The sets of colours for the board. Each has the colours of the cells, of the cloth around the
# ring, and of the timber.
COLOUR_SETS = dict(
    default=("FFFFFF", "2F66A8", "FFFFFF"),
    harbour=("EBDCFF", "6A43A6", "F4E4FF"),
    marsh=("DFF7E6", "2E7D5B", "F2FAE4"),
    glacier=("E4F4FF", "2C7FB4", "F0F6FF"),
    terraces=("FFF0EA", "A83C4C", "FFFFFF"),
)
# The set of each location. All others have the set "default".
COLOUR_SET_OF = dict(harbour="harbour", marsh="marsh", glacier="glacier", cape="harbour",
                     mill_terraces="terraces", lighthouse="harbour")


def location_colors():
    locations = [dict(location_key=location, color_key=COLOUR_SET_OF.get(location, "default"))
                 for location in ["default"] + LOCATIONS]
    colour_sets = [dict(color_key=keyword, Open=cells, Close=cells, CellsContainer=cells,
                        Top_Bottom=cloth, SkillPanel_Border=timber)
                   for keyword, (cells, cloth, timber) in COLOUR_SETS.items()]
    return dict(location_colors=locations, color_keys=colour_sets)


def files():
    return dict(bots=bots(), campaign=campaign(), globalmap=globalmap(), chests=chests(),
                location_colors=location_colors())
