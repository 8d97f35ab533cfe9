"""The file "prizes": how large prizes are at each level, the items in chests, and the gifts for
special occasions. Only the server reads this file."""
from .balance import pay

# How large a prize is if its text has no amount, as in "coins:0". Each kind of prize has the amount
# at level 0, and what each level of the player adds.
AMOUNTS = dict(
    coins=(pay(0), pay(1) - pay(0)), gadget_tokens=(10, 0.5), equipment_tokens=(10, 0.5),
    gadget_tokens_gold=(2, 0.1), equipment_tokens_gold=(2, 0.1), jewelry_tokens=(20, 0),
    clan_tokens=(20, 1), gloves_resource=(2, 0), legendary_part=(2, 0),
)

# How many per cent of the items are common, rare and legendary
RARITY_ODDS = [80, 17, 3]

# The rarity of each item in a chest. Any other chest with items holds only one, whose rarity is
# drawn by RARITY_ODDS.
CHEST_ITEMS = dict(
    daily="common common common rare",
    advert="rare rare",
    ruby_gadget="rare rare rare rare rare legendary",
    ruby_equipment="rare rare rare rare rare legendary",
    campaign="common common rare",
)

# The prizes for the 21 days of the calendar. The three weeks differ only in their last day.
SIX_DAYS = ["coins:0", "gadget_tokens:0", "booster_random:1", "coins:0;tickets:2",
            "equipment_tokens:0", "booster_random:1"]
CALENDAR = [*SIX_DAYS, "ruby:15", *SIX_DAYS, "ruby:30", *SIX_DAYS, "gadget:legendary"]

# The gifts for each special occasion. If an occasion comes several times, the gifts come in this
# order. For example, the champion of the second chapter brings the second gift. If the player has
# no use for a gift, for instance because he owns the skin already, he gets the next one.
#
# The game sells nothing for money, so players get these things as gifts.
GIFTS = dict(
    # The player beats the champion of a chapter.
    champion=["premium:3;damage_level:1", "premium:3;health_level:1",
              "premium:3;mainbase_mine_upg:1", "premium:3;airstrikes:3"],
    # He reaches the fifth step of the tower path.
    path=["path_master:1"],
    # He wins the third or the last battle of a hunt, or of the common track on an event's map.
    third_fight=["hunt_pass_common:1", "ruby:10"],
    last_fight=["ruby:25"],
    # He opens a day of the calendar.
    calendar=CALENDAR,
    # He draws the 40th prize of a spin event.
    fortieth_pull=["skin:puffin", "skin:keeper", "ruby:100"],
)

# The perks that a box in the tower can hold
TOWER_PERKS = """
    damage health block dodge crit_chance crit_damage block_reduce reflection reflection_power
    vampiric_hit vampiric_heal add_attack healing_between megaline_damage line_damage_fire
    line_damage_ice line_damage_poison line_damage_electro line_damage_beast gadget_add_attack
    gadget_damage_all boss_damage boss_reduction overkill_coins bonushit_coins fight_coins win_coins
    health_equipment health_helmet health_armor health_boots gadget_damage_fire gadget_damage_ice
    gadget_damage_poison gadget_damage_electro gadget_damage_beast base_coins main_base_coins
    time_coins damage_alien damage_bandit damage_miner damage_security damage_engineer
    boss_resistance_reduction boss_crit_chance boss_bonus_hit pvp_opp_damage_reduction
    pvp_opp_health_reduction pvp_opp_crit_chance_reduction pvp_opp_crit_damage_reduction
    pvp_opp_block_reduction pvp_opp_dodge_reduction pvp_opp_vampiric_chance_reduction
    pvp_opp_reflect_chance_reduction pvp_damage
""".split()


def files():
    amounts = [dict(keyword=keyword, first=first, per_level=per_level)
               for keyword, (first, per_level) in AMOUNTS.items()]
    chest_items = [dict(keyword=chest, values=rarities.split())
                   for chest, rarities in CHEST_ITEMS.items()]
    gifts = [dict(keyword=occasion, values=gifts) for occasion, gifts in GIFTS.items()]
    return dict(prizes=dict(amounts=amounts, rarity_odds=RARITY_ODDS, chest_items=chest_items,
                            gifts=gifts, tower_perks=TOWER_PERKS))
