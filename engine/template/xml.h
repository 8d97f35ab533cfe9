// Reads XML files into elements that know their lines, for error messages.
#pragma once
#include "engine/core/base.h"

struct XmlElement {
  struct Attribute {
    Text name, value;
  };

  Text name;
  int line = 0;
  List<Attribute> attributes;
  Text text;  // between the element's tags, without the white space around it
  List<XmlElement> children;

  // Returns the value of an attribute, or null.
  const Text* find(std::string_view attribute) const;
};

// Thrown by readXml(). `line` is the line with the fault.
struct BadXml : std::runtime_error {
  int line;
  BadXml(int line, const Text& reason) : runtime_error(reason), line(line) {}
};

// Returns the outermost element, with all elements inside it. Throws BadXml if the text isn't valid XML.
XmlElement readXml(std::string_view text);

// Returns only the name of the outermost element, which is much faster than readXml(). Returns an empty text if
// there is no element.
std::string_view outermostElementName(std::string_view text);
