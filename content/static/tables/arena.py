"""What only the server needs to know of the arena: the goods of its shop, and what a season's end brings."""

UNLIMITED = 1_000_000  # the chest's card shows no limit
# What is sold, how much of it (coins: in won battles), how often in a season, and for how many ring medals
GOODS = [
    ("chest", "arena", UNLIMITED, 120), ("tickets", 3, 5, 30), ("coins", 5, 5, 40), ("booster_random", 1, 5, 20),
    ("gadget_tokens_gold", 5, 3, 90), ("equipment_tokens_gold", 5, 3, 90), ("ruby", 20, 2, 100),
]


def files():
    return dict(arena=dict(
        goods=[dict(keyword=key, value=str(value), limit=limit, price=price) for key, value, limit, price in GOODS],
        season_tickets_per_league=2))
