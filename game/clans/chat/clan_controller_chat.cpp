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

using MessagesAnswer = Task<Ptr<ClansMessagesPack>>;

Text ValueOf(const Map<Text, Text>& data, std::string_view key) {
  auto found = data.find(key);
  return found == data.end() ? "" : found->second;
}

// Logs all values of a push notification, but only if the game uses the development server.
void LogPush(const Map<Text, Text>& data) {
  if (!Const::is_dev) return;

  logInfo("Clan push");
  for (const auto& [key, value] : data) logInfo("key:" + key + " value:" + value);
}

// Called when a push notification has arrived. From now on, all messages arrive this way, so the game stops asking
// for new messages regularly.
void UsePushInsteadOfPolling() {
  Device::current().push.isDelivered = true;
  ClanChatUpdate::DeInit();
}

// Requests the ten messages before the message `cmsId`. The answer begins with the newest one.
MessagesAnswer AskForMessagesBefore(int cmsId) {
  return AskClans<ClansOffsetMessageServerData>({.offset = cmsId, .new_ = 0}, silently);
}
// Requests the messages after the message `cmsId`. If there are more than ten, the server returns the newest ten.
MessagesAnswer AskForMessagesAfter(int cmsId) {
  return AskClans<ClansOffsetMessageServerData>({.offset = cmsId, .new_ = 1}, silently);
}
// Requests the newest ten messages. 1 is the lowest id, and the server sends only the newest ten after it.
MessagesAnswer AskForNewestMessages() { return AskForMessagesAfter(/*cmsId=*/1); }

// Returns whether the list contains the message `cmsId` or an older one. The newest message is in front.
bool ReachesBackTo(const List<Ptr<ClanMessage>>& messages, int cmsId) {
  return !messages.empty() && messages.back()->cms_id <= cmsId;
}

// Returns whether the player has joined another clan on another device. `lastKnownId` is the newest message that
// this device knew. `latest` are the messages that LoadMessagesBackTo(lastKnownId) has found in the player's chat.
bool HasChangedClan(const List<Ptr<ClanMessage>>& latest, int lastKnownId) {
  bool knowsMessages = lastKnownId > 0;
  if (!knowsMessages) return false;

  // In the chat of the same clan, LoadMessagesBackTo() always finds the message `lastKnownId` or an older one. When
  // a player joins another clan, all messages in his chat there get higher ids than those of the old chat, because
  // the server goes on counting.
  return !ReachesBackTo(latest, lastKnownId);
}

// Returns the chat message for a text that the player on this device has written. The other members get the same
// message from the server.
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

// Handles a push notification about the clan: an invitation, a new chat message, or a change for the player
// himself.
void ClanController::MessageReceived(const Map<Text, Text>& data) {
  LogPush(data);

  auto keyword = ValueOf(data, "keyword");
  if (keyword == "Clan_invitation") {
    UsePushInsteadOfPolling();
    OnPushedInvitation();
    return;
  }

  bool isAboutPlayer = keyword == "Clan_data";
  bool isChatMessage = keyword == "Clan_message";
  if (!isAboutPlayer && !isChatMessage) return;

  auto message = readAnswer<ClanMessage>(ValueOf(data, "data_str"));
  if (!message) return;

  UsePushInsteadOfPolling();
  if (isAboutPlayer) OnPushAboutPlayer(*message);
  else DataFromNewMessage(message);
}

// Returns whether the message comes from another clan. This happens if the player has left that clan before the
// push notification arrived.
bool ClanController::IsOfOtherClan(const ClanMessage& message) const {
  return !message.cln_id.empty() && message.cln_id != _main->clan->id;
}

// Handles a message about the player himself, for example that he has been thrown out of the clan.
void ClanController::OnPushAboutPlayer(const ClanMessage& message) {
  if (IsOfOtherClan(message)) return;

  IndicatorController::Fire<ClanKickSignal>(true);
  if (message.MessageType() == ChatMessageType::kick) OnLeft();
}

// Called when another clan has invited the player. If the search page is open, shows the invitation there.
// Otherwise, turns on a red dot.
void ClanController::OnPushedInvitation() {
  bool isSearchShown = _page && _page->CurrenPage() == ClanMenuType::search;
  if (isSearchShown) {
    ResetPage();
    return;
  }

  _hasNewInvitation = true;  // the search page loads the invitation when it opens
  IndicatorController::AddSave(IndicatorMainType::clans);
}

bool ClanController::IsChatShown() const { return _data && _page && _page->CurrenPage() == ClanMenuType::chat; }

// Returns whether the message reports that a clan has accepted the player, who had asked to join.
bool ClanController::HasAcceptedPlayer(const ClanMessage& message) const {
  bool isOwnRequest = message.prf_id == _main->profile->id;
  bool isAccepted = message.MessageType() == ChatMessageType::req_a;
  return isOwnRequest && isAccepted && !_main->HasClan();
}

// Adds the message to the chat, if the chat is loaded. Returns whether the message is new for the player.
bool ClanController::AddToChat(const Ptr<ClanMessage>& message) {
  bool isChatLoaded = _data != nullptr;  // only while the clan tab is open
  if (isChatLoaded) return _data->AddNewMessage(message);

  return message->cms_id > _lastSeenId;
}

// Handles messages from an answer of the server, the oldest first.
void ClanController::ReceiveAll(const List<Ptr<ClanMessage>>& newestFirst) {
  for (const auto& message : std::views::reverse(newestFirst)) DataFromNewMessage(message);
}

// Adds a message to the chat. It may be an old message, which was loaded because the player has scrolled up. A
// message that he hasn't received before also turns on the red dot of the clan tab, unless the chat is open.
void ClanController::DataFromNewMessage(const Ptr<ClanMessage>& message) {
  if (HasAcceptedPlayer(*message)) {
    OnAccepted(*message);
    return;
  }
  if (IsOfOtherClan(*message)) return;

  bool isNew = AddToChat(message);
  if (!isNew) return;

  bool isOwn = message->prf_id == _main->profile->id;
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

Task<> ClanController::GetNewMessages() {
  if (_isWaitMessage || _isWaitOlder) co_return;
  Scoped waiting(_isWaitMessage, true);

  if (_data) co_await UpdateChat(_data);
  else co_await UpdateRedDot();
}

// Turns on the red dot of the clan tab if there are new messages. Called while the tab is closed. The newest ten
// messages are enough for this.
Task<> ClanController::UpdateRedDot() {
  auto page = co_await AskForNewestMessages();
  if (!page || _data) co_return;  // if the tab has been opened meanwhile, it has loaded the messages itself

  // Messages that existed before the player signed in count as seen.
  int newestId = page->messages.empty() ? 0 : page->messages.front()->cms_id;
  if (_lastSeenId == unknown) _lastSeenId = newestId;

  ReceiveAll(page->messages);  // turns on the red dot if a message is newer than `_lastSeenId`
}

// Loads all messages that are newer than those in `data`, which the clan tab shows, and applies them.
Task<> ClanController::UpdateChat(Ptr<LiveClan> data) {
  int lastKnownId = data->AppliedUpToId();
  auto latest = co_await LoadMessagesBackTo(lastKnownId);
  if (!latest || _data != data) co_return;

  if (HasChangedClan(*latest, lastKnownId)) {  // on another device
    ResetPage();
    co_return;
  }

  ReceiveAll(*latest);
  if (!latest->empty()) data->SetAppliedUpToId(latest->front()->cms_id);
}

// Loads the newest messages, and then older ones page by page, until the message `lastKnownId` is reached or no
// older messages exist. The newest message comes first. Returns nothing if a request fails, or if the clan tab
// gets other data meanwhile.
Task<std::optional<List<Ptr<ClanMessage>>>> ClanController::LoadMessagesBackTo(int lastKnownId) {
  auto data = _data;
  List<Ptr<ClanMessage>> latest;
  auto page = co_await AskForNewestMessages();
  while (page && _data == data) {
    latest.insert(latest.end(), page->messages.begin(), page->messages.end());

    bool isOldestPage = page->messages.size() < ClansMessagesPack::pageSize;
    if (isOldestPage || ReachesBackTo(latest, lastKnownId)) co_return latest;

    int oldestLoadedId = latest.back()->cms_id;
    page = co_await AskForMessagesBefore(oldestLoadedId);
  }
  co_return std::nullopt;
}

// Called when the player has accepted or rejected a request to join the clan. Loads the chat messages after this
// request. One of them reports his decision.
Task<> ClanController::GetMessagesAfter(int requestId) {
  auto data = _data;
  auto page = co_await AskForMessagesAfter(requestId);
  if (!page || _data != data) co_return;

  ReceiveAll(page->messages);
}

// Adds a page of older messages at the top of the chat. `oldestId` is the oldest message that the chat contains.
Task<> ClanController::GetOffsetMessage(int oldestId) {
  if (_isWaitOlder) co_return;
  Scoped waiting(_isWaitOlder, true);

  auto data = _data;
  auto page = co_await AskForMessagesBefore(oldestId);
  if (!page || !data || _data != data) co_return;

  // The chat may have been reduced to its newest messages during the request. Without the message `oldestId`, there
  // would be a gap between `page` and the rest of the chat.
  bool isStillInChat = ReachesBackTo(data->messages, oldestId);
  if (!isStillInChat) co_return;

  bool isOldestPage = page->messages.size() < ClansMessagesPack::pageSize;
  if (isOldestPage) data->SetAllMessagesReceived();

  // These messages are old, but new to the list on the screen.
  for (const auto& message : page->messages) DataFromNewMessage(message);
}

Task<> ClanController::GetMessageById(int cmsId) {
  if (!_data) co_return;
  auto answer = co_await AskClans<ClansMessageByIdServerData>({.ids = cmsId}, silently);
  if (!answer) co_return;
  for (const auto& message : answer->messages) DataFromNewMessage(message);
}

// Sends a text that the player has typed, and shows it in the chat.
Task<> ClanController::OnClickSendMessage(Text text, Done clearInput, Done restoreInput) {
  bool isSending = _hasSendMessage;
  if (isSending || text.empty()) co_return;
  Scoped sending(_hasSendMessage, true);

  clearInput();
  auto answer = co_await AskClans<ClansSendMessageServerData>({.text = text}, silently);
  bool isSent = answer && answer->cms_id >= 0;
  if (isSent) ShowSentMessage(answer->cms_id, text);
  else restoreInput();

  if (!answer) ReloadAfterFailure();  // the player may no longer be in this clan
}

// Adds a text that the player has sent to the chat. `cmsId` is the id that the server has given it.
void ClanController::ShowSentMessage(int cmsId, const Text& text) {
  if (!_data) return;  // the clan tab has been closed meanwhile

  DataFromNewMessage(OwnMessage(cmsId, text, *_main->profile));

  // Without push notifications, the client doesn't know yet what others have written before this message.
  if (!GameCenter::HasNotifications()) CheckNewMessages();
}
