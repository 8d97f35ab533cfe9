#include "game/ui/widgets/hint.h"

#include <ranges>

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(Hint);

namespace {
constexpr int initialPoolSize = 10;
constexpr float growSeconds = 0.2f;
constexpr float riseSeconds = 1.5f;
constexpr float riseHeight = 170;
constexpr float widestText = 840;

constexpr Color noTint;
constexpr Color invisible{.a = 0};

// A template can give its button three children. While the button is locked, "lock" (for example a picture) and
// "why" (a label with the reason) are visible. Otherwise, "unlocked" is visible.
void SwitchContent(const SceneObject& button, const Text& reason, bool isLocked) {
  auto reasonLabel = button.child("why");
  if (reasonLabel) setText(reasonLabel->get<Label>(), reason);

  show(button.child("lock"), isLocked);
  show(reasonLabel, isLocked);
  show(button.child("unlocked"), !isLocked);
}

// Returns the colour of a locked button. Some buttons show a text with the reason instead of their content. Their
// frame is invisible, so that this text doesn't look like a button.
Color LockedTint(const Button& button) {
  bool hidesContent = button.object().child("unlocked") != nullptr;
  return hidesContent ? invisible : styleColor("locked_tint");
}
}  // namespace

Keep<Hint::Pool> Hint::_hintPool;

void Hint::Initialization(Ref<SceneObject> container, const Template& prefab) {
  _hintPool = makeObject<Pool>();
  _hintPool->Spawn(prefab, std::move(container)).WithInitialSize(initialPoolSize);
}

void Hint::Show(const Text& text) {
  if (!_hintPool || text.empty()) return;

  auto hint = _hintPool->Single();  // takes a hidden hint from the pool, or creates one
  if (!hint) return;

  hint->Write(text);
  hint->Rise();
  hint->LiftOlderHints();
}

// Sets the text and makes the label as wide as the text. A text that is wider than the limit gets several lines.
void Hint::Write(const Text& text) {
  _hintText->setText(text);

  float width = std::min(std::ceil(_hintText->preferredSize().x), widestText);
  auto& label = _hintText->object();
  label.setSize({width, label.size().y});
  label.relayout();
}

// Plays the animation of the hint: it grows, rises and disappears.
void Hint::Rise() {
  object().setLocalPosition({});
  _plate->setPosition({0, StartHeight()});
  object().moveLast();

  Sequence(this)
      .append(scaleFrom(*this, 0, growSeconds).ease(Ease::linear))
      .join(moveLocalYTo(*this, riseHeight, riseSeconds).ease(Ease::linear))
      .then([this] { Despawn(); });
}

// Returns how much higher than usual the hint appears. If a page is behind it, the hint appears higher, so that it
// covers no tabs.
float Hint::StartHeight() const {
  auto popup = PopupManager::GetLastPopup();
  bool isPage = !popup || popup->containerType == PopupContainerType::FullScreen;
  return isPage ? _heightOnPages : 0;
}

// Moves older hints up, so that the new one doesn't cover them. All hints rise at the same speed, so it is enough
// to do this once for each new hint.
void Hint::LiftOlderHints() {
  float lowest = 0;  // the next hint must be at least this high

  // Go from the newest hint, which is the last child and stays where it is, to the oldest.
  for (const auto& child : object().parent()->children() | std::views::reverse) {
    auto hint = child->get<Hint>();
    if (hint && child->isActive()) lowest = hint->LiftTo(lowest);
  }
}

// Moves the hint up if it is below `lowest`. Returns the height of its upper edge.
float Hint::LiftTo(float lowest) {
  // The animation moves the object of the hint, so this lifts only the plate in it. A plate that was lifted
  // before stays there, because a hint must not jump down.
  float height = object().localPosition().y;
  float lift = std::max(_plate->position().y, lowest - height);
  _plate->setPosition({0, lift});
  return height + lift + object().size().y;
}

// Makes a button look locked, and lets a press show `text` as a hint. If `isLock` is false, the button gets its
// normal look again. The caller then has to set the button's action again, because this function has replaced it.
void Hint::Add(const Ref<Button>& button, const Text& text, bool isLock) {
  if (!button) return;

  if (isLock) button->onClick.set([text] { Show(text); });
  SwitchContent(button->object(), text, isLock);
  button->setTint(isLock ? LockedTint(*button) : noTint);
}
