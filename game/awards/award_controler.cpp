#include "game/awards/award_controler.h"

#include "game/awards/chest_preview.h"
#include "game/awards/screen_resource_popup.h"
#include "game/core/call.h"
#include "game/core/const.h"
#include "game/net/server_hooks.h"
#include "game/player/main_server_data.h"
#include "game/shop/chests/chest_popups.h"
#include "game/shop/offers/offer_controller.h"
#include "game/ui/resources/counter_offset.h"
#include "game/ui/slots/slot_hooks.h"

namespace {
// Calls `step`. Returns false if `step` has thrown an exception. The exception is only logged, so that the other
// awards are still shown.
bool TryOrLog(const AwardItem& award, const std::function<void()>& step) {
  try {
    step();
    return true;
  } catch (...) {
    logException(std::current_exception(), "award " + award.type_);
    return false;
  }
}

// Returns whether the player's state must be loaded again after this award, because the award changes values that
// only the server knows, such as the price of the next upgrade.
bool NeedsReload(AwardType type) {
  switch (type) {
    case AwardType::mainbase_mine_upg:
    case AwardType::mainbase_capacity_upg:
    case AwardType::premium:
    case AwardType::star:
    case AwardType::stars: return true;  // both names mean the same
    default: return false;
  }
}

// Opens the screen of the award, or a general one if the award's own screen has no template. Returns false if that
// fails. Then `nextAction` is never called.
bool OpenScreen(const Ptr<AwardItem>& item, const AwardControler::Done& nextAction) {
  auto screen = AwardScreen::Open(item->AwardType);
  if (!screen) screen = PopupManager::Open<ScreenResourcePopup>();
  if (!screen) return false;

  bool isFilled = TryOrLog(*item, [&] { screen->Init(item, nextAction); });
  if (!isFilled) screen->Close();
  return isFilled;
}

// Opens the screen of the award, and returns true. The screen calls `nextAction` when the player has closed it. If
// the award has no screen, returns false, and never calls `nextAction`.
bool ShowAward(const Ptr<AwardItem>& item, const AwardControler::Done& nextAction) {
  if (!AwardScreen::HasScreen(item->AwardType)) {
    if (Const::is_dev) logInfo("not found award " + item->type_);
    return false;
  }
  return OpenScreen(item, nextAction);
}

// Awards that the player has already got, but hasn't seen yet. Their screens open one after the other.
struct Queue {
  AwardControler::Awards awards;

  // The amounts that the counters on the screen leave out, because the player hasn't seen these awards yet.
  Map<Ptr<AwardItem>, Ptr<CounterOffset>> hiddenAmounts;

  // The destructor of `reload` requests the player's state again. It runs after the last award screen, or earlier if
  // the game closes the screens.
  std::optional<AtScopeExit> reload;

  // Makes the counter on the screen leave out this award until the player sees it. For an award of 50 coins, the
  // counter shows 50 coins less than the player has.
  void HideFromCounterUntilShown(const Ptr<AwardItem>& award) {
    auto amount = static_cast<int64_t>(award->Value());
    hiddenAmounts[award] = make<CounterOffset>(award->ResourceType, -amount);
  }

  bool IsEmpty() const { return !awards || awards->empty(); }

  // Removes the first award from the queue, and returns it. From now on, the counter on the screen includes this
  // award.
  Ptr<AwardItem> TakeFirst() {
    auto award = awards->front();
    awards->erase(awards->begin());
    hiddenAmounts.erase(award);
    return award;
  }

  void PlanReloadAfterLastScreen() {
    if (!reload) reload.emplace([] { ServerHooks::StateIsOld(); });
  }
  void ReloadIfPlanned() { reload.reset(); }
};

// Adds all awards to the player's state, and returns them as a queue. ShowRest() then opens a screen for each of
// them. So the player has all awards before the first screen opens, and none is lost if a screen fails.
Ptr<Queue> GiveAwards(AwardControler::Awards awards, CategoryType category, ReasonType reason) {
  auto queue = make<Queue>();
  queue->awards = std::move(awards);
  if (!queue->awards) return queue;

  for (const auto& award : *queue->awards) {
    if (!award) continue;
    queue->HideFromCounterUntilShown(award);
    if (NeedsReload(award->AwardType)) queue->PlanReloadAfterLastScreen();
    TryOrLog(*award, [&] { MainServerData::Own()->SetAwards(*award, category, reason); });
  }
  return queue;
}

// Opens the screen of the next award, and skips awards that have no screen. The screen calls `onClosed` when the
// player has closed it. Returns false if there is no award left to show.
bool OpenNextScreen(Queue& queue, const AwardControler::Done& onClosed) {
  while (!queue.IsEmpty()) {
    auto award = queue.TakeFirst();
    bool isShown = award && ShowAward(award, onClosed);
    if (isShown) return true;
  }
  return false;
}

// Shows the awards of the queue one after the other, and then calls `completeAction`.
void ShowRest(const Ptr<Queue>& queue, const AwardControler::Done& completeAction) {
  auto showRestAfterwards = [queue, completeAction] { ShowRest(queue, completeAction); };
  bool isScreenOpen = OpenNextScreen(*queue, /*onClosed=*/showRestAfterwards);
  if (isScreenOpen) return;

  queue->ReloadIfPlanned();

  // Only now may offers open by themselves. `completeAction` runs after the last one.
  OfferController::ShowOnceOffers(completeAction);
}

// Shows the screen of one award, and waits until the player has closed it. Doesn't add the award to the player's
// state.
Task<> ShowOne(Ptr<AwardItem> item) {
  return untilCalled([&](auto done) {
    bool isShown = ShowAward(item, done);
    if (!isShown) done();
  });
}
}  // namespace

void AwardControler::Initialization() { slotHooks.ShowInfoChest = ShowInfoChest; }

void AwardControler::Show(Awards awards, CategoryType category, ReasonType reason, Done completeAction) {
  auto queue = GiveAwards(std::move(awards), category, reason);
  ShowRest(queue, completeAction);
}

void AwardControler::ShowInfoChest(ChestType type) { run(AskForPreview(type)); }

Task<> AwardControler::AskForPreview(ChestType type) {
  auto answer = co_await ChestPreviewSendServerdata::Request(make<ChestPreviewPost>(nameOf(type)));
  if (!answer) co_return;

  auto popup = PopupManager::Open<ChestInfoPopup>();
  if (popup) popup->Init(type, answer);
}

Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason) {
  return untilCalled([&](auto done) {
    auto list = make<List<Ptr<AwardItem>>>(std::move(awards));
    AwardControler::Show(list, category, reason, done);
  });
}

Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason, Task<> first) {
  // The player gets the awards at once. Only their screens wait until the task `first` has ended.
  auto queue = GiveAwards(make<List<Ptr<AwardItem>>>(std::move(awards)), category, reason);

  co_await first;
  co_await untilCalled([&](auto done) { ShowRest(queue, done); });
}

Task<> ShowResource(AwardType type, uint64_t count) { return ShowOne(make<AwardItem>(type, /*keyword=*/"", count)); }
Task<> ShowResource(ResourceType type, uint64_t count) { return ShowOne(make<AwardItem>(type, /*keyword=*/"", count)); }
Task<> ShowBooster(BoosterType type, uint64_t count) {
  return ShowOne(make<AwardItem>(AwardType::booster, nameOf(type), count));
}
