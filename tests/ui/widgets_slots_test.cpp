// Tests the slots for items and awards, and the rows that contain them.
#include <gtest/gtest.h>

#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/ui/button.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/core/enum_extensions.h"
#include "game/core/singleton.h"
#include "game/net/receive_data.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/slots/setter_resource_slot.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/slots/slot_container.h"
#include "game/ui/slots/slot_hooks.h"
#include "game/ui/widgets/tooltip.h"
#include "tests/frames.h"

namespace {
struct Slots : testing::Test {
  Slots() {
    row = canvas().addChild("row")->add<SlotContainer>();
    Template("Prefabs/UI/tooltip").instantiate(canvas());
  }
  ~Slots() override {
    slotHooks = {};
    ResetSingletons();
  }

  static SceneObject& canvas() { return Screen::current().canvas(); }
  // Taps the slot. Returns the text of its tooltip, or an empty text if there is none.
  static Text tap(const Ref<ISlot>& slot) {
    if (auto button = slot->get<Button>()) button->onClick();
    auto shown = Tooltip::Instance()->object().child("_switch");
    if (!shown->isActiveSelf()) return "";
    Tooltip::Instance()->pressed({});
    return shown->first<Label>(true)->text();
  }
  static Text count(const Ref<ResourceSlot>& slot) {
    auto label = slot->object().find("_countText");
    return label->isActiveSelf() ? label->get<Label>()->text() : "-";
  }
  static Sprite icon(const Ref<ISlot>& slot, const char* name = "_icon") {
    auto image = slot->object().find(name);
    return image->isActive() ? image->get<Image>()->sprite() : Sprite();
  }
  Ref<ResourceSlot> preview(const Text& line) {
    row->Create(make<ChestInfoAward>(line), 1);
    return dynamic_cast<ResourceSlot*>(row->Slots().back().get());
  }

  Frames frames;
  Ref<SlotContainer> row;
};
}  // namespace

TEST_F(Slots, EveryAwardHasASlotExceptTheListedOnes) {
  const Text without =
      "none equipment_upgrade gadget_upgrade premium talent_pts damage_level health_level empower_gadget "
      "empower_equipment "
      "mainbase_mine_upg "
      "mainbase_capacity_upg valor_marks hunt_pass_common hunt_pass_premium event_tickets gadget_tokens_gold_dollar "
      "gloves_resource free_open artifact equipment_tokens_dollar gadget_tokens_dollar equipment_tokens_gold_dollar "
      "arena_tickets "
      "rating_boosters banner free_spins airstrikes resource gloves_done keys "
      "path_master tower_new_path tower_line_damage trophies collection_banner collection_gloves jewelry "
      "legendary_jewelry "
      "legendary_parts ";
  Text missing;
  for (auto type : EnumExtensions::Values<AwardType>()) {
    auto slot = row->Create(type, 5);
    if (!slot) missing += nameOf(type) + " ";
    else EXPECT_EQ(slot->AwardType, type);
  }
  EXPECT_EQ(missing, without);

  GameSlot::EventSlot = [](AwardType) { return Template("Prefabs/Slots/tickets"); };
  slotHooks.EventResourceName = [](AwardType type) { return nameOf(type) + " of the moon"; };
  EXPECT_EQ(tap(row->Create(AwardType::event_tickets, 3)), "event_tickets of the moon");
  GameSlot::EventSlot = {};
}

TEST_F(Slots, SlotsTellTheirAmountAndWhatTheyAre) {
  auto coins = row->Create(AwardType::coins, 0);
  EXPECT_EQ(count(coins), "-");
  EXPECT_EQ(tap(coins), "RESOURCE.COINS_NAME");
  coins->SetCount(12'346);
  EXPECT_EQ(count(coins), "12.35K");
  EXPECT_EQ(count(row->Create(AwardType::jewelry_item, 4)), "-");  // a single jewel has no number

  auto opened = ChestType::none;
  slotHooks.ShowInfoChest = [&](ChestType type) { opened = type; };
  EXPECT_EQ(count(row->Create(ChestType::premium, 1)), "-");
  auto chests = row->Create(ChestType::premium, 3);
  EXPECT_EQ(count(chests), "3");
  EXPECT_EQ(icon(chests), IconSetting::Icons().chestIcon.Get(ChestType::premium));
  EXPECT_EQ(tap(chests), "");
  EXPECT_EQ(opened, ChestType::premium);

  // A booster that is missing in the configuration still has its description.
  auto hammer = row->Create(BoosterType::hammer, 2);
  EXPECT_EQ(tap(hammer), "Booster.hammer_descr");
  EXPECT_EQ(icon(hammer), IconSetting::Icons().boosters.Get(BoosterType::hammer));
  auto stone = ResourceSlot::CreateTowerStone(canvas(), TowerType::ice_stone, 7);
  EXPECT_EQ(tap(stone), "RESOURCE.ICE_STONE_NAME");
}

TEST_F(Slots, AChestsItemAppearsOnceItsPictureIsThere) {
  // The slot stays hidden until the test sets the picture.
  Later<Sprite> picture;
  slotHooks.GadgetIcon = [&](Text, RarityType) -> Task<Sprite> {
    return [](this auto, Later<Sprite> picture) -> Task<Sprite> { co_return co_await picture; }(picture);
  };
  auto gadget = preview("gadget:rare:fire:lantern");
  ASSERT_TRUE(gadget);
  frames.run(2);
  EXPECT_FALSE(gadget->object().isActive());
  picture.set(Sprite("items/gadget_lantern"));
  frames.run(1);
  EXPECT_TRUE(gadget->object().isActive());
  auto item = gadget->object().find("_itemSlot")->get<SkillGradientSlot>();
  EXPECT_EQ(icon(item, "_iconImage"), Sprite("items/gadget_lantern"));

  // If the gadget's picture is missing or can't be loaded, the slot shows the sign of its element.
  for (bool fails : {false, true}) {
    slotHooks.GadgetIcon = [fails](Text, RarityType) -> Task<Sprite> {
      return [](this auto, bool fails) -> Task<Sprite> {
        co_await nextFrame();
        if (fails) throw std::runtime_error("no connection");
        co_return Sprite();
      }(fails);
    };
    auto empty = preview("gadget:rare:fire:lantern");
    frames.run(2);
    EXPECT_TRUE(empty->object().isActive());
    auto item = empty->object().find("_itemSlot")->get<SkillGradientSlot>();
    EXPECT_TRUE(item->IsEmpty());
    EXPECT_EQ(icon(item, "_iconEmptyImage"), IconSetting::Icons().skills.GetIconByFigure(FigureType::fire));
  }

  // The row is emptied before the picture of its slot has arrived. The late picture must be ignored.
  auto late = preview("gadget:rare:fire:lantern");
  row->RemoveAll();
  frames.run(3);
  EXPECT_FALSE(late);

  // If the settings have no icon for a type of award, the slot keeps the icon of its template.
  auto tickets = preview("tickets:20");
  EXPECT_EQ(icon(tickets), Sprite("resources/tickets"));
}

TEST_F(Slots, AnOffersGoodsHaveTheAmountsThatTheServerSends) {
  auto info = make<OfferInfo>();
  for (const char* goods : {"coins:x:1500", "ruby:250", "booster:hammer:2", "talents", "gadget_rare"})
    info->goodsMinies.push_back(make<GoodsMiniData>(goods));
  auto offer = make<Offer>();
  offer->buffer = R"({"coins":[{"coins":2000}]})";
  offer->Init();

  auto goods = canvas().addChild("goods")->add<SetterResourceSlot>();
  auto shown = [&] {
    Text all;
    for (const auto& slot : goods->object().all<ResourceSlot>())
      all += nameOf(slot->AwardType) + " " + std::to_string(slot->Count) + ", ";
    return all;
  };

  // The server's offer has another number of coins than the settings. "talents" has no slot. "gadget_rare" becomes
  // `gadget_quipment_rare`, a fixed key in spite of its spelling.
  goods->InitGoodsMini(info, offer);
  EXPECT_EQ(shown(), "coins 2000, ruby 250, booster 2, gadget_quipment_rare 1, ");
  goods->InitGoodsMini(info, nullptr);
  EXPECT_EQ(shown(), "coins 1500, ruby 250, booster 2, gadget_quipment_rare 1, ");
}

TEST_F(Slots, OneSlotOfARowIsSelected) {
  auto make = [&] { return row->Create<SkillGradientSlot>("Prefabs/Slots/gadget"); };
  auto first = make();
  auto second = make();
  auto third = make();

  // Returns a letter for each slot: "x" if it is selected, else ".".
  auto selected = [&] {
    Text all;
    for (const auto& slot : row->Slots()) all += slot->object().find("_selectSwitch")->isActiveSelf() ? "x" : ".";
    return all;
  };

  // GetLastSlot() returns the selected slot. If none is selected, it returns the row's last filled slot.
  EXPECT_EQ(row->GetLastSlot(), third);
  row->ShowLastSlot();  // does nothing, because no slot is selected
  EXPECT_EQ(selected(), "...");
  row->ShowSelect(second);
  EXPECT_EQ(selected(), ".x.");
  EXPECT_EQ(row->GetLastSlot(), second);
  row->ShowSelect(nullptr);
  EXPECT_EQ(selected(), "...");

  row->ShowSelect(third);
  row->RemoveSlot(row->Slots()[2]);
  row->ShowLastSlot();  // this slot has been removed
  EXPECT_EQ(selected(), "..");
  EXPECT_EQ(row->GetLastSlot(), second);

  // Empty slots don't count.
  second->SetEmpty(true);
  EXPECT_EQ(row->GetLastSlot(), first);
  first->SetEmpty(true);
  EXPECT_FALSE(row->GetLastSlot());

  row->RemoveAll();
  frames.run(1);
  EXPECT_EQ(row->object().children().size(), 0u);
}

TEST_F(Slots, ASlotShowsOnlyThePartsThatFitItsState) {
  auto slot = row->Create<SkillGradientSlot>("Prefabs/Slots/gadget");

  // Returns the names of the parts that are switched on. `_iconEmptyImage` lies in `emptySwitch`, so the player
  // sees it only if both are on.
  auto marks = [&] {
    Text all;
    for (const char* mark : {"_iconImage", "_startGradient", "emptySwitch", "_iconEmptyImage", "_selectSwitch",
                             "_lockSwitch", "_completeSwitch", "_progressBar"})
      if (slot->object().find(mark)->isActiveSelf()) all += Text(mark) + " ";
    return all;
  };

  slot->SetIcon(Sprite("items/gadget_coil"));
  EXPECT_EQ(marks(), "_iconImage _startGradient _iconEmptyImage ");

  slot->SetProgressMaxValue(10);
  slot->ShowComplete(false);  // so the progress bar appears instead
  slot->SetSelect(true);
  EXPECT_EQ(marks(), "_iconImage _startGradient _iconEmptyImage _selectSwitch _progressBar ");

  // An empty slot shows neither an item nor its progress, and can't be selected.
  slot->SetSelect(false);
  slot->SetEmpty(true);
  slot->SetSelect(true);
  slot->SetEmptyIcon({});
  EXPECT_EQ(marks(), "emptySwitch ");
  slot->SetEmpty(false);  // the picture appears again when the next one is set
  EXPECT_EQ(marks(), "_startGradient ");

  // A locked slot looks empty, and has a lock.
  slot->SetLock();
  EXPECT_EQ(marks(), "emptySwitch _lockSwitch ");
  slot->Init();
  EXPECT_EQ(marks(), "_iconImage _startGradient ");
}
