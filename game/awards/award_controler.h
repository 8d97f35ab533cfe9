// Shows the player what he has just received, one screen after the other, and goes on when he has closed the last one.
#pragma once
#include <functional>

#include "engine/task/waits.h"
#include "game/core/item_data.h"
#include "game/core/singleton.h"
#include "game/ui/resources/counter_offset.h"

class AwardControler : public Singleton<AwardControler> {
 public:
  using Done = std::function<void()>;
  using Awards = Ptr<List<Ptr<AwardItem>>>;

  static void Initialization();

  // What is shown one after the other. The awards are in the player's state from its first moment.
  struct Sequence {
    Sequence(Awards awards, CategoryType category, ReasonType reason);

    Awards awards;
    Map<Ptr<AwardItem>, Ptr<CounterOffset>> unseen;        // counters leave each out until its screen opens
    std::optional<AtExit>
        refresh;         // when he has seen them, or they were cut short: one of them changes more than it tells
  };

  // Takes the awards out of the list one by one: it is empty in the end. A list inside a record is passed as
  // Awards(record, &record->awards).
  static void Show(Awards awards, CategoryType category, ReasonType reason, Done completeAction);
  static void ShowRest(const Ptr<Sequence>& sequence, const Done& completeAction);

  // One that the player's state holds already.
  static Task<> ShowOne(Ptr<AwardItem> item);

  // What a kind of chest may hold; nothing without an answer.
  static void ShowInfoChest(ChestType type);

 private:
  // Opens the award's screen, which runs `nextAction` when it has been closed. False when there is nothing to wait for.
  static bool ShowAward(const Ptr<AwardItem>& item, const Done& nextAction);
  static Task<> AskForPreview(ChestType type);
};

// For flows: what an answer brings is the player's from this moment, unless it is already (MainPack::SetAwards). The
// task ends when he has closed the last screen.
Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason);
// The screens follow what comes first: the looks are loaded, a wheel turns.
Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason, Task<> first);
// One amount that the player's state holds already.
Task<> ShowResource(AwardType type, uint64_t count);
Task<> ShowResource(ResourceType type, uint64_t count);
Task<> ShowBooster(BoosterType type, uint64_t count);
