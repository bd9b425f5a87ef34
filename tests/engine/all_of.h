#pragma once
// Nodes that only their type tells: allOf<LTableView>(list)[0]->setPage(1). What the player sees has a name, as in
// rig.tap("Accept").
#include "engine/scene/node.h"

#include <vector>

template <class T> std::vector<T*> allOf(eng::Node* root) {
  std::vector<T*> found;
  if (auto* one = eng::as<T>(root)) found.push_back(one);
  for (int i = 0; i < root->count(); i++)
    for (auto* one : allOf<T>(root->childAt(i))) found.push_back(one);
  return found;
}
