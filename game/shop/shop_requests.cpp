#include "game/shop/shop_requests.h"

// Returns an answer with one award of each type that a jewelry box can contain, so that all their screens can be
// tested.
Task<Text> JewelryBoxOpenServerData::GetDataTest() {
  co_return R"({"ruby":1000, "rb_spent":20, "rb_stars":0, "legendary_parts":0, "prize_ret":[
    {"type":"jewelry_tokens", "value":"50"},
    {"type":"coins", "value":"1500"},
    {"type":"common_jewelry", "data_arr":"[{\"id\":\"101\", \"keyword\":\"tide\", \"type\":\"ring\", \"rarity\":\"common\", \"level\":16}]"},
    {"type":"legendary_part", "value":"1"},
    {"type":"collection", "data_collection":"{\"keyword\":\"kraken\", \"key\":\"necklace\", \"award\":{\"type\":\"gloves\", \"value\":\"13\"},)"
            R"( \"items\":[{\"id\":\"102\", \"keyword\":\"kraken_necklace\", \"type\":\"necklace\", \"rarity\":\"legendary\"}]}"}]})";
}
