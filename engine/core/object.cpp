#include "engine/core/object.h"

#include <cxxabi.h>

Text (*life::nameField)(const void*) = nullptr;

void throwMissing(const char* what) { throw MissingReference(Text("missing ") + what); }

// Throws an error such as "missing Label in ShopPopup._title". In this example, `pointerType` is Label*, and `field`
// is the address of `_title`.
void throwMissing(const std::type_info& pointerType, const void* field) {
  std::unique_ptr<char, void (*)(void*)> readableName(
      abi::__cxa_demangle(pointerType.name(), nullptr, nullptr, nullptr), std::free);
  Text what = readableName ? readableName.get() : pointerType.name();
  if (what.ends_with('*')) what.pop_back();

  Text fieldName;
  if (field && life::nameField) fieldName = life::nameField(field);
  if (!fieldName.empty()) what += " in " + fieldName;
  throwMissing(what.c_str());
}

Object::Object() : life_(new life::Record{this}) {}

// While there are Refs to this object, life_ must stay, because they read its state. The last Ref deletes it.
Object::~Object() {
  life_->object = nullptr;
  life_->state = life::over;
  if (life_->references == 0) delete life_;
}

void Object::release() {
  --life_->keepers;
  if (life_->keepers == 0 && life_->onHeap) delete this;
}
