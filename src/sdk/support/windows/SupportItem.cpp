/*
 * Fills a row of a list, hides it when a search does not lead to it, and hands its id to the owner
 * on a click. SetData must come before a search or a click, as both work on the data and the
 * callback it stores. GetDateText stands apart and words a time for the player.
 */
#include "sdk/support/windows/SupportItem.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/lib/Localization.h"

namespace KelvorinSDK {

void SupportItem::Bind(engine::Binder& bind) {
    bind.Needs<engine::Button>();
    bind("_text", _text);
}

void SupportItem::SetData(const SupportButtonData& data, OnClick onClick) {
    _data = data;
    _onClick = std::move(onClick);
    _text->SetText(data.title);
    engine::Event<>& click = Object().Get<engine::Button>()->CLICK;
    // Rows may be filled again; without this, one tap would call the owner once for each time
    // SetData ran.
    click.RemoveAll();
    click.Add(engine::on<&SupportItem::Click>(this));
}

bool SupportItem::SetActiveByText(std::string_view text) {
    const auto has = [&](const std::string& words) {
        return engine::FindIgnoringCase(words, text).has_value();
    };
    const bool fits =
        text.empty() || has(_data.title) || has(_data.keywords) || std::ranges::any_of(_data.questions, has);
    Object().SetActive(fits);
    return fits;
}

std::string GetDateText(uint64_t milliseconds) {
    using engine::DateTime;
    using engine::Duration;
    const engine::Clock& clock = engine::Engine::Clock();
    const DateTime utc = DateTime::FromUnix(0) + Duration::Milliseconds(int64_t(milliseconds));
    // The offset is the one that held at that moment, not today's, so a time from before a clock
    // change keeps the hour it had.
    const DateTime time = utc.ToLocal(clock.LocalOffset(utc));
    const DateTime today = clock.DeviceLocal().StartOfDay();
    const std::string& language = Localization::GetLanguage();
    const auto withWord = [&](const char* key) {
        return Localization::GetText(key, SupportConstants::SUPPORT_SHEET) +
               engine::FormatDate(time, " HH:mm");
    };
    if (time.StartOfDay() == today) return withWord("Support.Ticket.Today");
    if (time.StartOfDay() == today - Duration::Days(1)) return withWord("Support.Ticket.Yesterday");
    // "pt_br" names the same as "pt-BR".
    const size_t region = std::min(language.find('_'), language.size());
    std::string culture = language.substr(0, region);
    if (region < language.size()) culture += '-' + engine::ToUpper(language.substr(region + 1));
    return engine::FormatDate(time, "d MMMM, HH:mm", culture);
}

}  // namespace KelvorinSDK
