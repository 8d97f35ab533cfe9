// The keys of the game's content. The names that end with _DIR are the beginning of a key; add the name of the
// content: LoadPath::CHARACTERS_DIR + keyword.
#pragma once
#include "engine/core/base.h"

struct LoadPath {
  static inline const Text PREFABS_DIR = "Prefabs/";
  static inline const Text SETTINGS_DIR = "Settings/";
  static inline const Text SOUND_DIR = "Sounds/";
  static inline const Text MUSIC_DIR = "Music/";
  static inline const Text SPRITE_DIR = "Sprites/";

  static inline const Text BACKGROUND_BATTLE_DIR = PREFABS_DIR + "Backgrounds/";  // + location + "_bg"
  static inline const Text CHARACTERS_DIR = PREFABS_DIR + "Characters/";
  static inline const Text INFO_GADGETS_DIR = SETTINGS_DIR + "Gadgets/";
  static inline const Text INFO_GLOVES_DIR = SETTINGS_DIR + "Gloves/";
  static inline const Text INFO_JEWELRY_DIR = SETTINGS_DIR + "Jewelry/";
  static inline const Text INFO_BANNERS_DIR = SETTINGS_DIR + "Banners/banner_";
  static inline const Text INFO_SKIN_DIR = SETTINGS_DIR + "Skins/";            // SkinInfo: the look of equipment
  static inline const Text INFO_CHARACTER_DIR = SETTINGS_DIR + "Characters/";  // not used
  static inline const Text INFO_PLAYERS_DIR = SETTINGS_DIR + "Players/";       // PlayerInfo: the skins of heroes
  static inline const Text OFFER_DIR = PREFABS_DIR + "OfferSkins/New/";
  static inline const Text OFFER_ONCE_DIR = PREFABS_DIR + "OfferSkins/OneTimeOffers/";
  static inline const Text GAME_EVENTS_DIR = "GameEvents/";

  // Whole keys.
  static inline const Text TOWER_RESOURCE = PREFABS_DIR + "Tower/TowerResource";
  static inline const Text DUEL_RESOURCE = "GameEvents/ClanDuels/DuelsResource";
  static inline const Text BATTLE_MATCH_PREF =
      PREFABS_DIR + "Battle/BattleMatch";        // part of the game, never downloaded
};
