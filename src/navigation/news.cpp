/*
 * Keeps a count for each thing that is new in each screen, and lets badges follow it. setNews and
 * seeNews change the map first and then post "news", on which every badge reads its sum again.
 */
#include "navigation/news.h"

#include "engine/io/notices.h"
#include "navigation/screens.h"
#include "support/systems.h"
#include "ui/badge.h"

#include <map>

using namespace eng;

static std::map<std::string, std::map<std::string, int, std::less<>>, std::less<>> known;
static const systems::Hook clean(systems::Clean::Player, [] { known.clear(); });

void setNews(std::string_view screen, std::string_view what, int count) {
  known[std::string(screen)][std::string(what)] = count;
  notices::post("news");
}

// Counts of 3 and -1 give 3; a lone -1 gives -1; an unknown screen gives 0.
int newsOf(std::string_view screen) {
  auto found = known.find(screen);
  int sum = 0;
  bool uncounted = false;
  if (found != known.end())
    for (auto& [what, count] : found->second) count < 0 ? void(uncounted = true) : void(sum += count);
  return sum || !uncounted ? sum : -1;
}

int newsOf(std::string_view screen, std::string_view what) {
  const auto found = known.find(screen);
  if (found == known.end()) return 0;
  const auto one = found->second.find(what);
  return one == found->second.end() ? 0 : one->second;
}

void seeNews(std::string_view screen) {
  auto found = known.find(screen);
  if (found == known.end()) return;
  // Only uncounted news goes by being looked at. A real count stays until setNews replaces it.
  std::erase_if(found->second, [](auto& one) { return one.second < 0; });
  notices::post("news");
}

Ref<Node> newsBadge(std::string_view screen) {
  auto badge = TNumberIcon::create(0);
  // The name is copied, since the caller's view may end before the badge does.
  auto show = [badge = badge.get(), screen = std::string(screen)] {
    badge->setNumber(screens::filled(screen) ? newsOf(screen) : 0);
    badge->setVisible(badge->getNumber() != 0);
  };
  notices::on(badge.get(), "news", show);
  show();
  return badge;
}
