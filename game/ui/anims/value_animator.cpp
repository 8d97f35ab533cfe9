#include "game/ui/anims/value_animator.h"

#include "engine/ui/ref_helpers.h"
#include "game/core/string_extensions.h"

DESCRIBE_COMPONENT(ValueAnimator);

// Replaces an animation that is still running. The new one starts at the number in the label, because the old one
// may have stopped halfway.
void ValueAnimator::setValue(int value, bool animated, float delay) {
  if (!targetText) targetText = get<Label>();
  counting.stop();

  if (animated && targetText) {
    currentValue = StringExtensions::ToInt(targetText->text());
    counting = start(Count(value, delay));
  } else {
    currentValue = value;
    setText(targetText, std::to_string(value));
  }
}

// Lets the label count to `value` within timeToChange seconds.
Task<> ValueAnimator::Count(int value, float delay) {
  if (delay > 0) co_await seconds(delay);
  if (currentValue == value) co_return;

  double startTime = gameClock.game;
  double startValue = currentValue;
  double difference = value - startValue;

  const double secondsBetweenChanges = refreshRate;
  co_await seconds(secondsBetweenChanges);
  double elapsed = gameClock.game - startTime;
  while (elapsed < timeToChange) {
    double shown = startValue + elapsed / timeToChange * difference;
    setText(targetText, std::to_string(std::lrint(shown)));

    co_await seconds(secondsBetweenChanges);
    elapsed = gameClock.game - startTime;
  }

  currentValue = value;
  setText(targetText, std::to_string(value));
}
