#include "tests/month/robot.h"

#include "game/player/main_server_data.h"
#include "game/ui/slots/slot.h"

namespace {
constexpr const char* menu = Hands::menu;
constexpr int mostBattles = 12, mostDeeds = 40;
constexpr int sideBattles = 2;             // a sitting, in each of arena, tower and event
constexpr uint64_t tokensATry = 5;         // at a boss of the hunt

struct Door {
  const char *tab, *handle, *dialog, *sign;
};
const Map<Text, Door> doors{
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
uint64_t stock(ResourceType type) { return MainServerData::Own()->GetResource(type); }

Ptr<ItemData> itemIn(const Ref<SceneObject>& square) { return square->get<Slot>()->ItemData; }

int worth(const Ptr<ItemData>& item) {
  if (!item) return 0;
  auto rarity = item->RarityType();
  return (5 + item->level) * (rarity == RarityType::legendary ? 4 : rarity == RarityType::rare ? 3 : 2);
}

// Those that show this mark.
Hands::Objects marked(const Text& path, const Text& mark) {
  auto found = Hands::all(path);
  std::erase_if(found, [&](const auto& each) { return Journey::findAll(*each, mark).empty(); });
  return found;
}
}  // namespace

void Robot::sit() {
  ++sittings_;
  hands.settle();
  knock();
  for (auto chore : {&Robot::bay, &Robot::shop, &Robot::hero, &Robot::campaign, &Robot::arena, &Robot::lighthouse,
                     &Robot::event, &Robot::clan, &Robot::duel, &Robot::rewards, &Robot::upgrade})
    (this->*chore)();
}

void Robot::knock() {
  while (std::exchange(knockedAt_, level()) != level())
    for (const auto& [feature, door] : doors) {
      if (opened.contains(feature)) continue;
      hands.openTab(door.tab);
      if (*door.handle) hands.tap(door.handle, door.dialog);
      if (Hands::sees(door.sign)) opened[feature] = level();
    }
}

bool Robot::enter(const Text& feature) {
  if (!opened.contains(feature)) return false;
  const auto& door = doors.at(feature);
  hands.openTab(door.tab);
  return !*door.handle || hands.open(door.handle, door.dialog);
}

void Robot::campaign() {
  for (int i = 0; i < mostBattles; ++i) {
    upgrade();
    if (!hands.tap("MainHomePage/_battleButton")) return;
    knock();
  }
}

// Health and damage in turn.
void Robot::upgrade() {
  hands.openTab("homeTab");
  const auto& profile = MainServerData::Own()->profile;
  spend(ResourceType::coins, [&] {
    return Text(profile->health_up_coins < profile->damage_up_coins ? "_hitpointUpgradeRow" : "_damageUpgradeRow") +
           "/upgrageButton";
  });
}

void Robot::spend(ResourceType means, const std::function<Text()>& button) {
  for (uint64_t before = 0; stock(means) > 0 && stock(means) != before;) {
    before = stock(means);
    hands.tap(button());
  }
}

void Robot::hero() {
  hands.openTab("heroTab");
  hands.tap("hero_tab");
  for (Text kind : {"_gadgetSlotContainer", "_equipmentSlotContainer", "_jewelrySlotContainer"})
    for (size_t i = 0; i < Hands::all(kind + "/SkillGradientSlot").size(); ++i) {
      hands.tap({Hands::all(kind + "/SkillGradientSlot")[i]}, "InventoryPopup");
      if (Hands::isOn("InventoryPopup")) sortItems();
    }
  if (hands.tap("achievement_tab")) {
    hands.tap("_claimAllStarButton");
    hands.tapAll("_progressBlock/_rewardButton");
  }
  if (stock(ResourceType::talents) > 0 && hands.tap("talent_tab")) learnTalents();
}

// He wears the best that he may, keeps what is legendary or will be better, and sells the rest.
void Robot::sortItems() {
  const Text bench = "InventoryPopup";
  for (int i = 0; i < mostDeeds && Hands::isOn(bench); ++i) {
    int worn = worth(itemIn(Hands::all("_equipSlot").at(0)));
    auto squares = Hands::all("_slotContainer/GradientSlot");
    auto next = std::ranges::find_if(squares, [&](const auto& square) {
      auto item = itemIn(square);
      return item && (worth(item) > worn ? item->level <= level() : item->RarityType() != RarityType::legendary);
    });
    if (next == squares.end()) break;
    const char* deed = worth(itemIn(*next)) > worn ? "_equipButton" : "_sellButton";
    if (!hands.tap({*next}, bench) || !hands.tap(deed, bench))
      throw std::runtime_error(Text("no finger reaches ") + deed);
  }
  hands.tap("upgrageButton", bench);
  hands.settle();
}

void Robot::learnTalents() {
  for (const auto& talent : Hands::all("TalentSlot")) {
    if (stock(ResourceType::talents) == 0) return;
    if (hands.tap({talent})) spend(ResourceType::talents, [] { return "_upgaredeButton"; });
  }
}

// He empties the mills, makes one faster, and fights once: every other sitting for a place, else against an activity.
void Robot::bay() {
  if (!enter("map")) return;
  const Text place = "MapObjectPopup";
  for (Text mill : {"pier", "windmill_2", "windmill_3", "windmill_4", "windmill_5", "windmill_6"})
    hands.tap(mill + "/_mapResourceCollect/_squareButton");
  if (hands.tap(marked("_mapObjectBox/MapObjectInfo", "_upgradeLabel"), place))
    hands.tap("_upgradeMining/upgrageButton", place);
  hands.settle();
  auto foes = marked("_mapObjectBox/MapObjectInfo", "_attackIndicator");
  std::erase_if(
      foes, [](const auto& each) { return !each->name.starts_with("windmill") && !each->name.starts_with("tent"); });
  if ((sittings_ % 2 && hands.tap(foes, place)) || hands.tap("_mapActivityButton", "MapActivityPopup"))
    hands.tap("_battleButton");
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
  for (int i = 0; i < mostDeeds && enter("quests") && hands.tap("QuestRow/_claimButton"); ++i) {
  }
  if (enter("season pass")) hands.tap("_collectAllButton");
  if (enter("calendar")) hands.tapAll("_button", "AdventCalendarPopup", 1);
}

void Robot::arena() {
  if (!opened.contains("arena")) return;
  const Text ring = "ArenaPopup";
  hands.openTab("mapTab");
  if (!MainServerData::Own()->profile->league) {
    if (enter("arena")) hands.tap("_battleButton");
    return;
  }
  if (!hands.open("_arenaObjectInfo", ring)) throw std::runtime_error("the arena doesn't open");
  hands.tap("_freeTicketsButton", ring);
  hands.tap("_rerollFreeButton", ring);
  for (int i = 0; i < sideBattles && stock(ResourceType::tickets) > 0; ++i) hands.tap("_fightButton", ring);
  if (hands.tap("quest_tab", ring)) hands.tapAll("QuestRow/_claimButton", ring);
}

void Robot::lighthouse() {
  if (!enter("lighthouse")) return;
  const Text tower = "TowerPopup";
  hands.tap("_claimKeyButton", tower);
  hands.tapAll("TowerBattlePage/_battleButton", tower, sideBattles);
  if (hands.tap("masterTab", tower)) hands.tapAll("_collectAdeptButton", tower, 1);
}

// The hunt, an event map or a fair: each has only its own of these buttons.
void Robot::event() {
  if (!enter("events")) return;
  const Text window = "EventPopup";
  for (const char* gift : {"_JoinButton", "_claimTokenButton", "SpinMainPage/_freeButton"}) hands.tap(gift, window);
  if (stock(ResourceType::hunt_tokens) < sideBattles * tokensATry) hands.tap("HuntBattlePage/_buyTokenButton", window);
  for (int i = 0; i < sideBattles; ++i)
    if (!hands.tap("HuntBattlePage/_battleButton", window)) hands.tap("HuntBattlePage/_payBattleButton", window);
  for (int i = 0; i < sideBattles; ++i) {
    auto next = Hands::all("MoonBattlePage/_indicator");
    if (next.empty() || !hands.tap(Journey::findAll(*next[0]->parent(), "_button"), "MoonMapBattlePopup")) break;
    if (!hands.tap("_battleButton", window)) hands.settle(window);
  }
  if (Hands::sees("SpinMainPage") && hands.tap("shopTab", window)) hands.tap("SpinShopPage/_claimButton", window);
}

// He joins the first clan that takes anybody.
void Robot::clan() {
  if (!opened.contains("clans")) return;
  hands.openTab("clanTab");
  hands.tap("_clanButton");
  for (size_t i = 0; !MainServerData::Own()->HasClan() && i < Hands::all("ClanBlock").size(); ++i)
    if (hands.tap({Hands::all("ClanBlock")[i]}, "ClanReviewPopup") && !hands.tap("_joinButton")) hands.settle();
  if (!MainServerData::Own()->HasClan()) throw std::runtime_error("no crew takes him");
  for (const char* page : {"chatSubTab", "roomsSubTab", "questSubTab"}) hands.tap(page);
  hands.tapAll("QuestRow/_claimButton");
}

void Robot::duel() {
  hands.openTab("homeTab");
  if (hands.open("DuelsBannerEvent", "DuelsPopup")) hands.tap("DuelsBattleBlock/_battleButton");
}
