// What the buttons of a hero sheet do: of the player's own in the main menu, and of another player's in its dialog. Whoever
// shows the sheet sets them; a button without an action does nothing.
#pragma once
#include <functional>

#include "engine/core/base.h"
#include "game/core/enums.h"

class AchievementsPage;
class TalentPage;

class HeroSheetActions {
 public:
  using Done = std::function<void()>;
  using Answered = std::function<void(bool)>;

  void SetClickEquipment(std::function<void(EquipmentType, Done)> action) { _clickEquipment = std::move(action); }
  void SetClickGadget(std::function<void(FigureType, Done)> action) { _clickGadget = std::move(action); }
  void SetClickJewelry(std::function<void(JewelrySlotType, Done)> action) { _clickJewelry = std::move(action); }
  void SetClickAchievement(std::function<void(AchievementsPage&, Done)> action) { _clickAchievement = std::move(action); }
  void SetClickTalent(std::function<void(TalentPage&, Done)> action) { _clickTalent = std::move(action); }
  void SetClickGloves(std::function<void(Done)> action) { _clickGloves = std::move(action); }
  void SetClickSkin(std::function<void(Text, Done)> action) { _clickSkin = std::move(action); }
  void SetClickArtifact(std::function<void(Done)> action) { _clickArtifact = std::move(action); }
  void SetClickJewelryCollection(std::function<void(Done)> action) { _clickJewelryCollection = std::move(action); }
  void SetClickBattleBanner(std::function<void(Done)> action) { _clickBattleBanner = std::move(action); }
  void SetClickEquipmentVisibility(std::function<void(EquipmentType, Done)> action) { _clickEquipmentVisibility = std::move(action); }
  void SetClickBannerVisibility(std::function<void(Answered)> action) { _clickBannerVisibility = std::move(action); }

  // Another player's sheet only.
  void SetClickDownRank(std::function<void(Answered)> action) { _clickDownRank = std::move(action); }
  void SetClickUpRank(std::function<void(Answered)> action) { _clickUpRank = std::move(action); }
  void SetClickInvite(std::function<void(Answered)> action) { _clickInvite = std::move(action); }

 protected:
  ~HeroSheetActions() = default;

  std::function<void(EquipmentType, Done)> _clickEquipment, _clickEquipmentVisibility;
  std::function<void(FigureType, Done)> _clickGadget;
  std::function<void(JewelrySlotType, Done)> _clickJewelry;
  std::function<void(AchievementsPage&, Done)> _clickAchievement;
  std::function<void(TalentPage&, Done)> _clickTalent;
  std::function<void(Text, Done)> _clickSkin;
  std::function<void(Done)> _clickGloves, _clickArtifact, _clickJewelryCollection, _clickBattleBanner;
  std::function<void(Answered)> _clickBannerVisibility, _clickDownRank, _clickUpRank, _clickInvite;
};
