// TalentPage shows all talents of a player, and for the selected one what its next level brings. It is a tab of
// MainHeroPage. TalentController fills the page and sends its requests:
//
//   page.Init(main);
//   page.SetClickUpgrade([this](int id, const Text& selector, const Done& done) { … });
//   page.SetClickReset([this](const Done& done) { … });
//
// The actions must call `done` when the server has answered and the player's state is up to date. The page then
// shows the change.
#pragma once
#include "game/ui/popups/popup_page.h"

class Button;
class Label;
class ResourcePad;
class SlotContainer;
class TalentShardBlock;
class TalentSlot;
struct MainPack;
struct TalentInfo;

class TalentPage : public PopupPage {
 public:
  using Done = std::function<void()>;
  COMPONENT(TalentPage, PopupPage);

  // Shows the talents of this player. If he isn't the player on this device, the page has no buttons to buy
  // talents, and compares his talents with the player's own.
  void Init(const Ptr<MainPack>& main);
  // Sets what the upgrade button does. `selector` is the element or the type of equipment that the player has
  // chosen for the talent, or empty.
  void SetClickUpgrade(std::function<void(int id, const Text& selector, Done)> action) {
    _upgradeAction = std::move(action);
  }
  void SetClickReset(std::function<void(Done)> action) { _resetAction = std::move(action); }
  void SetClickShardInfo(std::function<void()> action);
  List<Ref<TalentSlot>> Slots() const;

  void OnFront() override { OnRefresh(); }                 // the player may have received talent points meanwhile
  void OnRefresh() override;

 private:
  // --- Showing a slot for each talent ---
  void CreateSlot(const Ptr<TalentInfo>& item);
  void ShowButtons(bool isOwnPage);
  void MarkTalents();
  void SetOffSlots();
  void RemoveRedDot() const;

  // --- Showing the selected talent ---
  void OnSelectSlot(const Ref<TalentSlot>& slot);
  void RefreshSelectedTalent();
  void ShowDescription(const TalentInfo& item);
  void ShowNextLevel(const TalentInfo& item);
  void ShowUpgrade(const TalentInfo& item, int level);
  void SetUpgradeButton(uint64_t price);

  // --- Upgrading the selected talent ---
  void OnClickUpgrade();
  void AskForChoice(const Ptr<TalentInfo>& item);
  void Upgrade(int id, const Text& selector);
  void UpgradeTalent(int id);

  // --- Resetting all talents ---
  void UpdateResetButton();
  void AskForReset();
  void OnClickResetConfirm();

  int LevelOf(const TalentInfo& item) const;
  static int LevelOf(const TalentInfo& item, const MainPack& player);
  void ShowLearntCounts();
  void ShowLevel(const TalentInfo& item);
  int64_t MissingPoints(const TalentInfo& item) const;
  bool CanBuy(const TalentInfo& item) const;
  Ref<TalentSlot> SlotOf(int id) const;

  REQUIRED_FIELD(_container, Ref<SlotContainer>);
  REQUIRED_FIELD(_selectSlot, Ref<TalentSlot>);
  REQUIRED_FIELD(_reviewSelectText, Ref<Label>);
  REQUIRED_FIELD(_reviewTalentNameText, Ref<Label>);
  REQUIRED_FIELD(_fromUpgradeText, Ref<Label>);
  REQUIRED_FIELD(_toUpgradeText, Ref<Label>);
  REQUIRED_FIELD(_progressLockText, Ref<Label>);
  REQUIRED_FIELD(_progressValueSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_upgaredeButton, Ref<Button>);
  REQUIRED_FIELD(_upgradeResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_upgradeBlock, Ref<SceneObject>);
  REQUIRED_FIELD(_resetButton, Ref<Button>);
  REQUIRED_FIELD(_resetResPad, Ref<ResourcePad>);        // what a reset costs
  REQUIRED_FIELD(_talentShardBlock, Ref<TalentShardBlock>);
  REQUIRED_FIELD(_levelText, Ref<Label>);                // the level of another player's talent
  FIELD(_ownLevelText, Ref<Label>);                      // the player's own level, below that of the other player
  FIELD(_ownLevelSwitch, Ref<SceneObject>);
  FIELD(_learntText, Ref<Label>);                        // how many talents the two players have learnt

  Ptr<MainPack> _main;
  std::function<void(int, const Text&, Done)> _upgradeAction;
  std::function<void(Done)> _resetAction;
};
