/*
 * Shows the player's `legendary_part` amount on a bar whose maximum comes from the global
 * settings. ShowGain() runs Init() first, because that sets the maximum and the tooltip, and then
 * replaces the current value by the one before the award.
 */
#include "game/hero/jewelry/jewelry_progress_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_server_data.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(JewelryProgressBlock);

void JewelryProgressBlock::Init(const MainPack& main) {
  // A negative setting would become a huge maximum in the cast to uint64_t.
  int partsNeeded = std::max(AppSettings::Global()->jewelry_collection_parts_cnt, 0);
  _partProgressBar->Init(static_cast<uint64_t>(partsNeeded));
  _partProgressBar->SetValue(main.GetResource(ResourceType::legendary_part));
  setClick(_partButton, this,
           [this] { Tooltip::Show(_partButton, LocalizeKey::GetResourceName(AwardType::legendary_jewelry)); });
}

void JewelryProgressBlock::ShowGain(const AwardItem& parts) {
  const auto& main = *MainServerData::Own();
  Init(main);

  // With 30 parts before and 5 new ones, the bar goes from 30 to 35.
  uint64_t amountBefore = parts.AmountBefore.value_or(main.GetResource(ResourceType::legendary_part));
  _partProgressBar->SetValue(amountBefore);
  _partProgressBar->ChangeValue(amountBefore + parts.Value());
  _partProgressBar->OverallSlider();  // moves the bar
}
