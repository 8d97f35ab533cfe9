// Continues a picture beyond its left and right edges with mirrored copies, for screens that are wider than the
// picture. Used for scenery that can't be enlarged, because other objects stand in it. In a template, it stands
// inside the picture's element:
//
//   <Image sprite="backgrounds/ranks" size="1080 1040"> <Mirrored above="true"/> </Image>
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class Image;

class Mirrored : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, it belongs to the object of the element around it
  COMPONENT(Mirrored, Component);

  void activated() override { updateCopies(); }
  void update() override { updateCopies(); }

 private:
  void updateCopies();
  void addCopies();
  void addCopy(Vec2 direction);
  Sprite bareSprite() const;

  FIELD(above_, bool) = false;  // also continues the picture upwards, where a phone's screen can have a notch

  // If set, the copies at the sides show the sprite of this image: the same scenery without the things that must
  // not appear twice, such as those on the ground of an event map.
  FIELD(bare_, Ref<Image>);

  struct Copy {
    Ref<Image> image;
    bool isAtSide;  // to the left or right of the picture, or above such a copy
  };
  List<Copy> copies_;
};
