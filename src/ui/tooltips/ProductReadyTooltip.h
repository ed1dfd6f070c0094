#pragma once

#include <vector>

#include "ui/tooltips/TooltipMediator.h"

namespace game {

class ComponentBasePoolFactory;
enum class GameValue : int;

// For UI_Window_ProductReady.
struct ProductReadyTooltipData : TooltipData {
    std::vector<GameValue> Products;
    std::string Type = {};  // of the map object, for the sound of collecting; none for a pet
};

// What is ready to be collected, as a fan of icons: the first product in front, the others in pairs behind
// it.
class ProductReadyTooltipMediator : public TooltipMediatorOf<ProductReadyTooltipData> {
public:
    // For products that come or go while the tooltip is shown.
    void UpdateProducts(const std::vector<GameValue>& products);

    void Bind(Binder& bind) override;

protected:
    void ShowStart() override { UpdateProducts(Data().Products); }
    void HideStart() override;
    void OnClick() override;

private:
    Ref<ComponentBasePoolFactory> _imagePool;
    Vec2 _sizeForOne;
};

}  // namespace game
