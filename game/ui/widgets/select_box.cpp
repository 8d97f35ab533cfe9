#include "game/ui/widgets/select_box.h"

DESCRIBE_COMPONENT(SelectBox);

Ref<SelectItem> SelectBox::CreateItem() {
  auto item = selectItemPrefab.instantiate(_container ? _container : Ref<SceneObject>(object()));
  if (item) _selectItems.push_back(item);
  return item;
}

void SelectBox::RemoveItem(const Ref<SelectItem>& item) {
  auto removed = item;                                     // `item` may lie in the list itself
  if (removed) removed->Deinit();
  std::erase(_selectItems, removed);
}

void SelectBox::RemoveItems() {
  for (const auto& item : std::exchange(_selectItems, {}))
    if (item) item->Deinit();
}

void SelectBox::ShowItem(const Ref<SelectItem>& item) {
  for (const auto& each : List<Ref<SelectItem>>(_selectItems))
    if (each) each->ShowSelect(each == item);
}
