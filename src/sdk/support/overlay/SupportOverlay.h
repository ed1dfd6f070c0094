#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/base/Ref.h"
#include "sdk/support/overlay/CanvasWindow.h"

namespace KelvorinSDK {

// The names of the windows, by which they are asked for.
struct SupportViewNames {
    static constexpr std::string_view CANVAS = "Canvas";
    static constexpr std::string_view START_LOADING_SCREEN = "FaqStartLoadingScreen";
    static constexpr std::string_view LOADING_SCREEN = "LoadingScreen";
    static constexpr std::string_view FAQ_HEADER = "FaqHeader";
    static constexpr std::string_view TOPIC_HEADER = "TopicHeader";
    static constexpr std::string_view FAQ_LIST = "FaqList";
    static constexpr std::string_view TOPIC_WINDOW = "Topic";
    static constexpr std::string_view QUESTION_HEADER = "QuestionHeader";
    static constexpr std::string_view QUESTION_WINDOW = "Question";
    static constexpr std::string_view OPEN_IMAGE_WINDOW = "OpenImage";
    static constexpr std::string_view TIKETS_LIST_HEADER = "TiketsListHeader";
    static constexpr std::string_view TICKETS_LIST_WINDOW = "TiketsList";
    static constexpr std::string_view TIKET_HEADER = "TiketHeader";
    static constexpr std::string_view TICKET_WINDOW = "Tiket";
    static constexpr std::string_view TICKET_CONFIRM_WINDOW = "TicketDialogueWindow";
    static constexpr std::string_view TICKET_FORM_WINDOW = "TicketFormWindow";
    static constexpr std::string_view NOTIFICATION_WINDOW = "Notification";
    static constexpr std::string_view GALLERY_WINDOW = "Gallery";
};

// Has the canvas and the windows on it. Each is made when it is first asked for, and kept.
class SupportOverlay {
public:
    ~SupportOverlay();

    CanvasWindow& Canvas();
    // Throws when there is no such window, or it is of another kind.
    template <class T>
    T& LoadWindow(std::string_view name) {
        return dynamic_cast<T&>(Load(name));
    }

private:
    Window& Load(std::string_view name);

    engine::Ref<CanvasWindow> _canvas;
    std::map<std::string, engine::Ref<Window>, std::less<>> _windows;
};

}  // namespace KelvorinSDK
