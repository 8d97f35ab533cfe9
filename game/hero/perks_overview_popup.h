// What a whole family of things gives the hero, summed up by perk: all gloves, or all battle banners.
#pragma once
#include "game/core/enums.h"
#include "game/ui/popups/popup.h"

class RowContainer;
struct GlovesSettingData;
struct MainPack;

class PerkSumsPopup : public Popup {
 public:
  COMPONENT(PerkSumsPopup, Popup);

  void AddCollected(BonusesType type, int value) { Add(_collected, type, value); }
  void AddUncollected(BonusesType type, int value) { Add(_uncollected, type, value); }

 protected:
  void Clear();
  void ShowRows();

 private:
  using Sums = List<std::pair<BonusesType, int>>;          // in the order in which the perks were met
  static void Add(Sums& sums, BonusesType type, int value);
  static void Fill(RowContainer& rows, const Sums& sums, bool isCollected);

  REQUIRED_FIELD(_collectedContainer, Ref<RowContainer>);
  REQUIRED_FIELD(_uncollectedContainer, Ref<RowContainer>);
  REQUIRED_FIELD(_collectedHeader, Ref<SceneObject>);
  REQUIRED_FIELD(_uncollectedHeader, Ref<SceneObject>);

  Sums _collected, _uncollected;
};

class OverviewPerksPopup : public PerkSumsPopup {
 public:
  COMPONENT(OverviewPerksPopup, PerkSumsPopup);
  void Init(const Ptr<MainPack>& main, const GlovesSettingData& gloves);
};

class BattleBannerPerksPopup : public PerkSumsPopup {
 public:
  COMPONENT(BattleBannerPerksPopup, PerkSumsPopup);
  void Init(const Ptr<MainPack>& main);
};
