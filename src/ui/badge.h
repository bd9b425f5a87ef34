#pragma once
#include "engine/text/label.h"

// A red badge with a number, for what waits somewhere.
class TNumberIcon : public eng::Slice {
public:
  static eng::Ref<TNumberIcon> create(int number) { return eng::make<TNumberIcon>(number); }
  int getNumber() const { return number_; }
  void setNumber(int number); // -1 shows an N, for what is new; more than two digits show 99+ on a wider badge

  explicit TNumberIcon(int number);

private:
  eng::Label* label_;
  int number_;
};
