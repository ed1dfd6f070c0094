/*
 * Runs changes of values over time, one step per frame. Tweens::Step adds the frame's delta to the
 * time of each running state and calls Advance, which finishes the passes that lie behind, places
 * the motion or the parts of a sequence, and calls the callbacks. Tween and TweenSequence hold
 * just a handle and look the state up for each request. Tweens owns a state until Take moves it
 * into a sequence, which drives it from then on. Ending only marks a state; its memory is freed at
 * the close of a step, so code still on the stack can use it.
 */
#include "engine/tween/Tweens.h"

#include <algorithm>
#include <array>
#include <limits>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"

namespace engine {
namespace {

// Sums of frame times miss a round number by less than this.
constexpr double Tolerance = 1e-5;

// Indexes TweenState::Callbacks, with NoticeCount as the size of the array. Tween::Listen takes it
// as an int, because the header cannot name an enum of this unnamed namespace.
enum Notice { Update, Step, Completion, End, Pausing, NoticeCount };

}  // namespace

struct TweenState final : Tracked {
    // A tween within a sequence, and where it stands on the sequence's line of time.
    struct Part {
        double Start;
        // Fixed when the part is added, from its length at that moment; a delay or repeat set on
        // the part afterwards does not move it.
        double End;
        std::unique_ptr<TweenState> Tween;
    };

    Handle Target;
    std::unique_ptr<Tweens::Motion> Motion;  // none for a delay and for a sequence
    std::vector<Part> Parts;                 // by their starts
    std::array<Tween::Callback, NoticeCount> Callbacks;

    double Delay = 0;
    double Seconds = 0;  // of one pass
    int Passes = 1;
    Loop Looping = Loop::Restart;
    Ease Easing = DefaultEase;
    bool Unscaled = false;

    double Time = 0;       // since it was made, or since its start in a sequence
    // Its parity gives the direction of a yoyo: the pass runs backwards while this is odd.
    int64_t Pass = 0;      // those that are done
    double Position = 0;   // of a sequence, within the pass
    double LastStart = 0;  // of what was appended last
    int64_t MadeInFrame = 0;
    bool Paused = false;
    // Stays set through Reset, so a pass that starts over reuses the start value that was read the
    // first time.
    bool Begun = false;
    bool Nested = false;
    bool Completing = false;
    bool Done = false;   // has reached its end; a sequence that starts over sets it back
    bool Ended = false;  // for good; its memory goes after the step

    // With the empty handle as target there is no owner to lose, so such a tween never counts as
    // an orphan.
    bool IsOrphan() const { return Target != Handle() && !Tracked::Find(Target); }
    double Length() const {
        return Passes < 0 ? std::numeric_limits<double>::infinity() : Delay + Seconds * Passes;
    }

    void Retire() {
        Done = Ended = true;
        Expire();
    }

    void Notify(Notice notice) {
        // A callback has a guard of its own, so one that throws leaves the tween running, while a
        // throw from the motion gets out to Step, which retires the tween.
        if (Callbacks[notice] && !IsOrphan()) guarded("tween", Callbacks[notice]);
    }

    void Place(double progress, bool notify) {
        if (IsOrphan()) return;
        // A motion gets the eased value as it is. For a sequence the ease bends the time of its
        // parts: progress 0.5 eased to 0.25 in a sequence of 4 seconds puts them at second 1.
        const float eased = Apply(Easing, float(progress));
        if (Motion) Motion->Place(Tracked::Find(Target), eased);
        if (!Parts.empty()) PlaceParts(std::clamp(double(eased), 0.0, 1.0) * Seconds, notify);
        if (notify) Notify(Update);
    }

    // Brings the tween to a moment of its line of time. Callbacks may do anything to it meanwhile, except
    // free it.
    void Advance(double time, bool notify) {
        if (IsOrphan()) {
            Done = true;
            return;
        }
        Time = time;
        const double local = time - Delay;
        if (local < 0) return;
        if (!Begun) {
            Begun = true;
            if (Motion) Motion->Begin(Tracked::Find(Target));
        }
        const bool ends = time >= Length() - Tolerance;
        int64_t pass = Passes;
        // The number of passes that should be done by now. With passes of 0.1 seconds, a local
        // time of 0.299999 counts as 3 thanks to the tolerance. Without any length, only an
        // endless tween gets here, and it does one pass per step.
        if (!ends) pass = Seconds > 0 ? int64_t((local + Tolerance) / Seconds) : Pass + 1;
        // Without an end, passes that fell into a long gap are not made up for.
        if (Passes < 0) Pass = std::max(Pass, pass - 1);
        // Each pass that is done gets placed at its exact end, even if several fall into one
        // frame. Ended is checked after the callbacks, since they may have killed the tween.
        while (Pass < pass) {
            Place(IsBackwards() ? 0 : 1, notify);
            if (Ended) return;
            ++Pass;
            const bool last = ends && Pass == pass;
            // Comes before the callbacks, so that IsRunning is already false in them and a Kill
            // from there does not call OnEnd a second time.
            if (last) Finish();
            if (notify) Notify(Step);
            if (last && notify) Notify(Completion);
            if (last) Notify(End);
            if (last || Ended) return;
            if (Looping == Loop::Restart) Rewind();
        }
        // This can also lower Pass, when a sequence that runs backwards brings its part to an
        // earlier pass.
        Pass = pass;
        // With passes of 0.5 seconds, a local time of 1.2 gives 2 passes done and progress 0.4.
        // The clamp catches a value just below 0, which the tolerance above can cause.
        const double progress = Seconds > 0 ? std::clamp(local / Seconds - double(pass), 0.0, 1.0) : 0;
        Place(IsBackwards() ? 1 - progress : progress, notify);
    }

    // Puts everything back to where the pass began, without any callbacks.
    void Rewind() {
        // Last part first: if one part moved a value from 0 to 10 and the next from 10 to 20, the
        // value goes back to 10 and then to 0. The other order would leave it at 10.
        for (size_t i = Parts.size(); i-- > 0;)
            Parts[i].Tween->Reset();
        Position = 0;
    }

    void Reset() {
        // A part that has not begun has changed nothing and knows no start value that it could go
        // back to.
        if (Ended || !Begun) return;
        Rewind();
        if (Motion && !IsOrphan()) Motion->Place(Tracked::Find(Target), 0);
        Done = false;
        Pass = 0;
        Time = 0;
    }

    void Kill() {
        if (Ended) return;
        // Read before Retire sets Done. A part that has already finished must not stop its motion
        // or call OnEnd again.
        const bool running = !Done;
        Retire();
        for (const Part& part : Parts)
            part.Tween->Kill();
        if (!running) return;
        if (Begun && Motion && !IsOrphan()) Motion->Stop(Tracked::Find(Target));
        Notify(End);
    }

    void Complete(bool notify) {
        // Completing keeps a callback that asks for completion again from entering Advance a
        // second time.
        if (Ended || Completing) return;
        if (Passes < 0) return Kill();
        Completing = true;
        Advance(Length(), notify);
        // Finish leaves a nested tween open to start over; one that was completed by request is
        // ended for good.
        Retire();
    }

private:
    bool IsBackwards() const { return Looping == Loop::Yoyo && Pass % 2 == 1; }

    // A tween within a sequence stays, since the sequence may start over.
    void Finish() {
        Done = true;
        if (!Nested) Retire();
    }

    void PlaceParts(double to, bool notify) {
        // Backwards, parts are undone without notices, the latest first. Going from 2 to 0.5 with
        // parts at 0 to 1 and 1 to 2 resets the second and places the first at 0.5.
        if (to < Position) {
            for (size_t i = Parts.size(); i-- > 0;) {
                const Part& part = Parts[i];
                if (to <= part.Start) {
                    part.Tween->Reset();
                } else if (to < part.End && !part.Tween->Ended) {
                    part.Tween->Done = false;
                    part.Tween->Advance(to - part.Start, false);
                }
            }
            Position = to;
            return;
        }
        // From one start or end to the next, so that also after a long frame everything happens in its order.
        while (true) {
            // With parts at 0 to 1 and 1 to 2, a move from 0.9 to 1.3 stops at 1, where the first
            // ends and the second begins, and then at 1.3. The body runs even if nothing moves,
            // which lets a call at time 0 happen.
            double next = to;
            for (const Part& part : Parts) {
                if (part.Start > Position) next = std::min(next, part.Start);
                if (part.End > Position) next = std::min(next, part.End);
            }
            Position = next;
            // By index, since a callback may add parts and so move the vector's elements. Stopping
            // at the first later start relies on the order that Add keeps.
            for (size_t i = 0; i < Parts.size() && Parts[i].Start <= next; ++i) {
                TweenState& tween = *Parts[i].Tween;
                if (tween.Done) continue;
                tween.Advance(next >= Parts[i].End ? tween.Length() : next - Parts[i].Start, notify);
                if (Ended) return;
            }
            if (next >= to) return;
        }
    }
};

// --- Tween ---

TweenState* Tween::Find() const {
    return static_cast<TweenState*>(Tracked::Find(_state));
}

Tween& Tween::With(Ease ease) {
    if (TweenState* state = Find()) state->Easing = ease;
    return *this;
}

Tween& Tween::After(float seconds) {
    if (TweenState* state = Find()) state->Delay = std::max(seconds, 0.0f);
    return *this;
}

Tween& Tween::Unscaled() {
    if (TweenState* state = Find()) state->Unscaled = true;
    return *this;
}

Tween& Tween::Repeat(int passes, Loop loop) {
    if (TweenState* state = Find()) {
        // 0 becomes a single pass, and any negative number means no end.
        state->Passes = passes < 0 ? -1 : std::max(passes, 1);
        state->Looping = loop;
    }
    return *this;
}

Tween& Tween::Listen(int notice, Callback callback) {
    if (TweenState* state = Find()) state->Callbacks[size_t(notice)] = std::move(callback);
    return *this;
}

Tween& Tween::OnUpdate(Callback callback) {
    return Listen(Update, std::move(callback));
}
Tween& Tween::OnStep(Callback callback) {
    return Listen(Step, std::move(callback));
}
Tween& Tween::OnComplete(Callback callback) {
    return Listen(Completion, std::move(callback));
}
Tween& Tween::OnEnd(Callback callback) {
    return Listen(End, std::move(callback));
}
Tween& Tween::OnPause(Callback callback) {
    return Listen(Pausing, std::move(callback));
}

bool Tween::IsRunning() const {
    const TweenState* state = Find();
    return state && !state->Done && !state->IsOrphan();
}

void Tween::Pause() {
    TweenState* state = Find();
    if (!state || state->Paused) return;
    // Advance does not look at this flag, so Kill and Complete also work on a paused tween.
    state->Paused = true;
    state->Notify(Pausing);
}

void Tween::Resume() {
    if (TweenState* state = Find()) state->Paused = false;
}

void Tween::Kill() {
    if (TweenState* state = Find()) state->Kill();
}
void Tween::Complete() {
    if (TweenState* state = Find()) state->Complete(true);
}
void Tween::CompleteSilently() {
    if (TweenState* state = Find()) state->Complete(false);
}

// --- TweenSequence ---

TweenSequence& TweenSequence::Add(double start, const Tween& tween) {
    TweenState* state = Find();
    // The state itself stays where it is in memory and only its owner changes. Nothing comes back
    // for a tween that has ended or already belongs to a sequence.
    std::unique_ptr<TweenState> added = state ? Engine::Tweens().Take(tween) : nullptr;
    if (!added) return *this;
    added->Nested = true;
    // An endless part would make the sequence's own length infinite.
    if (added->Passes < 0) added->Passes = 1;
    const double end = start + added->Length();
    state->Seconds = std::max(state->Seconds, end);
    // After those with the same start, so parts that begin together run in the order in which they
    // were added.
    const auto place = std::ranges::upper_bound(state->Parts, start, {}, &TweenState::Part::Start);
    state->Parts.insert(place, {start, end, std::move(added)});
    return *this;
}

TweenSequence& TweenSequence::Insert(float seconds, const Tween& tween) {
    return Add(std::max(seconds, 0.0f), tween);
}

TweenSequence& TweenSequence::Append(const Tween& tween) {
    TweenState* state = Find();
    if (!state) return *this;
    // Must be noted before Add, which moves the end. After appending 1 and then 2 seconds, this is
    // 1 and the sequence lasts 3; a Join then starts at 1.
    state->LastStart = state->Seconds;
    return Add(state->Seconds, tween);
}

TweenSequence& TweenSequence::Join(const Tween& tween) {
    TweenState* state = Find();
    return state ? Add(state->LastStart, tween) : *this;
}

TweenSequence& TweenSequence::Interval(float seconds) {
    // Both move to the end of the gap, so a Join after it starts there.
    if (TweenState* state = Find()) state->LastStart = state->Seconds += std::max(seconds, 0.0f);
    return *this;
}

TweenSequence& TweenSequence::Call(Callback callback) {
    // A part of no length: it runs once the sequence passes that time forwards, and stays silent
    // on the way back.
    return Append(Engine::Tweens().Delay(nullptr, 0, std::move(callback)));
}

// --- Tweens ---

Tweens::Tweens() {
    Engine::Frame().AddStep(Frame::Phase::Animate, [this] { Step(); });
}
// Defined here, where TweenState is complete, as the vector of unique pointers needs for deleting.
Tweens::~Tweens() = default;

Tween Tweens::Start(Handle target, std::unique_ptr<Motion> motion, float seconds, Ease ease) {
    auto state = std::make_unique<TweenState>();
    state->Target = target;
    state->Motion = std::move(motion);
    state->Seconds = std::max(seconds, 0.0f);
    state->Easing = ease;
    state->MadeInFrame = Engine::Frame().Count();
    // The handle has to be taken before the state is moved into the list.
    const Tween tween(state->GetHandle());
    _running.push_back(std::move(state));
    return tween;
}

Tween Tweens::Delay(Ref<Tracked> owner, float seconds, Tween::Callback callback) {
    // OnStep rather than OnComplete, so that with Repeat the call comes after each pass.
    return Start(owner.GetHandle(), nullptr, seconds, Ease::Linear).OnStep(std::move(callback));
}

TweenSequence Tweens::Sequence(Ref<Tracked> owner) {
    return TweenSequence(Start(owner.GetHandle(), nullptr, 0, Ease::Linear));
}

std::unique_ptr<TweenState> Tweens::Take(const Tween& tween) {
    const TweenState* state = tween.Find();
    // From the end, since the tween was most likely made just now.
    for (size_t i = _running.size(); state && i-- > 0;) {
        if (_running[i].get() != state) continue;
        // Leaves an empty slot instead of erasing it, since Step or ForEach may be walking the
        // list; the flag has Step clear it later.
        _someEnded = true;
        return std::move(_running[i]);
    }
    return nullptr;
}

void Tweens::Step() {
    const Frame& frame = Engine::Frame();
    // Callbacks may start tweens; those move from the next step on.
    const size_t count = _running.size();
    for (size_t i = 0; i < count; ++i) {
        TweenState* state = _running[i].get();
        if (state && !state->Ended && !state->Paused) {
            // A tween that was made in this frame begins at 0.
            double delta = state->Unscaled ? frame.UnscaledDelta() : frame.Delta();
            // Its owner may have made it at any point of the frame, and that frame's delta lies
            // before its start.
            if (state->MadeInFrame == frame.Count()) delta = 0;
            bool failed = true;
            guarded("tween", [&] {
                state->Advance(state->Time + delta, true);
                failed = false;
            });
            // A tween that has thrown would throw in every frame.
            if (failed || (state->Done && !state->Ended)) state->Retire();
        }
        // A tween that a later one's callback has ended is noticed here at the next step.
        _someEnded |= !state || state->Ended;
    }
    if (!_someEnded) return;
    _someEnded = false;
    std::erase_if(_running, [](const auto& state) { return !state || state->Ended; });
}

template <class Function>
void Tweens::ForEach(Ref<Tracked> target, Function function) const {
    // Tweens without an owner cannot be reached this way.
    if (!target) return;
    const auto visit = [&](const auto& self, TweenState& state) -> void {
        if (state.Ended) return;
        if (state.Target == target.GetHandle() && !state.Done) function(state);
        for (size_t i = 0; i < state.Parts.size(); ++i)
            self(self, *state.Parts[i].Tween);
    };
    // Tweens that the function's callbacks start are left alone, and the index stays valid when
    // the list grows.
    const size_t count = _running.size();
    for (size_t i = 0; i < count; ++i) {
        if (_running[i]) visit(visit, *_running[i]);
    }
}

bool Tweens::IsTweening(Ref<Tracked> target) const {
    bool found = false;
    ForEach(target, [&](const TweenState&) { found = true; });
    return found;
}
void Tweens::Kill(Ref<Tracked> target) {
    ForEach(target, [](TweenState& state) { state.Kill(); });
}
void Tweens::Complete(Ref<Tracked> target) {
    ForEach(target, [](TweenState& state) { state.Complete(true); });
}
void Tweens::CompleteSilently(Ref<Tracked> target) {
    ForEach(target, [](TweenState& state) { state.Complete(false); });
}

}  // namespace engine
