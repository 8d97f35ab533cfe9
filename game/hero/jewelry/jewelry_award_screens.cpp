#include "game/hero/jewelry/jewelry_award_screens.h"

#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/app_sounds.h"
#include "game/core/sound_manager.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/hero/items/item_display.h"
#include "game/hero/jewelry/jewelry_collections.h"
#include "game/hero/jewelry/jewelry_info.h"
#include "game/player/main_server_data.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/slots/slot_skill_icon.h"

DESCRIBE_COMPONENT(ScreenJewelryItemPopup);
DESCRIBE_COMPONENT(ScreenJewelryCollectionPopup);
DESCRIBE_COMPONENT(ScreenJewelryPartsPopup);
DESCRIBE_COMPONENT(ScreenJewerlyTokenPopup);

namespace {
constexpr double flightSeconds = 0.7;
constexpr std::pair<std::string_view, const char*> flights[] = {{"ring1", "ItemFly1"},
                                                                {"necklace", "ItemFly2"},
                                                                {"ring2", "ItemFly3"},
                                                                {"bracelet1", "ItemFly4"},
                                                                {"bracelet2", "ItemFly5"}};
}  // namespace

void ScreenJewelryItemPopup::Fill(const Ptr<AwardItem>& award) {
  const auto& item = award->data;
  if (!item) return;
  auto& main = *MainServerData::Own();
  bool isLegendary = item->RarityType() == RarityType::legendary;
  _background->setColor(isLegendary ? _legendaryColor : _defaultColor);
  _figurePad->Set(item->JewelryType());
  auto worn = main.GetEquipJewelry(item->JewelryType());
  _comparePad->InitJewelry(
      item, worn, main.profile->GetLevelUpgradeJewelry(worn ? worn->JewelrySlotType() : JewelrySlotType::none));
  ShowValues(*item, JewelName(*item));
  run(ShowIcon(item));

  if (!award->PiecesBefore) return;
  _newPiece = CollectionPiece::OfJewel(item->keyword);
  _hadPieces = *award->PiecesBefore;
  _collectionName->setText(LocalizeKey::GetCollectionName(_newPiece->collection));
}

Task<> ScreenJewelryItemPopup::ShowIcon(Ptr<ItemData> item) {
  if (auto info = co_await JewelryInfo::GetTask(item, untilDestroyed())) showSprite(_iconImage, info->Icon());
}

void ScreenJewelryItemPopup::WaitForTap() { _newPiece ? SetNextAnim() : SetContinueButton(); }

void ScreenJewelryItemPopup::SetNextAnim() {
  run(AllowTap([this] { ShowCollection(); }));
}

void ScreenJewelryItemPopup::ShowCollection() {
  SetContinueButton();
  for (auto [key, trigger] : flights)
    if (key == _newPiece->key) _animator->setTrigger(trigger);

  auto slot = _slots.begin();
  for (const auto& piece : CollectionPiece::AllOf(_newPiece->collection, _slots.size()))
    run(ShowPiece(*slot++, piece, _hadPieces.has(piece.key)));
}

Task<> ScreenJewelryItemPopup::ShowPiece(Ref<SkillGradientSlot> slot, CollectionPiece piece, bool isOwned) {
  auto icon = co_await piece.LoadIcon(untilDestroyed());
  if (!icon || !slot) co_return;
  piece.ShowOn(*slot, icon, isOwned);
  if (piece.key == _newPiece->key) co_await SetJewelry(slot);
}

// Its place lights up as the jewel arrives.
Task<> ScreenJewelryItemPopup::SetJewelry(Ref<SkillGradientSlot> slot) {
  co_await seconds(flightSeconds);
  if (!slot) co_return;
  slot->SetLockDarkenSwitch(false);
  slot->SetCollectionSwitch(true);
  SoundManager::PlaySound(AppSounds::CreateBonus);
}

void ScreenJewelryCollectionPopup::Fill(const Ptr<AwardItem>& award) {
  _collectionName->setText(LocalizeKey::GetCollectionName(award->keyword));
  auto place = _collectionIcons.begin();
  for (const auto& piece : CollectionPiece::AllOf(award->keyword, _collectionIcons.size()))
    run(ShowPiece(*place++, piece));
  if (award->AwardType == AwardType::collection_gloves) ShowGloves(static_cast<int>(award->Value()), award->level);
  else BannerAwardScreen::Fill(award);
}

void ScreenJewelryCollectionPopup::ShowGloves(int id, int level) {
  auto info = AppSettings::Gloves()->GetById(id);
  if (!info) return;
  run(SetGloves(info->keyword));
  ShowReward(LocalizeKey::GetGlovesName(info->keyword), level);
  info->ForEachBonuses(level, [this](BonusesType bonus, int value) { ShowBonus(bonus, value); });
}

Task<> ScreenJewelryCollectionPopup::SetGloves(Text keyword) {
  if (auto info = co_await GloveInfo::GetGlovesTask(keyword, untilDestroyed(), nullptr))
    showSprite(_iconImage, info->icon);
}

Task<> ScreenJewelryCollectionPopup::ShowPiece(Ref<Image> place, CollectionPiece piece) {
  if (auto icon = co_await piece.LoadIcon(untilDestroyed())) showSprite(place, icon);
}

void ScreenJewelryPartsPopup::Fill(const Ptr<AwardItem>& award) {
  AmountAwardScreen::Fill(award);
  _progressBlock->ShowGain(*award);
}
