// Shows heroes with all their items: the player's own hero on the hero page of the menu, and those of other
// players in a popup.
#include "game/board/fighters/character.h"
#include "game/clans/clan_controller.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/core/content/info_cache.h"
#include "game/core/hero_slots.h"
#include "game/core/without_result.h"
#include "game/hero/artifacts/artifact_controller.h"
#include "game/hero/banners/banner_info.h"
#include "game/hero/banners/battle_banner_controller.h"
#include "game/hero/gloves/glove_controller.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/hero_merges.h"
#include "game/hero/hero_requests.h"
#include "game/hero/inventory/inventory_controller.h"
#include "game/hero/items/item_controller.h"
#include "game/hero/jewelry/jewelry_info.h"
#include "game/hero/sheet/hero_popup.h"
#include "game/hero/sheet/main_hero_page.h"
#include "game/hero/talents/talent_controller.h"
#include "game/player/clan.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/progress/achievements/achievements_controller.h"
#include "game/pvp/duels/duels_emblem_info_popup.h"
#include "game/settings/setting_controller.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/popup_manager.h"

namespace {
template <class Kinds, class Action>
void Foreach(const Kinds& kinds, const Action& action) {
  if (!action) return;
  for (auto kind : kinds) action(kind);
}
}  // namespace

void MainController::ForeachEquipments(const std::function<void(EquipmentType)>& action) {
  Foreach(HeroSlots::equipment, action);
}
void MainController::ForeachGadgets(const std::function<void(FigureType)>& action) {
  Foreach(HeroSlots::gadgets, action);
}
void MainController::ForeachJewelries(const std::function<void(JewelrySlotType)>& action) {
  Foreach(HeroSlots::jewelry, action);
}

// Opens the hero page with the data that is loaded already, and updates it when the server has answered.
Task<> MainController::HeroSelectPage(Done actionComplete) {
  auto menu = _mainPopup;
  menu->OpenHeroPage();
  co_await nextFrame();  // draws the page first, because the request locks the screen

  auto answer = co_await HeroServerData::Request();
  if (answer && menu) {
    SetFromHero(*_mainData, *answer);
    menu->InitHeroPage();
    auto page = menu->GetPage<MainHeroPage>();
    if (page) SetOwnHeroActions(*page);
    IndicatorController::RemoveSave(IndicatorMainType::hero);  // removes the red dot
  }
  if (actionComplete) actionComplete();
}

void MainController::SetOwnHeroActions(MainHeroPage& page) {
  SetHeroActions(page, _mainData);
  page.SetClickBannerVisibility(
      [this](const std::function<void(bool)>& result) { run(OnClickVisibilityBanner(result)); });
  page.SetClickEquipmentVisibility(
      [this](EquipmentType type, const Done& complete) { run(OnClickVisibilityEquipment(type, complete)); });
  page.SetClickGloves([this](const Done&) { _gloveController->Init(_character); });
  page.SetClickBattleBanner([this](const Done&) { _battleBannerController->Open(_mainData); });
  page.SetClickSkin(
      [this](const Text& skin, const Done& complete) { _settingController->OnSelectSkin(skin, complete); });
}

// Sets the actions that are the same for the player's own hero and for the heroes of other players.
void MainController::SetHeroActions(HeroSheetActions& sheet, const Ptr<MainPack>& player) {
  sheet.SetClickAchievement([this, player](AchievementsPage& page, const Done& complete) {
    _achievementsController->Open(player, page, complete);
  });
  sheet.SetClickTalent(
      [this, player](TalentPage& page, const Done& complete) { _talentController->Open(player, page, complete); });
  sheet.SetClickArtifact([this, player](const Done&) { _artifactController->Open(player); });
  sheet.SetClickJewelryCollection([this, player](const Done&) { _inventoryController->OpenJewelryCollection(player); });
  sheet.SetClickEquipment(
      [this, player](EquipmentType type, const Done&) { _inventoryController->Init(type, player); });
  sheet.SetClickGadget([this, player](FigureType type, const Done&) { _inventoryController->Init(type, player); });
  sheet.SetClickJewelry(
      [this, player](JewelrySlotType slot, const Done&) { _inventoryController->Init(slot, player); });
}

// Loads the state of another player and the pictures of his items, and then opens HeroPopup.
Task<> MainController::OnClickHero(Text id) {
  std::function<bool()> isSameMenu = RememberMenu();
  Loading loading;

  auto form = make<HeroPost>();
  form->id = id;
  auto player = co_await HeroSendServerData::Request(form);
  if (!isSameMenu() || !player) co_return;

  PopupManager::Close<HeroPopup>();  // the player may have pressed a button in the popup of another hero
  player->SetId(id);
  co_await Succeeds(LoadInfosOf(player));  // if some pictures are missing, the popup opens without them
  if (!isSameMenu()) co_return;

  auto popup = PopupManager::Open<HeroPopup>(/*isOnce=*/true);  // uses one that has opened meanwhile
  if (!popup) co_return;
  popup->Init(player);
  SetOtherHeroActions(popup->Actions(), player);
}

// Sets the actions for the hero of another player. Gloves and banner can only be looked at. Clan officers can
// also invite, promote and demote the player.
void MainController::SetOtherHeroActions(HeroSheetActions& sheet, const Ptr<MainPack>& player) {
  using Answered = HeroSheetActions::Answered;
  SetHeroActions(sheet, player);
  sheet.SetClickGloves([player](const Done&) { ::GloveController::ShowInfo(player); });
  sheet.SetClickBattleBanner(
      [player](const Done&) { BattleBannerController::OnClickInfo(player, player->profile->banner_id); });
  sheet.SetClickDownRank(
      [this, player](const Answered& complete) { _clanController->OnClickDownRank(player, complete); });
  sheet.SetClickUpRank([this, player](const Answered& complete) { _clanController->OnClickUpRank(player, complete); });
  sheet.SetClickInvite(
      [this, player](const Answered& complete) { run(_clanController->OnClickInvite(player, complete)); });
}

// Loads the pictures of all items that this player's hero wears.
Task<> MainController::LoadInfosOf(Ptr<MainPack> player) {
  auto progress = make<AddressableHandler>();
  ScreenLoading::SetHandler(progress);
  const auto& cancellation = untilDestroyed();  // stops the loading if this controller is destroyed
  List<Task<>> loads;

  auto gloves = GlovesSettingData::Instance()->GetById(player->profile->GlovesId());
  if (gloves) loads.push_back(WithoutResult(GloveInfo::GetGlovesTask(gloves->keyword, cancellation, progress)));

  loads.push_back(ItemController::InitEquipmentsTask(player->GetWearingEquipment(), ItemController::withoutModels,
                                                     cancellation, progress));
  loads.push_back(ItemController::InitGadgetsTask(player->GetWearingGadgets(), ItemController::withoutModels,
                                                  cancellation, progress));
  loads.push_back(WithoutResult(ItemController::GetPlayerTask(player->profile->Skin(), cancellation, progress)));
  loads.push_back(JewelryInfo::InitTask(player->jewelry, cancellation, progress));

  auto banner = player->EqipedBanner();
  bool hasBanner = banner && banner->lvl > 0;
  if (hasBanner) loads.push_back(WithoutResult(BannerInfo::GetInfoTask(banner->id, cancellation, progress)));

  co_await all(std::move(loads));
}

// Shows or hides the banner of the player's hero. `resultAction` gets whether it is visible now.
Task<> MainController::OnClickVisibilityBanner(std::function<void(bool)> resultAction) {
  auto form = make<VisibleBannerPost>();
  bool isVisible = _mainData->profile->IsVisibilityBanner();
  form->vis = isVisible ? 0 : 1;
  auto answer = co_await VisibleBannerSendServerData::Request(form);
  if (!answer) co_return;

  SetFromVisibility(*_mainData, *answer);
  if (resultAction) resultAction(_mainData->profile->IsVisibilityBanner());
}

// Shows or hides one piece of equipment on the player's hero.
Task<> MainController::OnClickVisibilityEquipment(EquipmentType type, Done complete) {
  auto form = make<VisibleEquipmentPost>();
  form->slot_type = nameOf(type);
  bool isVisible = _mainData->profile->IsVisibilityEquipment(type);
  form->vis = isVisible ? 0 : 1;
  auto answer = co_await VisibleEquipmentSendServerData::Request(form);
  if (!answer) co_return;

  SetFromVisibility(*_mainData, *answer);
  if (complete) complete();
}

void MainController::OnClickDuelEmblem(const Ptr<DuelSeason>& season) {
  auto popup = PopupManager::Open<DuelsEmblemInfoPopup>(/*isOnce=*/true);
  if (popup) popup->Init(season);
}
