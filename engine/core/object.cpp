#include "engine/core/object.h"

#include <cxxabi.h>

Text (*life::nameField)(const void*) = nullptr;

void throwMissing(const char* what) { throw MissingReference(Text("missing ") + what); }

void throwMissing(const std::type_info& pointer, const void* reference) {
  std::unique_ptr<char, void (*)(void*)> readable(abi::__cxa_demangle(pointer.name(), nullptr, nullptr, nullptr),
                                                  std::free);
  Text what = readable ? readable.get() : pointer.name();
  if (what.ends_with('*')) what.pop_back();
  Text field = reference && life::nameField ? life::nameField(reference) : "";
  throwMissing((field.empty() ? what : what + " in " + field).c_str());
}

Object::Object() : life_(new life::Record{this}) {}

Object::~Object() {
  life_->object = nullptr;
  life_->state = life::over;
  if (life_->references == 0) delete life_;
}

void Object::release() {
  if (--life_->keepers == 0 && life_->onHeap) delete this;
}
