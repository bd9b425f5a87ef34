/*
 * Keeps a stack of equipment pages inside one modal pop-up. The registered row turns the caller's
 * value into the first page, enter() lays further ones on top, and back() takes the top one off or
 * closes the pop-up from the last. Each entry of pages_ remembers the point it grew from, so that
 * it can shrink back there. A change in the player's belongings refreshes the hidden pages too.
 */
#include "equipment/detail.h"

#include "equipment/content.h"
#include "navigation/screens.h"
#include "player/follow.h"
#include "ui/guide_hooks.h"
#include "ui/no_click.h"

using namespace eng;

static constexpr int asked = -128, dim = 150;

static const screens::Row row("KEquipDetail", [](const Value& about) {
  const Vec middle = make<Layer>()->middle();
  const List* worn = about.list();
  if (!worn) return make<KEquipDetail>(nullptr, make<KEquipInfoModel>("0", about.number()), middle, EquipToView);
  const Ref<KCardInfoModel> hero = worn->at(0).as<KCardInfoModel>();
  const Ref<KEquipInfoModel> piece = worn->at(1).as<KEquipInfoModel>();
  const bool own = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(hero->getCardId());
  // Viewing is decided first, so a hero whom the player does not own gets no offer to make a
  // piece, even one with the id "0".
  const auto type = !own || worn->number(2)      ? EquipToView
                    : piece->getEquipId() == "0" ? EquipToMakeAndPutOn
                                                 : EquipOnHero;
  return make<KEquipDetail>(hero, piece, middle, type);
});

KEquipDetail::KEquipDetail(Ref<KCardInfoModel> hero, Ref<KEquipInfoModel> equip, Vec from, tEquipContentTypeTag type)
    : ModalPage(asked, dim) {
  followBelongings(this, [this] {
    for (auto& page : pages_) page.content->refresh();
  });
  enter(std::move(hero), std::move(equip), from, type);
}

void KEquipDetail::enter(Ref<KCardInfoModel> hero, Ref<KEquipInfoModel> equip, Vec from, tEquipContentTypeTag type) {
  static constexpr float seconds = .3f;
  auto* page = put(this, make<KEquipContent>(*this, std::move(hero), std::move(equip), type),
                   {.at = from, .z = int(pages_.size()), .scale = .1f});
  pages_.push_back({page, from});
  LNoClickLayer::shareLNoAllClickLayer(page);
  page->run(all(moveTo(seconds, middle()), fadeIn(seconds), scaleTo(seconds, 1)));
  page->after(seconds, [this, page] {
    LNoClickLayer::RemoveNoClickLayer(page);
    // The page below is hidden only when the new one has reached full size, since it can be seen
    // around it until then.
    if (pages_.size() > 1) pages_[pages_.size() - 2].content->setVisible(false);
  });
}

void KEquipDetail::shrink(Vec to, Call<void()> then) {
  static constexpr float seconds = .23f;
  auto* page = pages_.back().content;
  LNoClickLayer::shareLNoAllClickLayer(page);
  // The follow-up waits for the scaling alone, so it runs after .23 seconds, before the longer
  // fade has ended.
  page->run(all(moveTo(.2f, to), fadeOut(.4f), seq(scaleTo(seconds, 0), std::move(then))));
}

void KEquipDetail::back() {
  if (pages_.size() == 1) {
    shrink(pages_[0].from, {this, [this] { closeScreen(this); }});
    return guideDid({1007, 123});
  }
  // The page below must be visible before the upper one shrinks away. The entry leaves pages_ in
  // the follow-up, as shrink() still works on the last one.
  pages_[pages_.size() - 2].content->setVisible(true);
  shrink(pages_.back().from, {this, [this] {
                                pages_.back().content->remove();
                                pages_.pop_back();
                              }});
}
