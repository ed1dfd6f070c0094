#pragma once

// Where the files of the content go. A file that no row names ships with the program: so does everything
// that the game needs before its first download is done. The first row that fits decides.
struct Place {
    const char* Files;  // the whole path, as a regular expression
    // The label that the game downloads them by; $1 stands for a part of the path. Null if players never do.
    const char* Label;
    // Files that tend to change together: if one changes, players download the whole pack again.
    const char* Pack;
    bool AlsoShips = false;
};

constexpr Place Places[] = {
    // The pictures that only the opening film is made of.
    {"Film/.*", nullptr, nullptr},
    // The scenes as the location editor reads them.
    {"QV_Scenario_.*/Bytes/.*", nullptr, nullptr},

    // A location's own content; that of the places inside it is downloaded with it.
    {R"((?:World/|QV_(?:\w+_)?|Sound/QV_\w+_)(Location_\d\d).*)", "$1", "$1"},

    // The texts that ship serve until the first download.
    {"Localizations/.*", "Localizations", "Localizations", true},
    {"Censure/.*", "Censure", "Censure"},
    {"(UIIcon|Prefab)/QV_UI_(Icon_)?(Bank|StarterPack|PromoPack).*", "IAPOffers", "IAPOffers"},
    {"(UIIconAtlas|Renovation_tip_|QV_AudioMixer|QV_UI_|Prefab/QV_UI_).*", "IncludeInBuild", "Interface"},

    {"Sound/.*", "Location_Common", "Sounds"},
    {"UIIcon/.*", "Location_Common", "Icons"},
    {"(World|Figures|Prefab|Palette)/.*|QV_.*", "Location_Common", "World"},
};
