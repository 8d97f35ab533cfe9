// The style sheet: the look of the whole game in one file, content/builtin/styles.xml.
//
//   <styles>
//     <value name="ink" is="#10222D"/>                          used as $ink in any attribute
//     <style name="row_title" color="$ink" fontSize="36"/>      <Label style="row_title"/>
//     <style name="row_title_small" like="row_title" fontSize="30"/>
//     <style element="Slider" template="Prefabs/UI/Slider"/>    for every <Slider/> and derived class,
//   </styles>                                                   unless the element says otherwise
#pragma once
#include "engine/core/color.h"
#include "engine/template/xml.h"

struct Style {
  Text file;
  int line = 0;
  List<XmlElement::Attribute> attributes;      // those of the styles it builds on first
};

class StyleSheet {
 public:
  // The game's own one, read when it is first needed.
  static const StyleSheet& current();

  // Broken parts are left out and told in `errors`.
  StyleSheet(std::string_view xml, const Text& file);

  const Style* find(std::string_view name) const;
  const Style* forElement(std::string_view className) const;
  const Text* value(std::string_view name) const;

  // Replaces every $name; none when one is unknown.
  std::optional<Text> fillIn(const Text& text) const;

  List<Text> errors;

 private:
  void readStyle(const XmlElement& element, const Text& file);

  Map<Text, Style> styles_, elements_;
  Map<Text, Text> values_;
};

// A value of the style sheet for code that needs it: colours of states, times of motions.
Color styleColor(std::string_view name);
float styleNumber(std::string_view name);
