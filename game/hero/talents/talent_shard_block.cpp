#include "game/hero/talents/talent_shard_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(TalentShardBlock);

void TalentShardBlock::Init(const Ptr<MainPack>& main) {
  object().setActive(main->IsMy);
  if (!main->IsMy) return;

  setClick(_infoButton, this, [this] { CallIfSet(_clickInfoAction); });

  // The bar shows how many shards the player has, out of those that he needs for a talent point.
  _progressBar->Init(AppSettings::Global()->hunt_peaces_for_talent);
  _progressBar->SetValue(main->GetResource(ResourceType::tal_pcs));

  setClick(_talentButton, this, [this] { Tooltip::Show(_talentButton, LocalizeKey::GetResourceName("one_talent")); });
}
