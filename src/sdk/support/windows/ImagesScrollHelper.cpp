#include "sdk/support/windows/ImagesScrollHelper.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/Layout.h"

namespace KelvorinSDK {

using engine::Ref;
using engine::SceneObject;
using engine::Vec2;

void ImagesScrollHelper::Bind(engine::Binder& bind) {
    bind("_scrollView", _scrollView)("_imagePrefab", _imagePrefab)("_togglePrefab", _togglePrefab)(
        "_disableChangeSize", _disableChangeSize);
}

void ImagesScrollHelper::OnCreate() {
    _scrollView->END_DRAG.Add(engine::on<&ImagesScrollHelper::OnDragEnded>(this));
}

void ImagesScrollHelper::SetData(const Sprites& sprites, int page) {
    const auto add = [](SceneObject& prefab, std::vector<Ref<SceneObject>>& list) -> SceneObject& {
        SceneObject& copy = engine::Template::Copy(prefab, prefab.Parent());
        copy.SetActive(true);
        return *list.emplace_back(&copy);
    };
    for (auto* list : {&_images, &_toggles}) {
        for (const Ref<SceneObject>& object : std::exchange(*list, {}))
            object->Destroy();
    }
    for (const auto& sprite : sprites) {
        add(_imagePrefab->Object(), _images).Get<engine::Image>()->SetSprite(sprite);
        add(*_togglePrefab, _toggles);
    }
    _pageSize = {};
    ShowPage(page);
}

// Pages are as large as the view, whatever that comes to be.
void ImagesScrollHelper::OnUpdate() {
    const Vec2 size = _scrollView->Object().Rectangle()->Size();
    if (size == _pageSize) return;
    _pageSize = size;
    for (const Ref<SceneObject>& image : _images)
        image->Get<engine::LayoutElement>()->SetPreferredSize(size);
    _turning.Kill();
    _scrollView->SetNormalizedPosition({PlaceOf(_page), 1});
}

void ImagesScrollHelper::OnDragEnded(engine::PointerEvent&) {
    // A short flick turns the page as well.
    const float flick = std::clamp(_scrollView->Velocity().X / _pageSize.X, -0.5f, 0.5f);
    _scrollView->StopMoving();
    if (PageCount() < 2) return;
    const float at = _scrollView->NormalizedPosition().X * float(PageCount() - 1);
    ShowPage(std::clamp(int(std::lround(at + flick)), 0, PageCount() - 1));
}

void ImagesScrollHelper::ShowPage(int page) {
    _page = page;
    for (size_t i = 0; i < _toggles.size(); ++i)
        _toggles[i]->FindChild("on")->SetActive(int(i) == page);
    _turning.Kill();
    _turning = engine::Engine::Tweens().Between(this, _scrollView->NormalizedPosition().X, PlaceOf(page),
                                                0.25f, [this](float x) {
                                                    _scrollView->SetNormalizedPosition({x, 1});
                                                });
}

}  // namespace KelvorinSDK
