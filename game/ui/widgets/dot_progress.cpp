/*
 * Builds a row of dots from a template and lights them from the start.
 */
#include "game/ui/widgets/dot_progress.h"

#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(DotProgressItem);
DESCRIBE_COMPONENT(DotProgress);

void DotProgressItem::SetActive(bool state) { show(_activeSwitch, state); }

void DotProgress::Init(int count) {
  for (const auto& item : _items)
    if (item) item->object().destroy();
  _items.clear();

  for (int i = 0; i < count; ++i) {
    auto item = _itemPrefab.instantiate(object());
    // Failed dots are left out, so SetLevel can use each item without a null check.
    if (item) _items.push_back(item);
  }
  SetLevel(0);
}

void DotProgress::SetLevel(int count) {
  for (size_t i = 0; i < _items.size(); ++i) _items[i]->SetActive(static_cast<int>(i) < count);
}
