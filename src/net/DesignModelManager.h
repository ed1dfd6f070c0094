#pragma once

#include <string>

#include "core/data/BaseDataManager.h"
#include "net/design/DesignModelSettings.h"
#include "net/design/GameObjectsDesignModelSettings.h"

namespace game {

struct NetData;

// Keeps the game's configuration: the last one that the server has sent, also when the game starts without a
// connection. The rest of the game asks its settings.
class DesignModelManager : public BaseDataManager<DesignModelData> {
public:
    DesignModelManager();
    ~DesignModelManager() override;

    // The tag of the stored configuration, by which the server knows whether it has a newer one. Empty after
    // an update of the game: the older version has kept only what it knew of the configuration.
    std::string ETag() const;
    // Whether any configuration was ever received.
    bool IsExistModel() const { return !_data.ETag.empty(); }

    const InboxDesignModelSettings InboxSettings{_data};
    const DailyBonusDesignModelSettings DailyBonusSettings{_data};
    const GameObjectsDesignModelSettings GameObjectsSettings{_data};
    const AppVersionsDesignModelSettings AppVersionsSettings{_data};
    const JoinUsDesignModelSettings JoinUsSettings{_data};
    const ServerDesignModelSettings ServerSettings{_data};
    Link<game::TreasureMapEventSettings> TreasureMapEventSettings() const;

    void Parse(Link<DesignModel> data, std::string eTag);  // a new configuration has come
    void ParseError();                                     // none has come, so the stored one stays
    void ParseError(const NetData& data);                  // none has come, and none is stored

    // There is a configuration. Each listener is called once and then removed; to hear of the next one it
    // must be added again.
    Listeners<>& OnLoaded() { return _onModelLoaded; }
    Listeners<>& OnLoadFailed() { return _onModelLoadFailed; }
    Listeners<>& SERVER_DATA_CHANGED() { return _onServerDataChanged; }  // as OnLoaded, but listeners stay

protected:
    std::string FILE_NAME() const override { return "DesignModel"; }
    std::string FOLDER_NAME() const override { return "Library"; }
    JsonRules SerializerRules() const override { return LocalDataManager::SerializerWithTypes; }

private:
    OneListener<> _onModelLoaded;
    OneListener<> _onModelLoadFailed;
    OneListener<> _onServerDataChanged;
};

}  // namespace game
