#include "shell/road.h"

#include "engine/app/sights.h"
#include "engine/core/text.h"
#include "navigation/notice_board.h"
#include "navigation/screens.h"
#include "shell/desktop.h"
#include "shell/options.h"
#include "ui/busy.h"
#include "ui/no_click.h"

#include <algorithm>
#include <cctype>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>

namespace {

using eng::Vec;
using Phase = eng::Stage::Phase;

struct Form {
  std::string usage;
  size_t least = 0, most = 0; // numbers
  bool text = false;          // takes the rest of the line instead; with least, when that is no number
};
const std::map<std::string, Form> forms = {
    {"wait", {"wait SECONDS", 1, 1}},
    {"see", {"see NAME", 0, 0, true}},
    {"await", {"await NAME", 0, 0, true}},
    {"close", {"close NAME", 0, 0, true}},
    {"tap", {"tap X Y, or tap NAME", 2, 2, true}},
    {"open", {"open SCREEN", 0, 0, true}}, // by its row, where no button leads to it
    {"drag", {"drag X Y TO_X TO_Y [SECONDS], or drag NAME TO_NAME", 4, 5, true}},
    {"type", {"type TEXT", 0, 0, true}},
    {"key", {"key back|menu|delete|return", 0, 0, true}},
    {"picture", {"picture FILE.png", 0, 0, true}},
    {"server", {"server ORDER", 0, 0, true}},
    {"road", {"road FILE", 0, 0, true}},
    {"background", {"background"}},
    {"foreground", {"foreground"}},
    {"quit", {"quit"}},
};

bool fits(const Step& step) {
  static const std::set<std::string> keys = {"back", "menu", "delete", "return"};
  if (step.verb == "key") return keys.contains(step.text);
  if (step.verb == "picture") return step.text.ends_with(".png");
  if (step.verb == "drag") return std::count(step.text.begin(), step.text.end(), ' ') == 1;
  return !step.text.empty();
}

// Reads the rest of a line; false when it does not have the form.
bool readRest(std::istringstream& words, const Form& form, Step& step) {
  const int next = (words >> std::ws).peek();
  if (form.text && !(form.least && (std::isdigit(next) || next == '-'))) {
    std::getline(words, step.text);
    if (step.verb == "key") step.text.resize(std::min(step.text.find('#'), step.text.size()));
    step.text.resize(step.text.find_last_not_of(" \t\r") + 1);
    return fits(step);
  }
  for (std::string word; words >> word && word[0] != '#';) {
    auto number = readNumber(word);
    if (!number || *number < 0) return false;
    step.numbers.push_back(*number);
  }
  return step.numbers.size() >= form.least && step.numbers.size() <= form.most;
}

void must(bool possible, const std::string& reason) {
  if (!possible) throw std::runtime_error(reason);
}

void run(Desktop& desktop, double seconds = 0) { must(desktop.run(seconds), "the game has ended"); }

void drag(Desktop& desktop, Vec from, Vec to, double seconds, double rest = 0) {
  must(desktop.shows(from) && desktop.shows(to), "the point lies outside of the screen");
  desktop.touch(Phase::Down, from);
  run(desktop);
  for (double begin = desktop.time(), part = 0; from != to && part < 1;) {
    part = seconds > 0 ? std::min((desktop.time() - begin) / seconds + 1e-6, 1.) : 1;
    desktop.touch(Phase::Move, from + (to - from) * float(part));
    run(desktop);
  }
  if (rest > 0) run(desktop, rest);
  desktop.touch(Phase::Up, to);
  run(desktop);
}

// What is there, but for the news, which never end, and may tell of anybody's hero.
std::vector<eng::Sight> sights() {
  auto sights = eng::sights();
  if (auto* news = LNoticeBoard::shareLNoticeBoard())
    std::erase_if(sights, [at = news->worldBox(), told = eng::looksOf(*news)](auto& sight) {
      return at.has(sight.middle) && std::ranges::count(told, sight.name);
    });
  return sights;
}

std::optional<Vec> shown(const std::string& name) { // the middle of the uppermost
  std::optional<Vec> last;
  for (auto& sight : sights())
    if (sight.name.find(name) != name.npos) last = sight.middle;
  return last;
}

Vec fromAbove(Vec world) { return {world.x, eng::stage().windowSize().h - world.y}; }

// Draws each list on the screen to its ends, until the name is there.
void search(Desktop& desktop, const std::string& name) {
  constexpr int most = 20; // for lists on which something moves by itself
  for (const eng::Rect list : eng::lists()) {
    const auto seen = [&] {
      auto seen = sights();
      std::erase_if(seen, [&](auto& sight) { return !list.has(sight.middle); });
      return seen;
    };
    const Vec middle = fromAbove(list.middle());
    for (const Vec way : {Vec{0, -.4f}, Vec{0, .4f}, Vec{-.4f, 0}, Vec{.4f, 0}})
      for (int i = 0; i < most; i++) {
        const auto before = seen();
        const Vec step{way.x * list.w, way.y * list.h};
        drag(desktop, middle - step, middle + step, .2, .1);
        run(desktop, .5);
        if (shown(name)) return;
        if (seen() == before) break;
      }
  }
}

// What is left of a name when time goes on: nothing of 01:59, and "Ends in h min" of "Ends in 1 h 59 min".
std::string timeless(std::string name) {
  const bool isClock = name.find(':') != name.npos && name.find_first_not_of("0123456789:") == name.npos;
  const bool isText =
      !name.ends_with(".png") && std::ranges::any_of(name, [](unsigned char c) { return std::isalpha(c); });
  if (isClock || isText) std::erase_if(name, [](unsigned char c) { return std::isdigit(c); });
  return name;
}

// Something plays or is awaited. The publisher's own pages lie above that.
bool isCovered() {
  const auto* scene = eng::stage().running();
  return LNoClickLayer::getIsExist() || (scene && eng::as<KLoadingLayer>(scene->childAt(scene->count() - 1)));
}

// Waits until a picture or a part of a text is on the screen, and stands still for as long as a player needs to see it;
// answers its middle, of several the uppermost. Who wants to touch it also waits until the screen takes touches, and
// looks for it in the lists.
enum Wish { See, Await, Touch };
Vec see(Desktop& desktop, const std::string& name, Wish wish = See) {
  using Clock = std::chrono::steady_clock;
  constexpr double most = 120, glance = .25, beforeSearch = 2; // longer than anything blinks
  const double patience = wish == Await ? most : 5;
  std::optional<Vec> last;
  std::set<std::string> seen; // what blinks, or tells the time, does not count as a change
  size_t searched = 0;        // how much had been seen
  double since = desktop.time(), changed = since, missed = since;
  double waited = 0; // by a real clock, as a fast game also gives its server time to answer
  const auto change = [&] {
    changed = desktop.time();
    waited = 0;
  };
  const auto next = [&] {
    constexpr double longest = 1. / 60; // so that a busy machine has more time
    const auto before = Clock::now();
    run(desktop);
    waited += std::min(longest, std::chrono::duration<double>(Clock::now() - before).count());
  };
  for (const double end = since + most; (desktop.time() < end && desktop.time() - changed < patience) || waited < 5;
       next()) {
    for (auto& sight : sights())
      if (seen.insert(timeless(std::move(sight.name))).second) change();

    if (KLoadingLayer::isLoading()) changed = desktop.time(); // an answer takes as long as it takes
    const auto now = shown(name);
    if (now && now != last) since = desktop.time();
    if (now) missed = desktop.time(), last = now;
    if (wish == Touch && isCovered()) continue;
    if (now && desktop.time() - since >= glance) return fromAbove(*now);
    if (wish == Touch && desktop.time() - missed >= beforeSearch && seen.size() > searched) {
      searched = seen.size();
      search(desktop, name);
      missed = desktop.time();
      change();
    }
  }
  throw std::runtime_error(eng::missing(name));
}

// Taps as somebody who wants to go on, until he can.
void close(Desktop& desktop, const std::string& name) {
  constexpr double most = 20, pause = .5;
  for (const double end = desktop.time() + most; const auto at = shown(name);) {
    must(desktop.time() < end, "\"" + name + "\" does not go away");
    drag(desktop, fromAbove(*at), fromAbove(*at), 0);
    run(desktop, pause);
  }
}

void walk(const Step& step, Desktop& desktop) {
  const float scale = eng::stage().windowSize().w / 320; // the same points on each surface
  auto point = [&](size_t i) { return Vec{float(step.numbers[i]), float(step.numbers[i + 1])} * scale; };
  const std::string& verb = step.verb;
  if (verb == "wait") return run(desktop, step.numbers[0]);
  if (verb == "picture") return must(desktop.savePicture(step.text), "cannot write " + step.text);
  if (verb == "server") return desktop.orderServer(step.text);
  if (verb == "foreground") return must(desktop.comeBack(), "the app is not in the background");
  must(!desktop.away(), "the app is in the background");
  if (verb == "background") return desktop.goAway();
  if (verb == "see") return void(see(desktop, step.text));
  if (verb == "await") return void(see(desktop, step.text, Await));
  if (verb == "close") {
    see(desktop, step.text, Touch);
    return close(desktop, step.text);
  }
  if (verb == "open") {
    must(screens::filled(step.text), "there is no screen " + step.text);
    while (LNoClickLayer::getIsExist()) run(desktop); // another one still slides
    pushScreen(screen(step.text));
    return run(desktop);
  }
  if (verb == "tap") {
    const Vec at = step.text.empty() ? point(0) : see(desktop, step.text, Touch);
    return drag(desktop, at, at, 0);
  }
  if (verb == "drag") {
    const size_t blank = step.text.find(' ');
    if (blank == step.text.npos)
      return drag(desktop, point(0), point(2), step.numbers.size() > 4 ? step.numbers[4] : .3);
    const Vec to = see(desktop, step.text.substr(blank + 1));
    return drag(desktop, see(desktop, step.text.substr(0, blank)), to, .3);
  }
  if (verb == "key" && (step.text == "back" || step.text == "menu")) {
    eng::pressed(step.text == "back" ? eng::Key::Back : eng::Key::Menu);
  } else {
    must(desktop.keyboardOpen(), "no text field is open");
    if (verb == "key") eng::typed(step.text == "delete" ? "\b" : "\n");
    else // one character after another, as a keyboard does
      for (std::string_view rest = step.text; !rest.empty();) {
        auto character = eng::cutChars(rest, 1);
        eng::typed(character);
        rest.remove_prefix(character.size());
      }
  }
  run(desktop);
}

} // namespace

std::vector<Step> readRoad(const std::string& file) {
  std::vector<Step> road;
  std::ifstream lines(file);
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    Step step{file + ", line " + std::to_string(++number) + ": ", {}, {}, {}};
    if (!(words >> step.verb) || step.verb[0] == '#') continue;
    auto form = forms.find(step.verb);
    if (form == forms.end()) throw std::invalid_argument(step.place + "unknown step \"" + step.verb + "\"");
    if (!readRest(words, form->second, step))
      throw std::invalid_argument(step.place + "expected " + form->second.usage);
    if (step.verb != "road") road.push_back(std::move(step));
    else
      for (auto& other : readRoad(std::filesystem::path(file).parent_path() / step.text))
        road.push_back(std::move(other));
  }
  if (!lines.eof()) throw std::invalid_argument("cannot read " + file);
  return road;
}

std::vector<Step> readRoads(const std::vector<std::string>& files) {
  std::vector<Step> road;
  for (auto& file : files)
    for (auto& step : readRoad(file)) road.push_back(std::move(step));
  return road;
}

void walk(const std::vector<Step>& road, Desktop& desktop) {
  for (auto& step : road) {
    if (step.verb == "quit") return desktop.close();
    try {
      walk(step, desktop);
    } catch (const std::runtime_error& reason) { throw std::runtime_error(step.place + reason.what()); }
  }
}
