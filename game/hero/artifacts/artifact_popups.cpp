#include "game/hero/artifacts/artifact_popups.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/player/main_pack.h"

DESCRIBE_COMPONENT(ArtifactPopup);
DESCRIBE_COMPONENT(ArtifactInfoPopup);
DESCRIBE_COMPONENT(ArtifactProgressBlock);
DESCRIBE_COMPONENT(ArtifactProgressPopup);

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
  _selectItem->Init(_infos->GetById(id), data);
  _activeSwitch->setActive(data->lvl > 0);
  _deactiveSwitch->setActive(data->lvl < 1);
  setClick(_progressInfoButton, this, [this, id] { CallIfSet(_clickProgressInfoAction, id); });
}

void ArtifactProgressBlock::Init(int showLevel, const Ptr<ArtifactInfo>& info, const Ptr<ArtifactsData>& data) {
  _item->InitLevel(info, showLevel);
  bool isNext = showLevel <= data->lvl + 1;
  _progressSwitch->setActive(isNext);
  if (isNext) _progressItem->Init(data);
}

void ArtifactProgressPopup::Init(const Ptr<MainPack>& main, const Ptr<ArtifactInfo>& info) {
  _headerText->setText(upperCase(LocalizeKey::GetArtifactsName(info->id)));
  auto data = main->GetArtifacts(info->id);
  _artifactCurrentSwitch->setActive(data->lvl > 0);
  _artifactCurrent->Init(info, data);
  _containerBlocks->destroyChildren();
  for (int level = std::max(data->lvl, 0) + 1; level <= highestArtifactLevel; ++level)
    _progressBlockPrefab.instantiate(_containerBlocks)->Init(level, info, data);
}
