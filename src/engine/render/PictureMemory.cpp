#include "engine/render/PictureMemory.h"

#include <malloc.h>
#include <sys/mman.h>

#include <algorithm>
#include <cstdlib>
#include <new>
#include <utility>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/SynchronizedList.h"
#include "engine/base/Workers.h"
#include "engine/render/PictureFile.h"
#include "engine/scene/Frame.h"

namespace engine {

constexpr size_t SmallestMapping = 64 << 10;  // bytes; below that the heap is better

namespace {

// Pixels whose memory goes back to the system on another thread, since that takes time: dozens of pictures go
// at once when an island closes.
class FreedPixels {
public:
    void Add(void* pixels, size_t bytes) {
        if (!IsCollected) {
            munmap(pixels, bytes);
            return;
        }
        _freed.Add({pixels, bytes});
    }
    std::vector<std::pair<void*, size_t>> Take() { return _freed.TakeAll(); }
    static void Unmap(const std::vector<std::pair<void*, size_t>>& freed) {
        for (const auto& [pixels, bytes] : freed)
            munmap(pixels, bytes);
    }

    std::atomic<bool> IsCollected = false;  // after each frame

private:
    SynchronizedList<std::pair<void*, size_t>> _freed;
};

FreedPixels freedPixels;

}  // namespace

void* AllocatePixels(size_t bytes) {
    void* pixels = bytes < SmallestMapping
                       ? std::calloc(bytes, 1)
                       : mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    if (!pixels || pixels == MAP_FAILED) throw std::bad_alloc();
    return pixels;
}

void FreePixels(void* pixels, size_t bytes) {
    if (bytes < SmallestMapping) {
        std::free(pixels);
    } else {
        freedPixels.Add(pixels, bytes);
    }
}

std::unique_ptr<PixelLevel> PictureSource::Read() {
    std::unique_ptr<PixelLevel> pixels;
    if (!_isDamaged) guarded("picture " + _key, [&] { pixels = DecodePicture(_bytes, _key); });
    if (pixels) return pixels;
    _isDamaged = true;
    return MakeLevel(Size.X, Size.Y);
}

void PictureSource::Outline(const PixelLevel& pixels) {
    _solid.resize(pixels.Pixels.size());
    std::transform(pixels.Pixels.begin(), pixels.Pixels.end(), _solid.begin(),
                   [](Premultiplied p) { return p >> 24 >= 128; });
}

std::unique_ptr<PixelLevel> PictureSource::Decode() {
    std::unique_ptr<PixelLevel> pixels = Read();
    std::call_once(_isOutlined, [&] { Outline(*pixels); });
    return pixels;
}

bool PictureSource::IsSolid(int x, int y) {
    std::call_once(_isOutlined, [&] { Outline(*Read()); });
    return _solid[size_t(y * Size.X + x)];
}

DecodedPicture::DecodedPicture(std::shared_ptr<PictureSource> source, int halved, bool isGrey)
    : _source(std::move(source)), _halved(halved), _isGrey(isGrey) {
    Width = ((_source->Size.X - 1) >> halved) + 1;
    Height = ((_source->Size.Y - 1) >> halved) + 1;
    Changed(0, 0);
    File = this;
}

void DecodedPicture::Decode() {
    const std::lock_guard lock(_mutex);
    if (_hasPixels) return;
    std::unique_ptr<PixelLevel> decoded = _source->Decode();
    for (int i = 0; i < _halved; ++i) {
        auto half = std::make_unique<PixelLevel>();
        Halve(*decoded, *half);
        decoded = std::move(half);
    }
    if (_isGrey) TurnGrey(*decoded, *decoded);
    Pixels = std::move(decoded->Pixels);
    Rows = std::move(decoded->Rows);
    Opaque = decoded->Opaque;
    _hasPixels = true;
}

void DecodedPicture::Prepare() {
    // On a stepped clock every run is to be the same: there, all is decoded when it is drawn.
    if (IsReady() || Engine::Clock().IsStepped() || _isAwaited.exchange(true)) return;
    Engine::Workers().Run([waiting = weak_from_this(), wanted = std::shared_ptr<DecodedPicture>()]() mutable {
        wanted = waiting.lock();  // everybody else may let go of it meanwhile
        if (!wanted) return;
        wanted->Decode();
        wanted->_isAwaited = false;
    });
}

void DecodedPicture::FreePixels() {
    decltype(Pixels)().swap(Pixels);
    decltype(Rows)().swap(Rows);
    _hasPixels = false;
}

PictureMemory::PictureMemory() {
    // With a fixed limit other large blocks go back to the system as well: the heap would raise its own by
    // and by, and keep them.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
}

PictureMemory::~PictureMemory() {
    freedPixels.IsCollected = false;
    FreedPixels::Unmap(freedPixels.Take());
}

void PictureMemory::Tidy() {
    freedPixels.IsCollected = true;  // only where frames are shown: else nobody would take them
    auto freed = freedPixels.Take();
    if (!freed.empty()) Engine::Workers().Run([freed = std::move(freed)] { FreedPixels::Unmap(freed); });
    constexpr size_t Spare = 8 << 20;  // bytes for what may come back into sight
    constexpr int64_t Recent = 120;    // frames
    const int64_t frame = Engine::Frame().Count();
    std::vector<std::shared_ptr<DecodedPicture>> unseen;
    size_t bytes = 0;
    std::erase_if(_pictures, [&](const std::weak_ptr<DecodedPicture>& entry) {
        const auto picture = entry.lock();
        if (!picture) return true;
        if (picture->_isAwaited) return false;  // it is being decoded
        if (picture->Uploaded && picture->HasPixels()) picture->FreePixels();
        if (!picture->IsReady() || picture->DrawnIn + Recent > frame) return false;
        bytes += size_t(picture->Width) * size_t(picture->Height) * sizeof(Premultiplied);
        unseen.push_back(picture);
        return false;
    });
    if (bytes <= Spare) return;
    std::ranges::sort(unseen, {}, &DecodedPicture::DrawnIn);
    for (const auto& picture : unseen) {
        if (bytes <= Spare) break;
        bytes -= size_t(picture->Width) * size_t(picture->Height) * sizeof(Premultiplied);
        picture->FreePixels();
        picture->Uploaded = nullptr;
    }
}

void PictureMemory::ForgetUploaded() {
    for (const auto& entry : _pictures) {
        if (const auto picture = entry.lock()) picture->Uploaded = nullptr;
    }
}

}  // namespace engine
