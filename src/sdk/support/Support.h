#pragma once

#include <memory>

#include "sdk/support/SupportService.h"

namespace KelvorinSDK {

// The way into the support client. A game calls Init once it knows its player, and then whichever screen it
// wants:
//
//     Support::Init(bridge, hosts);
//     Support::ShowFaq();
class Support {
public:
    static void Init(SupportBridge supportBridge, SupportHosts hosts);
    // The same with a service that has its listeners already.
    static void OverrideService(std::unique_ptr<SupportService> service) { Place() = std::move(service); }
    // Closes the overlay and forgets the player.
    static void Dispose() { Place() = nullptr; }

    static void InitFaq() { With(&SupportService::InitFaq); }
    static void ShowFaq() { With(&SupportService::ShowFaq); }
    static void ShowCreateTicket() { With(&SupportService::ShowCreateTicket); }
    static void ShowTicketList() { With(&SupportService::ShowTicketList); }
    // To be called when the game hears of new messages: what is open then shows them at once.
    static void OnMessageCame(int messageCount);

    static bool IsInited() { return Place() != nullptr; }
    static bool IsOpen() { return Place() && Place()->IsOpen(); }
    static int UnreadMessages() { return Place() ? Place()->UnreadMessages() : 0; }
    // The service, for those who listen to its events. Null, and an error in the log, before Init.
    static SupportService* Service();

private:
    static void With(void (SupportService::*operation)());

    // The service ends with the engine, which it uses to the last.
    static std::unique_ptr<SupportService>& Place();
};

}  // namespace KelvorinSDK
