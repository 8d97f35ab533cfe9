#include "game/clans/chat/clan_chat_update.h"

#include "game/clans/clan_controller.h"
#include "game/clans/live_clan.h"
#include "game/config/app_settings.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"
#include "game/services/account/game_center.h"

DESCRIBE_COMPONENT(ClanChatUpdate);

namespace {
bool MustAsk(const Ptr<Clan>& clan) { return clan && clan->Id() >= 0 && !GameCenter::HasNotifications(); }

void Ask() {
  if (ClanController::Instance) ClanController::Instance->CheckNewMessages();
}
}  // namespace

void ClanChatUpdate::InitMain(const Ptr<MainPack>& main, bool isNowUpdate) {
  bool mustAsk = main && MustAsk(main->clan);
  if (isNowUpdate && mustAsk) Ask();
  if (!mustAsk || _pace != Pace::main) Stop();
  if (mustAsk && !IndicatorController::IsSignal<ClanMessageSignal>())
    Start(Pace::main, AppSettings::Global()->chat_update_global_delay);
}

void ClanChatUpdate::InitClan(const Ptr<LiveClan>& data) {
  if (data && MustAsk(data->clan)) Start(Pace::chat, AppSettings::Global()->chat_update_local_delay);
  else Stop();
}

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
  for (;;) {
    co_await realSeconds(delay);
    Ask();
  }
}
