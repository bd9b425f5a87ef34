/*
 * Shows what comes before and around the login: the server address, the user agreement, a notice
 * and the prologue, each put straight into the scene.
 */
#include "login/prologue.h"
#include "login/server_info_layer.h"
#include "login/web_pages.h"
#include "page.h"

static Page address("server address", [](eng::Scene* scene) { put(scene, eng::make<ServerInfoLayer>()); });
static Page agreement("user agreement", [](eng::Scene* scene) { put(scene, eng::make<WUserAgreement>()); });
// Normally nothing listens on port 1 of the own machine, so loading fails without a network.
static Page notice("web page that cannot be loaded",
                   [](eng::Scene* scene) { put(scene, eng::make<YNoticeView>("http://localhost:1/")); });
static Page prologue("prologue", [](eng::Scene* scene) { put(scene, eng::make<WPrologueLayer>()); });
