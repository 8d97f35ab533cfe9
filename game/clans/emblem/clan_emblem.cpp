#include "game/clans/emblem/clan_emblem.h"

#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/player/clan.h"

DESCRIBE_COMPONENT(ClanEmblem);

namespace {
bool IsGrey(const Color& color) {
  constexpr float leastDifference = 0.15f;  // between the strongest and the weakest of red, green and blue
  auto [weakest, strongest] = std::minmax({color.r, color.g, color.b});
  return strongest - weakest < leastDifference;
}
}  // namespace

// Shows the emblem, and updates the picture when the emblem changes.
void ClanEmblem::Init(Ptr<Emblem> emblem) {
  if (_data) _data->ChangeAction.remove(this);
  _data = std::move(emblem);

  show(_emblemSwitch, _data != nullptr);
  show(_defaultSwitch, !_data);
  DyeFlagBehind();
  if (!_data) return;

  _data->ChangeAction.add(this, &ClanEmblem::SetData);
  SetData();
}

void ClanEmblem::InitClan(const Ptr<Clan>& clan) {
  if (!clan->HasEmblem()) {
    Init(nullptr);
    return;
  }

  Ptr<Emblem> emblem(clan, &clan->Emblem);  // keeps the whole clan alive, since the emblem is a part of its record
  Init(emblem);
}

void ClanEmblem::SetData() {
  const auto& settings = IconSetting::Icons().clans.emblem;
  _form->setSprite(settings.GetForm(_data->FormIndex));
  _border->setSprite(settings.GetBorder(_data->FormIndex));
  _label->setSprite(settings.GetSymbol(_data->SymbolIndex));
  _pattern->setSprite(settings.GetPattern(_data->PatternIndex));
  _form->setColor(_data->FirstColor);
  _pattern->setColor(_data->SecondColor);
  DyeFlagBehind();
}

// Some templates show the emblem on a flag. Mixes the colour of the flag from the two colours of the emblem, so
// that it fits both but differs from each. If the emblem is grey, or the clan has none, the flag is violet.
void ClanEmblem::DyeFlagBehind() {
  if (!_flag) return;

  bool isColourful = _data && !IsGrey(_data->FirstColor);
  if (!isColourful) {
    Color violet = styleColor("fang_base");
    _flag->setColor(violet);
    return;
  }

  constexpr float secondShare = 0.45f;
  _flag->setColor(mix(_data->FirstColor, _data->SecondColor, secondShare));
}
