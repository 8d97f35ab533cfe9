"""Numbers and lists that several files share. A change here changes all of these files."""

# These keywords also stand in saved games and in the server's answers, so they can't be renamed.
ELEMENTS = ["fire", "ice", "poison", "electro", "beast"]
EQUIPMENT = ["helmet", "armor", "boots"]
JEWELRY = ["ring", "bracelet", "necklace"]
RARITIES = ["common", "rare", "legendary"]

# The player's level from which each feature, slot or kind of activity is open
OPENS = dict(
    boosters=4, quests=4, shop=5, map=8, gloves=10, tops=10, slot_upgrades=12, season_pass=12,
    calendar=12, arena=14, clans=18, events=18, tower=20, rate=15, announces=10, topics=5,
    interstitials=20,
    gadget=dict(fire=2, ice=6, poison=10, electro=15, beast=20),
    equipment=dict(helmet=3, armor=5, boots=8),
    jewelry=dict(ring=16, bracelet=24, necklace=32),
    activities=dict(common=9, rare=17, invasion=22, enemy_workshop=14, takeover=25,
                    takeover_main=30),
)

# How strong a perk is, in per cent. hero.py assigns each perk to one of these sizes. The numbers
# for perks of gadgets, equipment and jewels are in server/items.cpp.
#   gloves, banner: with one, two and three stars
#   talent:         for each level of a talent
#   cap:            the most that the player can reach from all sources together
PERK_SIZES = dict(
    chance=dict(gloves=[4, 7, 10], banner=[2, 4, 6], talent=1, cap=40),
    amount=dict(gloves=[5, 10, 15], banner=[3, 6, 9], talent=2, cap=200),
    strong=dict(gloves=[10, 20, 30], banner=[10, 20, 30], talent=4, cap=300),
    element=dict(gloves=[12, 15, 20], banner=[10, 20, 30], talent=4, cap=300),
    coins=dict(gloves=[5, 10, 15], banner=[5, 10, 15], talent=3, cap=200),
    lower=dict(gloves=[3, 5, 8], banner=[2, 3, 5], talent=1, cap=50),
)


def pay(level):
    """Returns the coins for a won campaign battle. Most rewards in coins are multiples of this."""
    return 100 + 20 * level


def join(values):
    """Returns the values as a text with commas, such as "4,7,10"."""
    return ",".join(str(value) for value in values)
