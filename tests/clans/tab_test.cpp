// Tests the clan tab in the running game.
#include <set>

#include "engine/device/device.h"
#include "engine/draw/image.h"
#include "engine/draw/text_layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_input.h"
#include "game/clans/chat/clan_chat_page.h"
#include "game/clans/clan_controller.h"
#include "game/clans/clan_texts.h"
#include "game/clans/members/clan_users.h"
#include "game/config/app_settings.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/application_pause.h"
#include "game/player/clan.h"
#include "game/player/indicators/indicator_controller.h"
#include "server/common/chat.h"
#include "tests/running_game.h"

namespace {
// The client asks for new messages every 10 seconds while the chat is open, and otherwise every 15 seconds. These
// steps last until it has asked again.
const Text untilChatIsUpdated = "pass 11";
const Text untilRedDotIsUpdated = "pass 16";

constexpr const char* playerWithoutClan = "40";  // an id; the level of this player is 40, too

struct ClanTab : RunningGame {
  void Open(const Text& orders) {
    StartOnHeroPage("level 27|" + orders);
    Play("tap clanTab|pass 0.5");
  }
  // Lets members of the clan write this number of messages.
  void LetMembersWrite(int messages) {
    for (int i = 0; i < messages; ++i) server.order("mate msg");
  }
  // Does what the client does when a push arrives.
  static void ReceivePush(const Text& keyword, const Text& json = "") {
    ClanController::FromFirebase({{"keyword", keyword}, {"data_str", json}});
  }
  static List<Ref<ChatRow>> Rows() { return Part("_chatPage")->all<ChatRow>(true); }
  static ScrollView& Chat() { return *Part("_chatPage")->first<ScrollView>(); }
  // Returns how often the client has sent this request.
  size_t CountRequests(const Text& path) { return server.received(path).size(); }
};

// The player scrolls up to read old messages. Meanwhile older and newer ones arrive. The message that he reads must
// stay at its place on the screen.
TEST_F(ClanTab, OlderAndNewMessagesArriveWithoutMovingWhatIsRead) {
  StartOnHeroPage("level 27|clan member");
  LetMembersWrite(45);
  Play("tap clanTab|pass 1");
  auto before = Rows().size();
  ASSERT_LT(before, 45u);

  // The client loads older messages only when the player scrolls up. Until then, it may only ask for new ones.
  EXPECT_TRUE(CountRequests("/clans/msg_offset") == 0 ||
              server.received("/clans/msg_offset").back().field("new") == "1");
  Chat().setVerticalShare(1);
  auto read = Rows()[0];
  auto place = read->object().worldPosition().y;
  Play("pass 1");
  EXPECT_GT(Rows().size(), before);
  EXPECT_NEAR(read->object().worldPosition().y, place, 0.02);

  server.order("mate msg news from below");
  Play(untilChatIsUpdated);
  EXPECT_TRUE(TextsOf("_chatPage").ends_with("news from below|Say something|"));
  EXPECT_NEAR(read->object().worldPosition().y, place, 0.02);

  Play("tap _chatInput|submit   mine  |pass 0.5");
  EXPECT_EQ(server.received("/clans/send_msg")[0].field("text"), "mine");
  EXPECT_NEAR(Chat().share().y, 0, 0.001);
}

// The client can load the whole state again while the player reads the chat or writes a message, for example at
// midnight. The chat must not scroll, and the typed text must stay.
TEST_F(ClanTab, WhenTheStateComesAnewHeGoesOnReadingAndWriting) {
  StartOnHeroPage("level 27|clan member");
  LetMembersWrite(45);
  Play("tap clanTab|pass 1|tap _chatInput|type Ahoy");
  Chat().setVerticalShare(1);
  Play("pass 1");
  auto read = Rows()[0];
  auto place = read->object().worldPosition().y;
  server.order("mate msg news from below");
  run(MainController::Instance().Refresh());
  Play("pass 2|type , all of you");
  EXPECT_NEAR(read->object().worldPosition().y, place, 0.02);
  EXPECT_TRUE(TextsOf("_chatPage").ends_with("news from below|Ahoy, all of you")) << TextsOf("_chatPage");
}

// The player refuses a request to join the clan. Afterwards the chat must still load all older messages.
TEST_F(ClanTab, AnAnsweredRequestDoesNotEndThePaging) {
  StartOnHeroPage("level 27|clan officer");
  LetMembersWrite(30);
  server.order("mate req");
  Play("tap clanTab|pass 1|tap _rejectButton|pass 0.5");
  for (int page = 0; page < 3; ++page) {
    Chat().setVerticalShare(1);
    Play("pass 0.5");
  }
  EXPECT_EQ(Rows().size(), 31u);
}

// The members of the clan do all that they can. The client learns of it from pushes, which can arrive late, twice
// or never, and when it asks for new or older messages. In the end the screen must show the same as after loading
// everything again.
TEST_F(ClanTab, HoweverMessagesComeTheChatAndTheClanAreTheServers) {
  Open(
      "clan officer|set main.clan.users_max 60|set main.clan.rooms |set main.clan.level 1|give clan_tokens:300|give "
      "ruby:500");

  // These lambdas return all that the player can see of the chat, of the members and of the clan.
  auto chat = [this] {
    for (int page = 0; page < 25; ++page) {
      Chat().setVerticalShare(1);
      Play("pass 0.3");
    }
    return TextsOf("_chatPage");
  };
  auto members = [this] {
    std::set<Text> idsAndRanks;
    Play("tap clanSubTab");
    for (const auto& row : Part("_reviewPage")->all<ClanUserRow>(true))
      idsAndRanks.insert(row->User().id + nameOf(row->User().RankType()));
    Play("tap chatSubTab");
    return idsAndRanks;
  };
  auto clan = [] {
    const auto& own = *Mine().clan;
    auto text =
        fmt::format("rank {}, level {}, {}/{} members, {} tokens of {}, emblem {}, builds {} for {} min:", own.priv_lvl,
                    own.level, own.users, own.users_max, own.clan_tokens, own.clan_tokens_all,
                    (own.emblem_exp + 1800) / 3600, own.build_key, (own.GetBuildExpTime() + 30) / 60);
    for (auto [type, level] : own.Rooms()) text += fmt::format(" {}_{}", nameOf(type), level);
    return text;
  };

  Dice dice(29);
  List<QueuedPush> pushes;
  auto letMember = [&](const Text& action) {
    try {
      server.order("mate " + action);
    } catch (const Refusal&) {
      // The server refuses the order if no member can carry it out now. That is no fault.
    }
    for (const auto& push : takePushes(server.player)) pushes.push_back(push);
  };

  // In each round, members do up to four things. Then up to seven pushes arrive, which are chosen at random from
  // all rounds so far. So a push can arrive late, twice or never.
  for (int round = 0; round < 45; ++round) {
    for (int count = 0; count < 4; ++count) {
      auto action = dice.pick(valuesOf<ChatMessageType>());
      bool isPossible = action != ChatMessageType::none && action != ChatMessageType::kick;
      if (isPossible) letMember(nameOf(action));
    }
    for (int count = dice.below(8); count > 0; --count) {
      auto push = dice.pick(pushes);
      ReceivePush(push.keyword, push.data_str);
    }
    frames.run(1);
    if (dice.chance(20)) ClanController::Instance->CheckNewMessages();
    if (dice.chance(20)) Chat().setVerticalShare(1);
    if (dice.chance(10)) Play("tap _chatInput|submit Ahoy");
  }

  // The player accepts a new member, and then buys tokens.
  letMember("req");
  ReceivePush(pushes.back().keyword, pushes.back().data_str);
  Play("pass 3");
  Play("tap _acceptButton");
  ClanController::Instance->OnClickBuyClanTokens(AppSettings::Global()->clans_tokens_buy_list[0]->key);
  Play("wait AwardScreen|pass 1|tap AwardScreen|wait ClanChatPage|pass 21");  // a member answers the player
  ClanController::Instance->CheckNewMessages();

  auto chatBefore = chat();
  auto membersBefore = members();
  auto clanBefore = clan();
  Play("tap homeTab|tap clanTab|wait ClanChatPage");
  EXPECT_EQ(chatBefore, chat());
  EXPECT_EQ(membersBefore, members());
  EXPECT_EQ(clanBefore, clan());
}

TEST_F(ClanTab, AnUpdateBringsAllThatTheMembersHaveDone) {
  Open("clan member|mate msg");
  auto tokens = Mine().clan->clan_tokens;
  server.order("mate tokens_buy");
  LetMembersWrite(25);
  Play(untilChatIsUpdated);
  EXPECT_EQ(Rows().size(), 27u);
  EXPECT_GT(Mine().clan->clan_tokens, tokens);
  LetMembersWrite(1);
  Play("tap homeTab|pass 0.5");  // the player hasn't seen this message
  EXPECT_TRUE(IndicatorController::IsSignal<ClanMessageSignal>());
  Play("tap clanTab|wait ChatRow");
  server.order("mate kick");
  Play(untilChatIsUpdated + "|see They removed you.");
}

// The player writes a second message before the first has arrived. The second must stay in the input field until
// then. Then `submit` without a new text sends it. A message that the server refuses must come back to the field.
TEST_F(ClanTab, WhatHeWritesStaysInTheLineUntilItCanBeSentAndComesBackIfItWasNot) {
  Open("clan member");
  auto line = [] { return Part("_chatInput")->get<TextInput>()->text(); };
  server.script("/clans/send_msg", {.delay = 3});
  Play("tap _chatInput|submit one|tap _chatInput|submit two");
  EXPECT_EQ(line(), "two");
  Play("pass 3|tap _chatInput|submit |pass 0.5|see two");
  EXPECT_EQ(line(), "");
  EXPECT_EQ(CountRequests("/clans/send_msg"), 2u);
  server.script("/clans/send_msg", ScriptedAnswer::error("broken"));
  Play("tap _chatInput|submit three|pass 0.5");
  EXPECT_EQ(line(), "three");
}

// While the clan tab is closed, the client asks the server for new messages from time to time. After the first new one,
// it lights the red dot and stops asking.
TEST_F(ClanTab, OutsideTheTabPollingLightsTheDotOnceAndRests) {
  StartOnHeroPage("level 27|clan member");
  Play(untilRedDotIsUpdated);
  EXPECT_FALSE(IndicatorController::IsSignal<ClanMessageSignal>());
  LetMembersWrite(1);
  Play(untilRedDotIsUpdated);
  EXPECT_TRUE(IndicatorController::IsSignal<ClanMessageSignal>());
  auto polls = CountRequests("/clans/msg_offset");
  Play(untilRedDotIsUpdated);
  EXPECT_EQ(CountRequests("/clans/msg_offset"), polls);
  Play("tap clanTab|wait ChatRow");
  EXPECT_FALSE(IndicatorController::IsSignal<ClanMessageSignal>());
}

TEST_F(ClanTab, WhatMatesHaveWrittenWhileTheGameWasClosedIsNews) {
  StartOnHeroPage("level 27|clan member|mate msg");
  Play("tap clanTab|wait ChatRow");
  for (bool isNews : {false, true}) {
    if (isNews) LetMembersWrite(1);
    PopupManager::CloseAll();
    SingletonComponents::DestroyAll();
    scene->destroy();
    frames.pass(0.1);
    ResetSingletons();
    Start("");
    Play("wait MainHomePage 20|pass 1");
    EXPECT_EQ(IndicatorController::IsSignal<ClanMessageSignal>(), isNews);
  }
}

TEST_F(ClanTab, WhatIsUnreadStaysSoWhenAllIsLoadedAnew) {
  StartOnHeroPage("level 27|clan member");
  ReceivePush("Clan_message", R"({"cms_id":1000,"type":"msg","prf_id":"9","text":"Ahoy"})");
  for (bool isRead : {false, true}) {
    if (isRead) Play("tap clanTab|wait ClanChatPage");
    ApplicationPause::ReloadAction();
    Play("wait MainHomePage 20|pass 1");
    EXPECT_EQ(IndicatorController::IsSignal<ClanMessageSignal>(), !isRead);
  }
}

TEST_F(ClanTab, PushedMessagesChangeTheClanOnceAndEndThePolling) {
  constexpr uint64_t labPrice = 150;  // tokens
  constexpr int hour = 3600, buildingTimeOfLab = 4 * hour, timeSavedBySpeedup = hour;
  Open("clan member|give clan_tokens:500");
  auto clan = Mine().clan;
  auto users = clan->users;
  auto me = Mine().profile->id;

  // Each push arrives twice, but must count once.
  auto send = [id = 1000](const Text& type, const Text& data, const Text& to = "") mutable {
    auto json = fmt::format(R"({{"cms_id":{},"type":"{}","prf_id":"9","prf_id_to":"{}","text":"{{{}}}"}})", ++id, type,
                            to, data);
    for (int again = 0; again < 2; ++again) ReceivePush("Clan_message", json);
  };
  send("join", "");
  EXPECT_EQ(clan->users, users + 1);
  send("tokens_buy", R"(\"tokens\":70)");
  EXPECT_EQ(clan->clan_tokens, 570u);
  send("build_start", R"(\"build_key\":\"lab_1\")");
  EXPECT_EQ(clan->clan_tokens, 570 - labPrice);
  Play("pass 5");
  send("build_speedup", "");
  EXPECT_NEAR(clan->GetBuildExpTime(), buildingTimeOfLab - timeSavedBySpeedup - 5, 1);
  send("build_fin", R"(\"build_key\":\"lab_1\")");
  EXPECT_EQ(clan->GetRoomIndex(ClanBuildType::lab), 1);
  send("priv_u", R"(\"priv_lvl\":2)", me);
  EXPECT_EQ(clan->RankType(), ClanRankType::SUPERVISOR);
  send("leave", "");
  EXPECT_EQ(clan->users, users);

  // Messages that the client doesn't understand add no row to the chat. The client also doesn't ask for messages
  // any more, because pushes bring them.
  Play("pass 0.5");
  auto rows = Rows().size();
  auto polls = CountRequests("/clans/msg_offset");
  send("build_fin", R"(\"build_key\":\"lab_99\")");
  send("server_announce", R"(\"keyword\":\"unheard_of\")");
  send("novelty", "");
  ReceivePush("Clan_message", "{broken");
  Play(untilChatIsUpdated);
  EXPECT_EQ(Rows().size(), rows);
  EXPECT_EQ(CountRequests("/clans/msg_offset"), polls);

  // A member removes the player from the clan.
  server.order("mate kick");
  ReceivePush("Clan_data", R"({"type":"kick"})");
  Play("see They removed you.");
  EXPECT_FALSE(Mine().HasClan());
  EXPECT_EQ(ClanController::ClanLevelPrefs(), 0);
}

TEST_F(ClanTab, ASearchThatFailedCanBeRepeated) {
  Open("clan none");
  server.script("/clans/search", ScriptedAnswer::error("broken"));
  Play(
      "tap _clanButton|tap _searchInputField|submit humming an|pass 0.5|tap _searchInputField|submit |see HUMMING "
      "ANCHORS");
  EXPECT_EQ(CountRequests("/clans/search"), 2u);
}

TEST_F(ClanTab, APushedInvitationShowsAtTheNextLookAtTheSearch) {
  Open("clan none");
  Play("tap _clanButton|tap topsSubTab");
  server.order("clan invited");
  ReceivePush("Clan_invitation");
  EXPECT_TRUE(IndicatorController::IsSignal<ClanIndicatorSignal>());
  Play("tap searchSubTab|see invite you to join|tap topsSubTab|tap searchSubTab");
  EXPECT_EQ(CountRequests("/clans"), 2u) << "one when the tab opens, and one at the first look at the search";
}

TEST_F(ClanTab, WhatPlayersWriteIsPlainTextAndStaysInItsRow) {
  Open("clan member");
  int id = 1000;
  for (Text words : {Text("<color=#FF0000>a</color>"), Text(R"(a\n\n\n\n\n\nb)"), Text(500, 'W'), Text("مرحبا بكم"),
                     Text("かもめ ⚓🎉")}) {
    Text name = ClanTexts::FirstLetters(words, 16);
    for (const char* type : {"msg", "kick", "req", "duel_full"}) {
      ++id;
      ReceivePush(
          "Clan_message",
          fmt::format(R"({{"cms_id":{},"type":"{}","prf_id":"9","prf_nick":"{}","prf_nick_to":"{}","text":"{}"}})", id,
                      type, name, name, words));
    }
  }
  Play("pass 1");
  ASSERT_EQ(Rows().size(), 20u);

  // Empty lines don't make a row higher.
  EXPECT_LT(Rows()[4]->object().size().y, 140);

  // "<color=#FF0000>a</color>" is shown as it was written, so it is much wider than "a".
  auto tagged = Rows()[0]->object().find("_message")->get<Label>();
  EXPECT_GT(tagged->layout().box().x, 10 * tagged->widthOf("a"));

  // Each text lies inside its row, and fits into its own box.
  for (const auto& row : Rows()) {
    auto outer = row->object().worldBox();
    for (const auto& label : row->object().all<Label>()) {
      auto inner = label->object().worldBox();
      EXPECT_TRUE(inner.min.x >= outer.min.x && inner.max.x <= outer.max.x && inner.min.y >= outer.min.y)
          << label->text();
      EXPECT_LE(label->layout().box().x, label->object().size().x + 1) << label->text();
    }
  }
}

TEST_F(ClanTab, WhenTheBestMemberLeavesTheNextOneGetsHisMedal) {
  Open("clan member");
  Play("tap clanSubTab");
  auto best = [] { return Part("_reviewPage")->first<ClanUserRow>(); };
  auto formerBest = best()->User().id;
  ASSERT_NE(formerBest, Mine().profile->id);

  ReceivePush("Clan_message", fmt::format(R"({{"cms_id":1000,"type":"leave","prf_id":"{}"}})", formerBest));
  EXPECT_NE(best()->User().id, formerBest);
  EXPECT_EQ(best()->object().find("_medal")->get<Image>()->sprite().path(), "clan/top_1");
}

TEST_F(ClanTab, FailedRequestsLeaveAWorkingTab) {
  StartOnHeroPage("level 27|clan supervisor");
  const ScriptedAnswer late{
      .body = R"({"priv_lvl":2,"clan":{"id":"505","name":"late","level":1,"build_key":"gym_1","build_exp":-5}})"};

  // The player taps on the tab, which fails, and then on the button that tries again. This works, but the client
  // can't check whether the building is finished, which was due 5 seconds ago.
  server.script("/clans", ScriptedAnswer::error("broken"));
  server.script("/clans", late);
  server.script("/clans/build_check", ScriptedAnswer::error("broken"), 0);

  // The leaderboards fail, and so does the client's attempt to load the clan again. All later attempts would work.
  server.script("/clans/tops", ScriptedAnswer::error("broken"));
  server.script("/clans", ScriptedAnswer::error("broken"));
  server.script("/clans", late, 0);

  Play("tap clanTab|tap _clanButton|tap topsSubTab|pass 1|tap clanSubTab|tap _settingButton|wait ClanSettingPopup");
  EXPECT_EQ(TextsOf("_clanName"), "LATE");
}

TEST_F(ClanTab, ABuildIsConfirmedWhenItsTimeIsUpAndASpeedupThatLeavesAllRubiesCountsAsFree) {
  Open("clan member|set main.clan.build_exp 9|set main.clan.build_key lab_1");
  server.script("/clans/build_speedup", {.body = R"({"build_exp":8})"});  // contains no new total of rubies
  Play("tap roomsSubTab|tap _speedupButton");
  EXPECT_EQ(ClanController::ClanSpendRuby(), 0);
  Play("pass 10|tap labBlock/_upgradeButton|see Your rank can't do this|tap chatSubTab|see Bottle Lab is ready");
  EXPECT_EQ(Mine().clan->GetRoomIndex(ClanBuildType::lab), 1);
  EXPECT_EQ(CountRequests("/clans/build_start"), 0u);
}

// The player gets 20 tokens for any quest of the clan. The list of members must count them for his week.
TEST_F(ClanTab, WhatHisQuestBringsCountsForHisWeek) {
  constexpr uint64_t tokensForQuest = 20;
  Open("clan member|quest clans 201|quest done clans");  // quest 201 asks for 20 won battles
  Play(
      "tap questSubTab|wait _questRows/_claimButton 5|tap _questRows/_claimButton|wait AwardScreen|pass 1|tap "
      "AwardScreen|wait "
      "AwardScreen|pass 1|tap AwardScreen|pass 1|tap clanSubTab");
  for (const auto& row : Part("_reviewPage")->all<ClanUserRow>(true))
    if (row->User().id == Mine().profile->id) EXPECT_EQ(row->User().tokens_week, tokensForQuest);
}

// An invited player isn't a member yet. So the number of members must stay the same. The server refuses the first
// invitation, and the second one works.
TEST_F(ClanTab, NeitherARefusedNorASentInvitationAddsAMember) {
  Open("clan officer");
  auto users = Mine().clan->users;
  server.script("/clans/invite", ScriptedAnswer::error("broken"));
  Visit(playerWithoutClan);
  Play("tap _inviteButton|tap _inviteButton|see Invitation sent");
  EXPECT_EQ(Mine().clan->users, users);
}

// The screen calls an officer Bosun, a supervisor First mate, and an owner Captain. Crew is the lowest rank.
TEST_F(ClanTab, EveryRankHasItsRights) {
  struct Case {
    const char *role, *otherPlayer, *offered;
  };
  constexpr const char* tooLowForClans = "10";  // his level is 10
  constexpr const char* firstMate = "50501";  // of the player's own clan
  constexpr const char* ordinaryMember = "50510";  // of the player's own clan
  constexpr const char* memberElsewhere = "50601";
  StartOnHeroPage("level 27|clan member");
  for (auto [role, otherPlayer, offered] :
       {Case{"member", playerWithoutClan, ""},
        {"officer", playerWithoutClan, "Invite"},
        {"officer", tooLowForClans, ""},
        {"officer", ordinaryMember, ""},
        {"supervisor", ordinaryMember, "Remove||Clan rank|Crew|Raise to Bosun|May invite players"},
        {"supervisor", firstMate, ""},
        {"owner", firstMate,
         "Lower to Bosun|May invite players|Clan rank|First mate|Raise to Captain|You become first mate"},
        {"owner", memberElsewhere, ""}}) {
    server.order(Text("clan ") + role);
    Play("tap clanTab|wait ClanChatPage");
    Visit(otherPlayer);
    EXPECT_EQ(TextsOf("_inviteBlock"), offered) << role << " " << otherPlayer;
    Play("tap closeButton|tap homeTab");
  }
}

TEST_F(ClanTab, OnlySoManyAreFirstMatesAndTheLowestRankIsPutAshore) {
  Open("clan owner");
  Visit("50505");
  for (const char* bosun : {"50503", "50504"}) server.ask("/clans/user_priv", {{"prf_id", bosun}, {"direction", "up"}});
  Play("tap _upRankButton|tap _freeButton|see can't have more first mates|wait catchUp|tap closeButton");
  auto users = Mine().clan->users;
  Visit("50510");
  Play("tap _downRankButton|see They leave the clan|tap _freeButton|tap closeButton|see was removed by");
  EXPECT_EQ(Mine().clan->users, users - 1);
  EXPECT_EQ(server.player.main.clan->users, users - 1);
}

TEST_F(ClanTab, AnalyticsHearsWhatHeDoesAndAllThatHeHasSpent) {
  List<Text> heard;
  EventController::ClanAction.add(
      [&](ClanStatData& data) { heard.push_back(fmt::format("{} {} {}", data.action, data.value, data.hard_spend)); });
  AtScopeExit deaf([] { EventController::ClanAction.clear(); });
  Open("clan invited");
  Play("tap _clanButton|tap _acceptButton|wait ClanChatPage");
  ClanController::Instance->OnClickBuyClanTokens(AppSettings::Global()->clans_tokens_buy_list[0]->key);
  Play(
      "wait AwardScreen|pass 1|tap AwardScreen|tap clanSubTab|tap _settingButton|tap _leaveButton|tap _freeButton|wait "
      "ClanSearchPage");
  EXPECT_EQ(heard, (List<Text>{"accept_invite  0", "buy_tokens hard:-40/clan_tokens:60 40", "exit  40"}));
}

TEST_F(ClanTab, ANewClanBringsItsPushTopicsAndEndsTheDotOfARemoval) {
  // The player was removed from a clan, and has two invitations.
  Open("clan member|mate kick|clan invited|clan invited");
  EXPECT_TRUE(IndicatorController::IsSignal<ClanIndicatorSignal>());
  Play("tap _clanButton|see They removed you.");
  EXPECT_FALSE(IndicatorController::IsSignal<ClanIndicatorSignal>()) << "the player has seen the message";
  EXPECT_TRUE(IndicatorController::IsSignal<ClanKickSignal>()) << "the player hasn't dismissed the notice";

  // The player joins a clan by an invitation, then another one by the search, and leaves it each time.
  const auto& topics = Device::current().push.topics;
  for (const char* wayIn :
       {"tap _acceptButton#2", "tap _searchInputField|submit #crew-514|tap ClanBlock|tap _joinButton"}) {
    Play(Text(wayIn) + "|wait ClanChatPage");
    ASSERT_GE(Mine().clan->level, 2) << wayIn << ": only clans of this level have the topic \"Duels\"";
    EXPECT_TRUE(topics.has("ClanChat" + Mine().clan->id) && topics.has("Duels-EN"))
        << wayIn << testing::PrintToString(topics);
    EXPECT_FALSE(IndicatorController::IsSignal<ClanKickSignal>());
    Play("tap clanSubTab|tap _settingButton|tap _leaveButton|tap _freeButton|wait ClanSearchPage");
    EXPECT_FALSE(topics.has("Duels-EN"));
  }
}

TEST_F(ClanTab, TheDotOfARemovalStaysUntilItsNoticeIsDismissed) {
  Open("clan member|mate kick");
  Play("tap _clanButton|see They removed you.|tap topsSubTab|tap searchSubTab");
  EXPECT_TRUE(IndicatorController::IsSignal<ClanKickSignal>());
  Play("tap _deleteRequestButton|gone _deleteRequestButton");
  EXPECT_FALSE(IndicatorController::IsSignal<ClanKickSignal>());
}

TEST_F(ClanTab, AnAnswerToAnInvitationThatIsOutOfDateShowsTheClanThatHeIsIn) {
  Open("clan member");
  for (const char* button : {"_acceptButton", "_rejectButton"}) {
    SCOPED_TRACE(button);
    server.order("clan invited");
    Play("tap homeTab|tap clanTab|see invite you to join");
    server.order("clan member");
    Play(Text("tap ") + button + "|wait ClanChatPage");
    EXPECT_TRUE(Mine().HasClan());
  }
}

// When the player has accepted a new member, the client must ask the server for the messages after the request.
TEST_F(ClanTab, AnAnsweredRequestIsFollowedByWhatHasComeSince) {
  Open("clan officer|mate req");
  Play("tap _acceptButton|pass 0.5|gone _acceptButton 1");
  EXPECT_EQ(server.received("/clans/msg_offset").back().field("offset"),
            server.received("/clans/req_act")[0].field("cms_id"));
}

TEST_F(ClanTab, ARequestIsAnsweredAfterAMinute) {
  Open("clan applicant");
  Play("tap _clanButton|see You asked to join.|tap homeTab");
  server.order("skip 60");
  Play("tap clanTab|tap _clanButton|see was accepted by");
  EXPECT_TRUE(Mine().HasClan());
}
}  // namespace
