// Plays battle records to their end, on a stage without window or graphics. Random bytes seldom make a whole frame, so
// most changes go to the events inside of the frames, and to their order. The package has battles to begin with.
#include "battle/record/frames.h"
#include "battle/replay/mode.h"
#include "battle/replay/scene.h"
#include "engine/app/rig.h"
#include "engine/io/files.h"
#include "places.h"
#include "support/layout.h"

#include <cstdint>
#include <random>

using namespace eng;

using Events = std::vector<std::unique_ptr<google::protobuf::Message>>;

// takeFrame has to shorten record, or this loop would not end. It stops at the first frame that
// can't be taken; frames without an event are left out.
static Events eventsOf(std::string_view record) {
  Events events;
  while (const auto frame = battle::takeFrame(record))
    if (auto event = frame->event()) events.push_back(std::move(event));
  return events;
}

extern "C" std::size_t LLVMFuzzerMutate(uint8_t* data, std::size_t size, std::size_t most);
// Changes data in place and returns the new size, which must not pass most.
extern "C" std::size_t LLVMFuzzerCustomMutator(uint8_t* data, std::size_t size, std::size_t most, unsigned seed) {
  std::mt19937 random(seed);
  auto events = eventsOf({reinterpret_cast<const char*>(data), size});
  // Without events there is nothing to pick from, as the choice below divides by their count. One
  // time in 50 the raw bytes change all the same, so that broken frames are tried too.
  if (events.empty() || random() % 50 == 0) return LLVMFuzzerMutate(data, size, most);

  const auto any = [&] { return events.begin() + long(random() % events.size()); };
  const auto chosen = any();
  switch (random() % 8) {
  case 0: events.erase(chosen); break;
  case 1: std::iter_swap(chosen, any()); break;
  default:
    // Partial, as changed bytes may lack required fields. The 64 bytes more are room to grow: 10
    // bytes may become up to 74.
    std::string bytes = (*chosen)->SerializePartialAsString();
    const std::size_t length = bytes.size();
    bytes.resize(length + 64);
    bytes.resize(LLVMFuzzerMutate(reinterpret_cast<uint8_t*>(bytes.data()), length, bytes.size()));
    std::unique_ptr<google::protobuf::Message> changed((*chosen)->New());
    changed->ParsePartialFromString(bytes);
    if (random() % 4 == 0) events.insert(chosen, std::move(changed));
    else *chosen = std::move(changed);
  }
  std::string record;
  // Framing the events anew keeps the frames whole; only the cut to most can break the last one.
  for (auto& event : events) battle::addFrame(record, *event);
  record.resize(std::min(record.size(), most));
  std::copy(record.begin(), record.end(), data);
  return record.size();
}

// Each record of this kind has to come to its end, whatever it tells.
static constexpr int WatchedBattle = -9;
static bool ended;
struct Watched : BattleMode {
  void settle() override { ended = true; }
};

// Built once and kept for all runs, hence the clearing of log and sounds after each.
struct Game {
  Rig rig{{320, 480}};
  Game() {
    files::setWritable("/tmp/record_fuzz");
    files::setPackage(places::package);
    files::addPath("iphone");
    CCPDefine::unitIdentifier();
    BattleMode::Row<Watched> row(WatchedBattle);
  }
};

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, std::size_t size) {
  static Game game;
  Rig& rig = game.rig;
  const std::string record(reinterpret_cast<const char*>(data), size);
  const auto events = eventsOf(record);
  const auto* opening = events.empty() ? nullptr : dynamic_cast<battle::InitEvent*>(events[0].get());
  // Only a record that opens with the watched kind must end; others just play for up to 200
  // frames.
  const bool ends = opening && opening->kind() == WatchedBattle;

  ended = false;
  stage().replace(make<BattleScene>(make<BattleInitInfo>(record)));
  rig.step();
  // Three events give 400 + 1200 = 1600 frames of half a second.
  const int frames = ends ? 400 + 400 * int(events.size()) : 200;
  for (int frame = 0; frame < frames && !ended && as<BattleScene>(rig.scene()); frame++) {
    stage().timeScale = 1;
    rig.step(.5);
  }
  // Leaving the battle's scene counts as an end as well as settle does.
  if (ends && !ended && as<BattleScene>(rig.scene())) __builtin_trap();
  rig.log.clear();
  rig.sounds.clear();
  return 0;
}
