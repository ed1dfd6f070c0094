#include "sdk/support/windows/ImageView.h"

#include <algorithm>

#include "engine/scene/Binder.h"
#include "engine/ui/Layout.h"
#include "engine/ui/UiRect.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/lib/KelvorinDebug.h"

namespace KelvorinSDK {

void ImageView::Bind(engine::Binder& bind) {
    bind("_image", _image)("_loadSpinner", _loadSpinner)("_minHeight", _minHeight)("_maxHeight", _maxHeight);
    if (_maxHeight > 0) bind.Needs<engine::LayoutElement>();
}

void ImageView::SetData(PictureStore& pictures, const std::string& url) {
    Object().SetActive(true);
    if (url == _url) return;
    _url = url;
    _image->SetSprite(nullptr);
    _loadSpinner->SetActive(true);
    // By then the view may stand for another picture.
    pictures.Load(url).Done(engine::whileAlive(this, [this, url](const ServerResponse<Picture>& response) {
        if (url == _url) Show(response);
    }));
}

void ImageView::Show(const ServerResponse<Picture>& response) {
    _loadSpinner->SetActive(false);
    if (!response.data) {
        KelvorinDebug::LogError(SupportConstants::LOG_TYPE, "Image load error!");
        Object().SetActive(false);
        _url.clear();  // so that it is fetched again the next time
        return;
    }
    const auto sprite = std::make_shared<engine::Sprite>(*response.data);
    _image->SetSprite(sprite);
    if (_maxHeight <= 0) return;
    const float width = Object().Rectangle()->Size().X;
    float height = sprite->Area.Height * std::min(1.f, width / sprite->Area.Width);
    if (sprite->Area.Height < _minHeight) height = _minHeight;
    Object().Get<engine::LayoutElement>()->SetPreferredSize({-1, std::min(height, _maxHeight)});
}

}  // namespace KelvorinSDK
