// What happens to a hero: his values change, states hold him, he comes and goes.
#include "battle/skills/script.h"
#include "support/layout.h"

using namespace eng;

// A value of a hero changes: what it is, and whether it grows or falls. `more` may be none.
static Fx change(Vec at, float y, const char* mark, float turns, const char* way, float settles, float end,
                 const char* trail, const char* more = nullptr) {
  // Both points hang on the same place and differ only in height: the mark and the way sign share
  // the first, the trails use the last. The shifts are plain Vec values and do not pass through
  // DP, unlike those of the badges below. For A0002 the points are E + (0, 15) and E + (0, 30);
  // for A0001 they are S itself and S + (0, -30).
  const Vec first = at + Vec{0, y}, last = at + Vec{0, end};
  // Rows A0004 and A0005 leave out the second trail, and this test keeps the null pointer from
  // reaching show as a sheet name. When there are two trails they start together at the same
  // point, but the main one is given 2 and the other .7, so the second is a short addition to the
  // first.
  const Fx trails = more ? together(show(trail, last, 2), show(more, last, .7f)) : show(trail, last, 2);
  // Both delays count from the start of the whole effect and not from each other. In A0002 the
  // mark comes at 0, the way sign at .65 and the trails at 1.3; in A0001 sign and trails both come
  // at 1.1. The mark is given 2, so it is still there when the sign joins it. In a call, the time
  // for the trails and their height stand side by side as two floats, and swapping them compiles
  // without complaint.
  return together(show(mark, first, 2), after(turns, show(way, first, 2)), after(settles, trails));
}

// The same with a badge that rises from the hero, or sinks onto him.
static Fx rising(Vec S, const char* sheet, const char* badge, const char* light, const char* sparks) {
  // The light and the sparks stay at S + DP(0, -30), below the badge's start if y grows upwards,
  // while the badge travels from S to S + DP(0, 30) in .6. The light is given 2 and so outlasts
  // both the badge and the sparks. Rows A0108_01 and A0115_01 write out the same numbers by hand,
  // one for its two badges and one with the badge listed first, so a change here has to be carried
  // over to them.
  return together(show(light, S + DP(0, -30), 2), image(sheet, badge, S, S + DP(0, 30), .6f).scale(1.7f),
                  show(sparks, S + DP(0, -30), .7f));
}
// It takes its arguments in the same order as its counterpart above, so a pair of rows such as
// A0103_01 and A0103_02 differs only in the function called and in the sheets for light and
// sparks. All four names are plain strings of one type: a light given in place of the sparks
// compiles and merely plays for the wrong time.
static Fx sinking(Vec S, const char* sheet, const char* badge, const char* light, const char* sparks) {
  // Everything starts at S + DP(0, 60) and only the badge moves, ending on S itself. It covers 60
  // in the same .6 that the rising badge takes for 30, so it moves twice as fast. Rows A0108_02
  // and A0115_02 repeat these heights and times by hand.
  return together(show(light, S + DP(0, 60), 2), image(sheet, badge, S + DP(0, 60), S, .6f).scale(1.7f),
                  show(sparks, S + DP(0, 60), .7f));
}

// The places and times are fixed, so the effect looks the same each time it is played; only E
// moves it as a whole. Row A0013_06 has no second effect, so these bursts are all it shows.
static Fx bursts(Vec E) {
  // The lambda copies E, so each call needs just its shift. The shift is a plain Vec and does not
  // pass through DP, so the spread is not adjusted by it.
  const auto burst = [=](float x, float y) { return show("A0013_06_01.plist", E + Vec{x, y}, .2f, .5f); };
  // The delays count from the common start: 0, .2, .45, .6, .75 and 1, which leaves uneven gaps of
  // .2, .25, .15, .15 and .25. Neighbouring bursts lie well apart, the first at (70, 20) and the
  // next at (-65, -60), so they do not read as a line. A burst put in between needs its full
  // delay, not the gap to the one before.
  return together(burst(70, 20), after(.2f, burst(-65, -60)), after(.45f, burst(-85, 70)), after(.6f, burst(115, -60)),
                  after(.75f, burst(-85, 0)), after(1, burst(25, -80)));
}

// Serves row C0005, whose second effect shows the hit at E. Nothing is shown here on arrival, so
// without that second effect the flight would end with no hit.
static Fx whirl(Vec S, Vec E) {
  // One draw serves both layers, which must stay on top of each other. With draws of 20 and 5, out
  // is DP(-30, 15); with 70 and 5, back is DP(20, -15). The y parts have opposite signs, so the
  // path swings to one side and then to the other.
  const Vec out = DP(random(50) - 50, random(20) + 10), back = DP(random(100) - 50, -10 - random(20));
  // The two sheets get the same flight of .5 and the same curve of .2, so they move as one and
  // have bent back before they arrive. Change a time in one line only and the layers separate.
  // Neither is turned towards E, so the direction of the flight does not show in the pictures.
  return together(move("C0005_01.plist", S, E, .5f).inner().run(curveTo(.2f, out, back, Vec())),
                  move("C0005_02.plist", S, E, .5f).inner().run(curveTo(.2f, out, back, Vec())));
}

// Commas inside the braces of Vec{0, -40} would split a macro argument, since the preprocessor
// groups by parentheses only; here each such Vec stands inside a call. Loops are fitted to the
// life of their picture: in A0014, two rounds of .5 up and .5 down fill the 2 it is given and end
// where they began. In A0041 the first picture starts at .3 and shrinks for .1, and at .4 the copy
// that pulses forever takes over. That copy is given 999, as are the pictures in A0012 and A0045,
// and nothing in those rows ends them sooner.
static const Script table[] = {
    SKILL(A0001, change(S, 0, "jiansu_04.plist", 1.1, "jiasu_01.plist", 1.1, -30, "jiasu_02.plist", "jiasu_03.plist"),
          none),
    SKILL(A0002,
          change(E, 15, "jiansu_04.plist", .65, "jiansu_01.plist", 1.3, 30, "jiansu_02.plist", "jiansu_03.plist"),
          none),
    SKILL(A0004, change(S, 0, "jiangong_03.plist", 1.1, "jiagong_01.plist", 1.1, -30, "jiagong_02.plist"), none),
    SKILL(A0005, change(E, 15, "jiangong_03.plist", .65, "jiangong_01.plist", 1.3, 30, "jiangong_02.plist"), none),
    SKILL(A0006,
          together(show("A0006_02.plist", E + Vec{0, -40}, 1), show("A0006_01.plist", E + Vec{0, -40}, 1),
                   show("A0006_03.plist", E + Vec{0, -40}, 1)),
          none),
    SKILL(A0008,
          together(show("A0008_02.plist", E + Vec{0, -40}, 1), show("A0008_01.plist", E + Vec{0, -40}, 1),
                   show("A0008_03.plist", E + Vec{0, -40}, 1)),
          none),
    SKILL(A0011,
          change(S, 0, "jiafang_04.plist", 1.1, "jiafang_01.plist", 1.1, -30, "jiafang_02.plist", "jiafang_03.plist"),
          none),
    SKILL(A0012,
          together(show("xuanyun_01.plist", E + Vec{0, 20}, 999).inner().grouped(),
                   show("xuanyun_02.plist", E + Vec{0, 20}, 999).inner().grouped()),
          none),
    SKILL(A0013_01, show("jihuo_01.plist", E, 1), none),
    SKILL(
        A0013_03,
        together(show("jihuo_03_03.plist", S, .3),
                 after(.4, together(move("jihuo_03_02.plist", S, E, .3, .5), move("jihuo_03_01.plist", S, E, .3, .5))),
                 after(1, show("jihuo_03_04.plist", E, 5))),
        none),
    SKILL(A0013_04, show("A0013_04.plist", S, .3), none),
    SKILL(A0013_05, show("A0013_05.plist", S, .3), none),
    SKILL(A0013_06, bursts(E), none),
    SKILL(A0014,
          together(show("chuansong_04.plist", E, 2),
                   show("chuansong_05.plist", E + DP(0, 130), 2)
                       .inner()
                       .grouped()
                       .run(times(2, seq(moveBy(.5, Vec{0, -10}), moveBy(.5, Vec{0, 10})))),
                   image("chuansong_09.plist", "mofazhen_05.png", E + DP(0, 130), 2)
                       .inner()
                       .scale(2)
                       .run(times(2, seq(moveBy(.5, Vec{0, -10}), moveBy(.5, Vec{0, 10})))),
                   image("chuansong_09.plist", "mofazhen_05.png", E + DP(0, 10), 2)
                       .inner()
                       .run(times(2, seq(moveBy(.5, Vec{0, 10}), moveBy(.5, Vec{0, -10}))))
                       .scale(2),
                   show("chuansong_10.plist", E + DP(0, 130), 2)
                       .inner()
                       .grouped()
                       .run(times(2, seq(moveBy(.5, Vec{0, -10}), moveBy(.5, Vec{0, 10})))),
                   show("chuansong_10.plist", E, 2), show("chuansong_07.plist", E, 2)),
          together(show("chuansong_01.plist", E, 1), show("chuansong_02.plist", E, 4.8),
                   show("chuansong_03.plist", E + Vec{0, 150}, 4.8))),
    SKILL(
        A0015,
        together(together(image("55_12.plist", "huoqiu_05.png", S, E, 1).inner().scale(2).run(forever(turnBy(.1, 50))),
                          move("55_02.plist", S + Vec{-10, 15}, E + Vec{-10, 15}, 1),
                          image("55_01.plist", "diyuzhiguang.png", S + Vec{-10, 15}, E + Vec{-10, 15}, 1)
                              .inner()
                              .turn(angle(S, E))
                              .scale(5)),
                 after(1, together(show("A0015_05.plist", E, 1), show("A0015_01.plist", E, .5, 1),
                                   show("A0015_02.plist", E, .5), show("A0015_03.plist", E, .3, 1))),
                 after(1.4, show("A0015_04.plist", E + Vec{0, 50}, 1, 1)),
                 after(1.5, show("faguang_white2.plist", E + Vec{0, 70}, 2))),
        none),
    SKILL(A0016, show("121_01.plist", S, 2), show("pugong_jinzhankanji_02.plist", E, .5)),
    SKILL(A0017,
          together(move("pugong_feidao_02.plist", S, E, 1), show("176_01.plist", E, 9, 1),
                   after(.5, show("176_02.plist", E, 10)), after(9.7, show("A0017_01.plist", E + Vec{0, 20}, .8)),
                   after(9.8, show("176_03.plist", E, .8))),
          none),
    SKILL(A0018, together(show("faguang_fang.plist", E, 1.1), show("186_01.plist", S, 1)), none),
    SKILL(A0019,
          together(show("235_01.plist", S, 2.8), after(2.5, show("A0019_01.plist", E + Vec{0, 30}, .5, .2)),
                   after(2, show("235_02.plist", E, .5, 1)), after(.38, show("235_01.plist", E, 2.6)),
                   after(.3, show("235_03.plist", S, 2.5).inner().turn(angle(S, E)))),
          none),
    SKILL(A0020,
          together(move("A0020_01.plist", S + Vec{0, -50}, S + Vec{0, 20}, .3, .2),
                   move("A0020_02.plist", S + Vec{0, -45}, S + Vec{0, 40}, .3, 1)),
          after(.3, together(show("A0020_03.plist", S, 3), show("A0020_04.plist", S, 3)))),
    SKILL(A0021, show("A0021_01.plist", S, .3), none),
    SKILL(A0022, show("A0022_01.plist", S, 10, 1), none),
    SKILL(A0023,
          together(show("A0023_01.plist", S, .5, .5), show("A0023_02.plist", S, .9), show("A0023_03.plist", S, 1)),
          none),
    SKILL(A0024,
          together(after(2.8, move("A0024_09.plist", S, E, .7, .5)), after(2.5, move("A0024_08.plist", S, E, .3, .5)),
                   show("A0024_06.plist", S, 2.8), after(.3, show("A0024_07.plist", S, 2.5).inner().turn(angle(S, E)))),
          together(show("faguang_blue2.plist", S, .5), after(2.7, together(show("faguang_blue2.plist", E, .5, .5))),
                   after(1.7, together(move("A0024_05.plist", S, E, .8, .5))),
                   after(.8, together(show("A0024_04.plist", S, 1, .3), show("A0024_03.plist", S, 1, .3))),
                   after(.5, together(show("A0024_01.plist", S, 1, .3), show("A0024_02.plist", S, 1, .3))))),
    SKILL(A0026, show("A0026_01.plist", S, .9), none),
    SKILL(A0027, show("A0027_01.plist", E, .2, .5), none),
    SKILL(A0028, show("A0028_01.plist", E, .2, .5), none),
    SKILL(A0029, show("A0029_01.plist", E, .2, .5), none),
    SKILL(A0030, show("A0030_01.plist", E, .2, .5), none),
    SKILL(A0031, show("A0031_01.plist", S + Vec{0, 50}, .5), none),
    SKILL(A0032, together(show("A0032_01.plist", S, .5, .5), show("pugong_jinzhankanji_02.plist", S, .5, .5)), none),
    SKILL(A0033, show("A0033_01.plist", S, 5), none),
    SKILL(A0034,
          together(move("pugong_yuanchenghuomofa_01.plist", S, E, .3),
                   move("pugong_yuanchenghuomofa_03.plist", S, E, .3)),
          show("A0034_01.plist", E, 5)),
    SKILL(A0035, show("A0035_01.plist", S, 2), none),
    SKILL(A0036_01, show("A0036_01.plist", S, 2), none),
    SKILL(A0036_02, show("A0036_02.plist", S, 2), none),
    SKILL(A0036_03, show("A0036_03.plist", S, 2), none),
    SKILL(A0036_04, show("A0036_04.plist", S, 2), none),
    SKILL(A0036_05, show("A0036_05.plist", S, 2), none),
    SKILL(A0036_06, show("A0036_06.plist", S, 2), none),
    SKILL(
        A0037,
        change(S, 15, "jiafang_04.plist", 1.1, "jianfang_01.plist", 1.1, 50, "jianfang_02.plist", "jianfang_03.plist"),
        none),
    SKILL(A0038, together(show("A0038_02.plist", E + Vec{0, -40}, 1), show("A0038_01.plist", E + Vec{0, -40}, 1)),
          none),
    SKILL(A0039,
          together(together(show("A0039_01.plist", E + DP(0, 40), 1), show("A0039_02.plist", E + DP(0, 10), 1)),
                   together(show("A0039_03.plist", S + DP(0, 40), 1), show("A0039_04.plist", S + DP(0, 10), 1))),
          none),
    SKILL(A0040, show("A0040_01.plist", S, 1), none),
    SKILL(
        A0041,
        together(
            after(.3,
                  image("A0041_02.plist", "A0041_02.png", E + DP(0, 17.5), .3).inner().scale(1.5).run(scaleTo(.1, .7))),
            image("A0041_01.plist", "kulou.png", E + DP(0, 30), 999).inner().scale(.5).run(scaleTo(.2, 1)),
            after(.4, together(image("A0041_02.plist", "A0041_02.png", E + DP(0, 17.5), 999)
                                   .inner()
                                   .run(forever(seq(scaleTo(.5, 1), scaleTo(.5, .65))))))),
        none),
    SKILL(A0042, together(show("A0042_02.plist", S, .5, .5).inner().scale(1.6), show("A0042_01.plist", S, .5, .5)),
          none),
    SKILL(A0043,
          together(show("A0042_02.plist", S, .5, .5).inner().scale(.8),
                   show("A0042_01.plist", S, .5, .5).inner().scale(.7)),
          none),
    SKILL(A0044, show("faguang_white.plist", S, 1, .2).scale(.2), move("0162_02.plist", S, E, .3)),
    SKILL(A0045, image("0091_02.plist", "0091_02.png", E, 999).scale(2.3), none),
    SKILL(A0046, show("0214_01.plist", E, 99999, .5).scale(1.2), none),
    SKILL(A0047, show("faguang_fang.plist", S, 2, .7).inner().scale(1.3), none),
    SKILL(A0077,
          together(show("A0077_03.plist", C + DP(-70, -20), .5, 5), show("A0077_02.plist", C + DP(-70, -20), .5, 5),
                   show("A0077_01.plist", C + DP(-70, -20), .5, 5)),
          none),
    SKILL(A0078,
          together(
              show("A0078_02.plist", C + DP(-70, -50), 4.2, 1.5).run(times(2, seq(turnBy(.8, -50), turnBy(1.8, 85)))),
              show("A0078_01.plist", C + DP(-70, -50), 4.2, 1.5).run(times(2, seq(turnBy(.8, -50), turnBy(1.8, 85))))),
          none),
    SKILL(A0079,
          together(show("0035_02.plist", C + DP(-65, -40), .7), show("0035_01.plist", C + DP(-65, -40), .7),
                   after(.1, show("0035_03.plist", C + DP(-65, -40), .7))),
          none),
    SKILL(A0080, together(show("A0080_01.plist", C + DP(-65, -15), 1, 1.5)), none),
    SKILL(A0097,
          together(sequence(
              together(frames("0257_01.plist", "0257_%d.png", 3, .05, E, 1).scale(.6).inner().run(scaleTo(.3, 2.2)),
                       show("0257_03.plist", E + DP(0, -20), 1).inner().grouped()),
              frames("0257_02.plist", "0257_0%d.png", 3, .05, E, .15).scale(1.3))),
          none),
    SKILL(A0103_01, rising(S, "buff_gongji.plist", "buff_gongji.png", "A0103_01_01.plist", "A0103_01_02.plist"), none),
    SKILL(A0103_02, sinking(S, "buff_gongji.plist", "buff_gongji.png", "A0103_02_01.plist", "A0103_02_02.plist"), none),
    SKILL(A0104_01, rising(S, "buff_sudu.plist", "buff_sudu.png", "A0104_01_01.plist", "A0104_01_02.plist"), none),
    SKILL(A0104_02, sinking(S, "buff_sudu.plist", "buff_sudu.png", "A0104_02_01.plist", "A0104_02_02.plist"), none),
    SKILL(A0105_01, rising(S, "buff_mingzhong.plist", "buff_mingzhong.png", "A0104_01_01.plist", "A0104_01_02.plist"),
          none),
    SKILL(A0105_02, sinking(S, "buff_mingzhong.plist", "buff_mingzhong.png", "A0104_02_01.plist", "A0104_02_02.plist"),
          none),
    SKILL(A0106_01, rising(S, "buff_shanbi.plist", "buff_shanbi.png", "A0104_01_01.plist", "A0104_01_02.plist"), none),
    SKILL(A0106_02, sinking(S, "buff_shanbi.plist", "buff_shanbi.png", "A0104_02_01.plist", "A0104_02_02.plist"), none),
    SKILL(A0107_01, rising(S, "buff_baoji.plist", "buff_baoji.png", "A0103_01_01.plist", "A0103_01_02.plist"), none),
    SKILL(A0107_02, sinking(S, "buff_baoji.plist", "buff_baoji.png", "A0103_02_01.plist", "A0103_02_02.plist"), none),
    SKILL(A0108_01,
          together(show("A0103_01_01.plist", S + DP(0, -30), 2),
                   image("buff_baoji.plist", "buff_baoji.png", S + DP(0, 15), S + DP(0, 45), .6).scale(1.7),
                   show("A0103_01_02.plist", S + DP(0, -30), .7),
                   image("buff_shanghai.plist", "buff_shanghai.png", S + DP(0, -15), S + DP(0, 15), .6).scale(1.7)),
          none),
    SKILL(A0108_02,
          together(show("A0103_02_01.plist", S + DP(0, 60), 2),
                   image("buff_shanghai.plist", "buff_shanghai.png", S + DP(0, 45), S + DP(0, -15), .6).scale(1.7),
                   show("A0103_02_02.plist", S + DP(0, 60), .7),
                   image("buff_baoji.plist", "buff_baoji.png", S + DP(0, 75), S + DP(0, 15), .6).scale(1.7)),
          none),
    SKILL(A0109_01, rising(S, "buff_renxing.plist", "buff_renxing.png", "A0109_01_01.plist", "A0109_01_02.plist"),
          none),
    SKILL(A0109_02, sinking(S, "buff_renxing.plist", "buff_renxing.png", "A0109_02_01.plist", "A0109_02_02.plist"),
          none),
    SKILL(A0110_01, rising(S, "buff_chuantou.plist", "buff_chuantou.png", "A0110_01_01.plist", "A0110_01_02.plist"),
          none),
    SKILL(A0110_02, sinking(S, "buff_chuantou.plist", "buff_chuantou.png", "A0110_02_01.plist", "A0110_02_02.plist"),
          none),
    SKILL(A0111_01, rising(S, "buff_kangxing.plist", "buff_kangxing.png", "A0109_01_01.plist", "A0109_01_02.plist"),
          none),
    SKILL(A0111_02, sinking(S, "buff_kangxing.plist", "buff_kangxing.png", "A0109_02_01.plist", "A0109_02_02.plist"),
          none),
    SKILL(A0112_01, rising(S, "buff_pojia.plist", "buff_pojia.png", "A0103_01_01.plist", "A0103_01_02.plist"), none),
    SKILL(A0112_02, sinking(S, "buff_pojia.plist", "buff_pojia.png", "A0103_02_01.plist", "A0103_02_02.plist"), none),
    SKILL(A0113_01, rising(S, "buff_hujia.plist", "buff_hujia.png", "A0109_01_01.plist", "A0109_01_02.plist"), none),
    SKILL(A0113_02, sinking(S, "buff_hujia.plist", "buff_hujia.png", "A0109_02_01.plist", "A0109_02_02.plist"), none),
    SKILL(A0114_01, rising(S, "buff_liliang.plist", "buff_liliang.png", "A0103_01_01.plist", "A0103_01_02.plist"),
          none),
    SKILL(A0114_02, sinking(S, "buff_liliang.plist", "buff_liliang.png", "A0103_02_01.plist", "A0103_02_02.plist"),
          none),
    SKILL(A0115_01,
          together(image("buff_zhili.plist", "buff_zhili.png", S, S + DP(0, 30), .6).scale(1.7),
                   show("jiafang_02.plist", S + DP(0, -30), 2), show("jiafang_03.plist", S + DP(0, -30), .7)),
          none),
    SKILL(A0115_02,
          together(image("buff_zhili.plist", "buff_zhili.png", S + DP(0, 60), S, .6).scale(1.7),
                   show("jianfang_02.plist", S + DP(0, 60), 2), show("jianfang_03.plist", S + DP(0, 60), .7)),
          none),
    SKILL(A0116_01, rising(S, "buff_minjie.plist", "buff_minjie.png", "A0116_01_01.plist", "A0116_01_02.plist"), none),
    SKILL(A0116_02, sinking(S, "buff_minjie.plist", "buff_minjie.png", "A0116_02_01.plist", "A0116_02_02.plist"), none),
    SKILL(A0120,
          together(show("A0120_02.plist", E, -1).inner().grouped(), show("A0120_01.plist", E, -1).inner().grouped()),
          none),
    SKILL(
        A0121,
        together(show("faguang_green.plist", E, 1), after(.7, image("0273_01.plist", "0273_01.png", E, 2).scale(1.2))),
        none),
    SKILL(C0001, wait(.01),
          together(sequence(
              together(frames("0257_01.plist", "0257_%d.png", 3, .05, E, 1).scale(.6).inner().run(scaleTo(.3, 2.2)),
                       show("0257_03.plist", E + DP(0, -20), 1).inner().grouped()),
              frames("0257_02.plist", "0257_0%d.png", 3, .05, E, .15).scale(1.3)))),
    SKILL(C0002, together(show("0183_01.plist", S, .5, .5), show("0183_01.plist", S, .5, .5)), none),
    SKILL(C0003, wait(.01),
          together(show("0210_04.plist", E + DP(0, 20), 4).scale(.5),
                   image("0210_03.plist", "0210_03.png", E + DP(0, 20), 4)
                       .scaleY(1.3)
                       .inner()
                       .run(seq(scaleTo(.5, 1.3), scaleTo(3, 1.3))))),
    SKILL(C0004, wait(.01),
          together(show("0084_02.plist", E, 1), show("0208_02.plist", E, 1).inner().scale(.3),
                   show("0208_01.plist", E, 1).inner().scale(.3))),
    SKILL(C0005, whirl(S, E), show("C0005_03.plist", E, 1)),
    SKILL(C0006,
          together(show("C0006_01.plist", E + DP(0, -30), .45, .3), show("C0006_02.plist", E + DP(0, -30), .4, .3)),
          none),
    SKILL(C0007, wait(.007),
          together(show("C0007_01.plist", E + DP(-20, 0), .15).inner().scale(-5),
                   after(.05, show("C0007_01.plist", E, .45).turn(90).inner().scale(2.3)),
                   show("0375_02.plist", E, .5))),
};
// Several rows above share sheets, so replacing one reaches further than its name suggests: the
// lights of A0104 also serve A0105 and A0106, those of A0103 serve A0107, A0108, A0112 and A0114,
// and those of A0109 serve A0111 and A0113. C0001 repeats the effect of A0097, but as its second
// effect behind a wait of .01, so the two should be changed together. The constructor gets the
// table itself, so a new row needs no other entry in this file, and this line must stay below the
// table for the rows to be initialised first.
static const Scripts scripts(table);
