// The leaderboards.
#pragma once
#include <functional>

#include "engine/core/object.h"

struct MainPack;

class TopController : public Object {
 public:
  static inline bool IsUpdate = true;            // what is known of them is old

  // Opens them; a player touched there is handed to `playerInfoAction` by his id.
  void Init(const Ptr<MainPack>& main, const std::function<void(Text)>& playerInfoAction);
};
