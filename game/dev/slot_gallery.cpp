/*
 * Fills two development screens with sample data, so that the shared widgets can be seen in
 * several states without real progress. SlotGallery creates its slots inside four containers.
 * PadGallery creates tabs and rows, but otherwise sets up widgets that its template already holds,
 * reached through fields or by a search of its object. Both begin their work in started().
 */
#include "game/dev/slot_gallery.h"

#include "engine/ui/parts.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/player/indicators/indicator_component.h"
#include "game/ui/slots/gloves_slot.h"
#include "game/ui/slots/item_pads.h"
#include "game/ui/slots/rarity_pad.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/widgets/copy_pad.h"
#include "game/ui/widgets/dot_progress.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/row_container.h"
#include "game/ui/widgets/select_box.h"
#include "game/ui/widgets/selectable_button.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(SlotGallery);
DESCRIBE_COMPONENT(PadGallery);

void SlotGallery::started() {
  uint64_t count = 1;
  // The amounts are 7, 49, 343, 2401, 16807; the next, 117649, wraps to 17646. So the labels are
  // tried with different numbers of digits, and the amount stays below 100003 however many award
  // types there are.
  for (auto type : EnumExtensions::Values<AwardType>()) _awards->Create(type, count = count * 7 % 100'003);

  _goods->Create(ChestType::premium, 3);
  _goods->Create(BoosterType::hammer, 2);
  _goods->Create(AwardType::ruby, 250)->SetComplete(true);
  _goods->Create(AwardType::tickets, 20)->SetLock(true);

  auto item = [this](const char* icon, RarityType rarity, FigureType figure) {
    auto slot = _items->Create<SkillGradientSlot>();
    slot->SetSkill(figure);
    slot->SetIcon(Sprite(icon));
    slot->SetRarity(rarity);
    return slot;
  };
  item("items/gadget_lantern", RarityType::common, FigureType::fire);
  item("items/gadget_whirl", RarityType::rare, FigureType::ice)->ShowNotification(true);
  auto selected = item("items/gadget_coil", RarityType::legendary, FigureType::electro);
  auto growing = item("items/gadget_perfume", RarityType::rare, FigureType::poison);
  growing->ShowProgressBar(true);
  growing->SetProgressMaxValue(40);
  growing->SetProgress(25);
  item("items/gadget_whistle", RarityType::legendary, FigureType::beast)->ShowComplete(true);
  auto empty = _items->Create<SkillGradientSlot>();
  empty->SetSkill(FigureType::ice);
  empty->SetEmpty(true);
  empty->SetEmptyIcon(IconSetting::Icons().skills.GetIconByFigure(FigureType::ice));
  auto locked = _items->Create<SkillGradientSlot>();
  locked->ShowSkill(false);
  locked->SetLock();
  _items->ShowSelect(selected);
  // Must follow the last Create() on _items, because the loop reaches just the slots that exist
  // now. Inside the lambda, `slot` is the one that the action passes, not the loop variable.
  for (const auto& slot : _items->GetSlots<Slot>()) slot->SelectAction.set([this](Ref<ISlot> slot) { _items->ShowSelect(slot); });

  int star = 0;
  for (auto [keyword, type] : {std::pair{"harbour", "common"}, {"storm", "common"}, {"predator", "elite"}, {"warrior", "elite"}}) {
    auto info = make<GlovesInfo>();
    info->keyword = keyword;
    info->type_ = type;
    auto slot = _gloves->Create<GlovesSlot>();
    slot->Init(info);
    slot->SetIcon(Sprite(Text("items/glove_") + keyword));
    // The levels run from 0 to 3. The increment happens here, so `star == 1` on the next line is
    // true for the first glove alone.
    slot->SetLevel(star++);
    slot->SetOpacity(star == 1);
  }
}

void PadGallery::started() {
  ShowBars();
  ShowPads();
  // In seconds: 2 days 14 hours, 18 hours 5 minutes, 4 minutes 10 seconds, and 9 seconds. A fifth
  // timer would start again with the first value.
  double left[] = {2 * 86400 + 14 * 3600, 18 * 3600 + 5 * 60, 250, 9};
  for (size_t i = 0; i < _timers.size(); ++i) _timers[i]->Init(left[i % std::size(left)]);
}

void PadGallery::ShowBars() {
  for (const auto& bar : _bars) {
    bar->Init(1600, true);
    bar->SetValue(800);
  }
  // The lines below use indices 1 and 2. With fewer than three bars, all stay at 800 of 1600;
  // otherwise the second goes up to 1240 and the third down to 300.
  if (_bars.size() < 3) return;
  _bars[1]->ChangeValue(1240);
  _bars[2]->ChangeValue(300);
}

void PadGallery::ShowPads() {
  for (const char* icon : {"tabs/hero", "tabs/map", "tabs/shop", "tabs/clan"}) {
    auto tab = _tabs->CreateItem();
    tab->SetIcon(Sprite(icon));
    tab->SelectAction.add([this, tab] { _tabs->ShowItem(tab); });
  }
  // Needs the tabs created above, as does the next line, which indexes the third.
  _tabs->ShowItem(_tabs->Items()[1]);
  show(_tabs->Items()[2]->Indicator(), true);

  auto row = [this](const char* icon, const char* text) {
    auto row = _rows->Create();
    row->SetIcon(Sprite(icon));
    row->SetText(text);
    return row;
  };
  row("bonuses/damage", "Damage");
  row("figures/ice", "Chilling chain")->SetLockLevel(true, 10);

  _dots->Init(5);
  _dots->SetLevel(3);
  RarityType rarities[] = {RarityType::common, RarityType::rare, RarityType::legendary};
  for (size_t i = 0; i < _rarities.size(); ++i) _rarities[i]->SetRarity(rarities[i % 3]);
  for (const auto& pad : object().all<IconTypePad>()) pad->Set(FigureType::poison);
  auto levels = object().all<LevelPad>();
  // The first pad gets level 0 and false, the others level 12 and true, so both cases are visible
  // once there are two pads.
  for (size_t i = 0; i < levels.size(); ++i) levels[i]->SetLevel(i ? 12 : 0, i != 0);
  bool isOn = false;
  // The assignment flips the flag before passing it, so the buttons alternate, starting with on.
  for (const auto& button : object().all<SelectableButton>()) button->Init(isOn = !isOn, {});
  for (const auto& pad : object().all<CopyPad>()) pad->Init("#KESTROW7", "Player ");
}
