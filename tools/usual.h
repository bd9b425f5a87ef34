// What most files include, and what most tests do. The build reads it once; see CMakeLists.txt.
#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <cmath>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <random>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <variant>
#include <vector>
#ifdef TESTS
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#endif
