#include "game/awards/chest_contents.h"

#include "game/config/app_settings.h"
#include "game/config/files/chests_setting_data.h"
#include "game/ui/slots/slot_container.h"

namespace {
// Returns how much of an award a chest contains. Some amounts depend on the player, so the server sends them in
// `preview`. Returns nothing if `preview` lacks such an amount.
std::optional<uint64_t> AmountOf(const ChestInfoAward& award, const Ptr<ChestPreviewPack>& preview) {
  bool dependsOnPlayer = award.isDinamic;
  if (!dependsOnPlayer) return award.Value;

  const auto* amount = preview ? preview->Get(award.awardType) : nullptr;
  if (!amount) return {};
  return amount->value;
}
}  // namespace

// Creates a slot for each award in the chest. If an amount depends on the player and the server hasn't sent it yet,
// leaves this award out. Returns false if there is no chest of this type.
bool ListChestContents(SlotContainer& slots, ChestType type, const Ptr<ChestPreviewPack>& preview) {
  slots.RemoveAll();
  auto chest = AppSettings::Chests()->GetByType(type);
  if (!chest) return false;

  for (const auto& award : chest->infoAwards) {
    if (!award->IsShow || award->awardType == AwardType::none) continue;

    auto amount = AmountOf(*award, preview);
    bool isAmountKnown = amount.has_value();
    if (isAmountKnown) slots.Create(award, *amount);
  }
  return true;
}
