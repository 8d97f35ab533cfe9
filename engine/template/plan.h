// A template file that has been read. It contains a model of every object and component, from which copies are
// made.
//
//   Plan plan = readTemplate("Prefabs/Shop/TokenSlot");
//   Keep<SceneObject> slot = plan.make();
//
// The class Template does this for the game, and caches the plans.
#pragma once
#include "engine/template/value_location.h"

namespace draft {
class Draft;
}

class Plan {
 public:
  // Creates a copy of the template, with all its objects and components. Returns null if the file couldn't be
  // read.
  Keep<SceneObject> make() const;

  // Returns the outermost object from which make() creates copies, or null if the file couldn't be read. Don't
  // change this object.
  const SceneObject* model() const { return objects_.empty() ? nullptr : objects_[0].model.get(); }
  // Returns the file and line where a component of model() is written, for error messages:
  // "Prefabs/Shop/TokenSlot.xml:12".
  Text sourceOf(const Component& component) const;

  // Describes each fault in the file. The faulty parts are left out of the template.
  List<Text> errors;

 private:
  friend class draft::Draft;  // makes the plan while the file is read

  struct PlannedObject {
    Keep<SceneObject> model;
    size_t parent;  // an index of objects_; the outermost object has none
  };

  // A field that the file sets. All other fields keep the defaults of their class.
  struct WrittenField {
    const Field* field;
    const Type* type;    // of the field
    bool needsDeepCopy;  // the field contains pointers to records, which must be copied, too
  };
  struct PlannedComponent {
    Keep<Component> model;
    const ComponentClass* kind;
    size_t object;     // an index of objects_
    const Text* file;  // where the component is written; never freed
    int line;
    List<WrittenField> fields;
  };

  // A reference in a component to an object of the same template, or to a component of that object.
  struct Link {
    ValueLocation reference;
    size_t component;  // the one that contains the reference, as an index of components_
    size_t object;     // an index of objects_
  };

  static Keep<Component> copyOf(const PlannedComponent& planned);

  List<PlannedObject> objects_;  // the outermost one first, and parents before their children
  List<PlannedComponent> components_;
  List<Link> links_;
};

// Reads a template. Whatever is wrong in the file is left out and described in the plan's errors.
Plan readTemplate(const Text& path);
