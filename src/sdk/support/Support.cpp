/*
 * Keeps one SupportService in a slot that the engine owns and forwards static calls to it. Init
 * builds the service and passes it to OverrideService, which puts it in the place of an earlier
 * one. The calls that open a screen or ask for news run through With, which logs an error and does
 * nothing else when the slot is empty. OnMessageCame goes past the service to a global event, so
 * it needs no Init.
 */
#include "sdk/support/Support.h"

#include "engine/Engine.h"
#include "engine/scene/Template.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/SupportEvents.h"
#include "sdk/support/lib/KelvorinDebug.h"
#include "sdk/support/lib/Localization.h"
#include "sdk/support/overlay/CanvasWindow.h"
#include "sdk/support/overlay/ScrollRectNested.h"
#include "sdk/support/windows/FaqHeaderWindow.h"
#include "sdk/support/windows/GalleryWindow.h"
#include "sdk/support/windows/NoticeWindows.h"
#include "sdk/support/windows/QuestionWindow.h"
#include "sdk/support/windows/TicketWindow.h"
#include "sdk/support/windows/TicketWindows.h"

namespace KelvorinSDK {

// Registered here, since the linker may leave out the components' own files, but not this one.
static const engine::Components<CanvasWindow, FaqHeaderWindow, FaqListWindow, GalleryWindow, ImageWindow,
                                NotificationWindow, QuestionWindow, TicketConfirmWindow, TicketFormWindow,
                                TicketHeaderWindow, TicketsListHeaderWindow, TicketsListWindow, TicketWindow,
                                Window>
    windows;
static const engine::Components<AddFileHelper, GalleryImage, GalleryRow, ImagesScrollHelper, ImageView,
                                InputFieldManager, MessageSideView, ScrollRectNested, SupportItem, TapTarget,
                                TextManager, TicketButton, TicketMessage, UiTextFontFallback, UiTextLocalizer>
    widgets;

// Returns a reference to the pointer itself, so that callers can fill, replace or clear the slot.
// It is empty until the first Init or OverrideService.
std::unique_ptr<SupportService>& Support::Place() {
    struct Owner : engine::Tracked {
        std::unique_ptr<SupportService> Service;
    };
    return engine::Engine::Resident<Owner>().Service;
}

// On a second Init the new service is complete before the old one is destroyed, so for a moment
// both exist.
void Support::Init(SupportBridge supportBridge, SupportHosts hosts) {
    OverrideService(std::make_unique<SupportService>(std::move(supportBridge), std::move(hosts)));
}

SupportService* Support::Service() {
    SupportService* service = Place().get();
    if (!service) KelvorinDebug::LogError(SupportConstants::LOG_TYPE, "Support service is not initialized!");
    return service;
}

void Support::With(void (SupportService::*operation)()) {
    if (SupportService* service = Service()) (service->*operation)();
}

// The number goes to the listeners as it is; this method itself doesn't change what UnreadMessages
// returns.
void Support::OnMessageCame(int messageCount) {
    SupportEvents::MessageCameEvent().Invoke(messageCount);
}

}  // namespace KelvorinSDK
