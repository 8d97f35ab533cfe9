#include "engine/motion/particles.h"

#include "engine/draw/draw_list.h"
#include "engine/motion/library.h"

DESCRIBE(ParticleBurst);
DESCRIBE(Emitter);
DESCRIBE(ParticleEffect);
DESCRIBE_COMPONENT(Particles);

namespace {
constexpr size_t mostParticles = 500;  // of one emitter

// Adds two triangles that show a sprite. They form a square from {-1, -1} to {1, 1}, which `place` scales, turns
// and moves.
void addSprite(std::vector<DrawList::MeshPoint>& points, std::vector<uint16_t>& corners, const Matrix& place,
               const Color& color) {
  auto first = static_cast<uint16_t>(points.size());
  for (Vec2 corner : {Vec2{-1, 1}, Vec2{1, 1}, Vec2{1, -1}, Vec2{-1, -1}})
    points.push_back({place * corner, {(corner.x + 1) / 2, (1 - corner.y) / 2}, color});
  for (int corner : {0, 1, 2, 0, 2, 3}) corners.push_back(static_cast<uint16_t>(first + corner));
}
}  // namespace

Ptr<const ParticleEffect> ParticleEffect::find(const Text& path) { return findRecord<ParticleEffect>(path); }

// Called when the effect has been read from its file.
void ParticleEffect::complete(const Text& /*path*/) {
  if (emitters.empty()) throw BadData("it has no emitters");

  for (const auto& emitter : emitters) {
    float shortestLife = emitter.life.x;
    if (emitter.length <= 0 || shortestLife <= 0) throw BadData("length and life must be above 0");
    if (emitter.rate <= 0 && emitter.bursts.empty()) throw BadData("an emitter without rate and bursts");
  }
}

void Particles::created() {
  bool wasSetByCode = loadedEffect_ != nullptr;  // by setEffect()
  if (!wasSetByCode) loadedEffect_ = ParticleEffect::find(effect_);  // the effect that the template has chosen
}

void Particles::activated() {
  restart();

  // restart() has made the emitters loop if the effect says so. If setLoop() was called while the object was
  // inactive, that call counts instead.
  auto loops = std::exchange(loopsWhenActive_, {});
  if (loops) setLoop(*loops);
}

void Particles::setEffect(Ptr<const ParticleEffect> effect) {
  loadedEffect_ = std::move(effect);
  restart();
}

void Particles::setSprite(const Sprite& sprite) {
  sprite_ = sprite;
  object().redraw();
}

void Particles::setLoop(bool on) {
  if (!isActive()) loopsWhenActive_ = on;
  for (auto& source : sources_) source.loops = on;
}

void Particles::restart() {
  startedAt_ = gameClock.game;
  sources_.resize(loadedEffect_ ? loadedEffect_->emitters.size() : 0);
  for (size_t i = 0; i < sources_.size(); ++i) {
    auto& source = sources_[i];
    source.time = 0;
    source.dueParticles = 0;
    source.loops = loadedEffect_->emitters[i].loop;
    source.particles.clear();
  }
}

size_t Particles::count() const {
  size_t count = 0;
  for (const auto& source : sources_) count += source.particles.size();
  return count;
}

// ---- Emitting

// Returns a random number between range.x and range.y.
float Particles::randomIn(Vec2 range) {
  // uniform_real_distribution needs an end that is larger than the start, even if the range is a single number.
  float end = std::max(range.y, std::nextafter(range.x, HUGE_VALF));
  return std::uniform_real_distribution<float>(range.x, end)(random_);
}

void Particles::addParticle(const Emitter& emitter, Source& source) {
  if (source.particles.size() >= mostParticles) return;

  Vec2 way = direction(randomIn(emitter.direction));
  Vec2 half = emitter.area / 2;
  Particle particle{.place = {randomIn({-half.x, half.x}), randomIn({-half.y, half.y})},
                    .speed = way * randomIn(emitter.speed),
                    .age = 0,
                    .life = randomIn(emitter.life),
                    .size = randomIn(emitter.size),
                    .turn = randomIn(emitter.turn),
                    .spin = randomIn(emitter.spin)};

  if (emitter.inWorld) moveToWorld(particle);
  source.particles.push_back(particle);
}

// Converts a particle from the object's space to that of the world.
void Particles::moveToWorld(Particle& particle) const {
  const auto& toWorld = object().toWorld();
  particle.place = toWorld * particle.place;
  particle.speed = toWorld * particle.speed - toWorld.move;  // the object's position doesn't change a speed
  particle.size *= std::abs(object().worldScale().y);
}

// Adds the particles that the emitter emits in the next seconds. A looping emitter may pass its end
// several times.
void Particles::emit(const Emitter& emitter, Source& source, double seconds) {
  while (seconds > 0 && source.time < emitter.length) {
    double until = std::min<double>(source.time + seconds, emitter.length);
    emitUntil(emitter, source, until);

    seconds -= until - source.time;
    source.time = until;
    bool hasEnded = until >= emitter.length;
    if (!hasEnded || !source.loops) return;
    source.time = 0;
  }
}

// Adds the particles that are due between source.time and `until`. The caller then sets source.time to `until`.
void Particles::emitUntil(const Emitter& emitter, Source& source, double until) {
  for (const auto& burst : emitter.bursts) {
    bool isDue = burst.at >= source.time && burst.at < until;
    if (!isDue) continue;
    for (int i = 0; i < burst.count; ++i) addParticle(emitter, source);
  }

  source.dueParticles += emitter.rate * static_cast<float>(until - source.time);
  for (; source.dueParticles >= 1; --source.dueParticles) addParticle(emitter, source);
}

// ---- Moving

// Moves the particles, and removes those whose life is over.
void Particles::moveParticles(const Emitter& emitter, Source& source, float seconds) const {
  float keptSpeed = std::max(1 - emitter.brake * seconds, 0.f);
  for (auto& particle : source.particles) {
    particle.age += seconds;
    particle.speed = particle.speed * keptSpeed + emitter.pull * seconds;
    particle.place += particle.speed * seconds;
    particle.turn += particle.spin * seconds;
  }
  std::erase_if(source.particles, [](const Particle& particle) { return particle.age >= particle.life; });
}

// Continues the effect by one frame. At its end, hides the object.
void Particles::update() {
  // Continue the effect by the length of this frame, or by less if the effect was started during the frame.
  double secondsSinceStart = gameClock.game - startedAt_;
  double seconds = std::min(gameClock.frame, secondsSinceStart);
  if (!loadedEffect_ || seconds <= 0) return;

  bool isOver = true;
  for (size_t i = 0; i < sources_.size(); ++i) {
    const auto& emitter = loadedEffect_->emitters[i];
    auto& source = sources_[i];
    moveParticles(emitter, source, static_cast<float>(seconds));
    emit(emitter, source, seconds);

    bool hasEnded = source.particles.empty() && source.time >= emitter.length;
    if (!hasEnded) isOver = false;
  }

  object().redraw();
  if (isOver && hidesAtEnd_) object().setActive(false);
}

// ---- Drawing

void Particles::draw(DrawList& list) {
  for (size_t i = 0; i < sources_.size(); ++i) drawSource(list, loadedEffect_->emitters[i], sources_[i]);
}

void Particles::drawSource(DrawList& list, const Emitter& emitter, const Source& source) const {
  if (source.particles.empty()) return;

  static std::vector<DrawList::MeshPoint> points;  // static so that their memory is reused
  static std::vector<uint16_t> corners;  // of triangles, as indices of `points`
  points.clear();
  corners.clear();

  const Sprite& sprite = sprite_ ? sprite_ : emitter.sprite;
  Vec2 spriteSize = sprite.size();
  float widthPerHeight = spriteSize.y > 0 ? spriteSize.x / spriteSize.y : 1;

  for (const auto& particle : source.particles) {
    float lifeShare = particle.age / particle.life;
    float growth = emitter.sizes.empty() ? 1 : emitter.sizes.at(lifeShare);
    Color color = emitter.colors.empty() ? Color() : emitter.colors.at(lifeShare);

    float halfHeight = particle.size / 2 * growth;  // the square of addSprite() is 2 units high
    auto place = Matrix::of(particle.place, particle.turn, {halfHeight * widthPerHeight, halfHeight});
    addSprite(points, corners, place, color);
  }

  list.setSpace(emitter.inWorld ? Matrix() : object().toWorld());
  list.mesh(sprite, points, corners);
}
