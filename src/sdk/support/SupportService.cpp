/*
 * Ties a player's bridge and hosts to a server object, and opens the overlay on demand. A new
 * account or token replaces the server object, by way of events that the constructor listens to
 * and the destructor lets go. InitFaq chains two requests: the first brings the number of unread
 * messages and the version of the questions, the second fetches the questions if the kept ones are
 * older. The Show methods share Overlay, which creates the controller at its first use and passes
 * on its opening and closing.
 */
#include "sdk/support/SupportService.h"

#include "engine/base/Format.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/api/CacheUtility.h"
#include "sdk/support/lib/EventBase.h"
#include "sdk/support/lib/KelvorinDebug.h"
#include "sdk/support/lib/Localization.h"
#include "sdk/support/screens/SupportOverlayController.h"

namespace KelvorinSDK {

using engine::on;

namespace {

// Whether the answer can be used; otherwise the log gets to know why not.
template <class T>
bool IsUsable(const ServerResponse<T>& response, std::string_view otherwise) {
    // Data alone decides: an answer that has some is used whatever its error fields say. Without
    // data the log takes the client's own error first, then the caller's text.
    if (response.data) return true;
    const auto& error = response.internalClientError;
    KelvorinDebug::LogError(SupportConstants::LOG_TYPE,
                            error ? engine::Format("Error code: {0}, message: {1}", error->code, error->msg)
                            : response.isError ? std::string(otherwise)
                                               : "Response.data is null!");
    return false;
}

void LogVersion() {
    KelvorinDebug::LogDebug(SupportConstants::LOG_TYPE, "com.kelvorin.rd.support version: " +
                                                            std::string(SupportConstants::SUPPORT_VERSION));
}

}  // namespace

SupportService::SupportService(SupportBridge bridge, SupportHosts hosts)
    : _supportBridge(std::move(bridge)), _hosts(std::move(hosts)) {
    EventBase::AccountChangedEvent().Add(on<&SupportService::SetToken>(this));
    EventBase::TokenChangedEvent().Add(on<&SupportService::SetToken>(this));
    // The first token comes with the bridge and not through an event. After this call _server is
    // set, which Server() relies on when it dereferences it.
    SetToken(_supportBridge.Token);
}

SupportService::~SupportService() {
    EventBase::AccountChangedEvent().Remove(on<&SupportService::SetToken>(this));
    EventBase::TokenChangedEvent().Remove(on<&SupportService::SetToken>(this));
}

void SupportService::SetToken(const std::string& token) {
    // The old server is destroyed here, so a reference from Server() must not be kept across a
    // change of token.
    _server = std::make_unique<SupportServer>(_hosts, _supportBridge, token);
}

void SupportService::SetUnreadMessages(int count) {
    _unreadMessages = count;
    InitEvent.Invoke(count);
}

void SupportService::InitFaq() {
    LogVersion();
    // The language is taken when the request leaves. If the player switches it before the answer
    // comes, the questions are still saved under the language they were asked for.
    const auto take = [this, language = Localization::GetLanguage()](const ServerResponse<Faq>& response) {
        if (!IsUsable(response, "No internet connection! Initialization is failed")) return;
        SetUnreadMessages(response.data->messagesUnread);
        const auto& [url, modified] = response.data->faq;
        // With nothing kept the version is 0, so a modified value of 3 leads to a download; once
        // that is saved, 3 >= 3 ends here.
        if (!response.data->cache || !modified || CacheUtility::FaqVersion(language) >= *modified) return;
        _server->LoadFaq(url).Send().Done(
            [language, version = *modified](const ServerResponse<std::vector<Topic>>& faq) {
                if (IsUsable(faq, "Initialization is failed"))
                    CacheUtility::SaveFaq(language, faq.byteData, version);
            });
    };
    // The callback uses this object, so it is bound to its life. The inner one above captures just
    // the language and the version and needs no such guard.
    _server->Init().Send().Done(engine::whileAlive(this, take));
}

SupportOverlayController& SupportService::Overlay() {
    LogVersion();
    // The listeners are added along with the creation; adding them at each call would report one
    // opening several times.
    if (!_overlay) {
        _overlay = std::make_unique<SupportOverlayController>(*this);
        _overlay->OpenEvent.Add(on<&SupportService::OnOpen>(this));
        _overlay->CloseEvent.Add(on<&SupportService::OnClose>(this));
    }
    return *_overlay;
}

void SupportService::ShowFaq() {
    Overlay().ShowFaq();
}

void SupportService::ShowCreateTicket() {
    Overlay().ShowCreateTicket();
}

void SupportService::ShowTicketList() {
    Overlay().ShowTicketList();
}

bool SupportService::IsOpen() const {
    // Asking must not create an overlay, so this reads the pointer instead of calling Overlay().
    return _overlay && _overlay->IsOpen();
}

}  // namespace KelvorinSDK
