// Describes the fields of a record once, so that forms, answers of the server, configuration files, saves,
// analytics events and templates can read and write it without code of its own. In the header:
//
//   struct BuyCoinsPost {
//     RECORD(BuyCoinsPost);                 // RECORD(BuyCoinsPost, Post) if it derives from the record Post
//     FIELD(key, Text);
//     FIELD(count, int) = -1;
//   };
//
// and in one source file:
//
//   DESCRIBE(BuyCoinsPost);
//
// Declare nested types above the RECORD line. If a field's name is a C++ keyword, add an underscore: `template_` is
// written as "template".
//
// A field can be a number, a bool, a Text, a described enumeration, another record, or a List, Ptr or std::optional
// of these. Any other type T can be a field if the functions `bool parseValue(std::string_view, T&)` and
// `Text printValue(const T&)` are declared next to it.
#pragma once
#include <array>
#include <cstddef>
#include <type_traits>

#include "engine/core/base.h"
#include "engine/core/enum.h"

struct Type;
class Object;

struct Field {
  Text name;
  size_t offset;                   // bytes from the start of the record
  const Type& (*type)();
  bool required = false;           // declared by REQUIRED_FIELD: a template must set it

  // Return the address of this field in the given record.
  void* in(void* record) const { return static_cast<char*>(record) + offset; }
  const void* in(const void* record) const { return static_cast<const char*>(record) + offset; }
};

// The description of a type. It lets code read, write and create values whose type it only knows at run time.
// `kind` tells what sort of type it is. Most functions belong to one kind, and are null for the other kinds.
struct Type {
  enum Kind {
    boolean,
    whole,                         // an integer; `size` and `isSigned` tell which
    real,                          // float or double
    text,
    choice,                        // an enumeration that was declared by ENUM
    value,                         // any other type that is written as one text, such as Color or Vec2
    record,
    list,
    maybe,                         // Ptr<T> or std::optional<T>
    part,                          // Ref<T>: refers to an object or a component of the same template
  };

  Kind kind;
  const char* name = "";           // of a record, or T::valueName of a value that has it
  size_t size = 0;                 // in bytes
  bool isSigned = false;

  const EnumTable* (*choices)() = nullptr;                       // for `choice`
  const Type& (*element)() = nullptr;                            // for `list`, `maybe` and `part`: the type T
  void (*copy)(void* to, const void* from) = nullptr;            // null if the type can't be copied

  // Set only if `kind` is `value`.
  bool (*parse)(void* value, std::string_view text) = nullptr;   // returns false if the text doesn't fit
  Text (*print)(const void* value) = nullptr;

  // Set only if `kind` is `record`.
  const Type* base = nullptr;                                    // null if it derives from no record
  void* (*toBase)(void* record) = nullptr;                       // casts to the base record
  List<Field> fields;                                            // without those of the base, in declaration order

  // Set only if `kind` is `list`.
  size_t (*count)(const void* list) = nullptr;
  void* (*at)(void* list, size_t index) = nullptr;
  void* (*append)(void* list) = nullptr;  // returns the new element
  void (*dropLast)(void* list) = nullptr;
  void (*clear)(void* list) = nullptr;

  // Set only if `kind` is `maybe` or `part`. Returns the value that a `maybe` holds, or the Object to which a
  // `part` refers. Returns null if there is none.
  void* (*get)(const void* maybeOrPart) = nullptr;

  // Set only if `kind` is `maybe`.
  void* (*fill)(void* maybe) = nullptr;  // puts a new value in, and returns it
  void (*reset)(void* maybe) = nullptr;

  // Set only if `kind` is `part`.
  bool (*bind)(void* part, Object* object) = nullptr;  // returns false if the object has no such component

  // Returns whether this type is `other` or derives from it.
  bool is(const Type& other) const {
    for (const auto* type = this; type; type = type->base)
      if (type == &other) return true;
    return false;
  }
};

// Returns the description of T.
template <class T>
const Type& typeOf();

// Calls visit(field, record) for each field. The fields of the base record come first, with
// `record` cast to that base.
template <class Record, class Visit>
void eachField(const Type& type, Record* record, const Visit& visit) {
  if (type.base) {
    void* base = type.toBase(const_cast<void*>(static_cast<const void*>(record)));
    eachField(*type.base, static_cast<Record*>(base), visit);
  }
  for (const auto& field : type.fields) visit(field, record);
}

// Converts a value to text for forms and the log: "12", "0.5", "True", or the name of an enumeration's value.
// Returns an empty text for records and lists.
Text textOf(const void* value, const Type& type);

// ---- How the descriptions are made
//
// You needn't know the rest of this file to use descriptions.

namespace describe {
// Of<T>::type() returns the description of T. There is one specialisation of Of for each kind of type.
template <class T>
struct Of;

template <class T>
concept Record = requires { typename T::DescribedRecord; };

template <class T>
concept TextValue = requires(std::string_view text, T& value) {
  parseValue(text, value);
  printValue(value);
};

// True if the compiler has seen the definition of T here, and not only `class T;`. For a List or Ptr, this tells
// about the type of its elements.
template <class T>
constexpr bool isDefined = requires { sizeof(T); };
template <class T>
constexpr bool isDefined<List<T>> = isDefined<T>;
template <class T>
constexpr bool isDefined<Ptr<T>> = isDefined<T>;

// Returns a function that copies a value of type T, or null if T can't be copied. For a List, `Element` is the type
// of its elements, because std::is_copy_assignable is true for every List, even if its elements can't be copied.
template <class T, class Element = T>
constexpr void (*copier())(void*, const void*) {
  if constexpr (std::is_copy_assignable_v<T> && std::is_copy_assignable_v<Element>)
    return [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
  else return nullptr;
}

template <class T>
constexpr const char* valueName() {
  if constexpr (requires { T::valueName; }) return T::valueName;
  else return "";
}

template <class T>
constexpr Type::Kind numberKind() {
  if (std::is_same_v<T, bool>) return Type::boolean;
  return std::is_integral_v<T> ? Type::whole : Type::real;
}

template <class T>
  requires std::is_arithmetic_v<T>
struct Of<T> {
  static const Type& type() {
    static const Type type{
        .kind = numberKind<T>(), .size = sizeof(T), .isSigned = std::is_signed_v<T>, .copy = copier<T>()};
    return type;
  }
};

template <>
struct Of<Text> {
  static const Type& type() {
    static const Type type{.kind = Type::text, .size = sizeof(Text), .copy = copier<Text>()};
    return type;
  }
};

template <DescribedEnum T>
struct Of<T> {
  static const Type& type() {
    static const Type type{.kind = Type::choice,
                           .size = sizeof(T),
                           .isSigned = true,
                           .choices = [] { return &enumTable(T{}); },
                           .copy = copier<T>()};
    return type;
  }
};

template <TextValue T>
struct Of<T> {
  static const Type& type() {
    static const Type type{
        .kind = Type::value,
        .name = valueName<T>(),
        .size = sizeof(T),
        .copy = copier<T>(),
        .parse = [](void* value, std::string_view text) { return parseValue(text, *static_cast<T*>(value)); },
        .print = [](const void* value) { return printValue(*static_cast<const T*>(value)); }};
    return type;
  }
};

template <Record T>
struct Of<T> {
  static const Type& type() { return T::type(); }
};

template <class T>
struct Of<List<T>> {
  static const Type& type() {
    using L = List<T>;
    static const Type type{.kind = Type::list,
                           .size = sizeof(L),
                           .element = &typeOf<T>,
                           .copy = copier<L, T>(),
                           .count = [](const void* list) { return static_cast<const L*>(list)->size(); },
                           .at = [](void* list, size_t index) -> void* { return &static_cast<L*>(list)->at(index); },
                           .append = [](void* list) -> void* { return &static_cast<L*>(list)->emplace_back(); },
                           .dropLast = [](void* list) { static_cast<L*>(list)->pop_back(); },
                           .clear = [](void* list) { static_cast<L*>(list)->clear(); }};
    return type;
  }
};

template <class T>
struct Of<Ptr<T>> {
  static const Type& type() {
    using P = Ptr<T>;
    static const Type type{.kind = Type::maybe,
                           .size = sizeof(P),
                           .element = &typeOf<T>,
                           .copy = copier<P>(),
                           .get = [](const void* maybe) -> void* { return static_cast<const P*>(maybe)->get(); },
                           .fill = [](void* maybe) -> void* {
                             auto& pointer = *static_cast<P*>(maybe);
                             pointer = make<T>();
                             return pointer.get();
                           },
                           .reset = [](void* maybe) { static_cast<P*>(maybe)->reset(); }};
    return type;
  }
};

template <class T>
struct Of<std::optional<T>> {
  static const Type& type() {
    using O = std::optional<T>;
    static const Type type{.kind = Type::maybe,
                           .size = sizeof(O),
                           .element = &typeOf<T>,
                           .copy = copier<O>(),
                           .get = [](const void* maybe) -> void* {
                             auto& value = *const_cast<O*>(static_cast<const O*>(maybe));
                             return value ? &*value : nullptr;
                           },
                           .fill = [](void* maybe) -> void* { return &static_cast<O*>(maybe)->emplace(); },
                           .reset = [](void* maybe) { static_cast<O*>(maybe)->reset(); }};
    return type;
  }
};
}  // namespace describe

template <class T>
const Type& typeOf() {
  static_assert(describe::isDefined<T>, "include the header of this field's class where the record is described");
  if constexpr (describe::isDefined<T>) return describe::Of<T>::type();
}

// ---- How the list of a record's fields is made
//
// RECORD and each FIELD take the next number from __COUNTER__. FIELD declares a function `field_(At<number>)` that
// returns the field's description. `fields_<N>` calls field_ with N, N + 1 and so on, until there is no such
// function. So the numbers must have no gap. A nested record between RECORD and the last FIELD would take some
// numbers, which is why nested types must stand above the RECORD line.

namespace describe {
// At<0>, At<1> and so on are different types. So a record can have many functions with the name field_: one for
// each field, with its own At<N> as the parameter.
template <int N>
struct At {};

// Returns the name that a field has in JSON and templates: the identifier `template_` gives "template".
Text fieldName(const char* identifier);

// Tells from which record the class T derives: decltype(inherited<T>(0)) is a pointer to this base record, or void*
// if there is none. RECORD(T) uses this before it declares DescribedRecord in T. Until then, T::DescribedRecord is
// inherited, so it means the base record.
template <class T>
typename T::DescribedRecord* inherited(int);
template <class T>
void* inherited(...);

// Returns whether RECORD names the right base record: RECORD(T, Stated) if T derives from the record `Stated`, and
// RECORD(T) if T derives from no record. `Inherited` is the type of inherited<T>(0).
template <class Inherited, class Stated = void>
constexpr bool statesBase() {
  if constexpr (std::is_void_v<Stated>) return std::is_same_v<Inherited, void*>;
  else return std::is_same_v<Inherited, typename Stated::DescribedRecord*>;
}

template <class T>
Type recordType(const char* name) {
  Type type{.kind = Type::record, .name = name, .size = sizeof(T), .copy = copier<T>()};
  if constexpr (requires { typename T::DescribedBase; }) {
    type.base = &T::DescribedBase::type();
    type.toBase = [](void* record) -> void* {
      return static_cast<typename T::DescribedBase*>(static_cast<T*>(record));
    };
  }
  T::template fields_<T::firstField_ + 1>(type.fields);
  return type;
}
}  // namespace describe

#define RECORD(T, ...)                                                                                 \
  static_assert(describe::statesBase<decltype(describe::inherited<T>(0)) __VA_OPT__(, __VA_ARGS__)>(), \
                #T " must name the record that it derives from, or it loses the fields of that");      \
  using DescribedRecord = T;                                                                           \
  __VA_OPT__(using DescribedBase = __VA_ARGS__;)                                                       \
  static const Type& type();                                                                           \
  static constexpr int firstField_ = __COUNTER__;                                                      \
  static void field_(describe::At<firstField_>);                                                       \
  template <int N>                                                                                     \
  static void fields_(List<Field>& fields) {                                                           \
    if constexpr (requires { T::field_(describe::At<N>{}); }) {                                        \
      fields.push_back(T::field_(describe::At<N>{}));                                                  \
      T::template fields_<N + 1>(fields);                                                              \
    }                                                                                                  \
  }

#define FIELD(identifier, ...) FIELD_AT_(__COUNTER__, identifier, false, __VA_ARGS__)
// Like FIELD, but each template must set the field. A template that doesn't is refused.
#define REQUIRED_FIELD(identifier, ...) FIELD_AT_(__COUNTER__, identifier, true, __VA_ARGS__)
#define FIELD_AT_(id, identifier, needed, ...)                                                                      \
  using before_##identifier = decltype(field_(                                                                      \
      describe::At<id - 1>{})); /* an error here: move the type declared before this field above RECORD */          \
  template <int = 0>                                                                                                \
  static Field field_(describe::At<id>) {                                                                           \
    return {describe::fieldName(#identifier), offsetof(DescribedRecord, identifier), &typeOf<__VA_ARGS__>, needed}; \
  }                                                                                                                 \
  __VA_ARGS__ identifier

#define DESCRIBE(T)                                         \
  const Type& T::type() {                                   \
    static const ::Type type = describe::recordType<T>(#T); \
    return type;                                            \
  }                                                         \
  static_assert(true)
