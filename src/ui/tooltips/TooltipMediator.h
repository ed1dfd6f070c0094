#pragma once

#include <any>
#include <functional>
#include <optional>
#include <string>
#include <utility>

#include "core/managers/ComponentManagersBinder.h"
#include "engine/base/Event.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/UIAnchor.h"

namespace game {

enum class TooltipType;
enum class UILinkKey;

// What a tooltip is opened with. Most kinds need no more than this; what is left out stays as the template
// has it.
struct TooltipData {
    UIAnchor Anchor;
    std::function<void()> OnTap = {};
    std::string Icon = {};  // the name of what it shows, such as that of a GameValue
    std::string Text = {};
    float PlayTime = 0;  // closes by itself after this many seconds, whatever the speed of the game; 0: stays
};

// A tooltip, on the root of its template. Below may be a `_button`, an `_icon` and a `_label`:
//
//     "TooltipMediator": {"link": "Tooltip_PriceInfo_Button"}
//
// "link" is the key that tutorials find the button by, "playTime" how long the kind shows unless its data
// says so. Kinds that do more than the base derive from TooltipMediatorOf. Tooltips are made, shown and kept
// for reuse by the TooltipManager; whoever has opened one may keep a TooltipRef to have it closed.
class TooltipMediator : public ComponentManagersBinder {
public:
    void Show(TooltipType type, std::any data);
    void Close();

    TooltipType Type() const { return _type; }
    int Showing() const { return _showing; }  // how often it has closed

    // Where it points, and what it covers, in the world of the user interface.
    std::optional<Vec2> Target() const { return CommonData().Anchor.Position(); }
    Rect Area() const;

    // Changes the icon while the tooltip is shown.
    void SetIcon(std::string_view name);

    void Bind(Binder& bind) override;
    void OnLateUpdate() override { Place(); }
    LateOrder GetLateOrder() const override { return LateOrder::FollowsWorld; }

protected:
    // --- for the kinds ---

    virtual void ShowStart() {}  // to fill it; it is not active yet
    virtual void ShowEnd() {}
    virtual void HideStart() {}
    virtual void SetPosition();  // every frame
    virtual void OnClick();
    void CloseSelf();

    void SetScale(float scale) { _scale = scale; }  // at the usual zoom of the map

    // Listens as long as the tooltip is shown.
    template <class Event>
    void Subscribe(Event& event, typename Event::Listener listener) {
        _subscriptions.Add(event, listener);
    }

    Ref<Button> _button;
    Ref<Image> _icon;
    Ref<Label> _label;

private:
    virtual void SetData(std::any data) = 0;
    virtual const TooltipData& CommonData() const = 0;

    void Place();

    float _scale = 1;
    UILinkKey _link{-1};
    float _playTime = 0;
    TooltipType _type{};
    int _showing = 0;
    Tween _closing;
    Subscriptions _subscriptions;
};

// A kind of tooltip by its data, a TooltipData or what derives from it.
template <class T>
class TooltipMediatorOf : public TooltipMediator {
protected:
    const T& Data() const { return _data; }

private:
    void SetData(std::any data) final { _data = std::any_cast<T>(std::move(data)); }
    const TooltipData& CommonData() const final { return _data; }

    T _data;
};

}  // namespace game
