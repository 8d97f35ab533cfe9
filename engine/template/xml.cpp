#include "engine/template/xml.h"

#include <pugixml.hpp>

namespace {
constexpr int deepest = 60;           // elements within each other

class Converter {
 public:
  explicit Converter(std::string_view text) : text_(text) {}

  // Nodes come in the order of the file, so lines are counted once.
  int lineAt(ptrdiff_t place) {
    auto end = std::clamp<size_t>(static_cast<size_t>(std::max<ptrdiff_t>(place, 0)), seen_, text_.size());
    line_ += static_cast<int>(
        std::count(text_.begin() + static_cast<ptrdiff_t>(seen_), text_.begin() + static_cast<ptrdiff_t>(end), '\n'));
    seen_ = end;
    return line_;
  }

  XmlElement convert(const pugi::xml_node& node, int depth = 0) {
    XmlElement element{.name = node.name(), .line = lineAt(node.offset_debug())};
    if (depth > deepest) throw BadXml(element.line, "too many elements within each other");
    for (const auto& attribute : node.attributes()) {
      if (element.find(attribute.name()))
        throw BadXml(element.line, fmt::format("'{}' stands twice", attribute.name()));
      element.attributes.push_back({attribute.name(), attribute.value()});
    }
    element.text = node.text().get();
    for (const auto& child : node.children())
      if (child.type() == pugi::node_element) element.children.push_back(convert(child, depth + 1));
    return element;
  }

 private:
  std::string_view text_;
  size_t seen_ = 0;
  int line_ = 1;
};
}  // namespace

const Text* XmlElement::find(std::string_view attribute) const {
  for (const auto& own : attributes)
    if (own.name == attribute) return &own.value;
  return nullptr;
}

XmlElement readXml(std::string_view text) {
  pugi::xml_document document;
  auto result = document.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_trim_pcdata,
                                     pugi::encoding_utf8);
  Converter converter(text);
  if (!result) throw BadXml(converter.lineAt(result.offset), result.description());
  auto root = document.document_element();
  if (!root) throw BadXml(1, "no element");
  if (root.next_sibling())
    throw BadXml(converter.lineAt(root.next_sibling().offset_debug()), "a second outermost element");
  return converter.convert(root);
}

std::string_view outermostElement(std::string_view text) {
  for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1)) {
    if (text.substr(at).starts_with("<!--")) {
      at = std::min(text.find("-->", at), text.size());
      continue;
    }
    if (at + 1 < text.size() && std::isalpha(static_cast<unsigned char>(text[at + 1])))
      return text.substr(at + 1, text.find_first_of(" \t\r\n/>", at) - at - 1);
  }
  return {};
}
