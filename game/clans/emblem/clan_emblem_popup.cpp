#include "game/clans/emblem/clan_emblem_popup.h"

#include <random>

#include "engine/ui/ref_helpers.h"
#include "game/clans/emblem/clan_emblem.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/core/while_alive.h"
#include "game/player/clan.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(ClanEmblemEditItem);
DESCRIBE_COMPONENT(ClanEmblemPopup);

namespace {
const List<EmblemColor>& Pairs() { return AppSettings::Global()->EmblemColors(); }
}  // namespace

void ClanEmblemEditItem::SetSelect(bool state) { show(_selectSwitch, state); }
void ClanEmblemEditItem::SetForm(const Sprite& sprite) { showSprite(_icon, sprite); }

void ClanEmblemEditItem::SetColor(const Color& first, const Color& second) {
  show(_colorFirst, true);
  _colorFirst->setColor(first);
  _colorSecond->setColor(second);
}

void ClanEmblemPopup::Init(const Ptr<Emblem>& emblem) {
  const auto& global = *AppSettings::Global();
  int forms = std::min(IconSetting::Icons().clans.emblem.CountForm(), global.GetClanEmblemFormMax());
  _tabs = {{TabType::form, {_formTab, &Emblem::FormIndex, 1, forms}},
           {TabType::symbol, {_symbolTab, &Emblem::SymbolIndex, 1, global.GetClanEmblemSymbolMax()}},
           {TabType::color, {_colorTab, &Emblem::ColorsIndex, 0, static_cast<int>(Pairs().size())}},
           {TabType::pattern, {_patternTab, &Emblem::PatternIndex, 1, global.GetClanEmblemPatternMax()}}};
  _data = emblem;
  _dataEdit = make<Emblem>(*emblem);
  _dataEdit->ColorsIndex = GetIndexColor(*emblem);
  for (const auto& [type, part] : _tabs) {
    part.tab->SetClick([this, type] { SelectTab(type); });
    Select(type, (*_dataEdit).*part.choice);
  }
  SelectTab(TabType::form);
  setClick(_randomButton, this, [this] { OnClickRandom(); });
}

int ClanEmblemPopup::GetIndexColor(const Emblem& emblem) {
  auto found = std::ranges::find_if(Pairs(), [&](const auto& pair) {
    return pair._first == emblem.FirstColor && pair._second == emblem.SecondColor;
  });
  return found == Pairs().end() ? 0 : static_cast<int>(found - Pairs().begin());
}

void ClanEmblemPopup::Draw(ClanEmblemEditItem& item, TabType type, int number) {
  const auto& settings = IconSetting::Icons().clans.emblem;
  switch (type) {
    case TabType::form: return item.SetForm(settings.GetForm(number));
    case TabType::symbol: return item.SetForm(settings.GetSymbol(number));
    case TabType::pattern: return item.SetForm(settings.GetPattern(number));
    case TabType::color:
      if (!Pairs().empty()) item.SetColor(Pairs()[number]._first, Pairs()[number]._second);
  }
}

void ClanEmblemPopup::SelectTab(TabType type) {
  _shownTab = type;
  for (const auto& [each, part] : _tabs) part.tab->SetSelect(each == type);
  _items.clear();
  _container->destroyChildren();
  const auto& part = _tabs.at(type);
  for (int number = part.first; number < part.first + part.count; ++number) {
    auto item = _items[number] = _itemPrefab.instantiate(_container);
    Draw(*item, type, number);
    item->SetSelect(number == (*_dataEdit).*part.choice);
    item->SetClick([this, type, number] { Select(type, number); });
  }
}

void ClanEmblemPopup::Select(TabType type, int number) {
  const auto& part = _tabs.at(type);
  (*_dataEdit).*part.choice = number;
  if (type == TabType::color && !Pairs().empty()) {
    _dataEdit->FirstColor = Pairs()[number]._first;
    _dataEdit->SecondColor = Pairs()[number]._second;
  }
  if (type == _shownTab)
    for (const auto& [each, item] : _items) item->SetSelect(each == number);
  Draw(*part.tab, type, number);
  _emblem->Init(_dataEdit);
  CheckSave();
}

void ClanEmblemPopup::OnClickRandom() {
  std::random_device chance;
  for (const auto& [type, part] : _tabs)
    if (part.count > 0) Select(type, part.first + std::uniform_int_distribution(0, part.count - 1)(chance));
}

void ClanEmblemPopup::CheckSave() {
  auto saved = WhileAlive(this, &ClanEmblemPopup::CheckSave);
  setClick(_saveButton, this, [this, saved] { _clickSaveAction(saved, _dataEdit); });
  Hint::Add(_saveButton, LocalizeKey::GetClanHintLockSave(), _dataEdit->GetString() == _data->GetString());
}
