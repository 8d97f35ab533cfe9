#include "tests/month/hands.h"

#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "game/dev/auto_player.h"
#include "game/player/main_server_data.h"
#include "game/progress/guide/guide_arrow_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_pad.h"

namespace {
constexpr int framesBetweenLooks = 3;      // so many frames pass before Hands looks at the screen again
constexpr int mostLooks = 600;
constexpr int mostRoundsOfBattle = 20000;  // a round is a move, or a few frames of waiting
constexpr int fewSearchSteps = 5;          // finds chains of up to six figures

// The buttons that lead on from a popup, in the order in which dismiss() looks for them.
constexpr const char* leadingButtons[] = {"SelectCharacterPopup/_selectButton",
                                          "HuntBuffsSelectPopup/_selectButton",
                                          "_openButton",
                                          "TalentSelectSlotPopup/_applyButton",
                                          "ArenaStartBattlePopup/_battleButton",
                                          "_skipButton",
                                          "ConfirmPopup/_freeButton"};

Hands::Objects anywhere(const Text& path) { return Journey::findAll(Scene::current().root(), path); }

bool canPay(const SceneObject& object) {
  auto button = object.get<Button>();
  if (!button) return true;
  if (!button->isInteractable()) return false;

  auto price = object.first<ResourcePad>();
  if (!price) return true;

  // The number on these buttons isn't a price. It is what the player gets.
  bool isGain = object.name == "_sellButton" || object.name.starts_with("_claim") || object.name.starts_with("_free");
  if (isGain) return true;

  return MainServerData::Own()->GetResource(price->ResourceType()) >= price->Count();
}

Text topName() {
  auto top = PopupManager::GetLastPopup();
  return top ? top->dynamicType().name : "no popup";
}
}  // namespace

Hands::Objects Hands::all(const Text& path) {
  auto top = PopupManager::GetLastPopup();
  return top ? Journey::findAll(top->object(), path) : Objects();
}

bool Hands::isOn(const Text& popup) {
  auto top = PopupManager::GetLastPopup();
  if (!top) return false;

  // `popup` may also name a base class of the popup.
  for (const auto* type = &top->dynamicType(); type; type = type->base)
    if (type->name == popup) return true;
  return false;
}

bool Hands::isCovered() {
  for (const char* cover : {"screenPanel", "lockPanel", "awaitPanel"})
    if (!anywhere(cover).empty()) return true;
  return false;
}

void Hands::wait(int frames) { journey_.pass(frames / 60.0); }

// Taps the first object that can be tapped. Returns false if there is none.
bool Hands::touch(const Objects& choices) {
  for (const auto& object : choices) {
    bool isOffered = object && object->isActive() && canPay(*object);
    if (isOffered && journey_.tryTap(*object)) return true;
  }
  return false;
}

bool Hands::tap(const Objects& choices, const Text& popup) {
  if (!touch(choices)) return false;
  settle(popup);
  return true;
}

bool Hands::tap(const Text& path, const Text& popup) { return tap(all(path), popup); }

void Hands::tapAll(const Text& path, const Text& popup, int mostTaps) {
  for (int taps = 0; taps < mostTaps; ++taps) {
    if (!isOn(popup)) return;
    if (!tap(path, popup)) return;
  }
}

void Hands::openTab(const Text& tab) {
  if (!isOn(menu)) settle();
  if (!tap(tab)) throw std::runtime_error("no finger reaches " + tab);
}

// Taps the object that the guide points at, or waits if the object can't be tapped yet. Returns false if the
// guide points at nothing.
bool Hands::followGuide() {
  if (!GuideArrowPopup::Instance) return false;

  // While the guide points at an object, it moves this object to `_containerButtons`.
  auto targets = Journey::findAll(GuideArrowPopup::Instance->object(), "_containerButtons/GuideTargetArrow");
  if (targets.empty()) return false;

  auto button = targets[0]->first<Button>();
  SceneObject& target = button ? button->object() : *targets[0];
  if (!journey_.tryTap(target)) wait(framesBetweenLooks);
  return true;
}

bool Hands::settle(const Text& popup) {
  Ref<Popup> lastTop;  // the top popup at the last look
  for (int i = 0; i < mostLooks; ++i) {
    wait(framesBetweenLooks);
    bool hasFollowedGuide = followGuide();
    if (hasFollowedGuide || isCovered()) {
      lastTop = nullptr;
      continue;
    }

    auto top = PopupManager::GetLastPopup();
    if (!top) continue;

    // A popup that is new since the last look may still be opening.
    bool isNew = top != lastTop;
    lastTop = top;
    if (isNew) continue;

    if (isOn(popup)) return true;
    if (isOn(menu)) return false;
    if (isOn("BattleMatchPopup")) fight();
    else dismiss(*top);
  }
  throw std::runtime_error("stuck on " + topName() + (isCovered() ? ", which is covered" : ""));
}

// Fights to the end of the battle. Buys no revival and uses no boosters.
void Hands::fight() {
  // At level 1 the guide shows which chain to draw, and the game accepts only the whole chain. With
  // `manySearchSteps`, AutoPlayer searches long enough to find it.
  bool isGuided = MainServerData::Own()->profile->level == 1;
  int searchSteps = isGuided ? AutoPlayer::manySearchSteps : fewSearchSteps;
  AutoPlayer player(journey_, {.firesGadgets = true, .searchSteps = searchSteps});

  for (int round = 0; isOn("BattleMatchPopup"); ++round) {
    if (round > mostRoundsOfBattle) throw std::runtime_error("the battle doesn't end");

    if (followGuide()) continue;
    if (player.TryMove()) continue;

    wait(framesBetweenLooks);
    if (touch(all("BattleLosePanel/continueButton"))) ++defeats;
    else touch(all("BattleWinPanel/_continueButton"));
  }
  ++battles;
}

// Leaves a popup. Taps a button that leads on. If there is none, taps the close button, or else the popup itself.
void Hands::dismiss(Popup& top) {
  if (isOn("NickConfirmPopup")) journey_.step("type Wren");

  for (const char* button : leadingButtons)
    if (touch(all(button))) return;

  bool hasClosed = touch(anywhere("closeButton"));
  if (!hasClosed) journey_.tryTap(top.object());
}
