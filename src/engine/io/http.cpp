#include "engine/io/http.h"

#include "engine/core/clock.h"
#include "engine/io/files.h"

#include <curl/curl.h>
#include <filesystem>
#include <map>
#include <mutex>
#include <thread>

namespace eng::http {
namespace {

struct Closer {
  void operator()(FILE* file) const { std::fclose(file); }
};

constexpr size_t largestPage = 32 << 20; // what does not go into a file
constexpr int64_t largestFile = 512 << 20;

struct Transfer {
  std::string address, post, path, part;
  bool isPost = false, resume = false;
  int connectSeconds, totalSeconds;
  Done done;
  Reply reply;
  Ref<Progress> progress;
  Outside outside; // the game waits for it

  CURL* curl = nullptr;
  std::unique_ptr<FILE, Closer> file;
  int64_t have = 0; // bytes of the file that were there before
  char error[CURL_ERROR_SIZE] = "";

  ~Transfer() {
    if (curl) curl_easy_cleanup(curl);
  }
  int status() const {
    long status = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    return int(status);
  }
  bool good() const { return status() >= 200 && status() < 300; }

  void prepare() {
    if (!curl) curl = curl_easy_init();
    curl_easy_reset(curl);
    auto set = [&](CURLoption option, auto value) { curl_easy_setopt(curl, option, value); };
    set(CURLOPT_URL, address.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 10L);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_CONNECTTIMEOUT, long(connectSeconds));
    set(CURLOPT_TIMEOUT, long(totalSeconds));
    set(CURLOPT_ERRORBUFFER, error);
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_WRITEFUNCTION, &Transfer::receive);
    if (isPost) {
      set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(post.size()));
      set(CURLOPT_POSTFIELDS, post.c_str());
    }
    if (progress) {
      set(CURLOPT_NOPROGRESS, 0L);
      set(CURLOPT_XFERINFODATA, this);
      set(CURLOPT_XFERINFOFUNCTION, &Transfer::goesOn);
      set(CURLOPT_LOW_SPEED_LIMIT, 1L); // a line that has gone quiet
      set(CURLOPT_LOW_SPEED_TIME, long(connectSeconds));
    }
    if (have > 0) set(CURLOPT_RANGE, (std::to_string(have) + "-").c_str());
  }

  static int goesOn(void* self, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return static_cast<Transfer*>(self)->progress->cancelled;
  }
  static size_t receive(char* bytes, size_t, size_t count, void* self) {
    return static_cast<Transfer*>(self)->take({bytes, count}) ? count : 0;
  }
  bool take(std::string_view bytes) {
    if (!progress || !good()) { // an error page is no file
      reply.body += bytes;
      return reply.body.size() <= largestPage;
    }
    if (!file && !open()) return false;
    progress->bytes += bytes.size();
    if (progress->bytes > largestFile || std::fwrite(bytes.data(), 1, bytes.size(), file.get()) != bytes.size())
      return false;
    curl_off_t rest = -1;
    curl_easy_getinfo(curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &rest);
    if (rest > 0) progress->percent = int(std::min<int64_t>(100, progress->bytes * 100 / (have + rest)));
    return true;
  }
  bool open() {
    if (path.empty()) return false;
    bool append = have > 0 && status() == 206;
    if (!append) have = 0;
    progress->bytes = have;
    file.reset(std::fopen(part.c_str(), append ? "ab" : "wb"));
    return bool(file);
  }

  // The transfer is over; false when it has to run once more.
  bool finish(CURLcode code) {
    if (have > 0 && code == CURLE_OK && status() >= 400 &&
        status() < 500) { // nothing from there on: the whole file, then
      have = 0;
      reply.body.clear();
      return false;
    }
    reply.status = status();
    reply.ok = code == CURLE_OK && good();
    if (code != CURLE_OK) reply.error = *error ? error : curl_easy_strerror(code);
    else if (!reply.ok) reply.error = "status " + std::to_string(reply.status);
    if (progress) reply.ok = store(reply.ok);
    return true;
  }
  bool store(bool whole) {
    if (whole && !file) whole = open(); // an empty file
    bool written = !file || std::fclose(file.release()) == 0;
    if (whole && !(written && (resume || std::rename(part.c_str(), path.c_str()) == 0))) {
      reply.error = "cannot write " + path;
      whole = false;
    }
    if (!whole && (!resume || progress->bytes > largestFile)) std::remove(part.c_str());
    if (whole) progress->percent = 100;
    return whole;
  }
};

// One thread that runs all transfers side by side.
class Worker {
public:
  Worker() : multi_(curl_multi_init()), thread_([this] { work(); }) {}
  // What is under way at the end is left as it is: its callbacks may reach objects that are gone.
  void stop() {
    stopping_ = true;
    curl_multi_wakeup(multi_);
    thread_.join();
  }
  void add(std::unique_ptr<Transfer> transfer) {
    {
      std::lock_guard lock(mutex_);
      waiting_.push_back(std::move(transfer));
    }
    curl_multi_wakeup(multi_);
  }

private:
  void begin(std::unique_ptr<Transfer> transfer) {
    transfer->prepare();
    curl_multi_add_handle(multi_, transfer->curl);
    running_[transfer->curl] = std::move(transfer);
  }
  void work() {
    while (!stopping_) {
      std::vector<std::unique_ptr<Transfer>> added;
      {
        std::lock_guard lock(mutex_);
        added.swap(waiting_);
      }
      for (auto& transfer : added) begin(std::move(transfer));
      int count = 0;
      curl_multi_perform(multi_, &count);
      while (auto* message = curl_multi_info_read(multi_, &count))
        if (message->msg == CURLMSG_DONE) end(message->easy_handle, message->data.result);
      curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
    }
  }
  void end(CURL* curl, CURLcode code) {
    auto transfer = std::move(running_.extract(curl).mapped());
    curl_multi_remove_handle(multi_, curl);
    if (!transfer->finish(code)) return begin(std::move(transfer));
    // The game thread lets the transfer go, since the callback and what it holds belong there.
    eng::post([transfer = std::shared_ptr<Transfer>(std::move(transfer))] { transfer->done(transfer->reply); });
  }

  CURLM* multi_;
  std::mutex mutex_;
  std::vector<std::unique_ptr<Transfer>> waiting_;
  std::map<CURL*, std::unique_ptr<Transfer>> running_;
  std::atomic<bool> stopping_{false};
  std::thread thread_; // last: it uses the rest
};

Worker& worker() {
  static Worker* worker = [] {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    return new Worker;
  }();
  static struct AtExit {
    ~AtExit() { worker->stop(); }
  } atExit;
  return *worker;
}

int connectLimit = 30, totalLimit = 360;

std::unique_ptr<Transfer> request(std::string_view address, Done done, std::string_view tag) {
  auto transfer = std::make_unique<Transfer>();
  transfer->address = address;
  transfer->connectSeconds = connectLimit;
  transfer->totalSeconds = totalLimit;
  transfer->done = std::move(done);
  transfer->reply.tag = tag;
  return transfer;
}

} // namespace

void timeouts(int connectSeconds, int totalSeconds) {
  connectLimit = connectSeconds;
  totalLimit = totalSeconds;
}

void get(std::string_view address, Done done, std::string_view tag) {
  worker().add(request(address, std::move(done), tag));
}

void post(std::string_view address, std::string_view body, Done done, std::string_view tag) {
  auto transfer = request(address, std::move(done), tag);
  transfer->isPost = true;
  transfer->post = body;
  worker().add(std::move(transfer));
}

std::string escaped(const std::string& text) {
  const std::unique_ptr<char, decltype(&curl_free)> safe(curl_easy_escape(nullptr, text.c_str(), int(text.size())),
                                                         curl_free);
  return safe ? safe.get() : "";
}

Ref<Progress> download(std::string_view address, std::string_view path, bool resume, Done done, std::string_view tag) {
  auto transfer = request(address, std::move(done), tag);
  transfer->path = files::pathOf(path);
  transfer->resume = resume;
  static int parts = 0; // a file that is not continued is written beside its place until it is whole
  transfer->part = resume ? transfer->path : transfer->path + ".part" + std::to_string(++parts);
  auto progress = transfer->progress = make<Progress>();
  std::error_code none;
  if (auto size = std::filesystem::file_size(transfer->path, none); resume && !none) transfer->have = int64_t(size);
  worker().add(std::move(transfer));
  return progress;
}

} // namespace eng::http
