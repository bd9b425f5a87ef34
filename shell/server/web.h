#pragma once
#include <atomic>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <thread>

namespace httplib {
class Server;
}

namespace server {

// An HTTP host: "/" answers with the caller's address, "/packs/" with what lies among the packs, "/feedback/eat" keeps
// a line of what players write, all else comes from the folder.
class Web {
public:
  // Orders arrive by POST /control; what they raise is told to the caller.
  Web(int port, const std::filesystem::path& folder, const std::filesystem::path& packs,
      const std::filesystem::path& letters, std::function<void(const std::string& order)> control);
  ~Web();
  void stop();

  int port() const { return port_; }
  enum Way { Good, Cut, Broken, Slow };
  std::atomic<Way> packsArrive = Good;

private:
  std::unique_ptr<httplib::Server> host_;
  int port_;
  std::thread thread_;
};

} // namespace server
