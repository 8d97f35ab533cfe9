// Two popups that list perks: OverviewPerksPopup those of all gloves, and BattleBannerPerksPopup those of the
// player's battle banners. If several gloves or banners have the same perk, the popup shows the sum. It also names
// the gloves or banners that bring the perk.
//
//   auto popup = PopupManager::Open<BattleBannerPerksPopup>();
//   if (popup) popup->Init(main);
#pragma once
#include "engine/draw/sprite.h"
#include "game/core/enums.h"
#include "game/ui/popups/popup.h"

class RowContainer;
struct GlovesSettingData;
struct MainPack;

// The base of OverviewPerksPopup and BattleBannerPerksPopup. A derived class calls Clear(), then AddCollected()
// or AddUncollected() for each perk, and at the end ShowRows().
class PerkSumsPopup : public Popup {
 public:
  COMPONENT(PerkSumsPopup, Popup);

  // Adds a perk that the player has. `source` is the name of the gloves or the banner with this perk, and `picture`
  // is for rows that also show it.
  void AddCollected(BonusesType type, int value, const Text& source = "", const Sprite& picture = {}) {
    AddPerk(_collected, {.type = type, .value = value, .sources = source, .picture = picture});
  }
  // Adds a perk that the player doesn't have yet, because he doesn't own the gloves or the banner.
  void AddUncollected(BonusesType type, int value, const Text& source = "") {
    AddPerk(_uncollected, {.type = type, .value = value, .sources = source});
  }

 protected:
  void Clear();
  void ShowRows();

 private:
  struct PerkSum {
    BonusesType type;
    int value;
    Text sources;                                          // "Heron Gloves, Storm Mitts"
    Sprite picture;                                        // of the first source
  };
  using PerkSums = List<PerkSum>;                          // in the order in which the perks were added
  static void AddPerk(PerkSums& sums, const PerkSum& added);
  static void FillRows(RowContainer& rows, const PerkSums& sums, bool isCollected);

  REQUIRED_FIELD(_collectedContainer, Ref<RowContainer>);
  REQUIRED_FIELD(_uncollectedContainer, Ref<RowContainer>);
  REQUIRED_FIELD(_collectedHeader, Ref<SceneObject>);
  REQUIRED_FIELD(_uncollectedHeader, Ref<SceneObject>);

  PerkSums _collected;
  PerkSums _uncollected;
};

class OverviewPerksPopup : public PerkSumsPopup {
 public:
  COMPONENT(OverviewPerksPopup, PerkSumsPopup);
  // Lists the perks of all gloves. The perks of gloves that the player doesn't own are in a list of their own.
  void Init(const Ptr<MainPack>& main, const GlovesSettingData& gloves);
};

class BattleBannerPerksPopup : public PerkSumsPopup {
 public:
  COMPONENT(BattleBannerPerksPopup, PerkSumsPopup);
  // Lists the perks of all banners that the player owns.
  void Init(const Ptr<MainPack>& main);
};
