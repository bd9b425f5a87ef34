#pragma once
// The war of the servers is switched off: the list of the player's battles has no row for it. With the switch on, that
// list takes the row from the table of screens, and a tap on it leads into the war:
//
//   if (serverWarIsOpen) rows.push_back(screen("UPvpMultiSWarCell"));
//   pushScreen(screen("UMultiSWarMainLayer")); // which comes once the server has told how the war stands
inline constexpr bool serverWarIsOpen = false;
