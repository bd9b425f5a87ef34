/*
 * Tests requests and downloads against a small server that runs on its own thread in this process.
 * A test gives the server a function from request text to raw answer, starts a request with an
 * Answered as owner, and runs frames until the reply is in. Broken, slow or odd answers are made
 * by cutting the raw text, sleeping or choosing the status. The server function runs on the server
 * thread, the reply callback while the test waits.
 */
#include "engine/io/files.h"
#include "engine/io/http.h"

#include "engine/core/text.h"
#include "folder.h"
#include "soon.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

using namespace eng;
using namespace std::chrono_literals;

namespace {

// Answers each request on the loopback address as the test says; one connection at a time.
class Server {
public:
  using Answer = std::function<std::string(const std::string& request)>;
  explicit Server(Answer answer) : answer_(std::move(answer)), listener_(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    // The port in the address is still 0, so the system picks a free one, and getsockname below
    // tells which. Listening begins before the thread does, so a request can connect as soon as
    // the constructor returns.
    bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
    listen(listener_, 8);
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this] { serve(); });
  }
  ~Server() {
    // Shutting the listener down wakes the thread from accept, which then fails and ends the loop.
    // The descriptor is closed only after the join, so that its number cannot be reused while the
    // thread still holds it.
    shutdown(listener_, SHUT_RDWR);
    thread_.join();
    close(listener_);
  }
  std::string at(std::string path) const { return "http://127.0.0.1:" + std::to_string(port_) + path; }

private:
  void serve() {
    for (int client; (client = accept(listener_, nullptr, nullptr)) >= 0; close(client)) {
      std::string request;
      char buffer[4096];
      // A request may arrive in several pieces, so reading goes on until it is whole or the client
      // hangs up.
      for (ssize_t count; !whole(request) && (count = recv(client, buffer, sizeof buffer, 0)) > 0;)
        request.append(buffer, count);
      auto answer = answer_(request);
      // A client that has timed out may be gone by now; without this flag the send could raise
      // SIGPIPE and end the whole test program.
      send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
    }
  }
  static bool whole(const std::string& request) {
    auto end = request.find("\r\n\r\n");
    if (end == std::string::npos) return false;
    auto length = request.find("Content-Length: ");
    // The 4 is the blank line that ends the head and the 16 is the length of "Content-Length: ". A
    // posted body of 5 bytes is whole once the request has end + 4 + 5 bytes; without a length the
    // head is enough.
    return length == std::string::npos || request.size() >= end + 4 + toInt(request.substr(length + 16));
  }
  Answer answer_;
  int listener_;
  int port_;
  std::thread thread_;
};

// Extra headers must each bring their own line end. The connection is announced as closing because
// the server closes it after one answer.
std::string answer(std::string status, std::string body, std::string headers = "") {
  return "HTTP/1.1 " + status + "\r\n" + headers + "Content-Length: " + std::to_string(body.size()) +
         "\r\nConnection: close\r\n\r\n" + body;
}
bool asks(const std::string& request, std::string_view part) { return request.find(part) != std::string::npos; }

// Runs frames until the answer has come.
struct Answered {
  std::optional<http::Reply> reply;
  Life life;
  http::Done done() {
    return {this, [this](const http::Reply& got) { reply = got; }};
  }
  http::Reply wait() {
    EXPECT_TRUE(soon([this] { return reply.has_value(); })) << "no answer came";
    // If no answer came, an empty reply lets the following checks fail instead of reading an empty
    // optional.
    return reply.value_or(http::Reply());
  }
};

} // namespace

TEST(Http, OnlyTwoHundredsAreGood) {
  Server server([](const std::string& request) {
    if (asks(request, "/moved")) return answer("302 Found", "", "Location: /good\r\n");
    if (asks(request, "/file")) return answer("302 Found", "", "Location: file:///etc/hostname\r\n");
    if (asks(request, "/absent")) return answer("404 Not Found", "page");
    // The head takes 57 bytes, so 60 leave only 3 of the 5 promised body bytes.
    if (asks(request, "/broken")) return answer("200 OK", "12345").substr(0, 60);
    if (asks(request, "POST /echo")) return answer("201 Created", request.substr(request.find("\r\n\r\n") + 4));
    return answer("200 OK", std::string("a\0b", 3));
  });
  struct Case {
    std::string address;
    bool ok;
    int status;
    std::string body;
  };
  // A redirect is followed to another http address but not to a file, where the reply keeps its
  // status 302. Status 0 means that no server answered. The error text is empty exactly when the
  // reply is good, so a 404 has both a body and an error.
  for (auto& [address, ok, status, body] :
       {Case{server.at("/good"), true, 200, std::string("a\0b", 3)},
        Case{server.at("/moved"), true, 200, std::string("a\0b", 3)}, Case{server.at("/absent"), false, 404, "page"},
        Case{server.at("/file"), false, 302, ""}, Case{"file:///etc/hostname", false, 0, ""},
        Case{"http://127.0.0.1:1/refused", false, 0, ""}}) {
    Answered answered;
    http::get(address, answered.done(), "the tag");
    auto reply = answered.wait();
    EXPECT_EQ(reply.ok, ok) << address;
    EXPECT_EQ(reply.status, status) << address;
    EXPECT_EQ(reply.body, body) << address;
    EXPECT_EQ(reply.error.empty(), ok) << address;
    EXPECT_EQ(reply.tag, "the tag") << address;
  }
  Answered broken;
  http::get(server.at("/broken"), broken.done());
  EXPECT_FALSE(broken.wait().ok);

  Answered posted;
  http::post(server.at("/echo"), std::string("x=1\0&", 5), posted.done());
  EXPECT_EQ(posted.wait().body, std::string("x=1\0&", 5));
}

TEST(Http, TimesOutAndDropsAnswersWithoutOwner) {
  Server server([](const std::string& request) {
    if (asks(request, "/slow")) std::this_thread::sleep_for(1500ms);
    return answer("200 OK", "late");
  });
  // The limit of one second lies below the 1.5 seconds the server sleeps. It holds for the request
  // started under it, even though it is raised again before the answer is due.
  http::timeouts(1, 1);
  Answered slow;
  http::get(server.at("/slow"), slow.done());
  http::timeouts(30, 360); // for later requests
  auto reply = slow.wait();
  EXPECT_FALSE(reply.ok);
  EXPECT_NE(reply.error, "");

  bool called = false;
  {
    struct Owner {
      Life life;
    } owner;
    // The owner dies at the end of this block, before any frame has run, so its callback must be
    // dropped.
    http::get(server.at("/"), {&owner, [&] { called = true; }});
  }
  // Waiting for a second answer runs the frames in which the ownerless one could have called back.
  Answered after;
  http::get(server.at("/"), after.done());
  EXPECT_TRUE(after.wait().ok);
  EXPECT_FALSE(called);
}

TEST(Http, DownloadsAppendOnlyToPartialAnswers) {
  const Folder folder;
  const std::string &root = folder.root, path = root + "/file";
  Server server([](const std::string& request) {
    bool part = asks(request, "Range: bytes=3-");
    if (asks(request, "/parts")) return part ? answer("206 Partial Content", "DEF") : answer("200 OK", "ABCDEF");
    if (asks(request, "/refuses")) return part ? answer("416 Range Not Satisfiable", "no") : answer("200 OK", "ABCDEF");
    if (asks(request, "/absent")) return answer("404 Not Found", "page");
    if (asks(request, "/breaks")) {
      auto whole = part ? answer("206 Partial Content", "DEF") : answer("200 OK", "ABCDEF");
      return whole.substr(0, whole.size() - 1);
    }
    if (asks(request, "/endless")) return answer("206 Partial Content", "DEF");
    if (asks(request, "/empty")) return answer("200 OK", "");
    return answer("200 OK", "ABCDEF"); // knows no parts
  });
  struct Case {
    std::string address;
    const char* before;
    bool resume, ok;
    std::string after; // "" = no file
  };
  // With abc on disk, resuming asks for bytes from 3 on. A 206 is appended, a 200 replaces the
  // file, and a 416 leads to a new request for the whole. A resumed download that breaks off keeps
  // what came, abcDE, to go on from later; a fresh one that breaks off leaves the old abc. An
  // error page does not reach the file.
  for (auto& [address, before, resume, ok, after] :
       {Case{"/parts", "abc", true, true, "abcDEF"}, Case{"/parts", nullptr, true, true, "ABCDEF"},
        Case{"/parts", "abc", false, true, "ABCDEF"}, Case{"/whole", "abc", true, true, "ABCDEF"},
        Case{"/refuses", "abc", true, true, "ABCDEF"}, Case{"/absent", "abc", true, false, "abc"},
        Case{"/absent", "abc", false, false, "abc"}, Case{"/absent", nullptr, false, false, ""},
        Case{"/breaks", "abc", true, false, "abcDE"}, Case{"/breaks", "abc", false, false, "abc"},
        Case{"/empty", "abc", false, true, ""}}) {
    std::filesystem::remove(path);
    if (before) files::write(path, before);
    Answered answered;
    auto progress = http::download(server.at(address), path, resume, answered.done());
    EXPECT_EQ(answered.wait().ok, ok) << address << resume;
    EXPECT_EQ(files::read(path).value_or(""), after) << address << resume;
    EXPECT_EQ(progress->percent == 100, ok) << address << resume;
    EXPECT_LE(files::entries(root).size(), 1u) << address << resume; // nothing half done beside it
  }

  constexpr int64_t most = 512 << 20;
  files::write(path, "");
  // The file starts 2 bytes below the limit, so the 3 bytes of DEF would end 1 above it. Resizing
  // spares writing half a gigabyte.
  std::filesystem::resize_file(path, most - 2);
  Answered endless;
  http::download(server.at("/endless"), path, true, endless.done());
  EXPECT_FALSE(endless.wait().ok);
  EXPECT_FALSE(files::exists(path)) << "it would be as long the next time";

  Answered nowhere;
  http::download(server.at("/whole"), root + "/absent/file", false, nowhere.done());
  EXPECT_FALSE(nowhere.wait().ok);
}
