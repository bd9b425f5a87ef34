#pragma once
#include "data/heroes.h"
#include "engine/scene/node.h"

// Who a hero is, for the lower half of his page; with a button for his film, when it is asked for and he has one.
eng::Ref<eng::Node> heroStory(const KCardInfo& hero, bool withFilm);
