// Shows a number as a row of dots, for example how many battles have been won.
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

  // Creates `count` dots. All are dark at first.
  void Init(int count);
  // Lights the first `count` dots.
  void SetLevel(int count);

 private:
  FIELD(_itemPrefab, TemplateOf<DotProgressItem>);
  List<Ref<DotProgressItem>> _items;
};
