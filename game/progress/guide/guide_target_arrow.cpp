#include "game/progress/guide/guide_target_arrow.h"

DESCRIBE_COMPONENT(GuideTargetArrow);

Ref<GuideTargetArrow> GuideTargetArrow::Create(SceneObject& object, const Text& key) {
  auto marker = object.getOrAdd<GuideTargetArrow>();
  marker->_targetKey = key;
  return marker;
}
