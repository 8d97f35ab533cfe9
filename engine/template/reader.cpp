#include <list>
#include <set>

#include "engine/core/text.h"
#include "engine/template/draft.h"
#include "engine/template/read_value.h"
#include "engine/template/source.h"
#include "engine/template/styles.h"
#include "engine/template/words.h"

namespace draft {
namespace {
constexpr size_t mostObjects = 3000;       // in one template
constexpr int deepestNesting = 12;         // templates within each other
constexpr std::string_view objectWords[] = {"name",   "anchor", "pivot",    "size",    "position",
                                            "margin", "scale",  "rotation", "sorting", "active"};

struct Setting {
  Text name, value;
  Spot spot;
};
using Settings = List<Setting>;

const Setting* last(const Settings& settings, std::string_view name) {
  for (size_t i = settings.size(); i-- > 0;)
    if (settings[i].name == name) return &settings[i];
  return nullptr;
}

Text templateOf(const Settings& settings) {
  const auto* source = last(settings, "template");
  return source ? source->value : "";
}

class Reader {
 public:
  Plan read(const Text& path) {
    Spot start{&files_.emplace_back(File{path, path})};
    readFile(path, none, none, start);
    draft_.bind();
    return std::move(draft_.plan);
  }

 private:
  size_t readFile(const Text& path, size_t parent, size_t record, const Spot& user);
  size_t readElement(const XmlElement& element, const File& file, size_t parent, size_t record, bool isOutermost);
  void readBehaviour(const XmlElement& element, const ComponentClass& kind, const Settings& settings, const Spot& spot,
                     size_t object, size_t record);
  void readChildren(const XmlElement& element, const File& file, size_t object, size_t part);
  bool readProperty(const XmlElement& element, const Spot& spot, const Target& owner, size_t record);
  void readInto(const XmlElement& element, const Spot& spot, const Target& target, size_t record);

  Settings settingsOf(const XmlElement& element, const File& file, bool withClassStyle);
  void addClassStyles(Settings& settings, const Type& type, const Spot& user);
  void addStyle(Settings& settings, const Style& style, const Spot& user);
  void apply(const Settings& settings, size_t object, size_t part);
  void applyPlacement(const Settings& settings, SceneObject& model);
  void applyDotted(const Setting& setting, size_t object);
  void setField(const Setting& setting, size_t object, size_t part);
  void setValue(const Target& target, const Text& name, const Text& text, const Spot& spot);

  size_t addObject(size_t parent);
  size_t addPart(size_t object, const ComponentClass& kind, const Spot& spot);
  Component* model(size_t part) { return draft_.plan.parts[part].model.get(); }
  template <class T>
  bool readWord(const Setting* setting, T& value);

  Draft draft_;
  std::list<File> files_;
  struct Known {
    std::optional<TemplateSource> source;
    std::optional<XmlElement> xml;
  };
  std::map<Text, Known> known_;              // a screen holds the same templates many times
};

// The outermost element of a file, as a child of `parent`.
size_t Reader::readFile(const Text& path, size_t parent, size_t record, const Spot& user) {
  auto& [source, xml] = known_[path];
  if (!source) source = findTemplateSource(path);
  if (!source) return draft_.fail(user, fmt::format("no template '{}'", path)), none;
  bool isNested = parent != none || !draft_.plan.objects.empty() || user.line;
  for (const auto* file = isNested ? user.file : nullptr; file; file = file->outer)
    if (file->path == path) return draft_.fail(user, fmt::format("template '{}' holds itself", path)), none;
  auto& file = files_.emplace_back(
      File{path, source->file, isNested ? user.file : nullptr, isNested ? user.file->depth + 1 : 0});
  if (file.depth > deepestNesting) return draft_.fail(user, "too many templates within each other"), none;
  try {
    if (!xml) xml = readXml(source->text);
    return readElement(*xml, file, parent, record, true);
  } catch (const BadXml& bad) {
    return draft_.fail({&file, bad.line}, bad.what()), none;
  }
}

size_t Reader::readElement(const XmlElement& element, const File& file, size_t parent, size_t record,
                           bool isOutermost) {
  Spot spot{&file, element.line};
  const auto* kind = element.name == "Object" ? nullptr : ComponentClass::find(element.name);
  if (element.name != "Object" && (!kind || !kind->make))
    return draft_.fail(spot, fmt::format("unknown element '{}'", element.name)), none;

  auto settings = settingsOf(element, file, true);
  // An outermost element with parts of its own is another look of its class, and takes no template from the class's
  // style.
  const Text path = templateOf(isOutermost && !element.children.empty() ? settingsOf(element, file, false) : settings);
  bool isNested = !path.empty();
  if (isNested) settings = settingsOf(element, file, false);      // a template of its class has its style already
  if (kind && kind->joinsParent && !isOutermost)
    return readBehaviour(element, *kind, settings, spot, parent, record), none;

  size_t object, part = none;
  if (isNested) {
    object = readFile(path, parent, none, spot);
    if (object == none) return none;
    if (kind && (part = draft_.findPart(object, kind->type())) == none) {
      part = addPart(object, *kind, spot);
      settings = settingsOf(element, file, true);
    }
  } else {
    if (draft_.plan.objects.size() == mostObjects) return draft_.fail(spot, "too many elements"), none;
    object = addObject(parent);
    // A frame lies behind everything else of its object.
    if (last(settings, "frame") && !(kind && element.name == "Image"))
      if (const auto* image = ComponentClass::find("Image")) addPart(object, *image, spot);
    if (kind) part = addPart(object, *kind, spot);
  }
  if (const auto* name = last(settings, "name")) draft_.names.push_back({name->value, object, none, record, spot});
  apply(settings, object, part);
  readChildren(element, file, object, part);
  for (const auto& setting : settings)
    if (setting.name.find('.') != Text::npos) applyDotted(setting, object);
  return object;
}

void Reader::readBehaviour(const XmlElement& element, const ComponentClass& kind, const Settings& settings,
                           const Spot& spot, size_t object, size_t record) {
  size_t part = addPart(object, kind, spot);
  for (const auto& setting : settings) {
    if (setting.name == "name") draft_.names.push_back({setting.value, object, part, record, spot});
    else if (setting.name == "enabled") model(part)->setEnabled(setting.value != "false");
    else setField(setting, none, part);
  }
  for (const auto& child : element.children)
    if (!readProperty(child, {spot.file, child.line}, draft_.whole(part), none))
      draft_.fail({spot.file, child.line}, fmt::format("{} has no '{}'", element.name, child.name));
}

// Elements named like a field give its value, all others are parts.
void Reader::readChildren(const XmlElement& element, const File& file, size_t object, size_t part) {
  for (const auto& child : element.children) {
    Spot spot{&file, child.line};
    if (part != none && readProperty(child, spot, draft_.whole(part), none)) continue;
    readElement(child, file, object, none, false);
  }
}

bool Reader::readProperty(const XmlElement& element, const Spot& spot, const Target& owner, size_t record) {
  auto field = findField(*owner.type, draft_.valueOf(owner), element.name);
  if (!field) return false;
  if (owner.way.empty()) draft_.markWritten(owner.part, field.place, *field.type);
  readInto(element, spot, into(owner, field), record);
  return true;
}

void Reader::readInto(const XmlElement& element, const Spot& spot, const Target& target, size_t record) {
  const auto& type = *target.type;
  void* value = draft_.valueOf(target);
  if (type.kind == Type::list && type.element().kind != Type::part) {
    if (!type.append(value)) return draft_.fail(spot, fmt::format("too many '{}'", element.name));
    return readInto(element, spot, through(target, type.count(value) - 1), record);
  }
  if (type.kind == Type::maybe) {
    if (!type.get(value)) type.fill(value);
    return readInto(element, spot, through(target), record);
  }
  if (type.kind != Type::record) return setValue(target, element.name, element.text, spot);

  size_t own = draft_.records.size();
  draft_.records.push_back({target, record});
  for (const auto& [name, text] : element.attributes) {
    auto field = findField(type, value, name);
    auto filled = StyleSheet::current().fillIn(text);
    if (!field) draft_.fail(spot, fmt::format("{} has no '{}'", type.name, name));
    else if (!filled) draft_.fail(spot, fmt::format("unknown value in '{}'", text));
    else setValue(into(target, field), name, *filled, spot);
  }
  for (const auto& child : element.children)
    if (!readProperty(child, {spot.file, child.line}, target, own))
      readElement(child, *spot.file, draft_.plan.parts[target.part].object, own, false);
}

// What the style of its class, then its named styles, then its own attributes say.
Settings Reader::settingsOf(const XmlElement& element, const File& file, bool withClassStyle) {
  const auto& sheet = StyleSheet::current();
  Settings settings;
  Spot spot{&file, element.line};
  if (const auto* kind = withClassStyle ? ComponentClass::find(element.name) : nullptr)
    addClassStyles(settings, kind->type(), spot);
  if (const auto* names = element.find("style")) {
    for (std::string_view rest = *names; !rest.empty();) {
      auto name = takePart(rest, ' ');
      if (const auto* style = sheet.find(name)) addStyle(settings, *style, spot);
      else if (!name.empty()) draft_.fail(spot, fmt::format("unknown style '{}'", name));
    }
  }
  for (const auto& [name, text] : element.attributes) {
    if (name == "style") continue;
    auto value = sheet.fillIn(text);
    if (value) settings.push_back({name, *value, spot});
    else draft_.fail(spot, fmt::format("unknown value in '{}'", text));
  }
  return settings;
}

// A derived class has the styles of its bases, too.
void Reader::addClassStyles(Settings& settings, const Type& type, const Spot& user) {
  if (type.base) addClassStyles(settings, *type.base, user);
  if (const auto* style = StyleSheet::current().forElement(type.name)) addStyle(settings, *style, user);
}

void Reader::addStyle(Settings& settings, const Style& style, const Spot& user) {
  for (const auto& [name, value] : style.attributes) settings.push_back({name, value, user});
}

void Reader::apply(const Settings& settings, size_t object, size_t part) {
  auto& place = *draft_.plan.objects[object].model;
  applyPlacement(settings, place);
  for (const auto& setting : settings) {
    if (setting.name == "name") place.name = setting.value;
    else if (setting.name == "active") {
      bool active = true;
      if (readWord(&setting, active)) place.setActive(active);
    } else if (setting.name == "sorting") {
      int sorting = 0;
      if (readWord(&setting, sorting)) place.setSorting(sorting);
    } else if (setting.name == "enabled" && part != none) {
      bool enabled = true;
      if (readWord(&setting, enabled)) model(part)->setEnabled(enabled);
    } else if (setting.name != "template" && setting.name.find('.') == Text::npos &&
               std::find(std::begin(objectWords), std::end(objectWords), setting.name) == std::end(objectWords)) {
      setField(setting, object, part);
    }
  }
}

template <class T>
bool Reader::readWord(const Setting* setting, T& value) {
  if (!setting) return false;
  if (readValue(typeOf<T>(), &value, setting->value)) return true;
  draft_.fail(setting->spot, fmt::format("'{}' is no {}", setting->value, setting->name));
  return false;
}

void Reader::applyPlacement(const Settings& settings, SceneObject& model) {
  auto placement = model.placement();
  Anchors anchors{placement.anchorMin, placement.anchorMax};
  Align pivot{placement.pivot};
  Edges margin;
  if (readWord(last(settings, "anchor"), anchors)) pivot.share = anchors.middle();      // the pivot goes with it
  readWord(last(settings, "pivot"), pivot);
  readWord(last(settings, "size"), placement.size);
  readWord(last(settings, "position"), placement.position);
  readWord(last(settings, "scale"), placement.scale);
  readWord(last(settings, "rotation"), placement.rotation);
  bool hasMargin = readWord(last(settings, "margin"), margin);
  if (hasMargin && anchors.min == anchors.max) anchors = {{0, 0}, {1, 1}};
  placement.anchorMin = anchors.min;
  placement.anchorMax = anchors.max;
  placement.pivot = pivot.share;
  if (hasMargin) placement = withMargin(placement, margin);
  model.place(placement);
}

// "_title.text" changes a part below, "LayoutElement.grow" gives the object that behaviour.
void Reader::applyDotted(const Setting& setting, size_t object) {
  auto dot = setting.name.find('.');
  auto first = setting.name.substr(0, dot);
  Setting own{setting.name.substr(dot + 1), setting.value, setting.spot};
  if (const auto* kind = ComponentClass::find(first); kind && kind->make) {
    size_t part = draft_.findPart(object, kind->type());
    return setField(own, none, part != none ? part : addPart(object, *kind, setting.spot));
  }
  for (const auto& name : draft_.names)
    if (name.text == first && name.object != object && draft_.isBelow(name.object, object)) {
      if (name.part != none) return setField(own, none, name.part);
      return own.name.find('.') == Text::npos ? apply({own}, name.object, none) : applyDotted(own, name.object);
    }
  draft_.fail(setting.spot, fmt::format("no part '{}'", first));
}

// Of the element's own component, or of another one on the same object.
void Reader::setField(const Setting& setting, size_t object, size_t part) {
  auto set = [&](size_t part, const Text& name) {
    auto whole = draft_.whole(part);
    auto field = findField(*whole.type, model(part), name);
    if (!field) return false;
    setValue(into(whole, field), name, setting.value, setting.spot);
    return true;
  };
  if (part != none && set(part, setting.name)) return;
  if (object != none) {
    for (size_t i = 0; i < draft_.plan.parts.size(); ++i) {
      if (draft_.plan.parts[i].object != object || i == part) continue;
      if (set(i, setting.name == "frame" ? "sprite" : setting.name)) return;
    }
    if (setting.name == "frame" && part != none && set(part, "sprite")) return;
  }
  draft_.fail(setting.spot,
              fmt::format("{} has no '{}'", part != none ? draft_.whole(part).type->name : "Object", setting.name));
}

void Reader::setValue(const Target& target, const Text& name, const Text& text, const Spot& spot) {
  const auto& type = *target.type;
  bool isPartList = type.kind == Type::list && type.element().kind == Type::part;
  if (type.kind == Type::part || isPartList) {
    for (std::string_view rest = text; !rest.empty();) {
      auto word = trimmed(takePart(rest, ','));
      if (!word.starts_with('#') || (!isPartList && !rest.empty()))
        return draft_.fail(spot, fmt::format("'{}' is a part: write #name", name));
      draft_.mentions.push_back({Text(word.substr(1)), target, spot});
    }
    return;
  }
  if (!readValue(type, draft_.valueOf(target), text))
    return draft_.fail(spot, fmt::format("'{}' doesn't fit '{}'", text, name));
  if (target.way.size() == 1 && !target.way.front().through)
    draft_.markWritten(target.part, target.way.front().place, type);
}

size_t Reader::addObject(size_t parent) {
  auto& objects = draft_.plan.objects;
  objects.push_back({makeObject<SceneObject>(), parent});
  if (parent != none) objects[parent].model->addChild(objects.back().model);
  return objects.size() - 1;
}

size_t Reader::addPart(size_t object, const ComponentClass& kind, const Spot& spot) {
  static auto& fileNames = *new std::set<Text>;
  draft_.plan.parts.push_back({kind.make(), &kind, object, &*fileNames.insert(spot.file->name).first, spot.line});
  draft_.plan.objects[object].model->attach(draft_.plan.parts.back().model);
  draft_.spots.push_back(spot);
  return draft_.plan.parts.size() - 1;
}
}  // namespace
}  // namespace draft

Plan readTemplate(const Text& path) { return draft::Reader().read(path); }
