// A new player's own pages: his first hero, his name, and later his e-mail address.
#include "data/accounts.h"
#include "engine/all_of.h"
#include "engine/text/field.h"
#include "login/entrance.h"
#include "navigation/guide.h"
#include "navigation/screens.h"

#include <algorithm>

using namespace eng;

struct NewPlayerTest : EntranceTest {
  static constexpr Vec next{530, 50}, secondHero{320, 540}, dice{492, 480}, submit{320, 305};

  // What the server keeps for the only player.
  server::Fields kept(const std::string& value) const {
    for (auto& file : std::filesystem::directory_iterator(root + "/server/accounts"))
      return server::readValues(file.path())[value];
    return {};
  }
  std::vector<TextField*> fields() { return allOf<TextField>(rig.scene()); }
  void fill(TextField* field, const std::string& text) {
    rig.tap(field->parent());
    ASSERT_TRUE(field->isOpen());
    field->setText(text);
  }
  void answer(const char* alert) { // and closes it
    SCOPED_TRACE(alert);
    ASSERT_TRUE(says(alert));
    press("T-009");
  }
};

TEST_F(NewPlayerTest, ChoosesAHeroAndAName) {
  openServer("");
  server->control("begin next-step 1");
  logIn();
  rig.tap(middle);
  answer("W-014"); // to the story
  ASSERT_TRUE(says("W-012"));
  rig.tap(next); // too early
  rig.step(.1, 20);
  EXPECT_EQ(kept("next-step"), server::Fields{"1"});
  rig.tap(middle); // the guide has spoken
  rig.step(.1, 10);
  const auto chosen = [this] { return std::ranges::count(kept("cards"), "1047123"); };
  const auto before = chosen();
  rig.tap(secondHero);
  rig.tap(next);
  rig.tap(next);
  ASSERT_TRUE(soon([&] { return !fields().empty(); }));
  EXPECT_EQ(chosen(), before + 1);

  struct {
    std::string name;
    const char *refusal, *left;
  } cases[] = {{"  ", "A-008", ""},
               {std::string(37, 'x'), "A-001", nullptr},
               {"a nazi", "A-010", "a nazi"},
               {"Operator", "A-007", ""}};
  auto* field = fields().front();
  for (auto& [name, refusal, left] : cases) {
    fill(field, name);
    rig.tap(next);
    answer(refusal);
    EXPECT_EQ(field->text(), left ? left : name);
  }
  server->control("answer 2 1");
  rig.tap(dice);
  EXPECT_NE(field->text(), "");
  rig.tap(next);
  answer("A-009");
  server->control("answer 2");

  fill(field, " Alba ");
  server->control("answer 12 1"); // named, but the equipment does not come
  rig.tap(next);
  answer("A-025");
  EXPECT_EQ(kept("nickname"), server::Fields{"Alba"});
  EXPECT_EQ(make<WLoginData>()->getNickName(), "Alba");
  server->control("answer 12");
  rig.tap(next);
  EXPECT_TRUE(inGame());
}

TEST_F(NewPlayerTest, LinksAMailAddress) {
  logIn();
  rig.tap(middle);
  ASSERT_TRUE(inGame());
  rig.step(.1, 20);
  KPlayerGuideSystem::shareKPlayerGuideSystem()->stop();
  const std::string before = make<WAccountData>()->getGUID();
  pushScreen(screen("WImproveUserInfoLayer"));
  rig.step(.1, 20);

  ASSERT_EQ(fields().size(), 3u);
  const auto send = [&](const char* address, const char* first, const char* second) {
    const auto form = fields();
    fill(form[0], address);
    fill(form[1], first);
    fill(form[2], second);
    rig.tap(submit);
  };
  struct {
    const char *address, *password, *again, *refusal;
  } cases[] = {{"", "secret", "secret", "B-075"},
               {"alba@example.com", "", "secret", "B-076"},
               {"alba@example.com", "secret", "", "B-078"},
               {"alba", "secret", "secret", "B-077"},
               {"alba@example.com", "sécret", "sécret", "B-083"},
               {"alba@example.com", "short", "short", "B-084"},
               {"alba@example.com", "secret", "Secret", "B-079"}};
  for (auto& [address, first, second, refusal] : cases) {
    send(address, first, second);
    answer(refusal);
  }
  send("alba@example.com", "secret", "secret");
  answer("B-085"); // nobody has this address: it is registered
  answer("W-010");
  auto account = make<WAccountData>();
  EXPECT_EQ(account->getUserMail(), "alba@example.com");
  EXPECT_EQ(account->getPassword(), "-1");
  EXPECT_NE(account->getGUID(), before);
  EXPECT_EQ(kept("mail-account"), server::Fields{account->getGUID()});
  rig.step(.1, 20);
  EXPECT_TRUE(fields().empty()) << "back where he came from";
}
