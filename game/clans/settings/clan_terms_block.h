// The inputs for the settings of a clan. ClanTermsBlock has inputs for the description, for the level that new
// members need, and for who may join. The functions in ClanName check the input for the clan's name. The popup that
// creates a clan uses them, and so does the popup that changes its settings.
#pragma once
#include "engine/core/action.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class TextInput;
class Toggle;

namespace ClanName {
// Corrects the text whenever the player types into `field`: the name of a clan is in capital letters, has at most
// Clan::longestName letters, and contains no "#", because a "#" stands before the ids of clans.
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
