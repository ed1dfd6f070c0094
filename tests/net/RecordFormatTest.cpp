/*
 * Compares a text form of the saved and transmitted records with the one kept in
 * tests/net/formats.txt. DescribeFormat walks the type information from each root type and adds a
 * line for each enumeration and record it reaches, with TypeText naming the types in it. Formats
 * collects the lines of all the roots in one sorted set, so a type that several roots share is
 * listed once. When the texts differ, the test writes the new one to the build folder and fails.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <set>
#include <sstream>

#include "characters/CharacterNPC.h"
#include "content/AddressablesCDNHandler.h"
#include "core/records/Enum.h"
#include "core/records/TypeInfo.h"
#include "location/player/LocationSaveHandler.h"
#include "mapobjects/MapObjectBuilding.h"
#include "mapobjects/MapObjectDebris.h"
#include "mapobjects/farm/MapObjectAnimalBase.h"
#include "mapobjects/farm/MapObjectFeed.h"
#include "mapobjects/farm/MapObjectField.h"
#include "mapobjects/farm/MapObjectFieldTree.h"
#include "mapobjects/farm/MapObjectPlant.h"
#include "mapobjects/farm/MapObjectPlantTree.h"
#include "mapobjects/finds/MapObjectDynamite.h"
#include "mapobjects/finds/MapObjectRescueWheel.h"
#include "mapobjects/finds/MapObjectTreasureLock.h"
#include "mapobjects/finds/MapObjectTreasureTime.h"
#include "mapobjects/pets/MapObjectBuildingAdventureCamp.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "mapobjects/production/MapObjectBuildingExchange.h"
#include "mapobjects/production/MapObjectBuildingTreasure.h"
#include "mapobjects/visitors/MapObjectTrader.h"
#include "net/NetTime.h"
#include "net/design/DesignModel.h"
#include "net/design/DesignModelData.h"
#include "net/records/ClientProfile.h"
#include "net/records/InboxRecords.h"
#include "net/records/Messages.h"
#include "profile/PlayerData.h"
#include "profile/accounts/FacebookManager.h"
#include "profile/accounts/MergeProgressManager.h"
#include "profile/purchases/AmbercrestSdkIAPHandler.h"
#include "profile/purchases/PurchaseJournal.h"

using namespace game;

namespace {

// Integers are named by sign and width: a signed one of 4 bytes becomes "int32", an unsigned one
// of 1 byte "uint8". A change of either therefore changes the line of each record that has such a
// member.
std::string TypeText(const TypeInfo& type) {
    switch (type.Kind) {
        case TypeKind::Bool:
            return "bool";
        case TypeKind::Integer:
            return (type.IsSigned ? "int" : "uint") + std::to_string(type.Size * 8);
        case TypeKind::Float:
            return "float";
        case TypeKind::Double:
            return "double";
        case TypeKind::Guid:
            return "guid";
        case TypeKind::Date:
            return "date";
        case TypeKind::Duration:
            return "duration";
        case TypeKind::Decimal:
            return "decimal";
        case TypeKind::Text:
            return "text";
        // Only the name is given here, as DescribeFormat writes the contents on a line of their
        // own. This also keeps a record that contains itself from recursing without end.
        case TypeKind::Enumeration:
        case TypeKind::Record:
            return std::string(type.Name);
        // Wrappers read like the type they hold, so making a member optional or shared leaves the
        // text as it was.
        case TypeKind::Optional:
        case TypeKind::Shared:
        case TypeKind::Link:
            return TypeText(*type.Element);
        case TypeKind::List:
            return "[" + TypeText(*type.Element) + "]";
        // A table from guids to lists of 4-byte signed integers reads "{guid: [int32]}".
        case TypeKind::Table:
            return "{" + TypeText(*type.Key) + ": " + TypeText(*type.Element) + "}";
    }
    return {};
}

// Lists a type and all that it leads to.
void DescribeFormat(const TypeInfo& type, std::set<std::string>& lines) {
    // Key and Element are null where a type has none. Following them first gets through lists,
    // tables and pointers to the records inside.
    for (const TypeInfo* part : {type.Key, type.Element}) {
        if (part) DescribeFormat(*part, lines);
    }
    if (type.Kind == TypeKind::Enumeration) {
        std::string line = TypeText(type) + " =";
        // The numbers are listed with the names, so a renumbered entry shows up even when its name
        // stays.
        for (const EnumNames::Entry& entry : type.Names().All())
            line += " " + std::string(entry.Name) + ":" + std::to_string(entry.Value);
        lines.insert(line);
    } else if (type.Kind == TypeKind::Record) {
        std::string line = TypeText(type) + " {";
        for (const MemberInfo& member : type.Record().Members)
            line += " " + member.Name + " " + TypeText(*member.Type) + ";";
        // A line that is already in the set ends the walk here. The line has to go in before the
        // members are visited, or two records that refer to each other would never finish.
        if (!lines.insert(line + " }").second) return;
        for (const MemberInfo& member : type.Record().Members)
            DescribeFormat(*member.Type, lines);
        // A base type leads to its registered kinds as well, since a member of the base type names
        // only the base.
        if (type.Kinds) {
            for (const KindInfo& kind : type.Kinds->Items) {
                // Kinds whose name starts with "Test." are left out, so they don't have to be
                // listed in formats.txt.
                if (!kind.Name.starts_with("Test.")) DescribeFormat(*kind.Type, lines);
            }
        }
    }
}

template <class... Types>
std::string Formats() {
    // The set sorts the lines, which makes the text independent of the order of the template
    // arguments.
    std::set<std::string> lines;
    (DescribeFormat(typeInfo<Types>(), lines), ...);
    std::string text;
    for (const std::string& line : lines)
        text += line + "\n";
    return text;
}

}  // namespace

// Servers, older versions of the game and players' devices have these records, too. What they keep under a
// name that changes here is lost. A new name does no harm, and is added to formats.txt.
TEST(RecordFormats, AreThoseThatOthersKnow) {
    const std::string actual =
        Formats<ClientProfile, InboxData, Link<DesignModel>, GuestAuthData, InternalAuthData, AuthResult,
                RegisterFacebook, RegisterGoogle, RegisterApple, RegisterResult, ErrorResponse,
                SaveClientProfileRequest, GetClientProfileResult, PublicProfileBySocialIdRequest,
                PublicProfileRequest, PublicProfileResponse, GetInboxResponse, DeleteInboxItemRequest,
                DeleteInboxItemResponse, TopScoreFinishLevelRequest, TopScoreFinishLevelResult,
                TopScoreCompleteEventRequest, TopScoreCompleteEventResult, TopScoreGetLeaderboardRequest,
                TopScoreGetLeaderboardResult,
                // only on the device
                PlayerData, MergeProgress, FacebookLoginData, AmbercrestSdkIAPData, UnsentPurchasesData,
                ServerTimeData, DesignModelData, AddressablesCDNSaveData, LocationChanges, CharacterData,
                // what map objects keep
                MapObjectBuildingData, MapObjectBuildingCraftData, MapObjectBuildingExchangeData,
                MapObjectBuildingTreasureData, AdventureCampData, MapObjectAnimalData, MapObjectFeedData,
                MapObjectFieldData, MapObjectFieldTreeData, MapObjectPlantData, MapObjectPlantTreeData,
                MapObjectDebrisData, MapObjectDynamiteData, MapObjectRescueWheelData, MapObjectTraderData,
                MapObjectTreasureLockFieldData, MapObjectTreasureTimeData>();
    // A file that can't be opened leaves the expected text empty, and the test then fails like any
    // other difference.
    std::ifstream file(SOURCE_FOLDER "/tests/net/formats.txt");
    std::stringstream expected;
    expected << file.rdbuf();
    if (actual == expected.str()) return;

    const std::string path = BUILD_FOLDER "/formats.txt";
    std::ofstream(path) << actual;
    ADD_FAILURE() << "The formats have changed. Compare " << path
                  << " with tests/net/formats.txt, and put it there if it only has more names.";
}
