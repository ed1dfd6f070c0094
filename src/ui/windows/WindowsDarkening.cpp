#include "ui/windows/WindowsDarkening.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/UILayersManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/SafeArea.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "ui/windows/WindowsChain.h"

namespace game {
namespace {

constexpr float FadeTime = 0.25f;
constexpr Color DarkColor{0, 0, 0, 178 / 255.f};
constexpr Color FadeColor{0, 0, 0, 0};

constexpr WindowType WindowsWithoutDarkening[] = {
    WindowType::UI_Window_WorkersBuilding,
    WindowType::UI_Window_ArrowHoldMapObject,
    WindowType::UI_Window_InfoHoldDebris,
    WindowType::UI_Window_FeedObjectContainer,
    WindowType::UI_Window_FeedEditorPlacement,
    WindowType::UI_Window_EditorMap,
    WindowType::UI_Window_BuildingPlacement,
    WindowType::UI_Window_PlantContainer,
    WindowType::UI_Window_HarvestReap,
    WindowType::UI_Window_Dialogue,
    WindowType::UI_Window_MapObjectProductSpeedUp,
    WindowType::UI_Window_Rewards,
    WindowType::UI_Window_QuestCards,
    WindowType::UI_Window_QuestDescriptions,
    WindowType::UI_Window_RewardsAdditional,
    WindowType::UI_Window_Exchange,
    WindowType::UI_Window_EnergyFastBuy_FirstStage,
    WindowType::UI_Window_EnergyFastBuy_SecondStage,
    WindowType::UI_Window_GiftBox,
    WindowType::UI_Window_RescueWheel,
    WindowType::UI_Window_ReskinBuilding,
    WindowType::UI_Window_RescueWheel_Info,
};

}  // namespace

void DarkeningPanelView::OnCreate() {
    _image = &Object().Add<Image>();
    _image->SetTint(FadeColor);
    Object().Rectangle()->SetAnchors({0, 0}, {1, 1});
    Object().Rectangle()->SetOffsets({}, {});
    Object().Add<SafeAreaIgnore>();
}

void DarkeningPanelView::Fade(Color color, const Tween::Callback& done) {
    _tween.Kill();
    _tween = Engine::Tweens().Tint(Ref<Component>(_image), color, FadeTime).OnComplete(done);
}

void DarkeningPanelView::Show() {
    Object().SetActive(true);
    Fade(DarkColor);
}

void DarkeningPanelView::Hide() {
    Fade(FadeColor, [this] { Object().SetActive(false); });
}

void DarkeningPanelView::PutUnder(const SceneObject& window) {
    Object().SetParent(window.Parent());
    Object().SetSiblingIndex(window.SiblingIndex());
}

void DarkeningPanelView::OnPointerClick(PointerEvent&) {
    if (_interactable) _click.Invoke();
}

void WindowsDarkeningHandler::OnInitialize() {
    SceneObject& panel = UILayersManager().GetLayer(UILayer::HUD).Object().AddChild("DarkeningPanel");
    _view = &panel.Add<DarkeningPanelView>();
    panel.SetActive(false);
    _view->CLICK().Add(on<&WindowsDarkeningHandler::OnClick>(this));

    _chain.OPENED().Add(on<&WindowsDarkeningHandler::OnWindowOpened>(this));
    _chain.CLOSE().Add(on<&WindowsDarkeningHandler::OnWindowClosed>(this));
    ScenarioDirector& director = Scenarios().Director();
    director.Ran().Add(on<&WindowsDarkeningHandler::OnScenarioRan>(this));
    director.Complete().Add(on<&WindowsDarkeningHandler::OnScenarioComplete>(this));
}

void WindowsDarkeningHandler::Dispose() {
    _chain.OPENED().Remove(on<&WindowsDarkeningHandler::OnWindowOpened>(this));
    _chain.CLOSE().Remove(on<&WindowsDarkeningHandler::OnWindowClosed>(this));
    ScenarioDirector& director = Scenarios().Director();
    director.Ran().Remove(on<&WindowsDarkeningHandler::OnScenarioRan>(this));
    director.Complete().Remove(on<&WindowsDarkeningHandler::OnScenarioComplete>(this));
    if (_view) _view->Object().Destroy();
}

void WindowsDarkeningHandler::OnWindowOpened(BaseWindowMediator& window) {
    if (std::ranges::find(WindowsWithoutDarkening, window.Type()) != std::end(WindowsWithoutDarkening))
        return;
    _view->PutUnder(window.View().Object());
    _history.emplace_back(&window);
    _view->Show();
}

void WindowsDarkeningHandler::OnWindowClosed(WindowType type) {
    if (!_history.empty() && _history.back() && _history.back()->Type() == type) _history.pop_back();
    while (!_history.empty() && !_history.back())
        _history.pop_back();
    if (_history.empty()) {
        _view->Hide();
    } else {
        _view->PutUnder(_history.back()->View().Object());
        _view->Show();
    }
}

}  // namespace game
