#include "game/shop/offers/offer_template.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/hero/items/item_controller.h"
#include "game/hero/items/item_info_popup.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(OfferTemplate);

void OfferTemplate::ShowItemTemplate() {
  show(_itemSwitch, true);
  show(_resourceSwitch, false);
}

void OfferTemplate::ShowResourceTemplate() {
  show(_itemSwitch, false);
  show(_resourceSwitch, true);
}

// Without a picture the cell keeps its own.
void OfferTemplate::ShowAmount(ResourceType type, uint64_t count, const Sprite& icon) {
  show(_boosterSwitch, false);
  show(_nameText, false);
  show(_iconImage, true);
  if (icon) showSprite(_iconImage, icon);
  if (_resourcePad) _resourcePad->Init(type, count);
  ShowResourceTemplate();
}

void OfferTemplate::ShowName(const Text& name) {
  show(_nameText, true);
  setText(_nameText, upperCase(name));
}

void OfferTemplate::SetRuby(const OfferGoods::RubyInfo& ruby) {
  ShowAmount(ResourceType::ruby, ruby.RubyCount, IconSetting::Icons().offerIcon.GetRubyIcon(ruby.SizeIcon));
}

void OfferTemplate::SetSpin(const OfferGoods::SpinInfo& spins) {
  ShowAmount(ResourceType::free_spins, spins.SpinCount, {});
}

void OfferTemplate::SetToken(const OfferGoods::Info& token, const Offer& offer) {
  ShowAmount(token.ResourceType, offer.GetResourceCount(token.ResourceType),
             IconSetting::Icons().resourceScreen.Get(token.ResourceType));
}

void OfferTemplate::SetTalent(const OfferGoods::TalentInfo& talents) {
  ShowAmount(ResourceType::talents, talents.Count, IconSetting::Icons().resourceScreen.Get(ResourceType::talents));
}

void OfferTemplate::SetAirstrikes(const OfferGoods::AirstrikesInfo& airstrikes) {
  ShowAmount(ResourceType::none, airstrikes.Count, {});
  ShowName(LocalizeKey::GetResourceName(ResourceType::airstrikes));
}

void OfferTemplate::SetBooster(const OfferGoods::BoosterInfo& booster) {
  ShowAmount(ResourceType::none, static_cast<uint64_t>(std::max(booster.BoosterCount, 0)), {});
  ShowName(LocalizeKey::GetBoosterName(booster.Booster));
  show(_iconImage, false);
  show(_boosterSwitch, true);
  showSprite(_boosterImage, IconSetting::Icons().boosters.Get(booster.Booster));
  auto config = AppSettings::Global()->GetBooster(booster.Booster);
  if (!config) return;
  setClick(_boosterButton, this, [this, config] {
    Tooltip::Show(_boosterButton,
                  LocalizeKey::GetBoosterDescr(config->keyword, {config->vars.begin(), config->vars.end()}));
  });
}

Task<> OfferTemplate::SetItemTask(const OfferGoods::ItemInfo& item, const Offer& offer) {
  return ShowItem(item.awardType, offer.GetItemData(item.index));
}

Task<> OfferTemplate::SetUpgaradedItemTask(const OfferGoods::ItemInfo& item, const Offer& offer) {
  const auto& main = *MainServerData::Own();
  auto offered = offer.GetItemData(item.index);
  if (!offered) return ShowItem(item.awardType, nullptr);
  return ShowItem(item.awardType,
                  item.awardType == AwardType::gadget ? main.GetGadget(offered->id) : main.GetEquipment(offered->id));
}

Task<> OfferTemplate::ShowItem(AwardType kind, Ptr<ItemData> item) {
  bool isGadget = kind == AwardType::gadget;
  _gadget = isGadget ? item : nullptr;
  _equipment = isGadget ? nullptr : item;
  ShowItemTemplate();
  if (!_slot) co_return;
  _slot->Init();
  if (!item) co_return;
  _slot->SelectAction.set([kind, item](Ref<ISlot>) { OnClickSlotItem(kind, item); });
  isGadget ? _slot->SetSkill(item->FigureType()) : _slot->SetSkill(item->EquipmentType());
  auto icon = co_await ItemController::ItemIcon(item, kind);
  if (!isAlive()) co_return;
  const auto& icons = IconSetting::Icons();
  _slot->SetIcon(icon);
  _slot->SetEmpty(!icon);
  if (icon) _slot->SetRarity(item->RarityType());
  else
    _slot->SetEmptyIcon(isGadget ? icons.skills.GetIconByFigure(item->FigureType())
                                 : icons.armorIcon.Get(item->EquipmentType()));
}

void OfferTemplate::OnClickSlotItem(AwardType awardType, const Ptr<ItemData>& item) {
  if (auto popup = PopupManager::Open<ItemInfoPopup>()) popup->Init(awardType, item);
}
