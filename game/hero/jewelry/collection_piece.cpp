/*
 * Turns a jewel's keyword, or a collection and the keys from the settings, into pieces, and shows
 * them in slots. A piece holds only two texts; its type, name and picture are derived from them on
 * demand, always with legendary rarity. ShowPiece() loads the picture first and fills the slot
 * afterwards.
 */
#include "game/hero/jewelry/collection_piece.h"

#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/hero/jewelry/jewelry_info.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/widgets/tooltip.h"

namespace {
constexpr JewelryType jewelryTypes[] = {JewelryType::ring, JewelryType::bracelet, JewelryType::necklace};

// `key` is taken by value because LoadIcon() returns before this coroutine ends, and its local
// text is gone by then.
Task<Sprite> LoadIconOf(Text key, Cancellation cancellation) {
  auto info = co_await JewelryInfo::GetTask(key, cancellation);
  co_return info ? info->Icon() : Sprite();
}
}  // namespace

CollectionPiece CollectionPiece::OfJewel(const Text& keyword) {
  auto parts = StringExtensions::ToStrings(keyword, '_');
  return {ListExtensions::GetByIndex(parts, 0), ListExtensions::GetByIndex(parts, 1)};
}

// With 3 places and five keys in the settings, the first three keys are used.
List<CollectionPiece> CollectionPiece::AllOf(const Text& collection, size_t places) {
  List<CollectionPiece> pieces;
  for (const auto& key : AppSettings::Global()->jewelry_collection_keys) {
    if (pieces.size() < places) pieces.push_back({collection, key});
  }
  return pieces;
}

// The first match wins, so "bracelet2" fails for ring and then matches bracelet. A key without a
// match gives `none`.
JewelryType CollectionPiece::Type() const {
  for (auto type : jewelryTypes) {
    if (key.contains(nameOf(type))) return type;      // "ring1" contains "ring"
  }
  return JewelryType::none;
}

Text CollectionPiece::Name() const {
  return LocalizeKey::GetJewelryName(Type(), collection + "_" + key, RarityType::legendary);
}

Task<Sprite> CollectionPiece::LoadIcon(Cancellation cancellation) const {
  Text infoKey = JewelryInfo::GetKey(Type(), collection + "_" + key, RarityType::legendary);
  return LoadIconOf(infoKey, cancellation);
}

void CollectionPiece::ShowOn(SkillGradientSlot& slot, const Sprite& icon, bool isOwned) const {
  slot.SetIcon(icon);
  setColor(slot.Icon(), isOwned ? Color{} : styleColor("not_owned"));
  slot.SetRarity(RarityType::legendary);
  slot.SetSkill(Type());
  slot.SetLockDarkenSwitch(!isOwned);
  slot.SetCollectionSwitch(isOwned);
}

Task<> ShowPiece(Ref<SkillGradientSlot> slot, CollectionPiece piece, bool isOwned, Cancellation cancellation) {
  auto icon = co_await piece.LoadIcon(cancellation);
  // The slot may have disappeared during loading. Without a picture, the slot keeps its old look
  // and tap action.
  if (!icon || !slot) co_return;

  piece.ShowOn(*slot, icon, isOwned);
  // The lambda keeps its own copy of the piece, since a tap comes after this coroutine has ended.
  slot->SelectAction.set([piece](const Ref<ISlot>& tapped) { Tooltip::Show(tapped, piece.Name()); });
}
