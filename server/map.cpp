// The global map.
#include "game/map/map_answers.h"
#include "server/game_server.h"

ENDPOINT("/globalmap", NoForm, MapPack) {
  const auto& main = server.player.main;
  answer.gm_data = main.gm_data;
  answer.time_activities_new = main.time_activities_new;
  // The box can be null. The answer's `jewelry_box` then keeps its initial value.
  if (main.JewelryBox) answer.jewelry_box = *main.JewelryBox;
}
