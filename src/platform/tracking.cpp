/*
 * Forwards tracking calls to methods of the same names on a Java activity object, which is looked
 * up again for each call, so no reference is held here.
 */
#include "platform/tracking.h"

namespace {
java::Object activity() { return java::instance("com/morvel/hero/game/Kestrin/Vandor"); }
} // namespace

void AppsFlyManager::addTrackEvent(const std::string& name, java::Text value) {
  activity().call("addTrackEvent", "(Ljava/lang/String;Ljava/lang/String;)V", name, value);
}
void AppsFlyManager::setCurrenyCode(int code) { activity().call("setCurrenyCode", "(I)V", code); }
void AppsFlyManager::setCustomerUserID(const std::string& id) {
  activity().call("setCustomerUserID", "(Ljava/lang/String;)V", id);
}
