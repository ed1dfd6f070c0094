#pragma once

#include <memory>

#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"
#include "core/managers/BaseHandler.h"
#include "core/records/Enum.h"

namespace game {

enum class UILayer;

// The name of each value is that of its template.
enum class PrefabName {
    None,
    Renovation_tip_00,
    Renovation_tip_01,
    Renovation_tip_02,
    Renovation_tip_03,
    Renovation_tip_04,
    Renovation_tip_05,
    Renovation_tip_06,
    Renovation_tip_07,
    QV_UI_EngineCutscenePlayer,
    QV_UI_VideoCutscenePlayer,
    QV_UI_Blackout,
    QV_UI_CharacterTooltip,
    QV_UI_TutorialTooltip,
    QV_UI_Arrow,
    QV_UI_UserActionMask,
    QV_UI_HUD_FlyingEffectItem,
    QV_UI_BlackBars,
    QV_UI_DragHand,
    QV_UI_HUD_FlyingEffectTrail,
    QV_UI_HUD_FlyingEffectParticle,
    QV_UI_HUD_FlyingEffectBubbles,
    QV_UI_VideoPlayer,
    QV_UI_IntroPlayer,
    QV_UI_TapHand,
    QV_UI_VisualEffect_Location_01,
    QV_UI_VisualEffect_Location_08_2,
};

// Parts of the user interface that are made when they are needed.
class PrefabResources : public BaseHandler {
public:
    // For the tips, which are kept under their bare names. Null when there is none.
    std::shared_ptr<const Template> Get(PrefabName name) const;

    // An instance's component, or null when there is no such template.
    template <class T>
    T* TryGetInstance(PrefabName name, SceneObject* parent) const {
        return AddressablesManager().Loader().InstantiatePrefabSync<T>(AddressablesPath::UIPath(NameOf(name)),
                                                                       parent);
    }
    template <class T>
    T* TryGetInstance(PrefabName name, UILayer layer) const {
        return TryGetInstance<T>(name, &CanvasOf(layer));
    }

private:
    SceneObject& CanvasOf(UILayer layer) const;
};

}  // namespace game
