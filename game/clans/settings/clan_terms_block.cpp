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
Text AsName(std::string_view typed) {
  auto name = upperCase(typed);
  std::erase(name, '#');
  return name == " " ? "" : ClanTexts::FirstLetters(name, Clan::longestName);
}
}  // namespace

void ClanName::Guard(const Ref<TextInput>& field) {
  field->onChange.set([field](const Text& text) { field->setSilently(AsName(text)); });
  field->onEnd.set([field](const Text& text) { field->setSilently(AsName(trimmed(text))); });
}

bool ClanName::IsValid(const Text& name) {
  return letterCount(name) >= Clan::shortestName && letterCount(name) <= Clan::longestName;
}

void ClanTermsBlock::Init(const ClanTerms& terms) {
  _descrInputField->setLongest(GlobalSettingData::ClansDescrLimitLenght);
  _descrInputField->setSilently(terms.descr);
  _descrInputField->onEnd.set(this, [this](const Text&) {
    _descrInputField->setSilently(Terms().descr);
    EditAction();
  });
  _levelInputField->setSilently(std::to_string(terms.minLevel));
  _levelInputField->onEnd.set(this, [this](const Text&) {
    _levelInputField->setSilently(std::to_string(std::max(Level(), AppSettings::Global()->clans_open_level)));
    EditAction();
  });
  if (terms.type != ClanType::none) _selectedClanType = terms.type;
  for (const auto& [type, toggle] : {std::pair{ClanType::public_, _publicToggle},
                                     {ClanType::private_, _privateToggle},
                                     {ClanType::request, _requestToggle}}) {
    toggle->setSilently(type == _selectedClanType);
    toggle->onChange.set(this, [this, type](bool isOn) {
      if (!isOn) return;
      _selectedClanType = type;
      EditAction();
    });
  }
}

int ClanTermsBlock::Level() const { return StringExtensions::ToInt(_levelInputField->text()); }

ClanTerms ClanTermsBlock::Terms() const {
  return {.descr = Text(trimmed(_descrInputField->text())), .minLevel = Level(), .type = _selectedClanType};
}
