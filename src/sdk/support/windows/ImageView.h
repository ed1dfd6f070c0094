#pragma once

#include <string>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "sdk/support/api/PictureStore.h"

namespace KelvorinSDK {

// Shows a picture from a server. A spinner turns until it is there; if it doesn't come, the view hides.
class ImageView : public engine::Component {
public:
    void SetData(PictureStore& pictures, const std::string& url);

    // "_minHeight", "_maxHeight": where its height follows the picture
    void Bind(engine::Binder& bind) override;

private:
    void Show(const ServerResponse<Picture>& response);

    engine::Ref<engine::Image> _image;
    engine::Ref<engine::SceneObject> _loadSpinner;
    float _minHeight = 0, _maxHeight = 0;
    std::string _url;
};

}  // namespace KelvorinSDK
