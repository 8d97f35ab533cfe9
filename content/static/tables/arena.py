"""The file "arena": the goods of the arena's shop, and the tickets at the end of a season. Only
the server reads this file."""

# So high that no player ever reaches this limit
UNLIMITED = 1_000_000

# The goods of the arena's shop. Each row has the kind of goods, the amount, how often the player
# can buy it in a season, and the price in `valor_marks`. The amount of coins is counted in won
# battles: 5 stands for the coins that five won battles pay. For a chest, the amount is the kind of
# chest.
GOODS = [
    ("chest", "arena", UNLIMITED, 120), ("tickets", 3, 5, 30), ("coins", 5, 5, 40),
    ("booster_random", 1, 5, 20), ("gadget_tokens_gold", 5, 3, 90),
    ("equipment_tokens_gold", 5, 3, 90), ("ruby", 20, 2, 100),
]


def files():
    goods = [dict(keyword=keyword, value=str(amount), limit=limit, price=price)
             for keyword, amount, limit, price in GOODS]
    return dict(arena=dict(goods=goods, season_tickets_per_league=2))
