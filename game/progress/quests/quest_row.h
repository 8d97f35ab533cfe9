// One quest: its description, the player's progress, the reward, and the button to claim it. Each list of quests
// has a chest, for which the player collects the keys of the quests. A QuestRow shows this chest, too.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Button;
class Image;
class Label;
class ProgressBar;
class ResourcePad;
class SquareButtons;
class TimerItem;
struct QuestData;
struct QuestInfo;

// The position of a row in its list. `main` is the chest. `fist` is the first row; templates use this spelling.
ENUM(QuestRowType, fist, second, third, main);

class QuestRow : public Component {
 public:
  using QuestRowType = ::QuestRowType;
  COMPONENT(QuestRow, Component);

  // `lastSeen` is the quest as the player has seen it last, or null. If `isAnimated` is true, the progress bar
  // moves from the progress that he has seen to the current one.
  void Init(const Ptr<QuestData>& questData, const Ptr<QuestData>& lastSeen, bool isAnimated);
  // Use this instead of Init() for a quest of the clan. It also shows the coins and clan tokens of the reward.
  // `info_clans` describes the whole list of the clan's quests, and contains these coins.
  void InitClan(const Ptr<QuestData>& questData, const QuestInfo& info_clans, const Ptr<QuestData>& lastSeen,
                bool isAnimated);
  void SetClickClaim(std::function<void()> action);
  void SetReviewText(const Text& text);          // replaces the description that Init() has shown
  void LockButton(bool locked);                  // the button to claim the reward

  const Ref<Image>& KeyIcon() const { return _keyImage; }
  int IdQuest() const;                           // returns -1 before Init
  const Ref<::ProgressBar>& ProgressBar() const { return _progressBar; }

  void activated() override;

 private:
  void Reset();
  void ShowDescription();
  void ShowChestCounts();
  void ShowRule(const Text& feat);
  void ShowDuelTime();
  bool HasNewProgress() const;

  // These functions show a quest that isn't completed, one whose reward can be claimed, and one whose reward has
  // been claimed.
  void ShowOpenState();
  void ShowCollectState();
  void ShowCompleteState();

  void ShowAward();
  void ShowBar(bool state);
  void RunBar(std::function<void()> complete);
  void FillBarThenShowClaim();
  void ShowClaim();
  Task<> ShowClaimSoon();

  REQUIRED_FIELD(_reviewText, Ref<Label>);
  REQUIRED_FIELD(_progressBar, Ref<::ProgressBar>);
  REQUIRED_FIELD(_claimButton, Ref<Button>);
  FIELD(_keyImage, Ref<Image>);
  FIELD(_chestImage, Ref<Image>);
  FIELD(_chestButton, Ref<SquareButtons>);
  FIELD(_taskImage, Ref<Image>);   // what the player does for the quest, or where he does it
  FIELD(_placeText, Ref<Label>);   // the rule of the quest, or what _duelTimer counts down to
  FIELD(_tabImage, Ref<Image>);    // the tab of the main menu that leads to the quest
  FIELD(_duelTimer, Ref<TimerItem>);
  FIELD(_coinsAwardResPad, Ref<ResourcePad>);
  FIELD(_tokenAwardResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_switchProcess, Ref<SceneObject>);
  FIELD(_switchAward, Ref<SceneObject>);
  REQUIRED_FIELD(_switchCompleteButton, Ref<SceneObject>);
  REQUIRED_FIELD(_switchComplete, Ref<SceneObject>);
  FIELD(_chestType, ChestType) = ChestType::none;
  FIELD(_rubyCountText, Ref<Label>);    // how many rubies and tickets are in the chest
  FIELD(_ticketCountText, Ref<Label>);
  FIELD(_questRowType, QuestRowType) = QuestRowType::fist;

  Ptr<QuestData> _questData;
  Ptr<QuestData> _lastSeen;  // the quest as the player has seen it last; may be null
  bool _isAnimated = false;  // the progress bar moves to its new value
  bool _isClaimDue = false;  // the button must appear when the animation of the progress bar has ended
};

// Fills the rows of a list. Calls `init` for each row that has a quest, and hides the others. `init` gets the
// quest, and the quest as the player has seen it last, which may be null.
void FillQuestRows(
    const List<Ref<QuestRow>>& rows, const List<Ptr<QuestData>>& quests, QuestType type,
    const std::function<void(QuestRow& row, const Ptr<QuestData>& quest, const Ptr<QuestData>& lastSeen)>& init);
