#include "game/shop/offers/offer_set.h"

#include "engine/ui/ref_helpers.h"
#include "game/awards/award_controler.h"
#include "game/config/app_settings.h"
#include "game/config/files/artifacts_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/localized_text.h"
#include "game/hero/artifacts/artifact_items.h"
#include "game/hero/artifacts/artifact_popups.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/player/main_server_data.h"
#include "game/shop/offers/offer_character.h"
#include "game/shop/offers/offer_data.h"
#include "game/shop/offers/offer_pads.h"
#include "game/shop/offers/offer_template.h"
#include "game/shop/shelves/shop_slot.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/slots/gloves_slot.h"

DESCRIBE_COMPONENT(OfferSet);

namespace {
using std::dynamic_pointer_cast;

Ref<OfferTemplate> Take(List<Ref<OfferTemplate>>& free, OfferTemplateType kind) {
  auto found = std::ranges::find_if(free, [kind](const auto& cell) {
    return cell && (cell->TemplateType() == kind || cell->TemplateType() == OfferTemplateType::any);
  });
  if (found == free.end()) return {};
  auto cell = *found;
  free.erase(found);
  return cell;
}

// What stands for the contents of an offered chest.
List<Ptr<ItemData>> HeronSet() {
  List<Ptr<ItemData>> pieces;
  for (auto type : {EquipmentType::helmet, EquipmentType::armor, EquipmentType::boots}) {
    auto& piece = *pieces.emplace_back(make<ItemData>());
    piece.what = nameOf(AwardType::equipment);
    piece.rarity = nameOf(RarityType::legendary);
    piece.keyword = nameOf(ChestType::predator);
    piece.type_ = nameOf(type);
    piece.InitEquipment();
  }
  return pieces;
}
}  // namespace

Task<> OfferSet::InitTask(Ptr<OfferData> data, bool isUpgraded) {
  _offerData = data;
  show(_afterPreloadSwitch, false);
  auto free = make<Cells>(_templates);
  for (const auto& goods : List<Ptr<OfferGoods::Info>>(data->info->GetGoodsData().infos)) {
    if (auto item = dynamic_pointer_cast<OfferGoods::ItemInfo>(goods))
      co_await ShowItem(item, data->offer, isUpgraded, free);
    else if (auto chest = dynamic_pointer_cast<OfferGoods::ChestInfo>(goods)) co_await ShowChest(chest, free);
    else if (auto artifact = dynamic_pointer_cast<OfferGoods::ArtifactInfo>(goods)) ShowArtifact(artifact->id);
    else if (auto skin = dynamic_pointer_cast<OfferGoods::SkinInfo>(goods)) ShowSkin(*skin);
    else if (auto premium = dynamic_pointer_cast<OfferGoods::PremiumInfo>(goods)) ShowCount(premium->Count);
    else ShowAmount(*goods, *data->offer, *free);
    if (!isAlive()) co_return;
  }
  show(_afterPreloadSwitch, true);
}

void OfferSet::ShowAmount(const OfferGoods::Info& goods, const Offer& offer, Cells& free) {
  using namespace OfferGoods;
  auto fill = [&](auto colour, const std::function<void(OfferTemplate&)>& set) {
    auto cell = Take(free, OfferTemplateType::resource);
    if (cell) set(*cell);
    if (cell && _backColor) _backColor->Set(colour);
  };
  if (auto* ruby = dynamic_cast<const RubyInfo*>(&goods))
    fill(ResourceType::ruby, [&](auto& cell) { cell.SetRuby(*ruby); });
  if (auto* spins = dynamic_cast<const SpinInfo*>(&goods))
    fill(ResourceType::ruby, [&](auto& cell) { cell.SetSpin(*spins); });
  if (auto* booster = dynamic_cast<const BoosterInfo*>(&goods))
    fill(AwardType::booster, [&](auto& cell) { cell.SetBooster(*booster); });
  if (auto* rockets = dynamic_cast<const AirstrikesInfo*>(&goods))
    fill(AwardType::booster, [&](auto& cell) { cell.SetAirstrikes(*rockets); });
  if (dynamic_cast<const TokenInfo*>(&goods))
    fill(goods.ResourceType, [&](auto& cell) { cell.SetToken(goods, offer); });
  if (dynamic_cast<const CoinsInfo*>(&goods))
    fill(goods.ResourceType, [&](auto& cell) { cell.SetCoins(goods, offer); });
  if (auto* talents = dynamic_cast<const TalentInfo*>(&goods))
    fill(goods.ResourceType, [&](auto& cell) { cell.SetTalent(*talents); });
}

Task<> OfferSet::ShowItem(Ptr<OfferGoods::ItemInfo> item, Ptr<Offer> offer, bool isUpgraded, Ptr<Cells> free) {
  if (free->empty()) co_return;
  if (_backColor) _backColor->Set(item->RarityType);
  if (item->awardType != AwardType::gadget && item->awardType != AwardType::equipment) co_return;
  auto cell =
      Take(*free, item->awardType == AwardType::gadget ? OfferTemplateType::gadget : OfferTemplateType::equipment);
  if (cell) co_await (isUpgraded ? cell->SetUpgaradedItemTask(*item, *offer) : cell->SetItemTask(*item, *offer));
}

Task<> OfferSet::ShowChest(Ptr<OfferGoods::ChestInfo> chest, Ptr<Cells> free) {
  if (_chestButtons.empty()) co_return;
  setClick(_chestButtons.front(), this, [type = chest->ChestType] { AwardControler::ShowInfoChest(type); });
  ShowCount(chest->Count);
  if (auto gloves = AppSettings::Gloves()->GetByKeyword(nameOf(chest->ChestType)); gloves && _glovesSlot)
    _glovesSlot->Init(gloves);
  OfferData preview(HeronSet());
  for (const auto& piece : preview.info->GetGoodsData().infos)
    if (auto cell = Take(*free, OfferTemplateType::equipment))
      co_await cell->SetItemTask(static_cast<const OfferGoods::ItemInfo&>(*piece), *preview.offer);
}

// At the level that it would reach.
void OfferSet::ShowArtifact(int id) {
  auto info = AppSettings::Artifacts()->GetById(id);
  if (!_artifactItem || !info) return;
  int level = MainServerData::Own()->GetArtifacts(id)->lvl + 1;
  _artifactItem->InitLevel(info, level);
  setClick(_artifactInfoButton, this, [info, level] {
    if (auto popup = PopupManager::Open<ArtifactInfoPopup>()) popup->InitLevel(info, level);
  });
}

void OfferSet::ShowSkin(const OfferGoods::SkinInfo& skin) {
  if (_offerSkinCharacters) _offerSkinCharacters->InitPlayerSkin(skin.Skin);
  if (skin.index < std::ssize(_skinSlots) && _skinSlots[skin.index]) _skinSlots[skin.index]->Init(skin.Skin);
}

void OfferSet::ShowCount(uint64_t count) {
  if (_offerLocalizedText) _offerLocalizedText->SetValue(count);
}

void OfferSet::SetComplete(bool state) {
  if (state) {
    show(_itemProfitPads, false);
    show(_itemUpgradePads, false);
    show(_itemComparePads, false);
    return;
  }
  for (const auto& pad : _itemProfitPads) pad->Init();
  for (const auto& pad : _itemUpgradePads) pad->Init();
  for (const auto& pad : _itemComparePads) pad->InitTemplate(_offerData);
}

void OfferSet::InitCharacters() {
  for (const auto& hero : _offerCharacters) hero->Init();
}
