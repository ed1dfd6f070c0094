#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/render/Sprite.h"

namespace engine {

// A text without its tags, and what the tags said. See TextLayout for the tags.
struct RichText {
    // A stretch of the plain text with one look.
    struct Span {
        size_t Begin = 0, End = 0;
        bool HasColor = false;
        Color Tint;        // its alpha counts in any case
        float Size = 0;    // 0: the text's own
        float Factor = 1;  // of the size
        bool Bold = false;
        bool Underlined = false, StruckThrough = false;
        std::string Picture;  // the name of a sprite, for which the plain text has one character
    };

    std::string Plain;  // valid UTF-8, whatever the source was
    std::vector<Span> Spans;
    // Where in the source a byte of the plain text comes from.
    size_t SourceOf(size_t plain) const;

    // Without `tags` everything is taken literally.
    static RichText Parse(std::string_view source, bool tags);

private:
    struct Stretch {
        size_t Plain, Source;
    };
    std::vector<Stretch> _stretches;  // from each on, the two run side by side
};

}  // namespace engine
