/*
 * Switches the resource bar between its battle and menu positions. SetState first moves the bar
 * itself, then changes the anchors of the outer object around it.
 */
#include "game/ui/resources/resource_bar_toggle.h"

#include "game/ui/widgets/safe_area_game.h"

DESCRIBE_COMPONENT(ResourceBarToggle);

void ResourceBarToggle::created() {
  _instance = this;
  // Keeps a copy of the template's anchors, because the safe area replaces them in a battle and
  // the menu needs them back.
  _templatePlacement = object().placement();
}

// Moves the resource bar to its place in the battle or in the menu.
void ResourceBarToggle::SetState(BarState state) {
  switch (state) {
    case BarState::battle:
      PutBar(_posYBattle);
      AnchorToSafeArea();
      break;
    case BarState::menu:
      PutBar(_posYMenu);
      AnchorAsInTemplate();
      break;
  }
}

void ResourceBarToggle::AnchorToSafeArea() {
  if (_safeArea) _safeArea->Refresh();
}

void ResourceBarToggle::AnchorAsInTemplate() {
  auto placement = object().placement();
  // Restores only the anchors; the rest of the present placement stays.
  placement.anchorMin = _templatePlacement.anchorMin;
  placement.anchorMax = _templatePlacement.anchorMax;
  object().place(placement);
}

void ResourceBarToggle::PutBar(float y) { _resourceBar->setPosition({_resourceBar->position().x, y}); }
