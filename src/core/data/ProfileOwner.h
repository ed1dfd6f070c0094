#pragma once

#include <memory>
#include <string>
#include <utility>

#include "core/data/BaseDataHandler.h"

namespace game {

// An owner of saved data whose record is one block of the profile that the server keeps.
template <class Profile>
class IProfileOwner {
public:
    virtual ~IProfileOwner() = default;

    // Takes the block over, or a fresh record when the profile has none. Saved with the next save.
    virtual void Parse(const Profile& profile) = 0;
    virtual void Give(Profile& profile) const = 0;
};

namespace detail {
template <class T>
struct BlockOf;
template <class P, class R>
struct BlockOf<std::shared_ptr<R> P::*> {
    using Profile = P;
    using Record = R;
};
}  // namespace detail

// Makes a saved-data handler or manager the owner of its block:
//
//     class LocationPetHandler : public ProfileOwner<BaseDataHandler, &ClientProfile::LocationPetsData> {
template <template <class> class Base, auto Block>
class ProfileOwner : public Base<typename detail::BlockOf<decltype(Block)>::Record>,
                     public IProfileOwner<typename detail::BlockOf<decltype(Block)>::Profile> {
public:
    using Profile = typename detail::BlockOf<decltype(Block)>::Profile;
    using Record = typename detail::BlockOf<decltype(Block)>::Record;

    void Parse(const Profile& profile) override {
        const auto& block = profile.*Block;
        this->SetData(block ? *block : Record());
        this->DataUpdated();
    }
    void Give(Profile& profile) const override { profile.*Block = std::make_shared<Record>(this->Data()); }
};

// A handler that only keeps its block, in the file of that name.
template <auto Block>
class ProfileBlockHandler : public ProfileOwner<BaseDataHandler, Block> {
public:
    explicit ProfileBlockHandler(std::string file, JsonRules rules = LocalDataManager::SerializerSettings)
        : _file(std::move(file)), _rules(rules) {}

protected:
    std::string FILE_NAME() const override { return _file; }
    JsonRules SerializerRules() const override { return _rules; }

private:
    std::string _file;
    JsonRules _rules;
};

}  // namespace game
