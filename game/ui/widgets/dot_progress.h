// A row of dots that shows a number: with 2 of 3 won battles, two of the three dots are lit.
//
//   _dots->Init(3);
//   _dots->SetLevel(2);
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

  // Replaces the row by `count` dots. None of them is lit.
  void Init(int count);
  // Lights the first `count` dots.
  void SetLevel(int count);

 private:
  FIELD(_itemPrefab, TemplateOf<DotProgressItem>);
  List<Ref<DotProgressItem>> _items;
};
