/*
 * Checks the built assets on disk. One test walks the asset folder and holds each sprite file's
 * border and pivot against the size read from the PNG of the same name beside it. The other runs
 * the content builder again on the same folders and reads the first line it prints. Both lean on
 * content that has been built already, since nothing here fills the folder first.
 */
#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>

#include "engine/base/Files.h"
#include "engine/base/Json.h"

namespace {

namespace fs = std::filesystem;
using engine::Json;

const std::string Content = BUILD_FOLDER "/assets";

struct Size {
    int Width = 0, Height = 0;
};

// Width and height stand as big-endian numbers at a fixed place of every PNG file.
Size SizeOf(const fs::path& png) {
    const std::string bytes = engine::ReadFile(png).value_or("");
    // The height ends at byte 23. A shorter or unreadable file gives 0 by 0, which fails the
    // caller's check of the width.
    if (bytes.size() < 24) return {};
    const auto number = [&](size_t at) {
        int value = 0;
        // The bytes 0, 0, 1, 2 give 1 << 8 | 2, which is 258.
        for (size_t i = 0; i < 4; i++)
            value = value << 8 | uint8_t(bytes[at + i]);
        return value;
    };
    return {number(16), number(20)};
}

TEST(Pictures, EverySpriteFileFitsItsPicture) {
    int checked = 0;
    for (const auto& entry : fs::recursive_directory_iterator(Content)) {
        if (entry.path().extension() != ".sprite") continue;
        SCOPED_TRACE(entry.path().string());
        const Json sprite = Json::Parse(engine::ReadFile(entry.path()).value_or(""));
        const Size size = SizeOf(fs::path(entry.path()).replace_extension(".png"));
        ASSERT_GT(size.Width, 0);
        // Entries 0 and 2 lie along the width, 1 and 3 along the height. Some middle must remain:
        // in a width of 10, borders of 4 and 5 pass, 5 and 5 don't.
        if (const auto& border = sprite["border"].Items(); !border.empty()) {
            ASSERT_EQ(border.size(), 4u);
            EXPECT_LT(border[0].AsInt() + border[2].AsInt(), size.Width);
            EXPECT_LT(border[1].AsInt() + border[3].AsInt(), size.Height);
        }
        for (const Json& part : sprite["pivot"].Items()) {
            EXPECT_GE(part.AsDouble(), 0);
            EXPECT_LE(part.AsDouble(), 1);
        }
        checked++;
    }
    // Without this, a folder with no sprites would pass.
    EXPECT_GT(checked, 0);
}

TEST(Pictures, ASecondBuildDrawsNothing) {
    const std::string command =
        BUILD_FOLDER "/content/content_builder '" SOURCE_FOLDER "/content' '" BUILD_FOLDER
                     "/sources' '" BUILD_FOLDER "/assets' '" BUILD_FOLDER "/pictures.json'";
    FILE* builder = popen(command.c_str(), "r");
    ASSERT_TRUE(builder);
    char line[200] = "";
    EXPECT_TRUE(fgets(line, sizeof line, builder));
    EXPECT_EQ(pclose(builder), 0);
    // The space at the end matters: "10 of 12" cuts to "10 of" and fails.
    EXPECT_EQ(std::string(line).substr(0, 5), "0 of ");
}

}  // namespace
