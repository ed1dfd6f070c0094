#pragma once

#include "windows/bank/WindowEnergyBank.h"

namespace game {

class WindowMoreTNTView : public WindowEnergyBankView {};

// Sells packs of dynamite, as the energy bank sells energy.
class WindowMoreTNTMediator : public WindowEnergyBankMediator {
public:
    using ViewType = WindowMoreTNTView;

protected:
    std::vector<Link<ShopPack>> Packs() const override;
    std::string AmountText(const ShopPack& pack) const override;
    void Choose(const Link<ShopPack>& pack) override;

private:
    void Buy(const Link<ShopPack>& pack);
};

}  // namespace game
