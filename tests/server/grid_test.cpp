#include "server/battle/grid.h"

#include <gtest/gtest.h>

namespace {
const Text firstBoard = "2,4,5,5,4,2,2,5,4,2,1,5,3,3,3,2,5,4,3,1,1,1,3,5,4,2,1,1,3,5,4,5,1,5,5,2";

TEST(BattleGrid, ChecksChains) {
  BattleGrid grid("1,1,X3,X5,R,R,2,1,1,2,2,2,S1,S1,1,2,2,2", "0,0,0,0,0,0,0,0,FRZ");
  std::pair<const char*, bool> cases[] = {
      {"0:0,1:1", true},      {"1:0,2:0,1:1", true},  {"2:0,3:1,4:1", true},  {"0:0", false},     {"0:0,0:1", false},
      {"0:0,1:0,0:0", false}, {"1:0,2:0,3:0", false}, {"1:0,2:0,3:1", false}, {"4:0,5:0", false}, {"1:1,2:1", false},
      {"0:2,1:2", false},     {"3:1,5:1", false},     {"5:1,6:1", false},     {"a:0,1:0", false}, {"", false}};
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
    grid.put(Square{FigureType::crater}, 36, dice);
    for (auto at : grid.where(&Square::isBlock)) EXPECT_TRUE(grid.hasNoBlockBeside(at)) << seed;
  }
}
}  // namespace
