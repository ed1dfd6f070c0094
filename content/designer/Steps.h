#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace game {

class Assembler;
struct GameObjectsSettings;

// Whether a thing can be restored so far. Of a ruin there is only the way to what it becomes.
bool HasStage(const std::filesystem::path& content, const std::string& type, int stage);

// What is wrong with the steps by which things are restored, held against the templates that the build has
// made of their pictures in `content`. A thing that reaches a state without a look is gone, so such a step
// would destroy it for whoever pays. The assembler knows in which file each thing is written.
std::vector<std::string> StepsWithoutPicture(const GameObjectsSettings& settings, const Assembler& assembler,
                                             const std::filesystem::path& content);

}  // namespace game
