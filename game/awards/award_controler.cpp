#include "game/awards/award_controler.h"

#include "game/awards/chest_preview.h"
#include "game/awards/screen_resource_popup.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/call.h"
#include "game/core/const.h"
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

// What MainPack::SetAwards leaves out: these pieces count once the player has seen them.
void AddSeen(const AwardItem& award, CategoryType category, ReasonType reason) {
  if (award.IsHowSubResource) return;
  auto& main = *MainServerData::Own();
  switch (award.AwardType) {
    case AwardType::tal_pcs: return main.AddResource(ResourceType::tal_pcs, award.Value(), category, reason);
    case AwardType::artifact_part:
      if (auto artifact = main.EventArtifact()) artifact->val += static_cast<int32_t>(award.Value());
      return;
    case AwardType::legendary_part: {
      main.AddResource(ResourceType::legendary_part, award.Value(), category, reason);
      auto whole = static_cast<uint64_t>(GlobalSettingData::Instance()->jewelry_collection_parts_cnt);
      if (main.GetResource(ResourceType::legendary_part) >= whole)
        main.SetResource(ResourceType::legendary_part, 0, CategoryType::none, ReasonType::none);
      return;
    }
    default: return;
  }
}

// A talent point among the prizes is what the shards before it have come to.
void Add(const AwardItem& award, CategoryType category, ReasonType reason) {
  auto& main = *MainServerData::Own();
  main.SetAwards(award, category, reason);
  if (award.AwardType != AwardType::talent_pts || award.IsHowSubResource) return;
  main.AddResource(ResourceType::talents, award.Value(), category, reason);
  main.profile->tal_pcs %= std::max(GlobalSettingData::Instance()->hunt_peaces_for_talent, 1);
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

void AwardControler::Show(Awards awards, CategoryType category, ReasonType reason, Done completeAction, bool isSetData) {
  ShowRest({std::move(awards), category, reason, std::move(completeAction), isSetData});
}

void AwardControler::Show(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason, Done completeAction, bool isSetData) {
  Show(make<List<Ptr<AwardItem>>>(std::move(awards)), category, reason, std::move(completeAction), isSetData);
}

void AwardControler::ShowRest(Sequence sequence) {
  auto& [awards, category, reason, completeAction, isSetData] = sequence;
  while (awards && !awards->empty()) {
    auto award = awards->front();
    awards->erase(awards->begin());
    if (!award) continue;
    if (isSetData) Try(*award, [&] { Add(*award, category, reason); });
    if (ShowAward(award, category, reason, [sequence] { ShowRest(sequence); })) return;
  }
  OfferController::ShowOnceOffers([completeAction] { CallIfSet(completeAction); });
}

bool AwardControler::ShowAward(const Ptr<AwardItem>& item, CategoryType category, ReasonType reason, const Done& nextAction) {
  if (!AwardScreen::HasScreen(item->AwardType)) {
    if (Const::is_dev) logInfo("not found award " + item->type_);
    return false;
  }
  auto addSeen = [item, category, reason] { Try(*item, [&] { AddSeen(*item, category, reason); }); };
  bool isShown = OpenScreen(item, [addSeen, nextAction] {
    addSeen();
    if (nextAction) nextAction();
  });
  if (!isShown) addSeen();
  return isShown;
}

void AwardControler::ShowOne(Ptr<AwardItem> item, const Done& complete) {
  if (!ShowAward(item, CategoryType::none, ReasonType::none, complete) && complete) complete();
}

void AwardControler::ShowResource(AwardType type, uint64_t count, Done complete) { ShowOne(make<AwardItem>(type, "", count), complete); }
void AwardControler::ShowResource(ResourceType type, uint64_t count, Done complete) { ShowOne(make<AwardItem>(type, "", count), complete); }
void AwardControler::ShowBooster(BoosterType type, uint64_t count, Done complete) { ShowBooster(nameOf(type), count, complete); }
void AwardControler::ShowBooster(const Text& keyword, uint64_t count, Done complete) {
  ShowOne(make<AwardItem>(AwardType::booster, keyword, count), complete);
}

void AwardControler::ShowInfoChest(ChestType type) { run(AskForPreview(type)); }

Task<> AwardControler::AskForPreview(ChestType type) {
  auto answer = co_await ChestPreviewSendServerdata::Request(make<ChestPreviewPost>(nameOf(type)));
  if (!answer) co_return;
  if (auto popup = PopupManager::Open<ChestInfoPopup>()) popup->Init(type, answer);
}

Task<> ShowAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason) {
  return untilCalled([&](auto done) { AwardControler::Show(std::move(awards), category, reason, done, false); });
}

Task<> TakeAwards(List<Ptr<AwardItem>> awards, CategoryType category, ReasonType reason) {
  return untilCalled([&](auto done) { AwardControler::Show(std::move(awards), category, reason, done, true); });
}

Task<> ShowResource(AwardType type, uint64_t count) {
  return untilCalled([&](auto done) { AwardControler::ShowResource(type, count, done); });
}

Task<> ShowResource(ResourceType type, uint64_t count) {
  return untilCalled([&](auto done) { AwardControler::ShowResource(type, count, done); });
}

Task<> ShowBooster(BoosterType type, uint64_t count) {
  return untilCalled([&](auto done) { AwardControler::ShowBooster(type, count, done); });
}
