// Controls the player's quests. There are three lists: the daily quests (QuestType::common), those of the arena,
// and those of the clan. A page only needs GetData(), which loads a list, and Show(), which fills the view and
// connects its buttons:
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

  // Call this once at the start of the game. From then on, the cached lists are removed whenever the player's
  // state is loaded again.
  static void Initialization();

  // --- For pages ---

  // Returns the cached list. Loads a new one if there is none, or if the time for its quests is over. Returns
  // null if the request fails.
  Task<Ptr<QuestPack>> GetData(QuestType type, bool isSilent = false);
  // Clears the cache, so that GetData() loads the new progress. Call this after anything that counts for a quest.
  void ClearData() { _data.clear(); }

  // Fills a view with a list of quests from GetData(), and connects the buttons of the view to this class.
  void Show(QuestPopup& view, const Ptr<QuestPack>& data, QuestType type);
  // Fills the view of the clan's quests, and connects its buttons. If `data` is null, the view is locked.
  void Show(ClanQuestBlock& view, const Ptr<QuestPack>& data);
  // Shows the daily quests in a popup, and waits until the player has closed it.
  Task<> OpenQuestPopup(Ptr<QuestPack> data);

  // --- For the red dots ---

  // Return whether the player can claim the reward of a quest, or the chest of a list. `place` is the index of
  // the quest in its list. Both return false for a list that no view has shown yet.
  bool CanClaimQuest(QuestType type, size_t place) const;
  bool CanClaimChest(QuestType type) const;

  // --- For the buttons of the views ---

  // Show() connects these functions. The view calls them when the player presses a button, or when the time for the
  // quests is over. The callback updates the view after the request. It may be empty.
  void OnEndTimer(const Done& completeAction, QuestType type);            // the list has ended
  Task<> OnClickAdsRefresh(Done completeAction, QuestType type);          // gets a new list for a watched video
  Task<> OnClickClaimAward(int id, Done completeAction, QuestType type);  // claims the reward of a quest
  Task<> OnClickClaimKey(Done completeAction, QuestType type);            // claims the chest, which needs keys
  void OnClickResetClan(const Done& complete);  // replaces the clan's current quest by another one, for rubies
  Task<> OnClickBuyQuest(Done complete);        // buys the clan's next quest, so that the clan needn't wait for it

 private:
  void ConnectButtons(QuestPopup& view, QuestType type);
  void CloseWhenListIsDone(const Ref<QuestPopup>& popup, QuestType type);
  void AddData(QuestType type, const Ptr<QuestPack>& data);
  Task<Ptr<QuestPack>> LoadShownQuests(QuestType type);
  void MarkShown(QuestType type, const Ptr<QuestPack>& data);
  Ptr<QuestPack> SeenList(QuestType type) const;
  Task<> ReplaceClanQuestAndClose(Ref<ConfirmPopup> question, Done complete);
  Task<> ReplaceClanQuest(Done complete);

  Map<QuestType, Ptr<QuestPack>> _data;  // the cache
  // The lists that the views show. When the player claims something, this class changes the list, and the view
  // reads the result from it. ClearData() keeps these lists, because their views may still be open.
  Map<QuestType, Ptr<QuestPack>> _shown;
  List<QuestType> _seen;  // the lists that a view has shown since the last answer of "/main"
};
