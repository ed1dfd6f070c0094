/*
 * Keeps the downloaded content: packs, and a list that tells which label each belongs to and where
 * in it a file lies. CheckForUpdate notes the hash of the host's list, Update takes that list into
 * memory, Download fetches the packs of a label, and Keep stores the list; until then GoBack
 * returns to the one on the device. Initialize compares present packs with their hashes. The list
 * may be replaced while a request or check runs, so the callbacks find their pack by file name,
 * not by pointer.
 */
#include "engine/assets/Catalogue.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Workers.h"
#include "engine/net/Http.h"
#include "engine/net/PartFile.h"
#include "engine/scene/Frame.h"

namespace engine {
namespace {

constexpr std::string_view ListFile = "catalogue.json";
constexpr std::string_view HashFile = "catalogue.sha256";
constexpr Duration LongestSilence = Duration::Seconds(15);

bool IsPlainName(std::string_view text) {
    return !text.empty() && std::ranges::all_of(text, [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
    });
}

std::string ErrorOf(const HttpAnswer& answer) {
    if (answer.Result == HttpResult::Success) return {};
    return answer.Result == HttpResult::ConnectionError ? "ConnectionError: " + answer.Error : answer.Error;
}

bool IsIntact(const std::string& path, const std::string& sha256) {
    const auto bytes = ReadFile(path);
    return bytes && ToHex(Sha256(*bytes)) == sha256;
}

}  // namespace

struct Catalogue::Pack {
    std::string File;  // its name, which is another for every version
    std::string Label;
    int64_t Size;
    std::string Sha256;
    bool IsChecked = false;
};

struct Catalogue::List {
    struct Place {
        size_t Pack;
        int64_t Offset;
        int64_t Size;
    };

    // Text has to be declared before Hash, because members are set in that order and the parameter
    // is already moved from.
    explicit List(std::string text) : Text(std::move(text)), Hash(ToHex(Sha256(Text))) {
        const Json json = Json::Parse(Text);
        for (const Json& item : json["packs"].Items()) {
            const std::string& name = item["name"].AsString();
            const std::string& sha256 = item["sha256"].AsString();
            // Both come from the host and become parts of addresses and paths.
            if (!IsPlainName(name) || !IsPlainName(sha256)) throw std::runtime_error("no catalogue");
            for (const auto& [file, place] : item["files"].Members()) {
                if (place.Items().size() != 2) throw std::runtime_error("no catalogue");
                // The pack itself is added after this loop, so the count so far is its index. A
                // file named twice belongs to the later pack.
                Files[file] = {Packs.size(), place.Items()[0].AsInt(), place.Items()[1].AsInt()};
            }
            // A pack "ui" whose hash starts with 0123456789abcdef becomes
            // "ui_0123456789abcdef.pack", so new content gets a new file and two versions can lie
            // side by side.
            Packs.push_back({name + "_" + sha256.substr(0, 16) + ".pack", item["label"].AsString(),
                             item["size"].AsInt(), sha256});
        }
    }

    // Equal file names stand for equal content, so a check need not be repeated. Marks are only
    // added, which lets MixInOldPacks take them from two lists.
    void TakeChecks(const List& other) {
        for (Pack& pack : Packs) {
            const auto same = std::ranges::find(other.Packs, pack.File, &Pack::File);
            if (same != other.Packs.end() && same->IsChecked) pack.IsChecked = true;
        }
    }
    // Adds the names of the packs' files, also of those that are still being downloaded.
    void AddFiles(std::set<std::string>& files) const {
        for (const Pack& pack : Packs)
            files.insert({pack.File, PartFile::PartPath(pack.File)});
    }

    std::string Text;
    std::string Hash;
    std::vector<Pack> Packs;
    std::map<std::string, Place, std::less<>> Files;
    bool IsKept = false;  // it is the one on the device
};

Catalogue::Catalogue() : _folder(Engine::Settings().DownloadsFolder + "/") {
    if (auto text = ReadFile(_folder + std::string(ListFile))) {
        // A list that can't be read leaves _list null, and Initialize then fetches one.
        guarded("the stored catalogue", [&] {
            _list = std::make_unique<List>(std::move(*text));
            _list->IsKept = true;
        });
    }
}

Catalogue::~Catalogue() = default;

// --- the list ---

void Catalogue::CheckForUpdate(Duration patience, std::function<void(bool found)> done) {
    Engine::Http().Send({.Url = _host + "/" + std::string(HashFile), .Silence = patience}, nullptr,
                        [this, done = std::move(done)](const HttpAnswer& answer) {
                            const bool isKnown = answer.Result == HttpResult::Success;
                            // Only the first line counts. After a failure the offer is empty, and
                            // UseList then accepts whatever list comes.
                            _offered = isKnown ? answer.Body.substr(0, answer.Body.find('\n')) : "";
                            done(isKnown && _list && _list->Hash != _offered);
                        });
}

void Catalogue::Update(Done done) {
    Engine::Http().Send(
        {.Url = _host + "/" + std::string(ListFile), .Silence = LongestSilence, .Decode = true}, nullptr,
        [this, done = std::move(done)](HttpAnswer answer) {
            std::string error = ErrorOf(answer);
            if (error.empty()) {
                try {
                    // Throws before it changes a member, so the old list stays in use.
                    UseList(std::move(answer.Body));
                } catch (const std::exception&) {
                    _offered.clear();  // the host may have another list by now
                    error = "the list of the content can't be read";
                }
            }
            done(error);
        });
}

void Catalogue::UseList(std::string text) {
    auto list = std::make_unique<List>(std::move(text));
    if (!_offered.empty() && list->Hash != _offered) throw std::runtime_error("another catalogue");
    if (_list) {
        list->TakeChecks(*_list);
        // Only a list that is on the device is kept to go back to. If B and then C arrive after
        // the stored A, B is dropped and _kept still holds A.
        if (_list->IsKept) _kept = std::move(_list);
    }
    _list = std::move(list);
}

void Catalogue::Initialize(Done done) {
    if (!_list) {
        Update([this, done = std::move(done)](const std::string& error) {
            if (error.empty()) {
                Initialize(done);
            } else {
                done(error);
            }
        });
        return;
    }
    // The 1 stands for the call posted at the end, so done can't run before all checks are begun,
    // and is answered from a posted call even when there is nothing to check. With two packs to
    // check the count goes from 3 to 0.
    const auto left = std::make_shared<int>(1);
    const auto finishOne = [left, done = std::move(done)] {
        if (--*left == 0) done({});
    };
    for (const Pack& pack : _list->Packs) {
        if (pack.IsChecked || !IsPresent(pack)) continue;
        ++*left;
        // Takes copies, as _list may be replaced while a worker reads the file.
        const auto check = [this, finishOne, file = pack.File, path = PathOf(pack), sha256 = pack.Sha256] {
            const bool isWhole = IsIntact(path, sha256);
            Engine::Frame().Post([=, this] {
                const auto pack = std::ranges::find(_list->Packs, file, &Pack::File);
                if (pack != _list->Packs.end()) pack->IsChecked = isWhole;
                if (!isWhole) {
                    Console::Warning(file + " is damaged and will be downloaded again");
                    std::error_code ignored;
                    std::filesystem::remove(path, ignored);
                }
                finishOne();
            });
        };
        // With a stepped clock the check runs in place, so its result doesn't depend on how fast a
        // worker is.
        if (Engine::Clock().IsStepped()) {
            check();
        } else {
            Engine::Workers().Run(check);
        }
    }
    Engine::Frame().Post(finishOne);
}

void Catalogue::Keep() {
    if (!_list || _list->IsKept) return;
    guarded("storing the catalogue", [this] {
        std::set<std::string> files = {std::string(ListFile)};
        // Collected before and after mixing: new packs, whole or half downloaded, stay on the
        // device even where the old ones are used for now.
        _list->AddFiles(files);
        if (_kept) MixInOldPacks();
        _list->AddFiles(files);
        StoreList(files);
        // Set only after storing, so that a failed attempt can be repeated.
        _list->IsKept = true;
        _kept.reset();
    });
}

void Catalogue::MixInOldPacks() {
    std::set<std::string, std::less<>> labels;
    for (const Pack& pack : _list->Packs) {
        // A label falls back as a whole, and only when its new packs are incomplete and its old
        // ones complete.
        if (!IsWhole(*_list, pack.Label) && IsWhole(*_kept, pack.Label)) labels.insert(pack.Label);
    }
    if (labels.empty()) return;
    Json::Array packs;
    const auto add = [&](const List& list, bool isOld) {
        const Json json = Json::Parse(list.Text);
        for (const Json& pack : json["packs"].Items()) {
            // With "maps" in labels, the old list gives its "maps" packs and the new list gives
            // all the others.
            if (labels.contains(pack["label"].AsString()) == isOld) packs.push_back(pack);
        }
    };
    // The new packs come last: a file that has moved from one label to another is read from its new place.
    add(*_kept, true);
    add(*_list, false);
    // The mixed list has a text and a hash of its own, so the next CheckForUpdate still finds the
    // host's list to be another one.
    auto mixed = std::make_unique<List>(Json(Json::Object{{"packs", std::move(packs)}}).Write());
    mixed->TakeChecks(*_kept);
    mixed->TakeChecks(*_list);
    _list = std::move(mixed);
    for (const std::string& label : labels) {
        for (const Pack* pack : PacksOf(label))
            ForgetAssets(*pack);
    }
}

void Catalogue::StoreList(const std::set<std::string>& files) const {
    // The list goes first. In the other order, a program that ends between the two steps would
    // leave a stored list whose packs are gone.
    WriteFile(_folder + std::string(ListFile), _list->Text, Durable::Yes);
    std::vector<std::filesystem::path> strays;
    for (const auto& entry : std::filesystem::directory_iterator(_folder)) {
        if (!files.contains(entry.path().filename())) strays.push_back(entry);
    }
    for (const auto& stray : strays)
        std::filesystem::remove(stray);
}

// Works from UseList until Keep, as StoreList has not yet removed the old packs.
bool Catalogue::GoBack() {
    if (!_kept) return false;
    _list = std::move(_kept);
    for (const Pack& pack : _list->Packs)
        ForgetAssets(pack);
    return true;
}

// --- labels ---

std::vector<Catalogue::Pack*> Catalogue::PacksOf(std::string_view label) const {
    std::vector<Pack*> packs;
    if (!_list) return packs;
    for (Pack& pack : _list->Packs) {
        if (pack.Label == label) packs.push_back(&pack);
    }
    return packs;
}

std::string Catalogue::PathOf(const Pack& pack) const {
    return _folder + pack.File;
}

bool Catalogue::IsWhole(const List& list, std::string_view label) const {
    bool isKnown = false;
    for (const Pack& pack : list.Packs) {
        if (pack.Label != label) continue;
        if (!IsPresent(pack)) return false;
        isKnown = true;
    }
    return isKnown;
}

bool Catalogue::IsPresent(const Pack& pack) const {
    std::error_code error;
    // Compares only the size, which is quick. On failure file_size returns the greatest number,
    // which would equal a size of -1, hence the test of the error.
    return std::filesystem::file_size(PathOf(pack), error) == uint64_t(pack.Size) && !error;
}

int64_t Catalogue::PresentBytes(const std::string& label) const {
    int64_t bytes = 0;
    for (const Pack* pack : PacksOf(label))
        bytes += IsPresent(*pack) ? pack->Size : PartFile::PresentBytes(PathOf(*pack));
    return bytes;
}

void Catalogue::GetDownloadSize(const std::string& label,
                                std::function<void(int64_t bytes, const std::string& error)> done) {
    Engine::Frame().Post([this, label, done = std::move(done)] {
        const std::vector<Pack*> packs = PacksOf(label);
        if (packs.empty()) {
            done(0, "there is no content " + label);
            return;
        }
        int64_t size = 0;
        for (const Pack* pack : packs)
            size += pack->Size;
        const int64_t present = PresentBytes(label);
        // The starting point for DownloadedBytes. If 30 of 150 bytes are present now, done gets
        // 120; with 80 present later, DownloadedBytes gives 50.
        _presentWhenAsked[label] = present;
        done(size - present, {});
    });
}

int64_t Catalogue::DownloadedBytes(const std::string& label) const {
    const auto asked = _presentWhenAsked.find(label);
    // ClearCache can leave less than there was when asked, so the result stops at 0.
    return asked == _presentWhenAsked.end() ? 0 : std::max(PresentBytes(label) - asked->second, int64_t(0));
}

void Catalogue::Download(const std::string& label, Done done) {
    const auto [loading, isNew] = _loading.try_emplace(label);
    loading->second.Waiting.push_back(std::move(done));
    // A download of this label is under way, and its end answers this caller too.
    if (!isNew) return;
    const std::vector<Pack*> packs = PacksOf(label);
    for (const Pack* pack : packs) {
        if (IsPresent(*pack)) continue;
        ++loading->second.Missing;
        Engine::Http().Send({.Url = _host + "/" + pack->File,
                             .File = PathOf(*pack),
                             .FileSize = pack->Size,
                             .FileSha256 = pack->Sha256},
                            nullptr, [this, label, file = pack->File](const HttpAnswer& answer) {
                                const auto pack = std::ranges::find(_list->Packs, file, &Pack::File);
                                if (pack != _list->Packs.end() && answer.Result == HttpResult::Success) {
                                    pack->IsChecked = true;
                                    // Assets may remember these files as missing, or hold the
                                    // shipped ones.
                                    ForgetAssets(*pack);
                                }
                                Arrived(label, ErrorOf(answer));
                            });
    }
    const std::string error = packs.empty() ? "there is no content " + label : "";
    // Counts down like an arrived pack, so a label that is complete or unknown gets its answer
    // too, after Download has returned.
    Engine::Frame().Post([this, label, error] { Arrived(label, error); });
}

void Catalogue::Arrived(const std::string& label, const std::string& error) {
    const auto loading = _loading.find(label);
    if (!error.empty()) loading->second.Error = error;
    if (--loading->second.Missing > 0) return;
    // Taken out before the answers, because a waiting caller may start the same download again.
    const Loading done = std::move(loading->second);
    _loading.erase(loading);
    for (const Done& waiting : done.Waiting)
        guarded("download", [&] { waiting(done.Error); });
}

void Catalogue::ClearCache(const std::string& label) {
    for (Pack* pack : PacksOf(label)) {
        pack->IsChecked = false;
        for (const std::string& path : {PathOf(*pack), PartFile::PartPath(PathOf(*pack))}) {
            std::error_code ignored;
            std::filesystem::remove(path, ignored);
        }
        ForgetAssets(*pack);
    }
}

// --- files ---

bool Catalogue::Has(std::string_view file) const {
    return _list && _list->Files.contains(file);
}

std::optional<std::string> Catalogue::Read(std::string_view file) const {
    if (!_list) return std::nullopt;
    const auto found = _list->Files.find(file);
    if (found == _list->Files.end()) return std::nullopt;
    const auto& [pack, offset, size] = found->second;
    // Without the pack the result is empty, and Assets::ReadFile goes on to the shipped file.
    auto bytes = ReadFilePart(PathOf(_list->Packs[pack]), offset, size);
    if (!bytes) Console::Error(found->first + " is not downloaded");
    return bytes;
}

std::vector<std::string> Catalogue::FilesIn(std::string_view name) const {
    std::vector<std::string> files;
    if (!_list) return files;
    // The slash keeps "UI" from finding "UIIcon/Soft". As the files are sorted, those of a folder
    // follow one another.
    const std::string folder = std::string(name) + "/";
    for (auto file = _list->Files.lower_bound(folder);
         file != _list->Files.end() && file->first.starts_with(folder); ++file) {
        files.push_back(file->first);
    }
    if (!files.empty()) return files;
    for (const auto& [file, place] : _list->Files) {
        if (_list->Packs[place.Pack].Label == name) files.push_back(file);
    }
    return files;
}

void Catalogue::ForgetAssets(const Pack& pack) const {
    // Compares addresses, so the pack has to be an element of _list->Packs itself, and _list must
    // be replaced before this is called. A file that a later pack has taken over is left alone.
    const auto isInPack = [&](std::string_view file) {
        const auto found = _list->Files.find(file);
        return found != _list->Files.end() && &_list->Packs[found->second.Pack] == &pack;
    };
    Engine::Assets().Forget(isInPack);
}

}  // namespace engine
