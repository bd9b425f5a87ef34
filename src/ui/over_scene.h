#pragma once
// The places of all that is laid on the running scene, over its screens, from the lowest to the highest. Who lies above
// others is also asked for touches before them, or he could neither be used nor closed:
//
//   put(stage().running(), make<Report>(), {.z = over::report.z}); // Report() : Modal(over::report.priority)
//
// Of two with the same numbers the later one lies above.
#include "ui/alerts.h"

namespace over {

inline constexpr AlertPlace battleMenu{26, -128}, // once a battle has ended
    battleShop{27, -128},                         // of the tower
    page{28, -129},                               // of a screen, when it has to cover the bars, too
    report{29, -998},                             // of an event that has ended
    dialog = overScreens,                         // a TCommonAlertView or KBanlanceAlert, as alert() and ask()
    guide{999, -999},                             // of new players; hides while there is a dialog
    news{1000, -1128},                            // what the player has won or reached
    newsQueue{9999, -9999},                       // news that wait for each other
    untouched{10000, -1128},                      // keeps touches off for a moment
    flash{99998, 0},                              // of a battle, takes no touches
    busy{99999, -99999999},                       // something is awaited
    service{9999991, -9999998};                   // with which the player logs in

} // namespace over
