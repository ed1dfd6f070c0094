/*
 * Waits for the event of a new player's start, adds the configured resources to the player's
 * values, then looks through the avatar resources and puts on the first one the player now owns.
 */
#include "location/loading/LocationNewPlayerStartGameHandler.h"

#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"

namespace game {
namespace {

constexpr int AvatarCategory = 7;

// An empty link and a name that is no GameValue both give None, so callers need no test of their
// own.
GameValue ValueOfResource(const Link<Resource>& resource) {
    return resource ? ValueOf<GameValue>(resource->AssetName).value_or(GameValue::None) : GameValue::None;
}

}  // namespace

void LocationNewPlayerStartGameHandler::OnInitialize() {
    Subscribe(UserManager().NewPlayerStartGame(),
              on<&LocationNewPlayerStartGameHandler::OnNewPlayerStartGame>(this));
}

void LocationNewPlayerStartGameHandler::OnNewPlayerStartGame() {
    const GameObjectsDesignModelSettings& design = DesignModelManager().GameObjectsSettings;
    AllGameValuesHandler& values = GameValuesManager().All();
    // Has to run before the search for an avatar, which goes by the amounts given here. If no
    // avatar is among them, the avatar id stays as it was.
    for (const ResourceAmount& amount : design.Settings()->GeneralSettings.NewPlayerResources)
        values.Add(ValueOfResource(amount.Resource), amount.Amount, true);
    for (const Link<Resource>& avatar : design.GetResourceByCategory(AvatarCategory)) {
        if (values.Get(ValueOfResource(avatar)) <= 0) continue;
        UserManager().SetAvatarId(ValueOfResource(avatar));
        return;
    }
}

}  // namespace game
