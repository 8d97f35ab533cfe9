"""The names that the program knows, from the enums in game/core/enums.h. `make.py --check` reports
all other names in the data."""
import os
import re

HERE = os.path.dirname(os.path.abspath(__file__))
ENUMS_PATH = os.path.join(HERE, "..", "..", "..", "game", "core", "enums.h")


def names_in(values):
    """Returns the names in the list of an enum's values, except for `none`. For example, the list
    "none, public_, request = 5" has the names "public" and "request". The underscore isn't part of
    the name. The program needs it because `public` is a keyword of C++."""
    names = []
    for value in values.split(","):
        name = value.partition("=")[0].strip().rstrip("_")
        if name != "none":
            names.append(name)
    return names


def read_enums():
    """Returns the names of all enums, by the enum."""
    with open(ENUMS_PATH, encoding="utf-8") as file:
        code = file.read()
    enums = re.findall(r"^ENUM\((\w+),(.*?)\);", code, re.DOTALL | re.MULTILINE)
    return {enum: names_in(values) for enum, values in enums}


ENUMS = read_enums()
AWARDS = ENUMS["AwardType"]
MORE_AWARDS = ENUMS["ExtAwardType"]  # can only stand in the short list of an offer's goods
RESOURCES = ENUMS["ResourceType"]
CHESTS = ENUMS["ChestType"]
MAP_PLACES = ENUMS["MapType"]  # the permanent places on the map
MAP_ICONS = ENUMS["MapIconType"]  # all places on the map, also those that disappear after some time
LEADERBOARDS = ENUMS["TopType"]
TOWER_STONES = ENUMS["TowerType"]
DAYS = ENUMS["DayType"]
ANOMALIES = ENUMS["AnomalyType"]
BOOSTERS = ENUMS["BoosterType"]
EMBLEMS = ENUMS["DuelEmblemType"]
ROOMS = ENUMS["ClanBuildType"]
MESSAGES = ENUMS["ChatMessageType"]
BOSS_BUFFS = ENUMS["BossBuffType"]
PLAYER_BUFFS = ENUMS["PlayerBuffType"]  # the perks that the player can pick in the event "hunt"
BOSS_DEBUFFS = ENUMS["DebuffBossType"]
HIT_CAUSES = ENUMS["HitAttackType"]
HIT_EFFECTS = ENUMS["HitSpecialType"]
