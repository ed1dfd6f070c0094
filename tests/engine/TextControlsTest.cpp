/*
 * Drives text fields, a dropdown and copied labels through simulated input and checks what the
 * user and the listeners would get. A test builds its objects from a JSON template, sends taps and
 * keys through the engine's input, lets frames pass, and then reads the controls. The events that
 * fields and dropdowns raise are gathered in one listener owned by the fixture. A field hears keys
 * only between the tap that focuses it and the end of its edit, so tests tap before they type.
 */
#include "engine/device/Device.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "tests/engine/UiFixture.h"

namespace engine {
namespace {

// Each text is followed by a bar, so one comparison checks both the contents and the number of
// calls: "nn|nn|" means two calls with "nn".
struct Listener : Tracked {
    void OnChange(const std::string& text) { Changes += text + "|"; }
    void OnEnd(const std::string& text) { Ended += text + "|"; }
    void OnChoice(int value) { Chosen.push_back(value); }

    std::string Changes, Ended;
    std::vector<int> Chosen;
};

class TextControlsTest : public UiTest {
protected:
    // The properties are spliced into the template as the value of "InputField", so they must be
    // one complete JSON object. They refer to the children by name, "text" for the label and
    // "hint" for the placeholder. The listener is added after the template is read, so it hears
    // nothing raised during the reading.
    SceneObject& MakeField(std::string_view properties) {
        SceneObject& canvas = Make(R"({"Canvas": {}, "children": [
            {"name": "field", "rect": {"size": [400, 60]}, "Image": {}, "InputField": )" +
                                   std::string(properties) +
                                   R"(, "children": [
                {"name": "text", "rect": {"anchor": "stretch"}, "Label": {"align": "left"}},
                {"name": "hint", "rect": {"anchor": "stretch"}, "Label": {"text": "..."}}]}]})");
        InputField& field = *canvas.FindChild("field")->Get<InputField>();
        field.VALUE_CHANGED.Add(on<&Listener::OnChange>(&listener));
        field.END_EDIT.Add(on<&Listener::OnEnd>(&listener));
        return field.Object();
    }
    // The frame after the input lets the field handle the text before the test looks at it.
    void Type(std::string_view text) {
        Engine::Input().Type(text);
        Step();
    }
    // The modifier goes down before the key and up after it, all ahead of a single frame, so the
    // order of the events decides what is held. This overload would hide the inherited ones that
    // tap objects, hence the using-declaration below it.
    void Tap(Key key, Key held = Key::None) {
        if (held != Key::None) Engine::Input().Push({.What = InputEvent::Kind::KeyDown, .Pressed = held});
        Engine::Input().Tap(key);
        if (held != Key::None) Engine::Input().Push({.What = InputEvent::Kind::KeyUp, .Pressed = held});
        Step();
    }
    using UiTest::Tap;

    Listener listener;
};

TEST_F(TextControlsTest, AFieldIsEditedByKeysWhileItIsSelected) {
    SceneObject& object = MakeField(R"({"label": "text", "placeholder": "hint"})");
    InputField& field = *object.Get<InputField>();
    EXPECT_TRUE(object.FindChild("hint")->IsActiveSelf());
    Type("unheard");
    Tap(object);
    // The hint gives way as soon as there is text, and the label shows the same string as the
    // field.
    Type("Ann\u00e9e \U0001F44D\U0001F3FD");
    EXPECT_FALSE(object.FindChild("hint")->IsActiveSelf());
    EXPECT_EQ(object.FindChild("text")->Get<Label>()->Text(), field.Text());

    Tap(Key::Backspace);  // one letter to the reader, eight bytes
    EXPECT_EQ(field.Text(), "Ann\u00e9e ");
    Tap(Key::Home);
    Tap(Key::Delete);
    Tap(Key::Right, Key::Shift);
    Tap(Key::Right, Key::Shift);
    Tap(Key::X, Key::Control);
    EXPECT_EQ(field.Text(), "\u00e9e ");
    EXPECT_EQ(Engine::Device().Clipboard(), "nn");
    // With everything selected, the paste replaces the text instead of adding to it, and the caret
    // ends behind the two pasted letters.
    Tap(Key::A, Key::Control);
    Tap(Key::V, Key::Control);
    EXPECT_EQ(field.Text(), "nn");
    EXPECT_EQ(field.Caret(), 2u);

    EXPECT_EQ(listener.Ended, "");
    Tap(Key::Enter);
    Type("unheard");
    EXPECT_EQ(listener.Ended, "nn|");

    // Hiding the window ends the edit too.
    Tap(object);
    EXPECT_TRUE(field.IsFocused());
    // No frame is stepped here: the edit must end within the call itself. The event comes although
    // the text has not changed since the last edit.
    object.SetActive(false);
    EXPECT_EQ(listener.Ended, "nn|nn|");
    EXPECT_FALSE(field.IsFocused());
}

TEST_F(TextControlsTest, QuickTapsSelectAWordThenEverything) {
    SceneObject& object =
        MakeField(R"({"label": "text", "value": "one twoandthree four", "focusColor": "#ff0000"})");
    InputField& field = *object.Get<InputField>();
    // The anchor stays where the selection began and may lie on either side of the caret, so the
    // range is taken from the smaller to the larger of them.
    const auto selected = [&] {
        const size_t anchor = field.SelectionAnchor(), caret = field.Caret();
        return field.Text().substr(std::min(anchor, caret),
                                   std::max(anchor, caret) - std::min(anchor, caret));
    };
    Tap(object);
    EXPECT_EQ(object.Get<Image>()->GetTint(), (Color{1, 0, 0, 1}));
    EXPECT_EQ(selected(), "");
    // The pause makes the next tap count as a first one again. The two quick taps that follow it
    // select the word under the tap, then the whole text.
    Step(40);
    Tap(object);
    EXPECT_EQ(selected(), "") << "too late for a double tap";
    Tap(object);
    EXPECT_EQ(selected(), "twoandthree");
    Tap(object);
    EXPECT_EQ(selected(), field.Text());
    // The selection is dropped as the caret goes to the start; with Shift, PageDown then extends
    // it from there to the end.
    Tap(Key::PageUp);
    EXPECT_EQ(field.Caret(), 0u);
    Tap(Key::PageDown, Key::Shift);
    EXPECT_EQ(selected(), field.Text());
    Tap(Key::Enter);
    EXPECT_EQ(object.Get<Image>()->GetTint(), Color());
}

TEST_F(TextControlsTest, TheKeyboardCoversTheScreenWhileTextIsEntered) {
    Engine::Device().ScreenKeyboard = 0.5f;
    SceneObject& first = MakeField(R"({"label": "text"})");
    SceneObject& second = Template::Copy(first, first.Parent());
    // A copy would otherwise lie exactly over the first field, and taps could not tell them apart.
    second.Rectangle()->SetAnchoredPosition({0, 200});
    const float half = float(Engine::Renderer().ScreenSize().Y) / 2;
    EXPECT_EQ(Engine::Input().KeyboardHeight(), 0);
    // Focus passes straight from one field to the other and back. The end of the old edit must not
    // put away the keyboard that the new one needs, so the height is checked after each change.
    for (const SceneObject* field : {&second, &first, &second}) {
        Tap(*field);
        EXPECT_EQ(Engine::Input().KeyboardHeight(), half);
    }
    Tap(Key::Enter);
    EXPECT_EQ(Engine::Input().KeyboardHeight(), 0);
}

TEST_F(TextControlsTest, AFieldForNumbersTakesNothingElse) {
    SceneObject& object = MakeField(R"({"label": "text", "content": "integer"})");
    Tap(object);
    // A minus is taken only at the start, so the letter and the last minus are dropped. The text
    // typed at once raises one event, not one for each character.
    Type("-1x2-");
    EXPECT_EQ(listener.Changes, "-12|");
    object.Get<InputField>()->SetTextSilently("7");
    EXPECT_EQ(listener.Changes, "-12|");
}

TEST_F(TextControlsTest, PastedTextIsCleanedAndCutToFit) {
    SceneObject& object = MakeField(R"({"label": "text", "maxLength": 6})");
    Tap(object);
    // A damaged byte, a tab, control characters, and an emoji of two characters where one fits in.
    Engine::Device().SetClipboard("a\xff\tb\x01\r\nc\U0001F44D\U0001F3FD");
    // The damaged byte becomes U+FFFD, the tab a space, and the control character and line break
    // vanish. That makes five characters; the emoji would bring them to seven, so it is left out
    // whole rather than cut in half.
    Tap(Key::V, Key::Control);
    EXPECT_EQ(object.Get<InputField>()->Text(), "a\ufffd bc");
    // The limit counts characters, not bytes: U+FFFD takes three bytes but one place, so a sixth
    // character still fits.
    Type("d");
    EXPECT_EQ(object.Get<InputField>()->Text(), "a\ufffd bcd");
}

TEST_F(TextControlsTest, ADropdownOffersItsOptions) {
    // Values count from zero, so 2 shows "three". The list's first child is the template for its
    // rows, and "cover" comes later in the tree in order to compete with the open list for taps.
    SceneObject& canvas = Make(R"({"Canvas": {}, "children": [
        {"name": "drop", "rect": {"size": [400, 60]}, "Image": {},
         "Dropdown": {"options": ["one", "two", "three"], "value": 2, "caption": "text", "list": "list", "item": "item"},
         "children": [
            {"name": "text", "rect": {"anchor": "stretch"}, "Label": {}},
            {"name": "list", "rect": {"anchor": "stretch-bottom", "pivot": [0.5, 1]}, "VerticalGroup": {},
             "ContentFitter": {"height": true}, "children": [
                {"name": "item", "rect": {"size": [300, 50]}, "Image": {}, "Label": {}}]}]},
        {"name": "cover", "rect": {"at": [0, -200], "size": [500, 300]}, "Image": {}}]})");
    SceneObject& object = *canvas.FindChild("drop");
    Dropdown& drop = *object.Get<Dropdown>();
    drop.VALUE_CHANGED.Add(on<&Listener::OnChoice>(&listener));
    const Label& caption = *object.FindChild("text")->Get<Label>();
    const SceneObject& list = *object.FindChild("list");
    EXPECT_EQ(caption.Text(), "three");

    Tap(object);
    Step();
    ASSERT_TRUE(drop.IsOpen());
    Tap(*list.Children()[2]);  // after the template; the list lies over what follows in the tree
    EXPECT_EQ(listener.Chosen, std::vector<int>{1});
    EXPECT_EQ(caption.Text(), "two");
    EXPECT_FALSE(drop.IsOpen());

    Tap(object);
    // Pressing elsewhere closes the list at once, before the release, and chooses nothing.
    Press({10, 10});
    EXPECT_FALSE(drop.IsOpen());
    Release({10, 10});
    EXPECT_EQ(listener.Chosen.size(), 1u);
}

TEST_F(TextControlsTest, ACopiedTextKeepsItsLooks) {
    SceneObject& label =
        Make(R"({"Label": {"text": "a", "size": 50, "align": "right", "color": "#ff0000"}})");
    // The text now differs from the template, so the copy must take the label's present state and
    // not what it was read from.
    label.Get<Label>()->SetText("b");
    const Label& copy = *Template::Copy(label, nullptr).Get<Label>();
    EXPECT_EQ(copy.Text(), "b");
    EXPECT_EQ(copy.Style(), label.Get<Label>()->Style());
}

}  // namespace
}  // namespace engine
