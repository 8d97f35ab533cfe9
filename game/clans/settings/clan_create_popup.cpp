/*
 * Shows the price of a clan, checks the typed name, and on a click passes the name and the terms
 * to the handler from SetClickCreate().
 */
#include "game/clans/settings/clan_create_popup.h"

#include "engine/ui/button.h"
#include "engine/ui/text_input.h"
#include "game/clans/settings/clan_terms_block.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(ClanCreatePopup);

void ClanCreatePopup::Init() {
  const auto& global = *AppSettings::Global();
  _createResPad->Init(ResourceType::ruby, static_cast<uint64_t>(global.clans_create_price));
  ClanName::CorrectInput(_name);
  _name->onEnd.add(this, [this](const Text&) { CheckEdit(); });
  _terms->Init({.minLevel = global.clans_create_min_level});
  // Without this first call, the button would get its action and its lock only after the player
  // has finished editing the name.
  CheckEdit();
}

// Unlocks the button that creates the clan if the name is valid.
void ClanCreatePopup::CheckEdit() {
  ResourceButton::Create(_createButton, _createResPad, [this] { Create(); });
  Hint::Add(_createButton, LocalizeKey::GetClanHintCreate(), !ClanName::IsValid(_name->text()));
}

void ClanCreatePopup::Create() {
  // Reads the terms at the click, because CheckEdit() doesn't run when only they change.
  auto terms = _terms->Terms();
  _clickCreateAction(_name->text(), terms.descr, terms.minLevel, nameOf(terms.type));
}
