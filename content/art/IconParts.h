#pragma once

#include <functional>
#include <string>

#include "content/builder/Canvas.h"
#include "content/builder/Picture.h"

namespace art {

// What several icons have in common. An icon is 192 pixels each way.
constexpr Vec2 Middle{96, 92};
const Finish Sticker{.Ink = 5, .Shadow = 0.35f, .ShadowAt = {0, 5}, .ShadowBlur = 4};  // round a whole icon
const Finish Solid{.Round = 9, .Light = 0.8f, .Shade = 0.7f};

// The light that a glossy thing mirrors.
void Shine(Canvas& canvas, Vec2 at, float size, float turn = -35);
void Coin(Canvas& canvas, Vec2 at, float r);
void Gem(Canvas& canvas, Vec2 at, float r, Color color);
void Bolt(Canvas& canvas, Vec2 at, float s);
void StarIcon(Canvas& canvas, Vec2 at, float r, Color color);
void Compass(Canvas& canvas, Vec2 at, float r);
void GiftBox(Canvas& canvas, Color box, Color band, float s);
// A piece of a map, folded in three, with something drawn on it.
void Chart(Canvas& canvas, const std::function<void()>& mark);
void Helmet(Canvas& canvas, Vec2 at, float r);
// A sack with something on its label.
void Sack(Canvas& canvas, Color color, const std::function<void()>& mark);
void Flask(Canvas& canvas, Color liquid);
void Coral(Canvas& canvas, Vec2 foot, float s, Color color);
void SeaGlass(Canvas& canvas);
void Pearl(Canvas& canvas, Vec2 at, float r);
// A few pearls in their shell.
void Pearls(Canvas& canvas);
// A ship's lantern in which glow jelly shines.
void GlowLantern(Canvas& canvas);
void Pumpkin(Canvas& canvas, Vec2 at, float r);

// An icon with the outline that all of them have.
Picture IconOf(const std::string& name, std::function<void(Canvas&)> draw);
// An icon of a thing that the emoji font draws well, with the outline and the light of the others.
Picture EmojiIcon(const std::string& name, const char* emoji);
// The same with more pixels, for windows that show it large.
Picture Large(Picture icon);

}  // namespace art
