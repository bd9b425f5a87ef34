#include "shell/server/web.h"

#include "shell/server/tables.h"

#include <fstream>
#include <httplib.h>

namespace server {

static void sendPack(const std::filesystem::path& file, Web::Way way, httplib::Response& response) {
  std::ifstream in(file, std::ios::binary);
  auto bytes = std::make_shared<std::string>(std::istreambuf_iterator<char>(in), std::istreambuf_iterator<char>());
  if (bytes->empty()) return void(response.status = 404);
  if (way == Web::Broken) bytes->resize(bytes->size() / 2);
  const std::size_t piece = bytes->size() / 50 + 1;
  response.set_content_provider(bytes->size(), "application/zip",
                                [=](std::size_t from, std::size_t count, httplib::DataSink& sink) {
                                  if (way == Web::Cut && from > bytes->size() / 2) return false;
                                  if (way == Web::Slow) std::this_thread::sleep_for(std::chrono::milliseconds(50));
                                  return sink.write(bytes->data() + from, std::min(count, piece));
                                });
}

// What the publisher sells, and how a purchase can go. The links are read by who shows the page.
static std::string publishersShop() {
  std::string page = "<h2>Diamonds</h2>\n<ul>\n";
  const auto link = [](const Row& product, const std::string& way, const std::string& text) {
    return "<li><a href=\"pay/" + product.text("product") + "/" + entry(product.text("settings"), "money") + "/" + way +
           "\">" + text + "</a></li>\n";
  };
  const Table& products = table("recharge_ios");
  for (auto& [serial, product] : products)
    page += link(product, "done", product.text("name") + " for $" + product.text("price"));
  page += "</ul>\n<h2>When it does not go well</h2>\n<ul>\n";
  const Row& first = products.begin()->second;
  for (auto [way, text] : {std::pair{"late", "The game hears late of it"},
                           {"twice", "The game is told twice"},
                           {"refused", "The card is refused"}})
    page += link(first, way, text);
  return page + "</ul>\n<p><a href=\"pay/0/0/cancelled\">Not now</a></p>\n";
}

Web::Web(int port, const std::filesystem::path& folder, const std::filesystem::path& packs,
         const std::filesystem::path& letters, std::function<void(const std::string&)> control)
    : host_(std::make_unique<httplib::Server>()), port_(port) {
  host_->Get("/", [](const httplib::Request& request, httplib::Response& response) {
    response.set_content(request.remote_addr, "text/plain");
  });
  host_->Get("/pay", [](const httplib::Request&, httplib::Response& response) {
    response.set_content(publishersShop(), "text/html");
  });
  host_->Post("/control", [control](const httplib::Request& request, httplib::Response& response) {
    if (request.has_header("Origin")) return void(response.status = 403); // some web page in a browser
    try {
      control(request.body);
      response.set_content("done\n", "text/plain");
    } catch (const std::exception& error) {
      response.status = 400;
      response.set_content(error.what() + std::string("\n"), "text/plain");
    }
  });
  host_->Get(R"(/packs/(\w[\w.-]*))", [=, this](const httplib::Request& request, httplib::Response& response) {
    sendPack(packs / request.matches[1].str(), packsArrive, response);
  });
  host_->Post("/feedback/eat", [=, this](const httplib::Request& request, httplib::Response& response) {
    if (packsArrive != Good) return void(response.status = 503);
    std::ofstream(letters, std::ios::app) << request.body << '\n';
  });
  host_->set_mount_point("/", folder.string());
  host_->set_file_extension_and_mimetype_mapping("", "text/html");
  host_->set_keep_alive_max_count(1); // stop() would wait for lines that are kept open
  host_->set_keep_alive_timeout(1);   // and for the spare ones of browsers
  host_->set_read_timeout(1);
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

Web::~Web() { stop(); }

void Web::stop() {
  host_->stop();
  if (thread_.joinable()) thread_.join();
}

} // namespace server
