// The style sheet, content/builtin/styles.xml. It holds the look of the whole game in one file:
//
//   <styles>
//     <value name="ink" is="#10222D"/>                          $ink stands for this colour in any attribute
//     <style name="row_title" color="$ink" fontSize="36"/>      <Label style="row_title"/> has these attributes
//     <style name="row_title_small" like="row_title" fontSize="30"/>
//     <style element="Slider" template="Prefabs/UI/Slider"/>    every Slider, and every element of a derived class,
//   </styles>                                                   has this attribute if it doesn't set another value
#pragma once
#include "engine/core/color.h"
#include "engine/template/xml.h"

struct Style {
  Text file;
  int line = 0;
  List<XmlElement::Attribute> attributes;  // also those of the style that is named by `like`
};

class StyleSheet {
 public:
  // Returns the style sheet of the game, which is read when it is first needed.
  static const StyleSheet& current();

  // Reads a style sheet. Leaves out whatever is wrong in the text, and describes it in `errors`.
  StyleSheet(std::string_view xml, const Text& file);

  // These functions return null if the sheet has no such entry.
  const Style* find(std::string_view name) const;             // <style name="row_title" …/>
  const Style* forElement(std::string_view className) const;  // <style element="Slider" …/>
  const Text* value(std::string_view name) const;             // <value name="ink" …/>

  // Replaces every $name in a text by its value. Returns none if one of the names is unknown.
  std::optional<Text> fillIn(const Text& text) const;

  List<Text> errors;

 private:
  void readValueElement(const XmlElement& element, const Text& file);
  void readStyle(const XmlElement& element, const Text& file);
  List<XmlElement::Attribute> baseAttributes(const XmlElement& element, const Text& file);
  void fail(const Text& file, int line, const Text& what);

  Map<Text, Style> styles_;         // by name
  Map<Text, Style> elementStyles_;  // by class name
  Map<Text, Text> values_;
};

// Both return a value of the style sheet, for code that needs it: styleColor("ink"), styleNumber("press_seconds").
Color styleColor(std::string_view name);
float styleNumber(std::string_view name);
