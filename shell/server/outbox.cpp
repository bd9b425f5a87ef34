#include "shell/server/outbox.h"

#include "network/sockets/errors.h"

namespace server {

void Outbox::send(std::string bytes) {
  {
    std::lock_guard lock(lock_);
    if (closed_) return;
    size_ += bytes.size();
    waiting_.push_back(std::move(bytes));
    if (size_ <= most) return changed_.notify_one();
  }
  close();
}

void Outbox::run() {
  std::unique_lock lock(lock_);
  while (true) {
    changed_.wait(lock, [this] { return closed_ || !waiting_.empty(); });
    if (closed_) return;
    const std::string bytes = std::move(waiting_.front());
    waiting_.pop_front();
    lock.unlock();
    try {
      channel_->write(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    } catch (const network::io_error&) { close(); }
    lock.lock();
    size_ -= bytes.size();
  }
}

void Outbox::close() {
  {
    std::lock_guard lock(lock_);
    closed_ = true;
    changed_.notify_one();
  }
  channel_->disconnect();
}

} // namespace server
