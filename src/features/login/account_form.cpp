// A player links his game account to an e-mail address, so that he can log in with it. The form opens by its name.
#include "data/accounts.h"
#include "engine/app/app.h"
#include "engine/text/edit_box.h"
#include "login/account_server.h"
#include "navigation/controller.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "support/layout.h"
#include "support/text.h"
#include "support/text_check.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"

using namespace eng;
using CommonFunction::isInControlLength;
using CommonFunction::validateEmail;
using CommonFunction::validatePassword;

namespace {

class WImproveUserInfoLayer : public FramedScreen, public WNetAlertDelegate, public LTabBarControllerDelegate {
public:
  WImproveUserInfoLayer();
  void onExit() override;

private:
  enum Command { Register = 1, LogIn };

  void submit();
  const char* fault() const; // in a field; none when all are well
  void askAccountServer(Command command);
  void accountServerAnswered(Command command, const Fields& answer);
  void protocolCallback99(bool failed, const Fields& answer);
  void improveSuccess();

  void resignEditBox() {
    if (auto* field = TextField::current()) field->close();
  }
  void netError() override { resignEditBox(); }
  void goBackLayer() override { resignEditBox(); }

  EditBox *mailBox_, *passwordBox_, *confirmBox_;
  Ref<WConnectAccountServer> accountServer_ = make<WConnectAccountServer>();
  std::string emailGUID_;
};

const screens::Row row("WImproveUserInfoLayer", [] { return make<WImproveUserInfoLayer>(); });

WImproveUserInfoLayer::WImproveUserInfoLayer() : FramedScreen("title_improve.png") {
  const auto field = [&](float y, const char* hint, bool secret) {
    const float height = picture("bg_words.png")->size().h;
    auto* edit =
        put(ground, make<EditBox>(Size{D(190), height}, slice("bg_words.png"), height / 2), {.at = DP(160, y), .z = 2});
    edit->field().setPlaceholder(told(hint), {214, 206, 200});
    edit->field().setKeyboard(Keyboard::Email);
    edit->field().setMask(secret);
    return edit;
  };
  mailBox_ = field(272, "A-017", false);
  passwordBox_ = field(222, "A-018", true);
  confirmBox_ = field(172, "A-019", true);

  put(ground, captioned("btn_improve_normal.png", DS(90, 39), {this, &WImproveUserInfoLayer::submit}),
      {.at = DP(160, 80), .anchor = {.5f, 0}});

  auto* net = YNetManager::shareYNetManager();
  net->setCallBackTargetAndProtocolList(this, {{99, &WImproveUserInfoLayer::protocolCallback99}});
  net->setAlertDel(this);
  LTabBarController::shareLTabBarController()->addWebLayerDelegate(this);
}

void WImproveUserInfoLayer::onExit() {
  if (auto* net = YNetManager::peekYNetManager()) net->removeAlertDel(this);
  if (auto* main = LTabBarController::shareLTabBarController()) main->removeWebLayerDelegate(this);
  Layer::onExit();
}

const char* WImproveUserInfoLayer::fault() const {
  const std::string &mail = mailBox_->text(), &password = passwordBox_->text(), &again = confirmBox_->text();
  if (mail.empty()) return "B-075";
  if (password.empty()) return "B-076";
  if (again.empty()) return "B-078";
  if (!validateEmail(mail)) return "B-077";
  if (!validatePassword(password) || !validatePassword(again)) return "B-083";
  if (!isInControlLength(6, 16, password) || !isInControlLength(6, 16, again)) return "B-084";
  return nullptr;
}

void WImproveUserInfoLayer::submit() {
  resignEditBox();
  if (const char* wrong = fault()) return void(alert(wrong));
  if (passwordBox_->text() == confirmBox_->text()) return askAccountServer(LogIn);
  alert("B-079");
  passwordBox_->setText("");
  confirmBox_->setText("");
}

void WImproveUserInfoLayer::askAccountServer(Command command) {
  accountServer_->sendDataAndTestTimeout(command,
                                         {mailBox_->text(), CCStringExtend::getStringMd5(passwordBox_->text()), 26},
                                         {this, [=, this](bool failed, const Fields& answer) {
                                            if (!failed) accountServerAnswered(command, answer);
                                          }});
}

void WImproveUserInfoLayer::accountServerAnswered(Command command, const Fields& answer) {
  enum { Good, Unknown, WrongPassword };
  const int code = answer.result();
  if (code == Good) {
    emailGUID_ = answer.text(1);
    YNetManager::shareYNetManager()->sendDataAndTestTimeout(99, {emailGUID_});
  } else if (command == LogIn && code == Unknown) alert("B-085", {this, [this] { askAccountServer(Register); }});
  else if (command == LogIn && code == WrongPassword) alert("B-082");
}

void WImproveUserInfoLayer::protocolCallback99(bool failed, const Fields& answer) {
  if (failed) return;
  enum { Linked, BelongsToAnother, Refused };
  switch (answer.result()) {
  case Linked: return improveSuccess();
  case BelongsToAnother: return void(alert("B-086"));
  case Refused: return void(alert("B-087"));
  }
}

void WImproveUserInfoLayer::improveSuccess() {
  auto account = make<WAccountData>();
  account->setGUID(emailGUID_);
  account->setAccountPlatform(NoPlatform);
  account->setUserMail(mailBox_->text());
  account->setAccountType(1);
  account->setLastAccountType(2);
  account->saveDataWithArray();
  alert("W-010", [] {
    if (auto* main = LTabBarController::shareLTabBarController()) main->goBackLayer();
  });
}

} // namespace
