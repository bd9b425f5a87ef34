// A menu of all that the shop sells, below the news. Nothing leads there yet.
#include "data/texts.h"
#include "engine/core/text.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/vigor.h"
#include "shop/adverts.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"

using namespace eng;

namespace {

// Lays out a screen of buttons that lead on to other screens: recharging, the list of goods, and
// those for vigour, the tavern and the pack; it buys nothing itself. The constructor builds it
// once. After that only the text of left_ changes, through canBuyVigorCountNotification, which
// reads from KVigorSystem how often vigour can still be bought.
class GShoppingMallUI : public FramedScreen, public KVigorSystemNotification {
public:
  GShoppingMallUI() : FramedScreen("title_mall.png") {
    const auto [w, h] = ground->size();
    auto* box = put(ground, slice("shop_notice_box.png", DS(265, 100)), {.at = {w / 2, h - D(85)}});
    put(box, make<CCScrollViewX>(), {.at = DP(2, 2), .anchor = {0, 0}, .z = -1});

    addPicture("mall_pay_button", "mall_pay_button_title.png", {D(30), h / 2 - D(5)}, 0,
               [] { openShop("shopMall_PeckGifts"); });
    addPicture("mall_surprise_button", "mall_surprise_title.png", {w - D(30), h / 2 - D(5)}, 1,
               [] { pushScreen(screen("LPeckGiftsLayer")); });
    // side is the horizontal anchor: 0 measures from the button's left edge, 1 from its right.
    // D(45) with 0 and w - D(45) with 1 thus leave the same margin on both sides.
    const auto add = [this](const char* name, const char* question, Vec at, float side) {
      put(ground, captioned(name, DS(100, 39), [question] { overlayScreen(screen(question)); }),
          {.at = at, .anchor = {side, .5f}});
    };
    add("btn_buy_vigour_normal.png", "LBuyVig", {D(45), h / 2 - D(80)}, 0);
    add("btn_expand_tavern_normal.png", "LExpandTavern", {w - D(45), h / 2 - D(70)}, 1);
    add("btn_expand_pack_normal.png", "KExpandEquipPack", {w - D(45), h / 2 - D(110)}, 1);

    auto* left = put(ground, picture("today_left_box.png"), {.at = {D(45), h / 2 - D(110)}, .anchor = {0, .5f}});
    left_ = put(left, text("", D(13), {.font = "Helvetica-Bold"}), {.at = {left->size().w - D(14), left->middle().y}});
    put(ground, fitted(words("L-141"), D(13), DS(250, 18)), {.at = {w / 2, D(40)}});
    KVigorSystem::shareKVigorSystem()->registerNotificationList(this);
    // Called by hand to fill the label, which is empty until then; left_ has to be set before, as
    // the notification writes to it.
    canBuyVigorCountNotification();
  }

private:
  void addPicture(const std::string& name, const char* title, Vec at, float side, Call<void()> tapped) {
    // The name is only the stem of the picture's file name: mall_pay_button gives
    // mall_pay_button_unselected.png.
    auto* button = put(ground, LMenu::create(eng::fmt("%s_unselected.png", name)), {.at = at, .anchor = {side, .5f}});
    button->setSprite(picture(title), {button->size().w / 2, D(15)});
    button->setTarget([tapped] { tapped(); });
  }
  void canBuyVigorCountNotification() override {
    left_->setText(fmt("%d", KVigorSystem::shareKVigorSystem()->getCanBuyVigorCount()));
  }
  Label* left_;
};

const screens::Row row("GShoppingMallUI", [] { return make<GShoppingMallUI>(); });

} // namespace
