// The spin event. The player spins for rubies, for videos, or with free spins. There are free spins each day and
// for won battles. Each spin brings a prize and counts towards the next star of the event's banner. The 40th spin
// brings a skin.
#include "game/core/field_named.h"
#include "game/core/find.h"
#include "game/events/spin/spin_answers.h"
#include "server/events/run.h"

namespace {
constexpr auto freeSpins = ResourceType::free_spins;
constexpr uint64_t spinWithSkin = 40;

// useToday() counts the free spins of the day, the spins for videos, and the spins for won battles by these names.
constexpr const char* dailySpins = "fair_claim";
constexpr const char* videoSpins = "fair_video";
constexpr const char* spinsForWins = "fair_wins";

// Saved data calls a spin a "pull".
struct SpinState {
  RECORD(SpinState);
  FIELD(id, int) = 0;                   // the event to which `wins` and `pulls` belong
  FIELD(wins, int) = 0;                 // won battles since the last free spin
  FIELD(pulls, uint64_t) = 0;           // spins in this event
  FIELD(banner_pulls, List<uint64_t>);  // spins for each banner; the index is the banner's id
  FIELD(looks, int) = 0;                // skins that the player has got so far
  FIELD(wins_seen, uint64_t) = 0;       // how many wins and spins countWinsAndSpins() has already counted
  FIELD(pulls_seen, uint64_t) = 0;
};
STATE(fair, SpinState);

bool isSpinOpen(const Player& player) {
  const auto& event = *player.main.current_event;
  bool isOn = event.EventType() == GameEventType::spin && event.State() >= EventState::inprogress;
  return isOn && player.level() >= global().spin_open_level;
}

// Returns how many spins count towards the banner of the present event. Earlier events may have had the same
// banner.
uint64_t& bannerSpins(Player& player) {
  auto& spins = player.state<SpinState>().banner_pulls;
  auto banner = static_cast<size_t>(player.main.current_event->BannerId());
  spins.resize(std::max(spins.size(), banner + 1));
  return spins[banner];
}

// Returns how often the player has done this feat since the last call. `seen` is the total at the last call, and
// is set to the present one.
uint64_t countNewAndMarkSeen(const Player& player, Feat feat, uint64_t& seen) {
  auto total = tally(player, feat, Period::ever);
  auto newOnes = total - std::min(seen, total);
  seen = total;
  return newOnes;
}

// Gives the player a free spin each time he has won `winsPerSpin` battles, up to the limit of the day.
void giveSpinsForWins(Player& player, uint64_t newWins) {
  int winsPerSpin = global().spin_win_cnt_limit;
  int spinsADay = global().spin_day_win_spins;
  auto& state = player.state<SpinState>();
  for (; newWins > 0; --newWins) {
    if (usedToday(player, spinsForWins) >= spinsADay) return;

    ++state.wins;
    if (state.wins < winsPerSpin) continue;
    state.wins = 0;
    useToday(player, spinsForWins, spinsADay);             // counts this spin towards the limit
    ++stock(player, freeSpins);
  }
}

// If a new event has begun, sets the counts back to 0.
void forgetEarlierEvent(SpinState& state, int event) {
  if (state.id == event) return;
  state.id = event;
  state.wins = 0;
  state.pulls = 0;
}

// Counts the player's new wins and spins for the present spin event. After some wins, he gets a free spin.
void countWinsAndSpins(Player& player) {
  auto& state = player.state<SpinState>();
  auto newWins = countNewAndMarkSeen(player, Feat::win, state.wins_seen);
  auto newSpins = countNewAndMarkSeen(player, Feat::pull, state.pulls_seen);
  if (!isSpinOpen(player)) return;  // these wins and spins don't count for the next event

  const auto& event = *player.main.current_event;
  forgetEarlierEvent(state, event.id);
  uint64_t& spinsInEvent = state.pulls;
  spinsInEvent += newSpins;
  bannerSpins(player) += newSpins;

  // On the event's last day, the player can still spin, but gets no more free spins for his wins.
  if (event.State() == EventState::inprogress) giveSpinsForWins(player, newWins);
}

int payWithRubies(Player& player, int spins) {
  pay(player, ResourceType::ruby, static_cast<uint64_t>(spins * global().spin_do_ruby_price));
  return spins;
}

int payWithFreeSpins(Player& player, int spins) {
  pay(player, freeSpins, static_cast<uint64_t>(spins));
  return spins;
}

int payWithVideo(Player& player) {
  useToday(player, videoSpins, global().spin_ads_day_cnt);
  return 1;
}

// Takes the payment for spins, and returns how many there are. `method` is the name of a ChestOpenType.
int paySpins(Player& player, const Text& method) {
  int pack = global().spin_in_pack_count;
  constexpr auto unknown = ChestOpenType::opened;          // isn't a way to pay
  switch (enumOf(method, unknown)) {
    case ChestOpenType::ruby: return payWithRubies(player, 1);
    case ChestOpenType::pack: return payWithRubies(player, pack);
    case ChestOpenType::free: return payWithFreeSpins(player, 1);
    case ChestOpenType::free_pack: return payWithFreeSpins(player, pack);
    case ChestOpenType::ads: return payWithVideo(player);
    default: throw Refusal("unknown_key", method);
  }
}

// Picks a sector of the wheel at random. Each sector has a weight (`draw`): with twice the weight, it is picked
// twice as often.
Ptr<SpinDrawAwards> drawByWeight(const List<Ptr<SpinDrawAwards>>& sectors, Dice& dice) {
  int totalWeight = 0;
  for (const auto& sector : sectors) totalWeight += sector->draw;

  auto drawn = sectors.begin();
  int weightLeft = dice.below(static_cast<size_t>(totalWeight));
  while (weightLeft >= (*drawn)->draw) {
    weightLeft -= (*drawn)->draw;
    ++drawn;
  }
  return *drawn;
}

bool hasUsefulPrize(GameServer& server, const SpinDrawAwards& sector) {
  auto prize = rollPreview(server, sector.award, /*seed=*/0);  // any seed will do, because only the kind matters
  return !useful(server.player, prize).empty();
}

// Draws one of the wheel's sectors, but none whose prize is of no use to the player. If a test has ordered a
// prize, returns a sector with this kind of prize if there is one.
Ptr<SpinDrawAwards> drawSector(GameServer& server, const Awards& orderedPrizes) {
  auto sectors = global().spin_draw_awards;
  std::erase_if(sectors, [&](const auto& sector) { return !hasUsefulPrize(server, *sector); });

  if (!orderedPrizes.empty()) {
    Text orderedKind = orderedPrizes[0]->type_ + ":";
    for (const auto& sector : sectors)
      if (sector->award.starts_with(orderedKind)) return sector;
  }
  return drawByWeight(sectors, server.player.dice);
}

// Spins once and grants the prizes. Tells the client in which sector the wheel stops.
Awards spinOnce(GameServer& server, SpinDoSpinPack& answer) {
  auto orderedPrizes = takeOrderedPrizes(server);
  auto sector = drawSector(server, orderedPrizes);
  answer.win_keys.push_back(sector->key);
  return grant(server, orderedPrizes.empty() ? roll(server, sector->award) : orderedPrizes);
}

// Grants a skin if the player has just done the 40th spin of the event.
Awards grantSkinIfDue(GameServer& server) {
  auto& state = server.player.state<SpinState>();
  if (state.pulls != spinWithSkin) return {};

  ++state.looks;
  return grant(server, gift(server, "fortieth_pull", state.looks));
}

// Returns how many stars a banner has after this number of spins. It never loses the stars that it already has.
int starsAfter(uint64_t spins, int oldStars) {
  int stars = oldStars;
  while (stars < std::ssize(global().banners_levels_limit) &&
         std::cmp_greater_equal(spins, global().GetBannerLimitByLevel(stars)))
    ++stars;
  return stars;
}

// Gives the event's banner the stars that its spins have earned. Writes the number of stars before and after to
// the answer, so that the client can show the new ones.
void giveBannerStars(GameServer& server, SpinDoSpinPack& answer) {
  auto& main = server.player.main;
  int id = main.current_event->BannerId();
  auto banner = FindFirst(main.banners, &BannerData::id, id);
  answer.banner_lvl = banner ? banner->lvl : 0;
  answer.banner_spins = bannerSpins(server.player);
  answer.new_banner_lvl = starsAfter(answer.banner_spins, answer.banner_lvl);

  // The prize `banner` adds one star. If the player doesn't have the banner yet, it also brings the banner itself.
  int newStars = answer.new_banner_lvl - answer.banner_lvl;
  for (int i = 0; i < newStars; ++i) give(server, fmt::format("banner:{}", id));
  bool wearsBanner = main.profile->banner_id >= 1;
  if (newStars > 0 && !wearsBanner) main.profile->banner_id = id;
}

// Returns whether the player can still claim the free spins of this day.
bool hasDailySpins(const Player& player) {
  bool isEnding = player.main.current_event->State() == EventState::ending;
  return !isEnding && usedToday(player, dailySpins) == 0;
}

// Writes the amounts of all prizes that depend on the player's level. In the settings, such an amount is
// "dynamic".
void tellAmounts(GameServer& server, SpinsLootDynamic& amounts) {
  for (const auto& sector : global().spin_draw_awards) {
    bool dependsOnLevel = sector->award.contains(":dynamic");
    if (!dependsOnLevel) continue;

    auto* amount = amounts.Get(sector->key);
    if (amount) *amount = roll(server, sector->award)[0]->Value();  // isn't random
  }
}
}  // namespace

AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) { countWinsAndSpins(server.player); }

ENDPOINT("/spin", GameServer& server, const NoForm&, SpinPack& answer) {
  needEventOrEnding(server, GameEventType::spin);
  auto& player = server.player;
  countWinsAndSpins(player);  // the rule above may have run before this event began
  answer.win_spin_day_cnt = usedToday(player, spinsForWins);
  answer.win_cnt = player.state<SpinState>().wins;
  answer.free_spins = stock(player, freeSpins);
  answer.exp_time = secondsLeft(Period::day, server.now());
  answer.day_spins = hasDailySpins(player);
  answer.ads_spin_day_cnt = usedToday(player, videoSpins);
  answer.banner_spins = bannerSpins(player);
  tellAmounts(server, answer.spins_loot_dynamic);
}

ENDPOINT("/spin/do_spin", GameServer& server, const SpinDoSpinPost& post, SpinDoSpinPack& answer) {
  needEventOrEnding(server, GameEventType::spin);
  auto& player = server.player;
  int spins = paySpins(player, post.method);
  writeRubies(player, answer);
  answer.free_spins = static_cast<int64_t>(stock(player, freeSpins));
  answer.ads_spin_day_cnt = usedToday(player, videoSpins);

  Awards prizes;
  for (int i = 0; i < spins; ++i) {
    append(prizes, spinOnce(server, answer));
    count(server, Feat::pull);
    countWinsAndSpins(player);
    append(prizes, grantSkinIfDue(server));
  }
  tellPrizes(player, prizes, answer);
  giveBannerStars(server, answer);
}

ENDPOINT("/spin/claim_spins", GameServer& server, const NoForm&, SpinClaimPack& answer) {
  needEvent(server, GameEventType::spin);
  useToday(server.player, dailySpins, 1);
  answer.add_free_spins = global().spin_day_free_spins;
  stock(server.player, freeSpins) += static_cast<uint64_t>(answer.add_free_spins);
}

// Adds to each answer of "/main" how many free spins the player has, and whether he can claim those of the day.
FOR_MAIN(GameServer& server, MainPack& answer) {
  if (answer.current_event->EventType() != GameEventType::spin) return;

  auto spins = isSpinOpen(server.player) ? stock(server.player, freeSpins) : 0;
  MainEventData data{.free_spins = static_cast<int32_t>(spins), .day_spins = hasDailySpins(server.player)};

  // The answer has a field for each spin event, such as `spin_moon_event_data`.
  auto* field = FieldNamed<Ptr<MainEventData>>(answer, answer.current_event->keyword + "_event_data");
  if (field) *field = make<MainEventData>(data);
}
