#include "game/awards/award_controler.h"

#include "game/awards/chest_preview.h"
#include "game/awards/screen_resource_popup.h"
#include "game/core/call.h"
#include "game/core/const.h"
#include "game/net/server_hooks.h"
#include "game/player/main_server_data.h"
#include "game/shop/chests/chest_popups.h"
#include "game/shop/offers/offer_controller.h"
#include "game/ui/slots/slot_hooks.h"

namespace {
// What goes wrong with one award doesn't keep the player from the others.
bool Try(const AwardItem& award, const std::function<void()>& step) {
  try {
    step();
    return true;
  } catch (...) {
    logException(std::current_exception(), "award " + award.type_);
    return false;
  }
}

// The next prices, a new rank, what comes with premium: only the server knows, also when the merge of an answer has
// added the award.
bool ChangesMore(AwardType type) {
  using enum AwardType;
  return List<::AwardType>{mainbase_mine_upg, mainbase_capacity_upg, premium, star, stars}.has(type);
}

// The plain screen stands in for one without a template. A screen that can't be filled is closed again.
bool OpenScreen(const Ptr<AwardItem>& item, const AwardControler::Done& action) {
  auto screen = AwardScreen::Open(item->AwardType);
  if (!screen) screen = PopupManager::Open<ScreenResourcePopup>();
  if (!screen) return false;
  if (Try(*item, [&] { screen->Init(item, action); })) return true;
  screen->Close();
  return false;
}
}  // namespace

void AwardControler::Initialization() { slotHooks.ShowInfoChest = ShowInfoChest; }

// All of them enter at once, so the state is true whatever happens to the screens; the counters wait for the screens.
AwardControler::Sequence::Sequence(Awards list, CategoryType category, ReasonType reason) : awards(std::move(list)) {
  if (!awards) return;
  for (const auto& award : *awards) {
    if (!award) continue;
    unseen[award] = make<CounterOffset>(award->ResourceType, -static_cast<int64_t>(award->Value()));
    if (ChangesMore(award->AwardType) && !refresh) refresh.emplace([] { ServerHooks::StateIsOld(); });
    Try(*award, [&] { MainServerData::Own()->SetAwards(*award, category, reason); });
  }
}

void AwardControler::Show(Awards awards, CategoryType category, ReasonType reason, Done completeAction) {
  ShowRest(make<Sequence>(std::move(awards), category, reason), std::move(completeAction));
}

void AwardControler::ShowRest(const Ptr<Sequence>& sequence, const Done& completeAction) {
  while (sequence->awards && !sequence->awards->empty()) {
    auto award = sequence->awards->front();
    sequence->awards->erase(sequence->awards->begin());
    sequence->unseen.erase(award);
    if (award && ShowAward(award, [sequence, completeAction] { ShowRest(sequence, completeAction); })) return;
  }
  sequence->refresh.reset();
  OfferController::ShowOnceOffers([completeAction] { CallIfSet(completeAction); });
}

bool AwardControler::ShowAward(const Ptr<AwardItem>& item, const Done& nextAction) {
  if (!AwardScreen::HasScreen(item->AwardType)) {
    if (Const::is_dev) logInfo("not found award " + item->type_);
    return false;
  }
  return OpenScreen(item, nextAction);
}

Task<> AwardControler::ShowOne(Ptr<AwardItem> item) {
  return untilCalled([&](auto done) {
    if (!ShowAward(item, done)) done();
  });
}

void AwardControler::ShowInfoChest(ChestType type) { run(AskForPreview(type)); }

Task<> AwardControler::AskForPreview(ChestType type) {
  auto answer = co_await ChestPreviewSendServerdata::Request(make<ChestPreviewPost>(nameOf(type)));
  if (!answer) co_return;
  if (auto popup = PopupManager::Open<ChestInfoPopup>()) popup->Init(type, answer);
}

Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason) {
  return untilCalled(
      [&](auto done) { AwardControler::Show(make<List<Ptr<AwardItem>>>(std::move(awards)), category, reason, done); });
}

Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason, Task<> first) {
  auto sequence = make<AwardControler::Sequence>(make<List<Ptr<AwardItem>>>(std::move(awards)), category, reason);
  co_await first;
  co_await untilCalled([&](auto done) { AwardControler::ShowRest(sequence, done); });
}

Task<> ShowResource(AwardType type, uint64_t count) {
  return AwardControler::ShowOne(make<AwardItem>(type, "", count));
}
Task<> ShowResource(ResourceType type, uint64_t count) {
  return AwardControler::ShowOne(make<AwardItem>(type, "", count));
}
Task<> ShowBooster(BoosterType type, uint64_t count) {
  return AwardControler::ShowOne(make<AwardItem>(AwardType::booster, nameOf(type), count));
}
