// The movie that begins a new player's journey. Its first battle follows, and then the choice of his hero.
#include "app/game_application.h"
#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "engine/scene/stage.h"
#include "login/entrance_scene.h"
#include "navigation/screens.h"
#include "platform/movie_player.h"
#include "ui/preloading.h"

using namespace eng;

namespace {

// Plays the movie and reacts to its two reports: at the start it stops the music and loads
// pictures ahead, at the end it puts another scene in its own place. The application's
// resumesMusic flag stays off from init() to onExit().
class LIntroduceScene : public Scene, public YMovePlayerDelegate {
public:
  bool init() override;
  void onExit() override;
  void movieStartsPlaying() override;
  void moviePlaybackFinished() override;

private:
  static void resumeMusic(bool resumes) {
    if (auto* app = GameApplication::shareGameApplication()) app->resumesMusic = resumes;
  }
};

const screens::Row row("LIntroduceScene", [] { return make<LIntroduceScene>(); });

bool LIntroduceScene::init() {
  resumeMusic(false);
  auto* player = put(this, make<YMoviePlayer>());
  // The delegate is set before playback begins, so that the report of the start cannot be missed.
  player->setDelegate(this);
  // A width of 600 or more takes the larger movie: 640 plays the one in iphonehd, 480 the one in
  // iphone.
  player->playVideo(size().w >= 600 ? "iphonehd/other/game_head_animation.mp4"
                                    : "iphone/other/game_head_animation.mp4");
  player->setSkip(true);
  return true;
}

// The flag is restored here rather than at the end of the movie, so that it comes back however the
// scene is left.
void LIntroduceScene::onExit() {
  Scene::onExit();
  resumeMusic(true);
}

// What the battle will need.
void LIntroduceScene::movieStartsPlaying() {
  sound::stopMusic();
  std::vector<std::string> names{"button_bg_default.png",
                                 "usually_1_default.png",
                                 "usually_2_default.png",
                                 "usually_3_default.png",
                                 "words_default.png",
                                 "battle_ui/battle_ui.png",
                                 "battle_ui/battle_number_diploid.png",
                                 "battle_ui/battle_number_red.png",
                                 "battle_field/battle_field_5.jpg"};
  // Each number becomes part of a file name, such as image_hero_card/card_1006114.png.
  for (int hero : {1006114, 1002114, 1020134, 1019134, 1028124, 1003214, 1012214, 1005214, 1021234, 1030224})
    names.push_back(fmt("image_hero_card/card_%d.png", hero));
  YAddImagesAsync::shareAddImagesAsync()->addImages(names);
}

void LIntroduceScene::moviePlaybackFinished() {
  // Without a battle scene the game goes straight on to the hero scene.
  Ref<Scene> battle = as<Scene>(tryScreen("FirstBattle"));
  stage().replace(battle ? battle : WGameEntranceScene::heroScene());
}

} // namespace
