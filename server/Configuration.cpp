/*
 * Turns the configuration file into the document that clients get: dates filled in, links pointed
 * at this server, a tag computed and the JSON parsed. Get does this again only when the file, the
 * revision or the day has changed, and otherwise hands out the document it has. A mutex guards
 * that shared state, as requests come from several threads.
 */
#include "server/Configuration.h"

#include <algorithm>
#include <filesystem>

#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "engine/base/Guid.h"
#include "engine/base/Text.h"

namespace server {

using engine::DateTime;
using engine::Duration;
using engine::Guid;

std::string FillDates(std::string text, DateTime now) {
    constexpr std::string_view Mark = "\"today";
    for (size_t at = 0; (at = text.find(Mark, at)) != text.npos; ++at) {
        const size_t begin = at + Mark.size();
        const size_t end = text.find('"', begin);
        if (end == text.npos) break;
        std::string_view distance = std::string_view(text).substr(begin, end - begin);
        // The name keeps its slash. On 10 May "today+1.12:00:00" gives noon of 11 May, while
        // "today/regatta" gives the Guid made from the text of 10 May followed by "/regatta".
        const std::string name(distance.substr(std::min(distance.find('/'), distance.size())));
        distance.remove_suffix(name.size());
        if (distance.starts_with('+')) distance.remove_prefix(1);
        const auto offset = distance.empty() ? Duration() : Duration::Parse(distance);
        // What follows the mark is no duration, so this text stays as it is and the search goes on
        // behind its opening quote.
        if (!offset) continue;
        const std::string date = (now.StartOfDay() + *offset).ToString();
        text.replace(at + 1, end - at - 1, name.empty() ? date : Guid::FromName(date + name).ToString());
    }
    return text;
}

std::shared_ptr<const Configuration::Document> Configuration::Get(DateTime now) {
    const std::lock_guard lock(_mutex);
    std::error_code missing;
    const auto written = std::filesystem::last_write_time(_path, missing);
    if (missing) return nullptr;
    // The day is part of it because the filled-in dates move at midnight even when the file
    // doesn't change.
    const std::string state = std::to_string(written.time_since_epoch().count()) + ' ' +
                              std::to_string(_revision) + ' ' + now.StartOfDay().ToString();
    if (state != _state) {
        auto document = std::make_shared<Document>();
        document->Text =
            engine::ReplaceAll(FillDates(engine::ReadFile(_path).value_or(""), now), UsualUrl, _url);
        // The revision is hashed too, so Change leads to a new tag for the same text.
        document->Tag =
            '"' + engine::ToHex(engine::Sha256(document->Text + std::to_string(_revision))).substr(0, 32) +
            '"';
        try {
            document->Model = engine::Json::Parse(document->Text);
        } catch (const std::exception&) {
            // Handed out as it is; the clients must cope with that too.
        }
        // Replaced and never altered, so a request that still holds the earlier document can
        // finish with it.
        _document = std::move(document);
        _state = state;
    }
    return _document;
}

void Configuration::Change() {
    const std::lock_guard lock(_mutex);
    ++_revision;
}

}  // namespace server
