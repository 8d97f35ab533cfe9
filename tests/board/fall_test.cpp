#include "server/battle/grid.h"
#include "tests/board/board_bed.h"

namespace {
// Returns a board with blocks of every kind that can stop falling figures.
BattleGrid crowded(unsigned seed, Dice& dice) {
  bool isBoss = seed % 3 == 0;  // against a boss, the board has hard blocks in its corners
  auto grid = BattleGrid::forLevel(60, isBoss, dice);
  for (auto token : {FigureType::stone, FigureType::crater, FigureType::dynamit_3, FigureType::aid_kit})
    grid.put(Square{token}, 1, dice);
  grid.put(ExtBlockType::ammo, 4, dice);
  grid.drop = FigureType::stone;  // some of the new figures that fall in are stones
  return grid;
}

// Plays random chains on the client's board and on the server's. Both must have the same figures after each turn.
// KESTROW_BOARDS=500 plays 500 boards for each direction in which figures can fall.
class FallsLikeTheServer : public testing::TestWithParam<int> {};

TEST_P(FallsLikeTheServer, TurnAfterTurn) {
  constexpr unsigned usualBoards = 12;
  const char* wish = getenv("KESTROW_BOARDS");
  unsigned boards = wish ? std::stoul(wish) : usualBoards;
  for (unsigned seed = 1; seed <= boards; ++seed) {
    Dice dice(seed);
    auto grid = crowded(seed, dice);

    BoardBed bed(grid.map(), grid.marks());
    grid.direction = GetParam();
    bed.board->SetAntigravity(grid.direction);

    for (int turn = 0; turn < 8; ++turn) {
      auto path = grid.bestChain(8, dice);
      if (path.empty()) break;

      // The player draws the chain, and its figures leave the client's board.
      SCOPED_TRACE(fmt::format("seed {}, turn {}: {} on {}", seed, turn, textOf(path), grid.map()));
      ASSERT_EQ(bed.draw(textOf(path)), textOf(path));
      auto flight = bed.flight->OnChainSendedTask(bed.chain(textOf(path)), FigureType::fire);
      while (!flight.isDone()) bed.frames.run(1, 0.2);

      // The server removes the same chain from its own board, lets new figures fall, and sends the result to the
      // client.
      grid.take(path);
      grid.settle(dice);
      bed.data->ChangeMap(grid.map(), grid.marks());
      bed.refill();

      ASSERT_EQ(bed.shown(&BoardItem::ItemType), grid.map());
      ASSERT_EQ(bed.shown(&BoardItem::ExtItemType), grid.marks());
      ASSERT_TRUE(bed.board->CheckMap().empty());
      for (const auto& figure : bed.board->Figures())
        ASSERT_EQ(figure->object().localPosition(), figure->Cell->Place());
      ASSERT_EQ(bed.board->object().all<Figure>().size(), bed.board->Figures().size());
      bed.board->StartPlayerInput();
    }
  }
}
INSTANTIATE_TEST_SUITE_P(Board, FallsLikeTheServer, testing::Range(0, 4));

TEST(BoardFall, PassesABlockFromTheLeftFirstThenFromTheRight) {
  for (auto [rows, from] : {std::pair{"/ . . S3", 1}, {"/ . S3 S3", 3}}) {
    BoardBed bed(rows);
    auto expected = bed.figure(from, 1);
    bed.cell(2, 2).ClearItem();
    bed.refill();
    EXPECT_EQ(bed.figure(2, 2), expected) << rows;
  }
}

TEST(BoardFall, ACutOffCellStaysEmptyUntilAWayOpens) {
  BoardBed bed("/ . S1 S1 S1");
  bed.cell(2, 2).ClearItem();
  bed.refill();
  EXPECT_TRUE(bed.cell(2, 2).IsLockDrop && !bed.figure(2, 2));
  bed.board->DamageBlocksForCell(bed.cell(0, 1));
  bed.data->ChangeMap(bed.mapOf("/ . . S1 S1"), "");
  bed.refill();
  EXPECT_EQ(bed.board->Figures().size(), 34);
}

// A figure can fall into an empty block ("E") from the row above. The top row only gets new figures, and only where
// the map has some. In this map, the cell at the top is still an empty block.
TEST(BoardFall, AnEmptyBlockHoldsNothingUntilAFigureFallsIntoIt) {
  BoardBed bed("E / . . E");
  EXPECT_TRUE(bed.cell(2, 1).IsOpen && bed.cell(2, 1).IsLockDrop && !bed.figure(2, 1));
  bed.refill();
  EXPECT_FALSE(bed.figure(0, 0));
  EXPECT_TRUE(bed.figure(2, 1));
}

TEST(BoardFall, FiguresKeepTheirDistanceAndTheCommandComesAfterTheLast) {
  BoardBed bed("");
  for (int y : {3, 4, 5}) bed.cell(2, y).ClearItem();
  Command landed;
  bed.board->UpdateBoard(landed);
  EXPECT_EQ(bed.figure(2, 2)->object().localPosition(), (bed.cell(2, 0).Place() + Vec2{0, 150}));
  while (!landed.isDone()) {
    bed.frames.run(1);
    for (int y = 0; y < 5; ++y)
      ASSERT_GT(bed.figure(2, y)->object().localPosition().y - bed.figure(2, y + 1)->object().localPosition().y, 149);
  }
  EXPECT_EQ(bed.figure(2, 0)->object().localPosition(), bed.cell(2, 0).Place());

  constexpr double secondsPerCell = 0.07;
  EXPECT_NEAR(gameClock.game, 3 * secondsPerCell, secondsPerCell);
}

// The board is refilled a second time while the figures of the first refill still fall.
TEST(BoardFall, RefillsThatOverlapBothEnd) {
  BoardBed bed("");
  bed.cell(0, 5).ClearItem();
  Command first;
  bed.board->UpdateBoard(first);
  bed.frames.run(1);
  bed.cell(0, 3).ClearItem();
  bed.refill();
  EXPECT_TRUE(first.isDone());
  for (const auto& figure : bed.board->Figures()) EXPECT_EQ(figure->object().localPosition(), figure->Cell->Place());
}

// Starts everything on the board that takes time, then destroys the board.
TEST(BoardFall, EveryWaitEndsWithTheBoard) {
  BoardBed bed("S3 S3 1 1");
  Command landed, whirled;
  bed.data->SetType(5, 5, FigureType::aid_kit);
  auto flight = bed.flight->OnChainSendedTask(bed.chain("2:0,3:0"), FigureType::fire);
  bed.board->UpdateBoard(landed);
  bed.board->PlayBoosterVortex(whirled);
  auto replay = bed.board->SelectedChainEnemy(bed.cells("4:4,4:5"));
  auto others =
      all(bed.board->HitSoftBlockTask(300, bed.cells("0:0,1:0")), bed.board->MeteoritesTask(bed.cells("3:3,4:4")),
          bed.board->PaintBoardFiguresTask(), std::move(flight), landed.wait(), whirled.wait());

  bed.board->object().destroy();
  bed.frames.result(std::move(others), 1);
  EXPECT_TRUE(bed.frames.result(std::move(replay)).empty());
}
}  // namespace
