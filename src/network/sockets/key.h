#pragma once
#include <array>

namespace network {

// A permutation of 0 to 15. Client and server must use the same one.
using ChannelKey = std::array<unsigned char, 16>;

inline constexpr ChannelKey channelKey = {11, 4, 14, 1, 8, 13, 2, 7, 0, 10, 5, 15, 3, 9, 12, 6};

} // namespace network
