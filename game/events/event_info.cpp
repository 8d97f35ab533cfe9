/*
 * Looks up an event's pictures and templates by type, role or index. Whatever the event lacks
 * comes back as an empty Sprite or Template instead of an error, so a caller such as EventBoss can
 * test the result.
 */
#include "game/events/event_info.h"

#include "game/core/field_named.h"

DESCRIBE(EventMenuSettings);
DESCRIBE_COMPONENT(AnomalySlot);
DESCRIBE(EventInfo);

// Returns the field with the same name as the type: `battle` for EventMenuType::battle.
Sprite EventMenuSettings::Get(EventMenuType type) const { return ValueOf<Sprite>(*this, type); }

Sprite EventInfo::GetSpriteByResource(ResourceType type) const {
  switch (type) {
    case ResourceType::event_tickets: return _iconEventTickets;
    case ResourceType::gloves_resource: return _iconGlovesResource;
    default: return {};
  }
}

Sprite EventInfo::GetScreenByResource(ResourceType type) const {
  return type == ResourceType::event_tickets ? _screenEventTickets : Sprite();
}

Sprite EventInfo::GetPicture(const Text& role) const {
  if (role == "sign") return _sign;
  if (role == "tickets") return _iconEventTickets;
  if (role == "material") return _iconGlovesResource;

  // The fixed roles are tested first, so an entry of `_pictures` named "sign" is never reached.
  // Among equal names the first wins.
  auto found = std::ranges::find(_pictures, role, &Sprite::name);
  return found == _pictures.end() ? Sprite() : *found;
}

Template EventInfo::GetSlotByAward(AwardType type) const {
  switch (type) {
    case AwardType::event_tickets: return _eventTicketsSlot;
    case AwardType::gloves_resource: return _glovesResourceSlot;
    case AwardType::free_open: return _moonBox;  // the box of any event, in spite of its name
    default: return {};
  }
}

Template EventInfo::GetBoss(int index) const {
  // With three bosses, 0 to 2 are valid, while -1 and 3 give an empty Template.
  bool exists = index >= 0 && index < std::ssize(_bosses);
  return exists ? _bosses[index] : Template();
}

TemplateOf<AnomalySlot> EventInfo::GetAnomaly(AnomalyType type) const {
  for (const auto& prefab : _anomalies) {
    // Entries for which authored() gives null are skipped, and the first slot of the type wins.
    const auto* slot = prefab.authored();
    if (slot && slot->Type() == type) return prefab;
  }
  return {};
}
