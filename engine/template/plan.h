// A template file that has been read. It contains a model of every object and component, from which copies are made.
//
//   Plan plan = readTemplate("Prefabs/Shop/TokenSlot");
//   Keep<SceneObject> slot = plan.make();
//
// The class Template does this for the game, and caches the plans.
#pragma once
#include "engine/scene/component.h"

struct Plan {
  // Makes a copy of the whole tree.
  Keep<SceneObject> make() const;

  // ---- The contents of the plan, which only the reader of templates and make() need

  // The path from a record to a value inside it. Most paths have one step, the offset of a field. A path into a list
  // or into an optional record has more steps, for example `_tabs[2].page`.
  struct Step {
    size_t offset;                    // in bytes, from the start of the record
    const Type* container = nullptr;  // the type of the list or optional record, if the path goes on inside
    size_t index = 0;                 // the element of the list
  };
  using Path = List<Step>;
  static void* follow(const Path& path, void* record);

  // A place in a component: the component itself, or a value inside it.
  struct Location {
    size_t component;  // an index of `components`
    Path path;         // empty for the component itself
    const Type* type;  // of the value
  };

  // A value that the file gives to a field.
  struct WrittenValue {
    size_t offset;
    const Type* type;
    bool needsDeepCopy;  // see the function needsDeepCopy()
  };

  struct PlannedObject {
    Keep<SceneObject> model;
    size_t parent;              // an index of `objects`
  };
  struct PlannedComponent {
    Keep<Component> model;
    const ComponentClass* kind;
    size_t object;              // an index of `objects`
    const Text* file;           // where the component is written, for error messages; never freed
    int line;
    List<WrittenValue> values;  // all other fields keep the defaults of their class
  };

  // A reference from a component to an object of the same template, or to a component on that object.
  struct Link {
    Location reference;
    size_t object;
  };

  List<PlannedObject> objects;  // the outermost one first, and parents before their children
  List<PlannedComponent> components;
  List<Link> links;
  List<Text> errors;
};

// Reads a template. Whatever is wrong in the file is left out and described in the plan's errors.
Plan readTemplate(const Text& path);

// Returns true if a value of this type must be copied by copyValue(). Types such as List<Ptr<Prize>> contain
// pointers to records. Assigning such a value would copy only the pointers, so that a change in the copy would
// change the original.
bool needsDeepCopy(const Type& type, int depth = 0);
