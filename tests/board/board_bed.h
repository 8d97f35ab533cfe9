// The test bed for the board. It shows a Board without a battle around it, draws chains on it by touch, and
// records the chains that the board would send to the server.
//
//   BoardBed bed("1 1 1 / S1");                           // three figures of one colour, with a block below
//   EXPECT_EQ(bed.draw("0:0,1:0,2:0"), "0:0,1:0,2:0");    // the player draws a chain, and the board sends it
//   bed.fly("0:0,1:0,2:0");                               // the server has accepted the chain: the figures leave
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
  Keep<ChainController> flight =  // removes the figures of a chain from the board, see fly()
      makeObject<ChainController>(nullptr, board, GameSetting::Chain(), nullptr, board->FlyContainer());
  List<Text> sent;  // the chains that the board has sent
  int vortices = 0;  // how often the board has asked for new figures, because no chain was left

  // `rows` has the codes of the first cells, for example "1 1 1 / S1", see mapOf(). A text with commas is a whole map
  // as the server sends it. Both hold for `marks`, too.
  explicit BoardBed(const Text& rows, const Text& marks = "", AnomalyType anomaly = AnomalyType::none) {
    Text figureMap = rows.contains(',') ? rows : mapOf(rows);
    Text markMap = marks.contains(',') ? marks : markMapOf(marks);
    data->ChangeMap(figureMap, markMap);
    board->Initialize(data, anomaly, GameSetting::Board(),
                      [this](FigureChain chain) { sent.push_back(GameHelper::FromChainToString(chain)); });
    board->AutoVortexAction.add([this] { ++vortices; });
    board->StartPlayerInput();
    frames.run(1);
  }

  // Returns a map of figures and blocks as the server sends it. `rows` has the codes of the cells, with "/"
  // between the rows. For example, "1 1 / . S1" has two figures of colour 1 and a soft block. Cells that are "."
  // or left out get figures that form no chain.
  static Text mapOf(const Text& rows) {
    CellGrid<Text> codes;
    for (auto at : allCells) {
      int colour = 1 + (at.x + 2 * at.y) % 5;  // all neighbours have other colours, also diagonally
      codes[at] = std::to_string(colour);
    }
    return withCells(codes, rows);
  }
  // Returns a map of marks, such as "MINE" for a mine. Cells that are "." or left out get no mark.
  static Text markMapOf(const Text& rows) { return withCells(CellGrid<Text>("0"), rows); }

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

  // Returns the figures on this path, the last one first. The board passes chains in this order.
  FigureChain chain(const Text& path) const {
    FigureChain figures;
    for (auto at : cells(path)) figures.push_back(figure(at.x, at.y));
    std::ranges::reverse(figures);
    return figures;
  }
  // Lets the figures of a chain leave the board, as they do when the server has accepted the chain.
  void fly(const Text& path) { frames.result(flight->OnChainSendedTask(chain(path), FigureType::fire)); }
  // Lets new figures fall, and waits until they have landed.
  void refill() {
    Command landed;
    board->UpdateBoard(landed);
    frames.result(landed.wait());
  }

  // Returns one field of all items on the board, written like a map of the server:
  //
  //   bed.shown(&BoardItem::ItemType)         // the figures and blocks
  //   bed.shown(&BoardItem::ExtItemType)      // the marks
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

 private:
  // Writes the cells from `rows` into `codes`. Returns the whole map as the server sends it.
  static Text withCells(CellGrid<Text> codes, const Text& rows) {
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
};
