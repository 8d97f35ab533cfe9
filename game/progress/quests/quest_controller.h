// Controls the player's quests. There are three lists of quests (QuestType): the daily quests, those of the
// arena, and those of the clan. This class fetches and caches the lists, and claims the rewards. A page shows
// a list like this:
//
//   auto data = co_await quests.GetData(QuestType::arena);
//   if (data && view) quests.Show(*view, data, QuestType::arena);
#pragma once
#include <functional>

#include "engine/task/task.h"
#include "game/core/enums.h"
#include "game/core/singleton.h"

class ClanQuestBlock;
class ConfirmPopup;
class QuestPopup;
struct QuestPack;

class QuestController : public Singleton<QuestController> {
 public:
  using Done = std::function<void()>;

  QuestController();

  static void Initialization();

  // Returns the cached list, or loads a new one if the cached list has ended. Returns null if the request fails.
  Task<Ptr<QuestPack>> GetData(QuestType type, bool isSilent = false);
  // Removes the lists from the cache. Call this after anything that counts for a quest, so that GetData() loads
  // the new progress.
  void ClearData() { _data.clear(); }

  // Return whether a quest, or the chest of a list, needs a red dot, because the player can claim it. `place` is
  // the index of the quest in its list. They return false until a view has shown the list, because the answer of
  // "/main" decides before.
  bool CanClaimQuest(QuestType type, size_t place) const;
  bool CanClaimChest(QuestType type) const;

  // Shows the daily quests in a popup, and waits until the player has closed it.
  Task<> OpenQuestPopup(Ptr<QuestPack> data);
  // Shows a list in a view, and connects the buttons of the view to this class. Also saves what the player has
  // seen, and reports the quests that he has completed since he last saw the list. If `data` is null, the
  // clan's block is locked.
  void Show(QuestPopup& view, const Ptr<QuestPack>& data, QuestType type);
  void Show(ClanQuestBlock& view, const Ptr<QuestPack>& data);

  // What the buttons of the views do. The callback updates the view after the request. It may be empty.
  void OnEndTimer(const Done& completeAction, QuestType type);
  Task<> OnClickAdsRefresh(Done completeAction, QuestType type);
  Task<> OnClickClaimAward(int id, Done completeAction, QuestType type);
  Task<> OnClickClaimKey(Done completeAction, QuestType type);  // claims the chest of the list, which needs keys
  void OnClickResetClan(const Done& complete);
  Task<> OnClickBuyQuest(Done complete);

 private:
  void AddData(QuestType type, const Ptr<QuestPack>& data);
  Task<Ptr<QuestPack>> GetShown(QuestType type);
  void MarkShown(QuestType type, const Ptr<QuestPack>& data);
  Ptr<QuestPack> SeenList(QuestType type) const;
  Task<> ResetClanAndClose(Ref<ConfirmPopup> question, Done complete);
  Task<> ResetClan(Done complete);

  Map<QuestType, Ptr<QuestPack>> _data;  // the cache
  // The lists that the views show. A claim changes this list, so that the view can show the result. ClearData()
  // doesn't remove them, because a view may still be open.
  Map<QuestType, Ptr<QuestPack>> _shown;
  List<QuestType> _seen;  // the lists that a view has shown since the last answer of "/main"
};
