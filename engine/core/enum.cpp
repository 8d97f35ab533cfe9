#include "engine/core/enum.h"

#include "engine/core/text.h"

EnumTable::EnumTable(std::string_view values) {
  int next = 0;
  while (!(values = trimmed(values)).empty()) {
    auto entry = takePart(values, ',');
    auto entryName = trimmed(takePart(entry, '='));
    if (!entry.empty()) next = numberOf<int>(trimmed(entry)).value();
    if (entryName.ends_with('_')) entryName.remove_suffix(1);
    byName_.emplace(Text(entryName), entries_.size());
    entries_.push_back({Text(entryName), next++});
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
  return numberOf<int>(trimmed(nameOrNumber));
}
