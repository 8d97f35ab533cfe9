// An XML file as the template reader needs it: elements with their lines.
#pragma once
#include "engine/core/base.h"

struct XmlElement {
  struct Attribute {
    Text name, value;
  };

  Text name;
  int line = 0;
  List<Attribute> attributes;
  Text text;                          // what stands between its tags, without white space around it
  List<XmlElement> children;

  const Text* find(std::string_view attribute) const;
};

struct BadXml : std::runtime_error {
  int line;
  BadXml(int line, const Text& reason) : runtime_error(reason), line(line) {}
};

// The outermost element; throws BadXml.
XmlElement readXml(std::string_view text);

// Only its name, without a look at the rest; empty when there is none.
std::string_view outermostElement(std::string_view text);
