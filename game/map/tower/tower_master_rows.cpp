#include "game/map/tower/tower_master_rows.h"

#include "engine/core/ordered_map.h"
#include "engine/draw/label.h"
#include "engine/draw/view.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localized_text.h"
#include "game/map/tower/tower_answers.h"
#include "game/map/tower/tower_rules.h"
#include "game/player/main_pack.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(TowerMasterRewardRow);
DESCRIBE_COMPONENT(TowerMasterBlock);

namespace {
// Creates a slot for each award. If `coins` is set, it replaces the number of coins in the awards, because the real
// number depends on the player.
List<Ref<ResourceSlot>> CreateSlots(const Ref<SceneObject>& container, const List<Ptr<AwardItem>>& awards,
                                    std::optional<uint64_t> coins = {}) {
  container->destroyChildren();

  List<Ref<ResourceSlot>> slots;
  for (const auto& award : awards) {
    uint64_t count = award->Value();
    if (coins && award->AwardType == AwardType::coins) count = *coins;
    auto slot = ResourceSlot::Create(container, award->AwardType, count);
    if (slot) slots.push_back(slot);
  }
  return slots;
}

// Returns the key of the text that describes the master path. There is one text for players who have reached the
// last step, one for owners of the master path, and one for all others.
Text DescriptionKey(const TowerData& tower) {
  if (TowerRules().IsPathFinished(tower)) return "Popup.Tower.PathPage.review_finished";
  if (tower.HasMaster()) return "Popup.Tower.PathPage.review_open";
  return "Popup.Tower.PathPage.review";
}

// Shows how much of each award the master path brings in all steps together, in one slot for each type of award.
void ShowMasterAwards(const Ref<SceneObject>& container) {
  OrderedMap<AwardType, uint64_t> totals;
  for (const auto& step : GlobalSettingData::Instance()->tower_path_list) {
    for (const auto& award : step->MasterAwards) totals[award->AwardType] += award->Value();
  }

  container->destroyChildren();
  for (const auto& [type, total] : totals) ResourceSlot::Create(container, type, total);
}
}  // namespace

// Shows the step with its two rewards, and connects the buttons that collect them.
void TowerMasterRewardRow::Init(const Ptr<TowerPathData>& info, const Ptr<TowerData>& data, const TowerPack& answer) {
  _info = info;
  _data = data;
  setText(_levelText, std::to_string(info->level));

  uint64_t adeptCoins = answer.GetAdeptCoinsByLevel(info->level);
  _adeptSlots = CreateSlots(_adeptContainer, info->AdeptAwards, adeptCoins);
  _masterSlots = CreateSlots(_masterContainer, info->MasterAwards);

  Arrange(_adeptContainer, _adeptSlots, _adeptNames, _collectAdeptButton);
  Arrange(_masterContainer, _masterSlots, _masterNames, _collectMasterButton);
  setClick(_collectAdeptButton, this, [this] { _collectAction(adeptLine); });
  setClick(_collectMasterButton, this, [this] { _collectAction(masterLine); });

  UpdateData();
}

// Arranges one reward of the step. If the reward is a single award, its name and the button stand beside it.
// Several awards need the whole width. Then the button stays below them, and there are no names.
void TowerMasterRewardRow::Arrange(const Ref<SceneObject>& container, const List<Ref<ResourceSlot>>& slots,
                                   const Ref<Label>& name, const Ref<Button>& button) const {
  bool isAlone = slots.size() == 1;
  show(name, isAlone);
  if (!isAlone) return;

  container->setScale(_scaleOfOne);
  container->setPosition(_placeOfOne);
  button->object().setParent(*name->object().parent());
  name->setText(JsonLocalization::Localize("Resource." + nameOf(slots.front()->AwardType) + "_name"));
}

void TowerMasterRewardRow::UpdateData() {
  ShowProgress();
  ShowRewards();
}

bool TowerMasterRewardRow::IsOpen() const { return _data->path_level >= _info->level; }
bool TowerMasterRewardRow::HasCollect() const { return CanCollect(adeptLine) || CanCollect(masterLine); }

bool TowerMasterRewardRow::CanCollect(int32_t line) const {
  bool isOwned = line == adeptLine || _data->HasMaster();
  return IsOpen() && isOwned && !_data->HasPathCollected(line, _info->level);
}

// Shows whether the player has reached this step, or fights for it now, or can't reach it yet.
void TowerMasterRewardRow::ShowProgress() {
  bool isReached = IsOpen();
  bool isCurrent = _data->path_level == _info->level - 1;
  bool isLocked = !isReached && !isCurrent;
  ShowVictories(isReached, isCurrent);

  // `_isLockHide` contains the objects that are hidden while the step is locked.
  show(_isLockShow, isLocked);
  show(_isLockHide, !isLocked);
  show(_isCurrentShow, isCurrent);
  show(_completeSwitch, isReached);
  show(_completeSwitchHide, isCurrent);  // the player's hero
}

// Fills in how many victories the step needs, and how many of them the player has. The template hides these numbers,
// because the bar at the top of the page shows them.
void TowerMasterRewardRow::ShowVictories(bool isReached, bool isCurrent) {
  int needed = GlobalSettingData::Instance()->tower_path_battle_limit;
  int victories = 0;
  if (isReached) victories = needed;
  else if (isCurrent) victories = _data->path_battle_cnt;

  setText(_limitText, std::to_string(needed));
  setText(_currentText, std::to_string(victories));
}

// Shows both rewards of the step, and whether the player can collect them or has collected them.
void TowerMasterRewardRow::ShowRewards() {
  bool hasMaster = _data->HasMaster();
  bool isAdeptCollected = _data->HasPathCollected(adeptLine, _info->level);
  bool isMasterCollected = hasMaster && _data->HasPathCollected(masterLine, _info->level);

  show(_collectAdeptButton, CanCollect(adeptLine));
  show(_collectMasterButton, CanCollect(masterLine));
  show(_readyAdeptSwitch, CanCollect(adeptLine));
  show(_readyMasterSwitch, CanCollect(masterLine));
  show(_takenAdeptSwitch, isAdeptCollected);
  show(_takenMasterSwitch, isMasterCollected);
  setColor(_colorMasterImage, hasMaster ? _defaultColor : _noMasterColor);

  for (const auto& slot : _adeptSlots) slot->SetComplete(isAdeptCollected);
  for (const auto& slot : _masterSlots) {
    slot->object().getOrAdd<Tint>()->setColor(hasMaster ? Color{} : _lockedTint);
    slot->SetComplete(isMasterCollected);
  }
}

// Describes the master path, and shows how much of each award it brings altogether. Also shows how many victories
// the player has for the next step.
void TowerMasterBlock::Init(const MainPack& main) {
  const auto& tower = *main.tower_data;
  int victoriesForStep = GlobalSettingData::Instance()->tower_path_battle_limit;
  _reviewLocText->Init(DescriptionKey(tower), /*uppercase=*/false);
  _reviewLocText->SetValue(victoriesForStep);

  show(_nextStepSwitch, !TowerRules().IsPathFinished(tower));
  _nextStepBar->Init(static_cast<uint64_t>(victoriesForStep));
  _nextStepBar->SetValue(static_cast<uint64_t>(std::max(tower.path_battle_cnt, 0)));
  _nextStepText->setText(std::to_string(tower.path_level + 1));

  ShowMasterAwards(_awardContainer);
  show(_activeSwitch, tower.HasMaster());
}
