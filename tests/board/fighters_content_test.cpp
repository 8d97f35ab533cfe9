// Checks every body, clip and set of equipment that the game ships: battles and menus must find all that they need
// in them.
#include "engine/draw/image.h"
#include "engine/motion/animator.h"
#include "game/board/fighters/attack_config.h"
#include "game/board/fighters/body_parts.h"
#include "game/board/fighters/compound_skin.h"
#include "game/config/files/bots_setting_data.h"
#include "game/hero/items/item_controller.h"
#include "tests/board/wardrobe.h"

namespace {
using FighterContent = Wardrobe;

// Returns the names of the clip's events in their order.
List<Text> EventsOf(const AnimationClip& clip) {
  List<Text> events;
  for (const auto& event : clip.events) {
    bool isNamedByText = event.call == "BattleEvent";
    events.push_back(isNamedByText ? event.text : event.call);
  }
  return events;
}

// Sets a parameter of the animator. Returns the clip that it plays then.
Ptr<const AnimationClip> Play(Frames& frames, Animator& animator, const Text& parameter) {
  auto before = animator.state();
  animator.setTrigger(parameter);
  frames.run(1);
  EXPECT_NE(animator.state(), before) << parameter;
  EXPECT_FALSE(animator.flag(parameter)) << parameter << " is not spent";
  return animator.clip();
}

// Expects that the fighter has all objects at which effects and gadgets appear.
void ExpectSlots(Character& fighter) {
  using enum CharacterSlotType;
  for (auto slot : {attack_effect, damage_effect, heal_effect, booster_shield, booster_rage, shield_buff})
    EXPECT_TRUE(fighter.Slots()->Get(slot)) << nameOf(slot);
  for (int slot = 1; slot <= static_cast<int>(GadgetSlotType::poison); ++slot)
    EXPECT_TRUE(fighter.Body()->get<CharacterGadgetSlot>()->GetSlot(static_cast<GadgetSlotType>(slot)));
}

// Expects that the clip of each attack has the events for which a battle waits.
void ExpectAttacks(Frames& frames, Character& fighter) {
  auto& animator = *fighter.animator;
  const auto& config = *fighter.AttackConfig();
  EXPECT_GE(config.attacks.size(), 3u);
  for (const auto& list :
       {config.attacks, config.critAttacks, config.bonusAttacksX3, config.bonusAttacksX5, config.bonusAttacksX9}) {
    EXPECT_FALSE(list.empty());
    for (const auto& attack : list) {
      animator.play("idle");  // so that no attack depends on the one before
      auto clip = Play(frames, animator, attack->name);
      auto events = EventsOf(*clip);
      for (const char* needed : {"trailStart", "allowBlock", "allowDodge", "attack", "trailStop"})
        EXPECT_TRUE(events.has(needed)) << attack->name << " lacks " << needed;
      EXPECT_EQ(events.back(), "AnimationFinish") << attack->name;
    }
  }
}

// Plays the clips that aren't attacks, in the order of a battle: blows, the time between two opponents, a defeat
// and a victory.
void ExpectOtherClips(Frames& frames, Animator& animator) {
  for (const char* pose : {"damage_take", "damage_block", "damage_dodge", "chargeCharacter"})
    Play(frames, animator, pose);
  EXPECT_TRUE(EventsOf(*Play(frames, animator, "gadget_action")).has("projectile"));

  auto betweenOpponents = EventsOf(*Play(frames, animator, "step_win"));
  std::erase(betweenOpponents, "PlaySound");
  EXPECT_EQ(betweenOpponents, (List<Text>{"background_closed", "heal", "background_opened"}));

  Play(frames, animator, "defeat");
  EXPECT_EQ(EventsOf(*Play(frames, animator, "resurrect")), (List<Text>{"heal", "resurrected"}));
  Play(frames, animator, "victory");
}

void ExpectPictures(const SceneObject& body) {
  for (const auto& picture : body.all<Image>(true))
    EXPECT_TRUE(!picture->sprite() || picture->sprite().exists()) << picture->sprite().path() << " did not come along";
}

TEST_F(FighterContent, everyBodyHasItsPlacesAndTheEventsThatBattlesWaitFor) {
  auto skins = NamesIn("Prefabs/Characters");
  LoadSetting<BotsSettingData>(readFile(contentFolder() + "/static/bots.json"));
  for (const auto& bot : BotsSettingData::Instance()->items) EXPECT_TRUE(skins.has(bot->keyword)) << bot->keyword;

  for (const auto& skin : skins) {
    SCOPED_TRACE(skin);
    auto fighter = Opponent(skin, place);
    ASSERT_TRUE(fighter->animator && fighter->AnimEvents() && fighter->AttackConfig());
    EXPECT_EQ(fighter->Body()->name, skin);
    ExpectPictures(*fighter->Body());
    ExpectSlots(*fighter);

    fighter->Show(true);
    ExpectAttacks(frames, *fighter);
    ExpectOtherClips(frames, *fighter->animator);

    // A boss is taller than a usual bot, and has a critical attack of its own.
    if (!BotsSettingData::Instance()->IsBoss(skin)) continue;
    EXPECT_GT(fighter->BodySize().y, Opponent("brute", place)->BodySize().y);
    EXPECT_EQ(fighter->AttackConfig()->GetRandomCritAttack()->name, "attack_" + skin);
  }
}

TEST_F(FighterContent, everySetDressesEverySkin) {
  auto skins = NamesIn("Settings/Players");
  for (size_t turn = 0; const auto& key : NamesIn("Settings/Skins")) {
    // The skins take turns, so that each set is tried on one skin and each skin wears some sets.
    Text skin = skins[turn % skins.size()];
    ++turn;

    // `key` is a set and its rarity, for example "gale_rare".
    Text set = key.substr(0, key.find('_'));
    Text rarity = key.substr(set.size() + 1);
    SCOPED_TRACE(key + " on " + skin);

    auto hero = Hero({.skin = skin, .items = Set(set, rarity), .glovesId = 1, .bannerId = 2}, place);
    const auto& body = *hero->Body();
    EXPECT_EQ(body.name, skin);
    EXPECT_TRUE(ItemController::GetPlayer(skin)->Icon().exists());

    for (auto piece : {EquipmentType::helmet, EquipmentType::armor, EquipmentType::boots})
      EXPECT_TRUE(ItemController::GetSkin(set, enumOf<RarityType>(rarity))->GetIcon(piece).exists());
    ExpectPictures(body);
    for (const auto& [part, picture] : PartPictures(body))
      EXPECT_TRUE(picture->sprite().path().starts_with("worn/" + set)) << nameOf(part);
    for (const char* holder : {"helmet_slot", "coat", "banner"})
      EXPECT_TRUE(body.find(holder)->first<Image>(true)) << holder;
    EXPECT_FALSE(body.find("headwear")->isActiveSelf());
    EXPECT_EQ(body.find("glove_l")->get<Image>()->sprite().path(), "worn/gloves/storm");
  }
}

TEST_F(FighterContent, theFittingRoomMixesSets) {
  auto room =
      frames.result(AddressablesUtility::DownloadAsync<Template>("Prefabs/Dev/CompoundSkinTest")).instantiate(place);
  auto pictures = PartPictures(*room);
  EXPECT_EQ(pictures[CharacterPartType::body]->sprite().path(), "worn/gale/torso");
  EXPECT_EQ(pictures[CharacterPartType::leg_l_1]->sprite().path(), "worn/tide/leg");
  EXPECT_EQ(pictures[CharacterPartType::foot_r_1]->sprite().path(), "worn/warrior/foot");
  EXPECT_EQ(room->find("helmet_slot")->first<Image>()->sprite().path(), "worn/gale/helmet");
}
}  // namespace
