/*
 * Calls Java classes through the java helpers and compares what comes back: plain results, texts
 * that are hard to carry over, failures and a long run of calls. A failed call yields an empty or
 * zero result and a log line rather than a C++ exception.
 */
#include "platform/java.h"

#include "platform/phone.h"

using namespace std::string_literals;

namespace {
constexpr auto info = "com/component/impl/ApkInfo";

TEST_F(Phone, AnswersCalls) {
  EXPECT_EQ(java::call<int>(info, "getSourceId", "()I"), 2000);
  EXPECT_EQ(java::call<bool>("java/lang/Boolean", "parseBoolean", "(Ljava/lang/String;)Z", "true"), true);
  EXPECT_EQ(java::instance("com/component/impl/PhoneInfo").call<std::string>("getProductName", "()Ljava/lang/String;"),
            "Desktop");
}

TEST_F(Phone, KeepsEveryCharacter) {
  // JNI's modified UTF-8 writes 😀 as two surrogates and a zero byte as two bytes, unlike plain
  // UTF-8. The s suffix keeps the x, which a bare literal would lose after the zero.
  const struct {
    std::string text, encoded;
  } cases[] = {{"a b", "a+b"}, {"é", "%C3%A9"}, {"公", "%E5%85%AC"}, {"😀", "%F0%9F%98%80"}, {"\0x"s, "%00x"}, {"", ""}};
  const auto signature = "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;";
  for (auto& [text, encoded] : cases) {
    EXPECT_EQ(java::call<std::string>("java/net/URLEncoder", "encode", signature, text, "UTF-8"), encoded);
    EXPECT_EQ(java::call<std::string>("java/net/URLDecoder", "decode", signature, encoded, "UTF-8"), text);
  }
}

TEST_F(Phone, GoesOnWhenJavaFails) {
  const struct {
    const char *what, *type, *method, *signature;
  } cases[] = {{"class", "com/component/impl/Nothing", "getSourceId", "()I"},
               {"method", info, "getNothing", "()I"},
               {"signature", info, "getSourceId", "(I)I"},
               {"exception", "java/lang/Integer", "parseInt", "(Ljava/lang/String;)I"}};
  // The first three rows fail at the lookup, the last inside Java, as parseInt throws for null and
  // empty text alike. Two calls a row make two log lines.
  for (auto& [what, type, method, signature] : cases) {
    EXPECT_EQ(java::call<std::optional<int>>(type, method, signature, java::Text()), std::nullopt) << what;
    EXPECT_EQ(java::call<int>(type, method, signature, java::Text()), 0) << what;
    EXPECT_EQ(rig.log.size(), 2u) << what;
    rig.log.clear();
  }
  EXPECT_EQ(java::instance("com/component/impl/Nothing").call<std::string>("name", "()Ljava/lang/String;"), "");
  // An exception left pending by the failures above would spoil this call.
  EXPECT_EQ(java::call<int>(info, "getSourceId", "()I"), 2000);
}

// Each call would leave references behind, of which a machine has a limited number.
TEST_F(Phone, FreesWhatCallsLeaveBehind) {
  for (int i = 0; i < 100'000; i++)
    ASSERT_EQ(java::call<std::string>("java/lang/String", "valueOf", "(I)Ljava/lang/String;", i), std::to_string(i));
}
} // namespace
