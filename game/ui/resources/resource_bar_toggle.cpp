#include "game/ui/resources/resource_bar_toggle.h"

#include "game/ui/widgets/safe_area_game.h"

DESCRIBE_COMPONENT(ResourceBarToggle);

void ResourceBarToggle::created() {
  _instance = this;
  _ownPlacement = object().placement();
}

// Moves the resource bar to its place in the battle or in the menu.
void ResourceBarToggle::SetState(BarState state) {
  switch (state) {
    case BarState::battle:
      PutBar(_posYBattle);
      if (_safeArea) _safeArea->Refresh();  // anchors this object to the safe area of the screen
      break;
    case BarState::menu:
      PutBar(_posYMenu);
      RestoreAnchors();  // undoes _safeArea->Refresh()
      break;
  }
}

// In a battle, this object is anchored to the safe area of the screen. In the menu, it gets the anchors of
// its template back.
void ResourceBarToggle::RestoreAnchors() {
  auto placement = object().placement();
  placement.anchorMin = _ownPlacement.anchorMin;
  placement.anchorMax = _ownPlacement.anchorMax;
  object().place(placement);
}

void ResourceBarToggle::PutBar(float y) { _resourceBar->setPosition({_resourceBar->position().x, y}); }
