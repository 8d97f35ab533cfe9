// A row of dots, the first ones lit: which page, how many battles won.
#pragma once
#include "engine/template/template.h"

class DotProgressItem : public Component {
 public:
  COMPONENT(DotProgressItem, Component);
  void SetActive(bool state);

 private:
  FIELD(_activeSwitch, Ref<SceneObject>);
};

class DotProgress : public Component {
 public:
  COMPONENT(DotProgress, Component);

  void Init(int count);                                    // so many dots from now on, none lit
  void SetLevel(int count);

 private:
  FIELD(_itemPrefab, TemplateOf<DotProgressItem>);
  List<Ref<DotProgressItem>> _items;
};
