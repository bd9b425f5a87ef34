#pragma once
#include "player/friends.h"
#include "ui/table_cell.h"

// A friend in the ranking by battle scores: his picture, name, score and device.
class KRankListCell : public LTableViewCell {
public:
  static eng::Ref<KRankListCell> create(eng::Size size, const KFriendModel& about) {
    return eng::make<KRankListCell>(size, about);
  }
  KRankListCell(eng::Size size, const KFriendModel& about);
};
