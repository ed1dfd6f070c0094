#pragma once

#include <memory>
#include <vector>

#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"

namespace KelvorinSDK {

using Sprites = std::vector<std::shared_ptr<const engine::Sprite>>;

// Pictures side by side, one page each: it comes to rest on whole pages, and dots below say which one it is.
class ImagesScrollHelper : public engine::Component {
public:
    void SetData(const Sprites& sprites, int page = 0);
    int Page() const { return _page; }
    // Whether it is as high as its first picture needs, and not as its template says.
    bool TakesPictureShape() const { return _disableChangeSize; }

    void Bind(engine::Binder& bind) override;  // "_disableChangeSize"
    void OnCreate() override;
    void OnUpdate() override;

private:
    int PageCount() const { return int(_images.size()); }
    void OnDragEnded(engine::PointerEvent& event);
    void ShowPage(int page);
    float PlaceOf(int page) const { return PageCount() > 1 ? float(page) / float(PageCount() - 1) : 0; }

    engine::Ref<engine::ScrollView> _scrollView;
    engine::Ref<engine::Image> _imagePrefab;
    engine::Ref<engine::SceneObject> _togglePrefab;
    std::vector<engine::Ref<engine::SceneObject>> _images, _toggles;
    bool _disableChangeSize = true;
    engine::Vec2 _pageSize;
    int _page = 0;
    engine::Tween _turning;
};

}  // namespace KelvorinSDK
