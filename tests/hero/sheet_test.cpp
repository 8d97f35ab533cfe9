// Tests the hero's page where journeys don't get: with answers that fail or come late, with other players, and what
// is reported to analytics. Some objects have misspelt names in the templates, such as _upgaredeButton.
#include "engine/draw/image.h"
#include "engine/motion/animator.h"
#include "engine/template/styles.h"
#include "engine/ui/button.h"
#include "game/board/fighters/character.h"
#include "game/config/app_settings.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/events/game_event_controller.h"
#include "game/events/spin/spin_answers.h"
#include "game/hero/banners/banner_info.h"
#include "game/hero/banners/banner_progress_block.h"
#include "game/hero/gloves/gloves_progress_block.h"
#include "game/hero/hero_merges.h"
#include "game/hero/hero_requests.h"
#include "game/hero/inventory/upgrade_inventory_row.h"
#include "game/hero/items/item_controller.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/hero/talents/talent_controller.h"
#include "game/player/bonus_player.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/services/ads/ads_manager.h"
#include "game/ui/slots/gloves_slot.h"
#include "game/ui/slots/slot_hooks.h"
#include "tests/running_game.h"

namespace {
// Returns the gloves on the shelf behind the worn pair, which has a slot of its own.
List<Text> ListedGloves() {
  List<Text> keywords;
  for (const auto& slot : RunningGame::Part("_slotContainer")->children()) keywords.push_back(slot->name);
  // The worn pair's slot must be the first child. It is dropped here, so front() of the result is
  // the first pair that the hero doesn't wear.
  EXPECT_EQ(keywords.front(), "_equipSlot");
  keywords.erase(keywords.begin());
  return keywords;
}
}  // namespace

// GoogleTest names a suite after its fixture, so this empty type gives the tests below their name,
// while RunningGame supplies the helpers.
struct HeroScreen : RunningGame {};

TEST_F(HeroScreen, ItemsKeepTheirKindsWhenTheHeroPageLoadsThem) {
  StartOnHeroPage("level 30");
  // The one request shows that the page has loaded from the server, so the kinds below are checked
  // on items after that load.
  ASSERT_EQ(server.received("/hero").size(), 1u);
  EXPECT_EQ(Mine().gadgets.at(0)->AwardType, AwardType::gadget);
  EXPECT_EQ(Mine().equipment.at(0)->AwardType, AwardType::equipment);
  EXPECT_EQ(Mine().jewelry.at(0)->AwardType, AwardType::jewelry);
}

TEST_F(HeroScreen, ABeginnerIsToldWhyGlovesAndBannersStayShut) {
  StartOnHeroPage("level 3");
  // The "gone" steps prove that a tap on a shut slot only shows its reason and opens no popup.
  Play(
      "tap _gloveSlot|see Opens at level 10.|tap _battleBannerSlot|see No banners yet|gone GlovePopup|gone "
      "BattleBannerPopup|gone "
      "_leagueButton");
  EXPECT_EQ(Part("_artifactContainer")->children().size(), 4u);
}

TEST_F(HeroScreen, ATalentChangesOnlyWithItsAnswer) {
  List<Text> heard;
  EventController::TalentAction.add([&](TalentStatData& data) {
    // The fields are the action, the talent, its level, the number of upgrades and the points
    // left. With 3 points and one upgrade of "block" to level 1, this gives "upgrade block 1 1 2".
    heard.push_back(fmt::format("{} {} {} {} {}", data.action, data.talent_name, data.talent_level, data.upgrade_count,
                                data.shard_balance));
  });
  // The handler holds a reference to the local list "heard", but TalentAction outlives the test.
  // The handler must therefore go at the end of the scope, also when a check ends the test early.
  AtScopeExit forget([] { EventController::TalentAction.clear(); });
  StartOnHeroPage("level 2|give talent_pts:3");
  server.script("/hero/talent_upgrade", ScriptedAnswer::error("no_talents"));
  Play("tap talent_tab|tap _upgaredeButton|pass 1");
  // After the refusal all 3 points are still free and the count of upgrades is still 0, so nothing
  // was changed ahead of the answer.
  EXPECT_EQ(Mine().profile->TalentsFree(), 3u);
  EXPECT_EQ(TalentController::TalentUpgrade(), 0);

  // The player has left the page when this answer arrives.
  server.script("/hero/talent_upgrade", {.delay = 1});
  Play("tap _upgaredeButton");
  PopupManager::CloseAll();
  // The wait is longer than the answer's delay of 1 second, so the answer arrives after the popups
  // have closed.
  frames.pass(2);
  EXPECT_EQ(Mine().TalentData.GetTalentData(5)->level, 1);
  // One entry for two taps: the refused upgrade must not be reported.
  EXPECT_EQ(heard, List<Text>{"upgrade block 1 1 2"});
}

TEST_F(HeroScreen, AVisitToAStrangerLeavesThePlayersOwnAlone) {
  StartOnHeroPage("level 30|give talent_pts:5");
  Play("tap talent_tab|wait TalentPage");

  // The red dot for talents must stay until the player sees his own talents again.
  IndicatorController::AddSave(IndicatorMainType::talents);
  // Both numbers are taken before the visit. The health must be the same after it, and the points
  // spent must rise only with the player's own upgrade.
  auto health = Mine().BonusPlayer->FullHealth();
  auto spent = Mine().profile->tal_used_pts;
  Visit("60");
  // The stranger's data is kept here, so that it can still be compared after his popup has closed.
  auto stranger = HeroSendServerData::GetReceive();
  auto hisSpent = stranger->profile->tal_used_pts;
  // The tabs are named with their popup, because the player's own page has a talent_tab too.
  // Looking at the stranger's talents must not put out the player's red dot.
  Play("tap HeroPopup/talent_tab|tap HeroPopup/overview_tab");
  EXPECT_TRUE(IndicatorController::IsSignal<TalentsIndicatorSignal>());
  Play("tap closeButton");  // now the player's own talents are on the page again
  EXPECT_FALSE(IndicatorController::IsSignal<TalentsIndicatorSignal>());
  EXPECT_EQ(Mine().BonusPlayer->FullHealth(), health);

  // This upgrade comes after the visit, when a page that still held the stranger's data would
  // spend his points and not the player's.
  Play("tap talent_14|tap talent_54|tap _upgaredeButton");
  EXPECT_GT(Mine().profile->tal_used_pts, spent);
  EXPECT_EQ(stranger->profile->tal_used_pts, hisSpent);
}

TEST_F(HeroScreen, OnlyAnotherPlayersGlovesMarkTheStarsOfThePlayersOwn) {
  StartOnHeroPage("level 30|give gloves:6");
  // First the player's own gloves 6 are shown, where a mark for his own stars would tell nothing
  // new.
  slotHooks.ShowInfoGloves(AppSettings::Gloves()->GetById(6));
  Play("wait GlovesInfoPopup/StarsLevelPad|gone ownMark|tap closeButton");

  // The other hero wears the same gloves 6 that the player owns, so the popup has the player's
  // stars to mark beside his.
  server.script(
      "/hero/user_profile",
      {.body = R"({"profile": {"nick": "Other", "level": 30, "gloves_id": "6"}, "gloves": [{"id": 6, "lvl": 1}]})"});
  Visit("7");
  Play("tap HeroPopup/_gloveSlot|wait GlovesInfoPopup/ownMark");
}

TEST_F(HeroScreen, TheOverviewTellsWhatThePlayerWouldHaveMoreOrLess) {
  // Talents are written as id:level. The player has talent 5 at level 3 and talent 7 at level 1,
  // and the other hero has 5 at level 1, 6 at level 2 and 7 at level 1. The rows for block, dodge
  // and critical chance below follow from these.
  StartOnHeroPage("level 1|set main.tal_data 5:3:,7:1:");
  server.script("/hero/user_profile",
                {.body = R"({"profile": {"nick": "Other", "level": 1, "health": 1000, "damage": 66, "gloves_id": "0"},
                                                   "tal_data": "5:1:,6:2:,7:1:,46:5:"})"});
  Visit("7");
  Play("wait _ownDamageText|tap HeroPopup/overview_tab|see This hero");
  EXPECT_EQ(TextsOf("main_damage"), "TOTAL DAMAGE|66");
  // The other hero's talent against rivals leaves the player 446 of his 470 health, which is 554 less than 1000.
  EXPECT_EQ(TextsOf("main_health"), "TOTAL HEALTH|1000|You|446|-554");
  // The other hero's value comes first, then the player's, then the player's minus the other's: 3%
  // - 1% = +2%. For dodge it is 0% - 2% = -2%.
  EXPECT_EQ(TextsOf("block"), "BLOCK CHANCE|Chance to take 50% off a blow|1%|3%|+2%");
  EXPECT_EQ(TextsOf("dodge"), "DODGE CHANCE|Chance that a blow misses|2%|0%|-2%");
  // Both have the same level of this talent, so the row ends without a difference.
  EXPECT_EQ(TextsOf("crit_chance"), "CRITICAL CHANCE|Chance to hit 50% harder|1%|1%");

  Play("tap closeButton");
  // On a visit to himself the player has nobody to be compared with. His health is the full 470
  // again, because no rival's talent lowers it.
  Visit(Mine().profile->id);
  Play("gone _ownDamageText|tap HeroPopup/overview_tab|gone own");
  EXPECT_EQ(TextsOf("main_health"), "TOTAL HEALTH|470|470 from Home\n+ 0 from gear");
}

TEST_F(HeroScreen, ThePagePointsOutNoUpgradeThatIsStillLocked) {
  constexpr int upgradeLevel = 12;
  // The level is one below the upgrade's, and there are plenty of tokens, so only the level can
  // hold the upgrade back.
  StartOnHeroPage(fmt::format("level {}|set main.profile.gadget_tokens 1000", upgradeLevel - 1));

  // The new gadget is weaker than the worn one. It lights the indicator of the slot.
  auto worn = Mine().GetEquipGadget(FigureType::fire);
  ASSERT_TRUE(worn);
  // This is a copy, so the changes below leave the worn gadget as it is.
  auto weaker = make<ItemData>(*worn);
  weaker->is_wearing = false;
  weaker->is_new = true;
  weaker->damage = 1;
  Mine().gadgets = {worn, weaker};
  // Without equipment and jewels, only gadgets can light a tip or an upgrade on the page.
  Mine().equipment.clear();
  Mine().jewelry.clear();

  Play("tap homeTab|tap heroTab|wait _tipSwitch|gone upgradeWord");
  // Only the level changes. Leaving the page and coming back makes it choose again, and now the
  // upgrade's word takes the place of the tip, although the weaker gadget is still new.
  Mine().profile->level = upgradeLevel;
  Play("tap homeTab|tap heroTab|wait upgradeWord|gone _tipSwitch");
}

TEST_F(HeroScreen, AStrangerWhoCantBeLoadedLeavesNoOverlay) {
  StartOnHeroPage("level 5");
  // No player has this id. The page must drop both the panel that covers the screen and the popup.
  run(MainController::Instance().OnClickHero("no such sailor"));
  Play("pass 1|gone screenPanel|gone HeroPopup");
}

TEST_F(HeroScreen, GlovesAreListedOwnFirstAndAnEventsOnlyWhileItIsOn) {
  constexpr int harbour = 0, crab = 6, moonlit = 10, longRound = 11;  // the ids of gloves
  StartOnHeroPage(fmt::format("level 10|give gloves:{};gloves:{}", crab, longRound));
  // The worn pair has its own slot, so "harbour" must be missing from the list until another pair
  // is put on.
  SetFromWearGloves(Mine(), harbour);
  Mine().current_event->SetGlovesId(moonlit);
  Play("tap _gloveSlot|wait GlovePopup");
  auto listed = ListedGloves();
  // The two owned pairs, 6 and 11, come before "storm", which the player doesn't own. Only the
  // start of the list is compared.
  EXPECT_EQ(List<Text>(listed.begin(), listed.begin() + 3), (List<Text>{"crab", "long_round", "storm"}));

  // The hero wears "harbour". "pen_pal" is switched off. The other two belong to events that aren't on.
  for (const auto* absent : {"harbour", "pen_pal", "moonlit", "chimney"}) EXPECT_FALSE(listed.has(absent)) << absent;

  Scoped isOn(GameEventController::IsAvailable, true);
  // The popup is closed and opened again, so that its list is made with the event on. Then "crab"
  // is put on, which sends "harbour" back to the list and takes "crab" out of it.
  Play("tap closeButton|tap _gloveSlot|tap moonlit|see Visit event|tap crab|tap _equipButton|wait _eqipedLabelSwitch");
  listed = ListedGloves();
  EXPECT_EQ(listed.front(), "harbour");
  EXPECT_FALSE(listed.has("crab"));
  EXPECT_FALSE(listed.has("chimney"));
}

TEST_F(HeroScreen, GlovesDontAskForRubiesThatWereBoughtInTheShop) {
  StartOnHeroPage("level 10|set main.profile.ruby 1");
  Play("tap _gloveSlot|wait GlovePopup|tap oven|see more rubies|tap _buyButton|wait ShopPopup");
  // The rubies are set while the shop is open, as if bought there. The popup beneath it must
  // notice them when the shop closes.
  Mine().profile->ruby = 100000;
  Play("tap closeButton|gone ShopPopup");
  EXPECT_EQ(Part("_priceText")->get<Label>()->text(), "New gloves");
}

TEST_F(HeroScreen, AStarForTheWornGlovesRenewsTheirPerks) {
  StartOnHeroPage("level 10|set main.profile.ruby 100000");
  // The first purchase brings the gloves, which are then put on. The second one, below, brings a
  // star for the same pair while it is worn.
  Play("tap _gloveSlot|wait GlovePopup|tap oven|tap _buyButton|pass 3|tap AwardScreen|pass 0.5|tap _equipButton");
  Play("wait _eqipedLabelSwitch");
  Text perksBefore = TextsOf("_perkBlock");

  Play("tap _buyButton|pass 3|tap AwardScreen|pass 0.5");
  EXPECT_NE(TextsOf("_perkBlock"), perksBefore);
}

TEST_F(HeroScreen, GlovesOfAnEventShowTheirMaterial) {
  StartOnHeroPage("level 30|until moon inprogress");
  Play("tap _gloveSlot|wait GlovePopup|tap moonlit|wait _eliteRowInfo/_iconImage");
  EXPECT_TRUE(
      printValue(Part("_eliteRowInfo")->find("_iconImage")->get<Image>()->sprite()).contains("gloves_resource_moon"));
}

TEST_F(HeroScreen, AnUpgradeForAVideoStaysDimWithoutOneAndStaysLockedAtThePlayersLevel) {
  // Health is at level 9 for a player of level 10, so exactly one upgrade is left. Without coins,
  // a video is the way to get it.
  Start("level 10|set main.profile.coins 0|set main.profile.health_level 9");
  Play("wait MainHomePage 20|pass 1");
  auto row = Part("_hitpointUpgradeRow")->get<UpgradeInventoryRow>();
  auto button = row->GetAdsButton()->get<Image>();
  AdsManager::AvailableAction(false);  // dims the button
  auto dim = button->color();
  // Filling the row again must not brighten the button while there is no video.
  row->InitHitpointUpgrage(MainServerData::Own());
  EXPECT_EQ(button->color(), dim);

  AdsManager::AvailableAction(true);
  Play("tap _hitpointUpgradeRow/_adsButton|wait _adsButton/lock");
  // The news that a video is ready comes again after the lock. It must not give the locked button
  // its bright colour back.
  AdsManager::AvailableAction(true);
  EXPECT_EQ(button->color(), styleColor("locked_tint"));
  Play("tap _hitpointUpgradeRow/_adsButton|see level 11");
  // The second tap only names the level that is needed, and sends no request.
  EXPECT_EQ(server.received("/hero/upgrade_health").size(), 1u);
}

TEST_F(HeroScreen, AfterTheGlovePopupTheHeroOfTheMenuIsHiddenAndOutOfHisPose) {
  StartOnHeroPage("level 10");
  const auto& hero = *MainController::Instance().Character();
  // The popup is closed once soon after it opens and once after 2 seconds, because the hero must
  // leave his pose in both cases.
  for (const auto* wait : {"pass 0.2", "pass 2"}) {
    Play("tap _gloveSlot|wait GlovePopup|" + Text(wait) + "|tap closeButton|pass 2");
    ASSERT_TRUE(hero.Body());
    EXPECT_FALSE(hero.Body()->isActive());
    EXPECT_FALSE(hero.animator->flag("idle_glove")) << wait;
  }
}

TEST_F(HeroScreen, PerksOfAllGlovesAreListedTogetherAndSoAreThoseOfAllBanners) {
  StartOnHeroPage(
      R"(level 10|set main.gloves [{"id":8,"lvl":3},{"id":1,"lvl":2}]|set main.banners [{"id":4,"lvl":2},{"id":6,"lvl":0}])");
  Play("tap _gloveSlot|tap _perksButton|wait OverviewPerksPopup");
  // Each perk is followed by the gloves that give it and its value. A pair with two perks is
  // listed under both.
  EXPECT_EQ(TextsOf("_collectedContainer"),
            "ELECTRO DAMAGE|Storm Mitts|15%|EXTRA DAMAGE|Champion's Gloves|10%|EXTRA HEALTH|Champion's Gloves|10%");
  auto missingPerks = TextsOf("_uncollectedContainer");
  EXPECT_FALSE(missingPerks.contains("%"));
  EXPECT_FALSE(missingPerks.contains("COINS PER OPPONENT")) << "Nobody can get the gloves with this perk.";
  Play("tap closeButton|tap closeButton|tap _battleBannerSlot|tap _perksButton|wait BattleBannerPerksPopup");
  // Two banners were given, but one has level 0, and only one perk is listed as collected.
  EXPECT_EQ(TextsOf("_collectedContainer"), "EXTRA HEALTH|Sun banner|6%");
}

TEST_F(HeroScreen, NewThingsAreNewUntilTheyAreLookedAt) {
  StartOnHeroPage("level 10|give banner:3;banner:5;skin:diver");
  SaveIndicatorSettingData::SaveBanner(5);
  SaveIndicatorSettingData::SaveSkin("diver");
  Play("tap skins_tab|wait skin_diver/_indicator|tap skin_diver|gone skin_diver/_indicator");
  EXPECT_FALSE(SaveIndicatorSettingData::HasSkins());
  // The skin Pip is listed once, although the player owns it and it is also free for everybody.
  EXPECT_EQ(Part("_characterBlock")->all<SkinCharacterItem>().size(), 3u);

  Play("tap hero_tab|tap _battleBannerSlot|wait BattleBannerPopup");
  // Opening the popup isn't enough: the signal stays until the new banner itself is shown.
  EXPECT_TRUE(IndicatorController::IsSignal<BannerNewSignal>());
  Play("tap _notificationSwitch|see Storm banner");
  EXPECT_FALSE(IndicatorController::IsSignal<BannerNewSignal>());
}

TEST_F(HeroScreen, ALatePortraitStaysOffATileThatHasMovedOn) {
  StartOnHeroPage("level 2");
  // The portrait must not be loaded yet, or it couldn't come late.
  ASSERT_FALSE(ItemController::GetPlayer("baker"));
  auto tile = Part("_skinSelect")->get<SkinCharacterItem>();
  auto icon = tile->object().find("_icon")->get<Image>();
  tile->Init("baker");
  // The tile moves on at once, before the first portrait can arrive. The 2 seconds below give that
  // portrait time to come and be ignored.
  tile->Init("male");
  frames.pass(2);
  EXPECT_EQ(icon->sprite().path(), "portraits/male");
  // For an unknown hero the tile must end with no portrait and must also stop showing that it
  // loads.
  tile->Init("nobody");
  Play("pass 1|gone _skinSelect/_icon|gone _skinSelect/_loadingIcon");
}

TEST_F(HeroScreen, BarsTellHowFarTheNextStarIs) {
  StartOnHeroPage("level 20|set main.profile.resources_cnt 12");
  auto& page = *Part("heroPage");
  auto scraps = TemplateOf<GlovesProgressBlock>("Prefabs/Hero/Gloves/GlovesProgressBlock").instantiate(page);
  // The block gets a name of its own, by which TextsOf() finds it on the page.
  scraps->object().name = "scraps";
  scraps->SetProgress(nullptr, ResourceType::gloves_resource);
  EXPECT_EQ(TextsOf("scraps"), "12|/|30");

  auto pulls = TemplateOf<BannerProgressBlock>("Prefabs/Hero/Banners/BannerProgressBlock").instantiate(page);
  pulls->object().name = "pulls";
  Mine().current_event->banner_id = "3";
  SpinPack fair;
  fair.banner_spins = 7;  // shown until AddProgressValue() sets the new number
  // A banner with all three stars has a full bar.
  for (auto [stars, shown] : {std::pair{0, "9|/|15"}, {1, "9|/|40"}, {3, "90|/|90"}}) {
    Mine().EventBanner()->lvl = stars;
    pulls->Init(MainServerData::Own(), fair);
    // The number replaces the 7 and isn't added to it, so the bar shows 9 and not 16. With 0 stars
    // the goal is 15, and with 1 star it is 40.
    pulls->AddProgressValue(9);
    EXPECT_EQ(TextsOf("pulls"), shown);
  }
}
