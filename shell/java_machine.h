#pragma once
// The Java side of a phone: a Java machine with the classes of shell/java. A process has one at most.
#include <string>

class JavaMachine {
public:
  JavaMachine(); // a program without the game's entry points, or a computer without Java, goes on without it
  ~JavaMachine();
  JavaMachine(const JavaMachine&) = delete;

private:
  struct JavaVM_* machine_ = nullptr;
};
