"""Where Pip fights and against whom: opponents, the campaign, the map, its chests and the colours of the board."""

# Who resists what: each folk has got used to one element
FOLK = dict(alien="ice", bandit="beast", engineer="electro", security="poison", miner="fire")

# Location, champion (weak to, resists), own opponents with their folk
CHAPTERS = [
    ("harbour", ("crab", "electro", "ice"), dict(deckhand="security", chip_gull="bandit", barrel="alien")),
    ("marsh", ("toad", "fire", "poison"), dict(brute="miner", lamp_moth="security", newt="alien")),
    ("gull_cliffs", ("ram", "poison", "beast,fire"), dict(ledge_goat="miner", magpie="bandit", nest_guard="security")),
    ("mill_terraces", ("grindstone", "beast", "poison,electro"),
     dict(tin_miller="engineer", welder="engineer", scarecrow="engineer")),
    ("glacier", ("walrus", "fire", "ice,beast"), dict(penguin="miner", snow_fox="bandit", seal="security")),
    ("cape", ("doldrum", "electro", "ice,poison,fire"), dict(bottler="engineer", jelly="alien", grey_runner="bandit")),
]
# Champions of events and map
GUESTS = [("angler", "electro", "poison"), ("thunder_crow", "ice", "electro"), ("furnace_eel", "ice", "fire,electro"),
          ("kite_dragon", "fire", "beast,poison")]
OTHER_LOCATIONS = ["arena", "lighthouse", "open_sea"]
LOCATIONS = [chapter[0] for chapter in CHAPTERS] + OTHER_LOCATIONS

STAGES = 10  # of a chapter; the champion waits in the last
ROUNDS = 20  # after the last chapter the way begins again, stronger; more rounds than anybody plays


def bots():
    def champion(keyword, weak, resists):
        return dict(keyword=keyword, group="", type="boss", double_damage=weak, resist=resists)
    items = []
    for number, (_, boss, opponents) in enumerate(CHAPTERS):
        items += [dict(keyword=keyword, group=folk, type="", double_damage="", resist=FOLK[folk] if number else "")
                  for keyword, folk in opponents.items()]
        items.append(champion(*boss))
    return dict(items=items + [champion(*guest) for guest in GUESTS])


def strength(level):
    """Health that opponents are measured by; a blow takes a sixth of it."""
    return (1.35 * level * level + 41 * level + 250) * (1 + 0.005 * max(level - 40, 0))


def stage(level):
    """One stage of the campaign: who waits where, and how strong they are."""
    chapter, step = divmod((level - 1) % (STAGES * len(CHAPTERS)), STAGES)
    location, boss, own = CHAPTERS[chapter]
    own, before = list(own), list(CHAPTERS[chapter - 1][2])
    if step == STAGES - 1:
        names = [own[0], own[1], boss[0]]
    else:
        count = 2 if level <= 4 else 3 if level <= 14 else 4
        names = [own[(step + place) % len(own)] for place in range(count)]
        if level > STAGES and step < 6:  # some of the chapter before still hang about
            names[0] = before[step % len(before)]
    return dict(level=level, location=location, bots=names, strength=round(strength(level)))


def campaign():
    return dict(stages=[stage(level) for level in range(1, ROUNDS * STAGES * len(CHAPTERS) + 1)],
                plain=dict(health=[0.6, 0.8, 1.0, 1.2], damage=[0.7, 0.8, 0.9, 1.0]),
                with_boss=dict(health=[0.6, 0.8, 2.0], damage=[0.7, 0.8, 0.9]))


WINDMILLS = {3: 8, 2: 13, 4: 19, 5: 27, 6: 36}  # place on the map: level
REMATCHES = {7: ("crab", 11), 8: ("angler", 16), 9: ("toad", 21), 10: ("ram", 31), 11: ("grindstone", 41),
             12: ("walrus", 51), 13: ("doldrum", 61)}
# What comes by for a while: champion, then who stands in the way
VISITS = dict(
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


def globalmap():
    def place(number, kind, level, boss="", chest="", chest_no=0):
        return dict(id=number, type=kind, level=level, boss_key=boss, chest_no=chest_no, chest_key=chest)
    places = [place(1, "main_baza", 1)]
    places += [place(number, "baza", level) for number, level in WINDMILLS.items()]
    places += [place(number, "boss", level, boss, "gm_boss", order)
               for order, (number, (boss, level)) in enumerate(REMATCHES.items(), 1)]
    return dict(globalmap=places, gm_time_activities=[dict(keyword=kind, boss_key=boss, bots=names.split())
                                                      for kind, (boss, names) in VISITS.items()])


# Lines of a chest's preview. "dynamic" is counted in the player's own level.
ITEMS = "gadget:rare equipment:rare gadget:common equipment:common"
TOKENS = "gadget_tokens:dynamic equipment_tokens:dynamic"
SET_PERKS = dict(
    predator=dict(helmet="dodge=3,reflection=3,health=6", armor="health=6,dodge=3,healing_between=6",
                  boots="dodge=3,block=3,health=6"),
    warrior=dict(helmet="health=6,block=3,win_coins=12", armor="health=6,block=3,reflection=3",
                 boots="health=6,dodge=3,healing_between=6"),
)
CHESTS = dict(
    daily="coins:dynamic ruby:5 " + ITEMS,
    advert="gadget:rare equipment:rare coins:dynamic",
    ruby_gadget="gadget:legendary gadget:rare gadget_tokens_gold:dynamic",
    ruby_equipment="equipment:legendary equipment:rare equipment_tokens_gold:dynamic",
    predator=" ".join(f"equipment:legendary:{piece}:predator::({perks})" for piece, perks in SET_PERKS["predator"].items())
             + " gloves:7",
    warrior=" ".join(f"equipment:legendary:{piece}:warrior::({perks})" for piece, perks in SET_PERKS["warrior"].items())
            + " gloves:8",
    alien="gadget:legendary:fire:cracker gadget:legendary:ice:ice_bell gadget:legendary:poison:perfume"
          " gadget:legendary:electro:eel_jar gadget:legendary:beast:ram_horn",
    premium="gadget:rare equipment:rare " + TOKENS + " coins:dynamic",
    jewelry="legendary_part:dynamic rare_jewelry:dynamic common_jewelry:dynamic jewelry_tokens:dynamic",
    campaign=ITEMS + " ruby:10",
    gm_boss="gadget:legendary equipment:legendary gadget:rare equipment:rare ruby:20",
    globalmap=ITEMS + " coins:dynamic",
    gold_mine="coins:dynamic",
    gold_mine_rare="coins:dynamic ruby:10 booster_random:dynamic",
    gadget="gadget:rare gadget:common gadget_tokens:dynamic",
    gadget_rare="gadget:legendary gadget:rare gadget_tokens_gold:dynamic",
    equipment="equipment:rare equipment:common equipment_tokens:dynamic",
    equipment_rare="equipment:legendary equipment:rare equipment_tokens_gold:dynamic",
    invasion="coins:dynamic " + TOKENS + " booster_random:dynamic",
    invasion_boss="gadget:rare equipment:rare coins:dynamic ruby:15",
    takeover="coins:dynamic " + TOKENS,
    takeover_main="gadget:rare equipment:rare coins:dynamic ruby:10",
    quests_small="ruby:3 booster_random:dynamic",
    quests="ruby:15 " + TOKENS + " booster_random:dynamic",
    quests_arena_small="tickets:1 gadget_tokens:dynamic",
    quests_arena="tickets:3 ruby:10 " + TOKENS,
    quests_hunt_small="hunt_tokens:3 booster_random:dynamic",
    quests_hunt="hunt_tokens:10 ruby:10 " + TOKENS,
    quests_clan="clan_tokens:dynamic ruby:15 " + TOKENS,
    arena="tickets:2 gadget:rare equipment:rare " + TOKENS,
    chief="gadget:rare equipment:rare clan_tokens:dynamic ruby:20",
    moon="gloves_resource:dynamic artifact_part:dynamic coins:dynamic booster_random:dynamic",
)


def chests():
    return dict(items=[dict(chest_key=key, chest_preview=lines.replace(" ", ";")) for key, lines in CHESTS.items()])


# The colours of a board's cells, of the ring's cloth around it, and of its timber.
TINTS = dict(default=("FFFFFF", "2F66A8", "FFFFFF"), harbour=("EBDCFF", "6A43A6", "F4E4FF"), marsh=("DFF7E6", "2E7D5B", "F2FAE4"),
             glacier=("E4F4FF", "2C7FB4", "F0F6FF"), terraces=("FFF0EA", "A83C4C", "FFFFFF"))
TINT_OF = dict(harbour="harbour", marsh="marsh", glacier="glacier", cape="glacier", mill_terraces="terraces",
               lighthouse="harbour")


def location_colors():
    return dict(location_colors=[dict(location_key=location, color_key=TINT_OF.get(location, "default"))
                                 for location in ["default"] + LOCATIONS],
                color_keys=[dict(color_key=key, Open=cells, Close=cells, CellsContainer=cells, Top_Bottom=cloth,
                                 SkillPanel_Border=timber) for key, (cells, cloth, timber) in TINTS.items()])


def files():
    return dict(bots=bots(), campaign=campaign(), globalmap=globalmap(), chests=chests(),
                location_colors=location_colors())
