#include "game/awards/chest_contents.h"

#include "game/config/app_settings.h"
#include "game/config/files/chests_setting_data.h"
#include "game/ui/slots/slot_container.h"

// The configuration lists what a chest contains. Amounts that depend on the player come
// from the server, in `preview`.
bool ListChestContents(SlotContainer& slots, ChestType type, const Ptr<ChestPreviewPack>& preview) {
  slots.RemoveAll();
  auto chest = AppSettings::Chests()->GetByType(type);
  if (!chest) return false;

  for (const auto& award : chest->infoAwards) {
    if (!award->IsShow || award->awardType == AwardType::none) continue;

    bool dependsOnPlayer = award->isDinamic;
    if (!dependsOnPlayer) {
      slots.Create(award, award->Value);
      continue;
    }

    const auto* amount = preview ? preview->Get(award->awardType) : nullptr;
    if (amount) slots.Create(award, amount->value);
  }
  return true;
}
