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
constexpr int questsOfChest = 4;           // as analytics counts them: three, and the chest itself

// What analytics calls a line's chests, and why its awards were given.
struct LineNames {
  Text smallChest, bigChest;
  ReasonType reason;
};

LineNames NamesOf(QuestType type) {
  switch (type) {
    case QuestType::common: return {"quests_small_common", "quests_big_common", ReasonType::quests_common};
    case QuestType::arena: return {"quests_small_arena", "quests_big_arena", ReasonType::quests_arena};
    case QuestType::clans: return {"quests_clans", "quests_clans", ReasonType::quests_clan};
    default: return {"quests", "quests", ReasonType::none};
  }
}

void ReportChest(ChestAction action, const Text& chestId, const Text& screen, const Awards& awards = {}) {
  ChestStatData record(action, ChestStatData::ChestType::reward_chest, chestId, "free", 0, screen);
  if (action == ChestAction::open) record.SetRewards(awards);
  EventController::ChestAction(record);
}

void ReportTickets(const Awards& awards) {
  int64_t tickets = 0;
  for (const auto& award : awards)
    if (award->AwardType == AwardType::tickets) tickets += static_cast<int64_t>(award->Value());
  if (tickets > 0)
    EventController::BattleCurrencyAction.report(ResourceType::tickets, BattleCurrencyStatData::ReasonType::quest,
                                                 tickets, "arena_quest");
}

// Of the quests that the player has seen before.
int CountFinished(const QuestPack& data, QuestType type) {
  return static_cast<int>(std::ranges::count_if(data.Line(type), [type](const auto& quest) {
    bool isFinished = quest->Is(QuestState::collect) || quest->Is(QuestState::complete);
    return isFinished && AppSettings::QuestSave()->GetById(quest->qst_id, type);
  }));
}

void ReportNewlyFinished(const QuestPack& data, QuestType type) {
  auto names = NamesOf(type);
  Text screen = nameOf(names.reason);
  bool isAnyNew = false;
  for (const auto& quest : data.Line(type)) {
    auto saved = AppSettings::QuestSave()->GetById(quest->qst_id, type);
    if (!saved || !quest->Is(QuestState::collect) || saved->Is(QuestState::collect)) continue;
    isAnyNew = true;
    ReportChest(ChestAction::ready, type == QuestType::clans ? screen : names.smallChest, screen);
  }
  if (isAnyNew)
    EventController::QuestAction.report(QuestStatData::ActionType::complete, nameOf(type), CountFinished(data, type),
                                        Awards());
}

void MarkSeen(const QuestPack& data, QuestType type) {
  ReportNewlyFinished(data, type);
  AppSettings::QuestSave()->SetData(data.Line(type), data.EndTime(type), type);
}

void OnClaimed(QuestType type, uint64_t clanTokens = 0) {
  if (type == QuestType::clans && ClanController::Instance) ClanController::Instance->OnBroughtTokens(clanTokens);
}

Ptr<QuestTypePost> FormOfLine(QuestType type) { return make<QuestTypePost>(QuestTypePost{.type_ = nameOf(type)}); }

IndicatorMainType DotOf(QuestType type) {
  if (type == QuestType::common) return IndicatorMainType::quests;
  return type == QuestType::arena ? IndicatorMainType::quests_arena : IndicatorMainType::quests_clans;
}

Task<Ptr<QuestPack>> Ask(QuestType type, bool isSilent) {
  switch (type) {
    case QuestType::common: return QuestServerData::Request(isSilent);
    case QuestType::arena: return QuestArenaServerData::Request(isSilent);
    case QuestType::clans: return QuestClanServerData::Request(isSilent);
    default: return ready(Ptr<QuestPack>());
  }
}

template <QuestType type, class Chest, class... Places>
void LightWhatWaits() {
  auto& dots = IndicatorController::Instance();
  size_t place = 0;
  (dots.SetRule<Places>(
       [place = place++](const MainPack&) { return QuestController::Instance().IsWaiting(type, place); }),
   ...);
  dots.SetRule<Chest>([](const MainPack&) { return QuestController::Instance().IsChestWaiting(type); });
}
}  // namespace

QuestController::QuestController() {
  LightWhatWaits<QuestType::common, QuestsAwardMainSignal, QuestsAwardFirstSignal, QuestsAwardSecondSignal,
                 QuestsAwardThirdSignal>();
  LightWhatWaits<QuestType::arena, QuestsArenaAwardMainSignal, QuestsArenaAwardFirstSignal,
                 QuestsArenaAwardSecondSignal, QuestsArenaAwardThirdSignal>();
  LightWhatWaits<QuestType::clans, QuestsClanAwardMainSignal, QuestsClanAwardFirstSignal>();
}

void QuestController::Initialization() {
  auto& quests = Instance();
  MainController::Instance().ChangeMainData.add(&quests, [&quests](const Ptr<MainPack>&) {
    quests.ClearData();
    quests._seen.clear();
  });
  ClanController::LeaveClanAction.add(&quests, [&quests] { std::erase(quests._seen, QuestType::clans); });
}

Ptr<QuestPack> QuestController::Seen(QuestType type) const {
  auto line = _seen.has(type) ? _shown.at(type) : nullptr;
  return line && line->InfoOf(type).GetExpTime() > 0 ? line : nullptr;
}

bool QuestController::IsWaiting(QuestType type, size_t place) const {
  auto line = Seen(type);
  return line && place < line->Line(type).size() && line->Line(type)[place]->Is(QuestState::collect);
}

bool QuestController::IsChestWaiting(QuestType type) const {
  auto line = Seen(type);
  return line && line->ChestOf(type)->Is(QuestState::collect);
}

// From now on the line itself tells what waits in it.
void QuestController::See(QuestType type, const Ptr<QuestPack>& data) {
  _shown[type] = data;
  if (!_seen.has(type)) _seen.push_back(type);
  IndicatorController::RemoveSave(DotOf(type));
}

// A line may have run out while no view counted its time down.
Task<Ptr<QuestPack>> QuestController::GetData(QuestType type, bool isSilent) {
  if (auto kept = _data[type]; kept && kept->InfoOf(type).GetExpTime() > 0) co_return kept;
  auto data = co_await Ask(type, isSilent);
  AddData(type, data);
  co_return data;
}

void QuestController::AddData(QuestType type, const Ptr<QuestPack>& data) {
  _data[type] = data;
  if (data) _shown[type] = data;
}

Task<Ptr<QuestPack>> QuestController::GetShown(QuestType type) {
  if (auto shown = _shown[type]) co_return shown;
  co_return co_await GetData(type);
}

Task<> QuestController::OpenQuestPopup(Ptr<QuestPack> data) {
  constexpr auto type = QuestType::common;
  auto popup = data ? PopupManager::Open<QuestPopup>(true) : nullptr;
  if (!popup) co_return;
  Show(*popup, data, type);
  auto thenClose = [popup](const Done& redraw) {
    return [popup, redraw] {
      CallIfSet(redraw);
      if (popup) popup->Close();
    };
  };
  popup->SetClaimKey([this, thenClose](const Done& redraw) { run(OnClickClaimKey(thenClose(redraw), type)); });
  popup->SetEndTimer([this, thenClose](const Done& redraw) { OnEndTimer(thenClose(redraw), type); });
  co_await popup->CloseTask();
}

void QuestController::Show(QuestPopup& view, const Ptr<QuestPack>& data, QuestType type) {
  if (!data) return;
  See(type, data);
  view.SetAdsRefresh([this, type](const Done& redraw) { run(OnClickAdsRefresh(redraw, type)); });
  view.SetClaimAward([this, type](int id, const Done& redraw) { run(OnClickClaimAward(id, redraw, type)); });
  view.SetClaimKey([this, type](const Done& redraw) { run(OnClickClaimKey(redraw, type)); });
  view.SetEndTimer([this, type](const Done& redraw) { OnEndTimer(redraw, type); });
  auto refill = [this, type](QuestPopup& view, const Ptr<QuestPack>& line) {
    See(type, line);
    view.Init(line, type);
  };
  KeepFresh(Ref(&view), [this, type](bool isSilent) { return GetData(type, isSilent); }, refill);
  view.Init(data, type);
  MarkSeen(*data, type);
}

void QuestController::Show(ClanQuestBlock& view, const Ptr<QuestPack>& data) {
  constexpr auto type = QuestType::clans;
  view.SetClickReset([this](const Done& redraw) { OnClickResetClan(redraw); });
  view.SetClickBuy([this](const Done& redraw) { run(OnClickBuyQuest(redraw)); });
  view.SetClaimAward([this](int id, const Done& redraw) { run(OnClickClaimAward(id, redraw, type)); });
  view.SetClaimChest([this](const Done& redraw) { run(OnClickClaimKey(redraw, type)); });
  view.SetEndTimer([this](const Done& redraw) { OnEndTimer(redraw, type); });
  view.Init(data);
  if (!data) return;
  See(type, data);
  MarkSeen(*data, type);
}

void QuestController::OnEndTimer(const Done& completeAction, QuestType type) {
  _data.erase(type);
  AppSettings::QuestSave()->Clear(type);
  CallIfSet(completeAction);
}

Task<> QuestController::OnClickAdsRefresh(Done completeAction, QuestType type) {
  auto data = co_await GetShown(type);
  auto answer = data ? co_await QuestAdsRefreshServerData::Request(FormOfLine(type)) : nullptr;
  if (!answer) co_return;
  data->SetFromAdsRefresh(*answer);
  AppSettings::QuestSave()->Clear(type);
  CallIfSet(completeAction);
}

Task<> QuestController::OnClickClaimAward(int id, Done completeAction, QuestType type) {
  auto data = co_await GetShown(type);
  auto form = make<QuestClaimRewardPost>(QuestClaimRewardPost{.qst_id = id});
  auto answer = data ? co_await QuestClaimRewardSendServerData::Request(form) : nullptr;
  if (!answer) co_return CallIfSet(completeAction);
  OnClaimed(type, answer->tokens_add);
  data->SetFromClaimAward(*answer, id);
  CallIfSet(completeAction);
  auto awards = answer->GetAwards();
  auto names = NamesOf(type);
  Text line = nameOf(type);
  ReportChest(ChestAction::open, names.smallChest, nameOf(names.reason), awards);
  if (data->GetKeyQuest()->Is(QuestState::collect))
    ReportChest(ChestAction::ready, "quests_big_" + line, "quests_" + line);
  EventController::QuestAction.report(QuestStatData::ActionType::claim, line, CountFinished(*data, type), awards);
  co_await TakeAwards(awards, CategoryType::reward, names.reason, ItemController::AddAwardsTask(awards));
}

Task<> QuestController::OnClickClaimKey(Done completeAction, QuestType type) {
  auto data = co_await GetShown(type);
  auto answer = data ? co_await QuestClaimKeyServerData::Request(FormOfLine(type)) : nullptr;
  if (!answer) co_return CallIfSet(completeAction);
  OnClaimed(type);
  data->SetFromClaimKey(*answer, type);
  CallIfSet(completeAction);
  auto awards = answer->GetAwards();
  auto names = NamesOf(type);
  EventController::QuestAction.report(QuestStatData::ActionType::claim, nameOf(type), questsOfChest, awards);
  ReportTickets(awards);
  ReportChest(ChestAction::open, names.bigChest, nameOf(names.reason), awards);
  co_await TakeAwards(awards, CategoryType::reward, names.reason, ItemController::AddAwardsTask(awards));
}

void QuestController::OnClickResetClan(const Done& complete) {
  auto question = PopupManager::Open<ConfirmPopup>();
  if (!question) return;
  auto agreed = [question, complete](this auto) -> Task<> {
    co_await Instance().ResetClan(complete);
    if (question) question->Close();
  };
  question->InitBuy([agreed] { run(agreed()); }, ResourceType::ruby, AppSettings::Global()->clans_quests_change_price);
  question->SetMessage(JsonLocalization::Localize("Popup.Confirm.ChangeQuest"));
  question->SetTitle(JsonLocalization::Localize("Popup.Confirm.ChangeQuestTitle"));
}

Task<> QuestController::ResetClan(Done complete) {
  auto data = co_await GetShown(QuestType::clans);
  auto answer = data ? co_await QuestChangeClanServerData::Request() : nullptr;
  if (!answer) co_return;
  data->SetFromResetClanQuest(*answer);
  MainServerData::Own()->SetResource(ResourceType::ruby, answer->ruby, CategoryType::reset, ReasonType::clan_quest);
  CallIfSet(complete);
}

Task<> QuestController::OnClickBuyQuest(Done complete) {
  auto data = co_await GetShown(QuestType::clans);
  auto answer = data ? co_await QuestBuyClanServerData::Request() : nullptr;
  if (!answer) co_return;
  data->SetFromBuyClanQuest(*answer);
  MainServerData::Own()->SetResource(ResourceType::ruby, answer->ruby, CategoryType::buy, ReasonType::clan_quest);
  CallIfSet(complete);
}
