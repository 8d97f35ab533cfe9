// Puts the text of a key into the label beside it, and again whenever the language changes. A value fills the text's
// {0}. Before the first language is there, the label shows what its template says.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "game/core/text_arg.h"

class LocalizedText : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(LocalizedText, Component);
  FIELD(LocalizationKey, Text);            // empty: the label is left alone
  FIELD(isUppercase, bool) = false;
  FIELD(isExtra, bool) = false;            // the label stays empty in a language that has no such text

  void Init(const Text& locKey, bool isUppercase);
  void SetValue(const TextArg& value);
  void Localize(const Text& language = "");

  void created() override;

 private:
  FIELD(value, Text);
  FIELD(_isValueColor, bool) = false;
  FIELD(_valueColor, Color);
};

// The same for labels that stay blank in some languages.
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
  FIELD(_keysLocalizeForHide, List<Text>);     // their keys: "EN"
};
