/*
 * Feeds windows from a queue into the chain, one turn at a time. Open appends to the queue, and
 * OpenNext takes the front as soon as the chain is empty. When the chain reports that all have
 * closed, TryOpenQueue starts the next turn or, with nothing waiting, passes CLOSE_ALL on.
 * ForceOpen and the closing methods go straight to the chain.
 */
#include "ui/WindowsManager.h"

#include <utility>

#include "content/LocalizationKeys.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"
#include "ui/TooltipManager.h"
#include "ui/windows/AutoWindows.h"
#include "ui/windows/BackButtonWindowHandler.h"
#include "ui/windows/WindowsChain.h"
#include "ui/windows/WindowsDarkening.h"
#include "ui/windows/WindowsProvider.h"

namespace game {

// The chain needs the provider and the darkening needs the chain, so the order in which the header
// declares these members matters.
WindowsManager::WindowsManager()
    : _provider(AddHandler(std::make_unique<WindowsProvider>())),
      _chain(std::make_unique<WindowsChain>(_provider)),
      _darkening(AddHandler(std::make_unique<WindowsDarkeningHandler>(*_chain))),
      _autoWindows(AddHandler(std::make_unique<AutoWindowsHandler>())) {
    AddHandler(std::make_unique<BackButtonWindowHandler>());
}

WindowsManager::~WindowsManager() = default;

void WindowsManager::Initialize() {
    BaseManager::Initialize();
    Subscribe(_chain->CLOSE_ALL(), on<&WindowsManager::TryOpenQueue>(this));
}

void WindowsManager::Open(WindowType type, std::shared_ptr<WindowData> data) {
    if (data) data->OnRequest(Managers());
    _beforeWindowOpen.Invoke();
    _queue.push_back({type, std::move(data)});
    // While the chain is still closing, the window stays queued; the chain's CLOSE_ALL then leads
    // to TryOpenQueue.
    if (!_chain->IsExist() && !_chain->IsClosing()) OpenNext();
}

void WindowsManager::TryOpenQueue() {
    // A CLOSE_ALL that arrives while OpenNext is at work is ignored here; OpenNext looks at the
    // chain itself afterwards.
    if (_isOpening) return;
    if (_queue.empty()) {
        _closeAllListener.Invoke();
        return;
    }
    _beforeWindowOpen.Invoke();
    // Both are asked again, because a listener just called may have opened a window or cleared the
    // queue.
    if (!_chain->IsExist() && !_queue.empty()) OpenNext();
}

void WindowsManager::OpenNext() {
    Window next = std::move(_queue.front());
    _queue.pop_front();
    // The old value is put back later, so a nested OpenNext does not end the outer one's
    // protection.
    const bool outer = std::exchange(_isOpening, true);
    guarded("window opens", [&] {
        if (_provider.TryGet(next.Type)) {
            _chain->OpenNew(next.Type, std::move(next.Data));
        } else {
            TooltipManager().Announce(LocalizationKeys::UI::TXT_COMING_SOON);
        }
    });
    _isOpening = outer;
    if (_chain->IsExist()) return;
    // The window could not open, or had nothing to show. The next one in the queue, or CLOSE_ALL, follows at
    // the end of the frame: many callers begin to listen for it only after this call.
    Engine::Frame().AtEnd("WindowsManager", whileAlive(this, [this] {
                              if (!_chain->IsExist()) TryOpenQueue();
                          }));
}

void WindowsManager::ForceOpen(WindowType type, std::shared_ptr<WindowData> data) {
    if (data) data->OnRequest(Managers());
    _chain->ForceOpen(type, std::move(data));
}

void WindowsManager::Close() {
    _chain->Close();
}
void WindowsManager::Close(WindowType type) {
    _chain->Close(type);
}
void WindowsManager::CloseTo(WindowType type) {
    _chain->CloseTo(type);
}
void WindowsManager::CloseFrom(WindowType type) {
    _chain->CloseFrom(type);
}
void WindowsManager::CloseAll() {
    _chain->CloseAll();
}

void WindowsManager::ClearQueue() {
    // The queue is emptied first, so a window requested from OnDropped lands in the new queue and
    // does not disturb this loop.
    for (const Window& window : std::exchange(_queue, {})) {
        guarded("window dropped", [&] {
            if (window.Data) window.Data->OnDropped(Managers());
        });
    }
}

StateWindowManager WindowsManager::State() const {
    return _chain->IsExist() ? StateWindowManager::Busy : StateWindowManager::Free;
}
WindowType WindowsManager::CurrentType() const {
    return _chain->CurrentType();
}
Listeners<WindowType>& WindowsManager::OPEN() {
    return _chain->OPEN();
}
Listeners<WindowType>& WindowsManager::CLOSE() {
    return _chain->CLOSE();
}

}  // namespace game
