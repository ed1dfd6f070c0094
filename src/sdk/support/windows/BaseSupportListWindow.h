#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/ScrollView.h"
#include "sdk/support/overlay/Window.h"

namespace KelvorinSDK {

// A window with rows that scroll.
class BaseSupportListWindow : public Window {
public:
    void Bind(engine::Binder& bind) override;

    void ScrollToTop() { _scrollView->SetNormalizedPosition({0, 1}); }
    void ScrollToBottom() { _scrollView->SetNormalizedPosition({0, 0}); }
    bool IsAtBottom() const { return _scrollView->Hidden().Bottom < 1; }

protected:
    // Rows of one kind. Copies of the first are made as they are needed, and used again.
    template <class Item>
    struct Rows {
        engine::Ref<Item> Prefab;
        std::vector<engine::Ref<Item>> Pool;

        // Calls fill(row, data) for each.
        template <class Data, class Fill>
        void CreateList(const std::vector<Data>& list, Fill fill) {
            for (size_t i = 0; i < list.size(); ++i) {
                if (i == Pool.size()) {
                    engine::SceneObject& row =
                        engine::Template::Copy(Prefab->Object(), Prefab->Object().Parent());
                    Pool.emplace_back(row.Get<Item>());
                }
                Pool[i]->Object().SetActive(true);
                fill(*Pool[i], list[i]);
            }
            for (size_t i = list.size(); i < Pool.size(); ++i)
                Pool[i]->Object().SetActive(false);
            Used = list.size();
        }
        size_t Used = 0;
    };

    engine::Ref<engine::ScrollView> _scrollView;
};

}  // namespace KelvorinSDK
