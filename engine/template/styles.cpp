#include "engine/template/styles.h"

#include "engine/core/log.h"
#include "engine/template/read_value.h"
#include "engine/template/source.h"

namespace {
bool isLetter(char character) { return std::isalpha(static_cast<unsigned char>(character)); }
bool isNameCharacter(char character) { return std::isalnum(static_cast<unsigned char>(character)) || character == '_'; }

// If the text begins with the name of a value, such as "$ink", returns "ink". Otherwise returns an empty text. A
// '$' without a letter behind it, as in "$5", is ordinary text.
std::string_view valueNameAt(std::string_view text) {
  bool isName = text.size() > 1 && text[0] == '$' && isLetter(text[1]);
  if (!isName) return {};

  size_t end = 1;
  while (end < text.size() && isNameCharacter(text[end])) ++end;
  return text.substr(1, end - 1);
}

template <class T>
const T* findIn(const Map<Text, T>& map, std::string_view name) {
  auto found = map.find(name);
  return found == map.end() ? nullptr : &found->second;
}

// Returns a value of the style sheet. If there is none of this name, logs an error and returns an empty value.
template <class T>
T styleValue(std::string_view name) {
  T value{};
  const auto* text = StyleSheet::current().value(name);
  bool isUsable = text && readValue(typeOf<T>(), &value, *text);
  if (!isUsable) logError(fmt::format("styles: no usable value '{}'", name));
  return value;
}

StyleSheet readGameStyles() {
  auto source = findTemplateSource("styles");
  StyleSheet sheet = source ? StyleSheet(source->text, source->file) : StyleSheet("<styles/>", "styles.xml");
  for (const auto& error : sheet.errors) logError(error);
  return sheet;
}
}  // namespace

const StyleSheet& StyleSheet::current() {
  static const StyleSheet sheet = readGameStyles();
  return sheet;
}

StyleSheet::StyleSheet(std::string_view xml, const Text& file) {
  try {
    for (const auto& element : readXml(xml).children) {
      if (element.name == "style") readStyle(element, file);
      else readValueElement(element, file);
    }
  } catch (const BadXml& error) {
    fail(file, error.line, error.what());
  }
}

void StyleSheet::fail(const Text& file, int line, const Text& what) {
  errors.push_back(fmt::format("{}:{}: {}", file, line, what));
}

// Reads an element such as <value name="ink" is="#10222D"/>. Its text can use values from further up in the file:
// "$ink".
void StyleSheet::readValueElement(const XmlElement& element, const Text& file) {
  const Text* name = element.find("name");
  const Text* text = element.find("is");
  if (element.name != "value" || !name || !text)
    return fail(file, element.line, "a value has a name and says what it 'is'");

  auto value = fillIn(*text);
  if (value) values_[*name] = *value;
  else fail(file, element.line, fmt::format("unknown value in '{}'", *text));
}

// Reads a style with a name, such as <style name="small" like="title" fontSize="30"/>, or the style of a class,
// such as <style element="Slider" template="…"/>. The style begins with the attributes of the style in `like`,
// and its own attributes replace those of the same name.
void StyleSheet::readStyle(const XmlElement& element, const Text& file) {
  Style style{.file = file, .line = element.line, .attributes = baseAttributes(element, file)};

  for (const auto& [name, text] : element.attributes) {
    bool isAboutStyle = name == "name" || name == "element" || name == "like";
    if (isAboutStyle) continue;

    auto value = fillIn(text);  // replaces $names by their values
    if (!value) {
      fail(file, element.line, fmt::format("unknown value in '{}'", text));
      continue;
    }
    std::erase_if(style.attributes, [&](const auto& inherited) { return inherited.name == name; });
    style.attributes.push_back({name, *value});
  }

  const Text* name = element.find("name");
  const Text* className = element.find("element");
  if (name) styles_[*name] = style;
  else if (className) elementStyles_[*className] = style;
  else fail(file, element.line, "a style needs a name");
}

// Returns the attributes of the style that the element names by `like`. Without a `like`, returns an empty list.
List<XmlElement::Attribute> StyleSheet::baseAttributes(const XmlElement& element, const Text& file) {
  const Text* baseName = element.find("like");
  if (!baseName) return {};

  const Style* base = find(*baseName);
  if (base) return base->attributes;
  fail(file, element.line, fmt::format("no style '{}' above", *baseName));
  return {};
}

const Style* StyleSheet::find(std::string_view name) const { return findIn(styles_, name); }
const Style* StyleSheet::forElement(std::string_view className) const { return findIn(elementStyles_, className); }
const Text* StyleSheet::value(std::string_view name) const { return findIn(values_, name); }

// Replaces each $name by its value: "$ink" becomes "#10222D" if the style sheet has <value name="ink"
// is="#10222D"/>.
std::optional<Text> StyleSheet::fillIn(const Text& text) const {
  Text filledIn;
  std::string_view rest = text;
  while (!rest.empty()) {
    auto name = valueNameAt(rest);
    if (name.empty()) {
      filledIn += rest.front();
      rest.remove_prefix(1);
      continue;
    }

    const Text* known = value(name);
    if (!known) return {};
    filledIn += *known;
    rest.remove_prefix(1 + name.size());  // the '$' and the name
  }
  return filledIn;
}

Color styleColor(std::string_view name) { return styleValue<Color>(name); }
float styleNumber(std::string_view name) { return styleValue<float>(name); }
