// The player's three lines of quests: the day's, the arena's and the clan's. Fetches and keeps them, and carries out
// every claim.
//
// A page that shows a line: `auto data = co_await quests.GetData(QuestType::arena); if (data && view)
// quests.Show(*view, data, type);`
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

  // From the cache while the line runs, or else from the server; none when it can't be had.
  Task<Ptr<QuestPack>> GetData(QuestType type, bool isSilent = false);
  void AddData(QuestType type, const Ptr<QuestPack>& data);
  void ClearData() { _data.clear(); }
  // Whether the reward of a quest waits, by its place in the line, or that of the line's chest. Nothing waits in a line
  // that he hasn't looked at since "/main": the server tells of it.
  bool IsWaiting(QuestType type, size_t place) const;
  bool IsChestWaiting(QuestType type) const;

  // The day's quests in their popup. Ends when that has closed, at once without a record.
  Task<> OpenQuestPopup(Ptr<QuestPack> data);
  // A whole visit: draws the line, binds the view's actions, reports what was finished since the last visit and saves
  // the line. The clan's block shows its lock when there is no record.
  void Show(QuestPopup& view, const Ptr<QuestPack>& data, QuestType type);
  void Show(ClanQuestBlock& view, const Ptr<QuestPack>& data);

  // Every completion is the view's redraw, and may be empty.
  void OnEndTimer(const Done& completeAction, QuestType type);
  Task<> OnClickAdsRefresh(Done completeAction, QuestType type);
  Task<> OnClickClaimAward(int id, Done completeAction, QuestType type);
  Task<> OnClickClaimKey(Done completeAction, QuestType type);
  void OnClickResetClan(const Done& complete);
  Task<> OnClickBuyQuest(Done complete);

 private:
  Task<Ptr<QuestPack>> GetShown(QuestType type);
  void See(QuestType type, const Ptr<QuestPack>& data);
  Ptr<QuestPack> Seen(QuestType type) const;
  Task<> ResetClan(Done complete);

  Map<QuestType, Ptr<QuestPack>> _data;
  // What the views draw from, and answers are merged into. It outlasts the cache: a list fetched after a claim holds
  // that already.
  Map<QuestType, Ptr<QuestPack>> _shown;
  List<QuestType> _seen;  // the lines that he has been shown since "/main"
};
