// An event's own look, downloaded under the key "GameEvents/" + its key: banner, place on the map, icons, slots and
// popups. What an event doesn't use is empty.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"
#include "game/ui/popups/shared_load.h"

// The tabs of an event's window.
ENUM(EventMenuType, none, battle, shop, tops, quest, premium, join, chest);

struct EventMenuSettings {
  RECORD(EventMenuSettings);
  FIELD(battle, Sprite);
  FIELD(shop, Sprite);
  FIELD(tops, Sprite);
  FIELD(quest, Sprite);
  FIELD(join, Sprite);
  FIELD(chest, Sprite);

  Sprite Get(EventMenuType type) const;
};

// The picture of one anomaly of an event's battles.
class AnomalySlot : public Component {
 public:
  COMPONENT(AnomalySlot, Component);
  AnomalyType Type() const { return _type; }

 private:
  FIELD(_type, AnomalyType) = AnomalyType::none;
};

struct EventInfo {
  RECORD(EventInfo);
  FIELD(_bannerPrefab, Template);
  FIELD(_mapObjectInfoPrefab, Template);
  FIELD(_settings, EventMenuSettings);
  FIELD(_iconGlovesResource, Sprite);
  FIELD(_iconEventTickets, Sprite);
  FIELD(_screenEventTickets, Sprite);
  FIELD(_eventTicketsSlot, Template);
  FIELD(_glovesResourceSlot, Template);
  FIELD(_moonBox, Template);
  FIELD(_iconChestTops, Sprite);           // beside the values of its leaderboards
  FIELD(_anomalies, List<TemplateOf<AnomalySlot>>);
  FIELD(_sign, Sprite);
  FIELD(_pictures, List<Sprite>);          // for templates that several events share, see EventPicture
  FIELD(_bosses, List<Template>);
  FIELD(_popups, List<TemplateOf<Popup>>);

  const Template& BannerPrefab() const { return _bannerPrefab; }
  const Template& MapObjectPrefab() const { return _mapObjectInfoPrefab; }
  const EventMenuSettings& MenuSettings() const { return _settings; }
  const List<TemplateOf<Popup>>& Popups() const { return _popups; }

  Sprite GetSpriteByResource(ResourceType type) const;
  Sprite GetScreenByResource(ResourceType type) const;
  // "sign", "tickets", "material", or the name of one of its pictures.
  Sprite GetPicture(const Text& role) const;
  Template GetSlotByAward(AwardType type) const;
  TemplateOf<AnomalySlot> GetAnomaly(AnomalyType type) const;
};

using EventAsset = SharedLoad<EventInfo>;
