#include "mapobjects/farm/MapObjectFeed.h"

#include <memory>

#include "core/records/Define.h"
#include "engine/scene/Template.h"
#include "mapobjects/production/Producer.h"
#include "net/DesignModelManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/MapObjectWindowsData.h"

namespace game {
namespace {

const Records<MapObjectFeedData> records;
const Components<MapObjectFeed> components;

}  // namespace

void MapObjectFeed::UseFeed() {
    const Feed& feed = EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetFeedSettings(Type()));
    if (++_data.CurrentHealthPoints < feed.HealthPoints) {
        SaveProgress();
    } else {
        UpgradeToState(CurrentStateId() + 1);
    }
}

void MapObjectFeed::OnHoldPress() {
    WindowsManager().Open(WindowType::UI_Window_ArrowHoldMapObject,
                          std::make_shared<WindowArrowHoldMapObjectData>(this));
}

}  // namespace game
