/*
 * Draws the PNG files below a folder onto one canvas in two passes: the first loads them and finds
 * their places, which tells how high the canvas must be, and the second draws pictures and names.
 */
#include "content/builder/Sheet.h"

#include <algorithm>
#include <vector>

#include "content/builder/Canvas.h"

namespace art {

void WriteSheet(const std::filesystem::path& sheet, const std::filesystem::path& folder,
                std::string_view word) {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".png" &&
            entry.path().stem().string().find(word) != std::string::npos)
            files.push_back(entry.path());
    std::ranges::sort(files);

    // Rows as high as their highest picture; what is too large to be seen beside others is reduced.
    constexpr float Width = 1800, Largest = 420, Gap = 18, Label = 20;
    struct Item {
        std::string Name;
        std::unique_ptr<Canvas> Picture;
        Rect Area;
    };
    std::vector<Item> items;
    float x = Gap, y = Gap, height = 0;
    for (const auto& file : files) {
        auto picture = Canvas::Load(file);
        const Vec2 size = picture->Size();
        // Only ever reduces: 840 by 210 becomes 420 by 105, and small pictures keep their size.
        const Vec2 shown = size * std::min(1.f, Largest / std::max(size.X, size.Y));
        // A long name under a narrow picture widens its place, at a rough 7.5 pixels a character.
        const float width = std::max(shown.X, float(file.stem().string().size()) * 7.5f);
        // The first of a row stays even if it is too wide, or it would leave an empty row.
        if (x + width > Width && x > Gap) {
            x = Gap;
            y += height + Label + Gap;
            height = 0;
        }
        items.push_back({file.stem(), std::move(picture), {x, y, shown.X, shown.Y}});
        x += width + Gap;
        height = std::max(height, shown.Y);
    }

    Canvas canvas({Width, y + height + Label + Gap}, 1);
    canvas.Fill(Box({0, 0, Width, canvas.Size().Y}), Rgb(0x7fb6c4));
    for (const Item& item : items) {
        canvas.Draw(*item.Picture, item.Area);
        const Shape name = Letters(item.Name, "Manrope", 13, {});
        // Taking off the left bound puts the first letter's edge exactly below the picture's.
        canvas.Fill(name.Moved({item.Area.X - name.Bounds().X, item.Area.Top() + 12}), palette::Ink);
    }
    canvas.Save(sheet);
}

}  // namespace art
