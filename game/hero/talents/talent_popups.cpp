#include "game/hero/talents/talent_popups.h"

#include "engine/ui/ref_helpers.h"
#include "game/battle/boosters/figure_select_box.h"
#include "game/config/app_settings.h"
#include "game/config/files/talents_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/string_extensions.h"
#include "game/hero/items/item_display.h"
#include "game/hero/talents/armor_select_box.h"
#include "game/hero/talents/talent_slot.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(TalentSelectSlotPopup);
DESCRIBE_COMPONENT(ShardInfoPopup);

namespace {
constexpr int firstLevelIndex = 0;      // GetValue() and GetPrice() count the levels from 0
}

void TalentSelectSlotPopup::OnCreate() {
  Popup::OnCreate();
  show(_figureSelectBox, false);
  show(_armorSelectBox, false);
}

void TalentSelectSlotPopup::InitFigure(const Ptr<TalentInfo>& item, std::function<void(FigureType)> select) {
  show(_figureSelectBox, true);
  _figureSelectBox->Init([this](FigureType type) { ShowChoice(nameOf(type)); });
  ShowGadgets();
  _figureSelectBox->Items().front()->Select();
  setClick(_applyButton, this, [this, select] { select(_figureSelectBox->SelectedFigure()); });
  ShowTalent(item);
}

// Shows each element by the gadget that the hero wears for it. If he has no gadget for one of the elements, all
// elements keep their own pictures, so that the choices look alike.
void TalentSelectSlotPopup::ShowGadgets() {
  List<Sprite> icons;
  for (const auto& entry : _figureSelectBox->FigureItems()) {
    auto gadget = MainServerData::Own()->GetEquipGadget(entry->FigureType());
    icons.push_back(gadget ? GadgetIcon(*gadget) : Sprite());
  }

  bool hasAll = std::ranges::all_of(icons, [](const Sprite& icon) { return static_cast<bool>(icon); });
  if (!hasAll) return;

  size_t index = 0;
  for (const auto& entry : _figureSelectBox->FigureItems()) entry->SetIcon(icons[index++]);
}

void TalentSelectSlotPopup::InitArmor(const Ptr<TalentInfo>& item, std::function<void(EquipmentType)> select) {
  show(_armorSelectBox, true);
  _armorSelectBox->Init([this](EquipmentType type) { ShowChoice(nameOf(type)); });
  ShowGains(*item);
  _armorSelectBox->Items().front()->Select();
  setClick(_applyButton, this, [this, select] { select(_armorSelectBox->Selected()); });
  ShowTalent(item);
}

// Shows below each type of equipment how much health the worn piece gives, and how much it would give with the
// talent: "45 > 47".
void TalentSelectSlotPopup::ShowGains(const TalentInfo& item) {
  const auto& main = *MainServerData::Own();
  auto percent = static_cast<uint64_t>(StringExtensions::ToInt(item.GetValue(firstLevelIndex)));
  for (const auto& entry : _armorSelectBox->ArmorItems()) {
    auto piece = main.GetEquipEquipment(entry->Type());
    auto gainText = entry->object().find("gainText");
    if (!piece || !gainText) continue;

    uint64_t health = piece->health + main.profile->GetHealthUpgradeEquipment(entry->Type());
    uint64_t gain = health * percent / 100;
    gainText->get<Label>()->setText(JsonLocalization::Localize("Popup.Talent.health_label", {health, health + gain}));
  }
}

void TalentSelectSlotPopup::ShowTalent(const Ptr<TalentInfo>& item) {
  setText(_reviewSelectText, LocalizeKey::GetTalentDescription(item->id, item->GetValue(firstLevelIndex)));
  ShowHighestValue(*item);
  _selectSlot->InitTalent(item, /*progress=*/0, /*select=*/nullptr);
  _selectSlot->ShowProgress(false);
  _priceResPad->Init(ResourceType::talents, static_cast<uint64_t>(item->GetPrice(firstLevelIndex)));
}

// Shows the talent's value at its highest level. The player chooses an element or a piece of equipment only once,
// so he should know how much the talent can improve it later.
void TalentSelectSlotPopup::ShowHighestValue(const TalentInfo& item) {
  bool canGrow = item.isPercent && item.max_lvl > 1;
  show(_highestText, canGrow);
  if (!canGrow) return;

  Text value = item.GetValue(item.max_lvl - 1) + "%";
  setText(_highestText, JsonLocalization::Localize("Popup.Talent.highest_value_label", {value}));
}

void TalentSelectSlotPopup::ShowChoice(const Text& type) {
  setText(_applyText, JsonLocalization::Localize("Popup.Talent.choose_button", {LocalizeKey::GetSlotType(type)}));
}

void ShardInfoPopup::Init() {
  int shards = AppSettings::Global()->hunt_peaces_for_talent;
  _reviewText->SetValue(shards);
  _progressBar->Init(shards);
  _progressBar->SetValue(MainServerData::Own()->GetResource(ResourceType::tal_pcs));
}
