"""What only the server needs to know of prizes: amounts that grow with the level, the items in chests, gifts."""
from .balance import pay

# A prize without an amount: at level 0, and what each level adds
AMOUNTS = dict(
    coins=(pay(0), pay(1) - pay(0)), gadget_tokens=(10, 0.5), equipment_tokens=(10, 0.5), gadget_tokens_gold=(2, 0.1),
    equipment_tokens_gold=(2, 0.1), jewelry_tokens=(20, 0), clan_tokens=(20, 1), gloves_resource=(2, 0), legendary_part=(2, 0),
)
RARITY_ODDS = [80, 17, 3]

# The items in a chest, by rarity. Any other chest with items holds one, by the odds.
CHEST_ITEMS = dict(
    daily="common common common rare", advert="rare rare", ruby_gadget="rare " * 5 + "legendary",
    ruby_equipment="rare " * 5 + "legendary", campaign="common common rare",
)

# The calendar's 21 days
CALENDAR_WEEK = ["coins:0", "gadget_tokens:0", "booster_random:1", "coins:0;tickets:2", "equipment_tokens:0", "booster_random:1"]
CALENDAR = [day for last in ("ruby:15", "ruby:30", "gadget:legendary") for day in (*CALENDAR_WEEK, last)]

# Nothing is sold for money, so these come with play; of several, one at each occasion in turn; what he has already is passed over
GIFTS = dict(
    champion=[f"premium:3;{more}" for more in ("damage_level:1", "health_level:1", "mainbase_mine_upg:1", "airstrikes:3")],
    path=["path_master:1"], third_fight=["hunt_pass_common:1", "ruby:10"], last_fight=["ruby:25"],
    calendar=CALENDAR, fortieth_pull=["skin:puffin", "skin:keeper", "ruby:100"],
)

# What a lamp box may teach
TOWER_PERKS = """
    damage health block dodge crit_chance crit_damage block_reduce reflection reflection_power vampiric_hit vampiric_heal
    add_attack healing_between megaline_damage line_damage_fire line_damage_ice line_damage_poison line_damage_electro
    line_damage_beast gadget_add_attack gadget_damage_all boss_damage boss_reduction overkill_coins bonushit_coins
    fight_coins win_coins health_equipment health_helmet health_armor health_boots gadget_damage_fire gadget_damage_ice
    gadget_damage_poison gadget_damage_electro gadget_damage_beast base_coins main_base_coins time_coins damage_alien
    damage_bandit damage_miner damage_security damage_engineer boss_resistance_reduction boss_crit_chance boss_bonus_hit
    pvp_opp_damage_reduction pvp_opp_health_reduction pvp_opp_crit_chance_reduction pvp_opp_crit_damage_reduction
    pvp_opp_block_reduction pvp_opp_dodge_reduction pvp_opp_vampiric_chance_reduction pvp_opp_reflect_chance_reduction
    pvp_damage
""".split()


def files():
    return dict(prizes=dict(
        amounts=[dict(keyword=key, first=first, per_level=more) for key, (first, more) in AMOUNTS.items()],
        rarity_odds=RARITY_ODDS,
        chest_items=[dict(keyword=key, values=rarities.split()) for key, rarities in CHEST_ITEMS.items()],
        gifts=[dict(keyword=key, values=turns) for key, turns in GIFTS.items()],
        tower_perks=TOWER_PERKS))
