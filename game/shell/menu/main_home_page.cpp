#include "game/shell/menu/main_home_page.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/call.h"
#include "game/events/banner_loaders.h"
#include "game/events/game_event_controller.h"
#include "game/hero/inventory/upgrade_inventory_row.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/progress/guide/guide_controller.h"
#include "game/progress/pass/pass_main_block.h"
#include "game/progress/quests/quest_controller.h"
#include "game/pvp/duels/banner_duels_loader.h"
#include "game/shell/menu/home_page_anim.h"
#include "game/shell/menu/menu_level_progress.h"
#include "game/shop/offers/offer_controller.h"
#include "game/shop/offers/offer_slot.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(MainHomePage);

namespace {
void ReportOpened(OpenMenuStatData::MenuType menu) {
  EventController::OpenMenuAction.report(menu, OpenMenuStatData::ReasonType::tap);
}
}  // namespace

void MainHomePage::Init(const Keep<Character>& character, const Template& prefabLocation, const Actions& actions) {
  _character = character;
  _actions = actions;
  _main = MainServerData::Own();
  if (prefabLocation && !_location) _location = prefabLocation.instantiate(_locationContainer);

  _questIndicator->InitType(IndicatorMainType::quests);
  _topIndicator->InitType(IndicatorMainType::tops);
  _hitpointUpgradeRow->SetClickUpgrade(_actions.HitpointUpgrade);
  _damageUpgradeRow->SetClickUpgrade(_actions.DamageUpgrade);
  ShowState();
  InitMenuButtons();
}

// Sets what the buttons for the settings and the quests do.
void MainHomePage::InitMenuButtons() {
  SquareButtonstExtensions::SetClickDown(_settingButton, [this] {
    ReportOpened(OpenMenuStatData::MenuType::settings);
    CallIfSet(_actions.Setting);
  });
  SquareButtonstExtensions::SetClickDown(_questButton, [this] {
    ReportOpened(OpenMenuStatData::MenuType::quest);
    CallIfSet(_actions.Quest);
  });
}

// Shows the player's current state on all parts of the page.
void MainHomePage::ShowState() {
  InitDamageUpgrage();
  InitHitpointUpgrage();
  ShowLevel();
  InitCampaign();
  InitOffers();
  InitTops();
  InitBattleButton();
  InitBanners();
  InitPassBlock();
}

void MainHomePage::InitHitpointUpgrage() { _hitpointUpgradeRow->InitHitpointUpgrage(_main); }

void MainHomePage::InitDamageUpgrage() { _damageUpgradeRow->InitDamageUpgrage(_main); }

// Shows the current and the next location of the campaign, and the stages of the current one.
void MainHomePage::InitCampaign() {
  const auto& campaign = _main->campaign_data;
  if (!campaign) return;

  const auto& icons = IconSetting::Icons().locations;
  showSprite(_locationImage, icons.Get(campaign->location));
  showSprite(_locationNextImage, icons.Get(campaign->next_location));
  setText(_locationText, upperCase(LocalizeKey::GetLocation(campaign->location)));

  // Each victory in the campaign raises the player's level by one. So his level is the number of the next stage.
  int nextStage = _main->profile->level;
  int stagesWonHere = campaign->WonStages(nextStage);
  bool isLastStageHere = stagesWonHere == campaign->StepCount() - 1;

  ShowNextLocation(campaign->next_location, isLastStageHere);
  _levelProgress->Init(campaign->StepCount());
  _levelProgress->SetProgress(stagesWonHere);
}

// Names the location that follows in the campaign. `location` is empty if there is none.
void MainHomePage::ShowNextLocation(const Text& location, bool isLastStageHere) {
  show(_locationNextText, !location.empty());
  if (location.empty()) return;

  Text key = isLastStageHere ? "Popup.Main.Home.last_stage_label" : "Popup.Main.Home.next_place_label";
  setText(_locationNextText, JsonLocalization::Localize(key, {LocalizeKey::GetLocation(location)}));
}

void MainHomePage::InitOffers() {
  _offerSlotContainer->RemoveAll();
  for (const auto& offer : OfferController::GetForPage()) {
    auto slot = _offerSlotContainer->Create<OfferSlot>();
    if (slot) slot->Init(offer, _actions.Offer);
  }
}

// Shows the button for the leaderboards, with the player's place. It is locked below a certain level.
void MainHomePage::InitTops() {
  int requiredLevel = AppSettings::Global()->tops_open_level;
  bool isLocked = _main->profile->level < requiredLevel;
  _topButton->SetGraphicLock(isLocked);
  show(_topLevelText, isLocked);
  setText(_topLevelText, LocalizeKey::GetLevel(requiredLevel));

  auto explainLock = [requiredLevel] { Hint::Show(LocalizeKey::GetLockLevel(requiredLevel)); };
  auto openTops = [this] {
    ReportOpened(OpenMenuStatData::MenuType::tops);
    CallIfSet(_actions.Tops);
  };
  if (isLocked) SquareButtonstExtensions::SetClickDown(_topButton, explainLock);
  else SquareButtonstExtensions::SetClickDown(_topButton, openTops);

  bool hasPlace = _main->my_top_place >= 1;
  show(_topPlaceSwitch, hasPlace && !isLocked);
  setText(_topPlaceText, std::to_string(_main->my_top_place));
}

// Shows the button for the next battle, with its price in energy if it has one.
void MainHomePage::InitBattleButton() {
  const auto& global = *AppSettings::Global();
  uint64_t price = global.IsUsedEnergy() ? global.energy_price_arr().campaign : 0;
  auto startBattle = [this] { CallIfSet(_actions.Battle); };

  show(_playResourcePad, price > 0);
  if (price > 0) {
    _playResourcePad->Init(ResourceType::energy, price);
    ResourceButton::Create(_battleButton, _playResourcePad, startBattle);
  } else {
    setClick(_battleButton, this, startBattle);
  }
}

void MainHomePage::InitBanners() {
  auto initBanner = [this](auto& banner, const Actions::Action& action) {
    banner->SetClick(action);
    banner->Init(_main);
  };
  initBanner(_bannerEventLoader, _actions.Event);
  initBanner(_bannerCalendarLoader, _actions.Calendar);
  initBanner(_bannerDuelLoader, _actions.Duels);
}

void MainHomePage::InitPassBlock() {
  _passBlock->OnClick(_actions.BattlePass);
  _passBlock->Init(_main);
}

// Shows the player's hero on this page. Other pages show the same Character object and remove it from here, so
// this must run whenever the home page becomes visible again.
void MainHomePage::SetCharacter() {
  if (!_character || !_main) return;

  // Runs when the hero has been created: at once, or after the download of his parts.
  auto placeHero = [this] {
    _character->SetPartAnimation(GameSetting::PlayerParts().partMenu);
    _character->SetParent(_characterContainer);
  };
  _spawner->Init(_character, *_main, placeHero);
}

void MainHomePage::ShowLevel() {
  int level = _main->profile->level;
  setText(_levelText, std::to_string(level));
  setText(_levelChapterText, LocalizeKey::GetLevel(level));
}

void MainHomePage::ChangedLanguage() {
  if (_main) ShowState();
}

void MainHomePage::OnOpen() {
  SetCharacter();
  show(_location, true);
  _homePage_Anim->Init();
}

void MainHomePage::OnClose() {
  show(_location, false);
  QuestController::Instance().ClearData();
}

void MainHomePage::OnFront() {
  InitPassBlock();
  SetCharacter();
  InitDamageUpgrage();
  InitHitpointUpgrage();
  GameEventController::IsFrontBanner = true;
}

// Starts the guide for this page. The guide points at the buttons, so it waits until the opening animation has
// moved them to their places.
void MainHomePage::OnGuideTrigger() {
  auto startGuide = [] { GuideController::Instance().OnTrigger(GuideTrigger::home_page, {}); };
  if (_homePage_Anim->HasOpeningEnded()) return startGuide();

  _homePage_Anim->CompleteShowAction = [this, startGuide] {
    _homePage_Anim->CompleteShowAction = nullptr;
    startGuide();
  };
}
