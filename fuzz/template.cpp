// Reads random text as a template, creates two objects from it, and shows the first one in the scene for a frame.
// Nothing of this may crash.
#include "engine/template/template.h"
#include "engine/scene/scene.h"
#include "engine/template/plan.h"

namespace {
struct FuzzTab {
  RECORD(FuzzTab);
  FIELD(count, int) = 0;
  FIELD(part, Ref<SceneObject>);
  FIELD(parts, List<Ref<SceneObject>>);
  FIELD(tabs, List<FuzzTab>);
};
class FuzzView : public Component {
 public:
  COMPONENT(FuzzView, Component);
  REQUIRED_FIELD(part, Ref<SceneObject>);
  FIELD(parts, List<Ref<SceneObject>>);
  FIELD(tabs, List<FuzzTab>);
  FIELD(maybe, std::optional<FuzzTab>);
  FIELD(shared, Ptr<FuzzTab>);
  FIELD(texts, List<Text>);
  FIELD(row, Template);
};
DESCRIBE(FuzzTab);
DESCRIBE_COMPONENT(FuzzView);
}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  addTemplate("fuzz", Text(reinterpret_cast<const char*>(data), size));
  auto plan = readTemplate("fuzz");
  auto first = plan.make();
  auto second = plan.make();
  auto& scene = Scene::current();
  if (first) scene.root().addChild(first);
  scene.frame();
  scene.clear();
  return 0;
}
