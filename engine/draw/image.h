// A sprite in the object's rectangle. Frames keep their border's width and stretch in between; no sprite shows nothing.
#pragma once
#include "engine/draw/colored.h"
#include "engine/draw/draw_list.h"

class Image : public Colored {
 public:
  COMPONENT(Image, Colored);

  const Sprite& sprite() const { return sprite_; }
  void setSprite(const Sprite& sprite);

  FillMode fill() const { return fill_; }
  void setFill(FillMode mode);
  void setFillAmount(float share);  // 0 to 1

  // Gives the object the sprite's own size.
  void useNativeSize();

  void created() override;
  void draw(DrawList& list) override;

 private:
  FIELD(sprite_, Sprite);
  FIELD(fill_, FillMode) = FillMode::whole;
  FIELD(fillAmount_, float) = 1;
  FIELD(fillReversed_, bool) = false;
  FIELD(keepAspect_, bool) = false;  // as large as fits, centred
  FIELD(nativeSize_, bool) = false;  // the object always has the sprite's own size
  FIELD(corner_, float) = 0;  // scale of a frame's border; 0: as its kind and height ask
};

// A rectangle of one colour.
class ColorBox : public Colored {
 public:
  COMPONENT(ColorBox, Colored);
  void draw(DrawList& list) override;
};
