// A row of tabs or other entries of which one is selected. game/ui/widgets/tabs.h also switches the pages that belong
// to the tabs.
#pragma once
#include "engine/template/template.h"
#include "game/ui/widgets/select_item.h"

class SelectBox : public Component {
 public:
  COMPONENT(SelectBox, Component);

  // Create an entry at the end. They return null if the template is missing, or if its entry isn't a T.
  Ref<SelectItem> CreateItem();
  template <class T>
  Ref<T> CreateItem() {
    return dynamic_cast<T*>(CreateItem().get());
  }
  // These also destroy the entries.
  void RemoveItem(const Ref<SelectItem>& item);
  void RemoveItems();
  // Makes this entry look selected, and no other. With null, no entry looks selected. This doesn't run SelectAction.
  void ShowItem(const Ref<SelectItem>& item);
  const List<Ref<SelectItem>>& Items() const { return _selectItems; }

 protected:
  FIELD(selectItemPrefab, TemplateOf<SelectItem>);
  FIELD(_container, Ref<SceneObject>);         // the parent of new entries; if not set, the own object
  FIELD(_selectItems, List<Ref<SelectItem>>);  // the entries of the template, then the created ones
};
