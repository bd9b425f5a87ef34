/*
 * Plays the game on a desktop from the command line. The options and road files are read first, so
 * a fault in them ends the program before a game is made. Then the folders are set, the Java side,
 * the desktop and the application are built, the road is walked, and the game runs on unless the
 * road was all. Exceptions become one line of text and an exit code: 2 for invalid arguments, 1
 * for runtime errors.
 */
#include "app/game_application.h"
#include "engine/io/files.h"
#include "shell/desktop.h"
#include "shell/java_machine.h"
#include "shell/options.h"
#include "shell/road.h"

#include <filesystem>
#include <iostream>
#include <limits>
#include <malloc.h>
#include <unistd.h>

namespace {

int fail(int code, const std::string& reason) {
  std::cerr << reason << std::endl;
  return code;
}

struct FreshFolder {
  const std::filesystem::path path = [] {
    std::string name = std::filesystem::temp_directory_path() / "new_player.XXXXXX";
    // mkdtemp puts the final characters into name itself, so afterwards name is the folder that
    // was made.
    return mkdtemp(name.data()) ? name : throw std::runtime_error("cannot write " + name);
  }();
  ~FreshFolder() { std::filesystem::remove_all(path); }
};

int play(const Options& options, const std::vector<Step>& road) {
  // Two steps up from the program: /game/build/bin/play gives /game/build.
  const std::filesystem::path build = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
  eng::files::setPackage(build / "package");
  std::optional<FreshFolder> fresh;
  if (options.fresh) fresh.emplace();
  eng::files::setWritable(fresh                  ? fresh->path
                          : options.data.empty() ? build / "data"
                                                 : std::filesystem::absolute(options.data));
  if (access(eng::files::writable().c_str(), W_OK) != 0) return fail(1, "cannot write in " + eng::files::writable());

  // Destruction runs backwards: the application goes first, then the desktop, the Java side and,
  // last, the fresh folder they may write in.
  const JavaMachine phone;
  Desktop desktop(options);
  GameApplication app;
  desktop.start();
  int result = 0;
  try {
    walk(road, desktop);
    // This asks whether seconds were given, not how many: with --seconds 0 the game still gets its
    // run after the road.
    const bool roadIsAll = options.headless && !road.empty() && !options.seconds;
    if (!roadIsAll) desktop.run(std::numeric_limits<double>::infinity());
  } catch (const std::runtime_error& error) { result = fail(1, error.what()); }
  // A failed road gets its picture too. It has to be taken before close ends the game.
  if (!options.picture.empty() && !desktop.savePicture(options.picture))
    result = fail(1, "cannot write " + options.picture);
  desktop.close();
  return result;
}

} // namespace

int main(int count, char** arguments) {
  mallopt(M_MMAP_THRESHOLD, 1 << 20); // what a decoded picture took goes back to the system at once
  try {
    const Options options = readOptions({arguments + 1, arguments + count});
    return play(options, readRoads(options.roads));
  } catch (const std::invalid_argument& error) {
    return fail(2, error.what());
  } catch (const std::runtime_error& error) { return fail(1, error.what()); }
}
