#include "game/clans/emblem/clan_emblem_popup.h"

#include <random>

#include "engine/ui/layout.h"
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
using TabType = ClanEmblemPopup::TabType;

const List<EmblemColor>& ColorPairs() { return AppSettings::Global()->EmblemColors(); }

// Returns null if the settings contain no pair with this number.
const EmblemColor* ColorPair(int number) {
  const auto& pairs = ColorPairs();
  bool exists = number >= 0 && std::cmp_less(number, pairs.size());
  return exists ? &pairs[number] : nullptr;
}

// Returns the picture of one choice. The form is the outline of the emblem.
Sprite PictureOf(TabType type, int number) {
  const auto& icons = IconSetting::Icons().clans.emblem;
  switch (type) {
    case TabType::form: return icons.GetForm(number);
    case TabType::symbol: return icons.GetSymbol(number);
    case TabType::pattern: return icons.GetPattern(number);
    default: return {};  // a pair of colours has no picture
  }
}

// Returns the size of a card. The fewer cards there are, the larger they are, so that they always fill the panel.
float CardSize(int count) {
  constexpr int twoRowsOfFour = 8;
  constexpr int twoRowsOfSix = 12;
  if (count <= twoRowsOfFour) return 190;
  if (count <= twoRowsOfSix) return 130;
  return 112;
}
}  // namespace

void ClanEmblemEditItem::SetSelect(bool state) { show(_selectSwitch, state); }
void ClanEmblemEditItem::SetForm(const Sprite& sprite) { showSprite(_icon, sprite); }

void ClanEmblemEditItem::SetColor(const Color& first, const Color& second) {
  show(_colorFirst, true);
  _colorFirst->setColor(first);
  _colorSecond->setColor(second);
}

// Creates a copy of the emblem for editing, and selects its parts in the tabs.
void ClanEmblemPopup::Init(const Ptr<Emblem>& emblem) {
  InitTabs();

  _data = emblem;
  _dataEdit = make<Emblem>(*emblem);
  _dataEdit->ColorsIndex = GetIndexColor(*emblem);

  for (const auto& [type, part] : _tabs) {
    part.tab->SetClick([this, type] { SelectTab(type); });
    Select(type, ChoiceOf(type));  // draws the present choice on the tab
  }
  SelectTab(TabType::form);
  setClick(_randomButton, this, [this] { OnClickRandom(); });
}

// Sets for each tab which part of the emblem it changes, and how many choices the player has.
void ClanEmblemPopup::InitTabs() {
  const auto& global = *AppSettings::Global();
  int forms = std::min(IconSetting::Icons().clans.emblem.CountForm(), global.GetClanEmblemFormMax());
  int symbols = global.GetClanEmblemSymbolMax();
  int colorPairs = static_cast<int>(ColorPairs().size());
  int patterns = global.GetClanEmblemPatternMax();
  _tabs = {{TabType::form, {_formTab, &Emblem::FormIndex, /*first=*/1, /*count=*/forms}},
           {TabType::symbol, {_symbolTab, &Emblem::SymbolIndex, /*first=*/1, /*count=*/symbols}},
           {TabType::color, {_colorTab, &Emblem::ColorsIndex, /*first=*/0, /*count=*/colorPairs}},
           {TabType::pattern, {_patternTab, &Emblem::PatternIndex, /*first=*/1, /*count=*/patterns}}};
}

// Each tab changes one field of the emblem. `field` is a pointer to this member of Emblem.
int ClanEmblemPopup::ChoiceOf(TabType type) const {
  auto field = _tabs.at(type).choice;
  return (*_dataEdit).*field;
}
void ClanEmblemPopup::SetChoice(TabType type, int number) {
  auto field = _tabs.at(type).choice;
  (*_dataEdit).*field = number;
}

// Returns the index of the emblem's colours in ColorPairs(), or 0 if the list doesn't contain them.
int ClanEmblemPopup::GetIndexColor(const Emblem& emblem) {
  const auto& pairs = ColorPairs();
  auto found = std::ranges::find_if(
      pairs, [&](const auto& pair) { return pair._first == emblem.FirstColor && pair._second == emblem.SecondColor; });
  return found == pairs.end() ? 0 : static_cast<int>(found - pairs.begin());
}

// Draws one of the choices for this part of the emblem on its card.
void ClanEmblemPopup::Draw(ClanEmblemEditItem& item, TabType type, int number) {
  if (type == TabType::color) {
    const auto* pair = ColorPair(number);
    if (pair) item.SetColor(pair->_first, pair->_second);
    return;
  }
  item.SetForm(PictureOf(type, number));  // shows any picture, also that of a symbol or a pattern
}

// Opens the tab for one part of the emblem. It has a card for each choice, for example for each form.
void ClanEmblemPopup::SelectTab(TabType type) {
  _shownTab = type;
  for (const auto& [tabType, part] : _tabs) part.tab->SetSelect(tabType == type);

  _items.clear();
  _container->destroyChildren();

  const auto& part = _tabs.at(type);
  float size = CardSize(part.count);
  if (auto grid = _container->get<Grid>()) grid->setCell({size, size});

  int selected = ChoiceOf(type);
  for (int number = part.first; number < part.first + part.count; ++number) {
    auto item = _itemPrefab.instantiate(_container);
    _items[number] = item;
    Draw(*item, type, number);
    item->SetSelect(number == selected);
    item->SetClick([this, type, number] { Select(type, number); });
  }
}

void ClanEmblemPopup::MarkChosenCard(int number) {
  for (const auto& [itemNumber, item] : _items) item->SetSelect(itemNumber == number);
}

// Changes one part of the edited emblem: `number` is the player's choice, for example the third symbol.
void ClanEmblemPopup::Select(TabType type, int number) {
  SetChoice(type, number);
  if (type == TabType::color) SetColors(number);

  // Only the shown tab has cards. Init() and the random button also change the parts of the other tabs.
  if (type == _shownTab) MarkChosenCard(number);
  Draw(*_tabs.at(type).tab, type, number);  // the tab itself shows the choice, too
  _emblem->Init(_dataEdit);
  CheckSave();
}

// Gives the emblem the two colours of the pair `number`. The server stores these colours, and not the number.
void ClanEmblemPopup::SetColors(int number) {
  const auto* pair = ColorPair(number);
  if (!pair) return;

  _dataEdit->FirstColor = pair->_first;
  _dataEdit->SecondColor = pair->_second;
}

void ClanEmblemPopup::OnClickRandom() {
  std::random_device random;
  for (const auto& [type, part] : _tabs) {
    if (part.count <= 0) continue;
    std::uniform_int_distribution choices(part.first, part.first + part.count - 1);
    Select(type, choices(random));
  }
}

// Unlocks the save button if the player has changed the emblem.
void ClanEmblemPopup::CheckSave() {
  auto onSaved = WhileAlive(this, &ClanEmblemPopup::CheckSave);
  setClick(_saveButton, this, [this, onSaved] { _clickSaveAction(onSaved, _dataEdit); });

  bool isUnchanged = _dataEdit->GetString() == _data->GetString();
  Hint::Add(_saveButton, LocalizeKey::GetClanHintLockSave(), isUnchanged);
}
