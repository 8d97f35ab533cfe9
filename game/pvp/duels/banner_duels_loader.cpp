/*
 * Puts the banner and the map place of the clan duels on screen, and runs the banner's countdown.
 * Both loaders pass a key to Place(), and their Fetch() takes the prefab from the resource of
 * DuelsController. Clan and duel events run the banner loader's Init() again with the player's own
 * data.
 */
#include "game/pvp/duels/banner_duels_loader.h"

#include "engine/ui/ref_helpers.h"
#include "game/clans/clan_controller.h"
#include "game/config/text/localized_text.h"
#include "game/core/content/load_path.h"
#include "game/map/places/map_object_info.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/pvp/duels/duels_controller.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(DuelsBannerEvent);
DESCRIBE_COMPONENT(BannerDuelsLoader);
DESCRIBE_COMPONENT(MapDuelsLoader);

void DuelsBannerEvent::Init(const Ptr<MainPack>& main) {
  // PanelUpdate() below reads `_main`, so this comes first. `main->duel` must not be null.
  _main = main;
  object().setActive(true);
  EnableClick();
  _indicator->Add<DuelsBattleSignal, DuelsNewRivalSignal>();
  PanelUpdate();
}

// Shows the time until the duel starts or ends. The banner is dimmed unless a duel is running.
void DuelsBannerEvent::PanelUpdate() {
  const auto& duel = *_main->duel;
  auto status = duel.Status();
  bool isRunning = status == DuelStatus::run;
  SetNotActive(!isRunning);

  if (status == DuelStatus::new_) {
    CountDown(duel.TillStartTime(), /*caption=*/"Duels.BannerButton.till_start_message_label",
              /*captionAfter=*/"Duels.BannerButton.wait_start_message_label");
  } else if (isRunning) {
    // The key `start_message_label` is misleading: its text is "Ends in".
    CountDown(duel.TillEndTime(), /*caption=*/"Duels.BannerButton.start_message_label",
              /*captionAfter=*/"Duels.BannerButton.wait_end_message_label");
  } else {
    // Only the time is hidden here. The caption keeps its last text.
    show(_expTime, false);
  }
}

// Shows `caption` and a countdown. When the countdown has ended, shows only `captionAfter`.
void DuelsBannerEvent::CountDown(int seconds, const Text& caption, const Text& captionAfter) {
  if (seconds <= 0) {
    ShowWithoutTime(captionAfter);
    return;
  }

  _timerLocalizeText->Init(caption, /*isUppercase=*/true);
  show(_expTime, true);
  _expTime->Init(seconds);
  // The lambda copies `captionAfter`, because the reference is bound to a temporary that is gone
  // when the countdown ends.
  _expTime->SetEndTimeAction([this, captionAfter] { ShowWithoutTime(captionAfter); });
}

void DuelsBannerEvent::ShowWithoutTime(const Text& caption) {
  _timerLocalizeText->Init(caption, /*isUppercase=*/true);
  // When the timer calls this, `caption` belongs to the action that is removed here. So the
  // caption must be set before this line.
  _expTime->SetEndTimeAction(nullptr);
  show(_expTime, false);
}

void BannerDuelsLoader::Init(const Ptr<MainPack>& main) {
  ClanController::LeaveClanAction.add(this, &BannerDuelsLoader::OnDuelsReset);
  ClanController::JoinClanAction.add(this, &BannerDuelsLoader::OnJoinClanReset);
  DuelsController::ResetAction.add(this, &BannerDuelsLoader::OnDuelsReset);

  bool isBannerShown = DuelsController::IsAvailable() && main->duel->IsOnStatus();
  Place(main, isBannerShown ? LoadPath::DUEL_RESOURCE : "");  // an empty key removes the banner
}

void BannerDuelsLoader::OnDuelsReset() { Init(MainServerData::Own()); }

// The key isn't needed here, as there is only one resource. If it is null, the result is an empty
// Template.
Task<Template> BannerDuelsLoader::Fetch(Text /*key*/, Ptr<AddressableHandler> handler) {
  auto resource = co_await DuelsController::Instance().GetResourceTask({}, handler);
  co_return resource ? resource->BannerPrefab() : Template();
}

// Unlike the banner, the place doesn't depend on the duel's status. This Init() adds no event
// handlers, so the caller must run it again after a change.
void MapDuelsLoader::Init(const Ptr<MainPack>& main) {
  Place(main, DuelsController::IsAvailable() ? LoadPath::DUEL_RESOURCE : "");  // an empty key removes the place
}

Task<Template> MapDuelsLoader::Fetch(Text /*key*/, Ptr<AddressableHandler> handler) {
  auto resource = co_await DuelsController::Instance().GetResourceTask({}, handler);
  co_return resource ? resource->MapObjectPrefab() : Template();
}

void MapDuelsLoader::InitPlace(MapObjectInfo& place, const Ptr<MainPack>& main) { place.InitDuels(main); }
