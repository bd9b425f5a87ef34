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
  bool good() const;                // can be read, and no name in it leaves the folder where it is unpacked
  const std::string& error() const; // of the last failure
  struct Entry {
    std::string name; // folders end in "/"
    uint64_t size;
  };
  const std::vector<Entry>& entries() const;
  // Gives the entry in pieces; false on any error, or when the receiver answers false.
  bool read(int index, const std::function<bool(std::string_view piece)>& piece);
  bool unpack(int index, const std::string& folder);

private:
  struct State;
  std::unique_ptr<State> state_;
};

} // namespace eng
