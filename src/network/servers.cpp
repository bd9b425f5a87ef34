#include "network/servers.h"

#include "data/texts.h"

YServerAndDataVersionModel::YServerAndDataVersionModel() { setServerName(words("K-012")); }

void YServerAndDataVersionModel::initWithArray(const eng::List& saved) {
  fields(*this) = fields(*eng::make<YServerAndDataVersionModel>());
  Record::initWithArray(saved);
}
