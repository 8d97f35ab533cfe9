// One description per type, written where the type is declared:
//
//   struct BuyCoinsPost {
//     RECORD(BuyCoinsPost);
//     FIELD(key, Text);
//     FIELD(count, int) = -1;
//   };
//
// and `DESCRIBE(BuyCoinsPost);` in one source file. Forms, answers, configuration files, saves, analytics events,
// packed assets and templates are ordinary functions over these descriptions. Types declared inside a record stand
// above its RECORD line. A name that C++ can't spell gets a trailing underscore (`template_`), its text hasn't one.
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
  size_t place;                    // bytes from the start of the record
  const Type& (*type)();
  bool required = false;           // templates: a part that must be bound

  void* in(void* record) const { return static_cast<char*>(record) + place; }
  const void* in(const void* record) const { return static_cast<const char*>(record) + place; }
};

// How a value of some type is read, written and made. Only the members of its kind are set.
struct Type {
  enum Kind {
    boolean,
    whole,                         // size and isSigned tell which
    real,                          // float or double
    text,
    choice,                        // a described enumeration
    value,                         // anything else that has one text: colours, vectors, names of assets
    record,
    list,
    maybe,                         // Ptr<T> and std::optional<T>
    part,                          // Ref<T>: a part of the same template
  };

  Kind kind;
  const char* name = "";                                    // of records, and of values that state a valueName
  size_t size = 0;
  bool isSigned = false;
  const EnumTable* (*choices)() = nullptr;
  const Type& (*element)() = nullptr;                       // list, maybe, part

  void (*copy)(void* to, const void* from) = nullptr;            // null for what can't be copied
  bool (*parse)(void* value, std::string_view text) = nullptr;   // value
  Text (*print)(const void* value) = nullptr;

  const Type* base = nullptr;                               // record
  void* (*toBase)(void* record) = nullptr;
  List<Field> fields;                                       // its own, in declaration order

  size_t (*count)(const void* list) = nullptr;              // list
  void* (*at)(void* list, size_t index) = nullptr;
  void* (*append)(void* list) = nullptr;                    // a new last element; null when the list is full
  void (*dropLast)(void* list) = nullptr;
  void (*clear)(void* list) = nullptr;

  void* (*get)(const void* maybe) = nullptr;                // maybe: what it holds, or null; part: its Object
  void* (*fill)(void* maybe) = nullptr;                     // gives it a new value
  void (*reset)(void* maybe) = nullptr;

  bool (*bind)(void* part, Object* object) = nullptr;       // part: false when the object is of another type

  bool is(const Type& other) const {
    for (const auto* type = this; type; type = type->base)
      if (type == &other) return true;
    return false;
  }
};

// Calls visit(field, record) for every field, those of base records first.
template <class Record, class Visit>
void eachField(const Type& type, Record* record, const Visit& visit) {
  if (type.base)
    eachField(*type.base, static_cast<Record*>(type.toBase(const_cast<void*>(static_cast<const void*>(record)))),
              visit);
  for (const auto& field : type.fields) visit(field, record);
}

// What a value reads as in a form or a log: numbers in decimal, "True" and "False", names of an enumeration; records
// and lists read as nothing.
Text textOf(const void* value, const Type& type);

template <class T>
const Type& typeOf();

namespace describe {
template <int N>
struct At {};
Text fieldName(const char* identifier);

template <class T>
concept Record = requires { typename T::DescribedRecord; };
// For a class that is being declared: the record that it inherits, or void.
template <class T>
typename T::DescribedRecord* inherited(int);
template <class T>
void* inherited(...);
template <class Inherited, class Stated = void>
constexpr bool statesBase() {
  if constexpr (std::is_void_v<Stated>) return std::is_same_v<Inherited, void*>;
  else return std::is_same_v<Inherited, typename Stated::DescribedRecord*>;
}
// A value type offers parseValue(text, value&) and printValue(value) beside itself.
template <class T>
concept TextValue = requires(std::string_view text, T& value) {
  parseValue(text, value);
  printValue(value);
};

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
struct Of;

// Whether a class, and what it holds or refers to, is more than declared.
template <class T>
constexpr bool isDefined = requires { sizeof(T); };
template <class T>
constexpr bool isDefined<List<T>> = isDefined<T>;
template <class T>
constexpr bool isDefined<Ptr<T>> = isDefined<T>;

template <class T>
  requires std::is_arithmetic_v<T>
struct Of<T> {
  static const Type& type() {
    static const Type type{.kind = std::is_same_v<T, bool> ? Type::boolean
                                   : std::is_integral_v<T> ? Type::whole
                                                           : Type::real,
                           .size = sizeof(T),
                           .isSigned = std::is_signed_v<T>,
                           .copy = copier<T>()};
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
                           .fill = [](void* maybe) -> void* { return (*static_cast<P*>(maybe) = make<T>()).get(); },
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
#define REQUIRED_FIELD(identifier, ...) FIELD_AT_(__COUNTER__, identifier, true, __VA_ARGS__)
#define FIELD_AT_(id, identifier, needed, ...)                                                                      \
  using before_##identifier = decltype(field_(                                                                      \
      describe::At<id - 1>{})); /* an error here: move the type declared before this field above RECORD */          \
  template <int = 0>                                                                                                \
  static Field field_(describe::At<id>) {                                                                           \
    return {describe::fieldName(#identifier), offsetof(DescribedRecord, identifier), &typeOf<__VA_ARGS__>, needed}; \
  }                                                                                                                 \
  __VA_ARGS__ identifier

namespace describe {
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

#define DESCRIBE(T)                                         \
  const Type& T::type() {                                   \
    static const ::Type type = describe::recordType<T>(#T); \
    return type;                                            \
  }                                                         \
  static_assert(true)
