// readTemplate(), which plan.h declares. docs/templates.md tells how templates are written.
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
constexpr size_t maxObjects = 3000;  // in one template
constexpr int maxDepth = 12;         // of templates within each other

// The attributes that belong to the object itself, not to one of its components.
constexpr std::string_view objectAttributes[] = {"name",   "anchor", "pivot",    "size",    "position",
                                                 "margin", "scale",  "rotation", "sorting", "active"};

// An attribute of an element, which is written in the element itself or in one of its styles.
struct Setting {
  Text name, value;
  SourceLine source;
};
using Settings = List<Setting>;

// Returns the setting that counts if there are several of the same name, or null.
const Setting* findLast(const Settings& settings, std::string_view name) {
  for (size_t i = settings.size(); i-- > 0;)
    if (settings[i].name == name) return &settings[i];
  return nullptr;
}

// Returns the template that the settings name; an empty text if there is none.
Text templateOf(const Settings& settings) {
  const auto* setting = findLast(settings, "template");
  return setting ? setting->value : "";
}

// Returns true for "_title.text", which sets a field of another part.
bool isDotted(const Setting& setting) { return setting.name.find('.') != Text::npos; }

bool isComponentField(const Setting& setting) {
  if (setting.name == "template") return false;
  return std::ranges::find(objectAttributes, setting.name) == std::end(objectAttributes);
}

// Returns true if the file is the template with this path, or is used by that template, directly or indirectly.
bool isInside(const Text& templatePath, const File* file) {
  for (; file; file = file->outer)
    if (file->path == templatePath) return true;
  return false;
}

class Reader {
 public:
  Plan read(const Text& path) {
    // If a template is missing, readFile() reports that for the file that uses the template. Here this is no
    // file, but the program, so `program` stands in for it.
    files_.push_back({.path = "", .name = path, .depth = -1});
    const File& program = files_.back();
    readFile(path, /*parent=*/none, {&program, /*line=*/0});
    draft_.bind();
    return std::move(draft_.plan);
  }

 private:
  // The files that have been read so far. A screen often uses the same template many times.
  struct KnownFile {
    std::optional<TemplateSource> source;
    std::optional<XmlElement> xml;
  };
  bool tryParse(KnownFile& known, const File& file);

  // Elements. The first three functions return the index of the new object, or none.
  size_t readFile(const Text& path, size_t parent, const SourceLine& user);
  size_t readElement(const XmlElement& element, const File& file, size_t parent, size_t recordAround, bool isOutermost);
  size_t readObject(const XmlElement& element, const File& file, size_t parent, size_t recordAround, bool isOutermost);
  Text templateFor(const XmlElement& element, const Settings& settings, const File& file, bool isOutermost);
  size_t addElementObject(const XmlElement& element, const Settings& settings, size_t parent, const SourceLine& source);
  void readBehaviour(const XmlElement& element, const SourceLine& source, size_t object, size_t recordAround);
  void fillObject(const XmlElement& element, const Settings& settings, const File& file, size_t object,
                  size_t component);
  void readChildren(const XmlElement& element, const File& file, size_t object, size_t component);

  // Elements that are named like a field and give its value.
  bool tryReadField(const XmlElement& element, const SourceLine& source, const Location& owner, size_t recordAround);
  void readValueElement(const XmlElement& element, const SourceLine& source, const Location& location,
                        size_t recordAround);
  void readListElement(const XmlElement& element, const SourceLine& source, const Location& list, size_t recordAround);
  void readRecord(const XmlElement& element, const SourceLine& source, const Location& location, size_t recordAround);
  void readRecordAttributes(const XmlElement& element, const SourceLine& source, const Location& record);

  // Collecting the settings of an element.
  Settings settingsOf(const XmlElement& element, const File& file, bool withClassStyle);
  void addClassStyles(Settings& settings, const Type& type, const SourceLine& user);
  void addNamedStyles(Settings& settings, std::string_view names, const SourceLine& user);
  void addStyle(Settings& settings, const Style& style, const SourceLine& user);
  void addOwnAttributes(Settings& settings, const XmlElement& element, const SourceLine& source);

  // Applying them.
  void apply(const Settings& settings, size_t object, size_t component);
  void applyPlacement(const Settings& settings, SceneObject& model);
  void applyDotted(const Setting& setting, size_t object);
  void applyToPart(const Text& partName, const Setting& setting, size_t object);
  void setField(const Setting& setting, size_t object, size_t component);
  bool trySetField(const Setting& setting, size_t component);
  bool trySetFieldOfOthers(const Setting& setting, size_t object, size_t component);
  bool trySetFrame(const Setting& frame, size_t object, size_t component);
  void markFieldAsWritten(const Location& location);
  void setValue(const Location& location, const Text& name, const Text& text, const SourceLine& source);
  void addReferences(const Location& location, const Text& name, std::string_view text, const SourceLine& source);
  template <class T>
  bool tryRead(const Setting* setting, T& value);

  size_t addObject(size_t parent);
  size_t addComponent(size_t object, const ComponentClass& kind, const SourceLine& source);
  Component* modelOf(size_t component) { return draft_.plan.components[component].model.get(); }

  std::map<Text, KnownFile> knownFiles_;
  Draft draft_;
  std::list<File> files_;
};

// ---- Elements

// Reads a whole file, and adds its outermost element as a child of `parent`. Returns the index of the new object,
// or none after an error. `user` is the line that uses the template.
size_t Reader::readFile(const Text& path, size_t parent, const SourceLine& user) {
  auto& known = knownFiles_[path];
  if (!known.source) known.source = findTemplateSource(path);
  if (!known.source) {
    draft_.fail(user, fmt::format("no template '{}'", path));
    return none;
  }
  if (isInside(path, user.file)) {
    draft_.fail(user, fmt::format("template '{}' holds itself", path));
    return none;
  }

  files_.push_back({path, known.source->file, user.file, user.file->depth + 1});
  const File& file = files_.back();  // stays valid when more files are added, because files_ is a std::list
  if (file.depth > maxDepth) {
    draft_.fail(user, "too many templates within each other");
    return none;
  }

  if (!tryParse(known, file)) return none;
  return readElement(*known.xml, file, parent, /*recordAround=*/none, /*isOutermost=*/true);
}

// Reads the XML of a file, unless it was read before. Returns false if it is faulty.
bool Reader::tryParse(KnownFile& known, const File& file) {
  try {
    if (!known.xml) known.xml = readXml(known.source->text);
    return true;
  } catch (const BadXml& error) {
    draft_.fail({&file, error.line}, error.what());
    return false;
  }
}

// Reads an element and everything inside it. Returns the index of its object, or none if it adds no object. If
// the element is inside a record such as <_tabs kind="shop">, `recordAround` is the index of this record in
// draft_.records. Otherwise it is none. `isOutermost` is true for the outermost element of a file.
size_t Reader::readElement(const XmlElement& element, const File& file, size_t parent, size_t recordAround,
                           bool isOutermost) {
  SourceLine source{&file, element.line};
  const auto* kind = ComponentClass::find(element.name);
  bool isKnown = element.name == "Object" || (kind && kind->make);
  if (!isKnown) {
    draft_.fail(source, fmt::format("unknown element '{}'", element.name));
    return none;
  }

  bool isBehaviour = kind && kind->joinsParent && !isOutermost;
  if (!isBehaviour) return readObject(element, file, parent, recordAround, isOutermost);

  readBehaviour(element, source, parent, recordAround);
  return none;  // a behaviour has no object of its own
}

// Reads an element that has an object of its own, either a new one or that of a template.
size_t Reader::readObject(const XmlElement& element, const File& file, size_t parent, size_t recordAround,
                          bool isOutermost) {
  SourceLine source{&file, element.line};
  auto settingsWithStyle = settingsOf(element, file, /*withClassStyle=*/true);
  Text path = templateFor(element, settingsWithStyle, file, isOutermost);

  size_t object = none;
  if (path.empty()) object = addElementObject(element, settingsWithStyle, parent, source);
  else object = readFile(path, parent, source);
  if (object == none) return none;

  // The object of a template usually has a component of the element's class already.
  const auto* kind = ComponentClass::find(element.name);
  bool usesTemplate = !path.empty();
  size_t component = kind && usesTemplate ? draft_.findComponent(object, kind->type()) : none;
  bool isFromTemplate = component != none;
  if (kind && !isFromTemplate) component = addComponent(object, *kind, source);

  // The template has applied the style of the class to its component. If this element applied the style again, it
  // would replace what the template sets.
  auto settings = isFromTemplate ? settingsOf(element, file, /*withClassStyle=*/false) : std::move(settingsWithStyle);

  const auto* name = findLast(settings, "name");
  if (name) draft_.names.push_back({name->value, object, /*component=*/none, recordAround, source});

  fillObject(element, settings, file, object, component);
  return object;
}

// Sets the object and its component as the element says, and reads the elements inside it.
void Reader::fillObject(const XmlElement& element, const Settings& settings, const File& file, size_t object,
                        size_t component) {
  apply(settings, object, component);
  readChildren(element, file, object, component);

  // Settings such as "_title.text" must come last, because the element "_title" must have been read.
  for (const auto& setting : settings)
    if (isDotted(setting)) applyDotted(setting, object);
}

// Returns the template that an element uses, or an empty text. `settings` include the style of its class.
Text Reader::templateFor(const XmlElement& element, const Settings& settings, const File& file, bool isOutermost) {
  // The style of a class can name a template for all elements of this class: each <ProgressBar> uses
  // progress_bar.xml. But the <ProgressBar> that is the outermost element of progress_bar.xml mustn't use it, or
  // the file would contain itself. So an outermost element with children never uses the template of its class.
  bool hasOwnLook = isOutermost && !element.children.empty();
  if (hasOwnLook) return templateOf(settingsOf(element, file, /*withClassStyle=*/false));
  return templateOf(settings);
}

// Adds the object of an element that uses no template, without the element's own component. Returns none if there
// are too many objects already.
size_t Reader::addElementObject(const XmlElement& element, const Settings& settings, size_t parent,
                                const SourceLine& source) {
  if (draft_.plan.objects.size() == maxObjects) {
    draft_.fail(source, "too many elements");
    return none;
  }
  size_t object = addObject(parent);

  // A frame is an image. It is added first, so that it lies behind everything else of the object.
  bool needsFrame = findLast(settings, "frame") && element.name != "Image";
  const auto* image = ComponentClass::find("Image");
  if (needsFrame && image) addComponent(object, *image, source);
  return object;
}

// Reads a behaviour: an element such as <Clip/>, which has no object of its own. It adds a component to `object`,
// the object of its parent element. If the behaviour is directly inside a record such as <_tabs kind="shop">,
// `recordAround` is the index of this record in draft_.records, so that a field of the record can refer to the
// behaviour.
void Reader::readBehaviour(const XmlElement& element, const SourceLine& source, size_t object, size_t recordAround) {
  auto settings = settingsOf(element, *source.file, /*withClassStyle=*/true);
  size_t component = addComponent(object, *ComponentClass::find(element.name), source);

  const auto* name = findLast(settings, "name");
  if (name) draft_.names.push_back({name->value, object, component, recordAround, source});

  for (const auto& setting : settings) {
    if (setting.name == "name") continue;
    if (setting.name == "enabled") modelOf(component)->setEnabled(setting.value != "false");
    else setField(setting, /*object=*/none, component);  // without an object, only this component is searched
  }

  // The children set fields of the behaviour.
  for (const auto& child : element.children) {
    SourceLine childSource{source.file, child.line};
    bool isField = tryReadField(child, childSource, draft_.locationOf(component), /*recordAround=*/none);
    if (!isField) draft_.fail(childSource, fmt::format("{} has no '{}'", element.name, child.name));
  }
}

// Reads the elements inside an element. If a child has the name of a field of the component, it sets this field.
// All others become child objects.
void Reader::readChildren(const XmlElement& element, const File& file, size_t object, size_t component) {
  for (const auto& child : element.children) {
    SourceLine source{&file, child.line};
    bool isField =
        component != none && tryReadField(child, source, draft_.locationOf(component), /*recordAround=*/none);
    if (!isField) readElement(child, file, object, /*recordAround=*/none, /*isOutermost=*/false);
  }
}

// ---- Elements that give the value of a field

// If `owner`, a component or a record, has a field with the element's name, sets it and returns true.
bool Reader::tryReadField(const XmlElement& element, const SourceLine& source, const Location& owner,
                          size_t recordAround) {
  auto field = findField(*owner.type, draft_.valueAt(owner), element.name);
  if (!field) return false;

  bool isComponent = owner.path.empty();
  if (isComponent) draft_.markWritten(owner.component, field.offset, *field.type);
  readValueElement(element, source, fieldOf(owner, field), recordAround);
  return true;
}

// Sets the value at `location`, which is a field or an entry of a list, from an element. `recordAround` is the
// index in draft_.records of the record that contains the element, or none.
void Reader::readValueElement(const XmlElement& element, const SourceLine& source, const Location& location,
                              size_t recordAround) {
  const auto& type = *location.type;
  void* value = draft_.valueAt(location);

  // Each element adds one value to a list. Only a list of references is set as a whole, by a text: "#a, #b".
  bool isListOfValues = type.kind == Type::list && !isReferenceList(type);
  if (isListOfValues) return readListElement(element, source, location, recordAround);

  // The element describes the value inside a Ptr or a std::optional. If that is empty, it gets a new value first.
  if (type.kind == Type::maybe) {
    if (!type.get(value)) type.fill(value);
    return readValueElement(element, source, elementOf(location), recordAround);
  }

  if (type.kind == Type::record) readRecord(element, source, location, recordAround);
  else setValue(location, element.name, element.text, source);
}

// Adds the element's value to a list.
void Reader::readListElement(const XmlElement& element, const SourceLine& source, const Location& list,
                             size_t recordAround) {
  void* value = draft_.valueAt(list);
  void* added = list.type->append(value);
  if (!added) return draft_.fail(source, fmt::format("too many '{}'", element.name));

  size_t last = list.type->count(value) - 1;
  readValueElement(element, source, elementOf(list, last), recordAround);
}

// Sets the fields of the record at `location` from the element's attributes and children. `recordAround` is the
// index in draft_.records of the record element around this one, or none.
void Reader::readRecord(const XmlElement& element, const SourceLine& source, const Location& location,
                        size_t recordAround) {
  size_t thisRecord = draft_.records.size();
  draft_.records.push_back({location, recordAround});  // Draft::bind() searches its fields for named elements
  readRecordAttributes(element, source, location);

  // A child with the name of a field sets this field. Any other child is an object of its own, such as the button
  // in <_tabs kind="shop"> <Button name="_button"/> </_tabs>. If the record has a field `_button`, it gets this
  // button.
  for (const auto& child : element.children) {
    bool isField = tryReadField(child, {source.file, child.line}, location, thisRecord);
    if (isField) continue;

    size_t object = draft_.plan.components[location.component].object;
    readElement(child, *source.file, object, thisRecord, /*isOutermost=*/false);
  }
}

void Reader::readRecordAttributes(const XmlElement& element, const SourceLine& source, const Location& record) {
  for (const auto& [name, text] : element.attributes) {
    auto field = findField(*record.type, draft_.valueAt(record), name);
    auto value = StyleSheet::current().fillIn(text);  // replaces $names by their values
    if (!field) draft_.fail(source, fmt::format("{} has no '{}'", record.type->name, name));
    else if (!value) draft_.fail(source, fmt::format("unknown value in '{}'", text));
    else setValue(fieldOf(record, field), name, *value, source);
  }
}

// ---- Settings

// Returns all settings of an element: those of its class's styles, then those of the styles that it names, then
// its own attributes. If a name occurs more than once, the last one counts.
Settings Reader::settingsOf(const XmlElement& element, const File& file, bool withClassStyle) {
  SourceLine source{&file, element.line};
  Settings settings;

  const auto* kind = ComponentClass::find(element.name);
  if (kind && withClassStyle) addClassStyles(settings, kind->type(), source);

  const Text* styleNames = element.find("style");
  if (styleNames) addNamedStyles(settings, *styleNames, source);

  addOwnAttributes(settings, element, source);
  return settings;
}

// Adds the style of a class after those of its base classes.
void Reader::addClassStyles(Settings& settings, const Type& type, const SourceLine& user) {
  if (type.base) addClassStyles(settings, *type.base, user);

  const auto* style = StyleSheet::current().forElement(type.name);
  if (style) addStyle(settings, *style, user);
}

void Reader::addNamedStyles(Settings& settings, std::string_view names, const SourceLine& user) {
  while (!names.empty()) {
    auto name = takePart(names, ' ');
    if (name.empty()) continue;  // two spaces in a row

    const auto* style = StyleSheet::current().find(name);
    if (style) addStyle(settings, *style, user);
    else draft_.fail(user, fmt::format("unknown style '{}'", name));
  }
}

// An error in a style is reported for the element that uses the style.
void Reader::addStyle(Settings& settings, const Style& style, const SourceLine& user) {
  for (const auto& [name, value] : style.attributes) settings.push_back({name, value, user});
}

void Reader::addOwnAttributes(Settings& settings, const XmlElement& element, const SourceLine& source) {
  for (const auto& [name, text] : element.attributes) {
    if (name == "style") continue;

    auto value = StyleSheet::current().fillIn(text);  // replaces $names by their values
    if (value) settings.push_back({name, *value, source});
    else draft_.fail(source, fmt::format("unknown value in '{}'", text));
  }
}

// Applies the settings of an element to its object and its component. fillObject() applies the dotted ones later.
void Reader::apply(const Settings& settings, size_t object, size_t component) {
  auto& model = *draft_.plan.objects[object].model;
  applyPlacement(settings, model);

  for (const auto& setting : settings) {
    if (isDotted(setting)) continue;

    if (setting.name == "name") {
      model.name = setting.value;
    } else if (setting.name == "active") {
      bool isActive = true;
      if (tryRead(&setting, isActive)) model.setActive(isActive);
    } else if (setting.name == "sorting") {
      int sorting = 0;
      if (tryRead(&setting, sorting)) model.setSorting(sorting);
    } else if (setting.name == "enabled" && component != none) {
      bool isEnabled = true;
      if (tryRead(&setting, isEnabled)) modelOf(component)->setEnabled(isEnabled);
    } else if (isComponentField(setting)) {
      setField(setting, object, component);
    }
  }
}

// Returns the placement of an object that keeps these distances from the edges of its parent. The width only
// changes if the object stretches with its parent's width, and the height only if it stretches with its parent's
// height.
Placement withMargin(Placement placement, const Edges& margin) {
  bool stretchesInWidth = placement.anchorMin.x != placement.anchorMax.x;
  bool stretchesInHeight = placement.anchorMin.y != placement.anchorMax.y;

  // The size is relative to the parent. Each edge of the object moves inwards by its margin. The pivot lies
  // somewhere between the edges, so it moves by a mix of both distances.
  if (stretchesInWidth) {
    placement.size.x = -margin.left - margin.right;
    placement.position.x = mix(margin.left, -margin.right, placement.pivot.x);
  }
  if (stretchesInHeight) {
    placement.size.y = -margin.top - margin.bottom;
    placement.position.y = mix(margin.bottom, -margin.top, placement.pivot.y);
  }
  return placement;
}

void Reader::applyPlacement(const Settings& settings, SceneObject& model) {
  auto placement = model.placement();
  Anchors anchors{placement.anchorMin, placement.anchorMax};
  Align pivot{placement.pivot};

  // By default, the pivot is at the same place as the anchor.
  bool hasAnchor = tryRead(findLast(settings, "anchor"), anchors);
  if (hasAnchor) pivot.share = anchors.middle();
  tryRead(findLast(settings, "pivot"), pivot);

  tryRead(findLast(settings, "size"), placement.size);
  tryRead(findLast(settings, "position"), placement.position);
  tryRead(findLast(settings, "scale"), placement.scale);
  tryRead(findLast(settings, "rotation"), placement.rotation);

  // An object with a margin fills its parent, unless its anchor says how it stretches.
  Edges margin;
  bool hasMargin = tryRead(findLast(settings, "margin"), margin);
  if (hasMargin && anchors.min == anchors.max) anchors = {{0, 0}, {1, 1}};

  placement.anchorMin = anchors.min;
  placement.anchorMax = anchors.max;
  placement.pivot = pivot.share;
  if (hasMargin) placement = withMargin(placement, margin);
  model.place(placement);
}

// Reads a setting into `value`. Returns false if there is no such setting, or if its text doesn't fit.
template <class T>
bool Reader::tryRead(const Setting* setting, T& value) {
  if (!setting) return false;
  if (readValue(typeOf<T>(), &value, setting->value)) return true;

  draft_.fail(setting->source, fmt::format("'{}' is no {}", setting->value, setting->name));
  return false;
}

// Applies a setting such as "LayoutElement.grow", which gives the object a behaviour, or "_title.text", which
// changes a part below the object.
void Reader::applyDotted(const Setting& setting, size_t object) {
  auto dot = setting.name.find('.');
  Text first = setting.name.substr(0, dot);
  Setting rest{setting.name.substr(dot + 1), setting.value, setting.source};

  const auto* kind = ComponentClass::find(first);
  bool isBehaviour = kind && kind->make;  // there are no components of an abstract class
  if (!isBehaviour) return applyToPart(first, rest, object);

  size_t component = draft_.findComponent(object, kind->type());
  if (component == none) component = addComponent(object, *kind, setting.source);
  setField(rest, /*object=*/none, component);
}

// Applies a setting to the element with this name, which must be somewhere below the object. For the attribute
// _row._title.text="Hi", `partName` is "_row" and the setting is _title.text="Hi".
void Reader::applyToPart(const Text& partName, const Setting& setting, size_t object) {
  auto isPart = [&](const NamedElement& element) {
    return element.name == partName && element.object != object && draft_.isBelow(element.object, object);
  };
  auto part = std::ranges::find_if(draft_.names, isPart);
  if (part == draft_.names.end()) return draft_.fail(setting.source, fmt::format("no part '{}'", partName));

  bool isBehaviour = part->component != none;  // such as <Clip name="_clip"/>
  bool hasFurtherPart = isDotted(setting);
  if (isBehaviour) setField(setting, /*object=*/none, part->component);
  else if (hasFurtherPart) applyDotted(setting, part->object);
  else apply({setting}, part->object, /*component=*/none);
}

// Sets a field of the component. If the component has no such field, searches the other components of the object.
// If `object` is none, only the component itself is searched.
void Reader::setField(const Setting& setting, size_t object, size_t component) {
  if (component != none && trySetField(setting, component)) return;

  if (object != none) {
    bool isFrame = setting.name == "frame";  // which is the sprite of an Image
    bool isSet = isFrame ? trySetFrame(setting, object, component) : trySetFieldOfOthers(setting, object, component);
    if (isSet) return;
  }

  Text owner = component != none ? draft_.locationOf(component).type->name : "Object";
  draft_.fail(setting.source, fmt::format("{} has no '{}'", owner, setting.name));
}

// Sets the sprite of the Image that draws the object's frame. In <Button frame="frames/gold"/>, this Image is an
// additional component of the object. In <Image frame="frames/gold"/>, it is the element's own component.
bool Reader::trySetFrame(const Setting& frame, size_t object, size_t component) {
  Setting sprite{"sprite", frame.value, frame.source};

  // Search the object's other components first. The element's own component may have a field `sprite` for another
  // picture than the frame.
  if (trySetFieldOfOthers(sprite, object, component)) return true;
  return component != none && trySetField(sprite, component);
}

// Sets the field in the first component of the object that has it. Leaves out `component`.
bool Reader::trySetFieldOfOthers(const Setting& setting, size_t object, size_t component) {
  for (size_t i = 0; i < draft_.plan.components.size(); ++i) {
    bool isOther = draft_.plan.components[i].object == object && i != component;
    if (isOther && trySetField(setting, i)) return true;
  }
  return false;
}

// Returns false if the component has no such field.
bool Reader::trySetField(const Setting& setting, size_t component) {
  auto location = draft_.locationOf(component);
  auto field = findField(*location.type, modelOf(component), setting.name);
  if (!field) return false;

  setValue(fieldOf(location, field), setting.name, setting.value, setting.source);
  return true;
}

// Sets a value in the model of a component from the text of an attribute. References such as "#_title" are only
// collected, because the element _title may not have been read yet.
void Reader::setValue(const Location& location, const Text& name, const Text& text, const SourceLine& source) {
  const auto& type = *location.type;
  if (isReference(type) || isReferenceList(type)) return addReferences(location, name, text, source);

  bool fits = readValue(type, draft_.valueAt(location), text);
  if (!fits) return draft_.fail(source, fmt::format("'{}' doesn't fit '{}'", text, name));

  markFieldAsWritten(location);
}

// Copies of the template only get the fields that are marked as written. If the value is inside a list or an
// optional record, tryReadField() has already marked the field that contains it.
void Reader::markFieldAsWritten(const Location& location) {
  const auto& firstStep = location.path.front();
  bool isInsideContainer = location.path.size() > 1 || firstStep.container;
  if (!isInsideContainer) draft_.markWritten(location.component, firstStep.offset, *location.type);
}

// Reads "#name", or "#first, #second" for a list. The references are bound when all elements have been read.
void Reader::addReferences(const Location& location, const Text& name, std::string_view text,
                           const SourceLine& source) {
  bool isList = location.type->kind == Type::list;
  while (!text.empty()) {
    auto word = trimmed(takePart(text, ','));  // removes the word from `text`
    bool hasMoreWords = !text.empty();
    bool isOneTooMany = !isList && hasMoreWords;
    if (!word.starts_with('#') || isOneTooMany)
      return draft_.fail(source, fmt::format("'{}' is a part: write #name", name));

    draft_.references.push_back({Text(word.substr(1)), location, source});
  }
}

// ---- The plan

size_t Reader::addObject(size_t parent) {
  auto& objects = draft_.plan.objects;
  objects.push_back({makeObject<SceneObject>(), parent});
  if (parent != none) objects[parent].model->addChild(objects.back().model);
  return objects.size() - 1;
}

size_t Reader::addComponent(size_t object, const ComponentClass& kind, const SourceLine& source) {
  // Plans keep pointers to these names for as long as the program runs. So the names are never freed.
  static auto& fileNames = *new std::set<Text>;
  const Text* fileName = &*fileNames.insert(source.file->name).first;

  auto model = kind.make();
  draft_.plan.components.push_back({model, &kind, object, fileName, source.line, {}});
  draft_.plan.objects[object].model->attach(model);
  draft_.sources.push_back(source);
  return draft_.plan.components.size() - 1;
}
}  // namespace
}  // namespace draft

Plan readTemplate(const Text& path) { return draft::Reader().read(path); }
