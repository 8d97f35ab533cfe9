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

// Removes the first cell that can show this kind of goods from the free ones. Returns null if there is none.
Ref<OfferTemplate> TakeCell(List<Ref<OfferTemplate>>& freeCells, OfferTemplateType kind) {
  auto found = std::ranges::find_if(freeCells, [kind](const auto& cell) {
    return cell && (cell->TemplateType() == kind || cell->TemplateType() == OfferTemplateType::any);
  });
  if (found == freeCells.end()) return nullptr;

  auto cell = *found;
  freeCells.erase(found);
  return cell;
}

// Returns a legendary helmet, armor and boots. Offers show them as an example, because the contents of a chest
// are random.
List<Ptr<ItemData>> ExampleOfChestContents() {
  List<Ptr<ItemData>> equipment;
  for (auto type : {EquipmentType::helmet, EquipmentType::armor, EquipmentType::boots}) {
    auto item = make<ItemData>();
    item->what = nameOf(AwardType::equipment);
    item->rarity = nameOf(RarityType::legendary);
    item->keyword = nameOf(ChestType::predator);
    item->type_ = nameOf(type);
    item->InitEquipment();
    equipment.push_back(item);
  }
  return equipment;
}
}  // namespace

Task<> OfferSet::InitTask(Ptr<OfferData> data, bool isUpgraded) {
  _offerData = data;
  show(_afterPreloadSwitch, false);

  auto freeCells = make<Cells>(_templates);
  List<Ptr<OfferGoods::Info>> allGoods = data->info->GetGoodsData().infos;  // a copy, because the loop waits
  for (const auto& goods : allGoods) {
    if (auto item = dynamic_pointer_cast<OfferGoods::ItemInfo>(goods)) {
      co_await ShowItem(item, data->offer, isUpgraded, freeCells);
    } else if (auto chest = dynamic_pointer_cast<OfferGoods::ChestInfo>(goods)) {
      co_await ShowChest(chest, freeCells);
    } else if (auto artifact = dynamic_pointer_cast<OfferGoods::ArtifactInfo>(goods)) {
      ShowArtifact(artifact->id);
    } else if (auto skin = dynamic_pointer_cast<OfferGoods::SkinInfo>(goods)) {
      ShowSkin(*skin);
    } else if (auto premium = dynamic_pointer_cast<OfferGoods::PremiumInfo>(goods)) {
      ShowCount(premium->Count);
    } else {
      ShowAmount(*goods, *data->offer, *freeCells);
    }
    if (!isAlive()) co_return;
  }
  show(_afterPreloadSwitch, true);
}

// Shows goods that are a number of something, such as 40 rubies, in the next free cell. Other goods are ignored.
void OfferSet::ShowAmount(const OfferGoods::Info& goods, const Offer& offer, Cells& freeCells) {
  using namespace OfferGoods;

  auto fillCell = [&](auto typeForColor, const std::function<void(OfferTemplate&)>& showGoods) {
    auto cell = TakeCell(freeCells, OfferTemplateType::resource);
    if (!cell) return;
    showGoods(*cell);
    if (_backColor) _backColor->Set(typeForColor);
  };

  // Spins have the same background as rubies, and airstrikes the same as boosters.
  if (auto* ruby = dynamic_cast<const RubyInfo*>(&goods))
    fillCell(ResourceType::ruby, [&](auto& cell) { cell.SetRuby(*ruby); });
  if (auto* spins = dynamic_cast<const SpinInfo*>(&goods))
    fillCell(ResourceType::ruby, [&](auto& cell) { cell.SetSpin(*spins); });
  if (auto* booster = dynamic_cast<const BoosterInfo*>(&goods))
    fillCell(AwardType::booster, [&](auto& cell) { cell.SetBooster(*booster); });
  if (auto* airstrikes = dynamic_cast<const AirstrikesInfo*>(&goods))
    fillCell(AwardType::booster, [&](auto& cell) { cell.SetAirstrikes(*airstrikes); });
  if (dynamic_cast<const TokenInfo*>(&goods))
    fillCell(goods.ResourceType, [&](auto& cell) { cell.SetToken(goods, offer); });
  if (dynamic_cast<const CoinsInfo*>(&goods))
    fillCell(goods.ResourceType, [&](auto& cell) { cell.SetCoins(goods, offer); });
  if (auto* talents = dynamic_cast<const TalentInfo*>(&goods))
    fillCell(goods.ResourceType, [&](auto& cell) { cell.SetTalent(*talents); });
}

Task<> OfferSet::ShowItem(Ptr<OfferGoods::ItemInfo> item, Ptr<Offer> offer, bool isUpgraded, Ptr<Cells> freeCells) {
  if (freeCells->empty()) co_return;
  if (_backColor) _backColor->Set(item->RarityType);

  bool isGadget = item->awardType == AwardType::gadget;
  bool isEquipment = item->awardType == AwardType::equipment;
  if (!isGadget && !isEquipment) co_return;

  auto cell = TakeCell(*freeCells, isGadget ? OfferTemplateType::gadget : OfferTemplateType::equipment);
  if (!cell) co_return;
  if (isUpgraded) co_await cell->SetUpgaradedItemTask(*item, *offer);
  else co_await cell->SetItemTask(*item, *offer);
}

// Shows the number of chests, the gloves that these chests improve, and an example of the equipment inside.
Task<> OfferSet::ShowChest(Ptr<OfferGoods::ChestInfo> chest, Ptr<Cells> freeCells) {
  if (_chestButtons.empty()) co_return;

  setClick(_chestButtons.front(), this, [type = chest->ChestType] { AwardControler::ShowInfoChest(type); });
  ShowCount(chest->Count);

  // A chest and the gloves that it improves have the same keyword.
  auto gloves = AppSettings::Gloves()->GetByKeyword(nameOf(chest->ChestType));
  if (gloves && _glovesSlot) _glovesSlot->Init(gloves);

  OfferData example(ExampleOfChestContents());
  for (const auto& goods : example.info->GetGoodsData().infos) {
    auto cell = TakeCell(*freeCells, OfferTemplateType::equipment);
    if (!cell) continue;
    const auto& item = static_cast<const OfferGoods::ItemInfo&>(*goods);  // the example contains only equipment
    co_await cell->SetItemTask(item, *example.offer);
  }
}

// Shows the artifact at the level that it has after the purchase.
void OfferSet::ShowArtifact(int id) {
  auto info = AppSettings::Artifacts()->GetById(id);
  if (!_artifactItem || !info) return;

  int level = MainServerData::Own()->GetArtifacts(id)->lvl + 1;
  _artifactItem->InitLevel(info, level);
  setClick(_artifactInfoButton, this, [info, level] {
    auto popup = PopupManager::Open<ArtifactInfoPopup>();
    if (popup) popup->InitLevel(info, level);
  });
}

void OfferSet::ShowSkin(const OfferGoods::SkinInfo& skin) {
  if (_offerSkinCharacters) _offerSkinCharacters->InitPlayerSkin(skin.Skin);

  bool hasSlot = skin.index < std::ssize(_skinSlots) && _skinSlots[skin.index];
  if (hasSlot) _skinSlots[skin.index]->Init(skin.Skin);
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
