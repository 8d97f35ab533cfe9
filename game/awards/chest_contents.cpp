#include "game/awards/chest_contents.h"

#include "game/config/app_settings.h"
#include "game/config/files/chests_setting_data.h"
#include "game/ui/slots/slot_container.h"

bool ListChestContents(SlotContainer& squares, ChestType type, const Ptr<ChestPreviewPack>& preview) {
  squares.RemoveAll();
  auto chest = AppSettings::Chests()->GetByType(type);
  if (!chest) return false;
  for (const auto& line : chest->infoAwards) {
    if (!line->IsShow || line->awardType == AwardType::none) continue;
    if (!line->isDinamic) squares.Create(line, line->Value);
    else if (const auto* told = preview ? preview->Get(line->awardType) : nullptr) squares.Create(line, told->value);
  }
  return true;
}
