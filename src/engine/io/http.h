#pragma once
// HTTP on a worker thread; answers arrive on the game thread, and are dropped when their owner is gone.
#include "engine/core/call.h"

#include <string>
#include <string_view>

namespace eng::http {

struct Reply {
  bool ok = false; // status 200 to 299, and received whole
  int status = 0;
  std::string body, error, tag;
};
using Done = Call<void(const Reply&)>;

void timeouts(int connectSeconds, int totalSeconds); // for all later requests; 30 and 360 at first
void get(std::string_view address, Done done, std::string_view tag = {});
void post(std::string_view address, std::string_view body, Done done, std::string_view tag = {});
std::string escaped(const std::string& text); // for a value in the query of an address

class Progress : public Object { // readable from any thread
public:
  std::atomic<int> percent{0};
  std::atomic<int64_t> bytes{0}; // of the file so far
  std::atomic<bool> cancelled{false};
};
// With resume it asks from the file's length on, and appends only to a partial answer; what had arrived when a transfer
// breaks off stays for the next time. Without, the file changes only once the new one is whole. It may have 512 MB.
Ref<Progress> download(std::string_view address, std::string_view path, bool resume, Done done,
                       std::string_view tag = {});

} // namespace eng::http
