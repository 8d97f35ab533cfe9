// Shows an effect of many small sprites that live for a moment, such as sparks, smoke or confetti:
//
//   <Particles effect="Particles/Hit/fire" active="false"/>
//
// The effect starts whenever the object becomes active. When the last particle has gone, the object becomes
// inactive. So to show an effect again, just call setActive(true).
//
// Designers describe effects in JSON files below content/builtin/Particles.
#pragma once
#include <random>

#include "engine/core/seed.h"
#include "engine/motion/keys.h"
#include "engine/scene/component.h"

struct ParticleBurst {
  RECORD(ParticleBurst);
  FIELD(at, float) = 0;  // seconds
  FIELD(count, int) = 1;
};

// A source of particles that look alike. Where a property is a range, "2 5", each particle gets a value between
// both numbers. A single number is the same for all. Distances and sizes are in design pixels, as long as the
// object isn't scaled.
struct Emitter {
  RECORD(Emitter);
  FIELD(sprite, Sprite);
  FIELD(length, float) = 1;      // how long it emits particles, in seconds
  FIELD(loop, bool) = false;
  FIELD(rate, float) = 0;        // particles per second
  FIELD(bursts, List<ParticleBurst>);
  FIELD(inWorld, bool) = false;  // particles stay where they are when the object moves

  FIELD(life, Vec2) = Vec2 { 1, 1 };  // range: seconds
  FIELD(area, Vec2);           // width and height of the rectangle around the object in which they start
  FIELD(direction, Vec2) = Vec2 { 0, 360 };  // range: degrees, counter-clockwise from the right
  FIELD(speed, Vec2);          // range: design pixels per second
  FIELD(pull, Vec2);           // x and y: the change of the speed per second, by gravity or wind
  FIELD(brake, float) = 0;     // 0.2: a particle gets 20 % slower per second
  FIELD(size, Vec2) = Vec2 { 1, 1 };  // range: the height in design pixels
  FIELD(turn, Vec2);           // range: degrees at the start
  FIELD(spin, Vec2);           // range: degrees per second
  FIELD(sizes, Keys<float>);   // multiplies the size; the time is 0 at a particle's start and 1 at its end
  FIELD(colors, Keys<Color>);  // multiplies the sprite's colour, with times from 0 to 1, too
};

struct ParticleEffect {
  RECORD(ParticleEffect);
  FIELD(emitters, List<Emitter>);

  // Returns the effect, or null if its file is missing or broken. The log reports such a file once.
  static Ptr<const ParticleEffect> find(const Text& path);

  // Called when the effect has been read from its file. Throws BadData if the effect makes no sense.
  void complete(const Text& path);
};

class Particles : public Component {
 public:
  COMPONENT(Particles, Component);

  void restart();
  void setEffect(Ptr<const ParticleEffect> effect);
  Ptr<const ParticleEffect> effect() const { return loadedEffect_ ? loadedEffect_ : ParticleEffect::find(effect_); }
  void setSprite(const Sprite& sprite);  // replaces the sprites of the effect
  // With `on`, the emitters start again at their end. If the object is inactive, the setting is used when the
  // object becomes active.
  void setLoop(bool on);
  size_t count() const;  // of the particles that live now

  void created() override;
  void activated() override;
  void update() override;
  void draw(DrawList& list) override;

 private:
  struct Particle {
    Vec2 place, speed;
    float age, life, size, turn, spin;
  };
  // The state of an emitter, with its particles.
  struct Source {
    double time = 0;         // of the emitter, within its length
    float dueParticles = 0;  // grows by `rate` per second; whenever it reaches 1, a particle is emitted
    bool loops = false;
    std::vector<Particle> particles;
  };

  void emit(const Emitter& emitter, Source& source, double seconds);
  void emitUntil(const Emitter& emitter, Source& source, double until);
  void addParticle(const Emitter& emitter, Source& source);
  void moveToWorld(Particle& particle) const;
  void moveParticles(const Emitter& emitter, Source& source, float seconds) const;
  void drawSource(DrawList& list, const Emitter& emitter, const Source& source) const;
  float randomIn(Vec2 range);

  FIELD(effect_, Text);             // "Particles/Hit/fire"
  FIELD(sprite_, Sprite);           // replaces the sprites of the effect
  FIELD(hidesAtEnd_, bool) = true;  // the object becomes inactive after the last particle

  Ptr<const ParticleEffect> loadedEffect_;
  List<Source> sources_;  // one for each emitter of the effect
  std::minstd_rand random_{newRandomSeed()};
  double startedAt_ = 0;                 // in game time
  std::optional<bool> loopsWhenActive_;  // the last parameter of setLoop(), if the object was inactive then
};
