#pragma once

#include <map>

#include "core/managers/BaseHandler.h"
#include "core/utils/Mapper.h"
#include "ui/UILayers.h"
#include "ui/WindowType.h"

namespace game {

class BaseWindowMediator;

// Makes each window when it is first opened, from the template that is called by its type, and keeps it.
class WindowsProvider : public BaseHandler {
public:
    // Null when the window has no template; that is an error in the log.
    BaseWindowMediator* TryGet(WindowType type);

    // The canvas that windows of this type are on.
    UILayer GetLayer(WindowType type) const { return _layerMap[type]; }

private:
    BaseWindowMediator* CreateWindow(WindowType type);

    std::map<WindowType, Ref<BaseWindowMediator>> _cache;
    const Mapper<WindowType, UILayer> _layerMap{
        UILayer::WINDOWS,
        {
            // The counters of the HUD stay in sight and in use.
            {WindowType::UI_Window_MapObjectProductSpeedUp, UILayer::WINDOWS_UNDERHUD},
            {WindowType::UI_Window_MainMap, UILayer::WINDOWS_UNDERHUD},
            {WindowType::UI_Window_Exchange, UILayer::WINDOWS_UNDERHUD},
            // Nothing covers these.
            {WindowType::UI_Window_MergeProgress, UILayer::OVERLAY},
            {WindowType::UI_Window_CommonInfo, UILayer::OVERLAY},
            {WindowType::UI_Window_WarningBlock, UILayer::OVERLAY},
        }};
};

}  // namespace game
