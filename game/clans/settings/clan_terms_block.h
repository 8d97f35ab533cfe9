// What is typed about a clan, when it is founded and later: its name, and its terms: description, lowest level, who may
// join.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class TextInput;
class Toggle;

namespace ClanName {
// Keeps the field in capitals, short enough and free of "#", which marks ids.
void Guard(const Ref<TextInput>& field);
bool IsValid(const Text& name);
}  // namespace ClanName

struct ClanTerms {
  Text descr;
  int minLevel = 0;
  ClanType type = ClanType::public_;

  bool operator==(const ClanTerms&) const = default;
};

class ClanTermsBlock : public Component {
 public:
  COMPONENT(ClanTermsBlock, Component);

  Action<> EditAction;  // the player is done with one of them

  void Init(const ClanTerms& terms);
  ClanTerms Terms() const;

 private:
  int Level() const;

  REQUIRED_FIELD(_descrInputField, Ref<TextInput>);
  REQUIRED_FIELD(_levelInputField, Ref<TextInput>);
  REQUIRED_FIELD(_publicToggle, Ref<Toggle>);
  REQUIRED_FIELD(_privateToggle, Ref<Toggle>);
  REQUIRED_FIELD(_requestToggle, Ref<Toggle>);
  ClanType _selectedClanType = ClanType::public_;
};
