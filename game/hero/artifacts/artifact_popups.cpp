#include "game/hero/artifacts/artifact_popups.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(ArtifactPopup);
DESCRIBE_COMPONENT(ArtifactInfoPopup);
DESCRIBE_COMPONENT(ArtifactProgressBlock);
DESCRIBE_COMPONENT(ArtifactProgressPopup);

namespace {
// Returns a text such as "3 of 10 pieces for level 2".
Text GoalText(const ArtifactsData& data) {
  if (data.HasHighestLevel()) return JsonLocalization::Localize("Popup.Artifact.complete_label");

  int found = std::max(data.val, 0);
  int needed = ArtifactProgressItem::GetLimitByLevel(data.lvl);      // for the step from this level to the next
  if (data.lvl <= 0) return JsonLocalization::Localize("Popup.Artifact.win_label", {found, needed});
  return JsonLocalization::Localize("Popup.Artifact.goal_label", {found, needed, data.lvl + 1});
}
}  // namespace

// Shows a slot for each artifact, and selects the first one.
void ArtifactPopup::Init(const Ptr<MainPack>& main, const Ptr<ArtifactsSettingData>& infos) {
  _main = main;
  _infos = infos;

  _container->destroyChildren();
  _items.clear();
  for (const auto& info : infos->artifacts) {
    auto item = _itemPrefab.instantiate(_container);
    item->Init(info, main->GetArtifacts(info->id));
    item->SetClick([this](int id) { SelectItem(id); });
    _items.push_back(item);
  }

  if (!infos->artifacts.empty()) SelectItem(infos->artifacts.front()->id);
}

void ArtifactPopup::SelectItem(int id) {
  for (const auto& item : _items) item->ShowSelect(id);

  auto data = _main->GetArtifacts(id);
  bool isOwned = data->lvl > 0;
  auto info = _infos->GetById(id);
  _selectItem->Init(info, data);
  ShowPieces(*_piecesBar, *data);
  _goalText->setText(GoalText(*data));
  _source->Init(*info);
  show(_source, !data->HasHighestLevel());
  _activeSwitch->setActive(isOwned);
  _deactiveSwitch->setActive(!isOwned);

  setClick(_progressInfoButton, this, [this, id] { CallIfSet(_clickProgressInfoAction, id); });
}

void ArtifactInfoPopup::Init(const Ptr<ArtifactsData>& data, const Ptr<ArtifactInfo>& info) {
  InitLevel(info, data ? data->lvl : 0);
}

void ArtifactInfoPopup::InitLevel(const Ptr<ArtifactInfo>& info, int level) {
  bool isOwned = level > 0;
  int shownLevel = isOwned ? level : 1;  // the player would win the artifact at level 1
  _item->InitLevel(info, shownLevel);
  if (!isOwned) _item->MarkAsNotWon();

  _laterLevels->destroyChildren();
  for (int later = shownLevel + 1; later <= highestArtifactLevel; ++later) {
    _levelPrefab.instantiate(_laterLevels)->InitLevel(info, later);
  }

  bool isHighestLevel = level >= highestArtifactLevel;
  _laterLevels->setActive(!isHighestLevel);
  _source->Init(*info);
  show(_source, !isHighestLevel);

  // These two parts stay hidden, unless CompareWithOwn() shows them for the artifact of another player.
  show(_ownSwitch, false);
  show(_ownerText, false);
}

// Says that the artifact belongs to `otherPlayer`. Below, shows the level of the player's own artifact, and how
// many pieces for its next level he has.
void ArtifactInfoPopup::CompareWithOwn(const ArtifactInfo& info, const ArtifactsData& own, const Text& otherPlayer) {
  _ownerText->setText(JsonLocalization::Localize("Popup.Artifact.owner_label", {otherPlayer}));
  show(_ownerText, true);
  show(_laterLevels, false);

  bool isOwned = own.lvl > 0;
  Text ownLevel = JsonLocalization::Localize("Popup.Artifact.own_level_label", {own.lvl, highestArtifactLevel});
  Text notOwned = JsonLocalization::Localize("Popup.Artifact.own_missing_label");
  _ownText->setText(isOwned ? ownLevel : notOwned);
  ShowPieces(*_ownPieces, own);
  _ownGoalText->setText(GoalText(own));
  show(_ownSwitch, true);

  _source->Init(info);
  show(_source, !own.HasHighestLevel());
}

void ArtifactProgressBlock::Init(int showLevel, const Ptr<ArtifactInfo>& info, const Ptr<ArtifactsData>& data) {
  _item->InitLevel(info, showLevel);
  bool isNextLevel = showLevel <= data->lvl + 1;
  _progressSwitch->setActive(isNextLevel);
  if (isNextLevel) _progressItem->Init(data);
}

// Shows what the artifact does at its present level and at all higher levels, and how many pieces the player has
// collected for the next level.
void ArtifactProgressPopup::Init(const Ptr<MainPack>& main, const Ptr<ArtifactInfo>& info) {
  auto data = main->GetArtifacts(info->id);
  int presentLevel = std::max(data->lvl, 0);  // a faulty level below 0 counts as 0
  bool isOwned = presentLevel > 0;
  _headerText->setText(upperCase(LocalizeKey::GetArtifactsName(info->id)));

  // The large picture shows the present level, or level 1 if the player doesn't own the artifact.
  _shown->InitLevel(info, std::max(presentLevel, 1));
  if (!isOwned) _shown->MarkAsNotWon();

  // The row of small pictures shows the present level, and then all higher levels.
  _artifactCurrentSwitch->setActive(isOwned);
  _artifactCurrent->Init(info, data);
  _containerBlocks->destroyChildren();
  for (int level = presentLevel + 1; level <= highestArtifactLevel; ++level) {
    _progressBlockPrefab.instantiate(_containerBlocks)->Init(level, info, data);
  }

  _goalText->setText(GoalText(*data));
  _source->Init(*info);
  show(_source, !data->HasHighestLevel());
}
