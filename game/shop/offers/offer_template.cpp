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
// Goods that aren't a resource have no icon beside their number. The cell shows them in its large picture.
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

// Shows goods with an amount. `type` selects the small icon beside the amount, or is `withoutIcon`. `picture` is the
// large picture of the goods. If it is empty, the one from the template stays.
void OfferTemplate::ShowAmount(ResourceType type, uint64_t count, const Sprite& picture) {
  show(_boosterSwitch, false);
  show(_nameText, false);
  show(_iconImage, true);
  if (picture) showSprite(_iconImage, picture);
  if (_resourcePad) _resourcePad->Init(type, count);
  ShowResourceTemplate();
}

void OfferTemplate::ShowName(const Text& name) {
  show(_nameText, true);
  setText(_nameText, upperCase(name));
}

void OfferTemplate::SetRuby(const OfferGoods::RubyInfo& ruby) {
  auto picture = IconSetting::Icons().offerIcon.GetRubyIcon(ruby.SizeIcon);
  ShowAmount(ResourceType::ruby, ruby.RubyCount, picture);
}

void OfferTemplate::SetSpin(const OfferGoods::SpinInfo& spins) {
  ShowAmount(ResourceType::free_spins, spins.SpinCount, /*picture=*/{});
}

void OfferTemplate::SetToken(const OfferGoods::Info& token, const Offer& offer) {
  auto type = token.ResourceType;
  ShowAmount(type, offer.GetResourceCount(type), IconSetting::Icons().resourceScreen.Get(type));
}

void OfferTemplate::SetTalent(const OfferGoods::TalentInfo& talents) {
  auto picture = IconSetting::Icons().resourceScreen.Get(ResourceType::talents);
  ShowAmount(ResourceType::talents, talents.Count, picture);
}

void OfferTemplate::SetAirstrikes(const OfferGoods::AirstrikesInfo& airstrikes) {
  ShowAmount(withoutIcon, airstrikes.Count, /*picture=*/{});
  ShowName(LocalizeKey::GetResourceName(ResourceType::airstrikes));
  setText(_effectText, JsonLocalization::Localize("Booster.airstrikes_effect"));
}

void OfferTemplate::SetBooster(const OfferGoods::BoosterInfo& booster) {
  auto count = static_cast<uint64_t>(std::max(booster.BoosterCount, 0));
  ShowAmount(withoutIcon, count, /*picture=*/{});
  ShowName(LocalizeKey::GetBoosterName(booster.Booster));

  // Boosters have an image of their own, in place of the one for resources.
  show(_iconImage, false);
  show(_boosterSwitch, true);
  showSprite(_boosterImage, IconSetting::Icons().boosters.Get(booster.Booster));

  auto config = AppSettings::Global()->GetBooster(booster.Booster);
  if (!config) return;

  TextArgs vars{config->vars.begin(), config->vars.end()};
  setText(_effectText, JsonLocalization::Localize("Booster." + config->keyword + "_effect", vars));
  ExplainBoosterOnTap(config);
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

  _slot->Init();  // removes the marks of the previous item
  if (!item) co_return;
  _slot->SelectAction.set([kind, item](Ref<ISlot>) { OnClickSlotItem(kind, item); });
  setText(_itemNameText, isGadget ? GadgetName(*item) : EquipmentName(*item));

  // The slot has a badge for the type of the item, which its functions call "skill".
  if (isGadget) _slot->SetSkill(item->FigureType());
  else _slot->SetSkill(item->EquipmentType());
  co_await ShowItemIcon(kind, item);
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
