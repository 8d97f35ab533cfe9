#include "game/clans/emblem/clan_emblem.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/player/clan.h"

DESCRIBE_COMPONENT(ClanEmblem);

// Shows the emblem, and updates the picture when the emblem changes.
void ClanEmblem::Init(Ptr<Emblem> emblem) {
  if (_data) _data->ChangeAction.remove(this);
  _data = std::move(emblem);

  show(_emblemSwitch, _data != nullptr);
  show(_defaultSwitch, !_data);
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
}
