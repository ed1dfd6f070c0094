#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "sdk/support/overlay/Window.h"
#include "sdk/support/windows/ImagesScrollHelper.h"

namespace KelvorinSDK {

// A window over the others with a button that closes it.
class ClosableWindow : public Window {
public:
    void Open() override;

    void Bind(engine::Binder& bind) override;
    void OnCreate() override;

private:
    engine::Ref<engine::Button> _closeButton;
};

// Says what went wrong.
class NotificationWindow : public ClosableWindow {
public:
    // Chooses the text by the status of an HTTP answer, 0 when there was none, or by an error code of the
    // server's own, whose message is then shown as it is.
    void SetData(int64_t code, const std::string& message);

    void Bind(engine::Binder& bind) override;

private:
    engine::Ref<engine::Label> _text;
};

// Shows pictures as large as the screen allows.
class ImageWindow : public ClosableWindow {
public:
    void SetSprites(const Sprites& sprites, int page) { _imagesScrollHelper->SetData(sprites, page); }

    void Bind(engine::Binder& bind) override;

private:
    engine::Ref<ImagesScrollHelper> _imagesScrollHelper;
};

}  // namespace KelvorinSDK
