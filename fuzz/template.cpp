// Reads random texts as templates, creates objects from them, and shows these in the scene for a frame. Nothing of
// this may crash.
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

// A component with fields of many types, which a template can set.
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

// The fuzzer calls this function again and again, each time with another text.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Text text(reinterpret_cast<const char*>(data), size);
  addTemplate("fuzz", text);
  auto plan = readTemplate("fuzz");

  // The second object isn't shown. It only checks that a plan can be used more than once.
  auto object = plan.make();
  auto secondObject = plan.make();

  auto& scene = Scene::current();
  if (object) scene.root().addChild(object);
  scene.frame();
  scene.clear();
  return 0;
}
