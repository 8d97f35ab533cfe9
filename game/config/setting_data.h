// A configuration file or a local save: a record whose fields are the keys of a JSON file. Of every kind there is one
// record in the process, Instance(); an object of the kind serves as the door to its file, and loading through any of
// them replaces that record.
//
//   struct SaveMapSettingData : SettingData<SaveMapSettingData> {
//     RECORD(SaveMapSettingData);
//     FIELD(data, List<Text>);
//     Text FileName() const override { return "save_map"; }
//   };
#pragma once
#include "engine/core/type.h"
#include "engine/task/waits.h"
#include "game/core/singleton.h"

// What all files have in common, whatever they hold. Doors that fetch their file are made with make<T>().
class ISettingData : public std::enable_shared_from_this<ISettingData> {
 public:
  virtual ~ISettingData() = default;

  virtual Text FileName() const = 0;                       // without extension
  virtual Text Folder() const { return "static/"; }        // on the server
  virtual void OnLoaded() {}                               // sorts and indexes after every load

  Text LoadFilePath() const;                               // on the server
  Text LocalFilePath() const;                              // in the data folder; "" for a name that would leave it
  bool IsFileExists() const;
  Text ReadFile() const;                                   // "" when there is none
  // Fetches the file into the data folder, in three attempts. A file that can't be read counts as a failure, and the
  // one that was there stays.
  Task<bool> UploadFile() const;

  // Replaces the kind's record by the file's content, or by a new one when there is no readable file.
  virtual void LoadFromFile() = 0;
  // Writes the kind's record; afterwards the file holds the old content or the new, never a part.
  virtual void SaveToFile() const = 0;
  // Whether this text is a file of this kind.
  virtual bool CanRead(const Text& json) const = 0;

  bool IsComplete = false;                                 // read from its file
  bool IsLoaded = false;                                   // a door whose file is in place

 protected:
  // A value that doesn't fit is logged, and costs itself alone. False when that is no such record.
  static bool Read(const Text& name, const Text& json, void* record, const Type& type);
  // An empty object, or one that tells of an error, can be read as any record, and is none.
  static bool IsOfKind(const Text& json, const Type& type);
  static Task<Text> Request(Text address);                 // something that no file holds when it fails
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
    if (!record->IsComplete) record = make<T>();
    Instance(record);
    record->OnLoaded();
  }

  // Writes the members that the file has over the kind's record.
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

  // Straight from the server into a new record; none when that fails.
  Task<Ptr<T>> Get() const {
    return [](this auto, Text name, Text address) -> Task<Ptr<T>> {
      auto json = co_await Request(address);
      auto record = make<T>();
      co_return Read(name, json, record.get(), T::type()) ? record : nullptr;
    }(FileName(), LoadFilePath());
  }
};

// The largest kinds instantiate this in their own source file alone (`extern template`).
template <class T>
const Ptr<T>& SettingData<T>::Instance() {
  if (!singletons::slot<Ptr<T>>()) Instance(make<T>());
  return singletons::slot<Ptr<T>>();
}
