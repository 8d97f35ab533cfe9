#include "game/ui/anims/value_animator.h"

#include "engine/ui/ref_helpers.h"
#include "game/core/string_extensions.h"

DESCRIBE_COMPONENT(ValueAnimator);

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

Task<> ValueAnimator::Count(int value, float delay) {
  if (delay > 0) co_await seconds(delay);
  for (double begin = gameClock.game; currentValue != value;) {
    co_await seconds(refreshRate);
    double share = timeToChange > 0 ? (gameClock.game - begin) / timeToChange : 1;
    if (share >= 1) currentValue = value;
    double shown =
        share >= 1 ? value : std::nearbyint(currentValue + share * (static_cast<double>(value) - currentValue));
    setText(targetText, std::to_string(static_cast<int>(shown)));
  }
}
