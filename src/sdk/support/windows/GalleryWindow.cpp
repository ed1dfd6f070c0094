#include "sdk/support/windows/GalleryWindow.h"

#include "engine/scene/Binder.h"

namespace KelvorinSDK {

void GalleryRow::Bind(engine::Binder& bind) {
    bind("_cells", Cells);
}

void GalleryWindow::Bind(engine::Binder& bind) {
    ClosableWindow::Bind(bind);
    bind("_scroller", _scroller)("_rowPrefab", _rowPrefab)("_emptyText", _emptyText);
}

void GalleryWindow::Show(std::function<void(const std::string&)> picked) {
    _picked = std::move(picked);
    _paths = Gallery::FindPictures();
    _emptyText->SetActive(_paths.empty());
    Open();
    _scroller->SetSource(this);
    _scroller->Reload();
}

int GalleryWindow::GetNumberOfCells(engine::ScrollList&) {
    const size_t columns = _rowPrefab->Cells.size();
    return int((_paths.size() + columns - 1) / columns);
}

float GalleryWindow::GetCellViewSize(engine::ScrollList&, int) {
    return _rowPrefab->Object().Rectangle()->Size().Y;
}

engine::Component* GalleryWindow::GetCellView(engine::ScrollList& list, int dataIndex, int) {
    GalleryRow* row = list.GetCell(_rowPrefab);
    for (size_t i = 0; i < row->Cells.size(); ++i) {
        const size_t index = size_t(dataIndex) * row->Cells.size() + i;
        TapTarget& cell = *row->Cells[i];
        cell.Object().SetActive(index < _paths.size());
        if (index < _paths.size()) Fill(cell, _paths[index]);
    }
    return row;
}

void GalleryWindow::Fill(TapTarget& cell, const std::string& path) {
    cell.OnTap = [this, path] {
        Close();
        _picked(path);
    };
    const auto [thumbnail, isNew] = _thumbnails.try_emplace(path);
    cell.Object().Get<engine::Image>()->SetSprite(thumbnail->second);
    if (!isNew) return;
    Gallery::LoadThumbnail(path, engine::whileAlive(this, [this, path](const Picture& picture) {
                               if (!picture) return;
                               _thumbnails[path] = std::make_shared<engine::Sprite>(picture);
                               if (IsOpen()) _scroller->ReloadKeepingPosition();
                           }));
}

}  // namespace KelvorinSDK
