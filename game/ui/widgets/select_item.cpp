/*
 * Passes a touch on to SelectAction and changes the entry's look on request. A touch alone doesn't
 * mark the entry: a handler has to call ShowSelect, for example through SelectBox::ShowItem.
 */
#include "game/ui/widgets/select_item.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/localized_text.h"
#include "game/player/indicators/indicator_component.h"

DESCRIBE_COMPONENT(SelectItem);

void SelectItem::ShowSelect(bool state) {
  // Without a selectSwitch, the page isn't switched either.
  if (!selectSwitch || !_isUseSelectSwitch) return;

  show(selectSwitch, state);
  show(_page, state);
}

void SelectItem::ShowIcon(bool state) { show(iconImage, state); }

void SelectItem::SetIcon(const Sprite& sprite, bool nativeSize) {
  showSprite(iconImage, sprite);
  if (nativeSize && iconImage) iconImage->useNativeSize();
}

void SelectItem::SetName(const Text& localizationKey) {
  if (_nameText) _nameText->Init(localizationKey, /*uppercase=*/false);
}

void SelectItem::ShowNotification(bool state) { show(_notificationSwitch, state); }

void SelectItem::Deinit() {
  // After this, Select() runs no handler.
  SelectAction.clear();
  object().destroy();
}
