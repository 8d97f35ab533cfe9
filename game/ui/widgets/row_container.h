// Makes rows from one template and keeps their order.
#pragma once
#include "engine/template/template.h"
#include "game/ui/widgets/row_info.h"

class RowContainer : public Component {
 public:
  COMPONENT(RowContainer, Component);

  Ref<RowInfo> Create();
  template <class T>
  Ref<T> Create() {
    return dynamic_cast<T*>(Create().get());
  }
  void Delete(const Ref<RowInfo>& row);
  void RemoveAll();
  const List<Ref<RowInfo>>& Infos() const { return _infos; }

 protected:
  FIELD(_infoPrefab, TemplateOf<RowInfo>);
  List<Ref<RowInfo>> _infos;
};
