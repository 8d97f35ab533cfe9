// How the clan's messages arrive, asked for or pushed, and what they change.
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "game/clans/chat/clan_chat_update.h"
#include "game/clans/clan_controller.h"
#include "game/clans/clan_requests.h"
#include "game/clans/main_clan_page.h"
#include "game/config/app_settings.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/core/const.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"
#include "game/core/time_units.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"
#include "game/services/account/game_center.h"
#include "game/ui/resources/resource_bar.h"

namespace {
constexpr bool silently = true;

Text ValueOf(const Map<Text, Text>& data, std::string_view key) {
  auto found = data.find(key);
  return found == data.end() ? "" : found->second;
}

// What is pushed needn't be asked for.
void StopPolling() {
  Device::current().push.isDelivered = true;
  ClanChatUpdate::DeInit();
}

void RefreshTokens() {
  if (ResourceBar::IsActive(ResourceType::clan_tokens)) ResourceBar::Set(ResourceType::clan_tokens);
}
}  // namespace

void ClanController::FromFirebase(const Map<Text, Text>& data) {
  if (Instance) Instance->MessageReceived(data);
}

void ClanController::MessageReceived(const Map<Text, Text>& data) {
  if (Const::is_dev) {
    logInfo("Clan push");
    for (const auto& [key, value] : data) logInfo("key:" + key + " value:" + value);
  }
  auto keyword = ValueOf(data, "keyword");
  if (keyword == "Clan_invitation") return OnPushedInvitation();
  auto message = keyword == "Clan_data" || keyword == "Clan_message" ? readAnswer<ClanMessage>(ValueOf(data, "data_str")) : nullptr;
  if (!message) return;
  StopPolling();
  if (keyword == "Clan_data") OnPushAboutPlayer(*message);
  else DataFromNewMessage(message);
}

void ClanController::OnPushAboutPlayer(const ClanMessage& message) {
  IndicatorController::Fire<ClanKickSignal>(true);
  if (message.MessageType() != ChatMessageType::kick) return;
  LeaveClanAction();
  if (_page && _page->CurrenPage() != ClanMenuType::none) ResetPage();
}

void ClanController::OnPushedInvitation() {
  StopPolling();
  if (_page && _page->CurrenPage() == ClanMenuType::search) return ResetPage();
  _isUpdateInvite = true;
  IndicatorController::AddSave(IndicatorMainType::clans);
}

Task<> ClanController::GetOffsetMessage(int cmsId, int isNew, bool isCheck) {
  if (_isWaitMessage) co_return;
  Scoped waiting(_isWaitMessage, true);
  auto askedFor = _data;
  auto answer = co_await AskClans<ClansOffsetMessageServerData>({.offset = cmsId, .new_ = isNew}, silently);
  if (!answer || _data != askedFor) co_return;             // the tab has been opened, loaded anew or closed meanwhile
  if (!_data) {
    CheckUnread(answer->messages);
  } else if (isCheck) {
    std::ranges::reverse(answer->messages);
    for (const auto& message : answer->messages) DataFromNewMessage(message);
  } else if (_data->clan->Id() >= 0) {
    isNew ? _data->FromMessageById(*answer) : _data->FromOffsetMessage(*answer);
  }
}

void ClanController::CheckUnread(const List<Ptr<ClanMessage>>& latest) {
  if (!_messagesFromMain) {
    _messagesFromMain = latest;
    return;
  }
  if (latest.empty() || latest[0]->prf_id == _main->profile->id || HasMessageMain(latest[0]->cms_id)) return;
  _messagesFromMain.reset();
  ClanChatUpdate::DeInit();
  IndicatorController::Fire<ClanMessageSignal>(true);
}

bool ClanController::HasMessageMain(int cmsId) const { return FindFirst(*_messagesFromMain, &ClanMessage::cms_id, cmsId) != nullptr; }

Task<> ClanController::GetMessageById(int cmsId) {
  if (!_data) co_return;
  auto answer = co_await AskClans<ClansMessageByIdServerData>({.ids = cmsId}, silently);
  if (answer && _data) _data->FromMessageById(*answer);
}

Task<> ClanController::OnClickSendMessage(Text text) {
  if (_hasSendMessage || text.empty()) co_return;
  Scoped sending(_hasSendMessage, true);
  auto answer = co_await AskClans<ClansSendMessageServerData>({.text = text}, silently);
  if (!answer) co_return ResetPage();
  if (answer->cms_id < 0 || !_data) co_return;
  auto message = make<ClanMessage>();
  message->cms_id = answer->cms_id;
  message->text = text;
  message->type_ = nameOf(ChatMessageType::msg);
  message->prf_id = _main->profile->id;
  message->prf_skin = _main->profile->Skin();
  _data->FromSendMessage(message);
  if (!GameCenter::HasNotifications()) CheckNewMessages();
}

void ClanController::DataFromNewMessage(const Ptr<ClanMessage>& message) {
  bool isOwn = message->prf_id == _main->profile->id;
  if (_data && !_data->FromSendMessage(message)) return;
  bool isRead = _data && (isOwn || !_page || _page->CurrenPage() == ClanMenuType::chat);
  if (!isRead) IndicatorController::Fire<ClanMessageSignal>(true);
  if (isOwn && message->MessageType() == ChatMessageType::req_a) OnAccepted(*message);
  if (_data && !isOwn) ApplyMessage(*message);
}

void ClanController::OnAccepted(const ClanMessage& message) {
  _main->clan->id = message.cln_id;
  JoinClanAction(StringExtensions::ToInt(message.cln_id));
  if (_data) ResetPage();
}

void ClanController::ApplyMessage(const ClanMessage& message) {
  using enum ChatMessageType;
  switch (message.MessageType()) {
    case join:
    case req_a:
    case inv_a: return _data->AddAuthor(message);
    case leave: return _data->DeleteUser(message.prf_id);
    case kick: return _data->DeleteUser(message.prf_id_to);
    case priv_d:
    case priv_u: return ApplyRank(message);
    case tokens_buy: return ApplyTokens(message);
    case build_start:
    case build_speedup:
    case build_fin: return ApplyBuild(message);
    default: return;
  }
}

void ClanController::ApplyRank(const ClanMessage& message) {
  auto rank = message.Data->priv_lvl;
  _data->ChangeRank(message.prf_id, message.prf_id_to, rank);
  if (message.prf_id_to != _main->profile->id) return;
  _main->clan->priv_lvl = _data->priv_lvl = rank;
  _data->clan->SetRank(rank);
}

void ClanController::ApplyTokens(const ClanMessage& message) {
  _main->AddResource(ResourceType::clan_tokens, message.Data->tokens, CategoryType::none, ReasonType::none);
  if (auto buyer = _data->GetUserById(message.prf_id)) buyer->AddTokens(message.Data->tokens);
  RefreshTokens();
}

// The message only names the building; price and time are the configuration's.
void ClanController::ApplyBuild(const ClanMessage& message) {
  auto& clan = *_data->clan;
  const auto& data = *message.Data;
  if (message.MessageType() == ChatMessageType::build_fin) {
    ClansBuildCheckPack ended;
    ended.build_key = data.build_key;
    clan.SetFromBuildCheck(ended);
  } else if (message.MessageType() == ChatMessageType::build_speedup) {
    ClansBuildSpeedupPack hurried;
    hurried.build_exp = clan.GetBuildExpTime() - AppSettings::Global()->clans_build_speedup_time * secondsOfMinute;
    clan.SetFromBuildSpeedup(hurried);
  } else if (auto room = AppSettings::Forts()->GetItem(data.BuildingType(), data.BuildingIndex())) {
    ClansBuildStartPack started;
    started.clan_tokens_sub = room->tokens;
    started.build_exp = room->build_time * secondsOfMinute;
    _main->SetFromBuildRoom(started);
    clan.SetFromBuildRoom(data.build_key, started);
  }
}
