#pragma once

#include <memory>

#include "sdk/support/api/SupportServer.h"

namespace KelvorinSDK {

class SupportOverlayController;

// The support client of one player: its server, and the overlay once it was asked for.
class SupportService : public engine::Tracked {
public:
    SupportService(SupportBridge bridge, SupportHosts hosts);
    ~SupportService() override;

    // Asks the server for news, and fetches the questions if they have changed. Failures are told to the log
    // only.
    void InitFaq();
    // Open the overlay on the common questions, on the form for a new ticket, or on the player's tickets.
    void ShowFaq();
    void ShowCreateTicket();
    void ShowTicketList();

    const SupportServer& Server() const { return *_server; }
    // The player's id. Empty when only a token tells who plays, since that changes.
    std::string Player() const {
        return _supportBridge.InitMode == SupportInitMode::UID ? _supportBridge.UID : "";
    }
    bool IsOpen() const;

    // How many of the support's messages are unread, as InitFaq or ShowFaq learned last.
    int UnreadMessages() const { return _unreadMessages; }
    void SetUnreadMessages(int count);

    engine::Event<int> InitEvent;  // the number of unread messages, whenever it is learned
    engine::Event<> SupportOverlayOpenEvent, SupportOverlayCloseEvent;

private:
    void SetToken(const std::string& token);
    void OnOpen() { SupportOverlayOpenEvent.Invoke(); }
    void OnClose() { SupportOverlayCloseEvent.Invoke(); }
    SupportOverlayController& Overlay();

    SupportBridge _supportBridge;
    SupportHosts _hosts;
    std::unique_ptr<const SupportServer> _server;
    std::unique_ptr<SupportOverlayController> _overlay;
    int _unreadMessages = 0;
};

}  // namespace KelvorinSDK
