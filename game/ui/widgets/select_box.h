// A strip of entries of which one is selected: tabs, filters, pages.
#pragma once
#include "engine/template/template.h"
#include "game/ui/widgets/select_item.h"

class SelectBox : public Component {
 public:
  COMPONENT(SelectBox, Component);

  Ref<SelectItem> CreateItem();
  template <class T>
  Ref<T> CreateItem() {
    return dynamic_cast<T*>(CreateItem().get());
  }
  void RemoveItem(const Ref<SelectItem>& item);
  void RemoveItems();
  void ShowItem(const Ref<SelectItem>& item);              // this one alone looks selected; nothing selects none
  const List<Ref<SelectItem>>& Items() const { return _selectItems; }

 protected:
  FIELD(selectItemPrefab, TemplateOf<SelectItem>);
  FIELD(_container, Ref<SceneObject>);                     // else its own object
  FIELD(_selectItems, List<Ref<SelectItem>>);              // those of the template, then the created ones
};
