#include "game/hero/gloves/glove_controller.h"

#include "game/awards/award_controler.h"
#include "game/board/fighters/character.h"
#include "game/config/app_settings.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/call.h"
#include "game/core/content/info_cache.h"
#include "game/core/without_result.h"
#include "game/events/game_event_controller.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/gloves/glove_popup.h"
#include "game/hero/gloves/gloves_info_popup.h"
#include "game/hero/gloves/gloves_requests.h"
#include "game/hero/hero_merges.h"
#include "game/hero/inventory/inventory_controller.h"
#include "game/hero/load_infos.h"
#include "game/hero/perks_overview_popup.h"
#include "game/player/main_server_data.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/slots/slot_hooks.h"

namespace {
// Returns the award for bought gloves. Its `level` is the old number of stars, until TakeAwards() adds a star and
// stores the new number there.
Ptr<AwardItem> GlovesAward(int id, int starsBefore, uint64_t price) {
  auto award = make<AwardItem>(AwardType::gloves, static_cast<uint64_t>(id));
  award->level = starsBefore;
  award->RubyPrice = static_cast<int64_t>(price);
  return award;
}
}  // namespace

void GloveController::Initialization() {
  slotHooks.ShowInfoGloves = OpenGlovesInfo;
  slotHooks.GlovesIcon = [](const Text& keyword) {
    auto info = GloveInfo::GetGloves(keyword);
    return info ? info->icon : Sprite();
  };
}

void GloveController::Init(const Keep<Character>& character) { run(Open(character)); }

// Opens the popup with all gloves, and fills it when their pictures have been loaded.
Task<> GloveController::Open(Keep<Character> character) {
  _main = MainServerData::Own();
  auto popup = PopupManager::Open<GlovePopup>();
  _popup = popup;
  if (!popup) co_return;

  co_await LoadInfos();
  if (!popup) co_return;      // the player has closed the popup during the download

  popup->Init(_main, *AppSettings::Gloves(), character);
  SetActions();
  AppSettings::Global()->OpenedGloves(true);  // removes the red dot that has led the player here
}

// Loads the pictures of all gloves that the player owns or may be able to get.
Task<> GloveController::LoadInfos() {
  auto handler = make<AddressableHandler>();
  List<Task<>> loads;
  for (const auto& gloves : AppSettings::Gloves()->items) {
    if (!gloves || gloves->keyword.empty()) continue;

    bool isLoaded = GloveInfo::GetGloves(gloves->keyword) != nullptr;
    if (isLoaded) continue;

    bool isSwitchedOn = gloves->IsOn();
    bool isOwned = _main->HasGlove(gloves->id);
    if (isSwitchedOn || isOwned) loads.push_back(WithoutResult(GloveInfo::GetGlovesTask(gloves->keyword, {}, handler)));
  }
  return LoadBehindOverlay(std::move(loads), handler);
}

void GloveController::SetActions() {
  _popup->SetClickOverviewPerks([this] { OnOverviewPerks(); });
  _popup->SetClickWearGloves([this](int id) { run(OnClickWearGloves(id)); });
  _popup->SetClickBuy([this](int id, const std::function<void()>& complete) { run(OnClickBuy(id, complete)); });
  _popup->SetClickShop([](int) { MainController::Instance().OpenShopChest(); });
  _popup->SetClickJewelryCollection(
      [this] { MainController::Instance().InventoryController().OpenJewelryCollection(_main); });
  _popup->SetClickGameEvent([this](int id) { OnClickGameEvent(id); });
}

Task<> GloveController::OnClickWearGloves(int id) {
  auto form = make<WearGlovesPost>();
  form->id = std::to_string(id);
  auto answer = co_await WearGlovesSendServerData::Request(form);
  bool isAccepted = answer && answer->done;
  if (!isAccepted) co_return;

  SetFromWearGloves(*_main, id);
  if (_popup) _popup->AfterWear();
}

// Buys the gloves or their next star, and shows them on an award screen. `completeAction` runs when the player has
// closed this screen.
Task<> GloveController::OnClickBuy(int id, std::function<void()> completeAction) {
  auto form = make<BuyGlovesPost>();
  form->id = std::to_string(id);
  auto answer = co_await BuyGlovesSendServerData::Request(form);
  bool isAccepted = answer && answer->done;
  if (!isAccepted) co_return;

  auto gloves = AppSettings::Gloves()->GetById(id);
  if (!gloves) co_return CallIfSet(completeAction);

  int starsBefore = _main->GetGloves(id)->lvl;
  uint64_t price = gloves->GetPrice(starsBefore);
  EventController::VirtualCurrencyPayment.report("Gloves", gloves->keyword, 1, ResourceType::ruby, price);
  SetFromBuyGloves(*_main, id, *answer);

  bool canBeAward = id >= 0;  // true for all gloves that exist; an award can't contain a negative id
  if (!canBeAward) co_return;

  co_await TakeAwards({GlovesAward(id, starsBefore, price)}, CategoryType::buy, ReasonType::ruby);
  if (completeAction) completeAction();
}

void GloveController::ShowInfo(const Ptr<MainPack>& main) {
  auto wornGloves = AppSettings::Gloves()->GetById(main->profile->GlovesId());
  if (!wornGloves) return;

  auto popup = PopupManager::Open<GlovesInfoPopup>();
  if (popup) popup->Init(main, main->WearingGloves()->lvl, wornGloves);
}

void GloveController::OpenGlovesInfo(const Ptr<GlovesInfo>& gloves) {
  const auto& main = MainServerData::Own();
  auto popup = PopupManager::Open<GlovesInfoPopup>(/*isOnce=*/true);
  if (popup) popup->Init(main, main->GetGloves(gloves->id)->NextLevel(), gloves);
}

void GloveController::OnOverviewPerks() {
  auto popup = PopupManager::Open<OverviewPerksPopup>();
  if (popup) popup->Init(_main, *AppSettings::Gloves());
}

void GloveController::OnClickGameEvent(int) {
  if (_popup) _popup->Close();
  GameEventController::Open([] {});
}
