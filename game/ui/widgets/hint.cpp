#include "game/ui/widgets/hint.h"

#include <ranges>

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(Hint);

namespace {
constexpr int madeInAdvance = 10;
constexpr float growTime = 0.2f, riseTime = 1.5f, rise = 170;
constexpr float widestText = 920;
}  // namespace

Keep<Hint::Pool> Hint::_hintPool;

void Hint::Initialization(Ref<SceneObject> container, const Template& prefab) {
  _hintPool = makeObject<Pool>();
  _hintPool->Spawn(prefab, std::move(container)).WithInitialSize(madeInAdvance);
}

void Hint::Show(const Text& text) {
  auto hint = _hintPool && !text.empty() ? _hintPool->Single() : nullptr;
  if (!hint) return;
  hint->Write(text);
  hint->Float();
  hint->LiftOlderHints();
}

// The plate is as wide as the text, until that needs a second line.
void Hint::Write(const Text& text) {
  _hintText->setText(text);
  auto& words = _hintText->object();
  words.setSize({std::min(std::ceil(_hintText->preferredSize().x), widestText), words.size().y});
  words.relayout();
}

void Hint::Float() {
  object().setLocalPosition({});
  _plate->setPosition({});
  object().moveLast();
  Sequence(this)
      .append(scaleFrom(*this, 0, growTime).ease(Ease::linear))
      .join(moveLocalYTo(*this, rise, riseTime).ease(Ease::linear))
      .then([this] { Despawn(); });
}

// All rise equally fast, so those that are apart once stay apart.
void Hint::LiftOlderHints() {
  float lowest = 0;
  for (const auto& child : object().parent()->children() | std::views::reverse) {
    auto hint = child->get<Hint>();
    if (!hint || !child->isActive()) continue;
    float risen = child->localPosition().y;
    float lift = std::max(hint->_plate->position().y, lowest - risen);
    hint->_plate->setPosition({0, lift});
    lowest = risen + lift + child->size().y;
  }
}

void Hint::Add(const Ref<Button>& button, const Text& text, bool isLock) {
  if (!button) return;
  button->setTint(isLock ? styleColor("locked_tint") : Color{});
  show(button->object().child("lock"), isLock);
  if (isLock) button->onClick.set([text] { Show(text); });
}
