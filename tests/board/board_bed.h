// The test bed for the board: it shows a Board without a battle around it, draws chains on it by touch, and
// records the chains that the board sends.
//
//   BoardBed bed("1 1 1 / S1");                           // three figures of one colour, with a block below
//   EXPECT_EQ(bed.draw("0:0,1:0,2:0"), "0:0,1:0,2:0");    // the board has sent this chain, and waits
//   bed.fly("0:0,1:0,2:0");                               // as if the server had accepted it: the figures leave
//   bed.refill();                                         // new figures fall into the gaps
//
// "2:0" is the cell in column 2 and row 0. Both are counted from the upper left corner.
//
// Maps consist of the server's codes. "1" to "5" are the colours of figures, and "S1" is a block that one hit
// destroys. A second map has marks, which lie on figures: "FRZ" freezes one. game/board/grid/game_helper.cpp
// lists all codes.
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
  Keep<ChainController> flight =  // lets the figures of a chain leave the board, see fly()
      makeObject<ChainController>(nullptr, board, GameSetting::Chain(), nullptr, board->FlyContainer());
  List<Text> sent;  // the chains that the board has sent
  int vortices = 0;  // how often the board has asked for new figures, because no chain was left

  // Returns a map as the server sends it. In `rows`, spaces separate the cells and "/" separates the rows, for
  // example "1 1 / . S1". Cells that are "." or left out get figures that form no chain. In a map of marks, they
  // stay empty.
  static Text mapOf(const Text& rows, bool isOfMarks = false) {
    CellGrid<Text> codes;
    for (auto at : allCells) codes[at] = isOfMarks ? "0" : std::to_string(1 + (at.x + 2 * at.y) % 5);

    std::istringstream words(rows);
    CellPosition at;
    Text word;
    while (words >> word) {
      if (word == "/") {
        at = {0, at.y + 1};
        continue;
      }
      if (word != ".") codes[at] = word;
      at = at + CellPosition{1, 0};
    }

    Text map;
    for (const auto& code : codes) {
      if (!map.empty()) map += ",";
      map += code;
    }
    return map;
  }

  // `rows` and `marks` are written as for mapOf, or are whole maps of the server, which have commas.
  explicit BoardBed(const Text& rows, const Text& marks = "", AnomalyType anomaly = AnomalyType::none) {
    Text figureMap = rows.contains(',') ? rows : mapOf(rows);
    Text markMap = marks.contains(',') ? marks : mapOf(marks, /*isOfMarks=*/true);
    data->Init(figureMap, markMap);
    board->Initialize(data, anomaly, GameSetting::Board(),
                      [this](FigureChain chain) { sent.push_back(GameHelper::FromChainToString(chain)); });
    board->AutoVortexAction.add([this] { ++vortices; });
    board->StartPlayerInput();
    frames.run(1);
  }

  static List<CellPosition> cells(const Text& text) { return GameHelper::FromStringToVector(text); }
  Cell& cell(int x, int y) const { return *board->GetCell(x, y); }
  Ref<Figure> figure(int x, int y) const { return cell(x, y).OpenFigure(); }
  // Returns the middle of a cell on the screen.
  Vec2 pixels(CellPosition at) const {
    return Screen::current().toPixels(board->GetCell(at)->object().worldPosition());
  }

  // Presses the first cell of the path, then moves the finger from cell to cell. The finger stays down.
  void hold(const Text& path) const {
    input.press(pixels(cells(path).front()));
    for (auto at : cells(path)) input.move(pixels(at));
  }
  // Draws a whole chain. Returns what the board has sent for it, or an empty text.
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
  // Plays a chain that the server has accepted, until its figures have left the board.
  void fly(const Text& path) { frames.result(flight->OnChainSendedTask(chain(path), FigureType::fire)); }
  // Lets new figures fall, and waits until they have landed.
  void refill() {
    Command landed;
    board->UpdateBoard(landed);
    frames.result(landed.wait());
  }

  // Returns one field of all items on the board, as a map like the server's.
  template <class Type>
  Text shown(Type BoardItem::* field) const {
    CellGrid<Type> grid(Type::none);
    for (auto at : allCells) {
      auto cell = board->GetCell(at);
      auto item = cell->ContainedItem;
      if (item) {
        grid[at] = *item.*field;
        continue;
      }

      // In the server's map of figures, a closed cell counts as a block.
      if constexpr (std::same_as<Type, FigureType>) {
        if (!cell->IsOpen) grid[at] = Type::hard_block;
      }
    }
    return GameHelper::MapToString(grid);
  }
};
