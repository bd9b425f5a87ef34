/*
 * Gives OpenGL ES 2 a surface in memory through EGL, paces the driver and reads pictures back. The
 * constructor goes from display to configuration to surface and context, and stops at the first
 * step that fails with a reason in error_. The destructor takes down whatever was reached.
 * readSurface needs no Offscreen, only a current context.
 */
#include "shell/offscreen.h"

#include "engine/draw/texture.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES2/gl2.h>

#include <algorithm>

struct Offscreen::State {
  EGLDisplay display = EGL_NO_DISPLAY;
  EGLSurface surface = EGL_NO_SURFACE;
  EGLContext context = EGL_NO_CONTEXT;
};

Offscreen::Offscreen(int width, int height) : state_(std::make_unique<State>()) {
  // These names are references into the state, so each handle is kept as soon as it is assigned
  // and the destructor finds it even after an early return.
  auto& [display, surface, context] = *state_;
  auto getDisplay = reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(eglGetProcAddress("eglGetPlatformDisplayEXT"));
  if (getDisplay) display = getDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
  if (!eglInitialize(display, nullptr, nullptr)) {
    display = eglGetDisplay(EGL_DEFAULT_DISPLAY); // drivers without the surfaceless platform
    if (!eglInitialize(display, nullptr, nullptr)) {
      error_ = "no EGL display";
      return;
    }
  }
  eglBindAPI(EGL_OPENGL_ES_API);
  const EGLint wanted[] = {EGL_SURFACE_TYPE,
                           EGL_PBUFFER_BIT,
                           EGL_RENDERABLE_TYPE,
                           EGL_OPENGL_ES2_BIT,
                           EGL_RED_SIZE,
                           8,
                           EGL_GREEN_SIZE,
                           8,
                           EGL_BLUE_SIZE,
                           8,
                           EGL_ALPHA_SIZE,
                           8,
                           EGL_NONE};
  EGLConfig config;
  EGLint found = 0;
  // The call can succeed and still match nothing, in which case config stays unset; hence the look
  // at found.
  if (!eglChooseConfig(display, wanted, &config, 1, &found) || found == 0) {
    error_ = "no EGL configuration for offscreen drawing";
    return;
  }
  const EGLint size[] = {EGL_WIDTH, width, EGL_HEIGHT, height, EGL_NONE};
  const EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, 2, EGL_NONE};
  surface = eglCreatePbufferSurface(display, config, size);
  context = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
  if (!eglMakeCurrent(display, surface, surface, context)) error_ = "no OpenGL ES 2 context";
}

// After a constructor that stopped early, handles never made still have their EGL_NO_ values and
// are skipped. The context is unbound first, because EGL puts off destroying a context or surface
// that is still current.
Offscreen::~Offscreen() {
  auto& [display, surface, context] = *state_;
  if (display == EGL_NO_DISPLAY) return;
  eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
  if (context != EGL_NO_CONTEXT) eglDestroyContext(display, context);
  if (surface != EGL_NO_SURFACE) eglDestroySurface(display, surface);
  eglTerminate(display);
}

// A software driver draws behind the game's back, and keeps up to 64 frames that wait for it.
void Offscreen::finish() {
  constexpr int most = 4;
  // Three calls only flush, with waiting_ at 1, 2 and 3. The fourth sets it back to 0 and blocks
  // until everything is drawn, so the driver never has more than four frames open.
  if (++waiting_ < most) return glFlush();
  waiting_ = 0;
  glFinish();
}

eng::Pixels readSurface(int width, int height) {
  // Widening before multiplying keeps the size of a large picture from overflowing an int.
  eng::Pixels pixels{width, height, std::vector<uint8_t>(size_t(width) * height * 4)};
  glPixelStorei(GL_PACK_ALIGNMENT, 4);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data());
  const size_t row = size_t(width) * 4;
  // OpenGL delivers the lowest row first, so rows are swapped from both ends inwards. With a
  // height of 3, rows 0 and 2 change places and row 1 stays.
  for (int upper = 0, lower = height - 1; upper < lower; ++upper, --lower)
    std::swap_ranges(pixels.bytes.begin() + upper * row, pixels.bytes.begin() + (upper + 1) * row,
                     pixels.bytes.begin() + lower * row);
  return pixels;
}
