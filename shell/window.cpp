/*
 * Shows the game's finished pixels in an SDL window and feeds mouse and keys back to the engine.
 * The constructor builds window, software renderer and streaming texture in that order, as each
 * needs the one before. From then on hear() empties the event queue into engine calls and two
 * flags, and show() brings one frame to the screen.
 */
#include "shell/window.h"

#include "engine/app/app.h"
#include "engine/draw/texture.h"

#include <SDL.h>

#include <algorithm>
#include <stdexcept>

using Phase = eng::Stage::Phase;

struct Window::State {
  SDL_Window* window = nullptr;
  SDL_Renderer* renderer = nullptr;
  SDL_Texture* surface = nullptr;
  bool closed = false, minimised = false;
};

Window::Window(int width, int height) : state_(std::make_unique<State>()) {
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION,
              "0"); // else the software renderer takes a graphics context all the same
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(std::string("no window: ") + SDL_GetError());
  // Without a display the library below takes one that nobody sees.
  if (SDL_GetCurrentVideoDriver() == std::string("offscreen") && !SDL_getenv("SDL_VIDEODRIVER"))
    throw std::runtime_error("there is no display for a window; --headless plays without");
  // Starts as the surface's own size, so the scale is .9 should the call leave it untouched. With
  // 1920 x 1040 usable and a surface of 640 x 960, the scale is .9 * 1.083 and the window about
  // 624 x 936.
  SDL_Rect screen{0, 0, width, height};
  SDL_GetDisplayUsableBounds(0, &screen);
  const double scale = .9 * std::min(double(screen.w) / width, double(screen.h) / height); // leaves room for the frame
  auto& [window, renderer, surface, closed, minimised] = *state_;
  window = SDL_CreateWindow("Hero Cards", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(width * scale),
                            int(height * scale), SDL_WINDOW_RESIZABLE);
  // The surface is drawn elsewhere, so the window needs no graphics context, which would be in the way of that one.
  renderer = window ? SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE) : nullptr;
  // RGBA32 means bytes in the order R, G, B, A on any processor, four to a pixel, as show()
  // reckons its rows.
  surface = renderer ? SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STREAMING, width, height)
                     : nullptr;
  if (!surface) throw std::runtime_error(std::string("no window: ") + SDL_GetError());
  // The surface's alpha is ignored, so nothing of the black below shines through.
  SDL_SetTextureBlendMode(surface, SDL_BLENDMODE_NONE);
  SDL_RenderSetLogicalSize(renderer, width, height); // keeps the shape, and gives the mouse in points of the surface
  SDL_StopTextInput();
}

Window::~Window() {
  // The texture goes with its renderer and needs no call of its own.
  if (state_->renderer) SDL_DestroyRenderer(state_->renderer);
  if (state_->window) SDL_DestroyWindow(state_->window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::hear() {
  for (SDL_Event event; SDL_PollEvent(&event);) {
    const auto& button = event.button;
    const auto& motion = event.motion;
    switch (event.type) {
    case SDL_QUIT: state_->closed = true; break;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) state_->minimised = true;
      if (event.window.event == SDL_WINDOWEVENT_RESTORED) state_->minimised = false;
      break;
    case SDL_MOUSEBUTTONDOWN:
      if (button.button == SDL_BUTTON_LEFT) eng::touched(Phase::Down, 0, {float(button.x), float(button.y)});
      break;
    case SDL_MOUSEBUTTONUP:
      if (button.button == SDL_BUTTON_LEFT) eng::touched(Phase::Up, 0, {float(button.x), float(button.y)});
      break;
    case SDL_MOUSEMOTION:
      // A finger only reports moves while it touches, so motion without the left button is
      // dropped.
      if (motion.state & SDL_BUTTON_LMASK) eng::touched(Phase::Move, 0, {float(motion.x), float(motion.y)});
      break;
    case SDL_TEXTINPUT: eng::typed(event.text.text); break;
    case SDL_KEYDOWN:
      switch (event.key.keysym.sym) {
      case SDLK_ESCAPE: eng::pressed(eng::Key::Back); break;
      case SDLK_APPLICATION: eng::pressed(eng::Key::Menu); break;
      // Backspace and Enter bring no SDL_TEXTINPUT, so they are sent as control characters,
      // whether text input is on or not.
      case SDLK_BACKSPACE: eng::typed("\b"); break;
      case SDLK_RETURN:
      case SDLK_KP_ENTER: eng::typed("\n"); break;
      }
      break;
    }
  }
}

bool Window::closed() const { return state_->closed; }
bool Window::minimised() const { return state_->minimised; }

// Updates the whole texture, so the pixels must have the size given to the constructor, with no
// gaps between rows. Clearing blackens the bars that remain when the window has another shape.
void Window::show(const eng::Pixels& surface) {
  SDL_UpdateTexture(state_->surface, nullptr, surface.bytes.data(), surface.w * 4);
  SDL_SetRenderDrawColor(state_->renderer, 0, 0, 0, 255);
  SDL_RenderClear(state_->renderer);
  SDL_RenderCopy(state_->renderer, state_->surface, nullptr, nullptr);
  SDL_RenderPresent(state_->renderer);
}

void Window::takeText(bool on) { on ? SDL_StartTextInput() : SDL_StopTextInput(); }
void Window::setClipboard(std::string_view text) { SDL_SetClipboardText(std::string(text).c_str()); }
std::string Window::clipboard() const {
  // SDL leaves this buffer to the caller, who must release it with SDL_free.
  std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}
void Window::openAddress(std::string_view address) { SDL_OpenURL(std::string(address).c_str()); }
