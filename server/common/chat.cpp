#include "server/common/chat.h"

#include "game/config/files/clan_fort_setting_data.h"
#include "game/core/find.h"
#include "server/clans/membership.h"
#include "server/common.h"
#include "server/common/leaderboards.h"
#include "server/common/other_players.h"

DESCRIBE(QueuedPush);

namespace {
using enum ChatMessageType;

constexpr size_t messagesKept = 200, pushesKept = 50, pageSize = 10;
constexpr int firstNumber = 2;             // the client asks for all that comes after 1
constexpr int64_t betweenDoings = 20 * minuteSeconds, replyDelay = 20;
constexpr int64_t mostDoings = 24;         // the last of a long absence; of those before, only the tokens count
constexpr int64_t sayingsRecalled = 3;

constexpr const char* sayings[] = {
    "Wind's up. Who's for the ring?",
    "I left my mitts at the lighthouse again.",
    "Tea is on.",
    "Ten figures in one chain, and nobody saw it.",
    "Captain Pinch does not like storms. Just saying.",
    "Do we build the Bag Room next, or the Coin Cellar? I ask because I have already promised the sacks to somebody.",
    "Попутного ветра!"};
constexpr const char* replies[] = {"Ahoy!", "Well said.", "Same here.", "Noted, with a knot.", "Aye."};
// What members do by themselves, as often as it stands here.
constexpr ChatMessageType usualDoings[] = {msg,        msg,        msg,         msg,  msg,   msg,
                                           tokens_buy, tokens_buy, build_start, join, leave, server_announce};

struct Posted {
  RECORD(Posted);
  FIELD(date, int64_t) = 0;
  FIELD(message, Ptr<ClanMessage>);
};
DESCRIBE(Posted);

struct Chat {
  RECORD(Chat);
  FIELD(crew, Text);                       // whose messages these are
  FIELD(last_number, int) = firstNumber - 1;
  FIELD(messages, List<Posted>);           // the oldest first
  FIELD(told, int) = 0;                    // the newest that he has been told of
  FIELD(reply_date, int64_t) = 0;
  FIELD(pushes, List<QueuedPush>);
};
STATE(chat, Chat);

// Of the clan that he is in now.
Chat& chatOf(const Player& player) {
  auto& chat = player.state<Chat>();
  if (std::exchange(chat.crew, player.main.clan->id) != player.main.clan->id) chat.messages.clear();
  return chat;
}

template <class T>
void keepLast(List<T>& list, size_t most) {
  if (list.size() > most) list.erase(list.begin(), list.end() - static_cast<std::ptrdiff_t>(most));
}

int postAt(Player& player, const Ptr<ClanMessage>& message, int64_t date) {
  if (!player.main.HasClan()) return -1;
  auto& chat = chatOf(player);
  if (message->MessageType() == req_a || message->MessageType() == req_r)
    for (const auto& request : openRequests(player)) request->flag |= request->prf_id == message->prf_id;
  message->cms_id = ++chat.last_number;
  message->cln_id = chat.crew;
  chat.messages.push_back({date, message});
  keepLast(chat.messages, messagesKept);
  bool removesHim = message->MessageType() == kick && message->prf_id_to == player.main.profile->id;
  bool admitsHim = message->MessageType() == req_a &&
                   message->prf_id == player.main.profile->id;  // he doesn't listen to the clan yet
  chat.pushes.push_back({removesHim || admitsHim ? "" : "ClanChat" + chat.crew,
                         removesHim ? "Clan_data" : "Clan_message", writeJson(*message)});
  keepLast(chat.pushes, pushesKept);
  if (message->MessageType() == msg && message->prf_id == player.main.profile->id) chat.reply_date = date + replyDelay;
  return message->cms_id;
}

// Adds what a member buys for the clan, and returns how many tokens that is.
uint64_t buyTokens(Clan& clan) {
  auto tokens = static_cast<uint64_t>(global().clans_tokens_buy_cnt);
  clan.clan_tokens += tokens;
  clan.clan_tokens_all += tokens;
  return tokens;
}

// One of the clan does something at some date. The dice are the date's, so that a battle's seed doesn't depend on the
// chat.
class Doing {
 public:
  Doing(Player& player, int64_t date)
      : dice(static_cast<uint64_t>(date)),
        player_(player),
        clan_(*player.main.clan),
        date_(date),
        members_(clanWithMembers(player, clan_.Id()).members) {}

  // False when that can't be done now.
  bool carryOut(ChatMessageType type) {
    switch (type) {
      case join: return clan_.ClanType() == ClanType::public_ ? joinClan(join) : mayMemberInvite() && joinClan(inv_a);
      case req_a:
      case inv_a: return joinClan(type);
      case req_r:
        if (auto asked = openRequests(player_); !asked.empty())
          return tell(about(by(StringExtensions::ToInt(asked[0]->prf_id), type), 0));
        [[fallthrough]];
      case req:
      case inv_r: {
        int asker = stranger();
        return asker && tell(about(by(asker, type), 0));
      }
      case build_start: return startBuild();
      case duel_start:
      case duel_win:
      case duel_lose: return tell(notice(type, otherClan()));
      case duel_season:
        return tell(notice(
            type, {.place = 1, .rating = clan_.rating, .season_id = seasonNumber(numberOf(Period::season, date_))}));
      case top_win: return tell(notice(type, {.topkey = nameOf(TopType::tokens_week), .place = 1}));
      case prestige_marks:
        clan_.emblem_exp += global().clans_emblem_exp_days * daySeconds;
        return tell(notice(type, {.days = global().clans_emblem_exp_days}));
      case build_fin: return clan_.IsBuilding() && (clan_.build_exp = 0, true);  // the fort tells of it
      default: return !members_.empty() && carryOutAsMember(type);
    }
  }

  bool say(const Text& text) {
    if (members_.empty()) return false;
    auto message = by(dice.pick(members_), msg);
    message->text = text;
    return tell(message);
  }
  // In turn, so that nobody repeats the one before him.
  bool sayOneOf(std::span<const char* const> lines) {
    return say(lines[static_cast<size_t>(chatOf(player_).last_number) % lines.size()]);
  }

  Dice dice;

 private:
  bool carryOutAsMember(ChatMessageType type) {
    int member = dice.pick(members_);
    switch (type) {
      case msg: return sayOneOf(sayings);
      case leave:
        if (clan_.users <= global().duels_clan_min_players) return false;
        removeMember(player_, members_.back());
        return tell(by(members_.back(), type));
      case kick: return removePlayer(player_, postAt(player_, about(by(members_[0], type), 0), date_)), true;
      case priv_u:
      case priv_d: {
        auto rank = clan_.priv_lvl + (type == priv_u ? 1 : -1);
        if (rank < 0 || std::max(rank, clan_.priv_lvl) >= static_cast<int>(ClanRankType::OWNER)) return false;
        return tell(about(by(members_[0], type, {.priv_lvl = clan_.priv_lvl = rank}), 0));
      }
      case tokens_buy: {
        uint64_t tokens = buyTokens(clan_);
        return tell(by(member, type, {.tokens = tokens, .type_ = "clans"}));
      }
      case build_speedup:
        if (!clan_.IsBuilding()) return false;
        clan_.build_exp = secondsUntil(clan_.build_exp, global().clans_build_speedup_time * minuteSeconds);
        return tell(by(member, type, {.build_key = clan_.build_key}));
      case server_announce:
        return tell(by(member, type, {.keyword = "camp_level", .value = std::to_string(otherPlayer(member).level)}));
      default: return type == duel_full && tell(by(member, type));
    }
  }

  bool mayMemberInvite() const {
    return !members_.empty() && otherPlayerNow(player_, members_[0]).rank >= ClanRankType::OFFICER;
  }

  bool joinClan(ChatMessageType type) {
    if (clan_.users >= clan_.users_max) return false;
    ++clan_.users;
    auto now = clanWithMembers(player_, clan_.Id()).members;
    if (now.size() > members_.size()) return tell(about(by(now.back(), type), members_.empty() ? 0 : members_[0]));
    --clan_.users;  // there is nobody left who could come
    return false;
  }

  // The cheapest that is next. A owner or first member decides that himself.
  bool startBuild() {
    if (members_.empty() || clan_.IsBuilding() || clan_.RankType() >= ClanRankType::SUPERVISOR) return false;
    Clan built;
    for (const auto& room : StringExtensions::ToStrings(clan_.rooms, ',')) built.AddRoom(room);
    Ptr<RoomInfo> next;
    for (const auto& room : config<ClanFortSettingData>().items)
      if (room->Index == built.GetRoomIndex(room->BuildType()) + 1 && room->level <= clan_.level &&
          (!next || room->tokens < next->tokens))
        next = room;
    if (!next || clan_.clan_tokens < static_cast<uint64_t>(next->tokens)) return false;
    clan_.clan_tokens -= static_cast<uint64_t>(next->tokens);
    clan_.build_key = next->keyword;
    clan_.build_exp = secondsUntil(date_ + next->build_time * minuteSeconds, player_.now);
    return tell(by(members_[0], build_start, {.build_key = next->keyword}));
  }

  // One of the first who have no clan and the level that this one asks for, and who don't wait for an answer. 0: there
  // is nobody.
  int stranger() {
    List<int> free;
    auto asked = openRequests(player_);
    for (int id : allOtherPlayers()) {
      if (free.size() == pageSize) break;
      auto who = otherPlayerNow(player_, id);
      if (!who.clanId && who.level >= clan_.min_level && !FindFirst(asked, &ClanMessage::prf_id, std::to_string(id)))
        free.push_back(id);
    }
    return free.empty() ? 0 : dice.pick(free);
  }
  ClanTextData otherClan() {
    auto other = clanWithMembers(player_, clan_.Id() == defaultClan ? defaultClan + 1 : defaultClan).clan;
    return {.opp_cln_id = other->id, .opp_cln_name = other->name};
  }

  Ptr<ClanMessage> by(int id, ChatMessageType type, const ClanTextData& data = {}) const {
    return messageBy(player_, id, type, data);
  }
  Ptr<ClanMessage> about(Ptr<ClanMessage> message, int id) const {
    return messageAbout(player_, id, std::move(message));
  }
  bool tell(const Ptr<ClanMessage>& message) { return postAt(player_, message, date_) >= 0; }

  Player& player_;
  Clan& clan_;
  int64_t date_;
  List<int> members_;
};

// Lets one of the clan do what members do by themselves. Somebody says something instead if that can't be done now.
void letOneAct(Player& player, int64_t date) {
  Doing doing(player, date);
  auto type = doing.dice.pick(usualDoings);

  // Nobody leaves a clan that is only half full, so that it doesn't shrink for good when few can come.
  const auto& clan = *player.main.clan;
  bool isHalfEmpty = 2 * clan.users <= clan.users_max;
  if (type == leave && isHalfEmpty) type = msg;

  bool isDone = doing.carryOut(type);
  if (!isDone) doing.carryOut(msg);
}

// Adds the tokens of doings that aren't played out, without messages. The members' list counts that time, too, so the
// two would no longer add up without them.
void addSkippedTokens(Player& player, int64_t first, int64_t end) {
  if (membersOf(player).empty()) return;
  for (int64_t number = first; number < end; ++number) {
    Dice dice(static_cast<uint64_t>(number * betweenDoings));
    if (dice.pick(usualDoings) == tokens_buy) buyTokens(*player.main.clan);
  }
}
}  // namespace

int post(GameServer& server, const Ptr<ClanMessage>& message) { return postAt(server.player, message, server.now()); }

Ptr<ClanMessage> notice(ChatMessageType type, const ClanTextData& data) {
  auto message = make<ClanMessage>();
  message->type_ = nameOf(type);
  if (type != msg) message->text = writeJson(data);
  return message;
}

Ptr<ClanMessage> messageBy(const Player& player, int id, ChatMessageType type, const ClanTextData& data) {
  const auto& own = *player.main.profile;
  auto who =
      id ? otherPlayerNow(player, id)
         : OtherPlayer{.nick = own.nick, .level = own.level, .skin = own.Skin(), .rank = player.main.clan->RankType()};
  auto message = notice(type, data);
  message->prf_id = id ? std::to_string(id) : own.id;
  message->prf_nick = who.nick;
  message->prf_level = who.level;
  message->prf_skin = who.skin;
  message->priv_lvl = static_cast<int32_t>(who.rank);
  return message;
}

Ptr<ClanMessage> messageAbout(const Player& player, int otherPlayer, Ptr<ClanMessage> message) {
  auto other = messageBy(player, otherPlayer, none);
  message->prf_id_to = other->prf_id;
  message->prf_nick_to = other->prf_nick;
  message->prf_level_to = other->prf_level;
  return message;
}

Ptr<ClanMessage> postedMessage(const Player& player, int number) {
  for (const auto& each : chatOf(player).messages)
    if (each.message->cms_id == number) return each.message;
  return nullptr;
}

List<Ptr<ClanMessage>> openRequests(const Player& player) {
  List<Ptr<ClanMessage>> open;
  for (const auto& each : chatOf(player).messages)
    if (each.message->MessageType() == req && !each.message->flag) open.push_back(each.message);
  return open;
}

void recallTalk(GameServer& server) {
  chatOf(server.player).messages.clear();
  auto pushes = takePushes(server.player);
  for (int64_t ago = sayingsRecalled; ago > 0; --ago)
    Doing(server.player, server.now() - ago * betweenDoings).sayOneOf(sayings);
  auto& chat = server.player.state<Chat>();
  chat.pushes = pushes;
  chat.told = chat.last_number;
}

// What members have written while he was away.
FOR_MAIN {
  const auto& player = server.player;
  if (!player.main.HasClan()) return;
  bool isUnread = std::ranges::any_of(chatOf(player).messages, [&, told = player.state<Chat>().told](const auto& each) {
    return each.message->cms_id > told && each.message->prf_id != player.main.profile->id;
  });
  if (isUnread) answer.indicators.push_back("clans_msg");
}

List<Ptr<ClanMessage>> chatPage(const Player& player, int offset, bool isNew) {
  const auto& messages = chatOf(player).messages;
  List<Ptr<ClanMessage>> page;
  for (auto each = messages.rbegin(); each != messages.rend() && page.size() < pageSize; ++each) {
    if (isNew ? each->message->cms_id <= offset : each->message->cms_id >= offset) continue;
    page.emplace_back(make<ClanMessage>(*each->message))->uptime = secondsUntil(player.now, each->date);
  }
  if (!page.empty()) player.state<Chat>().told = std::max(player.state<Chat>().told, page[0]->cms_id);
  return page;
}

void pushToPlayer(Player& player, const Text& keyword, const Text& data) {
  player.state<Chat>().pushes.push_back({"", keyword, data});
}
List<QueuedPush> takePushes(Player& player) { return std::exchange(player.state<Chat>().pushes, {}); }

bool letMemberAct(GameServer& server, ChatMessageType type) {
  return server.player.main.HasClan() && Doing(server.player, server.now()).carryOut(type);
}

void letMembersAct(GameServer& server, int64_t before, int64_t now) {
  auto& player = server.player;
  if (!player.main.HasClan()) return;
  if (auto& reply = chatOf(player).reply_date; reply && reply <= now)
    Doing(player, std::exchange(reply, 0)).sayOneOf(replies);

  int64_t first = before / betweenDoings + 1, last = now / betweenDoings;
  int64_t firstPlayedOut = std::max(first, last - mostDoings + 1);
  addSkippedTokens(player, first, firstPlayedOut);
  for (int64_t number = firstPlayedOut; number <= last; ++number) letOneAct(player, number * betweenDoings);
}

// mate DOING: a ChatMessageType, `msg` perhaps with its text. `kick`, `priv_u` and `priv_d` are done to the player.
ORDER("mate") {
  auto type = words.choice<ChatMessageType>();
  if (!server.player.main.HasClan()) throw Refusal("bad_order", "he has no mates");
  Doing doing(server.player, server.now());
  if (!(type == msg && !words.isOver() ? doing.say(words.rest()) : doing.carryOut(type)))
    throw Refusal("bad_order", "nobody can do that now");
}
