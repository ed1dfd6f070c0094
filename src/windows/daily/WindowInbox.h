#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "net/records/Amounts.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class InboxHandler;
struct GetInboxResponse;
struct InboxItemData;

// A letter in the list.
class InboxPreviewItemView : public Component {
public:
    void Init(const InboxItemData& item, const ManagersGetters& game, std::function<void()> onClick);

    void Bind(Binder& bind) override;
    void OnCreate() override;

private:
    void OnClick();

    Ref<Image> _icon;
    Ref<Label> _title;
    Ref<Button> _button;
    Ref<SceneObject> _badge;
    std::function<void()> _onClick;
};

// An open letter. If another one follows in the template that has the name of an InboxItemType, it shows the
// letters of that type:
//
//     {"name": "SupportReward", "base": "Parts/Letter", "parts": ...}
class InboxItemView : public Component {
public:
    Ref<Image> Icon;
    Ref<ScrollView> TextScroll;
    Ref<Label> Description;
    Ref<ComponentBasePoolFactory> RewardsPool;
    Ref<SceneObject> Timer;
    Ref<Label> TimerText;
    Ref<Button> ActionButton;
    Ref<Label> ActionLabel;
    Ref<Button> BackButton;

    void Bind(Binder& bind) override;
};

class WindowInboxView : public BaseWindowView {
public:
    Ref<SceneObject> Previews;
    Ref<ScrollView> PreviewScroll;
    Ref<ComponentBasePoolFactory> PreviewPool;
    Ref<SceneObject> NoLettersLabel;
    std::vector<Ref<InboxItemView>> Letters;
    Ref<InboxItemView> Letter;  // the one that is open, or was last

    void Bind(Binder& bind) override;
};

// The player's mail: the list of letters, and one of them when it is opened. A letter brings gifts, or a link
// with more to read.
class WindowInboxMediator : public WindowMediator<WindowInboxView> {
public:
    void ShowStart() override;

private:
    // What the window must know of a letter, whatever kind it is.
    struct OpenLetter;

    void ShowPreviews();
    void OnMail(const GetInboxResponse&);
    void Open(const InboxItemData& item, InboxHandler& inbox);
    void OnAction();
    void Claim();
    void OnSecondTick();
    void Remove();

    std::shared_ptr<OpenLetter> _letter;
};

}  // namespace game
