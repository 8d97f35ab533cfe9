#include "game/progress/guide/guide_target_arrow.h"

#include "engine/ui/button.h"
#include "engine/ui/layout.h"
#include "game/battle/battle_controller.h"
#include "game/battle/match/battle_match.h"
#include "game/battle/screen/battle_match_popup.h"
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
constexpr double lookAroundSeconds = 1, scrollSeconds = 0.8;

void CopyLayout(const LayoutElement& from, LayoutElement& to) {
  to.setWidth(from.width());
  to.setHeight(from.height());
  to.setGrow(from.grow());
  to.setIgnored(from.isIgnored());
  to.rememberOwnSize(from.ownSize());
}

// Adds an empty object with the same size and the same place in the layout as `original`. So the neighbours don't
// move while `original` is somewhere else.
Ref<SceneObject> AddStandIn(const SceneObject& original) {
  auto standIn = original.parent()->addChild("guideStandIn");
  standIn->place(original.placement());
  standIn->setSiblingIndex(original.siblingIndex());
  standIn->setActive(original.isActiveSelf());

  auto originalLayout = original.get<LayoutElement>();
  if (originalLayout) CopyLayout(*originalLayout, *standIn->add<LayoutElement>());
  return standIn;
}

// Moves the object to the place that `standIn` has kept free.
void TakePlaceOf(const SceneObject& standIn, SceneObject& object) {
  object.setParent(*standIn.parent());
  object.setSiblingIndex(standIn.siblingIndex());
  object.place(standIn.placement());

  // The row may have stretched `standIn`. The object has just taken over this stretched size. Its layout must also
  // know the size without the stretching, so that the row can shrink the object again.
  auto layout = object.get<LayoutElement>();
  auto standInLayout = standIn.get<LayoutElement>();
  if (layout && standInLayout) layout->rememberOwnSize(standInLayout->ownSize());
}

bool IsDimmed(const SceneObject& object) {
  auto button = object.get<Button>();
  return button && button->isDimmed();
}

// Returns whether the object is in a popup that is behind another one.
bool IsCovered(const SceneObject& object) {
  auto popup = object.above<Popup>();
  return popup && popup != PopupManager::GetLastPopup();
}

// Gives `holder` the same place, size and scale on the screen as `model`, although they have different parents.
void PlaceOver(SceneObject& holder, const SceneObject& model) {
  Vec2 parentScale = holder.parent()->worldScale();
  Vec2 modelScale = model.worldScale();

  Placement placement;
  placement.pivot = model.placement().pivot;
  placement.scale = {modelScale.x / parentScale.x, modelScale.y / parentScale.y};
  holder.place(placement);
  holder.setSize(model.size());
  holder.setWorldPosition(model.worldPosition());
}

// Scrolls the map to the object after a pause, so that the player first sees where he is.
Task<> ScrollMapTo(Ref<MapObjectInfo> mapObject, Ref<MainMapPage> page) {
  ScreenLock lock;
  co_await seconds(lookAroundSeconds);

  bool isStillThere = page && mapObject;
  if (isStillThere) page->ScrollTo(mapObject->Id(), scrollSeconds);
  co_await seconds(scrollSeconds);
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

// Returns whether the player could press the object if the guide weren't there.
bool GuideTargetArrow::MayBePressed() const {
  if (IsDimmed(object())) return false;

  const SceneObject* place = PlaceOnPage();
  return place && IsVisibleAt(*place) && !IsCovered(*place);
}

// Returns what is now at the object's place on the page. While the object is lifted above the dimmed screen, this
// is the empty object `_standIn`. Returns null if the page has been destroyed.
const SceneObject* GuideTargetArrow::PlaceOnPage() const { return _isLifted ? _standIn.get() : &object(); }

// Returns whether this place on the page is visible. For an object that exists only for the guide (isCopy), this
// checks its parent, because the object itself is hidden until the guide shows it.
bool GuideTargetArrow::IsVisibleAt(const SceneObject& place) const {
  return isCopy ? place.parent()->isActive() : place.isActive();
}

// Draws the object in front of the darkened screen, so that the player can press it. This runs in every frame.
void GuideTargetArrow::Lift(SceneObject& container) {
  if (!_isLifted) {
    _isLifted = true;
    _standIn = AddStandIn(object());
    _holder = container.addChild("holder");
    object().setParent(*_holder);
    object().setActive(true);
  }

  // These steps are repeated in each frame, because the page may have moved the object, or given its button a new
  // action.
  SetButton();
  layoutNow();

  // The placement of an object is relative to its parent. `_holder`, the new parent, gets the same place and size
  // on the screen as the old one. So with the same placement as before, the object doesn't seem to move.
  PlaceOver(*_holder, *_standIn->parent());
  object().place(_standIn->placement());
}

// Moves the object back to its place on the page. Removes the two objects that Lift() has created: `_standIn`,
// which has kept this place free, and `_holder`, which has been the object's parent meanwhile.
void GuideTargetArrow::PutBack() {
  if (!_isLifted) return;

  _isLifted = false;
  StopListeningToButtons();

  // If the page has been destroyed, so has `_standIn`. The object then has no place to return to, and stays in
  // `_holder`, which is destroyed below.
  if (_standIn) {
    object().setActive(!isCopy);  // a copy exists only for the guide, so it is hidden again
    TakePlaceOf(*_standIn, object());
    _standIn->destroy();
  }
  if (_holder) _holder->destroy();
}

// Listens to the clicks of all buttons in the object.
void GuideTargetArrow::SetButton() {
  for (const auto& button : object().all<Button>(/*alsoHidden=*/true)) {
    bool isListening = button->onClick.has(this, &GuideTargetArrow::OnClickButton);
    if (!isListening) button->onClick.add(this, &GuideTargetArrow::OnClickButton);
  }
}

void GuideTargetArrow::StopListeningToButtons() {
  for (const auto& button : object().all<Button>(/*alsoHidden=*/true)) {
    button->onClick.remove(this, &GuideTargetArrow::OnClickButton);
  }
}

// Ends the guide's hint at once if the object is a tab, because tabs react to the touch. Buttons only react when
// the finger is lifted.
void GuideTargetArrow::pressed(const Pointer&) {
  bool isTab = get<SelectItem>() != nullptr;
  if (isTab) OnClickButton();
}

// Ends the guide's hint, because the player has pressed the object.
void GuideTargetArrow::OnClickButton() {
  bool isGuidePointingHere = _isLifted;  // above the dimmed part of the screen
  if (!isGuidePointingHere) return;

  // The action is moved to a local variable first, because this component destroys itself.
  auto action = std::exchange(ClickAction, nullptr);
  PutBack();
  if (isCopy) object().destroy();  // a copy exists only for the guide
  else destroyComponent();

  if (action) action();
}

Task<> MapGuideTargetArrow::InitButton(std::function<void()> clickAction) {
  auto menu = PopupManager::Get<MainPopup>();
  auto page = menu ? menu->GetPage<MainMapPage>() : nullptr;
  auto mapObject = object().above<MapObjectInfo>();
  if (page && mapObject) co_await ScrollMapTo(mapObject, page);

  co_await GuideTargetArrow::InitButton(std::move(clickAction));
}

// Hides the words "Your turn", because the guide now says what to do.
Task<> BattleGuideTargetArrow::InitButton(std::function<void()> clickAction) {
  auto battle = PopupManager::Get<BattleMatchPopup>();
  if (battle) battle->HideTurn();

  return GuideTargetArrow::InitButton(std::move(clickAction));
}

bool BattleGuideTargetArrow::MayBePressed() const {
  auto battle = BattleController::Instance;
  bool isPlayersTurn = battle && battle->IsPlayersMove();
  if (!isPlayersTurn || battle->BattleMatch()->HasBanner()) return false;

  return GuideTargetArrow::MayBePressed();
}
