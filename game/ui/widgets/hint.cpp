#include "game/ui/widgets/hint.h"

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "engine/template/styles.h"
#include "engine/ui/parts.h"

DESCRIBE_COMPONENT(Hint);

namespace {
constexpr int madeInAdvance = 10;
constexpr float growTime = 0.2f, riseTime = 1.5f, rise = 170;
}  // namespace

Keep<Hint::Pool> Hint::_hintPool;

void Hint::Initialization(Ref<SceneObject> container, const Template& prefab) {
  _hintPool = makeObject<Pool>();
  _hintPool->Spawn(prefab, std::move(container)).WithInitialSize(madeInAdvance);
}

void Hint::Show(const Text& text) {
  auto hint = _hintPool ? _hintPool->Single() : nullptr;
  if (!hint) return;
  setText(hint->_hintText, text);
  hint->Float();
}

void Hint::Float() {
  object().setLocalPosition({});
  object().moveLast();
  Sequence(this)
      .append(scaleFrom(*this, 0, growTime).ease(Ease::linear))
      .join(moveLocalYTo(*this, rise, riseTime).ease(Ease::linear))
      .then([this] { Despawn(); });
}

void Hint::Add(const Ref<Button>& button, const Text& text, bool isLock) {
  if (!button) return;
  button->setTint(isLock ? styleColor("locked_tint") : Color{});
  show(button->object().child("lock"), isLock);
  if (isLock) button->onClick.set([text] { Show(text); });
}
