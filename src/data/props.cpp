/*
 * Names the props table, where the first of several equal serials wins.
 */
#include "data/props.h"

KRewardItemInfoList::KRewardItemInfoList() : Table("award_items", Doubles::FindFirst) {}
