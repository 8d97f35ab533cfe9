#include "game/settings/preload_addressable_popup.h"

#include "engine/draw/label.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "game/config/app_settings.h"
#include "game/config/files/bots_setting_data.h"
#include "game/core/content/load_path.h"
#include "game/core/extensions.h"

DESCRIBE_COMPONENT(PreloadAddressablePopup);

namespace {
constexpr double pauseBefore = 500;              // milliseconds
constexpr Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, yellow{1, 235 / 255.f, 4 / 255.f, 1};

bool Contains(const Text& key, const Text& part) { return key.find(part) != Text::npos; }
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

// One run at a time: it ends with the popup, or when another one starts.
void PreloadAddressablePopup::Download() {
  stopRoutines();
  start(DownloadAll());
}

void PreloadAddressablePopup::OnClear() {
  logInfo("OnClear");
  Content::current().clear();
}

Task<> PreloadAddressablePopup::DownloadAll() {
  _handler->Clear();
  _isDownloading = false;
  _resultBox->destroyChildren();
  co_await milliseconds(pauseBefore);
  auto keys = ListKeys();
  _isDownloading = true;
  _sliderFull->setRange(0, static_cast<float>(keys.size()));
  _sliderFull->setValue(0);
  for (const auto& key : keys) {
    if (!_isDownloading) break;
    _messageText->setText("Download: " + key);
    auto download = Content::current().download(key);
    auto loaded = co_await AddressablesUtility::DownloadAsync<Template>(AssetReference{key}, {}, _handler);
    ShowResult(key, *download, static_cast<bool>(loaded));
    _sliderFull->setValue(_sliderFull->value() + 1);
  }
  _isDownloading = false;
  _messageText->setText("Complete");
}

List<Text> PreloadAddressablePopup::ListKeys() {
  List<Text> wanted, characters, missing;
  for (const auto& key : Content::current().keys()) {
    if (Contains(key, LoadPath::CHARACTERS_DIR)) characters.push_back(key);
    if (Contains(key, LoadPath::BACKGROUND_BATTLE_DIR)) wanted.push_back(key);
  }
  for (const auto& bot : AppSettings::Bots()->items) {
    auto key = LoadPath::CHARACTERS_DIR + bot->keyword;
    if (auto found = std::find(characters.begin(), characters.end(), key); found != characters.end()) {
      characters.erase(found);
      wanted.push_back(key);
    } else if (!wanted.has(key)) {
      missing.push_back(key);
    }
  }
  for (const auto& key : missing) SetLine(_resultBox, " not found key: " + key, red);
  for (const auto& key : characters) SetLine(_resultBox, key, yellow);
  return wanted;
}

void PreloadAddressablePopup::ShowResult(const Text& key, const ContentDownload& download, bool isGood) {
  auto size = download.totalBytes() > 0 ? " (" + Misc::SizeSuffix(download.totalBytes()) + ")" : "";
  auto line = SetLine(_resultBox, key + size, isGood ? green : red);
  if (isGood && Contains(key, LoadPath::CHARACTERS_DIR))
    line->object().first<PressArea>(true)->setAction([this, key] { ShowCharacter(key); });
}

Ref<Label> PreloadAddressablePopup::SetLine(const Ref<SceneObject>& container, const Text& text, const Color& color) {
  auto line = _linePrefab.instantiate(container);
  line->moveFirst();
  auto label = line->first<Label>(true);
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

void PreloadAddressablePopup::fixedStep() {
  if (!_sliderFile || _handler->IsEmpty()) return;
  _sliderFile->object().setActive(true);
  _sliderFile->setValue(_handler->GetPercent());
}
