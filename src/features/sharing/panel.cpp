/*
 * Words the news of a cleared chapter or a new level, shows it on a modal panel and can send
 * friends a picture of it. Both static methods end in open(), and show() draws the news twice: for
 * the panel, and without buttons for the picture. The panel's visibility doubles as state: once
 * share() has hidden it, it claims no more touches and takes the share result as its own. The
 * notice that the box has closed then closes the panel too.
 */
#include "sharing/panel.h"

#include "data/config.h"
#include "data/stages.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "platform/guest_binding.h"
#include "platform/platform_service.h"
#include "sharing/box.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/labels.h"
#include "ui/no_click.h"
#include "ui/rich_text.h"

using namespace eng;

static void open(const LShareAccountUi::News& news, Node* below) {
  // Without a main controller nothing opens, and the news is dropped.
  if (auto* main = LTabBarController::shareLTabBarController()) main->addLayer(make<LShareAccountUi>(news, below), 31);
}

void LShareAccountUi::showClearance(const KStageInfo& stage, bool elite, Node* below) {
  // Drops the last two digits of the serial and keeps the two before them: 10305 / 100 is 103, and
  // % 100 leaves 3.
  const int chapter = stage.getStageSerialNum() / 100 % 100;
  const std::string name = stage.getStageName(), won = words(elite ? "Z-702" : "Z-701", chapter, name);
  open({words(elite ? "A-199" : "A-198", chapter, name), 10, fmt(config::text("Config_of_Share_XKCorssStage"), won),
        ShareChapter},
       below);
}

void LShareAccountUi::showUpGrade(int level) {
  open({words("A-197", level), 15, fmt(config::text("Config_of_Share_Upgrade"), level), ShareLevel}, nullptr);
}

LShareAccountUi::LShareAccountUi(News news, Node* below) : Modal(-129), news_(std::move(news)), below_(below) {
  panel_ = put(this, show(DS(280, 225), D(132.5f)), {.at = middle()});
  const auto add = [&](const char* caption, float x, Call<void()> tapped) {
    return put(panel_, captioned(caption, DS(90, 39), tapped), {.at = {panel_->size().w / 2 + D(x), D(52)}});
  };
  const Call<void()> close{this, [this] { closeScreen(this); }};
  auto* platform = VJPlatformService::sharedVJPlatformService();
  platform->registerDelegate(this);
  if (platform->isPlatformInstalled(FacebookPlatform)) {
    add("btn_title_share.png", -60, {this, &LShareAccountUi::share})->setTex("bg_alert_1-1.png", "bg_alert_1-2.png");
    add("btn_cancel_normal.png", 60, close);
  } else {
    add("btn_confirm_normal.png", 0, close);
  }
  notices::on(this, "share box closed", close);
  panel_->run(seq(popUp(), untouched(this)));
}

// The news on a golden ground, for the panel and for the picture that friends see.
Ref<Node> LShareAccountUi::show(Size size, float y) const {
  const float centre = size.w / 2;
  auto ground = slice("other/award_alert_view.png", size);
  ground->cascade(true, true);
  put(ground.get(), picture("alert_title.png"), {.at = {centre, size.h - D(45)}});

  auto* title = put(ground.get(), make<Node>(), {.at = {centre, y + D(4)}, .anchor = {.5f, 0}});
  title->cascade(true, true);
  const float width = FuctionSet::showRetSize(news_.title, {}, title, news_.titleSize).w;
  title->setSize({width, 0});
  // Only ever shrinks: a title D(500) wide gets .5, a short one stays at 1, and the inner max()
  // keeps an empty one from dividing by zero.
  title->setScale(std::min(1.f, D(250) / std::max(1.f, width)));

  auto icon = picture("share/share_icon_90.png");
  auto bubble = slice("bg_words.png", DS(165, 47));
  bubble->cascade(true, true);
  const Size room = DS(158, 40);
  put(bubble.get(), fitted(news_.words, D(11), room, {.box = room, .align = Align::Left}), {.at = bubble->middle()});
  // Half of both widths with a gap of D(6) between them. The icon starts at centre - half and the
  // bubble ends at centre + half, so the pair is centred whatever its sizes.
  const float half = (icon->size().w + bubble->size().w) / 2 + D(3);
  put(ground.get(), icon, {.at = {centre - half, y - D(33)}, .anchor = {0, .5f}});
  put(ground.get(), bubble, {.at = {centre + half, y - D(33)}, .anchor = {1, .5f}});
  return ground;
}

// Reaches the node and its direct children, not deeper ones. A new level has nothing below, and
// below_ is weak, so null is a normal case here.
static void withChildren(Node* node, void (Node::*change)()) {
  if (!node) return;
  (node->*change)();
  for (int i = 0; i < node->count(); i++) (node->childAt(i)->*change)();
}
void LShareAccountUi::onEnterTransitionDidFinish() {
  Modal::onEnterTransitionDidFinish();
  withChildren(below_.get(), &Node::pause);
}
void LShareAccountUi::onExitTransitionDidStart() {
  withChildren(below_.get(), &Node::resume);
  Modal::onExitTransitionDidStart();
}

// The panel hides behind the box, and goes with it.
void LShareAccountUi::share() {
  // Where sharing is refused, the panel stays up with its buttons.
  if (!VJGuestBinding::mayShare()) return;
  panel_->setVisible(false);
  LShareLayer::create(show(DS(280, 170), D(92.5f)).get(), news_.occasion);
}

void LShareAccountUi::OnShareNotify(const ShareRet& result) {
  if (panel_->visible()) return; // another one shares
  tellShared(result);
  if (result.flag != 0) notices::post("shareBottonUp");
}
