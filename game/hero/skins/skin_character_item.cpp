#include "game/hero/skins/skin_character_item.h"

#include "engine/ui/ref_helpers.h"
#include "game/core/call.h"
#include "game/hero/items/item_controller.h"
#include "game/player/indicators/indicator_component.h"
#include "game/ui/loading/circle_loading.h"

DESCRIBE_COMPONENT(SkinCharacterItem);

void SkinCharacterItem::Init(const Text& skin) {
  _skin = skin;
  show(_loadingIcon, false);
  show(_icon, false);
  run(SetIcon(skin));
}

// Shows the portrait of the skin. If it isn't in memory, it is loaded first.
Task<> SkinCharacterItem::SetIcon(Text skin) {
  auto skinInfo = ItemController::GetPlayer(skin);
  if (!skinInfo) skinInfo = co_await LoadSkin(skin);

  // If Init() has been called for another skin during the download, this portrait isn't needed any more.
  if (!isAlive() || skin != _skin) co_return;

  show(_loadingIcon, false);
  if (skinInfo) showSprite(_icon, skinInfo->Icon());
}

// Loads the skin, and shows the progress of the download in place of the portrait.
Task<Ptr<PlayerInfo>> SkinCharacterItem::LoadSkin(const Text& skin) {
  auto handler = make<AddressableHandler>();
  if (_loadingIcon) _loadingIcon->Init(handler);
  return ItemController::GetPlayerTask(skin, untilDestroyed(), handler);
}

void SkinCharacterItem::SetActiveBg(bool state) {
  setColor(_bg, state ? _bgCurrentColor : _bgDefaultColor);
  show(_currentSwitch, state);
}
void SkinCharacterItem::SetSelectBoreder(bool state) { show(_selectSwitch, state); }

void SkinCharacterItem::clicked(const Pointer&) { CallIfSet(_clickAction); }
