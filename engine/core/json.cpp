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

constexpr size_t deepest = 256;
constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";

// The members of a record type by name, those of its bases among them.
class Members {
 public:
  struct Member {
    std::string_view name;
    const Type* type;
    std::ptrdiff_t place;
  };

  static const Members& of(const Type& type, void* record) {
    thread_local std::unordered_map<const Type*, Members> known;
    if (auto found = known.find(&type); found != known.end()) return found->second;
    return known.emplace(&type, Members(type, record)).first->second;
  }

  // `next` is where the member is expected: answers mostly name them in the order of the record.
  const Member* find(std::string_view name, size_t& next) const {
    if (next < members_.size() && members_[next].name == name) return &members_[next++];
    auto found = byName_.find(name);
    if (found == byName_.end()) {
      auto similar = byLowerName_.find(lowered(name));
      if (similar == byLowerName_.end()) return nullptr;
      return &members_[similar->second];
    }
    next = found->second + 1;
    return &members_[found->second];
  }

 private:
  Members(const Type& type, void* record) {
    eachField(type, record, [&](const Field& field, void* owner) {
      members_.push_back({field.name, &field.type(), static_cast<char*>(field.in(owner)) - static_cast<char*>(record)});
    });
    // A member hides those of the same name in its bases.
    for (size_t i = 0; i < members_.size(); ++i) {
      byName_[members_[i].name] = i;
      byLowerName_[lowered(members_[i].name)] = i;
    }
  }

  std::vector<Member> members_;
  std::unordered_map<std::string_view, size_t> byName_;
  std::unordered_map<Text, size_t> byLowerName_;
};

// One value that is neither object nor list. Numbers keep the text that they had.
struct Scalar {
  enum Kind { boolean, whole, real, text };
  Kind kind;
  __int128 number;
  std::string_view letters;
};

std::optional<double> realOf(const Scalar& scalar) {
  if (scalar.kind == Scalar::boolean) return static_cast<double>(scalar.number);
  return numberOf<double>(trimmed(scalar.letters));
}

std::optional<__int128> wholeOf(const Scalar& scalar) {
  if (scalar.kind == Scalar::boolean || scalar.kind == Scalar::whole) return scalar.number;
  if (auto value = numberOf<int64_t>(trimmed(scalar.letters))) return *value;
  if (auto value = numberOf<uint64_t>(trimmed(scalar.letters))) return *value;
  auto value = realOf(scalar);
  if (!value || std::trunc(*value) != *value || std::abs(*value) > 1e20) return {};
  return static_cast<__int128>(*value);
}

bool storeWhole(const Type& type, void* place, std::optional<__int128> value) {
  if (!value) return false;
  auto bits = type.size * 8 - (type.isSigned ? 1 : 0);
  auto limit = static_cast<__int128>(1) << bits;
  if (*value >= limit || *value < (type.isSigned ? -limit : 0)) return false;
  std::memcpy(place, &*value, type.size);
  return true;
}

bool storeReal(const Type& type, void* place, std::optional<double> value) {
  if (!value) return false;
  if (type.size == sizeof(double)) {
    *static_cast<double*>(place) = *value;
    return true;
  }
  auto single = static_cast<float>(*value);
  if (!std::isfinite(single)) return false;
  *static_cast<float*>(place) = single;
  return true;
}

std::optional<bool> truthOf(const Scalar& scalar) {
  if (scalar.kind == Scalar::text) {
    auto word = lowered(scalar.letters);
    if (word == "true") return true;
    if (word == "false") return false;
  }
  auto value = realOf(scalar);
  return value ? std::optional(*value != 0) : std::nullopt;
}

// False when the value doesn't fit; the place then keeps what it had.
bool store(const Type& type, void* place, const Scalar& scalar) {
  switch (type.kind) {
    case Type::boolean: {
      auto value = truthOf(scalar);
      if (value) *static_cast<bool*>(place) = *value;
      return value.has_value();
    }
    case Type::whole: return storeWhole(type, place, wholeOf(scalar));
    case Type::real: return storeReal(type, place, realOf(scalar));
    case Type::text: *static_cast<Text*>(place) = scalar.letters; return true;
    case Type::value: return type.parse(place, scalar.letters);
    case Type::choice: {
      if (scalar.kind != Scalar::text) return storeWhole(type, place, wholeOf(scalar));
      auto value = enumNumber(*type.choices(), scalar.letters);
      return value && storeWhole(type, place, *value);
    }
    case Type::maybe: {
      if (void* held = type.get(place)) return store(type.element(), held, scalar);
      if (store(type.element(), type.fill(place), scalar)) return true;
      type.reset(place);
      return false;
    }
    default: return false;
  }
}

// Takes what the parser finds straight into the record.
class Reader {
 public:
  static constexpr size_t max_object_size = -1, max_array_size = -1, max_key_size = -1, max_string_size = -1;

  Reader(void* record, const Type& type, bool strict, UnknownMembers unknown = UnknownMembers::ignored)
      : next_{&type, record}, strict_(strict), refusesUnknown_(unknown == UnknownMembers::refused) {
    open_.reserve(32);
  }

  bool readSomething() const { return found_; }
  // Why a strict reader stopped.
  Text problem(const error_code& error) const {
    if (!stopped_) return error.message();
    Text path;
    for (const auto& level : open_) {
      if (!level.member.empty()) path += path.empty() ? Text(level.member) : fmt::format(".{}", level.member);
      if (level.isList) path += fmt::format("[{}]", level.count - 1);
    }
    if (!unknown_.empty()) return fmt::format("{}{} is unknown", path.empty() ? "" : path + ".", unknown_);
    return (path.empty() ? "the whole" : path) + " has a wrong type";
  }

  bool on_document_begin(error_code&) { return true; }
  bool on_document_end(error_code&) { return true; }

  bool on_object_begin(error_code& error) {
    if (!takeNext()) return openIgnored();
    auto place = opened(Type::record);
    if (!place.type) return misfit(error) && openIgnored();
    found_ = true;
    open_.push_back({.place = place, .members = &Members::of(*place.type, place.value)});
    return true;
  }
  bool on_object_end(size_t, error_code&) { return close(); }

  bool on_array_begin(error_code& error) {
    if (!takeNext()) return openIgnored();
    auto place = opened(Type::list);
    if (!place.type) return misfit(error) && openIgnored();
    place.type->clear(place.value);
    open_.push_back({.place = place, .isList = true});
    return true;
  }
  bool on_array_end(size_t, error_code&) { return close(); }

  bool on_key_part(std::string_view part, size_t, error_code&) { return keep(part); }
  bool on_key(std::string_view part, size_t, error_code& error) {
    auto& level = open_.back();
    next_ = {};
    if (level.members) {
      auto name = whole(part);
      const auto* member = level.members->find(name, level.nextMember);
      level.member = member ? member->name : std::string_view();
      if (member) next_ = {member->type, static_cast<char*>(level.place.value) + member->place};
      else if (refusesUnknown_) {
        unknown_ = name;
        return misfit(error);
      }
    }
    letters_.clear();
    return true;
  }

  bool on_string_part(std::string_view part, size_t, error_code&) { return keep(part); }
  bool on_string(std::string_view part, size_t, error_code& error) {
    bool goesOn = value({Scalar::text, 0, whole(part)}, error);
    letters_.clear();
    return goesOn;
  }
  bool on_number_part(std::string_view part, error_code&) { return keep(part); }
  bool on_int64(int64_t number, std::string_view part, error_code& error) {
    return onNumber({Scalar::whole, number, whole(part)}, error);
  }
  bool on_uint64(uint64_t number, std::string_view part, error_code& error) {
    return onNumber({Scalar::whole, number, whole(part)}, error);
  }
  bool on_double(double, std::string_view part, error_code& error) {
    return onNumber({Scalar::real, 0, whole(part)}, error);
  }
  bool on_bool(bool truth, error_code& error) {
    return value({Scalar::boolean, truth, truth ? "true" : "false"}, error);
  }

  // Empties what may be empty; anything else keeps its value. In a list it holds its place: in an answer as a blank
  // record, since those who walk the list count on one.
  bool on_null(error_code&) {
    if (!takeNext()) return true;
    if (next_.type->kind == Type::maybe) next_.type->reset(next_.value);
    if (!strict_ && !open_.empty() && open_.back().isList) opened(Type::record);
    return true;
  }
  bool on_comment_part(std::string_view, error_code&) { return true; }
  bool on_comment(std::string_view, error_code&) { return true; }

 private:
  struct Place {
    const Type* type = nullptr;          // none: a value that nobody wants
    void* value = nullptr;
  };
  struct Level {
    Place place;
    const Members* members = nullptr;    // of a record
    size_t nextMember = 0;
    std::string_view member;
    bool isList = false;
    size_t count = 0;
  };

  // Finds where the value that now begins belongs.
  bool takeNext() {
    if (!open_.empty() && open_.back().isList) {
      auto& list = open_.back();
      ++list.count;
      void* element = list.place.type->append(list.place.value);
      next_ = element ? Place{&list.place.type->element(), element} : Place{};
    }
    return next_.type;
  }

  // The record or list at that place, made when it isn't there yet.
  Place opened(Type::Kind kind) const {
    const auto* inner = next_.type;
    while (inner->kind == Type::maybe) inner = &inner->element();
    if (inner->kind != kind) return {};
    auto place = next_;
    while (place.type->kind == Type::maybe) {
      void* held = place.type->get(place.value);
      place = {&place.type->element(), held ? held : place.type->fill(place.value)};
    }
    return place;
  }

  bool openIgnored() {
    next_ = {};
    open_.push_back({});
    return true;
  }
  bool close() {
    open_.pop_back();
    return true;
  }
  void dropElement() {
    if (!open_.empty() && open_.back().isList) open_.back().place.type->dropLast(open_.back().place.value);
  }
  // A strict reader stops at what doesn't fit, others go on without it.
  bool misfit(error_code& error) {
    if (!strict_) {
      dropElement();
      return true;
    }
    stopped_ = true;
    error = boost::json::error::exception;
    return false;
  }

  bool keep(std::string_view part) {
    letters_ += part;
    return true;
  }
  std::string_view whole(std::string_view part) {
    if (letters_.empty()) return part;
    letters_ += part;
    return letters_;
  }
  bool onNumber(const Scalar& scalar, error_code& error) {
    bool goesOn = value(scalar, error);
    letters_.clear();
    return goesOn;
  }
  bool value(const Scalar& scalar, error_code& error) {
    return !takeNext() || store(*next_.type, next_.value, scalar) || misfit(error);
  }

  std::vector<Level> open_;
  Place next_;
  Text letters_;             // of a text that comes in parts
  bool strict_, refusesUnknown_;
  Text unknown_;             // the member that was refused
  bool stopped_ = false;
  bool found_ = false;           // the text is an object
};

const boost::json::parse_options& options() {
  static const auto options = [] {
    boost::json::parse_options options;
    options.max_depth = deepest;
    options.allow_invalid_utf8 = true;     // a name cut in the middle of a letter must not cost the answer
    return options;
  }();
  return options;
}

std::string_view withoutMark(std::string_view json) {
  if (json.starts_with(byteOrderMark)) json.remove_prefix(byteOrderMark.size());
  return json;
}

// Parses all of the text; gives the place where it ended.
size_t parse(boost::json::basic_parser<Reader>& parser, std::string_view json, error_code& error) {
  size_t end = parser.write_some(false, json.data(), json.size(), error);
  if (!error && end < json.size()) error = boost::json::error::extra_data;
  return end;
}

void writeText(Text& out, std::string_view text) {
  out += '"';
  size_t done = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    auto letter = static_cast<unsigned char>(text[i]);
    if (letter >= ' ' && letter != '"' && letter != '\\') continue;
    out.append(text, done, i - done);
    done = i + 1;
    if (letter >= ' ') (out += '\\') += text[i];
    else if (letter == '\n') out += "\\n";
    else fmt::format_to(std::back_inserter(out), "\\u{:04x}", letter);
  }
  out.append(text, done);
  out += '"';
}

template <class T>
void writeReal(Text& out, T value) {
  if (std::isfinite(value)) fmt::format_to(std::back_inserter(out), "{}", value);
  else out += "null";
}

void write(Text& out, const Type& type, const void* value);

void writeRecord(Text& out, const Type& type, const void* record) {
  char before = '{';
  eachField(type, record, [&](const Field& field, const void* owner) {
    if (field.type().kind == Type::part) return;
    out += std::exchange(before, ',');
    writeText(out, field.name);
    out += ':';
    write(out, field.type(), field.in(owner));
  });
  if (before == '{') out += before;
  out += '}';
}

void writeList(Text& out, const Type& type, const void* list) {
  out += '[';
  for (size_t i = 0, count = type.count(list); i < count; ++i) {
    if (i) out += ',';
    write(out, type.element(), type.at(const_cast<void*>(list), i));
  }
  out += ']';
}

void write(Text& out, const Type& type, const void* value) {
  switch (type.kind) {
    case Type::boolean: out += *static_cast<const bool*>(value) ? "true" : "false"; break;
    case Type::whole: out += textOf(value, type); break;
    case Type::real:
      if (type.size == sizeof(float)) writeReal(out, *static_cast<const float*>(value));
      else writeReal(out, *static_cast<const double*>(value));
      break;
    case Type::choice: out += std::to_string(*static_cast<const int*>(value)); break;
    case Type::text: writeText(out, *static_cast<const Text*>(value)); break;
    case Type::value: writeText(out, type.print(value)); break;
    case Type::record: writeRecord(out, type, value); break;
    case Type::list: writeList(out, type, value); break;
    case Type::maybe:
      if (const void* held = type.get(value)) write(out, type.element(), held);
      else out += "null";
      break;
    case Type::part: out += "null"; break;
  }
}
}  // namespace

bool readAnswer(std::string_view json, void* record, const Type& type) try {
  json = withoutMark(json);
  boost::json::basic_parser<Reader> parser(options(), record, type, false);
  error_code error;
  parse(parser, json, error);
  return !error && parser.handler().readSomething();
} catch (...) {
  logException(std::current_exception(), "answer");
  return false;
}

void readData(std::string_view json, void* record, const Type& type, UnknownMembers unknown) {
  json = withoutMark(json);
  boost::json::basic_parser<Reader> parser(options(), record, type, true, unknown);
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

bool hasMemberOf(std::string_view json, const Type& type) {
  error_code error;
  boost::json::monotonic_resource memory(json.size());
  auto read = boost::json::parse(withoutMark(json), error, &memory, options());
  if (error || !read.is_object()) return false;
  for (const auto* level = &type; level; level = level->base)
    for (const auto& field : level->fields)
      if (read.get_object().contains(field.name)) return true;
  return false;
}

std::optional<TextTable> readTable(std::string_view json) {
  error_code error;
  boost::json::monotonic_resource memory(json.size());
  auto read = boost::json::parse(withoutMark(json), error, &memory, options());
  if (error || !read.is_object()) return {};
  TextTable table;
  table.reserve(read.get_object().size());
  for (const auto& [name, value] : read.get_object()) {
    if (const auto* text = value.if_string()) table.emplace_back(name, *text);
    else if (!value.is_structured() && !value.is_null()) table.emplace_back(name, boost::json::serialize(value));
  }
  return table;
}

Text writeTable(const TextTable& table) {
  Text out = "{";
  for (const auto& [name, value] : table) {
    if (out.size() > 1) out += ',';
    writeText(out, name);
    out += ':';
    writeText(out, value);
  }
  return out + "}";
}
