#include "engine/template/xml.h"

#include <pugixml.hpp>

namespace {
constexpr int maxDepth = 60;  // of elements within each other

class Converter {
 public:
  explicit Converter(std::string_view text) : text_(text) {}

  // Returns the number of the line that contains an offset. Call it with ascending offsets, because it continues to
  // count where the last call has ended.
  int lineAt(ptrdiff_t offset) {
    auto place = static_cast<size_t>(std::max<ptrdiff_t>(offset, 0));
    place = std::clamp(place, countedUntil_, text_.size());

    auto uncounted = text_.substr(countedUntil_, place - countedUntil_);
    line_ += static_cast<int>(std::ranges::count(uncounted, '\n'));
    countedUntil_ = place;
    return line_;
  }

  XmlElement convert(const pugi::xml_node& node, int depth = 0) {
    XmlElement element{.name = node.name(), .line = lineAt(node.offset_debug())};
    if (depth > maxDepth) throw BadXml(element.line, "too many elements within each other");

    for (const auto& attribute : node.attributes()) {
      if (element.find(attribute.name()))
        throw BadXml(element.line, fmt::format("'{}' stands twice", attribute.name()));
      element.attributes.push_back({attribute.name(), attribute.value()});
    }

    element.text = node.text().get();
    for (const auto& child : node.children()) {
      bool isElement = child.type() == pugi::node_element;
      if (isElement) element.children.push_back(convert(child, depth + 1));
    }
    return element;
  }

 private:
  std::string_view text_;
  size_t countedUntil_ = 0;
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

  auto second = root.next_sibling();
  if (second) throw BadXml(converter.lineAt(second.offset_debug()), "a second outermost element");
  return converter.convert(root);
}

// Finds the first tag that begins an element, and returns its name. Skips comments and tags such as <?xml … ?>.
std::string_view outermostElementName(std::string_view text) {
  size_t tag = text.find('<');
  while (tag != text.npos) {
    auto rest = text.substr(tag + 1);
    bool isElement = !rest.empty() && std::isalpha(static_cast<unsigned char>(rest[0]));
    if (isElement) return rest.substr(0, rest.find_first_of(" \t\r\n/>"));

    // A comment can contain further tags, so continue behind it.
    bool isComment = rest.starts_with("!--");
    size_t end = isComment ? text.find("-->", tag) : tag + 1;
    if (end == text.npos) return {};
    tag = text.find('<', end);
  }
  return {};
}
