// A list of rows, which are all made from one template.
//
//   auto row = _rows->Create<TopRow>();      // or Create(), if the template is a plain RowInfo
#pragma once
#include "engine/template/template.h"
#include "game/ui/widgets/row_info.h"

class RowContainer : public Component {
 public:
  COMPONENT(RowContainer, Component);

  // Add a row at the end of the list. Return null if there is no template, or if the new row isn't of the class T.
  Ref<RowInfo> Create();
  template <class T>
  Ref<T> Create() {
    return dynamic_cast<T*>(Create().get());
  }
  // Remove one row or all rows from the list, and destroy them.
  void Delete(const Ref<RowInfo>& row);
  void RemoveAll();
  const List<Ref<RowInfo>>& Infos() const { return _infos; }

 protected:
  FIELD(_infoPrefab, TemplateOf<RowInfo>);
  List<Ref<RowInfo>> _infos;
};
