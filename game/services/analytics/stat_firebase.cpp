#include "game/services/analytics/stat_firebase.h"

#include "engine/device/device.h"
#include "game/config/saves/battle_stat_data.h"
#include "game/config/saves/save_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/const.h"

namespace {
int64_t WholeOf(const void* value, const Type& type) {
  if (type.size == sizeof(int32_t)) return type.isSigned ? *static_cast<const int32_t*>(value) : *static_cast<const uint32_t*>(value);
  return *static_cast<const int64_t*>(value);
}

AnalyticsParameter ParameterOf(const Field& field, const void* record) {
  const auto& type = field.type();
  const void* value = field.in(record);
  switch (type.kind) {
    case Type::whole: return {field.name, WholeOf(value, type)};
    case Type::real:
      return {field.name, type.size == sizeof(float) ? *static_cast<const float*>(value) : *static_cast<const double*>(value)};
    case Type::text: return {field.name, *static_cast<const Text*>(value)};
    default: return {field.name, Text()};
  }
}
}  // namespace

List<AnalyticsParameter> FirebaseExtensions::GetParameters(const StatData& data, size_t limit) {
  List<AnalyticsParameter> parameters;
  eachField(data.dynamicType(), &data, [&](const Field& field, const void* record) {
    if (parameters.size() < limit) parameters.push_back(ParameterOf(field, record));
  });
  return parameters;
}

GlobalStatData& StatFirebase::GlobalStat() {
  static GlobalStatData parameters;
  return parameters;
}

void StatFirebase::CheckSaveStats() {
  auto& save = *SaveSettingData::Instance();
  if (auto stage = save.sData; stage && !stage->result.empty()) {
    Instance().SendLogEvent("stage_finish", *stage);
    save.SaveFinishStageStats(nullptr);
  }
  if (auto level = save.lData; level && !level->result.empty()) {
    Instance().SendLogEvent("level_finish", *level);
    save.SaveFinishLevelStats(nullptr);
  }
}

void StatFirebase::AddListener() {
  EventController::TechnicalAction.add(this, [this](TechnicalStatData& data) { SendLogEvent("technical", data); });
}

void StatFirebase::SendLogEvent(const Text& key, StatData& data) {
  data.CalculateFinish();
  if (Const::IS_STAT) Device::current().analytics.log(key, FirebaseExtensions::GetParameters(data, Analytics::mostParameters));
}
