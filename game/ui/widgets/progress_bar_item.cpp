/*
 * Scales the width from the stored full width, not the current one: 200 at 0.25 gives 50.
 */
#include "game/ui/widgets/progress_bar_item.h"

DESCRIBE_COMPONENT(ProgressBarItem);

void ProgressBarItem::Init() {
  _progressWidth = _progressBar->size().x;
  Set(0);
}

void ProgressBarItem::Set(float value) {
  float width = _progressWidth * std::clamp(value, 0.f, 1.f);
  _progressBar->setSize({width, _progressBar->size().y});
}
