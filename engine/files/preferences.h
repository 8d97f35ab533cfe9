// Small values that the device remembers between runs, by name. Changes are written together at the end of the frame.
#pragma once
#include "engine/core/base.h"

class Preferences {
 public:
  static Preferences& current();

  bool has(std::string_view name);
  int getInt(std::string_view name, int otherwise = 0);
  float getFloat(std::string_view name, float otherwise = 0);
  Text getText(std::string_view name, const Text& otherwise = "");

  void setInt(const Text& name, int value) { setText(name, std::to_string(value)); }
  void setFloat(const Text& name, float value);
  void setText(const Text& name, const Text& value);
  void erase(std::string_view name);
  void eraseAll();

  // Starts to write the changes, on another thread.
  void save();

 private:
  Preferences();
  Map<Text, Text>& values();

  Map<Text, Text> values_;
  Text file_;                    // where they were read from
  bool changed_ = false;
  double nextTry_ = 0;
};
