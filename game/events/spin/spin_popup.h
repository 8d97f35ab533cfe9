// SpinPopup is the window of the spin event. SpinController opens it. Its pages are the roulette, the free spin
// of the day, and the leaderboard. SpinInfoAwardsPopup lists all prizes of the roulette.
#pragma once
#include "game/events/event_popup.h"
#include "game/ui/popups/popup_page.h"

class Label;
class SpinMainPage;
class SpinShopClaimBlock;
struct SpinDrawAwards;
struct SpinPack;

// The page of the tab `shop`. It only has the free spin of the day, and sells nothing.
class SpinShopPage : public PopupPage {
 public:
  COMPONENT(SpinShopPage, PopupPage);

  void Init(const Ptr<SpinPack>& data, const Ptr<MainPack>& main);

 private:
  REQUIRED_FIELD(_claimBlock, Ref<SpinShopClaimBlock>);
};

class SpinPopup : public EventPopup {
 public:
  COMPONENT(SpinPopup, EventPopup);
  void Init(const Ptr<SpinPack>& pack, const EventInfo& info);

 private:
  List<MenuType> ShowPhase(EventState state) override;
  void AddIndicators() override;

  REQUIRED_FIELD(_spinPage, Ref<SpinMainPage>);
  REQUIRED_FIELD(_shopPage, Ref<SpinShopPage>);
  Ptr<SpinPack> _data;
};

class SpinInfoAwardsPopup : public Popup {
 public:
  COMPONENT(SpinInfoAwardsPopup, Popup);
  void Init(const SpinPack& data, MainPack& main, const List<Ptr<SpinDrawAwards>>& infos);

 private:
  void AddPrize(const SpinDrawAwards& entry, double percent, const SpinPack& data, MainPack& main);

  REQUIRED_FIELD(_rarestContainer, Ref<SceneObject>);   // the rarest prizes, which are larger
  REQUIRED_FIELD(_container, Ref<SceneObject>);         // all others
  REQUIRED_FIELD(_namePrefab, Template);                // the name below each prize
  REQUIRED_FIELD(_chancePrefab, TemplateOf<Label>);  // the probability of each prize, in per cent
};
