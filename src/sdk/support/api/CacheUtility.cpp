/*
 * Stores questions, pictures and drafts as files in the Support folder below the data folder, and
 * the version of the questions in the preferences. Writing goes through Save, which turns an
 * exception into a warning and a false result. Questions or drafts that can't be parsed are logged
 * and come back empty, so callers need no exception handling for them.
 */
#include "sdk/support/api/CacheUtility.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/device/Preferences.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/lib/KelvorinDebug.h"

namespace KelvorinSDK {

namespace {

constexpr const char* DraftsFile = "Drafts.json";

// The questions have a file and a preference of the same name.
std::string FaqName(const std::string& language) {
    // For "en" the preference is FAQ_en and the file is Support/FAQ_en.byte.
    return "FAQ_" + language;
}

std::string PathOf(const std::string& file) {
    return engine::Engine::Settings().DataFolder + "/Support/" + file;
}

std::string FaqPath(const std::string& language) {
    return PathOf(FaqName(language) + ".byte");
}

// A full disk is no reason to stop: the client works without what is kept.
bool Save(const std::string& path, const std::string& bytes) {
    try {
        engine::WriteFile(path, bytes);
        return true;
    } catch (const std::exception& error) {
        KelvorinDebug::LogWarning(SupportConstants::LOG_TYPE, error.what());
        return false;
    }
}

// The end of the address, if it is the plain name of a file.
std::string PicturePath(const std::string& url) {
    // An address that ends in "/img/cat.png" gives Images/cat.png. One that ends in "/cat.png?w=2"
    // gives an empty path, because of the question mark, and so does one that ends in a slash.
    const size_t slash = url.rfind('/');
    if (slash == url.npos) return {};
    const std::string name = url.substr(slash + 1);
    // The parameter is unsigned so that the bytes of UTF-8 letters, which are 0x80 and above,
    // don't count as smaller than a space where char is signed.
    const bool isPlain = std::ranges::none_of(name, [](unsigned char c) {
        return c < ' ' || std::string_view("\\?#:*\"<>|").find(char(c)) != std::string_view::npos;
    });
    // Refusing a leading dot also rules out "." and "..", which name folders.
    return isPlain && !name.empty() && name.size() <= 200 && name[0] != '.' ? PathOf("Images/" + name) : "";
}

}  // namespace

int CacheUtility::FaqVersion(const std::string& language) {
    return engine::Engine::Preferences().GetInt(FaqName(language));
}

void CacheUtility::SaveFaq(const std::string& language, const std::string& bytes, int version) {
    // The version is stored after the file was written. The other way round, a failed write would
    // leave a version that claims questions which aren't there, and InitFaq would not fetch them
    // again.
    if (!Save(FaqPath(language), bytes)) return;
    engine::Engine::Preferences().SetInt(FaqName(language), version);
    engine::Engine::Preferences().Save();
}

std::optional<std::vector<Topic>> CacheUtility::LoadFaq(const std::string& language) {
    const std::string path = FaqPath(language);
    const auto bytes = engine::ReadFile(path);
    // A missing file is the normal state before the first download and isn't logged, unlike one
    // that can't be parsed.
    if (!bytes) return {};
    try {
        std::vector<Topic> topics;
        Read(engine::Json::Parse(*bytes), topics);
        return topics;
    } catch (const std::exception& error) {
        KelvorinDebug::LogError(
            SupportConstants::LOG_TYPE,
            engine::Format("Exception: {0}, data didn`t load by path: {1}", error.what(), path));
        return {};
    }
}

void CacheUtility::SavePicture(const std::string& url, const std::string& bytes) {
    // An empty path means that the address has no usable name; the picture is then skipped
    // silently.
    if (const std::string path = PicturePath(url); !path.empty()) Save(path, bytes);
}

std::optional<std::string> CacheUtility::LoadPicture(const std::string& url) {
    const std::string path = PicturePath(url);
    return path.empty() ? std::nullopt : engine::ReadFile(path);
}

bool CacheUtility::SaveDrafts(const engine::Json& drafts) {
    return Save(PathOf(DraftsFile), drafts.Write());
}

engine::Json CacheUtility::LoadDrafts() {
    try {
        // Without a file the text "{}" is parsed instead, so a first run gives an empty object and
        // no warning.
        return engine::Json::Parse(engine::ReadFile(PathOf(DraftsFile)).value_or("{}"));
    } catch (const std::exception& error) {
        KelvorinDebug::LogWarning(SupportConstants::LOG_TYPE, error.what());
        return {};
    }
}

}  // namespace KelvorinSDK
