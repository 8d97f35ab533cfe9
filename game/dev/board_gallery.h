// Shows a board outside a battle, so that you can look at its blocks, and at anomalies. (An anomaly is a special
// rule of a battle.) You can draw chains, which fly to the top of the screen. If a battle is open, you see its
// fighters above the board. Use the board in journeys, which are scripted runs of the game:
//
//   do board dynamite      opens the board of the anomaly `dynamite`
//   do board act           plays the effect of this anomaly on the open board
//   do board hammer        plays the effect of the booster `hammer`; also `paint`, `vortex` and `clock`
//   do board guide         shows the hand that suggests a chain to new players
//   do board none          opens an ordinary board
//   do board blocks        shows all ordinary blocks on the open board
//   do board close         removes the board
#pragma once
#include "game/battle/boosters/battle_bars.h"
#include "game/board/chain/chain_controller.h"
#include "game/board/grid/board.h"

class BoardGallery : public Component {
 public:
  COMPONENT(BoardGallery, Component);

  static void Order(const Text& order);        // "dynamite", "act" and so on, as above

 private:
  static void Open(AnomalyType anomaly);
  void Init(AnomalyType anomaly);
  // These functions put a figure or a mark onto some cells: "1:1,4:2". A mark is what a cell has besides its
  // figure, such as ice.
  void PutFigures(const Text& cells, FigureType type, ExtBlockType mark = ExtBlockType::none);
  void PutMarks(const Text& cells, ExtBlockType mark);
  void PutStart();
  void ShowBar();
  void LeaveRoomForBar();
  bool HasBar() const;
  Task<> Play(FigureChain chain);
  Task<> PlayAnomaly();
  void PutBlocksForEffect();
  Task<> PlayEffect();
  void HurtFighter();
  Task<> UncoverBoard();
  Task<> PlayBooster(Text booster);
  void RecolourFiguresInData();
  void ShowAllBlocks();
  void SuggestChain();
  Task<> Refill();

  REQUIRED_FIELD(_board, Ref<Board>);
  REQUIRED_FIELD(_glove, Ref<SceneObject>);
  REQUIRED_FIELD(_radiationBar, Ref<RadiationBar>);
  REQUIRED_FIELD(_securityBar, Ref<SecurityBar>);
  REQUIRED_FIELD(_mutantBar, Ref<MutantBar>);
  REQUIRED_FIELD(_anomalyRule, Ref<AnomalyRule>);
  AnomalyType _anomaly = AnomalyType::none;
  Ptr<BoardData> _data = make<BoardData>();
  Keep<ChainController> _flight;               // lets the figures of a drawn chain fly to the top
  Keep<GuideFigureSelectorController> _guide;  // the hand that suggests a chain
};
