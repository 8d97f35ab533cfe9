// Shows a button that opens the perks of a clan's fort, on the clan's page and popup. It can also show the fort's level
// and the number of tokens that the clan has ever received, but the present templates hide these numbers.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"

class Button;
class Label;
class ResourcePad;
struct Clan;

class FortBlock : public Component {
 public:
  COMPONENT(FortBlock, Component);

  void Init(const Ptr<Clan>& clan);
  void SetClickPerks(std::function<void()> action) { _clickPerksAction.set(std::move(action)); }

 private:
  void Draw();

  REQUIRED_FIELD(_level, Ref<Label>);
  FIELD(_tokenResPad, Ref<ResourcePad>);  // only the own clan shows its tokens
  REQUIRED_FIELD(_perksButton, Ref<Button>);
  REQUIRED_FIELD(_closeSwitch, Ref<SceneObject>);  // shown if the clan has no fort
  REQUIRED_FIELD(_openSwitch, Ref<SceneObject>);
  Ptr<Clan> _clan;
  Action<> _clickPerksAction;
};
