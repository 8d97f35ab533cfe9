// The hero's page and the profiles of players, and the player's gloves and banners.
#include "game/config/files/gloves_setting_data.h"
#include "game/hero/gloves/gloves_requests.h"
#include "game/hero/hero_requests.h"
#include "server/clans/membership.h"
#include "server/common.h"
#include "server/common/other_players.h"
#include "server/progress/achievements.h"

using StringExtensions::ToInt;

ENDPOINT("/hero", NoForm, HeroPack) {
  const auto& main = server.player.main;
  auto& sheet = answer.hero_data;
  sheet.gadgets = main.gadgets;
  sheet.equipment = main.equipment;
  sheet.jewelry = main.jewelry;
  sheet.gadget_tokens = main.profile->gadget_tokens;
  sheet.equipment_tokens = main.profile->equipment_tokens;
  sheet.gadget_tokens_gold = main.profile->gadget_tokens_gold;
  sheet.equipment_tokens_gold = main.profile->equipment_tokens_gold;
  sheet.ach_info = main.ach_info;
  sheet.duel_seasons = main.duel_seasons;
  sheet.collection = main.collection;
}

ENDPOINT("/hero/user_profile", HeroPost, MainPack) {
  bool isOwn = post.id == server.player.main.profile->id;
  if (isOwn) {
    readData(writeJson(server.player.main), answer);  // a deep copy, which shares no records with the saved data
    return;
  }

  int id = ToInt(post.id);
  answer = sheetOf(server.player, id);
  *answer.ach_info = achievementRankOf(otherPlayer(id));
}

ENDPOINT("/hero/wear_gloves", WearGlovesPost, DonePack) {
  auto& main = server.player.main;
  int id = ToInt(post.id, -1);
  if (id < 0 || !main.HasGlove(id)) throw Refusal("not_owned", post.id);
  main.profile->SetGlovesId(id);
  answer.done = true;
}

// Returns the price of the next star of these gloves. It is 0 if they have all stars, or if the star isn't for
// sale. The player can buy common gloves, but must win all other gloves before he can buy stars for them.
static uint64_t priceOfNextStar(const GlovesInfo& gloves, int stars) {
  bool isOwned = stars > 0;
  bool canBeBought = gloves.IsOn() && gloves.GlovesType() == GlovesType::common;
  return isOwned || canBeBought ? gloves.GetPrice(stars) : 0;
}

// Sells gloves, or a further star for gloves that the player has.
ENDPOINT("/hero/buy_gloves", BuyGlovesPost, BuyGlovesPack) {
  auto gloves = config<GlovesSettingData>().GetById(ToInt(post.id, -1));
  if (!gloves) throw Refusal("unknown_gloves", post.id);
  needLevel(server.player, global().gloves_open_level);

  int stars = server.player.main.GetGloves(gloves->id)->lvl;  // GetGloves() adds missing gloves, without stars
  uint64_t price = priceOfNextStar(*gloves, stars);
  bool isForSale = price > 0;
  if (!isForSale) throw Refusal("not_for_sale", post.id);
  payRubies(server.player, price, answer);

  give(server, "gloves:" + std::to_string(gloves->id));
  answer.glo_lvl = stars + 1;
  answer.done = true;
}

ENDPOINT("/hero/wear_banner", HeroWearBannerPost, HeroWearBannerPack) {
  if (!server.player.main.HasBanner(post.id)) throw Refusal("not_owned");
  server.player.main.profile->banner_id = post.id;
  answer.done = true;
}

ENDPOINT("/hero/visible_banner", VisibleBannerPost, VisibleBannerPack) {
  bool isVisible = post.vis == 1;
  server.player.main.profile->banner_vis = isVisible;
  answer.banner_vis = isVisible;
}
