// A row of tabs or other entries, one of which is selected. If each tab has a page, use the class Tabs
// (game/ui/widgets/tabs.h), which also switches the pages.
//
//   auto entry = _selectBox->CreateItem();
//   entry->SelectAction.set([this, entry] { _selectBox->ShowItem(entry); });
#pragma once
#include "engine/template/template.h"
#include "game/ui/widgets/select_item.h"

class SelectBox : public Component {
 public:
  COMPONENT(SelectBox, Component);

  // Add an entry at the end of the row. Return null if there is no template, or if the new entry isn't of the class
  // T.
  Ref<SelectItem> CreateItem();
  template <class T>
  Ref<T> CreateItem() {
    return dynamic_cast<T*>(CreateItem().get());
  }
  // Remove one entry or all entries, and destroy them.
  void RemoveItem(const Ref<SelectItem>& item);
  void RemoveItems();
  // Shows one entry as selected and all others as not selected. With null, no entry is shown as selected. This
  // doesn't run the entry's SelectAction.
  void ShowItem(const Ref<SelectItem>& item);
  const List<Ref<SelectItem>>& Items() const { return _selectItems; }

 protected:
  FIELD(selectItemPrefab, TemplateOf<SelectItem>);
  FIELD(_container, Ref<SceneObject>);         // the parent of new entries; if not set, this object
  FIELD(_selectItems, List<Ref<SelectItem>>);  // the entries from the template, followed by those of CreateItem
};
