#pragma once
// Who takes part in the war, as the server tells of him.
#include "player/card_system.h"

class UMSWMemberModel : public eng::Object {
public:
  PROP(std::string, GUID) // his number, where a prediction can name him
  PROP(std::string, MemberName)
  PROP(std::string, ServerName)
  PROP(std::string, GuildName) // "" without one
  PROP(int, Session)           // of the war that he has won; 0 for nobody
  PROP(int, Level)
  PROP(int, FightValue)    // his strength
  PROP(int, ForecastCount) // how many back him today
  static constexpr int gaveUp = -1, enough = 3;
  PROP(int, WinFight) // today's fights that he has won
  PROP(CardList, CardInfoArray)
};

// A pair of the finals.
struct UMSWForecatUnit {
  eng::Ref<UMSWMemberModel> members[2]; // the upper and the lower one
  int myForecast = -1;                  // the one whom the player backs
};

// Reads an answer from its second field on. What is cut short makes it fail.
class WarAnswer {
public:
  explicit WarAnswer(const Fields& answer) : answer_(answer) {}
  const std::string& text() { return answer_.text(at_++); }
  int num() { return eng::toInt(text()); }
  size_t count() { return size_t(std::clamp(num(), 0, answer_.count())); }
  std::vector<std::string> texts() { // behind their number
    std::vector<std::string> texts(count());
    for (auto& one : texts) one = text();
    return texts;
  }
  bool isWhole() const { return at_ <= answer_.count(); }

  eng::Ref<UMSWMemberModel> rival();     // of qualifiers and group stage
  eng::Ref<UMSWMemberModel> finalist();  // of the player's own pair
  eng::Ref<UMSWMemberModel> candidate(); // of all pairs
  eng::Ref<UMSWMemberModel> champion();  // with his war's number

private:
  void server(UMSWMemberModel& member);
  void guild(UMSWMemberModel& member);
  void heroes(UMSWMemberModel& member);
  const Fields& answer_;
  int at_ = 1;
};
