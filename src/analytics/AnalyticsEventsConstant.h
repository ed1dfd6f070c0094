/*
 * Keeps the spelling of the analytics texts in one place, for AnalyticsHandler to build its events
 * from. The prefix tells the groups apart: events have none, keys start with P_ and places with
 * PM_. A constant can be renamed freely, but its text is what the services know and has to stay.
 * Being static constexpr, the constants need no definition in a source file, and each views a
 * literal that lasts as long as the program, so tables such as Head can hold them without a copy.
 */
#pragma once

#include <string_view>

#include "core/Game.h"

namespace game {

// The names that the analytics services know: of events, of their values, and of the places in the game that
// something was bought, spent or won at.
struct AnalyticsEventsConstant {
    // --- events ---

    static constexpr std::string_view EMPTY = "Empty";
    // Goes to the back office alone; UsersEventsAppOpen leaves the publisher out.
    static constexpr std::string_view USERS_EVENT_APP_OPEN = "UsersEventsAppOpen";
    static constexpr std::string_view EVENTS_PURCHASE = "EventsPurchase";
    // A single event that holds the times of all the loading points, not one event for each stage.
    static constexpr std::string_view LOADING_STAGE = "LoadingStage";
    // Sent when the splash screen has hidden after a change of location, with the time that the
    // change took.
    static constexpr std::string_view LOADING_TRANSITION = "LoadingTransition";
    // Sent after Location_01 has loaded, and after no other location. It counts animals and fields
    // there, next to the usual balances.
    static constexpr std::string_view REEF_HOLLOW_BALANCE = "ReefHollowBalance";
    static constexpr std::string_view LEVEL_UP = "LevelUp";
    static constexpr std::string_view QUEST_GET = "QuestGet";
    static constexpr std::string_view QUEST_COMPLETE = "QuestComplete";
    static constexpr std::string_view PURCHASES = "Purchases";
    // This event and GemsSpend come on top of the product movement that SendSpendAnalytics sends
    // for the same spending.
    static constexpr std::string_view COINS_SPEND = "CoinsSpend";
    static constexpr std::string_view GEMS_SPEND = "GemsSpend";
    // The same text as the key P_ENERGY_SPEND, which holds the amount inside this very event. Use
    // each in its own role, so that one can change without the other.
    static constexpr std::string_view ENERGY_SPEND = "EnergySpend";
    static constexpr std::string_view TNT_BOOSTER_SPEND = "TNTBoosterSpend";
    // Not sent when none of the rewards is a tracked resource.
    static constexpr std::string_view REWARD_COLLECT = "RewardCollect";
    static constexpr std::string_view TUTORIAL = "Tutorial";
    static constexpr std::string_view EVENT_AVAILABLE = "EventAvailable";
    static constexpr std::string_view PRODUCTION_START = "ProductionStart";
    static constexpr std::string_view PRODUCTION_COMPLETE = "ProductionComplete";
    static constexpr std::string_view FEEDS_SPEND = "FeedsSpend";
    static constexpr std::string_view ORDER_BOARD_COMPLETE = "OrderBoardComplete";
    static constexpr std::string_view DELIVERY_COMPLETE = "DeliveryComplete";
    static constexpr std::string_view RENOVATION_BUILDING = "RenovationBuilding";
    static constexpr std::string_view MACHINES_COMPLETE = "MachinesComplete";
    static constexpr std::string_view PROMO_WINDOW_OPEN = "PromoWindowOpen";
    static constexpr std::string_view PROMO_AVAILABLE = "PromoAvailable";
    static constexpr std::string_view FACEBOOK_LOGIN = "FacebookLogin";
    static constexpr std::string_view CONFLICT_PROGRESS = "ConflictProgress";

    // --- keys of their values; the odd spellings are those that the services know ---

    static constexpr std::string_view P_GAME_USER_ID = "GameUserId";
    static constexpr std::string_view P_MAX_PAYMENT = "MaxPayment";
    static constexpr std::string_view P_CDN = "CDN";
    static constexpr std::string_view P_LEVEL = "Level";
    static constexpr std::string_view P_EXPERIENCE = "Experience";
    // Filled from two sources. The standard value tells the first open quest, while QuestGet and
    // QuestComplete put in the quest that they are about.
    static constexpr std::string_view P_QUEST_ID = "QuestID";
    // Does not stand for the same moment in each event. The quest events send the present balance,
    // EnergySpend adds what was spent to it, and MachinesComplete takes its amount off.
    static constexpr std::string_view P_ENERGY_BALANCE = "EnergyBalance";
    static constexpr std::string_view P_GEM_BALANCE = "GemBalance";
    static constexpr std::string_view P_COINS_BALANCE = "CoinsBalance";
    static constexpr std::string_view P_RILLAS_FERTILIZER_BALANCE = "RillasFertilizerBalance";
    static constexpr std::string_view P_ANIMAL_TREAT_BALANCE = "AnimalTreatBalance";
    static constexpr std::string_view P_ICE_CUBE_BALANCE = "IceCubeBalance";
    static constexpr std::string_view P_MIRACLE_TREE_JUICE_BALANCE = "MiracleTreeJuiceBalance";
    // Spelled with a small b, unlike the event name TNTBoosterSpend.
    static constexpr std::string_view P_TNT_BOOSTER_BALANCE = "TNTboosterBalance";
    // The amount used, both in TNTBoosterSpend and in the event that TNTLocationSpend sends.
    static constexpr std::string_view P_TNT_AMOUNT = "TNTAmount";
    static constexpr std::string_view P_DELIVERY_VOUCHER_BALANCE = "DeliveryVoucherBalance";
    static constexpr std::string_view P_EPISODE_ID = "EpisodeID";
    static constexpr std::string_view P_SCENE = "Scene";
    // In LoadingTransition this holds the kind of location, such as "Main", while Scene tells
    // which one it is.
    static constexpr std::string_view P_LOCATION_NAME = "LocationName";
    // Sent as the number 1 or 0, not as true or false.
    static constexpr std::string_view P_FIRST_LAUNCH = "FirstLaunch";
    static constexpr std::string_view P_TOTAL_WORKERS = "TotalWorkers";
    static constexpr std::string_view P_AMOUNT = "Amount";
    static constexpr std::string_view P_CURRENCY = "Currency";
    static constexpr std::string_view P_PRODUCT_ID = "Productid";
    static constexpr std::string_view P_TRANSACTION_ID = "TransactionID";
    static constexpr std::string_view P_PRIVACY_POLICY_OPEN = "PrivacyPolicyOpen";
    static constexpr std::string_view P_PRIVACY_POLICY_CLOSE = "PrivacyPolicyClose";
    static constexpr std::string_view P_LOAD_DESIGN_MODEL_FROM_SERVER = "LoadDesignModelFromServer";
    // Only the constant has the doubled S; the text itself reads ABTest.
    static constexpr std::string_view P_MIRABEAM_ABTESST_STEP = "MirabeamABTestStep";
    static constexpr std::string_view P_CHECK_GAME_FORCE_UPDATE = "CheckGameForceUpdate";
    static constexpr std::string_view P_INITIALIZE_LOCATION = "InitializeLocation";
    static constexpr std::string_view P_LOAD_COMPLETE = "LoadComplete";
    // The location that the player left, written by GetLocationName. The one arrived at is under
    // P_SCENE in the same event.
    static constexpr std::string_view P_PREVIOUS_SCENE = "PreviousScene";
    // Whole seconds; LoadingTransition is given an int.
    static constexpr std::string_view P_DURATION = "Duration";
    // Only the text has a single l here. The key of the giant kind, just below, is written with
    // two.
    static constexpr std::string_view P_JELLYFISH_BALANCE = "JelyfishBalance";
    static constexpr std::string_view P_GIANT_JELLYFISH_BALANCE = "GiantJellyfishBalance";
    static constexpr std::string_view P_OYSTER_BALANCE = "OysterBalance";
    static constexpr std::string_view P_KING_OYSTER_BALANCE = "KingOysterBalance";
    static constexpr std::string_view P_SEAHORSE_BALANCE = "SeahorseBalance";
    static constexpr std::string_view P_WILD_SEAHORSE_BALANCE = "WildSeahorseBalance";
    // Counts objects of the type Field_1, and P_ADVANCED_FIELDS_BALANCE those of Field_2. Neither
    // is a resource balance, in spite of the ending.
    static constexpr std::string_view P_FIELDS_BALANCE = "FieldsBalance";
    static constexpr std::string_view P_ADVANCED_FIELDS_BALANCE = "AdvancedFieldsBalance";
    // The experience gained by what the event tells of, whereas P_EXPERIENCE is what the player
    // has in all.
    static constexpr std::string_view P_EXP_REWARD = "ExpReward";
    static constexpr std::string_view P_BUNDLE = "Bundle";
    // Purchases looks this up in the bank's configuration by the product's id. The promo events
    // send the price that their caller hands over.
    static constexpr std::string_view P_PRICE = "Price";
    static constexpr std::string_view P_SEQUENCE_NUMBER = "SequenceNumber";
    static constexpr std::string_view P_TRIGGER_SOURCE_ID = "TriggerSourceId";
    static constexpr std::string_view P_TRIGGER_ID = "TriggerId";
    // What was paid in coins or gems, in CoinsSpend and GemsSpend. Goods of the bank and promos
    // use P_PRICE instead.
    static constexpr std::string_view P_PURCHASE_PRICE = "PurchasePrice";
    // How many were bought. CoinsSpend tells it, GemsSpend does not.
    static constexpr std::string_view P_PURCHASE_AMOUNT = "PurchaseAmount";
    // From here to P_DELIVERY_VOUCHER the keys hold amounts won, in RewardCollect. Each is sent
    // every time, as 0 when the resource is not among the rewards. What the player has is under
    // the keys that end in Balance.
    static constexpr std::string_view P_GEMS = "Gems";
    static constexpr std::string_view P_COINS = "Coins";
    static constexpr std::string_view P_ENERGY = "Energy";
    static constexpr std::string_view P_RILLAS_FERTILIZER = "RillasFertilizer";
    static constexpr std::string_view P_ANIMAL_TREAT = "AnimalTreat";
    static constexpr std::string_view P_ICE_CUBE = "IceCube";
    static constexpr std::string_view P_MIRACLE_TREE_JUICE = "MiracleTreeJuice";
    // A product movement calls the same resource "TNT", so the two events cannot be matched by
    // this text.
    static constexpr std::string_view P_TNT_BOOSTER = "TNTbooster";
    static constexpr std::string_view P_DELIVERY_VOUCHER = "DeliveryVoucher";
    static constexpr std::string_view P_TUTORIAL_ID = "TutorialID";
    static constexpr std::string_view P_BUILDING_NAME = "BuildingName";
    static constexpr std::string_view P_PRODUCT_NAME = "ProductName";
    // What the player has of the product, while P_PRODUCTS_AMOUNT is how many the event is about.
    // Events with numbered places build their keys from the same word, as in ProductBalance_1.
    static constexpr std::string_view P_PRODUCT_BALANCE = "ProductBalance";
    static constexpr std::string_view P_PRODUCTS_AMOUNT = "ProductsAmount";
    static constexpr std::string_view P_PRODUCTION_SOURCE = "ProductionSource";
    static constexpr std::string_view P_WORKERS_AVALIABLE = "WorkersAvaliable";
    static constexpr std::string_view P_STAGE = "Stage";
    static constexpr std::string_view P_TICKETS = "Tickets";
    static constexpr std::string_view P_DELIVERY_TASK_ID = "DeliveryTaskID";
    static constexpr std::string_view P_OB_TASK_ID = "OBTaskID";
    static constexpr std::string_view P_FEED_NAME = "FeedName";
    static constexpr std::string_view P_FEEDS_AMOUNT = "FeedsAmount";
    static constexpr std::string_view P_ENERGY_SPEND = "EnergySpend";
    static constexpr std::string_view P_DESIGN_MODEL_ID = "DesignModelID";
    static constexpr std::string_view P_ABGROUP = "ABGroup";
    static constexpr std::string_view P_WINDOW_NAME = "WindowName";
    static constexpr std::string_view P_ACTION = "Action";
    // The level that came from the server. The player's present level is under P_LEVEL in the same
    // event.
    static constexpr std::string_view P_LEVEL_SERVER = "LevelServer";
    static constexpr std::string_view P_RESULT = "Result";
    static constexpr std::string_view P_ASSET_NAME = "AssetName";
    static constexpr std::string_view P_DISCORD = "Discrord";

    // --- where something was bought, spent or won ---

    static constexpr std::string_view PM_COINS_PACK = "CoinsPack";
    static constexpr std::string_view PM_COINS_BUNDLES = "CoinsBundles";
    static constexpr std::string_view PM_ENERGY_STORE = "EnergyStore";
    // The text, EnergyPack0, does not follow from the name of the constant, so look for both when
    // searching for its uses.
    static constexpr std::string_view PM_ENERGY_FAST_BUY_PACK = "EnergyPack0";
    static constexpr std::string_view PM_TNT_STORE = "TNTStore";
    static constexpr std::string_view PM_BUILDING_ADD_CELLS = "BuildingAddCells";
    static constexpr std::string_view PM_TIME_BOOST = "TimeBoost";
    static constexpr std::string_view PM_FAST_BUY_PRODUCTS = "FastBuyProducts";
    static constexpr std::string_view PM_STORE_BUILDINGS = "Store_Buildings";
    static constexpr std::string_view PM_STORE_ANIMALS = "Store_Animals";
    static constexpr std::string_view PM_STORE_DECORATION = "Store_Decoration";
    static constexpr std::string_view PM_STORE_FENCES = "Store_Fences";
    static constexpr std::string_view PM_STORE_EXPPOINTS = "Store_ExpPoints";
    static constexpr std::string_view PM_STORE_WORKERS = "Store_Workers";
    // Serves as the name of an event too: TNTLocationSpend sends it where others use a name from
    // the first group. Changing the text therefore changes that event.
    static constexpr std::string_view PM_TNT_LOCATION = "TNTLocation";
    static constexpr std::string_view PM_HIRE_TEMPARARY_WORKERS = "HireTempararyWorkers";
    static constexpr std::string_view PM_SEEDS = "Seeds";
    static constexpr std::string_view PM_BANK_ICON = "Bank_Icon";
    static constexpr std::string_view PM_COINS_STORE_ICON = "CoinsStore_Icon";
    static constexpr std::string_view PM_TNT_ICON = "TNT_Icon";
    static constexpr std::string_view PM_NO_MORE_ENERGY = "NoMoreEnergy";
    // Equal in text to the event LEVEL_UP. Use this one where a place is meant.
    static constexpr std::string_view PM_LEVEL_UP = "LevelUp";
    static constexpr std::string_view PM_QUEST = "Quest";
    static constexpr std::string_view PM_ORDERBOARD = "Orderboard";
    static constexpr std::string_view PM_DELIVERY = "Delivery";
    static constexpr std::string_view PM_TRADER = "Trader";
    static constexpr std::string_view PM_DEBRIS = "Debris";
    static constexpr std::string_view PM_ADVENTURE_CAMP = "AdventureCamp";
    static constexpr std::string_view PM_BUILDING_TREASURE = "BuildingTreasure";
    static constexpr std::string_view PM_RESCUE_WHEEL = "RescueWheel";
    static constexpr std::string_view PM_DAILY_TASK = "DailyTask";
    static constexpr std::string_view PM_DAILY_BONUS = "DailyBonus";
    static constexpr std::string_view PM_COLLECTIONS = "Collections";
    static constexpr std::string_view PM_TREASURES = "Treasures";
    static constexpr std::string_view PM_PRODUCT_SELL = "ProductSell";
    static constexpr std::string_view PM_SUGAR_SQUEEZE_MACHINE = "SugarSqueezeMachine";
    static constexpr std::string_view PM_VENDING_MACHINE = "VendingMachine";
    static constexpr std::string_view PM_CAMPFIRE = "Campfire";
    // The leading underscore belongs to the text.
    static constexpr std::string_view PM_FIELDS = "_Fields";
    static constexpr std::string_view PM_ENERGYBAR_ICON = "EnergyBar_Icon";
    static constexpr std::string_view PM_PETS = "Pets";
    static constexpr std::string_view PM_SP_ICON = "SP_Icon";
    static constexpr std::string_view PM_SP_SESSION_START = "SP_Session_Start";
    static constexpr std::string_view PM_SP_LOCATION_CHANGE = "SP_Location_Change";
    static constexpr std::string_view PM_SOCIAL_JOIN = "SocialJoin";
    static constexpr std::string_view PM_PROMO_ICON = "Promo_Icon";
    static constexpr std::string_view PM_PROMO_SESSION_START = "Promo_Session_Start";
    static constexpr std::string_view PM_PROMO_LOCATION_CHANGE = "Promo_Location_Change";
};

}  // namespace game
