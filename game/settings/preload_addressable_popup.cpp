#include "game/settings/preload_addressable_popup.h"

#include "engine/draw/label.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "game/config/app_settings.h"
#include "game/config/files/bots_setting_data.h"
#include "game/core/content/load_path.h"
#include "game/core/misc.h"

DESCRIBE_COMPONENT(PreloadAddressablePopup);

namespace {
constexpr double millisecondsBeforeStart = 500;
constexpr Color red{1, 0, 0, 1};
constexpr Color green{0, 1, 0, 1};
constexpr Color yellow{1, 235 / 255.f, 4 / 255.f, 1};

bool Contains(const Text& key, const Text& part) { return key.find(part) != Text::npos; }

// Returns all keys of the downloadable content that contain `part`, for example "Prefabs/Characters/".
List<Text> KeysWith(const Text& part) {
  List<Text> keys;
  for (const auto& key : Content::current().keys()) {
    if (Contains(key, part)) keys.push_back(key);
  }
  return keys;
}

// Returns the key of each opponent's character. A key can occur several times.
List<Text> CharactersOfOpponents() {
  List<Text> keys;
  for (const auto& bot : AppSettings::Bots()->items) keys.push_back(LoadPath::CHARACTERS_DIR + bot->keyword);
  return keys;
}

// Returns the keys of all backgrounds, and of the characters that opponents use.
List<Text> KeysToDownload() {
  auto keys = KeysWith(LoadPath::BACKGROUND_BATTLE_DIR);
  auto characters = KeysWith(LoadPath::CHARACTERS_DIR);
  for (const auto& key : CharactersOfOpponents()) {
    if (characters.has(key) && !keys.has(key)) keys.push_back(key);
  }
  return keys;
}
}  // namespace

void PreloadAddressablePopup::Init() {
  _downloadButton->onClick.set(this, [this] { Download(); });
  _stopButton->onClick.set(this, [this] { _isDownloading = false; });
  _deleteButton->onClick.set(this, [this] { OnClear(); });
  _sliderFile->setValue(0);
  _sliderFull->setValue(0);
  _characterPanel->object().setActive(false);
  _characterPanel->setAction([this] { HideCharacter(); });
}

void PreloadAddressablePopup::Download() {
  stopRoutines();  // if the downloads are running already, they begin again
  start(DownloadAll());
}

// Removes all downloaded files from the device.
void PreloadAddressablePopup::OnClear() {
  logInfo("OnClear");
  Content::current().clear();
}

// Lists the problems with the opponents' characters, and then downloads all backgrounds and characters.
Task<> PreloadAddressablePopup::DownloadAll() {
  _handler->Clear();
  _resultBox->destroyChildren();
  co_await milliseconds(millisecondsBeforeStart);  // the empty list shows that the test starts again

  ListMissingAndUnusedCharacters();
  co_await DownloadUntilStopped(KeysToDownload());
  _messageText->setText("Complete");
}

// Downloads the files one after the other. Ends early if the tester presses the stop button.
Task<> PreloadAddressablePopup::DownloadUntilStopped(List<Text> keys) {
  _sliderFull->setRange(0, static_cast<float>(keys.size()));
  _sliderFull->setValue(0);

  _isDownloading = true;  // the stop button sets it to false
  for (const auto& key : keys) {
    if (!_isDownloading) break;
    co_await DownloadFile(key);
    _sliderFull->setValue(_sliderFull->value() + 1);
  }

  _isDownloading = false;
}

// Downloads one file, and adds a line with the result.
Task<> PreloadAddressablePopup::DownloadFile(Text key) {
  _messageText->setText("Download: " + key);

  auto download = Content::current().download(key);
  bool isLoaded = co_await FinishAndLoad(key);
  ShowResult(key, download->totalBytes(), isLoaded);
}

// Waits until the file is downloaded, and loads its template. Returns false if one of them has failed.
Task<bool> PreloadAddressablePopup::FinishAndLoad(Text key) {
  auto prefab = co_await AddressablesUtility::DownloadAsync<Template>(AssetReference{key}, {}, _handler);
  co_return static_cast<bool>(prefab);
}

// Adds a red line for each opponent whose character is missing, and a yellow line for each character that no
// opponent uses.
void PreloadAddressablePopup::ListMissingAndUnusedCharacters() {
  auto available = KeysWith(LoadPath::CHARACTERS_DIR);
  auto used = CharactersOfOpponents();
  for (const auto& key : used) {
    if (!available.has(key)) SetLine(" not found key: " + key, red);
  }
  for (const auto& key : available) {
    if (!used.has(key)) SetLine(key, yellow);
  }
}

// Adds a line with the file's key and size, which is green if the file has been loaded, and otherwise red. A tap
// on a character's line shows the character.
void PreloadAddressablePopup::ShowResult(const Text& key, int64_t bytes, bool isLoaded) {
  Text size;
  if (bytes > 0) size = " (" + Misc::SizeSuffix(bytes) + ")";
  auto line = SetLine(key + size, isLoaded ? green : red);

  bool isCharacter = Contains(key, LoadPath::CHARACTERS_DIR);
  if (!isLoaded || !isCharacter) return;
  line->object().first<PressArea>(/*alsoHidden=*/true)->setAction([this, key] { ShowCharacter(key); });
}

// Adds a line at the top of the results.
Ref<Label> PreloadAddressablePopup::SetLine(const Text& text, const Color& color) {
  auto line = _linePrefab.instantiate(_resultBox);
  line->moveFirst();

  auto label = line->first<Label>(/*alsoHidden=*/true);
  label->setText(text);
  label->setColor(color);
  return label;
}

void PreloadAddressablePopup::ShowCharacter(const Template& prefab) {
  _characterPanel->object().setActive(true);
  _character->SetPrefab(_characterBox, prefab);
  _character->Show(true);
}

void PreloadAddressablePopup::HideCharacter() {
  _character->Dispose();
  _characterPanel->object().setActive(false);
}

// Shows the progress of the present download.
void PreloadAddressablePopup::fixedStep() {
  if (_handler->IsEmpty()) return;

  _sliderFile->object().setActive(true);
  _sliderFile->setValue(_handler->GetPercent());
}
