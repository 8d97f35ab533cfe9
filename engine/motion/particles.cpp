#include "engine/motion/particles.h"

#include "engine/draw/draw_list.h"
#include "engine/motion/library.h"

DESCRIBE(ParticleBurst);
DESCRIBE(Emitter);
DESCRIBE(ParticleEffect);
DESCRIBE_COMPONENT(Particles);

namespace {
constexpr size_t mostParticles = 500;          // of one source
}

Ptr<const ParticleEffect> ParticleEffect::find(const Text& path) { return findRecord<ParticleEffect>(path); }

void ParticleEffect::complete(const Text&) {
  if (emitters.empty()) throw BadData("it has no emitters");
  for (const auto& emitter : emitters) {
    if (emitter.length <= 0 || emitter.life.x <= 0) throw BadData("length and life must be above 0");
    if (emitter.rate <= 0 && emitter.bursts.empty()) throw BadData("an emitter without rate and bursts");
  }
}

void Particles::created() { plan_ = effect(); }

void Particles::activated() {
  restart();
  if (auto loops = std::exchange(loopsNext_, {})) setLoop(*loops);
}

void Particles::setEffect(Ptr<const ParticleEffect> effect) {
  plan_ = std::move(effect);
  restart();
}

void Particles::setSprite(const Sprite& sprite) {
  sprite_ = sprite;
  object().redraw();
}

void Particles::setLoop(bool on) {
  if (!isActive()) loopsNext_ = on;
  for (auto& source : sources_) source.loops = on;
}

void Particles::restart() {
  shownAt_ = gameClock.game;
  sources_.resize(plan_ ? plan_->emitters.size() : 0);
  for (size_t i = 0; i < sources_.size(); ++i) {
    auto& source = sources_[i];
    source.time = 0;
    source.due = 0;
    source.loops = plan_->emitters[i].loop;
    source.particles.clear();
  }
}

size_t Particles::count() const {
  size_t count = 0;
  for (const auto& source : sources_) count += source.particles.size();
  return count;
}

float Particles::pick(Vec2 range) {
  return std::uniform_real_distribution<float>(range.x, std::max(range.y, std::nextafter(range.x, HUGE_VALF)))(random_);
}

void Particles::add(const Emitter& emitter, Source& source) {
  if (source.particles.size() >= mostParticles) return;
  Vec2 way = direction(pick(emitter.direction));
  Vec2 half = emitter.area / 2;
  Particle particle{{pick({-half.x, half.x}), pick({-half.y, half.y})},
                    way * pick(emitter.speed),
                    0,
                    pick(emitter.life),
                    pick(emitter.size),
                    pick(emitter.turn),
                    pick(emitter.spin)};
  if (emitter.inWorld) {
    const auto& world = object().toWorld();
    particle.speed = world * particle.speed - world.move;
    particle.place = world * particle.place;
    particle.size *= std::abs(object().worldScale().y);
  }
  source.particles.push_back(particle);
}

void Particles::giveOff(const Emitter& emitter, Source& source, double seconds) {
  while (source.time < emitter.length) {
    double until = std::min<double>(source.time + seconds, emitter.length);
    for (const auto& burst : emitter.bursts)
      if (burst.at >= source.time && burst.at < until)
        for (int i = 0; i < burst.count; ++i) add(emitter, source);
    source.due += emitter.rate * static_cast<float>(until - source.time);
    for (; source.due >= 1; --source.due) add(emitter, source);
    seconds -= until - source.time;
    source.time = until;
    if (until < emitter.length || !source.loops) return;
    source.time = 0;
  }
}

void Particles::update() {
  double passed = std::min(gameClock.frame, gameClock.game - shownAt_);
  if (!plan_ || passed <= 0) return;
  auto seconds = static_cast<float>(passed);
  bool isOver = true;
  for (size_t i = 0; i < sources_.size(); ++i) {
    const auto& emitter = plan_->emitters[i];
    auto& source = sources_[i];
    float kept = std::max(1 - emitter.brake * seconds, 0.f);
    for (auto& particle : source.particles) {
      particle.age += seconds;
      particle.speed = particle.speed * kept + emitter.pull * seconds;
      particle.place += particle.speed * seconds;
      particle.turn += particle.spin * seconds;
    }
    std::erase_if(source.particles, [](const Particle& particle) { return particle.age >= particle.life; });
    giveOff(emitter, source, passed);
    isOver &= source.particles.empty() && source.time >= emitter.length;
  }
  object().redraw();
  if (isOver && hidesAtEnd_) object().setActive(false);
}

void Particles::draw(DrawList& list) {
  static std::vector<DrawList::MeshPoint> points;
  static std::vector<uint16_t> corners;
  for (size_t i = 0; i < sources_.size(); ++i) {
    const auto& emitter = plan_->emitters[i];
    const Sprite& sprite = sprite_ ? sprite_ : emitter.sprite;
    points.clear();
    corners.clear();
    Vec2 own = sprite.size();
    float narrow = own.y > 0 ? own.x / own.y : 1;
    for (const auto& particle : sources_[i].particles) {
      float share = particle.age / particle.life,
            height = particle.size / 2 * (emitter.sizes.empty() ? 1 : emitter.sizes.at(share));
      Color color = emitter.colors.empty() ? Color() : emitter.colors.at(share);
      auto place = Matrix::of(particle.place, particle.turn, {height * narrow, height});
      auto first = static_cast<uint16_t>(points.size());
      for (Vec2 corner : {Vec2{-1, 1}, Vec2{1, 1}, Vec2{1, -1}, Vec2{-1, -1}})
        points.push_back({place * corner, {(corner.x + 1) / 2, (1 - corner.y) / 2}, color});
      for (int corner : {0, 1, 2, 0, 2, 3}) corners.push_back(static_cast<uint16_t>(first + corner));
    }
    list.setPlace(emitter.inWorld ? Matrix() : object().toWorld());
    if (!points.empty()) list.mesh(sprite, points, corners);
  }
}
