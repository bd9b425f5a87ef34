#pragma once
// Questions before something is done with the player's equipment. Each sends its request once he agrees, and tells him
// how it went. They lie on the screen that asks, and go when they are done, or with it:
//
//   put(this, make<KSellEquipment>(ids, Call{this, &KEquipPack::sellSuccess}));
#include "engine/scene/node.h"
#include "player/equipment_requests.h"

class EquipDialog : public eng::Node {
public:
  using Ids = std::vector<std::string>;

protected:
  // Without a question, the request is sent as soon as the dialog is on the stage.
  EquipDialog(std::string question, eng::Call<void()> done);
  void onEnter() override;
  virtual void send() = 0;

  // What an answer leads to, at once or after the player has read about it.
  void close() { remove(); }
  void succeed();
  void resync(); // cards and equipment come anew
  void closeAndRecharge(const char* reason);
  void tell(std::string_view message, void (EquipDialog::*then)());
  void tellOfFitting(int result, std::string_view success, const char* shortage);

private:
  const std::string question_;
  eng::Call<void()> done_;
  bool begun_ = false;
};

class KExpandEquipPack : public EquipDialog {
public:
  explicit KExpandEquipPack(eng::Call<void()> done);

private:
  void send() override;
  void answered(int result);
};

class KSellEquipment : public EquipDialog {
public:
  KSellEquipment(Ids equips, eng::Call<void()> done)
      : EquipDialog("B-068", std::move(done)), equips_(std::move(equips)) {}

private:
  void send() override;
  void answered(int result);
  const Ids equips_;
};

class KFixEquipment : public EquipDialog {
public:
  KFixEquipment(std::string equip, Ids materials, eng::Call<void()> done)
      : EquipDialog("B-066", std::move(done)), equip_(std::move(equip)), materials_(std::move(materials)) {}

private:
  void send() override;
  void answered(int result);
  const std::string equip_;
  const Ids materials_;
};

class KFusionEquipment : public EquipDialog {
public:
  using Gained = eng::Call<void(int smelt, int rareSmelt)>;
  KFusionEquipment(Ids equips, bool ask, Gained gained)
      : EquipDialog(ask ? "Z-741" : "", {}), equips_(std::move(equips)), gained_(std::move(gained)) {}

private:
  void send() override;
  void answered(const EquipMelted& melted);
  const Ids equips_;
  Gained gained_;
};

class KSynthesizeEquipment : public EquipDialog {
public:
  KSynthesizeEquipment(int serial, Ids materials, bool strengthened, eng::Call<void()> done)
      : EquipDialog(strengthened ? "B-196" : "B-070", std::move(done)), serial_(serial),
        materials_(std::move(materials)) {}

private:
  void send() override;
  void answered(int result);
  const int serial_;
  const Ids materials_;
};

// One piece; without a question it is put on at once.
class WInstallEquiptment : public EquipDialog {
public:
  WInstallEquiptment(std::string card, int slot, std::string equip, std::string question, eng::Call<void()> done)
      : EquipDialog(std::move(question), std::move(done)), card_(std::move(card)), slot_(slot),
        equip_(std::move(equip)) {}

private:
  void send() override;
  void answered(int result);
  const std::string card_;
  const int slot_;
  const std::string equip_;
};

class KInstallEquipment : public EquipDialog {
public:
  using Pieces = std::vector<KEquipConnectionServer::Placed>;
  KInstallEquipment(std::string card, Pieces pieces, eng::Call<void()> done)
      : EquipDialog("B-155", std::move(done)), card_(std::move(card)), pieces_(std::move(pieces)) {}

private:
  void send() override;
  void answered(int result);
  const std::string card_;
  const Pieces pieces_;
};

class KUninstallEquipment : public EquipDialog {
public:
  KUninstallEquipment(std::string card, int slot, std::string equip, eng::Call<void()> done)
      : EquipDialog("B-134", std::move(done)), card_(std::move(card)), slot_(slot), equip_(std::move(equip)) {}

private:
  void send() override;
  void answered(int result);
  const std::string card_;
  const int slot_;
  const std::string equip_;
};
