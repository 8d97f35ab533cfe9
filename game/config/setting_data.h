// The base of all configuration files and local saves. Each kind of file is a record whose fields are the keys of a
// JSON file:
//
//   struct SaveMapSettingData : SettingData<SaveMapSettingData> {
//     RECORD(SaveMapSettingData);
//     FIELD(data, List<Text>);
//     Text FileName() const override { return "save_map"; }
//   };
//
// There is one current record of each kind, Instance(). LoadFromFile replaces the current record and SaveToFile
// writes it, whatever object of that kind they are called on:
//
//   make<SaveMapSettingData>()->LoadFromFile();
//   SaveMapSettingData::Instance()->data.push_back("pier");
//   SaveMapSettingData::Instance()->SaveToFile();
#pragma once
#include "engine/core/type.h"
#include "engine/task/waits.h"
#include "game/core/singleton.h"

// The part that doesn't depend on the kind, so that files of different kinds can be loaded in one loop. Create
// objects with make<T>(), because UploadFile keeps its object alive.
class ISettingData : public std::enable_shared_from_this<ISettingData> {
 public:
  virtual ~ISettingData() = default;

  virtual Text FileName() const = 0;                 // without ".json"
  virtual Text Folder() const { return "static/"; }  // the folder on the server
  virtual void OnLoaded() {}                         // called after each load, to sort or index the entries

  Text LoadFilePath() const;              // the file's address on the server
  Text LocalFilePath() const;             // in the data folder; "" if FileName() isn't a safe name
  bool IsFileExists() const;              // on this device
  Text ReadFile() const;                  // the local file's text; "" if there is none

  // Downloads the file into the data folder (in spite of the name), in up to three attempts. Returns false if no
  // attempt brought a readable file. The old file stays then.
  Task<bool> UploadFile() const;

  // Replaces the current record by one with the file's values, or with default values if the file can't be read.
  virtual void LoadFromFile() = 0;
  // Writes the current record. If the program is interrupted, the old file stays complete.
  virtual void SaveToFile() const = 0;
  // Returns whether this text is a file of this kind.
  virtual bool CanRead(const Text& json) const = 0;

  bool IsComplete = false;                // the values come from a file; otherwise they are defaults
  bool IsLoaded = false;                  // set by StaticHashSettingData: the local file is up to date

 protected:
  // Reads `json` into `record`. A value of the wrong type is logged and skipped. Returns false if `json` isn't a
  // JSON object. `name` is only for the log.
  static bool Read(const Text& name, const Text& json, void* record, const Type& type);
  // Returns whether `json` has at least one key of this type. Read accepts any JSON object, even an empty one or an
  // error message of the server.
  static bool IsOfKind(const Text& json, const Type& type);
  // Downloads a text. If that fails, it returns a text that isn't JSON.
  static Task<Text> Request(Text address);
  void Write(const void* record, const Type& type) const;
};

template <class T>
class SettingData : public ISettingData {
 public:
  static const Ptr<T>& Instance();
  static void Instance(Ptr<T> record) { singletons::keep(std::move(record)); }

  void LoadFromFile() override {
    auto record = make<T>();
    record->IsComplete = Read(FileName(), ReadFile(), record.get(), T::type());
    if (!record->IsComplete) record = make<T>();  // without the values that were read before the error

    Instance(record);
    record->OnLoaded();
  }

  // Changes only those fields of the current record that the file has.
  void OverideFromFile() const {
    auto json = ReadFile();
    auto record = Instance();
    if (CanRead(json)) Read(FileName(), json, record.get(), T::type());
    record->OnLoaded();
  }

  void SaveToFile() const override { Write(Instance().get(), T::type()); }

  bool CanRead(const Text& json) const override {
    T trial;
    return Read(FileName(), json, &trial, T::type()) && IsOfKind(json, T::type());
  }

  // Downloads the file into a new record, and changes neither the local file nor the current record. Returns null
  // if the download fails.
  Task<Ptr<T>> Get() const { return Download(FileName(), LoadFilePath()); }

 private:
  // Static, because the object may be gone before the download ends.
  static Task<Ptr<T>> Download(Text name, Text address) {
    auto json = co_await Request(address);
    auto record = make<T>();
    bool isRead = Read(name, json, record.get(), T::type());
    co_return isRead ? record : nullptr;
  }
};

// GlobalSettingData is so large that only its own source file instantiates this function (`extern template`).
template <class T>
const Ptr<T>& SettingData<T>::Instance() {
  if (!singletons::slot<Ptr<T>>()) Instance(make<T>());
  return singletons::slot<Ptr<T>>();
}
