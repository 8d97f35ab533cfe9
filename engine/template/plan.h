// What a template file becomes when it is read: a model of every object and component, from which copies are made.
//
//   Plan plan = readTemplate("Prefabs/Shop/TokenSlot");
//   Keep<SceneObject> slot = plan.make();
//
// The class Template does this for the game, and caches the plans.
#pragma once
#include "engine/scene/component.h"

struct Plan {
  // Leads from a record to one of the values in it. Most ways have one step: the field's offset. A way that goes
  // through a list or an optional record, as in `_tabs[2].page`, needs one step for each of them.
  struct Step {
    size_t offset;                   // in bytes, from the start of the record
    const Type* container = nullptr; // if the way goes on inside the field: the type of that list or optional record
    size_t index = 0;                // the element of the list in which the way goes on
  };
  using Way = List<Step>;
  static void* follow(const Way& way, void* record);

  // A value of a component.
  struct Location {
    size_t component;                // an index of `components`
    Way way;                         // empty for the component itself
    const Type* type;                // of the value
  };

  // A value that the file gives to a field.
  struct WrittenValue {
    size_t offset;
    const Type* type;
    bool hasRecords;                 // the value holds records, which a copy must not share with the model
  };

  struct PlannedObject {
    Keep<SceneObject> model;
    size_t parent;                   // an index of `objects`
  };
  struct PlannedComponent {
    Keep<Component> model;
    const ComponentClass* kind;
    size_t object;                   // an index of `objects`
    const Text* file;                // where the component is written, for error messages; never freed
    int line;
    List<WrittenValue> values;       // all other fields keep the defaults of their class
  };

  // A reference from a component to an object of the same template, or to a component on that object.
  struct Link {
    Location reference;
    size_t object;
  };

  List<PlannedObject> objects;       // the outermost one first, and parents before their children
  List<PlannedComponent> components;
  List<Link> links;
  List<Text> errors;

  // Makes a copy of the whole tree.
  Keep<SceneObject> make() const;
};

// Reads a template. Whatever is wrong in the file is left out and described in the plan's errors.
Plan readTemplate(const Text& path);

// Returns true if a plain copy of such a value could share records with the original.
bool holdsRecords(const Type& type, int depth = 0);
