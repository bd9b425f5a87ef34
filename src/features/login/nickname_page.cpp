// A new player gives himself a name.
#include "data/accounts.h"
#include "engine/core/clock.h"
#include "engine/draw/sheet.h"
#include "engine/text/edit_box.h"
#include "login/base_layer.h"
#include "login/entrance_scene.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "support/layout.h"
#include "support/local_files.h"
#include "support/text.h"
#include "support/text_check.h"
#include "ui/alerts.h"
#include "ui/labels.h"
#include "ui/shared_sheets.h"

using namespace eng;
using KCommonFunction::getArrformStringBySymbol;

namespace {

// Names are made of two parts, each from a list of its own.
class GRandomNicknameGenerator {
public:
  GRandomNicknameGenerator() {
    const std::string table = fmt("%s/randomNickName", KCommonFunction::analyzeResPath());
    auto text = FSFileManager::readStringFromFile(table, WritableFolder, BuiltInKey);
    if (!text) text = FSFileManager::readStringFromFile(table, PackagedAssets, BuiltInKey);
    for (auto& list : getArrformStringBySymbol(text.value_or(""), ";"))
      lists_.push_back(getArrformStringBySymbol(list, ","));
  }
  std::string getEnglishName() const { return part(4) + part(5); }

private:
  std::string part(size_t list) const {
    return list < lists_.size() && !lists_[list].empty() ? lists_[list][rnd(int(lists_[list].size()))] : "";
  }
  std::vector<std::vector<std::string>> lists_;
};

class WRegisterNameLayer : public Layer {
public:
  WRegisterNameLayer();

private:
  void registerAction();
  void refuse(const char* reason);
  void protocolCallback2(bool failed, const Fields& answer);
  void enter() { as<WGameEntranceScene>(parent())->gotoMainLayer(); }

  Sheet sheet_{"usually_1_default.plist"};
  GRandomNicknameGenerator generator_;
  EditBox* textField_;
  std::string nickName_; // as it was sent
  bool canRegister_ = true, registered_ = false;
};

const screens::Row row("WRegisterNameLayer", [] { return make<WRegisterNameLayer>(); });

WRegisterNameLayer::WRegisterNameLayer() {
  YSystemManager::shareYSystemManager()->initAllSystem();
  const auto [w, h] = size();
  put(this, picture("create_nickname_ui/register_bg_b.jpg"), {.anchor = {0, 0}, .scale = 4});
  put(this, picture("create_nickname_ui/register_bg_mask.jpg"), {.at = {0, h}, .anchor = {0, 1}, .z = 3});
  WBaseLayer::addSparks(
      put(this, picture("logo_animation/logo_th_name.png"), {.at = {w / 2, h}, .anchor = {.5f, 1}, .z = 3}));

  auto* middle = put(this, make<Node>(), {.at = {w / 2, h / 2}});
  put(middle, picture("create_nickname_ui/title.png"), {.at = DP(0, 30)});
  textField_ = put(middle, make<EditBox>(DS(160, 30), slice("bg_words.png"), D(12)), {.at = DP(-13, 0), .z = 3});
  textField_->field().setPlaceholder(told("A-001"), {214, 206, 200});
  const std::string known = make<WLoginData>()->getNickName();
  if (known != "0" && known != "-1") textField_->setText(CCStringExtend::trimLeftAndRightBlank(known));
  put(middle, LMenu::create("create_nickname_ui/random_name.png"), {.at = DP(86, 0), .z = 3})->setTarget(this, [this] {
    textField_->setText(generator_.getEnglishName());
  });

  auto* next = put(this, LMenu::create("button2_bg.png", "button2_bg_pressed.png"),
                   {.at = CCPDefine::rbCCPointMake(5, 5), .anchor = {1, 0}});
  next->setSprite(picture("cell_next.png"));
  next->setTarget(this, &WRegisterNameLayer::registerAction);
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this,
                                                                    {{2, &WRegisterNameLayer::protocolCallback2}});
}

void WRegisterNameLayer::refuse(const char* reason) {
  alert(reason);
  textField_->setText("");
}

void WRegisterNameLayer::registerAction() {
  textField_->field().close();
  if (registered_) return enter(); // his data did not come
  nickName_ = CCStringExtend::trimLeftAndRightBlank(textField_->text());
  if (nickName_.empty()) return refuse("A-008");
  if (!CommonFunction::isInControlLength(1, 36, nickName_)) return void(alert("A-001"));
  if (CommonFunction::validateNickName(nickName_)) return void(alert("A-010"));
  if (std::exchange(canRegister_, false))
    YNetManager::shareYNetManager()->sendDataAndTestTimeout(2, {nickName_, 0}); // 0: nobody has invited him
}

void WRegisterNameLayer::protocolCallback2(bool failed, const Fields& answer) {
  canRegister_ = true;
  if (failed) return;
  enum { Accepted, Taken, Forbidden, Unfit };
  switch (answer.result()) {
  case Accepted: {
    registered_ = true;
    auto record = make<WLoginData>();
    record->setNickName(nickName_);
    record->saveDataWithArray();
    return enter();
  }
  case Taken: return refuse("A-009");
  case Forbidden:
  case Unfit: return refuse("A-007");
  default: alert("A-025");
  }
}

} // namespace
