// The rows of the clan's chat, one for each kind of message.
#include "engine/core/language.h"
#include "engine/ui/layout.h"
#include "game/clans/chat/clan_chat_page.h"
#include "game/clans/live_clan.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_pack.h"
#include "game/services/notifications/notification_data.h"

namespace {
// Returns the localized text for a message about an event, for example that somebody has joined the clan. `key` is
// the ChatMessageType, or the name of a text if a type has several texts.
Text ChatText(const TextArg& key, const TextArg& first = {}, const TextArg& second = {}) {
  return LocalizeKey::GetChatMessage(key, first, second);
}

const auto& Icons() { return IconSetting::Icons().clans.chat; }

// Returns the text about the clan's place in a leaderboard, and about the prestige marks that the
// clan has received for it.
Text TopWinText(const ClanTextData& data) {
  auto text = ChatText(ChatMessageType::top_win, data.place, LocalizeKey::GetTopWinnerLabel(data.topkey));
  if (data.prestige_marks == 0) return text;
  return text + " " + ChatText("top_win_add_marks", data.prestige_marks);
}

// Returns a text such as "was raised to Bosun by Ann". The row shows the name of the promoted member before this
// text.
Text NewRankText(const ClanMessage& message) {
  return ChatText(message.MessageType(), message.prf_nick, LocalizeKey::GetClanRank(message.Data->RankType()));
}

Text BuildText(const ClanMessage& message) {
  return ChatText(message.MessageType(), LocalizeKey::GetClanBuildName(message.Data->BuildingType()));
}

// Returns the news that the clan keeps its emblem for some more days, because it has won enough prestige marks.
Text EmblemText(const ClanMessage& message) {
  int neededMarks = AppSettings::Global()->clans_prestige_marks_limit;
  return ChatText(message.MessageType(), neededMarks, message.Data->days);
}

// Returns the text about a member who has fought all his battles of a duel.
Text AllAttacksText(const ClanMessage& message) {
  return ChatText(message.MessageType(), message.prf_nick, AppSettings::Global()->duels_attacks_count);
}

// Returns the text about what the clan has received for a season of duels: tokens, and perhaps an emblem.
Text SeasonRewardText(DuelEmblemType emblem, const TextArg& tokens) {
  if (emblem == DuelEmblemType::none) return ChatText("duel_season_tokens_reward", tokens);

  auto emblemName = upperCase(LocalizeKey::GetDuelEmblemName(emblem));
  return ChatText("duel_season_reward", emblemName, tokens);
}

Text DuelText(const ClanMessage& message) { return ChatText(message.MessageType(), message.Data->OppClanName()); }

bool IsAnsweredRequest(const ClanMessage& message) {
  using enum ChatMessageType;
  auto type = message.MessageType();
  bool isRequest = type == req || type == req_r || type == req_a;
  return isRequest && message.flag != 0;
}
}  // namespace

// Creates the row for a message. Returns null if the chat doesn't show this kind of message.
Ref<ChatRow> ClanChatPage::CreateRow(Message message) {
  if (IsAnsweredRequest(*message)) return {};

  switch (message->MessageType()) {
    case ChatMessageType::msg: return WrittenRow(message);
    case ChatMessageType::req: return RequestRow(message);
    case ChatMessageType::server_announce: return AnnounceRow(message);
    default: break;
  }

  // Each of these functions returns null if the message is about something else.
  auto row = MemberRow(message);
  if (!row) row = FortRow(message);
  if (!row) row = ContestRow(message);
  return row;
}

// Creates the row for a message about somebody who joins or leaves the clan, or gets another rank.
Ref<ChatRow> ClanChatPage::MemberRow(Message message) {
  using enum ChatMessageType;
  constexpr auto requestAccepted = req_a;
  constexpr auto requestRejected = req_r;
  constexpr auto invitationAccepted = inv_a;
  constexpr auto invitationRejected = inv_r;
  constexpr auto promoted = priv_u;
  constexpr auto demoted = priv_d;
  constexpr auto thrownOut = kick;

  auto type = message->MessageType();
  switch (type) {
    case join: return AuthorRow(_userRowPositive, message, ChatText(type));
    case leave: return AuthorRow(_userRowNegative, message, ChatText(type));

    case requestAccepted:
    case invitationAccepted: return AuthorRow(_userRowPositive, message, ChatText(type, message->prf_nick_to));
    case requestRejected:
    case invitationRejected: return AuthorRow(_userRowNegative, message, ChatText(type, message->prf_nick_to));

    case promoted: return RankRow(_userRowPositive, message, Sprite("ui/small_up"));
    case demoted: return RankRow(_userRowNegative, message, Sprite("ui/small_down"));
    case thrownOut: return AffectedMemberRow(_userRowNegative, message, ChatText(type, message->prf_nick));
    default: return {};
  }
}

// Creates the row for a message about the clan's tokens, or about a build in its fort.
Ref<ChatRow> ClanChatPage::FortRow(Message message) {
  using enum ChatMessageType;
  switch (message->MessageType()) {
    case tokens_buy: return TokensRow(message);
    case build_start: return ActionRow(message, BuildText(*message), Icons().build_start);
    case build_speedup: return ActionRow(message, BuildText(*message), Icons().build_speedup);
    case build_fin: return BuiltRow(message);
    default: return {};
  }
}

// Creates the row for a message about the clan's duels, or about its place in a leaderboard.
Ref<ChatRow> ClanChatPage::ContestRow(Message message) {
  using enum ChatMessageType;
  switch (message->MessageType()) {
    case top_win: return SuccessRow(message, TopWinText(*message->Data), Icons().GetTop(message->Data->place));
    case prestige_marks: return SuccessRow(message, EmblemText(*message), Icons().emblemChat);
    case duel_start: return NewsRow(message, DuelText(*message), Icons().duelStart);
    case duel_lose: return NewsRow(message, DuelText(*message), Icons().duelLose);
    case duel_win: return SuccessRow(message, DuelText(*message), Icons().duelWin);
    case duel_full: return NewsRow(message, AllAttacksText(*message), Icons().duelFull);
    case duel_season: return DuelSeasonRow(message);
    default: return {};
  }
}

Ref<ChatRow> ClanChatPage::Create(Prefab prefab, Message message, const Text& text) {
  auto row = prefab.instantiate(_container->object());
  row->Init(*message);
  row->SetText(text);
  return row;
}

// Creates a row about the player who has written the message or has caused the event. The row shows his name and
// his face, as far as its template has places for them.
Ref<ChatRow> ClanChatPage::AuthorRow(Prefab prefab, Message message, const Text& text) {
  auto row = Create(prefab, message, text);
  row->SetPlayerInfo(message->prf_nick, message->prf_level);
  row->SetClickProfile([this, id = message->prf_id] { _clickProfileAction(id); });
  return row;
}

// Creates a row with a text that a member has written. The player's own texts look different.
Ref<ChatRow> ClanChatPage::WrittenRow(Message message) {
  bool isOwn = message->prf_id == _main->profile->id;
  return AuthorRow(isOwn ? _myClanRow : _clanRow, message, message->text);
}

// Creates a row about the member whom the event has changed, for example a member who was promoted. The message
// contains only the author's skin, so this member's skin comes from the list of members.
Ref<ChatRow> ClanChatPage::AffectedMemberRow(Prefab prefab, Message message, const Text& text) {
  auto row = Create(prefab, message, text);
  row->SetPlayerInfo(message->prf_nick_to, message->prf_level_to);
  auto member = _data->GetUserById(message->prf_id_to);
  if (member) row->SetSkin(member->skin);
  row->SetClickProfile([this, id = message->prf_id_to] { _clickProfileAction(id); });
  return row;
}

// Creates a row about a member's new rank. It has an arrow, unlike the rows about members who join or leave.
Ref<ChatRow> ClanChatPage::RankRow(Prefab prefab, Message message, const Sprite& arrow) {
  auto row = AffectedMemberRow(prefab, message, NewRankText(*message));
  row->SetIcon(arrow);
  return row;
}

Ref<ChatRow> ClanChatPage::ActionRow(Message message, const Text& text, const Sprite& icon) {
  auto row = AuthorRow(_userRowIcon, message, text);
  row->SetIcon(icon);
  return row;
}

// Creates a row about an ordinary event of the clan.
Ref<ChatRow> ClanChatPage::NewsRow(Message message, const Text& text, const Sprite& icon) {
  auto row = AuthorRow(_userRowClan, message, text);
  row->SetIcon(icon);
  return row;
}

// Creates a row about a success of the clan. It stands out among the other rows.
Ref<ChatRow> ClanChatPage::SuccessRow(Message message, const Text& text, const Sprite& icon) {
  auto row = AuthorRow(_successRow, message, text);
  row->SetIcon(icon);
  return row;
}

// Creates a row about tokens that a member has bought for the clan, or has won for it in duels.
Ref<ChatRow> ClanChatPage::TokensRow(Message message) {
  auto tokens = message->Data->tokens;
  bool isFromDuels = message->Data->Type() == ClanTextData::TextType::duels;
  if (isFromDuels) return ActionRow(message, ChatText("tokens_buy_duels", tokens), Icons().tokens_buy_duels);
  return ActionRow(message, ChatText(ChatMessageType::tokens_buy, tokens), Icons().tokens_buy);
}

Ref<ChatRow> ClanChatPage::RequestRow(Message message) {
  auto row = AuthorRow(_userRowConfirm, message, ChatText(ChatMessageType::req));
  row->SetAccept([this, message] { _acceptRequestAction(message); });
  row->SetReject([this, message] { _rejectRequestAction(message); });
  return row;
}

// Creates a row about a finished build: a new level of the fort, or a room with its perk.
Ref<ChatRow> ClanChatPage::BuiltRow(Message message) {
  auto type = message->Data->BuildingType();
  int level = message->Data->BuildingIndex();
  if (type == ClanBuildType::fort) return SuccessRow(message, ChatText("build_fin_fort", level), Icons().fort_chat);

  auto room = AppSettings::Forts()->GetItem(type, level);
  if (!room) return {};

  auto perk = upperCase(LocalizeKey::GetBonusDescription(room->Bonus, room->AmountBonus));
  auto text = ChatText("build_fin_room", LocalizeKey::GetClanBuildName(type), perk);

  // Rooms are built often, so their rows don't stand out.
  auto row = AuthorRow(_userRowClan, message, text);
  row->SetPerkIcon(IconSetting::Icons().clans.GetPerk(nameOf(room->Bonus)));
  return row;
}

// Creates a row about a special success of a member. It has the same content as the
// announcement on the home page.
Ref<ChatRow> ClanChatPage::AnnounceRow(Message message) {
  auto announce = make<AnnounceData>(AnnounceData{.prf_id = message->prf_id,
                                                  .nick = message->prf_nick,
                                                  .keyword = message->Data->keyword,
                                                  .value = message->Data->value,
                                                  .skin = message->prf_skin,
                                                  .camp_level = message->prf_level});
  auto notification = NotificationSetting::Get(announce);
  if (!notification) return {};

  auto row = Create(_announceRow, message, "");
  row->InitAnnounce(notification, [this, id = message->prf_id] { _clickProfileAction(id); });
  return row;
}

// Creates a row about the clan's place in a season of duels. A second block shows what the
// clan has received for it.
Ref<ChatRow> ClanChatPage::DuelSeasonRow(Message message) {
  const auto& global = *AppSettings::Global();
  int place = message->Data->place;
  auto row = Create(_duelSeasonRow, message, ChatText("duel_season_finish", message->Data->season_id));
  row->SetIcon(Icons().duelSeasonFinish);
  if (!global.HasAwardsByPlace(place)) return row;

  auto emblem = global.GetDuelEmblemByPlace(place);
  auto reward = SeasonRewardText(emblem, global.GetDuelTokensByPlace(place));
  row->ShowSecondBlock(reward, Icons().GetEmblem(emblem));
  return row;
}
