#include "engine/ui/input.h"
#include "game/awards/award_controler.h"
#include "game/battle/battle_answers.h"
#include "game/config/app_settings.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/shop/chests/chest_popups.h"
#include "game/shop/offers/offer_card.h"
#include "game/shop/offers/offer_controller.h"
#include "game/shop/offers/offer_popups.h"
#include "game/shop/shelves/resource_slots.h"
#include "game/shop/shop_controller.h"
#include "game/shop/shop_requests.h"
#include "game/ui/slots/resource_slot.h"
#include "game/ui/slots/slot_container.h"
#include "server/common/prizes.h"
#include "tests/running_game.h"

namespace {
// Returns whether the player may get this award if the shop has shown this slot. The slot may leave open what
// exactly the player gets:
//
//   award                     slots that may show it
//   a rare jewel              rare_jewelry
//   a rare gadget             gadget, gadget_random_rare
//   3 boosters of any kind    booster_random with the count 3
//   500 coins                 coins with the count 500
bool Promises(const ResourceSlot& slot, const AwardItem& award) {
  auto kind = award.AwardType;
  if (kind == AwardType::jewelry) return nameOf(slot.AwardType) == award.data->rarity + "_jewelry";

  bool isItem = static_cast<bool>(award.data);
  if (isItem) {
    auto randomItem = Enums::GetExtRandomType(kind, award.data->RarityType());
    return slot.AwardType == kind || slot.AwardType == randomItem;
  }

  auto shownKind = kind == AwardType::booster ? AwardType::booster_random : kind;
  return slot.AwardType == shownKind && slot.Count == award.Value();
}

struct Shop : RunningGame {
  void Enter(const Text& shelf) {
    StartOnHeroPage("level 24|set main.profile.ruby 2000");
    Play("tap shopTab|wait ShopChestSlot|tap " + shelf + "Shelf");
  }
  static MainPack& Main() { return *MainServerData::Own(); }
  // Lets the client handle this answer. The request doesn't matter, because any answer can contain offers.
  static void Announce(const Text& json) { ASSERT_TRUE(ShopClaimStarServerData::Instance().Deserialize(json)); }
  // Returns the JSON of an offer that ends after this many seconds.
  static Text TimedOffer(int id, int seconds = 600) {
    return fmt::format(R"({{"off_type":"trigger","off_id":{},"time_left":{},"exp_time":{}}})", id, seconds,
                       Main().ServerTime() + seconds);
  }
  static List<int> Ids(const OfferController::Offers& offers) {
    List<int> ids;
    for (const auto& data : offers) ids.push_back(data->offer->off_id);
    return ids;
  }
};

TEST(ShopState, APriceThatDoesNotReadIsNotForSale) {
  const std::pair<Text, ResourceType> cases[] = {{"ads,3", ResourceType::ads},      {"coins,1500", ResourceType::coins},
                                                 {"gems,10", ResourceType::none},   {"ruby", ResourceType::none},
                                                 {"ruby,many", ResourceType::none}, {"", ResourceType::none}};
  for (const auto& [price, currency] : cases)
    EXPECT_EQ(ShopTokensOffer{.price_format = price}.BuyType(), currency) << price;
}

// `gloves_done` is the number of chests since the last star of the chest's gloves. If an answer has several such
// numbers, the last one counts. Init() adds the awards in `items_arr`, here some coins, to `items`.
TEST(ShopState, AChestChangesOnlyWhatItsAnswerTells) {
  auto shop = readAnswer<ShopPack>(
      R"({"rb_spent":40,"ads_chest_i":2,"chests_special":[{"chest_key":"predator","gloves_done":1}]})");
  auto answer = readAnswer<BuyChestPack>(
      R"({"rb_stars":3,"items":[{"type":"gloves_done","value":"4"},{"type":"gloves_done","value":"7"}],
      "items_arr":[{"key":"chest","data":"[{\"type\":\"coins\",\"value\":\"5\"}]"}]})");
  answer->Init();
  EXPECT_EQ(answer->items.back()->AwardType, AwardType::coins);
  shop->SetFromBuyChest(*answer, ChestType::warrior);
  EXPECT_EQ(shop->chests_special[0]->gloves_done, 1u);
  shop->SetFromBuyChest(*answer, ChestType::predator);
  EXPECT_EQ(shop->chests_special[0]->gloves_done, 7u);
  EXPECT_EQ(shop->rb_spent, 40u);
  EXPECT_EQ(shop->rb_stars, 3u);
  EXPECT_EQ(shop->ads_chest_i, 2);
}

TEST_F(Shop, ADoubleTapAndALostAnswerBuyOnce) {
  Enter("resoureces");
  server.script("/shop/buy_coins", {.delay = 0.5, .cut = true});

  // The player taps three times: twice in the same frame, and again a little later.
  auto button = Screen::current().canvas().find("coins_1")->find("_buyButton");
  auto place = Screen::current().toPixels(button->worldBox().centre());
  frames.pass(0.4);
  input.tap(place);
  input.tap(place);
  frames.pass(0.1);
  input.tap(place);
  frames.pass(0.1);
  Play("wait ScreenResourcePopup 20");

  // The client has sent one purchase, and has repeated it after the lost answer.
  auto sent = server.received("/shop/buy_coins");
  ASSERT_EQ(sent.size(), 2u);
  EXPECT_EQ(sent[0].key, sent[1].key);
  EXPECT_EQ(server.player.main.profile->ruby, 1960u);
  EXPECT_EQ(Main().profile->ruby, 1960u);
  EXPECT_EQ(Main().profile->coins, server.player.main.profile->coins);
}

// The server has sold the coins, but its answer is lost. The player taps again before the client shows the new
// amount.
TEST_F(Shop, ASecondTapAfterALostAnswerBuysOnce) {
  constexpr int triesOfRequest = 4;
  Enter("resoureces");
  server.script("/shop/buy_coins", {.cut = true}, triesOfRequest);
  server.script("/main", {.delay = 4});
  Play("tap coins_1/_buyButton|pass 3");
  EXPECT_EQ(server.player.main.profile->ruby, 1960u);
  EXPECT_EQ(Main().profile->ruby, 2000u);
  Play("tap coins_1/_buyButton|wait ScreenResourcePopup");
  for (double later : {0, 5}) {
    frames.pass(later);
    EXPECT_EQ(server.player.main.profile->ruby, 1960u);
    EXPECT_EQ(Main().profile->ruby, 1960u);
    EXPECT_EQ(Main().profile->coins, server.player.main.profile->coins);
  }
}

// The chest's popup must have a slot for everything that can be in the chest. What the player gets must be one of
// these things, in the amount that the slot shows.
TEST_F(Shop, AChestHoldsWhatItsContentsPromise) {
  StartOnHeroPage("level 24");
  for (const auto& chest : AppSettings::Chests()->items) {
    auto type = chest->ChestType;
    if (type == ChestType::moon) continue;  // its slots come with its event
    SCOPED_TRACE(chest->chest_key);
    AwardControler::ShowInfoChest(type);
    Play("wait ChestInfoPopup");
    auto squares = Part("_awardContainer")->first<SlotContainer>()->GetSlots<ResourceSlot>();
    EXPECT_EQ(squares.size(), chest->infoAwards.size());
    for (int opened = 0; opened < 10; ++opened)
      for (const auto& award : loot(server, type))
        EXPECT_TRUE(std::ranges::any_of(squares, [&](const auto& square) { return Promises(*square, *award); }))
            << nameOf(award->AwardType);
    Play("tap closeButton|gone ChestInfoPopup");
  }
}

// RequestTest() gives an invented answer, with which developers try out the screens. The second jewel in it
// completes a collection, which brings gloves.
TEST_F(Shop, TheInventedAnswerOfAJewelBoxHasEveryKindOfPrize) {
  Text kinds;
  for (const auto& award : frames.result(JewelryBoxOpenServerData::RequestTest())->prize_ret)
    kinds += nameOf(award->AwardType) + " ";
  EXPECT_EQ(kinds, "jewelry_tokens coins jewelry legendary_part jewelry collection_gloves ");
}

TEST_F(Shop, AfterOddAnswersNothingStaysLockedAndThePriceIsReportedAsZero) {
  Enter("jewelry");
  server.script("/shop/jewelry_box_open", {.body = R"({"prize_ret":[]})"});
  Play("tap _buyButton|pass 1|gone lockPanel|tap chestsShelf");

  int64_t price = -1;
  EventController::ChestAction.add(&ShopController::Instance(), [&](ChestStatData& record) { price = record.value; });
  server.script("/shop/buy_chest", {.body = R"({"items":[{"type":"coins","value":"5"}]})", .delay = 1});
  Play("tap ruby_gadget/_buyButton");
  ShopController::Clear();  // the shop's data becomes out of date while the answer is on its way
  Play("wait ScreenResourcePopup|gone lockPanel");
  EXPECT_EQ(price, 0);
  EXPECT_EQ(Main().profile->ruby, 2000u);
}

TEST_F(Shop, ItIsAskedAgainOnlyAfterRubiesChangedElsewhere) {
  Enter("resoureces");
  Play("tap ShopCoinSlot/_buyButton|pass 1|tap ScreenResourcePopup|tap homeTab|tap shopTab|wait ShopChestSlot");
  EXPECT_EQ(server.received("/shop").size(), 1u);
  Main().AddResource(ResourceType::ruby, 5, CategoryType::reward, ReasonType::none);
  Play("tap homeTab|tap shopTab|wait ShopChestSlot");
  EXPECT_EQ(server.received("/shop").size(), 2u);
}

TEST_F(Shop, TheDaysLastVideoLocksItsButton) {
  Enter("resoureces");
  for (int i = 0; i < 3; ++i)
    Play("tap gadget_tokens_ads/_adsButton|wait ScreenResourcePopup|pass 1|tap ScreenResourcePopup");
  Play("tap gadget_tokens_ads/_adsButton|wait Hint");
  EXPECT_EQ(server.received("/shop/buy_tokens").size(), 3u);
}

TEST_F(Shop, LimitedGoodsSellOut) {
  Enter("chests");
  Main().AddResource(ResourceType::trophies, 10, CategoryType::reward, ReasonType::none);
  auto goods = make<ShopDatum>(ShopDatum{.keyword = "tickets", .value = "5", .buy_cnt = 2, .limit = 3, .price = 10});
  auto card = TemplateOf<ShopTicketSlot>("Prefabs/Shop/Slots/TicketSlot").instantiate(Screen::current().canvas());
  card->InitBuyTrophies(goods, [&](AwardType, const ShopAction::Done& done) { ++goods->buy_cnt, done(); });
  Play("see 1/3|tap ShopTicketSlot/_buyButton|see 0/3|see Sold out|gone ShopTicketSlot/_buyButton");
  card->Deinit();
}

TEST_F(Shop, AFreeJewelBoxIsOpenedBeforeThePlayerLeaves) {
  StartOnHeroPage("seasoned");
  bool isClosed = false;
  auto battle = readAnswer<BattleStepPack>(R"({"jewelry_box":{"free_open":1}})");
  ShopController::Instance().OpenJewelryChestPopupFromBattle(battle, [&] { isClosed = true; });
  server.order("prize coins:5");
  Play(
      "wait JewelryChestPopup|pass 1|gone closeButton|tap _openButton|wait ScreenResourcePopup|pass 1|tap "
      "ScreenResourcePopup|tap "
      "closeButton");
  EXPECT_TRUE(isClosed);

  for (const auto& answer : {ScriptedAnswer::error("unknown"), ScriptedAnswer{.body = R"({"prize_ret": []})"}}) {
    isClosed = false;
    server.script("/shop/jewelry_box_open", answer);
    ShopController::Instance().OpenJewelryChestPopupFromBattle(battle, [&] { isClosed = true; });
    Play("wait JewelryChestPopup|pass 1|gone closeButton|tap _openButton|wait closeButton|tap closeButton");
    EXPECT_TRUE(isClosed) << "the popup must also close if the box was empty";
  }
}

TEST_F(Shop, OffersAreListedNewestFirstAndLeaveWhenTheirTimeIsOver) {
  StartOnHeroPage("level 12");
  constexpr int unknownOffer = 99;  // the settings don't have it, so the client ignores it
  Announce("{\"offers\":[" + TimedOffer(1) + "," + TimedOffer(2) + "," + TimedOffer(3) + "," + TimedOffer(4) + "," +
           TimedOffer(unknownOffer) + "," + TimedOffer(1) + "]}");
  EXPECT_EQ(Ids(OfferController::GetForShop()), (List<int>{4, 3, 2, 1}));
  EXPECT_EQ(Ids(OfferController::GetForPage()), (List<int>{4, 3, 2})) << "the home page shows at most three offers";
  EXPECT_TRUE(OfferController::GetScreenById(1)->IsUpdate);
  OfferController::Clear();
  Announce("{\"offers\":[" + TimedOffer(2, 6) + "]}");
  Play("tap shopTab|wait OfferScreenPopup|wait OfferSkin|gone OfferScreenPopup 10|see No bundles here");
}

TEST_F(Shop, AnUnknownOfferIsDeclinedOnceAndPersonalGoodsStayOutOfTheSettings) {
  StartOnHeroPage("level 24");
  const Text unknown = R"({"offers":[{"off_type":"trigger","off_id":99}]})";
  server.script("/main/offer_skip", {.body = unknown}, 0);
  Announce(unknown);
  Play("pass 1");
  EXPECT_EQ(server.received("/main/offer_skip").size(), 1u);
  Announce(unknown);
  Play("pass 1");
  EXPECT_EQ(server.received("/main/offer_skip").size(), 2u) << "the server has announced the offer again";

  // The settings have three goods in offer 6. The server adds a gadget that it has chosen for this player. Although
  // it sends the offer twice, his offer must have four goods, and that of the settings still three.
  for (int i = 0; i < 2; ++i)
    Announce(R"({"offers":[{"off_type":"trigger","off_id":6,"buffer":"{\"items\":[{\"what\":\"gadget\"}]}"}]})");
  EXPECT_EQ(AppSettings::Offers()->GetById(6)->GetGoodsData().infos.size(), 3u);
  EXPECT_EQ(OfferController::GetOnceById(6)->info->GetGoodsData().infos.size(), 4u);
}

// "offers_buy" tells how often the player has bought each offer: both offers once. He can buy the first one twice,
// so only this one is left. The entry "x", the empty entry and the 9 mean nothing.
TEST_F(Shop, EventOffersOutlastTheOthersUntilTheyAreHad) {
  StartOnHeroPage("level 24");
  Announce(
      R"({"event_offers":{"offer_1":{"key":"1","goods":"skin:puffin","count":2},"offer_2":{"key":"2"}},"offers_buy":"1:1;;x;2:1:9"})");
  OfferController::RemoveAll();
  EXPECT_EQ(Ids(OfferController::GetForEvent()), List<int>{1});
  EXPECT_EQ(OfferController::GetEventSkin(), List<Text>{"puffin"});
}

TEST_F(Shop, AnOfferThatIsAnnouncedAgainCountsDownAnew) {
  StartOnHeroPage("level 24");
  Announce("{\"offers\":[" + TimedOffer(1, 4) + "]}");
  auto card = OfferSingleTemplate::Create(Screen::current().canvas());
  frames.result(card->InitTask(OfferController::GetScreenById(1)), 1);
  Announce("{\"offers\":[" + TimedOffer(1, 10) + "]}");
  card->Update(OfferController::GetScreenById(1));
  Play("pass 6");
  EXPECT_TRUE(card);
  Play("pass 6");
  EXPECT_FALSE(card);
}

TEST_F(Shop, TheBadgeOfAnOfferSaysWhatItRaises) {
  StartOnHeroPage("level 24");
  Announce("{\"offers\":[" + TimedOffer(1) + "]}");
  auto offer = OfferController::GetScreenById(1);
  auto info = std::make_shared<OfferInfo>(*offer->info);
  info->bestval_key = "damage";
  info->bestval_val = "20%";
  info->Init();
  offer->info = info;

  auto card = OfferSingleTemplate::Create(Screen::current().canvas());
  frames.result(card->InitTask(offer), 1);
  Play("see +20%|see DAMAGE");
}

TEST_F(Shop, ACardThatIsGoneEndsTheWaitForItsPicture) {
  StartOnHeroPage("level 24");
  Announce("{\"offers\":[" + TimedOffer(1) + "]}");
  auto card = OfferSingleTemplate::Create(Screen::current().canvas());
  std::optional<bool> isShown;
  run([](this auto, Task<bool> filling, std::optional<bool>* result) -> Task<> {
    *result = co_await std::move(filling);
  }(card->InitTask(OfferController::GetScreenById(1)), &isShown));
  card->object().destroy();
  Play("pass 1");
  EXPECT_EQ(isShown, false);
}
}  // namespace
