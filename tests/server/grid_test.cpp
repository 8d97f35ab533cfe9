// Tests the server's board. The maps are written as in server/battle/grid.h: one code for each cell, six in a row.
// "1" to "5" are colours, "X3" and "X5" are Wilds, "R" is a stone, and "S1" is a soft block. Cells without a code
// are empty.
#include "server/battle/grid.h"

#include <gtest/gtest.h>

namespace {
const Text firstBoard = "2,4,5,5,4,2,2,5,4,2,1,5,3,3,3,2,5,4,3,1,1,1,3,5,4,2,1,1,3,5,4,5,1,5,5,2";

TEST(BattleGrid, ChecksChains) {
  BattleGrid grid("1,1,X3,X5,R,R,2,1,1,2,2,2,S1,S1,1,2,2,2", "0,0,0,0,0,0,0,0,FRZ");
  std::pair<const char*, bool> cases[] = {
      {"0:0,1:1", true},       // diagonally
      {"1:0,2:0,1:1", true},   // with a Wild
      {"2:0,3:1,4:1", true},   // begins with a Wild
      {"0:0", false},          // only one cell
      {"0:0,0:1", false},      // two colours
      {"0:0,1:0,0:0", false},  // the same cell twice
      {"1:0,2:0,3:0", false},  // two Wilds
      {"1:0,2:0,3:1", false},  // two colours, with a Wild between them
      {"4:0,5:0", false},      // stones
      {"1:1,2:1", false},      // the second cell is frozen
      {"0:2,1:2", false},      // soft blocks
      {"3:1,5:1", false},      // not side by side
      {"5:1,6:1", false},      // leaves the board
      {"a:0,1:0", false},      // not a number
      {"", false},             // no cell
  };
  for (auto [path, isChain] : cases) EXPECT_EQ(grid.isChain(cellsOf(path)), isChain) << path;
}

TEST(BattleGrid, AChainOfSixLeavesAWildThatFallsWithTheRest) {
  BattleGrid grid(firstBoard);
  auto chain = grid.take(cellsOf("2:5,2:4,3:4,3:3,2:3,1:3"));
  EXPECT_EQ(chain.kind, FigureType::fire);
  EXPECT_EQ(chain.newWild, FigureType::X3);
  grid.fall();
  EXPECT_EQ(grid.map(), "2,4,0,0,4,2,2,5,0,0,1,5,3,3,0,5,5,4,3,X3,5,2,3,5,4,2,4,2,3,5,4,5,3,5,5,2");
}

// The soft block "S3" needs three hits. It lies beside two cells of the chain, so it is hit twice and becomes "S1".
// A firework such as "D3" breaks at the first hit, and the lantern "F1" goes out, which makes it "F0".
TEST(BattleGrid, EachCellOfAChainHitsItsStraightNeighbours) {
  BattleGrid grid("1,S3,R,2,2,2,1,1,F1,2,2,2,D3,S1,S1,2,2,2", "0,0,0,0,0,0,0,0,0,0,0,0,0,GO");
  auto chain = grid.take(cellsOf("0:0,0:1,1:1"));
  EXPECT_EQ(grid.map(), BattleGrid("0,S1,R,2,2,2,0,0,F0,2,2,2,0,0,S1,2,2,2").map());
  EXPECT_EQ(chain.broken, (List<Square>{{FigureType::dynamit_3}, {FigureType::soft_block_1, ExtBlockType::gold}}));
}

TEST(BattleGrid, BlocksNeverStandSideBySideAndThereIsAlwaysAMove) {
  for (unsigned seed = 0; seed < 100; ++seed) {
    Dice dice(seed);
    auto grid = BattleGrid::forLevel(60, seed % 2, dice);
    EXPECT_TRUE(grid.isChain(grid.bestChain(4, dice))) << seed;
    grid.put(Square{FigureType::crater}, /*count=*/36, dice);  // puts only as many as can stand apart
    for (auto at : grid.where(&Square::isBlock)) EXPECT_TRUE(grid.hasNoBlockBeside(at)) << seed;
  }
}
}  // namespace
