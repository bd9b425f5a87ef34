// Pictures, sheets and frames from files.
#include "engine/core/clock.h"
#include "engine/draw/sheet.h"
#include "engine/io/files.h"
#include "engine/scene/stage.h"
#include "folder.h"
#include "letters.h"
#include "time_of.h"

using namespace eng;

class Pictures : public Folder, public Drawing {
protected:
  Pictures() {
    files::setPackage(root);
    files::clearPaths();
    setLog([this](auto, int, std::string_view line) { log.emplace_back(line); });
  }
  // The log function holds this object and has to go before it does. Sheets are dropped before the
  // textures, since their frames may still hold some, which would then not count as unused.
  ~Pictures() override {
    setLog(nullptr);
    Sheet::dropAll();
    Texture::dropUnused();
  }
  // A failed ASSERT leaves only this helper; the test is marked as failed but runs on.
  void write(const std::string& name, const std::string& bytes) { ASSERT_TRUE(files::write(root + "/" + name, bytes)); }
  void writeSheet(const std::string& name, const std::string& body) {
    write(name, "<?xml version=\"1.0\"?><plist><dict>" + body + "</dict></plist>");
  }
  // Each frame one letter of the picture, in order.
  static std::string frames(std::initializer_list<const char*> names) {
    // No picture is named here, so a sheet made of this alone uses the one with its own name:
    // red.plist takes red.png.
    std::string body = "<key>frames</key><dict>";
    int x = 0;
    for (auto name : names)
      body += fmt("<key>%s</key><dict><key>x</key><integer>%d</integer><key>w</key><integer>1</integer><key>h</"
                  "key><integer>1</integer></dict>",
                  name, x++);
    return body + "</dict>";
  }
  static std::string png(const Rows& rows) { return encodePicture(pixelsOf(rows), ".png"); }
  static std::string letter(const Ref<Frame>& frame) {
    if (!frame) return "none";
    auto sprite = make<Sprite>(frame);
    sprite->setAnchor({0, 0});
    return drawn(sprite.get(), 1, 1)[0];
  }
  std::vector<std::string> log;
};

TEST_F(Pictures, AreKnownByTheirContent) {
  Rows picture(16, std::string(24, 'b'));
  std::string good[] = {encodePicture(pixelsOf(picture), ".png"), encodePicture(pixelsOf(picture), ".jpg")};
  for (auto& bytes : good) {
    write("picture.gif", bytes);
    auto texture = Texture::load("picture.gif");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->size(), (Size{24, 16}));
    EXPECT_EQ(texture, Texture::load("picture.gif")); // kept by its name
    auto sprite = make<Sprite>(eng::frameOf(texture));
    sprite->setAnchor({0, 0});
    EXPECT_EQ(drawn(sprite.get(), 24, 16), picture);
    // Both rounds use one name; without the drop the second would get the texture of the first and
    // never decode the JPEG.
    Texture::drop("picture.gif");
  }

  std::string vast = good[0], turned = good[0];
  // A PNG keeps width and height in the eight bytes from 16 on. The length is passed along because
  // the zeros would otherwise end the string at once.
  vast.replace(16, 8, std::string("\0\1\0\0\0\1\0\0", 8)); // 65536 x 65536
  turned[good[0].size() / 2] ^= 0x55;
  for (auto& [what, bytes] : {std::pair<const char*, std::string>{"cut png", good[0].substr(0, good[0].size() - 9)},
                              {"cut jpg", good[1].substr(0, good[1].size() / 2)},
                              {"nothing but a head", good[0].substr(0, 30)},
                              {"vast", vast},
                              {"text", "no picture"},
                              {"empty", ""}}) {
    // One line for load and decode together, in each round: a failed load under this name must not
    // be remembered, or later rounds would log nothing.
    log.clear();
    write("broken.png", bytes);
    EXPECT_FALSE(Texture::load("broken.png")) << what;
    EXPECT_FALSE(decodePicture(bytes)) << what;
    EXPECT_EQ(log.size(), 1u) << what;
  }
  EXPECT_FALSE(decodePicture(turned));
  log.clear();
  EXPECT_FALSE(Texture::load("missing.png"));
  // A missing file is a plain no, without the line that a broken one logs.
  EXPECT_TRUE(log.empty());
}

TEST_F(Pictures, MissingOnesLeaveAnEmptySprite) {
  write("there.png", png({"rg"}));
  EXPECT_EQ(picture("there.png")->size(), (Size{2, 1}));
  Texture::whitePixel();
  for (auto name : {"absent.png", "", "."}) EXPECT_FALSE(tryPicture(name)) << name;
  EXPECT_FALSE(trySlice("absent.png"));
  EXPECT_TRUE(log.empty());
  write("broken.png", "broken");
  // Unlike tryPicture(), picture() always hands back a sprite, here one without size, and logs a
  // single line whether the file is missing or broken.
  for (auto name : {"absent.png", "broken.png"}) {
    log.clear();
    EXPECT_EQ(picture(name)->size(), (Size{})) << name;
    EXPECT_EQ(log.size(), 1u) << name;
  }
}

TEST_F(Pictures, LoadedLaterAlwaysAnswerInOrder) {
  write("one.png", png({"rg"}));
  write("bad.png", "bad");
  std::vector<std::string> answers;
  auto ask = [&](const char* name) {
    loadLater(name, [&answers, name](Ref<Texture> texture) {
      answers.push_back(name + std::string(texture ? " loaded" : " none"));
    });
  };
  for (auto name : {"one.png", "bad.png", "missing.png", "one.png"}) ask(name);
  // The last request finds its texture ready and the missing file could be refused at once, yet
  // both have to wait for the requests before them.
  auto cached = Texture::load("one.png");
  ask("one.png");
  EXPECT_TRUE(answers.empty()); // on the game thread, in a later frame
  // Gives up after about a second (500 * 2 ms), so a lost answer fails the test instead of hanging
  // it. The answers arrive in runPosted(), on this thread.
  for (int i = 0; i < 500 && answers.size() < 5; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    detail::runPosted();
  }
  EXPECT_EQ(answers, (std::vector<std::string>{"one.png loaded", "bad.png none", "missing.png none", "one.png loaded",
                                               "one.png loaded"}));
}

TEST_F(Pictures, AreDecodedBeforeTheFrameThatShowsThem) {
  Pixels noise{300, 300, std::vector<uint8_t>(300 * 300 * 4, 255)};
  // Uneven bytes keep the PNG from shrinking to almost nothing, so that decoding takes a time
  // worth measuring.
  for (size_t i = 0; i < noise.bytes.size(); i += 4) noise.bytes[i] = uint8_t(i * i >> 7);
  const std::string bytes = encodePicture(noise, ".png");
  const auto load = [&](const char* kind) { // one for each round
    std::vector<Ref<Texture>> textures;
    for (int i = 0; i < 15; i++) {
      const std::string name = fmt("%s%d.png", kind, i);
      write(name, bytes);
      textures.push_back(Texture::load(name));
    }
    return textures;
  };
  auto ahead = load("ahead");
  bool done = false;
  // Asked for before the second batch is loaded, so it covers the first batch only; the late
  // textures still have their decoding to do when first bound.
  decodeLoaded([&] { done = true; });
  auto late = load("late");
  while (!done) stage().frame(0);
  const auto drawing = [](auto& textures) {
    // Each call binds the next texture, as a second bind of the same one would find it decoded
    // already.
    return timeOf([&, next = textures.begin()]() mutable { (*next++)->bind(); });
  };
  EXPECT_LT(drawing(ahead), .6 * drawing(late));
}

TEST_F(Pictures, GoWithTheirScene) {
  for (auto* name : {"used", "held", "ahead"}) write(name, png({"r"}));
  Ref<Texture> held = Texture::load("held");
  // Weak references do not keep a texture alive, so they tell whether the engine itself still
  // holds it.
  Weak<Texture> used = Texture::load("used"), ahead;
  loadLater("ahead", [&](Ref<Texture> texture) { ahead = texture; });
  while (!ahead) stage().frame(0);
  const auto changeScene = [] {
    stage().replace(make<Scene>());
    stage().frame(0);
  };
  changeScene();
  EXPECT_FALSE(used);
  EXPECT_TRUE(ahead) << "it may be for this one";
  // A texture loaded ahead outlives one change of scene without being used, but not the second.
  changeScene();
  EXPECT_FALSE(ahead);
  EXPECT_EQ(Texture::load("held"), held);
}

TEST_F(Pictures, GoWhenTooManyAreNotShown) {
  const Pixels large{1500, 1500, std::vector<uint8_t>(1500 * 1500 * 4, 255)};
  const std::string bytes = encodePicture(large, ".jpg");
  std::vector<Weak<Texture>> loaded;
  Ref<Texture> held;
  for (auto* name : {"0", "1", "2", "3", "4"}) {
    write(name, bytes);
    auto texture = Texture::load(name);
    if (!held) held = texture;
    loaded.emplace_back(texture);
    // Asking again each time keeps "1" fresh; in the first round its file does not exist yet and
    // nothing happens. Each picture takes 1500 * 1500 * 4 = 9 million bytes, so room runs out: "0"
    // is held here, "1" was just asked for, "4" is the newest, and "2" and "3" go.
    Texture::load("1");
  }
  std::string alive;
  for (auto& texture : loaded) alive += texture ? '+' : '-';
  EXPECT_EQ(alive, "++--+");
}

TEST_F(Pictures, OfTheSheetAskedForLastAnswerFirst) {
  write("red.png", png({"rr"}));
  write("green.png", png({"gg"}));
  write("other.png", png({"bb"}));
  writeSheet("red.plist", frames({"0.png", "r.png"}));
  writeSheet("green.mat", "<key>picture</key><string>green.png</string>" + frames({"0.png", "g.png"}));
  EXPECT_FALSE(findFrame("0.png"));
  auto red = std::make_unique<Sheet>("red.plist");
  EXPECT_EQ(letter(findFrame("0.png")), "r");
  auto green = std::make_unique<Sheet>("green.mat");
  EXPECT_EQ(letter(findFrame("0.png")), "g");
  EXPECT_EQ(letter(findFrame("r.png")), "r"); // the others stand behind
  // A named sheet is looked through first, but it is no limit: g.png is not in red.plist and is
  // still found in the green one.
  EXPECT_EQ(letter(findFrame("0.png", "red.plist")), "r");
  EXPECT_EQ(letter(findFrame("g.png", "red.plist")), "g");
  // A second holder of a sheet already loaded brings it to the front again.
  auto again = std::make_unique<Sheet>("red.plist");
  EXPECT_EQ(letter(findFrame("0.png")), "r");
  auto live = findFrame("r.png");
  red = nullptr; // one holder is left
  EXPECT_EQ(letter(findFrame("r.png")), "r");
  // With its last holder the sheet leaves the search, but a frame handed out earlier keeps its
  // texture and can still be drawn.
  again = nullptr;
  EXPECT_FALSE(findFrame("r.png"));
  EXPECT_EQ(letter(live), "r");
  EXPECT_EQ(letter(findFrame("0.png")), "g");

  // Kept sheets stay when their last holder goes, and the name works without its ending.
  Sheet::keep("red");
  { Sheet passing("red"); }
  EXPECT_EQ(letter(findFrame("0.png")), "r");
  Sheet given("red.plist", "other.png"); // the same frames over another picture
  EXPECT_EQ(letter(findFrame("0.png")), "b");
}

TEST_F(Pictures, BrokenSheetsHoldNothing) {
  write("red.png", png({"rr"}));
  write("half.plist", "<plist><dict><key>frames</key><dict>");
  write("text.plist", "frames");
  writeSheet("list.plist", "<key>frames</key><array/>");
  writeSheet("alone.plist", frames({"a.png"}));
  for (auto name : {"half.plist", "text.plist", "list.plist", "alone.plist", "missing.plist"}) {
    log.clear();
    // Even the sheet whose frames are in order fails, because there is no alone.png; a missing
    // sheet logs a line, unlike a missing picture.
    EXPECT_FALSE(Sheet(name).loaded()) << name;
    EXPECT_EQ(log.size(), 1u) << name;
  }
  // Frames beyond the picture are cut to it; what is no number is 0.
  writeSheet(
      "red.plist",
      "<key>frames</key><dict><key>far</key><dict><key>x</key><integer>1</integer><key>w</key><integer>900</integer>"
      "<key>h</key><integer>900</integer></dict><key>odd</key><dict><key>w</key><string>wide</string></dict><key>text</"
      "key><string/></dict>");
  Sheet sheet("red.plist");
  // The picture is 2 x 1, so from x = 1 on one pixel of the 900 remains. An entry that is no
  // dictionary gives no frame at all.
  EXPECT_EQ(findFrame("far")->full, (Size{1, 1}));
  EXPECT_EQ(findFrame("odd")->full, (Size{0, 0}));
  EXPECT_FALSE(findFrame("text"));
}

TEST_F(Pictures, FormFramesForAnimations) {
  write("red.png", png({"rgbw"}));
  // Brackets and a single % belong to the name; only %d may be replaced by the number.
  writeSheet("red.plist", frames({"walk[2]%_1.png", "walk[2]%_2.png", "walk[2]%_3.png"}));
  Sheet sheet("red.plist");
  auto letters = [](const Frames& frames) {
    std::string all;
    for (auto& entry : frames.entries()) all += letter(entry.frame);
    return all;
  };
  EXPECT_EQ(letters(Frames::numbered("walk[2]%_%d.png", 1, 3)), "rgb");
  EXPECT_EQ(letters(Frames::numbered("walk[2]%_%d.png", 3, 3)), "b"); // only those that exist
  // Cells are taken row by row from the upper left. Asking for more than fit gives those that
  // exist, and a cell without size gives none.
  EXPECT_EQ(letters(Frames::grid(textureOf({"rg", "bw"}), {1, 1}, 3)), "rgb");
  EXPECT_EQ(letters(Frames::grid(textureOf({"rg"}), {1, 1}, 9)), "rg");
  EXPECT_EQ(letters(Frames::grid(textureOf({"rg"}), {0, 0}, 9)), "");
  EXPECT_FLOAT_EQ(Frames::numbered("walk[2]%_%d.png", 1, 3, 0.2f).length(), 0.6f);
}
