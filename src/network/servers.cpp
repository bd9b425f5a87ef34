#include "network/servers.h"

#include "data/texts.h"

YServerAndDataVersionModel::YServerAndDataVersionModel() { setServerName(words("K-012")); }

void YServerAndDataVersionModel::initWithArray(const eng::List& saved) {
  auto fresh = eng::make<YServerAndDataVersionModel>();
  auto* from = &saved;
  auto defaults = eng::list();
  if (saved.count() < 8) {
    fresh->encodeWithArray(*defaults);
    from = defaults.get();
  }
  setServerId(from->number(0));
  setServerIp(std::string(from->text(1)));
  setServerPort(from->number(2));
  setServerToken(std::string(from->text(3)));
  setDataVersion(std::string(from->text(4)));
  setServerName(std::string(from->text(5)));
  setServerState(from->number(6));
  setServerVersion(from->number(7));
}

void YServerAndDataVersionModel::encodeWithArray(eng::List& saved) const {
  for (auto& value : std::initializer_list<eng::Value>{getServerId(), getServerIp(), getServerPort(), getServerToken(),
                                                       getDataVersion(), getServerName(), getServerState(), getServerVersion()})
    saved.add(value);
}
