#include "game/pvp/tops/top_controller.h"

#include "engine/app/paint_ahead.h"
#include "engine/draw/screen.h"
#include "game/config/app_settings.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"
#include "game/pvp/tops/top_popup.h"
#include "game/pvp/tops/top_requests.h"
#include "game/pvp/tops/top_reward_popup.h"
#include "game/ui/loading/request_locker.h"
#include "game/ui/popups/popup_manager.h"

namespace {
// Returns the object that shows the loading indicator, or null if there is none.
Ref<SceneObject> LoadingIndicator() {
  auto locker = RequestLocker::Instance();
  return locker ? &locker->object() : nullptr;
}
}  // namespace

TopController::TopController() : _topPackages(makeObject<TopCache>(&TopSendServerData::Fetch)) {}

// Opens the popup with the leaderboards, and requests the first one.
void TopController::Init(const Ptr<MainPack>& main, const std::function<void(Text)>& playerInfoAction) {
  Instance = this;
  _main = main;

  // `IsUpdate` becomes true when the player changes the leaderboards for the first time, for example by a battle or by
  // a new skin. It stays true until the game is closed, so the popup then requests them again whenever it opens.
  if (IsUpdate) _topPackages->Clear();

  auto popup = PopupManager::Open<TopPopup>();
  if (!popup) return;

  popup->Init(main);
  auto& page = popup->Page();
  page.SetClickTop([this](TopType type, TopReceiver receiver) { run(OnClickTopPage(type, receiver)); });
  page.SetClickProfile(playerInfoAction);
  page.SetClickAward([](TopType) { OnClickTopReward(); });
  popup->OnOpen();

  // The player now sees the leaderboards, so switch off the red dot that leads to them.
  IndicatorController::RemoveSave(IndicatorMainType::tops);
}

Task<> TopController::OnClickTopPage(TopType type, TopReceiver completeAction) {
  auto pack = co_await GetTopByType(type);
  if (!pack) co_return;

  ReportTopOpened("global_", type, *pack, _main->profile->id);
  completeAction(pack);
}

void TopController::OnClickTopReward() { TopRewardPopup::Open(AppSettings::Global()->tops_awards); }

// Draws the popup once without showing it, so that its first opening is fast.
Task<> TopController::PaintAhead(Ptr<MainPack> main) {
  bool canOpenTops = main->profile->level >= AppSettings::Global()->tops_open_level;
  if (!canOpenTops || _isPainted) co_return;
  _isPainted = true;

  // The close button and the loading indicator are drawn, too, because they are visible in the first frame of the
  // popup.
  co_await all(paintAhead(Template("Prefabs/Tops/TopPopup"), Screen::current().canvas()),
               paintAhead(List<Sprite>{Sprite("ui/close")}), paintAhead(LoadingIndicator()));
}

void TopController::Clear(TopType type) {
  if (Instance) Instance->_topPackages->Clear(type);
}
