// Shows the player what he has just received, one screen after the other, and goes on when he has closed the last one.
#pragma once
#include <functional>

#include "engine/task/task.h"
#include "game/core/item_data.h"
#include "game/core/singleton.h"

class AwardControler : public Singleton<AwardControler> {
 public:
  using Done = std::function<void()>;
  using Awards = Ptr<List<Ptr<AwardItem>>>;

  static void Initialization();

  // Takes the awards out of the list one by one: it is empty in the end. `isSetData`: the player's state doesn't hold them
  // yet; each is added right before its screen opens. A list inside a record is passed as Awards(record, &record->awards).
  static void Show(Awards awards, CategoryType category, ReasonType reason, Done completeAction, bool isSetData);
  static void Show(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason, Done completeAction, bool isSetData);

  // One amount that the player's state holds already.
  static void ShowResource(AwardType type, uint64_t count, Done complete);
  static void ShowResource(ResourceType type, uint64_t count, Done complete);
  static void ShowBooster(BoosterType type, uint64_t count, Done complete);
  static void ShowBooster(const Text& keyword, uint64_t count, Done complete);

  // What a kind of chest may hold; nothing without an answer.
  static void ShowInfoChest(ChestType type);

 private:
  struct Sequence {
    Awards awards;
    CategoryType category;
    ReasonType reason;
    Done completeAction;
    bool isSetData;
  };

  static void ShowRest(Sequence sequence);
  static void ShowOne(Ptr<AwardItem> item, const Done& complete);
  // Opens the award's screen, which runs `nextAction` when it has been closed. False when there is nothing to wait for.
  static bool ShowAward(const Ptr<AwardItem>& item, CategoryType category, ReasonType reason, const Done& nextAction);
  static Task<> AskForPreview(ChestType type);
};

// The same for flows: each ends when the player has closed the last screen.
// Awards that the player's state holds already.
Task<> ShowAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason);
// Awards that enter the player's state as they are shown.
Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason);
Task<> ShowResource(AwardType type, uint64_t count);
Task<> ShowResource(ResourceType type, uint64_t count);
Task<> ShowBooster(BoosterType type, uint64_t count);
