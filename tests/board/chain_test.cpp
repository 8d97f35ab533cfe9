#include "game/board/blocks/anomaly_views.h"
#include "game/board/chain/chain_views.h"
#include "game/core/roll_dice.h"
#include "tests/board/board_bed.h"

namespace {
constexpr Vec2 cellSize{150, 150};

// The upper three rows of a board: figures of the colours 1 and 2, two Wilds (X3, X5) that fit every colour, and two
// stones (R).
const Text reds = "1 1 1 1 1 1 / 1 1 X3 X5 2 R / 1 1 2 2 2 R";

TEST(ChainDrawing, TakesWhatTheRulesAllow) {
  struct Case {
    const char* stroke;  // the cells to which the finger moves
    const char* sent;    // the chain that the board must send, or an empty text
    const char* why;
  } cases[] = {
      {"0:0", "", "one figure is no chain"},
      {"0:0,1:1,1:0", "0:0,1:1,1:0", "a diagonal passes between its neighbours"},
      {"0:0,5:0", "0:0,1:0,2:0,3:0,4:0,5:0", "a fast stroke skips nothing"},
      {"0:0,1:0,1:1,1:0", "0:0,1:0", "a step back"},
      {"0:0,1:0,1:1,0:0", "0:0,1:0,1:1", "an earlier figure is no step back"},
      {"1:1,2:1,3:1", "1:1,2:1", "one Wild at most"},
      {"2:0,2:1,2:0,3:1", "2:0,3:1", "a Wild that was given back makes room for another"},
      {"1:1,2:1,2:2", "1:1,2:1", "a Wild doesn't change the colour"},
      {"2:1,1:1,2:1,2:2,3:2", "2:1,2:2,3:2", "a lone Wild is open to every colour again"},
      {"2:1,4:1,3:2", "2:1,3:2", "a figure that is too far away is left out"},
      {"2:1,4:1,3:0", "", "but it gives the chain its colour"},
      {"5:1,5:2", "", "stones"},
      {"0:1,0:2", "", "a frozen figure"},
  };
  for (auto [stroke, sent, why] : cases) {
    BoardBed bed(reds, "/ / FRZ", AnomalyType::freeze);
    EXPECT_EQ(bed.draw(stroke), sent) << why;
    EXPECT_EQ(bed.board->DisableInputs, *sent != 0) << why;
    EXPECT_TRUE(bed.board->object().all<BoardLine>().empty()) << why;
  }
}

// The finger moves diagonally and comes close to a neighbour. The chain must not contain this neighbour.
TEST(ChainDrawing, ASloppyDiagonalCatchesNoNeighbour) {
  BoardBed bed(reds);
  input.press(bed.pixels({0, 0}) + Vec2{-60, 60});
  input.move(mix(bed.pixels({0, 0}), bed.pixels({1, 1}), 0.5f) + Vec2{28, -28});
  input.release(bed.pixels({1, 1}));
  EXPECT_EQ(bed.sent, List<Text>{"0:0,1:1"});
}

TEST(ChainDrawing, ShowsItselfAndItsPreviewAsItGrows) {
  BoardBed bed(reds);

  // While the player draws, the battle screen shows how far the chain will charge a gadget. For each change of this
  // preview, the text has the colour and the length of the chain, and whether the preview ends.
  Text previews;
  bed.board->SelectedFigureAction.add([&](FigureType type, int count, bool isEnd) {
    previews += fmt::format("{} {} {}, ", nameOf(type), count, isEnd);
  });
  bed.hold("2:1,1:1,0:1");
  bed.frames.run(1);
  EXPECT_GT(bed.figure(0, 1)->object().scale().x, 1);
  EXPECT_TRUE(bed.figure(2, 2)->IsDimmed() && bed.figure(3, 1)->IsDimmed());
  EXPECT_FALSE(bed.figure(5, 0)->IsDimmed());
  EXPECT_EQ(bed.board->object().all<BoardLine>().size(), 2);

  // The finger goes back to the Wild where it has begun, and is lifted there. So the chain first loses its last
  // figure, then its colour, and is dropped at the end. Both of the last steps end the preview, because a chain
  // without a colour charges no gadget.
  input.release(bed.pixels({2, 1}));
  EXPECT_EQ(previews, "X3 1 false, fire 2 false, fire 3 false, fire 2 false, X3 0 true, none 0 true, ");
  for (const auto& figure : bed.board->Figures()) EXPECT_FALSE(figure->IsDimmed());
}

TEST(ChainDrawing, ASecondFingerSendsTheChainAndOpensNoOther) {
  BoardBed bed(reds);
  bed.hold("0:0,1:0");
  input.press(bed.pixels({4, 0}), 1);
  bed.board->StartPlayerInput();
  input.move(bed.pixels({5, 0}), 1);
  input.release(bed.pixels({5, 0}), 1);
  input.release(bed.pixels({2, 0}));
  EXPECT_EQ(bed.sent, List<Text>{"0:0,1:0"});
}

// The first finger holds a single figure, and a second one draws a chain elsewhere. Lifting the first finger must not
// end this chain.
TEST(ChainDrawing, LiftingAnotherFingerLeavesTheChainAlone) {
  BoardBed bed(reds);
  bed.hold("0:0");
  input.press(bed.pixels({3, 0}), 1);
  input.move(bed.pixels({4, 0}), 1);
  input.release(bed.pixels({0, 0}));
  EXPECT_TRUE(bed.sent.empty());
  input.release(bed.pixels({5, 0}), 1);
  EXPECT_EQ(bed.sent, List<Text>{"3:0,4:0,5:0"});
}

TEST(ChainDrawing, IsDroppedWhenInputGoesOffOrTheFingerIsLost) {
  BoardBed bed(reds);
  bed.hold("0:0,1:0");
  bed.board->OnGadget();
  bed.board->StartPlayerInput();
  input.release(bed.pixels({2, 0}));
  bed.hold("0:0,1:0");
  input.cancel();
  EXPECT_TRUE(bed.sent.empty());
  EXPECT_EQ(bed.draw("3:0,4:0"), "3:0,4:0");
}

TEST(ChainDrawing, NeverCrossesTheNet) {
  BoardBed bed(reds, "", AnomalyType::force_field);
  auto net = bed.board->object().first<BoardLockField>();
  net->Init(/*state=*/true, /*isVertical=*/true, /*num=*/0, cellSize);  // between the columns 2 and 3
  EXPECT_EQ(bed.draw("1:0,4:0"), "1:0,2:0");
  bed.board->StartPlayerInput();
  net->Init(/*state=*/true, /*isVertical=*/false, /*num=*/1, cellSize);  // between the rows 1 and 2
  EXPECT_EQ(bed.draw("0:0,0:2"), "0:0,0:1");
}

TEST(ChainDrawing, TheGuideTakesOnlyItsWholeChain) {
  BoardBed bed(reds);
  auto guide = makeObject<GuideFigureSelectorController>(*bed.board);
  guide->SetFigures(bed.chain("2:1,1:0,0:0"));
  bed.board->SetGuideFigure(bed.chain("2:1,1:0,0:0"), *guide);
  for (const char* stroke : {"0:0,1:0", "2:1,1:0,2:1", "4:0,5:0", "0:0,0:1,0:2"})
    EXPECT_EQ(bed.draw(stroke), "") << stroke;
  EXPECT_EQ(bed.draw("0:0,1:0,2:1"), "0:0,1:0,2:1");

  bed.board->StartPlayerInput();
  bed.board->SetGuideFigure(bed.chain("2:1,1:0,0:0"), *guide);
  bed.board->OnGadget();
  bed.board->StartPlayerInput();
  EXPECT_EQ(bed.draw("0:0,0:1"), "0:0,0:1") << "after a gadget was used, the guide no longer restricts the chain";
}

TEST(ChainSearch, AsksForAWhirlwindOnlyWithoutAnyPair) {
  std::pair<const char*, int> cases[] = {{"", 1}, {". / . 1", 0}, {"X3", 0}, {"R R", 1}};
  for (auto [rows, vortices] : cases) EXPECT_EQ(BoardBed(rows).vortices, vortices) << rows;
}

TEST(ChainSearch, LightsTheOnlyPairThatLiesInTheDark) {
  BoardBed bed("A A / F1", "", AnomalyType::flashlight);
  bed.board->DamageBlocksForCell(bed.cell(0, 2));
  EXPECT_EQ(bed.draw("0:0,1:0"), "");
  bed.board->StartPlayerInput();
  EXPECT_EQ(bed.vortices, 0);
  EXPECT_TRUE(bed.figure(1, 1)->IsDimmed());
  EXPECT_EQ(bed.draw("0:0,1:0"), "0:0,1:0");
}

// The anomaly "force_field" puts a net between the cells. The net must never separate the only two figures that can
// form a chain.
TEST(ChainSearch, TheNetAlwaysLeavesTheOnlyPairTogether) {
  BoardBed bed("/ / . . A / . . . A", "", AnomalyType::force_field);
  for (int turn = 0; turn < 100; ++turn) {
    bed.board->SetLockFieldRandom(true);
    ASSERT_FALSE(bed.board->IsLockForceField(bed.figure(2, 2), bed.figure(3, 3)));
  }
  bed.board->object().first<BoardLockField>()->Init(/*state=*/true, /*isVertical=*/true, /*num=*/0, cellSize);
  bed.board->StartPlayerInput();
  EXPECT_EQ(bed.vortices, 1) << "two figures with the net between them are no chain";
}

TEST(ChainSearch, AHintedChainCanBeDrawn) {
  for (int board = 0; board < 50; ++board) {
    Text map;
    for (size_t cell = 0; cell < allCells.size(); ++cell) {
      if (!map.empty()) map += ",";

      bool isWild = RollDice(8) == 0;
      if (isWild) map += "X3";
      else map += std::to_string(1 + RollDice(3));
    }

    BoardBed bed(map, "", AnomalyType::force_field);
    bed.board->SetLockFieldRandom(true);
    auto chain = bed.board->FindChainCount(10);
    std::ranges::reverse(chain);
    auto path = GameHelper::FromChainToString(chain);
    ASSERT_EQ(bed.draw(path), path) << map;
  }
}

TEST(ChainSearch, TheHintComesAfterAPauseThatATouchBeginsAnew) {
  constexpr double pause = 8;  // the seconds without a touch after which the hint comes
  BoardBed bed(". A / . A / . A");
  auto isShaking = [&](int y) { return tween::isRunning(bed.figure(1, y)->object().find("_body")); };
  bed.frames.pass(pause - 1);
  bed.draw("5:5");
  bed.frames.pass(pause - 0.1);
  EXPECT_FALSE(isShaking(0));
  bed.frames.pass(0.2);
  EXPECT_TRUE(isShaking(0) && !isShaking(2));
  bed.frames.pass(0.45);
  EXPECT_TRUE(isShaking(2)) << "the figures shake one after the other";
}

TEST(ChainReplay, SkipsWhatIsNoFigureAndComesNewestFirst) {
  BoardBed bed("1 1 S1");
  auto chain = bed.frames.result(bed.board->SelectedChainEnemy(bed.cells("0:0,2:0,9:9,1:0")));
  EXPECT_EQ(chain, (FigureChain{bed.figure(1, 0), bed.figure(0, 0)}));
  constexpr double secondsPerCell = 0.2;
  EXPECT_NEAR(gameClock.game, 4 * secondsPerCell, 0.1);
}

// A chain of six or more figures leaves a Wild in its last cell, unless it has used a Wild itself.
TEST(ChainFlight, LeavesAWildByItsLengthAndReportsEachFigure) {
  struct Case {
    const char* path;
    FigureType left;
  } cases[] = {{"0:0,1:0,2:0,3:0,4:0", FigureType::none},
               {"0:0,1:0,2:0,3:0,4:0,5:0", FigureType::X3},
               {"5:0,4:0,3:0,2:0,1:0,0:0,0:1,1:1", FigureType::X5},
               {"5:0,4:0,3:0,2:0,1:0,0:0,0:1,1:1,1:2,0:2", FigureType::X9},
               {"5:0,4:0,3:0,2:1,1:0,0:0", FigureType::none}};
  constexpr double secondsBesidesFigures = 0.7, secondsPerFigure = 0.11;
  for (auto [path, left] : cases) {
    BoardBed bed(reds);
    size_t arrived = 0;
    bed.flight->RemoveFlyFigure.add([&](FigureType) { ++arrived; });
    bed.fly(path);
    auto wild = bed.board->GetCell(bed.cells(path).back())->ContainedItem;
    EXPECT_EQ(wild ? wild->ItemType : FigureType::none, left) << path;
    EXPECT_EQ(arrived, bed.cells(path).size());
    EXPECT_NEAR(gameClock.game, secondsBesidesFigures + secondsPerFigure * arrived, 0.05);
  }
}
}  // namespace
