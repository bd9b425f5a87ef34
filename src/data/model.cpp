/*
 * Fills models from text tables or saved lists and keeps them by file name. The loading calls fill
 * the caller's model, set its flags and pass it to keep(), which replaces an earlier model of that
 * name. saveAllDataModel() later writes back the kept models marked autoSave, using the name,
 * folder and encryption noted at loading.
 */
#include "data/model.h"

#include "engine/core/clock.h"
#include "support/local_files.h"
#include "support/systems.h"

#include <algorithm>

eng::Call<void()> YGameDataManager::tableMissing;

// Without a manager no models are kept, so there is nothing to save.
static const systems::Hook save(systems::Clean::Save, [] {
  if (auto* manager = Single<YGameDataManager>::peek()) manager->saveAllDataModel();
});
static const systems::Hook clean(systems::Clean::Data, YGameDataManager::cleanGameDataManager);

// A line that begins with ";" ends the table. A last line without its newline is not read.
void YGameDataModel::initWithString(std::string_view table) {
  size_t header = table.find('\n');
  if (header == std::string_view::npos) return;
  table.remove_prefix(header + 1);
  for (int row = 0;; row++) {
    size_t end = table.find('\n');
    if (end == std::string_view::npos) return;
    std::string_view line = table.substr(0, end);
    table.remove_prefix(end + 1);
    // A line without ";" makes no row but still raises the row number.
    if (line.find(';') != std::string_view::npos) {
      addModel();
      for (int column = 0;; column++) {
        // "7;Orc;" gives the cells "7", "Orc" and an empty one, as the text behind the last ";"
        // counts too.
        size_t cell = line.find(';');
        setData(row, column, line.substr(0, cell));
        if (cell == std::string_view::npos) break;
        line.remove_prefix(cell + 1);
      }
    }
    if (table.starts_with(';')) return;
  }
}

void YGameDataModel::saveDataWithArray() const {
  // keep() gives the name; without one there is no file to write to.
  if (fileName.empty()) return;
  auto array = eng::list();
  encodeWithArray(*array);
  if (!FSFileManager::writeArrayToFile(*array, fileName, directoryType, encrypted ? DeviceKey : BuiltInKey))
    eng::log("data", eng::Warning, "cannot save %s", fileName);
}

// The writable copy wins: a resource update puts it there.
static std::optional<std::string> readTable(const std::string& name, YGameDataModel& model) {
  for (auto folder : {WritableFolder, PackagedAssets}) {
    // Set before reading, so on success it tells where the text came from.
    model.directoryType = folder;
    if (auto text = FSFileManager::readStringFromFile(name, folder, BuiltInKey)) return text;
  }
  return {};
}

bool YGameDataManager::initDataByTxtFile(const std::string& name, YGameDataModel& model) {
  auto text = readTable(name, model);
  if (!text) {
    // Leaves before keep(), so a model already kept under this name stays.
    tableMissing();
    return false;
  }
  size_t version = text->find('\n');
  // Two lines go before the rows: the version here, the column header in initWithString().
  if (version != std::string::npos) model.initWithString(std::string_view(*text).substr(version + 1));
  model.autoSave = false;
  keep(name, model);
  return true;
}

void YGameDataManager::initDataByTxtFileWithoutVersionCheck(const std::string& name, YGameDataModel& model) {
  // The first line here is already the header. A missing table raises no alert, and the model is
  // kept without rows.
  if (auto text = readTable(name, model)) model.initWithString(*text);
  model.autoSave = false;
  keep(name, model);
}

void YGameDataManager::initDataByPfile(const std::string& name, YGameDataModel& model, bool autoSave,
                                       tFSDirectoryType directoryType, bool encrypted) {
  auto array = FSFileManager::readArrayFromFile(name, directoryType, encrypted ? DeviceKey : BuiltInKey);
  // A file that cannot be read counts as an empty list, which leaves the fields of a Record at
  // their defaults.
  model.initWithArray(array ? *array : *eng::list());
  model.directoryType = directoryType;
  model.autoSave = autoSave;
  model.encrypted = encrypted;
  keep(name, model);
}

bool YGameDataManager::checkVersion(const std::string& name) const {
  // Only presence counts; no version is compared.
  return FSFileManager::readStringFromFile(name, WritableFolder, BuiltInKey) ||
         FSFileManager::readStringFromFile(name, PackagedAssets, BuiltInKey);
}

// The name may be that of the model which goes.
void YGameDataManager::keep(std::string name, YGameDataModel& model) {
  model.fileName = name;
  eng::Ref<YGameDataModel> added(&model); // stands before the old one is let go
  // Keeps names unique in models_; a name loaded again moves to the end.
  removeDataModel(name);
  models_.emplace_back(std::move(name), std::move(added));
}

YGameDataModel* YGameDataManager::getDataModel(const std::string& name) const {
  for (auto& [key, model] : models_)
    if (key == name) return model.get();
  return nullptr;
}

void YGameDataManager::removeDataModel(const std::string& name) {
  auto found = std::find_if(models_.begin(), models_.end(), [&](auto& entry) { return entry.first == name; });
  if (found == models_.end()) return;
  // Holds the model until the return: if this is the last reference, it ends after models_ is
  // whole again and after the last use of name, which may be its own fileName.
  auto gone = std::move(found->second);
  models_.erase(found);
}

void YGameDataManager::saveAllDataModel() {
  // Walks a copy, so a model that loads or removes others while it encodes cannot break the loop.
  for (auto models = models_; auto& [name, model] : models)
    if (model->autoSave) model->saveDataWithArray();
}
