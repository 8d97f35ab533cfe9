// AwardControler gives awards to the player, and shows them on one screen after the other.
// Most flows only need TakeAwards():
//
//   auto answer = co_await BuyChest(key);
//   co_await TakeAwards(answer->items, CategoryType::buy, ReasonType::shop_chest);
//
// The call itself adds the awards to the player's state, so they aren't lost if a screen can't be opened. The
// category and the reason are for analytics.
#pragma once
#include <functional>

#include "engine/task/waits.h"
#include "game/core/item_data.h"
#include "game/core/singleton.h"
#include "game/ui/resources/counter_offset.h"

// Adds the awards to the player's state, and shows them. Ends when the player has closed the last screen. Awards that
// are in the state already (AwardItem::IsHowSubResource) are only shown.
Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason);

// Adds the awards to the player's state, waits until `first` has ended, and then shows them. `first` can be an
// animation, or the download of the pictures.
Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason, Task<> first);

// Show a single award that the player's state contains already.
Task<> ShowResource(AwardType type, uint64_t count);
Task<> ShowResource(ResourceType type, uint64_t count);
Task<> ShowBooster(BoosterType type, uint64_t count);

class AwardControler : public Singleton<AwardControler> {
 public:
  using Done = std::function<void()>;
  using Awards = Ptr<List<Ptr<AwardItem>>>;

  // Call this once at the start of the game.
  static void Initialization();

  // Like TakeAwards(), but calls `completeAction` at the end. Removes each award from `awards` when it is shown.
  // The list can be a field of a record: Awards(record, &record->awards).
  static void Show(Awards awards, CategoryType category, ReasonType reason, Done completeAction);

  // Shows a single award that the player's state contains already.
  static Task<> ShowOne(Ptr<AwardItem> item);

  // Asks the server what a chest of this type can contain, and shows that in a popup.
  static void ShowInfoChest(ChestType type);

  // The awards that haven't been shown yet. Creating a queue adds all of them to the player's state.
  struct Queue {
    Queue(Awards awards, CategoryType category, ReasonType reason);

    Awards awards;

    // The counters of resources don't show an award until its screen opens. Each CounterOffset hides one award.
    Map<Ptr<AwardItem>, Ptr<CounterOffset>> hiddenAmounts;

    // Reloads the player's state from the server when it is destroyed, after the last
    // screen. Empty if no award needs that.
    std::optional<AtScopeExit> reloadAtEnd;
  };
  // Shows the awards of the queue, and calls `completeAction` at the end.
  static void ShowRest(const Ptr<Queue>& queue, const Done& completeAction);

 private:
  // Opens the screen of the award, and returns true. The screen calls `nextAction` when the player has closed it.
  // Returns false if the award has no screen; `nextAction` is then not called.
  static bool ShowAward(const Ptr<AwardItem>& item, const Done& nextAction);
  static Task<> AskForPreview(ChestType type);
};
