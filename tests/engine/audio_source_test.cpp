/*
 * Checks when audio sources play, pause and end, and that sounds can be found and measured. Most
 * of it needs no audio device: the fixture writes two silent sounds into a content folder of its
 * own, and the tests move the game clock by hand. The last test opens the speaker with SDL's dummy
 * driver and waits in real time instead.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/audio/audio_source.h"
#include "engine/audio/speaker.h"
#include "engine/files/files.h"
#include "engine/scene/scene.h"

namespace {
// Returns a sound file with silence. A second has 8000 samples of one byte.
Text wave(uint32_t samples) {
  // Copies the four bytes as they lie in memory. WAV files store the lowest byte first, so this
  // needs a little-endian machine.
  auto number = [](uint32_t value) { return Text(reinterpret_cast<const char*>(&value), sizeof(value)); };
  // Each of these numbers holds two fields of the header. The first field is in the lower 16 bits.
  constexpr uint32_t uncompressedWithOneChannel = 0x00010001, oneByteWithEightBits = 0x00080001;
  // After the size field follow 36 bytes of header: 4 for "WAVE", 24 for the format and 8 for the
  // start of the data. Samples of one byte are unsigned, so silence is their middle, 0x80, and not
  // 0.
  return "RIFF" + number(36 + samples) + "WAVEfmt " + number(16) + number(uncompressedWithOneChannel) + number(8000) +
         number(8000) + number(oneByteWithEightBits) + "data" + number(samples) + Text(samples, '\x80');
}

struct AudioSources : testing::Test {
  // Reads the old content folder before the constructor's body replaces it, so that the destructor
  // can restore it.
  Text before = contentFolder(), folder = dataFolder() + "/content";
  Ref<AudioSource> source;

  AudioSources() {
    gameClock.driveByHand();
    writeFile(folder + "/builtin/Sounds/Tick.wav", wave(8000));
    writeFile(folder + "/builtin/Sounds/Short.wav", wave(400));
    setContentFolder(folder);
    source = Scene::current().root().addChild("sound")->add<AudioSource>();
  }
  ~AudioSources() override {
    Scene::current().clear();
    setContentFolder(before);
  }
};
}  // namespace

TEST_F(AudioSources, playPauseAndEndByTheirSoundsLength) {
  source->setSound("Sounds/Tick");
  EXPECT_DOUBLE_EQ(source->length(), 1);
  source->play();
  gameClock.advance(0.6);
  source->pause();
  EXPECT_FALSE(source->isPlaying());
  gameClock.advance(5);
  source->play();
  // The 5 seconds of the pause don't count. The sound has now played for 0.6 + 0.3 = 0.9 of its 1
  // second, and the next step takes it to 1.1, past its end.
  gameClock.advance(0.3);
  EXPECT_TRUE(source->isPlaying());
  gameClock.advance(0.2);
  EXPECT_FALSE(source->isPlaying());
  source->setLoop(true);
  source->play();
  gameClock.advance(50);
  EXPECT_TRUE(source->isPlaying());
  // Even a looping sound stops when its object becomes inactive.
  source->object().setActive(false);
  EXPECT_FALSE(source->isPlaying());
}

TEST_F(AudioSources, playNothingForUnknownSoundsAndKeepTheirVolumeBetween0And1) {
  source->playOnce("Sounds/Nothing");
  source->playOnce("../../etc/passwd");
  source->setSound("Sounds/Nothing");
  source->play();
  source->pause();
  EXPECT_FALSE(source->isPlaying());

  for (auto [given, kept] : {std::pair(-1.f, 0.f), {0.4f, 0.4f}, {7.f, 1.f}}) {
    source->setVolume(given);
    EXPECT_EQ(source->volume(), kept);
  }
}

TEST_F(AudioSources, allShippedSoundsHaveALength) {
  // Leaves the fixture's folder, because this test is about the sounds that come with the game.
  setContentFolder(before);
  for (const char* folder : {"Sounds", "Music"})
    for (const auto& file : filesIn(contentFolder() + "/builtin/" + folder)) {
      auto sound = Sound::find(Text(folder) + "/" + file.substr(0, file.rfind('.')));
      ASSERT_TRUE(sound) << file;
      EXPECT_GT(sound->length(), 0.02) << file;
      EXPECT_LT(sound->length(), 300) << file;
    }
}

// Plays sounds on an audio device without a loudspeaker.
TEST_F(AudioSources, playOnADevice) {
  auto tick = Sound::find("Sounds/Tick"), brief = Sound::find("Sounds/Short");
  EXPECT_EQ(Speaker::play(tick, false, 1), 0) << "the speaker isn't open yet";
  SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
  ASSERT_TRUE(Speaker::open());
  int first = Speaker::play(brief, false, 1), looped = Speaker::play(brief, true, 1),
      stopped = Speaker::play(tick, false, 1);
  Speaker::stop(stopped);
  // The short sound lasts 400 / 8000 = 0.05 seconds. The loop gives it about one second, 200 times
  // 5 ms, so that a failure can't hang the test.
  for (int i = 0; i < 200 && Speaker::isPlaying(first); ++i) {
    Speaker::startReady();
    SDL_Delay(5);
  }
  EXPECT_FALSE(Speaker::isPlaying(first));
  EXPECT_FALSE(Speaker::isPlaying(stopped));
  EXPECT_TRUE(Speaker::isPlaying(looped));
  Speaker::close();
}
