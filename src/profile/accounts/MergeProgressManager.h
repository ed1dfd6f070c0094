#pragma once

#include <optional>

#include "core/data/BaseDataManager.h"
#include "net/records/Messages.h"

namespace game {

struct NetData;

enum class MergePlatform { None, Facebook, Google, Apple };

// The choice between two progresses, while the player has not made it yet. It is offered again at the next
// start.
struct MergeProgress {
    MergePlatform Platform = MergePlatform::None;
    std::optional<RegisterResult> Result;

    static constexpr auto members() { return fields<&MergeProgress::Platform, &MergeProgress::Result>; }
};

// Links the player's progress to the social account after each login there. When the account has a progress
// already, the player chooses between the two; taking that one begins the game anew with it.
class MergeProgressManager : public BaseDataManager<MergeProgress> {
public:
    bool IsActiveMerge() const { return _data.Result.has_value(); }
    // Offers the choice that was left open. False when there is none to make; a login that has linked
    // nothing is forgotten then.
    bool CheckUnfinishedMerge();

    // The server could not be told; the player may choose again.
    Listeners<const NetData&>& Error() { return _error; }
    Listeners<>& End() { return _end; }            // nothing is left to choose
    Listeners<>& Complete() { return _complete; }  // right after that, when the game goes on as it is

    void Initialize() override;

private:
    std::string FILE_NAME() const override { return "MergeProgress"; }
    std::string FOLDER_NAME() const override { return "Library"; }
    JsonRules SerializerRules() const override { return {.EnumNames = true}; }

    void OnLogin() { Register({}); }
    void Register(const Guid& kept, bool startsAnew = false);
    void Parse(const RegisterResult& result);
    void ParseError(const NetData& data);
    bool IsLoginOver(const NetData& data) const;
    void GiveUp();
    bool TryOpenMergeWindow(const PublicProfile& profile);
    void Save(MergeProgress data);

    bool _startsAnew = false;  // the other progress is on its way
    OneListener<const NetData&> _error;
    OneListener<> _end;
    OneListener<> _complete;
};

}  // namespace game
