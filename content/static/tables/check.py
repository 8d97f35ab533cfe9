"""Does the game data hold together? Every word must name something, and everything that has a name needs its text."""
import re

from . import hero, names, words

PERKS = [*hero.SIZE_OF, *hero.COUNTS]


def text_keys(files):
    """Every text that the game can ask for, given what stands in the files."""
    several = {
        "Rarity.{}_name": [*hero.RARITIES, "elite", "friend", "event", "jewelry"],
        "Resource.{}_name": words.RESOURCES + words.AWARDS + words.LENSES + ["one_talent"],
        "Bonus.{}_name": PERKS,
        "Perk.{}": PERKS + words.PICKS,
        "Booster.{}_name": words.BOOSTERS, "Booster.{}_descr": words.BOOSTERS, "Booster.{}_review": words.BOOSTERS,
        "Chest.Name.{}": words.CHESTS, "Popup.ChestInfo.{}_review": words.CHESTS,
        "Popup.MapObject.{}_header": words.VISITS + words.PLACES + names.EVENTS + ["hunt", "hunt_2", "hunt_3", "spin"],
        "Popup.MapObject.{}_review": words.VISITS + words.PLACES,
        "Popup.Win.{}_complete_label": words.VISITS + [f"eventmap_{event}" for event in names.EVENTS],
        "Anomaly.name.{}": words.ANOMALIES + ["none"], "Anomaly.info.{}": words.ANOMALIES + ["none"],
        "Buff.boss.{}": words.BOSS_TRICKS, "Debuff.boss.{}": words.WEAKENINGS,
        "Battle.Hint.attack_{}": words.HITS, "Battle.Hint.special_{}": words.SPECIALS,
        "Tower.name.{}": words.LENSES, "Popup.Tower.BattlePage.progress_label.{}": words.LENSES,
        "Day.name.{}": words.DAYS, "DuelEmblem.{}": words.EMBLEMS, "ClanBuild.Name.{}": words.ROOMS,
        "ChatMessage.{}": words.MESSAGES, "Top.Menu.main_menu.{}": words.TOPS, "Popup.TopWinner.{}_label": words.TOPS,
        "Popup.Inventory.slot_{}_name": [*hero.GADGETS, *hero.EQUIPMENT, *hero.JEWELRY],
        "Popup.Inventory.upgrade_{}_header": [*hero.GADGETS, *hero.EQUIPMENT, *hero.JEWELRY],
        "Talent.Descr.select_{}": [*hero.GADGETS, *hero.EQUIPMENT],
        "Clan.Rank.{}": ["OWNER", "SUPERVISOR", "OFFICER", "USER"],
        "Clans.ClanType.{}": ["public", "private", "request"],
        "Character.{}": [bot["keyword"] for bot in files["bots"]["items"]],
        "Location.{}": [place["location_key"] for place in files["location_colors"]["location_colors"]],
        "League.{}_name": [league["keyword"] for league in files["leagues"]["items"]],
        "Gloves.Name.{}": [pair["keyword"] for pair in files["gloves"]["items"]],
        "Gloves.Elite.{}": [pair["keyword"] for pair in files["gloves"]["items"] if pair["type"] == "elite"],
        "BattleBanner.name.id_{}": [banner["id"] for banner in files["banners"]["items"]],
        "Artifacts.name.{}": [artifact["id"] for artifact in files["artifacts"]["artifacts"]],
        "Artifacts.info.{}": [artifact["id"] for artifact in files["artifacts"]["artifacts"]],
        "Talent.Name.{}": [talent["id"] for talent in files["talents"]["items"]],
        "Talent.Descr.{}": [talent["id"] for talent in files["talents"]["items"]],
        "Achievement.Name.{}_id": [one["id"] for one in files["achievements"]["achievements"]],
        "Achievement.Descr.{}_id": [one["id"] for one in files["achievements"]["achievements"]],
        "Popup.Achievement.{}_menu": [one["group"] for one in files["achievements"]["achievements"]],
        "Quest.Descr.{}_id": [quest["id"] for quest in files["quests"]["items"]] + [0, 1000],
        "Collection.name.{}": hero.JEWELS + [one["keyword"] for one in files["global"]["jewelry_collection_list"]],
        "Skin.{}_name": files["items"]["skins"],
        "BattlePass.name.{}": [season["set_keyword"] for season in files["battlepass"]["battlepass"]],
        "{}": [offer["keyword"] for offer in files["o_trigger"]["items"]],
        "Gadget.{}": [f"{one['keyword']}_{one['slot']}_{rarity}"
                      for one in files["items"]["gadgets"] for rarity in one["rarity"]],
        "Equipment.{}": hero.CHEST_SETS + [f"{one['keyword']}_{one['type']}_{rarity}"
                                           for one in files["items"]["equipment"] for rarity in one["rarity"]],
        "Jewelry.{}": [f"{one['type']}_{one['keyword']}_{rarity}"
                       for one in files["items"]["jewelry"] for rarity in one["rarity"]],
    }
    for event in names.EVENTS:
        several[f"Resource.{{}}_{event}"] = ["event_tickets", "gloves_resource", "free_open"]
        several[f"EventMapObject.{event}.{{}}"] = ["base", "miniboss", "boss"]
    for pattern, things in several.items():
        yield from (pattern.format(thing) for thing in things)


def words_used(files):
    """(where, what stands there, what it may be) for everything that names something of another place."""
    settings = files["global"]
    bots = [bot["keyword"] for bot in files["bots"]["items"]]
    locations = [place["location_key"] for place in files["location_colors"]["location_colors"]]
    gloves = {pair["id"]: pair["type"] for pair in files["gloves"]["items"]}
    banners = [banner["id"] for banner in files["banners"]["items"]]
    chests = [chest["chest_key"] for chest in files["chests"]["items"]]
    gadgets = [f"{one['slot']}:{one['keyword']}" for one in files["items"]["gadgets"]]
    pieces = [f"{one['type']}:{one['keyword']}" for one in files["items"]["equipment"]]

    def each(where, things, allowed):
        yield from ((where, thing, allowed) for thing in things if thing not in ("", "none"))

    def awards(where, line, between=";", allowed=words.AWARDS):
        """The first word of every reward in a text such as "coins:10;ruby:2", and whose piece, look or chest it is."""
        for award in re.split(f"{between}(?![^(]*\\))", line):
            award, *more = award.split(":")
            yield from each(where, [award], allowed)
            if award == "skin":
                yield from each(where, more[:1], hero.SKINS)
            if award == "booster":
                yield from each(where, more[:1], words.BOOSTERS)
            if award == "gloves":
                yield from each(where, map(int, more[:1]), gloves)
            if award in ("gadget", "equipment"):
                yield from each(where, more[:1], hero.RARITIES)
                if len(more) > 2:
                    yield from each(where, [":".join(more[1:3])], gadgets if award == "gadget" else pieces)
                yield from each(where, re.findall(r"(\w+)=", ":".join(more)), PERKS)

    for stage in files["campaign"]["stages"]:
        yield from each("campaign", stage["bots"], bots)
        yield from each("campaign", [stage["location"]], locations)
    for place in files["globalmap"]["globalmap"]:
        yield from each("globalmap", [place["type"]], words.PLACES)
        yield from each("globalmap", [place["boss_key"]], bots)
        yield from each("globalmap", [place["chest_key"]], chests)
    for visit in files["globalmap"]["gm_time_activities"]:
        yield from each("globalmap", [visit["keyword"]], words.VISITS)
        yield from each("globalmap", [visit["boss_key"], *visit["bots"]], bots)
    for chest in files["chests"]["items"]:
        yield from each("chests", [chest["chest_key"]], words.CHESTS)
        yield from awards("chests", chest["chest_preview"])
    yield from each("shop_chests_v180", [chest["keyword"] for chest in settings["shop_chests_v180"]], chests)
    yield from each("boosters_config", [booster["keyword"] for booster in settings["boosters_config"]], words.BOOSTERS)
    yield from each("location_colors", [place["color_key"] for place in files["location_colors"]["location_colors"]],
                    [colour["color_key"] for colour in files["location_colors"]["color_keys"]])

    perks = [pair[f"bonus{place}"] for pair in files["gloves"]["items"] for place in (1, 2, 3)]
    perks += [banner["bonus"] for banner in files["banners"]["items"]]
    perks += [room["perk"].split(":")[0] for room in files["clan_fort"]["items"]]
    perks += [lens["amp"] for lens in settings["tower_amps_list"]]
    yield from each("perks", perks, [limit["keyword"] for limit in files["perks_limit"]["items"]])
    yield from each("tower_amps_list", [lens["res"] for lens in settings["tower_amps_list"]], words.LENSES)
    yield from each("clan_fort", [room["keyword"].split("_")[0] for room in files["clan_fort"]["items"]], words.ROOMS)

    for collection in settings["jewelry_collection_list"]:
        yield from each("jewelry_collection_list", [collection.get("gloves_id", "")], gloves)
        yield from each("jewelry_collection_list", [collection.get("banner_id", "")], banners)
    for key, value in settings.items():
        if key.endswith("_event_passes"):
            for ticket in value:
                yield from awards(key, ticket["gadget"])
                yield from each(key, ticket["skins"].split(","), hero.SKINS)
        elif key.startswith("spin_event_offers"):
            for offer in value:
                yield from awards(key, offer["goods"], ",")
        elif key.endswith("boxes_loot"):
            yield from awards(key, ";".join(value))
    for step in settings["tower_path_list"]:
        yield from awards("tower_path_list", step["adept"] + ";" + step["master"])
    yield from awards("spin_draw_awards", ";".join(sector["award"] for sector in settings["spin_draw_awards"]))
    yield from each("duels_shop", [goods["keyword"] for goods in settings["duels_shop"]], words.AWARDS)
    yield from each("hunt_boss_weakings", [one["keyword"] for one in settings["hunt_boss_weakings"]], words.WEAKENINGS)

    for offer in files["o_trigger"]["items"]:
        yield from awards("o_trigger", offer["goods"], ",")
        yield from awards("o_trigger", offer["goods_mini"], ",", words.AWARDS + words.MORE_AWARDS)
    for league in files["leagues"]["items"]:
        yield from each("leagues", [league["award_key"]], words.AWARDS)
    for key, levels in files["battlepass"].items():
        for level in levels if key != "battlepass" else []:
            for line in ("free_prize", "advanced_prize", "luxury_prize"):
                if level[line].startswith("jewelry_item:"):
                    yield from each(key, [level[line].split(":")[1]], settings["jewelry_collection_keys"])
                yield from awards(key, level[line])

    for boss in files["hunt"]["hunt_bosses"]:
        yield from each("hunt", [boss["keyword"]], bots)
        yield from awards("hunt", boss["awards"])
    yield from each("hunt", [trick["keyword"] for trick in files["hunt"]["hunt_boss_buffs"]], words.BOSS_TRICKS)
    yield from each("hunt", [pick["keyword"] for pick in files["hunt"]["hunt_my_buffs"]], words.PICKS)
    for key, nodes in files["moon"].items():
        for node in nodes:
            yield from each(key, [node["boss_keyword"], *node["bots_arr"].split(",")], bots)
            yield from awards(key, node["awards"])

    nodes = [node["id"].split(";") for node in files["guide"]["items"]]
    yield from each("guide", [number for chain in nodes for number in chain[1:]], [chain[0] for chain in nodes])


def twice(files):
    """Numbers and keywords that must stand only once in their file."""
    for name, key in [("talents", "id"), ("gloves", "id"), ("banners", "id"), ("quests", "id"), ("o_trigger", "id"),
                      ("leagues", "id"), ("bots", "keyword"), ("perks_limit", "keyword"), ("clan_fort", "keyword")]:
        seen = [item[key] for item in files[name]["items"]]
        yield from (f"{name}: {one} stands there twice" for one in set(seen) if seen.count(one) > 1)


def faults(files, texts):
    """Everything that does not hold together, in words."""
    for key in dict.fromkeys(text_keys(files)):
        if not texts.get(key):
            yield f"no text for {key}"
    for where, thing, allowed in words_used(files):
        if thing not in allowed:
            yield f"{where}: nothing is called {thing!r}"
    yield from twice(files)
