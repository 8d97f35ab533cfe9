// The quests tab of ArenaPopup. It requests the arena's quests each time when it is opened.
#pragma once
#include "game/ui/popups/popup_page.h"

class QuestPopup;

class ArenaQuestPage : public PopupPage {
 public:
  COMPONENT(ArenaQuestPage, PopupPage);

  void Init();
  void OnOpen() override;
  void OnRefresh() override { start(ShowQuests()); }

 private:
  Task<> ShowQuests();

  REQUIRED_FIELD(_popup, Ref<QuestPopup>);
};
