#include "engine/core/value.h"

#include <gtest/gtest.h>

using namespace eng;

// Small dictionaries are looked through, large ones have an index: both must behave alike.
TEST(Dictionaries, KeepTheirOrderWhateverTheirSize) {
  for (int size : {4, 1000}) {
    auto dict = make<Dict>();
    for (int i = 0; i < size; ++i) dict->set(i, i * 2);
    dict->set(1, "new"); // moves to the end
    dict->remove(2);
    dict->remove("absent");
    EXPECT_EQ(dict->count(), size - 1);
    EXPECT_EQ(dict->keyAt(0).number(), 0);
    EXPECT_EQ(dict->keyAt(1).number(), 3);
    EXPECT_EQ(dict->keyAt(size - 2).number(), 1);
    EXPECT_EQ(dict->get(1).text(), "new");
    EXPECT_FALSE(dict->get(2));
    auto copy = dict->copy();
    dict->clear();
    EXPECT_FALSE(dict->get(3));
    dict->set(3, "again");
    EXPECT_EQ(dict->get(3).text(), "again");
    EXPECT_EQ(copy->get(3).number(), 6);
    copy->set(3, "other");
    EXPECT_EQ(copy->count(), size - 1);
    EXPECT_EQ(copy->at(size - 2).text(), "other");
  }
}
