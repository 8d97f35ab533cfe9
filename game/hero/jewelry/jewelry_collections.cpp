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
#include "game/hero/banners/battle_banner_slot.h"
#include "game/hero/gloves/gloves_info_popup.h"
#include "game/hero/trophies.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/slots/gloves_slot.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(JewelryCollectionsBlock);
DESCRIBE_COMPONENT(JewelryCollectionsPopup);
DESCRIBE_COMPONENT(JewelryProgressBlock);

namespace {
void OnTap(Slot& slot, const Ref<Button>& picture, const std::function<void()>& action) {
  slot.SelectAction.set([action](const Ref<ISlot>&) { action(); });
  picture->onClick.set(action);
}
}  // namespace

JewelryCollectionsBlock::JewelryCollectionsBlock() = default;
JewelryCollectionsBlock::~JewelryCollectionsBlock() = default;

void JewelryCollectionsBlock::Init(const Ptr<MainPack>& main, const JewelryCollectionData& collection) {
  _collectionName->setText(LocalizeKey::GetCollectionName(collection.keyword));
  _cameraImage->Init();
  if (collection.IsGloves()) ShowGloves(main, collection.gloves_id);
  if (collection.IsBanner()) ShowBanner(main, collection.banner_id);

  bool isComplete = main->IsCollectionDone(collection);
  _completeText->setActive(isComplete);
  show(_infoText, !isComplete);
  show(_awardText, !isComplete);
  show(_glovesSlot, collection.IsGloves() && !isComplete);
  show(_bannerSlot, collection.IsBanner() && !isComplete);

  auto slot = _slots.begin();
  for (const auto& piece : CollectionPiece::AllOf(collection.keyword, _slots.size()))
    run(ShowPiece(*slot++, piece, isComplete || main->HasCollectionJewelry(piece.collection, piece.key)));
}

void JewelryCollectionsBlock::ShowGloves(const Ptr<MainPack>& main, int id) {
  auto info = AppSettings::Gloves()->GetById(id);
  if (!info) return;
  int level = main->GetGloves(id)->NextLevel();
  _glovesSlot->Init(info);
  _glovesSlot->SetLevel(level);
  _awardText->setText(LocalizeKey::GetGlovesName(info->keyword));
  _infoText->setText(JsonLocalization::Localize("Popup.JewelryCollection.gloves_info"));
  OnTap(*_glovesSlot, _heroButton, [main, level, info] {
    if (auto popup = PopupManager::Open<GlovesInfoPopup>(true)) popup->Init(main, level, info);
  });
  ShowHero(*main, _glovesHeroBox, id, noBanner, true);
}

void JewelryCollectionsBlock::ShowBanner(const Ptr<MainPack>& main, int id) {
  _bannerSlot->Init(main->GetBannerById(id), true);
  _awardText->setText(LocalizeKey::GetBannerName(id));
  _infoText->setText(JsonLocalization::Localize("Popup.JewelryCollection.banner_info"));
  OnTap(*_bannerSlot, _heroButton, [main, id] { BattleBannerController::OnClickInfo(main, id); });
  ShowHero(*main, _bannerHeroBox, main->profile->GlovesId(), id, false);
}

void JewelryCollectionsBlock::ShowHero(const MainPack& main, const Ref<SceneObject>& box, int glovesId, int bannerId,
                                       bool showsGloves) {
  if (!_character) _character = makeObject<Character>();
  _cameraImage->object().setParent(*box, false);
  auto pose = [block = Ref<JewelryCollectionsBlock>(this), showsGloves] {
    if (!block) return;
    block->_cameraImage->SetToContainer(block->_character->Body(), true);
    block->_cameraImage->SetCameraLayer();
    if (const auto& animator = block->_character->animator) animator->setFlag("idle_glove", showsGloves);
  };
  _cameraImage->Spawner()->Init(_character, main.profile->Skin(), main.GetWearingEquipment(true), glovesId, bannerId,
                                pose);
}

Task<> JewelryCollectionsBlock::ShowPiece(Ref<SkillGradientSlot> slot, CollectionPiece piece, bool isOwned) {
  auto icon = co_await piece.LoadIcon(untilDestroyed());
  if (!icon || !slot) co_return;
  piece.ShowOn(*slot, icon, isOwned);
  slot->SelectAction.set([piece](const Ref<ISlot>& tapped) { Tooltip::Show(tapped, piece.Name()); });
}

void JewelryCollectionsBlock::destroyed() {
  if (_character) _character->Dispose();
}

void JewelryCollectionsPopup::Init(const Ptr<MainPack>& main) {
  _container->destroyChildren();
  for (const auto& collection : AppSettings::Global()->jewelry_collection_list)
    _collectionBlockPrfeab.instantiate(_container)->Init(main, *collection);
  setClick(_shopButton, this, [this] { CallIfSet(_shopJewelryAction); });
}

void JewelryProgressBlock::Init(const MainPack& main) {
  _partProgressBar->Init(static_cast<uint64_t>(std::max(AppSettings::Global()->jewelry_collection_parts_cnt, 0)), true);
  _partProgressBar->SetValue(main.GetResource(ResourceType::legendary_part));
  setClick(_partButton, this,
           [this] { Tooltip::Show(_partButton, LocalizeKey::GetResourceName(AwardType::legendary_jewelry)); });
}

void JewelryProgressBlock::ShowGain(const AwardItem& splinters) {
  const auto& main = *MainServerData::Own();
  Init(main);
  auto had = splinters.AmountBefore.value_or(main.GetResource(ResourceType::legendary_part));
  _partProgressBar->SetValue(had);
  _partProgressBar->ChangeValue(had + splinters.Value());
  _partProgressBar->OverallSlider();
}
