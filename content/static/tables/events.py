"""The files "hunt" and "moon" with the battles of the events. "hunt" is for the events in which the
player fights one boss after the other. "moon" is for all events with a map."""

# ---- The file "hunt" ----

# The bosses, in the order in which the player meets them. Each has its keyword, the number of its
# buffs, and the `gold_parts` and `hunt_tokens` that the player wins.
HUNT_BOSSES = [
    ("crab", 0, 2, 3), ("toad", 1, 2, 3), ("angler", 1, 3, 4), ("ram", 1, 3, 4),
    ("grindstone", 2, 4, 5), ("thunder_crow", 2, 4, 5), ("walrus", 2, 5, 6),
    ("furnace_eel", 3, 5, 6), ("kite_dragon", 3, 6, 7), ("doldrum", 4, 8, 10),
]
# This boss is as strong as an opponent at the player's level. The others have a `level_offset`.
# Each step of it makes a battle harder or easier by 4 per cent of the player's level.
HUNT_BOSS_AT_PLAYERS_LEVEL = 8

# The buffs of the bosses, which the game calls tricks. Each has the number of times that one boss
# can have it, and the two numbers in its text `Buff.boss.<keyword>`.
TRICKS = dict(
    additional_boss_resist=(2, 1, 0), boss_damage=(3, 10, 0), boss_health=(3, 15, 0),
    boss_vortex=(1, 3, 0), line_x_soft_blocks=(2, 2, 0), boss_hit_counts=(2, 1, 0),
    boss_double_dam_off=(1, 1, 0), boss_take_health=(2, 5, 0), boss_fixed_hits=(1, 8, 0),
    soft_block_double_durability=(1, 2, 0), gadget_slow_recovery=(1, 2, 0),
    boss_increase_damage=(2, 5, 0), boss_damage_low_health=(1, 50, 30),
    boss_rage_at_start=(1, 20, 0), boss_mine_field=(2, 3, 0), boss_turn_health_recovery=(2, 2, 0),
    boss_rage_health_recovery=(1, 5, 0), boss_create_soft_blocks=(2, 3, 0),
    boss_crushing_hit=(1, 4, 50), boss_hits_to_serial=(1, 15, 0), boss_poison_blocks=(2, 2, 0),
    boss_player_heal_weak=(2, 25, 0),
)

# The perks from which the player picks between two bosses. Each has the number of times that he can
# have it, and its strength, which is per cent for most perks.
PICKS = dict(
    health=(5, 6), damage=(5, 6), crit_chance=(5, 4), crit_damage=(5, 15), add_attack=(5, 4),
    dodge=(5, 4), block=(5, 4), vampiric_hit=(5, 4), reflection=(5, 4), boss_reduction=(5, 3),
    gadget_add_attack=(3, 5), gadget_reload_all=(5, 1), gadget_damage_all=(5, 10),
    gadget_damage_fire=(3, 20), gadget_damage_ice=(3, 20), gadget_damage_poison=(3, 20),
    gadget_damage_electro=(3, 20), gadget_damage_beast=(3, 20), boss_miss_first_turn=(1, 1),
    health_before_turn=(3, 2), damage_from_health=(2, 3), resurect_once=(1, 30),
    damage_grows_before_turn=(3, 2), boss_resist_off=(1, 1), rage_health_recovery=(2, 3),
    booster_heal=(2, 10), soft_blocks_start_destroy=(3, 3), soft_blocks_turn_destroy=(2, 1),
    start_with_shield=(1, 50), rage_damage_start=(2, 10), start_with_aidkit=(1, 4),
    start_with_x5_bonus=(2, 1), boss_health_sub=(3, 5),
)


def hunt():
    bosses = []
    for number, (keyword, buffs, gold_parts, hunt_tokens) in enumerate(HUNT_BOSSES, 1):
        awards = (f"gold_parts:{gold_parts};common_resource:{gold_parts // 2};"
                  f"hunt_tokens:{hunt_tokens};coins:0")
        bosses.append(dict(id=number, keyword=keyword, buffs_count=buffs,
                           level_offset=number - HUNT_BOSS_AT_PLAYERS_LEVEL, awards=awards))

    boss_buffs = [dict(keyword=keyword, stack_count=count, value1=value1, value2=value2)
                  for keyword, (count, value1, value2) in TRICKS.items()]
    player_buffs = [dict(keyword=keyword, stack_count=count, value=value)
                    for keyword, (count, value) in PICKS.items()]
    return dict(hunt_bosses=bosses, hunt_boss_buffs=boss_buffs, hunt_my_buffs=player_buffs)


# ---- The file "moon" ----

# The events with a map. Each has its first, second and third boss, and its other opponents.
MAPS = dict(
    moon=("angler thunder_crow kite_dragon", "deckhand newt jelly"),
    mothership=("toad grindstone thunder_crow", "tin_miller bottler lamp_moth"),
    deep_mine=("crab ram grindstone", "ledge_goat penguin brute"),
    zombie=("toad walrus angler", "barrel newt seal"),
    volcano=("toad walrus furnace_eel", "welder deckhand brute"),
    bandits=("crab ram kite_dragon", "chip_gull magpie snow_fox"),
)

# A map has two tracks, whose battles the player wins one after the other.
COMMON_BATTLES = 9  # on the track for everybody
PASS_BATTLES = 3  # on the track for owners of the event pass

# The battles in which a boss is the last opponent, by their number on the track. "mini_1", "mini_2"
# and "boss" stand for the event's first, second and third boss.
COMMON_BOSSES = {3: "mini_1", 6: "mini_2", 9: "boss"}
PASS_BOSSES = {3: "boss"}
OPPONENTS_BEFORE_BOSS = 2


def map_battle(track, number, subtype, bosses, opponents, level_offset, awards):
    """Returns the file's entry for one battle. `subtype` is "" if the battle has no boss."""
    boss_of_subtype = {"": "", "mini_1": bosses[0], "mini_2": bosses[1], "boss": bosses[2]}
    if subtype:
        opponents = opponents[:OPPONENTS_BEFORE_BOSS]
    return dict(key=f"{track}_{number}", id=number, bots_arr=",".join(opponents),
                boss_keyword=boss_of_subtype[subtype], level_offset=level_offset, awards=awards,
                bot_subtype=subtype)


def event_map(bosses, opponents):
    battles = []
    for number in range(1, COMMON_BATTLES + 1):
        subtype = COMMON_BOSSES.get(number, "")
        level_offset = number - 10  # from -9 to -1
        awards = f"gloves_resource:{3 + number // 3};common_resource:1;coins:0"
        battles.append(
            map_battle("common", number, subtype, bosses, opponents, level_offset, awards))

    for number in range(1, PASS_BATTLES + 1):
        subtype = PASS_BOSSES.get(number, "")
        level_offset = 3 * number - 9  # -6, -3 and 0
        awards = (f"gloves_resource:{6 + 2 * number};common_resource:2;"
                  f"gadget_tokens_gold:{number};ruby:{5 * number}")
        battles.append(
            map_battle("eventpass", number, subtype, bosses, opponents, level_offset, awards))
    return battles


def files():
    maps = {f"{event}_eventmap": event_map(bosses.split(), opponents.split())
            for event, (bosses, opponents) in MAPS.items()}
    return dict(hunt=hunt(), moon=maps)
