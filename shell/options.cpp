#include "shell/options.h"

#include <cmath>
#include <stdexcept>

namespace {

using Text = const std::string&;

double number(Text name, Text value, double least) {
  auto number = readNumber(value);
  if (!number || *number < least)
    throw std::invalid_argument(name + " needs a number of at least " + (least > 0 ? "0.01" : "0") + ", not \"" +
                                value + "\"");
  return *number;
}

void server(Options& options, Text value) {
  const size_t colon = value.rfind(':');
  auto port = colon == value.npos ? std::nullopt : readNumber(value.substr(colon + 1));
  if (!port || colon == 0 || *port < 1 || *port > 65535 || *port != std::floor(*port))
    throw std::invalid_argument("--server needs HOST:PORT, not \"" + value + "\"");
  options.server = value;
}

void picture(Options& options, Text value) {
  if (!value.ends_with(".png")) throw std::invalid_argument("--picture needs FILE.png, not \"" + value + "\"");
  options.picture = value;
}

struct Option {
  std::string name, value, help; // value: none = a switch
  void (*set)(Options& options, Text value);
};

const std::vector<Option>& all() {
  static const std::vector<Option> list = {
      {"--help", "", "this text", [](Options& o, Text) { o.help = true; }},
      {"--small", "", "a surface of 320 x 480 instead of 640 x 960", [](Options& o, Text) { o.small = true; }},
      {"--headless", "", "no window, sound or display; as fast as it can, in real time while a server is connected",
       [](Options& o, Text) { o.headless = true; }},
      {"--seconds", "N", "end after so much game time; 0 = after the first frame",
       [](Options& o, Text v) { o.seconds = number("--seconds", v, 0); }},
      {"--speed", "N", "game seconds a second", [](Options& o, Text v) { o.speed = number("--speed", v, .01); }},
      {"--picture", "FILE.png", "save the last frame", picture},
      {"--road", "FILE", "do the steps of a file, see below; several go on one after the other",
       [](Options& o, Text v) { o.roads.push_back(v); }},
      {"--order", "ORDER", "for the local server, such as \"begin coins 5\": shell/server/server.h",
       [](Options& o, Text v) { o.orders.push_back(v); }},
      {"--new", "", "as a new player, in a folder that goes when the game ends",
       [](Options& o, Text) { o.fresh = true; }},
      {"--data", "FOLDER", "the writable folder, else build/data", [](Options& o, Text v) { o.data = v; }},
      {"--server", "HOST:PORT", "another server than the local one", server},
  };
  return list;
}

} // namespace

std::optional<double> readNumber(const std::string& text) {
  size_t used = 0;
  try {
    const double number = std::stod(text, &used);
    if (used == text.size() && std::isfinite(number)) return number;
  } catch (const std::logic_error&) {} // no number, or beyond the range
  return std::nullopt;
}

Options readOptions(const std::vector<std::string>& arguments) {
  Options options;
  for (size_t i = 0; i < arguments.size(); i++) {
    const Option* found = nullptr;
    for (auto& option : all())
      if (option.name == arguments[i]) found = &option;
    if (!found) throw std::invalid_argument("unknown option \"" + arguments[i] + "\", see --help");
    if (found->value.empty()) found->set(options, "");
    else if (i + 1 == arguments.size() || arguments[i + 1].empty())
      throw std::invalid_argument(found->name + " needs " + found->value);
    else found->set(options, arguments[++i]);
  }
  return options;
}

std::string optionsHelp() {
  std::string help =
      "./play [options] starts the game. The mouse is the finger, the keyboard types, Escape is the back key.\n\n";
  for (auto& option : all()) {
    const std::string left = option.name + " " + option.value;
    help += "  " + left + std::string(22 - left.size(), ' ') + option.help + "\n";
  }
  return help + R"(
A road has one step a line; points are those of a 320 wide screen, y down; # begins a comment:

  wait SECONDS                    of game time
  see NAME                        waits for a text, or a picture such as title_notice, as long as anything changes
  await NAME                      the same for two minutes, however little changes: for the end of a battle
  close NAME                      taps it until it has gone
  tap X Y                         or tap NAME, once it is there; looks for it in the lists on the screen, too
  open SCREEN                     one to which no button leads, such as UMultiSWarMainLayer
  drag X Y TO_X TO_Y [SECONDS]    0.3 when not given; or drag NAME TO_NAME
  type TEXT                       into the open text field, to the end of the line
  key back|menu|delete|return
  picture FILE.png                what is on the screen, to the end of the line
  road FILE                       the steps of another file, which lies beside this one
  server ORDER                    makes the local server late, silent …: shell/server/server.h
  background                      the app goes away
  foreground                      and comes back
  quit                            as closing the window does
)";
}
