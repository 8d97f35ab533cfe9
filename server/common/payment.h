// What the player has and pays with. Who can't pay is refused, and with that his whole request.
#pragma once
#include "server/game_server.h"

struct BoostersConfig;

// Also of what "/main" doesn't tell: ring medals, tailwinds, ring bells. Talents: all points ever earned. Not energy.
uint64_t& stock(Player& player, ResourceType type);
int32_t& boosterStock(Player& player, BoosterType type);

// Refuses one who has not come so far.
void needLevel(const Player& player, int level);

// Energy and free talent points, too. Rubies count towards the shop's stars.
void pay(Player& player, ResourceType type, uint64_t price);

struct RubySpending {
  RECORD(RubySpending);
  FIELD(spent, uint64_t) = 0;              // since the last stars
  FIELD(stars, uint64_t) = 0;              // that wait in the shop
};

// Writes `ruby`, `rb_spent` and `rb_stars`, as far as the answer has them.
template <class Pack>
void tellRubies(Player& player, Pack& answer) {
  answer.ruby = static_cast<decltype(answer.ruby)>(player.main.profile->ruby);
  if constexpr (requires { answer.rb_spent; }) {
    answer.rb_spent = static_cast<decltype(answer.rb_spent)>(player.state<RubySpending>().spent);
    answer.rb_stars = static_cast<decltype(answer.rb_stars)>(player.state<RubySpending>().stars);
  }
}
template <class Pack>
void payRubies(Player& player, uint64_t price, Pack& answer) {
  pay(player, ResourceType::ruby, price);
  tellRubies(player, answer);
}

// So many percent of a price, rounded as the client shows it.
uint64_t discounted(uint64_t price, int percent);
// At today's price; one for a video costs nothing. True when that has used one of today's discounts.
bool payBooster(Player& player, const BoostersConfig& booster);

// Videos and free claims, of which there are `limit` a day. Returns how many are used now.
int useToday(Player& player, const Text& what, int limit);
int usedToday(const Player& player, const Text& what);

bool hasPremium(const Player& player);
