/*
 * Lists the device's pictures and prepares them for showing or sending. Both loading methods put
 * reading, decoding and shrinking into a job for InBackground, which runs it on a worker and posts
 * the result to the caller's callback. The jobs catch standard exceptions themselves, so a failure
 * reaches the callback as a null picture or an error message.
 */
#include "sdk/support/api/Gallery.h"

#include <algorithm>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"
#include "engine/device/Device.h"
#include "engine/scene/Frame.h"

namespace KelvorinSDK {

namespace fs = std::filesystem;
using engine::Engine;
using engine::Vec2Int;

namespace {

constexpr int MAX_SIDE_SIZE = 2048;
constexpr int ThumbnailSide = 360;
constexpr int JpegQuality = 75;

// Reads and scales on another thread, and hands the result over in a later frame.
template <class Result, class Work, class Done>
void InBackground(Work work, Done done) {
    Engine::Workers().Run([work = std::move(work), done = std::move(done)] {
        Result result = work();
        // The callback is copied, since the captures of this lambda are const. It must therefore
        // be copyable, and so must whatever it captures.
        Engine::Frame().Post([done, result = std::move(result)] { done(result); });
    });
}

Picture Fit(const Picture& picture, int longestSide) {
    const Vec2Int size = Gallery::FitSize({picture->Width(), picture->Height()}, longestSide);
    // A picture that fits already is passed on as it is, without a scaled copy.
    return size.X == picture->Width() && size.Y == picture->Height() ? picture
                                                                     : picture->Scaled(size.X, size.Y);
}

}  // namespace

std::string Gallery::GetFileName(std::string_view path) {
    path.remove_prefix(path.find_last_of("/\\") + 1);  // npos + 1 is 0
    // The name ends at its first dot: "/a/photo.edit.jpg" gives "photo".
    return std::string(path.substr(0, path.find('.')));
}

Vec2Int Gallery::FitSize(Vec2Int size, int longestSide) {
    const auto scale = [&](int side, int longest) {
        // For 4000 by 3000 and a limit of 2048, the short side becomes 3000 / 4000 * 2048 = 1536.
        // With a short side of 1 the result would round down to 0, so at least 1 is kept.
        return std::max(1, int(float(side) / float(longest) * float(longestSide)));
    };
    // Pictures are never enlarged. A square takes the second branch: 3000 by 3000 becomes 2048 by
    // 2048.
    if (size.Y < size.X) return size.X > longestSide ? Vec2Int{longestSide, scale(size.Y, size.X)} : size;
    return size.Y > longestSide ? Vec2Int{scale(size.X, size.Y), longestSide} : size;
}

std::vector<std::string> Gallery::FindPictures() {
    std::vector<std::pair<fs::file_time_type, std::string>> found;
    std::error_code error;
    // The forms with an error code don't throw: a folder that can't be opened gives an empty list,
    // and an error on the way keeps what was found so far.
    for (fs::directory_iterator entry(Engine::Device().PicturesFolder, error), end; !error && entry != end;
         entry.increment(error)) {
        const std::string extension = engine::ToLower(entry->path().extension().string());
        // Kept apart from the loop's own error, which would end the search at the first unreadable
        // entry.
        std::error_code unreadable;
        if (extension != ".png" && extension != ".jpg" && extension != ".jpeg") continue;
        if (!entry->is_regular_file(unreadable)) continue;
        // The time stands first in the pair, so the descending sort below puts the newest pictures
        // in front, and equal times are ordered by path.
        found.emplace_back(entry->last_write_time(unreadable), entry->path().string());
    }
    std::ranges::sort(found, std::ranges::greater());
    std::vector<std::string> paths;
    for (auto& [time, path] : found)
        paths.push_back(std::move(path));
    return paths;
}

void Gallery::LoadThumbnail(const std::string& path, std::function<void(Picture)> done) {
    const auto load = [path]() -> Picture {
        try {
            return Fit(engine::Texture::Read(engine::ReadFile(path).value_or(""), path), ThumbnailSide);
        } catch (const std::exception&) {
            // The callback is still called after a failure, with null, so callers have to check
            // the picture.
            return nullptr;
        }
    };
    InBackground<Picture>(load, std::move(done));
}

void Gallery::PickImage(const std::string& path, std::function<void(GalleryPickerResult)> done) {
    const auto load = [path] {
        // The name is set outside the try block, so it is there even when loading fails.
        GalleryPickerResult result{.fileName = GetFileName(path)};
        try {
            const auto bytes = engine::ReadFile(path);
            // Thrown to be caught below, so that a missing file is reported in the same way as one
            // that can't be decoded.
            if (!bytes) throw std::runtime_error("Failed to load texture url: file://" + path);
            result.picture = Fit(engine::Texture::Read(*bytes, path), MAX_SIDE_SIZE);
            result.bytes = result.picture->EncodeJpeg(JpegQuality);
            // The server takes only JPEG and PNG, and a file's name doesn't tell what is in it.
            const bool isAccepted = bytes->starts_with("\xff\xd8") || bytes->starts_with("\x89PNG");
            // The original is kept when encoding saved nothing: a JPEG of 300 KB that would become
            // 400 KB is sent unchanged. Files in other formats go out as the new JPEG whatever its
            // size.
            if (isAccepted && result.bytes.size() >= bytes->size()) result.bytes = *bytes;
        } catch (const std::exception& error) {
            result.errorMessage = error.what();
        }
        return result;
    };
    InBackground<GalleryPickerResult>(load, std::move(done));
}

}  // namespace KelvorinSDK
