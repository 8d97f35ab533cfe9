#include "game/hero/gloves/gloves_progress_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/events/game_event_controller.h"
#include "game/hero/gloves/glove_controller.h"
#include "game/player/main_server_data.h"
#include "game/ui/slots/gloves_slot.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(GlovesProgressBlock);

void GlovesProgressBlock::SetProgress(const Ptr<GlovesData>& gloves, ResourceType partType) {
  auto shownType = gloves ? partType : ResourceType::common_resource;
  uint64_t amount = MainServerData::Own()->GetResource(shownType);
  Show(gloves, shownType, {.from = amount, .to = amount});
}

void GlovesProgressBlock::ShowGain(const AwardItem& parts) {
  // The player's state already contains the award, so the gloves may have a new star there. But the block must show
  // their stars from before the award.
  Ptr<GlovesData> glovesBefore;
  bool isForEventGloves = parts.ResourceType != ResourceType::common_resource;
  if (isForEventGloves) {
    glovesBefore = make<GlovesData>(*MainServerData::Own()->EventGloves());
    glovesBefore->lvl = parts.LevelBefore;
  }

  uint64_t amountBefore = parts.AmountBefore.value_or(0);
  Show(glovesBefore, parts.ResourceType, {.from = amountBefore, .to = amountBefore + parts.Value()});
}

// Shows how much material the player has: either for the event's gloves, or `common_resource` for the workshop.
void GlovesProgressBlock::Show(const Ptr<GlovesData>& eventGloves, ResourceType material, Progress progress) {
  bool isForEventGloves = eventGloves && material != ResourceType::common_resource;
  show(_partSwitch, !isForEventGloves);  // a picture of gloves, in the place of _glovesSlot
  show(_glovesSlot, isForEventGloves);
  show(_materialText, isForEventGloves);

  if (isForEventGloves) ShowEventGloves(*eventGloves, material, progress);
  else ShowWorkshopMaterial(progress);
}

// Shows how much `common_resource` the player has. The workshop needs a fixed amount to make a pair of gloves.
void GlovesProgressBlock::ShowWorkshopMaterial(Progress progress) {
  showSprite(_partImage, IconSetting::Icons().resourcePad.Get(ResourceType::common_resource));
  _partProgressBar->RunUp(AppSettings::Global()->workshop_resources_limit, progress.from, progress.to);
  SetTooltip(_resourceButton, LocalizeKey::GetResourceName(ResourceType::common_resource));
  SetTooltip(_partButton, LocalizeKey::GetResourceName("gloves"));
}

// Shows the gloves as they will be with one more star, and how much of the material for this star the player has.
void GlovesProgressBlock::ShowEventGloves(const GlovesData& gloves, ResourceType material, Progress progress) {
  showSprite(_partImage, IconSetting::Icons().resourcePad.Get(material));
  Text materialName = GameEventController::GetResourceName(nameOf(material));
  SetTooltip(_resourceButton, materialName);
  bool areNew = gloves.lvl == 0;  // the player doesn't own these gloves yet
  if (_materialText) {
    _materialText->Init(areNew ? _newGlovesKey : _nextStarKey, /*uppercase=*/false);
    _materialText->SetValue(materialName);
  }

  auto info = AppSettings::Gloves()->GetById(gloves.id);
  if (!info) return;

  auto neededForNextStar = static_cast<uint64_t>(GameEventController::GlovesPartLimit(gloves.lvl));
  _partProgressBar->RunUp(neededForNextStar, progress.from, progress.to);

  _glovesSlot->Init(info);
  // New gloves come with their first star, so this star is shown full. Each later star is shown hollow, because the
  // player still lacks it.
  if (areNew) _glovesSlot->SetLevel(gloves.NextLevel());
  else _glovesSlot->SetNextLevel(gloves.NextLevel());
  _glovesSlot->SelectAction.set([info](Ref<ISlot>) { GloveController::OpenGlovesInfo(info); });
}

void GlovesProgressBlock::SetTooltip(const Ref<Button>& button, const Text& text) {
  setClick(button, this, [button, text] { Tooltip::Show(button, text); });
}
