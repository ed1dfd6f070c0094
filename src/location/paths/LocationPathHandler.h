#pragma once

#include <memory>

#include "core/managers/BaseHandler.h"

namespace game {

class CharactersPathBuilder;
class FogPathBuilder;
class LocationView;

// The grid of the loaded location: what stands where, and the ways over it.
class LocationPathHandler : public BaseHandler {
public:
    LocationPathHandler();
    ~LocationPathHandler() override;

    CharactersPathBuilder& CharactersPath() const { return *_charactersPath; }
    FogPathBuilder& FogPath() const { return *_fogPath; }

    using BaseHandler::Initialize;

    // Called when a location loads. The zones must be there, and no object yet.
    void Initialize(LocationView& view);

    void OnInitialize() override;

private:
    void OnZoneOpened(int zone);

    std::unique_ptr<CharactersPathBuilder> _charactersPath;
    std::unique_ptr<FogPathBuilder> _fogPath;
};

}  // namespace game
