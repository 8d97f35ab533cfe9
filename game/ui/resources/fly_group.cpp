#include "game/ui/resources/fly_group.h"

#include "engine/draw/image.h"
#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"

namespace {
constexpr uint64_t maxFlyObjects = 10;
constexpr double spawnDelay = 0.1;     // seconds between two icons
constexpr double growSeconds = 0.1;
constexpr double moveSeconds = 0.5;
constexpr double shrinkSeconds = 0.2;  // at the end of the flight
constexpr float landingScale = 0.2f;

// Divides an amount among `count` icons. The last one also gets the remainder: if 10 icons bring 25 coins, nine
// of them bring 2 coins each, and the last one brings 7.
uint64_t ShareOf(uint64_t number, uint64_t count, uint64_t amount) {
  uint64_t share = amount / count;
  bool isLast = number == count;
  return isLast ? amount - share * (count - 1) : share;
}
}  // namespace

Fly__group::Fly__group(const Sprite& resSprite, Ref<SceneObject> container, uint64_t qty, Vec2 startCoords,
                       Vec2 finalCoords, TemplateOf<Image> spawnPrefab, Ref<IFlyReciever> flyReciever,
                       std::function<void()> completeAction)
    : container(container),
      qty(qty),
      startCoords(container->toWorld().inverse() * startCoords),
      finalCoords(container->toWorld().inverse() * finalCoords),
      spawnPrefab(std::move(spawnPrefab)),
      _completeAction(std::move(completeAction)) {
  if (flyReciever) flyReciever->FlyStart(qty);
  SetFlyReciever(flyReciever);
  Launch(resSprite);
}

void Fly__group::SetFlyReciever(Ref<IFlyReciever> receiver) {
  if (flyReciever) flyReciever->OnBreakAction.remove(this, &Fly__group::Break);
  flyReciever = receiver;
  if (flyReciever) flyReciever->OnBreakAction.add(this, &Fly__group::Break);
}

// Creates the icons that fly to the receiver. Each of them brings a share of the amount `qty`.
void Fly__group::Launch(const Sprite& resSprite) {
  Sequence flight(/*owner=*/nullptr);  // starts in the next frame

  const uint64_t count = std::min(maxFlyObjects, qty);
  for (uint64_t number = 1; number <= count; ++number) {
    auto icon = CreateIcon(resSprite);
    if (!icon) continue;  // without a template, no icon flies, and only Complete() runs

    uint64_t share = ShareOf(number, count, qty);
    double startTime = spawnDelay * static_cast<double>(number);
    flight.insert(startTime, FlyItem(icon, share));
  }

  // Only the animations own this object. It is destroyed together with the last one.
  Keep<Fly__group> self(this);
  flight.then([self] { self->Complete(); });
}

// Creates an icon at the point where the flight begins. Returns null if the template is missing.
Ref<SceneObject> Fly__group::CreateIcon(const Sprite& resSprite) {
  auto icon = spawnPrefab.instantiate(container);
  if (!icon) return nullptr;

  if (resSprite) icon->setSprite(resSprite);
  icon->object().setLocalPosition(startCoords);
  _items.push_back(icon->object());
  return icon->object();
}

// Returns the animation of one icon: it grows, moves to its goal and shrinks shortly before it arrives.
Tween Fly__group::FlyItem(const Ref<SceneObject>& item, uint64_t share) {
  Keep<Fly__group> self(this);  // this object lives as long as one of its icons flies
  auto land = [self, item, share] { self->Land(item, share); };
  return Sequence(/*owner=*/nullptr)
      .append(scaleFrom(item, 0, growSeconds))
      .append(moveLocallyTo(item, finalCoords, moveSeconds))
      .join(scaleTo(item, landingScale, shrinkSeconds).delay(moveSeconds - shrinkSeconds).then(land));
}

// Removes an icon that has arrived, and adds its part of the amount to the receiver.
void Fly__group::Land(const Ref<SceneObject>& item, uint64_t share) {
  if (flyReciever) flyReciever->FlyAdd(share);
  std::erase(_items, item);
  item->destroy();
}

void Fly__group::Complete() {
  if (flyReciever) flyReciever->FlyStop();
  SetFlyReciever(nullptr);
  CallCompleteAction();
}

// Ends the flight early, because the receiver has been hidden or destroyed. Destroying the icons also ends their
// animations, so Complete() doesn't run afterwards.
void Fly__group::Break() {
  SetFlyReciever(nullptr);

  auto items = std::exchange(_items, {});
  for (const auto& item : items) item->destroy();

  CallCompleteAction();
}

void Fly__group::CallCompleteAction() {
  auto action = std::exchange(_completeAction, nullptr);
  if (action) action();
}
