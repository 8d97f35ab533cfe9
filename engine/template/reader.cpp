// readTemplate(), which plan.h declares. docs/templates.md tells how templates are written.
#include "engine/core/scope.h"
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

// The attributes of an element, which are written in the element itself or in one of its styles. If a name occurs
// more than once, the last one counts.
using Attribute = XmlElement::Attribute;
using Attributes = List<Attribute>;

void addAll(Attributes& attributes, const Attributes& added) {
  attributes.insert(attributes.end(), added.begin(), added.end());
}

// Returns the last attribute of this name, because it replaces the earlier ones. Null if there is none.
const Attribute* findLast(const Attributes& attributes, std::string_view name) {
  for (size_t i = attributes.size(); i-- > 0;)
    if (attributes[i].name == name) return &attributes[i];
  return nullptr;
}

// Returns the template that the attributes name; an empty text if there is none.
Text templateOf(const Attributes& attributes) {
  const auto* attribute = findLast(attributes, "template");
  return attribute ? attribute->value : "";
}

// Returns true for an attribute such as "_title.text", which sets the field `text` of the element `_title`.
bool isDotted(const Attribute& attribute) { return attribute.name.find('.') != Text::npos; }

// Returns true if the attribute belongs to the object itself, and not to one of its components.
bool isForObject(const Attribute& attribute) {
  constexpr std::string_view names[] = {"template", "name",  "anchor",   "pivot",   "size",  "position",
                                        "margin",   "scale", "rotation", "sorting", "active"};
  return std::ranges::find(names, attribute.name) != std::end(names);
}

// Returns true if the template with this path is being read now. `file` is the innermost file that is being read.
bool isBeingRead(const Text& templatePath, const File* file) {
  for (; file; file = file->outer)
    if (file->path == templatePath) return true;
  return false;
}

// Returns the object's first component of this class, or null.
Component* findComponent(const SceneObject& object, const ComponentClass& kind) {
  for (const auto& component : object.components())
    if (component->dynamicType().is(kind.type())) return component.get();
  return nullptr;
}

class Reader {
 public:
  Plan read(const Text& path) {
    // If a template is missing, the error message names the file that uses it. But this template is used by the
    // program, and not by a file. So `program` takes the place of that file.
    const File& program = files_.emplace_back(File{.path = "", .name = path, .depth = -1});
    current_.source = {&program, /*line=*/0};
    readFile(path, /*parent=*/nullptr);
    return draft_.finish();
  }

 private:
  // The element that is being read. While one of its children is read, the child takes its place.
  struct CurrentElement {
    SourceLine source;                     // for error messages
    const Record* recordAround = nullptr;  // the record that the parent of the element describes, or null
  };
  CurrentElement childOfCurrent(const XmlElement& child, const Record* recordAround = nullptr) const;
  void fail(const Text& what) { draft_.fail(current_.source, what); }

  // A file that has been read. It is kept, because a screen often uses the same template many times.
  struct KnownFile {
    std::optional<TemplateSource> content;
    std::optional<XmlElement> xml;
  };
  const XmlElement* parse(KnownFile& known, const File& file);

  // ---- Elements that create an object
  //
  // These functions return the object, or null after an error. `parent` is null for the outermost object.

  SceneObject* readFile(const Text& path, SceneObject* parent);
  SceneObject* readObject(const XmlElement& element, SceneObject* parent);
  SceneObject* readNewObject(const XmlElement& element, const Attributes& attributes, SceneObject* parent);
  SceneObject* readTemplateObject(const XmlElement& element, const Text& path, SceneObject* parent);
  Text templateFor(const XmlElement& element, const Attributes& attributes);

  // ---- The attributes and the children of these elements

  void fillObject(SceneObject& object, Component* component, const XmlElement& element, const Attributes& attributes);
  void readChild(const XmlElement& element, SceneObject& parent);
  void readBehaviour(const XmlElement& element, const ComponentClass& kind, SceneObject& object);
  Component& addComponent(SceneObject& object, const ComponentClass& kind);
  void registerName(const Attributes& attributes, SceneObject& object, Component* behaviour);

  // ---- Elements that set a field, or a value inside it

  bool tryReadField(const XmlElement& element, const ValueLocation& owner);
  void readValueElement(const XmlElement& element, const ValueLocation& location);
  void readHeldValue(const XmlElement& element, const ValueLocation& holder);
  void readRecord(const XmlElement& element, const ValueLocation& location);
  void readRecordAttributes(const XmlElement& element, const ValueLocation& record);

  // ---- Collecting the attributes of an element

  Attributes attributesWithClassStyle(const XmlElement& element);
  Attributes attributesOf(const XmlElement& element);
  void addAttributes(Attributes& attributes, const XmlElement& element);
  void addNamedStyles(Attributes& attributes, std::string_view names);

  // ---- Applying the attributes

  void apply(const Attributes& attributes, SceneObject& object, Component* component);
  void place(SceneObject& object, const Attributes& attributes);
  void setEnabled(Component& component, const Attribute& attribute);
  void applyToObject(const Attribute& attribute, SceneObject& object);
  void applyDotted(const Attribute& attribute, SceneObject& object);
  void applyToPart(const Text& partName, const Attribute& attribute, SceneObject& object);
  template <class T>
  bool tryRead(const Attribute* attribute, T& value);

  // ---- Setting a field of a component
  //
  // `own` is the component that the element describes. If there is no such field, the functions that begin with
  // `try` return false, and the others report an error.

  void setField(const Attribute& attribute, Component& component);
  void setFieldOfAny(const Attribute& attribute, SceneObject& object, Component* own);
  bool trySetField(const Attribute& attribute, Component& component);
  bool trySetFieldOfOthers(const Attribute& attribute, SceneObject& object, const Component* own);
  bool trySetFrame(const Attribute& frame, SceneObject& object, Component* own);
  void setValue(const ValueLocation& location, const Text& name, const Text& text);
  void addReferences(const ValueLocation& location, const Text& name, std::string_view text);

  Draft draft_;
  CurrentElement current_;
  std::map<Text, KnownFile> knownFiles_;
  std::list<File> files_;  // one for each use of a template
};

Reader::CurrentElement Reader::childOfCurrent(const XmlElement& child, const Record* recordAround) const {
  return {.source = {current_.source.file, child.line}, .recordAround = recordAround};
}

// ---- Elements that make an object

// Reads the template with this path, which the current element uses. Adds its outermost element as a child of
// `parent`.
SceneObject* Reader::readFile(const Text& path, SceneObject* parent) {
  auto& known = knownFiles_[path];
  if (!known.content) known.content = findTemplateSource(path);
  if (!known.content) {
    fail(fmt::format("no template '{}'", path));
    return nullptr;
  }

  const File* outer = current_.source.file;  // the file that uses the template
  if (isBeingRead(path, outer)) {
    fail(fmt::format("template '{}' holds itself", path));
    return nullptr;
  }
  if (outer->depth == maxDepth) {
    fail("too many templates within each other");
    return nullptr;
  }

  // The template's text is loaded and parsed only once (`known`). But each use needs a File of its own, because the
  // template can be used by different files (`outer`).
  File& file =
      files_.emplace_back(File{.path = path, .name = known.content->file, .outer = outer, .depth = outer->depth + 1});
  file.outermost = parse(known, file);
  if (!file.outermost) return nullptr;

  Scoped inFile(current_, {.source = {&file, file.outermost->line}});
  return readObject(*file.outermost, parent);
}

// Reads the XML of a file, unless it was read before. Returns null if it is faulty.
const XmlElement* Reader::parse(KnownFile& known, const File& file) {
  try {
    if (!known.xml) known.xml = readXml(known.content->text);
    return &*known.xml;
  } catch (const BadXml& error) {
    draft_.fail({&file, error.line}, error.what());
    return nullptr;
  }
}

// Reads an element that has an object of its own, and everything inside it.
SceneObject* Reader::readObject(const XmlElement& element, SceneObject* parent) {
  const auto* kind = ComponentClass::find(element.name);
  bool canBeMade = kind && kind->make;  // false for an abstract class
  bool isKnown = element.name == "Object" || canBeMade;
  if (!isKnown) {
    fail(fmt::format("unknown element '{}'", element.name));
    return nullptr;
  }

  auto attributes = attributesWithClassStyle(element);
  Text path = templateFor(element, attributes);
  if (path.empty()) return readNewObject(element, attributes, parent);
  return readTemplateObject(element, path, parent);
}

// Returns the template that an element uses, or an empty text. `attributes` include the style of its class.
Text Reader::templateFor(const XmlElement& element, const Attributes& attributes) {
  // The style of a class can name a template for all elements of this class: each <ProgressBar> uses
  // progress_bar.xml. This file begins with a <ProgressBar>, too, which mustn't use the template again. Its
  // children tell it apart: they describe what a <ProgressBar> looks like.
  bool isOutermost = &element == current_.source.file->outermost;
  bool describesTemplate = isOutermost && !element.children.empty();
  return templateOf(describesTemplate ? attributesOf(element) : attributes);
}

// Reads an element that uses no template.
SceneObject* Reader::readNewObject(const XmlElement& element, const Attributes& attributes, SceneObject* parent) {
  if (draft_.objectCount() == maxObjects) {
    fail("too many elements");
    return nullptr;
  }
  SceneObject& object = draft_.addObject(parent);

  // The attribute `frame` names the sprite of an Image. If the element is no <Image> itself, the object gets an
  // additional Image. This is added first, so that it lies behind everything else of the object.
  bool needsFrame = findLast(attributes, "frame") && element.name != "Image";
  if (needsFrame) addComponent(object, *ComponentClass::find("Image"));

  const auto* kind = ComponentClass::find(element.name);  // null for an <Object>
  Component* component = kind ? &addComponent(object, *kind) : nullptr;
  fillObject(object, component, element, attributes);
  return &object;
}

// Reads an element that uses a template. Takes the object of the template and changes it.
SceneObject* Reader::readTemplateObject(const XmlElement& element, const Text& path, SceneObject* parent) {
  SceneObject* object = readFile(path, parent);
  if (!object) return nullptr;

  // Usually the template has given the object a component of the element's class. Otherwise add one.
  const auto* kind = ComponentClass::find(element.name);  // null for an <Object>
  Component* component = kind ? findComponent(*object, *kind) : nullptr;
  bool isNew = kind && !component;
  if (isNew) component = &addComponent(*object, *kind);

  // A new component needs the style of its class. A component of the template has this style already. Applying it
  // again would replace what the template sets.
  auto attributes = isNew ? attributesWithClassStyle(element) : attributesOf(element);
  fillObject(*object, component, element, attributes);
  return object;
}

// ---- What belongs to an object

// Sets the object and its component as the element says, and reads the elements inside it. An <Object> has no
// component, so `component` is null.
void Reader::fillObject(SceneObject& object, Component* component, const XmlElement& element,
                        const Attributes& attributes) {
  registerName(attributes, object, /*behaviour=*/nullptr);
  apply(attributes, object, component);

  // If a child has the name of a field of the component, it sets this field. All others become child objects.
  for (const auto& child : element.children) {
    Scoped inChild(current_, childOfCurrent(child));
    bool isField = component && tryReadField(child, ValueLocation(*component));
    if (!isField) readChild(child, object);
  }

  // apply() has left out attributes such as "_title.text". They come last, because the element `_title` must have
  // been read.
  for (const auto& attribute : attributes)
    if (isDotted(attribute)) applyDotted(attribute, object);
}

// Reads an element inside another one, whose object is `parent`.
void Reader::readChild(const XmlElement& element, SceneObject& parent) {
  const auto* kind = ComponentClass::find(element.name);
  bool isBehaviour = kind && kind->make && kind->joinsParent;
  if (isBehaviour) readBehaviour(element, *kind, parent);
  else readObject(element, &parent);
}

// Reads a behaviour. This is an element such as <Clip/>, which has no object of its own, but adds a component to
// the object of its parent element.
void Reader::readBehaviour(const XmlElement& element, const ComponentClass& kind, SceneObject& object) {
  auto attributes = attributesWithClassStyle(element);
  Component& behaviour = addComponent(object, kind);
  registerName(attributes, object, &behaviour);

  for (const auto& attribute : attributes) {
    if (attribute.name == "name") continue;
    if (attribute.name == "enabled") setEnabled(behaviour, attribute);
    else setField(attribute, behaviour);
  }

  // The children set fields of the behaviour. While a child is read, it is the current element, so that errors name
  // its line.
  for (const auto& child : element.children) {
    Scoped inChild(current_, childOfCurrent(child));
    bool isField = tryReadField(child, ValueLocation(behaviour));
    if (!isField) fail(fmt::format("{} has no '{}'", element.name, child.name));
  }
}

Component& Reader::addComponent(SceneObject& object, const ComponentClass& kind) {
  return draft_.addComponent(object, kind, current_.source);
}

// If the current element has a name, the nearest field of this name will refer to the element. `behaviour` is the
// component that an element such as <Clip/> adds to the object around it. It is null for an element with an object
// of its own.
void Reader::registerName(const Attributes& attributes, SceneObject& object, Component* behaviour) {
  const auto* name = findLast(attributes, "name");
  if (name) draft_.addName({name->value, &object, behaviour, current_.recordAround, current_.source});
}

// ---- Elements that give the value of a field

// If the component or record at `owner` has a field with the element's name, sets this field and returns true.
bool Reader::tryReadField(const XmlElement& element, const ValueLocation& owner) {
  auto field = owner.field(element.name);
  if (!field) return false;

  // An element always changes the field, even without setting a value: <_tabs/> adds an entry to the list `_tabs`.
  draft_.planToCopy(*field);
  readValueElement(element, *field);
  return true;
}

// Sets the value at `location`, which is a field or an entry of a list, from an element.
void Reader::readValueElement(const XmlElement& element, const ValueLocation& location) {
  const Type& type = location.type();

  // An element adds one entry to a list. A list of references is different: setValue() reads all of its entries
  // from a text such as "#first, #second".
  bool isListOfValues = type.kind == Type::list && !isReferenceList(type);
  if (isListOfValues) readValueElement(element, location.append());
  else if (type.kind == Type::maybe) readHeldValue(element, location);
  else if (type.kind == Type::record) readRecord(element, location);
  else setValue(location, element.name, element.text);
}

// Sets the value inside a Ptr or a std::optional. If the Ptr or std::optional is empty, creates the value first.
void Reader::readHeldValue(const XmlElement& element, const ValueLocation& holder) {
  const Type& type = holder.type();
  bool isEmpty = !type.get(holder.value());
  if (isEmpty) type.fill(holder.value());
  readValueElement(element, holder.held());
}

// Sets the fields of the record at `location` from the element's attributes and children.
void Reader::readRecord(const XmlElement& element, const ValueLocation& location) {
  const Record& record = draft_.addRecord(location, /*outer=*/current_.recordAround);
  readRecordAttributes(element, location);

  // A child with the name of a field sets this field. Any other child is an object of its own, such as the button
  // in <_tabs kind="shop"> <Button name="_button"/> </_tabs>. The record's field `_button` will refer to this
  // button, so the child must know the record.
  for (const auto& child : element.children) {
    Scoped inChild(current_, childOfCurrent(child, /*recordAround=*/&record));
    bool isField = tryReadField(child, location);
    if (!isField) readChild(child, location.component().object());
  }
}

void Reader::readRecordAttributes(const XmlElement& element, const ValueLocation& record) {
  for (const auto& [name, text] : element.attributes) {
    auto field = record.field(name);
    auto value = StyleSheet::current().fillIn(text);  // replaces $names by their values
    if (!field) fail(fmt::format("{} has no '{}'", record.type().name, name));
    else if (!value) fail(fmt::format("unknown value in '{}'", text));
    else setValue(*field, name, *value);
  }
}

// ---- Attributes

// Adds the style of a class after those of its base classes.
void addClassStyles(Attributes& attributes, const Type& type) {
  if (type.base) addClassStyles(attributes, *type.base);

  const auto* style = StyleSheet::current().forElement(type.name);
  if (style) addAll(attributes, style->attributes);
}

// Returns the attributes from the styles of the element's class, followed by those of attributesOf(), which replace
// them.
Attributes Reader::attributesWithClassStyle(const XmlElement& element) {
  Attributes attributes;
  const auto* kind = ComponentClass::find(element.name);
  if (kind) addClassStyles(attributes, kind->type());

  addAttributes(attributes, element);
  return attributes;
}

// Returns the attributes from the styles that the element names, followed by its own.
Attributes Reader::attributesOf(const XmlElement& element) {
  Attributes attributes;
  addAttributes(attributes, element);
  return attributes;
}

// Adds the attributes from the styles that the element names, and then its own.
void Reader::addAttributes(Attributes& attributes, const XmlElement& element) {
  const Text* styleNames = element.find("style");
  if (styleNames) addNamedStyles(attributes, *styleNames);

  for (const auto& [name, text] : element.attributes) {
    if (name == "style") continue;

    auto value = StyleSheet::current().fillIn(text);  // replaces $names by their values
    if (value) attributes.push_back({name, std::move(*value)});
    else fail(fmt::format("unknown value in '{}'", text));
  }
}

// Adds the attributes of several styles. `names` contains their names, with spaces between them.
void Reader::addNamedStyles(Attributes& attributes, std::string_view names) {
  while (!names.empty()) {
    auto name = takePart(names, ' ');
    if (name.empty()) continue;  // two spaces in a row

    const auto* style = StyleSheet::current().find(name);
    if (style) addAll(attributes, style->attributes);
    else fail(fmt::format("unknown style '{}'", name));
  }
}

// Applies the attributes of an element to its object and its component, except those such as "_title.text".
// fillObject() applies them later.
void Reader::apply(const Attributes& attributes, SceneObject& object, Component* component) {
  place(object, attributes);  // applies the attributes about position and size, which applyToObject() then ignores

  for (const auto& attribute : attributes) {
    if (isDotted(attribute)) continue;

    if (isForObject(attribute)) {
      applyToObject(attribute, object);
    } else if (attribute.name == "enabled" && component) {
      setEnabled(*component, attribute);
    } else {
      setFieldOfAny(attribute, object, component);
    }
  }
}

void Reader::setEnabled(Component& component, const Attribute& attribute) {
  bool isEnabled = true;
  if (tryRead(&attribute, isEnabled)) component.setEnabled(isEnabled);
}

// Applies an attribute of the object itself, except those about its position and size, which place() has applied.
void Reader::applyToObject(const Attribute& attribute, SceneObject& object) {
  if (attribute.name == "name") {
    object.name = attribute.value;
  } else if (attribute.name == "active") {
    bool isActive = true;
    if (tryRead(&attribute, isActive)) object.setActive(isActive);
  } else if (attribute.name == "sorting") {
    int sorting = 0;
    if (tryRead(&attribute, sorting)) object.setSorting(sorting);
  }
}

// Changes a placement so that the object keeps these distances from the edges of its parent. This applies only to
// the directions in which the object stretches with its parent.
Placement withMargin(Placement placement, const Edges& margin) {
  bool stretchesInWidth = placement.anchorMin.x != placement.anchorMax.x;
  bool stretchesInHeight = placement.anchorMin.y != placement.anchorMax.y;

  // If an object stretches, its `size` is the difference to the parent's size, and its `position` is the distance
  // by which its pivot is moved. For example, the margins are 10 on the left and 30 on the right. Then the left
  // edge moves by 10, and the right one by -30. So the object is 40 narrower than its parent. A pivot in the middle
  // moves by -10, which is halfway between the two edges.
  if (stretchesInWidth) {
    float leftEdgeMoves = margin.left;
    float rightEdgeMoves = -margin.right;
    placement.size.x = rightEdgeMoves - leftEdgeMoves;
    placement.position.x = mix(leftEdgeMoves, rightEdgeMoves, placement.pivot.x);
  }
  if (stretchesInHeight) {
    float bottomEdgeMoves = margin.bottom;
    float topEdgeMoves = -margin.top;
    placement.size.y = topEdgeMoves - bottomEdgeMoves;
    placement.position.y = mix(bottomEdgeMoves, topEdgeMoves, placement.pivot.y);
  }
  return placement;
}

// Applies the attributes about the object's position and size. If one of them is missing, its property stays as it
// is. If it occurs more than once, in a style and in the element, the last one counts.
void Reader::place(SceneObject& object, const Attributes& attributes) {
  auto placement = object.placement();
  Anchors anchors{placement.anchorMin, placement.anchorMax};
  Align pivot{placement.pivot};

  // An object that is anchored at the top has its pivot at the top, unless `pivot` says something else.
  bool hasAnchor = tryRead(findLast(attributes, "anchor"), anchors);
  if (hasAnchor) pivot.share = anchors.middle();
  tryRead(findLast(attributes, "pivot"), pivot);

  tryRead(findLast(attributes, "size"), placement.size);
  tryRead(findLast(attributes, "position"), placement.position);
  tryRead(findLast(attributes, "scale"), placement.scale);
  tryRead(findLast(attributes, "rotation"), placement.rotation);

  // An object with a margin fills its parent, unless its anchor says how it stretches, such as "top stretch".
  Edges margin;
  bool hasMargin = tryRead(findLast(attributes, "margin"), margin);
  bool stretches = anchors.min != anchors.max;
  if (hasMargin && !stretches) anchors = {.min = {0, 0}, .max = {1, 1}};

  placement.anchorMin = anchors.min;
  placement.anchorMax = anchors.max;
  placement.pivot = pivot.share;
  if (hasMargin) placement = withMargin(placement, margin);
  object.place(placement);
}

// Reads an attribute into `value`. Returns false if there is no such attribute, or if its text doesn't fit.
template <class T>
bool Reader::tryRead(const Attribute* attribute, T& value) {
  if (!attribute) return false;
  if (readValue(typeOf<T>(), &value, attribute->value)) return true;

  fail(fmt::format("'{}' is no {}", attribute->value, attribute->name));
  return false;
}

// Applies an attribute whose name has a dot. "LayoutElement.grow" sets the field `grow` of the object's
// LayoutElement, and adds this component if it is missing. "_title.text" sets the text of the element `_title`
// below the object.
void Reader::applyDotted(const Attribute& attribute, SceneObject& object) {
  auto dot = attribute.name.find('.');
  Text owner = attribute.name.substr(0, dot);  // such as "LayoutElement" or "_title"
  Attribute ownersAttribute{attribute.name.substr(dot + 1), attribute.value};

  const auto* kind = ComponentClass::find(owner);
  bool isComponent = kind && kind->make;  // there are no components of an abstract class
  if (!isComponent) {
    applyToPart(owner, ownersAttribute, object);
    return;
  }

  Component* component = findComponent(object, *kind);
  if (!component) component = &addComponent(object, *kind);
  setField(ownersAttribute, *component);
}

// Applies an attribute to the element called `partName`, which is somewhere below the object. For
// _row._title.text="Hi", `partName` is "_row" and the attribute is _title.text="Hi".
void Reader::applyToPart(const Text& partName, const Attribute& attribute, SceneObject& object) {
  const auto* part = draft_.findBelow(object, partName);
  if (!part) return fail(fmt::format("no part '{}'", partName));

  if (part->behaviour) setField(attribute, *part->behaviour);
  else if (isDotted(attribute)) applyDotted(attribute, *part->object);
  else apply({attribute}, *part->object, /*component=*/nullptr);
}

// ---- Fields of components

void Reader::setField(const Attribute& attribute, Component& component) {
  bool isSet = trySetField(attribute, component);
  if (!isSet) fail(fmt::format("{} has no '{}'", component.dynamicType().name, attribute.name));
}

// Sets a field of the element's own component. If that component has no such field, or if the element is an
// <Object> without a component, searches the other components of the object.
void Reader::setFieldOfAny(const Attribute& attribute, SceneObject& object, Component* own) {
  if (own && trySetField(attribute, *own)) return;

  bool isFrame = attribute.name == "frame";  // no component has this field; it stands for the sprite of an Image
  bool isSet = isFrame ? trySetFrame(attribute, object, own) : trySetFieldOfOthers(attribute, object, own);
  if (isSet) return;

  Text owner = own ? own->dynamicType().name : "Object";
  fail(fmt::format("{} has no '{}'", owner, attribute.name));
}

// The attribute `frame` names a picture that lies behind everything else of the element, such as a golden plate.
// This function passes it to the Image that shows it. In <Button frame="frames/gold"/>, readNewObject() has added
// this Image to the object. In <Image frame="frames/gold"/>, it is the <Image> itself.
bool Reader::trySetFrame(const Attribute& frame, SceneObject& object, Component* own) {
  Attribute sprite{"sprite", frame.value};

  // Try the added Image first. The element's own component may have a field `sprite`, too, but usually for another
  // picture than the one behind the element.
  if (trySetFieldOfOthers(sprite, object, own)) return true;
  return own && trySetField(sprite, *own);
}

// Sets the field in the object's first component that has such a field. Leaves out `own`, the component that the
// element describes.
bool Reader::trySetFieldOfOthers(const Attribute& attribute, SceneObject& object, const Component* own) {
  for (const auto& component : object.components()) {
    bool isOther = component.get() != own;
    if (isOther && trySetField(attribute, *component)) return true;
  }
  return false;
}

// Sets the component's field that has the attribute's name. Returns false if there is no such field.
bool Reader::trySetField(const Attribute& attribute, Component& component) {
  auto field = ValueLocation(component).field(attribute.name);
  if (!field) return false;

  setValue(*field, attribute.name, attribute.value);
  return true;
}

// Sets a value of a component from the text of an attribute. References such as "#_title" are only collected here,
// because the element `_title` may stand further down in the file.
void Reader::setValue(const ValueLocation& location, const Text& name, const Text& text) {
  const Type& type = location.type();
  if (isReference(type) || isReferenceList(type)) return addReferences(location, name, text);

  bool fits = readValue(type, location.value(), text);
  if (fits) draft_.planToCopy(location);
  else fail(fmt::format("'{}' doesn't fit '{}'", text, name));
}

// Reads the names of the elements to which a field refers: "#name", or "#first, #second" for a list. The references
// are set when all elements have been read.
void Reader::addReferences(const ValueLocation& location, const Text& name, std::string_view text) {
  bool isList = isReferenceList(location.type());
  while (!text.empty()) {
    auto word = trimmed(takePart(text, ','));  // removes the word from `text`
    bool hasMoreWords = !text.empty();
    bool isOneTooMany = !isList && hasMoreWords;

    // There are two possible mistakes: the # is missing, or a single reference has got several names. One message
    // is enough, because it shows how to write a reference.
    if (!word.starts_with('#') || isOneTooMany) return fail(fmt::format("'{}' is a part: write #name", name));

    draft_.addReference({Text(word.substr(1)), location, current_.source});
  }
}
}  // namespace
}  // namespace draft

Plan readTemplate(const Text& path) { return draft::Reader().read(path); }
