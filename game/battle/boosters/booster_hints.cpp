#include "game/battle/boosters/booster_hints.h"

#include <cmath>

#include "engine/core/language.h"
#include "game/battle/battle_send_server_data.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/player/booster.h"
#include "game/player/main_pack.h"
#include "game/shop/offers/profit_pad.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/square_buttons.h"

// BoosterStepItem and BoosterStepPanel do nothing. They only exist because the template of the battle's screen
// contains them.
class BoosterStepItem : public Component {
 public:
  COMPONENT(BoosterStepItem, Component);
};
class BoosterStepPanel : public Component {
 public:
  COMPONENT(BoosterStepPanel, Component);
};

DESCRIBE_COMPONENT(PlayerBoosterItem);
DESCRIBE_COMPONENT(PlayerBoosterBox);
DESCRIBE_COMPONENT(AidkitBoosterHint);
DESCRIBE_COMPONENT(AirstrikeBoosterHint);
DESCRIBE_COMPONENT(BoosterStepItem);
DESCRIBE_COMPONENT(BoosterStepPanel);

namespace {
// Returns the numbers that tell how strong a booster is, for example how much health it restores. Returns nothing if
// there are no settings for the booster.
std::optional<List<int>> StrengthValuesOf(BoosterType type) {
  auto config = AppSettings::Global()->GetBooster(type);
  if (config) return config->vars;
  if (type != BoosterType::hunt_shield) return {};

  // The shield of the hunt isn't a real booster, but a buff.
  auto buff = AppSettings::Events()->GetPlayerBuffShield();
  return List<int>{buff ? buff->value : 0};
}
}  // namespace

// Shows the icon and the strength of a booster.
void PlayerBoosterItem::Init(BoosterType type, const Color& color) {
  auto keyword = nameOf(type);
  _backImage->setColor(color);
  showSprite(iconImage, IconSetting::Icons().boosters.Get(type));

  auto values = StrengthValuesOf(type);
  bool hasSettings = values.has_value();
  if (!hasSettings) return;

  // The badge shows how strong the booster is for this player, with his talent. A click opens a description of the
  // booster, which doesn't include talents.
  TextArg strength;
  if (!values->empty()) strength = values->front() + BoosterTalentBonus(keyword);
  reviewText->setText(LocalizeKey::GetBoosterReview(keyword, strength));
  setClick(_squareButtons, this, [keyword, vars = *values] {
    Hint::Show(LocalizeKey::GetBoosterDescr(keyword, {vars.begin(), vars.end()}));
  });
}

void PlayerBoosterBox::Init() {
  boosterBox->destroyChildren();
  for (auto type : _indicators) CreateItem(type, GameSetting::Colors().boosterIndicators.Get(type));
}

void PlayerBoosterBox::CreateItem(BoosterType type, const Color& color) {
  auto item = itemPrefab.instantiate(boosterBox);
  item->Init(type, color);
  item->Show(false);
  _items[type] = item;
}

void PlayerBoosterBox::ShowItem(BoosterType type, bool state) {
  auto found = _items.find(type);
  if (found != _items.end()) found->second->Show(state);
}

void PlayerBoosterBox::HideAll() {
  for (const auto& [type, item] : _items) item->Show(false);
}

void AidkitBoosterHint::Init(const Ptr<MainPack>& main, const Ptr<BattleData>& battleData,
                             UseBoosterAction useBoosterAction) {
  _main = main;
  _battleData = battleData;
  _useBoosterAction = std::move(useBoosterAction);
  _config = AppSettings::Global()->GetBoostersConfigByType(_type);
  object().setActive(false);
}

// Shows or hides the offer of first aid. It stays hidden while the player can't use this booster yet.
void AidkitBoosterHint::Show(bool state) {
  auto booster = _config ? _main->GetBooster(_config->keyword) : nullptr;
  bool ownsOne = booster && booster->count > 0;
  bool isUnlocked = _config && (_main->profile->level >= _config->open_level || ownsOne);

  bool isOffered = state && isUnlocked;
  object().setActive(isOffered);
  if (!isOffered) return;

  _item->Init(_config, booster, _battleData, _useBoosterAction);
  int percent = _config->vars.front() + BoosterTalentBonus(_config->keyword);
  _healText->SetValue(std::llround(static_cast<double>(_battleData->health_my_max) * percent / 100));
}

void AirstrikeBoosterHint::Init(const Ptr<MainPack>& main, const Ptr<BattlePack>& data, UseAirstrike clickUseAction) {
  const auto& global = *AppSettings::Global();
  _main = main;
  _clickUseAction = std::move(clickUseAction);
  _isInit = data && !data->IsPVP;  // against other players, there are no rockets
  _battleUseCount = global.airstrike_battle_use_count;
  ActiveHint(false);
  setClick(_closeButton, this, [this] { MinimizePanel(); });
  _damageBonusText->setText(fmt::format("-{}%", global.airstrike_damage_from_health));
  _buyResourcePad->Init(ResourceType::ruby);
}

// Sets whether the player can fire a rocket now, and shows this. The first time in a battle, the offer of the
// rocket opens by itself. Later, the player sees only the button that opens the offer. While he can't fire, the
// button only shows a hint.
void AirstrikeBoosterHint::ActivePanel(bool isAvailable) {
  if (!HasAirstrike()) return Deinit();  // this battle allows no further rocket

  _isAvailable = isAvailable;
  if (isAvailable) object().setActive(true);  // hidden since the start of the battle

  bool isFirstTime = isAvailable && !_isShowed;
  if (isFirstTime) {
    _isShowed = true;
    OpenPanel();
  } else {
    MinimizePanel();
  }
}

// Opens the offer of a rocket. The player sees a button to use a rocket if he owns any, and otherwise a button to buy
// one.
void AirstrikeBoosterHint::OpenPanel() {
  show(_hintSwitch, true);
  show(_padActiveSwitch, false);
  show(_padPassiveSwitch, false);
  show(_padButton, false);

  auto ownedRockets = _main->GetResource(ResourceType::airstrikes);
  bool ownsRocket = ownedRockets > 0;
  show(_useButton, ownsRocket);
  show(_buyButton, !ownsRocket);
  show(_profitPad, false);
  if (ownsRocket) ShowUseButton(ownedRockets);
  else ShowPrice();
}

void AirstrikeBoosterHint::ShowUseButton(uint64_t ownedRockets) {
  _useButtonText->setText(upperCase(JsonLocalization::Localize("Global.FreeCount", {ownedRockets})));
  setClick(_useButton, this, [this] { Use(); });
}

void AirstrikeBoosterHint::UpdatePrice() {
  if (HasAirstrike() && isShown(_hintSwitch)) OpenPanel();
}

// Shows the button with the price of a rocket. The first rockets of each day have a discount.
void AirstrikeBoosterHint::ShowPrice() {
  const auto& global = *AppSettings::Global();
  uint64_t fullPrice = global.airstrike_use_price;
  bool hasDiscount = _main->profile->airstrike_day_cnt < global.airstrike_discount_count;
  uint64_t price = hasDiscount ? CalcPriceDiscount(fullPrice, global.airstrike_day_discount) : fullPrice;

  _buyResourcePad->SetOldPrice(hasDiscount ? fullPrice : 0);  // 0 hides the old price
  _buyResourcePad->Set(price);
  _profitPad->SetDiscount(std::to_string(global.airstrike_day_discount));
  show(_profitPad, hasDiscount);
  ResourceButton::Create(_buyButton, _buyResourcePad, [this] { Use(); });
}

// Fires a rocket. If this fails, the offer stays open.
void AirstrikeBoosterHint::Use() {
  _clickUseAction([self = Ref(this)](bool isFired) {
    if (self && isFired) self->CountShot();
  });
}

void AirstrikeBoosterHint::CountShot() {
  _isAvailable = false;  // until the player has drawn the next chain
  --_battleUseCount;
  MinimizePanel();
}

// Closes the offer of the rocket, and shows the button that opens it again. While the player can't fire a rocket,
// this button only shows a hint.
void AirstrikeBoosterHint::MinimizePanel() {
  if (!HasAirstrike()) return Deinit();

  bool isPlayersMove = !_isLock;
  bool canFire = isPlayersMove && _isAvailable;
  show(_hintSwitch, false);
  show(_padButton, true);
  show(_padActiveSwitch, canFire);
  show(_padPassiveSwitch, !canFire);
  setClick(_padButton, this, [this, canFire] {
    if (canFire) OpenPanel();
    else Hint::Show(LocalizeKey::GetAlertBattleBoosterButton());
  });
}

// Called with true when the player begins a move, and with false when he can move again.
void AirstrikeBoosterHint::LockPanel(bool state) {
  if (!_isInit) return;

  _isLock = state;
  MinimizePanel();
}

void AirstrikeBoosterHint::Deinit() {
  if (_isInit) ActiveHint(false);
}
