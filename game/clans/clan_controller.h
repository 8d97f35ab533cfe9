// The player's clan: its page in the main menu, its members, its messages.
#pragma once
#include <functional>

#include "engine/core/action.h"
#include "engine/task/task.h"

class MainPopup;
struct MainPack;

class ClanController : public Object {
 public:
  static inline Ref<ClanController> Instance;
  static inline Action<int> JoinClanAction;                // (the clan's id)
  static inline Action<> LeaveClanAction;

  ClanController() { Instance = this; }

  // What has to be known of the clan before the menu opens.
  Task<> StartMainTask(Ptr<MainPack> /*main*/) { co_return; }
  // A message of the clan has been pushed to the device.
  void FromFirebase(const Map<Text, Text>& /*data*/) {}

  // Opens the clan's page; `complete` runs when the player is in his clan.
  void Init(const Ref<MainPopup>& mainPopup, const std::function<void()>& complete);
  // The page will open at the clan's fort.
  void SetOpenPopupFromMap(const Ptr<MainPack>& /*main*/) {}

  // LATER: shows the card of this clan, once there are clans.
  static void OnClickReviewClan(const Text& /*id*/) {}
  void OnClickBuyClanTokens(const Text& /*key*/, const std::function<void()>& /*complete*/) {}
  void ClearTops() {}

  // What an officer can do with another player, whose state this is; `complete` learns whether it was done.
  void OnClickDownRank(const Ptr<MainPack>& /*player*/, const std::function<void(bool)>& complete) { complete(false); }
  void OnClickUpRank(const Ptr<MainPack>& /*player*/, const std::function<void(bool)>& complete) { complete(false); }
  void OnClickInvite(const Ptr<MainPack>& /*player*/, const std::function<void(bool)>& complete) { complete(false); }
};
