// What a template file becomes when it is read: a model of the whole tree, and the few steps that make another one.
#pragma once
#include "engine/scene/component.h"

struct Plan {
  // The way from a component to one of its values: through fields, list elements and optional records.
  struct Step {
    size_t place;
    const Type* through = nullptr;       // a list or an optional record that the way goes on in
    size_t index = 0;
  };
  using Way = List<Step>;
  static void* follow(const Way& way, void* record);
  struct Target {
    size_t part;
    Way way;                             // empty: the component itself
    const Type* type;
  };

  struct Value {
    size_t place;
    const Type* type;
    bool deep;                           // holds records of its own, which must not be shared
  };
  struct Part {
    Keep<Component> model;
    const ComponentClass* kind;
    size_t object;
    const Text* file;                    // where it is written; the name lasts for good
    int line;
    List<Value> values;                  // what the file says; everything else keeps the default of its class
  };
  struct Place {
    Keep<SceneObject> model;
    size_t parent;
  };
  struct Link {
    Target reference;
    size_t object;
  };

  List<Place> objects;                   // the outermost first, parents before their children
  List<Part> parts;
  List<Link> links;                      // references among the parts
  List<Text> errors;

  Keep<SceneObject> make() const;
};

// Reads a template; what is wrong in it is left out and told in the plan's errors.
Plan readTemplate(const Text& path);

// Whether a copy of such a value would share records with the original.
bool holdsRecords(const Type& type, int depth = 0);
