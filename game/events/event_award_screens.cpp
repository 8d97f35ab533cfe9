#include "game/events/event_award_screens.h"

#include "engine/motion/particles.h"
#include "engine/ui/parts.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/events/game_event_controller.h"
#include "game/hero/gloves/gloves_progress_block.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/charge_resource_pad.h"

DESCRIBE_COMPONENT(ScreenEventTicketPopup);
DESCRIBE_COMPONENT(ScreenGlovesPartsPopup);
DESCRIBE_COMPONENT(ScreenSpinPopup);
DESCRIBE_COMPONENT(ScreenHuntPassCommonPopup);
DESCRIBE_COMPONENT(ScreenHuntPassPremiumPopup);

namespace {
const AwardScreen::For<ScreenEventTicketPopup> tickets{AwardType::event_tickets};
const AwardScreen::For<ScreenGlovesPartsPopup> material{AwardType::gold_parts, AwardType::gloves_resource};
const AwardScreen::For<ScreenSpinPopup> pulls{AwardType::free_spins};
const AwardScreen::For<ScreenHuntPassCommonPopup> plainPass{AwardType::hunt_pass_common};
const AwardScreen::For<ScreenHuntPassPremiumPopup> goldenPass{AwardType::hunt_pass_premium};

constexpr uint64_t leastToCount = 11;      // smaller amounts are there at once
constexpr float countSeconds = 1;
}  // namespace

void ScreenEventTicketPopup::Fill(const Ptr<AwardItem>& award) {
  if (auto type = award->ResourceType; type != ResourceType::none) {
    _resourcePad->Init(type);
    setSprite(_resourceImage, IconSetting::Icons().resourceScreen.Get(type));
    bool isEventsOwn = type == ResourceType::event_tickets || type == ResourceType::gloves_resource;
    _resourceName->setText(isEventsOwn ? GameEventController::GetResourceName(nameOf(type)) : LocalizeKey::GetResourceName(type));
    SetParticularSprite(type);
  }
  _resourcePad->Change(award->Value(), award->Value() < leastToCount ? 0 : countSeconds);
}

void ScreenEventTicketPopup::SetParticularSprite(ResourceType type) {
  if (auto icon = IconSetting::Icons().resourcePad.Get(type)) _particularSystem->setSprite(icon);
}

void ScreenGlovesPartsPopup::Fill(const Ptr<AwardItem>& award) {
  auto type = award->ResourceType;
  _resourcePad->Init(type, award->Value());
  _resourceName->setText(GameEventController::GetResourceName(nameOf(type)));
  setSprite(_resourceImage, IconSetting::Icons().resourcePad.Get(type));
  _progressBlock->SetProgress(MainServerData::Own()->EventGloves(), type, award->Value());
}

void ScreenHuntPassCommonPopup::Fill(const Ptr<AwardItem>& award) {
  _resourceName->setText(LocalizeKey::GetResourceName(award->AwardType));
  bool hasMap = GameEventController::EventType() == GameEventType::eventmap;
  _reviewText->setText(JsonLocalization::Localize(hasMap ? "Event.Pass.eventmap_review" : "Event.Pass.hunt_review"));
}
