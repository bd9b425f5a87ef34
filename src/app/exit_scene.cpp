/*
 * Shuts the game down in two steps: music pauses once the scene's transition is over, and .2
 * seconds later gameOver() saves the settings, then ends sound and stage.
 */
#include "app/exit_scene.h"

#include "data/settings.h"
#include "engine/io/sound.h"
#include "engine/scene/stage.h"
#include "platform/push.h"

using namespace eng;

Ref<Scene> LNullLayer::scene() {
  auto scene = make<Scene>();
  put(scene.get(), make<LNullLayer>());
  return scene;
}

void LNullLayer::onEnterTransitionDidFinish() {
  Layer::onEnterTransitionDidFinish();
  sound::pauseMusic();
  after(.2f, {this, &LNullLayer::gameOver});
}

void LNullLayer::gameOver() {
  YSettingSystem::shareYSettingSystem()->saveDataWithArray();
  sound::end();
  stage().end();
  MorvelPushManager::shareMorvelPushManager()->sendPushRegister();
}
