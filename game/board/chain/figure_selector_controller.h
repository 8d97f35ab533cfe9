// The controllers that turn touches on the board into a chain. A chain consists of neighbouring figures of one
// colour and at most one bonus figure. If the player moves the finger back by one figure, the last figure is
// removed from the chain. When he lifts the finger, a chain of at least two figures is passed to
// Board::OnChainSended.
#pragma once
#include "game/board/grid/game_helper.h"

class Board;

// These functions are called when the player touches the board: first OnFigureClicked or OnBoardClicked, then
// OnFigureEnter for each further figure, and then OnBoardUp.
class IFigureSelectorController : public Object {
 public:
  virtual void OnFigureClicked(const Ref<Figure>& figure) = 0;  // the finger has been put down on the figure
  virtual void OnBoardClicked() = 0;  // the finger has been put down where there is no figure
  virtual void OnFigureEnter(const Ref<Figure>& figure) = 0;  // the finger has moved onto the figure
  virtual void OnBoardUp() = 0;  // the finger has been lifted; calls OnPathEnded
  virtual void OnPathEnded() = 0;  // sends the chain to the board, or cancels it if it is too short
};

// The controller that is used in battles. It accepts every chain that the rules allow.
class FigureSelectorController : public IFigureSelectorController {
 public:
  // Subscribes to the touches of this board.
  explicit FigureSelectorController(Board& board);

  void OnFigureClicked(const Ref<Figure>& figure) override;
  void OnBoardClicked() override;
  void OnFigureEnter(const Ref<Figure>& figure) override;
  void OnBoardUp() override { OnPathEnded(); }
  void OnPathEnded() override;
  Ref<Figure> LastFigure() const;  // the end of the chain that is being drawn; null without a chain

 protected:
  // ---- The rules, which GuideFigureSelectorController changes

  // Returns whether a chain can begin at this figure.
  virtual bool MayStart(const Ref<Figure>&) const { return true; }
  // Returns whether the chain counts when the player lifts his finger. Otherwise it is dropped.
  virtual bool MaySend(const FigureChain& chain) const { return chain.size() > 1; }
  virtual bool IsBehindNet(const Ref<Figure>& figure) const;  // no chain can cross the net of an anomaly
  virtual void RestoreColors();  // undims the figures after a chain

 private:
  bool IsBonus(FigureType type) const;
  bool IsSecondLastFigure(const Ref<Figure>& figure) const;

  // ---- Changing the chain
  void TakeColour(const Ref<Figure>& figure);
  void ForgetColour();
  void AddFigure(const Ref<Figure>& figure);
  void RemoveLastFigure();
  FigureChain EndDrawing();
  void DropChain();

  // ---- Showing the chain
  void ShowChain();
  void PreviewGadgetCharge();
  void OnSoundFigure() const;

  Ref<Board> _board;
  bool _isDragged = false;
  FigureChain _figureChain;  // begins with the figure that was selected first
  FigureType _selectedType = FigureType::none;  // the chain's colour; a bonus type if the chain has no colour yet
};

// The controller that is used while the guide explains how to draw a chain. It accepts only the chain that the
// guide shows, and only if the player draws it completely.
class GuideFigureSelectorController : public FigureSelectorController {
 public:
  using FigureSelectorController::FigureSelectorController;
  void SetFigures(const FigureChain& figures) { _figures = figures; }

 private:
  bool MayStart(const Ref<Figure>& figure) const override { return _figures.has(figure); }
  bool MaySend(const FigureChain& chain) const override { return chain.size() > 1 && chain.size() == _figures.size(); }
  bool IsBehindNet(const Ref<Figure>&) const override { return false; }
  void RestoreColors() override;

  FigureChain _figures;
};
