/*
 * Decodes picture files into premultiplied pixels, and encodes RGBA pixels as PNG or JPEG.
 * DecodePicture tries WebP, then PNG, and leaves the rest to SDL_image; each way fills a level
 * from MakeLevel, which checks the size. WebP's decoder premultiplies by itself, the other ways go
 * through FromRgba. What can't be decoded, encoded or scaled throws, while PictureSize just
 * returns nothing.
 */
#include "engine/render/PictureFile.h"

#include <SDL2/SDL_image.h>
#include <png.h>
#include <webp/decode.h>
extern "C" {
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

bool IsDrawable(int width, int height) {
    return width >= 1 && height >= 1 && width <= 16384 && height <= 16384;
}

const uint8_t* Data(std::string_view bytes) {
    return reinterpret_cast<const uint8_t*>(bytes.data());
}

std::optional<Vec2Int> WebPSize(std::string_view bytes) {
    Vec2Int size;
    if (!WebPGetInfo(Data(bytes), bytes.size(), &size.X, &size.Y)) return {};
    return size;
}

// A PNG file with its header read. False for any other kind of file.
class PngFile {
public:
    explicit PngFile(std::string_view bytes) {
        // libpng refuses a structure without its version.
        _image.version = PNG_IMAGE_VERSION;
        _isOpen = png_image_begin_read_from_memory(&_image, bytes.data(), bytes.size()) != 0;
        // Set after the header is read, which puts the file's own format here. With this one, grey
        // or palette files are converted to RGBA too.
        _image.format = PNG_FORMAT_RGBA;
    }
    ~PngFile() { png_image_free(&_image); }
    PngFile(const PngFile&) = delete;
    PngFile& operator=(const PngFile&) = delete;

    explicit operator bool() const { return _isOpen; }
    int Width() const { return int(_image.width); }
    int Height() const { return int(_image.height); }
    // Only for an open file, and only once, since libpng lets go of its state here. The target
    // needs room for width times height pixels; the 0 means rows without gaps.
    void Read(uint32_t* pixels) {
        if (!png_image_finish_read(&_image, nullptr, pixels, 0, nullptr)) {
            throw std::runtime_error(_image.message);
        }
    }

private:
    png_image _image{};
    bool _isOpen;
};

std::unique_ptr<PixelLevel> DecodeWebP(std::string_view bytes, Vec2Int size) {
    std::unique_ptr<PixelLevel> level = MakeLevel(size.X, size.Y);
    WebPDecoderConfig config;
    WebPInitDecoderConfig(&config);
    config.output.colorspace = MODE_bgrA;  // what Premultiplied is
    config.output.is_external_memory = 1;
    // The level has one pixel more than the picture, and the decoder isn't told of it.
    config.output.u.RGBA = {reinterpret_cast<uint8_t*>(level->Pixels.data()), size.X * 4,
                            (level->Pixels.size() - 1) * 4};
    if (WebPDecode(Data(bytes), bytes.size(), &config) != VP8_STATUS_OK) {
        throw std::runtime_error("the WebP file is damaged");
    }
    return level;
}

std::unique_ptr<PixelLevel> DecodeOther(std::string_view bytes, const std::string& key) {
    // From a PNG file that was cut off SDL would read the last piece again and again.
    if (bytes.starts_with("\x89PNG")) throw std::runtime_error("picture " + key + " is a damaged PNG file");
    // The 1 has SDL_image close the stream, also when loading fails.
    Surface decoded(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1), SDL_FreeSurface);
    // Whatever the file held, this gives four bytes per pixel and so rows without padding, which
    // can be read below as one run.
    if (decoded) decoded.reset(SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!decoded) throw std::runtime_error("picture " + key + ": " + SDL_GetError());
    std::unique_ptr<PixelLevel> level = MakeLevel(decoded->w, decoded->h);
    const auto* pixels = static_cast<const uint32_t*>(decoded->pixels);
    std::transform(pixels, pixels + level->Pixels.size() - 1, level->Pixels.begin(), FromRgba);
    return level;
}

// `save` writes a surface to a target and returns 0 when it could.
template <class Save>
std::string Encode(int width, int height, std::span<const uint32_t> rgba, Save save) {
    // The surface only borrows the pixels. SDL wants them writable, though saving just reads them.
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(rgba.data()), width,
                                                             height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
                          SDL_FreeSurface);
    // Never more than the plain pixels with a little around them.
    std::string bytes(rgba.size() * 4 + size_t(height) * 8 + 4096, '\0');
    SDL_RWops* target = SDL_RWFromMem(bytes.data(), int(bytes.size()));
    const bool written = surface && target && save(surface.get(), target) == 0;
    // The position is the length of the file. It must be asked before closing, which is why the
    // callers' `save` leaves the target open.
    const Sint64 size = target ? SDL_RWtell(target) : 0;
    if (target) SDL_RWclose(target);
    if (!written) throw std::runtime_error(std::string("a picture can't be encoded: ") + SDL_GetError());
    bytes.resize(size_t(size));
    return bytes;
}

}  // namespace

std::optional<Vec2Int> PictureSize(std::string_view bytes) {
    std::optional<Vec2Int> size = WebPSize(bytes);
    if (const PngFile png(bytes); !size && png) size = {png.Width(), png.Height()};
    return size && IsDrawable(size->X, size->Y) ? size : std::nullopt;
}

std::unique_ptr<PixelLevel> DecodePicture(std::string_view bytes, const std::string& key) {
    std::unique_ptr<PixelLevel> level;
    if (const auto size = WebPSize(bytes)) {
        level = DecodeWebP(bytes, *size);
    } else if (PngFile png(bytes); png) {
        level = MakeLevel(png.Width(), png.Height());
        png.Read(level->Pixels.data());
        // Converted in place, without the extra pixel at the end.
        std::transform(level->Pixels.begin(), level->Pixels.end() - 1, level->Pixels.begin(), FromRgba);
    } else {
        level = DecodeOther(bytes, key);
    }
    level->Changed(0, level->Height);
    return level;
}

std::string EncodePng(int width, int height, std::span<const uint32_t> rgba) {
    return Encode(width, height, rgba,
                  [](SDL_Surface* surface, SDL_RWops* target) { return IMG_SavePNG_RW(surface, target, 0); });
}

std::string EncodeJpeg(int width, int height, std::vector<uint32_t> rgba, int quality) {
    for (uint32_t& pixel : rgba) {
        const uint32_t a = pixel >> 24;
        // JPEG has no alpha, so white fills what the colour leaves. A part of 100 with alpha 128
        // becomes 100 * 128 / 255 + 127 = 177.
        const auto part = [&](int shift) { return ((pixel >> shift & 0xff) * a / 255 + 255 - a) << shift; };
        pixel = 0xff000000 | part(0) | part(8) | part(16);
    }
    return Encode(width, height, rgba, [=](SDL_Surface* surface, SDL_RWops* target) {
        return IMG_SaveJPG_RW(surface, target, 0, quality);
    });
}

std::unique_ptr<PixelLevel> Scale(const PixelLevel& picture, int width, int height) {
    std::unique_ptr<PixelLevel> level = MakeLevel(width, height);
    // Each new pixel averages the area that it covers. As the colours are premultiplied,
    // transparent pixels don't bleed theirs into the edges.
    SwsContext* scaler = sws_getContext(picture.Width, picture.Height, AV_PIX_FMT_BGRA, width, height,
                                        AV_PIX_FMT_BGRA, SWS_AREA, nullptr, nullptr, nullptr);
    if (!scaler) throw std::runtime_error("a picture can't be scaled");
    const auto* from = reinterpret_cast<const uint8_t*>(picture.Pixels.data());
    auto* to = reinterpret_cast<uint8_t*>(level->Pixels.data());
    const int fromStride = picture.Width * 4, toStride = width * 4;
    sws_scale(scaler, &from, &fromStride, 0, picture.Height, &to, &toStride);
    sws_freeContext(scaler);
    level->Changed(0, height);
    return level;
}

std::unique_ptr<PixelLevel> MakeLevel(int width, int height) {
    if (!IsDrawable(width, height)) throw std::runtime_error("a picture of this size can't be drawn");
    auto level = std::make_unique<PixelLevel>();
    level->Width = width;
    level->Height = height;
    // One pixel more than the picture has. Whoever walks through all of Pixels has to stop one
    // before the end.
    level->Pixels.resize(size_t(width) * size_t(height) + 1);
    level->Changed(0, 0);
    return level;
}

// Also swaps red and blue: files have red in the lowest byte, drawing has blue there. Half
// transparent red 0x800000ff becomes 0x80800000, as (255 * 128 + 127) / 255 is 128.
Premultiplied FromRgba(uint32_t rgba) {
    const uint32_t a = rgba >> 24;
    const auto part = [&](int shift) { return ((rgba >> shift & 0xff) * a + 127) / 255; };
    return a << 24 | part(0) << 16 | part(8) << 8 | part(16);
}

uint32_t ToRgba(Premultiplied color) {
    const uint32_t a = color >> 24;
    // Avoids dividing by zero; a colour without alpha is lost.
    if (a == 0) return 0;
    // A part can be larger than the alpha, as in light that is added, so it is capped. Low alphas
    // bring colours back coarsely: with alpha 1 a part is either 0 or 255.
    const auto part = [&](int shift) { return std::min(255u, ((color >> shift & 0xff) * 255 + a / 2) / a); };
    return a << 24 | part(0) << 16 | part(8) << 8 | part(16);
}

}  // namespace engine
