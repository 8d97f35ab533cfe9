/*
 * Connects the pages of the arena's window with its tabs and with the callbacks of its owner. Init
 * hands the data to the pages, builds the tabs, and then opens the fight tab. The popup keeps no
 * arena state of its own: later changes and callbacks are passed straight on to the pages
 * concerned.
 */
#include "game/pvp/arena/arena_popup.h"

#include "game/config/assets/icon_setting.h"
#include "game/player/indicators/indicator_component.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/pvp/arena/arena_fight_page.h"
#include "game/pvp/arena/arena_leagues_page.h"
#include "game/pvp/arena/arena_quest_page.h"
#include "game/pvp/arena/arena_shop_page.h"
#include "game/pvp/arena/arena_tops_page.h"

DESCRIBE_COMPONENT(ArenaPopup);

namespace {
using MenuType = ArenaPopup::ArenaMenuType;

// A type without an icon, such as `none`, gets an empty sprite.
Sprite IconOf(MenuType type) {
  const auto& icons = IconSetting::Icons().leagues.menu;
  switch (type) {
    case MenuType::fight: return icons.fight;
    case MenuType::shop: return icons.shop;
    case MenuType::leagues: return icons.leagues;
    case MenuType::tops: return icons.tops;
    case MenuType::quest: return icons.quest;
    default: return {};
  }
}
}  // namespace

// `main` must not be null, because it is dereferenced for the leagues page. The quest page gets no
// data, since it requests its quests itself when it is opened.
void ArenaPopup::Init(const Ptr<ArenaPack>& pack, const Ptr<MainPack>& main) {
  _fightPage->Init(pack, main);
  _shopPage->Init(pack, main);
  _leaguesPage->Init(pack, *main);
  _topsPage->Init(pack, main);
  _questPage->Init();
  InitMenu();
  // Must follow InitMenu(), which sets the pages and tabs that this call works on.
  _tabs.Reopen(MenuType::fight);
}

// Creates the tabs of the popup. The template chooses them and their order by `_menuTypes`.
void ArenaPopup::InitMenu() {
  _tabs.pages = {{MenuType::fight, _fightPage},
                 {MenuType::shop, _shopPage},
                 {MenuType::leagues, _leaguesPage},
                 {MenuType::tops, _topsPage},
                 {MenuType::quest, _questPage}};

  // Without this, a second Init would add each tab again.
  _tabs.RemoveAll();
  for (auto type : _menuTypes) {
    // The lambda copies `type`, because the loop variable is gone when the player clicks.
    auto& tab = _tabs.Add(*_selectBox, type, nameOf(type) + "_tab", [this, type] { SelectMenu(type); });
    tab.SetIcon(IconOf(type));
  }

  auto questIndicator = _tabs.IndicatorOf(MenuType::quest);
  if (questIndicator) questIndicator->InitType(IndicatorMainType::quests_arena);
}

// `pack` must not be null. The leagues, tops and quest pages aren't updated here.
void ArenaPopup::UpdateChangeRival(const Ptr<ArenaPack>& pack) {
  _fightPage->InitPlayers(pack);

  // The new state also contains how many products the player has bought, so the shop is updated, too.
  _shopPage->ShowGoods(pack->shop_data);
}

void ArenaPopup::SetClickBattle(std::function<void(Text)> action) { _fightPage->SetClickBattle(std::move(action)); }
void ArenaPopup::SetClickReroll(std::function<void(ResourceType)> action) {
  _fightPage->SetClickReroll(std::move(action));
}
void ArenaPopup::SetClickBuyTickets(std::function<void(ResourceType, Done)> action) {
  _fightPage->SetClickBuyTickets(std::move(action));
}
void ArenaPopup::SetClickTop(std::function<void(TopType, TopReceiver)> action) {
  _topsPage->SetClickTop(std::move(action));
}
void ArenaPopup::SetClickShopBuy(std::function<void(AwardType, Done)> action) {
  _shopPage->SetClickBuyShop(std::move(action));
}
void ArenaPopup::SetClickBuyRatinBooster(std::function<void(bool, Done)> action) {
  _shopPage->SetClickBuyRatinBooster(std::move(action));
}

// The page reports which leaderboard is shown, but `action` takes no argument, so the type is
// dropped.
void ArenaPopup::SetClickTopReward(Done action) {
  _topsPage->SetClickAward([action](TopType) { action(); });
}

// Two pages need this action, so it isn't moved as in the other setters: a move could leave the
// second page without it.
void ArenaPopup::SetClickProfile(const std::function<void(Text)>& action) {
  _fightPage->SetClickProfile(action);
  _topsPage->SetClickProfile(action);
}
