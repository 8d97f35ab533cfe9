#include "game/ui/widgets/select_box.h"

DESCRIBE_COMPONENT(SelectBox);

Ref<SelectItem> SelectBox::CreateItem() {
  Ref<SceneObject> container = _container ? _container : Ref<SceneObject>(object());
  auto item = selectItemPrefab.instantiate(container);
  if (item) _selectItems.push_back(item);
  return item;
}

void SelectBox::RemoveItem(const Ref<SelectItem>& item) {
  auto removed = item;  // a copy, because `item` may refer to the entry that is erased
  if (removed) removed->Deinit();
  std::erase(_selectItems, removed);
}

void SelectBox::RemoveItems() {
  auto removed = std::exchange(_selectItems, {});
  for (const auto& item : removed)
    if (item) item->Deinit();
}

void SelectBox::ShowItem(const Ref<SelectItem>& item) {
  // Loop over a copy of the list, because ShowSelect may add or remove entries.
  for (const auto& other : List<Ref<SelectItem>>(_selectItems))
    if (other) other->ShowSelect(other == item);
}
