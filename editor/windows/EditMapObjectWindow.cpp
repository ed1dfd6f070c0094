/*
 * Passes the buttons of the item window on to the edit handler found in the window's data. Buttons
 * are wired once, while the duplicate key and the handler's status are listened to anew on each
 * showing, since every showing may bring another handler. The status comes back through
 * OnValidate, which refreshes the title and allows or blocks the apply button. Applying,
 * cancelling and laying below act on the handler first and then close the window.
 */
#include "editor/windows/EditMapObjectWindow.h"

#include "content/map/LayoutCheck.h"
#include "editor/context/HotKeysManager.h"
#include "editor/context/ManagersHub.h"
#include "editor/context/UILayerManager.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"

namespace editor {

static const Components<EditMapObjectWindowView> components;

void EditMapObjectWindowView::Bind(Binder& bind) {
    WindowView::Bind(bind);
    bind("title", Title)("apply", Apply)("remove", Remove)("rotate", Rotate)("cancel", Cancel);
    bind("underground", Underground)("duplicate", Duplicate);
}

void EditMapObjectWindowView::OnUpdate() {
    const Input& input = Engine::Input();
    // Goes through the button's own click, so the key and the button share one path to the
    // handler.
    if (HotKeysManager::WentDownWithControl(Key::X) || (input.IsHeld(Key::Command) && input.WentDown(Key::X)))
        Remove->CLICK.Invoke();
}

void EditMapObjectWindowMediator::OnMediate() {
    using This = EditMapObjectWindowMediator;
    Subscribe(View().Apply->CLICK, on<&This::OnApply>(this));
    Subscribe(View().Remove->CLICK, on<&This::OnRemove>(this));
    Subscribe(View().Rotate->CLICK, on<&This::OnRotate>(this));
    Subscribe(View().Cancel->CLICK, on<&This::OnCancel>(this));
    Subscribe(View().Underground->CLICK, on<&This::OnUnderground>(this));
    Subscribe(View().Duplicate->CLICK, on<&This::OnDuplicate>(this));
}

void EditMapObjectWindowMediator::OnShow() {
    // This key works even when the duplicate button is hidden, which is why OnDuplicate checks the
    // item type itself.
    SubscribeWhileShown(Hub().HotKeys().Duplicate, on<&EditMapObjectWindowMediator::OnDuplicate>(this));
    SubscribeWhileShown(Handler().ApplyStatusChange, on<&EditMapObjectWindowMediator::OnValidate>(this));
    // A person stands on a location once, and has no sides.
    const bool isObject = Handler().Item().ItemType() == LocationItemType::Object;
    for (const Ref<Button>& button : {View().Rotate, View().Underground, View().Duplicate})
        button->Object().SetActive(isObject);
    // The label and symbol name what a click would do, not the present state: an item that is
    // underground gets "Lift up".
    const bool isUnderground = Handler().Item().IsUnderground();
    const SceneObject& underground = View().Underground->Object();
    underground.GetInChildren<Label>(true)->SetText(isUnderground ? "Lift up" : "Lay below");
    underground.FindBelow("symbol")->Get<Image>()->SetSprite(
        Engine::Assets().Resource<Sprite>(isUnderground ? "UI/SymbolUp" : "UI/SymbolDown"));
    // The window starts as valid. The handler is initialised last, when the subscription above is
    // in place, so a status it reports then overrides this one.
    OnValidate(true);
    Handler().Initialize();
}

void EditMapObjectWindowMediator::OnValidate(bool valid) {
    View().Title->SetText(map::NameAt(Handler().Item().Type(), Handler().Item().Cell()));
    View().SetActivity(valid);
}

void EditMapObjectWindowMediator::OnApply() {
    Handler().Apply();
    Close();
}

void EditMapObjectWindowMediator::OnCancel() {
    Handler().Cancel();
    Close();
}

void EditMapObjectWindowMediator::OnUnderground() {
    // The window stays open here, so the designer can move the item and try again.
    if (!Handler().IsValid()) return Hub().UILayer().Tell("There is no room here");
    const LocationItem& item = Handler().Item();
    // Worded before the handler changes the item, so the text tells the state to come: an item
    // that is underground now "stands among the others again".
    Hub().UILayer().Tell(item.Type() + (item.IsUnderground() ? " stands among the others again"
                                                             : " lies below all others now"));
    Handler().Underground();
    Close();
}

void EditMapObjectWindowMediator::OnDuplicate() {
    // Taken out beforehand, because the cancel below closes the window whose data holds it. The
    // reference is tested again afterwards, as the cancel has run in between.
    const auto handler = Data()->EditHandler;
    if (handler->Item().ItemType() != LocationItemType::Object) return;
    OnCancel();
    if (handler) handler->Duplicate();
}

}  // namespace editor
