// A piece of equipment is drawn: it jumps out of a chest, and stays in the light that comes from there.
#include "effects/light.h"
#include "lottery/draw_show.h"
#include "support/layout.h"
#include "ui/equipment_icon.h"

using namespace eng;

namespace {

// Plays one timed show: the lid rattles and opens, the equipment jumps out, and the light follows.
// The steps run on separate timers, so a change to one delay has to be matched in the others. The
// layer calls ended_ but does not remove itself.
class WEquipment_Effect : public Layer {
public:
  WEquipment_Effect(int equip, Call<void()> ended) : equip_(equip), ended_(std::move(ended)) {
    front_ = put(this, picture("tresureBox_front.png"), {.at = box_, .z = 2});
    put(this, picture("tresureBox_back.png"), {.at = box_, .z = 1});
    lid_ = put(this, picture("tresureBox_cap_1.png"), {.at = box_, .z = 3});
    const auto lift = [this](int cap) {
      return Action([=, this] { lid_->setPicture(fmt("tresureBox_cap_%d.png", cap)); });
    };
    const auto rattle = seq(lift(1), delay(.25f), lift(2), delay(.25f));
    // Two rattles of .5 seconds and the pause put the sound at 1.1 seconds, and the last lid
    // picture comes at 1.34. The equipment at 1.225 and the light at 1.325 are set to fall into
    // this opening.
    lid_->run(seq(
        rattle, rattle, delay(.1f), [] { sound::effect("audio/baoxiangkaijiang.mp3"); }, lift(1), delay(.12f), lift(2),
        delay(.12f), lift(3)));
    after(.125f, [this] { YParticleShow::create("A0025_01.plist", box_ - DP(30, 15), 2)->startActionIn(this, 2); });
    after(1.225f, {this, &WEquipment_Effect::popUpEquipment});
    after(1.325f, {this, &WEquipment_Effect::addLight});
  }

private:
  void popUpEquipment() {
    auto icon = LEquipShow::create(equip_);
    // Without an icon there is nothing to wait for, so the end is reported at once.
    if (!icon) return ended_();
    const Vec beam = box_ - DP(20, 0);
    const auto to = [=](float seconds, float y) { return moveTo(seconds, beam + DP(0, y)); };
    auto* jumps = put(this, icon, {.at = front_->at() - front_->middle() + DP(77, 74), .z = 1, .scale = .3f});
    // The icon starts at z 1, behind the front of the chest at 2, and passes to 4 at the top of
    // its jump, before it drops in front. The jumps take .8 seconds and the growing .7, so ended_
    // follows after .8 + .6 = 1.4 seconds.
    jumps->run(seq(all(seq(
                           to(.5f, 150), [jumps] { jumps->setZ(4); }, to(.1f, 115), to(.1f, 128), to(.1f, 115)),
                       scaleTo(.7f, 1.6f)),
                   delay(.6f), ended_));
  }

  void addLight() {
    // Moves the open lid behind the back of the chest, which lies at 1, so that it does not cover
    // the beam.
    lid_->setZ(0);
    auto* beam = put(this, picture("other/lottery_light.png"), {.at = box_ - DP(20, 20), .anchor = {.5f, 0}, .z = 1});
    YParticleShow::create("A0025_04.plist", {beam->size().w / 2, 0}, 9999999)->startActionIn(beam);
  }

  // Kept for the life of the layer, since lid pictures are still set after the constructor has
  // returned.
  const Sheet sheet_{"lottery_ui/treasure_box.plist"};
  const Vec box_ = CCPDefine::cCCPointMake(0, -60);
  const int equip_;
  const Call<void()> ended_;
  Node* front_;
  Sprite* lid_;
};

} // namespace

Ref<Node> chestShow(int equip, Call<void()> ended) { return make<WEquipment_Effect>(equip, std::move(ended)); }
