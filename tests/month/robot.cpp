#include "tests/month/robot.h"

#include "game/player/main_server_data.h"
#include "game/ui/slots/slot.h"

namespace {
constexpr const char* menu = Hands::menu;
constexpr int mostBattles = 12;            // of the campaign, in one sitting
constexpr int mostRepeats = 40;
constexpr int sideBattles = 2;             // in each of arena, tower and event, in one sitting
constexpr uint64_t tokensPerTry = 5;       // a try at a boss of the hunt costs so many

// How the player gets to a feature of the game.
struct Entrance {
  const char* tab;
  const char* button;                      // on that tab; empty if the tab itself is the feature
  const char* dialog;                      // the top popup once the feature is open
  const char* proof;                       // an object that is only visible if the feature is open
};
const Map<Text, Entrance> entrances{
    {"quests", {"homeTab", "_questButton", "QuestPopup", "QuestRow"}},
    {"shop", {"shopTab", "", menu, "ShopPopupPage"}},
    {"map", {"mapTab", "", menu, "MainMapPage"}},
    {"gloves", {"heroTab", "_gloveSlot", "GlovePopup", "GlovePopup"}},
    {"leaderboards", {"homeTab", "_topButton", "TopPopup", "TopPopup"}},
    {"season pass", {"homeTab", "_passBlock", "BattlePassPopup", "BattlePassPopup"}},
    {"calendar", {"homeTab", "_bannerCalendarLoader/_huntButton", "AdventCalendarPopup", "AdventCalendarPopup"}},
    {"arena", {"mapTab", "_arenaObjectInfo", "ArenaStartFirst", "ArenaStartFirst/_battleButton"}},
    {"clans", {"clanTab", "_clanButton", menu, "ClanSearchPage"}},
    {"events", {"homeTab", "_bannerEventLoader/_huntButton", "EventPopup", "EventPopup"}},
    {"lighthouse", {"mapTab", "towerDoor", "TowerPopup", "TowerPopup"}},
};

int level() { return MainServerData::Own()->profile->level; }
uint64_t owned(ResourceType type) { return MainServerData::Own()->GetResource(type); }

Ptr<ItemData> itemIn(const Ref<SceneObject>& square) { return square->get<Slot>()->ItemData; }

// A rough value, to compare two items of the same kind.
int worth(const Ptr<ItemData>& item) {
  if (!item) return 0;

  int rarityFactor = 2;
  if (item->RarityType() == RarityType::legendary) rarityFactor = 4;
  else if (item->RarityType() == RarityType::rare) rarityFactor = 3;
  return (5 + item->level) * rarityFactor;
}

// Returns whether the robot wears or sells this item now. It keeps better items until the player's level is high
// enough, and legendary ones for good.
bool isToBeSorted(const Ptr<ItemData>& item, int wornWorth) {
  if (!item) return false;

  bool isBetter = worth(item) > wornWorth;
  if (isBetter) return item->level <= level();
  return item->RarityType() != RarityType::legendary;
}

// Returns the objects of this path that have a visible object `mark` in them.
Hands::Objects marked(const Text& path, const Text& mark) {
  auto found = Hands::all(path);
  std::erase_if(found, [&](const auto& object) { return Journey::findAll(*object, mark).empty(); });
  return found;
}
}  // namespace

void Robot::sit() {
  ++sittings_;
  hands.settle();
  findOpenFeatures();
  for (auto chore : {&Robot::bay, &Robot::shop, &Robot::hero, &Robot::campaign, &Robot::arena, &Robot::lighthouse,
                     &Robot::event, &Robot::clan, &Robot::duel, &Robot::rewards, &Robot::upgrade})
    (this->*chore)();
}

void Robot::findOpenFeatures() {
  // The level may rise meanwhile, so the loop checks again.
  while (checkedLevel_ != level()) {
    checkedLevel_ = level();
    for (const auto& [feature, entrance] : entrances) {
      if (opened.contains(feature)) continue;

      hands.openTab(entrance.tab);
      bool hasButton = *entrance.button != '\0';
      if (hasButton) hands.tap(entrance.button, entrance.dialog);
      if (Hands::sees(entrance.proof)) opened[feature] = level();
    }
  }
}

bool Robot::enter(const Text& feature) {
  if (!opened.contains(feature)) return false;

  const auto& entrance = entrances.at(feature);
  hands.openTab(entrance.tab);
  bool hasButton = *entrance.button != '\0';
  return !hasButton || hands.open(entrance.button, entrance.dialog);
}

void Robot::campaign() {
  for (int i = 0; i < mostBattles; ++i) {
    upgrade();
    if (!hands.tap("MainHomePage/_battleButton")) return;
    findOpenFeatures();
  }
}

// Buys health and damage in turn, because the cheaper one comes first.
void Robot::upgrade() {
  hands.openTab("homeTab");
  const auto& profile = MainServerData::Own()->profile;
  spend(ResourceType::coins, [&] {
    bool isHealthCheaper = profile->health_up_coins < profile->damage_up_coins;
    return isHealthCheaper ? "_hitpointUpgradeRow/upgrageButton" : "_damageUpgradeRow/upgrageButton";
  });
}

void Robot::spend(ResourceType resource, const std::function<Text()>& button) {
  uint64_t ownedBefore = 0;
  while (owned(resource) > 0 && owned(resource) != ownedBefore) {
    ownedBefore = owned(resource);
    hands.tap(button());
  }
}

void Robot::hero() {
  hands.openTab("heroTab");
  hands.tap("hero_tab");
  for (Text container : {"_gadgetSlotContainer", "_equipmentSlotContainer", "_jewelrySlotContainer"}) {
    Text slots = container + "/SkillGradientSlot";
    for (size_t i = 0; i < Hands::all(slots).size(); ++i) {
      hands.tap({Hands::all(slots)[i]}, "InventoryPopup");
      if (Hands::isOn("InventoryPopup")) sortItems();
    }
  }

  if (hands.tap("achievement_tab")) {
    hands.tap("_claimAllStarButton");
    hands.tapAll("_progressBlock/_rewardButton");
  }

  if (owned(ResourceType::talents) > 0 && hands.tap("talent_tab")) learnTalents();
}

// Wears the best item and sells the others, see isToBeSorted(). Then upgrades the item that is worn.
void Robot::sortItems() {
  const Text inventory = "InventoryPopup";
  for (int i = 0; i < mostRepeats && Hands::isOn(inventory); ++i) {
    int wornWorth = worth(itemIn(Hands::all("_equipSlot").at(0)));
    auto squares = Hands::all("_slotContainer/GradientSlot");
    auto next =
        std::ranges::find_if(squares, [&](const auto& square) { return isToBeSorted(itemIn(square), wornWorth); });
    if (next == squares.end()) break;

    bool isBetter = worth(itemIn(*next)) > wornWorth;
    const char* button = isBetter ? "_equipButton" : "_sellButton";
    bool isDone = hands.tap({*next}, inventory) && hands.tap(button, inventory);
    if (!isDone) throw std::runtime_error(Text("no finger reaches ") + button);
  }
  hands.tap("upgrageButton", inventory);
  hands.settle();
}

void Robot::learnTalents() {
  for (const auto& talent : Hands::all("TalentSlot")) {
    if (owned(ResourceType::talents) == 0) return;
    if (hands.tap({talent})) spend(ResourceType::talents, [] { return "_upgaredeButton"; });
  }
}

// Empties the windmills, makes one of them faster, and fights once. The fight is for a place in every other sitting, if
// there is one to win. Otherwise it is against an activity.
void Robot::bay() {
  if (!enter("map")) return;
  const Text place = "MapObjectPopup";
  for (Text mill : {"pier", "windmill_2", "windmill_3", "windmill_4", "windmill_5", "windmill_6"})
    hands.tap(mill + "/_mapResourceCollect/_squareButton");
  if (hands.tap(marked("_mapObjectBox/MapObjectInfo", "_upgradeLabel"), place))
    hands.tap("_upgradeMining/upgrageButton", place);
  hands.settle();

  auto enemyPlaces = marked("_mapObjectBox/MapObjectInfo", "_attackIndicator");
  std::erase_if(enemyPlaces, [](const auto& object) {
    return !object->name.starts_with("windmill") && !object->name.starts_with("tent");
  });

  bool fightsForPlace = sittings_ % 2 == 1;
  bool hasOpponent = fightsForPlace && hands.tap(enemyPlaces, place);
  if (!hasOpponent) hasOpponent = hands.tap("_mapActivityButton", "MapActivityPopup");
  if (hasOpponent) hands.tap("_battleButton");
  hands.settle();
}

void Robot::shop() {
  if (!enter("shop")) return;
  hands.tap("chestsShelf");
  hands.tap("daily/_claimButton");
  hands.tap("ruby_gadget/_buyButton");
  hands.tap("_rewardButton");
  if (hands.tap("jewelryShelf")) hands.tap("_openButton");
}

void Robot::rewards() {
  for (int i = 0; i < mostRepeats; ++i) {
    bool hasClaimed = enter("quests") && hands.tap("QuestRow/_claimButton");
    if (!hasClaimed) break;
  }
  if (enter("season pass")) hands.tap("_collectAllButton");
  if (enter("calendar")) hands.tapAll("_button", "AdventCalendarPopup", 1);
}

void Robot::arena() {
  if (!opened.contains("arena")) return;
  const Text ring = "ArenaPopup";
  hands.openTab("mapTab");

  // For a player without a league, the arena opens another dialog first.
  bool hasLeague = MainServerData::Own()->profile->league != 0;
  if (!hasLeague) {
    if (enter("arena")) hands.tap("_battleButton");
    return;
  }

  if (!hands.open("_arenaObjectInfo", ring)) throw std::runtime_error("the arena doesn't open");
  hands.tap("_freeTicketsButton", ring);
  hands.tap("_rerollFreeButton", ring);
  for (int i = 0; i < sideBattles && owned(ResourceType::tickets) > 0; ++i) hands.tap("_fightButton", ring);
  if (hands.tap("quest_tab", ring)) hands.tapAll("QuestRow/_claimButton", ring);
}

void Robot::lighthouse() {
  if (!enter("lighthouse")) return;
  const Text tower = "TowerPopup";
  hands.tap("_claimKeyButton", tower);
  hands.tapAll("TowerBattlePage/_battleButton", tower, sideBattles);
  if (hands.tap("masterTab", tower)) hands.tapAll("_collectAdeptButton", tower, 1);
}

// Plays the event that is on: a hunt, an event map or a spin event. Each of these buttons exists in one of them only,
// so the others do nothing.
void Robot::event() {
  if (!enter("events")) return;
  const Text window = "EventPopup";
  for (const char* gift : {"_JoinButton", "_claimTokenButton", "SpinMainPage/_freeButton"}) hands.tap(gift, window);

  if (owned(ResourceType::hunt_tokens) < sideBattles * tokensPerTry)
    hands.tap("HuntBattlePage/_buyTokenButton", window);
  for (int i = 0; i < sideBattles; ++i)
    if (!hands.tap("HuntBattlePage/_battleButton", window)) hands.tap("HuntBattlePage/_payBattleButton", window);

  for (int i = 0; i < sideBattles; ++i) {
    auto next = Hands::all("MoonBattlePage/_indicator");
    if (next.empty()) break;

    auto button = Journey::findAll(*next[0]->parent(), "_button");
    if (!hands.tap(button, "MoonMapBattlePopup")) break;
    if (!hands.tap("_battleButton", window)) hands.settle(window);
  }

  if (Hands::sees("SpinMainPage") && hands.tap("shopTab", window)) hands.tap("SpinShopPage/_claimButton", window);
}

// Joins the first clan that accepts everybody, then looks at the clan's pages and claims its quests.
void Robot::clan() {
  if (!opened.contains("clans")) return;
  hands.openTab("clanTab");
  hands.tap("_clanButton");
  for (size_t i = 0; !MainServerData::Own()->HasClan() && i < Hands::all("ClanBlock").size(); ++i) {
    if (!hands.tap({Hands::all("ClanBlock")[i]}, "ClanReviewPopup")) continue;
    if (!hands.tap("_joinButton")) hands.settle();
  }
  if (!MainServerData::Own()->HasClan()) throw std::runtime_error("no clan accepts the player");

  for (const char* page : {"chatSubTab", "roomsSubTab", "questSubTab"}) hands.tap(page);
  hands.tapAll("QuestRow/_claimButton");
}

void Robot::duel() {
  hands.openTab("homeTab");
  if (hands.open("DuelsBannerEvent", "DuelsPopup")) hands.tap("DuelsBattleBlock/_battleButton");
}
