// A fighter put together from the parts of a body: "fighters/hero". The figure stands on its object's place, facing right, and
// is measured in world units; a negative scale turns it round. Every part hangs at its joint, an object of its own that
// animations move: what the torso does, head and arms do, too.
#pragma once
#include "engine/draw/draw_list.h"
#include "engine/scene/component.h"

struct BodyPart {
  RECORD(BodyPart);
  FIELD(part, Text);
  FIELD(file, Text);
  FIELD(box, List<float>);         // left, top, width, height in the body's drawing space, where y points down
  FIELD(pivot, List<float>);
  FIELD(parent, Text);             // whose movements it follows
  FIELD(move, List<float>);        // the pose at rest
  FIELD(rotate, float) = 0;        // clockwise
  FIELD(tint, Color);
};

// A movement that a part repeats while the fighter stands.
struct IdleMotion {
  RECORD(IdleMotion);
  FIELD(part, Text);
  FIELD(property, Text);           // "x", "y" (down), "rotate" (clockwise)
  FIELD(from, float) = 0;
  FIELD(to, float) = 0;
  FIELD(ms, float) = 0;
  FIELD(delay_ms, float) = 0;
  FIELD(ease, Text);
  FIELD(repeat, Text);
};

struct Assembly {
  RECORD(Assembly);
  FIELD(space, List<float>);
  FIELD(ground, List<float>);      // stands on the floor
  FIELD(parts, List<BodyPart>);    // in drawing order
  FIELD(idle, List<IdleMotion>);

  // That of "fighters/hero"; null when there is none or it is broken.
  static Ptr<Assembly> of(const Text& fighter);
};

class FighterFigure : public Component {
 public:
  COMPONENT(FighterFigure, Component);

  const Text& fighter() const { return fighter_; }
  void setFighter(const Text& path);             // "fighters/hero"
  // Takes a part ("head", "glove", "torso", "arm", "leg") from another fighter, wherever it occurs.
  void wear(const Text& part, const Text& fighter);

  // The joint of a part ("glove_near"): its placement at rest is what animations start from.
  Ref<SceneObject> joint(std::string_view part) const;
  const Placement& rest(std::string_view part) const;
  const Ptr<Assembly>& assembly() const { return assembly_; }
  Vec2 size() const { return size_; }            // of the body at rest, in world units

  const Color& color() const { return color_; }
  void setColor(const Color& color);

  void created() override;
  void draw(DrawList& list) override;

 private:
  struct Limb {
    Text part, file;
    Sprite sprite;
    Box box;                                     // around the joint
    Color tint;
    Ref<SceneObject> joint;
    Placement rest;
  };
  void build();
  const Limb* find(std::string_view part) const;

  FIELD(fighter_, Text);
  FIELD(color_, Color);
  Ptr<Assembly> assembly_;
  Ref<SceneObject> body_;
  List<Limb> limbs_;
  Vec2 size_;
};
