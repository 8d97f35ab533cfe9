#include "engine/template/styles.h"

#include "engine/core/log.h"
#include "engine/template/read_value.h"
#include "engine/template/source.h"

namespace {
bool isNamePart(char letter) { return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_'; }

template <class T>
const T* findIn(const Map<Text, T>& map, std::string_view name) {
  auto found = map.find(name);
  return found == map.end() ? nullptr : &found->second;
}

template <class T>
T styleValue(std::string_view name) {
  T value{};
  const auto* text = StyleSheet::current().value(name);
  if (!text || !readValue(typeOf<T>(), &value, *text)) logError(fmt::format("styles: no usable value '{}'", name));
  return value;
}
}  // namespace

const StyleSheet& StyleSheet::current() {
  static const StyleSheet sheet = [] {
    auto source = findTemplateSource("styles");
    StyleSheet sheet(source ? source->text : "<styles/>", source ? source->file : "styles.xml");
    for (const auto& error : sheet.errors) logError(error);
    return sheet;
  }();
  return sheet;
}

StyleSheet::StyleSheet(std::string_view xml, const Text& file) {
  try {
    for (const auto& element : readXml(xml).children) {
      const auto *name = element.find("name"), *is = element.find("is");
      if (element.name == "style") readStyle(element, file);
      else if (element.name != "value" || !name || !is)
        errors.push_back(fmt::format("{}:{}: a value has a name and says what it 'is'", file, element.line));
      else if (auto value = fillIn(*is)) values_[*name] = *value;
      else errors.push_back(fmt::format("{}:{}: unknown value in '{}'", file, element.line, *is));
    }
  } catch (const BadXml& bad) {
    errors.push_back(fmt::format("{}:{}: {}", file, bad.line, bad.what()));
  }
}

void StyleSheet::readStyle(const XmlElement& element, const Text& file) {
  auto fail = [&](const Text& what) { errors.push_back(fmt::format("{}:{}: {}", file, element.line, what)); };
  Style style{.file = file, .line = element.line};
  if (const auto* like = element.find("like")) {
    const auto* base = find(*like);
    if (!base) fail(fmt::format("no style '{}' above", *like));
    else style.attributes = base->attributes;
  }
  for (const auto& [name, text] : element.attributes) {
    if (name == "name" || name == "element" || name == "like") continue;
    auto value = fillIn(text);
    if (!value) {
      fail(fmt::format("unknown value in '{}'", text));
      continue;
    }
    std::erase_if(style.attributes, [&](const auto& attribute) { return attribute.name == name; });
    style.attributes.push_back({name, *value});
  }
  const auto *name = element.find("name"), *className = element.find("element");
  if (name) styles_[*name] = style;
  else if (className) elements_[*className] = style;
  else fail("a style needs a name");
}

const Style* StyleSheet::find(std::string_view name) const { return findIn(styles_, name); }
const Style* StyleSheet::forElement(std::string_view className) const { return findIn(elements_, className); }
const Text* StyleSheet::value(std::string_view name) const { return findIn(values_, name); }

std::optional<Text> StyleSheet::fillIn(const Text& text) const {
  Text filled;
  for (size_t i = 0; i < text.size();) {
    if (text[i] != '$' || i + 1 == text.size() || !std::isalpha(static_cast<unsigned char>(text[i + 1]))) {
      filled += text[i++];
      continue;
    }
    size_t end = i + 1;
    while (end < text.size() && isNamePart(text[end])) ++end;
    const auto* known = value(std::string_view(text).substr(i + 1, end - i - 1));
    if (!known) return {};
    filled += *known;
    i = end;
  }
  return filled;
}

Color styleColor(std::string_view name) { return styleValue<Color>(name); }
float styleNumber(std::string_view name) { return styleValue<float>(name); }
