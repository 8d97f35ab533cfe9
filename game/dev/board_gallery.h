// Shows a board of its own, to look at blocks and anomalies. You can draw chains, which fly to the top of the screen.
// Journeys open it by `do board dynamite`. If a battle is open, its fighters can be seen above the board.
#pragma once
#include "game/board/chain/chain_controller.h"
#include "game/board/grid/board.h"

class BoardGallery : public Component {
 public:
  COMPONENT(BoardGallery, Component);

  // The name of an anomaly opens the board of that anomaly, and `none` a board with all ordinary blocks. For the open
  // board, `act` starts the anomaly's attack; `hammer`, `paint`, `vortex`, `clock` and `guide` show these.
  static void Order(const Text& order);

 private:
  void Init(AnomalyType anomaly);
  void Put(const Text& cells, FigureType type, ExtBlockType mark = ExtBlockType::none);
  void Mark(const Text& cells, ExtBlockType mark);
  void PutStart();
  Task<> Play(FigureChain chain);
  Task<> Act();
  Task<> Boost(Text booster);
  Task<> Refill();

  REQUIRED_FIELD(_board, Ref<Board>);
  REQUIRED_FIELD(_glove, Ref<SceneObject>);
  REQUIRED_FIELD(_infoPanel, Ref<SceneObject>);
  REQUIRED_FIELD(_nameText, Ref<Label>);
  REQUIRED_FIELD(_infoText, Ref<Label>);
  AnomalyType _anomaly = AnomalyType::none;
  Ptr<BoardData> _data = make<BoardData>();
  Keep<ChainController> _flight;
  Keep<GuideFigureSelectorController> _guide;
};
