#include "game/shop/offers/offer_template.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/hero/items/item_controller.h"
#include "game/hero/items/item_display.h"
#include "game/hero/items/item_info_popup.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(OfferTemplate);

namespace {
constexpr ResourceType withoutIcon = ResourceType::none;

// Shows the symbol for the kind of the item, such as a helmet, in place of a missing picture.
void ShowSymbol(SkillGradientSlot& slot, AwardType kind, const Ptr<ItemData>& item) {
  const auto& icons = IconSetting::Icons();
  if (kind == AwardType::gadget) slot.SetEmptyIcon(icons.skills.GetIconByFigure(item->FigureType()));
  else slot.SetEmptyIcon(icons.armorIcon.Get(item->EquipmentType()));
}
}  // namespace

void OfferTemplate::ShowItemTemplate() {
  show(_itemSwitch, true);
  show(_resourceSwitch, false);
}

void OfferTemplate::ShowResourceTemplate() {
  show(_itemSwitch, false);
  show(_resourceSwitch, true);
}

// Shows an amount, with the small icon of this resource beside it. Above it is the large picture of the goods,
// which comes from the template if the caller doesn't set another one.
void OfferTemplate::ShowAmount(ResourceType icon, uint64_t count) {
  show(_boosterSwitch, false);
  show(_nameText, false);
  show(_iconImage, true);
  if (_resourcePad) _resourcePad->Init(icon, count);
  ShowResourceTemplate();
}

void OfferTemplate::SetLargePicture(const Sprite& picture) {
  if (picture) showSprite(_iconImage, picture);
}

void OfferTemplate::ShowName(const Text& name) {
  show(_nameText, true);
  setText(_nameText, upperCase(name));
}

void OfferTemplate::SetRuby(const OfferGoods::RubyInfo& ruby) {
  ShowAmount(ResourceType::ruby, ruby.RubyCount);
  SetLargePicture(IconSetting::Icons().offerIcon.GetRubyIcon(ruby.SizeIcon));
}

void OfferTemplate::SetSpin(const OfferGoods::SpinInfo& spins) {
  ShowAmount(ResourceType::free_spins, spins.SpinCount);
}

void OfferTemplate::SetToken(const OfferGoods::Info& token, const Offer& offer) {
  auto type = token.ResourceType;
  ShowAmount(type, offer.GetResourceCount(type));
  SetLargePicture(IconSetting::Icons().resourceScreen.Get(type));
}

void OfferTemplate::SetTalent(const OfferGoods::TalentInfo& talents) {
  ShowAmount(ResourceType::talents, talents.Count);
  SetLargePicture(IconSetting::Icons().resourceScreen.Get(ResourceType::talents));
}

void OfferTemplate::SetAirstrikes(const OfferGoods::AirstrikesInfo& airstrikes) {
  ShowAmount(withoutIcon, airstrikes.Count);
  ShowName(LocalizeKey::GetResourceName(ResourceType::airstrikes));
  setText(_effectText, JsonLocalization::Localize("Booster.airstrikes_effect"));
}

void OfferTemplate::SetBooster(const OfferGoods::BoosterInfo& booster) {
  auto count = static_cast<uint64_t>(std::max(booster.BoosterCount, 0));
  ShowAmount(withoutIcon, count);
  ShowName(LocalizeKey::GetBoosterName(booster.Booster));
  ShowBoosterImage(booster.Booster);

  auto config = AppSettings::Global()->GetBooster(booster.Booster);
  if (!config) return;

  TextArgs vars{config->vars.begin(), config->vars.end()};
  setText(_effectText, JsonLocalization::Localize("Booster." + config->keyword + "_effect", vars));
  ExplainBoosterOnTap(config);
}

// Shows the picture of a booster in an image of its own, in place of the one for resources.
void OfferTemplate::ShowBoosterImage(BoosterType booster) {
  show(_iconImage, false);
  show(_boosterSwitch, true);
  showSprite(_boosterImage, IconSetting::Icons().boosters.Get(booster));
}

void OfferTemplate::ExplainBoosterOnTap(const Ptr<BoostersConfig>& config) {
  setClick(_boosterButton, this, [this, config] {
    auto description = LocalizeKey::GetBoosterDescr(config->keyword, {config->vars.begin(), config->vars.end()});
    Tooltip::Show(_boosterButton, description);
  });
}

Task<> OfferTemplate::SetItemTask(const OfferGoods::ItemInfo& item, const Offer& offer) {
  return ShowItem(item.awardType, offer.GetItemData(item.index));
}

// Shows the player's own copy of an item that the offer improves. The copy hasn't been improved yet.
Task<> OfferTemplate::SetUpgaradedItemTask(const OfferGoods::ItemInfo& item, const Offer& offer) {
  auto offeredItem = offer.GetItemData(item.index);
  if (!offeredItem) return ShowItem(item.awardType, nullptr);

  const auto& main = *MainServerData::Own();
  bool isGadget = item.awardType == AwardType::gadget;
  auto ownItem = isGadget ? main.GetGadget(offeredItem->id) : main.GetEquipment(offeredItem->id);
  return ShowItem(item.awardType, ownItem);
}

// Shows a gadget or a piece of equipment. A tap on it opens its description.
Task<> OfferTemplate::ShowItem(AwardType kind, Ptr<ItemData> item) {
  bool isGadget = kind == AwardType::gadget;
  _gadget = isGadget ? item : nullptr;
  _equipment = isGadget ? nullptr : item;
  ShowItemTemplate();
  if (!_slot) co_return;

  _slot->Init();  // also removes the marks of the previous item
  if (!item) co_return;
  _slot->SelectAction.set([kind, item](Ref<ISlot>) { OnClickSlotItem(kind, item); });
  setText(_itemNameText, isGadget ? GadgetName(*item) : EquipmentName(*item));

  ShowTypeBadge(kind, *item);
  co_await ShowItemIcon(kind, item);
}

// Shows a badge for the type of the item, such as fire or helmet. The slot's functions call this type "skill".
void OfferTemplate::ShowTypeBadge(AwardType kind, const ItemData& item) {
  if (kind == AwardType::gadget) _slot->SetSkill(item.FigureType());
  else _slot->SetSkill(item.EquipmentType());
}

// Downloads the picture of the item. If there is none, shows a symbol.
Task<> OfferTemplate::ShowItemIcon(AwardType kind, Ptr<ItemData> item) {
  auto icon = co_await ItemController::ItemIcon(item, kind);
  if (!isAlive()) co_return;
  _slot->SetIcon(icon);
  _slot->SetEmpty(!icon);
  if (icon) _slot->SetRarity(item->RarityType());
  else ShowSymbol(*_slot, kind, item);
}

void OfferTemplate::OnClickSlotItem(AwardType awardType, const Ptr<ItemData>& item) {
  auto popup = PopupManager::Open<ItemInfoPopup>();
  if (popup) popup->Init(awardType, item);
}
