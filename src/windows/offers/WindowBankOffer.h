#pragma once

#include <string>
#include <vector>

#include "core/events/OneListener.h"
#include "core/types/GameValue.h"
#include "core/types/LocationOpenType.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/design/Offers.h"
#include "net/records/Amounts.h"
#include "ui/widgets/Widgets.h"

namespace game {

class SpriteResources;

// What the player can buy in the bank or in an offer of its own, as its card and its details show it.
struct WindowBankOfferData {
    std::string PackName;   // also the key of its title
    std::string AssetName;  // of its picture, and of the product in the store
    GameValue MainResource = GameValue::None;
    int MainResourceAmount = 0;
    int MainResourceBaseAmount = 0;             // what it would regularly be
    GameValue PriceResource = GameValue::None;  // None: real money
    int PriceResourceAmount = 0;
    std::string BasicPrice;  // in real money, as the player reads it
    BankOfferBonusType BonusType = BankOfferBonusType::Absolute;
    int BonusValue = 0;
    std::vector<ResourceAmountModel> AdditionalRewards;  // an offer with some has a large card
};

// A pack without a picture, such as one that is newer than this version, looks like a large pack of its
// resource.
std::shared_ptr<const Sprite> PictureOfPack(const std::string& name, GameValue resource,
                                            const SpriteResources& sprites);

// A card, large or small. A small one has no title, no further rewards and nothing to explain.
class WindowBankOfferView : public Component {
public:
    void Init(const WindowBankOfferData& data, const SpriteResources& sprites);

    // Where the card shows that the resource comes with the offer; null when it doesn't.
    const SceneObject* FindReward(GameValue resource) const;

    OneListener<const WindowBankOfferData&> OnByClick;
    OneListener<const WindowBankOfferData&> OnInfoClick;

    void Bind(Binder& bind) override;

private:
    void Buy() { OnByClick.Invoke(WindowBankOfferData(_data)); }
    void ShowInfo() { OnInfoClick.Invoke(WindowBankOfferData(_data)); }

    WindowBankOfferData _data;
    Ref<Image> _packIcon;
    Ref<Image> _mainRewardIcon;
    Ref<Label> _mainResource;
    Ref<Button> _buttonBy;
    Ref<Label> _price;
    Ref<Image> _currencyIcon;
    Ref<SceneObject> _relativeBonus;
    Ref<Label> _relativeBonusText;
    Ref<SceneObject> _mainResourceBaseContainer;
    Ref<Label> _mainResourceBase;
    Ref<SceneObject> _absoluteBonusContainer;
    Ref<Label> _absoluteBonusText;
    Ref<Image> _absoluteBonusIcon;

    Ref<SceneObject> _titleContainer;
    Ref<Label> _title;
    Ref<Button> _buttonInfo;
    std::vector<Ref<RewardResourceItem>> _rewardItems;
};

// A row of the bank: one large card, or small ones, the last of which may make way for "More offers".
class WindowBankOfferCellView : public Component {
public:
    void Show(std::span<const WindowBankOfferData> offers, bool isBigOffer, bool isShowMore,
              const SpriteResources& sprites);

    std::vector<Ref<WindowBankOfferView>> Cards() const;
    const Ref<Button>& ShowMoreButton() const { return _buttonShowMore; }

    void Bind(Binder& bind) override;

private:
    Ref<WindowBankOfferView> _bigOffer;
    std::vector<Ref<WindowBankOfferView>> _smallOffers;
    Ref<Button> _buttonShowMore;
};

}  // namespace game
