// The award screen for a skin. It shows a hero who wears the skin. TakeAwards() gives the award to the player,
// and opens the screen (see game/awards/award_controler.h):
//
//   co_await TakeAwards(answer->items, CategoryType::buy, ReasonType::ruby);
#pragma once
#include "game/awards/award_screen.h"
#include "game/board/fighters/character.h"

class Label;
class PlayerSpawner;
class SkinCharacterItem;

class ScreenSkinPopup : public AwardScreen {
 public:
  COMPONENT(ScreenSkinPopup, AwardScreen);
  void destroyed() override { _character->Dispose(); }

 private:
  bool CanShow(const AwardItem& award) const override { return award.AwardType == AwardType::skin; }
  void Fill(const Ptr<AwardItem>& award) override;
  void SetCharacter(const Text& skin);
  void SpawnCharacter(const Text& skin);

  REQUIRED_FIELD(_skinItem, Ref<SkinCharacterItem>);
  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);

  Keep<Character> _character = makeObject<Character>();
};
