/*
 * Carries drafts and unconfirmed messages over the end of the program, as one JSON entry per
 * player in a shared file. Changed plans a write, while Await writes at once and forgets the
 * message when its answer arrives. Load brings messages that were still waiting back as
 * Unanswered, since their answers can no longer come. Settle then looks for them in the talk and
 * turns the missing ones into drafts again.
 */
#include "sdk/support/api/DraftStore.h"

#include <algorithm>
#include <utility>

#include "engine/Engine.h"
#include "sdk/support/api/CacheUtility.h"

namespace KelvorinSDK {

using engine::Json;

namespace {

constexpr float SavingDelay = 1;  // seconds

// A talk with nothing to keep gives a null value, as no key is ever set; Save leaves such values
// out. Images and Returned are not written.
Json Write(const DraftStore::Talk& talk) {
    Json json;
    if (!talk.Text.empty()) json["text"] = talk.Text;
    if (!talk.Comment.empty()) json["comment"] = talk.Comment;
    // Unanswered messages are older than those in Sent, so they go first. Settle depends on this
    // order after the next Load.
    for (const auto* list : {&talk.Unanswered, &talk.Sent}) {
        for (const auto& [text, isComment, known] : *list) {
            json["sent"].Items().push_back(
                Json::Object{{"text", text}, {"isComment", isComment}, {"known", int64_t(known)}});
        }
    }
    return json;
}

DraftStore::Talk ReadTalk(const Json& json) {
    DraftStore::Talk talk{.Text = json["text"].AsString(), .Comment = json["comment"].AsString()};
    for (const Json& sent : json["sent"].Items()) {
        talk.Unanswered.push_back(
            {sent["text"].AsString(), sent["isComment"].AsBool(), size_t(sent["known"].AsInt())});
    }
    return talk;
}

}  // namespace

void DraftStore::Load(const std::string& player) {
    _player = player;
    // An empty name also stops Save, so nothing is read or written for an unknown player.
    if (_player.empty()) return;
    const Json all = CacheUtility::LoadDrafts();
    const Json& json = all[_player];
    const Json& letter = json["letter"];
    Letter.name = letter["name"].AsString();
    Letter.email = letter["email"].AsString();
    Letter.type = TicketType(letter["type"].AsInt());
    Letter.message = letter["message"].AsString();
    NewTalk = ReadTalk(json["newTalk"]);
    for (const auto& [ticket, talk] : json["talks"].Members())
        Talks[ticket] = ReadTalk(talk);
}

void DraftStore::Changed() {
    _isChanged = true;
    // A running delay is not restarted. Someone who types without a pause is therefore saved about
    // once a second, instead of not until they stop.
    if (_saving.IsRunning()) return;
    _saving = engine::Engine::Tweens().Delay(this, SavingDelay, [this] { Save(); }).Unscaled();
}

void DraftStore::Save() {
    if (!_isChanged || _player.empty()) return;
    Json json;
    const auto add = [](Json& to, std::string_view name, Json value) {
        if (!value.IsNull()) to[name] = std::move(value);
    };
    // The type alone doesn't count as a draft.
    if (!Letter.name.empty() || !Letter.email.empty() || !Letter.message.empty()) {
        json["letter"] = Json::Object{{"name", Letter.name},
                                      {"email", Letter.email},
                                      {"type", int(Letter.type)},
                                      {"message", Letter.message}};
    }
    add(json, "newTalk", Write(NewTalk));
    Json talks;
    for (const auto& [ticket, talk] : Talks)
        add(talks, ticket, Write(talk));
    add(json, "talks", std::move(talks));

    Json all = CacheUtility::LoadDrafts();  // the other players of this device keep theirs
    // The old entry goes first, because add skips a null value: a player whose last draft is gone
    // then disappears from the file instead of keeping outdated texts.
    all.Remove(_player);
    add(all, _player, std::move(json));
    // After a failed write the mark stays set, so the next Save tries again.
    _isChanged = !CacheUtility::SaveDrafts(all);
}

// The callback holds the talk by reference, so it must be a member of this store. Entries of a
// std::map keep their address when others are added, but a talk must not be erased while an answer
// is awaited.
void DraftStore::Await(Talk& talk, SentMessage message, const Promise<>& answer) {
    talk.Sent.push_back(message);
    _isChanged = true;
    Save();  // at once: what has left must not look like something that was never sent
    answer.Done(engine::whileAlive(this, [this, &talk, text = std::move(message.Text)] {
        // The search is by text. If "Hi" was sent twice, each answer removes one of the two.
        const auto sent = std::ranges::find(talk.Sent, text, &SentMessage::Text);
        if (sent != talk.Sent.end()) talk.Sent.erase(sent);
        Changed();
    }));
}

void DraftStore::Settle(Talk& talk, const std::vector<Message>& messages) {
    size_t next = 0;  // they have arrived in their order
    // The list is emptied before the loop, so a second call doesn't give the same messages back
    // again.
    for (const SentMessage& sent : std::exchange(talk.Unanswered, {})) {
        Changed();
        // If the talk had 4 messages when "Hi" was sent, the search starts at index 4 and an older
        // "Hi" at index 1 doesn't count. After a match at 4, a second "Hi" is looked for from 5
        // on. The limit to the size keeps the start valid when the talk is shorter than
        // remembered.
        const size_t first = std::min(std::max(next, sent.KnownMessages), messages.size());
        const auto found =
            std::find_if(messages.begin() + ptrdiff_t(first), messages.end(), [&](const Message& message) {
                return message.role == MessageRole::User && message.text == sent.Text;
            });
        if (found != messages.end()) {
            next = size_t(found - messages.begin()) + 1;
        } else if (sent.IsComment) {
            talk.Comment = sent.Text;
        } else {
            talk.GiveBack(sent.Text);
        }
    }
}

// Puts the message before what is being typed, and behind those that have come back already.
void DraftStore::Talk::GiveBack(const std::string& message) {
    // The added line end lets Returned match even when nothing was typed behind it. Example: with
    // "c" typed, giving back "a" makes "a\nc" and Returned "a\n"; giving back "b" then cuts that
    // beginning off and makes "a\nb\nc".
    std::string typed = Text + '\n';
    if (typed.starts_with(Returned)) {
        typed.erase(0, Returned.size());
    } else {
        // The player has edited the returned part, so the whole text now counts as typed.
        Returned.clear();
    }
    Returned += message + '\n';
    Text = Returned + (typed == "\n" ? "" : typed);
    // Takes off the line end that was added for the comparison.
    Text.pop_back();
}

}  // namespace KelvorinSDK
