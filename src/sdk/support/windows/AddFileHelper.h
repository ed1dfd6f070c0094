#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "sdk/support/api/Gallery.h"

namespace KelvorinSDK {

// A picture that will be sent, with a button that takes it away.
class GalleryImage : public engine::Component {
public:
    engine::Event<GalleryImage&> CloseEvent;
    KelvorinSDK::GalleryPickerResult GalleryPickerResult;

    void SetData(KelvorinSDK::GalleryPickerResult result);

    // "_minHeight", "_maxHeight": if given, the GalleryImage is as high as its picture, within these limits.
    // The groups around it then need a ContentFitter for their height.
    void Bind(engine::Binder& bind) override;
    void OnCreate() override;

private:
    void OnCloseClick() { CloseEvent.Invoke(*this); }

    engine::Ref<engine::Image> _image;
    engine::Ref<engine::Button> _closeButton;
    engine::Ref<engine::Label> _pathText;
    float _minHeight = 0, _maxHeight = 0;
};

// The pictures that the player adds to a message, and the button for another one.
class AddFileHelper : public engine::Component {
public:
    static constexpr size_t IMAGES_COUNT_MAX = 5;

    engine::Event<> OnAddFileButtonClickEvent;
    engine::Event<> ImagesChangedEvent;

    void OnImagePicked(const GalleryPickerResult& result);
    void ClearResults();
    std::vector<GalleryPickerResult> GetPickedImages() const;
    bool IsEmpty() const { return _galleryImages.empty(); }

    void Bind(engine::Binder& bind) override;
    void OnCreate() override;

private:
    void OnAddFileClick() { OnAddFileButtonClickEvent.Invoke(); }
    void OnImageClosed(GalleryImage& image);
    void RefreshImagesView();

    engine::Ref<engine::Button> _addFileButton;
    engine::Ref<engine::SceneObject> _galleryImageRoot;
    engine::Ref<GalleryImage> _galleryImagePrefab;
    std::vector<engine::Ref<GalleryImage>> _galleryImages;
};

}  // namespace KelvorinSDK
