// A new player chooses the hero with whom he begins.
#include "data/config.h"
#include "engine/draw/sheet.h"
#include "engine/io/sound.h"
#include "engine/widgets/menu.h"
#include "login/entrance_scene.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "platform/wake_up.h"
#include "player/card_system.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/shared_sheets.h"

using namespace eng;

namespace {

constexpr Color chosen{255, 240, 63}, other{203, 187, 188};

class WSelectHeroLayer : public TWakeUpNotifyDelegate {
public:
  WSelectHeroLayer();

private:
  struct Hero {
    std::string serial, about;
    Label* name;
    Item* card;
  };
  void addHero(const std::string& serial, const std::string& about, Node* box, Menu* menu);
  void chooseHero(size_t index);
  void goNext();
  void protocolCallback3(bool failed, const Fields& answer);
  void OnWakeUpEnter() override;

  std::vector<Sheet> sheets_;
  std::vector<Hero> heroes_;
  Sprite* selectBg_ = nullptr;
  Label* about_;
  size_t selected_ = 0;
  bool isBusy_ = true; // until the guide has spoken
  bool isRequesting_ = false;
};

const screens::Row row("WSelectHeroLayer", [] { return make<WSelectHeroLayer>(); });

WSelectHeroLayer::WSelectHeroLayer() {
  YSystemManager::shareYSystemManager()->initAllSystem();
  for (auto name :
       {"usually_1_default.plist", "usually_3_default.plist", "usually_4_default.plist", "combination_1_default.plist"})
    sheets_.emplace_back(name);
  put(this, picture("create_nickname_ui/register_bg_b.jpg"), {.anchor = {0, 0}, .scale = 4});
  put(this, picture("other/daily_login_rewards_background_box.png"),
      {.at = CCPDefine::ltCCPointMake(0, 0), .anchor = {0, 1}});
  put(this, picture("other_slecte_intital_hero.png"), {.at = CCPDefine::cCCPointMake(0, 195)});
  auto* box = put(this, picture("other/card_upgrade_evolve_background_box.png"), {.at = DP(160, 220)});
  put(box, picture("title_hero_list.png"), {.at = DP(158, 328)});

  selectBg_ = put(box, picture("selecte_bg.png"));
  auto* menu = put(box, make<Menu>(), {.z = 1});
  const Value offered = KBaseConfigInfoList::shareKBaseConfigInfoList()->getDataByKey("HerosInfo_for_InitUser");
  for (int i = 0; offered.dict() && i < std::min(offered.dict()->count(), 3); i++)
    addHero(offered.dict()->keyAt(i).string(), offered.dict()->at(i).string(), box, menu);

  auto* strip =
      put(box, slice("bg_title_second.png", {D(160), picture("bg_title_second.png")->size().h}), {.at = DP(160, 138)});
  put(strip, text(told("W-012"), D(12)), {.at = strip->middle(), .color = Color{214, 213, 126}});
  auto* words = put(box, slice("bg_words.png", DS(247, 84)), {.at = DP(160, 80)});
  about_ = put(words, text("", D(12), {.box = DS(239, 78), .align = Align::Left}),
               {.at = DP(123.5f, 81), .anchor = {.5f, 1}});

  auto* next = put(this, LMenu::create("button2_bg.png", "button2_bg_pressed.png"),
                   {.at = CCPDefine::rbCCPointMake(5, 5), .anchor = {1, 0}});
  next->setSprite(picture("cell_next.png"));
  next->setTarget(this, &WSelectHeroLayer::goNext);
  if (heroes_.empty()) selectBg_->setVisible(false);
  else chooseHero(0);

  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this, {{3, &WSelectHeroLayer::protocolCallback3}});
  after(1.3f, [this] {
    isBusy_ = false;
    KPlayerGuideSystem::shareKPlayerGuideSystem()->setGuideState(1044);
  });
}

void WSelectHeroLayer::addHero(const std::string& serial, const std::string& about, Node* box, Menu* menu) {
  const size_t index = heroes_.size();
  const float x = 93 * float(index) + 68;
  auto* bar = put(box, picture("gift_name_bar.png"), {.at = DP(x, 293)});
  bar->setScaleX(.65f);
  const auto& row = *KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(toInt(serial));
  auto* name = put(box, fitted(row.getCardName(), D(14), DS(78, 20)), {.at = bar->at(), .z = 1});
  outline(name, D(.5f));
  auto* card = put(menu,
                   item(LHearCard::createCard(toInt(serial)), {},
                        {this,
                         [=, this] {
                           if (isBusy_) return;
                           sound::effect("audio/tap.mp3");
                           if (index != selected_) chooseHero(index);
                         }}),
                   {.at = DP(x, 213)});
  heroes_.push_back({serial, about, name, card});
}

void WSelectHeroLayer::chooseHero(size_t index) {
  selected_ = index;
  for (auto& hero : heroes_) {
    const bool isChosen = &hero == &heroes_[index];
    hero.name->setColor(isChosen ? chosen : other);
    hero.card->stopActions();
    hero.card->setScale(.8f);
    if (isChosen) hero.card->run(scaleTo(.2f, 1));
  }
  selectBg_->setAt(heroes_[index].card->at() + DP(0, 4));
  selectBg_->stopActions();
  selectBg_->setScale(.8f);
  selectBg_->run(scaleTo(.2f, 1));
  about_->setText(heroes_[index].about);
}

void WSelectHeroLayer::goNext() {
  if (isBusy_ || heroes_.empty() || std::exchange(isRequesting_, true)) return;
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(3, {heroes_[selected_].serial});
}

void WSelectHeroLayer::protocolCallback3(bool failed, const Fields& answer) {
  isRequesting_ = false;
  if (failed) return;
  if (answer.result() == 0) as<WGameEntranceScene>(parent())->gotoNickLayer();
  else alert("A-025");
}

void WSelectHeroLayer::OnWakeUpEnter() {
  TWakeUpNotifyDelegate::OnWakeUpEnter();
  YNetManager::needUpdate();
}

} // namespace
