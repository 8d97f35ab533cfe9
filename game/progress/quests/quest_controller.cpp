#include "game/progress/quests/quest_controller.h"

#include "game/awards/award_controler.h"
#include "game/clans/clan_controller.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/call.h"
#include "game/hero/items/item_controller.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_server_data.h"
#include "game/progress/quests/clan_quest_block.h"
#include "game/progress/quests/quest_popup.h"
#include "game/progress/quests/quest_requests.h"
#include "game/shell/main_controller.h"
#include "game/ui/loading/request_locker.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/open_window.h"

namespace {
using Awards = List<Ptr<AwardItem>>;
using ChestAction = ChestStatData::ActionType;
constexpr int questsOfChest = 4;  // for analytics, the chest is the fourth quest of a list with three quests

// The names that analytics uses for a list of quests. The reward of a quest is called a small chest. The big
// chest is the one that the player opens with the keys from all quests of the list.
struct AnalyticsNames {
  Text readyChest;    // a small chest that the player can claim, but hasn't claimed yet
  Text smallChest;    // a small chest that he has claimed
  Text bigChest;      // a big chest that he has claimed
  ReasonType reason;  // why the player gets the awards

  Text Screen() const { return nameOf(reason); }
};

AnalyticsNames NamesOf(QuestType type) {
  switch (type) {
    case QuestType::common:
      return {.readyChest = "quests_small_common",
              .smallChest = "quests_small_common",
              .bigChest = "quests_big_common",
              .reason = ReasonType::quests_common};
    case QuestType::arena:
      return {.readyChest = "quests_small_arena",
              .smallChest = "quests_small_arena",
              .bigChest = "quests_big_arena",
              .reason = ReasonType::quests_arena};
    case QuestType::clans:  // analytics gets these quests under two names: "quests_clan" and "quests_clans"
      return {.readyChest = "quests_clan",
              .smallChest = "quests_clans",
              .bigChest = "quests_clans",
              .reason = ReasonType::quests_clan};
    default: return {.readyChest = "quests", .smallChest = "quests", .bigChest = "quests", .reason = ReasonType::none};
  }
}

void ReportChest(ChestAction action, const Text& chestId, const Text& screen, const Awards& awards = {}) {
  ChestStatData record(action, ChestStatData::ChestType::reward_chest, chestId, /*openType=*/"free", /*value=*/0,
                       screen);
  if (action == ChestAction::open) record.SetRewards(awards);
  EventController::ChestAction(record);
}

// Reports the tickets for the arena that a chest contains. Only the chest of the arena's quests contains some.
void ReportTickets(const Awards& awards) {
  int64_t tickets = 0;
  for (const auto& award : awards) {
    if (award->AwardType == AwardType::tickets) tickets += static_cast<int64_t>(award->Value());
  }
  if (tickets <= 0) return;

  EventController::BattleCurrencyAction.report(ResourceType::tickets, BattleCurrencyStatData::ReasonType::quest,
                                               tickets, "arena_quest");
}

// Returns the number of completed quests. A quest that the player hasn't seen yet doesn't count.
int CountFinished(const QuestPack& data, QuestType type) {
  auto count = std::ranges::count_if(data.Line(type), [type](const auto& quest) {
    bool isFinished = quest->Is(QuestState::collect) || quest->Is(QuestState::complete);
    bool wasSeen = AppSettings::QuestSave()->GetById(quest->qst_id, type) != nullptr;
    return isFinished && wasSeen;
  });
  return static_cast<int>(count);
}

// Returns the number of quests that the player has completed since he last saw the list.
int CountNewlyFinished(const QuestPack& data, QuestType type) {
  auto count = std::ranges::count_if(data.Line(type), [type](const auto& quest) {
    auto lastSeen = AppSettings::QuestSave()->GetById(quest->qst_id, type);
    return lastSeen && quest->Is(QuestState::collect) && !lastSeen->Is(QuestState::collect);
  });
  return static_cast<int>(count);
}

// Reports that the player can claim the reward of a quest. Analytics calls this reward a chest.
void ReportReadyReward(QuestType type) {
  auto names = NamesOf(type);
  ReportChest(ChestAction::ready, names.readyChest, names.Screen());
}

// Reports the quests that the player has completed since he last saw the list.
void ReportNewlyFinished(const QuestPack& data, QuestType type) {
  int newCount = CountNewlyFinished(data, type);
  if (newCount == 0) return;

  for (int i = 0; i < newCount; ++i) ReportReadyReward(type);

  // One more report tells how many quests of the list are finished.
  int finishedCount = CountFinished(data, type);
  Awards noAwards;  // the player hasn't claimed them yet
  EventController::QuestAction.report(QuestStatData::ActionType::complete, nameOf(type), finishedCount, noAwards);
}

// Reports to analytics that the player has opened the small chest, which is the reward of a quest. If he now has
// all keys for the big chest, also reports that the big chest is ready.
void ReportQuestClaim(const QuestPack& data, QuestType type, const Awards& awards) {
  auto names = NamesOf(type);
  ReportChest(ChestAction::open, names.smallChest, names.Screen(), awards);

  bool isBigChestReady = data.GetKeyQuest()->Is(QuestState::collect);
  if (isBigChestReady) ReportChest(ChestAction::ready, names.bigChest, names.Screen());

  EventController::QuestAction.report(QuestStatData::ActionType::claim, nameOf(type), CountFinished(data, type),
                                      awards);
}

// Reports that the player has claimed the chest of a list of quests.
void ReportChestClaim(QuestType type, const Awards& awards) {
  auto names = NamesOf(type);
  EventController::QuestAction.report(QuestStatData::ActionType::claim, nameOf(type), questsOfChest, awards);
  ReportTickets(awards);
  ReportChest(ChestAction::open, names.bigChest, names.Screen(), awards);
}

// Saves the progress that the player sees now. The view must have been filled before, because it animates what has
// changed since the progress was last saved.
void SaveSeenProgress(const QuestPack& data, QuestType type) {
  ReportNewlyFinished(data, type);
  AppSettings::QuestSave()->SetData(data.Line(type), data.EndTime(type), type);
}

// Adds clan tokens to the player's score in the clan. Also removes the clan's leaderboards from the cache, because
// they count these tokens.
void AddToClanScore(uint64_t clanTokens) {
  if (ClanController::Instance) ClanController::Instance->AddToWeekScore(clanTokens);
}

void ForgetClanLeaderboards() { AddToClanScore(0); }

Task<Ptr<QuestClaimRewardPack>> RequestReward(int questId) {
  return QuestClaimRewardSendServerData::Request(make<QuestClaimRewardPost>(QuestClaimRewardPost{.qst_id = questId}));
}

// Adds the awards to the player's state, and loads the items among them. Then opens the award screens.
Task<> TakeAwardsOf(QuestType type, const Awards& awards) {
  auto loadItems = ItemController::AddAwardsTask(awards);
  return TakeAwards(awards, CategoryType::reward, NamesOf(type).reason, std::move(loadItems));
}

// Returns a callback that closes the popup. Before that, it calls `redraw`, which updates the popup, because the
// player still sees the popup during its closing animation.
QuestController::Done RedrawAndClose(const Ref<QuestPopup>& popup, const QuestController::Done& redraw) {
  return [popup, redraw] {
    CallIfSet(redraw);
    if (popup) popup->Close();
  };
}

Ptr<QuestTypePost> FormOf(QuestType type) { return make<QuestTypePost>(QuestTypePost{.type_ = nameOf(type)}); }

// Returns the red dot that the server can switch on for this list of quests.
IndicatorMainType IndicatorOf(QuestType type) {
  switch (type) {
    case QuestType::common: return IndicatorMainType::quests;
    case QuestType::arena: return IndicatorMainType::quests_arena;
    default: return IndicatorMainType::quests_clans;
  }
}

Task<Ptr<QuestPack>> Request(QuestType type, bool isSilent) {
  switch (type) {
    case QuestType::common: return QuestServerData::Request(isSilent);
    case QuestType::arena: return QuestArenaServerData::Request(isSilent);
    case QuestType::clans: return QuestClanServerData::Request(isSilent);
    default: return ready(Ptr<QuestPack>());
  }
}

// Shows the red dot `Signal` while the player can claim the reward of a quest. `place` is the index of the quest in
// its list.
template <class Signal>
void SetDotOfQuest(QuestType type, size_t place) {
  IndicatorController::Instance().SetRule<Signal>(
      [type, place](const MainPack&) { return QuestController::Instance().CanClaimQuest(type, place); });
}

// Shows the red dot `Signal` while the player can claim the chest of a list of quests.
template <class Signal>
void SetDotOfChest(QuestType type) {
  IndicatorController::Instance().SetRule<Signal>(
      [type](const MainPack&) { return QuestController::Instance().CanClaimChest(type); });
}
}  // namespace

QuestController::QuestController() {
  SetDotOfQuest<QuestsAwardFirstSignal>(QuestType::common, 0);
  SetDotOfQuest<QuestsAwardSecondSignal>(QuestType::common, 1);
  SetDotOfQuest<QuestsAwardThirdSignal>(QuestType::common, 2);
  SetDotOfChest<QuestsAwardMainSignal>(QuestType::common);

  SetDotOfQuest<QuestsArenaAwardFirstSignal>(QuestType::arena, 0);
  SetDotOfQuest<QuestsArenaAwardSecondSignal>(QuestType::arena, 1);
  SetDotOfQuest<QuestsArenaAwardThirdSignal>(QuestType::arena, 2);
  SetDotOfChest<QuestsArenaAwardMainSignal>(QuestType::arena);

  SetDotOfQuest<QuestsClanAwardFirstSignal>(QuestType::clans, 0);
  SetDotOfChest<QuestsClanAwardMainSignal>(QuestType::clans);
}

void QuestController::Initialization() {
  auto& quests = Instance();
  MainController::Instance().ChangeMainData.add(&quests, [&quests](const Ptr<MainPack>&) {
    quests.ClearData();
    quests._seen.clear();
  });
  ClanController::LeaveClanAction.add(&quests, [&quests] { std::erase(quests._seen, QuestType::clans); });
}

// Returns the list of quests that the player has seen last. Returns null if he has seen none, or if the time for
// its quests is over.
Ptr<QuestPack> QuestController::SeenList(QuestType type) const {
  if (!_seen.has(type)) return nullptr;

  auto list = _shown.at(type);
  bool isRunning = list && list->InfoOf(type).GetExpTime() > 0;
  return isRunning ? list : nullptr;
}

bool QuestController::CanClaimQuest(QuestType type, size_t place) const {
  auto list = SeenList(type);
  if (!list) return false;

  const auto& quests = list->Line(type);
  return place < quests.size() && quests[place]->Is(QuestState::collect);
}

bool QuestController::CanClaimChest(QuestType type) const {
  auto list = SeenList(type);
  return list && list->ChestOf(type)->Is(QuestState::collect);
}

// Call this when a view shows the list. From then on, CanClaimQuest() and CanClaimChest() decide whether the list
// has red dots. Before that, the server's answer to "/main" decides.
void QuestController::MarkShown(QuestType type, const Ptr<QuestPack>& data) {
  _shown[type] = data;
  if (!_seen.has(type)) _seen.push_back(type);
  IndicatorController::RemoveSave(IndicatorOf(type));
}

Task<Ptr<QuestPack>> QuestController::GetData(QuestType type, bool isSilent) {
  auto cached = _data[type];
  bool isCacheValid = cached && cached->InfoOf(type).GetExpTime() > 0;
  if (isCacheValid) co_return cached;

  auto data = co_await Request(type, isSilent);
  AddData(type, data);  // if the request has failed, this only removes the old list from the cache
  co_return data;
}

void QuestController::AddData(QuestType type, const Ptr<QuestPack>& data) {
  _data[type] = data;
  if (data) _shown[type] = data;
}

// Returns the list that the player sees. If there is none, loads it.
Task<Ptr<QuestPack>> QuestController::LoadShownQuests(QuestType type) {
  auto shown = _shown[type];
  if (shown) co_return shown;
  co_return co_await GetData(type);
}

// Shows the daily quests in a popup, and waits until the player has closed it.
Task<> QuestController::OpenQuestPopup(Ptr<QuestPack> data) {
  if (!data) co_return;

  auto popup = PopupManager::Open<QuestPopup>(/*isOnce=*/true);  // returns the open one, if there is one
  if (!popup) co_return;

  constexpr auto type = QuestType::common;
  Show(*popup, data, type);
  CloseWhenListIsDone(popup, type);
  co_await popup->CloseTask();
}

// Closes the popup when the player has claimed the chest, or when the time for the quests is over. Call this
// after Show(), because it replaces two actions that Show() sets. `redraw` is a function that updates the popup.
void QuestController::CloseWhenListIsDone(const Ref<QuestPopup>& popup, QuestType type) {
  popup->SetClaimKey(
      [this, popup, type](const Done& redraw) { run(OnClickClaimKey(RedrawAndClose(popup, redraw), type)); });
  popup->SetEndTimer([this, popup, type](const Done& redraw) { OnEndTimer(RedrawAndClose(popup, redraw), type); });
}

// Shows a list of quests, sets what its buttons do, and saves what the player has seen.
void QuestController::Show(QuestPopup& view, const Ptr<QuestPack>& data, QuestType type) {
  if (!data) return;

  MarkShown(type, data);
  ConnectButtons(view, type);

  // Whenever the player's state has been loaded, KeepFresh() calls `request`, and passes the answer to `refill`.
  auto request = [this, type](bool isSilent) { return GetData(type, isSilent); };
  auto refill = [this, type](QuestPopup& view, const Ptr<QuestPack>& list) {
    MarkShown(type, list);
    view.Init(list, type);
  };
  KeepFresh(Ref(&view), request, refill);

  view.Init(data, type);
  SaveSeenProgress(*data, type);
}

void QuestController::ConnectButtons(QuestPopup& view, QuestType type) {
  view.SetAdsRefresh([this, type](const Done& redraw) { run(OnClickAdsRefresh(redraw, type)); });
  view.SetClaimAward([this, type](int id, const Done& redraw) { run(OnClickClaimAward(id, redraw, type)); });
  view.SetClaimKey([this, type](const Done& redraw) { run(OnClickClaimKey(redraw, type)); });
  view.SetEndTimer([this, type](const Done& redraw) { OnEndTimer(redraw, type); });
}

// Shows the clan's quests, sets what the buttons do, and saves what the player has seen.
void QuestController::Show(ClanQuestBlock& view, const Ptr<QuestPack>& data) {
  constexpr auto type = QuestType::clans;
  view.SetClickReset([this](const Done& redraw) { OnClickResetClan(redraw); });
  view.SetClickBuy([this](const Done& redraw) { run(OnClickBuyQuest(redraw)); });
  view.SetClaimAward([this](int id, const Done& redraw) { run(OnClickClaimAward(id, redraw, type)); });
  view.SetClaimChest([this](const Done& redraw) { run(OnClickClaimKey(redraw, type)); });
  view.SetEndTimer([this](const Done& redraw) { OnEndTimer(redraw, type); });

  view.Init(data);
  if (!data) return;

  MarkShown(type, data);
  SaveSeenProgress(*data, type);
}

// Removes the list from the cache, because it has ended. The next call of GetData() loads a new one.
void QuestController::OnEndTimer(const Done& completeAction, QuestType type) {
  _data.erase(type);
  AppSettings::QuestSave()->Clear(type);
  CallIfSet(completeAction);
}

// Gets a new list of quests, because the player has watched a video.
Task<> QuestController::OnClickAdsRefresh(Done completeAction, QuestType type) {
  auto data = co_await LoadShownQuests(type);
  if (!data) co_return;

  auto answer = co_await QuestAdsRefreshServerData::Request(FormOf(type));
  if (!answer) co_return;  // the view still shows its button, so the player can try again

  data->SetFromAdsRefresh(*answer);
  AppSettings::QuestSave()->Clear(type);  // forgets what the player has seen of the old list
  CallIfSet(completeAction);
}

// Claims the reward of a quest, and shows the award screens. `completeAction` updates the list of quests on the
// screen. It also runs if the request has failed.
Task<> QuestController::OnClickClaimAward(int id, Done completeAction, QuestType type) {
  auto data = co_await LoadShownQuests(type);
  if (!data) co_return CallIfSet(completeAction);

  auto answer = co_await RequestReward(id);
  if (!answer) co_return CallIfSet(completeAction);

  if (type == QuestType::clans) AddToClanScore(answer->tokens_add);
  data->SetFromClaimAward(*answer, id);  // marks the quest as claimed
  CallIfSet(completeAction);

  auto awards = answer->GetAwards();
  ReportQuestClaim(*data, type, awards);
  co_await TakeAwardsOf(type, awards);
}

// Claims the chest that the player opens with the keys from his quests, and shows the award screens.
// `completeAction` updates the list of quests on the screen. It also runs if the request has failed.
Task<> QuestController::OnClickClaimKey(Done completeAction, QuestType type) {
  auto data = co_await LoadShownQuests(type);
  if (!data) co_return CallIfSet(completeAction);

  auto answer = co_await QuestClaimKeyServerData::Request(FormOf(type));
  if (!answer) co_return CallIfSet(completeAction);

  if (type == QuestType::clans) ForgetClanLeaderboards();  // the chest can contain clan tokens
  data->SetFromClaimKey(*answer, type);
  CallIfSet(completeAction);

  auto awards = answer->GetAwards();
  ReportChestClaim(type, awards);
  co_await TakeAwardsOf(type, awards);
}

// Asks whether the player wants to pay rubies to replace the clan's current quest. If he agrees, replaces it.
void QuestController::OnClickResetClan(const Done& complete) {
  auto question = PopupManager::Open<ConfirmPopup>();
  if (!question) return;

  auto replaceQuest = [this, question, complete] { run(ReplaceClanQuestAndClose(question, complete)); };
  int price = AppSettings::Global()->clans_quests_change_price;
  question->InitBuy(replaceQuest, ResourceType::ruby, price);
  question->SetMessage(JsonLocalization::Localize("Popup.Confirm.ChangeQuest"));
  question->SetTitle(JsonLocalization::Localize("Popup.Confirm.ChangeQuestTitle"));
}

// Replaces the clan's current quest, and closes the popup in which the player has agreed to pay for it.
Task<> QuestController::ReplaceClanQuestAndClose(Ref<ConfirmPopup> question, Done complete) {
  co_await ReplaceClanQuest(complete);
  if (question) question->Close();
}

// Replaces the clan's current quest by another one, for rubies.
Task<> QuestController::ReplaceClanQuest(Done complete) {
  auto data = co_await LoadShownQuests(QuestType::clans);
  if (!data) co_return;

  auto answer = co_await QuestChangeClanServerData::Request();
  if (!answer) co_return;

  data->SetFromResetClanQuest(*answer);
  MainServerData::Own()->SetResource(ResourceType::ruby, answer->ruby, CategoryType::reset, ReasonType::clan_quest);
  CallIfSet(complete);
}

// Buys the clan's next quest for rubies, so that the clan needn't wait for it.
Task<> QuestController::OnClickBuyQuest(Done complete) {
  auto data = co_await LoadShownQuests(QuestType::clans);
  if (!data) co_return;

  auto answer = co_await QuestBuyClanServerData::Request();
  if (!answer) co_return;

  data->SetFromBuyClanQuest(*answer);
  MainServerData::Own()->SetResource(ResourceType::ruby, answer->ruby, CategoryType::buy, ReasonType::clan_quest);
  CallIfSet(complete);
}
