"""Words that the game knows by heart, as game/core/enums.h lists them. They travel in the data letter for letter; make.py
--check holds the data to them."""
import os
import re

ENUMS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "..", "game", "core", "enums.h")


def enumerations():
    """The names in each enumeration, without the one that stands for nothing."""
    with open(ENUMS, encoding="utf-8") as file:
        found = re.findall(r"^ENUM\((\w+),(.*?)\);", file.read(), re.DOTALL | re.MULTILINE)
    names = {kind: [entry.partition("=")[0].strip().rstrip("_") for entry in entries.split(",")] for kind, entries in found}
    return {kind: [name for name in row if name != "none"] for kind, row in names.items()}


KNOWN = enumerations()
AWARDS = KNOWN["AwardType"]
MORE_AWARDS = KNOWN["ExtAwardType"]  # other words for rewards, in small rows of bundles
RESOURCES = KNOWN["ResourceType"]
CHESTS = KNOWN["ChestType"]
PLACES = KNOWN["MapType"]  # of the map, that stay
VISITS = KNOWN["MapIconType"]  # what can stand on a place of the map, or come by
TOPS = KNOWN["TopType"]
LENSES = KNOWN["TowerType"]
DAYS = KNOWN["DayType"]
ANOMALIES = KNOWN["AnomalyType"]
BOOSTERS = KNOWN["BoosterType"]
EMBLEMS = KNOWN["DuelEmblemType"]
ROOMS = KNOWN["ClanBuildType"]
MESSAGES = KNOWN["ChatMessageType"]
BOSS_TRICKS = KNOWN["BossBuffType"]
PICKS = KNOWN["PlayerBuffType"]  # perks between the champions of the Long Round
WEAKENINGS = KNOWN["DebuffBossType"]
HITS = KNOWN["HitAttackType"]
SPECIALS = KNOWN["HitSpecialType"]
