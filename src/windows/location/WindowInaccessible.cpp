/*
 * Fills a notice with the title of the quest that an object waits for and a picture that depends
 * on both the quest and the object, and closes on the OK button.
 */
#include "windows/location/WindowInaccessible.h"

#include <string>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "quests/QuestManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowInaccessibleMediator> windows;

void WindowInaccessibleView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_infoText", InfoText)("_icon", Icon)("_okButton", OkButton);
}

void WindowInaccessibleMediator::ShowStart() {
    const std::string quest = TitleOf(Data().QuestId, LocalesCategory::Quests);
    Target().InfoText->SetText(LocalizationKeys::UI::TXT_INACCESSIBLE(quest));
    std::string picture =
        QuestManager().GetQuestNotActiveSTaskSpriteName(Data().QuestId, Data().MapObjectGuid);
    // The name of a quest giver begins with this, the name of the portrait doesn't.
    constexpr std::string_view Speaker = "QV_UI_";
    // "QV_UI_Guest" becomes "Guest", while a name without the beginning is used whole. Only the
    // front is cut, so the same letters further on would stay.
    if (picture.starts_with(Speaker)) picture.erase(0, Speaker.size());
    Target().Icon->SetSprite(ResourcesManager().Sprite().Get(picture));
    Subscribe(Target().OkButton->CLICK, on<&WindowInaccessibleMediator::Close>(this));
}

}  // namespace game
