// A template while it is being read: the plan so far, and all names that wait until the whole tree stands.
#pragma once
#include <set>

#include "engine/template/plan.h"

namespace draft {
using Target = Plan::Target;

constexpr size_t none = static_cast<size_t>(-1);

struct File {
  Text path, name;
  const File* outer = nullptr;           // the one whose element this template stands for
  int depth = 0;
};

struct Spot {
  const File* file = nullptr;
  int line = 0;
};

// A record inside a component whose fields take the elements that stand in it.
struct Record {
  Target target;
  size_t outer;                          // the record around it, or none
};

// An element with a name: bound to the nearest field of that name.
struct Name {
  Text text;
  size_t object;
  size_t part;                           // of a behaviour; none for an object
  size_t record;                         // the innermost one that it stands in, or none
  Spot spot;
};

// "#name" as the value of a reference.
struct Mention {
  Text text;
  Target target;
  Spot spot;
};

struct Found {
  size_t place = none;
  const Type* type = nullptr;
  explicit operator bool() const { return type; }
};

class Draft {
 public:
  Plan plan;
  List<Spot> spots;                      // of the parts
  List<Record> records;
  List<Name> names;
  List<Mention> mentions;

  void fail(const Spot& spot, const Text& what);
  Target whole(size_t part) const { return {part, {}, &plan.parts[part].kind->type()}; }
  void* valueOf(const Target& target) const { return Plan::follow(target.way, plan.parts[target.part].model.get()); }
  bool isBelow(size_t object, size_t above) const;
  size_t findPart(size_t object, const Type& type) const;
  const Name* findName(size_t from, std::string_view name) const;          // here or below
  bool isWritten(size_t part, size_t place) const;  // the file gives a value to the field there
  void markWritten(size_t part, size_t place, const Type& type);

  // Binds all names and mentions, and looks whether something required is missing.
  void bind();

 private:
  struct Bound {
    size_t link;
    int depth;
  };

  void bindName(const Name& name);
  bool tryBind(const Name& name, const Target& record);
  void bindMention(const Mention& mention);
  void link(const Target& target, size_t object, const Text& name, const Spot& spot);
  void markFieldAround(size_t part, size_t place);
  void checkRequired();

  std::map<void*, Bound> bound_;
  std::vector<std::vector<size_t>> partsOn_;  // each object
};

Found findField(const Type& type, void* record, std::string_view name);
Target into(Target record, const Found& field);
Target through(Target holder, size_t index = 0);  // an element of a list, or what an optional record holds
}  // namespace draft
