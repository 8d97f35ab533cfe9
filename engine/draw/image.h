// Shows a sprite in its object's rectangle:
//
//   <Image sprite="resources/coins" size="80 80"/>
//
// Without a sprite it shows nothing. A sprite with a fixed border (Sprite::inset) is drawn as a frame: the border
// keeps its width, and the middle stretches.
//
// Usually, the attribute `color` tints the sprite: its colours are multiplied by this colour. With dyes="true", the
// sprite is turned grey first, so that the colour replaces the sprite's own colours.
#pragma once
#include "engine/draw/colored.h"
#include "engine/draw/draw_list.h"

class Image : public Colored {
 public:
  COMPONENT(Image, Colored);

  const Sprite& sprite() const { return sprite_; }
  void setSprite(const Sprite& sprite);
  Sprite shownSprite() const;  // the sprite, or its grey version if dyes="true" and the colour isn't white

  // In which direction the sprite is filled if only a part of it is shown, as in a progress bar.
  FillMode fill() const { return fill_; }
  void setFill(FillMode mode);
  void setFillAmount(float share);  // how much of the sprite is shown, from 0 to 1

  // Gives the object the sprite's own size.
  void useNativeSize();

  void created() override;
  void draw(DrawList& list) override;

 private:
  float borderScale(float height) const;

  FIELD(sprite_, Sprite);
  FIELD(fill_, FillMode) = FillMode::whole;
  FIELD(fillAmount_, float) = 1;
  FIELD(fillReversed_, bool) = false;
  FIELD(keepAspect_, bool) = false;  // shows the sprite undistorted, as large as fits, in the middle
  FIELD(nativeSize_, bool) = false;  // gives the object the size of each new sprite
  FIELD(dyes_, bool) = false;        // the colour replaces the sprite's colours instead of tinting them
  FIELD(corner_, float) = 0;         // scales a frame's border; 0: chosen by the kind of frame and its height
};

// A rectangle of one colour.
class ColorBox : public Colored {
 public:
  COMPONENT(ColorBox, Colored);
  void draw(DrawList& list) override;

 private:
  FIELD(isBackdrop_, bool) = false;  // the background of a screen that hides all others, see DrawList::backdrop()
};
