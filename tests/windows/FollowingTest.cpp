// What a window shows is true: whatever has happened while it was open, opened anew it would look the same.
#include <functional>
#include <map>
#include <regex>
#include <set>

#include "content/viewer/Stage.h"
#include "core/device/Defines.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "windows/PaymentFixture.h"

namespace game {
namespace {

// Compares what a window shows after changes made while it is open with what the same window shows
// when opened anew. Open brings up one window, lets time pass and has Add walk its object tree
// into a Look, and Difference then sets two Looks against each other. The test opens each window
// type several times with the same data object, and the order counts: the first opening uses up
// what is new, and the next two find out what changes by itself.
class FollowingTest : public PaymentTest {
protected:
    ~FollowingTest() override { Defines::TIME_CHEAT = false; }  // which a sample turns on

    using Look = std::map<std::string, int>;  // how often each is seen

    // A hidden object, or one whose group has alpha 0, is left out with all its children. Times
    // become "-", because the clock moves on between two openings: "Ends in 2h 15m" is kept as
    // "Ends in -".
    static void Add(const SceneObject& object, Look& look) {
        static const std::regex time(R"(\d+([dhms]|:\d\d)( \d+[hms])?)");
        const auto* group = object.Get<CanvasGroup>();
        if (!object.IsActive() || (group && group->Alpha() == 0)) return;
        std::string seen = object.Name();
        if (const auto* label = object.Get<Label>())
            seen += " " + std::regex_replace(label->Text(), time, "-");
        if (const auto* image = object.Get<Image>(); image && image->GetSprite())
            seen += " [" + image->GetSprite()->Name + "]";
        if (const auto* control = object.Get<Control>(); control && !control->IsInteractable())
            seen += " off";
        ++look[seen];
        for (const auto& child : object.Children())
            Add(*child, look);
    }
    // The result is empty when the window is no longer the current one at the end. An empty
    // function skips the second rest, whereas one that does nothing still gets it.
    Look Open(WindowType type, const std::shared_ptr<WindowData>& data,
              const std::function<void()>& meanwhile) {
        Windows().CloseAll();
        Windows().ClearQueue();
        Windows().ForceOpen(type, data);
        Rest();
        if (meanwhile) {
            meanwhile();
            Rest();
        }
        Look look;
        if (Windows().CurrentType() == type) Add(Windows().Provider().TryGet(type)->View().Object(), look);
        return look;
    }
    void Rest() {
        for (int i = 0; i < 30; ++i)
            game.Step(Duration::Milliseconds(50));
    }
    static int Total(const Look& look) {
        int total = 0;
        for (const auto& [seen, count] : look)
            total += count;
        return total;
    }
    // Works in one direction: {a: 2, b: 1} against {a: 1, b: 1, c: 4} gives only a, since c is
    // missing from the first.
    static std::set<std::string> Difference(const Look& one, const Look& other) {
        std::set<std::string> result;
        for (const auto& [seen, count] : one)
            if (const auto same = other.find(seen); same == other.end() || same->second != count)
                result.insert(seen);
        return result;
    }
};

TEST_F(FollowingTest, AnOpenWindowShowsEveryChange) {
    const auto give = [&](int amount) {
        for (const GameValue value : ValuesOf<GameValue>())
            if (value >= GameValue::Resource_1001 && value <= GameValue::Resource_5012)
                Values().Add(value, amount, true);
    };
    give(3);
    for (const WindowType type : ValuesOf<WindowType>()) {
        const std::string name(NameOf(type));
        if (!Engine::Assets().Has<Template>("GameConfiguration/Windows/Renovation/" + name)) continue;
        const std::shared_ptr<WindowData> data = Samples::For(type, Managers());
        Open(type, data, {});  // now nothing in it is new
        // The first of these rests twice as long as the second, so entries that differ between
        // them change with time alone. Their kinds may differ, but not the total.
        const Look idle = Open(type, data, [] {}), before = Open(type, data, {});
        if (!idle.empty() && !before.empty()) {
            EXPECT_EQ(Total(before), Total(idle)) << name << " shows more each time that it is opened";
        }
        const Look open = Open(type, data, [&] {
            give(1);
            game.Step(Duration::Minutes(10));
        });
        const Look anew = Open(type, data, {});
        if (open.empty()) continue;  // it has closed by itself
        const auto always = Difference(before, idle);
        // Starts from the new opening, so a label that should now read 4 but still reads 3 is
        // reported as the missing 4.
        for (const std::string& seen : Difference(anew, open))
            if (!always.contains(seen)) ADD_FAILURE() << name << " doesn't show: " << seen;
    }
}

}  // namespace
}  // namespace game
