#include "tests/month/robot.h"

#include "game/player/main_server_data.h"
#include "game/ui/slots/slot.h"

namespace {
constexpr const char* menu = Hands::menu;
constexpr int mostBattles = 12;            // of the campaign, in one sitting
constexpr int mostRepeats = 40;
constexpr int sideBattles = 2;             // in each of arena, lighthouse and event, in one sitting
constexpr uint64_t tokensPerTry = 5;       // the price of a battle against a boss of the hunt

// How the player gets to a feature of the game.
struct Entrance {
  const char* tab;
  const char* button;                      // on that tab; empty if the tab itself is the feature
  const char* popup;                      // the top popup once the feature is open
  const char* proof;                       // an object that is only visible if the feature is open

  bool hasButton() const { return *button != '\0'; }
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
    {"lighthouse", {"mapTab", "towerDoor", "TowerPopup", "TowerPopup"}},  // the code calls it the tower
};

int level() { return MainServerData::Own()->profile->level; }
uint64_t owned(ResourceType type) { return MainServerData::Own()->GetResource(type); }

Ptr<ItemData> itemIn(const Ref<SceneObject>& square) { return square->get<Slot>()->ItemData; }

// Returns a rough value, to compare two items of the same kind.
int worth(const Ptr<ItemData>& item) {
  if (!item) return 0;

  // With this base, a legendary item of level 1 is worth as much as a common one of level 7.
  constexpr int baseWorth = 5;

  int rarityFactor = 2;
  if (item->RarityType() == RarityType::legendary) rarityFactor = 4;
  else if (item->RarityType() == RarityType::rare) rarityFactor = 3;
  return (baseWorth + item->level) * rarityFactor;
}

// Returns the button that the robot taps for an item in the inventory, or null if the robot leaves the item
// there. The robot puts on an item that is better than the worn one, as soon as the player's level allows that.
// It sells all other items, except legendary ones.
const char* buttonFor(const Ptr<ItemData>& item, int wornWorth) {
  if (!item) return nullptr;

  bool isBetter = worth(item) > wornWorth;
  bool canWear = item->level <= level();
  if (isBetter) return canWear ? "_equipButton" : nullptr;

  bool isLegendary = item->RarityType() == RarityType::legendary;
  return isLegendary ? nullptr : "_sellButton";
}

// Returns the objects on the map that show this mark. `mark` is the name of an object in them, such as
// "_upgradeLabel".
Hands::Objects placesWith(const Text& mark) {
  auto places = Hands::all("_mapObjectBox/MapObjectInfo");
  std::erase_if(places, [&](const auto& place) { return Journey::findAll(*place, mark).empty(); });
  return places;
}
}  // namespace

void Robot::sit() {
  ++sittings_;
  hands.settle();
  findOpenFeatures();

  bay();
  shop();
  hero();
  campaign();
  arena();
  lighthouse();
  event();
  clan();
  duel();
  rewards();
  upgrade();
}

void Robot::findOpenFeatures() {
  // The player's level may rise while the robot tries the features. Then it tries them again.
  while (checkedLevel_ != level()) {
    checkedLevel_ = level();
    for (const auto& [feature, entrance] : entrances) {
      if (opened.contains(feature)) continue;

      // If the feature is still locked, the tap doesn't lead to it, and `proof` isn't visible.
      hands.openTab(entrance.tab);
      if (entrance.hasButton()) hands.tap(entrance.button, entrance.popup);
      bool isOpen = Hands::sees(entrance.proof);
      if (isOpen) opened[feature] = level();
    }
  }
}

bool Robot::enter(const Text& feature) {
  if (!opened.contains(feature)) return false;

  const auto& entrance = entrances.at(feature);
  hands.openTab(entrance.tab);
  if (!entrance.hasButton()) return true;
  return hands.open(entrance.button, entrance.popup);
}

void Robot::campaign() {
  for (int i = 0; i < mostBattles; ++i) {
    upgrade();
    if (!hands.tap("MainHomePage/_battleButton")) return;
    findOpenFeatures();
  }
}

// Spends the coins on health and damage. Each time, buys the cheaper of the two.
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
    // The slots are looked up again each time, because the page may have been drawn anew after a change of items.
    Text slots = container + "/SkillGradientSlot";
    for (size_t i = 0; i < Hands::all(slots).size(); ++i) {
      if (hands.open({Hands::all(slots)[i]}, "InventoryPopup")) sortItems();
    }
  }

  if (hands.tap("achievement_tab")) {
    hands.tap("_claimAllStarButton");
    hands.tapAll("_progressBlock/_rewardButton");
  }

  if (owned(ResourceType::talents) > 0 && hands.tap("talent_tab")) learnTalents();
}

// Wears the best item and sells worse ones. Then upgrades the item that is worn.
void Robot::sortItems() {
  const Text inventoryPopup = "InventoryPopup";
  for (int i = 0; i < mostRepeats && Hands::isOn(inventoryPopup); ++i) {
    int wornWorth = worth(itemIn(Hands::all("_equipSlot").at(0)));

    // Find the next item to wear or to sell. buttonFor() returns null for all other items.
    auto squares = Hands::all("_slotContainer/GradientSlot");
    auto next = std::ranges::find_if(
        squares, [&](const auto& square) { return buttonFor(itemIn(square), wornWorth) != nullptr; });
    if (next == squares.end()) break;

    const char* button = buttonFor(itemIn(*next), wornWorth);

    // The first tap selects the item, so that its buttons appear.
    bool isDone = hands.tap({*next}, inventoryPopup) && hands.tap(button, inventoryPopup);
    if (!isDone) throw std::runtime_error(Text("no finger reaches ") + button);
  }
  hands.tap("upgrageButton", inventoryPopup);
  hands.settle();
}

void Robot::learnTalents() {
  for (const auto& talent : Hands::all("TalentSlot")) {
    if (owned(ResourceType::talents) == 0) return;
    if (hands.tap({talent})) spend(ResourceType::talents, [] { return "_upgaredeButton"; });
  }
}

// Takes what the home pier and the windmills on the map have produced, makes one of them produce faster, and
// fights once.
void Robot::bay() {
  if (!enter("map")) return;

  const Text placePopup = "MapObjectPopup";
  // The windmills begin with number 2, because the pier is number 1.
  for (Text producer : {"pier", "windmill_2", "windmill_3", "windmill_4", "windmill_5", "windmill_6"})
    hands.tap(producer + "/_mapResourceCollect/_squareButton");

  auto upgradablePlaces = placesWith("_upgradeLabel");
  if (hands.tap(upgradablePlaces, placePopup)) hands.tap("_upgradeMining/upgrageButton", placePopup);
  hands.settle();

  fightOnMap();
}

// Fights one battle on the map. In every second sitting, the robot first looks for a windmill or a tent that an
// enemy holds. If there is none, and in all other sittings, it fights against a visitor.
void Robot::fightOnMap() {
  auto enemyPlaces = placesWith("fightSign");
  std::erase_if(enemyPlaces, [](const auto& object) {
    return !object->name.starts_with("windmill") && !object->name.starts_with("tent");
  });

  bool mayFightForPlace = sittings_ % 2 == 1;
  bool hasOpponent = mayFightForPlace && hands.tap(enemyPlaces, "MapObjectPopup");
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
  const Text arenaPopup = "ArenaPopup";
  hands.openTab("mapTab");

  bool hasLeague = MainServerData::Own()->profile->league != 0;
  if (!hasLeague) {
    // Before the first league, the arena opens the popup ArenaStartFirst, which enter() expects.
    if (enter("arena")) hands.tap("_battleButton");
    return;
  }

  if (!hands.open("_arenaObjectInfo", arenaPopup)) throw std::runtime_error("the arena doesn't open");
  hands.tap("_freeTicketsButton", arenaPopup);
  hands.tap("_rerollFreeButton", arenaPopup);
  for (int i = 0; i < sideBattles && owned(ResourceType::tickets) > 0; ++i) hands.tap("_fightButton", arenaPopup);
  if (hands.tap("quest_tab", arenaPopup)) hands.tapAll("QuestRow/_claimButton", arenaPopup);
}

void Robot::lighthouse() {
  if (!enter("lighthouse")) return;
  const Text towerPopup = "TowerPopup";
  hands.tap("_claimKeyButton", towerPopup);
  hands.tapAll("TowerBattlePage/_battleButton", towerPopup, sideBattles);
  if (hands.tap("masterTab", towerPopup)) hands.tapAll("_collectAdeptButton", towerPopup, 1);
}

// Plays the event that is on: a hunt, an event map or a spin event. This tries the buttons of all three. Those of
// the other two events aren't on the screen, so a tap on them does nothing.
void Robot::event() {
  if (!enter("events")) return;

  const Text eventPopup = "EventPopup";
  for (const char* button : {"_JoinButton", "_claimTokenButton", "SpinMainPage/_freeButton"})
    hands.tap(button, eventPopup);

  fightInHunt();
  fightOnEventMap();
  if (Hands::sees("SpinMainPage") && hands.tap("shopTab", eventPopup))
    hands.tap("SpinShopPage/_claimButton", eventPopup);
}

void Robot::fightInHunt() {
  const Text eventPopup = "EventPopup";
  if (owned(ResourceType::hunt_tokens) < sideBattles * tokensPerTry)
    hands.tap("HuntBattlePage/_buyTokenButton", eventPopup);
  for (int i = 0; i < sideBattles; ++i)
    if (!hands.tap("HuntBattlePage/_battleButton", eventPopup))
      hands.tap("HuntBattlePage/_payBattleButton", eventPopup);
}

void Robot::fightOnEventMap() {
  const Text eventPopup = "EventPopup";
  for (int i = 0; i < sideBattles; ++i) {
    // On the event map, the next battle has a visible object `_indicator`. The button of this battle has the same
    // parent.
    auto indicators = Hands::all("MoonBattlePage/_indicator");
    if (indicators.empty()) return;

    auto button = Journey::findAll(*indicators[0]->parent(), "_button");
    if (!hands.tap(button, "MoonMapBattlePopup")) return;
    bool hasFought = hands.tap("_battleButton", eventPopup);  // returns after the battle
    if (!hasFought) hands.settle(eventPopup);  // closes MoonMapBattlePopup
  }
}

// Joins a clan if the player has none, then looks at the clan's pages and claims its quests.
void Robot::clan() {
  if (!opened.contains("clans")) return;
  hands.openTab("clanTab");
  hands.tap("_clanButton");
  joinClan();
  if (!MainServerData::Own()->HasClan()) throw std::runtime_error("no clan accepts the player");

  for (const char* page : {"chatSubTab", "roomsSubTab", "questSubTab"}) hands.tap(page);
  hands.tapAll("QuestRow/_claimButton");
}

// Opens one clan of the list after the other, until one accepts the player.
void Robot::joinClan() {
  for (size_t i = 0; i < Hands::all("ClanBlock").size(); ++i) {
    if (MainServerData::Own()->HasClan()) return;

    bool isShown = hands.tap({Hands::all("ClanBlock")[i]}, "ClanReviewPopup");
    if (!isShown) continue;

    bool canJoin = hands.tap("_joinButton");
    if (!canJoin) hands.settle();  // closes the popup of this clan
  }
}

void Robot::duel() {
  hands.openTab("homeTab");
  if (hands.open("DuelsBannerEvent", "DuelsPopup")) hands.tap("DuelsBattleBlock/_battleButton");
}
