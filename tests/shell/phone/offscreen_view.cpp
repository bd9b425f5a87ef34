// The graphics of a phone's view, for GameViewTest.java.
#include "engine/draw/texture.h"
#include "shell/offscreen.h"

#include <GLES2/gl2.h>
#include <jni.h>

// Static, because each call from Java returns while the graphics must last until the next.
static std::unique_ptr<Offscreen> surface;

extern "C" {

JNIEXPORT void Java_GameViewTest_renewGraphics(JNIEnv* env, jclass, jint width, jint height) {
  // Releases the old surface before the new one is made; the assignment below alone would have
  // both alive for a moment.
  surface = nullptr;
  surface = std::make_unique<Offscreen>(width, height);
  // FatalError does not return.
  if (!*surface) env->FatalError(surface->error().c_str());
  glClear(GL_COLOR_BUFFER_BIT);
}

JNIEXPORT jbyteArray Java_GameViewTest_picture(JNIEnv* env, jclass, jint width, jint height) {
  const eng::Pixels pixels = readSurface(width, height);
  const jbyteArray bytes = env->NewByteArray(jsize(pixels.bytes.size()));
  env->SetByteArrayRegion(bytes, 0, jsize(pixels.bytes.size()), reinterpret_cast<const jbyte*>(pixels.bytes.data()));
  return bytes;
}

} // extern "C"
