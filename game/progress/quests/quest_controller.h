// Controls the player's quests. There are three lists of quests (QuestType): the daily quests, those of the arena, and
// those of the clan. This class fetches and caches the lists, and claims the rewards. A page shows a list like this:
//
//   auto data = co_await quests.GetData(QuestType::arena);
//   if (data && view) quests.Show(*view, data, QuestType::arena);
#pragma once
#include <functional>

#include "engine/task/task.h"
#include "game/core/enums.h"
#include "game/core/singleton.h"

class ClanQuestBlock;
class QuestPopup;
struct QuestPack;

class QuestController : public Singleton<QuestController> {
 public:
  using Done = std::function<void()>;

  QuestController();

  static void Initialization();

  // Returns the list from the cache, or from the server if the cached one has ended. Returns null if the request fails.
  Task<Ptr<QuestPack>> GetData(QuestType type, bool isSilent = false);
  void AddData(QuestType type, const Ptr<QuestPack>& data);
  void ClearData() { _data.clear(); }
  // These return true if the player can claim the reward of a quest (`place` is its index in the list), or the chest of
  // the list. They return false until a view has shown the list; until then, the red dots follow the answer of "/main".
  bool CanClaimQuest(QuestType type, size_t place) const;
  bool CanClaimChest(QuestType type) const;

  // Shows the daily quests in a popup. Ends when the player has closed it.
  Task<> OpenQuestPopup(Ptr<QuestPack> data);
  // Shows a list in a view, and connects the buttons of the view to this class. Also saves what the player has seen,
  // and reports the quests that he has completed since he last saw the list. If `data` is null, the clan's block is
  // locked.
  void Show(QuestPopup& view, const Ptr<QuestPack>& data, QuestType type);
  void Show(ClanQuestBlock& view, const Ptr<QuestPack>& data);

  // What the buttons of the views do. The callbacks update the view afterwards, and may be empty.
  void OnEndTimer(const Done& completeAction, QuestType type);
  Task<> OnClickAdsRefresh(Done completeAction, QuestType type);
  Task<> OnClickClaimAward(int id, Done completeAction, QuestType type);
  Task<> OnClickClaimKey(Done completeAction, QuestType type);
  void OnClickResetClan(const Done& complete);
  Task<> OnClickBuyQuest(Done complete);

 private:
  Task<Ptr<QuestPack>> GetShown(QuestType type);
  void MarkShown(QuestType type, const Ptr<QuestPack>& data);
  Ptr<QuestPack> SeenList(QuestType type) const;
  Task<> ResetClan(Done complete);

  Map<QuestType, Ptr<QuestPack>> _data;  // the cache
  // The lists that the views show. Each claim changes them. They stay when the cache is cleared: a list that is fetched
  // after a claim contains the claim already, so it must not be changed a second time.
  Map<QuestType, Ptr<QuestPack>> _shown;
  List<QuestType> _seen;  // the lists that a view has shown since the last answer of "/main"
};
