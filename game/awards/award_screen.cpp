#include "game/awards/award_screen.h"

#include "engine/ui/ref_helpers.h"
#include "game/awards/award_anims.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/call.h"
#include "game/core/sound_manager.h"
#include "game/ui/resources/charge_resource_pad.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(AwardScreen);
DESCRIBE_COMPONENT(AmountAwardScreen);

// Fills the screen, and calls `next` when the player has closed it. If the award can't be shown, calls `next` at
// once.
void AwardScreen::Init(Ptr<AwardItem> award, std::function<void()> next) {
  if (!CanShow(*award)) {
    Close();
    return CallIfSet(next);
  }

  _next = std::move(next);
  Fill(award);
  ExplainUse(*award);
  WaitForTap();
  PlayOpening();
}

// Starts the animation and the sound with which the screen opens.
void AwardScreen::PlayOpening() {
  if (_popup_Anim) _popup_Anim->Init();
  if (!_sound.empty()) SoundManager::PlaySound(_sound);
}

// Says what the player can do with the award, if there is a text for that.
void AwardScreen::ExplainUse(const AwardItem& award) {
  Text explanation = UseOf(award);
  setText(_useText, explanation);
  show(_usePanel, !explanation.empty());
}

// Returns a text about the use of the award. If the player must first collect more pieces, the text says how many.
Text AwardScreen::UseOf(const AwardItem& award) const {
  Text name = nameOf(award.AwardType);
  Text missing = MissingText(name);
  if (!missing.empty()) return missing;

  return JsonLocalization::Extra("Popup.Reward.use_" + name);
}

// Returns a text such as "7 more for a talent point", or "" if nothing is missing.
Text AwardScreen::MissingText(const Text& name) const {
  uint64_t missingPieces = _useBar ? _useBar->Missing() : 0;
  if (missingPieces == 0) return "";

  return JsonLocalization::Extra("Popup.Reward.missing_" + name, {missingPieces});
}

void AwardScreen::HideUse() { show(_usePanel, false); }

void AwardScreen::SetHeader(const Text& localizationKey) {
  if (header) header->Init(localizationKey, /*uppercase=*/false);
}

void AwardScreen::SetContinueButton() {
  run(AllowTap([this] {
    Close();
    CallNext();
  }));
}

void AwardScreen::CallNext() const { CallIfSet(_next); }

// Makes the next tap call `action`. Before that, the player has some time to look, and taps are ignored.
Task<> AwardScreen::AllowTap(std::function<void()> action) {
  show(_tapToContinue, false);
  if (_tapBlockTime > 0) co_await seconds(_tapBlockTime);
  show(_tapToContinue, true);

  SquareButtonstExtensions::SetClickDown(_squareButton, [this, action] {
    IgnoreTaps();  // only the first tap counts, even if several fingers tap in the same frame
    action();
  });
}

void AwardScreen::IgnoreTaps() { _squareButton->ClickDown(/*action=*/{}); }

void AmountAwardScreen::Fill(const Ptr<AwardItem>& award) {
  _resourcePad->Init(award->ResourceType, award->Value());
  _resourceName->setText(LocalizeKey::GetResourceName(award->ResourceType));
}
