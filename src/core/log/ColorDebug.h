/*
 * Wraps a text in colour tags, and in bold tags for the Solid variants, then logs it through the
 * one private Write. The tags are plain text in the message, so they show as colour only where the
 * output interprets them.
 */
#pragma once

#include "core/log/Log.h"

namespace game {

// Lines of the channel Info that stand out in the debug console.
class ColorDebug {
public:
    static void Red(std::string_view text) { Write("<color=red>", text, "</color>"); }
    // The tags close in the reverse order of opening, so that they nest.
    static void RedSolid(std::string_view text) { Write("<b><color=red>", text, "</color></b>"); }
    static void Blue(std::string_view text) { Write("<color=blue>", text, "</color>"); }
    static void BlueSolid(std::string_view text) { Write("<b><color=blue>", text, "</color></b>"); }
    static void Green(std::string_view text) { Write("<color=green>", text, "</color>"); }
    static void GreenSolid(std::string_view text) { Write("<b><color=green>", text, "</color></b>"); }
    static void Orange(std::string_view text) { Write("<color=#FF6600FF>", text, "</color>"); }
    static void OrangeSolid(std::string_view text) { Write("<b><color=#FF6600FF>", text, "</color></b>"); }

private:
    static void Write(std::string_view before, std::string_view text, std::string_view after) {
        // The text is an argument and not part of the format, so braces in it aren't read as
        // placeholders.
        MVC::Log::Info(Channel::Info, "{0}{1}{2}", before, text, after);
    }
};

}  // namespace game
