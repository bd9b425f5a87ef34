// Pictures that lie on the device in a form of their own, and those of players, which come from the web.
#include "engine/draw/canvas.h"
#include "engine/io/files.h"
#include "engine/io/http.h"
#include "folder.h"
#include "soon.h"
#include "support/head_icons.h"
#include "support/protected_pictures.h"

#include <gtest/gtest.h>
#include <httplib.h>

using namespace eng;

// The folder serves as both package and writable folder. Reading is changed for the whole process,
// so the destructor takes the hook away again.
struct Pictures : Folder, testing::Test {
  Pictures() {
    files::setWritable(root);
    files::setPackage(root);
    readProtectedPictures();
  }
  ~Pictures() override { files::onRead({}); }
};

TEST_F(Pictures, AreReadByTheirUsualNames) {
  // The length is given because the text contains a zero byte, at which it would otherwise end.
  const std::string png("\x89PNG\0\x0b", 6);
  // Asked for a .png, the reader finds the .map, and for a .jpg the .maj.
  files::write("a.map", protectPicture(png));
  files::write("b.maj", protectPicture(protectPicture(png))); // came protected
  files::write("c.map", png);                                 // lies in the package as it is
  EXPECT_EQ(files::read("a.png"), png);
  EXPECT_EQ(files::read("b.jpg"), png);
  EXPECT_EQ(files::read("c.map"), png);
  EXPECT_EQ(files::read("c.png"), png);
}

TEST_F(Pictures, OfPlayersAreFetchedOnce) {
  httplib::Server web;
  web.set_keep_alive_max_count(1);
  // Counted on the threads of the web server and read on that of the test.
  std::atomic<int> requests = 0;
  const Pixels pixel{1, 1, {1, 2, 3, 255}};
  const std::string png = encodePicture(pixel, ".png"), jpg = encodePicture(pixel, ".jpg");
  web.Get("/faces/7/(.*)", [&](const httplib::Request& request, httplib::Response& response) {
    requests++;
    const std::string file = request.matches[1];
    if (file == "none") response.status = 404;
    else response.set_content(file == "png" ? png : file == "jpg" ? jpg : "<html>Sorry", "image/any");
  });
  const std::string address = "http://127.0.0.1:" + std::to_string(web.bind_to_any_port("127.0.0.1")) + "/faces/7/";
  std::thread host([&] { web.listen_after_bind(); });

  // Waits until the callback has told a path; an empty one means failure, while "no answer" means
  // that it never came.
  auto ask = [&](const std::string& file, const std::string& name) {
    std::optional<std::string> path;
    LHttpDownload::create(address + file, name, [&](const std::string& told) { path = told; });
    soon([&] { return path.has_value(); });
    return path.value_or("no answer");
  };
  const std::string folder = files::writable() + "head_icon/";
  for (int i = 0; i < 2; i++) {
    // The stored name is the last folder of the address, 7, followed by the given name. A JPEG is
    // kept as .gif.
    EXPECT_EQ(ask("png", "ann"), folder + "7ann.png");
    EXPECT_EQ(ask("jpg", "bob"), folder + "7bob.gif");
  }
  // Four questions but two requests: the second round was answered from the folder.
  EXPECT_EQ(requests, 2);
  EXPECT_EQ(files::read(folder + "7ann.png"), png);
  EXPECT_EQ(files::read(folder + "7bob.gif"), jpg);
  EXPECT_EQ(ask("none", "cid"), "");
  EXPECT_EQ(ask("page", "cid"), "");
  EXPECT_EQ(ask("png", "cid"), folder + "7cid.png") << "a page in its place was not kept";
  // A name that leads out of the folder is refused.
  EXPECT_EQ(ask("png", "../cid"), "");
  std::filesystem::remove_all(folder);
  // A file now stands where the folder should be, so the picture arrives but cannot be stored.
  files::write("head_icon", "no folder");
  EXPECT_EQ(ask("png", "ann"), "") << "it could not be kept";
  // The host thread returns from listening only after this, so it has to come before the join.
  web.stop();
  host.join();
}
