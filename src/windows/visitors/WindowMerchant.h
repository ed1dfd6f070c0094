#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/ScrollList.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/VisitorWindowsData.h"

namespace game {

// What the merchant wants and what he gives for it.
class WindowMerchantTradeItem : public Component {
public:
    OneListener<int> OnExchange;  // with the order of the proposal

    const TraderProposal& Proposal() const { return _proposal; }

    void Show(const BaseWindowMediator& window, const TraderProposal& proposal);
    void SetTime(std::string_view time) { _timerText->SetText(time); }

    void Bind(Binder& bind) override;
    void OnDisable() override;

private:
    void Exchange() { OnExchange.Invoke(_proposal.Order); }

    TraderProposal _proposal;
    Ref<RewardResourceItem> _required;
    Ref<ComponentBasePoolFactory> _rewards;
    Ref<Button> _exchangeButton;
    Ref<SceneObject> _missing;  // in place of the button, while there is too little
    Ref<SceneObject> _timerHolder;
    Ref<Label> _timerText;
    Ref<SceneObject> _blueBackground;  // of proposals that run out
};

class WindowMerchantView : public BaseWindowView {
public:
    Ref<ScrollList> Scroller;
    Ref<WindowMerchantTradeItem> TradeItem;
    Ref<ComponentBasePoolFactory> ChestRewards;

    void Bind(Binder& bind) override;
};

// The open proposals of a merchant, and his parting gift.
class WindowMerchantMediator : public WindowMediator<WindowMerchantView, WindowMerchantData>,
                               public ScrollListSource {
public:
    void ShowStart() override;
    void HideStart() override;

    int GetNumberOfCells(ScrollList&) override { return int(_proposals.size()); }
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    void OnValueChanged(GameValue, int);
    void UpdateTrades();
    void UpdateTimers();
    void Complete(int order);

    std::vector<TraderProposal> _proposals;
};

}  // namespace game
