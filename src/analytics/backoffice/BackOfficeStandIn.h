#pragma once

#include "analytics/ServiceRecord.h"
#include "analytics/backoffice/BackOfficeLibrary.h"
#include "engine/base/Ref.h"

namespace game {

// Takes the back office's place on machines that have none, and writes down what it is told. What it does
// stands in the settings:
//
//     "backOffice": {"standIn": {"delay": 0.3,          seconds until it has started
//                                "fails": false,        whether it then says that it has not
//                                "silent": false}}      whether it never says anything
class BackOfficeStandIn : public BackOfficeLibrary, public Tracked {
public:
    Json Call(std::string_view operation, const Json::Array& arguments) override;

    const ServiceRecord& Record() const { return _record; }

private:
    void Start();

    ServiceRecord _record{"Back office"};
    bool _isStarted = false;
};

}  // namespace game
