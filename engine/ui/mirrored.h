// Continues a picture beyond its edges as a mirror would, for scenery that must keep its size because things stand in
// it: to both sides, which wide screens show, and with `above` into the room behind a notch.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class Image;

class Mirrored : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(Mirrored, Component);

  void activated() override { follow(); }
  void update() override { follow(); }

 private:
  void follow();
  void addReflection(Vec2 side);
  Sprite bareSides() const;

  FIELD(above_, bool) = false;
  FIELD(bare_, Ref<Image>);      // what the sides show in its place

  List<Ref<Image>> reflections_;
};
