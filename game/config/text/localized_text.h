// Shows a text of the game in the Label of the same object, in the player's language. When the player changes the
// language, the label is updated. Example of a template:
//
//   <Label LocalizedText.LocalizationKey="Popup.Arena.lose_header"/>
//
// SetValue sets the value that replaces {0} in the text. Until a language has been loaded, the label shows the
// text from its template.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "game/core/text_arg.h"

class LocalizedText : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(LocalizedText, Component);
  FIELD(LocalizationKey, Text);              // "" leaves the label alone
  FIELD(isUppercase, bool) = false;
  FIELD(isExtra, bool) = false;              // shows nothing, not the key, if the language lacks the text

  void Init(const Text& locKey, bool isUppercase);
  void SetValue(const TextArg& value);
  // Shows the text in the current language. The parameter isn't used: it only exists because JsonLocalization
  // passes the new language to this function.
  void Localize(const Text& language = "");

  void created() override;

 private:
  Text FindText() const;

  FIELD(value, Text);
  FIELD(_isValueColor, bool) = false;     // shows the value in _valueColor
  FIELD(_valueColor, Color);
};

// Shows a text in the player's language, like LocalizedText, but leaves the label empty in certain languages. If
// you don't need such exceptions, use LocalizedText. In spite of the name, both classes can show rich text.
class LocalizedRichText : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(LocalizedRichText, Component);
  FIELD(LocalizationKey, Text);
  FIELD(isUppercase, bool) = false;

  void SetValue(const TextArg& value);
  void Localize(const Text& language = "");

  void started() override;

 private:
  FIELD(value, Text);
  FIELD(_keysLocalizeForHide, List<Text>);  // the languages in which the label is empty: "EN"
};
