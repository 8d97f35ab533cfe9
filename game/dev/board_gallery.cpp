#include "game/dev/board_gallery.h"

#include "engine/draw/screen.h"
#include "engine/draw/sprite.h"
#include "engine/ui/ref_helpers.h"
#include "game/battle/battle_answers.h"
#include "game/battle/battle_send_server_data.h"
#include "game/battle/match/battle_camera.h"
#include "game/battle/match/battle_match.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/board/chain/chain_views.h"
#include "game/board/fighters/battle_character_data.h"
#include "game/board/fighters/character_controller.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/text/json_localization.h"

DESCRIBE_COMPONENT(BoardGallery);

namespace {
using enum FigureType;
using Ext = ExtBlockType;

// A board without blocks: the numbers 1 to 5 are the coloured figures.
constexpr const char* coloredFigures = "1,3,4,2,5,1,4,2,2,3,4,4,2,5,1,2,3,5,4,1,5,2,1,3,3,4,2,5,1,5,1,4,1,3,4,2";

// The figures of an ordinary board, with a few soft blocks (S1 to S3).
constexpr const char* ordinaryBoard = "1,3,4,5,1,4,4,2,2,S1,4,5,2,5,1,2,3,3,3,1,5,2,1,S2,1,S3,2,4,5,1,5,4,1,3,4,3";

// A board that shows all ordinary figures and blocks, and the marks for its cells. A mark is what a cell has
// besides its figure. The crates (S1 to S6) stand in a row, from the weakest to the strongest. Below them are
// figures that the player can chain to break the crates.
constexpr const char* allBlocks = "H,4,X5,X9,4,H,S1,S2,S3,S4,S5,S6,2,2,2,2,2,2,1,5,3,1,5,3,R,S2,4,A,S3,S1,H,3,1,5,4,H";
constexpr const char* allMarks = "0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,SP,MINE,0,SB,GO";

// The gallery shows a board outside a battle, for example with an anomaly (a special rule of a battle). It puts the
// blocks of the anomaly onto these cells. Some anomalies have two kinds of blocks, and need other cells for the
// second kind.
constexpr const char* threeCells = "1:1,4:2,2:4";
constexpr const char* threeOtherCells = "0:3,3:1,5:4";
constexpr const char* fourCells = "1:1,4:2,2:4,4:5";
constexpr const char* fourOtherCells = "0:3,3:1,5:4,1:5";
constexpr const char* threeNeighbours = "3:3,4:3,4:4";  // can be chained
constexpr const char* sixCells = "1:1,4:2,2:4,0:3,3:1,5:4";
constexpr CellPosition besideFlashlight{4, 1};
constexpr int barValue = 8;  // fills the bars in part
constexpr uint64_t coinsInGoldenBlock = 17;
constexpr int hammerDelay = 300;               // milliseconds
constexpr uint64_t explosionsToKnockOut = 10;  // each explosion of dynamite takes a tenth of the full health

// If BoardData::ChangeMap() gets this text for the marks, the cells keep their marks.
constexpr const char* keepMarks = "";

List<CellPosition> CellsOf(const Text& text) { return GameHelper::FromStringToVector(text); }
}  // namespace

// Carries out a step of a journey: `do board dynamite` passes "dynamite", the name of an anomaly, and opens a board
// with it. All other words do something with the open board.
void BoardGallery::Order(const Text& order) {
  bool isAnomaly = enumTable(AnomalyType()).find(order) != nullptr;
  if (isAnomaly) return Open(enumOf<AnomalyType>(order));

  auto gallery = Screen::current().canvas().first<BoardGallery>();
  if (!gallery) throw std::runtime_error("no board is open for " + order);

  if (order == "close") gallery->object().destroy();
  else if (order == "act") run(gallery->PlayAnomaly());
  else if (order == "guide") gallery->SuggestChain();
  else if (order == "blocks") gallery->ShowAllBlocks();
  else run(gallery->PlayBooster(order));
}

void BoardGallery::Open(AnomalyType anomaly) {
  auto& canvas = Screen::current().canvas();
  auto oldGallery = canvas.first<BoardGallery>();
  if (oldGallery) oldGallery->object().destroy();

  auto object = Template("Prefabs/Dev/BoardGallery").instantiate(canvas);
  object->moveFirst();  // so that journeys find this board, and not the one of the battle behind it
  object->get<BoardGallery>()->Init(anomaly);

  auto battle = canvas.first<BattleMatchPopup>();
  if (battle) battle->HideTurn();  // otherwise, "Your turn" would stand above this board, too
}

void BoardGallery::Init(AnomalyType anomaly) {
  _anomaly = anomaly;
  ShowBar();

  _data->ChangeMap(coloredFigures, keepMarks);
  PutStart();
  _board->Initialize(_data, anomaly, GameSetting::Board(),
                     [this](FigureChain chain) { start(Play(std::move(chain))); });

  // Choose the artifact "cornucopia", so that coins fly out of golden crates.
  BattleData battle;
  battle.gold_coins = coinsInGoldenBlock;
  _board->SetArtifact(battle, ArtifactType::cornucopia);
  _board->AnomalyActedAction.add(_anomalyRule.get(), &AnomalyRule::ShowNews);

  _flight =
      makeObject<ChainController>(/*player=*/nullptr, _board, GameSetting::Chain(), _glove, _board->FlyContainer());
  _board->SetLockFieldRandom(anomaly == AnomalyType::force_field);
  _board->StartPlayerInput();
}

// Some anomalies have a bar that fills during the battle, and the others have a rule. Shows what `_anomaly` has.
void BoardGallery::ShowBar() {
  _radiationBar->Init(/*isVisible=*/_anomaly == AnomalyType::radiation);
  _securityBar->Init(/*isVisible=*/_anomaly == AnomalyType::security_system);
  _mutantBar->Init(/*isVisible=*/_anomaly == AnomalyType::super_mutant);

  _radiationBar->SetValue(barValue);
  _securityBar->SetValue(barValue);
  _mutantBar->SetValue(barValue);

  _anomalyRule->Init(_anomaly);
  LeaveRoomForBar();
}

// Moves the fighters up, so that the bar or the rule doesn't hide their feet.
void BoardGallery::LeaveRoomForBar() {
  auto& camera = BattleCamera::Instance();
  camera.LeaveRoomForBars(HasBar() ? 2 : _anomalyRule->LineCount());
  camera.JumpToFighters();
}

bool BoardGallery::HasBar() const { return isShown(_radiationBar) || isShown(_securityBar) || isShown(_mutantBar); }

void BoardGallery::PutFigures(const Text& places, FigureType type, ExtBlockType mark) {
  for (auto at : CellsOf(places)) _data->SetType(at.x, at.y, type);
  PutMarks(places, mark);
}

void BoardGallery::PutMarks(const Text& places, ExtBlockType mark) {
  for (auto at : CellsOf(places)) _data->SetExtType(at.x, at.y, mark);
}

// Puts the figures and marks that belong to `_anomaly` onto the board.
void BoardGallery::PutStart() {
  switch (_anomaly) {
    case AnomalyType::none: _data->ChangeMap(ordinaryBoard, keepMarks); break;
    case AnomalyType::freeze: PutMarks(fourCells, Ext::freeze); break;
    case AnomalyType::radiation:
      PutMarks(threeCells, Ext::radiation);
      PutFigures(threeNeighbours, rad_tablet);
      break;
    case AnomalyType::security_system:
      PutFigures(threeCells, soft_block_2);
      PutFigures(threeNeighbours, keyboard);
      break;
    case AnomalyType::rockfall: PutFigures(fourCells, stone); break;
    case AnomalyType::flashlight: PutFigures("1:4,4:2", flash_light_1); break;
    case AnomalyType::zombie_hand: PutFigures(fourCells, soft_block_1, Ext::zombie_hand); break;
    case AnomalyType::virus:
      PutFigures(threeCells, soft_block_2, Ext::virus);
      PutFigures(threeNeighbours, flask_rage);
      break;
    case AnomalyType::super_mutant:
      PutMarks(threeCells, Ext::zombie_crystal);
      PutFigures(threeNeighbours, mut_tablet);
      break;
    case AnomalyType::volcano: PutFigures("2:5,3:5", volcano); break;
    case AnomalyType::lava:
      PutFigures(threeCells, soft_block_2, Ext::lava_block);
      PutMarks(fourOtherCells, Ext::lava_crater);
      break;
    case AnomalyType::ashes: PutFigures(threeCells, soft_block_1, Ext::ashes); break;
    case AnomalyType::repair_block:
      PutFigures(fourCells, soft_block_3, Ext::repair);
      PutFigures("1:1", soft_block_1, Ext::repair);
      break;
    case AnomalyType::turret: PutMarks(threeCells, Ext::ammo); break;
    case AnomalyType::dynamite: PutFigures("1:4", dynamit_1); break;
    case AnomalyType::meteorite:
    case AnomalyType::force_field:
    case AnomalyType::antigravity:
    case AnomalyType::blockage: break;  // these begin with ordinary figures
  }
}

Task<> BoardGallery::Play(FigureChain chain) {
  co_await _flight->OnChainSendedTask(chain, chain.front()->ItemType);
  co_await Refill();
}

// Fills the board with figures again, as after each move of a battle.
Task<> BoardGallery::Refill() {
  Text noMarks(boardSide * boardSide - 1, ',');  // 35 commas, which separate 36 empty codes
  _data->ChangeMap(coloredFigures, noMarks);

  Command landed;
  _board->UpdateBoard(landed);
  co_await landed;
  if (_board) _board->StartPlayerInput();
}

// Plays the effect of the anomaly, and then fills the board with figures again.
Task<> BoardGallery::PlayAnomaly() {
  co_await PlayEffect();
  if (_board) co_await Refill();  // the gallery may have been closed during the effect
}

// Puts the blocks of the anomaly's effect into the data of the board. As in a battle, the data changes first, and
// the effect then shows the change.
void BoardGallery::PutBlocksForEffect() {
  switch (_anomaly) {
    case AnomalyType::meteorite: return PutFigures(threeCells, crater);
    case AnomalyType::security_system: return PutFigures(threeOtherCells, crater_drone);
    case AnomalyType::volcano: return PutMarks(sixCells, Ext::fire);
    case AnomalyType::repair_block: return PutFigures(fourCells, soft_block_3, Ext::repair);
    default: return;
  }
}

// Plays the effect of the anomaly on the board, for example the eruption of the volcano.
Task<> BoardGallery::PlayEffect() {
  PutBlocksForEffect();
  switch (_anomaly) {
    case AnomalyType::meteorite: co_await _board->MeteoritesTask(CellsOf(threeCells)); break;
    case AnomalyType::security_system:
      _securityBar->SetValue(AppSettings::Global()->anomaly_secsys_noise_limit);
      co_await _board->DroneTask(CellsOf(threeOtherCells));
      if (_board) _securityBar->SetValue(0);
      break;
    case AnomalyType::volcano:
      _board->Eruption();
      _board->ShowFireBlock();
      break;
    case AnomalyType::blockage: co_await UncoverBoard(); break;
    case AnomalyType::repair_block: _board->RepairBlock(); break;
    case AnomalyType::flashlight:
      // Breaks the lantern, as a chain beside it does.
      _board->DamageBlocksForCell(*_board->GetCell(besideFlashlight));
      break;
    case AnomalyType::dynamite:
      _board->DynamiteDeton();
      HurtFighter();
      break;
    default: break;
  }
}

// Takes health from the player's fighter, as an explosion of dynamite does. Does nothing if there is no battle
// behind the gallery.
void BoardGallery::HurtFighter() {
  const Ref<BattleMatch>& match = BattleMatch::Instance;
  if (!match) return;

  const auto& fighter = *match->Player()->CharacterData;
  uint64_t highestDamage = fighter.Hitpoint() - 1;  // so that he survives
  uint64_t damage = std::min(fighter.hitpointMax / explosionsToKnockOut, highestDamage);
  uint64_t healthLeft = fighter.Hitpoint() - damage;
  start(match->AnomalyHitPlayer(healthLeft, AnomalyType::dynamite));
}

// Removes the sail that covers a corner of the board in the anomaly "blockage". In a battle, the sail disappears
// when the player has chained enough figures of a certain colour. So tell the board that he has chained many
// figures of each colour.
Task<> BoardGallery::UncoverBoard() {
  constexpr int allFigures = boardSide * boardSide;
  for (auto color : {fire, ice, poison, electro, beast}) _board->SetAnomalyChainData(color, allFigures);

  auto noNewMap = make<BattleStepPack>();
  co_await _board->SetAnomalyBlockageTask(noNewMap, {});
}

// Plays the effect of a booster on the open board.
Task<> BoardGallery::PlayBooster(Text booster) {
  if (booster == "clock") {
    _board->PlayBoosterClock();
  } else if (booster == "vortex") {
    // Put a new figure into each cell. The marks of the cells, such as ice, stay as they are.
    _data->ChangeMap(coloredFigures, keepMarks);
    _board->PlayBoosterVortex();  // shows the new figures
  } else if (booster == "paint") {
    RecolourFiguresInData();
    co_await _board->PaintBoardFiguresTask();  // shows the new colours
  } else if (booster == "hammer") {
    co_await _board->HitSoftBlockTask(hammerDelay, {allCells.begin(), allCells.end()});
    if (_board) co_await Refill();  // the hammer leaves empty cells
  }
}

// In a battle, the server chooses the new colours of the booster "paint". Here, fire becomes poison.
void BoardGallery::RecolourFiguresInData() {
  for (CellPosition at : allCells) {
    auto figure = _board->GetCell(at)->Item<Figure>();
    if (figure && figure->ItemType == fire) _data->SetType(at.x, at.y, poison);
  }
}

// Shows a board with all ordinary blocks. The plate above the board explains the crates.
void BoardGallery::ShowAllBlocks() {
  _anomalyRule->SetSign(Sprite("blocks/crate_2"));
  _anomalyRule->Show(JsonLocalization::Localize("Anomaly.act.none"));  // without an anomaly, the text is about crates
  LeaveRoomForBar();

  for (CellPosition at : allCells) _board->GetCell(at)->ClearItem();
  _data->ChangeMap(allBlocks, allMarks);
  _board->CreateBoard();

  // The new board announces its bonus figures. Hide that, because it distracts from the crates.
  auto announcement = _board->object().first<FigureBonusEffect>();
  if (announcement) announcement->object().setActive(false);
}

// Shows the hand that suggests a chain to new players. The hand disappears when the player begins to draw.
void BoardGallery::SuggestChain() {
  auto chain = _board->FindChainCount(_board->GetSettings().HelpMaxChainLength);
  _guide = makeObject<GuideFigureSelectorController>(*_board);
  _guide->SetFigures(chain);
  _board->SetGuideFigure(chain, *_guide);
  _board->StartGuideHand(chain);
  _board->ClickDownAction.replace(this, [this] { _board->StopGuideHand(); });
}
