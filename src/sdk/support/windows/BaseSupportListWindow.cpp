#include "sdk/support/windows/BaseSupportListWindow.h"

#include "engine/scene/Binder.h"

namespace KelvorinSDK {

void BaseSupportListWindow::Bind(engine::Binder& bind) {
    Window::Bind(bind);
    bind("_scrollView", _scrollView);
}

}  // namespace KelvorinSDK
