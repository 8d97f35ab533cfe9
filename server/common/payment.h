// What the player owns and pays with. A function that takes something throws a Refusal if the player doesn't have
// it. The whole request is then refused, and nothing changes.
#pragma once
#include "server/game_server.h"

struct BoostersConfig;

// Returns how much the player has of a resource, to be read or changed. For talents, this is the number of all
// points ever earned. Energy has no stock; use pay().
uint64_t& stock(Player& player, ResourceType type);
int32_t& boosterStock(Player& player, BoosterType type);

// Throws a Refusal if the player's level is lower.
void needLevel(const Player& player, int level);

// Takes the price from the player. It can be in any resource, even in energy or talent points. Rubies that the
// player spends earn stars in the shop.
void pay(Player& player, ResourceType type, uint64_t price);

struct RubySpending {
  RECORD(RubySpending);
  FIELD(spent, uint64_t) = 0;              // rubies since the last stars were earned
  FIELD(stars, uint64_t) = 0;              // earned stars that the player can collect in the shop
};

// Writes the player's rubies to the answer, and also `rb_spent` and `rb_stars` if the answer has these fields.
template <class Pack>
void writeRubies(Player& player, Pack& answer) {
  answer.ruby = static_cast<decltype(answer.ruby)>(player.main.profile->ruby);
  if constexpr (requires { answer.rb_spent; }) {
    answer.rb_spent = static_cast<decltype(answer.rb_spent)>(player.state<RubySpending>().spent);
    answer.rb_stars = static_cast<decltype(answer.rb_stars)>(player.state<RubySpending>().stars);
  }
}
template <class Pack>
void payRubies(Player& player, uint64_t price, Pack& answer) {
  pay(player, ResourceType::ruby, price);
  writeRubies(player, answer);
}

// Returns a lower price, rounded as the client shows it. `percent` is the part that the player still pays:
// discounted(200, 30) is 60.
uint64_t discounted(uint64_t price, int percent);
// Pays a booster at today's price. A booster that is sold for a video costs nothing here. Returns whether one of
// today's discounts was used.
bool payBooster(Player& player, const BoostersConfig& booster);

// Videos and free gifts can be used `limit` times a day. useToday counts one use, or throws a Refusal if the
// limit is reached. Both functions return the number of uses today.
int useToday(Player& player, const Text& what, int limit);
int usedToday(const Player& player, const Text& what);

bool hasPremium(const Player& player);
