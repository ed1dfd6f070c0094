#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Animated.h"
#include "engine/animation/FigureModel.h"
#include "engine/base/Event.h"
#include "engine/base/PooledList.h"
#include "engine/render/Drawable.h"
#include "engine/scene/Tinted.h"

namespace engine {

// A person or an animal that moves, in the world or on a canvas. In a template:
//
//     "Figure": {"model": "Figures/Character_Tidewick", "skin": "Normal", "animation": "Idle"}
//
// Animations are named with their direction, "Right/Right_Walk", or plainly, "Walk"; then the figure looks in
// the direction that its model says. To look to the left it is mirrored by the scale of its object.
class Figure : public Drawable, public Animated, public Tinted {
public:
    // False, and nothing changes, when there is no such skin.
    bool SetSkin(std::string_view name);
    const std::string& Skin() const { return _skinName; }

    bool HasAnimation(std::string_view name) const { return FindClip(name).Moves != nullptr; }
    float Length(std::string_view name) const;  // in seconds; 0 without such an animation
    // Plays the animation in place of the present one, whose `done` is then never called; nor is that of a
    // loop. False, and what is playing goes on, when there is no such animation. A loop that only gets
    // another direction goes on, too, so that whoever walks round a corner takes the next step with the other
    // foot.
    bool Play(std::string_view name, bool loop = false, std::function<void()> done = nullptr);
    const std::string& Playing() const { return _playing; }  // the last that was begun

    float Speed = 1;
    float Light = 0;                  // how much it is brightened, up to 1
    Event<const std::string&> EVENT;  // an event of the animation was reached

    Color GetTint() const override { return _tint; }
    void SetTint(Color tint) override { _tint = tint; }

    void Bind(Binder& bind) override;  // "model", "skin", "animation" (looped), "color", "speed"
    void OnEnable() override;
    void Draw(Painter& painter) override;
    Rect Bounds() const override;

protected:
    bool Advance(float seconds) override;

private:
    using Clip = FigureModel::Clip;
    struct Found {
        const Clip* Moves = nullptr;
        const Clip* Action = nullptr;  // the clip for directions without one of their own
        int Facing = 0;
    };
    struct Pose;

    Found FindClip(std::string_view name) const;
    const FigureModel::Skin* FindSkin(std::string_view name) const;
    // The values of all bones' channels: as the direction holds them, and as animations move them. What none
    // moves isn't a number there, and changes with the direction at once.
    PooledList<float> Stance() const;
    PooledList<float> Moves(const std::vector<float>& stance) const;
    void DrawPicture(Painter& painter, const Pose& pose, const FigureModel::Part& part,
                     const FigureModel::Look& look) const;
    void DrawLimb(Painter& painter, const Pose& from, const Pose& to, const FigureModel::Part& part,
                  const FigureModel::Look& look) const;

    std::shared_ptr<const FigureModel> _model;
    std::string _skinName = "Normal";
    std::string _playing;
    Color _tint;

    Found _clip;
    bool _loops = false;
    float _time = 0;
    size_t _nextEvent = 0;
    std::function<void()> _done;

    // The bones as the last animation left them. The new one takes over from there within a moment.
    std::vector<float> _before;
    float _sinceBefore = 0;
};

}  // namespace engine
