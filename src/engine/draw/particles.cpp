/*
 * Runs particle systems described by files. particles() parses a file into a Look that its systems
 * share, while each system keeps its own living particles in a Swarm. On stage a system stands in
 * a global list, and advanceAll() steps it: the emitter's way is taken off the old particles, they
 * age, die and move, and then new ones are born part way into the frame. draw() works out size,
 * spin and colour from each particle's age.
 */
#include "engine/draw/particles.h"

#include "engine/core/clock.h"
#include "engine/draw/batch.h"
#include "engine/draw/sheet.h"
#include "engine/io/files.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>

namespace eng {

struct Spread { // a value and how far births may lie from it
  float value = 0, var = 0;
  // With value 10 and var 4, a random number of 0 gives 6 and one of 2^31 gives 10. Without var no
  // random number is used up.
  float pick() const { return var == 0 ? value : value + var * (float(rnd()) * 0x1p-31f - 1); }
};

// Systems see it as const, yet particles() may still fill in frame later, so a picture found then
// also shows in systems already running.
struct Particles::Look {
  std::string picture, sheet;
  std::optional<Sheet> held;
  Ref<Frame> frame;
  float seconds = -1, rate = 30;
  int most = 200;
  Spread life, angle, speed, pullX, pullY, outward, swirl;
  float areaX = 0, areaY = 0;
  Spread startSize, endSize, startSpin, endSpin;
  Spread startColor[4], endColor[4];
  Blend blend = additive;
  Places places = Places::Free;
  bool autoRemove = false;
  bool circles = false; // some particles are pushed outward or around
};

namespace {

constexpr int mostParticles = 10000; // whatever a file asks for

float number(const Value& value, float none) { return value ? std::clamp(value.real(), -1e12f, 1e12f) : none; }

Spread spread(Dict& file, const std::string& name, float none) {
  return {number(file.get(name), none), number(file.get(name + "Var"), 0)};
}

void readColor(Dict& file, const std::string& name, Spread (&color)[4]) {
  List *values = file.get(name).list(), *vars = file.get(name + "Var").list();
  for (int i = 0; i < 4; ++i)
    color[i] = {number(values ? values->at(i) : Value(), 255), number(vars ? vars->at(i) : Value(), 0)};
}

std::shared_ptr<Particles::Look> readLook(Dict& file) {
  auto look = std::make_shared<Particles::Look>();
  look->picture = file.get("picture").string();
  look->sheet = file.get("sheet").string();
  if (!look->sheet.empty()) look->held.emplace(look->sheet);
  look->seconds = number(file.get("seconds"), -1);
  look->rate = std::max(0.f, number(file.get("rate"), 30));
  look->most = int(std::clamp(number(file.get("most"), 200), 0.f, float(mostParticles)));
  look->life = spread(file, "life", 1);
  look->angle = spread(file, "angle", 0);
  look->speed = spread(file, "speed", 0);
  look->areaX = number(file.get("areaX"), 0);
  look->areaY = number(file.get("areaY"), 0);
  look->pullX = spread(file, "pullX", 0);
  look->pullY = spread(file, "pullY", 0);
  look->outward = spread(file, "outward", 0);
  look->swirl = spread(file, "swirl", 0);
  look->circles = look->outward.value != 0 || look->outward.var != 0 || look->swirl.value != 0 || look->swirl.var != 0;
  // The -1 is a mark for emit(): a negative startSize means the picture's own width, a negative
  // endSize means that the size does not change.
  look->startSize = spread(file, "startSize", -1);
  look->endSize = spread(file, "endSize", -1);
  look->startSpin = spread(file, "startSpin", 0);
  look->endSpin = spread(file, "endSpin", 0);
  readColor(file, "startColor", look->startColor);
  readColor(file, "endColor", look->endColor);
  if (file.get("blend").text() == "normal") look->blend = {};
  auto places = file.get("places").text();
  look->places = places == "relative" ? Places::Relative : places == "grouped" ? Places::Grouped : Places::Free;
  look->autoRemove = toBool(file.get("autoRemove").text());
  return look;
}

std::map<std::string, std::shared_ptr<Particles::Look>, std::less<>>& looks() {
  static auto* kept = new std::map<std::string, std::shared_ptr<Particles::Look>, std::less<>>;
  return *kept;
}

// Those on stage. A system that leaves during an update leaves an empty slot.
std::vector<Particles*>& running() {
  static auto* systems = new std::vector<Particles*>;
  return *systems;
}

} // namespace

// One array for each property, all `most` long, the living in front.
struct Particles::Swarm {
  // emit() reaches the colours as Red + c and RedBy + c, so both runs of four must keep the same
  // order. fields stays last, as it counts the arrays.
  enum Field {
    X,
    Y,
    SpeedX,
    SpeedY,
    PullX,
    PullY,
    Outward,
    Swirl,
    // The part of life that is over: 0 at birth, death at 1.
    Age,
    PerLife,
    Size,
    SizeBy,
    Spin,
    SpinBy,
    Red,
    Green,
    Blue,
    Alpha,
    RedBy,
    GreenBy,
    BlueBy,
    AlphaBy,
    fields
  };
  std::vector<float> values;
  int most, count = 0;
  double elapsed = 0; // of the emission
  double due = 0;     // births
  bool over = false;  // nothing more is born
  bool spins = false;
  Vec last{}; // where the emitter stood, in the world or in its parent
  bool placed = false;

  explicit Swarm(int most) : values(size_t(most) * fields), most(most) {}
  float* operator[](int field) { return values.data() + size_t(field) * size_t(most); }
  void move(int from, int to) {
    for (int field = 0; field < fields; ++field) (*this)[field][to] = (*this)[field][from];
  }
};

Particles::Particles() : Particles(std::make_shared<Look>()) { stop(); }

// Members are set in the order of their declaration: the public fields read look before it is
// moved into look_, and the swarm, declared last, reads look_.
Particles::Particles(std::shared_ptr<const Look> look)
    : life(look->life.value), lifeVar(look->life.var), speed(look->speed.value), speedVar(look->speed.var),
      startSpin(look->startSpin.value), endSpin(look->endSpin.value), seconds(look->seconds), places(look->places),
      autoRemove(look->autoRemove), look_(std::move(look)), swarm_(std::make_unique<Swarm>(look_->most)) {}

Particles::~Particles() { leaveList(); }

void Particles::stop() { swarm_->over = true; }
int Particles::living() const { return swarm_->count; }

void Particles::onEnter() {
  swarm_->placed = false;
  leaveList();
  running().push_back(this);
  Node::onEnter();
}

void Particles::onExit() {
  leaveList();
  Node::onExit();
}

// Blanks the slot instead of erasing it, because advanceAll() may be walking the list by index;
// its next run sweeps out the empty slots.
void Particles::leaveList() {
  std::replace(running().begin(), running().end(), this, static_cast<Particles*>(nullptr));
}

void Particles::advanceAll(float dt) {
  auto& systems = running();
  std::erase(systems, nullptr);
  // Systems that enter during the walk are appended beyond count and wait for the next frame. The
  // Ref holds the system while advance() runs, which may end by removing it.
  for (size_t i = 0, count = systems.size(); i < count; ++i)
    if (Ref<Particles> system = systems[i]) system->advance(dt);
}

// Living particles stay behind when the emitter travels through the world or through its parent: its way is taken off
// their places, in the emitter's own turned and scaled frame. Gives this way.
Vec Particles::follow() {
  auto& s = *swarm_;
  if (places == Places::Grouped) {
    s.placed = false;
    return {};
  }
  Transform outer = places == Places::Free ? toWorld() : toParent();
  Vec now = outer(Vec{}), way = now - s.last;
  bool travelled = s.placed && way != Vec{};
  s.last = now;
  s.placed = true;
  if (!travelled || !outer.invertible()) return {};
  // A way is turned and scaled but not displaced. An emitter at scale 2 that went 10 to the right
  // has a way of 5 here, and shifting the particles by -5 leaves them where they were.
  outer.tx = outer.ty = 0;
  way = outer.inverse()(way);
  for (int i = 0; i < s.count; ++i) s[Swarm::X][i] -= way.x;
  for (int i = 0; i < s.count; ++i) s[Swarm::Y][i] -= way.y;
  return way;
}

void Particles::advance(float dt) {
  auto& s = *swarm_;
  const Vec way = follow();

  float* age = s[Swarm::Age];
  float* perLife = s[Swarm::PerLife];
  for (int i = 0; i < s.count; ++i) age[i] += dt * perLife[i];
  // The last living particle fills the gap, and i stays put so that this one is tested too. Their
  // order is not kept.
  for (int i = 0; i < s.count;)
    if (age[i] >= 1) s.move(--s.count, i);
    else ++i;

  float *x = s[Swarm::X], *y = s[Swarm::Y], *speedX = s[Swarm::SpeedX], *speedY = s[Swarm::SpeedY];
  float *pullX = s[Swarm::PullX], *pullY = s[Swarm::PullY];
  if (look_->circles) {
    float *outward = s[Swarm::Outward], *swirl = s[Swarm::Swirl];
    for (int i = 0; i < s.count; ++i) {
      // Dividing by the distance leaves only the direction: at (3, 4) an outward of 10 adds (6, 8)
      // times dt to the speed. At the very centre there is no direction, hence no push.
      float distance = std::sqrt(x[i] * x[i] + y[i] * y[i]), k = distance > 0 ? dt / distance : 0;
      speedX[i] += (x[i] * outward[i] + y[i] * swirl[i]) * k;
      speedY[i] += (y[i] * outward[i] - x[i] * swirl[i]) * k;
    }
  }
  for (int i = 0; i < s.count; ++i) {
    speedX[i] += pullX[i] * dt;
    speedY[i] += pullY[i] * dt;
    x[i] += speedX[i] * dt;
    y[i] += speedY[i] * dt;
  }

  // Comes after the movement, since emit() itself moves the newborn by their part of the frame.
  emit(dt, way);
  if (s.over && s.count == 0 && autoRemove) remove();
}

// Each particle is born at its moment within the frame, where the emitter then was.
void Particles::emit(float dt, Vec way) {
  auto& s = *swarm_;
  if (s.over) return;
  // Only time within the emission counts: with seconds 1, elapsed 0.95 and dt 0.1, just 0.05 is
  // left.
  double left = seconds < 0 ? dt : std::min(double(dt), double(seconds) - s.elapsed);
  s.elapsed += dt;
  s.over = seconds >= 0 && s.elapsed >= seconds;
  const double owed = s.due;
  s.due += std::max(0., left) * look_->rate;
  int births = int(std::min(s.due, double(s.most - s.count)));
  // Fractions carry over: rate 30 at dt 1/60 gives one birth every second frame. The cap at 1
  // stops a full swarm from saving up births for a burst.
  s.due = std::min(s.due - births, 1.); // those without room are never born

  const Look& look = *look_;
  auto change = [&](int i, int field, int by, float from, float to) {
    s[field][i] = from;
    s[by][i] = to - from;
  };
  for (int birth = 1; birth <= births; ++birth) {
    // A birth falls due (birth - owed) / rate seconds into the frame. With rate 30, dt 0.1 and 0.5
    // owed, the first comes at 0.017, has lived 0.083 by now and starts 0.83 of the way back. At
    // rate 0 there are no births, so nothing is divided by it.
    const float since = std::max(0.f, dt - float((birth - owed) / look.rate)), back = dt > 0 ? since / dt : 0;
    float lives = Spread{life, lifeVar}.pick();
    // It would be dead before it shows. As since is at least 0, this also keeps lives of 0 or less
    // from the divisions below.
    if (lives <= since) continue;
    int i = s.count++;
    float angle = look.angle.pick() * float(M_PI / 180), fast = Spread{speed, speedVar}.pick();
    const float pullX = look.pullX.pick(), pullY = look.pullY.pick();
    const float speedX = fast * std::sin(angle) + pullX * since, speedY = fast * std::cos(angle) + pullY * since;
    s[Swarm::X][i] = Spread{0, look.areaX}.pick() + speedX * since - way.x * back;
    s[Swarm::Y][i] = Spread{0, look.areaY}.pick() + speedY * since - way.y * back;
    s[Swarm::SpeedX][i] = speedX;
    s[Swarm::SpeedY][i] = speedY;
    s[Swarm::PullX][i] = pullX;
    s[Swarm::PullY][i] = pullY;
    s[Swarm::Outward][i] = look.outward.pick();
    s[Swarm::Swirl][i] = look.swirl.pick();
    s[Swarm::Age][i] = since / lives;
    s[Swarm::PerLife][i] = 1 / lives;
    float size = look.startSize.value < 0 && look.frame ? look.frame->full.w : look.startSize.pick();
    size = std::max(0.f, size);
    change(i, Swarm::Size, Swarm::SizeBy, size, look.endSize.value < 0 ? size : std::max(0.f, look.endSize.pick()));
    change(i, Swarm::Spin, Swarm::SpinBy, Spread{startSpin, look.startSpin.var}.pick(),
           Spread{endSpin, look.endSpin.var}.pick());
    s.spins = s.spins || s[Swarm::Spin][i] != 0 || s[Swarm::SpinBy][i] != 0;
    for (int c = 0; c < 4; ++c) {
      // draw() packs the channels without a mask, so a value above 255 would spill into the next
      // byte.
      auto channel = [](Spread spread) { return std::clamp(spread.pick(), 0.f, 255.f); };
      change(i, Swarm::Red + c, Swarm::RedBy + c, channel(look.startColor[c]), channel(look.endColor[c]));
    }
  }
}

void Particles::draw(Painter& painter) {
  auto& s = *swarm_;
  const Frame* frame = look_->frame.get();
  if (!frame || !s.count) return;
  if (onStage()) follow();
  Vertex* vertices = painter.reserve(*frame->texture, look_->blend, s.count);
  if (!vertices) return;

  // The picture's corners in parts of its width, from its middle.
  Size stored = frame->stored(), full = frame->full;
  // Both directions are divided by the full width, so one size scales both. A full picture of 100
  // by 50 with a stored part of 40 by 20 at offset (10, 5) gives left -0.4, right 0, top 0.2,
  // bottom 0.
  float left = frame->offset.x / full.w - 0.5f, right = left + stored.w / full.w;
  float top = (full.h / 2 - frame->offset.y) / full.w, bottom = top - stored.h / full.w;
  const Vec ends[] = {{left, bottom}, {right, bottom}, {left, top}, {right, top}};
  const Vec texels[] = {frame->texturePoint(0, stored.h), frame->texturePoint(stored.w, stored.h),
                        frame->texturePoint(0, 0), frame->texturePoint(stored.w, 0)};

  const Transform& place = painter.transform();
  Color shown = painter.color();
  float opacity = float(painter.opacity()) / 255, red = float(shown.r) / 255, green = float(shown.g) / 255,
        blue = float(shown.b) / 255;
  uint32_t alphaKept = look_->blend == additive ? 0 : 0xff;
  Vertex* out = vertices;
  for (int i = 0; i < s.count; ++i) {
    float age = s[Swarm::Age][i];
    auto now = [&](int field, int by) { return s[field][i] + s[by][i] * age; };
    float size = now(Swarm::Size, Swarm::SizeBy), cos = size, sin = 0;
    if (s.spins) {
      float spin = now(Swarm::Spin, Swarm::SpinBy) * float(M_PI / 180);
      cos = size * std::cos(spin);
      sin = size * std::sin(spin);
    }
    Vec centre = place(Vec{s[Swarm::X][i], s[Swarm::Y][i]});
    // The picture's two axes in the world, without the position, which centre holds. Positive spin
    // is clockwise in the node's space: at 90 degrees the picture's right side points down.
    Vec x{place.a * cos - place.c * sin, place.b * cos - place.d * sin},
        y{place.a * sin + place.c * cos, place.b * sin + place.d * cos};
    // Red 200 at alpha 128 in a white, opaque node gets k 0.502 and is written as 100.
    float alpha = now(Swarm::Alpha, Swarm::AlphaBy) * opacity, k = alpha / 255;
    uint32_t color = uint32_t(now(Swarm::Red, Swarm::RedBy) * red * k) |
                     uint32_t(now(Swarm::Green, Swarm::GreenBy) * green * k) << 8 |
                     uint32_t(now(Swarm::Blue, Swarm::BlueBy) * blue * k) << 16 | (uint32_t(alpha) & alphaKept) << 24;
    for (int c = 0; c < 4; ++c) *out++ = {centre + x * ends[c].x + y * ends[c].y, texels[c], color};
  }
  painter.finish(vertices, s.count);
}

Ref<Particles> particles(std::string_view file) {
  auto found = looks().find(file);
  if (found == looks().end()) {
    auto bytes = files::read(file);
    if (!bytes) return nullptr;
    Value list = files::parseList(*bytes);
    if (!list.dict()) {
      log("draw", Warning, "%s is no particle file", file);
      return nullptr;
    }
    found = looks().emplace(file, readLook(*list.dict())).first;
  }
  auto& look = found->second;
  // Tried on each call until a frame is found, the look's own sheet first. A system without a
  // frame is returned all the same: it advances but draws nothing.
  if (!look->frame && look->held) look->frame = findFrame(look->picture, look->sheet);
  if (!look->frame) look->frame = findPicture(look->picture); // its sheet may come later than the file
  if (!look->frame) log("draw", Warning, "%s has no picture %s", file, look->picture);
  return make<Particles>(look);
}

// Systems still alive keep their Look through their own pointer; later calls of particles() read
// the files anew.
void Particles::forgetFiles() { looks().clear(); }

} // namespace eng
