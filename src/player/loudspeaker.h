#pragma once
// The notices of the operator that the player has read, kept on this device.
#include "data/model.h"
#include "support/property.h"

class KLoudspeakerData : public YGameDataModel {
public:
  void initWithArray(const eng::List& saved) override {
    if (saved.count()) DataVersion_ = saved.number(0);
    for (int i = 1; i < saved.count(); i++) Content_arr_.emplace_back(saved.text(i));
  }
  void encodeWithArray(eng::List& saved) const override {
    saved.add(std::to_string(DataVersion_));
    for (auto& entry : Content_arr_) saved.add(entry);
  }

  PROP(int, DataVersion)
  PROP(std::vector<std::string>, Content_arr)
};
