#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <thread>

namespace httplib {
class Server;
}

namespace server {

// An HTTP host: "/" answers with the caller's address, all else comes from the folder.
class Web {
public:
  // Orders arrive by POST /control; what they raise is told to the caller.
  Web(int port, const std::filesystem::path& folder, std::function<void(const std::string& order)> control);
  ~Web();

  int port() const { return port_; }

private:
  std::unique_ptr<httplib::Server> host_;
  int port_;
  std::thread thread_;
};

} // namespace server
