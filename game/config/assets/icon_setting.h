// The file "Settings/IconSetting.json", which comes with the game. It contains the icons of resources, awards,
// figures, chests and so on. All screens get their icons here:
//
//   Sprite icon = IconSetting::Icons().resourcePad.Get(ResourceType::ruby);
//
// If something has no icon of its own, the functions return the default icon of the group, for example of all
// boosters. If the group has no default icon, they return an empty sprite.
#pragma once
#include "game/config/assets/arena_settings.h"
#include "game/config/assets/clan_settings.h"
#include "game/config/assets/setting.h"
#include "game/config/assets/shop_settings.h"
#include "game/config/files/achievement_group.h"
#include "game/core/enums.h"

// An icon that is found by its name. The file contains the name and the picture as one text:
// "line_damage_ice=tower/ice_stone". If the text has no "=", the icon is named after the picture's file:
// "talents/1" is the icon "1".
struct NamedSprite {
  Text name;
  Sprite sprite;
};
bool parseValue(std::string_view text, NamedSprite& value);
Text printValue(const NamedSprite& value);

struct NamedSprites : List<NamedSprite> {
  Sprite Get(std::string_view name, const Sprite& defaultSprite = Sprite()) const;
};
template <>
struct describe::Of<NamedSprites> : describe::Of<List<NamedSprite>> {};

struct SettingForIcon {
  // The icons of bonuses. On the screen, bonuses are called perks.
  struct BonusInfo {
    RECORD(BonusInfo);
    FIELD(icons, NamedSprites);
    FIELD(iconForTower, NamedSprites);    // larger ones, for the tower's perks

    Sprite Get(BonusesType bonus) const { return icons.Get(nameOf(bonus)); }
    Sprite GetForTower(BonusesType bonus) const { return iconForTower.Get(nameOf(bonus)); }
  };

  // The icons of the hero's values in the inventory, such as health and damage.
  struct RowInfo {
    RECORD(RowInfo);
    FIELD(Health, Sprite);
    FIELD(Damage, Sprite);
    FIELD(BonusHealth, Sprite);
    FIELD(JewelryDamage, Sprite);
  };

  // The icons of gadget slots, one for each element.
  struct SkillIcon {
    RECORD(SkillIcon);
    FIELD(Electric, Sprite);
    FIELD(Fire, Sprite);
    FIELD(Ice, Sprite);
    FIELD(Poison, Sprite);
    FIELD(Beast, Sprite);
    FIELD(Rage, Sprite);
    FIELD(Health, Sprite);
    FIELD(Default, Sprite);

    Sprite GetIconByFigure(FigureType figure) const;
  };

  // The icons of jewelry slots.
  struct JewelryIcon {
    RECORD(JewelryIcon);
    FIELD(LeftRing, Sprite);
    FIELD(LeftBracelet, Sprite);
    FIELD(Necklace, Sprite);
    FIELD(RightRing, Sprite);
    FIELD(RightBracelet, Sprite);

    Sprite Get(JewelrySlotType slot) const;
    Sprite Get(JewelryType type) const;
  };

  struct LocationIcon {
    RECORD(LocationIcon);
    FIELD(items, NamedSprites);

    Sprite Get(std::string_view name) const { return items.Get(name); }
  };

  // The pictures of the figures and blocks on the board. Each colour is an element: Red is fire, Green is poison,
  // Blue is ice, Orange is electro and Purple is beast.
  struct FigureIcon {
    struct FigureBorder {
      RECORD(FigureBorder);
      FIELD(Red, Sprite);
      FIELD(Green, Sprite);
      FIELD(Blue, Sprite);
      FIELD(Orange, Sprite);
      FIELD(Purple, Sprite);
      FIELD(Bonus, Sprite);
      FIELD(Aidkit, Sprite);
      FIELD(RadTablet, Sprite);
      FIELD(Stone, Sprite);

      Sprite Get(FigureType figure) const;
    };
    struct FigureColors {
      RECORD(FigureColors);
      FIELD(RedColor, Color);
      FIELD(GreenColor, Color);
      FIELD(BlueColor, Color);
      FIELD(OrangeColor, Color);
      FIELD(PurpleColor, Color);
      FIELD(BonusColor, Color);
      FIELD(AidkitColor, Color);

      Color Get(FigureType figure) const;
    };
    // The pictures of soft blocks, which look more damaged with each hit. A common block starts with Block1, and
    // then shows Block2 and Block3. A stronger block shows Block4, Block5 and Block6 before these.
    struct SoftBlockIcon {
      RECORD(SoftBlockIcon);
      FIELD(Block1, Sprite);
      FIELD(Block2, Sprite);
      FIELD(Block3, Sprite);
      FIELD(Block4, Sprite);
      FIELD(Block5, Sprite);
      FIELD(Block6, Sprite);
      FIELD(BlockPoison1, Sprite);
      FIELD(BlockPoison2, Sprite);
      FIELD(BlockPoison3, Sprite);
      FIELD(BlockBoss1, Sprite);
      FIELD(BlockBoss2, Sprite);
      FIELD(BlockBoss3, Sprite);
      FIELD(BlockGold1, Sprite);
      FIELD(BlockGold2, Sprite);
      FIELD(BlockGold3, Sprite);
      FIELD(BlockVirus, Sprite);
      FIELD(BlockZombieHand, Sprite);
      FIELD(BlockLava, Sprite);
      FIELD(BlockAshes, Sprite);

      // Returns the picture of a soft block. The picture shows how much health the block has left.
      Sprite GetSprite(int health, ExtBlockType type) const;

     private:
      Sprite GetCommonBlock(int health) const;
    };
    struct FlashLightIcon {
      RECORD(FlashLightIcon);
      FIELD(Light0, Sprite);
      FIELD(Light1, Sprite);
      FIELD(Light2, Sprite);

      Sprite GetSprite(int health) const {
        if (health == 2) return Light2;
        if (health == 1) return Light1;
        return Light0;
      }
    };

    RECORD(FigureIcon);
    FIELD(Red, Sprite);
    FIELD(Green, Sprite);
    FIELD(Blue, Sprite);
    FIELD(Orange, Sprite);
    FIELD(Purple, Sprite);
    FIELD(X3, Sprite);
    FIELD(X5, Sprite);
    FIELD(X9, Sprite);
    FIELD(Aidkit, Sprite);
    FIELD(RadTablet, Sprite);
    FIELD(Keyboard, Sprite);
    FIELD(Stone, Sprite);
    FIELD(MutantTablet, Sprite);
    FIELD(FlaskRage, Sprite);
    FIELD(Dynamit, Sprite);
    FIELD(borders, FigureBorder);
    FIELD(GlowColors, FigureColors);
    FIELD(softBlock, SoftBlockIcon);
    FIELD(flashlight, FlashLightIcon);

    Sprite GetSprite(FigureType figure) const;
  };

  // Small icons of resources, for prices and counters.
  struct ResourceIcon {
    RECORD(ResourceIcon);
    FIELD(Coin, Sprite);
    FIELD(Ruby, Sprite);
    FIELD(TokenGadget, Sprite);
    FIELD(GoldTokenGadget, Sprite);
    FIELD(TokenArmor, Sprite);
    FIELD(GoldTokenArmor, Sprite);
    FIELD(Talent, Sprite);
    FIELD(Star, Sprite);
    FIELD(Key, Sprite);
    FIELD(Booster, Sprite);
    FIELD(GlovesPart, Sprite);
    FIELD(Energy, Sprite);
    FIELD(Tickets, Sprite);
    FIELD(ValorMarks, Sprite);
    FIELD(RatinBooster, Sprite);
    FIELD(KeyArena, Sprite);
    FIELD(PrestigeMarks, Sprite);
    FIELD(ClanTokens, Sprite);
    FIELD(ClanQuests, Sprite);
    FIELD(HuntTokens, Sprite);
    FIELD(GoldPart, Sprite);
    FIELD(HuntTrophy, Sprite);
    FIELD(TalPcs, Sprite);
    FIELD(KeyHunt, Sprite);
    FIELD(FreeSpin, Sprite);
    FIELD(TowerKeys, Sprite);
    FIELD(TowerChest, Sprite);
    FIELD(Trophies, Sprite);
    FIELD(JewelryTokens, Sprite);

    Sprite Get(ResourceType resource) const;
  };

  // Large pictures of resources, for purchases and awards.
  struct ResourceScreen {
    RECORD(ResourceScreen);
    FIELD(Coin, Sprite);
    FIELD(Ruby, Sprite);
    FIELD(TokenGadget, Sprite);
    FIELD(GoldTokenGadget, Sprite);
    FIELD(TokenArmor, Sprite);
    FIELD(GoldTokenArmor, Sprite);
    FIELD(Talent, Sprite);
    FIELD(Star, Sprite);
    FIELD(Key, Sprite);
    FIELD(GlovesPart, Sprite);
    FIELD(Tickets, Sprite);
    FIELD(ValorMarks, Sprite);
    FIELD(RatinBooster, Sprite);
    FIELD(KeyArena, Sprite);
    FIELD(ClanToken, Sprite);
    FIELD(HuntToken, Sprite);
    FIELD(HuntTrophy, Sprite);
    FIELD(Oxygen, Sprite);
    FIELD(Meteorites, Sprite);
    FIELD(TalentShards, Sprite);

    Sprite Get(ResourceType resource) const;
  };

  struct BoosterIcon {
    RECORD(BoosterIcon);
    FIELD(Paint, Sprite);
    FIELD(Battery, Sprite);
    FIELD(Aidkit, Sprite);
    FIELD(Vortex, Sprite);
    FIELD(Hammer, Sprite);
    FIELD(Clock, Sprite);
    FIELD(Shield, Sprite);
    FIELD(Rage, Sprite);
    FIELD(Random, Sprite);

    Sprite Get(BoosterType booster) const;  // Random if the booster has no icon
    Sprite GetRandom() const { return Random; }
  };

  // The icons of equipment slots.
  struct ArmorIcon {
    RECORD(ArmorIcon);
    FIELD(Helmet, Sprite);
    FIELD(Armor, Sprite);
    FIELD(Boots, Sprite);

    Sprite Get(EquipmentType equipment) const;
  };

  struct TalensIcon {
    RECORD(TalensIcon);
    FIELD(icons, NamedSprites);           // by the talents' ids

    Sprite Get(std::string_view talent) const { return icons.Get(talent); }
  };

  struct AchievementIcon {
    struct GroupIcon {
      RECORD(GroupIcon);
      FIELD(battle, Sprite);
      FIELD(hero, Sprite);
      FIELD(map, Sprite);
      FIELD(shop, Sprite);
      FIELD(other, Sprite);

      Sprite Get(AchievementGroupType group) const;
    };

    RECORD(AchievementIcon);
    FIELD(icons, NamedSprites);           // by the achievements' ids
    FIELD(groupIcon, GroupIcon);

    Sprite Get(std::string_view achievement) const;  // the first icon if the achievement has none
  };

  struct ChestIcon {
    RECORD(ChestIcon);
    FIELD(defaultIcon, Sprite);
    FIELD(quests_small, Sprite);
    FIELD(campaign, Sprite);
    FIELD(globalmap, Sprite);
    FIELD(ruby_gadget, Sprite);
    FIELD(ruby_equipmen, Sprite);
    FIELD(quests, Sprite);
    FIELD(advert, Sprite);
    FIELD(gm_boss, Sprite);
    FIELD(invasion, Sprite);
    FIELD(invasion_boss, Sprite);
    FIELD(gold_mine, Sprite);
    FIELD(gold_mine_rare, Sprite);
    FIELD(equipment, Sprite);
    FIELD(equipment_rare, Sprite);
    FIELD(gadget, Sprite);
    FIELD(gadget_rare, Sprite);
    FIELD(predator, Sprite);
    FIELD(premium, Sprite);
    FIELD(alien, Sprite);
    FIELD(daily, Sprite);
    FIELD(warrior, Sprite);
    FIELD(arena, Sprite);
    FIELD(quests_arena_small, Sprite);
    FIELD(quests_arena, Sprite);
    FIELD(quests_clan, Sprite);
    FIELD(quests_hunt_small, Sprite);
    FIELD(quests_hunt, Sprite);
    FIELD(chief, Sprite);
    FIELD(jewelry, Sprite);

    Sprite Get(ChestType chest) const;

   private:
    Sprite Find(ChestType chest) const;   // an empty sprite if the chest has no icon
  };

  struct MapIcon {
    RECORD(MapIcon);
    FIELD(main_baza, Sprite);
    FIELD(boss, Sprite);
    FIELD(boss_completed, Sprite);
    FIELD(baza, Sprite);
    FIELD(baza_completed, Sprite);
    FIELD(invasion, Sprite);
    FIELD(invasion_boss, Sprite);
    FIELD(gold_mining, Sprite);
    FIELD(gold_mining_rare, Sprite);
    FIELD(gadget, Sprite);
    FIELD(gadget_rare, Sprite);
    FIELD(equipment, Sprite);
    FIELD(equipment_rare, Sprite);
    FIELD(empty, Sprite);

    Sprite Get(MapIconType icon) const;
    Sprite GetComplete(MapType map) const;  // for a place that the player has won
    Sprite GetTarget(MapType map) const;    // for a place that the player hasn't won yet
  };

  // The portraits of opponents.
  struct BotsIcons {
    RECORD(BotsIcons);
    FIELD(icons, NamedSprites);
    FIELD(notFountIcon, Sprite);

    Sprite Get(std::string_view keyword) const { return icons.Get(keyword, notFountIcon); }
  };

  struct AwardIcons {
    RECORD(AwardIcons);
    FIELD(coins, Sprite);
    FIELD(ruby, Sprite);
    FIELD(gadget, Sprite);
    FIELD(tokens, Sprite);
    FIELD(tokens_gold, Sprite);
    FIELD(equipment, Sprite);
    FIELD(booster, Sprite);
    FIELD(gadget_random_legendary, Sprite);
    FIELD(equipment_random_legendary, Sprite);
    FIELD(screen, NamedSprites);          // large pictures of awards that aren't resources

    Sprite Get(AwardType award) const;
    Sprite GetScreen(AwardType award) const { return screen.Get(nameOf(award)); }
  };

  struct ShopIcons {
    using ShopJewelryTokenSettings = BundleIcons;
    RECORD(ShopIcons);
    FIELD(coins, BundleIcons);
    FIELD(menu, ShopMenuIcons);
    FIELD(trophy, BundleIcons);
    FIELD(clanToken, BundleIcons);
    FIELD(jewelry, BundleIcons);
  };

  // Leaderboards rank players by different values, such as stars or wins. These are the icons of the values.
  struct TopsIcons {
    RECORD(TopsIcons);
    FIELD(stars, Sprite);
    FIELD(wins, Sprite);
    FIELD(cups, Sprite);
    FIELD(hunt_trophy, Sprite);
    FIELD(hunt_tokens, Sprite);
    FIELD(box_open, Sprite);
    FIELD(stone_all, Sprite);
    FIELD(tower_levels_top, Sprite);

    Sprite Get(TopType top) const;
  };

  struct OffersIcon {
    RECORD(OffersIcon);
    FIELD(ruby_small, Sprite);
    FIELD(ruby_middle, Sprite);
    FIELD(ruby_large, Sprite);
    FIELD(pageIcons, NamedSprites);
    FIELD(defaultPageIcon, Sprite);

    Sprite GetRubyIcon(std::string_view size) const {
      if (size == "middle") return ruby_middle;
      if (size == "large") return ruby_large;
      return ruby_small;
    }
    Sprite GetPageIcon(std::string_view page) const { return pageIcons.Get(page); }
  };

  // The icons of bonuses for the screens about gloves, banners and all perks. Most others use BonusInfo.
  struct PerksIcon {
    RECORD(PerksIcon);
    FIELD(icons, NamedSprites);

    Sprite Get(std::string_view perk) const { return icons.Get(perk); }
  };

  struct GlovesIcon {
    RECORD(GlovesIcon);
    FIELD(envelope, Sprite);              // for gloves that are won by inviting friends
  };

  struct LeaguesIcon {
    RECORD(LeaguesIcon);
    FIELD(menu, ArenaMenuIcons);
    FIELD(icons, NamedSprites);

    Sprite Get(std::string_view league) const { return icons.Get(league); }
  };

  struct ClansIcon {
    // The icons beside automatic messages in the clan's chat, for example that a member has bought tokens.
    struct ChatIcon {
      RECORD(ChatIcon);
      FIELD(tokens_buy, Sprite);
      FIELD(tokens_buy_duels, Sprite);
      FIELD(build_start, Sprite);
      FIELD(build_speedup, Sprite);
      FIELD(clan_top_1, Sprite);
      FIELD(clan_top_2, Sprite);
      FIELD(clan_top_3, Sprite);
      FIELD(fort_chat, Sprite);
      FIELD(emblemChat, Sprite);
      FIELD(duelStart, Sprite);
      FIELD(duelWin, Sprite);
      FIELD(duelLose, Sprite);
      FIELD(duelFull, Sprite);
      FIELD(duelSeasonFinish, Sprite);
      FIELD(bronzeEmblem, Sprite);
      FIELD(silverEmblem, Sprite);
      FIELD(goldEmblem, Sprite);
      FIELD(platinumEmblem, Sprite);
      FIELD(diamondEmblem, Sprite);
      FIELD(noneEmblem, Sprite);

      Sprite GetTop(int place) const {
        if (place == 1) return clan_top_1;
        if (place == 2) return clan_top_2;
        if (place == 3) return clan_top_3;
        return fort_chat;
      }
      Sprite GetEmblem(DuelEmblemType emblem) const;
    };

    RECORD(ClansIcon);
    FIELD(menu, ClanMenuIcons);
    FIELD(emblem, ClanEmblemIcons);
    FIELD(winsIcon, Sprite);
    FIELD(perks, NamedSprites);
    FIELD(_perkDefault, Sprite);
    FIELD(duelsWinsIcon, Sprite);
    FIELD(chat, ChatIcon);

    Sprite GetPerk(std::string_view perk) const { return perks.Get(perk, _perkDefault); }
  };

  // The icons of the buffs in the event "hunt". A buff makes the boss or the player stronger.
  struct HuntIcon {
    RECORD(HuntIcon);
    FIELD(bossBuff, NamedSprites);
    FIELD(playerBuff, NamedSprites);
    FIELD(_bossBuffDefault, Sprite);
    FIELD(_playerBuffDefault, Sprite);

    Sprite GetBossBuff(BossBuffType buff) const { return bossBuff.Get(nameOf(buff), _bossBuffDefault); }
    Sprite GetPlayerBuff(PlayerBuffType buff) const { return playerBuff.Get(nameOf(buff), _playerBuffDefault); }
  };

  struct ArtifactInfo {
    // The pictures of one artifact at levels 1 to 5.
    struct Entry {
      RECORD(Entry);
      FIELD(id, Text);
      FIELD(firstLevel, Sprite);
      FIELD(secontLevel, Sprite);
      FIELD(third, Sprite);
      FIELD(fourth, Sprite);
      FIELD(fifth, Sprite);

      Sprite GetByLevel(int level) const;
    };

    RECORD(ArtifactInfo);
    FIELD(artifacts, List<Ptr<Entry>>);

    Ptr<Entry> GetById(std::string_view id) const;
  };

  // The pictures of the tower's stones. Each TowerType has three: the stone itself, one for slots (`_slot`), and
  // one beside the progress of the tower's level (`_hit`).
  struct Towerinfo {
    RECORD(Towerinfo);
    FIELD(red_stone, Sprite);
    FIELD(red_stone_slot, Sprite);
    FIELD(red_stone_hit, Sprite);
    FIELD(ice_stone, Sprite);
    FIELD(ice_stone_slot, Sprite);
    FIELD(ice_stone_hit, Sprite);
    FIELD(poison_stone, Sprite);
    FIELD(poison_stone_slot, Sprite);
    FIELD(poison_stone_hit, Sprite);
    FIELD(electro_stone, Sprite);
    FIELD(electro_stone_slot, Sprite);
    FIELD(electro_stone_hit, Sprite);
    FIELD(beast_stone, Sprite);
    FIELD(beast_stone_slot, Sprite);
    FIELD(beast_stone_hit, Sprite);
    FIELD(onix_stone, Sprite);
    FIELD(onix_stone_slot, Sprite);
    FIELD(onix_stone_hit, Sprite);

    Sprite GetStone(TowerType stone) const;
    Sprite GetSlotStone(TowerType stone) const;
    Sprite GetStoneHit(TowerType stone) const;
  };

  RECORD(SettingForIcon);
  FIELD(bonusInfo, BonusInfo);
  FIELD(rowInfo, RowInfo);
  FIELD(skills, SkillIcon);
  FIELD(jewelryIcons, JewelryIcon);
  FIELD(locations, LocationIcon);
  FIELD(figures, FigureIcon);
  FIELD(resourcePad, ResourceIcon);
  FIELD(resourceScreen, ResourceScreen);
  FIELD(boosters, BoosterIcon);
  FIELD(armorIcon, ArmorIcon);
  FIELD(talensIcon, TalensIcon);
  FIELD(achievementIcon, AchievementIcon);
  FIELD(chestIcon, ChestIcon);
  FIELD(mapIcon, MapIcon);
  FIELD(botsIcon, BotsIcons);
  FIELD(awardIcons, AwardIcons);
  FIELD(shopIcon, ShopIcons);
  FIELD(topsIcon, TopsIcons);
  FIELD(offerIcon, OffersIcon);
  FIELD(perksIcon, PerksIcon);
  FIELD(glovesIcon, GlovesIcon);
  FIELD(leagues, LeaguesIcon);
  FIELD(clans, ClansIcon);
  FIELD(hunt, HuntIcon);
  FIELD(artifact, ArtifactInfo);
  FIELD(tower, Towerinfo);
};

struct IconSetting : Setting<IconSetting> {
  RECORD(IconSetting);
  FIELD(_icons, SettingForIcon);

  static const SettingForIcon& Icons() { return Instance()->_icons; }

  // Return the small and the large icon of a resource that only the current event has. GameEventController sets
  // these functions.
  static std::function<Sprite(ResourceType)> EventIcon;
  static std::function<Sprite(ResourceType)> EventScreenIcon;
};
extern template const Ptr<IconSetting>& Setting<IconSetting>::Instance();
