#include "game/hero/artifacts/artifact_items.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/core/string_extensions.h"
#include "game/events/game_event_controller.h"
#include "game/player/event_data.h"
#include "game/player/main_server_data.h"
#include "game/player/progress_data.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/timer_item.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(ArtifactLevelPad);
DESCRIBE_COMPONENT(ArtifactItem);
DESCRIBE_COMPONENT(ArtifactShardItem);
DESCRIBE_COMPONENT(ArtifactSource);
DESCRIBE_COMPONENT(ArtifactProgressItem);

namespace {
Sprite ArtifactPicture(const ArtifactInfo& info, int level) {
  auto pictures = IconSetting::Icons().artifact.GetById(std::to_string(info.id));
  return pictures ? pictures->GetByLevel(level) : Sprite();
}

uint64_t PiecesNeeded(const ArtifactsData& data) {
  return std::max(ArtifactProgressItem::GetLimitByLevel(data.lvl), 0);
}

// Returns how many pieces for the next level the player has. At the highest level, returns the full number, so that
// the progress bar is always full.
uint64_t PiecesCollected(const ArtifactsData& data) {
  if (data.HasHighestLevel()) return PiecesNeeded(data);
  return std::max(data.val, 0);      // a faulty number below 0 would become huge
}

// Returns the value of the progress bar after `add` more pieces. The bar doesn't go beyond its end.
uint64_t PiecesAfter(const ArtifactsData& data, uint64_t add) {
  uint64_t needed = PiecesNeeded(data);
  uint64_t added = std::min(add, needed);      // avoids an overflow of the sum if `add` is very large
  return std::min(PiecesCollected(data) + added, needed);
}

// Returns whether the player can win pieces of this artifact at the present event, or when that event opens.
bool HasPieces(const CurrentEvent& event, const ArtifactInfo& info) {
  bool isOpenOrSoon = event.State() == EventState::inprogress || event.State() == EventState::announce;
  return isOpenOrSoon && event.artifact_id == info.id;
}

// Returns the key of the event at which the player can win pieces of this artifact. Each artifact belongs to one
// event. In the week before this event, there is a spin event, which also has pieces of the artifact.
Text EventKey(const ArtifactInfo& info) {
  const auto& current = *MainServerData::Own()->current_event;
  bool isAtSpinEvent = HasPieces(current, info) && current.EventType() == GameEventType::spin;
  return isAtSpinEvent ? nameOf(GameEventType::spin) : info.event_key;
}

// Returns the icon of an event. The events "hunt", "hunt_2" and "hunt_3" have the same icon.
Sprite EventIcon(const Text& eventKey) {
  if (eventKey == nameOf(GameEventType::spin)) return Sprite("events/kite_fair");
  bool isHunt = eventKey.starts_with("hunt");
  return Sprite("events/" + (isHunt ? Text("hunt") : eventKey));
}

// Returns the artifact whose pieces the player can win now. Returns null if no event is open, or if this artifact
// already has its highest level.
Ptr<ArtifactsData> ArtifactToWin() {
  auto& main = *MainServerData::Own();
  bool isEventOpen = GameEventController::IsAvailable && main.current_event->State() == EventState::inprogress;
  if (!isEventOpen) return nullptr;

  auto artifact = main.EventArtifact();
  return artifact && !artifact->HasHighestLevel() ? artifact : nullptr;
}

// Returns a text that says when the player can win pieces of this artifact.
Text EventTime(const ArtifactInfo& info) {
  const auto& current = *MainServerData::Own()->current_event;
  if (!HasPieces(current, info)) return JsonLocalization::Localize("Popup.Artifact.source_closed_label");

  int openLevel = GameEventController::OpenLevel();
  bool isLevelTooLow = MainServerData::Own()->profile->level < openLevel;
  if (isLevelTooLow) return JsonLocalization::Localize("Event.LockLevel", {openLevel});

  bool isOpen = current.State() == EventState::inprogress;
  Text timeLeft = TimerItem::GetExpTimeBySecond(current.GetExpTime());
  return JsonLocalization::Localize(isOpen ? "Popup.Artifact.source_open_label" : "Popup.Artifact.source_soon_label",
                                    {timeLeft});
}

// Returns a short text about what the artifact does at this level, for example "30% chance".
Text ShortEffect(const ArtifactInfo& info, int level) {
  return JsonLocalization::Localize("Artifacts.amount." + std::to_string(info.id), {info.GetParamByLevel(level)});
}

// Gives a percent sign behind the coloured number the same colour as the number.
Text WithColoredPercent(Text review) {
  const Text numberEnd = "</b></color>";
  auto position = review.find(numberEnd + "%");
  if (position != Text::npos) review.replace(position, numberEnd.size() + 1, "%" + numberEnd);
  return review;
}
}  // namespace

void ArtifactLevelPad::SetLevel(int level) {
  show(_progressSwitch, level > 0);

  int mark = 0;
  for (const auto& item : _itemsSwitch) {
    ++mark;
    show(item, mark <= level);
  }
  show(_levelText, level > 0);
  setText(_levelText, JsonLocalization::Localize("Popup.Artifact.level_label", {level, highestArtifactLevel}));
}

void ArtifactLevelPad::ShowNotWon() {
  show(_itemsSwitch, false);
  setText(_levelText, JsonLocalization::Localize("Popup.Artifact.not_won_label"));
}

void ArtifactItem::Init(const Ptr<ArtifactInfo>& info, const Ptr<ArtifactsData>& data) {
  InitLevel(info, data ? data->lvl : 0);
  if (!info || !data) return;

  setText(_piecesText, fmt::format("{}/{}", PiecesCollected(*data), PiecesNeeded(*data)));
  auto artifactToWin = ArtifactToWin();
  show(_winNowSwitch, artifactToWin && artifactToWin->id == info->id);
}

// Shows the picture, the name and the effect of the artifact at this level.
void ArtifactItem::InitLevel(const Ptr<ArtifactInfo>& info, int level) {
  _info = info;
  if (!info) return;

  show(_emptySwitch, false);
  SetActiveState(level > 0);
  showSprite(_iconImage, ArtifactPicture(*info, level));
  if (_levelPad) _levelPad->SetLevel(level);
  setText(_nameText, upperCase(LocalizeKey::GetArtifactsName(info->id)));
  setText(_reviewText, WithColoredPercent(LocalizeKey::GetArtifactsInfo(info->id, EffectAmount(*info, level))));
  setText(_amountText, ShortEffect(*info, level));

  setClick(_button, this, [this, id = info->id] { CallIfSet(_clickAction, id); });
}

// Shows whether the player owns the artifact, by the background and the opacity of the picture.
void ArtifactItem::SetActiveState(bool active) {
  show(_bgSwitch, active && !_withoutBg);
  show(_bgNoneSwitch, !active && !_withoutBg);
  if (!_withoutBg) SetAlphaIcon(!active);
}

void ArtifactItem::SetAlphaIcon(bool isPale) { setAlpha(_iconImage, isPale ? _alphaIcon : 1); }

// Returns the number that the description of the effect contains. The number is bold and coloured if the template
// sets a colour.
Text ArtifactItem::EffectAmount(const ArtifactInfo& info, int level) const {
  Text amount = info.GetParamByLevel(level);
  bool hasColor = _amountColor.a > 0;
  return hasColor ? StringExtensions::AddColor("<b>" + amount + "</b>", _amountColor) : amount;
}

void ArtifactItem::MarkAsNotWon() {
  if (_levelPad) _levelPad->ShowNotWon();
}

void ArtifactItem::ShowSelect(int id) {
  bool isSelected = _info && _info->id == id;
  show(_selectSwitch, isSelected);
}

void ArtifactItem::SetEmpty() {
  show(_emptySwitch, true);
  show(_bgSwitch, false);
  show(_iconImage, false);
  if (_levelPad) _levelPad->SetLevel(0);
}

void ArtifactShardItem::Init(const Ptr<ArtifactInfo>& info, int level) {
  if (info) SetIcon(ArtifactPicture(*info, level));
}

void ArtifactShardItem::SetIcon(const Sprite& sprite) { showSprite(_iconImage, sprite); }
void ArtifactShardItem::SetClick(std::function<void()> action) { setClick(_button, this, std::move(action)); }

// Each event is a place on the map.
Text EventWithPieces(const ArtifactInfo& info) { return LocalizeKey::GetMapObjectName(EventKey(info)); }

void ArtifactSource::Init(const ArtifactInfo& info) {
  _eventImage->setSprite(EventIcon(EventKey(info)));
  _eventText->setText(JsonLocalization::Localize("Popup.Artifact.source_label", {EventWithPieces(info)}));
  _timeText->setText(EventTime(info));
}

void ShowPieces(ProgressBar& bar, const ArtifactsData& data) {
  bar.Init(PiecesNeeded(data));
  bar.SetValue(PiecesCollected(data));
}

int ArtifactProgressItem::GetLimitByLevel(int level) { return AppSettings::Global()->GetArtifactLimitByLevel(level); }

// Shows the artifact at its next level, and how many pieces for this level the player has. In the names of the
// fields, a piece is also called "part" or "shard".
void ArtifactProgressItem::Init(const Ptr<ArtifactsData>& data) {
  if (!data) return;
  ShowPieces(*_partProgressBar, *data);
  _completeSwitch->setActive(data->HasHighestLevel());

  auto info = AppSettings::Artifacts()->GetById(data->id);
  if (_item) {  // some templates show only the piece
    _item->InitLevel(info, data->NextLevel());
    _item->SetClick([this](int id) { CallIfSet(_clickArtifactAction, id); });
  }

  _shardItem->Init(info, data->NextLevel());
  _shardItem->SetClick(
      [this] { Tooltip::Show(_shardItem, LocalizeKey::GetResourceName(ResourceType::artifact_part)); });
}

// Moves the progress bar forward by `add` pieces. If the player now has all pieces for the next level, a mark
// appears when the bar has arrived.
void ArtifactProgressItem::ShowAdd(const Ptr<ArtifactsData>& data, uint64_t add) {
  if (!data) return;
  Init(data);

  uint64_t reached = PiecesAfter(*data, add);
  _partProgressBar->ChangeValue(reached);

  bool isComplete = reached >= PiecesNeeded(*data);
  auto updateMark = [mark = _completeSwitch, isComplete] { show(mark, isComplete); };
  _partProgressBar->OverallSlider(/*action=*/updateMark);  // moves the bar
}
