// The functions of BattleMatchPopup for the words that appear above the fighters, and for the coins that fly into
// their counter.
#include <random>

#include "engine/draw/screen.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/fighters/hit_step.h"
#include "game/board/grid/board.h"
#include "game/config/assets/game_setting.h"
#include "game/core/call.h"
#include "game/core/enum_extensions.h"
#include "game/player/main_pack.h"
#include "game/ui/resources/resource_bar.h"

namespace {
constexpr float overkillTime = 1.5f;
constexpr float coinScatter = 0.5f * Screen::pixelsPerUnit;  // how far to the side a flying coin can start

const BattleHintSettings& Hints() { return GameSetting::Battle().hitEffect; }
const Template& ExtraAttackByFighter(bool isPlayer) { return isPlayer ? Hints().extraturn : Hints().extraturn_enemy; }
const Template& ExtraAttackByGadget(bool isPlayer) {
  return isPlayer ? Hints().extraturnGadget : Hints().extraturnGadget_enemy;
}

// Returns the place from which the coins for a beaten opponent fly.
Vec2 StartOfCoins(const WinCoinsHitIndicator& label) { return label.Spawn()->worldPosition(); }

float Scatter() {
  static std::minstd_rand random{std::random_device()()};
  return std::uniform_real_distribution<float>(-coinScatter, coinScatter)(random);
}
}  // namespace

// Creates the words that appear at hits, such as "Critical", before they are needed. The opponent's hits only have
// such words if he is another player.
void BattleMatchPopup::InitHitEffect(bool isPVP) {
  AddHintPool(Hints().overkill, /*count=*/5);
  AddHintPool(Hints().winCoins, /*count=*/1);
  AddHintPools(/*isPlayer=*/true);
  if (isPVP) AddHintPools(/*isPlayer=*/false);
}

// Creates the words for the hits of one side.
void BattleMatchPopup::AddHintPools(bool isPlayer) {
  // Create two objects for each word that can be visible twice, because two hits can follow each other quickly. The
  // other words below appear only once in an attack.
  for (auto special : EnumExtensions::Values<HitSpecialType>())
    AddHintPool(Hints().GetPrefab(special, isPlayer), /*count=*/2);
  AddHintPool(Hints().GetPrefab(HitAttackType::crit, FigureType::none, isPlayer), /*count=*/2);

  for (auto wild : {FigureType::X3, FigureType::X5, FigureType::X9})
    AddHintPool(Hints().GetBonusPrefab(wild, isPlayer), /*count=*/1);
  AddHintPool(ExtraAttackByFighter(isPlayer), /*count=*/1);
  AddHintPool(ExtraAttackByGadget(isPlayer), /*count=*/1);
}

// Creates `count` objects in advance for a word that appears at hits, such as "Critical". Does nothing if they
// exist already.
void BattleMatchPopup::AddHintPool(const Template& prefab, int count) {
  if (!prefab || _hitPools.contains(prefab.path())) return;

  auto pool = makeObject<HitIndicator::Pool>();
  pool->Spawn(prefab, hintsContainer).WithInitialSize(count);
  _hitPools[prefab.path()] = pool;
}

// Lets a word appear above the fighters for all that is special about this fighter's attacks, such as "Critical".
void BattleMatchPopup::ListenForHints(CharacterController& fighter) {
  // The fighter reports these at the start of an attack.
  fighter.ShowAttackTypeAction.add(this, [this](Ptr<HitStep> hit) { ShowAttackTypeHit(*hit); });
  fighter.ShowAddAttackAction.add(this, &BattleMatchPopup::ShowAddAttackHit);
  fighter.ShowDoubleAttackAction.add(this, &BattleMatchPopup::ShowDoubleAttackHit);

  // The fighter reports this when a hit lands. The damage is also added to the number beside the player's chain.
  fighter.HitAction.add(this, [this](Ref<SceneObject>, Ptr<HitStep> hit) {
    ShowSpecialHit(*hit);
    bool isOfChain = hit->lineType != FigureType::none;
    if (isOfChain) board->AddChainDamage(hit->deltaDamage.Get());
  });
}

// Shows a word for `time` seconds. Returns null if InitHitEffect hasn't created this word, or if its template isn't a
// HitIndicator.
Ref<HitIndicator> BattleMatchPopup::ShowIndicator(const Template& prefab, float time) {
  auto pool = _hitPools.find(prefab.path());
  if (pool == _hitPools.end()) return nullptr;

  auto indicator = pool->second->Single();  // takes a free object from the pool
  if (!indicator) return nullptr;

  indicator->object().moveLast();  // in front of the other words
  indicator->Despawn(time);        // hides it after this time
  return indicator;
}

// Shows what the two fighters do at a hit, for example "Block".
void BattleMatchPopup::ShowSpecialHit(const HitStep& hit) {
  ShowIndicator(Hints().GetPrefab(hit.specialType, /*isPlayer=*/true));
  ShowIndicator(Hints().GetPrefab(hit.specialOppType, /*isPlayer=*/false));
}

// Shows what kind of attack begins, for example "Critical".
void BattleMatchPopup::ShowAttackTypeHit(const HitStep& hit) {
  ShowIndicator(Hints().GetPrefab(hit.attackType, hit.effectType, hit.isPlayer));
}

// These two functions announce that a fighter attacks once more: by himself ("add attack"), or with his gadget
// ("double attack").
void BattleMatchPopup::ShowAddAttackHit(bool isPlayer) { ShowIndicator(ExtraAttackByFighter(isPlayer)); }
void BattleMatchPopup::ShowDoubleAttackHit(bool isPlayer) { ShowIndicator(ExtraAttackByGadget(isPlayer)); }

void BattleMatchPopup::ShowOverkillHit() { ShowIndicator(Hints().overkill, overkillTime); }

// Shows the coins for a beaten opponent, and lets them fly into the counter. Calls `complete` when the last one
// arrives, or at once if there are no coins.
void BattleMatchPopup::ShowHintWinCoins(uint64_t coins, const Done& complete) {
  auto indicator = coins > 0 ? ShowIndicator(Hints().winCoins) : nullptr;
  auto label = indicator ? indicator->get<WinCoinsHitIndicator>() : nullptr;
  if (!label) return CallIfSet(complete);

  label->SetCoins(coins);
  Vec2 from = ToFlyBox(StartOfCoins(*label));
  start(FlyMultyCoins({.coins = coins, .countFly = 10, .from = from, .time = 0.5f, .complete = complete}));
}

// Lets some coins fly from this place into the counter.
void BattleMatchPopup::FlyCoinsToBar(uint64_t coins, Vec2 worldPosition) {
  Vec2 from = ToFlyBox(worldPosition);
  start(FlyMultyCoins({.coins = coins, .countFly = 3, .from = from, .time = 0.2f}));
}

// Converts a place in the world into a position within `boxPoolFly`, the container of the flying coins.
Vec2 BattleMatchPopup::ToFlyBox(Vec2 worldPosition) const { return boxPoolFly->toWorld().inverse() * worldPosition; }

// Divides the coins into at most `countFly` equal pieces, which start one after the other. The last piece can be
// smaller. Example: 25 coins in at most 10 pieces fly as eight times 3, and then 1.
Task<> BattleMatchPopup::FlyMultyCoins(Flight flight) {
  if (flight.coins == 0) co_return;

  uint64_t pieces = std::min<uint64_t>(flight.countFly, flight.coins);
  uint64_t coinsPerPiece = (flight.coins - 1) / pieces + 1;  // rounded up

  uint64_t coinsLeft = flight.coins;
  while (coinsLeft > 0) {
    uint64_t amount = std::min(coinsPerPiece, coinsLeft);
    coinsLeft -= amount;

    bool isLastPiece = coinsLeft == 0;
    Vec2 from = flight.from + Vec2{Scatter(), 0};
    ResFly(from, amount, isLastPiece ? flight.complete : nullptr);
    co_await seconds(flight.time / static_cast<float>(pieces));
  }
}

// Lets one picture of a coin fly from `from` into the counter. When it arrives, the counter rises by `amount`. `from`
// is a position within `boxPoolFly`.
void BattleMatchPopup::ResFly(Vec2 from, uint64_t amount, const Done& complete) {
  auto counter = ResourceBar::GetResourcePad(ResourceType::coins);
  Vec2 goal = ToFlyBox(counter->IconPosition());

  auto coin = _poolFly->Single();
  coin->Init(ResourceType::coins, /*worldPosition=*/boxPoolFly->toWorld() * from);

  uint64_t totalAtStart = _main->profile->coins;
  auto arrive = [this, coin, counter, amount, complete, totalAtStart] {
    coin->Despawn();
    CountLandedCoins(amount, totalAtStart);
    counter->Arrive();
    counter->OnChangeAnim(/*time=*/0);
    CallIfSet(complete);
  };
  coin->FlyTo(goal, arrive);
}

// Adds coins that have arrived to the number on the counter. The player himself usually gets them only after the
// turn.
void BattleMatchPopup::CountLandedCoins(uint64_t amount, uint64_t totalAtStart) {
  // If the player's total has changed while the coins were flying, the new total already includes these coins.
  bool isInTotal = _main->profile->coins != totalAtStart;
  if (!isInTotal) _landedCoins.Add(static_cast<int64_t>(amount));
}
