#include "game/hero/jewelry/jewelry_award_screens.h"

#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/app_sounds.h"
#include "game/core/find.h"
#include "game/core/sound_manager.h"
#include "game/hero/banners/banner_info.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/hero/items/item_display.h"
#include "game/hero/jewelry/jewelry_info.h"
#include "game/hero/jewelry/jewelry_progress_block.h"
#include "game/player/main_server_data.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/slots/slot_skill_icon.h"

DESCRIBE_COMPONENT(ScreenJewelryItemPopup);
DESCRIBE_COMPONENT(ScreenJewelryCollectionPopup);
DESCRIBE_COMPONENT(ScreenJewelryPartsPopup);
DESCRIBE_COMPONENT(ScreenJewerlyTokenPopup);

namespace {
constexpr double flightSeconds = 0.7;

// Returns the trigger of the animation that moves the new jewel to the slot of this piece of the collection.
const char* FlightTrigger(std::string_view pieceKey) {
  if (pieceKey == "ring1") return "ItemFly1";
  if (pieceKey == "necklace") return "ItemFly2";
  if (pieceKey == "ring2") return "ItemFly3";
  if (pieceKey == "bracelet1") return "ItemFly4";
  if (pieceKey == "bracelet2") return "ItemFly5";
  return nullptr;
}

// Returns the name of the gloves or the banner that a complete collection brings.
Text PrizeName(const JewelryCollectionData& collection) {
  if (collection.IsBanner()) return LocalizeKey::GetBannerName(collection.banner_id);

  auto gloves = AppSettings::Gloves()->GetById(collection.gloves_id);
  return gloves ? LocalizeKey::GetGlovesName(gloves->keyword) : "";
}

// Returns how many stars the prize for this collection has now. If it has one, the player has just won it. If it
// has more, he owned it before.
int PrizeStars(const JewelryCollectionData& collection) {
  auto& main = *MainServerData::Own();
  return collection.IsBanner() ? main.GetBannerById(collection.banner_id)->lvl
                               : main.GetGloves(collection.gloves_id)->lvl;
}

// Returns the bonus of the banner that a complete collection brings, for example "+3% damage". Returns "" if the
// collection brings gloves, because these have several bonuses, and a screen of their own shows them.
Text PrizeBonus(const JewelryCollectionData& collection) {
  auto banner = collection.IsBanner() ? AppSettings::Banners()->GetById(collection.banner_id) : nullptr;
  if (!banner) return "";

  // The player's state already contains the new star, because all awards are added before the first one is shown.
  int stars = MainServerData::Own()->GetBannerById(collection.banner_id)->lvl;
  int valueBefore = stars > 1 ? banner->GetBonusValue(stars - 1) : 0;
  return LocalizeKey::GetBonusGain(nameOf(banner->Bonus()), valueBefore, banner->GetBonusValue(stars));
}
}  // namespace

// Shows the new jewel. If it is a new piece of a collection, ShowCollection() shows this collection after a tap.
void ScreenJewelryItemPopup::Fill(const Ptr<AwardItem>& award) {
  const auto& item = award->data;
  if (!item) return;

  bool isLegendary = item->RarityType() == RarityType::legendary;
  _background->setColor(isLegendary ? _legendaryColor : _defaultColor);
  _figurePad->Set(item->JewelryType());      // shows what kind of jewel it is
  CompareWithWornJewel(item);
  ShowValues(*item, JewelName(*item));
  run(ShowIcon(item));

  bool isNewPiece = award->PiecesBefore.has_value();
  if (!isNewPiece) return;

  SetNewPiece(item->keyword, *award->PiecesBefore);
  ShowTriumph(true);  // even if the worn jewel is better
}

// Shows the damage of the new jewel, and the difference to the jewel of the same kind that the hero wears.
void ScreenJewelryItemPopup::CompareWithWornJewel(const Ptr<ItemData>& jewel) {
  auto& main = *MainServerData::Own();
  auto wornJewel = main.GetEquipJewelry(jewel->JewelryType());
  auto slot = wornJewel ? wornJewel->JewelrySlotType() : JewelrySlotType::none;      // `none` has level 0
  _comparePad->InitJewelry(jewel, wornJewel, main.profile->GetLevelUpgradeJewelry(slot));
}

// Stores the new piece of a collection, and the keys of the pieces that the player had before. ShowCollection()
// shows them after the next tap.
void ScreenJewelryItemPopup::SetNewPiece(const Text& jewelKeyword, const List<Text>& piecesBefore) {
  _newPiece = CollectionPiece::OfJewel(jewelKeyword);
  _piecesBefore = piecesBefore;
  _collectionName->setText(LocalizeKey::GetCollectionName(_newPiece->collection));
}

Task<> ScreenJewelryItemPopup::ShowIcon(Ptr<ItemData> item) {
  auto info = co_await JewelryInfo::GetTask(item, untilDestroyed());
  if (info) showSprite(_iconImage, info->Icon());
}

// Decides what the first tap does. If the jewel is a new piece of a collection, the tap shows this collection.
// Otherwise it closes the screen.
void ScreenJewelryItemPopup::WaitForTap() {
  if (_newPiece) SetNextAnim();
  else SetContinueButton();
}

void ScreenJewelryItemPopup::SetNextAnim() {
  run(AllowTap([this] { ShowCollection(); }));
}

// Shows the collection to which the jewel belongs, and the animation that moves the jewel to its slot there.
void ScreenJewelryItemPopup::ShowCollection() {
  SetContinueButton();
  const char* flight = FlightTrigger(_newPiece->key);
  if (flight) _animator->setTrigger(flight);

  const auto& collections = AppSettings::Global()->jewelry_collection_list;
  auto collection = FindFirst(collections, &JewelryCollectionData::keyword, _newPiece->collection);
  if (collection) {
    ShowCollectionText(*collection);
    run(ShowPrize(collection));
  }

  auto pieces = CollectionPiece::AllOf(_newPiece->collection, _slots.size());
  for (size_t i = 0; i < pieces.size(); ++i) {
    bool wasOwned = _piecesBefore.has(pieces[i].key);
    run(ShowPiece(_slots[i], pieces[i], wasOwned));
  }
}

// Shows how many pieces of the collection the player has, and which prize he gets for all of them.
void ScreenJewelryItemPopup::ShowCollectionText(const JewelryCollectionData& collection) {
  size_t found = _piecesBefore.size() + 1;
  bool isComplete = found >= _slots.size();
  _collectionName->setText(JsonLocalization::Localize("Popup.Reward.collection_label",
                                                      {LocalizeKey::GetCollectionName(_newPiece->collection), found}));
  SetHeader(isComplete ? "Popup.Reward.collection_full_header" : "Popup.Reward.piece_header");
  HideUse();  // the text that says what the jewel is good for; the screen is about the collection now

  Text prize = PrizeName(collection);
  if (!isComplete) {
    _collectionText->setText(JsonLocalization::Localize("Popup.Reward.collection_review", {found, prize}));
    return;
  }

  // If the player owned the prize before, it has gained a star, and has at least two now.
  bool isNewPrize = PrizeStars(collection) <= 1;
  Text words = JsonLocalization::Localize(
      isNewPrize ? "Popup.Reward.collection_full_review" : "Popup.Reward.collection_star_review", {prize});
  Text bonus = PrizeBonus(collection);
  if (!bonus.empty()) words += "\n" + JsonLocalization::Localize("Popup.Reward.collection_bonus_review", {bonus});
  _collectionText->setText(words);
}

Task<> ScreenJewelryItemPopup::ShowPrize(Ptr<JewelryCollectionData> collection) {
  if (collection->IsBanner()) {
    auto banner = co_await BannerInfo::GetInfoTask(collection->banner_id, untilDestroyed(), /*handler=*/nullptr);
    if (banner) showSprite(_prizeImage, banner->Icon());
    co_return;
  }

  auto gloves = AppSettings::Gloves()->GetById(collection->gloves_id);
  if (!gloves) co_return;
  auto pictures = co_await GloveInfo::GetGlovesTask(gloves->keyword, untilDestroyed(), /*handler=*/nullptr);
  if (pictures) showSprite(_prizeImage, pictures->icon);
}

Task<> ScreenJewelryItemPopup::ShowPiece(Ref<SkillGradientSlot> slot, CollectionPiece piece, bool isOwned) {
  auto icon = co_await piece.LoadIcon(untilDestroyed());
  if (!icon || !slot) co_return;

  piece.ShowOn(*slot, icon, isOwned);
  bool isNewPiece = piece.key == _newPiece->key;
  if (isNewPiece) co_await SetJewelry(slot);
}

// Waits until the jewel has arrived at its slot, and then lights up and marks the slot.
Task<> ScreenJewelryItemPopup::SetJewelry(Ref<SkillGradientSlot> slot) {
  co_await seconds(flightSeconds);
  if (!slot) co_return;

  slot->SetLockDarkenSwitch(false);
  setColor(slot->Icon(), {});  // it was pale, like all missing jewels
  slot->SetCollectionSwitch(true);
  slot->SetSelect(true);
  SoundManager::PlaySound(AppSounds::CreateBonus);
}

// Shows all pieces of the collection, and the gloves or the banner that the player receives for it.
void ScreenJewelryCollectionPopup::Fill(const Ptr<AwardItem>& award) {
  const Text& collection = award->keyword;
  _collectionName->setText(
      JsonLocalization::Localize("Popup.Reward.collection_name_label", {LocalizeKey::GetCollectionName(collection)}));

  auto pieces = CollectionPiece::AllOf(collection, _collectionIcons.size());
  for (size_t i = 0; i < pieces.size(); ++i) run(ShowPiece(_collectionIcons[i], pieces[i]));

  bool hasGloves = award->AwardType == AwardType::collection_gloves;
  show(_bannerSocket, !hasGloves);
  if (hasGloves) {
    int glovesId = static_cast<int>(award->Value());      // for gloves, the value of the award is their id
    ShowGloves(glovesId, award->level);
  } else {
    BannerAwardScreen::Fill(award);
  }
}

void ScreenJewelryCollectionPopup::ShowGloves(int id, int level) {
  auto info = AppSettings::Gloves()->GetById(id);
  if (!info) return;

  run(SetGloves(info->keyword));
  ShowReward(LocalizeKey::GetGlovesName(info->keyword), level);

  // With `before` 0, ShowBonus() shows the whole bonus, and not only what the new star adds.
  info->ForEachBonuses(level, [this](BonusesType bonus, int value) { ShowBonus(bonus, /*before=*/0, value); });
}

Task<> ScreenJewelryCollectionPopup::SetGloves(Text keyword) {
  auto info = co_await GloveInfo::GetGlovesTask(keyword, untilDestroyed(), /*handler=*/nullptr);
  if (info) showSprite(_iconImage, info->icon);
}

Task<> ScreenJewelryCollectionPopup::ShowPiece(Ref<Image> image, CollectionPiece piece) {
  auto icon = co_await piece.LoadIcon(untilDestroyed());
  if (icon) showSprite(image, icon);
}

void ScreenJewelryPartsPopup::Fill(const Ptr<AwardItem>& award) {
  AmountAwardScreen::Fill(award);
  _progressBlock->ShowGain(*award);
}
