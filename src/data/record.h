#pragma once
// A record that is kept on this device. It names its fields once, in the order in which they are stored:
//
//   class WAgreementData : public Record<WAgreementData> {
//     PROP(int, DataIndentifier)
//     static auto fields(auto& self) { return std::tie(self.DataIndentifier_); }
//   };
#include "data/model.h"

#include <tuple>

template <class Self> class Record : public YGameDataModel {
public:
  // A shorter list has another form and changes nothing, and an entry of another kind does not count.
  void initWithArray(const eng::List& saved) override {
    std::apply(
        [&](auto&... fields) {
          int index = 0;
          if (saved.count() >= int(sizeof...(fields))) (read(saved.at(index++), fields), ...);
        },
        Self::fields(static_cast<Self&>(*this)));
  }
  void encodeWithArray(eng::List& saved) const override {
    std::apply([&](auto&... fields) { (saved.add(stored(fields)), ...); },
               Self::fields(static_cast<const Self&>(*this)));
  }

private:
  static void read(const eng::Value& value, eng::Ref<eng::Dict>& field) {
    if (value.dict()) field = value.dict();
  }
  template <class T> static void read(const eng::Value& value, T& field) {
    if (!value.isText()) return;
    if constexpr (std::is_same_v<T, std::string>) field = value.string();
    else if constexpr (std::is_same_v<T, bool>) field = value.number() == 1;
    else field = T(value.number());
  }
  static eng::Value stored(bool field) { return int(field); }
  template <class T> static eng::Value stored(const T& field) { return field; }
};
