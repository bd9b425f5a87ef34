// Loads newer tables or pictures before the login, and shows how far it is.
#include "data/settings.h"
#include "engine/core/clock.h"
#include "engine/io/files.h"
#include "engine/io/http.h"
#include "engine/io/zip.h"
#include "engine/widgets/bar.h"
#include "login/entrance_scene.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "support/local_files.h"
#include "support/text.h"
#include "support/text_check.h"
#include "ui/effects.h"
#include "ui/labels.h"

#include <algorithm>

using namespace eng;

namespace {

const std::string beside = "unpacked"; // where a pack lies until all of it is there

class WResourceLoadingLayer : public Modal {
public:
  explicit WResourceLoadingLayer(const Value& pack); // its version, address and type
  ~WResourceLoadingLayer() override;
  void update(float) override;

private:
  void updateLoadingPoint();
  void showPercent(int percent);
  void requestResource(const std::string& address, const std::string& version);
  void onHttpRequestCompleted(const http::Reply& reply);
  void unpack();
  bool install();
  void finish(bool ok);

  Sheet sheet_{"loading_ui/loading_bar.plist"};
  Sprite* dots_;
  int dotCount_ = 0;
  Bar* bar_;
  Label* percent_;

  const int type_;
  const std::string file_;
  Ref<http::Progress> progress_;
  std::unique_ptr<Zip> zip_;
  int unpacked_ = 0;
};

const screens::Row row("WResourceLoadingLayer", [](const Value& pack) { return make<WResourceLoadingLayer>(pack); });

WResourceLoadingLayer::WResourceLoadingLayer(const Value& pack)
    : Modal(-227), type_(pack.list()->number(2)), file_(type_ == PicturePack ? "picResource.zip" : "resource.zip") {
  put(this, picture("resource_loading_name.png"), {.at = DP(183, 93), .anchor = {1, .5f}});
  dots_ = put(this, picture("resource_loading_point.png"), {.at = DP(185, 89), .anchor = {0, .5f}});
  updateLoadingPoint();
  every("dots", .4f, {this, &WResourceLoadingLayer::updateLoadingPoint});
  put(this, picture("loading_bar_slot.png"), {.at = DP(160, 75)});
  bar_ = put(this, bar("loading_bar_full.png"), {.at = DP(160, 75)});
  percent_ = put(this, text("", D(12)), {.at = DP(160, 75), .z = 2});
  showPercent(0);
  requestResource(pack.list()->at(1).string(), pack.list()->at(0).string());
  everyFrame(true);
}

WResourceLoadingLayer::~WResourceLoadingLayer() { progress_->cancelled = true; }

void WResourceLoadingLayer::updateLoadingPoint() {
  dotCount_ = (dotCount_ + 1) % 4;
  dots_->setPart({0, 0, D(5.6f) * float(dotCount_), dots_->pictureSize().h});
}

// A pack that broke off goes on where it was, also after a new start of the game.
void WResourceLoadingLayer::requestResource(const std::string& address, const std::string& version) {
  auto* settings = YSettingSystem::shareYSettingSystem();
  if (settings->getResDownLoad() != version) {
    files::remove(file_);
    settings->setResDownLoad(version);
    settings->saveDataWithArray();
  }
  http::timeouts(60, 3600); // packs are large
  progress_ = http::download(address, file_, true, {this, &WResourceLoadingLayer::onHttpRequestCompleted});
  http::timeouts(30, 360);
}

void WResourceLoadingLayer::onHttpRequestCompleted(const http::Reply& reply) {
  if (!reply.ok) return finish(false);
  YSettingSystem::shareYSettingSystem()->setResDownLoad("0");
  files::remove(beside);
  zip_ = std::make_unique<Zip>(file_);
}

void WResourceLoadingLayer::update(float) {
  if (const int percent = progress_->percent; float(percent) != bar_->percent()) showPercent(percent);
  if (zip_) unpack();
}

void WResourceLoadingLayer::showPercent(int percent) {
  bar_->setPercent(float(percent));
  percent_->setText(fmt("%d%%", percent));
  outline(percent_, D(1)); // so that it can be read on gold and on black
}

static bool isOfFairSize(const Zip& zip) {           // a small pack can hold more than the disk does
  constexpr uint64_t most = 512 << 20, block = 4096; // which even an empty file takes
  uint64_t bytes = 0;
  for (auto& entry : zip.entries())
    if (entry.size > most || (bytes += entry.size + block) > most) return false;
  return true;
}

// A part with every frame, so that the game never stands still.
void WResourceLoadingLayer::unpack() {
  constexpr uint64_t bytesPerFrame = 1 << 20, leastPerFile = bytesPerFrame / 16;
  const int count = int(zip_->entries().size());
  bool good = zip_->good() && isOfFairSize(*zip_);
  for (uint64_t bytes = 0; good && unpacked_ < count && bytes < bytesPerFrame; unpacked_++) {
    bytes += std::max(zip_->entries()[unpacked_].size, leastPerFile);
    good = zip_->unpack(unpacked_, beside);
  }
  if (good && unpacked_ < count) return;
  good = good && install();
  if (!good) log("pack", Error, "%s cannot be used. %s", file_, zip_->error());
  files::remove(beside);
  files::remove(file_);
  finish(good);
}

// Tables go among the game's own, and pictures and the list of forbidden words to theirs; a pack with anything else
// would reach the player's records.
bool WResourceLoadingLayer::install() {
  const std::string tables = "game_rec/";
  const std::string words = FSFileManager::hashFileName(CommonFunction::forbiddenWords);
  const std::vector<std::string> folders =
      type_ == PicturePack ? std::vector<std::string>{"iphone/", "iphonehd/"} : std::vector{tables};
  if (type_ == DataPack && !files::isFolder(beside + '/' + tables)) return false;
  const auto belongs = [&](const Zip::Entry& entry) {
    return entry.name.ends_with('/') || entry.name == words ||
           std::ranges::any_of(folders, [&](auto& folder) { return entry.name.starts_with(folder); });
  };
  if (!std::ranges::all_of(zip_->entries(), belongs)) return false;
  for (auto& entry : zip_->entries()) {
    std::string place = entry.name;
    if (place.starts_with(tables)) place.replace(0, tables.size() - 1, KCommonFunction::analyzeResPath());
    if (place.ends_with('/')) continue;
    files::makeFolder(place.substr(0, place.rfind('/')));
    if (!files::rename(beside + '/' + entry.name, place)) return false;
  }
  return true;
}

void WResourceLoadingLayer::finish(bool ok) { as<WGameEntranceScene>(parent())->requestCompleted(ok); }

} // namespace
