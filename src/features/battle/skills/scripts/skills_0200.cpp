// Skills 0200 to 0299.
#include "battle/skills/script.h"
#include "support/layout.h"

using namespace eng;

// Builds one Fx around C from three small recipes: a burst on the ground, a streak that flies in
// and shakes, and a column above a burst. The lambdas only describe effects; nothing gets a place
// in time until the call to together at the end sets the waits. Offsets given through DP are
// relative to C, so the whole picture moves with it.
static Fx bombardment(Vec C) {
  // The arguments are the wait before the start, the offset from C, and the time the pair stays. C
  // is captured by value, so the lambda does not depend on the caller's variable.
  const auto burst = [=](float wait, float x, float y, float seconds) {
    // Worked out once so that both layers of the burst sit on exactly the same point.
    const Vec at = C + DP(x, y);
    // Two layers start at different sizes, .2 and .3 put through D, and both grow to 1.5 within 1.
    // The shortest burst stays for 2, so the growth is over before any of them goes. Scaling and
    // growing both come after inner(), so they act on the same part; splitting them would multiply
    // the two scales instead of replacing one by the other.
    return after(wait, together(show("0204_02.plist", at, seconds, .5f).inner().scale(D(.2f)).run(scaleTo(1, 1.5f)),
                                show("0171_02.plist", at, seconds, .5f).inner().scale(D(.3f)).run(scaleTo(1, 1.5f))));
  };
  // from and to are offsets from C, not places on the field. linger is the time the image stays
  // after its flight of .4, and jolt is the size and direction of the shaking.
  const auto streak = [=](Vec from, Vec to, float linger, float degrees, Vec jolt) {
    // The flight belongs to the outer part and the shaking to the inner one, so the two movements
    // add up and do not fight over one position. Each round jumps by jolt in .001 and slides back
    // by the same amount in .08, so the net shift is zero. A round takes .081 and 800 of them take
    // 64.8, far longer than the longest streak with its .4 + 2.4 = 2.8, so the shaking does not
    // stop before the image is gone.
    return image("0204_01.plist", "0204_01.png", C + from, C + to, .4f, linger)
        .scaleX(1.3f)
        .inner()
        .scale(2)
        .turn(degrees)
        .run(times(800, seq(moveBy(.001f, jolt), moveBy(.08f, -jolt))));
  };
  // Takes the same arguments as burst, so that a column and its burst can be matched by eye in the
  // list below.
  const auto column = [=](float wait, float x, float y, float seconds) {
    // The particles are squeezed to .3 across, stretched to 2 along, and turned by 180 degrees. No
    // inner() is used here, so all three settings apply to the outer part.
    return after(wait, show("0204_03.plist", C + DP(x, y), seconds).scaleX(.3f).scaleY(2).turn(180));
  };
  // Bursts and columns come in pairs with the same x, and each column starts .25 before its burst.
  // For x = 130 the column starts at .5 with y = 220 and the burst at .75 with y = -30; for x = 50
  // the times are .95 and 1.2. Move or delay one of a pair and the other must follow. The streaks
  // start .2 apart, at 0, .2, .4 and .6, so with a flight of .4 the last one arrives at 1, while
  // the bursts are still coming in.
  return together(burst(.75f, 130, -30, 3), burst(.9f, -110, -60, 2.7f), burst(1.05f, -30, 40, 2.5f),
                  burst(1.2f, 50, -90, 2), streak(DP(60, -40), DP(-20, -20), 1.8f, -25, {40, -20}),
                  after(.2f, streak(DP(-40, 15), DP(0, 30), 2, 110, {-40, -20})),
                  after(.4f, streak(DP(80, 70), DP(-80, 85), 2.2f, 140, {40, -8})),
                  after(.6f, streak(DP(105, 90), DP(0, -25), 2.4f, 80, {20, 28})), column(.5f, 130, 220, 3.5f),
                  column(.65f, -110, 200, 2.7f), column(.8f, -30, 290, 3), column(.95f, 50, 170, 2.5f));
}

// Trails that rise from the one who was hit.
static Fx rising(Vec E) {
  // to is a finished place, already including E, unlike the offsets that the recipes in
  // bombardment take.
  const auto trail = [=](Vec to, float seconds, float linger) {
    // The angle is taken from the same two points as the flight, so the particles point along
    // their way even if to changes. The spin goes to the inner part, and node() then leads back to
    // the outer one. This is why the caller's .scale(.8f) on the third trail applies to the whole
    // and not to the spun part; without node() it would land on the inner part.
    return move("0227_03.plist", E, to, seconds, linger).inner().spin(angle(E, to)).node();
  };
  // The three trails fan out: one nearly straight up, one to each side and a little lower. The
  // first starts at once and lasts longest, 1.5 + 1 = 2.5. The second is done at .2 + 1 + .5 = 1.7
  // and the third at .3 + 1 + .5 = 1.8, so the first sets the length of the whole. The scale
  // stands inside after, so it changes the trail and not its wait.
  return together(after(0, trail(E + DP(-5, 110), 1.5f, 1)), after(.2f, trail(E + DP(-35, 90), 1, .5f)),
                  after(.3f, trail(E + DP(35, 80), 1, .5f).scale(.8f)));
}

// Throws eight axes from S, each a flight followed by its own impact, and overlaps them by
// staggered waits. Each axe keeps its own order through sequence, so changing a wait in the list
// moves the flight and its impact together.
static Fx axes(Vec S, Vec E) {
  // `bend` is the side to which the way bends.
  const auto axe = [=](Vec to, float bend, float size, bool flash) {
    // A function rather than a value, so each call builds a new curve, and the image and its
    // particles each run their own. The curve is laid out for 2 but the flight takes .5, so only
    // its first quarter plays. The two control points lie on opposite sides, 400 and -2400 times
    // bend, so a bend of -1 mirrors the way of 1. Other values would also change how wide it
    // swings.
    const auto way = [&] { return curveTo(2, DP(400 * bend, 0), DP(-2400 * bend, 0), Vec()); };
    // Image and particles share the start, the end, the time of .5 and the curve. All four must
    // stay equal, or the particles drift away from the axe they belong to. The curve runs on the
    // inner part and is added to the straight flight of the outer one.
    const auto flight = together(image("0228_01.plist", "0228_01.png", S, to, .5f).inner().run(way()),
                                 move("9997_02.plist", S, to, .5f).inner().run(way()));
    // Used by both arms of the choice below, so the plain impact looks the same with and without a
    // flash.
    const auto hit = [&] { return show("0228_02.plist", to, .5f, .5f).scale(size); };
    // sequence holds the impact back until the flight of .5 is over: the axe that starts at .07
    // strikes at .57. Both arms of the conditional go through together, even the one with a single
    // effect, so that they have the same type, as the operator needs. size scales the impact and
    // its flash, not the axe in flight.
    return sequence(flight, flash ? together(show("9997_03.plist", to, .5f, .5f).scale(size), hit()) : together(hit()));
  };
  // The bends alternate between 1 and -1, so neighbouring axes come in from opposite sides; keep
  // that up when adding or removing one. The last axe starts at .55 and strikes at 1.05. The
  // fourth one does not aim at an offset from E: it takes x from S and y from E, so it comes down
  // in the column of S on the row of E.
  return together(axe(E + DP(40, 90), 1, 1.5f, true), after(.07f, axe(E + DP(-70, 35), -1, 2, true)),
                  after(.15f, axe(E + DP(130, 40), 1, 1.3f, false)),
                  after(.24f, axe(Vec{S.x, E.y} + DP(-10, -5), -1, 2, false)),
                  after(.3f, axe(E + DP(115, -45), 1, 1.5f, true)), after(.37f, axe(E + DP(-110, -40), -1, 1.3f, true)),
                  after(.45f, axe(E + DP(60, -5), 1, 1.5f, false)), after(.55f, axe(E + DP(-60, 70), -1, 1.5f, true)));
}

// A blow with its flash, in a flurry of them.
static Fx blow(float wait, const char* particles, Vec E, float x, float y, float size, float degrees = 0) {
  // Only the particles are moved by x and y, scaled by size and turned by degrees. The flash stays
  // on E at half size, so a flurry of scattered blows flickers in one place. For example,
  // blow(3.4, ..., E, -10, 10, 1, -90) waits 3.4, then shows the particles at E + DP(-10, 10),
  // turned by -90, with the flash on E itself. Leaving out degrees means no turn.
  return after(wait, together(show(particles, E + DP(x, y), .5f, .5f).scale(size).turn(degrees),
                              show("0235_03.plist", E, .2f).scale(.5f)));
}

// Lightning from the sky above the one who is hit.
static Fx lightning(const char* sheet, const char* frame, Vec E, Vec C, float width) {
  // Has the x of E, so the bolt is upright and needs no turn, unlike the beams in the table that
  // run between S and E and add turn(angle(S, E)). The height hangs on C and not on E, so the
  // upper end stays level wherever the target stands, and a lower target gets a longer bolt.
  const Vec sky{E.x, C.y + D(300)};
  // The picture is placed by its middle, halfway between E and sky, and stretched to reach both.
  // The division makes the length a multiple of D(60): a distance of twice D(60) gives a scaleY of
  // 2. Middle and length must be taken from the same two points, or the bolt misses one of its
  // ends. Width is independent of the distance. frame has to be a pattern with %d, as both callers
  // pass.
  return frames(sheet, frame, 3, .03f, middle(E, sky), .3f).scaleX(width).scaleY(length(sky, E) / D(60));
}

// By a detour.
static Fx detour(Vec S, Vec by, Vec E) {
  // Captures nothing, so a leg knows only its own two points and serves both halves of the way.
  const auto leg = [](Vec from, Vec to) {
    // Image and particles need the same points and the same .2 to stay together. The time is
    // fixed, so a longer leg is flown faster.
    return together(image("0276_01.plist", "0276_01.png", from, to, .2f).scale(1.5f),
                    move("9980_01.plist", from, to, .2f).scale(.7f));
  };
  // by ends the first leg and starts the second, so there is no jump at the corner, although each
  // leg makes an image of its own. The whole way takes .2 + .2 = .4. In skill 0276 five detours
  // start at .6, each with a different by, and so all meet at E at 1.
  return sequence(leg(S, by), leg(by, E));
}

// Lays effects along the way from C to E. The parameters come in the other order, E first, and
// both are Vec, so swapped arguments would still compile and the line would be counted from the
// wrong end.
static Fx line(Vec E, Vec C) {
  // The 4 is the number of parts the way is counted in and belongs to the calls burst(0) to
  // burst(3) below. Whoever adds a burst has to change both, or the spacing no longer fits.
  const auto burst = [=](float part) { return show("0280_02.plist", between(C, E, part, 4), 2); };
  // Counted in 9 parts, to go with link(0) to link(8), so the links lie closer together than the
  // bursts.
  const auto link = [=](float part) {
    // Only one place is given, so the link stands still instead of flying as the images with two
    // places do. It stays for 1, half as long as a burst, so the bursts outlast the links.
    return image("0280_01.plist", "0280_01.png", between(C, E, part, 9), 1).inner().scale(1.5f);
  };
  // There is no after here: the effect at C, four bursts and nine links all start at once, and the
  // line appears whole instead of growing towards E. To make it grow, each call would need a wait
  // that rises with its part.
  return together(show("0280_03.plist", C, .5f, .5f), burst(0), burst(1), burst(2), burst(3), link(0), link(1), link(2),
                  link(3), link(4), link(5), link(6), link(7), link(8));
}

// Lays four kinds of effect on shared points between C and E, all starting together. As in line, E
// comes first in the parameters although the way is counted from C.
static Fx quake(Vec E, Vec C) {
  // The one place where the points are worked out. The four recipes below copy this lambda and
  // call it, so a change to the 3 moves cracks, stones, flashes and dust alike and keeps them on
  // top of each other.
  const auto at = [=](float part) { return between(C, E, part, 3); };
  // The only kind that is also shown for part 3, so the cracks use one more point than the rest.
  const auto crack = [=](float part) { return show("0082_01.plist", at(part), .8f, .3f); };
  // Raised by 20 above the crack of the same part. The 20 is added as a plain Vec, without going
  // through DP, and dust uses the same shift, so the two stay level.
  const auto stones = [=](float part) { return show("0082_04.plist", at(part) + Vec{0, 20}, .8f, .5f); };
  // Sits directly on the point of the crack, without the shift that stones and dust have, and runs
  // for .65 where the others run for .8.
  const auto flash = [=](float part) { return show("0153_04.plist", at(part), .65f, .5f); };
  // Same place and same .8 as the stones, but with a last argument of .1 instead of .5.
  const auto dust = [=](float part) { return show("0082_03.plist", at(part) + Vec{0, 20}, .8f, .1f); };
  // Four cracks take parts 0 to 3 of 3, while stones, flashes and dust take 0 to 2. The count in
  // at is therefore tied to the cracks: 3 steps make 4 points.
  return together(crack(0), crack(1), crack(2), crack(3), stones(0), stones(1), stones(2), flash(0), flash(1), flash(2),
                  dust(0), dust(1), dust(2));
}

// Flies back on a way of its own.
static Fx stray(const char* particles, Vec S, Vec E) {
  // Flies from E to S, against the order of the parameters. The curve is added on the inner part
  // and ends in Vec(), so the sideways swing is gone after .4 and the last .3 of the flight is
  // straight and ends on S. A draw of 300 from random(400) puts the first control point at x =
  // 100, one of 50 at x = -150. Each call draws anew, so the three strays of skill 0286 can take
  // different ways. C++ does not fix the order in which arguments are evaluated, so the same seed
  // need not give the same curve with every compiler.
  return move(particles, E, S, .7f, .7f)
      .inner()
      .run(curveTo(.4f, DP(random(400) - 200, random(20) + 10), DP(random(200) - 100, -10 - random(20)), Vec()));
}

// out and back are the control points of the curve and end is where it stops, all three as offsets
// from S. Skill 0292 passes four sets that start out towards four different corners and end 5 to
// each side of S, so the four images do not finish on one spot.
static Fx circling(Vec S, Vec out, Vec back, Vec end) {
  // Start and end are both S, so the outer part stays put for 2 and all movement comes from the
  // inner one. The turning and the curve are two separate calls to run because forever has no end,
  // and nothing placed after it in a seq would ever start. The curve is over after 1, and the
  // image then spins at end for the other 1, until its time is up. Turning by 330 every .1 makes a
  // bit more than nine turns in 1.
  return image("0121_01.plist", "fuzi2.png", S, S, 2)
      .inner()
      .run(forever(turnBy(.1f, 330)))
      .run(curveTo(1, out, back, end));
}

// Each entry holds a number and two effects. Where flight and impact are split, as in 0243, the
// flight stands first; none fills an empty second place, and entries with nothing to show begin
// with wait(.01). Numbers such as 0208 are not valid C++ integer literals, so SKILL can only quote
// or paste them. Braces do not shield commas from the preprocessor, so a Vec{a, b} must stay
// inside the parentheses of a call. Sheets are shared, for instance 0205_01 by 0205 and 0207, so
// changing one touches several skills.
static const Script table[] = {
    SKILL(0200,
          together(show("0197_01.plist", E + DP(0, 430), 1.8, .5).scaleX(.3).scaleY(2.5).turn(180),
                   show("0197_02.plist", E + DP(0, 530), 1.8, .5).scaleX(2).scaleY(3.3).turn(180),
                   after(.4, show("0197_03.plist", E + DP(0, 50), 1))),
          none),
    SKILL(0201,
          together(after(.7, together(show("0033_03.plist", C + DP(0, 50), 1, .5),
                                      show("0097_02.plist", C + DP(0, 50), .3))),
                   show("0201_01.plist", C + DP(0, 50), 1).inner().run(seq(scaleTo(.35, 1.5), scaleTo(.25, 1))),
                   after(.8, together(move("0201_04.plist", C, E, .4, .5), move("0097_03.plist", C, E, .4, .5),
                                      image("0201_02.plist", "lanchongji.png", C, E, .4)
                                          .scaleX(1.3)
                                          .inner()
                                          .scale(1.6)
                                          .turn(angle(S, E))))),
          none),
    SKILL(0202, wait(.1),
          together(show("0202_02.plist", E, 1.5), show("0202_03.plist", E, 2), show("0202_01.plist", E, 2))),
    SKILL(0203,
          together(show("0203_01.plist", E + DP(0, -40), 1), show("A0008_02.plist", E + DP(0, -40), 1),
                   show("A0008_03.plist", E + DP(0, -40), 1)),
          none),
    SKILL(0204, bombardment(C), none),
    SKILL(
        0205,
        together(
            image("0205_01.plist", "0205_01.png", S + DP(0, 30), .6)
                .scale(.1)
                .inner()
                .turn(angle(S, E))
                .run(scaleTo(.1, 6.5)),
            after(.35, image("0205_01.plist", "0205_01.png", S + DP(0, 30), E, .6).scale(.7).inner().turn(angle(S, E))),
            after(.35, move("0205_02.plist", S + DP(0, 30), E, .6, .2).inner().spin(angle(S, E)))),
        none),
    SKILL(0206,
          together(frames("0206_01.plist", "shi%d.png", 2, .085, S, E, 1).inner().scale(1.3),
                   move("pugong_jinzhankanji_02.plist", S, E, 1)),
          none),
    SKILL(0207,
          together(
              image("0205_01.plist", "0205_01.png", E + DP(0, 30), .6)
                  .scale(.1)
                  .inner()
                  .turn(angle(E, S))
                  .run(scaleTo(.1, 6.5)),
              after(.35,
                    together(
                        image("0205_01.plist", "0205_01.png", E + DP(0, 30), S, .6).scale(.7).inner().turn(angle(E, S)),
                        move("0205_02.plist", E + DP(0, 30), S, .6, .2).inner().spin(angle(E, S))))),
          none),
    SKILL(0208,
          together(show("0208_02.plist", E, 1).inner().scaleY(.7), show("0208_01.plist", E, 1).inner().scaleY(.7),
                   show("0208_03.plist", E, 1).inner().scaleY(.7)),
          none),
    SKILL(0209, together(move("0209_04.plist", E + DP(0, 80), E + DP(0, -50), 1).scaleY(.75)), none),
    SKILL(0210, show("faguang_yellow2.plist", S, 1, .2),
          together(show("0210_02.plist", E, 5).inner().swell(1),
                   frames("0210_01.plist", "0210_%d.png", 4, .07, E, 5).inner().swell(1.7),
                   after(.1, frames("0210_01.plist", "0210_%d.png", 4, .07, E, 4.8).inner().swell(1.7)),
                   image("0210_03.plist", "0210_03.png", E + DP(0, 20), 4).scaleY(1.3),
                   show("0210_04.plist", E, 5).inner().swell(1.3))),
    SKILL(
        0211,
        together(after(.35, together(show("0211_02.plist", S + DP(0, -30), 1), show("0211_03.plist", S + DP(0, -30), 1),
                                     show("0211_04.plist", S + DP(0, -35), .8))),
                 show("0211_01.plist", S + DP(0, 60), 1)),
        none),
    SKILL(0212, together(show("0212_01.plist", S, 3).inner().scaleX(1.5).scaleY(2.15)), none),
    SKILL(0213, together(move("0174_01.plist", S, E, .4), move("0213_01.plist", S, E, .4)),
          together(show("0213_02.plist", E, .5, .2).scale(.8), show("0033_04.plist", E, .5, .2).scale(.35))),
    SKILL(0214, show("faguang_green.plist", S, 1, .2), none),
    SKILL(0215, show("0215_01.plist", S + DP(0, 40), 1).scale(1.1), none),
    SKILL(0217,
          together(image("0217_02.plist", "0217_02.png", S, E, .5).inner().turn(angle(S, E)),
                   move("0217_01.plist", S, E, .5).inner().spin(angle(S, E))),
          together(show("0059_02.plist", E, 1.5).scale(1.5), show("0213_03.plist", E, .5, .2).scale(.5))),
    SKILL(
        0218, show("faguang_blue.plist", S, 1, .2),
        together(show("0218_02.plist", E + DP(0, 30), 10, .5).scale(.6), show("0218_01.plist", E + DP(0, 30), 10, .5))),
    SKILL(0219,
          frames("0219_01.plist", "0219_%d.png", 3, .08, middle(S, E), .48)
              .turn(angle(S, E))
              .scaleX(2)
              .scaleY(length(S, E) / D(60)),
          none),
    SKILL(0221,
          frames("0221_01.plist", "0221_%d.png", 3, .08, middle(S, E), .48)
              .turn(angle(S, E))
              .scaleX(2)
              .scaleY(length(S, E) / D(60)),
          none),
    SKILL(0222, together(show("0222_01.plist", E + DP(0, 40), 1), show("0222_02.plist", E + DP(0, 10), 1)), none),
    SKILL(0223, wait(.01), none),
    SKILL(
        0225,
        together(after(.25, together(show("0225_01.plist", E + DP(7, 20), 4).scale(1.3),
                                     show("0225_02.plist", E + DP(7, 20), 4).scale(1.3), show("0006_02.plist", E, 4))),
                 frames("0102_06.plist", "ice%d.png", 3, .15, E, .45).scale(1.3),
                 after(.25, image("0102_07.plist", "0102_07_3.png", E, 4).scale(1.3))),
        together(show("0007_01.plist", E, .3, .2).scale(1.5), show("0033_04.plist", E, .3, .2).scale(1.5))),
    SKILL(0226,
          together(show("0226_01.plist", S, 6, 2)
                       .inner()
                       .run(seq(delay(.5), moveBy(.2, Vec{E.x - S.x, E.y - S.y}), moveBy(3, Vec()))),
                   after(2.5, show("0226_02.plist", E + DP(-3, 10), 2, 2)),
                   after(3, show("pugong_jinzhanzhuaji_01.plist", E + DP(30, 20), .5, .5).scale(1.2)),
                   after(3.2, show("pugong_jinzhanzhuaji_01.plist", E + DP(-10, 10), .5, .5).scale(1.2).turn(-90)),
                   after(3.4, show("pugong_jinzhanzhuaji_01.plist", E + DP(15, -23), .5, .5).scale(1.2)),
                   after(3.6, show("pugong_jinzhanzhuaji_01.plist", E + DP(-7, -13), .5, .5).scale(1.2).turn(-90))),
          none),
    SKILL(0227,
          show("0227_01.plist", S, 4, .5)
              .inner()
              .run(seq(delay(.5), moveBy(.2, Vec{E.x - S.x, E.y - S.y}), moveBy(3, Vec()))),
          together(show("0227_02.plist", E, .3, 1).scale(1.5), show("0033_04.plist", E, .3).scale(1.5), rising(E))),
    SKILL(0228, axes(S, E), none),
    SKILL(0229, show("0229_01.plist", C + DP(0, 50), 2, .5), none),
    SKILL(0230,
          together(show("0232_02.plist", C, 3).inner().turn(angle(S, E)),
                   show("0232_01.plist", C, 2, 1).inner().turn(angle(S, E))),
          none),
    SKILL(0231,
          together(image("0231_01.plist", "0231_01.png", E, 1).scale(1.8),
                   show("0231_02.plist", E + DP(20, 30), .1, .3), show("0231_03.plist", E + DP(20, 30), .1, .3)),
          none),
    SKILL(0232,
          together(show("0230_01.plist", C + DP(150, 500), 3.4, 1.5),
                   after(.5, together(show("0230_02.plist", C + DP(150, 500), 3, 1.5),
                                      show("0230_03.plist", C + DP(150, 500), 2, 1.5)))),
          none),
    SKILL(0233, move("0233_01.plist", S, E, .2, .2).scaleX(.5).inner().spin(angle(S, E)),
          together(show("pugong_jinzhanzhuaji_01.plist", E + DP(15, 10), .5),
                   after(.065, show("pugong_jinzhanzhuaji_01.plist", E + DP(-10, -10), .5).turn(-90)))),
    SKILL(
        0234,
        together(
            sequence(together(show("0171_02.plist", S + DP(5, 15), 1).scale(.3),
                              image("0234_01.plist", "0234_01.png", S, 1).inner().scale(.5).run(scaleTo(.2, 1))),
                     together(image("0234_01.plist", "0234_01.png", S, E, .6).inner().run(forever(turnBy(.1, -720))),
                              move("0234_02.plist", S, E, .6, .2).inner().spin(angle(S, E))))),
        together(show("0153_04.plist", E, .5, .3), show("0153_05.plist", E, .5, .3), show("0153_03.plist", E, .5, .3))),
    SKILL(0235,
          together(show("0235_01.plist", S, 8).inner().grouped().run(seq(delay(2), moveBy(1, E - S))),
                   blow(3.2, "0235_04.plist", E, 0, 0, 1.2), blow(3.4, "0235_04.plist", E, -10, 10, 1, -90),
                   blow(3.6, "0235_04.plist", E, 15, 0, 1, 30), blow(3.8, "0235_04.plist", E, 0, 0, 1.2, 300),
                   blow(3.9, "0235_04.plist", E, 30, 20, 1.2), blow(4, "0235_04.plist", E, -10, 10, 1, -90),
                   blow(4.1, "0235_04.plist", E, 15, 0, 1, 30)),
          together(show("0235_04.plist", E + DP(0, 10), .5).scale(1.4).turn(-55), show("0235_02.plist", E, .5, .5),
                   show("0235_03.plist", E, .5, .2), show("0235_03.plist", E, .5, .2))),
    SKILL(0236,
          together(show("0236_03.plist", C, 2, 1).inner().turn(angle(S, E)),
                   show("0236_02.plist", C, 2, 1).inner().turn(angle(S, E)),
                   show("0236_01.plist", C, 2, 1).inner().turn(angle(S, E))),
          none),
    SKILL(0237,
          together(show("0226_01.plist", E + DP(50, 0), 1, 2),
                   after(.3, together(image("0237_01.plist", "0237_01.png", E + DP(50, 0), 1.2).scale(1.3))),
                   after(.7, show("pugong_jinzhankanji_01.plist", E + DP(10, 0), .5).scale(1.3))),
          none),
    SKILL(0238, wait(.01), none),
    SKILL(0239, wait(.01), none),
    SKILL(0241,
          together(show("0241_03.plist", S, .7),
                   after(.4, image("0241_01.plist", "0241_01.png", S, .3).inner().run(turnTo(.1, angle(E, S)))),
                   after(.6, together(image("0241_01.plist", "0241_01.png", S, E, .2).inner().turn(angle(E, S)),
                                      move("0241_02.plist", S, E, .2).inner().spin(angle(S, E))))),
          none),
    SKILL(0242, together(show("faguang_red.plist", S, 1), after(.6, show("0242_01.plist", E, 5).scale(1.5))),
          together(show("0242_02.plist", E, .5, .5), show("0242_03.plist", E, .5),
                   show("0235_03.plist", E, .1).scale(4))),
    SKILL(0243, move("0243_01.plist", S, E, .5).inner().spin(angle(S, E)),
          together(show("0243_02.plist", E, .5, .5), show("0235_03.plist", E, .1, .3).scale(1.3),
                   show("0242_03.plist", E, .5).scale(.7))),
    SKILL(0244,
          together(show("0244_01.plist", S, 7).inner().grouped().run(seq(delay(2), moveBy(.5, E - S))),
                   after(3, show("0244_02.plist", E, 2, .5)),
                   after(4.2, together(show("0244_03.plist", E, 1, .7), show("0235_03.plist", E, .1, .3).scale(1.5)))),
          none),
    SKILL(0245, show("faguang_blue2.plist", S, .7, .2),
          together(show("0245_01.plist", E + DP(0, -30), 1), show("0245_02.plist", E + DP(0, -20), 1),
                   after(.5, show("0245_03.plist", E + DP(0, -20), .7, .8)),
                   after(.5, show("chaoxilieren_01_05.plist", E + DP(-10, 0), .5, .8).scale(.8)),
                   after(.6, show("chaoxilieren_01_05.plist", E + DP(5, -7), .5, .8)),
                   after(.65, show("chaoxilieren_01_05.plist", E + DP(0, 15), .5, .8)))),
    SKILL(0246,
          together(sequence(show("0007_02.plist", S, .3).scale(1.7), show("0007_02.plist", S, .3).turn(90).scale(1.7))),
          show("0011_03.plist", E + DP(0, -20), .3, .8)),
    SKILL(0247, show("faguang_blue2.plist", S, .7, .2),
          together(show("0247_01.plist", S + DP(0, 20), 1, .5).scale(.7), show("0247_01.plist", E + DP(0, 15), 1.5),
                   image("0247_02.plist", "0247_02.png", E + DP(0, -30), 1.5).scaleY(.85),
                   after(.3, together(show("0011_03.plist", E + DP(0, -20), .7, .8),
                                      show("chaoxilieren_01_05.plist", E, .5, .8))))),
    SKILL(0249, show("faguang_blue2.plist", S, .7, .2),
          image("0249_01.plist", "0249_01.png", E + DP(0, 30), 3).scale(1.4)),
    SKILL(0250,
          together(sequence(image("0250_01.plist", "0250_01.png", S, E, .5)
                                .inner()
                                .scale(.3)
                                .run(forever(turnBy(.4, -360)))
                                .run(seq(scaleTo(.2, 2.5), scaleTo(.12, 1.4))),
                            image("0250_01.plist", "0250_01.png", E, 1).scale(1.4))),
          none),
    SKILL(0251, together(show("0251_01.plist", S, .7, .2).scaleY(.7), show("0251_02.plist", S, .7, .2).scaleY(.7)),
          none),
    SKILL(
        0253,
        together(
            move("0253_02.plist", S + DP(-35, 0), E + DP(-35, 0), .6)
                .inner()
                .run(curveTo(.3, DP(random(100) - 50, random(20) + 10), DP(random(50) - 100, -10 - random(20)), Vec())),
            move("0253_02.plist", S + DP(35, 0), E + DP(35, 0), .6)
                .inner()
                .run(curveTo(.3, DP(random(100) + 50, random(20) - 10), DP(random(50) + 50, 10 - random(20)), Vec()))),
        together(
            together(show("0226_01.plist", E + DP(-35, 0), 1, 2).scale(.3),
                     show("0226_01.plist", E + DP(35, 0), 1, 2).scale(.3)),
            after(
                .2,
                together(show("0253_01.plist", E + DP(-35, 0), 1),
                         show("0253_01.plist", E + DP(35, 0), 1).inner().scaleX(-1)),
                together(show("pugong_jinzhanzhuaji_01.plist", E + DP(-20, 0), .5).inner().scaleX(-1).node().scale(1.3),
                         show("pugong_jinzhanzhuaji_01.plist", E + DP(20, 0), .5).scale(1.3))))),
    SKILL(
        0254,
        together(
            move("0243_01.plist", S, E, .5)
                .inner()
                .spin(angle(S, E))
                .run(curveTo(.3, DP(random(100) - 50, random(20) + 10), DP(random(50) - 100, -10 - random(20)), Vec())),
            after(.3, show("0243_01.plist", E, .8).inner().run(seq(scaleTo(0, 1), scaleTo(.4, .5), scaleTo(.1, 1.5))))),
        together(show("0243_02.plist", E, .5, .5), show("0235_03.plist", E, .1, .3).scale(1.3),
                 show("0242_03.plist", E, .5).scale(.7))),
    SKILL(0255, show("faguang_red.plist", S, 1), show("0255_01.plist", E + DP(0, 10), .5, .5)),
    SKILL(
        0256,
        together(
            show("0256_01.plist", S + DP(0, 10), 1, .2), after(.1, show("0030_01.plist", S, .8)),
            after(.2, together(show("0030_03.plist", S + DP(0, -30), .8), show("0030_02.plist", S + DP(0, -30), .8)))),
        together(
            blow(0, "pugong_jinzhanzhuaji_01.plist", E, 0, 0, 1.5),
            blow(.2, "pugong_jinzhankanji_01.plist", E, 0, 10, 1.5, -90), blow(.4, "0235_04.plist", E, 0, 0, 1.5, 30),
            blow(.6, "pugong_jinzhanzhuaji_01.plist", E, 0, 0, 1.5, 300), blow(.7, "0235_04.plist", E, 0, 20, 1.5),
            blow(.8, "pugong_jinzhankanji_01.plist", E, 0, 10, 1.5, -90), blow(.9, "0235_04.plist", E, 0, 0, 1.5, 30))),
    SKILL(0257,
          together(sequence(
              together(frames("0257_01.plist", "0257_%d.png", 3, .05, S, E, 1).scale(.6).inner().run(scaleTo(.3, 2.2)),
                       move("0257_03.plist", S + DP(0, -20), E + DP(0, -20), 1).inner().grouped()),
              frames("0257_02.plist", "0257_0%d.png", 3, .05, E, .15).scale(1.3))),
          none),
    SKILL(0258, show("faguang_green.plist", S, 1),
          together(show("0258_01.plist", E, 1), after(.7, image("0117_01.plist", "shuteng.png", E, 2).scale(1.2)))),
    SKILL(0259,
          together(show("0259_02.plist", S, 1, 1).inner().turn(angle(S, E)),
                   show("0259_01.plist", S, 1, 1).inner().turn(angle(S, E))),
          none),
    SKILL(0260,
          together(frames("0221_01.plist", "0221_%d.png", 3, .08, middle(S, E), .48)
                       .turn(angle(S, E))
                       .scaleX(2)
                       .scaleY(length(S, E) / D(60)),
                   show("0260_01.plist", E, .5)),
          none),
    SKILL(0261,
          together(move("0261_01.plist", S, E, .4).inner().spin(angle(S, E)),
                   after(.25, image("0261_02.plist", "0261_02.png", E, .6).scale(1.5))),
          none),
    SKILL(0262, show("0262_01.plist", S, 1, .2).scaleX(2).scaleY(1.4),
          together(show("0227_02.plist", E, .3, 1).scale(.7), show("0033_04.plist", E, .3).scale(.8), rising(E))),
    SKILL(0263,
          together(show("0263_01.plist", S, 1.2, .5).inner().scale(.2).run(scaleTo(.8, 3)),
                   after(.7, show("0263_01.plist", S, 1).inner().scale(3).run(scaleTo(.5, .2)))),
          none),
    SKILL(0264,
          together(show("0152_06.plist", S, 3), show("0152_06.plist", E, 3),
                   frames("0086_01.plist", "0086_%d.png", 3, .07, middle(S, E), 3)
                       .turn(angle(S, E))
                       .scaleX(D(2))
                       .scaleY(length(S, E) / D(60))),
          none),
    SKILL(0266,
          together(show("0137_01.plist", S + DP(0, 40), 1.7, .3).scale(2),
                   after(.1, show("0137_02.plist", S + DP(0, 40), 1.5).scale(.3))),
          together(show("0084_02.plist", E, .5),
                   frames("0086_01.plist", "0086_%d.png", 3, .03, Vec{(E.x + S.x) / 2, (E.y + (S.y + D(40))) / 2}, .3)
                       .turn(angle(S, E))
                       .scaleX(3)
                       .scaleY(length(S, E) / D(60)))),
    SKILL(0267,
          frames("0086_01.plist", "0086_%d.png", 3, .03, middle(S, E), .3)
              .turn(angle(S, E))
              .scaleX(3)
              .scaleY(length(S, E) / D(60)),
          none),
    SKILL(0268, show("faguang_blue2.plist", S, 1, .2),
          together(show("0084_02.plist", E, .5), lightning("0086_01.plist", "0086_%d.png", E, C, 4))),
    SKILL(0270,
          together(show("0084_02.plist", E, .5), lightning("0084_01.plist", "0084_%d.png", E, C, 5),
                   show("0033_03.plist", E, .2, .2).scale(.8), show("0097_02.plist", E, .3).scale(.8)),
          none),
    SKILL(0271, show("faguang_green.plist", S, 1),
          together(show("0164_01.plist", E, .5, .2).inner().scaleX(D(1.3)).scaleY(D(.5)),
                   after(.05, show("0164_01.plist", E, .4, .2).inner().scaleX(D(.6)).scaleY(D(.4)).turn(45)),
                   after(.1, show("0164_01.plist", E, .4, .2).inner().scaleX(D(.7)).scaleY(D(.4)).turn(160)),
                   show("0096_03.plist", E, .5, .2).inner().life(.5))),
    SKILL(0272,
          together(show("faguang_green.plist", S, 1),
                   after(.5, together(show("diyulingzhu_01_02.plist", E + DP(0, -20), 1),
                                      show("diyulingzhu_01_01.plist", E, 1))),
                   after(1, together(move("0152_06.plist", E, S, .6).scale(1.5).inner().grouped().turn(angle(E, S)),
                                     move("0145_02.plist", E, S, .6).inner().spin(angle(E, S))))),
          show("0145_03.plist", S, .8).scale(.7)),
    SKILL(0273,
          together(show("faguang_green.plist", S, 1), show("faguang_green.plist", E, 1),
                   after(.5, image("0273_01.plist", "0273_01.png", E, 2).scale(1.2))),
          none),
    SKILL(0274, show("faguang_green.plist", S, 1),
          together(show("anyingsaman_02_02.plist", E, 1),
                   after(.6, image("0117_01.plist", "shuteng.png", E, 2).scale(1.2)))),
    SKILL(0275,
          together(show("0152_06.plist", S, 1), show("0152_06.plist", E, 1),
                   frames("0086_01.plist", "0086_%d.png", 3, .07, middle(S, E), 1)
                       .turn(angle(S, E))
                       .scaleX(D(2))
                       .scaleY(length(S, E) / D(60))),
          none),
    SKILL(0276,
          together(show("A0070_03.plist", S, 1.1, .5).inner().run(seq(scaleTo(.5, 1), scaleTo(.12, .5))),
                   after(.6, together(detour(S, S + DP(50, 0), E), detour(S, S + DP(-50, 0), E),
                                      detour(S, S + DP(30, -50), E), detour(S, S + DP(-30, -50), E),
                                      detour(S, S + DP(0, 30), E)))),
          together(show("0033_03.plist", E, 1, .5), show("0033_04.plist", E, .9))),
    SKILL(0277,
          together(show("0277_01.plist", S, 1, .5), show("0277_02.plist", S, 1, .5), show("A0070_03.plist", S, 1, .5),
                   after(.8, move("9980_01.plist", S, E, .4, .1))),
          show("0033_03.plist", E, 1, .5)),
    SKILL(0278,
          together(show("0278_01.plist", S + DP(0, -20), .4, .5), show("0278_02.plist", S, 1, .5),
                   show("chaoxilieren_01_04.plist", S, 1).scale(.8), show("0278_03.plist", S + DP(0, 35), .4, 1.2),
                   show("0278_01.plist", E + DP(0, -20), .4, .5), show("0278_02.plist", E, 1, .5),
                   show("chaoxilieren_01_04.plist", E, 1).scale(.8), show("0278_03.plist", E + DP(0, 35), .4, 1.2)),
          none),
    SKILL(0279,
          together(show("0232_01.plist", S, 1, 1).inner().turn(angle(S, E)),
                   show("0232_02.plist", S, 1).inner().turn(angle(S, E)),
                   after(.8, together(show("longqishi_01_02.plist", S, 1, 1).inner().turn(angle(S, E)),
                                      show("longqishi_01_01.plist", S, 1, 1).inner().turn(angle(S, E))))),
          none),
    SKILL(0280, line(E, C), none),
    SKILL(0281, show("faguang_red.plist", S, 1, .5),
          together(show("0281_01.plist", E + DP(0, -15), .5, .5).scaleY(1.3),
                   show("0281_02.plist", E + DP(0, -15), .5, .5))),
    SKILL(0282, quake(E, C), none),
    SKILL(0283, together(move("0283_01.plist", C, E, .5, .5), move("0283_02.plist", C, E, .6, .6)), none),
    SKILL(0284, together(move("0284_01.plist", S, E, .5), move("0080_02.plist", S, E, .5)),
          together(show("9997_03.plist", E, .5, .5), after(.1, show("0033_04.plist", E, .3).inner().scale(.5)))),
    SKILL(0285, show("faguang_green.plist", S, .8, .2), none),
    SKILL(0286,
          together(show("faguang_green.plist", E, .8, .2),
                   after(.5, together(stray("0286_01.plist", S, E), stray("0286_02.plist", S, E),
                                      stray("0286_03.plist", S, E))),
                   after(.9, show("A0060_03.plist", S, .5, .2).scale(2)),
                   after(1, show("faguang_yellow2.plist", S, 1, .2))),
          none),
    SKILL(0287,
          together(image("9984_01.plist", "feibiao2.png", S, E, .5).inner().run(forever(turnBy(.1, 150))).scale(1.5)),
          show("huoguang.plist", E, 1)),
    SKILL(0288,
          together(show("0235_04.plist", E + DP(0, 30), .5).turn(45), after(.05, show("0235_04.plist", E, .5).turn(5)),
                   after(.1, show("0235_04.plist", E + DP(0, -30), .5).turn(45)),
                   after(.15, together(show("0235_04.plist", E, .5).turn(120).scale(2),
                                       show("0235_03.plist", E, .2).scale(.65)))),
          none),
    SKILL(0289, show("faguang_red.plist", S, .8, .2), none),
    SKILL(0291,
          together(show("pugong_jinzhanzhongji_01.plist", E + DP(15, 20), .5, .2),
                   show("0235_03.plist", E + DP(15, 20), .2).scale(.7),
                   after(.08, together(show("pugong_jinzhanzhongji_01.plist", E + DP(-20, 10), .5, .2),
                                       show("0235_03.plist", E + DP(-20, 10), .2).scale(.5))),
                   after(.16, together(show("pugong_jinzhanzhongji_01.plist", E + DP(15, -23), .5, .2),
                                       show("0235_03.plist", E + DP(15, -23), .2).scale(.6))),
                   after(.3, together(show("pugong_jinzhanzhongji_01.plist", E + DP(-15, -13), .5, .2),
                                      show("0235_03.plist", E + DP(-15, -13), .2).scale(.5))),
                   after(.5, together(show("pugong_jinzhanzhongji_01.plist", E, .5, .2),
                                      show("0235_03.plist", E, .2).scale(.65)))),
          none),
    SKILL(0292,
          together(show("faguang_red2.plist", S, .5, .5),
                   after(.2, show("0292_02.plist", S, 1.5, .5)
                                 .scale(.5)
                                 .inner()
                                 .run(forever(turnBy(.1, 330)))
                                 .run(seq(scaleTo(.5, 2.5), scaleTo(.7, .5)))),
                   after(.2, together(circling(S, DP(-107, 97), DP(114, 95), DP(5, 0)),
                                      circling(S, DP(97, 107), DP(114, -95), DP(0, -5)),
                                      circling(S, DP(107, -97), DP(-114, -95), DP(-5, 0)),
                                      circling(S, DP(-97, -107), DP(-95, 114), DP(0, 5))))),
          none),
    SKILL(0293,
          together(image("0121_01.plist", "fuzi2.png", S, E, .5).inner().run(forever(turnBy(.1, 330))),
                   move("0292_01.plist", S, E, .5).inner().spin(angle(S, E))),
          together(show("0153_04.plist", E, .5))),
    SKILL(0294, show("faguang_red.plist", S, .8, .2), none),
    SKILL(0295,
          together(show("0127_02.plist", E, 2.5).scale(.5), frames("0127_01.plist", "0127_%d.png", 3, .05, S, 2.5)
                                                                .inner()
                                                                .scaleY(length(S, E) / D(60))
                                                                .scaleX(.5)
                                                                .turn(angle(S, E))
                                                                .anchor(.5, 0)),
          none),
    SKILL(0296,
          together(show("0296_02.plist", C, 2, 1).inner().turn(angle(S, E)),
                   show("0296_01.plist", C, 2, 1).inner().turn(angle(S, E))),
          none),
    SKILL(
        0297,
        together(show("pugong_jinzhanzhongji_01.plist", E, .5, .2).scale(2.5), show("0235_03.plist", E, .2).scale(1.5)),
        none),
    SKILL(0298, show("faguang_red.plist", S, .8, .2),
          together(show("0226_01.plist", E, 2), after(.3, together(show("0298_03.plist", E + DP(0, 10), 1.2, .3))),
                   after(1.2, show("0298_02.plist", E, .5, .5).scale(1.3)))),
    SKILL(0299,
          together(show("0299_01.plist", S, 2, 2).inner().run(seq(delay(.2), moveBy(.5, E - S))),
                   after(1.5, show("pugong_jinzhankanji_02.plist", E, .2, .3))),
          none),
};
// Has to come after the table, which it takes as its argument; within one file, objects like these
// are initialised from top to bottom. Nothing else here uses the name, so the constructor is the
// only way the table gets out. Everything in this file is static and cannot be referred to from
// elsewhere, so if it is packed into a static library, the linker may leave it out unless told to
// keep it, and the skills would be missing without an error.
static const Scripts scripts(table);
