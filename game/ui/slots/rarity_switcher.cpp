/*
 * Switches the listed objects entry by entry; a rarity without an entry hides them all.
 */
#include "game/ui/slots/rarity_switcher.h"

#include "engine/ui/ref_helpers.h"

DESCRIBE(RarityObject);
DESCRIBE_COMPONENT(RaritySwitcher);

void RaritySwitcher::Set(RarityType rarity) {
  for (const auto& entry : _rarityObjects) show(entry._switchObjects, entry._rarityType == rarity);
}
