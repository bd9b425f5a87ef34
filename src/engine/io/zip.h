#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace eng {

class Zip {
public:
  explicit Zip(const std::string& path);
  ~Zip();
  bool good() const;
  const std::string& error() const; // of the last failure
  struct Entry {
    std::string name; // folders end in "/"
    uint64_t size;
  };
  const std::vector<Entry>& entries() const;
  // Gives the entry in pieces; false on any error, or when the receiver answers false.
  bool read(int index, const std::function<bool(std::string_view piece)>& piece);
  // Unpacks all; names that leave the folder are refused.
  bool unpack(const std::string& folder, const std::function<void(int done, int count)>& progress = {});

private:
  struct State;
  std::unique_ptr<State> state_;
};

} // namespace eng
