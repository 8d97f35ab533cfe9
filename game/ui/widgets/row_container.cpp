#include "game/ui/widgets/row_container.h"

DESCRIBE_COMPONENT(RowContainer);

Ref<RowInfo> RowContainer::Create() {
  auto row = _infoPrefab.instantiate(object());
  if (row) _infos.push_back(row);
  return row;
}

void RowContainer::Delete(const Ref<RowInfo>& row) {
  auto removed = row;  // a copy, because `row` may refer to the entry that is erased
  std::erase(_infos, removed);
  if (removed) removed->object().destroy();
}

void RowContainer::RemoveAll() {
  auto removed = std::exchange(_infos, {});
  for (const auto& row : removed)
    if (row) row->object().destroy();
}
