#pragma once
#include "engine/text/label.h"

// A text of one line that may be longer than its room: then it moves inside it, as long as it is on stage.
//
//   auto* name = put(cell, make<GLabelMoveable>(hero.name, D(10)), {.at = …});
//   name->makeLabel(D(54));
class GLabelMoveable : public eng::Label {
public:
  using Label::Label;
  // To its end and back, with a rest at both that lets the player read; the speed is points in a sixtieth of a second.
  void makeLabel(float room, float speed = .5f);
  void makeLoop(float room, float speed = .5f); // out at the left, and in again from the right
  void setText(std::string_view text) override;
  void update(float seconds) override;

protected:
  std::string shown() const override;

private:
  void start();
  enum { Still, ToAndFro, Loop } way_ = Still;
  float room_ = 0, speed_ = 0, offset_ = 0; // of the part that shows
  float rest_ = 0;                          // seconds until it goes on
};

// A name that shrinks until it fits its room. What would become too small to read moves instead.
eng::Ref<GLabelMoveable> fittedName(std::string_view name, float fontSize, float room);

// A name on its plate.
eng::Ref<eng::Node> namePlate(std::string_view name, float fontSize, float width);
