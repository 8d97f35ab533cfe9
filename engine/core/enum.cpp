#include "engine/core/enum.h"

#include <charconv>

namespace {
std::string_view trimmed(std::string_view text) {
  while (!text.empty() && text.front() <= ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() <= ' ') text.remove_suffix(1);
  return text;
}

std::optional<int> number(std::string_view text) {
  int value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return value;
}
}  // namespace

EnumTable::EnumTable(const char* name, std::string_view values) : name_(name) {
  int next = 0;
  while (!(values = trimmed(values)).empty()) {
    auto entry = values.substr(0, values.find(','));
    values.remove_prefix(std::min(values.size(), entry.size() + 1));
    if (auto equals = entry.find('='); equals != entry.npos) {
      next = number(trimmed(entry.substr(equals + 1))).value();
      entry = entry.substr(0, equals);
    }
    entry = trimmed(entry);
    if (entry.ends_with('_')) entry.remove_suffix(1);
    byName_.emplace(Text(entry), entries_.size());
    entries_.push_back({Text(entry), next++});
  }
}

const EnumTable::Entry* EnumTable::find(std::string_view name) const {
  auto found = byName_.find(name);
  return found == byName_.end() ? nullptr : &entries_[found->second];
}

const EnumTable::Entry* EnumTable::find(int value) const {
  for (const auto& entry : entries_)
    if (entry.value == value) return &entry;
  return nullptr;
}

Text enumName(const EnumTable& table, int value) {
  const auto* entry = table.find(value);
  return entry ? entry->name : std::to_string(value);
}

std::optional<int> enumNumber(const EnumTable& table, std::string_view nameOrNumber) {
  if (const auto* entry = table.find(nameOrNumber)) return entry->value;
  return number(trimmed(nameOrNumber));
}
