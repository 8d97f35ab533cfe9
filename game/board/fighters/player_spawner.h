// Loads and shows a fighter in a menu: the hero on the home page, another player, or a skin to choose.
//
//   _spawner->Init(_character, skin, items, glovesId, bannerId, [this] { ShowButtons(); });
//
// Bodies are measured in world units, so give the container a scale, for example 68.
#pragma once
#include "engine/core/action.h"
#include "game/board/fighters/character.h"

class CircleLoading;
struct MainPack;

class PlayerSpawner : public Component {
 public:
  COMPONENT(PlayerSpawner, Component);

  // Shows the character with this skin and equipment. An id of -1 means no gloves or no banner. If something must
  // be loaded first, returns at once, and the character appears later. Calls `done` when the character is visible.
  // Equipment that can't be loaded isn't shown. A second call for the same character cancels the first if that is
  // still loading.
  void Init(const Keep<Character>& character, const Text& skin, const List<Ptr<ItemData>>& items, int glovesId,
            int bannerId, const std::function<void()>& done = nullptr);
  // Shows the hero of a player with everything that the hero wears.
  void Init(const Keep<Character>& character, const MainPack& hero, const std::function<void()>& done = nullptr);
  Ref<SceneObject> Container() const { return _container ? _container : Ref<SceneObject>(object()); }

  Action<> ActivationAction;  // called whenever this component becomes visible

  void activated() override { ActivationAction(); }

 private:
  Task<> InitCharacter(Keep<Character> character, Outfit outfit, unsigned request, std::function<void()> done);
  Task<> Load(Keep<Character> character, Outfit outfit, unsigned request);
  bool IsWanted(const Character& character, unsigned request) const;
  Task<> PreloadTask(Keep<Character> character, Outfit outfit);
  void SetCharacter(Character& character, const Outfit& outfit, const std::function<void()>& done);
  void HideLoading();

  FIELD(_loading, Ref<CircleLoading>);
  FIELD(_container, Ref<SceneObject>);  // the parent of the body; by default, this component's own object
  FIELD(_reverseX, bool) = false;  // the character looks to the left
  FIELD(_isHideGloves, bool) = false;
  FIELD(_isHideBanner, bool) = false;  // set this for a pose with raised arms, which would cover the banner
  FIELD(_startAnimation, Text);  // a parameter of the animator: for example "victory", or "present"
  Ptr<AddressableHandler> _handler = make<AddressableHandler>();
  int _loads = 0;  // how many calls of Init are still loading
};
