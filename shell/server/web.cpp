#include "shell/server/web.h"

#include <httplib.h>

namespace server {

Web::Web(int port, const std::filesystem::path& folder, std::function<void(const std::string&)> control)
    : host_(std::make_unique<httplib::Server>()), port_(port) {
  host_->Get("/", [](const httplib::Request& request, httplib::Response& response) {
    response.set_content(request.remote_addr, "text/plain");
  });
  host_->Post("/control", [control](const httplib::Request& request, httplib::Response& response) {
    try {
      control(request.body);
      response.set_content("done\n", "text/plain");
    } catch (const std::exception& error) {
      response.status = 400;
      response.set_content(error.what() + std::string("\n"), "text/plain");
    }
  });
  host_->set_mount_point("/", folder.string());
  host_->set_keep_alive_max_count(1); // stop() would wait for lines that are kept open
  host_->set_socket_options([](int descriptor) { // the library's own would share a port that is taken
    int on = 1;
    setsockopt(descriptor, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  });
  if (port == 0) port_ = host_->bind_to_any_port("127.0.0.1");
  else if (!host_->bind_to_port("127.0.0.1", port)) port_ = -1;
  if (port_ < 0) throw std::runtime_error("port " + std::to_string(port) + " cannot be opened");
  thread_ = std::thread([this] { host_->listen_after_bind(); });
  while (!host_->is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1)); // stop() would be missed
}

Web::~Web() {
  host_->stop();
  thread_.join();
}

} // namespace server
