#pragma once
// A menu of ways to other screens, one below the other.
#include "navigation/framed_screen.h"

class KScrollBoard;

struct Way {
  const char *title, *icon; // pictures
  const char* lock;         // a key of lockFeature(), "" for what is always open
  eng::Call<void()> enter;
  bool isNew = false;
};

class WayMenu : public FramedScreen {
protected:
  WayMenu(std::string_view title, std::vector<Way> ways);
  void scrollDown(int ways);

private:
  eng::Ref<eng::Node> rowOf(const Way& way) const;
  const std::vector<Way> ways_;
  KScrollBoard* board_;
};
