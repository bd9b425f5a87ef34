/*
 * Keeps the OpenGL names and flags of the current context and draws the batches of a painter with
 * one shader program. started() must come first; until then, and after ended(), clear() and draw()
 * do nothing. draw() makes the program and buffers when they are missing and sets the state it
 * relies on each time, so it does not depend on what was drawn before.
 */
#include "engine/draw/graphics.h"

#include "engine/core/clock.h"
#include "engine/draw/batch.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cstddef>

namespace eng::graphics {
namespace {

// These numbers are the attribute locations: loadShaders() ties them to the shader's names, and
// pointAttributes() and draw() use them directly.
enum Attribute { Position, Depth, TexturePoint, Tint };

// A name of 0 means not made yet, which is what loadShaders() and buildHelpers() test.
struct Context {
  bool present = false, resting = false;
  int generation = 0;
  GLuint program = 0, vertices = 0, indices = 0;
  GLint view = -1;
} context;

// Positions arrive multiplied by depth, so the offset view.zw is multiplied too; the division by
// depth that the hardware does afterwards leaves both right. Depth 1 is a flat picture.
const char* vertexShader = R"(
uniform vec4 view;
attribute vec2 position;
attribute float depth;
attribute vec2 texturePoint;
attribute vec4 tint;
varying vec2 point;
varying vec4 color;
void main() {
  gl_Position = vec4(position * view.xy + depth * view.zw, 0.0, depth);
  point = texturePoint;
  color = tint;
})";

const char* fragmentShader = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D picture;
varying vec2 point;
varying vec4 color;
void main() {
  gl_FragColor = texture2D(picture, point) * color;
})";

// Needs context.program to exist. A failure is not looked at here, as it makes the linking fail
// later.
void compile(GLenum kind, const char* source) {
  GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  glAttachShader(context.program, shader);
  glDeleteShader(shader); // goes with the program
}

GLenum plainFactor(Factor factor) {
  switch (factor) {
  case Factor::Zero: return GL_ZERO;
  case Factor::One: return GL_ONE;
  case Factor::SourceAlpha: return GL_SRC_ALPHA;
  case Factor::OneMinusSourceAlpha: return GL_ONE_MINUS_SRC_ALPHA;
  case Factor::DestinationAlpha: return GL_DST_ALPHA;
  case Factor::OneMinusDestinationAlpha: return GL_ONE_MINUS_DST_ALPHA;
  case Factor::SourceColor: return GL_SRC_COLOR;
  case Factor::OneMinusSourceColor: return GL_ONE_MINUS_SRC_COLOR;
  case Factor::DestinationColor: return GL_DST_COLOR;
  case Factor::OneMinusDestinationColor: return GL_ONE_MINUS_DST_COLOR;
  }
  return GL_ONE;
}
// Pictures are premultiplied, so their colour has met its alpha already.
GLenum sourceFactor(Factor factor) { return factor == Factor::SourceAlpha ? GL_ONE : plainFactor(factor); }

// Makes index 0 mean the first corner of firstQuad. The offsets refer to the buffer bound to
// GL_ARRAY_BUFFER, which must be the vertex buffer at that moment.
void pointAttributes(int firstQuad) {
  auto offset = [&](size_t field) {
    return reinterpret_cast<const void*>(size_t(firstQuad) * 4 * sizeof(Vertex) + field);
  };
  glVertexAttribPointer(Position, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, at)));
  glVertexAttribPointer(Depth, 1, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, w)));
  glVertexAttribPointer(TexturePoint, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, texel)));
  glVertexAttribPointer(Tint, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), offset(offsetof(Vertex, color)));
}

} // namespace

void started() {
  int generation = context.generation + 1;
  // Forgets the old names without deleting them, as they went with the old context; only the count
  // lives on.
  context = {};
  context.generation = generation;
  context.present = true;
}

void ended() { context.present = false; }
bool ready() { return context.present; }
void rest(bool resting) { context.resting = resting; }
bool resting() { return context.resting; }
int generation() { return context.generation; }

void loadShaders() {
  if (context.program) return;
  context.program = glCreateProgram();
  compile(GL_VERTEX_SHADER, vertexShader);
  compile(GL_FRAGMENT_SHADER, fragmentShader);
  // Locations take effect at linking, so they are bound before it.
  glBindAttribLocation(context.program, Position, "position");
  glBindAttribLocation(context.program, Depth, "depth");
  glBindAttribLocation(context.program, TexturePoint, "texturePoint");
  glBindAttribLocation(context.program, Tint, "tint");
  glLinkProgram(context.program);
  GLint linked = 0;
  glGetProgramiv(context.program, GL_LINK_STATUS, &linked);
  // The program's name stays set even so, which keeps the message to one for each context.
  if (!linked) log("draw", Error, "the shaders do not compile on this device");
  context.view = glGetUniformLocation(context.program, "view");
}

void buildHelpers() {
  if (context.vertices) return;
  glGenBuffers(1, &context.vertices);
  glGenBuffers(1, &context.indices);
  std::vector<uint16_t> indices;
  indices.reserve(quadsPerCall * 6);
  for (int corner = 0; corner < quadsPerCall * 4; corner += 4)
    for (int next : {0, 1, 2, 2, 1, 3}) indices.push_back(uint16_t(corner + next));
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, context.indices);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint16_t)), indices.data(), GL_STATIC_DRAW);
}

void setDefaults() {
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glDisable(GL_DITHER);
  glEnable(GL_BLEND);
  glEnable(GL_SCISSOR_TEST);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
  // The shader's sampler is not set anywhere here and so stays at 0, which is this unit.
  glActiveTexture(GL_TEXTURE0);
}

void clear(const Painter::Target& target, Color color, int alpha) {
  if (!ready()) return;
  // A scissor box left by a batch would limit the clearing; setDefaults() turns the test on again
  // before the next drawing.
  glDisable(GL_SCISSOR_TEST);
  glViewport(0, 0, target.w, target.h);
  // Brings alpha and colour to the range 0 to 1 and multiplies them in one step, as the target
  // holds premultiplied colour.
  float k = float(alpha) / (255.f * 255.f);
  glClearColor(float(color.r) * k, float(color.g) * k, float(color.b) * k, float(alpha) / 255.f);
  glClear(GL_COLOR_BUFFER_BIT);
}

void draw(const Painter::Target& target, const Vertex* vertices, int quads, const std::vector<Batch>& batches) {
  if (!ready() || !quads) return;
  loadShaders();
  buildHelpers();
  setDefaults();
  glViewport(0, 0, target.w, target.h);
  glUseProgram(context.program);
  // Maps points to the range -1 to 1: with 800 pixels, scale 2 and origin 100, point 150 is pixel
  // 400 and gives 0.75 + 0.25 - 1 = 0, the middle.
  float perX = 2 / float(target.w), perY = 2 / float(target.h);
  glUniform4f(context.view, target.scale * perX, target.scale * perY, target.origin.x * perX - 1,
              target.origin.y * perY - 1);
  glBindBuffer(GL_ARRAY_BUFFER, context.vertices);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, context.indices);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(size_t(quads) * 4 * sizeof(Vertex)), vertices, GL_STREAM_DRAW);
  for (GLuint attribute : {Position, Depth, TexturePoint, Tint}) glEnableVertexAttribArray(attribute);
  int base = 0;
  pointAttributes(base);

  // State is set only where it differs from the batch before; the first batch sets all of it,
  // since what was bound earlier is unknown.
  const Batch* last = nullptr;
  for (const Batch& batch : batches) {
    if (!last || last->texture != batch.texture) batch.texture->bind();
    if (!last || last->blend != batch.blend)
      glBlendFunc(sourceFactor(batch.blend.source), plainFactor(batch.blend.destination));
    if (!last || last->clip != batch.clip) glScissor(batch.clip.x, batch.clip.y, batch.clip.w, batch.clip.h);
    last = &batch;
    for (int first = batch.first, end = first + batch.quads; first < end; first += quadsPerCall) {
      int count = std::min(end - first, quadsPerCall);
      // Indices reach 16384 quads from base. Batches of 10000, 5000 and 3000 quads end at 10000,
      // 15000 and 18000: the first two share base 0, and the third moves base to 15000 and starts
      // at index offset 0.
      if (first + count - base > quadsPerCall) pointAttributes(base = first);
      glDrawElements(GL_TRIANGLES, count * 6, GL_UNSIGNED_SHORT,
                     reinterpret_cast<const void*>(size_t(first - base) * 6 * sizeof(uint16_t)));
    }
  }
}

} // namespace eng::graphics
