#include "game/progress/guide/guide_target_arrow.h"

#include "engine/ui/button.h"
#include "engine/ui/layout.h"
#include "game/battle/battle_controller.h"
#include "game/battle/match/battle_match.h"
#include "game/map/main_map_page.h"
#include "game/map/places/map_object_info.h"
#include "game/shell/menu/main_popup.h"
#include "game/ui/anims/darkening_popup_anim.h"
#include "game/ui/loading/request_locker.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/select_item.h"

DESCRIBE_COMPONENT(GuideTargetArrow);
DESCRIBE_COMPONENT(MapGuideTargetArrow);
DESCRIBE_COMPONENT(BattleGuideTargetArrow);

namespace {
constexpr double lookAroundSeconds = 1, glideSeconds = 0.8;

// Rows and columns take it for the original.
Ref<SceneObject> AddStandIn(const SceneObject& original) {
  auto standIn = original.parent()->addChild("guideStandIn");
  standIn->place(original.placement());
  standIn->setSiblingIndex(original.siblingIndex());
  standIn->setActive(original.isActiveSelf());
  if (auto wish = original.get<LayoutElement>()) {
    auto same = standIn->add<LayoutElement>();
    same->setWidth(wish->width());
    same->setHeight(wish->height());
    same->setGrow(wish->grow());
    same->setIgnored(wish->isIgnored());
  }
  return standIn;
}

// Makes `holder` lie exactly over `model`, wherever that hangs.
void LieOver(SceneObject& holder, const SceneObject& model) {
  Vec2 outer = holder.parent()->worldScale(), inner = model.worldScale();
  auto placement = Placement();
  placement.pivot = model.placement().pivot;
  placement.scale = {inner.x / outer.x, inner.y / outer.y};
  holder.place(placement);
  holder.setSize(model.size());
  holder.setWorldPosition(model.worldPosition());
}
}  // namespace

Ref<GuideTargetArrow> GuideTargetArrow::Create(SceneObject& object, const Text& key) {
  auto marker = object.getOrAdd<GuideTargetArrow>();
  marker->SetTargetKey(key);
  return marker;
}

Task<> GuideTargetArrow::InitButton(std::function<void()> clickAction) {
  ClickAction = std::move(clickAction);
  if (auto popupAnimation = object().above<DarkeningPopup_Anim>()) co_await popupAnimation->FinishTask();
}

bool GuideTargetArrow::MayBePressed() const {
  if (auto button = get<Button>(); button && button->isDimmed()) return false;
  const SceneObject* place = _isLifted ? _standIn.get() : &object();
  if (!place || !(isCopy ? place->parent()->isActive() : place->isActive())) return false;
  auto dialog = place->above<Popup>();
  return !dialog || dialog == PopupManager::GetLastPopup();
}

// In every frame: the page may have been drawn anew meanwhile, and the button have another action.
void GuideTargetArrow::Lift(SceneObject& container) {
  if (!std::exchange(_isLifted, true)) {
    _standIn = AddStandIn(object());
    _holder = container.addChild("holder");
    object().setParent(*_holder);
    object().setActive(true);
  }
  SetButton(true);
  layoutNow();
  LieOver(*_holder, *_standIn->parent());
  object().place(_standIn->placement());
}

void GuideTargetArrow::PutBack() {
  if (!std::exchange(_isLifted, false)) return;
  SetButton(false);
  if (_standIn) {
    object().setActive(!isCopy);
    object().setParent(*_standIn->parent());
    object().setSiblingIndex(_standIn->siblingIndex());
    object().place(_standIn->placement());
    _standIn->destroy();
  }
  if (_holder) _holder->destroy();
}

void GuideTargetArrow::SetButton(bool isHooked) {
  for (const auto& button : object().all<Button>(true)) {
    bool wasHooked = button->onClick.has(this, &GuideTargetArrow::OnClickButton);
    if (isHooked && !wasHooked) button->onClick.add(this, &GuideTargetArrow::OnClickButton);
    if (!isHooked) button->onClick.remove(this, &GuideTargetArrow::OnClickButton);
  }
}

// A tab doesn't wait for the finger to leave.
void GuideTargetArrow::pressed(const Pointer&) {
  if (get<SelectItem>()) OnClickButton();
}

// A control is pointed at only once.
void GuideTargetArrow::OnClickButton() {
  if (!_isLifted) return;
  auto action = std::exchange(ClickAction, nullptr);
  PutBack();
  isCopy ? object().destroy() : destroyComponent();
  if (action) action();
}

Task<> MapGuideTargetArrow::InitButton(std::function<void()> clickAction) {
  auto menu = PopupManager::Get<MainPopup>();
  auto page = menu ? menu->GetPage<MainMapPage>() : nullptr;
  if (auto place = object().above<MapObjectInfo>(); page && place) {
    ScreenLock lock;
    co_await seconds(lookAroundSeconds);
    if (page && place) page->ScrollTo(place->Id(), glideSeconds);
    co_await seconds(glideSeconds);
  }
  co_await GuideTargetArrow::InitButton(std::move(clickAction));
}

bool BattleGuideTargetArrow::MayBePressed() const {
  auto battle = BattleController::Instance;
  return battle && battle->IsPlayersMove() && !battle->BattleMatch()->HasBanner() && GuideTargetArrow::MayBePressed();
}
