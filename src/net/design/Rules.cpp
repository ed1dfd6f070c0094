/*
 * Names the settings of the rules, offers and progression as records, through one static object.
 */
#include "net/design/Rules.h"

#include "core/records/Define.h"

namespace game {

// Keeps the compiler from instantiating this one implicitly here; the definition comes from
// another translation unit.
extern template const RecordInfo& detail::recordInfo<IAllBuildings>();

static const Records<GeneralSettings, MarketSettings, LandExpansionCommonSettings, TreasureLockedCommon,
                     QuestsSettings, ShopPack, BankSoftOffer, BankHardOffer, SpecialOffer, DailyBonus,
                     ExplorationPoints, LocalNotification>
    records;

}  // namespace game
