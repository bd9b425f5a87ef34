/*
 * Checks that a name keeps the class first registered for it, that an unknown name gives null, and
 * that two instances of a class are separate objects.
 */
#include "support/class.h"

#include <gtest/gtest.h>

namespace {
struct Slash : eng::Object {};
struct Heal : eng::Object {};
} // namespace

TEST(Class, MakesObjectsByName) {
  auto* slash = Class::Register<Slash>("Slash");
  EXPECT_EQ(Class::Register<Heal>("Slash"), slash); // the first one stays
  EXPECT_EQ(Class::forName("Slash"), slash);
  EXPECT_EQ(Class::forName("Heal"), nullptr);
  EXPECT_EQ(slash->getName(), "Slash");
  auto one = slash->newInstance(), other = slash->newInstance();
  EXPECT_TRUE(eng::exactly<Slash>(one));
  EXPECT_NE(one.get(), other.get());
}
