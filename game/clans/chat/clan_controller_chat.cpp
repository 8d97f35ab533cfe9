// The part of ClanController for the chat. It receives messages, both from push notifications and from answers of
// the server, and sends the player's own messages. What a message changes in the clan is in clan_news.cpp.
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
constexpr bool silently = true;  // the request doesn't lock the screen

// The values of ClansOffsetMessagePost::new_.
constexpr int justBefore = 0;
constexpr int latestAfter = 1;

Text ValueOf(const Map<Text, Text>& data, std::string_view key) {
  auto found = data.find(key);
  return found == data.end() ? "" : found->second;
}

// Stops the regular requests for new messages. They aren't needed once a push notification has arrived.
void StopPolling() {
  Device::current().push.isDelivered = true;
  ClanChatUpdate::DeInit();
}

// Requests one page of messages: the latest ones after the message `cmsId`, or those just before it.
Task<Ptr<ClansMessagesPack>> AskForMessages(int cmsId, int direction) {
  return AskClans<ClansOffsetMessageServerData>({.offset = cmsId, .new_ = direction}, silently);
}

// Returns a message of the player on this device, as the server will send it to the other members.
Ptr<ClanMessage> OwnMessage(int cmsId, const Text& text, const Profile& author) {
  auto message = make<ClanMessage>();
  message->cms_id = cmsId;
  message->text = text;
  message->type_ = nameOf(ChatMessageType::msg);
  message->prf_id = author.id;
  message->prf_skin = author.Skin();
  return message;
}
}  // namespace

void ClanController::FromFirebase(const Map<Text, Text>& data) {
  if (Instance) Instance->MessageReceived(data);
}

// Handles a push notification about the clan: an invitation, a new chat message, or a change for the player himself.
void ClanController::MessageReceived(const Map<Text, Text>& data) {
  if (Const::is_dev) {
    logInfo("Clan push");
    for (const auto& [key, value] : data) logInfo("key:" + key + " value:" + value);
  }

  auto keyword = ValueOf(data, "keyword");
  if (keyword == "Clan_invitation") {
    OnPushedInvitation();
    return;
  }

  bool isAboutPlayer = keyword == "Clan_data";
  bool isChatMessage = keyword == "Clan_message";
  if (!isAboutPlayer && !isChatMessage) return;

  auto message = readAnswer<ClanMessage>(ValueOf(data, "data_str"));
  if (!message) return;

  StopPolling();
  if (isAboutPlayer) OnPushAboutPlayer(*message);
  else DataFromNewMessage(message);
}

// Returns whether the message comes from another clan. This happens if the player has left that clan before the push
// notification arrived.
bool ClanController::IsOfOtherClan(const ClanMessage& message) const {
  return !message.cln_id.empty() && message.cln_id != _main->clan->id;
}

// Handles a message about the player himself, for example that he has been thrown out of the clan.
void ClanController::OnPushAboutPlayer(const ClanMessage& message) {
  if (IsOfOtherClan(message)) return;

  IndicatorController::Fire<ClanKickSignal>(true);
  if (message.MessageType() == ChatMessageType::kick) OnLeft();
}

// Called when another clan has invited the player. Shows the invitation, or a red dot if its page isn't open.
void ClanController::OnPushedInvitation() {
  StopPolling();

  bool isSearchShown = _page && _page->CurrenPage() == ClanMenuType::search;
  if (isSearchShown) {
    ResetPage();
    return;
  }

  _isUpdateInvite = true;
  IndicatorController::AddSave(IndicatorMainType::clans);
}

bool ClanController::IsChatShown() const { return _data && _page && _page->CurrenPage() == ClanMenuType::chat; }

// Adds a message to the chat. All messages come through this function, from push notifications and from answers. A
// new message turns on the red dot, unless the chat is open.
void ClanController::DataFromNewMessage(const Ptr<ClanMessage>& message) {
  bool isOwn = message->prf_id == _main->profile->id;
  bool isAccepted = isOwn && message->MessageType() == ChatMessageType::req_a && !_main->HasClan();
  if (isAccepted) {
    OnAccepted(*message);
    return;
  }
  if (IsOfOtherClan(*message)) return;

  bool isNews = message->cms_id > _lastSeenId;
  if (_data) isNews = _data->AddNewMessage(message);
  if (!isNews) return;

  if (IsChatShown()) _lastSeenId = std::max(_lastSeenId, message->cms_id);
  else if (!isOwn) LightRedDot();
}

void ClanController::LightRedDot() {
  IndicatorController::AddSave(IndicatorMainType::clans_msg);

  // While the clan tab is closed, the red dot is all that the player sees, so no further requests are needed.
  if (!_data) ClanChatUpdate::DeInit();
}

// Called when a clan has accepted the player's request to join.
void ClanController::OnAccepted(const ClanMessage& message) {
  _main->clan->id = message.cln_id;
  JoinClanAction(StringExtensions::ToInt(message.cln_id));

  if (_data) ResetPage();
  else LightRedDot();
}

// Loads the latest messages, page by page, until a page contains the message `lastKnownId` or is the last one. The
// newest message comes first. Returns nothing if a request fails, or if the clan tab gets other data meanwhile.
Task<std::optional<List<Ptr<ClanMessage>>>> ClanController::LoadMessagesBackTo(int lastKnownId) {
  auto data = _data;
  List<Ptr<ClanMessage>> latest;
  bool isComplete = false;
  while (!isComplete) {
    bool isFirstPage = latest.empty();
    int offset = isFirstPage ? 1 : latest.back()->cms_id;
    auto page = co_await AskForMessages(offset, isFirstPage ? latestAfter : justBefore);
    if (!page || _data != data) co_return std::nullopt;

    latest.insert(latest.end(), page->messages.begin(), page->messages.end());
    bool isLastPage = page->messages.size() < ClansMessagesPack::pageSize;
    isComplete = isLastPage || latest.back()->cms_id <= lastKnownId;
  }
  co_return latest;
}

// Loads all messages that are newer than those in the chat, and applies them. After a long time without a
// connection, there may be several pages of them.
Task<> ClanController::GetNewMessages() {
  if (_isWaitMessage || _isWaitOlder) co_return;
  Scoped waiting(_isWaitMessage, true);

  // While the clan tab is closed, there is no chat to fill. Only the red dot of the tab shows that there are new
  // messages, and the first page is enough for that. With INT_MAX, loading stops after the first page.
  auto data = _data;
  int lastKnownId = data ? data->LastWholeId() : INT_MAX;

  auto loaded = co_await LoadMessagesBackTo(lastKnownId);
  if (!loaded || _data != data) co_return;
  const auto& latest = *loaded;

  // If the server doesn't have the messages that are loaded here, the player is in another clan now.
  bool isOtherChat = data && lastKnownId > 0 && (latest.empty() || latest.back()->cms_id > lastKnownId);
  if (isOtherChat) {
    ResetPage();
    co_return;
  }

  // Messages that existed before the player signed in don't count as new.
  int newestId = latest.empty() ? 0 : latest.front()->cms_id;
  if (!data && _lastSeenId == unknown) _lastSeenId = newestId;

  for (const auto& message : std::views::reverse(latest)) DataFromNewMessage(message);
  if (data) data->SetLastWholeId(newestId);
}

// Loads the messages that follow a request to join. Call this after the request has been answered.
Task<> ClanController::GetMessagesAfter(int cmsId) {
  auto data = _data;
  auto page = co_await AskForMessages(cmsId, latestAfter);
  if (!page || _data != data) co_return;

  for (const auto& message : std::views::reverse(page->messages)) DataFromNewMessage(message);
}

// Loads one page of older messages: those just before the message `cmsId`.
Task<> ClanController::GetOffsetMessage(int cmsId) {
  if (_isWaitOlder) co_return;
  Scoped waiting(_isWaitOlder, true);

  auto data = _data;
  auto page = co_await AskForMessages(cmsId, justBefore);
  if (!page || !data || _data != data) co_return;

  // The chat may have been loaded again during the request. It then begins with a newer message, and some messages
  // would be missing between this page and the chat.
  auto oldest = data->GetFirstMessage();
  bool isGap = !oldest || oldest->cms_id > cmsId;
  if (isGap) co_return;

  bool isLastPage = page->messages.size() < ClansMessagesPack::pageSize;
  if (isLastPage) data->SetAllMessagesReceived();
  for (const auto& message : page->messages) DataFromNewMessage(message);
}

Task<> ClanController::GetMessageById(int cmsId) {
  if (!_data) co_return;
  auto answer = co_await AskClans<ClansMessageByIdServerData>({.ids = cmsId}, silently);
  if (!answer) co_return;
  for (const auto& message : answer->messages) DataFromNewMessage(message);
}

// Sends a text and shows it in the chat. If the server refuses the text, the chat page puts it back into the input.
Task<> ClanController::OnClickSendMessage(Text text, Answered showSending) {
  if (_hasSendMessage || text.empty()) co_return;
  Scoped sending(_hasSendMessage, true);

  showSending(true);
  auto answer = co_await AskClans<ClansSendMessageServerData>({.text = text}, silently);
  if (!answer) {
    showSending(false);
    ResetPage();
    co_return;
  }

  bool isRefused = answer->cms_id < 0;
  if (isRefused) {
    showSending(false);
    co_return;
  }
  if (!_data) co_return;

  DataFromNewMessage(OwnMessage(answer->cms_id, text, *_main->profile));
  if (!GameCenter::HasNotifications()) CheckNewMessages();
}
