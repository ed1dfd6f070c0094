#pragma once

#include "net/design/DesignModel.h"

namespace game {

Link<DesignModel> EmptyDesignModel();

// The configuration with the tag that the server gave it, as it is kept on the device.
struct DesignModelData {
    std::string ETag;  // empty: none was ever received
    Link<DesignModel> Model = EmptyDesignModel();
    std::string Version;  // of the game that has received it
    int Revision = 0;     // counts the models since the start; not saved

    static constexpr auto members() {
        using T = DesignModelData;
        return fields<&T::ETag, &T::Model, &T::Version>;
    }
};

// Base of the classes that answer questions about one section of the configuration. They read the model that
// is there at the moment of the call.
class BaseDesignModelSettings {
public:
    explicit BaseDesignModelSettings(const DesignModelData& data) : _data(data) {}
    BaseDesignModelSettings(const BaseDesignModelSettings&) = delete;

protected:
    // A part of the model that may be kept.
    template <class T>
    Link<T> Part(const T* part) const {
        return Link<T>(part, _data.Model.Document());
    }

    const DesignModelData& _data;
};

}  // namespace game
