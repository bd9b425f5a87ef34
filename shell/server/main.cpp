#include "shell/server/server.h"

#include <charconv>
#include <csignal>
#include <cstring>
#include <iostream>

static const char usage[] = R"(usage: game-server --answers FOLDER --data FOLDER [options]
  --answers FOLDER  what the servers answer: a folder of text files for each
  --data FOLDER     where the accounts are kept
  --packs FOLDER    newer tables and pictures for the clients
  --port N          of the server that distributes the players
  --game N          of the game server
  --veteran N       of the one where a veteran's account waits
  --account N       of the account server
  --http N          of the host for pages and packs, which also takes orders: curl -d "late 500" localhost:N/control
Ports that are not given are any free ones. All are printed, then the servers run until they are ended.
)";

static int fail(const std::string& why) {
  std::cerr << "game-server: " << why << '\n';
  return 2;
}

int main(int count, char** arguments) {
  server::Settings settings;
  for (int i = 1; i < count; i += 2) {
    std::string option = arguments[i];
    if (option == "--help") {
      std::cout << usage;
      return 0;
    }
    int* port = option == "--port"      ? &settings.distributePort
                : option == "--game"    ? &settings.gamePort
                : option == "--veteran" ? &settings.veteranPort
                : option == "--account" ? &settings.accountPort
                : option == "--http"    ? &settings.httpPort
                                        : nullptr;
    auto* folder = option == "--answers" ? &settings.answers
                   : option == "--data"  ? &settings.data
                   : option == "--packs" ? &settings.packs
                                         : nullptr;
    if (!port && !folder) return fail("unknown option " + option);
    if (i + 1 == count) return fail(option + " needs a value");
    const char* value = arguments[i + 1];
    if (folder) *folder = value;
    else {
      const char* end = value + std::strlen(value);
      auto read = std::from_chars(value, end, *port);
      if (read.ec != std::errc() || read.ptr != end || *port < 0 || *port > 65535)
        return fail(option + " needs a port from 0 to 65535, not " + value);
    }
  }
  if (settings.answers.empty() || settings.data.empty()) return fail("--answers and --data are needed");

  // Blocked before any thread starts, so that only this one takes them.
  sigset_t endings;
  sigemptyset(&endings);
  sigaddset(&endings, SIGTERM);
  sigaddset(&endings, SIGINT);
  pthread_sigmask(SIG_BLOCK, &endings, nullptr);
  try {
    server::Server server(settings);
    std::cout << "distribute " << server.distributePort() << "\ngame " << server.gamePort() << "\nveteran "
              << server.veteranPort() << "\naccount " << server.accountPort() << "\nhttp " << server.httpPort()
              << std::endl;
    int signal;
    sigwait(&endings, &signal);
  } catch (const std::exception& error) {
    std::cerr << "game-server: " << error.what() << '\n';
    return 1;
  }
}
