// The global map in the main menu.
#pragma once
#include "engine/core/action.h"
#include "game/ui/popups/popup_page.h"

struct MainPack;

class MainMapPage : public PopupPage {
 public:
  COMPONENT(MainMapPage, PopupPage);

  // What can be touched there.
  Action<int> _clickMapClaimBaseAction;
  Action<> _clickActivityPopupAction, _clickArenaAction, _clickClanAction, _clickHuntAction, _clickTowerAction, _clickDuelsAction;
  void SetClickInfo(std::function<void(int)> action) { _clickInfo = std::move(action); }
  void SetClickClaimAll(std::function<void()> action) { _clickClaimAll = std::move(action); }
  void SetClickClaimRuby(std::function<void(std::function<void(uint64_t)>)> action) { _clickClaimRuby = std::move(action); }

  // Shows the map, with this place in its middle.
  void Init(const Ptr<MainPack>& /*main*/, int /*lastId*/) {}
  void OnOpen() override {}
  void OnClose() override {}

 private:
  std::function<void(int)> _clickInfo;
  std::function<void()> _clickClaimAll;
  std::function<void(std::function<void(uint64_t)>)> _clickClaimRuby;
};
