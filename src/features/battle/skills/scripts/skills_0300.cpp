// Skills 0300 to 0409.
#include "battle/skills/script.h"
#include "support/layout.h"

using namespace eng;

// Row 0315 passes no second effect, so the impacts have to be part of what this returns. Row 0316
// writes out nearly the same flight and impact for a single shell aimed at E itself, so a change
// of sheets or times here does not reach it.
static Fx shells(Vec S, Vec E) {
  const auto shell = [=](float x, float y, float flight) {
    // The landing point is worked out once for the picture, the trail, the angle and both impact
    // effects. With x = 40 and y = 50 it is E + DP(40, 50); a part left at plain E would fly to or
    // burst at another spot than the rest.
    const Vec to = E + DP(x, y);
    // The sequence holds the impact back until the flight is over. Picture and trail need the same
    // start, goal and flight time, or they drift apart. The angle goes from S to this shell's own
    // landing point and not to E, because the five lines spread. In the chain, scaleX is called on
    // what image returns and turn on what inner() returns, so moving inner() changes what each
    // call works on.
    return sequence(together(image("9977_01.plist", "dan2.png", S, to, flight).scaleX(.5f).inner().turn(angle(S, to)),
                             move("pugong_yuanchenghuomofa_03.plist", S, to, flight)),
                    together(show("0153_03.plist", to, .3f, .1f), show("0153_04.plist", to, .3f, .1f).scale(.6f)));
  };
  // Four shells take .3 and the last takes .2, so its impact starts .1 before the others although
  // all five leave together. The shifts run from -90 to 80 in x and from -30 to 50 in y, and no
  // shell lands exactly on E.
  return together(shell(40, 50, .3f), shell(-70, 35, .3f), shell(-90, -20, .3f), shell(-10, -5, .3f),
                  shell(80, -30, .2f));
}

// Sets four thorns on a line from C towards E: one at the start, then one near each quarter of the
// way, with none at the far end. Both arguments are Vec, so swapping them would still compile and
// would run the line the other way.
static Fx thorns(Vec E, Vec C) {
  // The way is measured between the unshifted points, so the line runs parallel to the one from C
  // to E and would end at E + DP(0, 50). If E equals C, the way is zero and all four thorns gather
  // close to the start.
  const Vec way = E - C, start = C + DP(0, 50);
  const auto thorn = [](Vec at, float height) {
    // The height goes to scaleY alone, so a taller thorn is no wider. The .07f between the 8
    // pictures is also the unit of the delays further down, so a change of pace here calls for a
    // look at those too.
    return frames("0181_01.plist", "xiaoci_%d.png", 8, .07f, at, 1).inner().scaleY(height);
  };
  // The delay is built in and the calls below add no other, so all four dust effects start at .1.
  // That is later than the thorns at the start (0) and at first (.07), but earlier than those at
  // second (.14) and third (.28).
  const auto dust = [](Vec at) { return after(.1f, show("0181_02.plist", at, .3f, .7f)); };
  // D(20) makes the spacing uneven in x, while y keeps exact quarters. With a way of (400, 80) and
  // D(20) worth 20, the points lie (105, 20), (190, 40) and (300, 60) from the start, where plain
  // quarters would give 100, 200 and 300 in x. The shift does not follow the direction: for a way
  // of -400 in x the values are -95, -210 and -300.
  const Vec first = start + Vec{(way.x + D(20)) / 4, way.y / 4},
            second = start + Vec{2 * (way.x - D(20)) / 4, 2 * way.y / 4}, third = start + 3 * way / 4;
  // The delays are 0, 1, 2 and 4 times .07, so the pause before the last thorn is twice as long as
  // the earlier ones. Heights grow by .2 from 1.4 to 2 with the distance from C. Delay, place and
  // height are paired by hand, so one more thorn needs all three and its own dust.
  return together(thorn(start, 1.4f), after(.07f, thorn(first, 1.6f)), after(.14f, thorn(second, 1.8f)),
                  after(.28f, thorn(third, 2)), dust(start), dust(first), dust(second), dust(third));
}

// A shot on a way that nobody foresees.
static Fx stray(Vec S, Vec E) {
  // Both vectors are drawn before the effects are built, because the picture and its trail must
  // share one curve; drawing inside each chain would part them. A draw of 5 for y gives 15 in out
  // and -15 in back, so the two pull to opposite sides. C++ leaves open which argument of DP is
  // evaluated first, so the same series of random numbers may give another curve with another
  // compiler.
  const Vec out = DP(random(50) - 50, random(20) + 10), back = DP(random(200) - 100, -10 - random(20));
  // The flight takes .7 and the curve .4, so the curve is over before the shot arrives. Its last
  // point is the same Vec() for every shot, which leaves only the way between to chance. The
  // picture is turned once to the straight line from S to E and does not follow the bends.
  return together(
      image("9977_01.plist", "dan2.png", S, E, .7f).inner().turn(angle(S, E)).run(curveTo(.4f, out, back, Vec())),
      move("pugong_yuanchenghuomofa_03.plist", S, E, .7f).inner().run(curveTo(.4f, out, back, Vec())));
}

// Row 0378 starts four of these at once with .5, .45, .4 and .35. They share one line and differ
// only in time, so they pull apart on the way and the quickest arrives .15 before the slowest.
// With equal times they would cover each other and look like one.
static Fx slash(Vec S, Vec E, float seconds) {
  // The picture step stays .1 whatever the flight takes. Four pictures make a pass of .4, so the
  // copy that flies for .35 is gone before its pass is complete.
  return frames("0378_01.plist", "0378_%d.png", 4, .1f, S, E, seconds).inner().turn(angle(S, E));
}

// Each row gives an id and two effects, the second often none. SKILL has to be a macro that takes
// the id as text: 0308 read as a number would be an invalid octal literal. Times within a row
// depend on each other. In 0309 the picture appears at .5, waits .2 and drops by DP(0, -60) in
// .05, so it reaches S at .75, just when the next effect starts; change one of these and the other
// must follow. Rows 0308 and 0345 stretch a strip set midway between S and E: a length of 300 with
// D(60) worth 60 gives scaleY(5).
static const Script table[] = {
    SKILL(0300,
          together(show("0300_01.plist", S, .8).scale(1.3),
                   after(.1, together(show("0300_03.plist", S + DP(0, -30), .8).scale(1.3),
                                      show("0300_02.plist", S + DP(0, -30), .8).scale(1.3)))),
          none),
    SKILL(0301, together(move("0301_01.plist", E, S, .7).inner().spin(angle(S, E))), none),
    SKILL(0302, together(move("0299_01.plist", S, E, .7).inner().scale(1.5), move("0302_01.plist", S, E, .7)),
          together(show("0004_02.plist", E + DP(0, -20), 1).scale(1.2),
                   show("0004_01.plist", E + DP(0, -10), 1).scale(1.2),
                   show("0109_01.plist", E + DP(0, -20), 1).scale(1.2))),
    SKILL(0303, together(show("0303_01.plist", S + DP(0, 10), .7, .2), show("faguang_black.plist", S, 1, .2)), none),
    SKILL(0304,
          together(show("pugong_jinzhanzhuaji_01.plist", E + DP(-10, 10), .5).scale(1.5).turn(-90),
                   after(.065, show("pugong_jinzhanzhuaji_01.plist", E + DP(20, -10), .5).scale(1.5))),
          none),
    SKILL(0305, show("pugong_jinzhanzhuaji_01.plist", E, .5).scale(1.5),
          together(show("0305_01.plist", E, 2.5, .5), show("0305_01.plist", E, 2.5, .5).turn(90))),
    SKILL(0306,
          together(move("0306_01.plist", S, E, 1, .5)
                       .inner()
                       .run(curveTo(.5, DP(random(100) + 100, random(20) - 10), DP(random(200) - 200, 10 - random(20)),
                                    Vec())),
                   after(.5, show("0306_02.plist", E, 1, .5))),
          none),
    SKILL(0307, show("faguang_green.plist", S, 1, .5),
          together(show("0140_02.plist", E, 1, .5), show("0307_01.plist", E, 1, .5))),
    SKILL(0308,
          frames("0308_01.plist", "0219_%d.png", 3, .08, middle(S, E), .48)
              .turn(angle(S, E))
              .scaleX(2)
              .scaleY(length(S, E) / D(60)),
          none),
    SKILL(
        0309,
        together(show("faguang_blue2.plist", S + DP(0, 60), 1, .2),
                 after(.75, show("pugong_jinzhankanji_02.plist", S + DP(0, -30), 1, .2)),
                 after(.5, image("0309_01.plist", "ta.png", S + DP(0, 60), 1.5)
                               .inner()
                               .run(seq(delay(.2), moveBy(.05, DP(0, -60))))),
                 after(1, move("0309_02.plist", S, E, .5).inner().spin(angle(S, E)), show("0309_03.plist", E, .5, .2))),
        none),
    SKILL(0310, show("faguang_white.plist", S, 1, .2), none),
    SKILL(0311,
          together(show("0311_01.plist", S + DP(0, 262), 2, .5).scaleX(.3).scaleY(3),
                   show("0311_02.plist", S + DP(0, 262), 2, .5).scaleX(.7).scaleY(3),
                   show("0311_03.plist", S + DP(0, -30), 2, .5),
                   after(.6, show("0311_04.plist", S + DP(0, 240), 1, .5).scaleY(.65))),
          none),
    SKILL(0312, show("faguang_yellow2.plist", S, 1, .2),
          together(show("0210_02.plist", E, 5).inner().swell(.8),
                   frames("0210_01.plist", "0210_%d.png", 4, .1, E, 5).inner().swell(1.7),
                   after(.1, frames("0210_01.plist", "0210_%d.png", 4, .1, E, 4.8).inner().swell(1.7)),
                   show("0210_04.plist", E, 5).inner().swell(1.3),
                   show("0312_01.plist", E + DP(0, -30), 5).inner().swell(1.3))),
    SKILL(0315, shells(S, E), none),
    SKILL(0316,
          together(sequence(together(image("9977_01.plist", "dan2.png", S, E, .3).inner().turn(angle(S, E)),
                                     move("pugong_yuanchenghuomofa_03.plist", S, E, .3)),
                            together(show("0153_03.plist", E, .3, .1), show("0153_04.plist", E, .3, .1).scale(.6)))),
          none),
    SKILL(0318,
          together(show("0318_01.plist", E, 1.2)
                       .inner()
                       .grouped()
                       .node()
                       .scale(10)
                       .inner()
                       .run(seq(scaleTo(.1, .2), scaleTo(.2, .1))),
                   after(.5,
                         together(image("9977_01.plist", "dan2.png", S, E, .2).inner().turn(angle(S, E)),
                                  move("pugong_yuanchenghuomofa_03.plist", S, E, .2)),
                         together(show("0153_03.plist", E, .3, .1), show("0153_04.plist", E, .3, .1).scale(1.5)))),
          none),
    SKILL(0319, together(show("0319_04.plist", E, .4), show("0319_05.plist", E, .6, .2), show("0319_03.plist", E, .6)),
          none),
    SKILL(0321, show("pugong_jinzhanzhuaji_01.plist", E, .5).scale(1.2), show("0321_01.plist", E, .5, .2)),
    SKILL(0323,
          together(move("0323_01.plist", S, E, .5, .7)
                       .inner()
                       .run(curveTo(.3, DP(random(400) - 200, random(20) + 10), DP(random(200) - 100, -10 - random(20)),
                                    Vec())),
                   after(.4, together(show("0323_03.plist", E, .5), show("0323_02.plist", E, .5)))),
          none),
    SKILL(0324,
          together(show("faguang_red.plist", S, 1, .2),
                   after(.5, together(show("0324_01.plist", S + DP(0, 40), .7, .2),
                                      show("0324_01.plist", E + DP(0, 40), .7, .2)))),
          show("pugong_jinzhanzhuaji_01.plist", E, .5).scale(1.3)),
    SKILL(0326, show("faguang_white.plist", S, 1, .2), none),
    SKILL(0327, together(move("9997_01.plist", S, E, .4), move("9997_02.plist", S, E, .4)),
          together(show("9997_03.plist", E, .5, .5), after(.1, show("0007_01.plist", E, .3)),
                   after(.1, show("0033_04.plist", E, .3).scale(.7)))),
    SKILL(0328, frames("0328_01.plist", "0328%d.png", 2, .085, S, E, 1), none),
    SKILL(0329, show("0329_03.plist", S, .5, .3).scaleY(1.2),
          together(show("0329_01.plist", C + DP(100, 250), 1.5, 4), show("0329_02.plist", C + DP(100, 250), 1.5, 4))),
    SKILL(0331,
          together(move("0332_02.plist", S, E, .5).inner().spin(angle(S, E)),
                   image("0331_01.plist", "0331_01.png", S, E, .5).inner().scale(2).turn(angle(S, E))),
          together(show("0331_02.plist", E, .2, .3), show("heianyouxia_01_04.plist", E, .5))),
    SKILL(0332,
          together(show("0332_01.plist", S, 1).inner().grouped().run(seq(delay(.2), moveBy(.2, E - S))),
                   show("0332_02.plist", S, 1).inner().run(seq(delay(.2), moveBy(.2, E - S)))),
          none),
    SKILL(0333, show("faguang_blue2.plist", S, 1, .2), none),
    SKILL(0335, image("0335_01.plist", "0335_01.png", S, E, .6).inner().run(forever(turnBy(.1, random(80)))),
          together(show("0235_03.plist", E, .2), show("pugong_jinzhanzhongji_03.plist", E, .15, .3).scale(1.3))),
    SKILL(0336, show("faguang_red.plist", S, .5, .3), show("0336_01.plist", C + DP(100, 250), 3, 4)),
    SKILL(0337,
          together(show("0300_01.plist", S, .8).scale(1.3),
                   after(.1, together(show("0300_03.plist", S + DP(0, -30), .8).scale(1.3),
                                      show("0300_02.plist", S + DP(0, -30), .8).scale(1.3),
                                      move("0337_01.plist", S, E, .3, 1)))),
          none),
    SKILL(0338,
          together(show("0338_02.plist", S, 1, 1).inner().turn(angle(S, E)),
                   show("0338_01.plist", S, 1, 1).inner().turn(angle(S, E))),
          none),
    SKILL(0339, show("faguang_blue2.plist", S, 1, .2),
          together(show("0339_01.plist", E, .5, .6), show("0339_02.plist", E, .5, .2))),
    SKILL(
        0340, show("faguang_blue2.plist", S, 1, .2),
        together(show("0340_01.plist", E, .8, .2), show("0340_02.plist", E, .8, .2), show("0340_03.plist", E, .5, .5))),
    SKILL(0341, show("faguang_blue2.plist", S, 1, .2), none),
    SKILL(0343, thorns(E, C), none),
    SKILL(0344, move("anyingsaman_02_01.plist", S, E, .4),
          together(show("anyingsaman_02_02.plist", E, 1), sequence(wait(.5)))),
    SKILL(0345,
          together(frames("0345_01.plist", "0345_%d.png", 3, .05, middle(S, E), .6)
                       .turn(angle(S, E))
                       .scaleX(4)
                       .scaleY(length(S, E) / D(60)),
                   after(0, show("0345_02.plist", E, .5, .3)), show("0345_03.plist", E, .5, .3)),
          none),
    SKILL(0347, show("faguang_green.plist", S, 1, .2),
          together(show("0347_01.plist", E, 2, .6).scaleY(.7), show("0347_02.plist", E, 2, .6),
                   show("0347_03.plist", E, 2, 1))),
    SKILL(0348,
          together(show("faguang_red.plist", S, 1, .2),
                   after(.5, together(image("0128_02.plist", "huodan.png", S, E, .5).scaleX(.7).scaleY(.85),
                                      move("0128_04.plist", S, E, .5), move("xiudoumofashi_01_02.plist", S, E, .5)))),
          together(show("0153_04.plist", E, .5), show("0153_03.plist", E, .5).inner().scaleY(.8))),
    SKILL(0351,
          together(show("0171_01.plist", S + DP(-8, 0), 1).inner().turn(angle(S, E)),
                   show("0171_01.plist", S + DP(8, 0), 1).inner().turn(angle(S, E)),
                   show("0171_01.plist", S + DP(-20, 0), 1).inner().turn(angle(S, E)),
                   show("0171_01.plist", S + DP(20, 0), 1).inner().turn(angle(S, E)),
                   show("0171_02.plist", E, 1).scale(.6)),
          none),
    SKILL(0352, show("faguang_red.plist", S, 1, .2),
          together(show("0352_02.plist", E + DP(0, -25), 1.8, .6), show("0352_02.plist", E + DP(-40, 15), 1.8, .6),
                   show("0352_02.plist", E + DP(40, 15), 1.8, .6), show("0352_02.plist", E + DP(0, 55), 1.8, .6),
                   image("0352_01.plist", "0352_01.png", E + DP(0, -40), 2).scale(.8),
                   image("0352_01.plist", "0352_01.png", E + DP(-40, 0), 2).scale(.8),
                   image("0352_01.plist", "0352_01.png", E + DP(40, 0), 2).scale(.8),
                   image("0352_01.plist", "0352_01.png", E + DP(0, 40), 2).scale(.8))),
    SKILL(0353, stray(S, E), together(show("0153_03.plist", E, .5, .1), show("0153_04.plist", E, .5, .1).scale(.6))),
    SKILL(0355,
          together(show("0245_01.plist", S + DP(0, -30), 1), show("0245_02.plist", S + DP(0, -20), 1),
                   after(.5, move("9959_01.plist", S, E, .5))),
          together(show("0245_03.plist", E + DP(0, -20), .7, .8),
                   show("chaoxilieren_01_05.plist", E + DP(-10, 0), .5, .8).scale(.8),
                   after(.1, show("chaoxilieren_01_05.plist", E + DP(5, -7), .5, .8)),
                   after(.15, show("chaoxilieren_01_05.plist", E + DP(0, 15), .5, .8)))),
    SKILL(0356,
          image("0356_01.plist", "0356_01.png", S, .6)
              .inner()
              .turn(angle(S, E))
              .run(all(moveBy(.3, E - S), seq(scaleTo(.2, 3), scaleTo(.1, .5)))),
          together(show("0153_04.plist", E, .5, .1).scale(.6), show("0356_03.plist", E, .2, .3))),
    SKILL(0357, show("faguang_yellow2.plist", S, 1, .2),
          together(show("0311_01.plist", E + DP(0, 262), 2, .5).scaleX(.55).scaleY(3),
                   show("0311_03.plist", E + DP(0, -30), 2, .5))),
    SKILL(0358, show("faguang_blue2.plist", S, 1, .2),
          together(show("0358_01.plist", C + DP(200, 300), 3, 1), show("0358_02.plist", C + DP(200, 250), 2.5, 1))),
    SKILL(0359,
          together(show("faguang_green.plist", S, .8, .2), after(.5, show("faguang_white.plist", E, 1, .2)),
                   after(1.2, together(image("0359_01.plist", "0359_01.png", E + DP(10, -20), .5)))),
          show("pugong_jinzhanzhuaji_01.plist", E, .5).turn(-10)),
    SKILL(0360, show("faguang_red.plist", S, 1, .2), none),
    SKILL(0362, show("faguang_white.plist", S, 1, .2), none),
    SKILL(0363, move("0193_01.plist", S, E, .3).inner().spin(angle(S, E)), show("0193_02.plist", E, .5)),
    SKILL(0364, show("0364_01.plist", S, 1, .2), none),
    SKILL(0367, together(show("0201_01.plist", S, .5), show("0367_01.plist", S, .58)), none),
    SKILL(0368,
          together(image("0368_01.plist", "0368_01.png", S, E, .5).inner().turn(angle(S, E)),
                   move("0368_02.plist", S, E, .5).scaleX(.7)),
          together(show("0368_03.plist", E, .2, .3), show("0368_04.plist", E, .2, .3).scale(.8))),
    SKILL(0369, move("0369_01.plist", S, E, .5).inner().spin(angle(S, E)),
          together(show("0033_04.plist", E, .2, .3).scale(.4), show("0033_04.plist", E, .2, .3).scale(.5))),
    SKILL(0371,
          together(image("0371_01.plist", "0371_01.png", S, E, .3).inner().turn(angle(S, E)),
                   move("9997_02.plist", S, E, .3)),
          show("huoguang.plist", E, 1)),
    SKILL(0372, wait(.1), none),
    SKILL(0375, together(move("0375_01.plist", S, E, .75), move("0375_02.plist", S, E, .7)),
          together(show("0375_02.plist", E, .55), show("0033_04.plist", E, .3).scale(.6))),
    SKILL(0376,
          together(image("0376_01.plist", "0376_01.png", S, E, .8).inner().turn(angle(S, E)),
                   move("0376_02.plist", S, E, .8).inner().spin(angle(S, E))),
          together(show("0375_02.plist", E, .55), image("0376_01.plist", "0376_01.png", E, .55))),
    SKILL(0377,
          together(image("0377_01.plist", "0377_01.png", S, E, .5).inner().turn(angle(S, E)),
                   move("0377_02.plist", S, E, .5).inner().spin(angle(S, E))),
          together(show("0375_02.plist", E, .55), show("0377_03.plist", E, .3).scale(.68))),
    SKILL(0378,
          together(slash(S, E, .5), slash(S, E, .45), slash(S, E, .4), slash(S, E, .35),
                   move("0378_04.plist", S, E, .55).inner().spin(angle(S, E)), move("0367_01.plist", S, E, .55)),
          together(show("0378_03.plist", E, .17, .5), show("0378_05.plist", E, .15, .5).scale(1.5),
                   show("A0050_02.plist", E, .2, .5))),
    SKILL(0392, wait(.01), show("0392_01.plist", E, 1.5, .5)),
    SKILL(0399,
          together(show("0399_02.plist", S + DP(0, -100), 1.5, .1),
                   show("0399_01.plist", S + DP(0, 245), 1.5, .1).scaleX(1.5),
                   show("0399_03.plist", S + DP(0, -80), 1.5, .1)),
          none),
    SKILL(0403,
          together(sequence(
              together(frames("0257_01.plist", "0257_%d.png", 3, .05, S, E, 1).scale(.6).inner().run(scaleTo(.3, 2.2)),
                       move("0257_03.plist", S + DP(0, -20), E + DP(0, -20), 1).inner().grouped()),
              frames("0257_02.plist", "0257_0%d.png", 3, .05, E, .15).scale(1.3))),
          none),
    SKILL(0404, show("faguang_green.plist", S, 1),
          together(show("0404_01.plist", S, 2, .5).inner().run(seq(delay(.5), moveBy(.5, E - S), delay(1))),
                   show("0404_02.plist", S + DP(0, -20), 2, .5)
                       .inner()
                       .scaleX(1.5)
                       .grouped()
                       .run(seq(delay(.5), moveBy(.5, E - S), delay(1))),
                   show("0404_01.plist", S, 2, .5).inner().run(seq(delay(.5), moveBy(.5, E - S), delay(1))))),
    SKILL(0405, show("faguang_green.plist", S, 1),
          together(show("0405_01.plist", E + DP(0, -30), .5, .5).scaleX(1.7), show("0405_02.plist", E, 1, .5))),
    SKILL(0407,
          together(show("0232_02.plist", C, 3).inner().turn(angle(S, E)),
                   show("0232_01.plist", C, 2, 1).inner().turn(angle(S, E))),
          none),
    SKILL(0408, show("faguang_blue2.plist", S, 1, .2),
          together(show("0408_02.plist", E, .5, .4), show("0408_01.plist", E, .5, .4),
                   after(.1, show("0408_03.plist", E, .5, .5)))),
    SKILL(0409, show("faguang_blue2.plist", S, 1, .2), none),
};
// Nothing else in this file names this object, so it is there for what its constructor does with
// the rows. It must stay below the table, which has to be declared and initialised first.
// Everything here is static, so the same names in another file do not clash, but no other file can
// refer to them either. If this is linked from a static library, the linker may leave the whole
// object file out, and then the constructor never runs.
static const Scripts scripts(table);
