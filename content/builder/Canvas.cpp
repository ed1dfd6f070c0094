/*
 * Draws shapes, gradients, emoji and other pictures with cairo on an image `_scale` times finer
 * than the picture, and reduces it when saving. Callers give picture pixels, which the context's
 * matrix turns into image pixels; effects that work on the image itself need their sizes
 * multiplied by `_scale`. Drawing goes through `_cairo`, which Layer exchanges for the context of
 * a separate image while a callback runs, so that a blur or finish touches just what that callback
 * drew. Callbacks run at once and must draw on this same canvas to be caught.
 */
#include "content/builder/Canvas.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace art {

namespace {

// Makes the shape cairo's current path, dropping what was left of an older one. Points go through
// the matrix in force now, so a transform has to be set before this call.
void Trace(cairo_t* cairo, const Shape& shape) {
    cairo_new_path(cairo);
    for (const Shape::Step& step : shape.Steps()) {
        switch (step.What) {
            case Shape::Step::Kind::Move:
                cairo_move_to(cairo, step.To.X, step.To.Y);
                break;
            case Shape::Step::Kind::Line:
                cairo_line_to(cairo, step.To.X, step.To.Y);
                break;
            case Shape::Step::Kind::Curve:
                cairo_curve_to(cairo, step.Control1.X, step.Control1.Y, step.Control2.X, step.Control2.Y,
                               step.To.X, step.To.Y);
                break;
            case Shape::Step::Kind::Close:
                cairo_close_path(cairo);
                break;
        }
    }
}

void SetColor(cairo_t* cairo, Color c) {
    cairo_set_source_rgba(cairo, c.R, c.G, c.B, c.A);
}

void SetPaint(cairo_t* cairo, const Paint& paint, const Rect& bounds) {
    if (paint.Stops.size() == 1) return SetColor(cairo, paint.Stops[0].second);
    // Fractions become places: in bounds at (10, 20) of 100 by 50, the default From and To give
    // (60, 20) and (60, 70).
    const Vec2 from = bounds.Min() + paint.From * bounds.Size(), to = bounds.Min() + paint.To * bounds.Size();
    cairo_pattern_t* pattern = paint.Radial ? cairo_pattern_create_radial(0, 0, 0, 0, 0, 1)
                                            : cairo_pattern_create_linear(from.X, from.Y, to.X, to.Y);
    if (paint.Radial) {
        // A circle in the bounds' own proportions.
        const Vec2 size = bounds.Size();
        // The floor keeps the divisions below from dividing by zero when From and To coincide; the
        // 0.01 does the same for flat bounds.
        const float reach = std::max((paint.To - paint.From).Length(), 0.001f);
        cairo_matrix_t matrix;
        // A pattern matrix leads from the drawing to the pattern, so this is the inverse of
        // placing the circle: `from` goes to (0, 0), and a point reach * size.X to its right goes
        // to (1, 0), the rim of the unit circle.
        cairo_matrix_init(&matrix, 1 / (reach * std::max(size.X, 0.01f)), 0, 0,
                          1 / (reach * std::max(size.Y, 0.01f)), -from.X / (reach * std::max(size.X, 0.01f)),
                          -from.Y / (reach * std::max(size.Y, 0.01f)));
        cairo_pattern_set_matrix(pattern, &matrix);
    }
    for (const auto& [at, c] : paint.Stops)
        cairo_pattern_add_color_stop_rgba(pattern, at, c.R, c.G, c.B, c.A);
    cairo_set_source(cairo, pattern);
    // The context holds its own reference, so this gives up just ours.
    cairo_pattern_destroy(pattern);
}

// The pixels still belong to the surface and are gone once it is destroyed. No row stride is
// passed on: ARGB32 rows have four bytes a pixel and no padding. Whoever writes to them must mark
// the surface dirty afterwards.
Pixels PixelsOf(cairo_surface_t* surface) {
    cairo_surface_flush(surface);
    return {reinterpret_cast<uint32_t*>(cairo_image_surface_get_data(surface)),
            cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface)};
}

// Cairo keeps colours multiplied by their alpha: red at alpha 0.5 becomes 0x80800000. Clamping
// stops a value above 1 from running into the neighbouring byte.
uint32_t Premultiplied(Color c) {
    const auto byte = [](float v) { return uint32_t(std::clamp(v, 0.f, 1.f) * 255 + 0.5f); };
    return byte(c.A) << 24 | byte(c.R * c.A) << 16 | byte(c.G * c.A) << 8 | byte(c.B * c.A);
}

}  // namespace

Paint Paint::Ball(Color color, float contrast) {
    return {{{0.f, Lighter(color, contrast * 1.4f)}, {0.45f, color}, {1.f, Darker(color, contrast)}},
            {0.36f, 0.28f},
            {0.95f, 0.95f},
            true};
}

Paint Paint::Glow(Color color, float strength) {
    std::vector<Stop> stops;
    for (int i = 0; i <= 8; i++) {
        // Falls from 1 through 0.5 at the middle to 0, level at both ends, so that no rim shows.
        // Cairo blends straight between stops, hence nine of them to follow the curve. To lies
        // half a width from From, which ends the glow at the edge of the bounds.
        const float t = float(i) / 8, fall = (1 - t) * (1 - t) * (1 + 2 * t);
        stops.emplace_back(t, color.WithAlpha(color.A * strength * fall));
    }
    return {std::move(stops), {0.5f, 0.5f}, {1, 0.5f}, true};
}

Canvas::Canvas(Vec2 size, float scale)
    : _size(size),
      _scale(scale),
      _surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(std::ceil(size.X * scale)),
                                          int(std::ceil(size.Y * scale)))),
      _cairo(cairo_create(_surface)) {
    cairo_scale(_cairo, scale, scale);
    cairo_set_line_cap(_cairo, CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(_cairo, CAIRO_LINE_JOIN_ROUND);
}

Canvas::~Canvas() {
    cairo_destroy(_cairo);
    cairo_surface_destroy(_surface);
}

void Canvas::Fill(const Shape& shape, const Paint& paint) {
    Trace(_cairo, shape);
    SetPaint(_cairo, paint, shape.Bounds());
    cairo_fill(_cairo);
}

// The width passes through the matrix too, so on a slanted wall the line is slanted and scaled
// with the rest.
void Canvas::Stroke(const Shape& shape, Color color, float width) {
    Trace(_cairo, shape);
    SetColor(_cairo, color);
    cairo_set_line_width(_cairo, width);
    cairo_stroke(_cairo);
}

void Canvas::Form(const Shape& shape, const Paint& paint, const Finish& finish) {
    Group(finish, shape.Bounds(), [&] { Fill(shape, paint); });
}

// Runs `draw` on a separate image under the same matrix, lets `process` change its pixels, then
// lays it on what was there before. Calls may nest, since each keeps the context it replaced in
// `below`. `reach` is how far, in picture pixels, the effect spreads beyond the bounds.
void Canvas::Layer(const Rect& bounds, float reach, const std::function<void()>& draw,
                   const std::function<void(Pixels)>& process) {
    cairo_t* below = _cairo;
    cairo_matrix_t matrix;
    cairo_get_matrix(below, &matrix);

    // The part of the canvas that the bounds cover, with a margin for what reaches beyond the drawing.
    const double margin = std::ceil(reach * _scale) + 2;
    double left = 1e9, top = 1e9, right = -1e9, bottom = -1e9;
    // Under a turn or slant any corner may be the outermost, so all four are measured.
    for (const Vec2 corner : {Vec2{bounds.X, bounds.Y}, Vec2{bounds.Right(), bounds.Y},
                              Vec2{bounds.X, bounds.Top()}, Vec2{bounds.Right(), bounds.Top()}}) {
        double x = corner.X, y = corner.Y;
        cairo_matrix_transform_point(&matrix, &x, &y);
        left = std::min(left, x);
        top = std::min(top, y);
        right = std::max(right, x);
        bottom = std::max(bottom, y);
    }
    // Cuts the layer to the canvas plus two margins, because things just outside can still spread
    // into view. With 200 wide, scale 2 and reach 8 the margin is 18, and huge bounds shrink to
    // -36 up to 436. Whole numbers let the layer go back pixel on pixel.
    left = std::floor(std::max(left, -margin) - margin);
    top = std::floor(std::max(top, -margin) - margin);
    right = std::ceil(std::min<double>(right, _size.X * _scale + margin) + margin);
    bottom = std::ceil(std::min<double>(bottom, _size.Y * _scale + margin) + margin);
    // Nothing would be visible, so `draw` is not even called.
    if (right <= left || bottom <= top) return;

    cairo_surface_t* layer =
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(right - left), int(bottom - top));
    // Puts canvas pixel (left, top) at the layer's first pixel, so the old matrix can be used
    // unchanged.
    cairo_surface_set_device_offset(layer, -left, -top);
    _cairo = cairo_create(layer);
    cairo_set_matrix(_cairo, &matrix);
    cairo_set_line_cap(_cairo, CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(_cairo, CAIRO_LINE_JOIN_ROUND);
    draw();
    cairo_destroy(_cairo);
    _cairo = below;

    // The offset would count for a source as well and shift the layer a second time.
    cairo_surface_set_device_offset(layer, 0, 0);
    process(PixelsOf(layer));
    cairo_surface_mark_dirty(layer);
    cairo_save(below);
    // The layer is already in image pixels; the old matrix would scale it again. A clip set on
    // `below` still holds and cuts the finished result.
    cairo_identity_matrix(below);
    cairo_set_source_surface(below, layer, left, top);
    cairo_paint(below);
    cairo_restore(below);
    cairo_surface_destroy(layer);
}

void Canvas::Soft(const Shape& shape, const Paint& paint, float blur) {
    Layer(
        shape.Bounds(), blur * 2, [&] { Fill(shape, paint); },
        [&](Pixels pixels) { Blur(pixels, blur * _scale); });
}

void Canvas::CastShadow(const Shape& shape, float strength) {
    if (_shadows) Soft(shape, Rgb(0x1c2b4a, strength), 4);
}

// Bounds far larger than the picture stand for "anywhere"; Layer cuts them down to the canvas.
void Canvas::Group(const Finish& finish, const std::function<void()>& draw) {
    Group(finish, {-1e5f, -1e5f, 2e5f, 2e5f}, draw);
}

void Canvas::Group(const Finish& finish, const Rect& bounds, const std::function<void()>& draw) {
    Layer(bounds, finish.Reach(), draw, [&](Pixels pixels) { Apply(finish, pixels, _scale); });
}

// Cairo can only narrow a clip, so restoring the saved state is the way back, and clips within
// clips leave their common part.
void Canvas::Clip(const Shape& shape, const std::function<void()>& draw) {
    cairo_save(_cairo);
    Trace(_cairo, shape);
    cairo_clip(_cairo);
    draw();
    cairo_restore(_cairo);
}

// A point (x, y) lands at origin + x * right + y * down: with origin (100, 50), right (1, 0.5) and
// down (0, 1), (10, 20) comes to (110, 75). The two must not lie along one line or be zero, as
// cairo refuses a matrix it cannot invert.
void Canvas::On(Vec2 origin, Vec2 right, Vec2 down, const std::function<void()>& draw) {
    cairo_matrix_t matrix;
    cairo_matrix_init(&matrix, right.X, right.Y, down.X, down.Y, origin.X, origin.Y);
    cairo_save(_cairo);
    cairo_transform(_cairo, &matrix);
    draw();
    cairo_restore(_cairo);
}

// Since y runs down, positive degrees turn clockwise: 90 makes `right` point down the picture.
void Canvas::At(Vec2 origin, float scale, float degrees, const std::function<void()>& draw) {
    const float c = std::cos(degrees * 3.14159265f / 180) * scale,
                s = std::sin(degrees * 3.14159265f / 180) * scale;
    On(origin, {c, s}, {-s, c}, draw);
}

// Fades the drawing as a whole, so overlapping parts do not show through one another.
void Canvas::Faded(float alpha, const std::function<void()>& draw) {
    cairo_push_group(_cairo);
    draw();
    cairo_pop_group_to_source(_cairo);
    cairo_paint_with_alpha(_cairo, alpha);
}

void Canvas::Emoji(std::string_view character, Vec2 center, float size, float degrees) {
    // The font holds pictures of one size: take that as it is and scale it once, smoothly.
    constexpr int Strike = 109, Width = 136, Height = 128;
    cairo_surface_t* glyph = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, Width, Height);
    cairo_t* cairo = cairo_create(glyph);
    cairo_select_font_face(cairo, "Noto Color Emoji", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(cairo, Strike);
    const std::string text(character);
    cairo_text_extents_t extents;
    cairo_text_extents(cairo, text.c_str(), &extents);
    // Takes out the glyph's own bearing and centres it in the image. Rounding keeps it on whole
    // pixels, so it is not blurred before the one scaling.
    cairo_move_to(cairo, std::round(-extents.x_bearing + (Width - extents.width) / 2),
                  std::round(-extents.y_bearing + (Height - extents.height) / 2));
    cairo_show_text(cairo, text.c_str());
    cairo_destroy(cairo);

    At(center, size / Height, degrees, [&] {
        cairo_set_source_surface(_cairo, glyph, -Width / 2., -Height / 2.);
        cairo_pattern_set_filter(cairo_get_source(_cairo), CAIRO_FILTER_BEST);
        cairo_paint(_cairo);
    });
    cairo_surface_destroy(glyph);
}

void Canvas::Pixelwise(const Rect& area, const std::function<Color(Vec2)>& color) {
    // A whole layer for the area, so that clips and transforms hold for it too.
    const int width = std::max(1, int(std::ceil(area.Width * _scale)));
    const int height = std::max(1, int(std::ceil(area.Height * _scale)));
    cairo_surface_t* layer = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
    const Pixels pixels = PixelsOf(layer);
    // Samples the middle of each pixel: at scale 2 the first lies 0.25 inside the area's corner.
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
            pixels.Row(y)[x] = Premultiplied(
                color({area.X + (float(x) + 0.5f) / _scale, area.Y + (float(y) + 0.5f) / _scale}));
    cairo_surface_mark_dirty(layer);
    On(area.Min(), {1 / _scale, 0}, {0, 1 / _scale}, [&] {
        cairo_set_source_surface(_cairo, layer, 0, 0);
        cairo_paint(_cairo);
    });
    cairo_surface_destroy(layer);
}

void Canvas::Draw(const Canvas& picture, const Rect& area) {
    // Undoes the other canvas's scale as well: 100 wide at scale 2 is 200 pixels, and a factor of
    // 0.25 fits them into an area 50 wide.
    On(area.Min(), {area.Width / picture._size.X / picture._scale, 0},
       {0, area.Height / picture._size.Y / picture._scale}, [&] {
           cairo_set_source_surface(_cairo, picture._surface, 0, 0);
           cairo_pattern_set_filter(cairo_get_source(_cairo), CAIRO_FILTER_GOOD);
           cairo_paint(_cairo);
       });
}

// Counts pixels with alpha above 160 of 255; a shadow at the default strength of 0.34 reaches
// about 87. Right and bottom lie one past the last pixel. If nothing counts, width and height are
// 0.
Rect Canvas::Drawn() const {
    const Pixels pixels = PixelsOf(_surface);
    int left = pixels.Width, top = pixels.Height, right = 0, bottom = 0;
    for (int y = 0; y < pixels.Height; y++)
        for (int x = 0; x < pixels.Width; x++)
            if (pixels.Row(y)[x] >> 24 > 160) {
                left = std::min(left, x);
                right = std::max(right, x + 1);
                top = std::min(top, y);
                bottom = std::max(bottom, y + 1);
            }
    return {float(left) / _scale, float(top) / _scale, float(std::max(0, right - left)) / _scale,
            float(std::max(0, bottom - top)) / _scale};
}

void Canvas::Save(const std::string& path) const {
    cairo_surface_t* small =
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(std::ceil(_size.X)), int(std::ceil(_size.Y)));
    cairo_t* cairo = cairo_create(small);
    cairo_scale(cairo, 1 / _scale, 1 / _scale);
    cairo_set_source_surface(cairo, _surface, 0, 0);
    cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_GOOD);  // averages when it reduces
    cairo_paint(cairo);
    cairo_destroy(cairo);
    // The status is a plain value, so the surface can be freed before the throw.
    const cairo_status_t status = cairo_surface_write_to_png(small, path.c_str());
    cairo_surface_destroy(small);
    if (status != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error(path + ": " + cairo_status_to_string(status));
}

std::unique_ptr<Canvas> Canvas::Load(const std::string& path) {
    cairo_surface_t* surface = cairo_image_surface_create_from_png(path.c_str());
    const cairo_status_t status = cairo_surface_status(surface);
    if (status != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error(path + ": " + cairo_status_to_string(status));
    // Painting the file into a canvas of scale 1 keeps its size and gives ARGB32 pixels whatever
    // format the PNG was read as.
    auto canvas = std::make_unique<Canvas>(
        Vec2{float(cairo_image_surface_get_width(surface)), float(cairo_image_surface_get_height(surface))},
        1.f);
    cairo_set_source_surface(canvas->_cairo, surface, 0, 0);
    cairo_paint(canvas->_cairo);
    cairo_surface_destroy(surface);
    return canvas;
}

Shape Letters(std::string_view text, const char* font, float size, Vec2 center) {
    // A recording surface has no bounds: on others, letters that lie outside are left out.
    cairo_surface_t* surface = cairo_recording_surface_create(CAIRO_CONTENT_ALPHA, nullptr);
    cairo_t* cairo = cairo_create(surface);
    cairo_select_font_face(cairo, font, CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(cairo, size);
    cairo_text_path(cairo, std::string(text).c_str());
    cairo_path_t* path = cairo_copy_path(cairo);
    Shape shape;
    // An element is a header followed by its points, and the length counts both: a curve takes 4
    // entries, with its points at 1 to 3.
    for (int i = 0; i < path->num_data; i += path->data[i].header.length) {
        const cairo_path_data_t* data = &path->data[i];
        const auto point = [&](int n) { return Vec2{float(data[n].point.x), float(data[n].point.y)}; };
        switch (data->header.type) {
            case CAIRO_PATH_MOVE_TO:
                shape.Move(point(1));
                break;
            case CAIRO_PATH_LINE_TO:
                shape.Line(point(1));
                break;
            case CAIRO_PATH_CURVE_TO:
                shape.Curve(point(1), point(2), point(3));
                break;
            case CAIRO_PATH_CLOSE_PATH:
                shape.Close();
                break;
        }
    }
    cairo_path_destroy(path);
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);
    // Centres the outline's own bounds, so the text's start and baseline do not matter.
    return shape.Moved(center - shape.Bounds().Center());
}

}  // namespace art
