#include "engine/core/object.h"

void throwMissing(const char* what) { throw MissingReference(Text("missing ") + what); }

Object::Object() : life_(new life::Record{this}) {}

Object::~Object() {
  life_->object = nullptr;
  life_->state = life::over;
  if (life_->references == 0) delete life_;
}

void Object::release() {
  if (--life_->keepers == 0 && life_->onHeap) delete this;
}
