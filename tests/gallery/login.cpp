#include "login/server_info_layer.h"
#include "page.h"

static Page address("server address", [](eng::Scene* scene) { put(scene, eng::make<ServerInfoLayer>()); });
