#include "game/events/event_run_popup.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/call.h"
#include "game/core/while_alive.h"
#include "game/events/event_chest.h"
#include "game/events/event_run.h"
#include "game/events/game_event_controller.h"
#include "game/hero/artifacts/artifact_items.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/trophies.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(EventJoinPage);
DESCRIBE_COMPONENT(EventRunPopup);

void EventJoinPage::Init(const Ptr<MainPack>& main) {
  ShowArtifact(*main);
  ShowGloves(*main);

  int openLevel = GameEventController::OpenLevel();
  bool isLevelTooLow = main->profile->level < openLevel;
  show(_lockLevelSwitch, isLevelTooLow);
  if (isLevelTooLow) ShowNeededLevel(main->profile->level, openLevel);

  // If the level is too low, the page shows the lock instead of the event's state.
  const auto& event = *main->current_event;
  auto shownState = isLevelTooLow ? EventState::none : event.State();
  ShowState(shownState, event.GetExpTime());
  setClick(_JoinButton, this, [this] { CallIfSet(_clickJoinAction); });
}

void EventJoinPage::ShowNeededLevel(int level, int neededLevel) {
  _openLevelText->SetValue(neededLevel);
  _levelBar->Init(static_cast<uint64_t>(neededLevel));
  _levelBar->SetValue(static_cast<uint64_t>(level));
}

// Shows the part of the page that belongs to this state, with its timer. The state `none` has no such part.
void EventJoinPage::ShowState(EventState state, int secondsLeft) {
  show(_announceSwitch, state == EventState::announce);
  show(_startSwitch, state == EventState::inprogress);
  show(_endSwitch, state == EventState::ending);

  // The champion and the prizes are shown until the battles are over.
  bool areBattlesOver = state == EventState::ending;
  show(_battleSwitches, !areBattlesOver);
  show(_prizesSwitch, !areBattlesOver);

  if (state == EventState::announce) _announceTimer->Init(secondsLeft);
  if (state == EventState::inprogress) _progressTimer->Init(secondsLeft);
  if (state == EventState::ending) _endTimer->Init(secondsLeft);
}

void EventJoinPage::ShowArtifact(MainPack& main) {
  auto artifact = main.EventArtifact();
  if (!artifact) return;

  Text name = LocalizeKey::GetArtifactsName(artifact->id);
  _artifactName->setText(upperCase(name));
  _boxesText->SetValue(name);  // "Each box holds a piece of {0}"
  _progressItem->Init(artifact);

  Text description = JsonLocalization::Extra("Event.JoinPage.ArtifactInfo." + GameEventController::Key());
  _artifactInfo->setText(description);

  ShowCompleteArtifact(artifact->id);
  ShowArtifactUse(artifact->id, artifact->NextLevel());  // what the player gets first
}

// Shows the artifact at its highest level, so that the player sees what he can win in the end.
void EventJoinPage::ShowCompleteArtifact(int id) {
  auto info = AppSettings::Artifacts()->GetById(id);
  if (info) _artifact->InitLevel(info, highestArtifactLevel);

  auto icons = IconSetting::Icons().artifact.GetById(std::to_string(id));
  if (!icons) return;
  for (const auto& shard : _artifactShardIcons) shard->setSprite(icons->GetByLevel(highestArtifactLevel));
}

// Describes what the artifact does at this level.
void EventJoinPage::ShowArtifactUse(int id, int level) {
  auto info = AppSettings::Artifacts()->GetById(id);
  if (!info) return;

  Text effect = info->GetParamByLevel(level);
  _artifactUse->setText(LocalizeKey::GetArtifactsInfo(id, effect));
}

void EventJoinPage::ShowGloves(const MainPack& main) {
  auto gloves = AppSettings::Gloves()->GetById(main.current_event->GlovesId());
  if (!gloves) return;

  _glovesName->setText(LocalizeKey::GetGlovesName(gloves->keyword));

  // Extra() returns an empty text if there is none for this event.
  Text description = JsonLocalization::Extra("Event.JoinPage.GlovesInfo." + GameEventController::Key());
  _glovesInfo->setText(description);

  // The look of the gloves was downloaded before the main menu opened. If that has failed, there is no picture.
  auto look = GloveInfo::GetGloves(gloves->keyword);
  if (look) _glovesIcon->setSprite(look->icon);
  ShowGlovesUse(*gloves);
}

// Describes the bonuses that the gloves give when they have all stars.
void EventJoinPage::ShowGlovesUse(const GlovesInfo& gloves) {
  Text uses;
  gloves.ForEachBonuses(mostStars, [&uses](BonusesType bonus, int percent) {
    if (!uses.empty()) uses += ", ";
    uses += LocalizeKey::GetBonusDescription(bonus, percent);
  });
  _glovesUse->setText(uses);
}

void EventRunPopup::InitRun(const Ptr<EventRunPack>& run, const EventInfo& info, const Ref<PopupPage>& battlePage,
                            std::function<void()> fillBattlePage) {
  _run = run;
  _fillBattlePage = std::move(fillBattlePage);
  InitPages(MainServerData::Own(), info,
            {{MenuType::battle, battlePage}, {MenuType::chest, _chestPage}, {MenuType::join, _joinPage}});
}

void EventRunPopup::SetClickJoin(std::function<void(std::function<void()> showRun)> action) {
  _joinPage->SetClickJoin([this, action] {
    auto showRun = WhileAlive(this, &EventPopup::UpdateMenu);
    action(showRun);
  });
}

List<EventMenuType> EventRunPopup::ShowWaiting() {
  _joinPage->Init(_main);
  return {MenuType::join};
}

// Fills the pages and returns the tabs that the player can open.
List<EventMenuType> EventRunPopup::ShowPhase(EventState state) {
  _chestPage->Init(_run, _main);

  // At the end, there are no battles any more. The join page shows how long the player can still open boxes.
  bool isEnding = state == EventState::ending;
  if (isEnding) {
    _joinPage->Init(_main);
    return _menuEnding;
  }

  // Before the player can fight, he must start a run on the join page.
  bool isRunOver = _run->event_expired;  // means only the player's run, and not the event
  bool mustJoin = _run->not_joined || isRunOver;
  if (mustJoin) {
    _joinPage->Init(_main);
    return _menuJoinForProgress;
  }

  SetTimer(_run->GetExpTime());
  _fillBattlePage();
  return _menuProgress;
}

void EventRunPopup::AddIndicators() {
  auto chestIndicator = IndicatorOf(MenuType::chest);
  if (chestIndicator) chestIndicator->Add<EventNewChestSignal>();
}

void EventRunPopup::SelectMenu(MenuType type) {
  EventPopup::SelectMenu(type);
  if (type == MenuType::chest) HideChestDotForToday();
}

// Hides the red dot on the tab with the boxes until the next day.
void EventRunPopup::HideChestDotForToday() {
  constexpr auto hiddenDot = IndicatorTimeType::eventmap_new_chest;  // the hunt has the same dot as the map events
  const auto& save = AppSettings::IndicatorSave();
  bool isHiddenAlready = save->HasTimeSignal(hiddenDot);
  if (isHiddenAlready) return;

  int secondsToNextDay = _main->profile->GetExpTime();
  save->SaveTimeSignal(hiddenDot, secondsToNextDay);
}
