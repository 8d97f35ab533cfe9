/*
 * Each opening or refresh asks QuestController for the clan quests again, and only once they have
 * arrived lets it fill the block that Init() hid.
 */
#include "game/clans/clan_quest_page.h"

#include "game/progress/quests/clan_quest_block.h"
#include "game/progress/quests/quest_controller.h"
#include "game/ui/loading/request_locker.h"

DESCRIBE_COMPONENT(ClanQuestPage);

void ClanQuestPage::Init() { _questBlock->HideContent(); }

void ClanQuestPage::OnOpen() { start(ShowQuests()); }

Task<> ClanQuestPage::ShowQuests() {
  WaitScreen waiting;
  auto& quests = QuestController::Instance();
  auto data = co_await quests.GetData(QuestType::clans);
  quests.Show(*_questBlock, data);
}
