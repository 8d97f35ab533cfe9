/*
 * Stores a fighter's hit points and resisted elements, and reports each new hit point value
 * through one callback.
 */
#include "game/board/fighters/battle_character_data.h"

void BattleCharacterData::SetHitpoint(uint64_t value) {
  _hitpoint = value;
  if (ChangeHitpointAction) ChangeHitpointAction(value);
}

void BattleCharacterData::UpdateHitpoint(uint64_t current, uint64_t maximum) {
  // Must precede SetHitpoint, so that a callback that reads HitpointPercent divides by the new
  // maximum.
  hitpointMax = maximum;
  SetHitpoint(current);
}

float BattleCharacterData::HitpointPercent() const {
  // Avoids a division by zero; otherwise, 50 of 200 gives 0.25.
  if (hitpointMax == 0) return 0;
  return static_cast<float>(static_cast<double>(_hitpoint) / static_cast<double>(hitpointMax));
}

void BattleCharacterData::AddResist(std::string_view figure) {
  auto number = enumNumber(enumTable(FigureType{}), figure);
  // Without a matching number, nothing is added; duplicates are kept.
  if (number) _resistTypes.push_back(static_cast<FigureType>(*number));
}

void BattleCharacterData::RemoveResist(int position) {
  bool exists = position >= 0 && position < std::ssize(_resistTypes);
  // Later elements move down by one position.
  if (exists) _resistTypes.erase(_resistTypes.begin() + position);
}

bool BattleCharacterData::IsVisibility(EquipmentType type) const {
  switch (type) {
    case EquipmentType::helmet: return es_helmet_vis == 1;
    case EquipmentType::armor: return es_armor_vis == 1;
    case EquipmentType::boots: return es_boots_vis == 1;
    default: return false;
  }
}
