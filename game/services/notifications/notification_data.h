// Converts news about a player from the server's format into texts and pictures, which Announce can show.
#pragma once
#include <functional>

#include "engine/core/color.h"
#include "engine/draw/sprite.h"
#include "game/config/assets/setting.h"
#include "game/core/content/addressable_handler.h"

struct AnnounceData;

struct NotificationData {
  Text Message, NickName, PlayerLevel, ProfileId, Skin;
  bool TellsLevel = false;  // the message itself tells the player's level
  Sprite Icon;
  Ptr<AddressableHandler> IconHandler;  // the progress of loading the icon; null if nothing is being loaded
  std::function<void(Sprite icon)> IconAction;  // set by AnnounceBlock; called when the icon has been loaded
};

// The text and the picture for one kind of news.
struct NotificationTemplate {
  RECORD(NotificationTemplate);
  FIELD(_keyword, Text);
  FIELD(_localizeKey, Text);
  FIELD(_defaultIcon, Sprite);  // shown if the item itself has no icon

  Text LocalizeKey() const { return _localizeKey.empty() ? "Announce." + _keyword : _localizeKey; }
};

struct NotificationSetting : Setting<NotificationSetting> {
  RECORD(NotificationSetting);
  FIELD(_templates, List<Ptr<NotificationTemplate>>);
  FIELD(_valueColor, Color);

  // Converts the server's news into the data that Announce shows. Returns null if this kind of news is unknown.
  static Ptr<NotificationData> Get(const Ptr<AnnounceData>& announce);
};
