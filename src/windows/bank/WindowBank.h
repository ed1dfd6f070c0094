/*
 * Declares the bank window as a view with bound widgets and a mediator that drives it. The
 * mediator is also the scroll list's source, so the list asks it how many cells there are, how
 * large each is and which component to show. The selected tab and the prepared offers are kept in
 * the mediator between those calls.
 */
#pragma once

#include <vector>

#include "engine/ui/Label.h"
#include "engine/ui/ScrollList.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/WindowBankData.h"
#include "windows/offers/WindowBankOffer.h"

namespace game {

class WindowBankView : public BaseWindowView {
public:
    Ref<Label> WantedText;
    Ref<ScrollList> Scroller;
    Ref<WindowBankOfferCellView> Cell;
    std::vector<Ref<ProductFilterView>> Filters;  // their ids are WindowBankTabTypes

    void Bind(Binder& bind) override;
};

// Sells gems for real money, and coins for gems.
class WindowBankMediator : public WindowMediator<WindowBankView, WindowBankData>, public ScrollListSource {
public:
    void ShowStart() override;
    void ShowEnd() override;
    void HideStart() override;
    void PlayOpenPopupSound() const override;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    void PointAtWanted();
    void OnCardsChanged(Component&, bool);
    void GetItemsToShow(int tab);
    void Fill();
    void ShowMore();
    void OnPriceUpdated();

    void TryBuy(const WindowBankOfferData& offer);
    void TryBuyCoins(const WindowBankOfferData& offer);
    void GetReward(const WindowBankOfferData& offer);
    void OpenInfo(const WindowBankOfferData& offer);

    WindowBankTabType _tab = WindowBankTabType::Soft;
    std::vector<WindowBankOfferData> _offers;  // those with large cards first
    // As the offers with large cards come first in _offers, one count is enough to tell them from
    // the rest, so the order and this number have to change together.
    int _bigOfferCount = 0;
    bool _isShortened = false;
};

}  // namespace game
