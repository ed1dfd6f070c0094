#pragma once

#include "content/art/Portrait.h"

namespace art {

// King Pinchley, a crab, in the same three parts as a person's portrait.
void DrawCrabKingLegs(Canvas& canvas, Vec2 chin, float size);
void DrawCrabKingMantle(Canvas& canvas, Vec2 chin, float size);
void DrawCrabKingHead(Canvas& canvas, Vec2 chin, float size, Face face);

}  // namespace art
