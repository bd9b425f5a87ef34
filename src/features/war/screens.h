#pragma once
// The war's own screens. Others open them through the manager.
#include "navigation/framed_screen.h"
#include "ui/held_sheet.h"
#include "war/manager.h"

eng::Ref<eng::Node> warHome();                                                 // for the champion that is known
eng::Ref<eng::Node> warFight(int needWin, eng::Ref<UMSWMemberModel> opponent); // of the player's present fight
eng::Ref<eng::Node> warFormation(const std::vector<std::string>& heroes, const std::vector<std::string>& pets);
eng::Ref<eng::Node> warDays();  // of the finals, to look at their pairs
eng::Ref<eng::Node> warPairs(); // those that the player looked at last
eng::Ref<eng::Node> warReplays(int day, int pair, int fights);
eng::Ref<eng::Node> warChampions();
eng::Ref<eng::Node> warRewards();

class LHearCard;
eng::Ref<eng::Node> warWins(int wins, float gap); // how many fights somebody has won; units between word and digit
eng::Ref<LHearCard> warHead(const KCardInfoModel& hero); // none for a hero of a newer version

// With the war's pictures, which its title needs already.
struct WarPictures : HeldSheet {
  WarPictures() : HeldSheet("MultiSWar.plist") {}
};
class WarScreen : WarPictures, public FramedScreen {
public:
  using FramedScreen::FramedScreen;
};
