#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/tween/Tweens.h"
#include "sdk/support/api/Gallery.h"
#include "sdk/support/api/SupportServer.h"

namespace KelvorinSDK {

// Keeps what a player has begun to write, and what the server has not confirmed yet. Texts outlive the
// program, which a phone may end whenever the player looks at something else; pictures don't. The component
// lies on the overlay's canvas, to hear when that goes out of sight.
class DraftStore : public engine::Component {
public:
    struct SentMessage {
        std::string Text;
        bool IsComment = false;    // on a rating
        size_t KnownMessages = 0;  // how many the talk had before; of a letter: how many letters there were
    };
    // The drafts and the sent messages in the talk about one ticket.
    struct Talk {
        std::string Text, Comment;
        std::vector<GalleryPickerResult> Images;  // while another talk is shown
        std::string Returned;                     // what the text began with when a message last came back
        std::vector<SentMessage> Sent;            // still without an answer
        std::vector<SentMessage> Unanswered;      // the program or the connection ended before the answer

        void GiveBack(const std::string& message);
    };

    NewTicket Letter;                   // in the form
    std::map<std::string, Talk> Talks;  // by ticket
    Talk NewTalk;                       // has the letter once it is sent

    // Without a name nobody knows whose words they are: then they are not kept on the device.
    void Load(const std::string& player);
    // To be called after each change. It is written a little later, with those that follow.
    void Changed();
    // Remembers what was just sent until the answer is here. The talk is one of those above.
    void Await(Talk& talk, SentMessage message, const Promise<>& answer);
    // Turns unanswered messages that are missing from the talk back into drafts.
    void Settle(Talk& talk, const std::vector<Message>& messages);

    void OnPause(bool) override { Save(); }
    void OnQuit() override { Save(); }
    void OnDisable() override { Save(); }
    void OnDestroy() override { Save(); }

private:
    void Save();

    std::string _player;
    bool _isChanged = false;
    engine::Tween _saving;
};

}  // namespace KelvorinSDK
