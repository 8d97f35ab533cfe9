"""Finds faults in the game data: missing texts, names of things that don't exist, and ids that are
used twice. `faults` returns all of them.

The parameter `files` always contains the configuration files by their names, without ".json".
"""
import re

from . import hero, names, words

PERKS = [*hero.SIZE_OF, *hero.COUNTS]


def values(rows, key):
    """Returns one value of each row, such as all keywords."""
    return [row[key] for row in rows]


# ---- Missing texts ----


def item_keys(items, pattern):
    """Returns the keys of all items in all their rarities. The pattern "{keyword}_{slot}" gives
    keys such as "coil_electro_rare"."""
    keys = []
    for item in items:
        for rarity in item["rarity"]:
            keys.append(f"{pattern.format(**item)}_{rarity}")
    return keys


def text_keys(files):
    """Yields the keys of all texts that the game needs for the things in the data."""
    achievements = files["achievements"]["achievements"]
    artifacts = files["artifacts"]["artifacts"]
    gloves = files["gloves"]["items"]
    elite_gloves = [pair for pair in gloves if pair["type"] == "elite"]
    items = files["items"]
    quest_chests = [0, 1000]  # the chests are shown in the lists of quests
    slots = [*hero.GADGETS, *hero.EQUIPMENT, *hero.JEWELRY]
    talents = files["talents"]["items"]

    # Each pattern is filled in with each of its values.
    patterns = {
        "Rarity.{}_name": [*hero.RARITIES, "elite", "friend", "event", "jewelry"],
        "Resource.{}_name": words.RESOURCES + words.AWARDS + words.TOWER_STONES + ["one_talent"],
        "Bonus.{}_name": PERKS,
        "Perk.{}": PERKS + words.PLAYER_BUFFS,
        "Booster.{}_name": words.BOOSTERS,
        "Booster.{}_descr": words.BOOSTERS,
        "Booster.{}_review": words.BOOSTERS,
        "Chest.Name.{}": words.CHESTS,
        "Popup.ChestInfo.{}_review": words.CHESTS,
        "Popup.MapObject.{}_header": words.MAP_ICONS + words.MAP_PLACES + names.EVENTS
                                     + ["hunt", "hunt_2", "hunt_3", "spin"],
        "Popup.MapObject.{}_review": words.MAP_ICONS + words.MAP_PLACES,
        "Popup.Win.{}_complete_label": words.MAP_ICONS
                                       + [f"eventmap_{event}" for event in names.EVENTS],
        "Anomaly.name.{}": words.ANOMALIES + ["none"],
        "Anomaly.info.{}": words.ANOMALIES + ["none"],
        "Buff.boss.{}": words.BOSS_BUFFS,
        "Debuff.boss.{}": words.BOSS_DEBUFFS,
        "Battle.Hint.attack_{}": words.HIT_CAUSES,
        "Battle.Hint.special_{}": words.HIT_EFFECTS,
        "Tower.name.{}": words.TOWER_STONES,
        "Popup.Tower.BattlePage.progress_label.{}": words.TOWER_STONES,
        "Day.name.{}": words.DAYS,
        "DuelEmblem.{}": words.EMBLEMS,
        "ClanBuild.Name.{}": words.ROOMS,
        "ChatMessage.{}": words.MESSAGES,
        "Top.Menu.main_menu.{}": words.LEADERBOARDS,
        "Popup.TopWinner.{}_label": words.LEADERBOARDS,
        "Popup.Inventory.slot_{}_name": slots,
        "Popup.Inventory.upgrade_{}_header": slots,
        "Talent.Descr.select_{}": [*hero.GADGETS, *hero.EQUIPMENT],
        "Clan.Rank.{}": ["OWNER", "SUPERVISOR", "OFFICER", "USER"],
        "Clans.ClanType.{}": ["public", "private", "request"],
        "Character.{}": values(files["bots"]["items"], "keyword"),
        "Location.{}": values(files["location_colors"]["location_colors"], "location_key"),
        "League.{}_name": values(files["leagues"]["items"], "keyword"),
        "Gloves.Name.{}": values(gloves, "keyword"),
        "Gloves.Elite.{}": values(elite_gloves, "keyword"),
        "BattleBanner.name.id_{}": values(files["banners"]["items"], "id"),
        "Artifacts.name.{}": values(artifacts, "id"),
        "Artifacts.info.{}": values(artifacts, "id"),
        "Talent.Name.{}": values(talents, "id"),
        "Talent.Descr.{}": values(talents, "id"),
        "Achievement.Name.{}_id": values(achievements, "id"),
        "Achievement.Descr.{}_id": values(achievements, "id"),
        "Popup.Achievement.{}_menu": values(achievements, "group"),
        "Quest.Descr.{}_id": values(files["quests"]["items"], "id") + quest_chests,
        "Collection.name.{}": hero.JEWELS
                              + values(files["global"]["jewelry_collection_list"], "keyword"),
        "Skin.{}_name": items["skins"],
        "BattlePass.name.{}": values(files["battlepass"]["battlepass"], "set_keyword"),
        "{}": values(files["o_trigger"]["items"], "keyword"),
        "Gadget.{}": item_keys(items["gadgets"], "{keyword}_{slot}"),
        "Equipment.{}": hero.CHEST_SETS + item_keys(items["equipment"], "{keyword}_{type}"),
        "Jewelry.{}": item_keys(items["jewelry"], "{type}_{keyword}"),
    }
    for event in names.EVENTS:
        patterns[f"Resource.{{}}_{event}"] = ["event_tickets", "gloves_resource", "free_open"]
        patterns[f"EventMapObject.{event}.{{}}"] = ["base", "miniboss", "boss"]

    for pattern, things in patterns.items():
        for thing in things:
            yield pattern.format(thing)


# ---- Unknown names ----

# The following functions yield the names that the data uses for things which are defined elsewhere.
# A name comes as a tuple: the place where it is used, the name itself, and all names that exist.


def references(place, used_names, known_names):
    for name in used_names:
        is_nothing = name in ("", "none")
        if not is_nothing:
            yield place, name, known_names


def award_references(files, place, awards, separator=";", known_awards=words.AWARDS):
    """Yields the names in a list of awards, such as "coins:10;gadget:rare:fire:lantern"."""
    separator_outside_brackets = f"{separator}(?![^(]*\\))"
    for award in re.split(separator_outside_brackets, awards):
        kind, *details = award.split(":")
        yield from references(place, [kind], known_awards)

        if kind == "skin":
            yield from references(place, details[:1], hero.SKINS)
        if kind == "booster":
            yield from references(place, details[:1], words.BOOSTERS)
        if kind == "gloves":
            gloves = values(files["gloves"]["items"], "id")
            yield from references(place, [int(detail) for detail in details[:1]], gloves)
        if kind in ("gadget", "equipment"):
            yield from item_references(files, place, kind, details)


def item_references(files, place, kind, details):
    """Yields the names in the award for a gadget or a piece of equipment. The details are the
    rarity, the slot, the keyword, a part that isn't used, and the perks. Only the rarity is always
    there:

      gadget:rare
      equipment:legendary:helmet:predator::(dodge=3,health=6)
    """
    yield from references(place, details[:1], hero.RARITIES)

    has_keyword = len(details) > 2
    if has_keyword:
        if kind == "gadget":
            known_items = [(item["slot"], item["keyword"]) for item in files["items"]["gadgets"]]
        else:
            known_items = [(item["type"], item["keyword"]) for item in files["items"]["equipment"]]
        known_names = [f"{slot}:{keyword}" for slot, keyword in known_items]
        yield from references(place, [f"{details[1]}:{details[2]}"], known_names)

    perks = re.findall(r"(\w+)=", ":".join(details))
    yield from references(place, perks, PERKS)


def campaign_references(files):
    bots = values(files["bots"]["items"], "keyword")
    locations = values(files["location_colors"]["location_colors"], "location_key")
    for stage in files["campaign"]["stages"]:
        yield from references("campaign", stage["bots"], bots)
        yield from references("campaign", [stage["location"]], locations)


def map_references(files):
    bots = values(files["bots"]["items"], "keyword")
    chests = values(files["chests"]["items"], "chest_key")
    for place in files["globalmap"]["globalmap"]:
        yield from references("globalmap", [place["type"]], words.MAP_PLACES)
        yield from references("globalmap", [place["boss_key"]], bots)
        yield from references("globalmap", [place["chest_key"]], chests)
    for activity in files["globalmap"]["gm_time_activities"]:
        yield from references("globalmap", [activity["keyword"]], words.MAP_ICONS)
        yield from references("globalmap", [activity["boss_key"], *activity["bots"]], bots)


def chest_references(files):
    for chest in files["chests"]["items"]:
        yield from references("chests", [chest["chest_key"]], words.CHESTS)
        yield from award_references(files, "chests", chest["chest_preview"])


def colour_references(files):
    colours = files["location_colors"]
    yield from references("location_colors", values(colours["location_colors"], "color_key"),
                          values(colours["color_keys"], "color_key"))


def perk_references(files):
    perks = []
    for pair in files["gloves"]["items"]:
        perks += [pair["bonus1"], pair["bonus2"], pair["bonus3"]]
    perks += values(files["banners"]["items"], "bonus")
    perks += values(files["global"]["tower_amps_list"], "amp")
    for room in files["clan_fort"]["items"]:
        perk = room["perk"].partition(":")[0]  # "clan_place:2"
        perks.append(perk)
    yield from references("perks", perks, values(files["perks_limit"]["items"], "keyword"))


def room_references(files):
    for room in files["clan_fort"]["items"]:
        keyword = room["keyword"].partition("_")[0]  # "fort_3"
        yield from references("clan_fort", [keyword], words.ROOMS)


def settings_references(files):
    """Yields the names in the file "global"."""
    settings = files["global"]

    # These settings are lists. Each of their entries has one name.
    lists = [
        ("shop_chests_v180", "keyword", values(files["chests"]["items"], "chest_key")),
        ("boosters_config", "keyword", words.BOOSTERS),
        ("tower_amps_list", "res", words.TOWER_STONES),
        ("duels_shop", "keyword", words.AWARDS),
        ("hunt_boss_weakings", "keyword", words.BOSS_DEBUFFS),
    ]
    for setting, key, known_names in lists:
        yield from references(setting, values(settings[setting], key), known_names)

    for collection in settings["jewelry_collection_list"]:
        gloves = values(files["gloves"]["items"], "id")
        banners = values(files["banners"]["items"], "id")
        yield from references("jewelry_collection_list", [collection.get("gloves_id", "")], gloves)
        yield from references("jewelry_collection_list", [collection.get("banner_id", "")], banners)

    for step in settings["tower_path_list"]:
        yield from award_references(files, "tower_path_list", step["adept"])
        yield from award_references(files, "tower_path_list", step["master"])
    for prize in settings["spin_draw_awards"]:
        yield from award_references(files, "spin_draw_awards", prize["award"])

    # Each event has settings of its own, so these are found by their names.
    for setting, value in settings.items():
        if setting.endswith("_event_passes"):
            for event_pass in value:
                yield from award_references(files, setting, event_pass["gadget"])
                yield from references(setting, event_pass["skins"].split(","), hero.SKINS)
        if setting.startswith("spin_event_offers"):
            for offer in value:
                yield from award_references(files, setting, offer["goods"], separator=",")
        if setting.endswith("boxes_loot"):
            for award in value:
                yield from award_references(files, setting, award)


def offer_references(files):
    for offer in files["o_trigger"]["items"]:
        yield from award_references(files, "o_trigger", offer["goods"], separator=",")
        yield from award_references(files, "o_trigger", offer["goods_mini"], separator=",",
                                    known_awards=words.AWARDS + words.MORE_AWARDS)


def league_references(files):
    yield from references("leagues", values(files["leagues"]["items"], "award_key"), words.AWARDS)


def battlepass_references(files):
    pieces = files["global"]["jewelry_collection_keys"]
    for table, levels in files["battlepass"].items():
        if table == "battlepass":
            continue  # is the list of seasons

        for level in levels:
            for key in ("free_prize", "advanced_prize", "luxury_prize"):
                prize = level[key]
                yield from award_references(files, table, prize)
                if prize.startswith("jewelry_item:"):
                    piece = prize.split(":")[1]
                    yield from references(table, [piece], pieces)


def event_references(files):
    bots = values(files["bots"]["items"], "keyword")

    hunt = files["hunt"]
    for boss in hunt["hunt_bosses"]:
        yield from references("hunt", [boss["keyword"]], bots)
        yield from award_references(files, "hunt", boss["awards"])
    yield from references("hunt", values(hunt["hunt_boss_buffs"], "keyword"), words.BOSS_BUFFS)
    yield from references("hunt", values(hunt["hunt_my_buffs"], "keyword"), words.PLAYER_BUFFS)

    for event_map, battles in files["moon"].items():
        for battle in battles:
            opponents = battle["bots_arr"].split(",")
            yield from references(event_map, [battle["boss_keyword"], *opponents], bots)
            yield from award_references(files, event_map, battle["awards"])


def guide_references(files):
    """Yields the ids of the steps that follow another step. For "15;16;17", these are 16 and 17."""
    chains = [step["id"].split(";") for step in files["guide"]["items"]]
    known_steps = [chain[0] for chain in chains]
    for chain in chains:
        yield from references("guide", chain[1:], known_steps)


def all_references(files):
    for find_references in (
            campaign_references, map_references, chest_references, colour_references,
            perk_references, room_references, settings_references, offer_references,
            league_references, battlepass_references, event_references, guide_references):
        yield from find_references(files)


# ---- Ids that are used twice ----

# The files whose entries must differ in their ids or keywords
UNIQUE_KEYS = dict(talents="id", gloves="id", banners="id", quests="id", o_trigger="id",
                   leagues="id", bots="keyword", perks_limit="keyword", clan_fort="keyword")


def repeated_ids(files):
    """Yields the file and the id for each id that its file contains more than once."""
    for file, key in UNIQUE_KEYS.items():
        ids = values(files[file]["items"], key)
        for one in dict.fromkeys(ids):
            if ids.count(one) > 1:
                yield file, one


def faults(files, texts):
    """Yields a message for each fault. `texts` contains all texts by their keys."""
    for key in dict.fromkeys(text_keys(files)):
        if not texts.get(key):
            yield f"no text for {key}"

    for place, name, known_names in all_references(files):
        if name not in known_names:
            yield f"{place}: nothing is called {name!r}"

    for file, one in repeated_ids(files):
        yield f"{file}: {one} stands there twice"
