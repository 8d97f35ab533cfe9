/*
 * Checks how GameHelper reads the codes of a board and the positions of a chain from text, and how
 * it shortens large numbers. The results are compared as text, so a failure shows which piece was
 * misread.
 */
#include "game/board/grid/game_helper.h"

#include <gtest/gtest.h>

#include "game/core/short_number_format.h"

namespace {
template <class Type>
Text namesIn(const CellGrid<Type>& grid, int count) {
  Text names;
  for (int i = 0; i < count; ++i) names += nameOf(grid[allCells[i]]) + " ";
  return names;
}

TEST(BoardTexts, EveryCodeReadsAsItsType) {
  CellGrid<FigureType> types(FigureType::beast);
  // The grid starts full of beasts, so `none` proves that a cell was overwritten. The last five
  // are a lower-case x3, a 1 after a space, a code for marks, the empty piece after the last
  // comma, and a cell beyond the text.
  GameHelper::SetMap("1,2,3,4,5,X3,X5,X9,A,P,K,R,H,E,C,TE,S1,S6,F0,F1,P2,VO,RF,D1,D3,x3, 1,FRZ,", types);
  EXPECT_EQ(namesIn(types, 30),
            "fire ice poison electro beast X3 X5 X9 aid_kit rad_tablet keyboard stone hard_block empty_block crater "
            "crater_drone "
            "soft_block_1 soft_block_6 flash_light_0 flash_light_1 mut_tablet volcano flask_rage dynamit_1 dynamit_3 "
            "none none none none none ");
  EXPECT_EQ((types[0, 1]), FigureType::X5);
  EXPECT_EQ((types[5, 5]), FigureType::none) << "a short map";

  CellGrid<ExtBlockType> marks;
  GameHelper::SetExtMap("SP,SB,MINE,FRZ,RAD,GO,VI,ZH,MUT,LAV,ASH,LVB,FIRE,REP,AMMO,1", marks);
  GameHelper::SetExtMap("", marks);  // an empty map changes nothing
  EXPECT_EQ(namesIn(marks, 16),
            "poison boss mine freeze radiation gold virus zombie_hand zombie_crystal lava_crater ashes lava_block fire "
            "repair ammo none ");
}

TEST(BoardTexts, EveryPieceOfAChainGivesAPosition) {
  // A piece without a colon gives 0:0, not 7:0, and so does an empty piece. Spaces, a plus sign
  // and a third number are ignored.
  std::pair<const char*, const char*> cases[] = {{"2:5", "2:5"}, {"3:4,,0:1", "3:4,0:0,0:1"},
                                                 {"a:1", "0:1"}, {"7", "0:0"},
                                                 {"", "0:0"},    {" +2 :-1:9,", "2:-1,0:0"}};
  for (auto [text, read] : cases)
    EXPECT_EQ(GameHelper::FromVectorToString(GameHelper::FromStringToVector(text)), read) << text;
}

TEST(BoardTexts, ShortNumbers) {
  // 999'999 must become 1M, not 1000K.
  std::pair<float, const char*> cases[] = {{999, "999"}, {1234, "1.23K"}, {999'999, "1M"}, {2.5e9f, "2.5B"}};
  for (auto [value, text] : cases) EXPECT_EQ(GameHelper::ShortNumberFormat(value), text);
  EXPECT_EQ(GameHelper::ShortsArray()[125], "aAZ") << "the ending of the largest numbers that have one";
}
}  // namespace
