#include "game/pvp/arena/arena_quest_page.h"

#include "game/progress/quests/quest_controller.h"
#include "game/progress/quests/quest_popup.h"
#include "game/ui/loading/request_locker.h"

DESCRIBE_COMPONENT(ArenaQuestPage);

// Hides the quests until they have been loaded. In spite of its name, `_popup` isn't a popup here, but a part of
// this page.
void ArenaQuestPage::Init() { _popup->HideContent(); }

void ArenaQuestPage::OnOpen() { start(ShowQuests()); }

Task<> ArenaQuestPage::ShowQuests() {
  WaitScreen waiting;
  auto& quests = QuestController::Instance();

  auto data = co_await quests.GetData(QuestType::arena);
  if (data) quests.Show(*_popup, data, QuestType::arena);
}
