#pragma once
#include "lottery/system.h"
#include "ui/table_cell.h"

// A lottery in the list: its pictures and price, what it brings, and the hero whom the player's luck is to bring.
class GTableViewCell : public LTableViewCell {
public:
  // A tap on its image view chooses the lucky hero. Once the row is out of date, it asks for the list.
  explicit GTableViewCell(const GLotteryNodeInforModel& lottery);
  void twinkle(); // the last draw has brought much luck

private:
  void addPrice(const GLotteryNodeInforModel& lottery);
  void addTimes(const GLotteryNodeInforModel& lottery);
  void addLuckyInfo(const GLotteryNodeInforModel& lottery);
  void lock(const char* key); // until the player's level opens it
  eng::Weak<eng::Node> luckBar_;
};
