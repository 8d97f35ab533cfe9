// The player's quests: fetches them, and opens their dialog.
#pragma once
#include <functional>

#include "engine/task/task.h"
#include "game/core/enums.h"
#include "game/core/singleton.h"
#include "game/net/receive_data.h"

// The quests of one kind, as the server sends them.
struct QuestPack : ReceiveData {
  RECORD(QuestPack, ReceiveData);
};

class QuestController : public Singleton<QuestController> {
 public:
  void Initialization() {}  // LATER: the quests' events.
  // Hands over the quests of a kind, fetched when they aren't here; none when they can't be had.
  void GetData(QuestType type, const std::function<void(Ptr<QuestPack>)>& dataAction);
  // Ends when the dialog has closed.
  Task<> OpenQuestPopup(Ptr<QuestPack> pack);
  void ClearData() {}
};
