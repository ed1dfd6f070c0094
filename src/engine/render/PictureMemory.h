#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Pixels.h"

namespace engine {

// The bytes of a picture's file, for as long as somebody refers to the picture.
class PictureSource {
public:
    PictureSource(std::string_view bytes, std::string key, Vec2Int size)
        : Size(size), _bytes(bytes), _key(std::move(key)) {}

    const Vec2Int Size;
    // The picture in its full size; empty when the file is damaged. Any thread may call this.
    std::unique_ptr<PixelLevel> Decode();
    // Whether a pixel of the full size is rather opaque than transparent. Known as soon as it was decoded.
    bool IsSolid(int x, int y);

private:
    std::unique_ptr<PixelLevel> Read();
    void Outline(const PixelLevel& pixels);

    const std::string _bytes;
    const std::string _key;
    std::atomic<bool> _isDamaged = false;
    std::once_flag _isOutlined;
    std::vector<bool> _solid;
};

// A picture file in one of the sizes in which it is drawn. Its pixels come and go.
class DecodedPicture : public PixelLevel, public std::enable_shared_from_this<DecodedPicture> {
public:
    DecodedPicture(std::shared_ptr<PictureSource> source, int halved, bool isGrey);

    // Returns when the pixels are here. Any thread may call this: the first caller does the work.
    void Decode();
    bool HasPixels() const { return _hasPixels; }
    // Whether it can be shown as it is. A graphics card needs no pixels of what it has got already.
    bool IsReady() const { return _hasPixels || Uploaded; }
    // Has it decoded in the background, unless it is ready.
    void Prepare();

    // Whether a pixel of the picture's full size is rather opaque than transparent.
    bool IsSolid(int x, int y) const { return _source->IsSolid(x, y); }

    int64_t DrawnIn = 0;  // the last frame

private:
    friend class PictureMemory;

    void FreePixels();

    const std::shared_ptr<PictureSource> _source;
    const int _halved;
    const bool _isGrey;
    std::mutex _mutex;
    std::atomic<bool> _hasPixels = false;
    std::atomic<bool> _isAwaited = false;
};

// Frees the pixels of pictures that have not been drawn for long: there are many more pictures than fit into
// the memory of a phone. Their files stay, and are decoded again when that is needed.
class PictureMemory {
public:
    PictureMemory();
    ~PictureMemory();

    void Add(const std::shared_ptr<DecodedPicture>& picture) { _pictures.push_back(picture); }
    // Frees what has not been drawn for long. Called after each frame.
    void Tidy();
    // To be called when the graphics card has lost the pictures that it had got.
    void ForgetUploaded();

private:
    std::vector<std::weak_ptr<DecodedPicture>> _pictures;
};

}  // namespace engine
