// EventInfo contains the pictures, templates and popups of an event. GameEventController::EventInfo() returns the
// one of the current event.
//
// Each event has a file of its own, for example "GameEvents/moon", which is downloaded when the player can take
// part. Fields that an event doesn't use are empty.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"
#include "game/ui/popups/shared_load.h"

// The tabs in the window of an event.
ENUM(EventMenuType, none, battle, shop, tops, quest, premium, join, chest);

// The icons of the tabs in the window of an event.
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

// The picture of an anomaly, which is a special rule of a battle.
class AnomalySlot : public Component {
 public:
  COMPONENT(AnomalySlot, Component);
  AnomalyType Type() const { return _type; }

 private:
  FIELD(_type, AnomalyType) = AnomalyType::none;
};

struct EventInfo {
  RECORD(EventInfo);

  const Template& BannerPrefab() const { return _bannerPrefab; }  // the banner in the main menu
  const Template& MapObjectPrefab() const { return _mapObjectInfoPrefab; }  // the event's place on the map
  const EventMenuSettings& MenuSettings() const { return _settings; }
  const List<TemplateOf<Popup>>& Popups() const { return _popups; }
  const Sprite& ChestTopsIcon() const { return _iconChestTops; }  // stands beside the points in the leaderboards

  // These functions return the event's own pictures and templates, or empty ones if the event has none.
  Sprite GetSpriteByResource(ResourceType type) const;  // the icon
  Sprite GetScreenByResource(ResourceType type) const;  // the large picture for the screen that shows an award
  // `role` is "sign", "tickets", "material", or the name of one of `_pictures`.
  Sprite GetPicture(const Text& role) const;
  Template GetSlotByAward(AwardType type) const;
  Template GetBoss(int index) const;
  TemplateOf<AnomalySlot> GetAnomaly(AnomalyType type) const;

 private:
  FIELD(_bannerPrefab, Template);
  FIELD(_mapObjectInfoPrefab, Template);
  FIELD(_settings, EventMenuSettings);
  FIELD(_iconGlovesResource, Sprite);
  FIELD(_iconEventTickets, Sprite);
  FIELD(_screenEventTickets, Sprite);                   // the large picture for the screen that shows won tickets
  FIELD(_eventTicketsSlot, Template);
  FIELD(_glovesResourceSlot, Template);
  FIELD(_moonBox, Template);                            // the slot for a free box of any event
  FIELD(_iconChestTops, Sprite);
  FIELD(_anomalies, List<TemplateOf<AnomalySlot>>);
  FIELD(_sign, Sprite);                                 // the emblem of the event
  FIELD(_pictures, List<Sprite>);                       // for templates of several events; see EventPicture
  FIELD(_bosses, List<Template>);                       // see EventBoss
  FIELD(_popups, List<TemplateOf<Popup>>);
};

// Downloads the pictures, templates and popups of an event.
using EventAsset = SharedLoad<EventInfo>;
