// The spin event: pulls for rubies, videos, wins and once a day; they bring prizes, the stars of the fair's banner, and
// a look.
#include "game/core/field_named.h"
#include "game/core/find.h"
#include "game/events/spin/spin_answers.h"
#include "server/events/run.h"

namespace {
constexpr auto freeSpins = ResourceType::free_spins;
constexpr const char *dailySpins = "fair_claim", *videoSpins = "fair_video", *spinsForWins = "fair_wins";
constexpr uint64_t spinWithSkin = 40;

struct SpinState {
  RECORD(SpinState);
  FIELD(id, int) = 0;  // the event to which `wins` and `pulls` belong
  FIELD(wins, int) = 0;  // since the last free pull
  FIELD(pulls, uint64_t) = 0;
  FIELD(banner_pulls, List<uint64_t>);  // by the banner's number, from fair to fair
  FIELD(looks, int) = 0;  // given so far
  FIELD(wins_seen, uint64_t) = 0;  // of the two feats
  FIELD(pulls_seen, uint64_t) = 0;
};
STATE(fair, SpinState);

bool isSpinOpen(const Player& player) {
  const auto& event = *player.main.current_event;
  return event.EventType() == GameEventType::spin && event.State() >= EventState::inprogress &&
         player.level() >= global().spin_open_level;
}

uint64_t& bannerSpins(Player& player) {
  auto& spins = player.state<SpinState>().banner_pulls;
  auto banner = static_cast<size_t>(player.main.current_event->BannerId());
  spins.resize(std::max(spins.size(), banner + 1));
  return spins[banner];
}

// How often he has done it since the fair last looked.
uint64_t newly(const Player& player, Feat feat, uint64_t& seen) {
  auto total = tally(player, feat, Period::ever);
  return total - std::min(std::exchange(seen, total), total);
}

void readFeats(Player& player) {
  auto& spin = player.state<SpinState>();
  auto wins = newly(player, Feat::win, spin.wins_seen), spins = newly(player, Feat::pull, spin.pulls_seen);
  if (!isSpinOpen(player)) return;
  const auto& event = *player.main.current_event;
  if (std::exchange(spin.id, event.id) != event.id) spin.wins = 0, spin.pulls = 0;
  spin.pulls += spins;
  bannerSpins(player) += spins;
  if (event.State() != EventState::inprogress) return;
  for (; wins > 0 && usedToday(player, spinsForWins) < global().spin_day_win_spins; --wins) {
    if (++spin.wins < global().spin_win_cnt_limit) continue;
    spin.wins = 0;
    useToday(player, spinsForWins, global().spin_day_win_spins);
    ++stock(player, freeSpins);
  }
}

// Returns how many strings that is.
int paySpins(Player& player, const Text& method) {
  using enum ChestOpenType;
  auto way = enumOf(method, opened);
  int spins = way == pack || way == free_pack ? global().spin_in_pack_count : 1;
  if (way == ruby || way == pack)
    pay(player, ResourceType::ruby, static_cast<uint64_t>(spins * global().spin_do_ruby_price));
  else if (way == ChestOpenType::free || way == free_pack) pay(player, freeSpins, static_cast<uint64_t>(spins));
  else if (way == ads) useToday(player, videoSpins, global().spin_ads_day_cnt);
  else throw Refusal("unknown_key", method);
  return spins;
}

// A promised prize comes down on the string that holds its kind.
Ptr<SpinDrawAwards> drawString(GameServer& server, const Awards& promise) {
  auto strings = global().spin_draw_awards;
  std::erase_if(strings, [&](const auto& string) {
    return useful(server.player, rollPreview(server, string->award, 0)).empty();
  });
  int weights = 0;
  for (const auto& string : strings) {
    if (!promise.empty() && string->award.starts_with(promise[0]->type_ + ":")) return string;
    weights += string->draw;
  }
  auto drawn = strings.begin();
  for (int left = server.player.dice.below(static_cast<size_t>(weights)); left >= (*drawn)->draw; ++drawn)
    left -= (*drawn)->draw;
  return *drawn;
}

// The client makes the award of a new star itself.
void raiseBanner(GameServer& server, SpinDoSpinPack& answer) {
  auto& main = server.player.main;
  int id = main.current_event->BannerId();
  auto banner = FindFirst(main.banners, &BannerData::id, id);
  auto& stars = answer.new_banner_lvl = answer.banner_lvl = banner ? banner->lvl : 0;
  answer.banner_spins = bannerSpins(server.player);
  for (; stars < std::ssize(global().banners_levels_limit); ++stars) {
    if (std::cmp_less(answer.banner_spins, global().GetBannerLimitByLevel(stars))) break;
    give(server, fmt::format("banner:{}", id));
    if (main.profile->banner_id < 1) main.profile->banner_id = id;
  }
}

int claimsLeft(const Player& player) {
  return player.main.current_event->State() == EventState::ending ? 0 : 1 - usedToday(player, dailySpins);
}
}  // namespace

AS_TIME_PASSES { readFeats(server.player); }

ENDPOINT("/spin", NoForm, SpinPack) {
  needEventOrEnding(server, GameEventType::spin);
  auto& player = server.player;
  readFeats(player);
  answer.win_spin_day_cnt = usedToday(player, spinsForWins);
  answer.win_cnt = player.state<SpinState>().wins;
  answer.free_spins = stock(player, freeSpins);
  answer.exp_time = secondsLeft(Period::day, server.now());
  answer.day_spins = claimsLeft(player);
  answer.ads_spin_day_cnt = usedToday(player, videoSpins);
  answer.banner_spins = bannerSpins(player);
  for (const auto& string : global().spin_draw_awards)
    if (auto* amount = answer.spins_loot_dynamic.Get(string->key); amount && string->award.ends_with(":0"))
      *amount = roll(server, string->award)[0]->Value();
}

ENDPOINT("/spin/do_spin", SpinDoSpinPost, SpinDoSpinPack) {
  needEventOrEnding(server, GameEventType::spin);
  auto& player = server.player;
  int spins = paySpins(player, post.method);
  writeRubies(player, answer);
  answer.free_spins = static_cast<int64_t>(stock(player, freeSpins));
  answer.ads_spin_day_cnt = usedToday(player, videoSpins);
  Awards prizes;
  for (int i = 0; i < spins; ++i) {
    auto promise = promised(server);
    auto string = drawString(server, promise);
    answer.win_keys.push_back(string->key);
    append(prizes, grant(server, promise.empty() ? roll(server, string->award) : promise));
    count(server, Feat::pull);
    readFeats(player);
    if (auto& spin = player.state<SpinState>(); spin.pulls == spinWithSkin)
      append(prizes, grant(server, gift(server, "fortieth_pull", ++spin.looks)));
  }
  tellPrizes(player, prizes, answer);
  raiseBanner(server, answer);
}

ENDPOINT("/spin/claim_spins", NoForm, SpinClaimPack) {
  needEvent(server, GameEventType::spin);
  useToday(server.player, dailySpins, 1);
  answer.add_free_spins = global().spin_day_free_spins;
  stock(server.player, freeSpins) += static_cast<uint64_t>(answer.add_free_spins);
}

// Each fair has a record of its name. One that is announced tells of its first daily pull, for the moment when it
// opens.
FOR_MAIN {
  if (answer.current_event->EventType() != GameEventType::spin) return;
  auto spins = isSpinOpen(server.player) ? stock(server.player, freeSpins) : 0;
  MainEventData spin{.free_spins = static_cast<int32_t>(spins), .day_spins = claimsLeft(server.player)};
  if (auto* told = FieldNamed<Ptr<MainEventData>>(answer, answer.current_event->keyword + "_event_data"))
    *told = make<MainEventData>(spin);
}
