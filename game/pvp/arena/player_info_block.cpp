#include "game/pvp/arena/player_info_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/core/big_digit_format.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/player/bonus_player.h"
#include "game/player/clan.h"
#include "game/player/main_pack.h"

DESCRIBE_COMPONENT(PlayerInfoBlock);

namespace {
// Shows the player's damage or health. `value` is the one in this battle, and `usualValue` the one without the
// bonuses and penalties of this battle. The colour shows which one is higher.
void ShowValue(ItemComparePad& pad, const Sprite& icon, uint64_t value, uint64_t usualValue) {
  pad.SetIcon(icon);
  pad.SetValue(value);
  if (value < usualValue) pad.SetRedColor(true);
  else pad.SetGreenColor(value > usualValue);
}
}  // namespace

// Shows the player `current`, and arrows that compare his damage and health with the rival's.
void PlayerInfoBlock::Init(const Ptr<MainPack>& current, const Ptr<MainPack>& rival) {
  _current = current;
  setText(_nickname, current->profile->nick);
  setText(_level, std::to_string(current->profile->level));

  Text clanName = current->clan ? current->clan->name : "";
  show(_clan, !clanName.empty());
  setText(_clan, clanName);

  // ChangeDamage() and ChangeHealth() are the values in this battle. FullDamage() and FullHealth() are the usual
  // ones.
  const auto& bonus = *current->BonusPlayer;
  const auto& icons = IconSetting::Icons().rowInfo;
  ShowValue(*_damageComparePad, icons.Damage, bonus.ChangeDamage(), bonus.FullDamage());
  ShowValue(*_healthComparePad, icons.Health, bonus.ChangeHealth(), bonus.FullHealth());

  if (rival) Compare(rival->BonusPlayer->ChangeDamage(), rival->BonusPlayer->ChangeHealth());
}

void PlayerInfoBlock::CompareRivalWithMy(const Ptr<MainPack>& rival) {
  if (rival && _current) Compare(rival->BonusPlayer->FullDamage(), rival->BonusPlayer->FullHealth());
}

// Shows arrows that compare the shown player's damage and health with those of the other player.
void PlayerInfoBlock::Compare(uint64_t otherDamage, uint64_t otherHealth) {
  // SetDiffArrow() takes the other player's value minus the shown player's. If the shown player's value is higher,
  // the arrow points up.
  const auto& shown = *_current->BonusPlayer;
  _damageComparePad->SetDiffArrow(Decimal(otherDamage) - shown.ChangeDamage());
  _healthComparePad->SetDiffArrow(Decimal(otherHealth) - shown.ChangeHealth());

  // Only the block before a duel has these labels. It shows the rival, so the other one is the player himself.
  Text damage = BigDigitFormat::Get(otherDamage);
  Text health = BigDigitFormat::Get(otherHealth);
  setText(_otherDamageText, JsonLocalization::Localize("Popup.Duels.own_value_label", {damage}));
  setText(_otherHealthText, JsonLocalization::Localize("Popup.Duels.own_value_label", {health}));
}
