#include "game/events/event_award_screens.h"

#include "engine/motion/particles.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/events/game_event_controller.h"
#include "game/hero/gloves/glove_controller.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/gloves/gloves_award_screens.h"
#include "game/hero/gloves/gloves_progress_block.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/charge_resource_pad.h"
#include "game/ui/slots/gloves_slot.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(ScreenEventTicketPopup);
DESCRIBE_COMPONENT(ScreenGlovesPartsPopup);
DESCRIBE_COMPONENT(ScreenMeteoritePopup);
DESCRIBE_COMPONENT(ScreenSpinPopup);
DESCRIBE_COMPONENT(ScreenHuntPassCommonPopup);
DESCRIBE_COMPONENT(ScreenHuntPassPremiumPopup);

void ScreenEventTicketPopup::Fill(const Ptr<AwardItem>& award) {
  auto type = award->ResourceType;
  if (type != ResourceType::none) ShowResourceType(type);
  _resourcePad->CountUp(award->Value());
}

// Shows the name and the picture of the resource.
void ScreenEventTicketPopup::ShowResourceType(ResourceType type) {
  _resourcePad->Init(type);
  showSprite(_resourceImage, IconSetting::Icons().resourceScreen.Get(type));
  SetParticularSprite(type);  // sets the icon of the particles, in spite of its name

  // Each event has its own names for its tickets and its material.
  bool isNamedByEvent = type == ResourceType::event_tickets || type == ResourceType::gloves_resource;
  Text name = isNamedByEvent ? GameEventController::GetResourceName(nameOf(type)) : LocalizeKey::GetResourceName(type);
  _resourceName->setText(name);
}

void ScreenEventTicketPopup::SetParticularSprite(ResourceType type) {
  auto icon = IconSetting::Icons().resourcePad.Get(type);
  if (icon) _particularSystem->setSprite(icon);
}

void ScreenGlovesPartsPopup::Fill(const Ptr<AwardItem>& award) {
  auto type = award->ResourceType;
  _resourcePad->Init(type, award->Value());
  _resourceName->setText(GameEventController::GetResourceName(nameOf(type)));
  showSprite(_resourceImage, IconSetting::Icons().resourcePad.Get(type));
  _progressBlock->ShowGain(*award);
}

// Says how much material is missing for the gloves, and what they do. If the player owns them already, it says this
// of their next star.
Text ScreenGlovesPartsPopup::UseOf(const AwardItem& award) const {
  bool isOwned = award.LevelBefore > 0;
  Text missing = MissingText(isOwned ? "glove_star" : "gloves");
  auto gloves = AppSettings::Gloves()->GetById(MainServerData::Own()->EventGloves()->id);
  if (missing.empty() || !gloves) return AmountAwardScreen::UseOf(award);

  int nextStar = award.LevelBefore + 1;
  return missing + "\n" + FirstPerk(*gloves, nextStar);
}

void ScreenMeteoritePopup::Fill(const Ptr<AwardItem>& award) {
  _resourcePad->Init(award->ResourceType);
  _resourcePad->CountUp(award->Value());
  _resourceName->setText(LocalizeKey::GetResourceName(award->ResourceType));
  run(ShowGloves());

  // The bar rises from the amount before the award to the present amount, which already contains the award.
  auto limit = static_cast<uint64_t>(AppSettings::Global()->hunt_gold_parts_limit);
  uint64_t amount = MainServerData::Own()->GetResource(award->ResourceType);
  uint64_t amountBefore = amount - std::min(amount, award->Value());
  show(_completeSwitch, amount >= limit);
  _progressBar->RunUp(limit, amountBefore, amount);
}

// Says how much material is missing for the gloves, and what they do.
Text ScreenMeteoritePopup::UseOf(const AwardItem& award) const {
  Text missing = MissingText("gloves");
  auto gloves = AppSettings::Gloves()->GetByKeyword(_glovesKeyword);
  if (missing.empty() || !gloves) return AmountAwardScreen::UseOf(award);

  return missing + "\n" + FirstPerk(*gloves, /*stars=*/1);
}

// Shows the gloves that the player gets for the material that he has won. A tap on the gloves opens their
// description.
Task<> ScreenMeteoritePopup::ShowGloves() {
  auto gloves = AppSettings::Gloves()->GetByKeyword(_glovesKeyword);
  show(_glovesSlot, gloves != nullptr);
  if (!gloves) co_return;

  _glovesSlot->Init(gloves);
  _glovesSlot->HideStars(true);
  _glovesSlot->SelectAction.set([gloves](Ref<ISlot>) { GloveController::OpenGlovesInfo(gloves); });

  // The picture may have to be downloaded first. The player may close this screen in the meantime.
  auto look = co_await GloveInfo::GetGlovesTask(gloves->keyword, untilDestroyed(), /*handler=*/nullptr);
  if (look && isAlive()) _glovesSlot->SetIcon(look->icon);
}

void ScreenHuntPassCommonPopup::Fill(const Ptr<AwardItem>& award) {
  _resourceName->setText(LocalizeKey::GetResourceName(award->AwardType));

  bool isMapEvent = GameEventController::EventType() == GameEventType::eventmap;
  _reviewText->setText(JsonLocalization::Extra(isMapEvent ? "Event.Pass.eventmap_review" : "Event.Pass.hunt_review"));
  show(_mapPictures, isMapEvent);
  show(_huntPictures, !isMapEvent);
}
