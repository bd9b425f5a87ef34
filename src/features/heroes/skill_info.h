#pragma once
// One skill over whatever shows it. With a hero of the player, it can be learnt better there, or forgotten:
//
//   overlayScreen(screen("GTechInfor", skillSerial));
//   overlayScreen(screen("GTechInfor", list({card, place})));
#include "heroes/hero_skills.h"
#include "navigation/detail_page.h"
#include "navigation/screens.h"
#include "player/follow.h"
#include "player/skill_requests.h"

class LMenu;
class PSkillIntroduceNode;

class GTechInfor : public DetailPage {
public:
  explicit GTechInfor(int serial) : GTechInfor(nullptr, 0, false, serial) {}
  GTechInfor(eng::Ref<KCardInfoModel> card, int place, bool teaches) : GTechInfor(card, place, teaches, 0) {}

private:
  GTechInfor(eng::Ref<KCardInfoModel> card, int place, bool teaches, int serial);
  enum Page { Learn, Forget };
  HeroSkill skill() const;
  void addTabs();
  void showPage(Page page);
  void refresh();
  void showIcon();
  void showLesson();
  void tellHighest() const;
  void showBooks();
  bool canForget() const;
  LMenu* addMaterial(int item);

  void learn();
  std::string refusal() const;
  void forget();
  void play(const char* burst, const char* flight, eng::Call<void()> then);
  void glow(bool next, eng::Call<void()> then);

  void learnt(const SkillTaught& taught);
  void forgotten(int result);

  Followed<KCardInfoModel> card_{this, &GTechInfor::refresh, [this] { closeScreen(this); }}; // none for a skill alone
  const int serial_, place_;
  const bool teaches_;
  Page page_ = Learn;
  bool refused_ = false; // another level: it would be again
  bool playing_ = false; // an effect, with which the new texts come
  eng::Node *skill_, *purchase_, *forgetting_;
  PSkillIntroduceNode* levels_;
};
