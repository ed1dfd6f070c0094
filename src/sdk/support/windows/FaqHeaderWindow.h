#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "sdk/support/overlay/Window.h"

namespace KelvorinSDK {

// The top of the windows with common questions: where the player is, the way to the tickets, and the search.
class FaqHeaderWindow : public Window {
public:
    engine::Event<> TicketsClickEvent;
    engine::Event<const std::string&> SearcherTextChangeEvent;

    void Open() override;
    void SetData(const std::string& title, const std::string& categoryTitle, int ticketsCount);
    // Makes itself smaller while the player reads, and large again.
    void SwitchAnimationState(bool isScrollState);
    // True when there was something to clear.
    bool ClearSearch();

    float Height() const { return _isScrollState ? _scrollHeight : _height; }

    void Bind(engine::Binder& bind) override;  // "_height", "_scrollHeight"
    void OnCreate() override;

private:
    void OnTicketsClick() { TicketsClickEvent.Invoke(); }
    void OnSearch(const std::string& text);

    engine::Ref<engine::Label> _title, _categoryTitle, _messagesUnreadCount;
    engine::Ref<engine::SceneObject> _messagesUnread;
    engine::Ref<engine::Button> _ticketsButton, _clearButton;
    engine::Ref<engine::InputField> _searcher;
    float _height = 0, _scrollHeight = 0;
    bool _isScrollState = false;
};

}  // namespace KelvorinSDK
