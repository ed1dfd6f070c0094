#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/ScrollList.h"
#include "sdk/support/api/Gallery.h"
#include "sdk/support/windows/NoticeWindows.h"
#include "sdk/support/windows/TapTarget.h"

namespace KelvorinSDK {

// A row of pictures in the gallery.
class GalleryRow : public engine::Component {
public:
    std::vector<engine::Ref<TapTarget>> Cells;

    void Bind(engine::Binder& bind) override;
};

// Lets the player pick one of the pictures on the device.
class GalleryWindow : public ClosableWindow, public engine::ScrollListSource {
public:
    // Shows what is there now, and calls the function with the path of the picture, if one is picked.
    void Show(std::function<void(const std::string& path)> picked);

    void Bind(engine::Binder& bind) override;

    int GetNumberOfCells(engine::ScrollList& list) override;
    float GetCellViewSize(engine::ScrollList& list, int dataIndex) override;
    engine::Component* GetCellView(engine::ScrollList& list, int dataIndex, int cellIndex) override;

private:
    void Fill(TapTarget& cell, const std::string& path);

    engine::Ref<engine::ScrollList> _scroller;
    engine::Ref<GalleryRow> _rowPrefab;
    engine::Ref<engine::SceneObject> _emptyText;
    std::vector<std::string> _paths;
    std::map<std::string, std::shared_ptr<const engine::Sprite>> _thumbnails;  // null while one is loading
    std::function<void(const std::string&)> _picked;
};

}  // namespace KelvorinSDK
