#pragma once

#include <functional>
#include <map>
#include <vector>

#include "content/story/Words.h"
#include "scenarios/records/StageActs.h"

// Makes the acts of a scenario from what people wrote. The README tells which words there are.
class ActsMaker {
public:
    using WordsOf = std::function<Words(const engine::Json& source)>;

    ActsMaker(WordsOf words, bool isStoryScene) : _wordsOf(std::move(words)), _isStoryScene(isStoryScene) {}

    std::vector<game::ScenarioAct> Make(const engine::Json& steps);

private:
    // Adds acts that are played together.
    void AddStep(const engine::Json::Array& step);
    void AddGroup(std::vector<game::ScenarioAct> acts);
    void AddAct(std::shared_ptr<game::IActData> data);
    void AddBars(bool show);
    std::shared_ptr<game::IActData> Say(Words& words);
    void EndConversation();

    WordsOf _wordsOf;
    bool _isStoryScene;
    bool _isDark = false;
    std::vector<game::ScenarioAct> _acts;
    std::map<game::DialogueSide, game::DialogueActorData> _speakers;  // who is on the screen
};
