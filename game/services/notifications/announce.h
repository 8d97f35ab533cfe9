// News of other players' feats, sailing past over whatever is open.
#pragma once
#include "engine/core/base.h"

struct AnnounceData;

// A piece of news with its picture and its words.
struct NotificationData {};

struct NotificationSetting {
  // None for news of a kind that nobody knows.
  static Ptr<NotificationData> Get(const Ptr<AnnounceData>& /*news*/) { return nullptr; }
};

class Announce {
 public:
  // Another player's news comes at most once in a while, the player's own always.
  static void Show(const Ptr<NotificationData>& /*news*/, bool /*own*/) {}
};
