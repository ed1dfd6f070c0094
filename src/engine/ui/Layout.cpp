/*
 * Sizes and places the rectangles of groups and fitted objects, redoing only what is marked as
 * changed. A change sets Here on its rectangle and Below on the ancestors; a run descends through
 * marked rectangles, settles groups and fitters that no group above has placed, and clears the
 * marks. Settling fills _wantedSize along an axis before the groups' Arrange reads it, so that
 * order must hold.
 */
#include "engine/ui/Layout.h"

#include <algorithm>

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void ReadValue(const Json& json, Edges& value) {
    // The Rect only carries four numbers in the order of the template: its Width is the right edge
    // and its Height the top one, not sizes.
    Rect numbers{value.Left, value.Bottom, value.Right, value.Top};
    ReadValue(json, numbers);
    value = {numbers.X, numbers.Y, numbers.Width, numbers.Height};
}

// One run over a rectangle and what is below it. A group and the groups among its children, and theirs,
// depend on one another both ways: sizes are measured from the innermost outwards, then given out from
// the outermost inwards; first all widths, then all heights.
class LayoutPass {
public:
    // Lays out the rectangle and what is below it. `placed`: the group above has just placed the rectangle,
    // and with it all that depends on that.
    static void Run(UiRect& rect, bool placed);
    // The same for the way from the top of the tree down to the rectangle. True when that placed it.
    static bool RunAbove(UiRect& rect);

private:
    // The enabled layout components of one object, looked up afresh on each use. Should there be
    // several of a kind, the last one counts.
    struct Parts {
        explicit Parts(const UiRect& rect);
        float ContentSize(Axis axis) const;

        LayoutGroup* Group = nullptr;
        const LayoutElement* Element = nullptr;
        const ContentFitter* Fitter = nullptr;
        const SceneObject& Object;
    };

    static void Settle(UiRect& top);
    static void Measure(UiRect& rect, Axis axis);
    static void GiveOut(UiRect& rect, Axis axis);
};

LayoutPass::Parts::Parts(const UiRect& rect) : Object(rect.Object()) {
    for (const auto& component : Object.Components()) {
        if (!component->Has(Component::Layout) || !component->IsEnabled()) continue;
        if (auto* group = dynamic_cast<LayoutGroup*>(component.get())) Group = group;
        if (auto* element = dynamic_cast<const LayoutElement*>(component.get())) Element = element;
        if (auto* fitter = dynamic_cast<const ContentFitter*>(component.get())) Fitter = fitter;
    }
}

float LayoutPass::Parts::ContentSize(Axis axis) const {
    float size = 0;
    for (const auto& component : Object.Components()) {
        if (!component->Has(Component::Layout) || !component->IsEnabled()) continue;
        // The largest content wins: a text of 80 beside a group of 120 gives 120. The cast to a
        // reference throws if a component has the Layout flag without being a LayoutPart.
        size = std::max(size, dynamic_cast<const LayoutPart&>(*component).ContentSize(axis));
    }
    return size;
}

void LayoutPass::Run(UiRect& rect, bool placed) {
    if (rect._layout == UiRect::Clean) return;
    const Parts parts(rect);
    // A rectangle placed by a group was already measured and arranged when that group was settled,
    // so settling it again would be wasted.
    if (!placed && (parts.Group || parts.Fitter)) Settle(rect);
    for (const auto& child : rect.Object().Children()) {
        if (child->IsActiveSelf()) Run(*child->Rectangle(), parts.Group != nullptr);
    }
    // Cleared only after the children are done, because Measure and GiveOut skip clean rectangles.
    rect._layout = UiRect::Clean;
}

bool LayoutPass::RunAbove(UiRect& rect) {
    const SceneObject* parent = rect.Object().Parent();
    if (!parent || !parent->Rectangle()) return false;
    UiRect& above = *parent->Rectangle();
    // The recursion comes first, so the outermost ancestor is settled before those inside it.
    // Marks stay set here, as other branches below these ancestors may still wait for their run.
    const bool placed = RunAbove(above);
    const Parts parts(above);
    if (!placed && above._layout != UiRect::Clean && (parts.Group || parts.Fitter)) Settle(above);
    return parts.Group != nullptr;
}

void LayoutPass::Settle(UiRect& top) {
    for (const Axis axis : {Axis::X, Axis::Y}) {
        Measure(top, axis);
        const Parts parts(top);
        if (parts.Fitter && parts.Fitter->Fits(axis)) {
            Vec2 delta = top._sizeDelta;
            // The delta changes by the difference, which also works with stretched anchors: size
            // 300, wanted 250 and delta -20 give -70. The anchored position is read before the
            // change and handed to Place after it.
            along(axis, delta) += along(axis, top._wantedSize) - along(axis, top._size);
            const Vec2 position = top.AnchoredPosition();
            top._sizeDelta = delta;
            top.Place(position);
        }
        // Comes after the fitting, as Arrange shares out the size that the rectangle has by then.
        GiveOut(top, axis);
    }
}

void LayoutPass::Measure(UiRect& rect, Axis axis) {
    if (rect._layout == UiRect::Clean) return;  // the last answer holds
    const Parts parts(rect);
    if (parts.Group) {
        for (const LayoutGroup::Item& item : parts.Group->Items())
            Measure(*item.Rectangle, axis);
    }
    // Later rules override earlier ones: given size, fitted content, preferred size, then the
    // minimum as a floor. Given 100, content 140, preferred -1 and minimum 160 lead to 160. A
    // negative minimum changes nothing.
    float wanted = along(axis, rect._givenSize);
    if (parts.Fitter && parts.Fitter->Fits(axis)) wanted = parts.ContentSize(axis);
    if (parts.Element) {
        const float preferred = along(axis, parts.Element->PreferredSize());
        if (preferred >= 0) wanted = preferred;
        wanted = std::max(wanted, along(axis, parts.Element->MinSize()));
    }
    along(axis, rect._wantedSize) = wanted;
}

void LayoutPass::GiveOut(UiRect& rect, Axis axis) {
    if (rect._layout == UiRect::Clean) return;
    const Parts parts(rect);
    // The descent ends at an object without a group; groups further down are settled on their own
    // when Run reaches them.
    if (!parts.Group) return;
    parts.Group->Arrange(axis);
    for (const LayoutGroup::Item& item : parts.Group->Items())
        GiveOut(*item.Rectangle, axis);
}

void UiRect::MarkLayout() {
    if (_layout & Here) return;
    _layout |= Here;
    for (const SceneObject* object = Object()._parent; object && object->_rectangle;
         object = object->_parent) {
        // An ancestor that already has Below is taken to have marked those above it, so repeated
        // changes do not climb the whole tree.
        if (object->_rectangle->_layout & Below) return;
        object->_rectangle->_layout |= Below;
    }
}

void UiRect::UpdateLayout() {
    const SceneObject* object = &Object();
    // Looks for a mark here or on an ancestor, since a change further up can move this rectangle
    // too. If all are clean there is nothing to do.
    while (object && object->_rectangle && object->_rectangle->_layout == Clean)
        object = object->_parent;
    if (!object || !object->_rectangle) return;
    const bool placed = LayoutPass::RunAbove(*this);
    LayoutPass::Run(*this, placed);
}

// --- what an object asks for ---

void LayoutElement::Bind(Binder& bind) {
    bind("ignore", _ignored)("keepsPlace", _keepsPlace);
    bind("size", _preferred)("min", _min)("flexible", _flexible);
}

template <class T>
void LayoutElement::Set(T& field, T value) {
    // An equal value leaves the marks alone, so setting the same size every frame costs no new
    // layout.
    if (field == value) return;
    field = value;
    if (UiRect* rect = Object().Rectangle()) rect->MarkLayout();
}

void LayoutElement::SetIgnored(bool ignored) {
    Set(_ignored, ignored);
}
void LayoutElement::SetPreferredSize(Vec2 size) {
    Set(_preferred, size);
}

void ContentFitter::Bind(Binder& bind) {
    bind("width", _width)("height", _height);
}

// --- groups ---

void LayoutGroup::Bind(Binder& bind) {
    bind("padding", _padding)("align", _alignment);
}

void LayoutGroup::SetAlignment(Alignment alignment) {
    _alignment = alignment;
    Changed();
}

void LayoutGroup::Changed() {
    if (UiRect* rect = Object().Rectangle()) rect->MarkLayout();
}

std::vector<LayoutGroup::Item> LayoutGroup::Items() const {
    std::vector<Item> items;
    for (const auto& child : Object().Children()) {
        const auto* element = child->Get<LayoutElement>();
        // A child that is switched off still counts if its element keeps the place; an ignored one
        // is left out either way.
        if (!child->IsActiveSelf() && !(element && element->KeepsPlace())) continue;
        if (!element || !element->IsIgnored()) items.push_back({child->Rectangle(), element});
    }
    return items;
}

float LayoutGroup::Item::Wanted(Axis axis) const {
    return along(axis, Rectangle->_wantedSize);
}
float LayoutGroup::Item::Min(Axis axis) const {
    const float min = Element ? along(axis, Element->MinSize()) : -1;
    // Without a minimum the child counts as unable to shrink, so it adds nothing to the spare room
    // in LinearGroup::Arrange.
    return min >= 0 ? min : Wanted(axis);
}
float LayoutGroup::Item::Flexible(Axis axis) const {
    return Element ? along(axis, Element->Flexible()) : 0;
}

void LayoutGroup::Item::Place(Axis axis, float start, float size) const {
    UiRect& rect = *Rectangle;
    const float edge = axis == Axis::X ? 0 : 1;  // widths hang on the left, heights on the top
    // With both anchors on one edge, the size delta is the size itself.
    along(axis, rect._anchorMin) = along(axis, rect._anchorMax) = edge;
    along(axis, rect._sizeDelta) = size;
    const Vec2 parent = rect.Object().Parent()->Rectangle()->Size();
    Vec2 position = rect.AnchoredPosition();
    // Turns the distance from the lower left corner into one from anchor to pivot. For a height of
    // 50 at 150 in a parent of 200 with pivot 0.5: 150 + 25 - 200 = -25.
    along(axis, position) = start + size * along(axis, rect._pivot) - edge * along(axis, parent);
    rect.Place(position);
}

void LinearGroup::Bind(Binder& bind) {
    LayoutGroup::Bind(bind);
    bind("spacing", _spacing)("stretch", _stretch);
}

float LinearGroup::ContentSize(Axis axis) const {
    float sum = 0, largest = 0;
    const std::vector<Item> items = Items();
    for (const Item& item : items) {
        sum += item.Wanted(axis);
        largest = std::max(largest, item.Wanted(axis));
    }
    // The check matters because size() is unsigned and 0 - 1 would wrap to a huge number of gaps.
    if (!items.empty()) sum += _spacing * float(items.size() - 1);
    return _padding.Total(axis) + (axis == _axis ? sum : largest);
}

void LinearGroup::Arrange(Axis axis) {
    const std::vector<Item> items = Items();
    const float inner = along(axis, Object().Rectangle()->Size()) - _padding.Total(axis);
    const float start = _padding.Before(axis);
    const float alignment = along(axis, _alignment);
    if (axis != _axis) {
        for (const Item& item : items) {
            // Across the group's direction nothing is shared: a flexible child takes the whole
            // inner size, whatever its share.
            const float size = _stretch || item.Flexible(axis) > 0 ? inner : item.Wanted(axis);
            item.Place(axis, start + (inner - size) * alignment, size);
        }
        return;
    }

    float room = inner - (ContentSize(axis) - _padding.Total(axis));
    float shares = 0, spare = 0;
    for (const Item& item : items) {
        shares += item.Flexible(axis);
        spare += item.Wanted(axis) - item.Min(axis);
    }
    // Room that is left over goes to the flexible children; room that lacks is taken from those that
    // can do with less.
    const float grow = room > 0 && shares > 0 ? room / shares : 0;
    // Each child gives up the same fraction of what it can spare. Two children of 100 with
    // minimums 60 and 40 in a room of 150 lack 50 of 100 spare, so shrink is 0.5 and they become
    // 80 and 70. The limit of 1 keeps them from going below their minimums.
    const float shrink = room < 0 && spare > 0 ? std::min(1.f, -room / spare) : 0;
    // What remains is placed by the alignment; it is negative when the children overflow even at
    // their minimums.
    room -= grow * shares - shrink * spare;

    // The first child is the leftmost or the topmost.
    const bool down = axis == Axis::Y;
    // Going down, this is the upper edge of the first child. With inner 200, room 40, alignment
    // 0.5 and no padding it is 180, which leaves 20 above and below.
    float at = down ? start + inner - room * (1 - alignment) : start + room * alignment;
    for (const Item& item : items) {
        const float size =
            item.Wanted(axis) + grow * item.Flexible(axis) - shrink * (item.Wanted(axis) - item.Min(axis));
        item.Place(axis, down ? at - size : at, size);
        at += down ? -size - _spacing : size + _spacing;
    }
}

void GridGroup::Bind(Binder& bind) {
    LayoutGroup::Bind(bind);
    bind("cell", _cellSize)("spacing", _spacing)("columns", _columns);
}

int GridGroup::Columns(size_t cells) const {
    const float inner = Object().Rectangle()->Size().X - _padding.Total(Axis::X);
    // The last column needs no gap after it, so one spacing is added to the width: inner 320, cell
    // 100 and spacing 10 give 330 / 110 = 3. The 0.01 absorbs rounding, and the lower limit avoids
    // dividing by zero.
    const int fitting = int((inner + _spacing.X + 0.01f) / std::max(_cellSize.X + _spacing.X, 1.f));
    // At least 1 even without cells, since callers divide by the result.
    return std::clamp(_columns > 0 ? _columns : fitting, 1, std::max(1, int(cells)));
}

float GridGroup::ContentSize(Axis axis) const {
    const int cells = int(Items().size());
    const int columns = Columns(size_t(cells));
    // Rows are rounded up: 7 cells in 3 columns make (7 + 2) / 3 = 3.
    const int count = axis == Axis::X ? std::min(columns, cells) : (cells + columns - 1) / columns;
    const float spacing = along(axis, _spacing);
    // Without cells the sum would be minus one spacing, hence the floor of 0.
    return _padding.Total(axis) + std::max(0.f, float(count) * (along(axis, _cellSize) + spacing) - spacing);
}

void GridGroup::Arrange(Axis axis) {
    const std::vector<Item> items = Items();
    const int columns = Columns(items.size());
    const float room = along(axis, Object().Rectangle()->Size()) - ContentSize(axis);
    const float size = along(axis, _cellSize);
    const float step = size + along(axis, _spacing);
    for (int i = 0; i < int(items.size()); ++i) {
        const int row = i / columns;
        // Rows count from the top while Place wants the lower edge, so heights are subtracted.
        // With height 320, cell 100, spacing 10, two rows aligned to the top and no padding, the
        // rows start at 220 and 110.
        const float start = axis == Axis::X ? _padding.Left + room * _alignment.X + step * float(i % columns)
                                            : Object().Rectangle()->Size().Y - _padding.Top -
                                                  room * (1 - _alignment.Y) - step * float(row) - size;
        items[size_t(i)].Place(axis, start, size);
    }
}

}  // namespace engine
