/*
 * Lets a content object download from a game server that runs within the test. The fixture writes
 * files into the server's download folder, initialise() fetches the catalogue of them, and
 * download() or load() then brings the bundles that a key needs. Each answer arrives over several
 * frames, so the tests wait for it through frames.result(). A new Content object stands for a
 * restart of the game: it knows nothing in memory, but finds the files that the one before it
 * stored.
 */
#include "engine/content/content.h"

#include <gtest/gtest.h>

#include "engine/audio/sound.h"
#include "engine/draw/sprite.h"
#include "engine/motion/controller.h"
#include "engine/motion/particles.h"
#include "server/game_server.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"

namespace {
// A record that exists only in these tests.
struct Lure {
  RECORD(Lure);
  FIELD(icon, Text);
  FIELD(weight, int) = 0;
};
DESCRIBE(Lure);

struct ContentTest : testing::Test {
  ContentTest() {
    write("Settings/Lure.json", R"({"icon": "lures/spoon", "weight": 5})");
    // Only the bytes of this file are compared, so it needn't be a real picture.
    write("sprites/lures/spoon.svg", Text(5000, 's'));
    write("Prefabs/Boat.xml", boatXml);
    write("Prefabs/Broken.json", brokenJson);
    // The server must remember its requests, because a test counts how often a bundle was fetched.
    server = std::make_unique<GameServer>(
        GameServer::Settings{.content = data.folder + "/served", .remembersRequests = true});
    server->start();
  }
  void write(const Text& name, const Text& text) { writeFile(data.folder + "/served/download/" + name, text); }
  bool initialise() { return frames.result(content->initialise(server->url() + "download/")); }

  const Text boatXml = R"(<Boat lure="Settings/Lure"/>)", brokenJson = "{";
  // Members are destroyed from the last to the first: the content goes before the server that it
  // talks to, and the data folder goes after both.
  FreshData data;
  Frames frames;
  std::unique_ptr<GameServer> server;
  Keep<Content> content = makeObject<Content>();
};
}  // namespace

// The key of a file is its path without the ending.
TEST_F(ContentTest, DownloadsAFileWithAllThatItNeedsOnlyOnce) {
  ASSERT_TRUE(initialise());
  EXPECT_EQ(content->keys(), (List<Text>{"Prefabs/Boat", "Prefabs/Broken", "Settings/Lure", "sprites/lures/spoon"}));

  // The boat names the lure, and the lure names the sprite, so the boat needs all three folders
  // and the lure needs two of them. The difference is the folder "Prefabs": 28 bytes of the boat
  // and 1 of the broken file.
  auto boat = content->download("Prefabs/Boat"), same = content->download("Prefabs/Boat"),
       lure = content->download("Settings/Lure");
  EXPECT_EQ(boat, same);
  EXPECT_FALSE(boat->isDone());
  EXPECT_EQ(boat->totalBytes() - lure->totalBytes(), boatXml.size() + brokenJson.size())
      << "all files of a folder are downloaded together";
  EXPECT_TRUE(frames.result(boat->finished()) && frames.result(lure->finished()));
  EXPECT_EQ(boat->receivedBytes(), boat->totalBytes());
  // The boat and the lure both need this bundle, yet it was requested once.
  EXPECT_EQ(server->received("/download/Settings.bundle").size(), 1u);
  EXPECT_EQ(readFile(content->file("sprites/lures/spoon", ".svg")), Text(5000, 's'));
  EXPECT_EQ(content->file("Prefabs/Boat", ".svg"), "");

  // Everything is on the disk by now, so the new download is done at once and has no bytes to
  // fetch.
  auto again = content->download("Prefabs/Boat");
  EXPECT_TRUE(again->isDone());
  EXPECT_EQ(again->totalBytes(), 0);
}

TEST_F(ContentTest, RecordsAreSharedUntilForgotten) {
  ASSERT_TRUE(initialise());
  auto first = frames.result(content->load<Lure>("Settings/Lure"));
  ASSERT_TRUE(first);
  EXPECT_EQ(first->weight, 5);
  EXPECT_EQ(frames.result(content->load<Lure>("Settings/Lure")), first);
  // The record stays, because `first` still uses it.
  content->forgetUnused();
  EXPECT_EQ(frames.result(content->load<Lure>("Settings/Lure")), first);
  // Drops the record even though it is in use. As `first` keeps the old one alive, the new record
  // can't get the same address, and comparing the two is meaningful.
  content->forget("Settings/Lure");
  EXPECT_NE(frames.result(content->load<Lure>("Settings/Lure")), first);
  EXPECT_FALSE(frames.result(content->load<Lure>("Prefabs/Broken")));
  EXPECT_FALSE(frames.result(content->load<Lure>("Settings/None")));
}

// The server sends the files of a folder as a bundle, which is the texts of all files joined together. The folder
// "Settings" has only one file.
TEST_F(ContentTest, AFailedDownloadCanBeTriedAgain) {
  ASSERT_TRUE(initialise());
  server->script("/download/Settings.bundle", {.status = 500});
  // Scripted answers are used up in order, one for each request. This one is as long as the real
  // file and differs in one digit, so its length can't give it away. The third request gets the
  // real bundle.
  server->script("/download/Settings.bundle", {.body = R"({"icon": "lures/spoon", "weight": 6})"});
  EXPECT_FALSE(frames.result(content->load<Lure>("Settings/Lure")));
  EXPECT_FALSE(frames.result(content->load<Lure>("Settings/Lure"))) << "the hash differs";
  EXPECT_EQ(content->file("Settings/Lure", ".json"), "");
  EXPECT_TRUE(frames.result(content->load<Lure>("Settings/Lure")));
}

TEST_F(ContentTest, ChangedAndDamagedFilesAreFetchedAgain) {
  ASSERT_TRUE(initialise());
  frames.result(content->load<Lure>("Settings/Lure"));
  // Damages the stored file without changing its length. After the restart, the value must be the
  // server's 5 again, not 7.
  writeFile(content->file("Settings/Lure", ".json"), R"({"icon": "lures/spoon", "weight": 7})");
  content = makeObject<Content>();
  ASSERT_TRUE(initialise());
  EXPECT_EQ(frames.result(content->load<Lure>("Settings/Lure"))->weight, 5);

  write("Settings/Lure.json", R"({"weight": 9})");
  content = makeObject<Content>();
  ASSERT_TRUE(initialise());
  EXPECT_EQ(frames.result(content->load<Lure>("Settings/Lure"))->weight, 9);

  // Removes the stored files but not the knowledge of the catalogue, so loading works again
  // without another initialise().
  content->clear();
  EXPECT_EQ(content->file("Settings/Lure", ".json"), "");
  EXPECT_TRUE(frames.result(content->load<Lure>("Settings/Lure")));
}

TEST_F(ContentTest, TheLastCatalogueServesWithoutTheServer) {
  ASSERT_TRUE(initialise());
  frames.result(content->load<Lure>("Settings/Lure"));
  content = makeObject<Content>();
  server->script("/download/catalogue.json", {.body = "<html>"});
  EXPECT_TRUE(initialise());
  EXPECT_TRUE(frames.result(content->load<Lure>("Settings/Lure")));

  // Starts with an empty data folder, so there is no earlier catalogue to fall back on. The two
  // catalogues in JSON name paths that lead out of the content folder, and must be refused as a
  // whole.
  FreshData other;
  content = makeObject<Content>();
  for (const char* catalogue : {"<html>", R"({"bundles": [{"folder": "../..", "files": []}]})",
                                R"({"bundles": [{"folder": "a", "files": [{"name": "../x"}]}]})"}) {
    server->script("/download/catalogue.json", {.body = catalogue});
    EXPECT_FALSE(initialise());
  }
  EXPECT_TRUE(content->download("Settings/Lure")->isDone()) << "without a catalogue, there is nothing to download";
}

// The game looks for files before they have been downloaded. It must not remember that they were missing.
TEST_F(ContentTest, WhatWasMissingIsFoundOnceItHasArrived) {
  write("Prefabs/Crab.xml",
        R"(<Animator controller="Animators/Crab" Particles.effect="Particles/foam" sound="Sounds/snap"/>)");
  // The prefab leads to the clip only through this controller, and to the foam sprite only through
  // the particle effect. The download has to follow both steps.
  write("Animators/Crab.json", R"({"layers": [{"states": [{"name": "idle", "clip": "Clips/Crab/idle"}]}]})");
  write("Clips/Crab/idle.json", R"({"length": 2})");
  write("Particles/foam.json", R"({"emitters": [{"sprite": "crab/foam", "rate": 5}]})");
  write("sprites/crab/foam.svg", R"(<svg viewBox="0 0 8 8"/>)");
  write("Sounds/snap.wav", "RIFF");
  addSpriteFolder(Content::folder() + "sprites");
  ASSERT_TRUE(initialise());
  auto found = [] {
    return List<bool>{!!Controller::find("Animators/Crab"), !!AnimationClip::find("Clips/Crab/idle"),
                      !!ParticleEffect::find("Particles/foam"), Sprite("crab/foam").exists(),
                      !!Sound::find("Sounds/snap")};
  };
  // This first search is essential: it lets every finder meet a missing file, so that a remembered
  // failure would show up in the second search.
  EXPECT_EQ(found(), List<bool>(5, false));
  ASSERT_TRUE(frames.result(content->download("Prefabs/Crab")->finished()));
  EXPECT_EQ(found(), List<bool>(5, true));
}
