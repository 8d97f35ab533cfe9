/*
 * Completes the spin event's records once they have arrived: finds a prize amount by its sector's
 * key, counts down to tomorrow, and carries a spin's result into the player's state.
 */
#include "game/events/spin/spin_answers.h"

#include "engine/core/clock.h"
#include "game/core/countdown.h"
#include "game/core/field_named.h"
#include "game/player/main_server_data.h"

DESCRIBE(SpinsLootDynamic);
DESCRIBE(SpinPack);
DESCRIBE(SpinDoSpinPost);
DESCRIBE(SpinDoSpinPack);
DESCRIBE(SpinClaimPack);

// The key becomes part of a field name, 3 gives "key_3", so renaming a field breaks the lookup.
uint64_t* SpinsLootDynamic::Get(int key) { return FieldNamed<uint64_t>(*this, fmt::format("key_{}", key)); }
uint64_t SpinsLootDynamic::GetByIndex(int key) const { return ValueOf<uint64_t>(*this, fmt::format("key_{}", key)); }

// GetExpTime() counts exp_time down from this moment, so Init() must run first.
void SpinPack::Init() { _startTime = gameClock.real; }
int32_t SpinPack::GetExpTime() const { return SecondsLeft(exp_time, _startTime); }

void SpinPack::SetFromSpin(const SpinDoSpinPack& answer, ChestOpenType type) {
  banner_spins = answer.banner_spins;
  // The answer's own count isn't read, so spins for videos are counted here.
  if (type == ChestOpenType::ads) ++ads_spin_day_cnt;
}

void SpinDoSpinPack::Init() {
  InitPrizes();
  AddArtifact();
  AddTalentPoints();
  AddBanner();
}

// If the spins have raised the level of the event's banner, adds the banner to the prizes.
void SpinDoSpinPack::AddBanner() {
  // A rise from 2 to 4 adds one banner of level 4; equal levels add nothing.
  if (new_banner_lvl <= banner_lvl) return;

  const auto& main = MainServerData::Own();
  if (!main || !main->current_event) return;

  auto banner = main->EventBanner();
  if (!banner) return;

  auto award = make<AwardItem>(AwardType::banner, banner->id);
  award->level = new_banner_lvl;
  prize_ret.push_back(award);
}
