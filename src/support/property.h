#pragma once
// PROP(int, CardQuality, 1) declares a field with getCardQuality() and setCardQuality(), 1 at first.
#include <utility>

#define PROP(Type, Name, ...)                                                                                          \
public:                                                                                                                \
  const Type& get##Name() const { return Name##_; }                                                                    \
  void set##Name(Type value) { Name##_ = std::move(value); }                                                           \
                                                                                                                       \
private:                                                                                                               \
  Type Name##_{__VA_ARGS__};                                                                                           \
                                                                                                                       \
public:
