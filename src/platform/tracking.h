#pragma once
// Tells the install tracking service what the player does.
#include "platform/java.h"

namespace AppsFlyManager {
void addTrackEvent(const std::string& name, java::Text value = {});
void setCurrenyCode(int code);
void setCustomerUserID(const std::string& id);
} // namespace AppsFlyManager
