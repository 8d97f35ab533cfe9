// The words and coins that fly over the ring.
#include <random>

#include "engine/draw/screen.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/fighters/hit_step.h"
#include "game/config/assets/game_setting.h"
#include "game/player/main_pack.h"
#include "game/ui/resources/resource_bar.h"

namespace {
constexpr float overkillTime = 1.5f;
constexpr float coinScatter = 0.5f * Screen::pixelsPerUnit;        // to either side

const BattleHintSettings& Hints() { return GameSetting::Battle().hitEffect; }
const Template& ExtraTurn(bool isPlayer) { return isPlayer ? Hints().extraturn : Hints().extraturn_enemy; }
const Template& ExtraGadgetTurn(bool isPlayer) {
  return isPlayer ? Hints().extraturnGadget : Hints().extraturnGadget_enemy;
}

float Scatter() {
  static std::minstd_rand random{std::random_device()()};
  return std::uniform_real_distribution<float>(-coinScatter, coinScatter)(random);
}
}  // namespace

void BattleMatchPopup::InitHitEffect(bool isPVP) {
  AddHintPool(Hints().overkill, 5);
  AddHintPool(Hints().winCoins, 1);
  for (bool isPlayer : {true, false}) {
    if (!isPlayer && !isPVP) return;
    for (auto special : EnumExtensions::Values<HitSpecialType>()) AddHintPool(Hints().GetPrefab(special, isPlayer), 2);
    for (auto wild : {FigureType::X3, FigureType::X5, FigureType::X9})
      AddHintPool(Hints().GetBonusPrefab(wild, isPlayer), 1);
    AddHintPool(Hints().GetPrefab(HitAttackType::crit, FigureType::none, isPlayer), 2);
    AddHintPool(ExtraTurn(isPlayer), 1);
    AddHintPool(ExtraGadgetTurn(isPlayer), 1);
  }
}

void BattleMatchPopup::AddHintPool(const Template& prefab, int count) {
  if (!prefab || _hitPools.contains(prefab.path())) return;
  auto pool = _hitPools[prefab.path()] = makeObject<HitIndicator::Pool>();
  pool->Spawn(prefab, hintsContainer).WithInitialSize(count);
}

void BattleMatchPopup::ListenForHints(CharacterController& fighter) {
  fighter.HitAction.add(this, [this](Ref<SceneObject>, Ptr<HitStep> hit) { ShowSpecialHit(*hit); });
  fighter.ShowAttackTypeAction.add(this, [this](Ptr<HitStep> hit) { ShowAttackTypeHit(*hit); });
  fighter.ShowAddAttackAction.add(this, &BattleMatchPopup::ShowAddAttackHit);
  fighter.ShowDoubleAttackAction.add(this, &BattleMatchPopup::ShowDoubleAttackHit);
}

Ref<HitIndicator> BattleMatchPopup::ShowIndicator(const Template& prefab, float time) {
  auto pool = _hitPools.find(prefab.path());
  auto indicator = pool == _hitPools.end() ? nullptr : pool->second->Single();
  if (!indicator) return nullptr;
  indicator->object().moveLast();
  indicator->Despawn(time);
  return indicator;
}

void BattleMatchPopup::ShowSpecialHit(const HitStep& hit) {
  ShowIndicator(Hints().GetPrefab(hit.specialType, true));
  ShowIndicator(Hints().GetPrefab(hit.specialOppType, false));
}

void BattleMatchPopup::ShowAttackTypeHit(const HitStep& hit) {
  ShowIndicator(Hints().GetPrefab(hit.attackType, hit.effectType, hit.isPlayer));
}
void BattleMatchPopup::ShowAddAttackHit(bool isPlayer) { ShowIndicator(ExtraTurn(isPlayer)); }
void BattleMatchPopup::ShowDoubleAttackHit(bool isPlayer) { ShowIndicator(ExtraGadgetTurn(isPlayer)); }
void BattleMatchPopup::ShowOverkillHit() { ShowIndicator(Hints().overkill, overkillTime); }

// Coins start from a place on the screen, which stays where it is while the camera moves on.
void BattleMatchPopup::ShowHintWinCoins(uint64_t coins, const Done& complete) {
  auto indicator = coins > 0 ? ShowIndicator(Hints().winCoins) : nullptr;
  auto label = indicator ? indicator->get<WinCoinsHitIndicator>() : nullptr;
  if (!label) return complete ? complete() : void();
  label->SetCoins(coins);
  Vec2 from = boxPoolFly->toWorld().inverse() * label->Spawn()->worldPosition();
  start(FlyMultyCoins({.coins = coins, .countFly = 10, .from = from, .time = 0.5f, .complete = complete}));
}

void BattleMatchPopup::FlyCoinsToBar(uint64_t coins, Vec2 worldPosition) {
  if (coins > 0)
    start(FlyMultyCoins(
        {.coins = coins, .countFly = 3, .from = boxPoolFly->toWorld().inverse() * worldPosition, .time = 0.2f}));
}

Task<> BattleMatchPopup::FlyMultyCoins(Flight flight) {
  uint64_t count = std::min<uint64_t>(flight.countFly, flight.coins);
  uint64_t share = flight.coins / count + (flight.coins % count != 0);
  for (uint64_t left = flight.coins; left > 0;) {
    uint64_t amount = std::min(share, left);
    left -= amount;
    ResFly(flight.from + Vec2{Scatter(), 0}, amount, left == 0 ? flight.complete : nullptr);
    co_await seconds(flight.time / static_cast<float>(count));
  }
}

// The counter runs ahead of the purse, unless that has learned of these coins meanwhile.
void BattleMatchPopup::ResFly(Vec2 position, uint64_t amount, const Done& complete) {
  auto counter = ResourceBar::GetResourcePad(ResourceType::coins);
  auto coin = _poolFly->Single();
  coin->Init(ResourceType::coins, boxPoolFly->toWorld() * position);
  coin->FlyTo(boxPoolFly->toWorld().inverse() * counter->IconPosition(),
              [this, coin, counter, amount, complete, purse = _main->profile->coins] {
                coin->Despawn();
                if (purse == _main->profile->coins) _landedCoins.Add(static_cast<int64_t>(amount));
                counter->Arrive();
                counter->OnChangeAnim(0);
                if (complete) complete();
              });
}
