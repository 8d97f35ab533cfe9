"""The limited-time events that have a file of their own: the Long Round and the event maps."""

# The Long Round in order: champion, tricks it comes with, Gold thread and Anchor tokens it pays
LONG_ROUND = [("crab", 0, 2, 3), ("toad", 1, 2, 3), ("angler", 1, 3, 4), ("ram", 1, 3, 4), ("grindstone", 2, 4, 5),
              ("thunder_crow", 2, 4, 5), ("walrus", 2, 5, 6), ("furnace_eel", 3, 5, 6), ("kite_dragon", 3, 6, 7),
              ("doldrum", 4, 8, 10)]

# Tricks of champions: how often one can come, and its two numbers
TRICKS = dict(
    additional_boss_resist=(2, 1, 0), boss_damage=(3, 10, 0), boss_health=(3, 15, 0), boss_vortex=(1, 3, 0),
    line_x_soft_blocks=(2, 2, 0), boss_hit_counts=(2, 1, 0), boss_double_dam_off=(1, 1, 0), boss_take_health=(2, 5, 0),
    boss_fixed_hits=(1, 8, 0), soft_block_double_durability=(1, 2, 0), gadget_slow_recovery=(1, 2, 0),
    boss_increase_damage=(2, 5, 0), boss_damage_low_health=(1, 50, 30), boss_rage_at_start=(1, 20, 0),
    boss_mine_field=(2, 3, 0), boss_turn_health_recovery=(2, 2, 0), boss_rage_health_recovery=(1, 5, 0),
    boss_create_soft_blocks=(2, 3, 0), boss_crushing_hit=(1, 4, 50), boss_hits_to_serial=(1, 15, 0),
    boss_poison_blocks=(2, 2, 0), boss_player_heal_weak=(2, 25, 0),
)

# What you can pick between two champions: how often, and how much it is worth
PICKS = dict(
    health=(5, 6), damage=(5, 6), crit_chance=(5, 4), crit_damage=(5, 15), add_attack=(5, 4), dodge=(5, 4), block=(5, 4),
    vampiric_hit=(5, 4), reflection=(5, 4), boss_reduction=(5, 3), gadget_add_attack=(3, 5), gadget_reload_all=(5, 1),
    gadget_damage_all=(5, 10), gadget_damage_fire=(3, 20), gadget_damage_ice=(3, 20), gadget_damage_poison=(3, 20),
    gadget_damage_electro=(3, 20), gadget_damage_beast=(3, 20), boss_miss_first_turn=(1, 1), health_before_turn=(3, 2),
    damage_from_health=(2, 3), resurect_once=(1, 30), damage_grows_before_turn=(3, 2), boss_resist_off=(1, 1),
    rage_health_recovery=(2, 3), booster_heal=(2, 10), soft_blocks_start_destroy=(3, 3), soft_blocks_turn_destroy=(2, 1),
    start_with_shield=(1, 50), rage_damage_start=(2, 10), start_with_aidkit=(1, 4), start_with_x5_bonus=(2, 1),
    boss_health_sub=(3, 5),
)

# Event maps: two small champions and the big one, and who stands on the way to them
MAPS = dict(
    moon=("angler thunder_crow kite_dragon", "deckhand newt jelly"),
    mothership=("toad grindstone thunder_crow", "tin_miller bottler lamp_moth"),
    deep_mine=("crab ram grindstone", "ledge_goat penguin brute"),
    zombie=("toad walrus angler", "barrel newt seal"),
    volcano=("toad walrus furnace_eel", "welder deckhand brute"),
    bandits=("crab ram kite_dragon", "chip_gull magpie snow_fox"),
)
WAY, PASS_WAY = 9, 3
STOPS = {3: "mini_1", 6: "mini_2", 9: "boss"}


def long_round():
    bosses = [
        dict(id=number, keyword=boss, buffs_count=tricks, level_offset=number - 8,
             awards=f"gold_parts:{thread};common_resource:{thread // 2};hunt_tokens:{tokens};coins:0")
        for number, (boss, tricks, thread, tokens) in enumerate(LONG_ROUND, 1)]
    return dict(
        hunt_bosses=bosses,
        hunt_boss_buffs=[dict(keyword=key, stack_count=count, value1=first, value2=second)
                         for key, (count, first, second) in TRICKS.items()],
        hunt_my_buffs=[dict(keyword=key, stack_count=count, value=value) for key, (count, value) in PICKS.items()])


def way(champions, crowd):
    champions, crowd = champions.split(), crowd.split()
    boss_of = dict(mini_1=champions[0], mini_2=champions[1], boss=champions[2])
    nodes = []
    for number in range(1, WAY + 1):
        stop = STOPS.get(number, "")
        nodes.append(("common", number, stop, number - 10, f"gloves_resource:{3 + number // 3};common_resource:1;coins:0"))
    for number in range(1, PASS_WAY + 1):
        stop = "boss" if number == PASS_WAY else ""
        nodes.append(("eventpass", number, stop, 3 * number - 9,
                      f"gloves_resource:{6 + 2 * number};common_resource:2;gadget_tokens_gold:{number};ruby:{5 * number}"))
    return [dict(key=f"{track}_{number}", id=number, bots_arr=",".join(crowd[:2] if stop else crowd),
                 boss_keyword=boss_of.get(stop, ""), level_offset=offset, awards=awards, bot_subtype=stop)
            for track, number, stop, offset, awards in nodes]


def files():
    return dict(hunt=long_round(), moon={f"{event}_eventmap": way(*row) for event, row in MAPS.items()})
