/*
 * Switches the ruby mine's popup between an open and a locked view, using the player's premium
 * data. Init() stores the place and then calls UpdatePopup(), which sets all switches, texts and
 * the timer anew from the server data. The same method runs again when the timer ends and after
 * each claim, so the view isn't patched piece by piece.
 */
#include "game/map/places/map_ruby_mine_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/time_units.h"
#include "game/core/while_alive.h"
#include "game/map/places/map_object_parts.h"
#include "game/map/places/map_panels.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(MapRubyMinePopup);

void MapRubyMinePopup::Init(const Ptr<Globalmap>& place) {
  _configData = place;
  _premiumSwitch->ClaimIndicator()->Add<MapRubyMineSignal>();
  UpdatePopup();
}

void MapRubyMinePopup::UpdatePopup() {
  const auto& global = *AppSettings::Global();
  _mapObjectPad->SetText(LocalizeKey::GetMapObjectName(_configData->type_));

  // The premium data can be null. It then counts as no premium and no rubies.
  const auto& premium = MainServerData::Own()->premium;
  bool hasPremium = premium && premium->HasPremium();
  auto rubies = premium ? premium->ruby_amount : 0;

  // The minimum of 1 prevents a division by zero. The result is rounded down: one ruby per 7000
  // seconds gives 12 a day.
  int secondsForRuby = std::max(global.premium_ruby_mine_seconds, 1);
  int rubiesPerDay = secondsOfDay / secondsForRuby;
  Text review = hasPremium ? "Popup.MapObject.ruby_mine_open_review" : "Popup.MapObject.ruby_mine_review";
  _reviewText->setText(JsonLocalization::Localize(review, {rubiesPerDay}));

  show(_premiumSwitch, hasPremium);
  show(_notPremiumSwitch, !hasPremium);
  show(_lockSwitch, !hasPremium);
  if (hasPremium) ShowRubies(rubies);
  else ShowWayToOpen();

  // When premium ends, the rubies stay in the mine, and the player can still claim them.
  bool hasRubiesLeft = !hasPremium && rubies > 0;
  show(_rubiesLeftSwitch, hasRubiesLeft);
  _rubiesLeftLabel->object().get<LocalizedText>()->SetValue(rubies);

  show(_openTimer, hasPremium);
  // From here on, `premium` can't be null, because `hasPremium` includes that check.
  if (!hasPremium) return;
  _openTimer->SetEndTimeAction([this] { UpdatePopup(); });
  _openTimer->Init(premium->GetExpTime());
}

// Shows how many battles the player still has to win in the present chapter of the campaign. The prize for a chapter
// contains premium, which opens the mine.
void MapRubyMinePopup::ShowWayToOpen() {
  const auto& main = *MainServerData::Own();
  const auto& chapter = main.campaign_data;
  show(_chapterBar, chapter != nullptr);
  _closedText->Init(chapter ? "Popup.Main.Map.grotto_closed_label" : "Popup.Main.Map.grotto_home_label",
                    /*isUppercase=*/false);
  if (!chapter) return;

  // Each won battle of the campaign raises the player's level by one.
  int wonBattles = chapter->WonStages(main.profile->level);
  // For example, with 3 of 7 battles won, the bar shows 3 of 7 and the text gets the remaining 4.
  _chapterBar->Init(static_cast<uint64_t>(chapter->StepCount()));
  _chapterBar->SetValue(static_cast<uint64_t>(wonBattles));
  _closedText->SetValue(chapter->StepCount() - wonBattles);
}

void MapRubyMinePopup::ShowRubies(int64_t amount) {
  // A negative amount would become a huge number in the unsigned type, so it counts as 0.
  auto rubies = static_cast<uint64_t>(std::max<int64_t>(amount, 0));
  auto capacity = static_cast<uint64_t>(AppSettings::Global()->premium_ruby_mine_capacity);
  _premiumSwitch->Init(ResourceType::ruby, rubies, capacity);
  _premiumSwitch->ClaimButton()->setInteractable(rubies != 0);

  // The inner minimum keeps the unsigned subtraction from wrapping around when the mine holds more
  // than its capacity. With 4 of 10 rubies and 3600 seconds for each, 21600 seconds remain.
  auto missingRubies = static_cast<int>(capacity - std::min(rubies, capacity));
  _premiumSwitch->SetSecondsToFull(missingRubies * AppSettings::Global()->premium_ruby_mine_seconds);
}

void MapRubyMinePopup::SetClickClaimRuby(
    const std::function<void(std::function<void(uint64_t rubies)> claimed)>& action) {
  auto claimed = WhileAlive(this, &MapRubyMinePopup::ShowClaimed);
  setClick(_premiumSwitch->ClaimButton(), this, [action, claimed] { action(claimed); });
  setClick(_claimLeftButton, this, [action, claimed] { action(claimed); });
}

// Lets the claimed rubies fly to their counter from the place where the popup has shown them.
void MapRubyMinePopup::ShowClaimed(uint64_t rubies) {
  // The switch still has its state from the last UpdatePopup(), so it tells which view the player
  // has seen, even if premium has changed since.
  bool hasPremiumEnded = _rubiesLeftSwitch->isActive();
  if (!hasPremiumEnded) _premiumSwitch->FlyToBar(rubies);
  else if (rubies > 0) ResourceBar::FlyToResource(ResourceType::ruby, _rubiesLeftIcon, rubies);

  // This comes last, because it may hide the objects from which the rubies fly and changes the
  // switch that is read above.
  UpdatePopup();
}

void MapRubyMinePopup::OnFront() { show(_mapObjectPad, true); }

void MapRubyMinePopup::OnBack() { show(_mapObjectPad, false); }
