// HeroSheetActions is the base of MainHeroPage that stores what the buttons of the page do. MainController sets
// the actions, both for the player's own hero and for other players. A button without an action does nothing.
//
//   sheet.SetClickGadget([this](FigureType type, const Done&) { OpenInventory(type); });
//
// The last argument of each action is a callback, which may be empty. An action that sends a request calls it
// when the server has answered. The page then shows the new state.
#pragma once
#include <functional>

#include "engine/core/base.h"
#include "game/core/enums.h"

class AchievementsPage;
class TalentPage;

class HeroSheetActions {
 public:
  using Done = std::function<void()>;
  using Answered = std::function<void(bool isVisible)>;  // says whether the banner or the buttons are visible now

  void SetClickEquipment(std::function<void(EquipmentType, Done)> action) { _clickEquipmentAction = std::move(action); }
  void SetClickGadget(std::function<void(FigureType, Done)> action) { _clickGadgetAction = std::move(action); }
  void SetClickJewelry(std::function<void(JewelrySlotType, Done)> action) { _clickJewelryAction = std::move(action); }
  void SetClickGloves(std::function<void(Done)> action) { _clickGlovesAction = std::move(action); }
  void SetClickSkin(std::function<void(Text chosenSkinKey, Done)> action) {
    _clickChangeSkinAction = std::move(action);
  }
  void SetClickArtifact(std::function<void(Done)> action) { _clickArtifactAction = std::move(action); }
  void SetClickJewelryCollection(std::function<void(Done)> action) {
    _clickCollectionJewelryAction = std::move(action);
  }
  void SetClickBattleBanner(std::function<void(Done)> action) { _clickBattleBannerAction = std::move(action); }
  void SetClickEquipmentVisibility(std::function<void(EquipmentType, Done)> action) {
    _clickEquipmentVisibility = std::move(action);
  }
  void SetClickBannerVisibility(std::function<void(Answered)> action) { _clickBannerVisibility = std::move(action); }

  // These actions run when the player opens the tab for the first time. They load the data, fill the page with it,
  // and then call `Done`, which shows the page.
  void SetClickAchievement(std::function<void(AchievementsPage&, Done)> action) {
    _clickAchievementsPage = std::move(action);
  }
  void SetClickTalent(std::function<void(TalentPage&, Done)> action) { _clickTalentPage = std::move(action); }

  // These actions exist only for the heroes of other players. They change a player's rank in the clan, or invite
  // him. `Answered` updates the buttons for this. With `false`, it hides them.
  void SetClickDownRank(std::function<void(Answered)> action) { _clickDownRankAction = std::move(action); }
  void SetClickUpRank(std::function<void(Answered)> action) { _clickUpRankAction = std::move(action); }
  void SetClickInvite(std::function<void(Answered)> action) { _clickInviteAction = std::move(action); }

 protected:
  ~HeroSheetActions() = default;

  std::function<void(EquipmentType, Done)> _clickEquipmentAction;
  std::function<void(EquipmentType, Done)> _clickEquipmentVisibility;
  std::function<void(FigureType, Done)> _clickGadgetAction;
  std::function<void(JewelrySlotType, Done)> _clickJewelryAction;
  std::function<void(AchievementsPage&, Done)> _clickAchievementsPage;
  std::function<void(TalentPage&, Done)> _clickTalentPage;
  std::function<void(Text, Done)> _clickChangeSkinAction;
  std::function<void(Done)> _clickGlovesAction;
  std::function<void(Done)> _clickArtifactAction;
  std::function<void(Done)> _clickCollectionJewelryAction;
  std::function<void(Done)> _clickBattleBannerAction;
  std::function<void(Answered)> _clickBannerVisibility;
  std::function<void(Answered)> _clickDownRankAction;
  std::function<void(Answered)> _clickUpRankAction;
  std::function<void(Answered)> _clickInviteAction;
};
