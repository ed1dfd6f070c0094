#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"

namespace KelvorinSDK {

// What a row of a list stands for.
struct SupportButtonData {
    std::string id;
    std::string title;
    std::string keywords;                // words by which it is found as well
    std::vector<std::string> questions;  // titles of what lies behind it
};

// A row that can be chosen: stands beside its button.
class SupportItem : public engine::Component {
public:
    using OnClick = std::function<void(const std::string& id)>;

    void SetData(const SupportButtonData& data, OnClick onClick);
    // Shows the row if the text leads to it; an empty text leads to all.
    bool SetActiveByText(std::string_view text);

    void Bind(engine::Binder& bind) override;

private:
    void Click() { _onClick(_data.id); }

    engine::Ref<engine::Label> _text;
    SupportButtonData _data;
    OnClick _onClick;
};

// "Today 14:05", "3 May, 09:30": milliseconds since 1970 on the device's clock.
std::string GetDateText(uint64_t milliseconds);

}  // namespace KelvorinSDK
