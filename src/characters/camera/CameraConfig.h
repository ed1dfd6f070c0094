#pragma once

#include "core/Game.h"
#include "engine/base/Math.h"
#include "engine/tween/Ease.h"

namespace game {

// Where the camera of a location may go and how that feels. Lengths are in units of the world, times in
// seconds; sizes are half of the height that the camera shows.
struct CameraConfig {
    Rect Bounds;            // nothing beyond is ever shown
    float CenterScale = 0;  // the size that suits the screen

    // --- moving ---

    float BorderCriticalOffset = 0.5f;  // how near to the bounds the view may come to rest
    float RestDistance() const { return 1.2f * BorderCriticalOffset; }  // from the bounds, after easing back
    float MoveBorderReturnTime = 0.7f;
    Ease MoveEaseType = Ease::InOutQuad;  // how it eases back
    // A drag's last step goes on, less in every frame, until it is too small to be seen.
    float MomentumMultiplier = 1.25f;
    float MomentumFriction = 0.75f;     // the part of a step that is left in the next frame
    float MomentumFrictionLoss = 1;     // what that part is multiplied by after each frame
    float MaxMomentumFriction = 0.85f;  // where it stops growing
    float MinCameraMomentum = 0.005f;
    // An object that is dragged this near to the edge of the screen, as a part of that, pulls the camera
    // along.
    float ScreenBorder = 0.05f;
    float AutoMoveCameraSpeed = 900;  // pixels a second on a screen 2732 wide

    // --- sizes ---

    float MinScale() const { return 0.5f * CenterScale; }
    float MaxScale() const { return 2 * CenterScale; }
    float ZoomSpeed = 0.4f;
    float BorderReturnValue = 0.4f;  // a pinch does not end nearer to the smallest and largest sizes
    float BorderReturnTime = 0.7f;
    Ease EaseTypeScale = Ease::OutCubic;  // how it springs back from there
    float ScaleMoveCoef = 0.25f;

    // The size at which a view of this shape, at rest, just fits into the bounds.
    float WholeSize(float aspect) const;

    // The size at which a picture of 2732 x 1536 pixels, 100 to a unit, fills the part of the screen that
    // nothing covers.
    static float StartSize(Vec2Int screen, const Rect& safeArea);
};

}  // namespace game
