#include "game/clans/main_clan_page.h"

#include "engine/ui/ref_helpers.h"
#include "game/clans/chat/clan_chat_page.h"
#include "game/clans/clan_quest_page.h"
#include "game/clans/clan_texts.h"
#include "game/clans/fort/clan_rooms_page.h"
#include "game/clans/live_clan.h"
#include "game/clans/search/clan_review.h"
#include "game/clans/search/clan_search.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/pvp/tops/clan_tops_page.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(ClanStartScreen);
DESCRIBE_COMPONENT(MainClanPage);

namespace {
Sprite IconOf(ClanMenuType type) {
  const auto& icons = IconSetting::Icons().clans.menu;
  switch (type) {
    case ClanMenuType::search: return icons.search;
    case ClanMenuType::tops: return icons.tops;
    case ClanMenuType::chat: return icons.chat;
    case ClanMenuType::clan: return icons.clan;
    case ClanMenuType::rooms: return icons.rooms;
    case ClanMenuType::quest: return icons.quest;
    default: return {};
  }
}

void BindRedDot(IndicatorComponent& dot, ClanMenuType type) {
  if (type == ClanMenuType::chat) dot.Add<ClanMessageSignal>();
  if (type == ClanMenuType::search) dot.Add<ClanIndicatorSignal>();
  if (type == ClanMenuType::rooms) dot.Add<ClanBuildSignal>();
  if (type == ClanMenuType::quest) dot.InitType(IndicatorMainType::quests_clans);
}
}  // namespace

// Sets the action of the clan button. The button is locked until the player has the level that clans need, and it
// has a red dot if a clan has invited the player or has thrown him out.
void ClanStartScreen::SetClickClan(const MainPack& main, std::function<void()> action) {
  int requiredLevel = AppSettings::Global()->clans_open_level;
  bool isLocked = main.profile->level < requiredLevel;
  setClick(_clanButton, this, std::move(action));
  Hint::Add(_clanButton, LocalizeKey::GetLockLevel(requiredLevel), isLocked);

  IndicatorController::RemoveSave(IndicatorMainType::clans_msg);  // without a clan, there are no unread messages
  _inviteIndicator->Add<ClanIndicatorSignal, ClanKickSignal>();
}

void ClanStartScreen::SetClickPerks(std::function<void()> action) { setClick(_perksButton, this, std::move(action)); }

void ClanStartScreen::ShowFortGain() {
  auto levels = AppSettings::Forts()->GetListByType(ClanBuildType::gym);
  int highestLevel = static_cast<int>(levels.size());
  _fortText->setText(
      JsonLocalization::Localize("Clans.Start.fort_gain", {ClanTexts::Perks(ClanBuildType::gym, highestLevel)}));
}

// Shows the tabs while the clan is being loaded. They don't open pages yet.
void MainClanPage::Open() {
  ShowTabs(/*isMember=*/true);
  _tabs.pages.clear();
}

// Creates the tabs for a member, or those for a player without a clan, and selects none of them.
void MainClanPage::ShowTabs(bool isMember) {
  DestroyStartScreen();
  show(_menuSwitch, true);
  show(_pagesSwitch, true);
  _tabs.Select(MenuType::none);
  InitMenu(isMember ? _menuClan : _menuSearch);
}

void MainClanPage::Init(const Ptr<MainPack>& main, const Ptr<LiveClan>& data) {
  _tabs.pages = {{MenuType::search, _searchPage}, {MenuType::tops, _topsPage},   {MenuType::clan, _reviewPage},
                 {MenuType::chat, _chatPage},     {MenuType::rooms, _roomsPage}, {MenuType::quest, _questPage}};
  bool isMember = !data->not_in_clan;
  ShowTabs(isMember);
  Fill(main, data);
  _questPage->Init();

  const auto& tabs = isMember ? _menuClan : _menuSearch;
  SelectMenu(tabs[0]);
}

// Shows newly loaded data and keeps the open tab. But if the player has joined or left a clan, creates the other
// tabs and opens the first one.
void MainClanPage::Refill(const Ptr<MainPack>& main, const Ptr<LiveClan>& data) {
  bool wasMember = _tabs.Has(MenuType::chat);  // only members have this tab
  bool isMember = !data->not_in_clan;
  bool needsOtherTabs = isMember != wasMember;
  if (needsOtherTabs) {
    Init(main, data);
    return;
  }

  Fill(main, data);
  _tabs.Reopen(CurrenPage());

  // The open page decides how often the controller asks for chat messages.
  _openSubMenuAction(CurrenPage());
}

// Passes the data to the sub-pages that a member sees, or to those for a player without a clan.
void MainClanPage::Fill(const Ptr<MainPack>& main, const Ptr<LiveClan>& data) {
  if (data->not_in_clan) {
    _searchPage->Init(data);
    _chatPage->DeInit();
  } else {
    IndicatorController::RemoveSave(IndicatorMainType::clans);  // a member can't accept invitations
    _reviewPage->Init(data, main);
    _searchPage->Block().DeInit();
    _chatPage->Init(data, main);
    _roomsPage->Init(data->clan);
  }
  _topsPage->Init(main);
}

void MainClanPage::InitMenu(const List<MenuType>& types) {
  _tabs.RemoveAll();
  for (auto type : types) {
    auto& tab = _tabs.Add(*_selectBox, type, nameOf(type) + "SubTab", [this, type] { SelectMenu(type); });
    tab.SetIcon(IconOf(type));
    BindRedDot(*tab.Indicator(), type);
  }
}

void MainClanPage::SelectMenu(MenuType type) {
  bool isClanLoading = _tabs.pages.empty();
  if (isClanLoading || !_tabs.Has(type)) return;

  _tabs.Select(type);
  _openSubMenuAction(type);
}

void MainClanPage::ShowStartScreen(const Ptr<MainPack>& main, Done clickClan, Done clickPerks) {
  if (!_startScreen) _startScreen = _startScreenPrefab.instantiate(object());
  show(_menuSwitch, false);
  show(_pagesSwitch, false);
  _startScreen->SetClickClan(*main, std::move(clickClan));
  _startScreen->SetClickPerks(std::move(clickPerks));
  _startScreen->ShowFortGain();
}

void MainClanPage::DestroyStartScreen() {
  if (_startScreen) _startScreen->object().destroy();
}

void MainClanPage::OnFront() { _tabs.OnFront(); }

void MainClanPage::OnClose() {
  _tabs.Select(MenuType::none);
  _chatPage->DeInit();
  _closePageAction();
}

void MainClanPage::SetClickClan(On<void(Text)> action) {
  _searchPage->Block()._clickClanAction.set(action);
  _topsPage->SetClickClan(action);
}
void MainClanPage::SetClickProfile(On<void(Text)> action) {
  _reviewPage->SetClickProfile(action);
  _chatPage->SetClickProfile(action);
}
void MainClanPage::SetClickPerks(On<void()> action) {
  _reviewPage->SetClickPerks(action);
  _roomsPage->Actions().Perks = action;
}
void MainClanPage::SetClickDeleteRequest(On<void(Text)> action) {
  _searchPage->Block()._clickDeleteRequestAction.set(action);
}
void MainClanPage::SetClickDeleteKick(On<void(Text)> action) {
  _searchPage->Block()._clickDeleteKickAction.set(action);
}
void MainClanPage::SetClickAcceptInvite(On<void(int)> action) { _searchPage->Block()._clickAcceptAction.set(action); }
void MainClanPage::SetClickRejectInvite(On<void(int)> action) { _searchPage->Block()._clickRejecttAction.set(action); }
void MainClanPage::SetClickSearch(On<void(Text, bool, Done)> action) {
  _searchPage->Block()._clickSearchAction.set(action);
}
void MainClanPage::SetCreateClan(On<void()> action) { _searchPage->SetClickCreate(action); }
void MainClanPage::SetClickSettingClan(On<void()> action) { _reviewPage->SetClickSetting(action); }
void MainClanPage::SetClickSubmit(On<void(Text, Done, Done)> action) { _chatPage->SetSendMessage(action); }
void MainClanPage::SetOffsetMessage(On<void(int)> action) { _chatPage->SetLoadOlder(action); }
void MainClanPage::SetClickAcceptMessage(On<void(Ptr<ClanMessage>)> action) { _chatPage->SetAcceptRequest(action); }
void MainClanPage::SetClickRejectMessage(On<void(Ptr<ClanMessage>)> action) { _chatPage->SetRejectRequest(action); }
void MainClanPage::SetClickTop(On<void(TopType, std::function<void(Ptr<TopPack>)>)> action) {
  _topsPage->SetClickTop(action);
}
void MainClanPage::SetClickTopReward(On<void(TopType)> action) { _topsPage->SetClickAward(action); }
void MainClanPage::SetClickBuyTokens(On<void(Text)> action) { _roomsPage->Actions().BuyTokens = action; }
void MainClanPage::SetClickBuild(On<void(Text)> action) { _roomsPage->Actions().Build = action; }
void MainClanPage::SetClickSpeedup(On<void()> action) { _roomsPage->Actions().Speedup = action; }
void MainClanPage::SetEndUpgrade(On<void()> action) { _roomsPage->Actions().EndUpgrade = action; }
void MainClanPage::SetClickRoomsUpgradeInfo(On<void()> action) { _roomsPage->Actions().RoomsUpgradeInfo = action; }
void MainClanPage::SetClickInfoRoom(On<void(ClanBuildType)> action) { _roomsPage->Actions().InfoRoom = action; }
