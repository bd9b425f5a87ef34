/*
 * Carries out actions on equipment as short-lived nodes that ask, send and react. onEnter() puts
 * the question, or skips it if it is empty, and leads to the subclass's send(), whose reply
 * arrives in answered(). From there the dialog ends through the shared exits of EquipDialog, at
 * once or after a message shown by tell(). Numbers above the first few results differ between
 * requests, so each answered() reads them in its own way.
 */
#include "equipment/dialogs.h"

#include "data/config.h"
#include "data/texts.h"
#include "player/equipment_system.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "ui/alerts.h"
#include "ui/guide_hooks.h"

using namespace eng;

static auto* requests() { return KEquipConnectionServer::shareKEquipConnectionServer(); }

EquipDialog::EquipDialog(std::string question, Call<void()> done)
    : question_(std::move(question)), done_(std::move(done)) {}

void EquipDialog::onEnter() {
  Node::onEnter();
  // exchange() returns the old value, so the first entry passes and later ones stop here;
  // otherwise the question or the request would be repeated.
  if (std::exchange(begun_, true)) return; // the screen has come back
  // Sending goes through after(), not straight from onEnter(), because send() may remove this node
  // at once, as the putting on does when its request returns false.
  if (question_.empty()) after(0, {this, &EquipDialog::send});
  else ask(question_, {this, &EquipDialog::send}, {this, &EquipDialog::close});
}

void EquipDialog::succeed() {
  // remove() may drop the last reference to the dialog, and done_ is a member that is still needed
  // after it.
  Ref<Node> keep(this);
  remove();
  done_();
}

void EquipDialog::resync() {
  // done_ is not called on this way out: the action did not succeed.
  Ref<Node> keep(this);
  remove();
  KUserInformationModel::shareKUserInformationModel()->accordCardAndEquipDataWithServer();
}

void EquipDialog::closeAndRecharge(const char* reason) {
  Ref<Node> keep(this);
  remove();
  playerHooks.recharge(reason);
}

void EquipDialog::tell(std::string_view message, void (EquipDialog::*then)()) { alert(message, {this, then}); }

// Codes that more than one request has.
enum { Success, NotEnough, Stale, LevelTooLow };

// More room

static int priceOfRoom() { return config::num("Money_for_ExtendItemMax"); }

KExpandEquipPack::KExpandEquipPack(Call<void()> done)
    : EquipDialog(words("B-029", config::num("Unit_for_ExtendItemMax"), priceOfRoom()), std::move(done)) {}

void KExpandEquipPack::send() {
  // A balance known to be too small saves the request; one equal to the price goes through. The
  // server's NotEnough leads to the same recharge.
  if (KPrepaidSystem::shareKPrepaidSystem()->getPrepaid() < priceOfRoom())
    return closeAndRecharge("Expand_Equip_Prepaid_Shortage");
  requests()->protocol_63_equipPackExtend({this, &KExpandEquipPack::answered});
}

void KExpandEquipPack::answered(int result) {
  // Here 2 means that the limit is reached, the same number that other requests read as Stale.
  enum { AtMost = 2 };
  if (result == NotEnough) return closeAndRecharge("Expand_Equip_Prepaid_Shortage");
  if (result == AtMost) return tell("B-065", &KExpandEquipPack::close);
  if (result != Success) return close();
  // This alert has no follow-up, so succeed() runs at once and does not wait for the player,
  // unlike after tell().
  alert(words("B-073", KEquipSystem::shareKEquipSystem()->getEquipPackLimit()));
  succeed();
}

// Giving away and repairing

void KSellEquipment::send() { requests()->protocol_39_equipSale(equips_, {this, &KSellEquipment::answered}); }
void KSellEquipment::answered(int result) {
  if (result == Success) tell("B-069", &KSellEquipment::succeed);
  else close();
}

void KFixEquipment::send() { requests()->protocol_40_equipFix(equip_, materials_, {this, &KFixEquipment::answered}); }
void KFixEquipment::answered(int result) {
  if (result == Success) return succeed();
  if (result == NotEnough) return tell("B-015", &KFixEquipment::close);
  if (result == Stale) return tell("B-116", &KFixEquipment::resync);
  // A failed request must be caught before the last line, which shows Z-740 for the remaining
  // codes. It closes without a message.
  if (result == Fields::failed) return close();
  tell("Z-740", &KFixEquipment::close);
}

void KFusionEquipment::send() { requests()->protocol_41_equipFusion(equips_, {this, &KFusionEquipment::answered}); }
void KFusionEquipment::answered(const EquipMelted& melted) {
  if (melted.result == Fields::failed) return close();
  if (melted.result != Success) return tell("Z-742", &KFusionEquipment::close);
  // gained_ is called after the dialog has been removed, so the reference must outlive close().
  // The amounts go to gained_ because done_ is empty in this class and takes no arguments.
  Ref<Node> keep(this);
  close();
  gained_(melted.smelt, melted.rareSmelt);
}

void KSynthesizeEquipment::send() {
  // The guide is told when the request is sent, whatever the answer will be.
  guideDid({1010, 1101});
  requests()->protocol_32_equipSynthesize(serial_, materials_, {this, &KSynthesizeEquipment::answered});
}
void KSynthesizeEquipment::answered(int result) {
  if (result == Success) return succeed();
  if (result == NotEnough) return tell("B-015", &KSynthesizeEquipment::close);
  if (result == Stale) return tell("B-116", &KSynthesizeEquipment::resync);
  if (result == LevelTooLow) return tell("Z-744", &KSynthesizeEquipment::close);
  close();
}

// On and off

void EquipDialog::tellOfFitting(int result, std::string_view success, const char* shortage) {
  // Results 2, 3 and 4 all fetch the data anew. 3 is therefore not LevelTooLow here, as it is when
  // a piece is made.
  enum { FirstStale = 2, LastStale = 4 };
  if (result == Success) return tell(success, &EquipDialog::succeed);
  if (result == NotEnough) return closeAndRecharge(shortage);
  if (result >= FirstStale && result <= LastStale) return tell("B-116", &EquipDialog::resync);
  close();
}

void WInstallEquiptment::send() {
  // On false the dialog closes instead of waiting for an answer.
  if (!requests()->protocol_36_equipInstallOrUninstall(card_, slot_, equip_, PutOn,
                                                       {this, &WInstallEquiptment::answered}))
    close();
}
void WInstallEquiptment::answered(int result) { tellOfFitting(result, "B-019", ""); }

void KInstallEquipment::send() {
  if (!requests()->protocol_36_equipInstallOrUninstallMore(card_, PutOn, pieces_, {this, &KInstallEquipment::answered}))
    close();
}
void KInstallEquipment::answered(int result) {
  enum { TooWeak = 5 };
  // These two must come before tellOfFitting(), which would take 1 for a reason to recharge and
  // would close on 5 without a word.
  if (result == NotEnough) return tell("Z-743", &KInstallEquipment::close);
  if (result == TooWeak) return tell("Z-744", &KInstallEquipment::close);
  tellOfFitting(result, "B-019", "");
}

void KUninstallEquipment::send() {
  if (!requests()->protocol_36_equipInstallOrUninstall(card_, slot_, equip_, TakeOff,
                                                       {this, &KUninstallEquipment::answered}))
    close();
}
void KUninstallEquipment::answered(int result) { tellOfFitting(result, "B-072", "Uninstall_Equip_Prepaid_Shortage"); }
