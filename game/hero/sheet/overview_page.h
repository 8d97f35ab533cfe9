// OverviewPage lists the damage, health and perks of a hero. For another player's hero it also shows how much more
// or less the player's own hero has. The page then shows the values for a battle between the two. So if one hero
// has a perk that weakens opponents, the other hero's values are lower.
//
//   page->Init(main);      // lists the present values, so MainHeroPage calls this each time the tab is selected
#pragma once
#include "game/board/fighters/character.h"
#include "game/ui/popups/popup_page.h"

class BonusPlayer;
class OverviewRowInfo;
class PlayerSpawner;
class RowContainer;
struct GlovesData;
struct MainPack;

class OverviewPage : public PopupPage {
 public:
  COMPONENT(OverviewPage, PopupPage);

  OverviewPage();
  void Init(const Ptr<MainPack>& main);

  void destroyed() override { _character->Dispose(); }

 private:
  void InitTalentBonus();
  void AddGlovesType(const List<Ptr<GlovesData>>& ownedGloves);
  void AddBonus(BonusesType type);
  void ShowOwn(const MainPack& ownMain);
  void ShowRival(const MainPack& rival, const MainPack& ownMain);
  // `shown` is the hero of this page. If he belongs to another player, `own` is the player's own hero. Otherwise
  // `own` is null.
  void SetMainInfo(const BonusPlayer& shown, const BonusPlayer* own);
  void SetBonusInfo(const BonusPlayer& shown, const BonusPlayer* own);
  Ref<OverviewRowInfo> AddPerk(const Sprite& icon, const Text& name);

  REQUIRED_FIELD(_mainRowContainer, Ref<RowContainer>);
  REQUIRED_FIELD(_bonusRowContainer, Ref<RowContainer>);
  REQUIRED_FIELD(_groupPrefab, Template);                  // the heading of a group of perks, above its `rows`
  REQUIRED_FIELD(_playerSpawner, Ref<PlayerSpawner>);

  Keep<Character> _character = makeObject<Character>();
  Ref<SceneObject> _groupRows;                             // the table of the group that is being filled

  List<BonusesType> _bonusType;                            // the perks that get a row
};
