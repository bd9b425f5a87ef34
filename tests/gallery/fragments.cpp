/*
 * Feeds the shared fragment system with invented answers and shows the board, a choice, a
 * combination and two shops. Each page goes through open(), which fills the system first and then
 * pushes the board; further screens are pushed on top of it.
 */
#include "data/fragments.h"
#include "growth/fragment_choice.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "page.h"

using namespace eng;

// More kinds than one part of the board holds, from one piece to more than the cells show.
static void open(Scene* scene, const Value& about) {
  // The answer is a 0 followed by pairs of serial number and count. Counts run 1, 3, 9 and so on
  // to 2187, the first above 1000, and then start again at 1.
  Fields answer{0};
  for (int count = 1; auto& kind : make<KFragmentInfoList>()->rows()) {
    answer.add(kind->getFragmentSerialNum());
    answer.add(count);
    count = count > 1000 ? 1 : count * 3;
  }
  KFragmentSystem::shareKFragmentSystem()->protocolCallback130(false, answer);
  auto* controller = put(scene, make<LTabBarController>());
  // An empty layer serves as the bottom one, so that the board is pushed over something.
  controller->setLayerNoVisible(make<Layer>());
  controller->pushLayerNoVisible(screen("KFragmentLayer", about));
}
static Page owned("fragments", [](Scene* scene) { open(scene, {}); });
static Page choice("fragments, choice", [](Scene* scene) {
  auto* fragments = KFragmentSystem::shareKFragmentSystem();
  FragmentList chosen;
  // Only the kind's description is taken from the system; the count of 25 is set here, so the
  // lookup can come before open() feeds the counts.
  for (int kind : {10501361, 10501362, 10501363})
    chosen.push_back(
        make<KFragmentInfoModel>(fragments->getFragmentInfoModelByFragmentSerialNum(kind)->getFragmentInfo(), 25));
  open(scene, make<FragmentChoice>(30, chosen, Call<void(const FragmentList&)>{}));
});
static Page compound("fragments, combined", [](Scene* scene) {
  open(scene, {});
  pushScreen(screen("ZCompoundFragmentView", list({list({1002114, 1050136}), 1})));
});
static void shop(Scene* scene, const char* name, int shop, bool free) {
  open(scene, {});
  pushScreen(screen(name));
  // The shop's answer arrives after its screen is up. Behind the first four fields come four
  // pairs, each a fragment's serial number and an amount.
  KFragmentSystem::shareKFragmentSystem()->protocolCallback132(
      false, {0, shop, free, 359999, 10341252, 99999, 10021141, 20, 10281243, 20, 10501361, 160});
}
static Page souls("fragments, for souls", [](Scene* scene) { shop(scene, "WCardSoulExchange", SoulShop, false); });
static Page diamonds("fragments, for diamonds",
                     [](Scene* scene) { shop(scene, "WPrepaidExchange", DiamondShop, true); });
