/*
 * Turns the fields of a statistics record into analytics parameters and logs them as one event.
 * The listener for technical actions passes its record to SendLogEvent(), which logs it under the
 * key "technical" if Const::IS_STAT is set.
 */
#include "game/services/stat_firebase.h"

#include "engine/device/device.h"
#include "game/core/const.h"
#include "game/core/event_controller.h"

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
    case Type::real: return {field.name, type.size == sizeof(float) ? *static_cast<const float*>(value) : *static_cast<const double*>(value)};
    case Type::text: return {field.name, *static_cast<const Text*>(value)};
    // A field of another kind still yields its name, with an empty text, so it counts towards the
    // limit too.
    default: return {field.name, Text()};
  }
}
}  // namespace

List<AnalyticsParameter> FirebaseExtensions::GetParameters(const StatData& data, size_t limit) {
  List<AnalyticsParameter> parameters;
  eachField(data.dynamicType(), &data, [&](const Field& field, const void* record) {
    // The first fields visited win: with a limit of 2 and five fields, the last three are dropped
    // silently.
    if (parameters.size() < limit) parameters.push_back(ParameterOf(field, record));
  });
  return parameters;
}

void StatFirebase::AddListener() {
  EventController::TechnicalAction.add(this, [this](TechnicalStatData& data) { SendLogEvent("technical", data); });
}

void StatFirebase::SendLogEvent(const Text& key, StatData& data) {
  // Must run before GetParameters() reads the fields, so that the event contains what it changes.
  data.CalculateFinish();
  if (Const::IS_STAT) Device::current().analytics.log(key, FirebaseExtensions::GetParameters(data, Analytics::mostParameters));
}
