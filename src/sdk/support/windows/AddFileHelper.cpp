#include "sdk/support/windows/AddFileHelper.h"

#include <algorithm>

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/lib/KelvorinDebug.h"

namespace KelvorinSDK {

using engine::on;

void GalleryImage::Bind(engine::Binder& bind) {
    bind("_image", _image)("_closeButton", _closeButton)("_pathText", _pathText)("_minHeight", _minHeight)(
        "_maxHeight", _maxHeight);
}

void GalleryImage::OnCreate() {
    _closeButton->CLICK.Add(on<&GalleryImage::OnCloseClick>(this));
}

void GalleryImage::SetData(KelvorinSDK::GalleryPickerResult result) {
    _image->SetSprite(std::make_shared<engine::Sprite>(result.picture));
    if (_maxHeight > 0) {
        const float height = std::clamp(float(result.picture->Height()), _minHeight, _maxHeight);
        Object().Rectangle()->SetSize(engine::Axis::Y, height);
    }
    _pathText->SetText(result.fileName);
    GalleryPickerResult = std::move(result);
}

void AddFileHelper::Bind(engine::Binder& bind) {
    bind("_addFileButton", _addFileButton)("_galleryImageRoot", _galleryImageRoot)("_galleryImagePrefab",
                                                                                   _galleryImagePrefab);
}

void AddFileHelper::OnCreate() {
    _addFileButton->CLICK.Add(on<&AddFileHelper::OnAddFileClick>(this));
    RefreshImagesView();
}

void AddFileHelper::OnImagePicked(const GalleryPickerResult& result) {
    if (!result.errorMessage.empty()) {
        KelvorinDebug::LogError(SupportConstants::LOG_TYPE, result.errorMessage);
        return;
    }
    engine::SceneObject& object =
        engine::Template::Copy(_galleryImagePrefab->Object(), _galleryImagePrefab->Object().Parent());
    GalleryImage& image = *object.Get<GalleryImage>();
    image.SetData(result);
    image.CloseEvent.Add(on<&AddFileHelper::OnImageClosed>(this));
    object.SetActive(true);
    _galleryImages.emplace_back(&image);
    RefreshImagesView();
}

void AddFileHelper::OnImageClosed(GalleryImage& image) {
    std::erase(_galleryImages, engine::Ref<GalleryImage>(&image));
    image.Object().Destroy();
    RefreshImagesView();
}

void AddFileHelper::ClearResults() {
    for (const engine::Ref<GalleryImage>& image : std::exchange(_galleryImages, {}))
        image->Object().Destroy();
    RefreshImagesView();
}

void AddFileHelper::RefreshImagesView() {
    _galleryImageRoot->SetActive(!_galleryImages.empty());
    _addFileButton->Object().SetActive(_galleryImages.size() < IMAGES_COUNT_MAX);
    ImagesChangedEvent.Invoke();
}

std::vector<GalleryPickerResult> AddFileHelper::GetPickedImages() const {
    std::vector<GalleryPickerResult> images;
    for (const engine::Ref<GalleryImage>& image : _galleryImages)
        images.push_back(image->GalleryPickerResult);
    return images;
}

}  // namespace KelvorinSDK
