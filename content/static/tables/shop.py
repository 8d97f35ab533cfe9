"""The file "shop": the coins and the tokens that the shop sells, and the chests that bring gloves.
Only the server reads this file. The other goods of the shop are in settings.py."""

# Each row has the price in rubies, the amount, and how much more that is for each ruby than in the
# first row. The amount is counted in won battles: 8 stands for the coins that eight battles pay.
COINS = [(40, 8, ""), (200, 46, "15%"), (480, 125, "30%")]

# The shop sells these tokens for gadgets and for equipment. Each row has the end of the key, the
# end of the type, the price, and the amount. The amount is a factor: 5 stands for five times the
# tokens of a usual prize at the player's level. "ads,3" means that the player pays with a video, up
# to three times a day.
TOKENS = [("tokens_ads", "tokens", "ads,3", 1), ("tokens", "tokens", "ruby,60", 5),
          ("tokens_gold", "tokens_gold", "ruby,120", 4)]

# How many special chests the player must open for the first star of their gloves, then for the
# second star, and then for the third
CHESTS_PER_STAR = "10,20,30"


def tokens():
    offers = []
    for family in ("gadget", "equipment"):
        for key, kind, price, amount in TOKENS:
            offers.append(dict(key=f"{family}_{key}", type=f"{family}_{kind}", price_format=price,
                               amount=amount))
    return offers


def files():
    coins = [dict(key=str(number), price=price, amount=amount, bestval=advantage)
             for number, (price, amount, advantage) in enumerate(COINS, 1)]
    return dict(shop=dict(coins=coins, tokens=tokens(), gloves_open_limits=CHESTS_PER_STAR))
