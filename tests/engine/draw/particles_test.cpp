/*
 * Runs particle systems frame by frame and checks how many particles live and where they are seen.
 * Each test writes its settings to a small file, loads the system from it, hangs it under a node
 * that runs without a scene and advances the stage by fixed steps. Births, deaths and places can
 * then be worked out from rate, life and speed. What is drawn is read back as letters, highest row
 * first.
 */
#include "engine/draw/particles.h"

#include "engine/core/clock.h"
#include "engine/draw/sheet.h"
#include "engine/io/files.h"
#include "engine/scene/stage.h"
#include "folder.h"
#include "letters.h"

using namespace eng;

class Systems : public Folder, public Drawing {
protected:
  // Folder is the first base, so root exists here. The package has to point to it before a system
  // is loaded, because its file and dot.png are found by bare names.
  Systems() {
    files::setPackage(root);
    files::clearPaths();
    files::write(root + "/dot.png", encodePicture(pixelsOf({"w"}), ".png"));
    stage().setSurface({64, 64});
    stage().setDesign({64, 64});
    top->runAlone(true);
    step(0.1f); // the first frame of a stage has no length
  }
  // File names start at "0" again in each test, so systems read under those names must not be kept
  // for the next one.
  ~Systems() override {
    top->runAlone(false);
    Particles::forgetFiles();
  }
  // Values are all written as strings, numbers too. Settings follow the default picture, so a
  // "picture" among them appears as a second key and is the one that counts.
  Ref<Particles> system(std::initializer_list<std::pair<const char*, const char*>> settings) {
    std::string file = "<plist><dict><key>picture</key><string>dot.png</string>";
    for (auto& [key, value] : settings) file += fmt("<key>%s</key><string>%s</string>", key, value);
    std::string name = std::to_string(files_++);
    files::write(root + "/" + name, file + "</dict></plist>");
    return particles(name);
  }
  static void step(float dt, int frames = 1) {
    for (int i = 0; i < frames; ++i) stage().frame(dt);
  }
  Ref<Node> top = make<Node>();
  int files_ = 0;
};

TEST_F(Systems, AreBornAndDieOnStageOnly) {
  // At 1000 a second the limit of 15 is reached within the first 0.015 s on stage. Those die at
  // about 0.45 to 0.465 s: all live after four frames, none after five, and births ended at 0.2 s.
  // The three frames off stage must not use up that time.
  auto burst = system({{"seconds", "0.2"}, {"rate", "1000"}, {"most", "15"}, {"life", "0.45"}});
  step(0.1f, 3);
  EXPECT_EQ(burst->living(), 0); // nothing happens off stage
  top->add(burst);
  step(0.1f);
  EXPECT_EQ(burst->living(), 15);
  step(0.1f, 3);
  EXPECT_EQ(burst->living(), 15);
  step(0.1f);
  EXPECT_EQ(burst->living(), 0);
  EXPECT_EQ(burst->parent(), top.get()); // stays, unless told otherwise

  auto endless = system({{"seconds", "1000000000000"}, {"rate", "10"}, {"life", "9"}, {"autoRemove", "1"}});
  top->add(endless);
  step(0.1f, 10);
  EXPECT_NEAR(endless->living(), 10, 1);
  // The ten already born keep their 9 seconds. New ones come 0.1 s apart and live for 0.05 s, so
  // at most about one is added.
  endless->life = 0.05f; // for those born later
  step(0.1f, 10);
  EXPECT_NEAR(endless->living(), 11, 1);
  endless->stop();
  endless->stop();
  step(0.1f, 20);
  EXPECT_NEAR(endless->living(), 10, 1);
  // Two seconds after the stop the old ones are still there; eight more take even the youngest
  // past 9, and only then does autoRemove take the system away.
  step(0.1f, 80);
  EXPECT_EQ(endless->parent(), nullptr);
}

// One particle stands still at the emitter; then the emitter and its parent move, and the holder is scaled.
TEST_F(Systems, StayWhereTheirPlacesSay) {
  struct Case {
    const char* places;
    float turn, scale;
    Vec seen; // in the world
  };
  // The emitter later moves by 7 to the right and its holder by 5 upwards. A free particle ignores
  // both and stays in pixel (10, 10), a relative one follows the holder to (10, 15), a grouped one
  // follows both to (17, 15). Turn and scale change nothing, as the particle sits at the emitter's
  // origin.
  for (auto& [places, turn, scale, seen] : {
           Case{"free", 0, 1, {10, 10}},
           Case{"free", 90, 2, {10, 10}},
           Case{"relative", 0, 1, {10, 15}},
           Case{"relative", 30, 3, {10, 15}},
           Case{"grouped", 0, 1, {17, 15}},
           Case{"grouped", 90, 2, {17, 15}},
       }) {
    auto one = system({{"places", places}, {"rate", "1000"}, {"most", "1"}, {"life", "9"}, {"startSize", "1"}});
    auto holder = make<Node>();
    top->add(holder);
    holder->add(one);
    one->setAt({10.5f, 10.5f});
    one->setTurn(turn);
    one->setScale(scale);
    step(0.1f);
    ASSERT_EQ(one->living(), 1);
    one->setAt({17.5f, 10.5f});
    holder->setAt({0, 5});
    one->setTurn(0); // so that the dot covers one pixel again
    one->setTurn(turn);
    step(0.1f);
    Rows rows = drawn(top.get(), 32, 32);
    // A scaled dot covers several pixels, so the middle of all lit ones is compared.
    Vec sum;
    int dots = 0;
    for (int y = 0; y < 32; ++y)
      for (int x = 0; x < 32; ++x)
        if (rows[size_t(31 - y)][size_t(x)] != '.') sum += {float(x), float(y)}, ++dots;
    ASSERT_GT(dots, 0) << places;
    EXPECT_NEAR(sum.x / dots, seen.x, 0.6) << places << turn;
    EXPECT_NEAR(sum.y / dots, seen.y, 0.6) << places << turn;
    holder->setScale(0); // the way of an emitter without extent is ignored
    holder->setAt({30, 30});
    step(0.1f);
    holder->remove();
  }
}

TEST_F(Systems, FollowTheirHoldersTurnAndScaleInFlight) {
  auto one = system({{"rate", "1000000"},
                     {"most", "1"},
                     {"life", "9"},
                     {"speed", "10"},
                     {"startSize", "1"},
                     {"angle", "90"},
                     {"blend", "normal"}});
  auto holder = make<Node>();
  top->add(holder);
  holder->setAt({10.5f, 10.5f});
  holder->add(one);
  step(0.1f, 5); // half a second to the right
  EXPECT_EQ(drawn(top.get(), 32, 32)[31 - 10].find('w'), 15u);
  // The flight of 5 becomes 15, to 25.5, and the dot is three wide, so its left edge is at 24.
  // Turned by -90 the way leads up, to row 25 above column 10.
  holder->setScale(3);
  EXPECT_EQ(drawn(top.get(), 32, 32)[31 - 10].find('w'), 24u); // three times as far, and three times as large
  holder->setTurn(-90);
  EXPECT_EQ(drawn(top.get(), 32, 32)[31 - 25][10], 'w');
}

// A flight leaves an even trail, whatever the frame: each particle is born where the emitter was at its moment.
TEST_F(Systems, AreSpreadAlongTheWayOfTheirEmitter) {
  auto one = system({{"rate", "40"}, {"most", "99"}, {"life", "9"}, {"startSize", "1"}, {"blend", "normal"}});
  top->add(one);
  one->setAt({0.5f, 0.5f});
  step(0.1f); // four at rest
  // Each frame brings 40 * 0.1 = 4 particles over a way of 8, one every 2 pixels. The first four
  // share pixel 0, so 16 particles show as 13 dots.
  for (int frame = 1; frame <= 3; ++frame) {
    one->setAt({0.5f + 8 * float(frame), 0.5f});
    step(0.1f);
  }
  EXPECT_EQ(one->living(), 16);
  EXPECT_EQ(drawn(top.get(), 32, 1)[0], "w.w.w.w.w.w.w.w.w.w.w.w.w.......");

  auto brief = system({{"rate", "100"}, {"life", "0.05"}});
  top->add(brief);
  step(0.1f, 3);
  // Ten are born in each frame, but those from its first half are older than 0.05 s when it ends.
  EXPECT_NEAR(brief->living(), 5, 1); // not all ten of a long frame at once
}

// Systems of one sheet are drawn together, though nobody but their files holds it.
TEST_F(Systems, ShareTheSheetOfTheirFiles) {
  files::write(root + "/shapes.png", encodePicture(pixelsOf({"rg"}), ".png"));
  files::write(root + "/shapes.plist",
               "<plist><dict><key>picture</key><string>shapes.png</string><key>frames</key><dict>"
               "<key>left.png</key><dict><key>w</key><integer>1</integer><key>h</key>"
               "<integer>1</integer></dict><key>right.png</key><dict><key>x</key><integer>1"
               "</integer><key>w</key><integer>1</integer><key>h</key><integer>1</integer>"
               "</dict></dict></dict></plist>");
  float x = 0.5f;
  for (auto* shape : {"left.png", "right.png"}) {
    auto one = system({{"picture", shape},
                       {"sheet", "shapes.plist"},
                       {"rate", "1000"},
                       {"most", "1"},
                       {"life", "9"},
                       {"blend", "normal"}});
    top->add(one);
    one->setAt({x++, 0.5f});
  }
  step(0.1f);
  EXPECT_EQ(drawn(top.get(), 3, 1)[0], "rg.");
  Painter painter;
  painter.begin();
  top->visit(painter);
  painter.end();
  EXPECT_EQ(painter.calls(), 1);
}

TEST_F(Systems, FromBrokenFilesAreNone) {
  std::vector<std::string> log;
  setLog([&](auto, int, std::string_view line) { log.emplace_back(line); });
  EXPECT_FALSE(particles("missing"));
  EXPECT_TRUE(log.empty());
  files::write(root + "/cut", "<plist><dict><key>life");
  EXPECT_FALSE(particles("cut"));
  EXPECT_EQ(log.size(), 1u);
  setLog(nullptr);
  // Absurd values must neither fail the loading nor lift the upper limit on living particles.
  auto greedy = system({{"most", "99999999999"}, {"rate", "1e38"}, {"seconds", "junk"}, {"life", "-1"}});
  top->add(greedy);
  step(0.1f, 3);
  EXPECT_LE(greedy->living(), 10000);
}
