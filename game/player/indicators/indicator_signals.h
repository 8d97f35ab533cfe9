// The signals. A signal is a reason to show a red dot on a button, for example that the player has a new helmet.
// Each signal is a type of its own. The comments tell when a signal is on.
//
//   dot->Add<ClanKickSignal>();                         // the dot is visible while the signal is on
//   IndicatorController::Fire<ClanKickSignal>(true);    // switches the signal on
//
// Most signals have a rule that switches them. See indicator_controller.h.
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

// --- Shop ---
INDICATOR_SIGNAL(ShopIndicatorSignal)              // the server knows of something free in the shop
INDICATOR_SIGNAL(ShopClaimStarIndicatorSignal)     // stars can be claimed
INDICATOR_SIGNAL(ShopAdsChestIndicatorSignal)      // a chest can be opened for a video
INDICATOR_SIGNAL(ShopDailyChestIndicatorSignal)    // today's free chest can be opened
INDICATOR_SIGNAL(ShopPremiumChestIndicatorSignal)  // a free chest for premium players can be opened

// --- Achievements ---
INDICATOR_SIGNAL(AchIndicatorSignal)  // the server knows of a reward
INDICATOR_SIGNAL(AchStarSignal)       // stars can be claimed
INDICATOR_SIGNAL(AchAwardSignal)      // the reward for a new rank can be claimed

// --- Hero ---
INDICATOR_SIGNAL(TalentsIndicatorSignal)  // the player has new talent points
INDICATOR_SIGNAL(HeroIndicatorSignal)     // the server knows of something new
INDICATOR_SIGNAL(GlovesIndicatorSignal)   // gloves are open now, but the player has never looked at them
INDICATOR_SIGNAL(HeroNewSkinSignal)       // the player has a new skin
INDICATOR_SIGNAL(BannerNewSignal)         // the player has a new banner
INDICATOR_SIGNAL(GlovesNewSignal)         // the player has new gloves

// --- New equipment, and equipment slots that can be upgraded (with "Up" in the name) ---
INDICATOR_SIGNAL(HeroEquipHelmetSignal)
INDICATOR_SIGNAL(HeroEquipArmorSignal)
INDICATOR_SIGNAL(HeroEquipBootsSignal)
INDICATOR_SIGNAL(HeroEquipUpHelmetSignal)
INDICATOR_SIGNAL(HeroEquipUpArmorSignal)
INDICATOR_SIGNAL(HeroEquipUpBootsSignal)

// --- New gadgets, for each element ---
INDICATOR_SIGNAL(HeroGadgetFireSignal)
INDICATOR_SIGNAL(HeroGadgetIceSignal)
INDICATOR_SIGNAL(HeroGadgetPoisonSignal)
INDICATOR_SIGNAL(HeroGadgetBeastSignal)
INDICATOR_SIGNAL(HeroGadgetElectroSignal)

// --- Gadget slots that can be upgraded ---
INDICATOR_SIGNAL(HeroGadgetUpFireSignal)
INDICATOR_SIGNAL(HeroGadgetUpIceSignal)
INDICATOR_SIGNAL(HeroGadgetUpPoisonSignal)
INDICATOR_SIGNAL(HeroGadgetUpBeastSignal)
INDICATOR_SIGNAL(HeroGadgetUpElectroSignal)

// --- New jewelry ---
INDICATOR_SIGNAL(HeroJewelryRingSignal)
INDICATOR_SIGNAL(HeroJewelryNecklaceSignal)
INDICATOR_SIGNAL(HeroJewelryBraceletSignal)

// --- Jewelry slots that can be upgraded ---
INDICATOR_SIGNAL(HeroJewelryUpRing1Signal)
INDICATOR_SIGNAL(HeroJewelryUpRing2Signal)
INDICATOR_SIGNAL(HeroJewelryUpNecklaceSignal)
INDICATOR_SIGNAL(HeroJewelryUpBracelet1Signal)
INDICATOR_SIGNAL(HeroJewelryUpBracelet2Signal)

// --- Map ---
INDICATOR_SIGNAL(MapMainBaseSignal)          // the storage of the main base is full
INDICATOR_SIGNAL(MapBaseAttackSignal)        // the player can fight for a base, or against a boss
INDICATOR_SIGNAL(MapNewTimeActivitySignal)   // a new activity has appeared
INDICATOR_SIGNAL(MapTimeAttackSignal)        // the player can fight against an activity
INDICATOR_SIGNAL(MapRubyMineSignal)          // the ruby mine is full
INDICATOR_SIGNAL(MapArenaFreeTicketsSignal)  // today's free tickets can be taken
INDICATOR_SIGNAL(MapArenaStartSignal)        // the arena is open now, but the player has never entered it

// --- Home ---
INDICATOR_SIGNAL(HomeDamageUpgrade)  // the player can pay for an upgrade of the hero's damage
INDICATOR_SIGNAL(HomeHealthUpgrade)  // the player can pay for an upgrade of the hero's health
INDICATOR_SIGNAL(HomeTopSignal)      // the player is new on a leaderboard

// Quests. There are three lists of quests, and each has these signals:
// - "Indicator" in the name: the server has said that the list has a reward. This signal is only needed until the
//   player opens the list. From then on, the client knows the quests, and the "Award" signals take over.
// - "Award": a reward can be claimed for the first, second or third quest, or for the whole list ("Main").
// - "NewQuest": the list has new quests that the player hasn't seen yet.
INDICATOR_SIGNAL(QuestsIndicatorSignal)
INDICATOR_SIGNAL(QuestsAwardFirstSignal)
INDICATOR_SIGNAL(QuestsAwardSecondSignal)
INDICATOR_SIGNAL(QuestsAwardThirdSignal)
INDICATOR_SIGNAL(QuestsAwardMainSignal)
INDICATOR_SIGNAL(QuestsNewQuestSignal)

// --- Arena quests ---
INDICATOR_SIGNAL(QuestsArenaIndicatorSignal)
INDICATOR_SIGNAL(QuestsArenaAwardFirstSignal)
INDICATOR_SIGNAL(QuestsArenaAwardSecondSignal)
INDICATOR_SIGNAL(QuestsArenaAwardThirdSignal)
INDICATOR_SIGNAL(QuestsArenaAwardMainSignal)
INDICATOR_SIGNAL(QuestsArenaNewQuestSignal)

// --- Clan quests ---
INDICATOR_SIGNAL(QuestsClanIndicatorSignal)
INDICATOR_SIGNAL(QuestsClanAwardFirstSignal)
INDICATOR_SIGNAL(QuestsClanAwardMainSignal)
INDICATOR_SIGNAL(QuestsClanNewQuestSignal)

// --- Clans ---
INDICATOR_SIGNAL(ClanIndicatorSignal)  // the player's request or invitation has an answer
INDICATOR_SIGNAL(ClanMessageSignal)    // members have written in the chat
INDICATOR_SIGNAL(ClanKickSignal)       // the player was removed from a clan
INDICATOR_SIGNAL(ClanBuildSignal)      // the player can start to build a room

// --- Events ---
INDICATOR_SIGNAL(EventFreeJoinSignal)       // the player can join the event
INDICATOR_SIGNAL(EventNewChestSignal)       // the player hasn't looked at the event's chests today
INDICATOR_SIGNAL(EventCalendarSignal)       // a box of the calendar can be opened
INDICATOR_SIGNAL(EventFreeSpinSignal)       // the player has free spins
INDICATOR_SIGNAL(EventClaimFreeSpinSignal)  // today's free spins can be claimed

// --- Tower ---
INDICATOR_SIGNAL(TowerFreeKeySignal)    // today's free keys can be taken
INDICATOR_SIGNAL(TowerAwardPathSignal)  // a reward of the tower path can be collected
INDICATOR_SIGNAL(TowerNewPathSignal)    // the tower path can be started again

// --- Duels and battle pass ---
INDICATOR_SIGNAL(DuelsBattleSignal)      // the player can fight in a duel
INDICATOR_SIGNAL(DuelsNewRivalSignal)    // nothing switches it on
INDICATOR_SIGNAL(BattlepassAwardSignal)  // a reward can be collected

#undef INDICATOR_SIGNAL
