// The base classes of all configuration files and local saves. Each file has a struct whose fields are the keys
// of the JSON file:
//
//   struct SaveMapSettingData : SettingData<SaveMapSettingData> {
//     RECORD(SaveMapSettingData);
//     FIELD(data, List<Text>);
//     Text FileName() const override { return "save_map"; }
//   };
//
// Each struct has one object with the values that the game uses. Instance() returns this object. LoadFromFile
// always replaces it by a new one, and SaveToFile always saves it, even if you call these functions on another
// object:
//
//   make<SaveMapSettingData>()->LoadFromFile();      // Instance() is now a new object with the file's values
//   auto save = SaveMapSettingData::Instance();
//   save->data.push_back("pier");
//   save->SaveToFile();
//
// UploadFile downloads a file from the server to this device, in spite of its name.
#pragma once
#include "engine/core/type.h"
#include "engine/task/waits.h"
#include "game/core/singleton.h"

// The common interface of all configuration files and local saves, so that a loop can load different ones. Create
// objects with make<T>(), because UploadFile needs a shared pointer to its object.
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

  // Downloads the file from the server to this device, in spite of its name. Tries up to three times. If no
  // attempt succeeds, returns false and keeps the old file.
  Task<bool> UploadFile() const;

  // Reads the local file into a new record, which Instance() returns from then on. If the file can't be read, the
  // record has default values.
  virtual void LoadFromFile() = 0;
  // Writes the record that Instance() returns to the local file. If the program is interrupted while writing, the
  // old file isn't damaged.
  virtual void SaveToFile() const = 0;
  // Returns whether `json` is a readable file for this struct. Returns false for an error page, or for the content
  // of another file.
  virtual bool CanRead(const Text& json) const = 0;

  bool IsComplete = false;                // the values come from a file; otherwise they are defaults
  bool IsLoaded = false;                  // set by StaticHashSettingData: the local file is up to date

 protected:
  // Reads `json` into `record`. If a value has the wrong type, logs this and skips the value. Returns false if
  // `json` isn't a JSON object. `name` is the file's name for the log.
  static bool Read(const Text& name, const Text& json, void* record, const Type& type);
  // Returns whether `json` has at least one key that is a field of `type`. Read() doesn't check this: it also
  // accepts an empty object or an error message from the server.
  static bool IsOfKind(const Text& json, const Type& type);
  // Downloads a file and returns its text. If the download fails, returns "cannot_connect".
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

  // Reads the local file into the record that Instance() returns. Fields that aren't in the file keep their values.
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

  // Downloads the file and returns its values. Changes neither the local file nor Instance(). Returns null if the
  // download fails.
  Task<Ptr<T>> Get() const { return Download(FileName(), LoadFilePath()); }

 protected:
  // Returns a pointer that keeps this object alive. Pass it to static functions that are tasks, so that the
  // object exists until they end.
  Ptr<T> Shared() { return std::static_pointer_cast<T>(shared_from_this()); }

 private:
  // This function is static, because the object may be destroyed before the download ends.
  static Task<Ptr<T>> Download(Text name, Text address) {
    auto json = co_await Request(address);
    auto record = make<T>();
    bool isRead = Read(name, json, record.get(), T::type());
    co_return isRead ? record : nullptr;
  }
};

// Returns the object with the values that the game uses. For GlobalSettingData, only one source file compiles
// this template (`extern template`), because the struct is so large.
template <class T>
const Ptr<T>& SettingData<T>::Instance() {
  if (!singletons::slot<Ptr<T>>()) Instance(make<T>());
  return singletons::slot<Ptr<T>>();
}
