#include "game/hero/jewelry/jewelry_collections.h"

#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/camera_image.h"
#include "game/config/app_settings.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/hero/banners/battle_banner_controller.h"
#include "game/hero/banners/battle_banner_perk_block.h"
#include "game/hero/banners/battle_banner_slot.h"
#include "game/hero/gloves/gloves_info_popup.h"
#include "game/hero/gloves/gloves_perk_block.h"
#include "game/hero/jewelry/collection_piece.h"
#include "game/hero/trophies.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/slots/gloves_slot.h"
#include "game/ui/slots/skill_gradient_slot.h"

DESCRIBE_COMPONENT(JewelryCollectionsBlock);
DESCRIBE_COMPONENT(JewelryCollectionsPopup);

namespace {
// Calls `action` when the player presses the slot of the reward or the picture of the hero.
void SetRewardClick(Slot& slot, const Ref<Button>& heroButton, const std::function<void()>& action) {
  slot.SelectAction.set([action](const Ref<ISlot>&) { action(); });
  heroButton->onClick.set(action);
}
}  // namespace

JewelryCollectionsBlock::JewelryCollectionsBlock() = default;
JewelryCollectionsBlock::~JewelryCollectionsBlock() = default;

// Shows the pieces of the collection, and the hero with the gloves or the banner that he gets for it.
void JewelryCollectionsBlock::Init(const Ptr<MainPack>& main, const JewelryCollectionData& collection) {
  _cameraImage->Init();
  if (collection.IsGloves()) ShowGloves(main, collection.gloves_id);
  if (collection.IsBanner()) ShowBanner(main, collection.banner_id);

  // If the collection can't bring the player anything more, a text says so in place of the reward.
  bool isDone = main->IsCollectionDone(collection);
  _completeText->setActive(isDone);
  show(_infoText, !isDone);
  show(_awardText, !isDone);
  show(_glovesSlot, collection.IsGloves() && !isDone);
  show(_bannerSlot, collection.IsBanner() && !isDone);
  ShowPieces(*main, collection.keyword, isDone);
}

// Shows the pieces of the collection, and how many the player has. The pieces that he lacks are pale. But if `isDone`
// is true, the collection can't bring him anything more, and no piece is pale.
void JewelryCollectionsBlock::ShowPieces(const MainPack& main, const Text& collection, bool isDone) {
  auto pieces = CollectionPiece::AllOf(collection, _slots.size());
  size_t ownedCount = 0;
  for (size_t i = 0; i < pieces.size(); ++i) {
    bool isOwned = isDone || main.HasCollectionJewelry(collection, pieces[i].key);
    if (isOwned) ++ownedCount;
    run(ShowPiece(_slots[i], pieces[i], isOwned, untilDestroyed()));
  }
  _collectionName->setText(JsonLocalization::Localize("Popup.Reward.collection_label",
                                                      {LocalizeKey::GetCollectionName(collection), ownedCount}));
}

// Shows the gloves that are the reward for the collection, in their slot and on the hero.
void JewelryCollectionsBlock::ShowGloves(const Ptr<MainPack>& main, int id) {
  auto info = AppSettings::Gloves()->GetById(id);
  if (!info) return;

  auto gloves = main->GetGloves(id);  // has 0 stars if the player doesn't own these gloves
  int starsWithReward = gloves->NextLevel();      // the reward adds a star
  _glovesSlot->Init(info);
  _glovesSlot->SetNextLevel(starsWithReward);
  _awardText->setText(LocalizeKey::GetGlovesName(info->keyword));
  ShowPrizeKind(starsWithReward);

  Text perks = PerksOf(*info, starsWithReward);
  _infoText->setText(JsonLocalization::Localize("Popup.JewelryCollection.gloves_info", {perks}));

  SetRewardClick(*_glovesSlot, _heroButton, [main, starsWithReward, info] {
    auto popup = PopupManager::Open<GlovesInfoPopup>(/*isOnce=*/true);
    if (popup) popup->Init(main, starsWithReward, info);
  });
  ShowHeroWithGloves(*main, id);
}

// Says that the reward adds a star, unless the player doesn't own these gloves or this banner yet.
void JewelryCollectionsBlock::ShowPrizeKind(int starsWithReward) {
  const char* key = starsWithReward > 1 ? "Popup.JewelryCollection.star_label" : "Popup.JewelryCollection.prize_label";
  _prizeText->setText(JsonLocalization::Localize(key));
}

void JewelryCollectionsBlock::ShowBanner(const Ptr<MainPack>& main, int id) {
  auto banner = main->GetBannerById(id);  // has 0 stars if the player doesn't own this banner
  _bannerSlot->Init(banner, /*isNextLevel=*/true);
  _awardText->setText(LocalizeKey::GetBannerName(id));

  int starsWithReward = std::min(banner->lvl + 1, mostStars);
  ShowPrizeKind(starsWithReward);
  Text perk = PerkOfBanner(id, starsWithReward);
  _infoText->setText(JsonLocalization::Localize("Popup.JewelryCollection.banner_info", {perk}));

  SetRewardClick(*_bannerSlot, _heroButton, [main, id] { BattleBannerController::OnClickInfo(main, id); });
  ShowHeroWithBanner(*main, id);
}

void JewelryCollectionsBlock::ShowHeroWithGloves(const MainPack& main, int glovesId) {
  _cameraImage->object().setParent(*_glovesHeroBox, /*keepWorldPlace=*/false);
  ShowHero(main, glovesId, noBanner, /*showsGloves=*/true);
}

void JewelryCollectionsBlock::ShowHeroWithBanner(const MainPack& main, int bannerId) {
  _cameraImage->object().setParent(*_bannerHeroBox, /*keepWorldPlace=*/false);
  ShowHero(main, main.profile->GlovesId(), bannerId, /*showsGloves=*/false);
}

// Shows the hero with these gloves and this banner. If `showsGloves` is true, he holds up his gloves.
void JewelryCollectionsBlock::ShowHero(const MainPack& main, int glovesId, int bannerId, bool showsGloves) {
  if (!_character) _character = makeObject<Character>();

  // Runs when the hero's pictures have been loaded.
  auto placeHero = [block = Ref<JewelryCollectionsBlock>(this), showsGloves] {
    if (block) block->PlaceHero(showsGloves);
  };
  auto equipment = main.GetWearingEquipment(/*visibleOnly=*/true);
  _cameraImage->Spawner()->Init(_character, main.profile->Skin(), equipment, glovesId, bannerId, placeHero);
}

// Puts the hero into the picture, after his own pictures have been loaded.
void JewelryCollectionsBlock::PlaceHero(bool showsGloves) {
  _cameraImage->SetToContainer(_character->Body(), /*isChangePosition=*/true);
  _cameraImage->SetCameraLayer();      // makes the hero visible

  const auto& animator = _character->animator;
  if (animator) animator->setFlag("idle_glove", showsGloves);
}

void JewelryCollectionsBlock::destroyed() {
  if (_character) _character->Dispose();
}

void JewelryCollectionsPopup::Init(const Ptr<MainPack>& main) {
  _container->destroyChildren();
  for (const auto& collection : AppSettings::Global()->jewelry_collection_list) {
    auto block = _collectionBlockPrfeab.instantiate(_container);
    block->Init(main, *collection);
  }
  setClick(_shopButton, this, [this] { CallIfSet(_shopJewelryAction); });
}
