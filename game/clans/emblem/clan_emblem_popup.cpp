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

const auto& Icons() { return IconSetting::Icons().clans.emblem; }

const List<EmblemColor>& ColorPairs() { return AppSettings::Global()->EmblemColors(); }

// Returns the pair of colours with this number, or null if the settings contain no such pair.
const EmblemColor* ColorPair(int number) {
  const auto& pairs = ColorPairs();
  bool exists = number >= 0 && std::cmp_less(number, pairs.size());
  return exists ? &pairs[number] : nullptr;
}

// Returns how many rows are needed for `count` cards.
int RowsFor(int count, int columns) { return (count + columns - 1) / columns; }

// Returns how many cards stand in a row.
int ColumnsFor(int count) {
  constexpr int mostLargeCards = 12;
  if (count <= mostLargeCards) return 4;

  // Choose six or seven, so that the last row is as full as possible.
  int emptyPlacesWithSix = 6 * RowsFor(count, 6) - count;
  int emptyPlacesWithSeven = 7 * RowsFor(count, 7) - count;
  return emptyPlacesWithSix < emptyPlacesWithSeven ? 6 : 7;
}

// Returns the size of a card with which `count` cards fill the panel. `room` is the size of the panel's inside.
Vec2 CardSize(int count, Vec2 room, Vec2 spacing) {
  int columns = ColumnsFor(count);
  int rows = RowsFor(count, columns);
  Vec2 cells{static_cast<float>(columns), static_cast<float>(rows)};
  return (room + spacing) / cells - spacing;
}
}  // namespace

void ClanEmblemEditItem::SetSelect(bool state) { show(_selectSwitch, state); }
void ClanEmblemEditItem::SetForm(const Sprite& sprite) { showSprite(_icon, sprite); }

void ClanEmblemEditItem::SetCloth(const Emblem& emblem, bool hasPattern) {
  const auto& icons = Icons();
  show(_cloth, true);
  _colorFirst->setSprite(icons.GetForm(emblem.FormIndex));
  show(_colorSecond, hasPattern);
  _colorSecond->setSprite(icons.GetPattern(emblem.PatternIndex));
  SetColor(emblem.FirstColor, emblem.SecondColor);
  _border->setSprite(icons.GetBorder(emblem.FormIndex));
}

void ClanEmblemEditItem::SetColor(const Color& first, const Color& second) {
  _colorFirst->setColor(first);
  _colorSecond->setColor(second);
}

// Creates a copy of the emblem for editing, and selects its parts in the tabs.
void ClanEmblemPopup::Init(const Ptr<Emblem>& emblem) {
  InitTabs();

  _data = emblem;
  _dataEdit = make<Emblem>(*emblem);
  _dataEdit->ColorsIndex = GetIndexColor(*emblem);  // the server stores the colours, but not the number of their pair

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

// Returns the number that the player has chosen in a tab, for example 3 for the third symbol.
int ClanEmblemPopup::ChoiceOf(TabType type) const {
  auto field = _tabs.at(type).choice;
  return (*_dataEdit).*field;
}

// Changes one part of the emblem. For the colours, `number` is the index of a pair, so this also sets the two
// colours of the pair.
void ClanEmblemPopup::SetChoice(Emblem& emblem, TabType type, int number) const {
  auto field = _tabs.at(type).choice;
  emblem.*field = number;
  if (type == TabType::color) SetColors(emblem, number);
}

// Returns the index of the emblem's colours in ColorPairs(), or 0 if the list doesn't contain them.
int ClanEmblemPopup::GetIndexColor(const Emblem& emblem) {
  const auto& pairs = ColorPairs();
  auto found = std::ranges::find_if(
      pairs, [&](const auto& pair) { return pair._first == emblem.FirstColor && pair._second == emblem.SecondColor; });
  return found == pairs.end() ? 0 : static_cast<int>(found - pairs.begin());
}

// Draws one choice, such as the third symbol or the third pattern. A symbol is drawn alone. For the other types,
// draws the whole emblem as it would look with this choice.
void ClanEmblemPopup::Draw(ClanEmblemEditItem& item, TabType type, int number) const {
  if (type == TabType::symbol) return item.SetForm(Icons().GetSymbol(number));

  Emblem changed = *_dataEdit;
  SetChoice(changed, type, number);
  item.SetCloth(changed, /*hasPattern=*/type != TabType::form);
}

// Draws the present choices on the tabs.
void ClanEmblemPopup::DrawTabs() {
  for (auto type : {TabType::form, TabType::symbol, TabType::pattern}) Draw(*_tabs.at(type).tab, type, ChoiceOf(type));
  _colorTab->SetColor(_dataEdit->FirstColor, _dataEdit->SecondColor);
}

// Opens the tab for one part of the emblem. It has a card for each choice, for example for each form.
void ClanEmblemPopup::SelectTab(TabType type) {
  _shownTab = type;
  for (const auto& [tabType, part] : _tabs) part.tab->SetSelect(tabType == type);

  _items.clear();
  _container->destroyChildren();

  const auto& part = _tabs.at(type);
  FitCards(part.count);

  int selected = ChoiceOf(type);
  for (int number = part.first; number < part.first + part.count; ++number) {
    auto item = _itemPrefab.instantiate(_container);
    _items[number] = item;
    Draw(*item, type, number);
    item->SetSelect(number == selected);
    item->SetClick([this, type, number] { Select(type, number); });
  }
}

// Makes the cards so large that `count` of them fill the panel.
void ClanEmblemPopup::FitCards(int count) {
  auto grid = _container->get<Grid>();
  if (!grid) return;

  Vec2 room = _container->size() - grid->padding().total();
  grid->setCell(CardSize(count, room, grid->spacing()));
}

void ClanEmblemPopup::MarkChosenCard(int number) {
  for (const auto& [itemNumber, item] : _items) item->SetSelect(itemNumber == number);
}

// Changes one part of the edited emblem: `number` is the player's choice, for example the third symbol.
void ClanEmblemPopup::Select(TabType type, int number) {
  SetChoice(*_dataEdit, type, number);

  // Init() and the random button also change parts of the emblem whose tab isn't shown. Such a tab has no cards
  // that could be marked.
  if (type == _shownTab) MarkChosenCard(number);
  DrawTabs();
  _emblem->Init(_dataEdit);
  CheckSave();
}

// Gives the emblem the two colours of the pair `number`. The server stores these colours, and not the number.
void ClanEmblemPopup::SetColors(Emblem& emblem, int number) {
  const auto* pair = ColorPair(number);
  if (!pair) return;

  emblem.FirstColor = pair->_first;
  emblem.SecondColor = pair->_second;
}

void ClanEmblemPopup::OnClickRandom() {
  std::random_device random;
  for (const auto& [type, part] : _tabs) {
    if (part.count <= 0) continue;
    std::uniform_int_distribution choices(part.first, part.first + part.count - 1);
    Select(type, choices(random));
  }
  SelectTab(_shownTab);  // its cards show the other parts of the emblem, too
}

// Unlocks the save button if the player has changed the emblem.
void ClanEmblemPopup::CheckSave() {
  auto onSaved = WhileAlive(this, &ClanEmblemPopup::CheckSave);
  setClick(_saveButton, this, [this, onSaved] { _clickSaveAction(onSaved, _dataEdit); });

  bool isUnchanged = _dataEdit->GetString() == _data->GetString();
  Hint::Add(_saveButton, LocalizeKey::GetClanHintLockSave(), isUnchanged);
}
