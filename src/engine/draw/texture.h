#pragma once
// A picture that the graphics card can draw. It needs no graphics until it is first drawn, and knows how it was made,
// so that it can be loaded again after the graphics context was lost.
#include "engine/core/call.h"
#include "engine/core/geometry.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace eng {

struct Pixels { // red, green, blue, alpha, eight bits each, premultiplied, highest row first
  int w = 0, h = 0;
  std::vector<uint8_t> bytes;
  explicit operator bool() const { return w > 0 && h > 0; }
};

// Decoded by content, not by ending; none for anything broken or unreasonably large.
Pixels decodePicture(std::string_view bytes);
Size pictureSize(std::string_view bytes); // from the header alone; 0 x 0 when cut, broken or unreasonably large

class Texture : public Object {
public:
  static Ref<Texture> load(std::string_view file); // kept by file name; none when missing or broken
  static Ref<Texture> kept(std::string_view file); // none when not loaded
  static Ref<Texture> fromPixels(Pixels pixels);
  static Ref<Texture> blank(Size size); // clear all over; what a canvas draws into
  static Ref<Texture> whitePixel();
  static void keep(std::string_view file, Ref<Texture> texture); // load() answers with this one from now on
  static void drop(std::string_view file);                       // sprites on screen keep theirs
  static void dropUnused();                                      // all that nobody else holds
  static void
  sceneWent(); // the same for what files can bring back; what was loaded ahead has one more scene to be used
  static void reloadAll(); // after the graphics context was lost

  ~Texture() override;
  unsigned bind(); // for drawing: loads it into the graphics driver when it is not there yet; the driver's name for it
  Size size() const { return size_; }
  void setSmooth(bool smooth); // false: nearest neighbour, for all users
  bool smooth() const { return smooth_; }
  bool opaque() const { return opaque_; }           // known from the first drawing on
  void setPixels(Pixels pixels);                    // frames of an earlier size must be made anew
  void setPixels(int x, int y, const Pixels& part); // into a texture made from pixels; the part must lie inside

  struct Source; // how it was made
  Texture(Size size, std::unique_ptr<Source> source);

private:
  void upload(const Pixels& pixels);
  Size size_;
  std::unique_ptr<Source> source_;
  unsigned name_ = 0;  // of the graphics driver, 0 until first drawn
  int generation_ = 0; // of the graphics context that gave the name
  bool smooth_ = true, smoothSet_ = true, opaque_ = false;
};

void preload(std::string_view name);
// Decodes on a worker, calls back on the game thread, one after another; with none when it cannot be decoded.
void loadLater(std::string_view name, Call<void(Ref<Texture>)> done);
// The same for all that is loaded and was not drawn yet, so that the first frame with it takes no longer than others.
void decodeLoaded(Call<void()> done);

} // namespace eng
