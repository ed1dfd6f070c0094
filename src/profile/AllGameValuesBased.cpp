/*
 * Ties the view of one value to the four events of the shared handler, and unties it again.
 */
#include "profile/AllGameValuesBased.h"

namespace game {

void AllGameValuesBased::OnInitialize() {
    _subscriptions.Add(_values.Changed(), on<&AllGameValuesBased::ValueChanged>(this));
    _subscriptions.Add(_values.UIChanged(), on<&AllGameValuesBased::UIValueChanged>(this));
    _subscriptions.Add(_values.OnResourceAdded(), on<&AllGameValuesBased::ValueAdded>(this));
    _subscriptions.Add(_values.OnResourceRemoved(), on<&AllGameValuesBased::ValueRemoved>(this));
    // Gives both events a first value, so that listeners who come before any change hear the
    // current one.
    _changed.Invoke(Value());
    _uiChanged.Invoke(UIValue());
}

void AllGameValuesBased::Dispose() {
    // The callbacks point to this object, so they must go before it does.
    _subscriptions.Clear();
}

}  // namespace game
