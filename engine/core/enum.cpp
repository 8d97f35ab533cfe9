#include "engine/core/enum.h"

#include "engine/core/text.h"

// Reads the text of an ENUM, such as "none, common, rare = 4". A value without a
// number gets the next one, as in C++.
EnumTable::EnumTable(std::string_view values) {
  int nextValue = 0;
  while (!trimmed(values).empty()) {
    auto entry = takePart(values, ',');                    // "rare = 4", or only "rare"
    auto name = trimmed(takePart(entry, '='));             // "rare"; `entry` keeps only what follows the "="
    auto number = trimmed(entry);                          // "4", or empty
    if (!number.empty()) nextValue = numberOf<int>(number).value();
    if (name.ends_with('_')) name.remove_suffix(1);        // `delete_` means "delete", which is a keyword of C++

    indexByName_.emplace(Text(name), entries_.size());
    entries_.push_back({Text(name), nextValue});
    ++nextValue;
  }
}

const EnumTable::Entry* EnumTable::find(std::string_view name) const {
  auto found = indexByName_.find(name);
  return found == indexByName_.end() ? nullptr : &entries_[found->second];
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
  const auto* entry = table.find(nameOrNumber);
  if (entry) return entry->value;
  return numberOf<int>(trimmed(nameOrNumber));
}
