/*
 * Builds the support canvas and its windows from prefabs on first request and keeps them for
 * reuse. Load goes through Canvas(), so asking for a window also makes the canvas. Build does the
 * work for both: it finds the prefab path by name, instantiates it and leaves it inactive.
 */
#include "sdk/support/overlay/SupportOverlay.h"

#include <algorithm>
#include <stdexcept>

#include "engine/scene/Template.h"

namespace KelvorinSDK {

using Names = SupportViewNames;

namespace {

struct View {
    std::string_view Name, Path;
};
constexpr View Views[] = {
    {Names::CANVAS, "Prefabs/SupportCanvasPortrait"},
    {Names::START_LOADING_SCREEN, "Prefabs/Window - FaqStartLoadingScreen"},
    {Names::LOADING_SCREEN, "Prefabs/Window - FaqLoadingScreen"},
    {Names::FAQ_HEADER, "Prefabs/Header - Faq"},
    {Names::TOPIC_HEADER, "Prefabs/Header - Topic"},
    {Names::FAQ_LIST, "Prefabs/Window - FaqList"},
    {Names::TOPIC_WINDOW, "Prefabs/Window - Topic"},
    {Names::QUESTION_HEADER, "Prefabs/Header - Question"},
    {Names::QUESTION_WINDOW, "Prefabs/Window - Question"},
    {Names::OPEN_IMAGE_WINDOW, "Prefabs/Window - OpenImage"},
    {Names::TIKETS_LIST_HEADER, "Prefabs/Header - TicketsList"},
    {Names::TICKETS_LIST_WINDOW, "Prefabs/Window - TicketsList"},
    {Names::TIKET_HEADER, "Prefabs/Header - Ticket"},
    {Names::TICKET_WINDOW, "Prefabs/Window - Ticket"},
    {Names::TICKET_CONFIRM_WINDOW, "Prefabs/Window - TicketConfirm"},
    {Names::TICKET_FORM_WINDOW, "Prefabs/Window - TicketForm"},
    {Names::NOTIFICATION_WINDOW, "Prefabs/Window - Notification"},
    {Names::GALLERY_WINDOW, "Prefabs/Window - Gallery"},
};

// The new window is out of sight until it is opened.
engine::SceneObject& Build(std::string_view name, engine::SceneObject* parent) {
    const auto* view = std::ranges::find(Views, name, &View::Name);
    const auto made = view == std::end(Views) ? nullptr : engine::Template::Load(view->Path);
    // An unknown name and a prefab that does not load end in the same exception, so callers get a
    // reference and need no null check.
    if (!made) throw std::runtime_error("Window didn`t loaded! Name: " + std::string(name));
    engine::SceneObject& object = made->Instantiate(parent);
    object.SetActive(false);
    return object;
}

}  // namespace

SupportOverlay::~SupportOverlay() {
    // The canvas was told to survive scene loads, so it has to be destroyed here. It is null if
    // nobody asked for it.
    if (_canvas) _canvas->Object().Destroy();
}

CanvasWindow& SupportOverlay::Canvas() {
    if (!_canvas) {
        engine::SceneObject& object = Build(Names::CANVAS, nullptr);
        object.SurviveSceneLoads();
        _canvas = object.Get<CanvasWindow>();
    }
    return *_canvas;
}

Window& SupportOverlay::Load(std::string_view name) {
    // The map entry is made before the window. If Build throws, an empty entry stays behind, and
    // the next request tries again.
    engine::Ref<Window>& window = _windows[std::string(name)];
    if (!window) {
        engine::SceneObject& object = Build(name, &Canvas().Object());
        window = object.Get<Window>();
        // The right container depends on WindowType(), which can be read only from the finished
        // window. That is why it is first built under the canvas itself and then moved.
        object.SetParent(&Canvas().GetParentByWindowType(window->WindowType()));
    }
    return *window;
}

}  // namespace KelvorinSDK
