// Sparks, smoke, confetti: many small sprites that live for a moment, as a data file describes them
// ("Particles/Hit/fire"). The effect begins whenever its object is shown, and hides the object when its last particle
// has gone.
#pragma once
#include <random>

#include "engine/core/seed.h"
#include "engine/motion/keys.h"
#include "engine/scene/component.h"

struct ParticleBurst {
  RECORD(ParticleBurst);
  FIELD(at, float) = 0;
  FIELD(count, int) = 1;
};

// One source of like particles. Ranges are "from to"; a single number is always the same.
struct Emitter {
  RECORD(Emitter);
  FIELD(sprite, Sprite);
  FIELD(length, float) = 1;              // seconds in which it gives off particles
  FIELD(loop, bool) = false;
  FIELD(rate, float) = 0;                // particles in a second
  FIELD(bursts, List<ParticleBurst>);
  FIELD(inWorld, bool) = false;          // they stay behind when the object moves on

  FIELD(life, Vec2) = Vec2 { 1, 1 };        // seconds
  FIELD(area, Vec2);                     // they begin within this rectangle around the object
  FIELD(direction, Vec2) = Vec2 { 0, 360 }; // degrees, counter-clockwise from the right
  FIELD(speed, Vec2);                    // units in a second
  FIELD(pull, Vec2);                     // change of speed in a second: gravity, wind
  FIELD(brake, float) = 0;               // share of the speed lost in a second
  FIELD(size, Vec2) = Vec2 { 1, 1 };        // units
  FIELD(turn, Vec2);                     // degrees at the beginning
  FIELD(spin, Vec2);                     // degrees in a second
  FIELD(sizes, Keys<float>);             // times their size, over the share of their life
  FIELD(colors, Keys<Color>);
};

struct ParticleEffect {
  RECORD(ParticleEffect);
  FIELD(emitters, List<Emitter>);

  static Ptr<const ParticleEffect> find(const Text& path);
  void complete(const Text& path);
};

class Particles : public Component {
 public:
  COMPONENT(Particles, Component);

  void setEffect(Ptr<const ParticleEffect> effect);
  void setSprite(const Sprite& sprite);  // in place of the effect's own
  void setLoop(bool on);  // off: no more new ones after this round; a hidden one takes it for its next showing
  void restart();
  size_t count() const;
  Ptr<const ParticleEffect> effect() const { return plan_ ? plan_ : ParticleEffect::find(effect_); }

  void created() override;
  void activated() override;
  void update() override;
  void draw(DrawList& list) override;

 private:
  struct Particle {
    Vec2 place, speed;
    float age, life, size, turn, spin;
  };
  struct Source {
    double time = 0;
    float due = 0;  // share of the next particle of the stream
    bool loops = false;
    std::vector<Particle> particles;
  };

  void giveOff(const Emitter& emitter, Source& source, double seconds);
  void add(const Emitter& emitter, Source& source);
  float pick(Vec2 range);

  FIELD(effect_, Text);  // "Particles/Hit/fire"
  FIELD(sprite_, Sprite);
  FIELD(hidesAtEnd_, bool) = true;

  Ptr<const ParticleEffect> plan_;
  List<Source> sources_;
  std::minstd_rand random_{freshSeed()};
  double shownAt_ = 0;
  std::optional<bool> loopsNext_;
};
