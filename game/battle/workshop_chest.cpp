#include "game/battle/workshop_chest.h"

#include "game/awards/award_controler.h"
#include "game/battle/battle_requests.h"
#include "game/config/app_settings.h"
#include "game/core/analytics/event_controller.h"
#include "game/map/places/parts_chest_popup.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_manager.h"

namespace {
struct Opening {
  ChestStatData::ChestType kind = ChestStatData::ChestType::buy_chest;
  ResourceType currency = ResourceType::none;
  uint64_t price = 0;
  CategoryType category = CategoryType::collect;
};

Opening OpeningOf(ChestOpenType type) {
  using enum ChestStatData::ChestType;
  switch (type) {
    case ChestOpenType::free: return {free_chest, ResourceType::free};
    case ChestOpenType::ruby:
      return {buy_chest, ResourceType::ruby, static_cast<uint64_t>(AppSettings::Global()->workshop_box_ruby_price), CategoryType::buy};
    case ChestOpenType::ads: return {ads_chest, ResourceType::ads, 0, CategoryType::ad_watch};
    default: return {};
  }
}

void Report(const Opening& opening, const List<Ptr<AwardItem>>& prizes) {
  ChestStatData chest(ChestStatData::ActionType::open, opening.kind, "workshop", nameOf(opening.currency),
                      static_cast<int64_t>(opening.price), "workshop");
  chest.SetRewards(prizes);
  EventController::ChestAction(chest);
  EventController::VirtualCurrencyPayment.report("chest_workshop", "", 1, opening.currency, opening.price);
}

Task<> OnClickOpenChest(ChestOpenType type, PartsChestPopup::Opened completeAction) {
  auto answer = co_await ChestPartSendServerData::Request(make<ChestPartPost>(type));
  if (!answer) co_return completeAction(nullptr);
  auto opening = OpeningOf(type);
  Report(opening, answer->prize_ret);
  co_await TakeAwards(answer->prize_ret, opening.category, ReasonType::workshop_chest);
  MainServerData::GetReceive()->SetFromOpenChestPart(*answer, type);
  completeAction(&answer->prize_ret);
}
}  // namespace

Task<> ChestWorkshop(int adsOpenedToday) {
  auto popup = PopupManager::Open<PartsChestPopup>(true);
  if (!popup) co_return;
  popup->Init(adsOpenedToday, [](ChestOpenType type, PartsChestPopup::Opened opened) { run(OnClickOpenChest(type, std::move(opened))); });
  co_await popup->CloseTask();
}
