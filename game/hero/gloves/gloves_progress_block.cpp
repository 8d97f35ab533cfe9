#include "game/hero/gloves/gloves_progress_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/events/game_event_controller.h"
#include "game/hero/gloves/glove_controller.h"
#include "game/player/main_server_data.h"
#include "game/ui/slots/gloves_slot.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(GlovesProgressBlock);

void GlovesProgressBlock::SetProgress(const Ptr<GlovesData>& gloves, ResourceType partType) {
  uint64_t have = MainServerData::Own()->GetResource(gloves ? partType : ResourceType::common_resource);
  Show(gloves, partType, {have, have});
}

void GlovesProgressBlock::ShowGain(const AwardItem& parts) {
  Ptr<GlovesData> gloves;
  if (parts.ResourceType != ResourceType::common_resource) {
    gloves = make<GlovesData>(*MainServerData::Own()->EventGloves());
    gloves->lvl = parts.LevelBefore;
  }
  auto had = parts.AmountBefore.value_or(0);
  Show(gloves, parts.ResourceType, {had, had + parts.Value()});
}

void GlovesProgressBlock::Show(const Ptr<GlovesData>& gloves, ResourceType partType, Way way) {
  if (!gloves) partType = ResourceType::common_resource;
  bool isScraps = partType == ResourceType::common_resource;
  show(_partSwitch, isScraps);
  show(_glovesSlot, !isScraps);
  showSprite(_partImage, IconSetting::Icons().resourcePad.Get(partType));
  if (!isScraps) return ShowEventGloves(*gloves, partType, way);
  _partProgressBar->RunUp(AppSettings::Global()->workshop_resources_limit, way.from, way.to);
  SetTooltip(_resourceButton, LocalizeKey::GetResourceName(partType));
  SetTooltip(_partButton, LocalizeKey::GetResourceName("gloves"));
}

void GlovesProgressBlock::ShowEventGloves(const GlovesData& gloves, ResourceType partType, Way way) {
  SetTooltip(_resourceButton, GameEventController::GetResourceName(nameOf(partType)));
  auto entry = AppSettings::Gloves()->GetById(gloves.id);
  if (!entry) return;
  _partProgressBar->RunUp(static_cast<uint64_t>(GameEventController::GlovesPartLimit(gloves.lvl)), way.from, way.to);
  _glovesSlot->Init(entry);
  _glovesSlot->SetLevel(gloves.NextLevel());
  _glovesSlot->SelectAction.set([entry](Ref<ISlot>) { GloveController::ShowNextStar(entry); });
}

void GlovesProgressBlock::SetTooltip(const Ref<Button>& button, const Text& text) {
  setClick(button, this, [button, text] { Tooltip::Show(button, text); });
}
