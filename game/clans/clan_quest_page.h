// The page of the clan tab that shows the clan's quests.
#pragma once
#include "engine/task/task.h"
#include "game/ui/popups/popup_page.h"

class ClanQuestBlock;

class ClanQuestPage : public PopupPage {
 public:
  COMPONENT(ClanQuestPage, PopupPage);

  void Init();  // hides the quests until they have been loaded
  void OnOpen() override;
  void OnRefresh() override { start(ShowQuests()); }

 private:
  Task<> ShowQuests();

  REQUIRED_FIELD(_questBlock, Ref<ClanQuestBlock>);
};
