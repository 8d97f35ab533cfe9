"""What the shop sells beyond the global settings; only the server reads it. Amounts count prizes of their kind, which grow with the level."""

# Rubies, won battles' worth of coins, and how much more that is than the smallest purse gives
COINS = [(40, 8, ""), (200, 46, "15%"), (480, 125, "30%")]

# For each family: key, kind, price (videos: so many a day), amount
TOKENS = [("tokens_ads", "tokens", "ads,3", 1), ("tokens", "tokens", "ruby,60", 5), ("tokens_gold", "tokens_gold", "ruby,120", 4)]

GLOVES_AFTER = "10,20,30"  # special chests to each star of their gloves


def files():
    return dict(shop=dict(
        coins=[dict(key=str(key), price=price, amount=amount, bestval=more) for key, (price, amount, more) in enumerate(COINS, 1)],
        tokens=[dict(key=f"{family}_{key}", type=f"{family}_{kind}", price_format=price, amount=amount)
                for family in ("gadget", "equipment") for key, kind, price, amount in TOKENS],
        gloves_open_limits=GLOVES_AFTER))
