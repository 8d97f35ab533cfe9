/*
 * Runs the steps that the hero's award screens share: Init checks the award, then lets the
 * subclass fill the screen.
 */
#include "game/hero/hero_award_screen.h"

#include "engine/ui/parts.h"
#include "game/awards/award_anims.h"
#include "game/config/text/localize_key.h"
#include "game/core/sound_manager.h"
#include "game/ui/resources/charge_resource_pad.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(HeroAwardScreen);
DESCRIBE_COMPONENT(AmountAwardScreen);

void HeroAwardScreen::Init(Ptr<AwardItem> award, std::function<void()> next) {
  if (!CanShow(*award)) {
    // The screen closes before `next` runs, without waiting for a tap.
    Close();
    if (next) next();
    return;
  }
  // Must come before WaitForTap(), which by default passes `_next` to the continue button.
  _next = std::move(next);
  Fill(award);
  WaitForTap();
  if (_popup_Anim) _popup_Anim->Init({});
  if (!_sound.empty()) SoundManager::PlaySound(_sound);
}

void AmountAwardScreen::Fill(const Ptr<AwardItem>& award) {
  _resourcePad->Init(award->ResourceType, award->Value());
  _resourceName->setText(LocalizeKey::GetResourceName(award->ResourceType));
}
