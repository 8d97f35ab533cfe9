// The file "Settings/GameSetting.json", which comes with the game. It contains templates, colours and times that
// many screens use.
//
//   float delay = GameSetting::Board().HelpChainDelay;
//   Color colour = GameSetting::Colors().rarityColor.Get(RarityType::rare);
#pragma once
#include "game/config/assets/battle_settings.h"
#include "game/config/assets/board_settings.h"
#include "game/config/assets/gadget_info.h"
#include "game/config/assets/resource_settings.h"
#include "game/config/assets/setting.h"
#include "game/config/assets/shop_settings.h"

struct SettingsBattle {
  RECORD(SettingsBattle);
  FIELD(hitEffect, BattleHintSettings);
  FIELD(_delayGadgetScreen, float) = 0.5f;  // not used
};

struct PlayerResource {
  RECORD(PlayerResource);
  FIELD(bar, ResourceBarSettings);
  FIELD(fly, ResourceFlySettings);
};

// The templates with the hero's animations: one for battles, one for menus.
struct PlayerPartSetting {
  RECORD(PlayerPartSetting);
  FIELD(partBattle, Template);
  FIELD(partMenu, Template);
};

// The colours of a gradient, from top to bottom.
using Gradient = List<Color>;

struct SettingForColor {
  struct GlobalColor {
    RECORD(GlobalColor);
    FIELD(Red, Color);
    FIELD(Green, Color);
    FIELD(Yellow, Color);
  };
  // The colours of the elements and of the kinds of equipment.
  struct SkillColor {
    RECORD(SkillColor);
    FIELD(ElectricColor, Color);
    FIELD(FireColor, Color);
    FIELD(IceColor, Color);
    FIELD(PoisonColor, Color);
    FIELD(BeastColor, Color);
    FIELD(HelmetColor, Color);
    FIELD(ArmorColor, Color);
    FIELD(BootsColor, Color);
    FIELD(DefaultColor, Color);

    const Color& GetColor(FigureType figure) const;
    const Color& GetColor(EquipmentType equipment) const;
  };
  struct RarityGradient {
    RECORD(RarityGradient);
    FIELD(Common, Gradient);
    FIELD(Rare, Gradient);
    FIELD(Legendary, Gradient);

    Gradient Get(RarityType rarity) const;  // empty if there is no such rarity
  };
  struct RarityColor {
    RECORD(RarityColor);
    FIELD(Common, Color);
    FIELD(Rare, Color);
    FIELD(Legendary, Color);
    FIELD(Elite, Color);                    // gloves from chests and events
    FIELD(Friend, Color);                   // gloves that are won by inviting friends

    Color Get(RarityType rarity) const;
    Color Get(GlovesType gloves) const;
  };
  struct BoosterIndicatorColor {
    RECORD(BoosterIndicatorColor);
    FIELD(Shield, Color);
    FIELD(Rage, Color);
    FIELD(Clock, Color);

    Color Get(BoosterType booster) const;
  };
  // The background colours of the rows in leaderboards, by the place.
  struct TopPlaceColor {
    RECORD(TopPlaceColor);
    FIELD(_firstPlaceColor, Color);
    FIELD(_secondPlaceColor, Color);
    FIELD(_thirdPlaceColor, Color);
    FIELD(_fourthPlaceColor, Color);
    FIELD(_fifthPlaceColor, Color);
    FIELD(_sixthPlaceColor, Color);
    FIELD(_otherPlaceColor, Color);

    const Color& GetPlaceColor(int place) const;       // only the first three places have colours of their own
    const Color& GetDuelsPlaceColor(int place) const;  // the same for the first six
  };
  struct LeagueColor {
    RECORD(LeagueColor);
    FIELD(bronze, Color);
    FIELD(silver, Color);
    FIELD(gold, Color);
    FIELD(platinum, Color);
    FIELD(diamond, Color);
    FIELD(other, Color);

    const Color& GetByType(DuelEmblemType emblem) const;
  };

  RECORD(SettingForColor);
  FIELD(global, GlobalColor);
  FIELD(skillColors, SkillColor);
  FIELD(rarityGradient, RarityGradient);
  FIELD(rarityColor, RarityColor);
  FIELD(boosterIndicators, BoosterIndicatorColor);
  FIELD(shopBackground, ShopSlotColors);
  FIELD(resPad, ResourcePadSettings);
  FIELD(topsPlace, TopPlaceColor);
  FIELD(league, LeagueColor);
};

// The models of the objects on the global map.
struct MapObjectsSettings {
  RECORD(MapObjectsSettings);
  FIELD(main_baza, Template);
  FIELD(boss, Template);
  FIELD(boss_completed, Template);
  FIELD(baza, Template);
  FIELD(baza_completed, Template);
  FIELD(invasion, Template);
  FIELD(invasion_boss, Template);
  FIELD(gold_mining, Template);
  FIELD(gold_mining_rare, Template);
  FIELD(gadget, Template);
  FIELD(gadget_rare, Template);
  FIELD(equipment, Template);
  FIELD(equipment_rare, Template);
  FIELD(enemy_workshop, Template);
  FIELD(ruby_mine, Template);
  FIELD(takeover, Template);
  FIELD(takeover_main, Template);
  FIELD(empty, Template);
  FIELD(jewelry, Template);

  const Template& Get(MapIconType mapIcon) const;
  const Template& GetComplete(MapType map) const;  // for a place that the player has won
  const Template& GetTarget(MapType map) const;    // for a place that the player hasn't won yet
};

// The templates of slots. A slot is a small square on the screen that shows an award or goods.
struct GameSlot {
  RECORD(GameSlot);
  FIELD(ruby, Template);
  FIELD(star, Template);
  FIELD(booster, Template);
  FIELD(coins, Template);
  FIELD(gadget_tokens, Template);
  FIELD(equipment_tokens, Template);
  FIELD(gadget_tokens_gold, Template);
  FIELD(equipment_tokens_gold, Template);
  FIELD(gloves_part, Template);
  FIELD(chest, Template);
  FIELD(tokens, Template);
  FIELD(tokens_gold, Template);
  FIELD(gadget_random, Template);
  FIELD(equipment_random, Template);
  FIELD(booster_random, Template);
  FIELD(gloves, Template);
  FIELD(item, Template);
  FIELD(tickets, Template);
  FIELD(gadget_random_legendary, Template);
  FIELD(equipment_random_legendary, Template);
  FIELD(hunt_tokens, Template);
  FIELD(clan_tokens, Template);
  FIELD(tal_pcs, Template);
  FIELD(gold_part, Template);
  FIELD(gadget_equipment_rare, Template);
  FIELD(gadget_equipment_common, Template);
  FIELD(hunt_trophy, Template);
  FIELD(gadget_equipment, Template);
  FIELD(artifact_part, Template);
  FIELD(equipment_random_rare, Template);
  FIELD(gadget_random_rare, Template);
  FIELD(rating_booster, Template);
  FIELD(skins, Template);
  FIELD(tower_stone, Template);
  FIELD(tower_keys, Template);
  FIELD(tower_chest, Template);
  FIELD(tower_perk, Template);
  FIELD(jewelry_parts, Template);
  FIELD(jewelry_tokens, Template);
  FIELD(jewelry_rare, Template);
  FIELD(jewelry_common, Template);
  FIELD(jewelry_item, Template);
  FIELD(gadget, Template);
  FIELD(equipment, Template);
  FIELD(gloves_slot, Template);

  // Returns the slot for an award, or an empty template if there is none.
  Template GetResource(AwardType award) const;
  const Template& GetBooster() const { return booster; }
  const Template& GetGlovesSlot() const { return gloves_slot; }

  // Returns the template of the slot for a resource that only the current event has. GameEventController sets this
  // function.
  static std::function<Template(AwardType)> EventSlot;
};

struct GameSetting : Setting<GameSetting> {
  RECORD(GameSetting);
  FIELD(_board, BoardSettings);
  FIELD(_chain, ChainSettings);
  FIELD(_battle, SettingsBattle);
  FIELD(_effect, EffectSettings);
  FIELD(_resource, PlayerResource);
  FIELD(_colors, SettingForColor);
  FIELD(_camera, CameraSettings);
  FIELD(_map, MapObjectsSettings);
  FIELD(_gadgetDefaultInfo, Ptr<GadgetInfo>);
  FIELD(_offers, OfferSettings);
  FIELD(_slots, GameSlot);
  FIELD(_circleLoadingPrefab, Template);
  FIELD(_playerParts, PlayerPartSetting);
  FIELD(_characterDefaultPrefab, Template);
  FIELD(_locationDefaultPrefab, Template);

  static const BoardSettings& Board() { return Instance()->_board; }
  static const ChainSettings& Chain() { return Instance()->_chain; }
  static const SettingsBattle& Battle() { return Instance()->_battle; }
  static const EffectSettings& Effect() { return Instance()->_effect; }
  static const PlayerResource& PlayerResources() { return Instance()->_resource; }
  static const SettingForColor& Colors() { return Instance()->_colors; }
  static const CameraSettings& Camera() { return Instance()->_camera; }
  static const MapObjectsSettings& Map() { return Instance()->_map; }
  static const Ptr<GadgetInfo>& GadgetDefaultInfo() { return Instance()->_gadgetDefaultInfo; }
  static const OfferSettings& Offers() { return Instance()->_offers; }
  static const GameSlot& Slots() { return Instance()->_slots; }
  static const Template& CircleLoadingPrefab() { return Instance()->_circleLoadingPrefab; }
  static const PlayerPartSetting& PlayerParts() { return Instance()->_playerParts; }
  static const Template& HeroDefaultPrefab() { return Instance()->_characterDefaultPrefab; }
  static const Template& LocationDefaultPrefab() { return Instance()->_locationDefaultPrefab; }
};
extern template const Ptr<GameSetting>& Setting<GameSetting>::Instance();
