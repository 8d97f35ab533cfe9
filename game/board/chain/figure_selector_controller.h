// Turns the finger's way over the board into a chain: neighbours of one colour, one Wild at most. Going back to the
// figure before takes the newest one out again; lifting the finger sends two figures or more.
#pragma once
#include "game/board/grid/game_helper.h"

class Board;

class IFigureSelectorController : public Object {
 public:
  virtual void OnPathEnded() = 0;
  virtual void OnFigureEnter(const Ref<Figure>& figure) = 0;
  virtual void OnFigureClicked(const Ref<Figure>& figure) = 0;
  virtual void OnBoardClicked() = 0;
  virtual void OnBoardUp() = 0;
};

class FigureSelectorController : public IFigureSelectorController {
 public:
  explicit FigureSelectorController(Board& board);         // listens to its clicker from now on

  void OnPathEnded() override;
  void OnFigureEnter(const Ref<Figure>& figure) override;
  void OnFigureClicked(const Ref<Figure>& figure) override;
  void OnBoardClicked() override;
  void OnBoardUp() override { OnPathEnded(); }
  Ref<Figure> LastFigure() const;

 protected:
  virtual bool MayStart(const Ref<Figure>&) const { return true; }
  virtual bool MaySend(const FigureChain& chain) const { return chain.size() > 1; }
  virtual bool IsWalledOff(const Ref<Figure>& figure) const;
  virtual void RestoreColors();

 private:
  bool IsBonus(FigureType type) const;
  void Join(const Ref<Figure>& figure);
  void StepBack();
  void ShowChain();
  void OnSoundFigure() const;
  FigureChain EndDrawing();
  void Drop();

  Ref<Board> _board;
  bool _isDragged = false;
  FigureChain _figureChain;                                // the first selected first
  FigureType _selectedType = FigureType::none;             // a Wild's own, until a colour follows it
};

// The guide's: it takes only the chain that it prescribes, and only the whole of it.
class GuideFigureSelectorController : public FigureSelectorController {
 public:
  using FigureSelectorController::FigureSelectorController;
  void SetFigures(const FigureChain& figures) { _figures = figures; }

 private:
  bool MayStart(const Ref<Figure>& figure) const override { return _figures.has(figure); }
  bool MaySend(const FigureChain& chain) const override { return chain.size() > 1 && chain.size() == _figures.size(); }
  bool IsWalledOff(const Ref<Figure>&) const override { return false; }
  void RestoreColors() override;

  FigureChain _figures;
};
