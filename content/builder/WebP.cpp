/*
 * Reads a PNG file, encodes its pixels with libwebp into memory, and writes the file only once
 * that has worked.
 */
#include "content/builder/WebP.h"

#include <webp/encode.h>

#include <stdexcept>

#include "engine/base/Files.h"
#include "engine/render/Sprite.h"

namespace builder {

void WriteWebP(const std::filesystem::path& png, const std::filesystem::path& webp, bool exact) {
    const auto source = engine::Texture::Read(engine::ReadFile(png).value(), png);
    const std::vector<uint32_t> pixels = source->Pixels();

    WebPConfig config;
    WebPConfigPreset(&config, WEBP_PRESET_DRAWING, 88);
    config.use_sharp_yuv = 1;
    config.method = 6;  // looks the same in fewer bytes
    // This also replaces the quality and method set above, so it has to come after them.
    if (exact) WebPConfigLosslessPreset(&config, 6);

    WebPMemoryWriter file;
    WebPMemoryWriterInit(&file);
    WebPPicture picture;
    WebPPictureInit(&picture);
    // Keeps the imported pixels as RGB. Otherwise the import itself would convert them to YUV,
    // which loses colour before the lossless or sharp encoding begins.
    picture.use_argb = 1;
    picture.width = source->Width();
    picture.height = source->Height();
    picture.writer = WebPMemoryWrite;
    picture.custom_ptr = &file;
    const bool written =
        WebPPictureImportRGBA(&picture, reinterpret_cast<const uint8_t*>(pixels.data()), picture.width * 4) &&
        WebPEncode(&config, &picture);
    WebPPictureFree(&picture);
    // Copied before the writer's memory is cleared; a failure is thrown after both are freed.
    const std::string bytes(reinterpret_cast<const char*>(file.mem), file.size);
    WebPMemoryWriterClear(&file);
    if (!written) throw std::runtime_error(webp.string() + " can't be encoded");
    engine::WriteFile(webp, bytes);
}

}  // namespace builder
