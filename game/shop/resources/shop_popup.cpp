#include "game/shop/resources/shop_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/big_digit_format.h"
#include "game/core/find.h"
#include "game/player/main_server_data.h"
#include "game/shop/shop_answers.h"
#include "game/ui/resources/resource_pad.h"

DESCRIBE_COMPONENT(ShopPopup);

namespace {
// Returns the resource that the title and the description name. Plain and golden tokens are sold side by side, so
// both show the texts of the plain ones.
ResourceType TitleResource(ResourceType type) {
  if (type == ResourceType::gadget_tokens_gold) return ResourceType::gadget_tokens;
  if (type == ResourceType::equipment_tokens_gold) return ResourceType::equipment_tokens;
  return type;
}

// Returns a text that tells what an upgrade of a jewelry slot costs, and what it brings.
Text DescribeJewelryUpgrade() {
  const auto& global = *AppSettings::Global();
  int price = global.jewelry_slot_upgrade_price;
  float addedPercent = global.jewelry_slot_upgrade_damage_prcnt_from_level;
  return JsonLocalization::Localize("Popup.Shop.jewelry_tokens_review", {price, addedPercent});
}

// Returns a text that tells what the resource is good for. Some resources have a text of their own for the shop.
// For the others, the shop shows the same text as the screen with an award.
Text DescribeUse(ResourceType type) {
  if (type == ResourceType::jewelry_tokens) return DescribeJewelryUpgrade();

  Text shopText = JsonLocalization::Extra("Popup.Shop.use_" + nameOf(type));
  if (!shopText.empty()) return shopText;

  return JsonLocalization::Extra("Popup.Reward.use_" + nameOf(type));
}
}  // namespace

void ShopPopup::Clear(ResourceType type) {
  ResorceShopType = type;
  ShowCounters(type);
  _headerText->setText(LocalizeKey::GetResourceName(TitleResource(type)));
  _container->destroyChildren();
  _coinSlots.clear();
  _tokenSlots.clear();
}

// Says above the offers what the resource is good for. If there are no offers, shows another text instead.
void ShopPopup::ShowTexts() {
  bool isEmpty = _container->children().empty();
  show(_container, !isEmpty);
  show(_useText, !isEmpty);
  show(_emptyText, isEmpty);
  setText(_useText, DescribeUse(TitleResource(ResorceShopType)));
  _emptyText->setText(JsonLocalization::Extra("Popup.Shop.empty_review"));

  bool needsWaysToRubies = isEmpty && ResorceShopType == ResourceType::ruby;
  show(_rubySwitch, needsWaysToRubies);
  if (needsWaysToRubies) ShowWaysToRubies();
}

// Shows which chests contain rubies. The shop has no offers of rubies, so this takes their place.
void ShopPopup::ShowWaysToRubies() {
  const auto& chests = *AppSettings::Chests();
  _questRubies->Init(ResourceType::ruby, chests.RubiesIn(ChestType::quests));
  _chapterRubies->Init(ResourceType::ruby, chests.RubiesIn(ChestType::campaign));
  _chestRubies->Init(ResourceType::ruby, chests.RubiesIn(ChestType::daily));

  const auto& profile = *MainServerData::Own()->profile;
  _emptyText->setText(RubiesSoFar(profile.ruby));

  bool isShopOpen = profile.level >= AppSettings::Global()->shop_open_level;
  show(_rubyChestSwitch, isShopOpen);  // don't send the player to a closed shop
}

// Says how many rubies the player has. If he has just failed to pay a price, says how many are missing instead.
Text ShopPopup::RubiesSoFar(uint64_t rubies) const {
  if (UnpaidPrice <= rubies) return JsonLocalization::Localize("Popup.Shop.ruby_review", {BigDigitFormat::Get(rubies)});

  uint64_t missing = UnpaidPrice - rubies;
  if (missing == 1) return JsonLocalization::Localize("Popup.Shop.ruby_missing_single");
  return JsonLocalization::Localize("Popup.Shop.ruby_missing_review", {BigDigitFormat::Get(missing)});
}

void ShopPopup::Init(const Ptr<ShopPack>& pack, ResourceType type) {
  _pack = pack;
  Clear(type);
  switch (type) {
    case ResourceType::coins: InitCoins(); break;
    case ResourceType::gadget_tokens:
    case ResourceType::gadget_tokens_gold: InitTokens(pack->GetGadgetTokens()); break;
    case ResourceType::equipment_tokens:
    case ResourceType::equipment_tokens_gold: InitTokens(pack->GetEquipmentTokens()); break;
    default: break;
  }
  ShowTexts();
}

void ShopPopup::InitCoins() {
  for (const auto& offer : _pack->shop_coins) {
    auto slot = _coinsSlotPrefab.instantiate(_container);
    slot->Init(*offer);
    _coinSlots.push_back(slot);
  }
}

void ShopPopup::InitTokens(const List<Ptr<ShopTokensOffer>>& offers) {
  for (const auto& offer : offers) {
    auto slot = _tokenSlotPrefab.instantiate(_container);
    slot->Init(offer);
    _tokenSlots.push_back(slot);
  }
  UpdateBuyTokens();
}

void ShopPopup::InitBuyResource(ResourceType type, const ShopAction::Click& buy) {
  Clear(type);
  if (type == ResourceType::tower_keys) {
    const auto& global = *AppSettings::Global();
    auto slot = _towerKeySlotPrefab.instantiate(_container);
    slot->Init(global.tower_keys_buy_cnt, global.tower_keys_buy_price, buy);
  }
  ShowTexts();
}

void ShopPopup::InitJewelryToken(const ShopAction::Key& buy) {
  Clear(ResourceType::jewelry_tokens);
  for (const auto& entry : AppSettings::Global()->jewelry_tokens_buy_list) {
    auto slot = _tokenSlotPrefab.instantiate(_container);
    slot->InitBuyJewelryTokens(*entry, buy);
  }
  ShowTexts();
}

void ShopPopup::SetClickBuyCoins(const ShopAction::Key& action) {
  for (const auto& slot : _coinSlots) slot->SetClickBuyButton(action);
}

void ShopPopup::SetClickBuyToken(const ShopAction::Token& action) {
  for (const auto& slot : _tokenSlots) slot->SetClickBuyButton(action);
}

void ShopPopup::UpdateBuyTokens() {
  for (const auto& slot : _tokenSlots) slot->SetAllowBuy(*_pack);
}
