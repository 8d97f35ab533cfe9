// Tests animations for which other code waits, or that are shown more than once.
#include <gtest/gtest.h>

#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/motion/changes.h"
#include "engine/template/template.h"
#include "game/awards/award_anims.h"
#include "game/core/singleton.h"
#include "game/shell/menu/home_page_anim.h"
#include "game/ui/anims/darkening_popup_anim.h"
#include "game/ui/anims/hero_upgrade_text_anim.h"
#include "game/ui/anims/loop_anims.h"
#include "game/ui/slots/rarity_switcher.h"
#include "tests/frames.h"

namespace {
struct Anims : testing::Test {
  template <class T>
  Ref<T> open(const Text& xml) {
    addTemplate("widget", xml);
    auto object = Template("widget").instantiate(Screen::current().canvas());
    return object->get<T>();
  }
  Frames frames;
};
}  // namespace

TEST_F(Anims, AnAwardComesUpAnewEveryTimeItIsShown) {
  auto chest = open<ChestPopup_Anim>(
      "<Object><ChestPopup_Anim/><Object name='bg'/><Object name='itemIco' position='0 50'/><Object "
      "name='shineGlow'/><Label "
      "name='footerInfoText'/></Object>");
  auto part = [&](const char* name) { return chest->object().child(name); };
  constexpr float startOfFall = 1200;
  constexpr double untilBackgroundHasGrown = 0.35, untilItemHasFallen = 0.4;
  for (int showing = 0; showing < 2; ++showing) {
    // First the background grows, and then the item falls into its place.
    frames.run(1);
    EXPECT_FLOAT_EQ(part("itemIco")->position().y, startOfFall);
    EXPECT_FLOAT_EQ(part("shineGlow")->scale().x, 0);
    frames.pass(untilBackgroundHasGrown);
    EXPECT_FLOAT_EQ(part("bg")->scale().x, 1);
    frames.pass(untilItemHasFallen);
    EXPECT_FLOAT_EQ(part("itemIco")->position().y, 50);
    EXPECT_TRUE(chest->IsPlaying());

    // The light and the text go on moving after the animation has ended.
    frames.pass(1);
    EXPECT_FALSE(chest->IsPlaying());
    EXPECT_LT(part("shineGlow")->scale().x, 1);
    EXPECT_NE(part("shineGlow")->rotation(), 0);
    EXPECT_LT(part("footerInfoText")->get<Label>()->alpha(), 1);

    chest->object().setActive(false);
    chest->object().setActive(true);
    EXPECT_FLOAT_EQ(part("shineGlow")->rotation(), 0);
  }
}

TEST_F(Anims, IntrosTellWhenTheyHaveEnded) {
  auto weapon =
      open<WeaponPopup_Anim>("<Object><WeaponPopup_Anim/><Object name='itemIco'/><Object name='valuesCard'/></Object>");
  int ends = 0;

  // The item appears first, and then its values. Together this takes a little more than a second.
  weapon->Init([&] { ++ends; });
  frames.pass(1);
  EXPECT_EQ(ends, 0);
  frames.pass(0.1);
  EXPECT_EQ(ends, 1);

  // The second time, the values don't wait for the item. They appear within 0.3 seconds.
  weapon->StartAnimation();
  frames.pass(0.35);
  EXPECT_EQ(ends, 2);

  auto home = open<HomePage_Anim>(
      "<Object><HomePage_Anim/><Object name='startButton'/><Object name='block1' position='0 30'/></Object>");
  constexpr double homeIntro = 0.6;
  home->CompleteShowAction = [&] { ++ends; };
  frames.pass(homeIntro + 0.05);
  EXPECT_TRUE(home->IsPlaying());  // the small motions that go on after the intro, not the intro itself
  EXPECT_EQ(ends, 3);
  frames.pass(1);
  home->Init();
  EXPECT_FALSE(home->IsPlaying());
  frames.pass(homeIntro - 0.01);  // the block has arrived, and hasn't begun to drift yet
  EXPECT_FLOAT_EQ(home->object().child("block1")->position().y, 30);
}

TEST_F(Anims, WhoeverWaitsForADialogGoesOn) {
  const char* xml = "<Object><DarkeningPopup_Anim/><Object name='bouncingItems'/></Object>";
  auto dialog = open<DarkeningPopup_Anim>(xml);
  auto opened = dialog->FinishTask();

  // The dialog grows for 0.25 seconds.
  frames.pass(0.2);
  EXPECT_FALSE(opened.isDone());
  frames.pass(0.1);
  EXPECT_TRUE(opened.isDone() && dialog->FinishTask().isDone());
  dialog->object().setActive(false);
  dialog->object().setActive(true);
  frames.run(1);
  EXPECT_FLOAT_EQ(dialog->object().scale().x, 1);  // the dialog grows only when it opens for the first time

  dialog = open<DarkeningPopup_Anim>(xml);
  frames.run(2);
  auto closed = dialog->FinishTask();
  dialog->object().destroy();
  frames.run(1);
  EXPECT_TRUE(closed.isDone());
}

TEST_F(Anims, UpgradeNumbersGoBackToTheirPool) {
  addTemplate("number",
              "<HeroUpgradeText_Anim><Object name='hp'><Label name='damageText'/></Object></HeroUpgradeText_Anim>");
  auto pool = makeObject<HeroUpgradeText_Anim::Pool>();
  pool->Spawn("number", Screen::current().canvas());
  for (int i = 0; i < 3; ++i) {
    auto number = pool->Single();
    number->Init({2, 3}, 15'000, [number] { number->Despawn(); });
    EXPECT_EQ(number->object().first<Label>()->text(), "+15K");
    EXPECT_NEAR(number->object().worldPosition().y, 3, 1e-4f);

    // The number rises for 1.5 seconds. Before the end, it has shrunk to nothing.
    frames.pass(1.45);
    EXPECT_TRUE(number->object().isActive());
    EXPECT_NEAR(number->object().child("hp")->scale().x, 0, 1e-4f);
    frames.pass(0.1);
    EXPECT_FALSE(number->object().isActive());
  }
  EXPECT_EQ(Screen::current().canvas().children().size(), 1u);
}

TEST_F(Anims, ABlinkingTextNeverFadesAway) {
  auto text = open<FadeInOut_Anim>("<Label><FadeInOut_Anim/></Label>");
  for (int i = 0; i < 20; ++i) {
    frames.pass(0.7);  // the text has begun to fade by then
    text->object().setActive(false);
    EXPECT_FLOAT_EQ(text->get<Label>()->alpha(), 1);
    text->object().setActive(true);
  }
}

TEST_F(Anims, OneRarityIsShown) {
  auto item = open<RaritySwitcher>(
      "<Object><RaritySwitcher><_rarityObjects _rarityType='common' _switchObjects='#grey'/><_rarityObjects "
      "_rarityType='rare' "
      "_switchObjects='#blue, #shine'/></RaritySwitcher>"
      "<Object name='grey'/><Object name='blue'/><Object name='shine'/></Object>");
  for (auto [rarity, expected] :
       {std::pair{RarityType::rare, "blue shine "}, {RarityType::common, "grey "}, {RarityType::legendary, ""}}) {
    item->Set(rarity);
    Text shown;
    for (const auto& part : item->object().children()) shown += part->isActiveSelf() ? part->name + " " : "";
    EXPECT_EQ(shown, expected);
  }
}
