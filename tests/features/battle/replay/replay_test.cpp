/*
 * Plays records through a battle scene and checks that the reading neither stalls nor runs ahead.
 * A kind of battle made for these tests counts the marks of a next wave, and as its mode does not
 * read on there, the count tells how far the record was read. Broken and unknown frames, pictures
 * known ahead and the objects left after many battles are tested, too.
 */
#include "battle/field/formation.h"
#include "battle/replay/controller.h"
#include "battle/replay/scene.h"
#include "battle/skills/skill_effect.h"
#include "navigation/main_scene.h"
#include "record.h"
#include "support/class.h"

using namespace eng;

namespace {

// Reads on when it is told to.
struct Counting : BattleMode {
  // Static, since a test has no hold of the mode that the battle uses; it has to be 0 before a
  // record is played.
  static inline int waves;
  void nextWave() override { waves++; }
};
constexpr int Counted = -9; // a kind of battle
const BattleMode::Row<Counting> counting(Counted);

class Replay : public MainScene {
protected:
  Replay() { Counting::waves = 0; }
  // At a speed at which seconds of the game are those of the clock.
  void play(const BattleRecord& record, double seconds) {
    open(make<BattleInitInfo>(record.bytes));
    run(seconds);
  }
  void open(Ref<BattleInitInfo> battle) {
    stage().replace(make<BattleScene>(battle));
    rig.step();
    stage().timeScale = 1;
  }
  void run(double seconds) { rig.step(1. / 30, int(seconds * 30)); }
  bool inBattle() { return as<BattleScene>(rig.scene()); }
};

TEST_F(Replay, knowsThePicturesOfItsSkillsAhead) {
  struct Thrown : YSkillEffectDefine {
    EffectStep getArriveEffect(const Vec&, const Vec&) override {
      return YFramesShow::create("0026_01.plist", "mao.png", 1, 1, {}, 1);
    }
  };
  Class::Register("YSKill_0026", [] { return make<Thrown>(); });
  constexpr int throws = 100071, strikes = 100051, unknown = 77;
  BattleRecord record(Counted);
  for (int skill : {strikes, throws, unknown, throws}) record.add(turn(Plain, {attack("r1", {{"b1"}}, skill)}));
  // Nothing is played: the pictures come from the record alone. The thrown skill is used twice but
  // its picture is listed once; the other two skills add none.
  EXPECT_EQ(make<BattleInitInfo>(record.bytes)->getPictures(),
            std::vector<std::string>{"particle_resources/0026_01.png"});
}

TEST_F(Replay, readsOnOnceAfterEachTurnHoweverOdd) {
  const battle::TurnEvent noAttack, plain = turn(Plain, {attack("r1", {{"b1"}})});
  battle::UnboundEvent unbound;
  unbound.set_target_id("nobody");
  battle::RetransformBody restored;
  restored.set_target_id("r1");
  // The newcomer r3 takes place 2, while r2 goes from there to place 1 and r1 is not listed.
  battle::CampChangedEvent nobodyMoves, newcomer;
  *newcomer.add_red_soldier() = BattleRecord::soldier("r2", 1);
  *newcomer.add_red_soldier() = BattleRecord::soldier("r3", 2);
  battle::MoveEvent endless;
  endless.set_dt(1e30f);
  // The events are references, many of them to temporaries, which live as long as this array
  // because braces initialise it directly. In a vector or behind a constructor they would dangle.
  const struct {
    const char* what;
    google::protobuf::Message const& event;
    double seconds = 15;
  } turns[] = {
      {"no attack", noAttack},
      {"plain", plain},
      {"missing attacker", turn(Plain, {attack("r9", {{"b1"}})})},
      {"missing target", turn(Plain, {attack("r1", {{"b9"}})})},
      {"no target", turn(Plain, {attack("r1", {})})},
      {"unknown skill", turn(Plain, {attack("r1", {{"b1"}}, 77)})},
      {"death listed twice", turn(Plain, {attack("r1", {{"b1", true}, {"b1", true}})})},
      {"attacker dies, too", turn(Plain, {attack("r1", {{"b1", true}, {"r1", true}})})},
      {"unknown kind", turn(TurnKind(9), {attack("r1", {{"b1"}})})},
      {"converge", turn(Converge, {attack("r1", {{"b1"}}), attack("r2", {{"b1", true}})})},
      {"converge of one", turn(Converge, {attack("r1", {{"b1"}})})},
      {"converge at nobody", turn(Converge, {attack("r1", {{"b9"}}), attack("r2", {{"b9"}})}, "b9")},
      {"converge without the second", turn(Converge, {attack("r1", {{"b1"}}), attack("r9", {{"b1"}})})},
      {"combo", turn(Combo, {attack("r1", {{"b1"}}), attack("r1", {{"b1", true}}), attack("r1", {{"b2", true}})})},
      {"combo of one", turn(Combo, {attack("r1", {{"b1"}})})},
      {"combo at nobody", turn(Combo, {attack("r1", {{"b9"}}), attack("r1", {{"b9"}})})},
      {"link", turn(Link, {attack("r1", {{"b1"}}), attack("r2", {{"b1", true}})})},
      {"link without the second",
       turn(Link, {attack("r1", {{"b1", true}}), attack("r9", {{"b1"}}), attack("r2", {{"b2"}})})},
      {"link at nobody", turn(Link, {attack("r1", {{"b9"}}), attack("r2", {{"b9"}})})},
      {"status of nobody", unbound},
      {"restored without change", restored},
      {"nobody moves", nobodyMoves},
      {"newcomer", newcomer},
      {"second opening", battle::InitEvent()},
      {"no event", battle::Soldier()},
      {"endless run", endless, 150},
  };
  for (auto& [what, event, seconds] : turns) {
    SCOPED_TRACE(what);
    Counting::waves = 0;
    // Two marks follow the event. A count of 0 means that the event held up the reading, and 2
    // that it was read on twice. The event is added by addFrame, because add() needs a concrete
    // type with an id.
    BattleRecord record(Counted);
    record.wave();
    battle::addFrame(record.bytes, event);
    play(record.nextWave().nextWave(), 10 + seconds);
    EXPECT_EQ(Counting::waves, 1);
  }
}

TEST_F(Replay, anUnknownEventIsSkippedAndABrokenOneEndsTheBattle) {
  BattleRecord unknown(Counted);
  // The length 7 covers the byte with the name's length, five letters and one byte of body; with
  // its own four bytes that makes 11. The size is given because a literal would end at its first
  // zero.
  unknown.bytes += std::string("\0\0\0\7\5Never!", 11);
  play(unknown.wave().nextWave(), 15);
  EXPECT_EQ(Counting::waves, 1);

  // Nothing more, half a length, a length far beyond the end, a length of 0, and one too short for
  // its name. The scene must still be there after 5 seconds and gone after 15.
  for (std::string end : {std::string(), std::string("\0\0", 2), std::string("\xff\xff\xff\xff\x05Never", 10),
                          std::string("\0\0\0\0", 4), std::string("\0\0\0\1\5Never", 10)}) {
    BattleRecord cut(Counted);
    cut.wave().bytes += end;
    play(cut, 5);
    EXPECT_TRUE(inBattle());
    run(10);
    EXPECT_FALSE(inBattle()) << "lost, and home";
  }
  for (std::string record : {"", "nonsense"}) {
    open(make<BattleInitInfo>(record));
    run(1);
    EXPECT_FALSE(inBattle());
  }
}

TEST_F(Replay, manyBattlesLeaveNothingBehind) {
  // Campaign and ladder take turns. The second turn strikes b2, while its default aim, b1, has
  // died in the first.
  const auto fight = [this](int battles) {
    while (battles-- > 0) {
      BattleRecord record(battles % 2 ? int(CampaignBattle) : int(LadderBattle));
      record.wave().add(turn(Plain, {attack("r1", {{"b1", true}})}));
      play(record.add(turn(Converge, {attack("r1", {{"b2"}}), attack("r2", {{"b2"}})})).nextWave().wave(), 30);
    }
    stage().replace(make<Scene>());
    rig.step(.1, 20);
    return rig.alive();
  };
  // The first four battles fill whatever is kept for later; another 200 must not add a single
  // object.
  const int before = fight(4);
  EXPECT_EQ(fight(200), before);
}

} // namespace
