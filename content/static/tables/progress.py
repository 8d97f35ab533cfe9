"""What players work towards: quests, achievements, the season pass, the arena's leagues, the sea fort; and the guide."""
import datetime

from .balance import ELEMENTS, OPENS, join
from .hero import COLLECTIONS
from .texts import text

# Quests by line: number and goal
QUESTS = dict(
    common={1: 5, 2: 15, 3: 12, 4: 8, 5: 20, 6: 3, 7: 3, 8: 3, 9: 2, 10: 2, 11: 60, 12: 5},
    arena={101: 3, 102: 5, 103: 6, 104: 2, 105: 50, 106: 30},
    clans={201: 20, 202: 5, 203: 15, 204: 3, 205: 3, 206: 500},
)
QUEST_FEATS = {  # what the server counts for each
    1: "win", 2: "opponent", 3: "long_chain", 4: "gadget", 5: "crate", 6: "upgrade", 7: "windmill_emptied", 8: "map_win", 9: "chest",
    10: "booster", 11: "fire_figure", 12: "wild",
    101: "arena_win", 102: "arena_battle", 103: "arena_gadget", 104: "arena_streak", 105: "rating", 106: "medals_spent",
    201: "win", 202: "champion", 203: "activity", 204: "duel_win", 205: "floor", 206: "figure",
}
QUEST_LEVELS = {4: 6, 5: 11, 7: 9, 8: 9, 9: 5, 10: 5, 205: OPENS["tower"]}  # from this level on; the others as soon as the line opens


def quests():
    opens = dict(common=OPENS["quests"], arena=OPENS["arena"], clans=OPENS["clans"])
    return dict(items=[dict(id=number, level=QUEST_LEVELS.get(number, opens[line]), limit=goal, type=line,
                            feat=QUEST_FEATS[number])
                       for line, goals in QUESTS.items() for number, goal in goals.items()])


# Achievements by group: number and three goals
SHOPPING = [3, 10, 30]
ACHIEVEMENTS = dict(
    battle={1: [20, 100, 400], 2: [100, 500, 2000], 3: [20, 100, 400], 4: [5, 25, 100], 5: [100, 500, 2000],
            6: [1, 3, 6], 7: [5, 25, 100]},
    hero={21: [10, 25, 50], 22: [10, 25, 50], 23: [1, 3, 5], 24: [2, 5, 9], 25: [5, 15, 25]},
    map={41: [1, 3, 5], 42: [20, 100, 300], 43: [3, 15, 50], 44: [1, 3, 7]},
    shop={number: SHOPPING for number in [133, 134, 135, 139, 140, 141, 142, 143, 144, 145, 146, 147, 162]},
    other={61: [1], 62: [10, 50, 200]},
)
ACHIEVEMENT_FEATS = {  # what the server counts for each
    1: "win", 2: "opponent", 3: "great_chain", 4: "wild_x9", 5: "crate", 6: "chapter", 7: "quick_win",
    21: "health_level", 22: "damage_level", 23: "legendary_gadgets", 24: "gloves", 25: "talent_points",
    41: "windmill", 42: "activity", 43: "thief", 44: "rematch",
    133: "small_coins", 134: "fair_coins", 135: "large_coins", 139: "hammer_bought", 140: "paint_bought",
    141: "aidkit_bought", 142: "shield_bought", 143: "battery_bought", 144: "rage_bought", 145: "clock_bought",
    146: "gadget_chest", 147: "equipment_chest", 162: "video_chest", 61: "crew_joined", 62: "pull",
}
SLEEPING_ACHIEVEMENTS = [164, 165, 166, 167, 168, 169]
RANKS = 40  # together they ask for 171 of the 181 stars that achievements bring


def achievements():
    def achievement(number, group, goals, state="on"):
        return dict(id=number, group=group, state=state, limits=join(goals), stars=join(range(1, len(goals) + 1)),
                    name=text(f"Achievement.Name.{number}_id", f"achievement {number}"),
                    feat=ACHIEVEMENT_FEATS.get(number, ""))
    items = [achievement(number, group, goals) for group, row in ACHIEVEMENTS.items() for number, goals in row.items()]
    return dict(achievements=items + [achievement(number, "shop", SHOPPING, "off") for number in SLEEPING_ACHIEVEMENTS],
                ach_ranks=[dict(rank=rank, stars=3 + rank // 12, coins_prcnt=200) for rank in range(1, RANKS + 1)])


# Season pass. A step of five levels gives in turn, by line: free, Sail, Gold. Coins are counted in
# the player's level.
SEASONS = "kraken phoenix dragon galaxy angel dryad cyber vampire reactive".split()
FIRST_SEASON = (2026, 12)
PASS_LEVELS, COIN_LEVELS = 30, 70
PASS_STEP = [
    ("coins_dollar 0", "gadget_tokens 40", "ruby 20"),
    ("gadget_tokens 15", "coins_dollar 0", "gadget_tokens_gold 5"),
    ("equipment_tokens 15", "booster_random 2", "equipment_tokens_gold 5"),
    ("tickets 2", "equipment_tokens 40", "tal_pcs 3"),
]
PASS_LANDINGS = {  # every fifth level; the `luxury` line holds the pieces of the collection here
    5: ("ruby 10", "gadget_random_rare 1", "ring1"),
    10: ("ruby 10", "equipment_random_rare 1", "ring2"),
    15: ("ruby 15", "skin:diver 1", "bracelet1"),
    20: ("ruby 15", "gadget_random_legendary 1", "bracelet2"),
    25: ("ruby 20", "equipment_random_legendary 1", "necklace"),
    30: ("ruby 30", "skin:baker 1", "ruby 200"),
}


def pass_levels(gold_pieces, looks=True):
    def level_entry(level, prizes):
        entry = dict(level=level)
        for line, prize in zip(("free", "advanced", "luxury"), prizes):
            award, _, amount = prize.partition(" ")
            entry |= {f"{line}_prize": award, f"{line}_amount": int(amount or 0)}
        return entry
    levels = []
    for level in range(1, PASS_LEVELS + 1):
        prizes = PASS_LANDINGS.get(level) or PASS_STEP[(level - level // 5 - 1) % len(PASS_STEP)]
        if level in PASS_LANDINGS and " " not in prizes[2]:
            prizes = (*prizes[:2], f"jewelry_item:{prizes[2]} 1" if gold_pieces else "legendary_part 10")
        if prizes[1].startswith("skin") and not looks:
            prizes = (prizes[0], "ruby 50", prizes[2])
        levels.append(level_entry(level, prizes))
    return levels + [level_entry(PASS_LEVELS + more, ("coins_dollar 0", "", "")) for more in range(1, COIN_LEVELS + 1)]


def month(number):
    """The first second of a month, counted from the first season."""
    year, start = FIRST_SEASON
    years, months = divmod(start - 1 + number, 12)
    return int(datetime.datetime(year + years, months + 1, 1, tzinfo=datetime.timezone.utc).timestamp())


def battlepass():
    seasons = [dict(season_id=number + 1, start_date=month(number), end_date=month(number + 1), set_keyword=theme,
                    template="default" if theme in COLLECTIONS else "template1")
               for number, theme in enumerate(SEASONS * 2)]
    return dict(battlepass=seasons, battlepass_tmpl_default=pass_levels(True), battlepass_tmpl_template1=pass_levels(False),
                # for who has the looks already
                battlepass_tmpl_template2=pass_levels(True, looks=False), battlepass_tmpl_template3=pass_levels(False, looks=False))


# Leagues: key, first rating, what a defeat costs. Each has four equal steps with a reward.
LEAGUES = [("calm", 0, 10), ("breeze", 150, 10), ("gust", 350, 10), ("gale", 600, 15), ("squall", 900, 15),
           ("storm", 1300, 15), ("tempest", 1800, 20), ("eye", 2500, 20)]
TOP_STEP = 200  # rating between the steps of the last league
LEAGUE_AWARDS = [("ruby", 10), ("gadget_tokens", 15), ("equipment_tokens", 15), ("tickets", 2)]


def leagues():
    items = []
    for number, (keyword, first, lose) in enumerate(LEAGUES, 1):
        size = (LEAGUES[number][1] - first) / 4 if number < len(LEAGUES) else TOP_STEP
        for step, (award, amount) in enumerate(LEAGUE_AWARDS, 1):
            growth = 1 if award == "tickets" else number
            items.append(dict(id=f"{number}_{step}", keyword=keyword, rating_win=25, rating_lose=-lose,
                              opp_min_level=OPENS["arena"] + 5 * (number - 1), opp_max_level=OPENS["arena"] + 10 * number,
                              rating_need=round(first + size * (step - 1)), award_key=award,
                              award_value=str(amount * growth)))
    return dict(items=items)


# Rooms of the sea fort: perk and what each level adds. The Winch Room oils another element's
# gadgets at every level.
FORT_LEVELS = 5
ROOMS = dict(
    fort=("health", 1), barracks=("clan_place", 2), lab=("gadget_damage_all", 2), gym=("damage", 1),
    research=("crit_chance", 1), ring=("pvp_damage", 2), vault=("win_coins", 3), intel=("timeactivity_reduce_rare", 4),
    engineering=None, factory=("gm_capacity_base", 10),
)


def clan_fort():
    items = []
    for room, perk in ROOMS.items():
        for level in range(1, FORT_LEVELS + 1):
            cost, hours, needs = (300, 8, level - 1) if room == "fort" else (150, 4, level)
            bonus, amount = perk or (f"gadget_reload_{ELEMENTS[level - 1]}", 1)
            items.append(dict(keyword=f"{room}_{level}", level=needs, build_time=hours * 60 * level ** 2,
                              tokens=cost * level ** 2, perk=f"{bonus}:{amount}"))
    return dict(items=items)


# The guide: number and the numbers chained to it, what it does, when it starts, its data. A chain
# is remembered only as a whole, so who leaves in the middle of one sees no more than that again.
# One new thing per level, never two. Arrows name markers that stand on the buttons of the screens.
GUIDE = [
    ("1", "popup", "start_main", "popup:intro", "intro"),
    ("2;3", "popup", "start_main", "popup:select_character", "choose a look"),
    ("3", "start_battle", "", "", "first battle"),
    ("4;5", "battle_arrow", "start_fight", "step:1", "first chain"),
    ("5", "battle_arrow", "", "step:2", "second chain"),
    ("10", "arrow", "home_page", "level:2:equal;target:upgrade_damage", "upgrade damage"),
    ("11", "arrow", "home_page", "level:3:equal;target:button_hero", "open the hero page"),
    ("13;12", "start", "start_fight", "level:4;booster:hammer", "has a hammer"),
    ("12", "arrow", "", "target:button_boosters", "look at the boosters"),
    ("14", "arrow", "home_page", "level:5:equal;target:button_shop", "visit the shop"),
    ("15;16;17", "arrow", "home_page", "level:8:more;target:button_map", "open the map"),
    ("16", "arrow", "", "target:baza_3", "go to the first windmill"),
    ("17", "arrow", "", "target:map_battle", "win it back"),
    ("18", "arrow", "home_page", "level:11:equal;target:champion", "a champion waits on the map"),
    ("20", "arrow", "event_banner", f"level:{OPENS['events']}:more;target:event_banner", "look at the event"),
]


def guide():
    return dict(items=[dict(id=chain, save="1" if trigger else "", stat_descr=what, type=kind, trigger=trigger, data=data,
                            state="on") for chain, kind, trigger, data, what in GUIDE])


# Bundles: contents, small row, how much more is in them than usual. No badge says this: it would
# have to say "more for this price", and bundles have no price. The picture of "harbour" names the
# usual amount instead, and that of "whetstone" compares the gadgets' whole damage.
BUNDLES = dict(
    harbour=("coins,gadget_tokens:1,ruby:100", "coins,gadget_tokens,ruby:100", "125%"),
    rainy_day=("booster:aidkit:5,booster:rage:5,booster:shield:5,airstrikes:5", "booster:aidkit:5,booster:rage:5", "50%"),
    tailor=("equipment:rare,equipment_tokens:1,equipment_tokens_gold:1", "equipment_rare,equipment_tokens", "40%"),
    tinker=("gadget:rare,gadget_tokens:1,gadget_tokens_gold:1", "gadget_rare,gadget_tokens", "40%"),
    miller=("mainbase_mine_upg:2,mainbase_capacity_upg:2,coins", "coins", "50%"),
    welcome=("ruby:100,gadget:rare,coins", "", "100%"),
    heron=("chest:predator:3", "chest", "30%"),
    relic=("artifact:2,talent_pts:1,premium:3", "premium", "50%"),
    whetstone=("empower_gadget:20", "", "20%"),
    coach=("damage_level:2,health_level:2,coins", "coins", "40%"),
)
ONCE = ["welcome", "whetstone"]  # without a timer: shown once, until it is waved away


def offers():
    def look(key):
        return "harbour" if key == "welcome" else key
    return dict(items=[
        dict(id=number, name=key, keyword=f"OfferTitle.{key}", marker="", goods=goods, triggers="", marker_triggers="",
             stars="3", skin=look(key), icon=look(key), bestval_key="", bestval_val=worth, sequence=number, category="bundle",
             expire="" if key in ONCE else "1 day", cooldown="" if key in ONCE else "7 days",
             state="on", delete_triggers="", group="", type="", size="", goods_mini=mini)
        for number, (key, (goods, mini, worth)) in enumerate(BUNDLES.items(), 1)])


def files():
    return dict(quests=quests(), achievements=achievements(), battlepass=battlepass(), leagues=leagues(),
                clan_fort=clan_fort(), guide=guide(), o_trigger=offers())
