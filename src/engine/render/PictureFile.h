#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/render/Pixels.h"

namespace engine {

// Reads and writes files of pictures for Texture. The game's own are WebP, what comes from elsewhere is PNG
// or JPEG; which of them a file is shows in its first bytes. Any thread may call this.

// What a WebP or PNG file says at its beginning. Nothing for other files, and for what can't be drawn.
std::optional<Vec2Int> PictureSize(std::string_view bytes);
// Throws when that is not possible.
std::unique_ptr<PixelLevel> DecodePicture(std::string_view bytes, const std::string& key);
std::string EncodePng(int width, int height, std::span<const uint32_t> rgba);
std::string EncodeJpeg(int width, int height, std::vector<uint32_t> rgba, int quality);  // on white

// The same picture in another size.
std::unique_ptr<PixelLevel> Scale(const PixelLevel& picture, int width, int height);

// An empty picture; throws when it could not be drawn.
std::unique_ptr<PixelLevel> MakeLevel(int width, int height);

// Turn a pixel as files have it into one as it is drawn, and back.
Premultiplied FromRgba(uint32_t rgba);
uint32_t ToRgba(Premultiplied color);

}  // namespace engine
