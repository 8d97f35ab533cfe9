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

// Adds the awards to the player's state, and shows them. Ends when the player has closed the last screen. If an
// award's IsHowSubResource is true, the player's state already contains the award, so it is only shown.
Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason);

// Adds the awards to the player's state, waits until `first` has ended, and then shows them. `first` can be an
// animation, or the download of the pictures.
Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason, Task<> first);

// These functions show the screen of one award. They don't add the award to the player's state, so do that before.
Task<> ShowResource(AwardType type, uint64_t count);
Task<> ShowResource(ResourceType type, uint64_t count);
Task<> ShowBooster(BoosterType type, uint64_t count);

class AwardControler : public Singleton<AwardControler> {
 public:
  using Done = std::function<void()>;
  using Awards = Ptr<List<Ptr<AwardItem>>>;

  // Makes a tap on the icon of a chest show what the chest can contain. Call this once at the start of the game.
  static void Initialization();

  // Does the same as TakeAwards() for a list that is a field of the player's state, such as `main->TopAwards`. Each
  // award is removed from this list when it is shown, so that the player sees it only once. `completeAction` runs
  // at the end.
  //
  //   AwardControler::Awards awards(main, &main->TopAwards);   // points to the field, and keeps `main` in memory
  //   AwardControler::Show(awards, category, reason, done);
  static void Show(Awards awards, CategoryType category, ReasonType reason, Done completeAction);

  // Asks the server what a chest of this type can contain, and shows the answer in a popup.
  static void ShowInfoChest(ChestType type);

 private:
  static Task<> AskForPreview(ChestType type);
};
