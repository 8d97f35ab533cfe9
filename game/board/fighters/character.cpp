#include "game/board/fighters/character.h"

#include "engine/motion/animator.h"

void Character::SetPrefab(const Ref<SceneObject>& parent, const Template& prefab) {
  if (!parent) return;
  Dispose();
  _body = prefab.instantiate(parent);
  Show(false);
}

void Character::SetParent(const Ref<SceneObject>& parent) {
  if (!_body || !parent) return;
  _body->setParent(*parent);
  _body->setLocalPosition({});
}

void Character::Show(bool state) {
  if (_body) _body->setActive(state);
}

void Character::Dispose() {
  if (_body) _body->destroy();
  _body = nullptr;
}

Vec2 Character::Chest() const {
  auto torso = _body->find("torso");
  return (torso ? torso : _body)->worldPosition();
}

void Character::Play(const char* trigger) {
  if (auto animator = _body ? _body->first<Animator>(true) : nullptr) animator->setTrigger(trigger);
}
