#include "game/map/tower/tower_master_rows.h"

#include "engine/core/ordered_map.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/localized_text.h"
#include "game/map/tower/tower_answers.h"
#include "game/map/tower/tower_rules.h"
#include "game/player/main_pack.h"
#include "game/ui/slots/resource_slot.h"

DESCRIBE_COMPONENT(TowerMasterRewardRow);
DESCRIBE_COMPONENT(TowerMasterBlock);

namespace {
List<Ref<ResourceSlot>> CreateSlots(const Ref<SceneObject>& container, const List<Ptr<AwardItem>>& awards,
                                    std::optional<uint64_t> coins = {}) {
  container->destroyChildren();
  List<Ref<ResourceSlot>> slots;
  for (const auto& award : awards) {
    auto count = coins && award->AwardType == AwardType::coins ? *coins : award->Value();
    if (auto slot = ResourceSlot::Create(container, award->AwardType, count)) slots.push_back(slot);
  }
  return slots;
}
}  // namespace

void TowerMasterRewardRow::Init(const Ptr<TowerPathData>& info, const Ptr<TowerData>& data, const TowerPack& answer) {
  _info = info;
  _data = data;
  setText(_levelText, std::to_string(info->level));
  setClick(_collectAdeptButton, this, [this] { _collectAction(adeptLine); });
  setClick(_collectMasterButton, this, [this] { _collectAction(masterLine); });
  _adeptSlots = CreateSlots(_adeptContainer, info->AdeptAwards, answer.GetAdeptCoinsByLevel(info->level));
  _masterSlots = CreateSlots(_masterContainer, info->MasterAwards);
  UpdateData();
}

void TowerMasterRewardRow::UpdateData() {
  ShowClimb();
  ShowRewards();
}

bool TowerMasterRewardRow::IsOpen() const { return _data->path_level >= _info->level; }
bool TowerMasterRewardRow::HasCollect() const { return CanCollect(adeptLine) || CanCollect(masterLine); }

bool TowerMasterRewardRow::CanCollect(int32_t line) const {
  return IsOpen() && (line == adeptLine || _data->HasMaster()) && !_data->HasPathCollected(line, _info->level);
}

void TowerMasterRewardRow::ShowClimb() {
  bool isCurrent = _info->level - 1 == _data->path_level;
  bool isLocked = !IsOpen() && !isCurrent;
  int limit = GlobalSettingData::Instance()->tower_path_battle_limit;
  setText(_limitText, std::to_string(limit));
  setText(_currentText, std::to_string(IsOpen() ? limit : isCurrent ? _data->path_battle_cnt : 0));
  show(_isLockShow, isLocked);
  show(_isLockHide, !isLocked);
  show(_isCurrentShow, isCurrent);
  show(_completeSwitch, IsOpen());
  show(_completeSwitchHide, isCurrent);
}

void TowerMasterRewardRow::ShowRewards() {
  bool hasMaster = _data->HasMaster();
  show(_collectAdeptButton, CanCollect(adeptLine));
  show(_collectMasterButton, CanCollect(masterLine));
  setColor(_colorMasterImage, hasMaster ? _defaultColor : _noMasterColor);
  for (const auto& slot : _adeptSlots) slot->SetComplete(_data->HasPathCollected(adeptLine, _info->level));
  for (const auto& slot : _masterSlots) {
    slot->SetLock(!hasMaster);
    slot->SetComplete(hasMaster && _data->HasPathCollected(masterLine, _info->level));
  }
}

void TowerMasterBlock::Init(const MainPack& main) {
  const auto& global = *GlobalSettingData::Instance();
  _reviewLocText->SetValue(global.tower_path_battle_limit);
  OrderedMap<AwardType, uint64_t> totals;
  for (const auto& step : global.tower_path_list)
    for (const auto& award : step->MasterAwards) totals[award->AwardType] += award->Value();
  _awardContainer->destroyChildren();
  for (const auto& [type, total] : totals) ResourceSlot::Create(_awardContainer, type, total);
  show(_activeSwitch, main.tower_data->HasMaster());
}
