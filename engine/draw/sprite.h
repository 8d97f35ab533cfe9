// A picture of the game, named by its file: Sprite("resources/coins") shows "resources/coins.svg" from a sprite
// folder. A Sprite is cheap to copy. An empty one draws nothing. One whose file is missing draws nothing
// either, and the log reports it once.
//
// Sprites are painted while the game runs. A sprite isn't painted for every size at which it is shown, but only
// at the screen's scale, at twice or half that scale, and so on. The graphics device scales these pictures to the
// sizes between.
#pragma once
#include "engine/core/vector.h"

struct Picture;
using PicturePtr = std::shared_ptr<Picture>;
struct SpriteFile;

class Sprite {
 public:
  Sprite() = default;
  explicit Sprite(std::string_view path);

  explicit operator bool() const { return file_; }  // true if the sprite has a path, even if there is no such file
  bool operator==(const Sprite&) const = default;
  bool exists() const;                              // its file has been found

  const Text& path() const;  // "resources/coins"
  Text name() const;         // "coins"
  Vec2 size() const;         // in design pixels; 0 0 if there is no file
  float inset() const;       // the width of the fixed border; 0 if it isn't a frame

  // Returns the sprite in greys. If it is multiplied by a colour, the result only has this colour. The greys look
  // like dark metal, on which only white parts stand out.
  Sprite grey() const;

  // ---- For the code that draws

  // Returns a picture that looks sharp if the sprite is shown with `shownScale` device pixels per design pixel.
  // Null if there is no file. The picture may still have to be painted: see Atlas::use().
  PicturePtr picture(float shownScale) const;
  // Returns a coarser picture to show until picture() has been painted. Call it only if the file exists.
  PicturePtr standIn() const;

 private:
  SpriteFile* file_ = nullptr;  // shared by all sprites with this path; never deleted
};

bool parseValue(std::string_view text, Sprite& value);
Text printValue(const Sprite& value);

// Adds a folder in which sprites are looked for, before those that were added earlier. Its file "nine_slice.json"
// lists the frames with the width of their border: {"frames/panel": 56}.
void addSpriteFolder(const Text& folder);
// Returns the full path of a file such as "resources/coins.svg" in the first sprite folder that has it. Empty if
// none has it.
Text spriteFile(std::string_view path);
