#pragma once
// Sheets: many pictures in one texture, found by name while somebody holds the sheet.
#include "engine/draw/texture.h"

#include <string>

namespace eng {

// One picture, or a part of one: where it lies in the texture and how it is stored there.
class Frame : public Object {
public:
  Ref<Texture> texture;
  std::string name;
  Rect area;  // in the texture, from its upper left, as stored
  Vec offset; // of the stored part from the upper left of the whole picture; negative with a border stored around it
  Size full;  // of the untrimmed picture
  bool turned = false;      // stored a quarter turn clockwise
  bool lowestFirst = false; // stored upside down

  Size stored() const { return turned ? Size{area.h, area.w} : Size{area.w, area.h}; } // upright
  // 0 to 1 in the texture, for a point of the stored part, from its upper left.
  Vec texturePoint(float x, float y) const;
};

Ref<Frame> frameOf(Ref<Texture> texture, Rect part = {}); // the whole texture without a part
// The sheet asked for last answers first. None, quietly, when no loaded sheet has it.
Ref<Frame> findFrame(std::string_view name);
Ref<Frame> findFrame(std::string_view name, std::string_view sheet); // that sheet before the rest

Ref<Frame> findPicture(std::string_view name); // a loaded frame, else a file; none, quietly, when missing

// Holds a sheet loaded: a property list and its picture (named inside, given, or of the same name).
class Sheet {
public:
  explicit Sheet(std::string_view name, std::string_view picture = {});
  Sheet(const Sheet& other);
  Sheet& operator=(const Sheet& other);
  ~Sheet();
  static void keep(std::string_view name, std::string_view picture = {}); // loads for good
  static void dropAll();                                                  // also those that are kept for good
  bool loaded() const;

private:
  void let();
  std::string key_;
};

// A list of frames with a time each.
class Frames {
public:
  struct Entry {
    Ref<Frame> frame;
    float seconds;
  };
  Frames& add(std::string_view name, float seconds = 0.1f);
  Frames& add(Ref<Frame> frame, float seconds = 0.1f);
  // Fills the number into the one "%d" of the name.
  static Frames numbered(std::string_view name, int first, int count, float seconds = 0.1f);
  static Frames grid(Ref<Texture> texture, Size cell, int count, float seconds = 0.1f); // left to right, top to bottom
  const std::vector<Entry>& entries() const { return entries_; }
  float length() const;

private:
  std::vector<Entry> entries_;
};

} // namespace eng
