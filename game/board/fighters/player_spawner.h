// Shows a fighter in a menu: the hero at home, a rival, a skin to choose. Its container is in world units: give it a
// scale.
#pragma once
#include "engine/core/action.h"
#include "game/board/fighters/character.h"

class CircleLoading;
struct MainPack;

class PlayerSpawner : public Component {
 public:
  COMPONENT(PlayerSpawner, Component);

  // Gives the fighter the body of his skin, and what he wears; `done` runs when he is to be seen: at once when all is
  // loaded. What can't be fetched is left out. A later call for the same fighter takes the place of one that still
  // waits.
  void Init(const Keep<Character>& character, const Text& skin, const List<Ptr<ItemData>>& items, int glovesId,
            int bannerId, const std::function<void()>& done = nullptr);
  // A player's hero, with all that he wears.
  void Init(const Keep<Character>& character, const MainPack& hero, const std::function<void()>& done = nullptr);
  Ref<SceneObject> Container() const { return _container ? _container : Ref<SceneObject>(object()); }

  Action<> ActivationAction;

  void activated() override { ActivationAction(); }

 private:
  Task<> InitCharacter(Keep<Character> character, Outfit outfit, std::function<void()> done);
  Task<> PreloadTask(Keep<Character> character, Outfit outfit);
  void SetCharacter(Character& character, const Outfit& outfit, const std::function<void()>& done);
  void HideLoading();

  FIELD(_loading, Ref<CircleLoading>);
  FIELD(_container, Ref<SceneObject>);  // else its own object
  FIELD(_reverseX, bool) = false;
  FIELD(_isHideGloves, bool) = false;
  FIELD(_startAnimation, Text);  // a parameter of the animator: "idle_glove", "idle_select", "victory"
  Ptr<AddressableHandler> _handler = make<AddressableHandler>();
  int _loads = 0;  // under way
};
