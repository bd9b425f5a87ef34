#include "navigation/news.h"

#include "engine/core/text.h"
#include "engine/draw/sprite.h"
#include "engine/io/notices.h"
#include "engine/text/label.h"
#include "support/layout.h"
#include "support/systems.h"

#include <map>

using namespace eng;

static std::map<std::string, std::map<std::string, int, std::less<>>, std::less<>> known;
static const systems::Hook clean(systems::Clean::Player, [] { known.clear(); });

void setNews(std::string_view screen, std::string_view what, int count) {
  known[std::string(screen)][std::string(what)] = count;
  notices::post("news");
}

int newsOf(std::string_view screen) {
  auto found = known.find(screen);
  int sum = 0;
  bool uncounted = false;
  if (found != known.end())
    for (auto& [what, count] : found->second) count < 0 ? void(uncounted = true) : void(sum += count);
  return sum || !uncounted ? sum : -1;
}

void seeNews(std::string_view screen) {
  auto found = known.find(screen);
  if (found == known.end()) return;
  std::erase_if(found->second, [](auto& one) { return one.second < 0; });
  notices::post("news");
}

namespace {
struct Badge : Slice {
  Badge() : Slice(findPicture("reward_number.png")), own_(size()) {
    number_ = put(this, text("", D(12), {.font = "Helvetica-Bold"}));
  }
  void show(int number) {
    setVisible(number != 0);
    number_->setText(number == -1 ? "N" : number < 100 ? fmt("%d", number) : "99+");
    setSize({number < 100 ? own_.w : number_->size().w + D(5), own_.h});
    number_->setAt({size().w / 2, size().h / 2});
  }

private:
  Size own_;
  Label* number_;
};
} // namespace

Ref<Node> numberBadge(int number) {
  auto badge = make<Badge>();
  badge->show(number);
  return badge;
}

Ref<Node> newsBadge(std::string_view screen) {
  auto badge = make<Badge>();
  auto show = [badge = badge.get(), screen = std::string(screen)] { badge->show(newsOf(screen)); };
  notices::on(badge.get(), "news", show);
  show();
  return badge;
}
