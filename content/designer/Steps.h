#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace game {

class Assembler;
struct GameObjectsSettings;

// Whether a thing can be restored up to this stage. A ruin has only the step to the building that it becomes.
bool HasStage(const std::filesystem::path& content, const std::string& type, int stage);

// Finds steps that a ruin never reaches, and steps to a state without a picture, by the templates in
// `content`: there the thing would vanish from the map of whoever paid for the step. The assembler knows in
// which file each thing is written.
std::vector<std::string> StepsWithoutPicture(const GameObjectsSettings& settings, const Assembler& assembler,
                                             const std::filesystem::path& content);

}  // namespace game
