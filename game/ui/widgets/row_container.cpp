#include "game/ui/widgets/row_container.h"

DESCRIBE_COMPONENT(RowContainer);

Ref<RowInfo> RowContainer::Create() {
  auto row = _infoPrefab.instantiate(object());
  if (row) _infos.push_back(row);
  return row;
}

void RowContainer::Delete(const Ref<RowInfo>& row) {
  auto removed = row;                                      // `row` may lie in the list itself
  std::erase(_infos, removed);
  if (removed) removed->object().destroy();
}

void RowContainer::RemoveAll() {
  for (const auto& row : std::exchange(_infos, {}))
    if (row) row->object().destroy();
}
