"""What players work towards: quests, achievements, the season pass, the arena's leagues and the
rooms of the clan's fort. Also the steps of the tutorial, and the bundles that players see as
tips."""
import datetime

from .balance import ELEMENTS, OPENS, join
from .hero import COLLECTIONS, PIECES
from .texts import text

# ---- Quests ----

# The quests of the three lists, by their ids. Each has its goal, such as 5 won battles.
QUESTS = dict(
    common={1: 5, 2: 15, 3: 12, 4: 8, 5: 20, 6: 3, 7: 3, 8: 3, 9: 2, 10: 2, 11: 60, 12: 5},
    arena={101: 3, 102: 5, 103: 6, 104: 2, 105: 50, 106: 30},
    clans={201: 20, 202: 5, 203: 15, 204: 3, 205: 3, 206: 500},
)
# What the server counts for each quest
QUEST_FEATS = {
    1: "win", 2: "opponent", 3: "long_chain", 4: "gadget", 5: "crate", 6: "upgrade",
    7: "windmill_emptied", 8: "map_win", 9: "chest", 10: "booster", 11: "fire_figure", 12: "wild",
    101: "arena_win", 102: "arena_battle", 103: "arena_gadget", 104: "arena_streak", 105: "rating",
    106: "medals_spent",
    201: "win", 202: "champion", 203: "activity", 204: "duel_win", 205: "floor", 206: "figure",
}
# Quests that players get later than the other quests of the same list, with the level from which
# they get them
OWN_QUEST_LEVELS = {4: 6, 5: 11, 7: 9, 8: 9, 9: 5, 10: 5, 205: OPENS["tower"]}


def quests():
    level_of_list = dict(common=OPENS["quests"], arena=OPENS["arena"], clans=OPENS["clans"])
    entries = []
    for kind, goals in QUESTS.items():
        for number, goal in goals.items():
            level = OWN_QUEST_LEVELS.get(number, level_of_list[kind])
            entries.append(dict(id=number, level=level, limit=goal, type=kind,
                                feat=QUEST_FEATS[number]))
    return dict(items=entries)


# ---- Achievements ----

# The achievements of each group, by their ids. Each has up to three goals, which bring 1, 2 and 3
# stars.
SHOPPING_GOALS = [3, 10, 30]
ACHIEVEMENTS = dict(
    battle={1: [20, 100, 400], 2: [100, 500, 2000], 3: [20, 100, 400], 4: [5, 25, 100],
            5: [100, 500, 2000], 6: [1, 3, 6], 7: [5, 25, 100]},
    hero={21: [10, 25, 50], 22: [10, 25, 50], 23: [1, 3, 5], 24: [2, 5, 9], 25: [5, 15, 25]},
    map={41: [1, 3, 5], 42: [20, 100, 300], 43: [3, 15, 50], 44: [1, 3, 7]},
    shop=dict.fromkeys([133, 134, 135, 139, 140, 141, 142, 143, 144, 145, 146, 147, 162],
                       SHOPPING_GOALS),
    other={61: [1], 62: [10, 50, 200]},
)
# What the server counts for each achievement
ACHIEVEMENT_FEATS = {
    1: "win", 2: "opponent", 3: "great_chain", 4: "wild_x9", 5: "crate", 6: "chapter",
    7: "quick_win", 21: "health_level", 22: "damage_level", 23: "legendary_gadgets", 24: "gloves",
    25: "talent_points", 41: "windmill", 42: "activity", 43: "thief", 44: "rematch",
    133: "small_coins", 134: "fair_coins", 135: "large_coins", 139: "hammer_bought",
    140: "paint_bought", 141: "aidkit_bought", 142: "shield_bought", 143: "battery_bought",
    144: "rage_bought", 145: "clock_bought", 146: "gadget_chest", 147: "equipment_chest",
    162: "video_chest", 61: "crew_joined", 62: "pull",
}
# These achievements of the group `shop` are in the file, but switched off.
UNUSED_ACHIEVEMENTS = [164, 165, 166, 167, 168, 169]

# All ranks together cost 171 stars. The achievements bring 181.
RANKS = 40


def achievement(number, group, goals, state):
    stars = range(1, len(goals) + 1)
    return dict(id=number, group=group, state=state, limits=join(goals), stars=join(stars),
                name=text(f"Achievement.Name.{number}_id", f"achievement {number}"),
                feat=ACHIEVEMENT_FEATS.get(number, ""))


def achievements():
    entries = []
    for group, goals_by_id in ACHIEVEMENTS.items():
        for number, goals in goals_by_id.items():
            entries.append(achievement(number, group, goals, "on"))
    for number in UNUSED_ACHIEVEMENTS:
        entries.append(achievement(number, "shop", SHOPPING_GOALS, "off"))

    ranks = [dict(rank=rank, stars=3 + rank // 12, coins_prcnt=200) for rank in range(1, RANKS + 1)]
    return dict(achievements=entries, ach_ranks=ranks)


# ---- The season pass ----

# The themes of the seasons. Each season lasts a month. The first one begins in December 2026.
SEASONS = ["kraken", "phoenix", "dragon", "galaxy", "angel", "dryad", "cyber", "vampire",
           "reactive"]
FIRST_YEAR = 2026
FIRST_MONTH = 12

PASS_LEVELS = 30
COIN_LEVELS = 70  # the levels after these, which bring only coins

# The prizes of a level: free, advanced and luxury. Coins have the amount 0, because the server
# calculates it from the player's level.
#
# The four rows take turns. Only each fifth level has prizes of its own.
USUAL_PRIZES = [
    ("coins_dollar 0", "gadget_tokens 40", "ruby 20"),
    ("gadget_tokens 15", "coins_dollar 0", "gadget_tokens_gold 5"),
    ("equipment_tokens 15", "booster_random 2", "equipment_tokens_gold 5"),
    ("tickets 2", "equipment_tokens 40", "tal_pcs 3"),
]
# Here, "ring1" and the like are pieces of the season's collection of jewels.
FIFTH_LEVEL_PRIZES = {
    5: ("ruby 10", "gadget_random_rare 1", "ring1"),
    10: ("ruby 10", "equipment_random_rare 1", "ring2"),
    15: ("ruby 15", "skin:diver 1", "bracelet1"),
    20: ("ruby 15", "gadget_random_legendary 1", "bracelet2"),
    25: ("ruby 20", "equipment_random_legendary 1", "necklace"),
    30: ("ruby 30", "skin:baker 1", "ruby 200"),
}


def pass_prizes(level, has_collection, has_skins):
    """Returns the three prizes of a level. Without `has_collection`, parts of jewels replace the
    pieces of the collection. Without `has_skins`, rubies replace the skins."""
    if level not in FIFTH_LEVEL_PRIZES:
        fifth_levels_before = level // 5
        usual_levels_before = level - 1 - fifth_levels_before
        return USUAL_PRIZES[usual_levels_before % len(USUAL_PRIZES)]

    free, advanced, luxury = FIFTH_LEVEL_PRIZES[level]
    if advanced.startswith("skin:") and not has_skins:
        advanced = "ruby 50"
    if luxury in PIECES:
        luxury = f"jewelry_item:{luxury} 1" if has_collection else "legendary_part 10"
    return free, advanced, luxury


def pass_level(level, prizes):
    """Returns the file's entry for a level. Its prizes are texts such as "ruby 10", or ""."""
    entry = dict(level=level)
    for kind, prize in zip(("free", "advanced", "luxury"), prizes):
        award, _, amount = prize.partition(" ")
        entry[f"{kind}_prize"] = award
        entry[f"{kind}_amount"] = int(amount or 0)
    return entry


def pass_levels(has_collection, has_skins):
    levels = []
    for level in range(1, PASS_LEVELS + 1):
        levels.append(pass_level(level, pass_prizes(level, has_collection, has_skins)))
    for level in range(PASS_LEVELS + 1, PASS_LEVELS + COIN_LEVELS + 1):
        levels.append(pass_level(level, ("coins_dollar 0", "", "")))
    return levels


def start_of_season(index):
    """Returns when a season begins, in seconds since 1970. The first season has the index 0."""
    months = FIRST_MONTH - 1 + index  # since the beginning of FIRST_YEAR
    year = FIRST_YEAR + months // 12
    month = months % 12 + 1
    start = datetime.datetime(year, month, 1, tzinfo=datetime.timezone.utc)
    return int(start.timestamp())


def battlepass():
    # Each theme comes twice, so that the file is enough for 18 months.
    seasons = []
    for index, theme in enumerate(SEASONS * 2):
        template = "default" if theme in COLLECTIONS else "template1"
        seasons.append(dict(season_id=index + 1, start_date=start_of_season(index),
                            end_date=start_of_season(index + 1), set_keyword=theme,
                            template=template))

    # The last two tables replace the first two for players who already own the skins.
    return dict(
        battlepass=seasons,
        battlepass_tmpl_default=pass_levels(has_collection=True, has_skins=True),
        battlepass_tmpl_template1=pass_levels(has_collection=False, has_skins=True),
        battlepass_tmpl_template2=pass_levels(has_collection=True, has_skins=False),
        battlepass_tmpl_template3=pass_levels(has_collection=False, has_skins=False))


# ---- Leagues of the arena ----

# Each league has its keyword, the rating with which it begins, and the rating that a defeat costs.
LEAGUES = [
    ("calm", 0, 10), ("breeze", 150, 10), ("gust", 350, 10), ("gale", 600, 15),
    ("squall", 900, 15), ("storm", 1300, 15), ("tempest", 1800, 20), ("eye", 2500, 20),
]
# A league has four steps, each with an award. The steps divide the league's range of rating evenly.
# The amounts are those of the first league. The second league has twice as much, and so on. Only
# the number of tickets stays the same.
LEAGUE_AWARDS = [("ruby", 10), ("gadget_tokens", 15), ("equipment_tokens", 15), ("tickets", 2)]
LAST_LEAGUE_STEP = 200  # the rating between two steps of the last league, which has no end


def leagues():
    entries = []
    for league, (keyword, first_rating, defeat_cost) in enumerate(LEAGUES, 1):
        is_last_league = league == len(LEAGUES)
        if is_last_league:
            rating_per_step = LAST_LEAGUE_STEP
        else:
            next_league_rating = LEAGUES[league][1]
            rating_per_step = (next_league_rating - first_rating) / len(LEAGUE_AWARDS)

        for step, (award, amount) in enumerate(LEAGUE_AWARDS, 1):
            factor = 1 if award == "tickets" else league
            entries.append(dict(
                id=f"{league}_{step}", keyword=keyword, rating_win=25, rating_lose=-defeat_cost,
                opp_min_level=OPENS["arena"] + 5 * (league - 1),
                opp_max_level=OPENS["arena"] + 10 * league,
                rating_need=round(first_rating + rating_per_step * (step - 1)),
                award_key=award, award_value=str(amount * factor)))
    return dict(items=entries)


# ---- The clan's fort ----

# Each room has a perk, and what each level of the room adds to it. Only the room "engineering" has
# another perk at each level: it makes the gadgets of one element reload faster.
ROOMS = dict(
    fort=("health", 1), barracks=("clan_place", 2), lab=("gadget_damage_all", 2), gym=("damage", 1),
    research=("crit_chance", 1), ring=("pvp_damage", 2), vault=("win_coins", 3),
    intel=("timeactivity_reduce_rare", 4), engineering=None, factory=("gm_capacity_base", 10),
)
ROOM_LEVELS = 5


def room_entry(room, level):
    if room == "engineering":
        perk = f"gadget_reload_{ELEMENTS[level - 1]}"
        amount = 1
    else:
        perk, amount = ROOMS[room]

    # The level of the room "fort" is also the level of the clan. No other room can have a higher
    # level.
    if room == "fort":
        clan_level = level - 1
        tokens = 300
        hours = 8
    else:
        clan_level = level
        tokens = 150
        hours = 4

    return dict(keyword=f"{room}_{level}", level=clan_level, build_time=hours * 60 * level ** 2,
                tokens=tokens * level ** 2, perk=f"{perk}:{amount}")


def clan_fort():
    entries = []
    for room in ROOMS:
        for level in range(1, ROOM_LEVELS + 1):
            entries.append(room_entry(room, level))
    return dict(items=entries)


# ---- The tutorial ----

# The steps of the tutorial. A new player learns one new thing at a level, never two. Each step has
# - its id. The first step of a chain has the ids of the whole chain: "15;16;17".
# - what it does: a GuideType name
# - when the chain starts: a GuideTrigger name, or "" for the further steps of a chain
# - its data. In "target:button_map", the target is the key of the GuideTargetArrow on the button.
# - a description for the developers.
#
# The server only saves which chains the player has finished. If he leaves the game in the middle of
# a chain, he sees it from the beginning next time. So chains should be short.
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
    ("20", "arrow", "event_banner", f"level:{OPENS['events']}:more;target:event_banner",
     "look at the event"),
]


def guide():
    entries = []
    for ids, kind, trigger, data, description in GUIDE:
        is_first_of_chain = trigger != ""
        entries.append(dict(id=ids, save="1" if is_first_of_chain else "", stat_descr=description,
                            type=kind, trigger=trigger, data=data, state="on"))
    return dict(items=entries)


# ---- Bundles ----

# A bundle is an offer of several goods. The game sells nothing for money, so players see a bundle
# as a tip on where to get one of these goods. Each bundle has its goods, the short list of goods
# for the shop's page, and the text for a badge that would praise the price. Nobody sees this badge.
BUNDLES = dict(
    harbour=("coins,gadget_tokens:1,ruby:100", "coins,gadget_tokens,ruby:100", "125%"),
    rainy_day=("booster:aidkit:5,booster:rage:5,booster:shield:5,booster:vortex:5",
               "booster:aidkit:5,booster:rage:5", "50%"),
    tailor=("equipment:rare,equipment_tokens:1,equipment_tokens_gold:1",
            "equipment_rare,equipment_tokens", "40%"),
    tinker=("gadget:rare,gadget_tokens:1,gadget_tokens_gold:1", "gadget_rare,gadget_tokens", "40%"),
    miller=("mainbase_mine_upg:2,mainbase_capacity_upg:2,coins", "coins", "50%"),
    welcome=("ruby:100,gadget:rare,coins", "", "100%"),
    heron=("chest:predator:3", "chest", "30%"),
    relic=("artifact:2,talent_pts:1,premium:3", "premium", "50%"),
    whetstone=("empower_gadget:20", "", "20%"),
    coach=("damage_level:2,health_level:2,coins", "coins", "40%"),
)
# These bundles have no time limit. They come only once.
LASTING_BUNDLES = ["welcome", "whetstone"]


def offers():
    entries = []
    for number, (keyword, (goods, short_list, profit)) in enumerate(BUNDLES.items(), 1):
        picture = "harbour" if keyword == "welcome" else keyword
        has_time_limit = keyword not in LASTING_BUNDLES
        entries.append(dict(
            id=number, name=keyword, keyword=f"OfferTitle.{keyword}", marker="", goods=goods,
            triggers="", marker_triggers="", stars="3", skin=picture, icon=picture, bestval_key="",
            bestval_val=profit, sequence=number, category="bundle",
            expire="1 day" if has_time_limit else "",
            cooldown="7 days" if has_time_limit else "", state="on", delete_triggers="", group="",
            type="", size="", goods_mini=short_list))
    return dict(items=entries)


def files():
    return dict(quests=quests(), achievements=achievements(), battlepass=battlepass(),
                leagues=leagues(), clan_fort=clan_fort(), guide=guide(), o_trigger=offers())
