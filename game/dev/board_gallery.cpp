#include "game/dev/board_gallery.h"

#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "game/battle/battle_answers.h"
#include "game/battle/battle_send_server_data.h"
#include "game/config/assets/game_setting.h"
#include "game/config/text/localize_key.h"

DESCRIBE_COMPONENT(BoardGallery);

namespace {
using enum FigureType;
using Ext = ExtBlockType;
constexpr const char* colors = "1,3,4,2,5,1,4,2,2,3,4,4,2,5,1,2,3,5,4,1,5,2,1,3,3,4,2,5,1,5,1,4,1,3,4,2";
constexpr const char* spread = "1:1,4:2,2:4";
constexpr const char* others = "0:3,3:1,5:4";
constexpr uint64_t coinsInGoldenBlock = 17;
constexpr int hammerDelay = 300;  // milliseconds

List<CellPosition> CellsOf(const Text& text) { return GameHelper::FromStringToVector(text); }
}  // namespace

void BoardGallery::Order(const Text& order) {
  auto& canvas = Screen::current().canvas();
  auto gallery = canvas.first<BoardGallery>();

  bool isAnomaly = enumTable(AnomalyType()).find(order) != nullptr;
  if (!isAnomaly) return run(order == "act" ? gallery->Act() : gallery->Boost(order));

  if (gallery) gallery->object().destroy();
  auto object = Template("Prefabs/Dev/BoardGallery").instantiate(canvas);
  object->moveFirst();  // so that journeys find this board, and not the one of the battle behind it
  object->get<BoardGallery>()->Init(enumOf<AnomalyType>(order));
}

void BoardGallery::Init(AnomalyType anomaly) {
  _anomaly = anomaly;
  _nameText->setText(LocalizeKey::GetAnomalyName(nameOf(anomaly)));
  _infoPanel->setActive(anomaly != AnomalyType::none);
  _infoText->setText(LocalizeKey::GetAnomalyInfo(nameOf(anomaly)));
  _data->Init(colors, "");
  PutStart();
  _board->Initialize(_data, anomaly, GameSetting::Board(),
                     [this](FigureChain chain) { start(Play(std::move(chain))); });

  BattleData battle;
  battle.gold_coins = coinsInGoldenBlock;
  _board->SetArtifact(battle, ArtifactType::cornucopia);

  _flight = makeObject<ChainController>(nullptr, _board, GameSetting::Chain(), _glove, _board->FlyContainer());
  _board->SetLockFieldRandom(anomaly == AnomalyType::force_field);
  _board->StartPlayerInput();
}

void BoardGallery::Put(const Text& cells, FigureType type, ExtBlockType mark) {
  for (auto at : CellsOf(cells)) _data->SetType(at.x, at.y, type);
  Mark(cells, mark);
}

void BoardGallery::Mark(const Text& cells, ExtBlockType mark) {
  for (auto at : CellsOf(cells)) _data->SetExtType(at.x, at.y, mark);
}

// Puts onto the board what the anomaly needs.
void BoardGallery::PutStart() {
  switch (_anomaly) {
    case AnomalyType::none:
      _data->ChangeMap("H,3,4,X5,X9,H,R,2,2,S1,4,S2,2,S3,1,2,S4,A,S5,1,5,2,1,S6,3,S2,2,S3,1,5,H,4,S1,3,4,H",
                       "0,0,MINE,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,SP,0,SB,0,0,0,0,GO");
      break;
    case AnomalyType::freeze: Mark(spread, Ext::freeze); break;
    case AnomalyType::radiation:
      Mark(spread, Ext::radiation);
      Put(others, rad_tablet);
      break;
    case AnomalyType::security_system:
      Put(spread, soft_block_2);
      Put("0:0,5:0", keyboard);
      break;
    case AnomalyType::rockfall: Put(spread, stone); break;
    case AnomalyType::flashlight: Put("1:4,4:2", flash_light_1); break;
    case AnomalyType::zombie_hand: Put(spread, soft_block_1, Ext::zombie_hand); break;
    case AnomalyType::virus:
      Put(spread, soft_block_2, Ext::virus);
      Put(others, flask_rage);
      break;
    case AnomalyType::super_mutant:
      Mark(spread, Ext::zombie_crystal);
      Put(others, mut_tablet);
      break;
    case AnomalyType::volcano: Put("2:5,3:5", volcano); break;
    case AnomalyType::lava:
      Put(spread, soft_block_2, Ext::lava_block);
      Mark(others, Ext::lava_crater);
      break;
    case AnomalyType::ashes: Put(spread, soft_block_1, Ext::ashes); break;
    case AnomalyType::repair_block:
      Put(spread, soft_block_3, Ext::repair);
      Put("1:1", soft_block_1, Ext::repair);
      break;
    case AnomalyType::turret: Mark(spread, Ext::ammo); break;
    case AnomalyType::dynamite:
      Put("1:4", dynamit_1);
      Put("4:2", dynamit_3);
      break;
    case AnomalyType::meteorite:
    case AnomalyType::force_field:
    case AnomalyType::antigravity:
    case AnomalyType::blockage: break;
  }
}

Task<> BoardGallery::Play(FigureChain chain) {
  co_await _flight->OnChainSendedTask(chain, chain.front()->ItemType);
  co_await Refill();
}

Task<> BoardGallery::Refill() {
  Text noMarks(boardSide * boardSide - 1, ',');  // 36 empty codes
  _data->ChangeMap(colors, noMarks);

  Command landed;
  _board->UpdateBoard(landed);
  co_await landed;
  if (_board) _board->StartPlayerInput();
}

Task<> BoardGallery::Act() {
  switch (_anomaly) {
    case AnomalyType::meteorite:
      Put(spread, crater);
      co_await _board->MeteoritesTask(CellsOf(spread));
      break;
    case AnomalyType::security_system:
      Put(others, crater_drone);
      co_await _board->DroneTask(CellsOf(others));
      break;
    case AnomalyType::volcano:
      Mark(spread, Ext::fire);
      _board->Eruption();
      _board->ShowFireBlock();
      break;
    case AnomalyType::blockage:
      for (auto color : {fire, ice, poison, electro, beast}) _board->SetAnomalyChainData(color, boardSide * boardSide);
      co_await _board->SetAnomalyBlockageTask(make<BattleStepPack>(), {});
      break;
    case AnomalyType::repair_block:
      Put(spread, soft_block_3, Ext::repair);
      _board->RepairBlock();
      break;
    case AnomalyType::flashlight: _board->DamageBlocksForCell(*_board->GetCell(4, 1)); break;
    case AnomalyType::dynamite: _board->DynamiteDeton(); break;
    default: break;
  }
  if (_board) co_await Refill();
}

Task<> BoardGallery::Boost(Text booster) {
  if (booster == "clock") {
    _board->PlayBoosterClock();
  } else if (booster == "vortex") {
    _data->ChangeMap(colors, "");
    _board->PlayBoosterVortex();
  } else if (booster == "paint") {
    Put(others, poison);
    co_await _board->PaintBoardFiguresTask();
  } else if (booster == "hammer") {
    co_await _board->HitSoftBlockTask(hammerDelay, {allCells.begin(), allCells.end()});
    if (_board) co_await Refill();
  } else if (booster == "guide") {
    auto chain = _board->FindChainCount(_board->GetSettings().HelpMaxChainLength);
    _guide = makeObject<GuideFigureSelectorController>(*_board);
    _guide->SetFigures(chain);
    _board->SetGuideFigure(chain, *_guide);
    _board->StartGuideHand(chain);
  }
}
