#pragma once
// Data tables and saved models, kept by file name.
#include "engine/core/call.h"
#include "engine/core/value.h"
#include "support/local_files.h"
#include "support/single.h"

#include <string>
#include <string_view>
#include <vector>

// Base of everything that fills from a table or a saved file.
class YGameDataModel : public eng::Object {
public:
  virtual void initWithArray(const eng::List&) {}   // from a saved list
  virtual void encodeWithArray(eng::List&) const {} // appends what is saved, in the order initWithArray() reads
  void initWithString(std::string_view table);      // a header line, then rows of cells that end in ";"
  void saveDataWithArray() const;

  std::string fileName;
  tFSDirectoryType directoryType = WritableFolder;
  bool autoSave = false;
  bool encrypted = false;

protected:
  virtual void addModel() {} // a new row begins
  virtual void setData(int /*row*/, int /*column*/, std::string_view /*cell*/) {
  } // row counts every line, also empty ones
};

class YGameDataManager : public eng::Object {
public:
  static YGameDataManager* shareGameDataManager() { return Single<YGameDataManager>::share(); }
  static void cleanGameDataManager() { Single<YGameDataManager>::clean(); }

  // From the writable folder, else from the package. A missing table shows the data version alert.
  bool initDataByTxtFile(const std::string& name, YGameDataModel& model);
  void initDataByTxtFileWithoutVersionCheck(const std::string& name, YGameDataModel& model);
  void initDataByPfile(const std::string& name, YGameDataModel& model, bool autoSave,
                       tFSDirectoryType directoryType = WritableFolder, bool encrypted = true);
  bool checkVersion(const std::string& name) const; // whether the table exists
  YGameDataModel* getDataModel(const std::string& name) const;
  void removeDataModel(const std::string& name);
  void saveAllDataModel(); // those that save by themselves

  // What tells the player that a table is missing.
  static eng::Call<void()> tableMissing;

private:
  void keep(std::string name, YGameDataModel& model);
  std::vector<std::pair<std::string, eng::Ref<YGameDataModel>>> models_; // in order of loading
};

// Ends the one object of a class whose record the manager keeps.
template <class T> void cleanKept() {
  auto* manager = Single<YGameDataManager>::peek();
  if (auto* model = Single<T>::peek(); model && manager) manager->removeDataModel(model->fileName);
  Single<T>::clean();
}
