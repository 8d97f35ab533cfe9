// Tests that music fades from track to track, and that the player's settings only mute it.
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/audio/speaker.h"
#include "engine/template/source.h"
#include "engine/template/template.h"
#include "engine/ui/button.h"
#include "game/core/sound_manager.h"
#include "game/map/places/map_object_info.h"
#include "game/ui/slots/slot.h"
#include "game/ui/widgets/pointer_click_sound.h"
#include "game/ui/widgets/select_item.h"
#include "tests/frames.h"

namespace {
struct Sounds : testing::Test {
  Sounds() { SoundManager::Instance().Initialization(); }
  ~Sounds() override { SingletonComponents::DestroyAll(); }

  // Returns the sources that play music, the oldest first. Leaves out the first AudioSource, which plays sounds.
  List<Ref<AudioSource>> Music() {
    auto all = SoundManager::Instance().object().all<AudioSource>();
    all.erase(all.begin());
    return all;
  }

  Frames frames;
};
}  // namespace

TEST_F(Sounds, TracksFadeIntoEachOther) {
  SoundManager::PlayMusic(AppSounds::MainMusic, 1);
  frames.pass(0.5);
  auto main = Music()[0];
  EXPECT_NEAR(main->volume(), 0.5, 0.05);
  frames.pass(1);
  EXPECT_EQ(main->volume(), 1);

  SoundManager::PlayMusic(AppSounds::BattleMusic, 2);
  frames.pass(1);
  ASSERT_EQ(Music().size(), 2u);
  EXPECT_NEAR(main->volume(), 0.5, 0.05);
  EXPECT_NEAR(Music()[1]->volume(), 0.5, 0.05);

  gameClock.scale = 0;  // the player is away
  frames.pass(5);
  EXPECT_NEAR(main->volume(), 0.5, 0.05);
  gameClock.scale = 1;
  frames.pass(1.1);
  ASSERT_EQ(Music().size(), 1u);
  EXPECT_EQ(Music()[0]->sound()->path(), "Music/Music_Battle");
}

TEST_F(Sounds, TheLastTrackComesBack) {
  SoundManager::ResumeMusic(0);
  EXPECT_TRUE(Music().empty());
  SoundManager::PlayMusic(AppSounds::MainMusic, 0);
  auto first = Music()[0];
  SoundManager::PlayMusic(AppSounds::MainMusic, 3);
  SoundManager::PlayMusic("Nothing", 3);
  EXPECT_EQ(Music(), (List<Ref<AudioSource>>{first}));
  EXPECT_TRUE(SoundManager::IsPlayMusic(AppSounds::MainMusic));

  SoundManager::StopMusic(1);
  EXPECT_FALSE(SoundManager::IsPlayMusic(AppSounds::MainMusic));
  SoundManager::ResumeMusic(2);
  frames.pass(1.1);
  ASSERT_EQ(Music().size(), 1u);
  EXPECT_NEAR(Music()[0]->volume(), 0.55, 0.05);
}

// The music of the battle begins while that of the menu still fades out.
TEST_F(Sounds, AFadeIsNotCutOff) {
  SoundManager::PlayMusic(AppSounds::MainMusic, 0);
  auto main = Music()[0];
  SoundManager::StopMusic(2);
  frames.pass(0.5);
  SoundManager::PlayMusic(AppSounds::BattleMusic, 2);
  frames.pass(0.5);
  ASSERT_TRUE(main);
  EXPECT_NEAR(main->volume(), 0.5, 0.05);
  SoundManager::Pause(true);
  EXPECT_FALSE(main->isPlaying()) << "the music must pause while the player is away";
  SoundManager::Pause(false);
  EXPECT_TRUE(main->isPlaying());
  frames.pass(1.1);
  EXPECT_EQ(Music().size(), 1u);
}

TEST_F(Sounds, ManyCratesSoundLikeOne) {
  SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
  ASSERT_TRUE(Speaker::open());
  AtScopeExit close([] { Speaker::close(); });
  // Returns how many sounds start if this many crates are hit in the same frame. Speaker::play() returns the number of
  // the sound, which rises by 1 with each sound.
  auto countSounds = [](int crates) {
    auto tick = Sound::find("Sounds/Tokens_tick");
    int before = Speaker::play(tick, false, 1);
    for (int i = 0; i < crates; ++i) SoundManager::PlaySound("Crate_hit");
    return Speaker::play(tick, false, 1) - before - 1;
  };
  EXPECT_EQ(countSounds(7), 1);
  frames.run(1);  // in the next frame, the sound can start again
  EXPECT_EQ(countSounds(1), 1);
}

// A track that is still fading in must be silent as soon as the fade-out of StopMusic() is over.
TEST_F(Sounds, AStopEndsInItsOwnTime) {
  SoundManager::PlayMusic(AppSounds::MainMusic, 3);
  frames.pass(1);
  SoundManager::StopMusic(1);
  frames.pass(1.1);
  EXPECT_TRUE(Music().empty());

  gameClock.scale = 0;
  SoundManager::PlayMusic(AppSounds::MainMusic, 0);
  EXPECT_EQ(Music()[0]->volume(), 1);
  SoundManager::StopMusic(0);
  EXPECT_TRUE(Music().empty());
}

TEST_F(Sounds, SwitchesMuteMusicAndSoundsAndAMutedSoundPlaysToItsEnd) {
  SoundManager::SetMusic(false);
  SoundManager::PlayMusic(AppSounds::MainMusic, 0);
  EXPECT_TRUE(Music()[0]->isMuted());
  SoundManager::SetMusic(true);
  EXPECT_TRUE(Music()[0]->isPlaying() && !Music()[0]->isMuted());
  SoundManager::Pause(true);
  EXPECT_FALSE(Music()[0]->isPlaying());
  SoundManager::Pause(false);
  EXPECT_TRUE(Music()[0]->isPlaying());

  SoundManager::SetSound(false);
  EXPECT_TRUE(SoundManager::Instance().get<AudioSource>()->isMuted());
  SoundManager::PlaySound("Nothing");

  // A sound with a position has an object of its own until it ends.
  constexpr Vec2 position{10, 0};
  SoundManager::PlaySound(AppSounds::StartFight, position);
  auto& manager = SoundManager::Instance().object();
  ASSERT_TRUE(manager.child("sound"));
  frames.pass(manager.child("sound")->get<AudioSource>()->length() + 0.1);
  EXPECT_FALSE(manager.child("sound"));
}

TEST(ClickSounds, BelongToEverythingThatCanBeTapped) {
  Text silent;
  for (const auto& path : allTemplatePaths()) {
    auto top = Template(path).make();
    if (!top) continue;
    auto check = [&](const auto& parts) {
      for (const auto& part : parts)
        if (!part->template get<PointerClickSound>()) silent += path + " " + part->object().name + "\n";
    };
    check(top->all<Button>(true));
    check(top->all<Slot>(true));
    check(top->all<SelectItem>(true));
    check(top->all<MapObjectInfo>(true));
    top->destroy();
  }
  EXPECT_EQ(silent, "");
}
