// Tests folders, manifests, and starting other programs.
#include <gtest/gtest.h>

#include <pugixml.hpp>

#include "game/publisher/files/file_system.h"
#include "game/publisher/files/package_manifest.h"
#include "game/publisher/files/terminal.h"
#include "tests/fresh_data.h"

using namespace Pellion;
namespace fs = std::filesystem;

namespace {
struct Tools : testing::Test, FreshData {
  // Adds listeners that write all events into one transcript, so that a test can compare their
  // order as well as their content. It returns the terminal to allow chained calls.
  Terminal& Tracked(Terminal& terminal) {
    return terminal.Track([this](const Text& lines) { heard += "log:" + lines; },
                          [this](const Text& lines) { heard += "error:" + lines; },
                          [this](bool isSuccess) { heard += isSuccess ? "good " : "bad "; });
  }
  Text heard;
};
}  // namespace

TEST_F(Tools, SearchesGoDownAndOnlySoFarUpAndWrongPathsThrow) {
  // The path is trimmed, its backslashes become slashes, and missing folders are created. The
  // brackets in the name must later match literally, not as a set of letters.
  Files::ReplaceAllText(" " + folder + "\\a\\b\\c\\kite[1].txt ", "x");
  Files::ReplaceAllText(folder + "/sails", "main.svg", "x");
  Files::ReplaceAllText(folder + "/sails", "дракон.svg", "x");

  // "?" stands for one letter, and "*" for any number of them.
  EXPECT_EQ(Files::Find(folder, "k?te[1]*").Result, folder + "/a/b/c/kite[1].txt");
  // Each Cyrillic letter takes two bytes. The two question marks stand for "ак", which works only
  // if the pattern counts letters.
  EXPECT_EQ(Files::Find(folder, "*?р??о*.*").Result, folder + "/sails/дракон.svg");
  // The names have four and six letters before the ending, so seven question marks match neither.
  EXPECT_FALSE(Files::Find(folder, "???????.svg").IsSuccess);
  // For a folder, the result is the place that contains it, not the folder itself.
  EXPECT_EQ(Directories::Find(folder + "/", "c").Result, folder + "/a/b");

  // The last argument says how many folders upwards the search may go.
  EXPECT_EQ(Files::Find(folder + "/a/b", "*.svg", 2).Result, folder + "/sails/main.svg");
  EXPECT_EQ(Directories::Find(folder + "/a/b/", "sails", 1).Message,
            "Directory not found at [" + folder + "/a/b/] and within [1] steps upwards");

  // A search without a match returns a failed result, but a wrong argument throws.
  EXPECT_THROW(Files::Find(folder, " "), std::invalid_argument);
  EXPECT_THROW(Files::Find(folder + "/none", "*"), DirectoryNotFound);
  EXPECT_THROW(Files::Find(folder, "*", 0), std::out_of_range);
  // WriteAllText needs an existing folder, whereas ReplaceAllText creates the folders that are
  // missing.
  EXPECT_THROW(Files::WriteAllText(folder + "/none/file", ""), DirectoryNotFound);
  EXPECT_THROW(Files::ReplaceAllText(folder + "/made/", ""), std::invalid_argument);
  EXPECT_TRUE(Directories::IsEmpty(folder + "/made")) << "a path without a file name must still create its folder";
}

TEST_F(Tools, AFolderIsCopiedOnlyIntoAnEmptyPlaceAndARewrittenFileKeepsItsFormAndRights) {
  Files::ReplaceAllText(folder + "/from/deep/kite.META", "x");
  // The name from2 begins with the name from, yet it is no part of that folder. A plain comparison
  // of the beginnings would refuse this copy.
  Directories::Copy(folder + "/from", folder + "/from2/copy");
  EXPECT_EQ(readFile(folder + "/from2/copy/deep/kite.META"), "x");
  EXPECT_ANY_THROW(Directories::Copy(folder + "/from", folder + "/from2"));
  // The target leads out of from2 and back into the source, which shows only after the ".." has
  // been resolved.
  EXPECT_THROW(Directories::Copy(folder + "/from", folder + "/from2/../from/deep/again"), std::invalid_argument)
      << "a folder can't be copied into itself";

  // Files with an ignored ending don't count.
  EXPECT_TRUE(Directories::IsEmpty(folder + "/from", {".meta"}));
  // The same file now counts, though it lies one folder deeper. Above, the ending .meta also
  // covered .META.
  EXPECT_FALSE(Directories::IsEmpty(folder + "/from", {}));
  EXPECT_FALSE(Directories::IsEmpty(folder + "/none"));

  // An XML file is written as it was read.
  EXPECT_FALSE(Xml::GetOrCreate(folder + "/xml/a.xml")->first_child());
  // By default, pugixml drops declarations, comments and processing instructions when it reads.
  // This text has one of each, so a loss would show in the copy.
  const Text kite = "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<!-- é -->\n<?fly high?>\n<kite />\n";
  Files::WriteAllText(folder + "/xml/a.xml", kite);
  Xml::GetOrCreate(folder + "/xml/a.xml")->save_file((folder + "/xml/b.xml").c_str());
  EXPECT_EQ(readFile(folder + "/xml/b.xml"), kite);

  // A file that is written again keeps its permissions.
  EXPECT_EQ(fs::status(folder + "/xml/a.xml").permissions(), fs::status(folder + "/xml/b.xml").permissions())
      << "both files must have the usual permissions";
  fs::permissions(folder + "/xml/a.xml", fs::perms(0640));
  Files::WriteAllText(folder + "/xml/a.xml", "<kite/>");
  EXPECT_EQ(fs::status(folder + "/xml/a.xml").permissions(), fs::perms(0640));
}

TEST_F(Tools, AManifestIsLookedForOnlyBelowTheProjectsRoot) {
  Files::ReplaceAllText(folder + "/package.json", R"({"name":"project"})");
  // This source file is never created. Its path alone tells where the search for a manifest
  // begins.
  auto source = folder + "/Packages/tools/code/a.cpp";
  for (auto [json, identity] :
       {std::pair{R"({"displayName":"Tools","version":"1.2.3-pre.4"})", "Tools 1.2.3.4"}, {"{", "Undefined 0.0.0.1"}}) {
    Files::ReplaceAllText(folder + "/Packages/tools/package.json", json);
    EXPECT_EQ(PackageManifest(source).Identity(), identity);
  }
  // The manifest in the root lies above this path too, but it belongs to the project and must not
  // be taken for that of a package.
  EXPECT_EQ(PackageManifest(folder + "/Packages/other/a.cpp").ToString(), "No manifest data");
  Files::ReplaceAllText(folder + "/Packages/tools/package.json", R"({"version":"new"})");
  EXPECT_THROW(PackageManifest(source).Version(), std::invalid_argument);
}

TEST_F(Tools, OnlyAShellReplacesVariablesAndRedirectsOutput) {
  constexpr bool inShell = true;
  Terminal terminal;
  // printf repeats its format for each further argument, so the output shows how the line was
  // split: "a b" stays together, the variable and the semicolon mean nothing, and \" is a plain
  // quote.
  Tracked(terminal)
      .Schedule("printf", R"(" %s \n\n" "a b" $HOME;ls \"c "")", folder)
      .Schedule("echo", "made > file", folder, inShell);
  // Had this program run, its exit code 1 would have added "bad " to the transcript.
  terminal.ScheduleIf([] { return false; }, "false", "", "").Run();
  EXPECT_EQ(heard, "log:a b\n$HOME;ls\n\"c\n\ngood good ");
  EXPECT_EQ(readFile(folder + "/file"), "made\n");
}

TEST_F(Tools, AProgramThatFailsEndsTheRunUnlessThatIsSwitchedOff) {
  auto fill = [&](Terminal& terminal) {
    Tracked(terminal)
        .Schedule("sh", R"(-c "echo no >&2; exit 2")", "")
        .Schedule("no-such-program", "", "")
        .Schedule("echo", "next", "");
  };
  Terminal strict, lenient(false);
  fill(strict);
  try {
    strict.Run();
    FAIL();
  } catch (const std::runtime_error& error) {
    EXPECT_TRUE(Text(error.what()).ends_with("exit 2\"]\n[PANIC]: Exited with code [2]"));
  }
  // Nothing of the third program was heard, so the run ended at the first failure. The transcript
  // is emptied for the second terminal.
  EXPECT_EQ(std::exchange(heard, ""), "error:no\nbad ");
  fill(lenient);
  lenient.Run();
  // The first run has used up the schedule. If programs stayed in it, the transcript would now be
  // doubled.
  lenient.Run();
  EXPECT_EQ(heard, "error:no\nbad log:next\ngood ") << "a program that can't even start is left out";
}

TEST_F(Tools, AListenerMayScheduleTheNextProgram) {
  Terminal terminal;
  // This schedules a program while Run is still working through its list. Without the condition,
  // each output would schedule another program, and the run would never end.
  auto goOn = [&](const Text& lines) {
    if (lines == "first\n") terminal.Schedule("echo", "second", "");
  };
  Tracked(terminal).Track(goOn, {}, {}).Schedule("echo", "first", "").Run();
  EXPECT_EQ(heard, "log:first\ngood log:second\ngood ");
}

TEST_F(Tools, MuchOutputOnBothStreamsLocksNothing) {
  Terminal terminal;
  // Each stream gets about 589 KB, far more than a pipe holds. Reading one stream to its end
  // before the other would leave the program stuck on the full one. The transcript has the output
  // first, although the errors were written first.
  Tracked(terminal).Schedule("sh", R"(-c "seq 100000 >&2; seq 100000")", "").Run();
  EXPECT_TRUE(heard.contains("\n100000\nerror:1\n") && heard.ends_with("\n100000\ngood "));
}
