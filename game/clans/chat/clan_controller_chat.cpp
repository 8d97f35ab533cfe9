// How the clan's messages arrive: asked for, or pushed. What they change stands in clan_news.cpp.
#include <ranges>

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "game/clans/chat/clan_chat_update.h"
#include "game/clans/clan_controller.h"
#include "game/clans/clan_requests.h"
#include "game/clans/live_clan.h"
#include "game/clans/main_clan_page.h"
#include "game/core/const.h"
#include "game/core/string_extensions.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"
#include "game/services/account/game_center.h"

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

Task<Ptr<ClansMessagesPack>> AskForMessages(int cmsId, int isNew) {
  return AskClans<ClansOffsetMessageServerData>({.offset = cmsId, .new_ = isNew}, silently);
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
  auto message = keyword == "Clan_data" || keyword == "Clan_message"
                     ? readAnswer<ClanMessage>(ValueOf(data, "data_str"))
                     : nullptr;
  if (!message) return;
  StopPolling();
  if (keyword == "Clan_data") OnPushAboutPlayer(*message);
  else DataFromNewMessage(message);
}

// One that is late may be of a clan that he has left.
bool ClanController::IsOfOtherClan(const ClanMessage& message) const {
  return !message.cln_id.empty() && message.cln_id != _main->clan->id;
}

void ClanController::OnPushAboutPlayer(const ClanMessage& message) {
  if (IsOfOtherClan(message)) return;
  IndicatorController::Fire<ClanKickSignal>(true);
  if (message.MessageType() == ChatMessageType::kick) OnLeft();
}

void ClanController::OnPushedInvitation() {
  StopPolling();
  if (_page && _page->CurrenPage() == ClanMenuType::search) return ResetPage();
  _isUpdateInvite = true;
  IndicatorController::AddSave(IndicatorMainType::clans);
}

bool ClanController::IsChatShown() const { return _data && _page && _page->CurrenPage() == ClanMenuType::chat; }

// The only way in, however a message has come. It is unread until the chat has shown it.
void ClanController::DataFromNewMessage(const Ptr<ClanMessage>& message) {
  bool isOwn = message->prf_id == _main->profile->id;
  bool isWelcome = isOwn && message->MessageType() == ChatMessageType::req_a && !_main->HasClan();
  if (isWelcome) return OnAccepted(*message);
  if (IsOfOtherClan(*message)) return;
  bool isNews = _data ? _data->AddNewMessage(message) : message->cms_id > _lastSeenId;
  if (isNews && IsChatShown()) _lastSeenId = std::max(_lastSeenId, message->cms_id);
  else if (isNews && !isOwn) LightRedDot();
}

// While the tab is closed, there is nothing more to ask for.
void ClanController::LightRedDot() {
  IndicatorController::AddSave(IndicatorMainType::clans_msg);
  if (!_data) ClanChatUpdate::DeInit();
}

void ClanController::OnAccepted(const ClanMessage& message) {
  _main->clan->id = message.cln_id;
  JoinClanAction(StringExtensions::ToInt(message.cln_id));
  _data ? ResetPage() : LightRedDot();
}

// The latest messages, back to one that is known: after a pause they may fill several pages.
Task<> ClanController::GetNewMessages() {
  if (_isWaitMessage || _isWaitOlder) co_return;
  Scoped waiting(_isWaitMessage, true);
  auto pack = _data;
  int known = pack ? pack->LastWholeId() : INT_MAX;        // for the closed tab's red dot one page is enough
  List<Ptr<ClanMessage>> latest;
  for (auto page = co_await AskForMessages(1, 1);; page = co_await AskForMessages(latest.back()->cms_id, 0)) {
    if (!page || _data != pack) co_return;
    latest.insert(latest.end(), page->messages.begin(), page->messages.end());
    if (page->messages.size() < ClansMessagesPack::pageSize || latest.back()->cms_id <= known) break;
  }
  int newest = latest.empty() ? 0 : latest.front()->cms_id;
  bool isOtherChat = pack && known > 0 && (latest.empty() || latest.back()->cms_id > known);
  if (isOtherChat) co_return ResetPage();
  if (!pack && _lastSeenId == unknown) _lastSeenId = newest;
  for (const auto& message : std::views::reverse(latest)) DataFromNewMessage(message);
  if (pack) pack->SetLastWholeId(newest);
}

// What has followed a request to join: it has been answered.
Task<> ClanController::GetMessagesAfter(int cmsId) {
  auto pack = _data;
  auto page = co_await AskForMessages(cmsId, 1);
  if (!page || _data != pack) co_return;
  for (const auto& message : std::views::reverse(page->messages)) DataFromNewMessage(message);
}

// A page of messages from before this one.
Task<> ClanController::GetOffsetMessage(int cmsId) {
  if (_isWaitOlder) co_return;
  Scoped waiting(_isWaitOlder, true);
  auto pack = _data;
  auto page = co_await AskForMessages(cmsId, 0);
  if (!page || !pack || _data != pack) co_return;
  auto oldest = pack->GetFirstMessage();
  if (!oldest || oldest->cms_id > cmsId) co_return;  // the chat has begun anew meanwhile: this page doesn't join it
  if (page->messages.size() < ClansMessagesPack::pageSize) pack->SetAllMessagesReceived();
  for (const auto& message : page->messages) DataFromNewMessage(message);
}

Task<> ClanController::GetMessageById(int cmsId) {
  if (!_data) co_return;
  auto answer = co_await AskClans<ClansMessageByIdServerData>({.ids = cmsId}, silently);
  if (!answer) co_return;
  for (const auto& message : answer->messages) DataFromNewMessage(message);
}

Task<> ClanController::OnClickSendMessage(Text text, Answered setOnItsWay) {
  if (_hasSendMessage || text.empty()) co_return;
  Scoped sending(_hasSendMessage, true);
  setOnItsWay(true);
  auto answer = co_await AskClans<ClansSendMessageServerData>({.text = text}, silently);
  if (!answer || answer->cms_id < 0) setOnItsWay(false);
  if (!answer) co_return ResetPage();
  if (answer->cms_id < 0 || !_data) co_return;
  auto message = make<ClanMessage>();
  message->cms_id = answer->cms_id;
  message->text = text;
  message->type_ = nameOf(ChatMessageType::msg);
  message->prf_id = _main->profile->id;
  message->prf_skin = _main->profile->Skin();
  DataFromNewMessage(message);
  if (!GameCenter::HasNotifications()) CheckNewMessages();
}
