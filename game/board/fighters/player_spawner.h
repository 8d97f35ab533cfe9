// Shows a fighter in a menu: the hero at home, a rival, a skin to choose.
#pragma once
#include "game/board/fighters/character.h"
#include "game/core/item_data.h"

class PlayerSpawner : public Component {
 public:
  COMPONENT(PlayerSpawner, Component);

  // Gives the fighter the body of his skin, and what he wears; `done` runs when he is to be seen.
  void Init(const Keep<Character>& character, const Text& skin, const List<Ptr<ItemData>>& items, int glovesId, int bannerId,
            const std::function<void()>& done);

 private:
  FIELD(_container, Ref<SceneObject>);           // else its own object
};
