#include "engine/draw/label.h"
#include "game/battle/battle_answers.h"
#include "game/battle/battle_send_server_data.h"
#include "game/board/blocks/anomaly_views.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/location_setting_data.h"
#include "tests/board/board_bed.h"
#include "tests/load_setting.h"

namespace {
// Returns the figures and blocks on the board, written as in the server's maps. The codes in these tests are explained
// in game/board/grid/game_helper.cpp. For example, "S3" is a block that breaks at the third hit, and "0" an empty cell.
Text shownTypes(const BoardBed& bed) { return bed.shown(&BoardItem::ItemType); }

TEST(BoardBlocks, AChainHitsItsStraightNeighbours) {
  BoardBed bed("S3 1 R / S1 1 D3 / S2 1 F1 / S1 S2", "/ / FRZ", AnomalyType::freeze);
  bed.fly("1:0,1:1,1:2");
  EXPECT_EQ(shownTypes(bed), bed.mapOf("S2 0 0 / 0 0 0 / S2 0 F0 / S1 S1")) << "ice (FRZ) protects its block";

  // The chain has put out the lantern ("F1"). The cells around it are now dark, which the code calls "off".
  EXPECT_TRUE(bed.cell(3, 3).IsOff() && !bed.cell(4, 2).IsOff());
  bed.board->RefreshFlashlight();
  EXPECT_FALSE(bed.cell(3, 3).IsOff() || bed.cell(2, 2).Item<FlashlightBoardItem>()->IsOff());
}

TEST(BoardBlocks, ABurstingCrateLeavesTheFigureThatHasTakenItsCell) {
  BoardBed bed("/ S1");
  auto above = bed.figure(0, 0);
  bed.board->DamageBlocksForCell(bed.cell(1, 1));
  bed.refill();
  bed.frames.pass(1);
  EXPECT_EQ(bed.figure(0, 1), above);
  EXPECT_TRUE(bed.board->object().all<SoftBlock>().empty());

  bed.board->CreateBossSoftBlock(bed.cells("3:3"));
  bed.frames.pass(1);
  EXPECT_EQ(bed.board->GetSoftBlocks().size(), 1) << "the crate that has burst is used again, and must be whole";
  EXPECT_EQ(bed.cell(3, 3).ContainedItem->object().find("crate")->scale(), (Vec2{1, 1}));
}

// The server refuses a turn, so the client must show the board as it was before.
TEST(BoardBlocks, AFailedTurnGivesEverythingBack) {
  BoardBed bed("1 1 1 1 1 1 / S1 S3 R D2 F1");
  auto untouched = bed.figure(5, 5);
  bed.fly("0:0,1:0,2:0,3:0,4:0,5:0");
  bed.data->Reset();
  bed.board->CreateBoard();
  bed.board->StartPlayerInput();
  EXPECT_EQ(shownTypes(bed), bed.data->Map());
  EXPECT_EQ(bed.figure(5, 5), untouched);
  EXPECT_EQ(bed.draw("3:0,4:0"), "3:0,4:0") << "the lantern gives light again";
}

TEST(BoardBlocks, TheHammerWaitsOnlyForWhatItHits) {
  constexpr int pause = 300;  // milliseconds after each hit
  BoardBed bed("S2 1 R");
  bed.frames.result(bed.board->HitSoftBlockTask(pause, bed.cells("0:0,1:0,2:0,7:7")));
  EXPECT_EQ(shownTypes(bed), bed.mapOf("S1 1 0"));
  constexpr int hitBlocks = 2;
  EXPECT_NEAR(gameClock.game, hitBlocks * pause / 1000.0, 0.06);
}

TEST(BoardBlocks, AGoldCrateShowsItsCoinsAndThenSendsThemOff) {
  BoardBed bed("S3", "GO");
  BattleData battle;
  battle.gold_coins = 75;
  bed.board->SetArtifact(battle, ArtifactType::cornucopia);
  Text from;
  bed.board->FlyMoneyAction.add([&](Ref<SceneObject> start) { from = start->name; });
  bed.frames.result(bed.board->DestroySoftBlockTask(bed.cells("0:0"), /*delay=*/600));
  EXPECT_EQ(bed.board->object().first<DestroyBlockEffect>()->object().first<Label>()->text(), "75");
  EXPECT_EQ(from, "");
  bed.frames.pass(0.15);
  EXPECT_EQ(from, "0:0");
}

// The anomaly "repair_block" mends a block. Meanwhile the player hits this block once.
TEST(BoardBlocks, ACrateThatIsHitWhileItIsMendedKeepsThatHit) {
  BoardBed bed("S1", "REP", AnomalyType::repair_block);
  bed.data->ChangeMap(bed.mapOf("S3"), "");
  bed.board->RepairBlock();
  bed.board->DamageBlocksForCell(bed.cell(1, 0));
  bed.frames.pass(2.5);
  EXPECT_EQ(shownTypes(bed), bed.mapOf("S2"));
  EXPECT_EQ(bed.shown(&BoardItem::ExtItemType), bed.markMapOf("REP"));
}

TEST(BoardAnomalies, DynamiteCountsDownAndClearsItsNeighbours) {
  BoardBed bed("D1 S3 . D3", "", AnomalyType::dynamite);
  bed.board->DynamiteDeton();
  bed.data->ChangeMap(bed.mapOf(". . . D2"), "");
  bed.board->DynamiteTick();
  EXPECT_EQ(shownTypes(bed), bed.mapOf("0 0 . D2 / 0 0"));
}

// Meteorites leave the craters "C", and drones the craters "TE".
TEST(BoardAnomalies, CratersComeAndGoWithTheMaps) {
  BoardBed bed("/ C", "", AnomalyType::meteorite);
  bed.data->ChangeMap(bed.mapOf("/ . . C . TE"), "");
  bed.frames.result(bed.board->MeteoritesTask(bed.cells("0:1,2:1")));
  EXPECT_NEAR(gameClock.game, 1, 0.06);
  bed.frames.result(bed.board->DroneTask(bed.cells("4:1,5:5")));
  EXPECT_EQ(shownTypes(bed), bed.mapOf("/ 0 . C . TE"));

  EXPECT_FALSE(bed.board->RemoveTE()) << "the map still has the drone's crater";
  bed.data->SetType(4, 1, FigureType::fire);
  EXPECT_TRUE(bed.board->RemoveTE());
  bed.refill();
  EXPECT_EQ(bed.board->Figures().size(), 35) << "only the meteorite's crater is left";
}

TEST(BoardAnomalies, FrostAndFireFollowTheMaps) {
  BoardBed bed("1 1 1", "FRZ", AnomalyType::freeze);
  bed.data->ChangeMap("", bed.markMapOf(". . FRZ FIRE"));
  bed.board->ShowFreze();
  bed.board->ShowFireBlock();
  bed.board->StartPlayerInput();
  EXPECT_EQ(bed.shown(&BoardItem::ExtItemType), bed.data->MapExt());
  EXPECT_EQ(bed.draw("0:0,2:0"), "0:0,1:0");
}

// A sail covers the upper rows of the board, and with them the only two figures that fit together ("A"). It goes
// away when the player has chained enough figures of its colour.
TEST(BoardAnomalies, TheSailCoversItsRowsUntilItsColourHasBeenChained) {
  // `weight` means the sail's width in cells. The board has only six columns, so the sail covers two whole rows.
  LoadSetting<GlobalSettingData>(
      R"({"anomaly_blockage_limit": 10, "anomaly_blockage_weight": 9, "anomaly_blockage_height": 2})");
  BoardBed bed(". . . . A A", "", AnomalyType::blockage);
  EXPECT_EQ(bed.vortices, 1);
  EXPECT_EQ(bed.draw("4:0,5:0"), "");

  // The sail goes away after ten figures of its colour. Figures of another colour don't count.
  auto sail = bed.board->object().first<BoardBlockageAnomaly>();
  bed.board->SetAnomalyChainData(FigureType::aid_kit, 10);
  for (int length : {4, 4}) bed.board->SetAnomalyChainData(sail->Target(), length);
  EXPECT_TRUE(bed.board->IsBlockageAnomaly());
  bed.board->SetAnomalyChainData(sail->Target(), 3);

  // The server's answer has new figures for the whole board.
  auto answer = make<BattleStepPack>();
  answer->ret_map = bed.mapOf("K K");
  auto refill = bed.frames.result(bed.board->SetAnomalyBlockageTask(answer, {}));
  bed.frames.result(refill.wait());
  bed.board->StartPlayerInput();
  EXPECT_EQ(shownTypes(bed), answer->ret_map);
  EXPECT_EQ(bed.draw("0:0,1:0"), "0:0,1:0");
}

TEST(BoardBoosters, WhirlwindAndPaintBringTheNewMapAndLeaveTheDarkDimmed) {
  BoardBed bed("F1", "", AnomalyType::flashlight);
  bed.board->DamageBlocksForCell(bed.cell(1, 0));
  bed.data->ChangeMap(bed.mapOf("F0 A A"), "");
  Command whirled;
  bed.board->PlayBoosterVortex(whirled);
  bed.frames.result(whirled.wait());
  EXPECT_NEAR(gameClock.game, 0.7, 0.05);
  EXPECT_TRUE(bed.board->DisableInputs && bed.figure(1, 0)->IsDimmed() && !bed.figure(2, 0)->IsDimmed());

  bed.data->ChangeMap(bed.mapOf("F0 K K"), "");
  bed.frames.result(bed.board->PaintBoardFiguresTask());
  EXPECT_EQ(shownTypes(bed), bed.data->Map());
  EXPECT_TRUE(!bed.board->DisableInputs && bed.figure(1, 0)->IsDimmed());
}

TEST(BoardColors, AnUnknownPlaceTakesThoseOfTheDefault) {
  LoadSetting<LocationSettingData>(R"({"location_colors": [{"location_key": "default", "color_key": "red"}],
                                       "color_keys": [{"color_key": "red", "Open": "FF0000"}]})");
  BoardBed bed("");
  bed.board->SetColors("nowhere");
  EXPECT_EQ(bed.cell(3, 4).object().first<Image>()->color(), (Color{1, 0, 0, 1}));
}
}  // namespace
