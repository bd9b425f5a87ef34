#pragma once
// Gives touches and keys to the nodes that take them.
#include "engine/scene/node.h"
#include "engine/scene/stage.h"

#include <map>
#include <optional>

namespace eng {

class Touches {
public:
  struct Entry {
    Node* node;
    TouchRule rule;
    uint64_t age = 0; // the later joined, the larger
    bool left = false;
    std::shared_ptr<Entry> dialog = nullptr; // that it lies on
    uint64_t ageAbove = 0;                   // of a dialog: how it counts for what lies on it
    int cover = 0;                           // dialogs that lie below it, and itself if it is one
  };
  static Touches& all();

  std::shared_ptr<Entry> join(Node& node, TouchRule rule);
  void leave(Entry& entry);
  void rejoin(Entry& entry, TouchRule rule); // keeps the touches that it has claimed
  void setPriority(Entry& entry, int priority);
  void send(Stage::Phase phase, int finger, Vec at, Size window);
  void cancelAll();
  Vec at(int finger) const; // where it was last
  // For what is built anew below a finger: the touch that such a node, or what lies on it, has claimed, and how those
  // who have taken its place claim it, too.
  std::optional<Touch> on(const Node& node) const;
  void ask(int finger, const Node* within = nullptr);
  bool any() const { return !fingers_.empty(); }
  bool anyoneAt(Vec at) const;
  bool refused = false; // new touches, while scenes fade

  void joinKeys(Node& node);
  void leaveKeys(Node& node);
  void send(Key key);

private:
  struct Finger {
    Touch touch;
    std::vector<std::shared_ptr<Entry>> claimers; // in the order in which they were asked
    bool open = true;                             // while they are
  };
  std::shared_ptr<Entry> dialogOf(const Entry& entry) const;
  int coverOf(const Entry& entry) const;
  bool coversKeys(const Entry& entry) const;
  void sort();
  void begin(Touch touch);
  void end(int finger, void (Node::*told)(const Touch&));
  static void tell(const Finger& finger, void (Node::*told)(const Touch&));

  std::vector<std::shared_ptr<Entry>> entries_; // in the order in which they are asked
  std::vector<std::shared_ptr<Entry>> dialogs_; // those of them that lead
  std::map<int, Finger> fingers_;
  struct KeyTaker {
    Node* node;
    uint64_t age;
    friend bool operator==(KeyTaker, KeyTaker) = default;
  };
  std::vector<KeyTaker> keyTakers_;
  uint64_t joined_ = 0;
};

} // namespace eng
