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
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(EventJoinPage);
DESCRIBE_COMPONENT(EventRunPopup);

void EventJoinPage::Init(const Ptr<MainPack>& main) {
  ShowArtifact(*main);
  ShowGloves(*main);
  bool isTooLow = main->profile->level < GameEventController::OpenLevel();
  show(_lockLevelSwitch, isTooLow);
  if (isTooLow) _openLevelText->SetValue(GameEventController::OpenLevel());
  auto showPhase = [&](EventState state, const Ref<SceneObject>& group, const Ref<TimerItem>& timer) {
    show(group, !isTooLow && main->current_event->State() == state);
    if (isShown(group)) timer->Init(main->current_event->GetExpTime());
  };
  showPhase(EventState::announce, _announceSwitch, _announceTimer);
  showPhase(EventState::inprogress, _startSwitch, _progressTimer);
  showPhase(EventState::ending, _endSwitch, _endTimer);
  setClick(_JoinButton, this, [this] { CallIfSet(_clickJoinAction); });
}

// As it will look in the end.
void EventJoinPage::ShowArtifact(MainPack& main) {
  auto artifact = main.EventArtifact();
  if (!artifact) return;
  _artifactName->setText(upperCase(LocalizeKey::GetArtifactsName(artifact->id)));
  _artifactInfo->setText(JsonLocalization::Extra("Event.JoinPage.ArtifactInfo." + GameEventController::Key()));
  if (auto info = AppSettings::Artifacts()->GetById(artifact->id)) _artifact->InitLevel(info, highestArtifactLevel);
  if (auto icons = IconSetting::Icons().artifact.GetById(std::to_string(artifact->id)))
    for (const auto& shard : _artifactShardIcons) shard->setSprite(icons->GetByLevel(highestArtifactLevel));
}

void EventJoinPage::ShowGloves(const MainPack& main) {
  auto gloves = AppSettings::Gloves()->GetById(main.current_event->GlovesId());
  if (!gloves) return;
  _glovesName->setText(LocalizeKey::GetGlovesName(gloves->keyword));
  _glovesInfo->setText(JsonLocalization::Extra("Event.JoinPage.GlovesInfo." + GameEventController::Key()));
  if (auto look = GloveInfo::GetGloves(gloves->keyword)) _glovesIcon->setSprite(look->icon);
}

void EventRunPopup::InitRun(const Ptr<EventRunPack>& run, const Ptr<MainPack>& main, const EventInfo& info,
                            const Ref<PopupPage>& battlePage) {
  _run = run;
  InitPages(main, info, {{MenuType::battle, battlePage}, {MenuType::chest, _chestPage}, {MenuType::join, _joinPage}});
}

void EventRunPopup::SetClickJoin(std::function<void(std::function<void()>)> action) {
  _joinPage->SetClickJoin([this, action] { action(WhileAlive(this, &EventPopup::UpdateMenu)); });
}

List<EventMenuType> EventRunPopup::ShowWaiting() {
  _joinPage->Init(_main);
  return {MenuType::join};
}

List<EventMenuType> EventRunPopup::ShowPhase(EventState state) {
  _chestPage->Init(_run, _main);
  if (state == EventState::ending || _run->not_joined || _run->event_expired) {
    _joinPage->Init(_main);
    return state == EventState::ending ? _menuEnding : _menuJoinForProgress;
  }
  SetTimer(_run->GetExpTime());
  InitBattlePage();
  return _menuProgress;
}

void EventRunPopup::AddIndicators() {
  if (auto dot = IndicatorOf(MenuType::chest)) dot->Add<EventNewChestSignal>();
}

// A look at the boxes puts their dot out until the next day.
void EventRunPopup::SelectMenu(MenuType type) {
  EventPopup::SelectMenu(type);
  const auto& save = AppSettings::IndicatorSave();
  if (type != MenuType::chest || save->HasTimeSignal(IndicatorTimeType::eventmap_new_chest)) return;
  save->SaveTimeSignal(IndicatorTimeType::eventmap_new_chest, _main->profile->GetExpTime());
}
