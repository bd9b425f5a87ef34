// Shows the pages one by one: a window, or with --headless only pictures. The menu key turns the page.
#include "data/accounts.h"
#include "engine/io/files.h"
#include "folder.h"
#include "navigation/controller.h"
#include "network/manager.h"
#include "page.h"
#include "places.h"
#include "player/card_system.h"
#include "player/equipment_system.h"
#include "shell/desktop.h"
#include "shell/java_machine.h"
#include "shell/road.h"
#include "support/systems.h"

#include <algorithm>
#include <cstdlib>
#include <iostream>
#include <limits>
#include <sys/wait.h>
#include <tuple>
#include <unistd.h>

namespace {
using namespace eng;

// The player logs in when the first of his screens is to be shown.
struct Player : YNetManagerDelegate {
  // Writes the account and login data before anything connects. The delegate has to be set before
  // the server list is requested, since the answer comes back through it: showServerList()
  // connects, and gameServerConnectSuccess() logs in and runs the load hooks.
  Player() {
    YNetManager::cleanAllSystem(); // what other pages have made up
    systems::Hook<systems::Launch>::run();
    auto account = make<WAccountData>();
    account->setGUID("1&somebody&token");
    account->saveDataWithArray();
    auto login = make<WLoginData>();
    login->setNickName("Alba");
    login->setInvitationCode("1000001");
    login->saveDataWithArray();
    YNetManager::shareYNetManager()->setDelegate(this);
    YNetManager::shareYNetManager()->requestServerList();
  }
  void showServerList(const std::vector<ServerInfoModel>&) override {
    YNetManager::shareYNetManager()->connectGameConnectServer();
  }
  void gameServerConnectSuccess(const std::string&) override {
    YNetManager::shareYNetManager()->sendDataAndTestTimeout(1, YNetManager::loginFields(true));
    systems::Hook<systems::Load>::run();
  }
  // The first call makes the player and so starts the login; later calls just ask again. It is
  // true once both cards and equipment have arrived, so callers have to poll it.
  static bool isThere() {
    static Player player;
    return KCardSystem::shareKCardSystem()->getIsInited() && KEquipSystem::shareKEquipSystem()->getIsInited();
  }
};

// All pages would take one process minutes.
class Shares {
public:
  // Starts count - 1 child processes. The parent keeps share 0 and the ids of the children; a
  // count of 1 starts none.
  explicit Shares(size_t count) : count_(count) {
    for (size_t i = 1; i < count; i++) {
      const pid_t other = fork();
      if (other > 0) others_.push_back(other);
      if (other != 0) continue;
      // A child has copies of the ids of those started before it. They are not its children, so it
      // must not wait for them, and it returns to avoid starting processes of its own.
      others_.clear();
      own_ = i;
      return;
    }
  }
  std::vector<Page*> of(const std::vector<Page*>& pages) const {
    std::vector<Page*> own;
    // Deals the pages out in turn: of four shares, share 1 takes pages 1, 5, 9 and so on. All
    // processes must have the same order, or pages would be missed or shown twice.
    for (size_t i = own_; i < pages.size(); i += count_) own.push_back(pages[i]);
    return own;
  }
  bool othersSucceed() const {
    bool good = true;
    for (const pid_t other : others_) {
      int status = 0;
      // The operator &= evaluates its right side even after a failure, so the remaining children
      // are still waited for. A status of 0 means a normal exit with code 0.
      good &= waitpid(other, &status, 0) == other && status == 0;
    }
    return good;
  }

private:
  const size_t count_;
  size_t own_ = 0;
  std::vector<pid_t> others_;
};

// Sets up the stage and the list of pages, then runs one scene per page. It holds the shares by
// reference, so they have to outlive it; main() declares them earlier.
struct Gallery : App {
  explicit Gallery(const Shares& shares) : shares(shares) {}
  struct Shown : Scene {
    size_t page;
    explicit Shown(size_t page) : page(page) {
      put(this, shade({60, 52, 44}, 255));
      put(this, text(Page::all()[page]->name, D(9), {.color = {190, 180, 160}}),
          {.at = {size().w / 2, size().h - D(8)}});
      takeKeys(true);
      // The page is not built here but in update(), because a page of the player may have to wait
      // many frames for the login.
      everyFrame(true);
    }
    void update(float) override {
      const Page& shown = *Page::all()[page];
      // Frames go on until the player's data is there. After that they are switched off before
      // building, so build() runs once.
      if (shown.ofPlayer && !Player::isThere()) return;
      everyFrame(false);
      shown.build(this);
      built = true;
    }
    bool key(Key key) override {
      // The menu key goes round from the last page to the first; any other key ends the gallery.
      if (key == Key::Menu) stage().replace(make<Shown>((page + 1) % Page::all().size()));
      else stage().end();
      return true;
    }
    bool built = false;
  };
  void launched() override {
    const bool large = stage().surfaceSize().w >= 640;
    stage().setDesign(large ? Size{640, 960} : Size{320, 480});
    CCPDefine::unitIdentifier();
    files::addPath(large ? "iphonehd" : "iphone");
    Sheet::keep("button_bg_default.plist");
    if (const char* part = std::getenv("PAGES"))
      std::erase_if(Page::all(), [=](auto* page) { return page->name.find(part) == std::string::npos; });
    // Pages are static objects from several source files, whose order of construction is not
    // fixed, so sorting gives the shares a common order. As false sorts before true, pages without
    // the player come first, and the systems are cleaned when his login starts after them.
    std::sort(Page::all().begin(), Page::all().end(),
              [](auto* a, auto* b) { return std::tie(a->ofPlayer, a->name) < std::tie(b->ofPlayer, b->name); });
    // Comes after filtering and sorting, so that each process deals out the same list.
    Page::all() = shares.of(Page::all());
    if (Page::all().empty()) throw std::runtime_error("no page has that in its name");
    stage().run(make<Shown>(0));
  }
  void toBackground() override {}
  void toForeground() override {}
  const Shares& shares;
};
} // namespace

LTabBarController* Page::show(Scene* scene, const std::function<Ref<Node>()>& screen) {
  auto* main = put(scene, make<LTabBarController>());
  main->setLayerNoVisible(make<Layer>());
  auto shown = screen();
  // Modal screens are added as layers over the controller; other screens are pushed onto it, above
  // the empty layer set before.
  if (as<Modal>(shown)) main->addLayer(shown);
  else main->pushLayerNoVisible(shown);
  return main;
}

int main(int count, char** arguments) try {
  Options options = readOptions({arguments + 1, arguments + count});
  // Four processes are used for a full run of pictures alone. A window, roads or a choice through
  // PAGES keep it to one. The fork comes before the folder, the Java machine and the desktop are
  // made, so each process makes its own.
  const Shares shares(options.headless && options.roads.empty() && !std::getenv("PAGES") ? 4 : 1);
  files::setPackage(places::package);
  const Folder folder;
  files::setWritable(folder.root);
  options.packs = false;
  // Nobody shows him around.
  options.orders.insert(options.orders.begin(),
                        {"begin nickname Alba", "begin level 30", "begin diamonds 3000", "begin today-login-card 0",
                         "begin guide 1,1,1,1,1,1,1,4,1,1,99,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1"});
  const JavaMachine phone;
  Desktop desktop(options);
  Gallery gallery(shares);
  desktop.start();
  walk(readRoads(options.roads), desktop);
  if (!options.headless) desktop.run(std::numeric_limits<double>::infinity());
  // Keeps step with the scenes: page 0 is running already, and the key at the end of each round
  // brings the next. A page's seconds count from the moment it is built, so waiting for the login
  // does not use them up.
  for (size_t i = 0; options.headless && options.roads.empty() && i < Page::all().size(); i++) {
    while (!static_cast<Gallery::Shown*>(stage().running())->built) desktop.run(0);
    desktop.run(Page::all()[i]->seconds);
    if (!desktop.savePicture(Page::all()[i]->name + (options.small ? "_small.png" : ".png"))) return 1;
    pressed(Key::Menu);
    // Lets the new scene take over before the next round looks at the running one.
    desktop.run(0);
  }
  desktop.close();
  // The parent waits for the children after its own pages are done. Success is turned into exit
  // code 0; a child has no others to wait for and so succeeds at once.
  return !shares.othersSucceed();
} catch (const std::exception& error) {
  std::cerr << error.what() << std::endl;
  return 1;
}
