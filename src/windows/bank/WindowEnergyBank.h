/*
 * Declares the energy shop, whose mediator is also the source of its scroll list. Cards are taken
 * from the view's factory when the list asks for them and go back to it through ReleaseCellView.
 */
#pragma once

#include "engine/ui/ScrollList.h"
#include "net/design/Offers.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/WindowBankData.h"

namespace game {

class WindowEnergyBankView : public BaseWindowView {
public:
    Ref<ScrollList> Scroller;
    Ref<ComponentBasePoolFactory> Factory;  // of the cards

    void Bind(Binder& bind) override;
};

// Sells packs of energy.
class WindowEnergyBankMediator : public WindowMediator<WindowEnergyBankView, WindowEnergyBankData>,
                                 public ScrollListSource {
public:
    void ShowStart() override;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;
    void ReleaseCellView(ScrollList&, Component& view) override { Target().Factory->Release(view); }

protected:
    // Called again for each cell and each click, so an override should return the same packs in
    // the same order while the list is shown.
    virtual std::vector<Link<ShopPack>> Packs() const;
    // What the pack holds, if a plain number won't do.
    virtual std::string AmountText(const ShopPack&) const { return {}; }
    // Called with the pack found for a clicked card; an override replaces the payment step.
    virtual void Choose(const Link<ShopPack>& pack);

private:
    void OnBuyClicked(int id);
    void Buy(const Link<ShopPack>& pack);
};

}  // namespace game
