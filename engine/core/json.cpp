#include "engine/core/json.h"

#include <cmath>
#include <unordered_map>

#include <fmt/format.h>
#include <boost/json.hpp>
#include <boost/json/basic_parser_impl.hpp>

#include "engine/core/log.h"
#include "engine/core/text.h"

namespace {
using boost::json::error_code;

constexpr size_t deepestNesting = 256;
constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";      // some editors put it before the text

// ---- Reading records

// The members of a record type by name, including those of its base records.
class Members {
 public:
  struct Member {
    std::string_view name;
    const Type* type;
    std::ptrdiff_t offset;     // bytes from the start of the record
  };

  // `record` can be any record of this type. It is only used to find out where each member lies in the record.
  static const Members& of(const Type& type, void* record) {
    thread_local std::unordered_map<const Type*, Members> known;
    auto found = known.find(&type);
    if (found != known.end()) return found->second;
    return known.emplace(&type, Members(type, record)).first->second;
  }

  // Returns the member with exactly this name. If there is none, returns one whose name differs only in upper and
  // lower case, or else null. Tries the member with the index `expected` first, which is faster than a search.
  const Member* find(std::string_view name, size_t expected) const {
    bool isExpected = expected < members_.size() && members_[expected].name == name;
    if (isExpected) return &members_[expected];

    auto exact = indexByName_.find(name);
    if (exact != indexByName_.end()) return &members_[exact->second];

    auto similar = indexByLowerName_.find(lowered(name));
    if (similar != indexByLowerName_.end()) return &members_[similar->second];
    return nullptr;
  }
  size_t indexOf(const Member& member) const { return static_cast<size_t>(&member - members_.data()); }

 private:
  Members(const Type& type, void* record) {
    eachField(type, record, [&](const Field& field, void* owner) {
      auto offset = static_cast<char*>(field.in(owner)) - static_cast<char*>(record);
      members_.push_back({field.name, &field.type(), offset});
    });

    // The members of the base record come first. If the derived record has a member of the same name,
    // it replaces the one of the base.
    for (size_t i = 0; i < members_.size(); ++i) {
      indexByName_[members_[i].name] = i;
      indexByLowerName_[lowered(members_[i].name)] = i;
    }
  }

  std::vector<Member> members_;
  std::unordered_map<std::string_view, size_t> indexByName_;
  std::unordered_map<Text, size_t> indexByLowerName_;
};

// A value in the JSON text that is neither an object nor a list.
struct Scalar {
  enum Kind { boolean, whole, real, text };
  Kind kind;
  __int128 number;           // only for `boolean` and `whole`
  std::string_view written;  // the value as the text has it: "12", "1.5e3", "true", or a text without its quotes
};

std::optional<double> realOf(const Scalar& scalar) {
  if (scalar.kind == Scalar::boolean) return static_cast<double>(scalar.number);
  return numberOf<double>(trimmed(scalar.written));
}

// Returns the value as an integer. Texts and real numbers are converted if their value is whole: "12" and 12.0.
std::optional<__int128> wholeOf(const Scalar& scalar) {
  if (scalar.kind == Scalar::boolean || scalar.kind == Scalar::whole) return scalar.number;

  // A text such as "9007199254740993" is read as an integer, because a double would change its last digit.
  auto written = trimmed(scalar.written);
  if (auto integer = numberOf<int64_t>(written)) return *integer;
  if (auto largeInteger = numberOf<uint64_t>(written)) return *largeInteger;

  constexpr double largest = 1e20;  // more than any integer type holds
  auto real = realOf(scalar);
  if (!real || std::abs(*real) > largest) return {};
  bool isWhole = std::trunc(*real) == *real;
  if (!isWhole) return {};
  return static_cast<__int128>(*real);
}

// Returns the value as true or false. Accepts "true" and "false" as text, and numbers: 0 is false.
std::optional<bool> truthOf(const Scalar& scalar) {
  if (scalar.kind == Scalar::text) {
    auto word = lowered(scalar.written);
    if (word == "true") return true;
    if (word == "false") return false;
  }

  auto value = realOf(scalar);
  if (!value) return {};
  return *value != 0;
}

// ---- Storing a value in a field
//
// Each function gets a value of the JSON text, and writes it to `field`, which is the address of a field in the
// record. If the value doesn't fit the type of the field, the function returns false and the field stays unchanged.

// Stores an integer, unless it is too large or too small for the type of the field.
bool storeWhole(const Type& type, void* field, std::optional<__int128> value) {
  if (!value) return false;

  auto valueBits = type.size * 8 - (type.isSigned ? 1 : 0);
  auto limit = static_cast<__int128>(1) << valueBits;
  auto smallest = type.isSigned ? -limit : 0;
  bool fits = *value >= smallest && *value < limit;
  if (!fits) return false;

  std::memcpy(field, &*value, type.size);  // copies the lowest bytes, because they come first in memory
  return true;
}

// Stores a number in a field that is a double or a float.
bool storeReal(const Type& type, void* field, std::optional<double> value) {
  if (!value) return false;

  if (type.size == sizeof(double)) {
    *static_cast<double*>(field) = *value;
    return true;
  }

  auto single = static_cast<float>(*value);
  if (!std::isfinite(single)) return false;  // too large for a float
  *static_cast<float*>(field) = single;
  return true;
}

bool storeBoolean(void* field, std::optional<bool> value) {
  if (!value) return false;
  *static_cast<bool*>(field) = *value;
  return true;
}

// Stores an enumeration value, given by its name or its number. A number without a name is stored as well.
bool storeChoice(const Type& type, void* field, const Scalar& scalar) {
  if (scalar.kind != Scalar::text) return storeWhole(type, field, wholeOf(scalar));

  auto value = enumNumber(*type.choices(), scalar.written);
  return value && storeWhole(type, field, *value);
}

bool store(const Type& type, void* field, const Scalar& scalar);

// Stores the value in the object that a Ptr or std::optional holds. If the field is empty, it gets a new object
// first, and becomes empty again if the value doesn't fit.
bool storeMaybe(const Type& type, void* field, const Scalar& scalar) {
  void* held = type.get(field);
  if (held) return store(type.element(), held, scalar);

  bool isStored = store(type.element(), type.fill(field), scalar);
  if (!isStored) type.reset(field);
  return isStored;
}

// Stores the value in the field, and converts it to the type of the field if possible.
bool store(const Type& type, void* field, const Scalar& scalar) {
  switch (type.kind) {
    case Type::boolean: return storeBoolean(field, truthOf(scalar));
    case Type::whole: return storeWhole(type, field, wholeOf(scalar));
    case Type::real: return storeReal(type, field, realOf(scalar));
    case Type::text: *static_cast<Text*>(field) = scalar.written; return true;
    case Type::value: return type.parse(field, scalar.written);
    case Type::choice: return storeChoice(type, field, scalar);
    case Type::maybe: return storeMaybe(type, field, scalar);
    default: return false;
  }
}

// ---- Reading a whole text

// Stores the values in the record while the text is being parsed. The parser calls an on_… function for each part
// of the text, and stops if the function returns false. If a value doesn't fit the record, the Reader stops the
// parser if `stopsAtMisfit` is true, and otherwise ignores the value.
class Reader {
 public:
  // The parser asks for these limits. -1 is the largest size_t, so there is no limit.
  static constexpr size_t max_object_size = -1, max_array_size = -1, max_key_size = -1, max_string_size = -1;

  Reader(void* record, const Type& type, bool stopsAtMisfit, UnknownMembers unknown = UnknownMembers::ignored)
      : target_{&type, record}, stopsAtMisfit_(stopsAtMisfit), refusesUnknown_(unknown == UnknownMembers::refused) {
    constexpr size_t usualDepth = 32;
    levels_.reserve(usualDepth);
  }

  bool hasFoundObject() const { return hasFoundObject_; }

  // Returns why the parser stopped: "items[3].count has a wrong type".
  Text problem(const error_code& error) const {
    if (!hasMisfit_) return error.message();

    Text path = currentPath();
    if (!unknownMember_.empty()) {
      if (!path.empty()) path += '.';
      return path + unknownMember_ + " is unknown";
    }
    if (path.empty()) path = "the whole";
    return path + " has a wrong type";
  }

  bool on_document_begin(error_code&) { return true; }
  bool on_document_end(error_code&) { return true; }

  // Called when a JSON object begins. Only a record can store it. For a field of another type, such as a number,
  // the JSON object is a value of the wrong type.
  bool on_object_begin(error_code& error) {
    if (!chooseTarget()) return openIgnored();

    auto record = findOrMake(Type::record);
    if (!record.type) return openMisfit(error);

    hasFoundObject_ = true;
    levels_.push_back({.target = record, .members = &Members::of(*record.type, record.value)});
    return true;
  }
  bool on_object_end(size_t, error_code&) { return closeLevel(); }

  // Called when a JSON list begins. Its elements replace those that the list in the record had before.
  bool on_array_begin(error_code& error) {
    if (!chooseTarget()) return openIgnored();

    auto list = findOrMake(Type::list);
    if (!list.type) return openMisfit(error);

    list.type->clear(list.value);
    levels_.push_back({.target = list, .isList = true});
    return true;
  }
  bool on_array_end(size_t, error_code&) { return closeLevel(); }

  bool on_key_part(std::string_view part, size_t, error_code&) { return addPart(part); }
  bool on_key(std::string_view lastPart, size_t, error_code& error) {
    bool isIgnored = !levels_.back().members;  // the whole object is ignored, so its members are, too
    bool goesOn = isIgnored || chooseMember(joined(lastPart), error);
    parts_.clear();
    return goesOn;
  }

  bool on_string_part(std::string_view part, size_t, error_code&) { return addPart(part); }
  bool on_string(std::string_view lastPart, size_t, error_code& error) {
    return storeScalar({Scalar::text, 0, joined(lastPart)}, error);
  }
  bool on_number_part(std::string_view part, error_code&) { return addPart(part); }
  bool on_int64(int64_t number, std::string_view lastPart, error_code& error) {
    return storeScalar({Scalar::whole, number, joined(lastPart)}, error);
  }
  bool on_uint64(uint64_t number, std::string_view lastPart, error_code& error) {
    return storeScalar({Scalar::whole, number, joined(lastPart)}, error);
  }
  bool on_double(double, std::string_view lastPart, error_code& error) {
    return storeScalar({Scalar::real, 0, joined(lastPart)}, error);
  }
  bool on_bool(bool truth, error_code& error) {
    return storeScalar({Scalar::boolean, truth, truth ? "true" : "false"}, error);
  }

  // Called for a null in the text. It empties a Ptr or std::optional, and leaves any other field as it is.
  bool on_null(error_code&) {
    if (!chooseTarget()) return true;
    if (target_.type->kind == Type::maybe) target_.type->reset(target_.value);

    // In an answer of the server, a null in a list becomes a record with default values, because the code that
    // reads the list expects no null pointers.
    bool isAnswer = !stopsAtMisfit_;
    if (isAnswer && isInList()) findOrMake(Type::record);
    return true;
  }

  bool on_comment_part(std::string_view, error_code&) { return true; }
  bool on_comment(std::string_view, error_code&) { return true; }

 private:
  // Where to store a value of the JSON text. If `type` is null, the value is ignored.
  struct Target {
    const Type* type = nullptr;
    void* value = nullptr;
  };

  // An object or a list that the parser has entered and not left yet.
  struct Level {
    Target target;
    const Members* members = nullptr;  // of an object that isn't ignored
    size_t expectedMember = 0;         // the index of the member that probably comes next
    std::string_view member;           // the name of the current member
    bool isList = false;               // a list that isn't ignored
    size_t count = 0;                  // the number of elements so far
  };

  // Returns where the parser is in the text: "items[3].count".
  Text currentPath() const {
    Text path;
    for (const auto& level : levels_) {
      if (!level.member.empty()) {
        if (!path.empty()) path += '.';
        path += level.member;
      }
      if (level.isList) path += fmt::format("[{}]", level.count - 1);
    }
    return path;
  }

  bool isInList() const { return !levels_.empty() && levels_.back().isList; }

  // Called when the name of a member has been read. The value behind the name will be stored in the record's member
  // of this name. If the record has no such member, the value is ignored, or the parser stops if unknown members
  // are refused. Returns whether the parser continues.
  bool chooseMember(std::string_view name, error_code& error) {
    auto& level = levels_.back();
    const auto* member = level.members->find(name, level.expectedMember);
    if (member) {
      target_ = {member->type, static_cast<char*>(level.target.value) + member->offset};
      level.member = member->name;
      level.expectedMember = level.members->indexOf(*member) + 1;  // most texts have the order of the record
      return true;
    }

    target_ = {};
    level.member = "";
    if (!refusesUnknown_) return true;
    unknownMember_ = name;
    return handleMisfit(error);
  }

  // Called when a value begins. Makes sure that target_ is the place for this value. Returns false if the value
  // must be ignored.
  bool chooseTarget() {
    if (isInList()) appendElement();  // a member of an object has its target already, from on_key()
    return target_.type;
  }

  // Appends an element to the list, and makes it the target.
  void appendElement() {
    auto& list = levels_.back();
    ++list.count;
    void* element = list.target.type->append(list.target.value);
    target_ = {&list.target.type->element(), element};
  }

  // Returns the record or the List that the target holds. `kind` says which of the two is wanted. If the target is
  // an empty Ptr or std::optional, creates the record or List first. If the target has another type, returns an
  // empty Target.
  Target findOrMake(Type::Kind kind) const {
    const auto* heldType = target_.type;
    while (heldType->kind == Type::maybe) heldType = &heldType->element();
    if (heldType->kind != kind) return {};

    auto result = target_;
    while (result.type->kind == Type::maybe) {
      void* held = result.type->get(result.value);
      if (!held) held = result.type->fill(result.value);
      result = {&result.type->element(), held};
    }
    return result;
  }

  // Enters an object or a list whose content is ignored.
  bool openIgnored() {
    target_ = {};
    levels_.push_back({});
    return true;
  }
  // Called when an object or a list begins, but the record's field has another type. Returns whether the parser
  // continues.
  bool openMisfit(error_code& error) {
    bool goesOn = handleMisfit(error);
    if (goesOn) openIgnored();
    return goesOn;
  }
  bool closeLevel() {
    levels_.pop_back();
    return true;
  }

  // Called if a value doesn't fit the record. Returns whether the parser continues.
  bool handleMisfit(error_code& error) {
    if (stopsAtMisfit_) {
      hasMisfit_ = true;
      error = boost::json::error::exception;
      return false;
    }

    if (isInList()) {
      const auto& list = levels_.back().target;
      list.type->dropLast(list.value);  // the element that was appended for this value
    }
    return true;
  }

  bool storeScalar(const Scalar& scalar, error_code& error) {
    bool goesOn = true;
    if (chooseTarget()) {
      bool isStored = store(*target_.type, target_.value, scalar);
      if (!isStored) goesOn = handleMisfit(error);
    }
    parts_.clear();
    return goesOn;
  }

  // Collects the parts of a long text, key or number. The parser delivers them one by one: it calls
  // on_string_part() for each part, and on_string() for the last one.
  bool addPart(std::string_view part) {
    parts_ += part;
    return true;
  }
  // Returns the whole text: the collected parts and the last one.
  std::string_view joined(std::string_view lastPart) {
    if (parts_.empty()) return lastPart;  // the usual case needs no copy
    parts_ += lastPart;
    return parts_;
  }

  std::vector<Level> levels_;  // from the outermost to the innermost
  Target target_;              // where the next value is stored
  Text parts_;                 // of a long text that hasn't been read to its end
  bool stopsAtMisfit_;
  bool refusesUnknown_;
  bool hasFoundObject_ = false;
  bool hasMisfit_ = false;  // the Reader has stopped, because a value or a member doesn't fit the record
  Text unknownMember_;      // the name of the unknown member at which the Reader has stopped
};

const boost::json::parse_options& parseOptions() {
  static const auto options = [] {
    boost::json::parse_options options;
    options.max_depth = deepestNesting;
    options.allow_invalid_utf8 = true;  // a name that was cut in the middle of a letter must not cost the whole answer
    return options;
  }();
  return options;
}

std::string_view withoutByteOrderMark(std::string_view json) {
  if (json.starts_with(byteOrderMark)) json.remove_prefix(byteOrderMark.size());
  return json;
}

// Parses the whole text, and returns the position at which the parser stopped.
size_t parse(boost::json::basic_parser<Reader>& parser, std::string_view json, error_code& error) {
  constexpr bool hasMoreText = false;
  size_t end = parser.write_some(hasMoreText, json.data(), json.size(), error);
  if (!error && end < json.size()) error = boost::json::error::extra_data;
  return end;
}

// ---- Writing

// Writes a character that JSON doesn't allow in a text: a line break as "\n", a quote as "\"".
void writeEscape(Text& out, char letter) {
  bool isControl = static_cast<unsigned char>(letter) < ' ';
  if (letter == '\n') {
    out += "\\n";
  } else if (isControl) {
    fmt::format_to(std::back_inserter(out), "\\u{:04x}", static_cast<unsigned char>(letter));
  } else {
    out += '\\';
    out += letter;
  }
}

// Appends a text in quotes, and escapes the characters that JSON doesn't allow in a text.
void writeText(Text& out, std::string_view text) {
  out += '"';
  size_t copied = 0;  // everything before this index has been written; letters without escapes are copied together
  for (size_t i = 0; i < text.size(); ++i) {
    bool needsEscape = static_cast<unsigned char>(text[i]) < ' ' || text[i] == '"' || text[i] == '\\';
    if (!needsEscape) continue;

    out.append(text, copied, i - copied);
    writeEscape(out, text[i]);
    copied = i + 1;
  }
  out.append(text, copied);
  out += '"';
}

// JSON can't express infinity and "not a number", so they are written as null.
template <class T>
void writeReal(Text& out, T value) {
  if (std::isfinite(value)) fmt::format_to(std::back_inserter(out), "{}", value);
  else out += "null";
}

void write(Text& out, const Type& type, const void* value);

void writeRecord(Text& out, const Type& type, const void* record) {
  out += '{';
  bool isFirst = true;
  eachField(type, record, [&](const Field& field, const void* owner) {
    // A `part` refers to an object on the screen. Such an object can't be stored as data.
    if (field.type().kind == Type::part) return;

    if (!isFirst) out += ',';
    isFirst = false;

    writeText(out, field.name);
    out += ':';
    write(out, field.type(), field.in(owner));
  });
  out += '}';
}

void writeList(Text& out, const Type& type, const void* list) {
  out += '[';
  auto* entries = const_cast<void*>(list);  // because at() also serves code that changes the list
  size_t count = type.count(list);
  for (size_t i = 0; i < count; ++i) {
    if (i > 0) out += ',';
    write(out, type.element(), type.at(entries, i));
  }
  out += ']';
}

void writeMaybe(Text& out, const Type& type, const void* maybe) {
  const void* held = type.get(maybe);
  if (held) write(out, type.element(), held);
  else out += "null";
}

void write(Text& out, const Type& type, const void* value) {
  switch (type.kind) {
    case Type::boolean: out += *static_cast<const bool*>(value) ? "true" : "false"; break;
    case Type::whole: out += textOf(value, type); break;
    case Type::real:
      if (type.size == sizeof(float)) writeReal(out, *static_cast<const float*>(value));
      else writeReal(out, *static_cast<const double*>(value));
      break;
    // Saves and configuration files contain the number of an enumeration value, and not its name.
    case Type::choice: out += std::to_string(*static_cast<const int*>(value)); break;
    case Type::text: writeText(out, *static_cast<const Text*>(value)); break;
    case Type::value: writeText(out, type.print(value)); break;  // for example a Color
    case Type::record: writeRecord(out, type, value); break;
    case Type::list: writeList(out, type, value); break;
    case Type::maybe: writeMaybe(out, type, value); break;
    case Type::part: out += "null"; break;  // refers to an object on the screen, which can't be stored
  }
}
}  // namespace

bool readAnswer(std::string_view json, void* record, const Type& type) try {
  boost::json::basic_parser<Reader> parser(parseOptions(), record, type, /*stopsAtMisfit=*/false);
  error_code error;
  parse(parser, withoutByteOrderMark(json), error);
  return !error && parser.handler().hasFoundObject();
} catch (...) {
  logException(std::current_exception(), "answer");
  return false;
}

void readData(std::string_view json, void* record, const Type& type, UnknownMembers unknown) {
  json = withoutByteOrderMark(json);
  boost::json::basic_parser<Reader> parser(parseOptions(), record, type, /*stopsAtMisfit=*/true, unknown);
  error_code error;
  size_t end = parse(parser, json, error);
  if (!error) return;

  auto line = 1 + std::count(json.begin(), json.begin() + static_cast<std::ptrdiff_t>(end), '\n');
  throw BadData(fmt::format("line {}: {}", line, parser.handler().problem(error)));
}

Text writeJson(const void* record, const Type& type) {
  Text out;
  write(out, type, record);
  return out;
}

// Returns whether the text is a JSON object with a member that this type has. Use it to recognise a wrong answer such
// as {"error":"not found"}. readData() accepts such a text for any record, because it ignores unknown members.
bool hasMemberOf(std::string_view json, const Type& type) {
  error_code error;
  boost::json::monotonic_resource memory(json.size());
  auto value = boost::json::parse(withoutByteOrderMark(json), error, &memory, parseOptions());
  if (error || !value.is_object()) return false;

  for (const auto* level = &type; level; level = level->base) {
    for (const auto& field : level->fields)
      if (value.get_object().contains(field.name)) return true;
  }
  return false;
}

// Reads a JSON object into a table of texts. Numbers, true and false become texts. Lists, objects and null are left
// out.
std::optional<TextTable> readTable(std::string_view json) {
  error_code error;
  boost::json::monotonic_resource memory(json.size());
  auto value = boost::json::parse(withoutByteOrderMark(json), error, &memory, parseOptions());
  if (error || !value.is_object()) return {};

  TextTable table;
  table.reserve(value.get_object().size());
  for (const auto& [name, member] : value.get_object()) {
    if (member.is_string()) table.emplace_back(name, member.get_string());
    else if (member.is_number() || member.is_bool()) table.emplace_back(name, boost::json::serialize(member));
  }
  return table;
}

Text writeTable(const TextTable& table) {
  Text out = "{";
  for (const auto& [name, value] : table) {
    bool isFirst = out.size() == 1;
    if (!isFirst) out += ',';
    writeText(out, name);
    out += ':';
    writeText(out, value);
  }
  return out + "}";
}
