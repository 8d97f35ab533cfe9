#include "game/progress/quests/quest_row.h"

#include "engine/task/waits.h"
#include "engine/ui/ref_helpers.h"
#include "game/awards/award_controler.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/player/main_server_data.h"
#include "game/progress/quests/quest_requests.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/square_buttons.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(QuestRow);

namespace {
// How long the full progress bar is shown before the claim button appears.
constexpr double fullBarSeconds = 0.2;

uint64_t ProgressOf(const Ptr<QuestData>& quest) {
  return quest ? static_cast<uint64_t>(std::max(quest->progress, 0)) : 0;
}

// Returns a picture of what the player does for this quest. Quests of the clan have large pictures, in the folder
// `quests`. The others have icons.
Sprite PictureOf(const Text& feat) {
  static const Map<Text, Text> pictures{
      {"win", "quests/win"},           {"champion", "quests/champion"}, {"activity", "quests/activity"},
      {"duel_win", "quests/duel_win"}, {"floor", "quests/floor"},       {"figure", "quests/figure"},
      {"arena_win", "ui/fight"},       {"arena_battle", "ui/fight"},    {"arena_gadget", "kinds/gadget"},
      {"arena_streak", "ui/wins"},     {"rating", "leagues/gale"},      {"medals_spent", "resources/valor_marks"}};
  auto picture = pictures.find(feat);
  return Sprite(picture == pictures.end() ? "ui/quests" : picture->second);
}

// Returns a text that says where the player can work on a quest of the clan, for example "Tap Map, then
// Lighthouse."
Text RuleOf(const Text& feat) {
  Text key = "Popup.Quest.crew_play_label";
  if (feat == "duel_win") key = "Popup.Quest.crew_duel_label";
  if (feat == "floor") key = "Popup.Quest.crew_tower_label";
  if (feat == "activity") key = "Popup.Quest.crew_map_label";
  if (feat == "champion") key = "Popup.Quest.crew_champion_label";
  return JsonLocalization::Localize(key);
}

// Returns the icon of the main menu's tab that leads to such a quest of the clan.
Sprite TabOf(const Text& feat) {
  bool isOnMap = feat == "duel_win" || feat == "floor" || feat == "activity";
  return Sprite(isOnMap ? "tabs/map" : "tabs/home");
}
}  // namespace

// Shows a quest: its description, its progress, and whether the player can claim or has claimed its reward.
void QuestRow::Init(const Ptr<QuestData>& questData, const Ptr<QuestData>& lastSeen, bool isAnimated) {
  Reset();
  _questData = questData;
  _lastSeen = lastSeen;
  _isAnimated = isAnimated;

  showSprite(_chestImage, IconSetting::Icons().chestIcon.Get(_chestType));
  ShowDescription();
  ShowChestCounts();
  if (questData->Is(QuestState::open)) ShowOpenState();
  if (questData->Is(QuestState::collect)) ShowCollectState();
  if (questData->Is(QuestState::complete)) ShowCompleteState();
}

// Hides the parts that belong to a certain state of the quest. Init() then shows those for the current state.
void QuestRow::Reset() {
  // Stop the animation of the bar, and the routines that wait for its end.
  ShowBar(false);
  stopRoutines();
  _isClaimDue = false;

  LockButton(false);
  show(_keyImage, true);  // only ShowCompleteState() hides the key
  show(List<Ref<SceneObject>>{_switchCompleteButton, _switchComplete, _switchAward}, false);
  SquareButtonstExtensions::SetClickDown(_chestButton, {});
}

void QuestRow::ShowDescription() {
  auto quest = AppSettings::Quests()->GetById(_questData->qst_id);
  if (!quest) return SetReviewText("Error: old quest");

  SetReviewText(LocalizeKey::GetQuestDescr(quest->id, {quest->limit}));
  if (_taskImage) _taskImage->setSprite(PictureOf(quest->feat));
  _progressBar->Init(static_cast<uint64_t>(quest->limit));
}

// Shows how many rubies and tickets the chest contains. The server decides about the other contents.
void QuestRow::ShowChestCounts() {
  auto chest = AppSettings::Chests()->GetByType(_chestType);
  if (!chest) return;

  for (const auto& award : chest->infoAwards) {
    if (award->awardType == AwardType::ruby) setText(_rubyCountText, std::to_string(award->Value));
    if (award->awardType == AwardType::tickets) setText(_ticketCountText, std::to_string(award->Value));
  }
}

void QuestRow::InitClan(const Ptr<QuestData>& questData, const QuestInfo& info_clans, const Ptr<QuestData>& lastSeen,
                        bool isAnimated) {
  Init(questData, lastSeen, isAnimated);
  auto quest = AppSettings::Quests()->GetById(questData->qst_id);
  if (quest) ShowRule(quest->feat);
  if (_coinsAwardResPad) _coinsAwardResPad->Init(ResourceType::coins, info_clans.collect_coins);
  if (_tokenAwardResPad)
    _tokenAwardResPad->Init(ResourceType::clan_tokens, AppSettings::Global()->clans_quests_collect_tokens);
}

// Shows where the player can work on a quest of the clan, for example "Tap Map, then Lighthouse." A quest about
// duels also tells when the player can fight in one.
void QuestRow::ShowRule(const Text& feat) {
  setText(_placeText, RuleOf(feat));
  showSprite(_tabImage, TabOf(feat));
  show(_duelTimer, false);

  bool isAboutDuels = feat == "duel_win";
  if (isAboutDuels && _duelTimer) ShowDuelTime();
}

// Shows the time until the clan's duel ends if one is running, or else until the next one starts, if that is known.
void QuestRow::ShowDuelTime() {
  const auto& duel = *MainServerData::Own()->duel;
  bool isRunning = duel.Status() == DuelStatus::run;
  int secondsLeft = isRunning ? duel.TillEndTime() : duel.TillStartTime();
  if (secondsLeft <= 0) return;

  // While a duel is running, `_placeText` keeps the rule of the quest. Otherwise, it says what the countdown leads to.
  if (!isRunning) setText(_placeText, JsonLocalization::Localize("Popup.Quest.crew_duel_start_label"));
  show(_duelTimer, true);
  _duelTimer->Init(secondsLeft);
  _duelTimer->SetEndTimeAction([this] {
    setText(_placeText, RuleOf("duel_win"));  // the text without a countdown
    show(_duelTimer, false);
  });
}

void QuestRow::SetClickClaim(std::function<void()> action) { setClick(_claimButton, this, std::move(action)); }
void QuestRow::SetReviewText(const Text& text) { _reviewText->setText(text); }
void QuestRow::LockButton(bool locked) { _claimButton->setInteractable(!locked); }
int QuestRow::IdQuest() const { return _questData ? _questData->qst_id : -1; }

// Returns whether the player sees new progress. This is also true if he sees the quest for the first time.
bool QuestRow::HasNewProgress() const { return !_lastSeen || _lastSeen->progress != _questData->progress; }

// Shows a quest that the player hasn't completed yet.
void QuestRow::ShowOpenState() {
  ShowBar(true);
  ShowAward();

  // A new list can contain a quest that the player has seen in an old one. Its bar starts at 0 again, and mustn't
  // move back there from the old progress.
  bool hasBegunAgain = _lastSeen && _questData->progress <= 0;
  bool isBarAnimated = _isAnimated && HasNewProgress() && !hasBegunAgain;
  if (isBarAnimated) RunBar(/*complete=*/{});
  else _progressBar->SetValue(ProgressOf(_questData));
}

// Shows a quest whose reward the player can claim.
void QuestRow::ShowCollectState() {
  ShowAward();

  bool isBarAnimated = _isAnimated && HasNewProgress();
  if (isBarAnimated) FillBarThenShowClaim();
  else ShowClaim();
}

// Moves the bar until it is full. Then ShowClaimSoon() shows the claim button.
void QuestRow::FillBarThenShowClaim() {
  _isClaimDue = true;  // if the row is hidden before the button has appeared, activated() shows the button
  ShowBar(true);
  RunBar([self = Ref<QuestRow>(this)] {
    if (self && self->isActive()) self->start(self->ShowClaimSoon());
  });
}

// Shows a quest whose reward the player has claimed. The quest has no key any more, because the key has flown to
// the chest. The row of the chest (`main`) keeps its key.
void QuestRow::ShowCompleteState() {
  show(_switchComplete, true);
  show(_keyImage, _questRowType == QuestRowType::main);
}

void QuestRow::ShowAward() {
  show(_switchAward, true);
  SquareButtonstExtensions::SetClickDown(_chestButton, [type = _chestType] { AwardControler::ShowInfoChest(type); });
}

void QuestRow::ShowBar(bool state) {
  show(_progressBar, state);
  show(_switchProcess, state);
}

// Moves the bar from the saved progress to the current one.
void QuestRow::RunBar(std::function<void()> complete) {
  _progressBar->SetValue(ProgressOf(_lastSeen));
  _progressBar->ChangeValue(ProgressOf(_questData));
  _progressBar->OverallSlider(std::move(complete));
}

// Runs when the row becomes visible. The claim button usually appears when the bar has moved. If the row was hidden
// before that, shows the button now.
void QuestRow::activated() {
  if (_isClaimDue) ShowClaim();
}

void QuestRow::ShowClaim() {
  _isClaimDue = false;
  ShowBar(false);
  show(_switchCompleteButton, true);
  show(_switchComplete, true);
}

Task<> QuestRow::ShowClaimSoon() {
  co_await realSeconds(fullBarSeconds);
  ShowClaim();
}

void FillQuestRows(
    const List<Ref<QuestRow>>& rows, const List<Ptr<QuestData>>& quests, QuestType type,
    const std::function<void(QuestRow& row, const Ptr<QuestData>& quest, const Ptr<QuestData>& lastSeen)>& init) {
  for (size_t i = 0; i < rows.size(); ++i) {
    auto quest = i < quests.size() ? quests[i] : nullptr;
    show(rows[i], quest != nullptr);
    if (!quest) continue;

    auto lastSeen = AppSettings::QuestSave()->GetById(quest->qst_id, type);
    init(*rows[i], quest, lastSeen);
  }
}
