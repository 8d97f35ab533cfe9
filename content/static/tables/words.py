"""Words that the game knows by heart. They travel in the data letter for letter; make.py --check holds the data to them."""

# What a reward can be
AWARDS = """
    chest coins ruby gadget gadget_tokens equipment equipment_tokens gadget_tokens_gold equipment_tokens_gold
    star booster equipment_upgrade gadget_upgrade common_resource gloves premium stars talent_pts damage_level
    health_level empower_gadget empower_equipment mainbase_mine_upg mainbase_capacity_upg tokens_gold tokens
    tickets valor_marks rating_booster booster_random gadget_random_legendary equipment_random_legendary
    clan_tokens hunt_tokens coins_dollar skin hunt_pass_common hunt_pass_premium gadget_quipment_common tal_pcs
    gold_parts hunt_trophy gadget_quipment_rare gadget_quipment event_tickets artifact_part
    gadget_tokens_gold_dollar gloves_resource free_open artifact equipment_tokens_dollar gadget_tokens_dollar
    equipment_tokens_gold_dollar arena_tickets gadget_random_rare equipment_random_rare rating_boosters banner
    gadget_random_common equipment_random_common gadget_random equipment_random free_spins airstrikes resource
    gloves_done tower_keys amp_resource tower_perk box_free_open keys path_master tower_new_path
    tower_line_damage trophies legendary_part collection_banner collection_gloves jewelry_tokens jewelry
    common_jewelry rare_jewelry legendary_jewelry legendary_parts jewelry_item
""".split()

# Other words for rewards, in small rows of bundles
MORE_AWARDS = """
    gadget_common equipment_common gadget_rare equipment_rare collection
""".split()

# What a player can hold a number of
RESOURCES = """
    coins ruby ads gadget_tokens gadget_tokens_gold equipment_tokens equipment_tokens_gold talents star key
    booster common_resource premium daily energy tickets free valor_marks rating_booster key_arena
    prestige_marks clan_tokens quests_clan hunt_tokens key_hunt gold_parts tal_pcs hunt_trophy talents_used
    event_tickets artifact_part gloves_resource free_spins airstrikes tower_keys box_free_open trophies
    jewelry_tokens legendary_part
""".split()

# Chests
CHESTS = """
    quests_small campaign globalmap ruby_gadget ruby_equipment quests advert gm_boss invasion invasion_boss
    gold_mine gold_mine_rare equipment equipment_rare gadget gadget_rare predator premium alien daily takeover
    takeover_main warrior arena quests_arena_small quests_arena quests_clan quests_hunt_small quests_hunt chief
    moon jewelry
""".split()

# Places on the map that stay
PLACES = """
    main_baza baza boss ruby_mine arena clan eventmap tower
""".split()

# What can stand on a place of the map, or come by
VISITS = """
    main_baza boss boss_completed baza baza_completed invasion invasion_boss gold_mine gold_mine_rare gadget
    gadget_rare equipment equipment_rare enemy_workshop takeover takeover_main campaign jewelry
""".split()

# Leaderboards
TOPS = """
    wins wins_day stars stars_day season season_prev week arena_week all tokens_week arenawins_week tokens_all
    tokens_day trophy_all trophy_day hunt_trophy_day hunt_tokens_day boxop_all boxop_day moon_boxop_day
    hunt_boxop_day spins_all spins_day spin_spins_day mothership_boxop_day deep_mine_boxop_day zombie_boxop_day
    volcano_boxop_day bandits_boxop_day lvl_all lvl_week stones_all stones_week tower_stones_week tower_lvl_week
    clan_stones_week
""".split()

# Lenses of the lighthouse
LENSES = """
    red_stone ice_stone poison_stone electro_stone beast_stone onix_stone select_stone
""".split()

# Days
DAYS = """
    monday tuesday wednesday thursday friday saturday sunday
""".split()

# What can go wrong on the board
ANOMALIES = """
    meteorite freeze radiation security_system force_field antigravity rockfall flashlight blockage zombie_hand
    virus super_mutant volcano lava ashes repair_block turret dynamite
""".split()

# Boosters
BOOSTERS = """
    hammer paint battery aidkit vortex clock shield rage hunt_shield
""".split()

# Duel emblems
EMBLEMS = """
    bronze silver gold platinum diamond
""".split()

# Rooms of the sea fort
ROOMS = """
    fort barracks lab gym research ring vault intel engineering factory
""".split()

# Notices in the clan chat
MESSAGES = """
    join leave msg req req_r req_a inv_a priv_d priv_u kick inv_r tokens_buy build_start build_speedup build_fin
    top_win prestige_marks server_announce duel_start duel_lose duel_win duel_full duel_season
""".split()

# Tricks of champions
BOSS_TRICKS = """
    additional_boss_resist boss_damage boss_health boss_vortex line_x_soft_blocks boss_hit_counts
    boss_double_dam_off boss_take_health boss_fixed_hits soft_block_double_durability gadget_slow_recovery
    boss_increase_damage boss_damage_low_health boss_rage_at_start boss_mine_field boss_turn_health_recovery
    boss_rage_health_recovery boss_create_soft_blocks boss_crushing_hit boss_hits_to_serial boss_poison_blocks
    boss_player_heal_weak
""".split()

# Perks between the champions of the Long Round
PICKS = """
    health damage crit_chance crit_damage add_attack dodge vampiric_hit reflection boss_reduction
    gadget_add_attack gadget_reload_all gadget_damage_all gadget_damage_fire gadget_damage_ice
    gadget_damage_poison gadget_damage_electro gadget_damage_beast boss_miss_first_turn health_before_turn
    damage_from_health resurect_once damage_grows_before_turn boss_resist_off rage_health_recovery booster_heal
    soft_blocks_start_destroy soft_blocks_turn_destroy start_with_shield rage_damage_start start_with_aidkit
    start_with_x5_bonus boss_health_sub block
""".split()

# Tricks against champions
WEAKENINGS = """
    boss_health_reduction boss_damage_reduction null_buff
""".split()

# Hits
HITS = """
    common bonus crit supermutant
""".split()

# What becomes of a hit
SPECIALS = """
    block dodge vampiric reflection rage_health shield_reflect
""".split()

# Figures
FIGURES = """
    fire poison ice electro beast X3 X5 X9 aid_kit rad_tablet keyboard stone hard_block empty_block crater
    crater_drone soft_block_1 soft_block_2 soft_block_3 soft_block_4 soft_block_5 soft_block_6 flash_light_0
    flash_light_1 mut_tablet volcano flask_rage dynamit_1 dynamit_2 dynamit_3
""".split()
