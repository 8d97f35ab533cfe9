// The inputs for the settings of a clan. ClanTermsBlock contains the description, the level that new members
// need, and who may join. ClanName checks the input for the name. They are used in the popup that creates a clan,
// and in the one with its settings.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class TextInput;
class Toggle;

namespace ClanName {
// Corrects what is typed into the field: names are in capital letters, have at most Clan::longestName letters,
// and contain no "#", which marks ids.
void CorrectInput(const Ref<TextInput>& field);
// Returns whether the length of the name is allowed.
bool IsValid(const Text& name);
}  // namespace ClanName

struct ClanTerms {
  Text descr;
  int minLevel = 0;  // the campaign level that new members need
  ClanType type = ClanType::public_;

  bool operator==(const ClanTerms&) const = default;
};

class ClanTermsBlock : public Component {
 public:
  COMPONENT(ClanTermsBlock, Component);

  Action<> EditAction;  // runs when the player has finished an input

  void Init(const ClanTerms& terms);
  ClanTerms Terms() const;

 private:
  void OnDescriptionEntered();
  void OnLevelEntered();
  void InitToggle(const Ref<Toggle>& toggle, ClanType type);
  int Level() const;

  REQUIRED_FIELD(_descrInputField, Ref<TextInput>);
  REQUIRED_FIELD(_levelInputField, Ref<TextInput>);
  REQUIRED_FIELD(_publicToggle, Ref<Toggle>);
  REQUIRED_FIELD(_privateToggle, Ref<Toggle>);
  REQUIRED_FIELD(_requestToggle, Ref<Toggle>);
  ClanType _selectedClanType = ClanType::public_;
};
