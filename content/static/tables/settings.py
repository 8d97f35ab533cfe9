"""The file "global" with the settings that nearly every screen reads: switches, prices, limits and
awards. The headers game/config/files/global_*_setting.h say what each setting means."""
from .arena import GOODS as ARENA_GOODS
from .balance import OPENS
from .hero import COLLECTIONS, FIRST_SKINS, PIECES

VERSION = "1.0.0"  # players with an older version are asked to update the game

# The pairs of colours for clan emblems. Each has a light and a dark colour.
EMBLEM_COLOURS = """
    FF5A36/961C25 8FD62F/2B6B20 86DDFF/2270B6 FFD22E/B8600C C86DEB/5B2590 3398D6/124772
    4BC65A/12623A FF4775/84123A 3FE0AE/0B6F66 AEBFC0/475B66 C17639/5A2C1C 27616F/0E2E3A
""".split()

# The amplifier of the tower on each day, from Monday to Sunday: the stones that raise it, the perk
# that it improves, and its colour. On Sunday, the player chooses one of the others. On the screen,
# the amplifier is called the lens of the lighthouse.
TOWER_AMPS = [
    ("red_stone", "line_damage_fire", "FF5A36"),
    ("ice_stone", "line_damage_ice", "86DDFF"),
    ("poison_stone", "line_damage_poison", "8FD62F"),
    ("electro_stone", "line_damage_electro", "FFD22E"),
    ("beast_stone", "line_damage_beast", "C86DEB"),
    ("onix_stone", "megaline_damage", "27616F"),
    ("select_stone", "none", "FFEFD2"),
]

# The tower path is a row of steps with two awards each. The second award is only for players who
# have won `path_master`. The four rows take turns, but each fifth step has awards of its own.
TOWER_PATH_STEPS = 30
USUAL_STEP_AWARDS = [
    ("coins:0", "gadget_tokens:30"),
    ("tower_keys:2", "equipment_tokens:30"),
    ("gadget_tokens:15", "tal_pcs:2"),
    ("equipment_tokens:15", "tower_keys:5"),
]
FIFTH_STEP_AWARDS = ("ruby:10;tal_pcs:1",
                     "ruby:40;gadget_tokens_gold:5;equipment_tokens_gold:5")

# The 17 prizes of the spin events. The higher the number behind a prize, the more often it comes.
# "coins:dynamic:2" stands for the coins that two won battles pay.
PULLS = [
    ("coins:dynamic", 160), ("gadget_tokens:15", 100), ("artifact_part:1", 90),
    ("equipment_tokens:15", 100), ("ruby:5", 80), ("booster_random:1", 80), ("coins:dynamic:2", 80),
    ("tal_pcs:1", 60), ("gadget_tokens_gold:2", 50), ("tickets:2", 50),
    ("equipment_tokens_gold:2", 50), ("jewelry_tokens:10", 40), ("gadget:rare", 20),
    ("equipment:rare", 20), ("ruby:50", 12), ("gadget:legendary", 4), ("equipment:legendary", 4),
]

# The gadget in the larger event pass of each event
EVENT_PASS_GADGETS = dict(
    hunt="electro:eel_jar", hunt_2="fire:cracker", hunt_3="beast:ram_horn", moon="ice:ice_bell",
    mothership="electro:magnet", deep_mine="fire:punch", zombie="poison:perfume",
    volcano="ice:snow_sling", bandits="beast:crab_basket",
)

# The skin that each spin event offers. A spin event announces the event of the next week, and is
# named after it. So "hunt" stands for `spin_hunt`, which comes a week before `hunt`.
SPIN_EVENT_SKINS = dict(
    hunt_2="puffin", hunt_3="keeper", mothership="puffin", deep_mine="keeper", zombie="puffin",
    moon="keeper", hunt="puffin", volcano="keeper", bandits="puffin",
)


def general():
    return dict(
        maintenance=False,
        app_versions=dict(windows=VERSION, android=VERSION, ios=VERSION),
        game_languages=[
            dict(keyword="EN", locale="English", name="English"),
            dict(keyword="XX", locale="Harbourish", name="Pirate"),
        ],
        privacy_policy_url="https://kestrow.example/privacy",
        terms_url="https://kestrow.example/terms",
        discord_link="https://kestrow.example/harbour",
        app_rate_level=OPENS["rate"],
        server_announces_open_level=OPENS["announces"],
        server_announces_interval=30,  # minutes
        server_announce_show_speed=5,  # seconds
        notifications_topics_list=[
            dict(topic="News", level=OPENS["topics"], level_var="", clan_level=0),
            dict(topic="Spin", level=0, level_var="spin_open_level", clan_level=0),
            dict(topic="Hunt", level=0, level_var="hunt_open_level", clan_level=0),
            dict(topic="Tower", level=0, level_var="tower_open_level", clan_level=0),
            dict(topic="Duels", level=0, level_var="", clan_level=2),
        ],
        addressables_url_dev="",
        addressables_url_real="",
        social_deeplink_award="ruby:20",
        off_stats_exclude_ids=[],
    )


def platform():
    """Returns the settings that can differ between Android and iOS. For now, they are the same."""
    settings = dict(
        hd_ads_upgrade_day_limit=2,
        autoads_open_level=OPENS["interstitials"],
        autoads_middle_repeat=0,
        autoads_end_repeat=6,
        shop_advert_chest_day_limit=1,
        workshop_box_ads_limit=1,
        quests_ads_refresh_day_limit=1,
        quests_ads_refresh_day_limit_arena=1,
        quests_ads_refresh_day_limit_hunt=1,
        damage_ads_upgrade_day_limit=2,
        health_ads_upgrade_day_limit=2,
        battle_ads_win_coins_day_limit=5,
        battle_ads_win_coins_prcnt=50,
        battle_revive_ads_day_limit=2,
        battle_interstitial_reduction=3,
        energy_state=True,
        energy_count=40,  # at the start of the game. It is enough until the map opens.
        energy_limit=30,
        energy_premium_value=40,
        energy_seconds_const=8 * 60,
        energy_buy_value=15,
        energy_ruby_price=25,
        energy_ads_day_limit=3,
        energy_price_arr=dict(
            campaign=5, baza=5, boss=6, gold_mine=4, gadget=4, equipment=4, gold_mine_rare=6,
            gadget_rare=6, equipment_rare=6, invasion=4, invasion_boss=6, enemy_workshop=6,
            takeover_main=4, takeover=4),
    )
    android = {f"android_{key}": value for key, value in settings.items()}
    ios = {f"ios_{key}": value for key, value in settings.items()}
    return android | ios


def battle():
    return dict(
        battle_health_recovery_nextopp=15,
        battle_bonus_hit_count=dict(X3=2, X5=4, X9=8),  # added to the one hit that each figure has
        battle_revive_max=2,
        revive_price=20,
        premium_revive_day_limit=3,
        premium_wincoins_prcnt=25,
        battle_bot_hits=["1", "2"],
        battle_crystals_slot_effects=dict(_1="fire", _2="ice", _3="poison", _4="electro",
                                          _5="beast"),
        battle_vampiric_hit=10, battle_block=50, battle_dodge=100, battle_reflection=30,
        battle_crit_hit=50, battle_bonus_coins_koef=1, battle_overkill_coins_koef=1,
        battle_boss_double_dam=100, battle_boss_resist=50,
        gadget_load_count=12,
        boosters_open_level=OPENS["boosters"],
        boosters_turn_use_limit=1,
        boosters_config=[
            dict(keyword="hammer", vars=[1], price_format="coins,300", open_level=4),
            dict(keyword="aidkit", vars=[35], price_format="ruby,10", open_level=4),
            dict(keyword="vortex", vars=[], price_format="ads,1", open_level=7),
            dict(keyword="paint", vars=[], price_format="ruby,10", open_level=9),
            dict(keyword="shield", vars=[70], price_format="coins,300", open_level=11),
            dict(keyword="rage", vars=[50], price_format="ruby,10", open_level=13),
            dict(keyword="battery", vars=[], price_format="ruby,15", open_level=16),
            dict(keyword="clock", vars=[1], price_format="ruby,20", open_level=20),
        ],
        boosters_discount_state=True, boosters_discount_value=50, boosters_discount_day_limit=2,
        airstrike_damage_from_health=25, airstrike_use_price=15, airstrike_battle_use_count=1,
        airstrike_day_discount=50, airstrike_discount_count=1,
        # Only the fourth opponent. Battles have four opponents from level 15 on, so players don't
        # see the airstrike before.
        airstrike_rivals_arr=[4],
        anomaly_radiation_limit=30, anomaly_radiation_bar_steps=[10, 20, 30],
        anomaly_radiation_bar_vals=[5, 10, 20],
        anomaly_secsys_noise_limit=20,
        anomaly_supermutant_limit=15,
        anomaly_blockage_limit=12, anomaly_blockage_weight=3, anomaly_blockage_height=3,
        anomaly_hits_amp_prcnt=20,
        pvp_battle_rage_cycles=3, pvp_battle_rage_start_damage=20, pvp_battle_rage_add_damage=20,
        hunt_battle_rage_cycles=10, hunt_battle_rage_start_damage=20,
        hunt_battle_rage_add_damage=10,
        hunt_my_buff_start_with_shield=1,
        pvp_battle_health_up_prcnt=50, pvp_battle_valor_marks_win=10, pvp_battle_valor_marks_lose=3,
    )


def hero():
    collections = []
    for number, (keyword, reward) in enumerate(COLLECTIONS.items(), 1):
        collections.append(dict(id=number, keyword=keyword) | reward)

    return dict(
        gadget_slot_from_camp_level=OPENS["gadget"],
        gadget_slot_upgrade_open_level=OPENS["slot_upgrades"],
        equipment_type_from_camp_level=OPENS["equipment"],
        equipment_type_upgrade_open_level=OPENS["slot_upgrades"],
        talents_reset_price=100,
        change_nick_price=100,
        gloves_open_level=OPENS["gloves"],
        skins_list=FIRST_SKINS,
        hunt_peaces_for_talent=10,
        artefacts_levels_limit=[10, 20, 40, 80, 150],
        banners_levels_limit=["15", "40", "90"],
        jewelry_type_from_camp_level=OPENS["jewelry"],
        jewelry_slot_upgrade_price=20,
        jewelry_slot_upgrade_damage_prcnt_from_level=5.0,
        jewelry_bonuses_by_slot_level=[0, 5, 10],
        jewelry_sell_rarity_tokens=dict(common=5, rare=15, legendary=50),
        jewelry_collection_list=collections,
        jewelry_collection_keys=list(PIECES),
        jewelry_collection_parts_cnt=20,
        jewelry_box_ruby_price=60, jewelry_box_pack_count=10, jewelry_box_ads_day_cnt=1,
        jewelry_box_pity_cnt=20,
        jewelry_box_values=dict(legendary_part=2, rare_jewelry=1, common_jewelry=1,
                                coins_dollar="2", tal_pcs=1, jewelry_tokens=20),
        jewelry_tokens_buy_list=token_offers(40, 60),
    )


def token_offers(price, amount):
    """Returns three offers of tokens. The first has this price and this amount. The two others cost
    3 and 10 times as much, but have 3.5 and 13 times as many tokens."""
    return [
        dict(key="1", price=price, amount=amount, bestval=""),
        dict(key="2", price=price * 3, amount=amount * 7 // 2, bestval="16%"),
        dict(key="3", price=price * 10, amount=amount * 13, bestval="30%"),
    ]


def shop_and_map():
    return dict(
        shop_open_level=OPENS["shop"],
        # The price "premium,2" means that players with premium get two chests a day for free.
        shop_chests_v180=[
            dict(keyword="ruby_gadget", price_format="ruby,280", special=False, min_level=5,
                 pack=0),
            dict(keyword="ruby_equipment", price_format="ruby,280", special=False, min_level=5,
                 pack=0),
            dict(keyword="advert", price_format="ads,5", special=False, min_level=5, pack=0),
            dict(keyword="daily", price_format="daily,0", special=False, min_level=5, pack=0),
            dict(keyword="premium", price_format="premium,2", special=False, min_level=5, pack=0),
            dict(keyword="predator", price_format="ruby,150", special=True, min_level=12, pack=10),
            dict(keyword="warrior", price_format="ruby,150", special=True, min_level=20, pack=10),
            dict(keyword="alien", price_format="ruby,150", special=True, min_level=12, pack=10),
        ],
        shop_ruby_spent_limit=1000, shop_ruby_spent_stars=3,
        offers_show_repeat_time=8 * 3600,  # seconds
        workshop_resources_limit=30, workshop_resources_day_limit=10,
        workshop_box_lut=dict(resources=3, coins=2, boosters=1),
        workshop_box_ruby_price=30, workshop_box_coins_koef=30,
        globalmap_open_level=OPENS["map"],
        globalmap_show_coins_prcnt=10,
        globalmap_timeactivities_from_level=OPENS["activities"],
        premium_instant_ruby=10, premium_ruby_mine_capacity=20, premium_ruby_mine_seconds=72 * 60,
    )


def tower_path():
    steps = []
    for step in range(1, TOWER_PATH_STEPS + 1):
        if step % 5 == 0:
            adept, master = FIFTH_STEP_AWARDS
        else:
            fifth_steps_before = step // 5
            usual_steps_before = step - 1 - fifth_steps_before
            adept, master = USUAL_STEP_AWARDS[usual_steps_before % len(USUAL_STEP_AWARDS)]
        steps.append(dict(level=step, adept=adept, master=master))
    return steps


def tower():
    amps = [dict(key=str(day), color=colour, res=stones, amp=perk)
            for day, (stones, perk, colour) in enumerate(TOWER_AMPS, 1)]
    return dict(
        tower_open_level=OPENS["tower"],
        tower_amps_list=amps,
        tower_special_level=5, tower_resources_limit=10, tower_resources_special_limit=20,
        tower_opp_offset_level=8, tower_amp_value=1.0, tower_amp_special_value=1.0,
        tower_timezone="UTC",
        tower_battle_keys=1, tower_keys_day_cnt=3, tower_keys_buy_cnt=3, tower_keys_buy_price=20,
        tower_boxes_loot=["amp_resource:2", "tower_perk:1", "gadget_tokens:15",
                          "equipment_tokens:15", "tal_pcs:1", "tower_keys:1"],
        tower_box_ads_day_cnt=1, tower_box_open_ruby_price=25,
        tower_perk_upgrade_vals=[2.0, 3.0, 4.0, 6.0, 8.0, 10.0],
        tower_perk_upgrade_prices=[0, 50, 100, 200, 400, 800],
        tower_path_list=tower_path(),
        tower_path_battle_limit=3,
        tower_top_place_limit=50,
        tower_week_top_awards=week_top_awards(),
        clans_week_top_tower_stones_awards=clan_top_awards(),
    )


# The following functions return the awards for the first five places on a leaderboard.


def week_top_awards():
    return [
        dict(place="1", tickets=20, stars=10),
        dict(place="2", tickets=15, stars=7),
        dict(place="3", tickets=10, stars=5),
        dict(place="4", tickets=5, stars=3),
        dict(place="5", tickets=5, stars=2),
    ]


def clan_top_awards():
    return [
        dict(place="1", prestige_marks=5),
        dict(place="2", prestige_marks=4),
        dict(place="3", prestige_marks=3),
        dict(place="4", prestige_marks=2),
        dict(place="5", prestige_marks=1),
    ]


def event_day_top_awards():
    return [
        dict(place="1", tal_pcs=10, stars=5),
        dict(place="2", tal_pcs=7, stars=4),
        dict(place="3", tal_pcs=5, stars=3),
        dict(place="4", tal_pcs=3, stars=2),
        dict(place="5", tal_pcs=2, stars=1),
    ]


def rivals():
    """Returns the settings for leaderboards, for the arena, and for duels between clans."""
    arena_goods = [dict(keyword=keyword, limit=limit, price=price)
                   for keyword, _, limit, price in ARENA_GOODS]
    return dict(
        tops_open_level=OPENS["tops"],
        tops_place_limit=100,
        tops_awards=[
            dict(place="1", to=1, ruby=100, stars=10),
            dict(place="2", to=2, ruby=70, stars=7),
            dict(place="3", to=3, ruby=50, stars=5),
            dict(place="4", to=10, ruby=30, stars=3),
            dict(place="11", to=50, ruby=15, stars=2),
            dict(place="51", to=100, ruby=10, stars=1),
        ],
        arena_season_top_place_limit=100,
        arena_open_level=OPENS["arena"],
        arena_play_tickets=1, arena_init_tickets=5, arena_limit_free_ticket=10,
        arena_tickets_day_cnt=5,
        arena_tickets_ruby_buy_cnt=5, arena_tickets_ruby_buy_price=20,
        arena_change_rivals_price=10, arena_change_rivals_free_time=4 * 3600,
        arena_rating_booster_value=10, arena_rating_booster_buy_cnt=5,
        arena_rating_booster_buy_price=40,
        arena_add_hd_prcnt=20, arena_add_hd_price=["ruby", "15"],
        arena_master_id_dev="1", arena_master_id_real="1",
        arena_week_top_awards=week_top_awards(),
        arena_shop=arena_goods,
        duels_enabled=True,
        duels_clan_min_players=5, duels_clan_min_level=2, duels_attacks_count=3,
        duels_hour_till_end=24,
        duels_rival_change_prices=[0, 10, 20, 40],
        duels_weaking_hd_price=["ruby", "15"], duels_weaking_hd_prcnt=15,
        duels_battle_win_trophy_cnt=10,
        duels_end_activity_win=dict(rating=30, tokens=60),
        duels_end_activity_max=dict(rating=30, tokens=60),
        duels_season_top_places=100,
        duels_season_top_awards=[
            dict(place="1", to=1, emblem="diamond", tokens=1500),
            dict(place="2", to=5, emblem="platinum", tokens=1000),
            dict(place="6", to=20, emblem="gold", tokens=700),
            dict(place="21", to=50, emblem="silver", tokens=400),
            dict(place="51", to=100, emblem="bronze", tokens=200),
        ],
        # The amount of coins is counted in won battles: 5 stands for the coins that five battles
        # pay.
        duels_shop=[
            dict(keyword="chest", value="warrior", limit=1, price=150),
            dict(keyword="gadget_random", value="gadget:legendary", limit=1, price=200),
            dict(keyword="equipment_random", value="equipment:legendary", limit=1, price=200),
            dict(keyword="clan_tokens", value="50", limit=5, price=20),
            dict(keyword="tal_pcs", value="2", limit=5, price=20),
            dict(keyword="booster_random", value="1", limit=5, price=10),
            dict(keyword="gadget_tokens", value="30", limit=3, price=15),
            dict(keyword="equipment_tokens", value="30", limit=3, price=15),
            dict(keyword="gadget_tokens_gold", value="5", limit=2, price=30),
            dict(keyword="equipment_tokens_gold", value="5", limit=2, price=30),
            dict(keyword="coins", value="5", limit=5, price=10),
            dict(keyword="tickets", value="3", limit=3, price=15),
        ],
        duels_calendar_weekdays=[2, 5], duels_start_time="12:00",
        duels_refresh_interval_sec=60, duels_pool_interval_sec=15,
    )


def clans():
    return dict(
        clans_open_level=OPENS["clans"], clans_create_min_level=OPENS["clans"],
        clans_create_price=300,
        clans_requests_max_cnt=5, clans_users_max_limit=40, clans_users_max_default=20,
        clans_superusers_limit=5,
        clans_prestige_marks_limit=15,
        clans_emblem_parts=[8, 26, 23], clans_emblem_colors=EMBLEM_COLOURS, clans_emblem_exp_days=7,
        clans_name_change_days_interval=14,
        clans_tokens_buy_cnt=60, clans_tokens_buy_price=40,
        clans_tokens_buy_list=token_offers(40, 60),
        clans_build_speedup_time=60, clans_build_speedup_price=10,  # minutes, rubies
        clans_all_top_limit=100, clans_week_top_limit=50,
        clans_week_top_tokens_awards=clan_top_awards(),
        clans_week_top_arenawins_awards=clan_top_awards(),
        clans_quests_change_price=10, clans_quests_week_limit=10, clans_quests_collect_tokens=20,
        clans_quests_keys_for_chest=10, clans_quests_buy_price=20,
        chat_update_global_delay=15, chat_update_local_delay=10,
    )


def event_passes(event):
    """Returns the two event passes of an event. The second has twice as much of everything, and a
    legendary gadget. Nothing reads these settings at present."""
    small = dict(key="1", type="event_pass", gold_parts=0, hunt_tokens=0, hunt_trophy=0, ruby=100,
                 stars=3, gadget="", skins="", gloves_resource=0, event_tickets=0,
                 common_resource=5)
    is_hunt = event.startswith("hunt")
    if is_hunt:
        small.update(gold_parts=20, hunt_tokens=30, hunt_trophy=10)
    else:
        small.update(gloves_resource=20, event_tickets=10)

    large = dict(small)
    for key, value in small.items():
        if isinstance(value, int):
            large[key] = value * 2
    large.update(key="2", type="event_pass_prem",
                 gadget=f"gadget:legendary:{EVENT_PASS_GADGETS[event]}")
    return [small, large]


def spin_event_offers(event):
    skin = SPIN_EVENT_SKINS[event]
    return [
        dict(key="1", goods=f"skin:{skin},free_spins:10"),
        dict(key="2", goods="free_spins:25,coins:0:5000"),
    ]


def events():
    spin_prizes = [dict(key=number, award=award, draw=weight)
                   for number, (award, weight) in enumerate(PULLS, 1)]
    settings = dict(
        hunt_open_level=OPENS["events"], moon_open_level=OPENS["events"],
        spin_open_level=OPENS["events"], advent_open_level=OPENS["calendar"],

        # The events in which the player fights one boss after the other
        hunt_reset_price=60, hunt_tokens_buy_count=20, hunt_tokens_buy_price=30,
        hunt_play_attempt_tokens=5,
        hunt_buffs_buy_price=10, hunt_buffs_change_price=5,
        hunt_box_open_ruby_price=40, hunt_box_open_ads_count=1, hunt_box_ads_day_cnt=1,
        hunt_box_refresh_ruby_price=20, hunt_box_pack_count=10, hunt_box_open_free_count=1,
        hunt_boxes_loot=["gold_parts:2", "hunt_tokens:5", "coins:0", "gadget_tokens_gold:0",
                         "equipment_tokens_gold:0", "booster_random:1"],
        hunt_gold_parts_limit=20, hunt_gold_parts_limits=[20, 60, 120],
        hunt_trophy_while_gp_limit=1,
        hunt_expire_time_hours=72,
        hunt_tops_limit=50, hunt_day_tops_awards=event_day_top_awards(),
        hunt_event_pass_free_tokens=10, hunt_event_pass_reset_day_count=1,
        hunt_boss_weakings=[
            dict(keyword="boss_health_reduction", stack_count=5, price=5, value=5),
            dict(keyword="boss_damage_reduction", stack_count=5, price=5, value=5),
            dict(keyword="null_buff", stack_count=1, price=15, value=1),
        ],
        hunt_trophy_list=[
            dict(key="1", amount="10", price="40", bestval=""),
            dict(key="2", amount="35", price="120", bestval="16%"),
            dict(key="3", amount="130", price="400", bestval="30%"),
        ],

        # All events with a map
        moon_reset_price=60, moon_event_tickets_buy_count=5, moon_event_tickets_buy_price=30,
        moon_event_tickets_to_battle=1, moon_start_event_tickets=10,
        moon_box_open_ruby_price=40, moon_box_open_ads_count=1, moon_box_ads_day_cnt=1,
        moon_box_refresh_ruby_price=20,
        moon_boxes_loot=["gloves_resource:2", "event_tickets:1", "coins:0", "gadget_tokens_gold:0",
                         "equipment_tokens_gold:0", "booster_random:1"],
        moon_gloves_resource_limits=[20, 60, 120],
        moon_tops_limit=50, moon_day_tops_awards=event_day_top_awards(),
        moon_event_pass_free_event_tickets=5, moon_event_pass_reset_day_count=1,

        # The spin events
        spin_day_tops_awards=event_day_top_awards(),
        spin_draw_awards=spin_prizes,
        spin_do_ruby_price=20, spin_in_pack_count=10, spin_ads_day_cnt=2, spin_win_cnt_limit=5,
        spin_day_win_spins=3, spin_day_free_spins=1,
    )

    for event in EVENT_PASS_GADGETS:
        settings[f"{event}_event_passes"] = event_passes(event)

    for event in SPIN_EVENT_SKINS:
        # The setting for "hunt_2" has no event in its name.
        key = "spin_event_offers" if event == "hunt_2" else f"spin_event_offers_{event}"
        settings[key] = spin_event_offers(event)
    return settings


def progress():
    return dict(
        battlepass_open_level=OPENS["season_pass"],
        battlepass_levelup_wins=8, battlepass_levelup_buy_ruby=60, battlepass_base_levels=30,
        quests_expire_hours=24,
    )


def files():
    settings = (general() | platform() | battle() | hero() | shop_and_map() | tower() | rivals()
                | clans() | events() | progress())

    # The settings of an A/B test. A group of players gets this file, whose settings replace those
    # of "global": more energy, cheaper airstrikes, and more health between two opponents.
    ab_test = dict(android_energy_seconds_const=6 * 60, airstrike_use_price=10,
                   battle_health_recovery_nextopp=20, airstrike_rivals_arr=[3, 4])
    return {"global": settings, "ab_windy": ab_test}
