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

  double startTime = gameClock.game;
  double startValue = currentValue;  // currentValue only changes at the end
  double difference = value - startValue;

  while (currentValue != value) {
    co_await seconds(refreshRate);  // the time between two numbers

    double elapsed = gameClock.game - startTime;
    if (elapsed >= timeToChange) {
      currentValue = value;
      setText(targetText, std::to_string(value));
    } else {
      double shown = startValue + elapsed / timeToChange * difference;
      setText(targetText, std::to_string(std::lrint(shown)));
    }
  }
}
