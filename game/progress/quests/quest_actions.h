// The callbacks of the views that show quests: QuestPopup and ClanQuestBlock. When the player presses a button,
// for example to claim a reward, the view calls a QuestAction. The action sends a request to the server. After
// the answer, it calls its argument, the QuestRedraw, which updates the view. A QuestRedraw can be empty.
#pragma once
#include <functional>

using QuestRedraw = std::function<void()>;
using QuestAction = std::function<void(const QuestRedraw&)>;
using QuestClaimAction = std::function<void(int id, const QuestRedraw&)>;
