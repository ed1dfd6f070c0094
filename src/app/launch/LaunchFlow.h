#pragma once

#include <memory>
#include <utility>

#include "app/launch/LaunchProgress.h"
#include "core/actions/ActionBase.h"

namespace game {

// The steps from a fresh boot to play, in their order; LaunchSteps.h tells what each does.
class LaunchFlow : public ActionBase {
public:
    LaunchFlow(LaunchView& view, Delegate<void()> finalCallback)
        : ActionBase(finalCallback), _view(&view), _progressBar(view.ProgressBar()) {}

protected:
    bool Do() override;
    void OnComplete() override;

private:
    template <class Step, class... Values>
    void Then(Values&&... values) {
        AddAction(std::make_shared<Step>(std::forward<Values>(values)...));
    }

    Ref<LaunchView> _view;
    ProgressBar _progressBar;
};

}  // namespace game
