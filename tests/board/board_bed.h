// A board on the screen by itself, a finger for it, and what it has sent.
#pragma once
#include <gtest/gtest.h>

#include "engine/ui/input.h"
#include "game/board/chain/chain_controller.h"
#include "game/board/grid/board.h"
#include "game/config/assets/game_setting.h"
#include "tests/frames.h"

struct BoardBed {
  Frames frames;
  Ptr<BoardData> data = make<BoardData>();
  Ref<Board> board = Template("Prefabs/Board/Board").instantiate(Screen::current().canvas())->get<Board>();
  Keep<ChainController> flight =
      makeObject<ChainController>(nullptr, board, GameSetting::Chain(), nullptr, board->FlyContainer());
  List<Text> sent;
  int vortices = 0;

  // Rows are written with spaces between their cells and "/" between each other; what is left out has no two alike side
  // by side.
  static Text mapOf(const Text& rows, bool isOverlay = false) {
    CellGrid<Text> codes;
    for (auto at : allCells) codes[at] = isOverlay ? "0" : std::to_string(1 + (at.x + 2 * at.y) % 5);
    std::istringstream words(rows);
    CellPosition at;
    for (Text word; words >> word; at = word == "/" ? CellPosition{0, at.y + 1} : at + CellPosition{1, 0})
      if (word != "/" && word != ".") codes[at] = word;
    Text map;
    for (const auto& code : codes) map += (map.empty() ? "" : ",") + code;
    return map;
  }

  explicit BoardBed(const Text& rows, const Text& marks = "", AnomalyType anomaly = AnomalyType::none) {
    data->Init(rows.contains(',') ? rows : mapOf(rows), marks.contains(',') ? marks : mapOf(marks, true));
    board->Initialize(data, anomaly, GameSetting::Board(),
                      [this](FigureChain chain) { sent.push_back(GameHelper::FromChainToString(chain)); });
    board->AutoVortexAction.add([this] { ++vortices; });
    board->StartPlayerInput();
    frames.run(1);
  }

  static List<CellPosition> cells(const Text& text) { return GameHelper::FromStringToVector(text); }
  Cell& cell(int x, int y) const { return *board->GetCell(x, y); }
  Ref<Figure> figure(int x, int y) const { return cell(x, y).OpenFigure(); }
  Vec2 pixels(CellPosition at) const {
    return Screen::current().toPixels(board->GetCell(at)->object().worldPosition());
  }

  // Presses on the first cell and moves to each of the others in one jump.
  void hold(const Text& path) const {
    input.press(pixels(cells(path).front()));
    for (auto at : cells(path)) input.move(pixels(at));
  }
  Text draw(const Text& path) {
    sent.clear();
    hold(path);
    input.release(pixels(cells(path).back()));
    return sent.empty() ? "" : sent.back();
  }

  FigureChain chain(const Text& path) const {
    FigureChain figures;
    for (auto at : cells(path)) figures.insert(figures.begin(), figure(at.x, at.y));
    return figures;
  }
  void fly(const Text& path) { frames.result(flight->OnChainSendedTask(chain(path), FigureType::fire)); }
  void refill() {
    Command landed;
    board->UpdateBoard(landed);
    frames.result(landed.wait());
  }

  // What the board shows, written like the server's maps.
  template <class Type>
  Text shown(Type BoardItem::* field) const {
    CellGrid<Type> grid(Type::none);
    for (auto at : allCells)
      if (auto item = board->GetCell(at)->ContainedItem) grid[at] = *item.*field;
      else if constexpr (std::same_as<Type, FigureType>)
        grid[at] = board->GetCell(at)->IsOpen ? Type::none : Type::hard_block;
    return GameHelper::MapToString(grid);
  }
};
