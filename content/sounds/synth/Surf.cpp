#include "content/sounds/synth/Surf.h"

#include "content/sounds/synth/Filter.h"

namespace sounds {

void AddSurf(Sound& loop, const Surf& surf, engine::Random& random) {
    // The beginning is blended with the noise that follows the end, so that the loop has no seam.
    const size_t size = loop.Size(), overlap = Frames(2);
    const float start = random.Float(0, 1);
    for (Wave* side : {&loop.Left, &loop.Right}) {
        BandPass band(surf.Width);
        LowPass distance(std::max(3500.f, 3 * surf.Frequency));
        Wave noise(size + overlap);
        for (float& value : noise)
            value = distance(band(random.Float(-1, 1), surf.Frequency));
        const float shift = side == &loop.Left ? 0 : 0.06f;  // a wave runs along the shore
        for (size_t i = 0; i < size; ++i) {
            float value = noise[i];
            if (i < overlap) {
                const float part = float(i) / float(overlap) * Pi / 2;
                value = std::sin(part) * value + std::cos(part) * noise[size + i];
            }
            const float turns = float(surf.Waves) * float(i) / float(size) + start + shift;
            const float phase = turns - std::floor(turns);
            // A wave comes in faster than it runs back.
            const float swell = phase < 0.35f ? phase / 0.35f : (1 - phase) / 0.65f;
            const float shape = surf.Stays + (1 - surf.Stays) * swell * swell * (3 - 2 * swell);
            (*side)[i] += surf.Level * shape * value;
        }
    }
}

}  // namespace sounds
