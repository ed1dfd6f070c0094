#pragma once

#include <memory>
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

    // "_height", "_scrollHeight"; "_closeDefaultClip", "_closeScrollClip": how it leaves from each of them.
    // The clips "BackButtonOn" and "BackButtonOff" of an animator beside "_searcher" show and hide the button
    // that clears the search. Unless "BackButtonOff" states "active", the button is gone at once.
    void Bind(engine::Binder& bind) override;
    void OnCreate() override;

private:
    void OnTicketsClick() { TicketsClickEvent.Invoke(); }
    void OnSearch(const std::string& text);

    engine::Ref<engine::Label> _title, _categoryTitle, _messagesUnreadCount;
    engine::Ref<engine::SceneObject> _messagesUnread;
    engine::Ref<engine::Button> _ticketsButton, _clearButton;
    engine::Ref<engine::InputField> _searcher;
    float _height = 0, _scrollHeight = 0;
    std::shared_ptr<const engine::AnimationClip> _closeDefaultClip, _closeScrollClip;
    bool _isScrollState = false;
    bool _isBackButtonActive = false;  // the one that clears the search
};

}  // namespace KelvorinSDK
