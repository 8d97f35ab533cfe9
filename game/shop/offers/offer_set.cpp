#include "game/shop/offers/offer_set.h"

#include "engine/ui/ref_helpers.h"
#include "game/awards/award_controler.h"
#include "game/config/app_settings.h"
#include "game/config/files/artifacts_setting_data.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localized_text.h"
#include "game/core/big_digit_format.h"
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
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(OfferSet);

namespace {
using std::dynamic_pointer_cast;

// Returns the first free cell that can show this kind of goods, and removes it from the list. Returns null if
// there is none.
Ref<OfferTemplate> TakeCell(List<Ref<OfferTemplate>>& freeCells, OfferTemplateType kind) {
  auto found = std::ranges::find_if(freeCells, [kind](const auto& cell) {
    return cell && (cell->TemplateType() == kind || cell->TemplateType() == OfferTemplateType::any);
  });
  if (found == freeCells.end()) return nullptr;

  auto cell = *found;
  freeCells.erase(found);
  return cell;
}

template <class Kind>
bool Is(const OfferGoods::Info& goods) {
  return dynamic_cast<const Kind*>(&goods) != nullptr;
}

// Returns whether the goods are an upgrade of the hero, of an item or of the main base.
bool IsUpgrade(const OfferGoods::Info& goods) {
  using namespace OfferGoods;
  return Is<UpgradeInfo>(goods) || Is<EmpowerInfo>(goods) || Is<MapBaseInfo>(goods);
}

// Shows goods with an amount, such as 40 rubies, in the cell. Most kinds of goods have their amount in a field of
// their own.
void FillCell(OfferTemplate& cell, const OfferGoods::Info& goods, const Offer& offer) {
  using namespace OfferGoods;
  if (auto* ruby = dynamic_cast<const RubyInfo*>(&goods)) cell.SetRuby(*ruby);
  else if (auto* spins = dynamic_cast<const SpinInfo*>(&goods)) cell.SetSpin(*spins);
  else if (auto* booster = dynamic_cast<const BoosterInfo*>(&goods)) cell.SetBooster(*booster);
  else if (auto* airstrikes = dynamic_cast<const AirstrikesInfo*>(&goods)) cell.SetAirstrikes(*airstrikes);
  else if (auto* talents = dynamic_cast<const TalentInfo*>(&goods)) cell.SetTalent(*talents);
  else if (Is<CoinsInfo>(goods)) cell.SetCoins(goods, offer);
  else cell.SetToken(goods, offer);  // for all other resources, and not only for tokens
}

// Returns the price of one of these goods outside of the offer: a chest costs rubies, and an upgrade costs coins.
// Returns 0 for all goods without such a price.
uint64_t UsualPrice(const OfferGoods::Info& goods, const MainPack& main) {
  if (auto* chest = dynamic_cast<const OfferGoods::ChestInfo*>(&goods)) {
    auto sold = AppSettings::Global()->GetChestByType(chest->ChestType);
    return sold ? sold->Price() : 0;
  }

  auto pier = main.GetGmDatumById(homePier);
  switch (goods.awardType) {
    case AwardType::damage_level: return main.profile->damage_up_coins;
    case AwardType::health_level: return main.profile->health_up_coins;
    case AwardType::mainbase_mine_upg: return pier ? pier->upgrade_c_mine : 0;
    case AwardType::mainbase_capacity_upg: return pier ? pier->upgrade_c_cap : 0;
    default: return 0;
  }
}

// Returns a legendary helmet, armor and boots. Offers show them as an example for all chests, because the contents
// of a chest are random.
List<Ptr<ItemData>> ExampleOfChestContents() {
  List<Ptr<ItemData>> equipment;
  for (auto type : {EquipmentType::helmet, EquipmentType::armor, EquipmentType::boots}) {
    auto item = make<ItemData>();
    item->what = nameOf(AwardType::equipment);
    item->rarity = nameOf(RarityType::legendary);
    item->keyword = nameOf(ChestType::predator);  // a set of equipment is named after the chest that contains it
    item->type_ = nameOf(type);
    item->InitEquipment();
    equipment.push_back(item);
  }
  return equipment;
}
}  // namespace

// Shows all goods of the offer. An offer can improve items that the player owns already. In spite of its name,
// `isUpgraded` means that the set shows these items as they are now, before the offer improves them.
Task<> OfferSet::InitTask(Ptr<OfferData> data, bool isUpgraded) {
  bool showsOwnItems = isUpgraded;
  _offerData = data;
  show(_afterPreloadSwitch, false);  // the parts that appear when everything has been loaded

  auto freeCells = make<Cells>(_templates);  // each of the goods takes one
  List<Ptr<OfferGoods::Info>> allGoods = data->info->GetGoodsData().infos;  // a copy, because the loop waits
  for (const auto& goods : allGoods) {
    co_await ShowGoods(goods, data->offer, showsOwnItems, freeCells);
    if (!isAlive()) co_return;
  }
  ShowPrices(allGoods);
  ShowQuestRubies();
  ShowEventTime();
  show(_afterPreloadSwitch, true);
}

// Shows one of the offer's goods in the view for its kind. Most goods take one of the `freeCells`, which are the
// cells that no other goods have taken yet.
Task<> OfferSet::ShowGoods(Ptr<OfferGoods::Info> goods, Ptr<Offer> offer, bool showsOwnItems, Ptr<Cells> freeCells) {
  if (IsUpgrade(*goods)) co_return;  // there is no view for upgrades

  if (auto item = dynamic_pointer_cast<OfferGoods::ItemInfo>(goods)) {
    co_await ShowItem(item, offer, showsOwnItems, freeCells);
  } else if (auto chest = dynamic_pointer_cast<OfferGoods::ChestInfo>(goods)) {
    co_await ShowChest(chest, freeCells);
  } else if (auto artifact = dynamic_pointer_cast<OfferGoods::ArtifactInfo>(goods)) {
    ShowArtifact(artifact->id);
  } else if (auto skin = dynamic_pointer_cast<OfferGoods::SkinInfo>(goods)) {
    ShowSkin(*skin);
  } else if (auto premium = dynamic_pointer_cast<OfferGoods::PremiumInfo>(goods)) {
    ShowCount(premium->Count);
  } else {
    ShowAmount(*goods, *offer, *freeCells);  // all other goods have an amount, such as 40 rubies
  }
}

// Shows goods with an amount, such as 40 rubies, in the next free cell.
void OfferSet::ShowAmount(const OfferGoods::Info& goods, const Offer& offer, Cells& freeCells) {
  auto cell = TakeCell(freeCells, OfferTemplateType::resource);
  if (!cell) return;

  FillCell(*cell, goods, offer);
  if (_backColor) SetBackColor(goods);
}

// Spins have the same background as rubies, and airstrikes the same as boosters.
void OfferSet::SetBackColor(const OfferGoods::Info& goods) {
  using namespace OfferGoods;
  if (Is<RubyInfo>(goods) || Is<SpinInfo>(goods)) _backColor->Set(ResourceType::ruby);
  else if (Is<BoosterInfo>(goods) || Is<AirstrikesInfo>(goods)) _backColor->Set(AwardType::booster);
  else _backColor->Set(goods.ResourceType);
}

// Shows a gadget or a piece of equipment in the next free cell: the offered one, or the player's own copy. The
// background gets the colour of its rarity.
Task<> OfferSet::ShowItem(Ptr<OfferGoods::ItemInfo> item, Ptr<Offer> offer, bool showsOwnItem, Ptr<Cells> freeCells) {
  if (freeCells->empty()) co_return;
  if (_backColor) _backColor->Set(item->RarityType);

  bool isGadget = item->awardType == AwardType::gadget;
  bool isEquipment = item->awardType == AwardType::equipment;
  bool isKnownKind = isGadget || isEquipment;
  if (!isKnownKind) co_return;

  auto cell = TakeCell(*freeCells, isGadget ? OfferTemplateType::gadget : OfferTemplateType::equipment);
  if (!cell) co_return;

  // SetUpgaradedItemTask() shows the player's own item, which the offer would upgrade.
  if (showsOwnItem) co_await cell->SetUpgaradedItemTask(*item, *offer);
  else co_await cell->SetItemTask(*item, *offer);
}

// Shows the number of chests, the gloves that these chests improve, and an example of the equipment inside.
Task<> OfferSet::ShowChest(Ptr<OfferGoods::ChestInfo> chest, Ptr<Cells> freeCells) {
  bool hasPlaceForChests = !_chestButtons.empty();
  if (!hasPlaceForChests) co_return;

  setClick(_chestButtons.front(), this, [type = chest->ChestType] { AwardControler::ShowInfoChest(type); });
  ShowCount(chest->Count);

  // A chest and the gloves that it improves have the same keyword.
  auto gloves = AppSettings::Gloves()->GetByKeyword(nameOf(chest->ChestType));
  if (gloves && _glovesSlot) _glovesSlot->Init(gloves);

  for (const auto& equipment : ExampleOfChestContents()) {
    auto cell = TakeCell(*freeCells, OfferTemplateType::equipment);
    if (cell) co_await cell->ShowItem(AwardType::equipment, equipment);
    if (!isAlive()) co_return;
  }
}

// Shows the artifact at the level that it has after the purchase.
void OfferSet::ShowArtifact(int id) {
  auto info = AppSettings::Artifacts()->GetById(id);
  if (!_artifactItem || !info) return;

  int ownLevel = MainServerData::Own()->GetArtifacts(id)->lvl;
  int level = ownLevel + 1;
  _artifactItem->InitLevel(info, level);
  int pieces = ArtifactProgressItem::GetLimitByLevel(ownLevel);
  setText(_piecesText, JsonLocalization::Localize("Offer.Tip.artefact", {pieces, EventWithPieces(*info)}));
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

// Shows the price of each of the goods that has one, for example "60 for the first". The texts have the same order
// as the goods.
void OfferSet::ShowPrices(const List<Ptr<OfferGoods::Info>>& allGoods) {
  auto nextText = _priceTexts.begin();
  for (const auto& goods : allGoods) {
    if (nextText == _priceTexts.end()) return;

    uint64_t price = UsualPrice(*goods, *MainServerData::Own());
    if (price == 0) continue;

    (*nextText)->SetValue(BigDigitFormat::Get(price));
    ++nextText;
  }
}

void OfferSet::ShowQuestRubies() {
  if (_questRubiesText) _questRubiesText->SetValue(AppSettings::Chests()->RubiesIn(ChestType::quests));
}

// Shows how long the present event is still open. When it ends, hides this time, because the offer can stay longer.
void OfferSet::ShowEventTime() {
  if (!_eventTimer) return;

  const auto& event = *MainServerData::Own()->current_event;
  bool isOpen = event.State() == EventState::inprogress;
  _eventTimer->Show(isOpen);
  if (!isOpen) return;

  _eventTimer->Init(event.GetExpTime());
  _eventTimer->SetEndTimeAction([this] { _eventTimer->Show(false); });
}

void OfferSet::SetComplete(bool isBought) {
  if (isBought) HideComparison();
  else ShowComparison();
}

void OfferSet::HideComparison() {
  show(_itemProfitPads, false);
  show(_itemUpgradePads, false);
  show(_itemComparePads, false);
}

// Shows how much better or worse the offered items are than the player's own.
void OfferSet::ShowComparison() {
  for (const auto& pad : _itemProfitPads) pad->Init();
  for (const auto& pad : _itemUpgradePads) pad->Init();
  for (const auto& pad : _itemComparePads) pad->InitTemplate(_offerData);
}

void OfferSet::InitCharacters() {
  for (const auto& hero : _offerCharacters) hero->Init();
}
