/*
 * Defines the channels as consecutive values from 0, with Count as the end marker.
 */
#pragma once

#include "core/Game.h"

namespace game {

// What a log line is about. Developers choose the channels that they want to see.
enum class Channel {
    Log,
    Error,
    Warning,
    Exceptions,
    Info,
    Renovation,
    RenovationBundlesLoader,
    Analytics,
    LoadBundle,
    ClientServer,
    Purchasing,
    LocalData,
    Tutorial,
    Windows,
    // Keeps the value 14 occupied. Without it BackOfficeAnalytics would move from 15 to 14, and
    // all later channels would shift too.
    Reserved14,
    BackOfficeAnalytics,
    Reserved16,
    Reserved17,
    Notifications,
    Advertisement,
    InternetConnection,
    Core,
    Facebook,
    Reserved23,
    Huddle,
    Reserved25,
    Reserved26,
    LoadingImprovements,
    ABTest,
    LockScreen,
    Reserved30,
    Reserved31,
    Actions,
    Reserved33,
    Reserved34,
    Reserved35,
    Reserved36,
    SpriteAtlasLoader,
    Reserved38,
    Inbox,
    Collections,
    Scenario,
    Configuration,
    Subtitles,
    DailyTask,
    Support,
    Character,
    Launch,
    AppStore,
    // Stays last, so that its value, 49, equals the number of entries before it. FindChannel
    // refuses it as a channel.
    Count
};

}  // namespace game
