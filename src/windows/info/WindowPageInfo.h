#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/input/PointerEvent.h"
#include "engine/ui/ScrollList.h"
#include "engine/ui/Toggle.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// What a help window tells. The text of each page is found by the key and the page's number, from 1 on.
struct WindowPageInfoData : WindowData {
    explicit WindowPageInfoData(std::string localizationKey = {}, std::string title = {})
        : LocalizationKey(std::move(localizationKey)), Title(std::move(title)) {}

    std::string LocalizationKey;  // "TXT_DT_"
    std::string Title;            // empty: what the template says
};

class WindowPageInfoCell : public Component {
public:
    Ref<Label> Description;

    void Bind(Binder& bind) override;
};

class WindowPageInfoView : public BaseWindowView {
public:
    // One for each page.
    std::vector<Ref<WindowPageInfoCell>> Cells;
    std::vector<Ref<Toggle>> Toggles;  // may be more; those are hidden
    Ref<ScrollList> Scroller;
    Ref<Button> LeftSwipeButton;
    Ref<Button> RightSwipeButton;

    void Bind(Binder& bind) override;
};

// A help window of a few pages, turned by its arrows or by dragging.
class WindowPageInfoMediator : public WindowMediator<WindowPageInfoView, WindowPageInfoData>,
                               public ScrollListSource {
public:
    void OnMediate() override;
    void ShowStart() override;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    void LeftSwipeClick() { Turn(-1); }
    void RightSwipeClick() { Turn(1); }
    void Turn(int pages);
    void OnEndDrag(PointerEvent& event);
    void JumpToDataIndex(int index);
    void UpdateToggles();
    int LastIndex() const { return int(Target().Cells.size()) - 1; }

    int _currentIndex = 0;
};

}  // namespace game
