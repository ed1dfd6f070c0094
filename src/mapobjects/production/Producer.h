#pragma once

#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/records/Link.h"
#include "engine/Engine.h"
#include "engine/base/Time.h"
#include "engine/scene/Frame.h"
#include "location/objects/ISpeedUpUser.h"
#include "location/objects/MapObjectBase.h"
#include "net/records/Amounts.h"

namespace game {

// The entry of a type that the configuration may have forgotten. For use within the frame.
template <class T>
const T& EntryOrEmpty(const Link<T>& entry) {
    static const T none;
    return entry ? *entry.get() : none;
}

// What all map objects that make something over time have in common. They listen to the clock only while
// there is something to wait for, so that an idle one costs nothing.
class Producer : public ISpeedUpUser {
public:
    // When all that is under way will be done; the first of all dates when nothing is. It goes by what is
    // saved, since the location need not be loaded (MapObjectBase::Read). The reminder comes then.
    virtual DateTime WorkEnd() const = 0;
    // Gives up what was made and what is paid for, when the location is never loaded again.
    virtual std::vector<ResourceAmountModel> TakeAll() { return {}; }

    Listeners<>& OnSecondTickCallback() override { return _onSecondTickCallback; }
    Listeners<>& OnProductionComplete() override { return _onProductionComplete; }

protected:
    // Calling it again changes nothing.
    void StartTicking(const MapObjectBase& object, Listeners<>::Listener onSecond) {
        if (_ticking.IsEmpty())
            _ticking.Add(object.GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(), onSecond);
    }
    void StopTicking() { _ticking.Clear(); }
    bool IsTicking() const { return !_ticking.IsEmpty(); }

    // Remembers that the products were taken. A hurried tap after that was meant for them, and must neither
    // feed nor speed up what comes next.
    void Taken() { _taken = Engine::Frame().RealTime(); }
    bool IsJustTaken() const { return _taken >= 0 && Engine::Frame().RealTime() - _taken < HurriedTap; }

    OneListener<> _onSecondTickCallback;
    OneListener<> _onProductionComplete;

private:
    static constexpr double HurriedTap = 0.5;  // seconds

    Subscriptions _ticking;
    double _taken = -1;  // when, in real time
};

}  // namespace game
