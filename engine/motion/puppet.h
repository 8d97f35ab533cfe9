// A body folded from flat parts: the fighters. It stands with its feet on its object's place and looks to the right; one
// that looks left has a negative scale. Its parts are objects below it, named as in "assembly.json" beside their pictures:
// head, torso, arm_near, glove_near … and "whole" for all of them. Animators move them in pixels of the drawing.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class Puppet : public Component {
 public:
  COMPONENT(Puppet, Component);

  const Text& body() const { return body_; }
  void setBody(const Text& body);                // "fighters/hero"
  // Takes one part from another body: its gloves, its head. It keeps its place and its motion.
  void takePart(std::string_view part, const Text& body);

  // Makes its parts unless they are there; that happens by itself when it is first shown.
  void assemble();

  void created() override { assemble(); }

 private:
  void build();

  FIELD(body_, Text);
  Ref<SceneObject> parts_;
};
