#include "game/clans/chat/clan_chat_update.h"

#include "game/clans/clan_controller.h"
#include "game/clans/live_clan.h"
#include "game/config/app_settings.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"
#include "game/services/account/game_center.h"

DESCRIBE_COMPONENT(ClanChatUpdate);

namespace {
// Returns whether the game must ask the server for the clan's messages: the player is in a clan, and the messages
// don't arrive as push notifications.
bool NeedsPolling(const Ptr<Clan>& clan) { return clan && clan->Id() >= 0 && !GameCenter::HasNotifications(); }

void AskForMessages() {
  if (ClanController::Instance) ClanController::Instance->CheckNewMessages();
}
}  // namespace

// Called when the player is in a menu, but not in the chat.
void ClanChatUpdate::InitMain(const Ptr<MainPack>& main, bool isNowUpdate) {
  bool needsPolling = main && NeedsPolling(main->clan);
  if (needsPolling) PollForRedDot(/*startsNow=*/isNowUpdate);
  else Stop();
}

// Asks for new messages from time to time. Outside of the chat, they only turn on a red dot, so this is less urgent
// than in the chat.
void ClanChatUpdate::PollForRedDot(bool startsNow) {
  if (startsNow) AskForMessages();

  bool isPollingSlowly = _pace == Pace::slow;
  if (isPollingSlowly) return;

  Stop();  // ends the frequent requests for the chat

  // If the red dot is on already, no requests are needed until the player opens the chat.
  bool hasRedDot = IndicatorController::IsSignal<ClanMessageSignal>();
  if (!hasRedDot) Start(Pace::slow, AppSettings::Global()->chat_update_global_delay);
}

void ClanChatUpdate::InitClan(const Ptr<LiveClan>& data) {
  bool needsPolling = data && NeedsPolling(data->clan);
  if (needsPolling) Start(Pace::fast, AppSettings::Global()->chat_update_local_delay);
  else Stop();
}

// Asks for new messages every `delay` seconds, until Stop() is called. If requests at this pace are running
// already, they go on.
void ClanChatUpdate::Start(Pace pace, int delay) {
  if (_pace == pace) return;

  Stop();
  _pace = pace;
  start(CheckNewMessage(delay));
}

void ClanChatUpdate::Stop() {
  stopRoutines();
  _pace = Pace::none;
}

Task<> ClanChatUpdate::CheckNewMessage(int delay) {
  while (true) {
    co_await realSeconds(delay);
    AskForMessages();
  }
}
