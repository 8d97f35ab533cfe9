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

uint64_t* SpinsLootDynamic::Get(int index) { return FieldNamed<uint64_t>(*this, fmt::format("key_{}", index)); }

uint64_t SpinsLootDynamic::GetByIndex(int index) {
  auto* amount = Get(index);
  return amount ? *amount : 0;
}

void SpinPack::Init() { _startTime = gameClock.real; }
int32_t SpinPack::GetExpTime() const { return SecondsLeft(exp_time, _startTime); }

void SpinPack::SetFromSpin(const SpinDoSpinPack& answer, ChestOpenType type) {
  banner_spins = answer.banner_spins;
  if (type == ChestOpenType::ads) ++ads_spin_day_cnt;
}

void SpinDoSpinPack::Init() {
  InitPrizes();
  AddArtifact();
  AddTalentPoints();
  const auto& main = MainServerData::Own();
  auto banner = main && main->current_event && banner_lvl < new_banner_lvl ? main->EventBanner() : nullptr;
  if (!banner) return;
  prize_ret.emplace_back(make<AwardItem>(AwardType::banner, banner->id))->level = new_banner_lvl;
}
