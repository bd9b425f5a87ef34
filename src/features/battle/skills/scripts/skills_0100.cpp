// Skills 0100 to 0199.
#include "battle/skills/script.h"
#include "support/layout.h"

using namespace eng;

// A beast shows itself to strike.
static Fx beast(const char* sheet, const char* frame, Vec E) {
  // The beast appears at E, so S is not needed. The flash is a step of 1 second, while the picture
  // comes after a wait of .7. Steps pass faster than said and waits do not, so the flash is
  // further on at that moment than the numbers suggest, and changing one of them shifts the two
  // against each other. The blows themselves are the impacts of 0119_01 to 0119_04.
  return together(show("faguang_white.plist", E, 1, .2f),
                  after(.7f, together(image(sheet, frame, E + Vec{0, -10}, .5f).scale(1.5f))));
}

// Particles cut across the window twice, in an X around its middle: first from (-180, -240) to
// (130, 240), then from (-180, 240) to (150, -240), in units from C. Neither S nor E comes in, so
// it looks the same whoever acts and whoever is hit.
static Fx crossing(Vec C) {
  // One stroke of the X: two kinds of particles on the same way at the same time. out and back
  // bend the curve of the particles. fast and slow are just the seconds of the first and the
  // second kind; the first stroke gives both .6, the second .7 and .6.
  const auto pair = [](Vec from, Vec to, Vec out, Vec back, float fast, float slow, float linger) {
    // Takes the way and the bend from pair by reference, which holds because it is called only
    // before pair returns. Its own linger hides that of pair, so each call says for itself how
    // long its particles linger.
    const auto flight = [&](const char* particles, float seconds, float linger) {
      // Two movements add up: the step goes straight from one end to the other, and inside it the
      // particles run a curve that closes at Vec(), the origin of the step. The curve is timed at
      // 2 seconds against a flight of .6 or .7, so only its opening part falls into the flight. A
      // shorter curve would bring more of the bend into it and change the stroke. spin turns each
      // particle, not the emitter.
      return move(particles, from, to, seconds, linger).inner().spin(angle(from, to)).run(curveTo(2, out, back, Vec()));
    };
    // Only the second kind gets the linger of the pair; the first is given 0.
    return together(flight("xiudoumofashi_01_01.plist", fast, 0), flight("xiudoumofashi_01_02.plist", slow, linger));
  };
  // The second stroke waits for the first, as both stand in one sequence. Only the last one has a
  // linger, .1, so none is asked for between the strokes. Points such as DP(-2000, 4000) lie far
  // outside the window and only pull the curve towards them.
  return together(sequence(pair(C + DP(-180, -240), C + DP(130, 240), DP(500, -500), DP(-2000, 4000), .6f, .6f, 0),
                           pair(C + DP(-180, 240), C + DP(150, -240), DP(0, -500), DP(1000, 1000), .7f, .6f, .1f)));
}

// A picture that first swings near S and then flies to E. 0126_01 uses one volley, with burst as
// its impact. 0126_02 to 0126_04 start two, three and four of them, after waits of .3, .6 and .9.
// There a burst follows each volley within the launch, so that every one has its own hit, and the
// impact is none.
static Fx volley(Vec S, Vec E) {
  // The images are separate steps, so the second takes nothing over from the first: place, turn
  // and curve are set anew. The first stays 30 units below S for .75, while its curve, timed at
  // .45, ends 5 units beside its beginning. The second travels in .5, far less than the 2 seconds
  // of its curve, so the flight shows just the start of the bend. The turns stand behind inner():
  // the picture is turned, but not the step, in whose axes the curve is reckoned.
  return together(sequence(image("0126_01.plist", "0126_01.png", S + DP(0, -30), .75f)
                               .inner()
                               .turn(angle(S, E))
                               .run(curveTo(.45f, DP(-107, 97), DP(114, 95), DP(5, 0))),
                           image("0126_01.plist", "0126_01.png", S, E, .5f)
                               .inner()
                               .turn(angle(S, E))
                               .run(curveTo(2, DP(-300, 0), DP(2000, 0), E + Vec{-40, -30}))));
}
static Fx burst(Vec E) {
  // The factor 2 goes to the steps and is a plain number, so it does not follow the units. 0156_02
  // shows the same particles with inner().scale(D(2)), where it does.
  return together(show("0153_04.plist", E, .5f).scale(2), show("0153_05.plist", E, .5f).scale(2),
                  show("0153_03.plist", E, .5f).scale(2));
}

// A flame sweeps over the side of the enemy.
static Fx sweep(Vec S, Vec E, Vec C) {
  // Mirrors the sweep for either side: an enemy above the one who acts gives 1, one below or level
  // gives -1. With S.y 200 and E.y 600 the particles begin at C + DP(0, 200), the other way round
  // at C + DP(0, -200). Every vertical offset and every turn below must carry the factor, or flame
  // and particles part on one of the sides.
  const float up = E.y > S.y ? 1 : -1;
  // A round moves the particles 290 left and twice 290 right, so the second begins 290 further
  // right than the first. It takes .55 + .7 + .6 = 1.85 seconds, that of the flame .6 + 1.2 = 1.8,
  // so they keep nearly together. Two rounds need more than the 2.5 of the steps, which end before
  // the second is complete. The flame is stretched by 200 / 60, about 3.3, and its anchor at the
  // lower edge lets it swing about C. The 500 gives only a direction.
  return together(show("0127_02.plist", C + DP(0, 200 * up), 2.5f)
                      .inner()
                      .run(times(2, seq(moveBy(.55f, {-290, -80 * up}), moveBy(.7f, {290, 80 * up}),
                                        moveBy(.6f, {290, -80 * up})))),
                  frames("0127_01.plist", "0127_%d.png", 3, .05f, C, 2.5f)
                      .inner()
                      .scaleY(length(C, C + DP(0, 200)) / D(60))
                      .scaleX(4)
                      .turn(angle(C, C + DP(0, 500 * up)))
                      .anchor(.5f, 0)
                      .run(times(2, seq(turnBy(.6f, -40 * up), turnBy(1.2f, 80 * up)))));
}

// Eight shots in quick succession, each with its own hit, all within the launch; so 0169 needs no
// impact.
static Fx barrage(Vec S, Vec E) {
  // x and y scatter the hits, in units. flight is the time of the bullet alone; the hit behind it
  // is given .3 for every shot.
  const auto shot = [=](float x, float y, float flight) {
    // The shots go to the height of E in the column of S, not to E itself. With S at (100, 200)
    // and E at (300, 600) they gather round (100, 600); were a unit one point, shot(40, 50) would
    // end at (140, 650).
    const Vec end = Vec{S.x, E.y} + DP(x, y);
    // The bullet and its particles get the same time, so they arrive together, and the sequence
    // holds the hit back until both are there. The turns use the angle from S to E, which is the
    // same for every shot. In the last line node() leads from the particles back to the step;
    // without it the .6 would go to the particles.
    return sequence(together(image("9977_01.plist", "dan2.png", S, end, flight).inner().turn(angle(S, E)),
                             move("pugong_yuanchenghuomofa_03.plist", S, end, flight)),
                    together(show("0153_03.plist", end, .3f, .1f).inner().turn(angle(S, E)),
                             show("0153_04.plist", end, .3f, .1f).inner().turn(angle(S, E)).node().scale(.6f)));
  };
  // The waits count from the start of the whole, not from the shot before, so changing one leaves
  // the others where they are. The gaps lie between .04 and .105 seconds, and the last four shots
  // fly .2 in place of .3. x changes its sign from shot to shot, so the hits jump from side to
  // side.
  return together(shot(40, 50, .3f), after(.07f, shot(-70, 35, .3f)), after(.15f, shot(90, 20, .3f)),
                  after(.255f, shot(-10, -5, .3f)), after(.35f, shot(80, -45, .2f)), after(.42f, shot(-80, -25, .2f)),
                  after(.51f, shot(60, -15, .2f)), after(.55f, shot(-60, 20, .2f)));
}

// Thorns come up in a row from near the middle of the window towards E, each stretched higher than
// the one before. S plays no part, so the row is the same wherever the one who acts stands.
static Fx thorns(Vec E, Vec C) {
  // way is measured from C but laid on from start, so the row lies 50 units higher than the line
  // from C to E. The last thorn stands at three quarters of the way: if E is 200 units above C,
  // that is 150 + 50 = 200, level with E; if it is 200 below, -150 + 50 = -100, half as far as E.
  const Vec way = E - C, start = C + DP(0, 50);
  // Eight pictures of .07 seconds make a round of .56, in a step of 1. height stretches the
  // picture and leaves the step as it is.
  const auto thorn = [](Vec at, float height) {
    // scaleY gives back a reference to the Fx made here, but the lambda returns by value, so what
    // leaves it is a copy that shares the step. Returning the reference itself would leave the
    // caller with an Fx that is already gone.
    return frames("0181_01.plist", "xiaoci_%d.png", 8, .07f, at, 1).inner().scaleY(height);
  };
  // The wait is the same for all places: the dust comes .1 after the start, while the thorns come
  // at 0, .07, .14 and .28. So at the last place it is .18 ahead of its thorn, and the linger of
  // .7 lets it outlast the .3 of its show.
  const auto dust = [](Vec at) { return after(.1f, show("0181_02.plist", at, .3f, .7f)); };
  // first and second leave the straight line, one to the right by a quarter of D(20), the other to
  // the left by half of it. With way (200, 400) and D(20) as 20 points, their x is 220 / 4 = 55
  // and 2 * 180 / 4 = 90 in place of 50 and 100, and their y is 100 and 200. third lies on the
  // line, at (150, 300) from start.
  const Vec first = start + Vec{(way.x + D(20)) / 4, way.y / 4},
            second = start + Vec{2 * (way.x - D(20)) / 4, 2 * way.y / 4}, third = start + 3 * way / 4;
  // The thorns follow at a beat of .07, but the last comes two beats after the one before it. A
  // place added to the row needs both a thorn and dust here.
  return together(thorn(start, 1.4f), after(.07f, thorn(first, 1.6f)), after(.14f, thorn(second, 1.8f)),
                  after(.28f, thorn(third, 2)), dust(start), dust(first), dust(second), dust(third));
}

// One scratch of a claw, at an offset from E in units. 0190_01 to 0190_04 put three to six of them
// together. 0190_01 has the same numbers as the impact of 0119_02, but that one writes them with
// Vec, so they are points there and do not follow the units.
static Fx claw(Vec E, float x, float y, float degrees = 0) {
  return show("pugong_jinzhanzhuaji_01.plist", E + DP(x, y), .5f).turn(degrees);
}

// A row builds nothing by itself: its launch and impact become functions, run whenever the effect
// is wanted. The name is only turned into text, so 0108 will do, although it is no valid octal
// number. A comma within braces, as in Vec{0, -25}, must stand inside the parentheses of a call,
// or the macro splits its arguments there. A launch that shows nothing is wait(.1), not none.
// Beams such as that of 0120 stand at middle(S, E) and are stretched by length / D(60): over 180
// units, threefold.
static const Script table[] = {
    SKILL(0100, show("faguang_white.plist", S, 1, .2), none),
    SKILL(0101, together(show("0101_01.plist", E, .5), show("0101_02.plist", E, .5), show("0101_03.plist", E, .5)),
          none),
    SKILL(0102, wait(.1), none),
    SKILL(0103, show("0103_01.plist", S + Vec{0, -25}, 1), none),
    SKILL(0104, wait(.1),
          together(show("0104_01.plist", S + DP(0, 170), 4, .5),
                   after(.4, together(show("0104_03.plist", E, 4, .5), show("0104_02.plist", E, 4, .5))))),
    SKILL(0105, wait(.1), together(show("0033_03.plist", S, 1, .5), show("0105_01.plist", S + Vec{0, -20}, 1))),
    SKILL(0106, image("winepot.plist", "winepot.PNG", S, E, .4).inner().scale(.6).run(forever(turnBy(.1, -130))),
          together(together(show("xiongmaojiuxian_02_04.plist", E, .4), show("xiongmaojiuxian_02_03.plist", E, .5)),
                   after(.05, show("xiongmaojiuxian_02_02.plist", E, 1.2)))),
    SKILL(0108, show("faguang_white.plist", S, 1, .2),
          together(after(.5, show("anyingsaman_02_03.plist", S, .3)), show("anyingsaman_02_02.plist", S, 7))),
    SKILL(0109, together(show("0109_02.plist", E + Vec{0, 20}, .5), show("0109_01.plist", E + Vec{0, -20}, .5)), none),
    SKILL(0110, together(show("0110_02.plist", E, .5), show("0110_01.plist", E, .5)), none),
    SKILL(0111, together(show("0111_01.plist", S + Vec{0, -20}, 1)), none),
    SKILL(0112,
          together(move("0112_01.plist", C + DP(0, -130), C + DP(0, 350), .5),
                   move("0112_02.plist", C + DP(0, -130), C + DP(0, 350), .5)),
          none),
    SKILL(0113,
          together(show("0035_02.plist", S + DP(0, 30), .7), show("0035_01.plist", S + DP(0, 30), .7),
                   after(.1, show("0035_03.plist", S + DP(0, 10), .7))),
          none),
    SKILL(0114, wait(.1),
          together(show("fuwang_02_01.plist", E, 1), show("fuwang_02_02.plist", E, 1.5),
                   show("fuwang_02_03.plist", E, 1.5))),
    SKILL(0115, show("0115_01.plist", S, .4), none),
    SKILL(0116,
          together(show("0116_01.plist", E + Vec{0, 30}, .4, .6),
                   after(.15, together(show("shirenmofashi_01_01.plist", E, .5).inner().scale(1.5),
                                       show("0116_02.plist", E, .7)))),
          none),
    SKILL(0117,
          together(show("anyingsaman_02_02.plist", E, 1),
                   after(.7, image("0117_01.plist", "shuteng.png", E, 2).scale(1.2))),
          none),
    SKILL(0118, wait(.1),
          together(show("chuansong_01.plist", E + Vec{0, -10}, 1).scaleY(.6),
                   show("chuansong_02.plist", E + Vec{0, -10}, 4.8), show("chuansong_03.plist", E + Vec{0, 140}, 4.8))),
    SKILL(0119_01, beast("0119_04.plist", "0119_01_04.png", E),
          together(show("pugong_jinzhanzhuaji_01.plist", E + Vec{-10, 10}, .5).turn(-90),
                   after(.065, show("pugong_jinzhanzhuaji_01.plist", E + Vec{20, -20}, .5)))),
    SKILL(0119_02, beast("0119_01.plist", "0119_01_01.png", E),
          together(show("pugong_jinzhanzhuaji_01.plist", E + Vec{10, 20}, .5),
                   after(.065, show("pugong_jinzhanzhuaji_01.plist", E + Vec{-20, 10}, .5).turn(-90)),
                   after(.14, show("pugong_jinzhanzhuaji_01.plist", E + Vec{20, -20}, .5)))),
    SKILL(0119_03, beast("0119_02.plist", "0119_02_01.png", E),
          together(show("pugong_jinzhanzhuaji_01.plist", E + Vec{30, 20}, .5),
                   after(.08, show("pugong_jinzhanzhuaji_01.plist", E + Vec{-10, 10}, .5).turn(-90)),
                   after(.16, show("pugong_jinzhanzhuaji_01.plist", E + Vec{15, -23}, .5)),
                   after(.28, show("pugong_jinzhanzhuaji_01.plist", E + Vec{-7, -13}, .5).turn(-90)))),
    SKILL(0119_04, beast("0119_03.plist", "0119_03_01.png", E),
          together(show("pugong_jinzhanzhuaji_01.plist", E + Vec{30, 20}, .5),
                   after(.08, show("pugong_jinzhanzhuaji_01.plist", E + Vec{-10, 10}, .5).turn(-90)),
                   after(.16, show("pugong_jinzhanzhuaji_01.plist", E + Vec{15, -23}, .5)),
                   after(.3, show("pugong_jinzhanzhuaji_01.plist", E + Vec{-7, -13}, .5).turn(-90)),
                   after(.6, show("pugong_jinzhanzhuaji_01.plist", E + Vec{10, 0}, .5)))),
    SKILL(0120,
          frames("0120_01.plist", "0120_%d.png", 3, .03, middle(S, E), .2)
              .turn(angle(S, E))
              .scaleX(D(2.5))
              .scaleY(length(S, E) / D(60)),
          frames("0182_01.plist", "0182_%d.png", 3, .05, middle(S, E), .6)
              .turn(angle(S, E))
              .scaleX(D(5))
              .scaleY(length(S, E) / D(60))),
    SKILL(0121,
          together(image("0121_01.plist", "fuzi2.png", S, E, .5)
                       .inner()
                       .scale(.8)
                       .run(forever(turnBy(.1, 330)))
                       .run(curveTo(2, DP(-300, 0), DP(1000, 0), E + Vec{-40, -30})),
                   image("0121_01.plist", "fuzi2.png", S, E, .5)
                       .turn(180)
                       .inner()
                       .scale(.8)
                       .run(forever(turnBy(.1, -330)))
                       .run(curveTo(2, DP(-300, 0), DP(1000, 0), Vec()))),
          together(show("0153_04.plist", E, .5))),
    SKILL(0122_01,
          together(show("faguang_white.plist", E, 1, .2),
                   after(.7, together(image("0122_01.plist", "shouwang1.png", E + Vec{10, 20}, .5)))),
          show("pugong_jinzhanzhuaji_01.plist", E, .5).turn(90)),
    SKILL(0122_02,
          together(show("faguang_white.plist", E, 1, .2),
                   after(.7, together(image("0122_02.plist", "shouwang2.png", E + Vec{-10, -20}, .5)))),
          show("pugong_jinzhanzhuaji_01.plist", E, .5).turn(90)),
    SKILL(0122_03,
          together(show("faguang_white.plist", E, 1, .2),
                   after(.7, together(image("0122_01.plist", "shouwang1.png", E + Vec{10, 20}, .5),
                                      image("0122_02.plist", "shouwang2.png", E + Vec{-10, -20}, .5)))),
          together(show("pugong_jinzhanzhuaji_01.plist", E + Vec{-10, 10}, .5).turn(-90),
                   after(.065, show("pugong_jinzhanzhuaji_01.plist", E + Vec{20, -20}, .5)))),
    SKILL(0122_04,
          together(show("faguang_white.plist", E, 1, .2),
                   after(.7, together(image("0122_03.plist", "shouwang3.png", E + Vec{-10, 20}, .5),
                                      image("0122_04.plist", "shouwang4.png", E + Vec{10, -20}, .5)))),
          together(show("pugong_jinzhanzhuaji_01.plist", E + Vec{10, 10}, .5).turn(180),
                   after(.07, show("pugong_jinzhanzhuaji_01.plist", E + Vec{-10, -20}, .5).turn(-90)))),
    SKILL(0123, show("0123_01.plist", S + Vec{0, -30}, 5).scale(1.5).scaleY(1), none),
    SKILL(0124,
          together(after(.1, together(move("0124_01.plist", S, S + DP(0, 300), .3, 1).inner().scaleX(1.3),
                                      show("0124_02.plist", S + DP(0, 60), .6, .1).inner().scaleY(1.3))),
                   show("0035_02.plist", S + DP(0, 30), .7), show("0035_01.plist", S + DP(0, 30), .7),
                   after(.1, show("0035_03.plist", S + DP(0, 10), .7))),
          none),
    SKILL(0125, crossing(C), none),
    SKILL(0126,
          together(show("faguang_red2.plist", S, 1, .2),
                   after(.3,
                         image("0126_01.plist", "0126_01.png", S + DP(0, -30), .75)
                             .inner()
                             .turn(angle(S, E))
                             .run(curveTo(.45, DP(-107, 97), DP(114, 95), DP(5, 0))),
                         image("0126_01.plist", "0126_01.png", S + DP(5, -30), E, .8).inner().turn(angle(S, E)))),
          together(show("0126_03.plist", E + Vec{0, -40}, 1), show("0126_02.plist", E + Vec{0, -40}, 1),
                   show("0126_04.plist", E + Vec{0, -40}, 1))),
    SKILL(0126_01, volley(S, E), burst(E)),
    SKILL(0126_02, together(sequence(volley(S, E), burst(E)), after(.3, volley(S, E), burst(E))), none),
    SKILL(0126_03,
          together(sequence(volley(S, E), burst(E)), after(.3, volley(S, E), burst(E)),
                   after(.6, volley(S, E), burst(E))),
          none),
    SKILL(0126_04,
          together(sequence(volley(S, E), burst(E)), after(.3, volley(S, E), burst(E)),
                   after(.6, volley(S, E), burst(E)), after(.9, volley(S, E), burst(E))),
          none),
    SKILL(0127, sweep(S, E, C), none),
    SKILL(
        0128,
        together(show("0128_01.plist", S + DP(0, -40), 4),
                 show("0128_04.plist", S + DP(0, 25), 4)
                     .inner()
                     .run(times(2, seq(moveBy(.5, Vec{0, -3}), moveBy(.5, Vec{0, 3})))),
                 image("0128_02.plist", "huodan.png", S + DP(0, 25), 4)
                     .scale(1.3)
                     .inner()
                     .run(times(2, seq(moveBy(.5, Vec{0, -3}), moveBy(.5, Vec{0, 3}))))),
        together(show("0153_04.plist", S + DP(0, 25), .5).scale(2), show("0153_03.plist", S + DP(0, 25), .5).scale(2))),
    SKILL(0129, together(move("0129_02.plist", S, E, .3), image("0129_01.plist", "0129_01.png", S, E, .3).scale(2)),
          together(show("0153_04.plist", E, .5), show("0153_05.plist", E, .5), show("0153_03.plist", E, .5))),
    SKILL(0130, together(show("0130_01.plist", S + DP(0, -30), 3).z(0)).z(0), none),
    SKILL(0132,
          together(show("0132_03.plist", S + DP(0, 300), 2.4).scaleX(1).scaleY(2.5).turn(180),
                   after(.5, image("0132_04.plist", "shizi.png", S, .8))),
          together(show("0132_01.plist", S + DP(0, 160), 1.5, .5).inner().scaleY(D(.7)),
                   after(.45, show("0132_02.plist", S + DP(0, -30), 1.5)))),
    SKILL(0133, image("0026_01.plist", "mao.png", S, E, .5).inner().scale(1.5).turn(angle(S, E)),
          show("0133_01.plist", E, 1)),
    SKILL(0134,
          together(after(.45, move("0134_01.plist", S, E, .4)), show("0046_01.plist", S, .4, .3).scaleX(.5).scaleY(.3)),
          show("0134_02.plist", E, 1)),
    SKILL(0135, show("0135_01.plist", S, 3), none),
    SKILL(0136,
          together(image("0136_01.plist", "feijian.png", S, E, .5).inner().turn(angle(S, E)),
                   move("heianyouxia_01_02.plist", S, E, .5)),
          show("huoguang.plist", E, 1)),
    SKILL(0137, wait(.1),
          together(
              show("0137_01.plist", E + DP(0, 80), 1.7, .3),
              after(.1, together(
                            show("0137_02.plist", E + DP(0, 80), 1.5).scale(.3),
                            frames("0086_01.plist", "0086_%d.png", 3, .05, E + Vec{0, 40}, 1.5).scaleX(1).scaleY(1.8))),
              after(.6, together(show("0033_03.plist", E, .2, .2).scale(.65), show("0097_02.plist", E, .3).scale(.65)),
                    together(show("0033_03.plist", E, .2, .2).scale(.65), show("0097_02.plist", E, .3).scale(.65)),
                    together(show("0033_03.plist", E, .2, .2).scale(.65), show("0097_02.plist", E, .3).scale(.65))))),
    SKILL(0138, wait(.1), together(show("0138_01.plist", E, .3, .2))),
    SKILL(0139, wait(.1), together(show("0139_01.plist", E + DP(0, -20), 1))),
    SKILL(0140, together(show("0140_02.plist", S, 3), show("0140_01.plist", S, 3)), show("0084_02.plist", E, 3)),
    SKILL(0141,
          together(show("A0008_02.plist", E + DP(0, -40), .3), show("A0008_01.plist", E + DP(0, -30), .3),
                   show("0141_01.plist", E, .3)),
          none),
    SKILL(0142, together(show("0142_01.plist", E, .5), show("0142_02.plist", E, .5)), none),
    SKILL(0143, show("9978_02.plist", E, .5), none),
    SKILL(0144,
          together(move("0144_01.plist", S, E, .8).inner().spin(angle(S, E)),
                   move("0144_02.plist", S, E, .8).inner().spin(angle(S, E))),
          none),
    SKILL(0145,
          together(sequence(
              together(show("0030_01.plist", S, .8), after(.1, together(show("0030_03.plist", S + DP(0, -30), .8),
                                                                        show("0030_02.plist", S + DP(0, -30), .8)))),
              together(image("0145_01.plist", "0145_01.png", S, E, .6).inner().scale(1.2).turn(angle(S, E)),
                       move("0145_02.plist", S, E, .6).inner().spin(angle(S, E))))),
          show("0145_03.plist", E, .7).scale(.5)),
    SKILL(0146, show("faguang_green.plist", S, 1, .2),
          together(show("0059_02.plist", E, 1.5), show("0213_03.plist", E, .5, .2).scale(.5))),
    SKILL(0148, together(show("0148_01.plist", E + DP(0, -30), 1.5).turn(D(90)).inner().scaleX(D(.7)).scaleY(D(1.3))),
          together(show("yingmo_01_01.plist", E + DP(0, -5), 1), show("yingmo_01_02.plist", E, 1),
                   show("diyulingzhu_01_02.plist", E + DP(0, -20), 1), show("diyulingzhu_01_01.plist", E, 1))),
    SKILL(0149,
          together(move("0149_02.plist", S, E, .4), image("0149_01.plist", "0149_01.png", S, E, .4).scale(1.7),
                   move("0149_03.plist", S, E, .4)),
          together(show("0149_04.plist", E, 1), show("0149_05.plist", E, 1).scaleY(.7))),
    SKILL(0150, together(show("0150_01.plist", E, .5).scaleY(.65), show("0046_01.plist", E, .4, .3).scaleY(.65)), none),
    SKILL(0151,
          together(show("0151_02.plist", S, 1, .3), show("0151_01.plist", S, .5).scale(1.5),
                   show("0151_03.plist", S, 1, .3)),
          none),
    SKILL(0152,
          together(image("0152_01.plist", "xiannvlong.png", S, 3), show("0152_03.plist", S, 3),
                   show("0152_02.plist", S, 3), show("0152_06.plist", E, 3),
                   frames("0152_05.plist", "0152_%d.png", 3, .1, middle(S, E), 3)
                       .turn(angle(S, E))
                       .scaleX(D(2))
                       .scaleY(length(S, E) / D(60))),
          none),
    SKILL(0153, image("0153_06.plist", "dilei.png", E + DP(0, -15), 1).inner().scale(.6),
          together(show("0153_04.plist", E + DP(0, -15), .5), show("0153_03.plist", E + DP(0, -15), .5).scale(.85))),
    SKILL(0154,
          together(show("faguang_blue2.plist", S, 1, .2),
                   after(.5, together(frames("0086_01.plist", "0086_%d.png", 3, .05, E + Vec{0, 27.5}, .5)
                                          .scaleX(.8)
                                          .scaleY(.4)
                                          .inner()
                                          .turn(90),
                                      image("0154_01.plist", "0154_01.png", E, .5)))),
          show("0033_03.plist", E, 1, .5)),
    SKILL(0155, together(show("0153_04.plist", E, .5).scale(2), show("0153_03.plist", E, .5).scale(2)), none),
    SKILL(
        0156_01, together(show("0153_02.plist", S, .4), show("0153_01.plist", S, .4)),
        together(show("0171_02.plist", S + DP(20, 30), 999).scale(.3), image("0156_01.plist", "zhatong.png", S, 999))),
    SKILL(0156_02,
          together(show("0153_04.plist", E, .5).inner().scale(D(2)), show("0153_05.plist", E, .5).inner().scale(D(2)),
                   show("0153_03.plist", E, .5).inner().scale(D(2))),
          none),
    SKILL(0157, wait(.1), show("0157_01.plist", E, .5)),
    SKILL(0158, wait(.1), none),
    SKILL(0159, show("faguang_blue.plist", S, 1, .2), none),
    SKILL(0160, show("0160_01.plist", E + DP(0, -50), .5, .5), none),
    SKILL(0161,
          together(after(.65, show("0161_01.plist", S + DP(0, 50), .4, .8)),
                   show("0161_03.plist", S + DP(0, 240), 2, .5).scaleY(3),
                   show("0161_02.plist", S + DP(0, 240), 2, .5).scaleX(2).scaleY(3),
                   show("0161_04.plist", S + DP(0, -30), 2, .5)),
          together(image("0161_05.plist", "0161_05.png", E + Vec{90, D(500)}, E, .8).inner().scale(2),
                   move("0161_06.plist", E + DP(90, 500), E, .8),
                   after(.4, together(show("0161_07.plist", E + DP(0, -20), .5, .2).scaleX(1).scaleY(1),
                                      show("0161_08.plist", E + DP(0, -10), 1))))),
    SKILL(0162,
          together(move("pugong_yuanchengjian_01.plist", S, E, .9).inner().turn(angle(S, E)),
                   move("0162_02.plist", S, E, .85)),
          together(show("anyingsaman_02_02.plist", E, .5, .4).scale(.5), show("0162_01.plist", E, .5))),
    SKILL(0163, wait(.1), none),
    SKILL(0164,
          together(show("0164_01.plist", S, .5, .2).inner().scaleX(D(1.3)).scaleY(D(.5)),
                   after(.05, show("0164_01.plist", S, .4, .2).inner().scaleX(D(.6)).scaleY(D(.4)).turn(45)),
                   after(.1, show("0164_01.plist", S, .4, .2).inner().scaleX(D(.7)).scaleY(D(.4)).turn(160)),
                   show("0096_03.plist", S, .5, .2).inner().life(.5)),
          none),
    SKILL(0165, wait(.1), show("0165_01.plist", E, 2)),
    SKILL(0166, wait(.1), none),
    SKILL(0169, barrage(S, E), none),
    SKILL(0170,
          together(image("9977_01.plist", "dan2.png", S, E, .7).inner().turn(angle(S, E)),
                   move("pugong_yuanchenghuomofa_03.plist", S, E, .7)),
          together(show("0153_03.plist", E, .5, .1), show("0153_04.plist", E, .5, .1).scale(.6))),
    SKILL(0171,
          together(show("0171_01.plist", S + DP(-8, 0), 1).inner().turn(angle(S, E)),
                   show("0171_01.plist", S + DP(8, 0), 1).inner().turn(angle(S, E)),
                   show("0171_01.plist", S + DP(-20, 0), 1).inner().turn(angle(S, E)),
                   show("0171_01.plist", S + DP(20, 0), 1).inner().turn(angle(S, E)),
                   show("0171_02.plist", E, 1).scale(.6)),
          none),
    SKILL(0172,
          together(after(1.5,
                         image("0172_01.plist", "gangqiu.png", S, S + DP(0, 400), 1)
                             .inner()
                             .scale(2)
                             .turn(angle(S, S + DP(0, 400)))
                             .run(scaleTo(.3, 4)),
                         image("0172_01.plist", "gangqiu.png", E + DP(0, 200), E, 1)
                             .inner()
                             .scale(2)
                             .turn(angle(E + DP(0, 200), E))
                             .run(scaleTo(.5, 1)),
                         together(show("0153_04.plist", E, .5).inner().scale(D(2.5)),
                                  show("0153_05.plist", E, .5).inner().scale(D(2.5)),
                                  show("0153_03.plist", E, .5).inner().scale(D(2.5)))),
                   sequence(image("0172_01.plist", "gangqiu.png", S, S + DP(0, 400), 1)
                                .inner()
                                .scale(2)
                                .turn(angle(S, S + DP(0, 400)))
                                .run(scaleTo(.3, 4)),
                            image("0172_01.plist", "gangqiu.png", E + DP(0, 200), E, 1)
                                .inner()
                                .scale(2)
                                .turn(angle(E + DP(0, 200), E))
                                .run(scaleTo(.5, 1)),
                            together(show("0153_04.plist", E, .5).inner().scale(D(2.5)),
                                     show("0153_05.plist", E, .5).inner().scale(D(2.5)),
                                     show("0153_03.plist", E, .5).inner().scale(D(2.5)))),
                   show("0172_02.plist", E, 5).inner().scaleY(D(.7))),
          none),
    SKILL(0173, show("faguang_green.plist", S, 2), none),
    SKILL(
        0174, together(move("0174_01.plist", S, E, .45, .1), move("0174_02.plist", S, E, .45, .1)),
        together(show("jihuo_02_01.plist", E + DP(0, -35), .5, .5), show("jihuo_02_02.plist", E + DP(0, -35), .5, .5))),
    SKILL(0175, wait(.1), none),
    SKILL(0176,
          together(show("anyingmowang_01_01.plist", E, 1.1), show("anyingmowang_01_02.plist", E, 1.1),
                   show("anyingmowang_01_03.plist", E, 1.1)),
          show("0176_03.plist", S, 1, .3)),
    SKILL(0177,
          together(move("pugong_yuanchengjian_01.plist", S, E, .36).inner().turn(angle(S, E)),
                   move("heianyouxia_01_02.plist", S, E, .3)),
          show("huoguang.plist", E, 1).inner().turn(angle(S, E))),
    SKILL(0178, together(move("0178_01.plist", S, E, .5)), none),
    SKILL(0179, together(show("0179_01.plist", E + DP(0, 40), 1), show("0179_02.plist", E + DP(0, 10), 1)), none),
    SKILL(0180, show("0180_01.plist", S, .5, .2).inner().scaleX(D(.7)),
          show("0180_01.plist", E + DP(0, -20), .5, .2).inner().scaleX(D(1.3))),
    SKILL(0181, thorns(E, C), none),
    SKILL(0182,
          together(frames("0182_01.plist", "0182_%d.png", 3, .05, middle(S, E), .6)
                       .turn(angle(S, E))
                       .scaleX(4)
                       .scaleY(length(S, E) / D(60)),
                   after(.1, image("0182_03.plist", "0182_03.png", E, .5).scale(2))),
          none),
    SKILL(0183, together(sequence(show("faguang_blue2.plist", S, 1), show("0183_01.plist", S, .5, .5))), none),
    SKILL(0185,
          together(image("0185_02.plist", "0041_01.png", S + Vec{0, -20}, E + Vec{0, -20}, .5).inner().scaleX(.5),
                   move("0185_01.plist", S, E, .5)),
          none),
    SKILL(
        0186,
        together(show("pugong_jinzhankanji_01.plist", E, .5), together(show("0095_01.plist", E + Vec{0, 20}, .2, .5),
                                                                       show("0095_02.plist", E + Vec{0, 20}, .2, .5))),
        none),
    SKILL(0187, show("0186_01.plist", E + DP(0, -20), .5, .5), none),
    SKILL(0188,
          together(show("0188_02.plist", E + DP(-10, 20), 1, .3),
                   after(.4, together(image("0188_01.plist", "1231.png", E + DP(-10, 20), .5).inner().scale(1.5)))),
          show("pugong_jinzhanzhuaji_01.plist", E, .5).turn(180)),
    SKILL(0189, together(show("0004_02.plist", S + DP(0, -20), .5), show("0109_01.plist", S + DP(0, -20), .5)), none),
    SKILL(0190_01, together(claw(E, 10, 20), after(.065, claw(E, -20, 10, -90)), after(.14, claw(E, 20, -20))), none),
    SKILL(0190_02,
          together(claw(E, 30, 20), after(.08, claw(E, -10, 10, -90)), after(.2, claw(E, 15, -23)),
                   after(.3, claw(E, -7, -13, -90))),
          none),
    SKILL(0190_03,
          together(claw(E, 30, 20), after(.08, claw(E, -10, 10, -90)), after(.16, claw(E, 15, -23)),
                   after(.3, claw(E, -7, -13, -90)), after(.6, claw(E, 10, 0))),
          none),
    SKILL(0190_04,
          together(claw(E, 30, 20), after(.08, claw(E, -10, 10, -90)), after(.16, claw(E, 15, -23)),
                   after(.3, claw(E, -7, -13, -90)), after(.5, claw(E, 10, 0)), after(.7, claw(E, 0, 10, -90))),
          none),
    SKILL(0192, show("faguang_red.plist", S, 1, .2), none),
    SKILL(0193,
          together(image("0060_01.plist", "0060_01.png", S, E, .3).inner().scale(1.5).scaleX(1).turn(angle(S, E)),
                   move("0193_01.plist", S, E, .3).inner().spin(angle(S, E))),
          show("0193_02.plist", E, .5)),
    SKILL(0195, show("pugong_yuanchengdumofa_02.plist", E + DP(0, 15), .8), none),
    SKILL(0196,
          together(move("judushushi_01_02.plist", S, E, .4),
                   move("judushushi_01_01.plist", S, E, .4).inner().turn(angle(S, E))),
          together(show("judushushi_01_03.plist", E, 2), image("0196_01.plist", "xiaogui.png", E + DP(0, 30), 1.2)
                                                             .scale(D(.8))
                                                             .inner()
                                                             .run(times(4, seq(turnBy(.2, -50), turnBy(.2, 90)))))),
    SKILL(0197,
          together(show("0197_01.plist", E + DP(0, 430), 1.8, .5)
                       .inner()
                       .speed(D(1))
                       .speedVariance(D(1))
                       .node()
                       .scaleX(.3)
                       .scaleY(2.5)
                       .turn(180),
                   show("0197_02.plist", E + DP(0, 530), 1.8, .5)
                       .inner()
                       .speed(D(1))
                       .speedVariance(D(1))
                       .node()
                       .scaleX(2)
                       .scaleY(3.3)
                       .turn(180),
                   after(.4, show("0197_03.plist", E + DP(0, 50), 1).inner().speed(D(1)).speedVariance(D(1)))),
          none),
    SKILL(0198,
          together(image("pugong_feidao_01.plist", "feibiao(2).png", S, E, .3)
                       .inner()
                       .scale(1.5)
                       .run(forever(turnBy(.1, 150))),
                   move("pugong_feidao_02.plist", S, E, .3)),
          show("huoguang.plist", E, 1)),
    SKILL(0199, show("0199_01.plist", S + DP(0, -20), 2).scaleY(.7), none),
};
// Must stand below the table, as statics of one file are set up in the order in which they are
// written. The rows are used by reference from here on, so the table has to remain static. Nothing
// else names this object: were the file linked from a static library, the linker could leave it
// out, and all these skills with it, unless told to keep it.
static const Scripts scripts(table);
