"""All English texts: the written ones, and the names and sentences that follow a rule."""
from . import hero, words
from .texts import text, written

EVENTS = ["moon", "mothership", "deep_mine", "zombie", "volcano", "bandits"]  # each with boxes to rank by


def follow(rule, name, **more):
    """A rule with the name in it. Inside a sentence the name loses its capital, unless its second word has one too."""
    shape = text(f"Rule.{rule}")
    if not shape.startswith("{name}") and not name.partition(" ")[2][:1].isupper():
        name = name[0].lower() + name[1:]
    for place, word in (more | dict(name=name)).items():
        shape = shape.replace("{" + place + "}", word)
    return shape


def gadgets():
    for element, keywords in hero.GADGETS.items():
        for keyword in keywords:
            for rarity in hero.RARITIES:
                yield (f"Gadget.{keyword}_{element}_{rarity}", follow(rarity, text(f"Name.Gadget.{element}.{keyword}")))


def equipment():
    for keyword in [*hero.SETS, *hero.CHEST_SETS]:
        for piece in hero.EQUIPMENT:
            name = follow("piece", text(f"Name.Slot.{piece}"), set=text(f"Name.Equipment.{keyword}"))
            if keyword in hero.CHEST_SETS:
                yield f"Equipment.{keyword}_{piece}_legendary", name
            else:
                yield from ((f"Equipment.{keyword}_{piece}_{rarity}", follow(rarity, name)) for rarity in hero.RARITIES)


def jewelry():
    for keyword in hero.JEWELS:
        for kind in hero.JEWELRY:
            name = follow("piece", text(f"Name.Slot.{kind}"), set=text(f"Collection.name.{keyword}"))
            yield f"Jewelry.{kind}_{keyword}_common", follow("common_jewel", name)
            yield f"Jewelry.{kind}_{keyword}_rare", name
    for collection in hero.COLLECTIONS:
        for piece, kind in hero.PIECES.items():
            name = follow("piece", text(f"Name.Piece.{piece}"), set=text(f"Collection.name.{collection}"))
            yield f"Jewelry.{kind}_{collection}_{piece}_legendary", name


def perks():
    for perk in [*hero.SIZE_OF, *hero.COUNTS]:
        yield f"Perk.{perk}", text(f"Perk.{perk}") or follow("perk", text(f"Bonus.{perk}_name"))


def talents(sentences):
    for row in [*hero.TALENTS.values(), hero.UNUSED_TALENTS]:
        for number, perk in row.items():
            if isinstance(perk, str):
                yield f"Talent.Descr.{number}", follow("talent", sentences[f"Perk.{perk}"])


def tops():
    for top in ["none"] + words.TOPS:
        name = text(f"Name.Top.{top}")
        yield f"Top.Menu.main_menu.{top}", name
        yield f"Top.Menu.sub_menu.{top}", name
        yield f"Popup.Top.menu_{top}_label", name
        over = name.replace("today", "in a day").replace("this week", "in a week")
        yield f"Popup.TopWinner.{top}_label", follow("top_winner", over)
        for board in ("ClanTop", "TowerTop", "DuelsTop"):
            yield f"Popup.{board}.{top}_review", follow("top_review", name)
        for event in [*EVENTS, "hunt", "spin"]:
            if top.startswith("spins" if event == "spin" else "boxop"):
                yield f"Popup.EventTop.{top}.{event}.review", follow("top_review", name)


def everything():
    texts = dict(gadgets()) | dict(equipment()) | dict(jewelry()) | dict(perks()) | dict(tops())
    texts |= dict(talents(texts))
    texts |= {key: words for key, words in written().items() if not key.startswith(("Name.", "Rule."))}
    return dict(sorted(texts.items()))
