/*
 * Builds a scrolling list of the servers that YNetManager holds and hands the pick back to the
 * title layer. A row is a WServerCell made from one server, and a tap on it goes through choose(),
 * which sets the server on the connection before the title shows its name and closes the list.
 */
#include "login/server_list.h"

#include "login/base_layer.h"
#include "login/driver.h"
#include "support/layout.h"
#include "ui/back_button.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/table_view.h"

using namespace eng;

const char* WServerCell::stateMark(int status) {
  return status == FullServer     ? "full.png"
         : status == OpenServer   ? "normal.png"
         : status == ClosedServer ? "service.png"
                                  : "";
}

WServerCell::WServerCell(const ServerInfoModel& server) {
  setPicture(server.getServerStatus() == ClosedServer ? "tableView/table_cell_bg_no_small.png"
                                                      : "tableView/table_cell_bg_small.png");
  setSize({size().w, size().h + D(2)});
  setLooks(ShowsPress); // a closed server has a picture of its own
  setTouchEnabled(server.getServerStatus() != ClosedServer);
  const float middle = D(28);
  if (server.getIsNew()) {
    auto* plate = put(this, picture("server_xin_bg.png"), {.at = {0, middle}, .anchor = {0, 0}, .z = 2});
    put(plate, picture("xin.png"), {.at = plate->middle()});
  }
  put(this, fitted(server.getServerName(), D(16), DS(150, 24)), {.at = {size().w / 2, middle}, .color = black});
  put(this, tryPicture(stateMark(server.getServerStatus())), {.at = {size().w - D(15), middle}, .anchor = {1, .5f}});
}

WSelectServerLayer::WSelectServerLayer(WBaseLayer* title) : Modal(-128), title_(title) {
  // The picture is made once just for its size. The part to stretch is a single row of pixels at
  // half height, over the full width: row 50 for a picture 100 high.
  const Size ground = picture("other/main_board_bg.png")->size();
  auto* board = put(this, slice("other/main_board_bg.png", DS(320, 290), {0, ground.h / 2, ground.w, 1}),
                    {.at = DP(0, 50), .anchor = {0, 0}});
  const Size room = board->size();
  put(board, picture("title_server_list.png"), {.at = {room.w / 2, room.h - D(8)}, .anchor = {.5f, 1}, .scale = .8f});
  addBackButton(board, {room.w - D(4), room.h - D(5)}, {title_, &WBaseLayer::closeServerList});

  // The lambdas below copy this list, because they run after the constructor has returned. Row
  // count, cells and taps therefore agree on the same servers while the list is open.
  const auto servers = YNetManager::shareYNetManager()->serverList;
  auto* rows = put(board, LTableView::create(D(220)), {.at = DP(30, 28), .z = 2});
  rows->setIndicatorScaleX(.5f);
  rows->setTapSound(true);
  rows->setRows([=] { return int(servers.size()); }, [=](int row) { return make<WServerCell>(servers[row]); });
  rows->setTapped({this, [=, this](LTableViewCell*, int row) { choose(servers[row]); }});
}

// The order matters: the name is shown once the new choice is set, and closing comes last because
// it may end this layer.
void WSelectServerLayer::choose(const ServerInfoModel& server) {
  WConnectAction::sharedConnection()->chooseServer(server.getServerOrder());
  title_->showServerName();
  title_->closeServerList();
}
