// The signals. A signal is a reason to show a red dot on a button, for example that the player has a new helmet. Each
// signal is a type of its own. See indicator_controller.h.
#pragma once

struct IndicatorSignal {
  bool state = false;  // whether the signal is on

  IndicatorSignal() = default;
  explicit IndicatorSignal(bool state) : state(state) {}
  virtual ~IndicatorSignal() = default;
};

#define INDICATOR_SIGNAL(Name)              \
  struct Name : IndicatorSignal {           \
    using IndicatorSignal::IndicatorSignal; \
  };

// Shop
INDICATOR_SIGNAL(ShopIndicatorSignal)
INDICATOR_SIGNAL(ShopClaimStarIndicatorSignal)
INDICATOR_SIGNAL(ShopAdsChestIndicatorSignal)
INDICATOR_SIGNAL(ShopDailyChestIndicatorSignal)
INDICATOR_SIGNAL(ShopPremiumChestIndicatorSignal)

// Achievements
INDICATOR_SIGNAL(AchIndicatorSignal)
INDICATOR_SIGNAL(AchStarSignal)
INDICATOR_SIGNAL(AchAwardSignal)

// Hero
INDICATOR_SIGNAL(TalentsIndicatorSignal)
INDICATOR_SIGNAL(HeroIndicatorSignal)
INDICATOR_SIGNAL(GlovesIndicatorSignal)
INDICATOR_SIGNAL(HeroNewSkinSignal)
INDICATOR_SIGNAL(BannerNewSignal)
INDICATOR_SIGNAL(GlovesNewSignal)

// New equipment, and equipment slots that can be upgraded (with "Up" in the name)
INDICATOR_SIGNAL(HeroEquipHelmetSignal)
INDICATOR_SIGNAL(HeroEquipArmorSignal)
INDICATOR_SIGNAL(HeroEquipBootsSignal)
INDICATOR_SIGNAL(HeroEquipUpHelmetSignal)
INDICATOR_SIGNAL(HeroEquipUpArmorSignal)
INDICATOR_SIGNAL(HeroEquipUpBootsSignal)

// New gadgets, for each element
INDICATOR_SIGNAL(HeroGadgetFireSignal)
INDICATOR_SIGNAL(HeroGadgetIceSignal)
INDICATOR_SIGNAL(HeroGadgetPoisonSignal)
INDICATOR_SIGNAL(HeroGadgetBeastSignal)
INDICATOR_SIGNAL(HeroGadgetElectroSignal)

// Gadget slots that can be upgraded
INDICATOR_SIGNAL(HeroGadgetUpFireSignal)
INDICATOR_SIGNAL(HeroGadgetUpIceSignal)
INDICATOR_SIGNAL(HeroGadgetUpPoisonSignal)
INDICATOR_SIGNAL(HeroGadgetUpBeastSignal)
INDICATOR_SIGNAL(HeroGadgetUpElectroSignal)

// Jewelry: new pieces
INDICATOR_SIGNAL(HeroJewelryRingSignal)
INDICATOR_SIGNAL(HeroJewelryNecklaceSignal)
INDICATOR_SIGNAL(HeroJewelryBraceletSignal)

// Jewelry slots that can be upgraded
INDICATOR_SIGNAL(HeroJewelryUpRing1Signal)
INDICATOR_SIGNAL(HeroJewelryUpRing2Signal)
INDICATOR_SIGNAL(HeroJewelryUpNecklaceSignal)
INDICATOR_SIGNAL(HeroJewelryUpBracelet1Signal)
INDICATOR_SIGNAL(HeroJewelryUpBracelet2Signal)

// Map
INDICATOR_SIGNAL(MapMainBaseSignal)
INDICATOR_SIGNAL(MapBaseAttackSignal)
INDICATOR_SIGNAL(MapNewTimeActivitySignal)
INDICATOR_SIGNAL(MapTimeAttackSignal)
INDICATOR_SIGNAL(MapRubyMineSignal)
INDICATOR_SIGNAL(MapArenaFreeTicketsSignal)
INDICATOR_SIGNAL(MapArenaStartSignal)

// Home
INDICATOR_SIGNAL(HomeDamageUpgrade)
INDICATOR_SIGNAL(HomeHealthUpgrade)
INDICATOR_SIGNAL(HomeTopSignal)

// Quests
INDICATOR_SIGNAL(QuestsIndicatorSignal)
INDICATOR_SIGNAL(QuestsAwardFirstSignal)
INDICATOR_SIGNAL(QuestsAwardSecondSignal)
INDICATOR_SIGNAL(QuestsAwardThirdSignal)
INDICATOR_SIGNAL(QuestsAwardMainSignal)
INDICATOR_SIGNAL(QuestsNewQuestSignal)

// Arena quests
INDICATOR_SIGNAL(QuestsArenaIndicatorSignal)
INDICATOR_SIGNAL(QuestsArenaAwardFirstSignal)
INDICATOR_SIGNAL(QuestsArenaAwardSecondSignal)
INDICATOR_SIGNAL(QuestsArenaAwardThirdSignal)
INDICATOR_SIGNAL(QuestsArenaAwardMainSignal)
INDICATOR_SIGNAL(QuestsArenaNewQuestSignal)

// Clan quests
INDICATOR_SIGNAL(QuestsClanIndicatorSignal)
INDICATOR_SIGNAL(QuestsClanAwardFirstSignal)
INDICATOR_SIGNAL(QuestsClanAwardMainSignal)
INDICATOR_SIGNAL(QuestsClanNewQuestSignal)

// Clans
INDICATOR_SIGNAL(ClanIndicatorSignal)
INDICATOR_SIGNAL(ClanMessageSignal)
INDICATOR_SIGNAL(ClanKickSignal)
INDICATOR_SIGNAL(ClanBuildSignal)

// Events
INDICATOR_SIGNAL(EventFreeJoinSignal)
INDICATOR_SIGNAL(EventNewChestSignal)
INDICATOR_SIGNAL(EventCalendarSignal)
INDICATOR_SIGNAL(EventFreeSpinSignal)
INDICATOR_SIGNAL(EventClaimFreeSpinSignal)

// Tower
INDICATOR_SIGNAL(TowerFreeKeySignal)
INDICATOR_SIGNAL(TowerAwardPathSignal)
INDICATOR_SIGNAL(TowerNewPathSignal)

// Duels and battle pass
INDICATOR_SIGNAL(DuelsBattleSignal)
INDICATOR_SIGNAL(DuelsNewRivalSignal)
INDICATOR_SIGNAL(BattlepassAwardSignal)
