// What each kind of message looks like in the chat.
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
Text Say(const TextArg& type, const TextArg& first = {}, const TextArg& second = {}) {
  return LocalizeKey::GetChatMessage(type, first, second);
}

const auto& Icons() { return IconSetting::Icons().clans.chat; }

Text TopWinText(const ClanTextData& data) {
  auto text = Say(ChatMessageType::top_win, data.place, LocalizeKey::GetTopWinnerLabel(data.topkey));
  return data.prestige_marks == 0 ? text : text + " " + Say("top_win_add_marks", data.prestige_marks);
}
}  // namespace

Ref<ChatRow> ClanChatPage::CreateRow(Message message) {
  using enum ChatMessageType;
  auto type = message->MessageType();
  if (type == msg)
    return AuthorRow(message->prf_id == _main->profile->id ? _myClanRow : _clanRow, message, message->text);
  bool isSettled = message->flag != 0 && (type == req || type == req_r || type == req_a);
  if (isSettled) return {};
  const auto& global = *AppSettings::Global();
  const auto& data = *message->Data;
  switch (type) {
    case join: return AuthorRow(_userRowPositive, message, Say(type));
    case leave: return AuthorRow(_userRowNegative, message, Say(type));
    case req: return RequestRow(message);
    case req_a:
    case inv_a: return AuthorRow(_userRowPositive, message, Say(type, message->prf_nick_to));
    case req_r:
    case inv_r: return AuthorRow(_userRowNegative, message, Say(type, message->prf_nick_to));
    case priv_d:
      return TargetRow(_userRowNegative, message,
                       Say(type, message->prf_nick, LocalizeKey::GetClanRank(data.RankType())));
    case priv_u:
      return TargetRow(_userRowPositive, message,
                       Say(type, message->prf_nick, LocalizeKey::GetClanRank(data.RankType())));
    case kick: return TargetRow(_userRowNegative, message, Say(type, message->prf_nick));
    case tokens_buy:
      if (data.Type() == ClanTextData::TextType::duels)
        return ActionRow(message, Say("tokens_buy_duels", data.tokens), Icons().tokens_buy_duels);
      return ActionRow(message, Say(type, data.tokens), Icons().tokens_buy);
    case build_start:
      return ActionRow(message, Say(type, LocalizeKey::GetClanBuildName(data.BuildingType())), Icons().build_start);
    case build_speedup:
      return ActionRow(message, Say(type, LocalizeKey::GetClanBuildName(data.BuildingType())), Icons().build_speedup);
    case build_fin: return BuiltRow(message);
    case top_win: return NewsRow(message, TopWinText(data), Icons().GetTop(data.place));
    case prestige_marks:
      return NewsRow(message, Say(type, global.clans_prestige_marks_limit, data.days), Icons().emblemChat);
    case server_announce: return AnnounceRow(message);
    case duel_start: return NewsRow(message, Say(type, data.OppClanName()), Icons().duelStart);
    case duel_lose: return NewsRow(message, Say(type, data.OppClanName()), Icons().duelLose);
    case duel_win: return NewsRow(message, Say(type, data.OppClanName()), Icons().duelWin);
    case duel_full: return NewsRow(message, Say(type, message->prf_nick, global.duels_attacks_count), Icons().duelFull);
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

Ref<ChatRow> ClanChatPage::AuthorRow(Prefab prefab, Message message, const Text& text) {
  auto row = Create(prefab, message, text);
  row->SetPlayerInfo(message->prf_nick, message->prf_level);
  row->SetClickProfile([this, id = message->prf_id] { _clickProfileAction(id); });
  return row;
}

// The message only brings the face of who acts.
Ref<ChatRow> ClanChatPage::TargetRow(Prefab prefab, Message message, const Text& text) {
  auto row = Create(prefab, message, text);
  row->SetPlayerInfo(message->prf_nick_to, message->prf_level_to);
  if (auto member = _data->GetUserById(message->prf_id_to)) row->SetSkin(member->skin);
  row->SetClickProfile([this, id = message->prf_id_to] { _clickProfileAction(id); });
  return row;
}

Ref<ChatRow> ClanChatPage::ActionRow(Message message, const Text& text, const Sprite& icon) {
  auto row = AuthorRow(_userRowIcon, message, text);
  row->SetIcon(icon);
  return row;
}

Ref<ChatRow> ClanChatPage::NewsRow(Message message, const Text& text, const Sprite& icon) {
  auto row = AuthorRow(_userRowClan, message, text);
  row->SetIcon(icon);
  return row;
}

Ref<ChatRow> ClanChatPage::RequestRow(Message message) {
  auto row = AuthorRow(_userRowConfirm, message, Say(ChatMessageType::req));
  row->SetAccept([this, message] { _acceptRequestAction(message); });
  row->SetReject([this, message] { _rejectRequestAction(message); });
  return row;
}

Ref<ChatRow> ClanChatPage::BuiltRow(Message message) {
  auto type = message->Data->BuildingType();
  int index = message->Data->BuildingIndex();
  if (type == ClanBuildType::fort) return NewsRow(message, Say("build_fin_fort", index), Icons().fort_chat);
  auto room = AppSettings::Forts()->GetItem(type, index);
  if (!room) return {};
  auto perk = upperCase(LocalizeKey::GetBonusDescription(room->Bonus, room->AmountBonus));
  auto row = AuthorRow(_userRowClan, message, Say("build_fin_room", LocalizeKey::GetClanBuildName(type), perk));
  row->SetPerkIcon(IconSetting::Icons().clans.GetPerk(nameOf(room->Bonus)));
  return row;
}

Ref<ChatRow> ClanChatPage::AnnounceRow(Message message) {
  auto news = NotificationSetting::Get(make<AnnounceData>(AnnounceData{.prf_id = message->prf_id,
                                                                       .nick = message->prf_nick,
                                                                       .keyword = message->Data->keyword,
                                                                       .value = message->Data->value,
                                                                       .skin = message->prf_skin,
                                                                       .camp_level = message->prf_level}));
  if (!news) return {};
  auto row = Create(_announceRow, message, "");
  row->InitAnnounce(news, [this, id = message->prf_id] { _clickProfileAction(id); });
  return row;
}

Ref<ChatRow> ClanChatPage::DuelSeasonRow(Message message) {
  const auto& global = *AppSettings::Global();
  int place = message->Data->place;
  auto row = Create(_duelSeasonRow, message, Say("duel_season_finish", message->Data->season_id));
  row->SetIcon(Icons().duelSeasonFinish);
  if (!global.HasAwardsByPlace(place)) return row;
  auto emblem = global.GetDuelEmblemByPlace(place);
  auto tokens = global.GetDuelTokensByPlace(place);
  auto reward = emblem == DuelEmblemType::none
                    ? Say("duel_season_tokens_reward", tokens)
                    : Say("duel_season_reward", upperCase(LocalizeKey::GetDuelEmblemName(emblem)), tokens);
  row->ShowSecondBlock(reward, Icons().GetEmblem(emblem));
  return row;
}
