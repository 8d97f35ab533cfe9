#include "tests/month/hands.h"

#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "game/dev/auto_player.h"
#include "game/player/main_server_data.h"
#include "game/progress/guide/guide_arrow_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_pad.h"

namespace {
constexpr int glance = 3;                  // frames that he lets pass before he looks again
constexpr int mostGlances = 600, mostBattleFrames = 20000;
constexpr int casualSight = 5;             // he finds chains of six at best

// In this order he looks for the way on; then comes the close button, and at last a tap anywhere.
constexpr const char* waysOn[] = {"SelectCharacterPopup/_selectButton",
                                  "HuntBuffsSelectPopup/_selectButton",
                                  "_openButton",
                                  "TalentSelectSlotPopup/_applyButton",
                                  "ArenaStartBattlePopup/_battleButton",
                                  "_skipButton",
                                  "ConfirmPopup/_freeButton"};

Hands::Objects anywhere(const Text& path) { return Journey::findAll(Scene::current().root(), path); }

bool canPay(const SceneObject& object) {
  auto button = object.get<Button>();
  if (button && !button->isInteractable()) return false;
  auto price = button ? object.first<ResourcePad>() : nullptr;
  bool isGain = object.name == "_sellButton" || object.name.starts_with("_claim") || object.name.starts_with("_free");
  return !price || isGain || MainServerData::Own()->GetResource(price->ResourceType()) >= price->Count();
}

Text topName() {
  auto top = PopupManager::GetLastPopup();
  return top ? top->dynamicType().name : "no dialog";
}
}  // namespace

Hands::Objects Hands::all(const Text& path) {
  auto top = PopupManager::GetLastPopup();
  return top ? Journey::findAll(top->object(), path) : Objects();
}

bool Hands::isOn(const Text& dialog) {
  auto top = PopupManager::GetLastPopup();
  for (const auto* type = top ? &top->dynamicType() : nullptr; type; type = type->base)
    if (type->name == dialog) return true;
  return false;
}

bool Hands::isCovered() {
  return std::ranges::any_of(List<Text>{"screenPanel", "lockPanel", "awaitPanel"},
                             [](const Text& cover) { return !anywhere(cover).empty(); });
}

void Hands::wait(int frames) { journey_.pass(frames / 60.0); }

bool Hands::touch(const Objects& choices) {
  return std::ranges::any_of(
      choices, [&](const auto& each) { return each && each->isActive() && canPay(*each) && journey_.tryTap(*each); });
}

bool Hands::tap(const Objects& choices, const Text& dialog) {
  if (!touch(choices)) return false;
  settle(dialog);
  return true;
}

bool Hands::tap(const Text& path, const Text& dialog) { return tap(all(path), dialog); }

void Hands::tapAll(const Text& path, const Text& dialog, int most) {
  while (most-- > 0 && isOn(dialog) && tap(path, dialog)) {
  }
}

void Hands::openTab(const Text& tab) {
  if (!isOn(menu)) settle();
  if (!tap(tab)) throw std::runtime_error("no finger reaches " + tab);
}

bool Hands::followGuide() {
  auto lifted = Journey::findAll(GuideArrowPopup::Instance->object(), "_containerButtons/GuideTargetArrow");
  if (lifted.empty()) return false;
  auto button = lifted[0]->first<Button>();
  if (!journey_.tryTap(button ? button->object() : *lifted[0])) wait(glance);
  return true;
}

bool Hands::settle(const Text& dialog) {
  Ref<Popup> before;
  for (int i = 0; i < mostGlances; ++i) {
    wait(glance);
    auto top = PopupManager::GetLastPopup();
    bool isCalm = top && std::exchange(before, top) == top;
    if ((GuideArrowPopup::Instance && followGuide()) || isCovered()) before = nullptr;
    else if (!isCalm) continue;
    else if (isOn(dialog) || isOn(menu)) return isOn(dialog);
    else if (isOn("BattleMatchPopup")) fight();
    else dismiss(*top);
  }
  throw std::runtime_error("stuck on " + topName() + (isCovered() ? ", which is covered" : ""));
}

// He never gets up again, and uses no boosters.
void Hands::fight() {
  bool isGuided = MainServerData::Own()->profile->level == 1;      // those chains count only as a whole
  AutoPlayer player(journey_, {.firesGadgets = true, .sight = isGuided ? AutoPlayer::farSight : casualSight});
  for (int i = 0; isOn("BattleMatchPopup"); ++i) {
    if (i > mostBattleFrames) throw std::runtime_error("the battle doesn't end");
    if (followGuide() || player.TryMove()) continue;
    wait(glance);
    if (touch(all("BattleLosePanel/continueButton"))) ++defeats;
    else touch(all("BattleWinPanel/_continueButton"));
  }
  ++battles;
}

void Hands::dismiss(Popup& top) {
  if (isOn("NickConfirmPopup")) journey_.step("type Wren");
  for (const char* way : waysOn)
    if (touch(all(way))) return;
  if (!touch(anywhere("closeButton"))) journey_.tryTap(top.object());
}
