#include "game/battle/workshop_chest.h"

#include "game/awards/award_controler.h"
#include "game/awards/chest_opening.h"
#include "game/awards/part_chest_item.h"
#include "game/battle/battle_merges.h"
#include "game/battle/battle_requests.h"
#include "game/battle/match/battle_camera.h"
#include "game/config/app_settings.h"
#include "game/core/analytics/event_controller.h"
#include "game/map/places/parts_chest_popup.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_manager.h"

namespace {
// Opens the chest, and gives the player its prizes. `completeAction` shows the prizes. If the request has failed, it
// is called with null.
Task<> OnClickOpenChest(ChestOpenType type, PartsChestPopup::ShowResult completeAction) {
  auto answer = co_await ChestPartSendServerData::Request(make<ChestPartPost>(type));
  if (!answer) {
    completeAction(nullptr);
    co_return;
  }

  SetFromOpenChestPart(*MainServerData::Own(), *answer, type);
  auto opening = ChestOpening::Of(type, AppSettings::Global()->workshop_box_ruby_price);
  opening.Report(/*chest=*/"workshop", /*screen=*/"workshop", answer->prize_ret);
  EventController::VirtualCurrencyPayment.report("chest_workshop", "", 1, opening.currency, opening.price);

  completeAction(&answer->prize_ret);
  co_await TakeAwards(answer->prize_ret, opening.category, ReasonType::workshop_chest, PartChestItem::WaitForLid());
}
}  // namespace

Task<> ChestWorkshop(int adsOpenedToday) {
  BattleCamera::InitMenu();  // the chest covers the fighters, so the camera needn't follow them any more
  auto popup = PopupManager::Open<PartsChestPopup>(/*isOnce=*/true);
  if (!popup) co_return;

  popup->Init(adsOpenedToday, [](ChestOpenType type, PartsChestPopup::ShowResult showResult) {
    run(OnClickOpenChest(type, std::move(showResult)));
  });
  co_await popup->CloseTask();
}
