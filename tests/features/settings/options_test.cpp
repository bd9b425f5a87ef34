// The options of a player in the game: what is in the menu, where its rows lead, and the way out and in again.
#include "data/config.h"
#include "data/settings.h"
#include "engine/all_of.h"
#include "engine/io/sound.h"
#include "login/entrance.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "platform/web_view.h"
#include "player/user.h"
#include "ui/cursor_text_field.h"
#include "ui/dialog.h"
#include "ui/prompt.h"
#include "ui/scroll_board.h"

#include <fstream>

using namespace eng;

namespace {

struct OptionsTest : EntranceTest {
  // A failed ASSERT leaves only this method, not the test. The controller is fetched anew each
  // time, because the way out destroys the old one.
  void enter() {
    logIn();
    rig.tap(middle);
    ASSERT_TRUE(inGame());
    main = LTabBarController::shareLTabBarController();
    rest();
    KPlayerGuideSystem::shareKPlayerGuideSystem()->stop();
  }
  void rest() { rig.step(.1, 15); }
  // Finds the row by its picture among the sprites of the board, scrolls it into view and taps it.
  void choose(const char* option) {
    main->setLayerNoVisible(screen("LOptionMenu"));
    auto* board = allOf<KScrollBoard>(main->getLayer(0)).at(0);
    const auto pictures = allOf<Sprite>(board);
    const auto found = std::ranges::find(pictures, picture(option)->frame(), &Sprite::frame);
    ASSERT_NE(found, pictures.end()) << option;
    auto* row = *found;
    // Moves the content by the height between the middle of the board and that of the row: with
    // the board's at 240 and the row's at 40 it goes up by 200, which puts the row in the middle.
    board->setContainerY(board->getContainerY() + board->toWorld(board->middle()).y - row->toWorld(row->middle()).y);
    rig.step();
    rig.tap(row);
    rest();
  }
  LTabBarController* main = nullptr;
};

TEST_F(OptionsTest, LeadToScreensAndPages) {
  enter();
  // The token comes with the login, so it can be read only after enter().
  const std::string token = VJPlatformService::sharedVJPlatformService()->getLoginRet().tokens[0].value;
  const struct {
    const char* option;
    std::string address;
  } links[] = {{"cell_capture.png", "http://herocards.example/guides"},
               {"cell_GM_tools.png", "https://herocards.example/help?access_token=" + token},
               {"cell_XK_website.png", "http://herocards.example/"},
               {"FaceBookFans.png", "http://herocards.example/fans"},
               {"cell_XKforum.png", "http://herocards.example/forum"}};
  for (auto& [option, address] : links) {
    rig.opened.clear();
    choose(option);
    EXPECT_THAT(rig.opened, testing::ElementsAre(address));
    EXPECT_FALSE(main->getLayer(1));
  }
  choose("cell_notice.png");
  EXPECT_TRUE(LWebViewLayer::isOnStage());
}

TEST_F(OptionsTest, TellTheTokenOnlyOverASafeLine) {
  enter();
  auto* address = KBaseConfigInfoList::shareKBaseConfigInfoList()->find("Quillon_gm_Url");
  ASSERT_TRUE(address);
  // The address still has its %s, but without https the token must stay out, and the placeholder
  // with it.
  address->setValueStr("http://herocards.example/help%s");
  rig.opened.clear();
  choose("cell_GM_tools.png");
  EXPECT_THAT(rig.opened, testing::ElementsAre("http://herocards.example/help"));
}

TEST_F(OptionsTest, LeadOutOfTheAccountAndBackIn) {
  enter();
  // Kept from before the way out, to see that the second login leads to the same player.
  const std::string player = KUserInformationModel::shareKUserInformationModel()->getMyUserId();
  choose("cell_exit_XK.png");
  press("T-009");
  ASSERT_TRUE(titleRests());
  EXPECT_FALSE(VJPlatformService::sharedVJPlatformService()->logged());
  EXPECT_EQ(make<WAccountData>()->getGUID(), "0");
  enter();
  EXPECT_EQ(KUserInformationModel::shareKUserInformationModel()->getMyUserId(), player);
}

TEST_F(OptionsTest, LeaveNothingOpenAfterTheWayOut) {
  enter();
  pushScreen(screen("LNoticeLayer"));
  rest();
  // A page and an alert are open at the way out, so both must be cleared away with the game.
  main->addLayer(KBanlanceAlert::create({200, 200}, true));
  rig.step();
  VJPlatformService::sharedVJPlatformService()->logoutToEntrance();
  // A second call right after the first must do no harm, and the way in must still work below.
  VJPlatformService::sharedVJPlatformService()->logoutToEntrance();
  ASSERT_TRUE(titleRests());
  EXPECT_FALSE(LTabBarController::shareLTabBarController());
  EXPECT_FALSE(LWebViewLayer::isOnStage());
  EXPECT_FALSE(LAlertViewController::shareAlertViewController()->getLockState());
  EXPECT_FALSE(WebViewDelegate::GetInstance()->GetDelegate());
  EXPECT_EQ(GAlertView::open(), 0);
  EXPECT_FALSE(KLoadingLayer::isLoading());
  EXPECT_FALSE(KUserInformationModel::peekKUserInformationModel());
  enter();
}

TEST_F(OptionsTest, SwitchTheSoundOffAndOn) {
  enter();
  main->setLayerNoVisible(screen("GSetting"));
  const auto state = [] {
    auto* kept = YSettingSystem::shareYSettingSystem();
    return std::tuple{kept->getAudioBGSwitch(), sound::musicVolume(), kept->getAudioEffectSwitch(),
                      sound::effectVolume()};
  };
  // A-134 turns the music and A-135 the effects. Each tap changes a switch together with its
  // volume and leaves the other pair as it was.
  const std::pair<const char*, std::tuple<int, float, int, float>> taps[] = {
      {"A-134", {0, 0, 1, 1}}, {"A-135", {0, 0, 0, 0}}, {"A-134", {1, 1, 0, 0}}, {"A-135", {1, 1, 1, 1}}};
  for (auto& [caption, after] : taps) {
    rig.tap(told(caption));
    EXPECT_EQ(state(), after);
  }

  rig.tap(told("A-134"));
  // state() asks for the setting system anew, so what it finds here must have outlived the
  // clean-up.
  YNetManager::cleanAllSystem(); // as at the end of the game
  EXPECT_EQ(state(), std::tuple(0, 0, 1, 1));
}

TEST_F(OptionsTest, KeepFeedbackThatCouldNotBeSent) {
  enter();
  pushScreen(screen("GFeedback"));
  rest();
  const auto fields = allOf<NCursorTextField>(main->getLayer(1));
  ASSERT_EQ(fields.size(), 2u);
  // Waits until the text of the key shows, since the server's word can take a while.
  const auto sends = [&](const char* key) {
    rig.tap("feedback_ui/send_feedback.png");
    return soon([&] { return says(key); });
  };
  EXPECT_TRUE(sends("B-049"));
  press("T-009");
  rig.tap(fields[0]);
  ASSERT_EQ(TextField::current(), fields[0]);
  fields[0]->insert("Towers & dwarfs");
  fields[0]->close();
  rest();
  ASSERT_EQ(TextField::current(), fields[1]) << "the message follows its title";
  EXPECT_TRUE(sends("B-050"));
  press("T-009");
  fields[1]->insert("Too dark = no fun + no loot");
  // With its packs cut, the server cannot be reached properly and sending fails. What was written
  // must then stay in the fields, and go only once it has been sent.
  server->control("packs cut");
  EXPECT_TRUE(sends("B-051"));
  press("T-009");
  EXPECT_EQ(fields[0]->text(), "Towers & dwarfs");
  server->control("packs good");
  EXPECT_TRUE(sends("A-127"));
  press("T-009");
  EXPECT_EQ(fields[0]->text() + fields[1]->text(), "");
  std::ifstream letters(root + "/server/feedback.txt");
  const std::string letter{std::istreambuf_iterator<char>(letters), {}};
  // The title and the message hold &, = and +, which a form would read as separators or a blank
  // unless they are written as %26, %3D and %2B.
  EXPECT_THAT(letter,
              testing::HasSubstr("title=Towers%20%26%20dwarfs&content=Too%20dark%20%3D%20no%20fun%20%2B%20no%20loot"));
}

TEST_F(OptionsTest, PagesGoWithTheirScreens) {
  enter();
  for (const char* page : {"LNoticeLayer", "LBindInfoLayer", "WShowCDKWeb", "LUserAgreementLayer"}) {
    // Each round starts from the menu again, so that goBackLayer has a screen to go back to.
    main->setLayerNoVisible(screen("LOptionMenu"));
    pushScreen(screen(page));
    rest();
    EXPECT_TRUE(LWebViewLayer::isOnStage());
    main->addLayer(make<Node>()); // such as the shop, from the upper bar
    rig.step();
    // The last line of the log is the page's latest state: hidden as soon as a layer lies over it,
    // shown again when that goes.
    EXPECT_EQ(rig.log.back(), "page visible false");
    main->closeShowLayer();
    rig.step();
    EXPECT_EQ(rig.log.back(), "page visible true");
    // The second layer moves the page, so the first has to put it back at its own place when the
    // second closes.
    auto other = make<LWebViewLayer>();
    other->openWebView("http://herocards.example/news");
    main->addLayer(other); // which takes the place of the first page
    rig.step();
    main->closeShowLayer();
    rig.step();
    EXPECT_EQ(rig.log.back(), "page at 40, 246") << "it is back below its title";
    // A prompt hides the page at once; the 1.5 seconds of rest() outlast it.
    LPromptBox::shareLPromptBox(30);
    EXPECT_EQ(rig.log.back(), "page visible false");
    rest();
    EXPECT_EQ(rig.log.back(), "page visible true");
    main->goBackLayer();
    rest();
    EXPECT_FALSE(LWebViewLayer::isOnStage());
    EXPECT_FALSE(LAlertViewController::shareAlertViewController()->getLockState());
  }
}

} // namespace
