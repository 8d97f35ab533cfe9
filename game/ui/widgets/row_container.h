// A list of rows, which are all made from one template.
#pragma once
#include "engine/template/template.h"
#include "game/ui/widgets/row_info.h"

class RowContainer : public Component {
 public:
  COMPONENT(RowContainer, Component);

  // Create a row at the end of the list. They return null if the template is missing, or if its row isn't a T.
  Ref<RowInfo> Create();
  template <class T>
  Ref<T> Create() {
    return dynamic_cast<T*>(Create().get());
  }
  // These also destroy the rows.
  void Delete(const Ref<RowInfo>& row);
  void RemoveAll();
  const List<Ref<RowInfo>>& Infos() const { return _infos; }

 protected:
  FIELD(_infoPrefab, TemplateOf<RowInfo>);
  List<Ref<RowInfo>> _infos;
};
