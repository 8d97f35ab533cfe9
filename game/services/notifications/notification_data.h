// News of a player's feat, ready to be shown: who it was, a picture and a sentence.
#pragma once
#include <functional>

#include "engine/core/color.h"
#include "engine/draw/sprite.h"
#include "game/config/assets/setting.h"
#include "game/core/content/addressable_handler.h"

struct AnnounceData;

struct NotificationData {
  Text Message, NickName, PlayerLevel, ProfileId, Skin;
  Sprite Icon;
  Ptr<AddressableHandler> IconHandler;           // of a picture that has to be loaded first
  std::function<void(Sprite)> IconAction;        // who waits for that
};

// How one kind of news is told.
struct NotificationTemplate {
  RECORD(NotificationTemplate);
  FIELD(_keyword, Text);
  FIELD(_localizeKey, Text);
  FIELD(_defaultIcon, Sprite);                   // when what the news is about has no picture

  Text LocalizeKey() const { return _localizeKey.empty() ? "Announce." + _keyword : _localizeKey; }
};

struct NotificationSetting : Setting<NotificationSetting> {
  RECORD(NotificationSetting);
  FIELD(_templates, List<Ptr<NotificationTemplate>>);
  FIELD(_valueColor, Color);

  // None for news of a kind that nobody knows.
  static Ptr<NotificationData> Get(const Ptr<AnnounceData>& announce);
};
