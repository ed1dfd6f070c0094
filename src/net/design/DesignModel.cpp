/*
 * Sets up the reading and writing of the whole configuration and supplies the empty model that
 * stands in until a real one is there. The record information of the section and entry types is
 * only declared here, and the sources that list each family define it. The `records` object then
 * names the outermost types, from which the others are reached through their members().
 */
#include "net/design/DesignModel.h"

#include "core/records/Define.h"
#include "net/design/DesignModelData.h"

namespace game {
namespace detail {

// Made where the records of each family are listed: here alone they would take the compiler half a minute.
extern template const RecordInfo& recordInfo<AppVersionSettings>();
// A type declared here needs its definition in some other source, or the program won't link. One
// that is left out still works, but its information is compiled here again.
extern template const RecordInfo& recordInfo<InboxSettings>();
extern template const RecordInfo& recordInfo<ServerSettings>();
extern template const RecordInfo& recordInfo<JoinUsSettings>();
extern template const RecordInfo& recordInfo<IAllBuildings>();
extern template const RecordInfo& recordInfo<EvolutionBuilding>();
extern template const RecordInfo& recordInfo<PortalBuilding>();
extern template const RecordInfo& recordInfo<CommonBuilding>();
extern template const RecordInfo& recordInfo<Collection>();
extern template const RecordInfo& recordInfo<BuildingSkin>();
extern template const RecordInfo& recordInfo<Pet>();
extern template const RecordInfo& recordInfo<WorkersShopItem>();
// From here down to GiftBox the types are those that Farming.cpp lists, in the same order.
extern template const RecordInfo& recordInfo<Resource>();
extern template const RecordInfo& recordInfo<Animal>();
extern template const RecordInfo& recordInfo<Feed>();
extern template const RecordInfo& recordInfo<Plant>();
extern template const RecordInfo& recordInfo<Tree>();
extern template const RecordInfo& recordInfo<Field>();
extern template const RecordInfo& recordInfo<Plot>();
extern template const RecordInfo& recordInfo<Debris>();
extern template const RecordInfo& recordInfo<Treasure>();
extern template const RecordInfo& recordInfo<TreasureTime>();
extern template const RecordInfo& recordInfo<TreasureStateBonus>();
extern template const RecordInfo& recordInfo<Decor>();
extern template const RecordInfo& recordInfo<DecorRoad>();
extern template const RecordInfo& recordInfo<DecorBridge>();
extern template const RecordInfo& recordInfo<DecorWander>();
extern template const RecordInfo& recordInfo<Dynamite>();
extern template const RecordInfo& recordInfo<RescueWheel>();
extern template const RecordInfo& recordInfo<Trader>();
extern template const RecordInfo& recordInfo<GiftBox>();
extern template const RecordInfo& recordInfo<GeneralSettings>();
extern template const RecordInfo& recordInfo<OrderBoardSettings>();
extern template const RecordInfo& recordInfo<DeliverySettings>();
extern template const RecordInfo& recordInfo<MarketSettings>();
extern template const RecordInfo& recordInfo<LandExpansionCommonSettings>();
extern template const RecordInfo& recordInfo<TreasureLockedCommon>();
extern template const RecordInfo& recordInfo<QuestsSettings>();
extern template const RecordInfo& recordInfo<ShopPack>();
extern template const RecordInfo& recordInfo<BankSoftOffer>();
extern template const RecordInfo& recordInfo<BankHardOffer>();
extern template const RecordInfo& recordInfo<SpecialOffer>();
extern template const RecordInfo& recordInfo<DailyTask>();
extern template const RecordInfo& recordInfo<DailyTaskGenerationLevel>();
extern template const RecordInfo& recordInfo<ResourceTask>();
extern template const RecordInfo& recordInfo<DailyBonus>();
extern template const RecordInfo& recordInfo<ExplorationPoints>();
extern template const RecordInfo& recordInfo<LocalNotification>();
extern template const RecordInfo& recordInfo<TopScoreSettings>();
extern template const RecordInfo& recordInfo<TreasureMapEventSettings>();

}  // namespace detail

// No code uses this object by name: the types in its argument list are what matters.
static const Records<Link<DesignModel>, DesignModelData, LocalNotificationType> records;

// The callback that could fill the model does nothing, so each section keeps its defaults and its
// tables are empty. DesignModelData starts with this model, which lets the settings classes read
// through `_data.Model` without a check for null.
Link<DesignModel> EmptyDesignModel() {
    return MakeLinked<DesignModel>([](DesignModel&, LinkedDocument&) {});
}

}  // namespace game
