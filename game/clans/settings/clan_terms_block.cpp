/*
 * Fills the inputs for a clan's terms, tidies what the player enters and reads it back. Each
 * finished input is corrected first and then runs EditAction, so a listener that calls Terms()
 * gets the corrected values. Terms() reads the description and level from the fields at each call,
 * while the type is kept in _selectedClanType. The name functions share none of this state and
 * work on the caller's field.
 */
#include "game/clans/settings/clan_terms_block.h"

#include "engine/core/language.h"
#include "engine/core/text.h"
#include "engine/ui/text_input.h"
#include "engine/ui/toggle.h"
#include "game/clans/clan_texts.h"
#include "game/config/app_settings.h"
#include "game/core/string_extensions.h"
#include "game/player/clan.h"

DESCRIBE_COMPONENT(ClanTermsBlock);

namespace {
Text CorrectName(std::string_view typed) {
  auto name = upperCase(typed);
  std::erase(name, '#');
  // A lone blank is dropped, so a name can't start with one while it is typed.
  if (name == " ") return "";
  return ClanTexts::FirstLetters(name, Clan::longestName);
}
}  // namespace

void ClanName::CorrectInput(const Ref<TextInput>& field) {
  field->onChange.set([field](const Text& text) { field->setSilently(CorrectName(text)); });
  // Trims only at the end, because trimming at each change would remove the blank typed between
  // two words.
  field->onEnd.set([field](const Text& text) { field->setSilently(CorrectName(trimmed(text))); });
}

bool ClanName::IsValid(const Text& name) {
  auto length = letterCount(name);
  return length >= Clan::shortestName && length <= Clan::longestName;
}

// Fills the inputs for the description, the required level, and the type of the clan.
void ClanTermsBlock::Init(const ClanTerms& terms) {
  _descrInputField->setLongest(GlobalSettingData::ClansDescrLimitLenght);
  _descrInputField->setSilently(terms.descr);
  _descrInputField->onEnd.set(this, [this](const Text&) { OnDescriptionEntered(); });

  _levelInputField->setSilently(std::to_string(terms.minLevel));
  _levelInputField->onEnd.set(this, [this](const Text&) { OnLevelEntered(); });

  // Must come before InitToggle, which compares each toggle with _selectedClanType. For `none`,
  // the earlier selection stays.
  if (terms.type != ClanType::none) _selectedClanType = terms.type;
  InitToggle(_publicToggle, ClanType::public_);
  InitToggle(_privateToggle, ClanType::private_);
  InitToggle(_requestToggle, ClanType::request);
}

void ClanTermsBlock::OnDescriptionEntered() {
  _descrInputField->setSilently(Terms().descr);  // without blanks at the ends
  EditAction();
}

void ClanTermsBlock::OnLevelEntered() {
  int lowestLevel = AppSettings::Global()->clans_open_level;  // players with a lower level can't join any clan
  // With a lowest level of 5, an entered 3 becomes 5 and 8 stays.
  _levelInputField->setSilently(std::to_string(std::max(Level(), lowestLevel)));
  EditAction();
}

void ClanTermsBlock::InitToggle(const Ref<Toggle>& toggle, ClanType type) {
  toggle->setSilently(type == _selectedClanType);
  toggle->onChange.set(this, [this, type](bool isOn) {
    if (!isOn) return;
    _selectedClanType = type;
    EditAction();
  });
}

int ClanTermsBlock::Level() const { return StringExtensions::ToInt(_levelInputField->text()); }

ClanTerms ClanTermsBlock::Terms() const {
  return {.descr = Text(trimmed(_descrInputField->text())), .minLevel = Level(), .type = _selectedClanType};
}
