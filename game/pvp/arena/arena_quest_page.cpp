#include "game/pvp/arena/arena_quest_page.h"

#include "game/progress/quests/quest_controller.h"
#include "game/progress/quests/quest_popup.h"
#include "game/ui/loading/request_locker.h"

DESCRIBE_COMPONENT(ArenaQuestPage);

// `_popup` isn't a popup here, but a part of this page. It stays empty until the quests have been loaded.
void ArenaQuestPage::Init() { _popup->HideContent(); }

void ArenaQuestPage::OnOpen() { start(ShowQuests()); }

Task<> ArenaQuestPage::ShowQuests() {
  WaitScreen waiting;
  auto& quests = QuestController::Instance();

  auto data = co_await quests.GetData(QuestType::arena);
  if (data) quests.Show(*_popup, data, QuestType::arena);
}
