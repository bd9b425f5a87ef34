#pragma once
// Pictures of players, which lie on a web server and are kept on the device once they were needed.
#include "engine/core/call.h"

#include <string>

namespace LHttpDownload {
// Tells where the picture lies, or "" when it cannot be had: at once when it is kept already. The name tells players
// apart. A picture arrives and is kept even when the caller has gone meanwhile.
void create(const std::string& url, const std::string& name, eng::Call<void(const std::string& path)> done);
} // namespace LHttpDownload
