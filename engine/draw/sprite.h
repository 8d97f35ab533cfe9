// A picture of the game by its name: "resources/coins". Cheap to copy; an unset one is empty and draws nothing. One
// whose file is missing draws nothing either, and the log says so once.
#pragma once
#include "engine/core/vector.h"

struct Picture;
using PicturePtr = std::shared_ptr<Picture>;
struct SpriteFile;

class Sprite {
 public:
  Sprite() = default;
  explicit Sprite(std::string_view path);

  explicit operator bool() const { return file_; }         // a name was given
  bool operator==(const Sprite&) const = default;
  bool exists() const;                                     // its file was found

  const Text& path() const;                                // "resources/coins"
  Text name() const;                                       // "coins"
  Vec2 size() const;                                       // in design pixels; 0 0 when there is no file
  float inset() const;                                     // width of a frame's fixed border, 0 for other pictures

  // Its picture for a drawing with so many device pixels per design pixel; null when there is none.
  PicturePtr picture(float scale) const;
  // While that is being painted: one of another size that is there already, or a small one.
  PicturePtr standIn() const;

 private:
  SpriteFile* file_ = nullptr;
};

bool parseValue(std::string_view text, Sprite& value);
Text printValue(const Sprite& value);

// Where sprites are looked for: a folder added later comes first. Its "nine_slice.json" names the frames and their
// borders.
void addSpriteFolder(const Text& folder);
// A file in one of these folders, such as "resources/coins.svg"; empty when there is none.
Text spriteFile(std::string_view path);
