/*
 * Turns the command line into Options by way of one table, in which each entry knows its name,
 * whether it takes a value, and how to store it. readOptions finds the entry for an argument and
 * calls its setter; setters with rules check the value and raise invalid_argument. A repeated
 * option replaces its earlier value, except roads and orders, which add up in the order given.
 */
#include "shell/options.h"

#include <cmath>
#include <stdexcept>

namespace {

using Text = const std::string&;

double number(Text name, Text value, double least) {
  auto number = readNumber(value);
  // The text for the limit knows just two cases, 0 and 0.01. Another positive minimum needs a
  // change here as well.
  if (!number || *number < least)
    throw std::invalid_argument(name + " needs a number of at least " + (least > 0 ? "0.01" : "0") + ", not \"" +
                                value + "\"");
  return *number;
}

void server(Options& options, Text value) {
  // The last colon divides, so a host may contain colons itself: "::1:8080" gives port 8080.
  // Without any colon npos + 1 would be 0 and the whole text would pass for a port, hence the test
  // first.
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

// They are explained in help.txt.
struct Option {
  std::string name, value; // none: a switch
  // A plain function pointer: the lambdas in the table cannot capture anything, so they repeat
  // their option's name for the message.
  void (*set)(Options& options, Text value);
};

const std::vector<Option>& all() {
  static const std::vector<Option> list = {
      {"--small", "", [](Options& o, Text) { o.small = true; }},
      {"--headless", "", [](Options& o, Text) { o.headless = true; }},
      {"--seconds", "N", [](Options& o, Text v) { o.seconds = number("--seconds", v, 0); }},
      {"--speed", "N", [](Options& o, Text v) { o.speed = number("--speed", v, .01); }},
      {"--picture", "FILE.png", picture},
      {"--road", "FILE", [](Options& o, Text v) { o.roads.push_back(v); }},
      {"--order", "ORDER", [](Options& o, Text v) { o.orders.push_back(v); }},
      {"--new", "", [](Options& o, Text) { o.fresh = true; }},
      {"--data", "FOLDER", [](Options& o, Text v) { o.data = v; }},
      {"--server", "HOST:PORT", server},
  };
  return list;
}

} // namespace

std::optional<double> readNumber(const std::string& text) {
  size_t used = 0;
  try {
    const double number = std::stod(text, &used);
    // "12x" stops after 2 of 3 characters and is refused, as are "inf" and "nan", which stod
    // accepts. Leading blanks and hexadecimal pass: "0x10" is 16.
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
    if (!found) throw std::invalid_argument("unknown option \"" + arguments[i] + "\", see ./play --help");
    // An empty value is refused for options that need one, so an empty text in Options can go on
    // meaning "not given".
    if (found->value.empty()) found->set(options, "");
    else if (i + 1 == arguments.size() || arguments[i + 1].empty())
      throw std::invalid_argument(found->name + " needs " + found->value);
    else found->set(options, arguments[++i]);
  }
  return options;
}
