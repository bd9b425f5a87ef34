/*
 * Takes what the platform reports and passes it to the application and the stage. The first
 * start() launches the application, later ones rebuild the graphics, and the flag "running" tells
 * them apart. Until then background() and foreground() reach the stage alone. Input may come from
 * other threads, so it is posted and not handled on the spot.
 */
#include "engine/app/app.h"

#include "engine/core/clock.h"
#include "engine/draw/graphics.h"
#include "engine/draw/texture.h"
#include "engine/io/notices.h"
#include "engine/io/sound.h"
#include "engine/text/field.h"

#include <GLES2/gl2.h>

#include <algorithm>

namespace eng {
namespace {
App* theApp = nullptr;
bool running = false; // launched, from the first start on
Platform* platformInUse = nullptr;

std::string graphicsName(unsigned which) {
  auto* name = graphics::ready() ? reinterpret_cast<const char*>(glGetString(which)) : nullptr;
  return name ? name : "";
}
} // namespace

App::App() { theApp = this; }
App::~App() {
  theApp = nullptr;
  running = false;
}
App* App::get() { return theApp; }

Platform& platform() {
  // Answers while no platform is set, so that callers need no check.
  static Platform silent;
  return platformInUse ? *platformInUse : silent;
}
void setPlatform(Platform* platform) { platformInUse = platform; }

bool openAddress(std::string_view address) {
  std::string scheme(address.substr(0, 9));
  std::transform(scheme.begin(), scheme.end(), scheme.begin(), [](unsigned char c) { return std::tolower(c); });
  const bool known = scheme.starts_with("http://") || scheme.starts_with("https://") || scheme == "market://";
  // Unsigned, because bytes of UTF-8 above 0x7f could otherwise be negative and count as control
  // characters.
  const bool clean =
      std::none_of(address.begin(), address.end(), [](unsigned char c) { return c <= ' ' || c == 0x7f; });
  if (!known || !clean) {
    log("app", Warning, "refused to open the address %s", address);
    return false;
  }
  platform().openAddress(address);
  return true;
}

std::string graphicsDevice() { return graphicsName(GL_RENDERER); }
std::string graphicsVersion() { return graphicsName(GL_VERSION); }

void start(int width, int height) {
  if (stage().ended()) stage().reset();
  graphics::started();
  stage().setSurface({float(width), float(height)});
  stage().forgetTime();
  if (!running) {
    if (!theApp) return log("app", Error, "there is no application to start");
    running = true;
    sound::begin();
    return theApp->launched();
  }
  graphics::loadShaders();
  graphics::buildHelpers();
  Texture::reloadAll();
  // Posted after shaders and textures are back, so that listeners can use them.
  notices::post("event_come_to_foreground");
  graphics::setDefaults();
}

void background() {
  stage().cancelTouches();
  if (running) theApp->toBackground();
  stage().stopLoop();
}

void foreground() {
  stage().forgetTime();
  stage().startLoop();
  if (running) theApp->toForeground();
}

void touched(Stage::Phase phase, int finger, Vec pixels) {
  // Converted when the touch is handled, so the surface of that moment counts.
  post([=] { stage().touch(phase, finger, stage().fromPixels(pixels)); });
}

void pressed(Key key) {
  post([=] { stage().key(key); });
}

void typed(std::string_view piece) {
  // Copied, because the caller's characters may be gone when this runs.
  post([piece = std::string(piece)] {
    auto* field = TextField::current();
    if (!field) return;
    if (piece == "\b") field->erase();
    else field->insert(piece);
  });
}

} // namespace eng
