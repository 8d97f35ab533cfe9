"""Collects all English texts of the game. Most are written in English.txt. The others, such as the
names of gadgets in each rarity, are made here. Their parts and rules stand in English.txt, too."""
from . import hero, words
from .texts import text, written

# The events with a map. Each has a leaderboard for opened boxes.
EVENTS = ["moon", "mothership", "deep_mine", "zombie", "volcano", "bandits"]


def apply_rule(rule, name, **other_parts):
    """Returns the text "Rule.<rule>" with the name in it. For example, the rule "Grand {name}"
    makes "Grand storm coil" from "Storm coil".

    Inside a text, the name begins with a small letter. But if its second word has a capital letter,
    too, the name contains that of a person and stays as it is: "Grand Aunt Nettle's perfume".
    """
    result = text(f"Rule.{rule}")
    is_at_start = result.startswith("{name}")
    second_word = name.partition(" ")[2]
    is_proper_name = second_word[:1].isupper()
    if not is_at_start and not is_proper_name:
        name = name[0].lower() + name[1:]

    for part, value in other_parts.items():
        result = result.replace("{" + part + "}", value)
    return result.replace("{name}", name)


# Each of the following functions returns texts by their keys.


def gadgets():
    texts = {}
    for element, keywords in hero.GADGETS.items():
        for keyword in keywords:
            name = text(f"Name.Gadget.{element}.{keyword}")
            for rarity in hero.RARITIES:
                texts[f"Gadget.{keyword}_{element}_{rarity}"] = apply_rule(rarity, name)
    return texts


def equipment():
    texts = {}
    for keyword in [*hero.SETS, *hero.CHEST_SETS]:
        set_name = text(f"Name.Equipment.{keyword}")
        for piece in hero.EQUIPMENT:
            name = apply_rule("piece", text(f"Name.Slot.{piece}"), set=set_name)
            if keyword in hero.CHEST_SETS:
                # These sets exist only in one rarity, so the names don't tell it.
                texts[f"Equipment.{keyword}_{piece}_legendary"] = name
                continue
            for rarity in hero.RARITIES:
                texts[f"Equipment.{keyword}_{piece}_{rarity}"] = apply_rule(rarity, name)
    return texts


def jewelry():
    texts = {}
    for keyword in hero.JEWELS:
        set_name = text(f"Collection.name.{keyword}")
        for kind in hero.JEWELRY:
            name = apply_rule("piece", text(f"Name.Slot.{kind}"), set=set_name)
            texts[f"Jewelry.{kind}_{keyword}_common"] = apply_rule("common_jewel", name)
            texts[f"Jewelry.{kind}_{keyword}_rare"] = name

    for collection in hero.COLLECTIONS:
        set_name = text(f"Collection.name.{collection}")
        for piece, kind in hero.PIECES.items():
            name = apply_rule("piece", text(f"Name.Piece.{piece}"), set=set_name)
            texts[f"Jewelry.{kind}_{collection}_{piece}_legendary"] = name
    return texts


def perks():
    """Returns the sentences that say what the perks do. If English.txt has none for a perk, the
    sentence is made from the perk's name."""
    texts = {}
    for perk in [*hero.SIZE_OF, *hero.COUNTS]:
        sentence = text(f"Perk.{perk}")
        if not sentence:
            sentence = apply_rule("perk", text(f"Bonus.{perk}_name"))
        texts[f"Perk.{perk}"] = sentence
    return texts


def talents(perk_sentences):
    """Returns the descriptions of the talents that improve a perk."""
    texts = {}
    for row in [*hero.TALENTS.values(), hero.UNUSED_TALENTS]:
        for number, effect in row.items():
            is_perk = isinstance(effect, str)
            if is_perk:
                sentence = perk_sentences[f"Perk.{effect}"]
                texts[f"Talent.Descr.{number}"] = apply_rule("talent", sentence)
    return texts


def leaderboards():
    texts = {}
    for top in ["none"] + words.LEADERBOARDS:
        name = text(f"Name.Top.{top}")
        texts[f"Top.Menu.main_menu.{top}"] = name
        texts[f"Top.Menu.sub_menu.{top}"] = name
        texts[f"Popup.Top.menu_{top}_label"] = name

        # The winner is announced when the day or the week is over, so "today" would be wrong.
        past_name = name.replace("today", "in a day").replace("this week", "in a week")
        texts[f"Popup.TopWinner.{top}_label"] = apply_rule("top_winner", past_name)

        review = apply_rule("top_review", name)
        for board in ("ClanTop", "TowerTop", "DuelsTop"):
            texts[f"Popup.{board}.{top}_review"] = review

        # Spin events count spins, and all other events count opened boxes.
        if top.startswith("boxop"):
            for event in [*EVENTS, "hunt"]:
                texts[f"Popup.EventTop.{top}.{event}.review"] = review
        if top.startswith("spins"):
            texts[f"Popup.EventTop.{top}.spin.review"] = review
    return texts


def everything():
    """Returns all texts of the game, sorted by their keys."""
    texts = gadgets() | equipment() | jewelry() | perks() | leaderboards()
    texts |= talents(texts)

    # Texts from English.txt replace those that are made here. The parts and the rules themselves
    # aren't texts of the game.
    for key, value in written().items():
        if not key.startswith(("Name.", "Rule.")):
            texts[key] = value
    return dict(sorted(texts.items()))
