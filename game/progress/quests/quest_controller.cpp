#include "game/progress/quests/quest_controller.h"

#include "engine/task/waits.h"
#include "game/ui/popups/empty_popup.h"

DESCRIBE(QuestPack);

void QuestController::GetData(QuestType /*type*/, const std::function<void(Ptr<QuestPack>)>& dataAction) { dataAction(make<QuestPack>()); }

Task<> QuestController::OpenQuestPopup(Ptr<QuestPack> /*pack*/) {
  Command closed;
  EmptyPopup::Open("quests", [closed] { closed.execute(); });
  co_await closed;
}
