/*
 * Fills a Settings object from the ini file by walking two tables, which tie a section and a key
 * to a member. A new setting needs a member with its default and a row here. Numbers also have to
 * pass a range.
 */
#include "Support/Settings.h"

namespace {

// The pointer to member lets one loop read and write whichever text the row names.
struct TextRow {
    const char* section;
    const char* key;
    std::string Settings::*value;
};

struct NumberRow {
    const char* section;
    const char* key;
    int Settings::*value;
    int lowest;
    int highest;
};

// clang-format off
constexpr TextRow Texts[] = {
    {"CLIENT",     "Name",         &Settings::Name},
    {"CLIENT",     "Font",         &Settings::Font},
    {"LOGIN",      "Address",      &Settings::Address},
    {"WEB",        "HomePage",     &Settings::HomePage},
    {"WEB",        "ShopPage",     &Settings::ShopPage},
    {"REPORT",     "Host",         &Settings::ReportHost},
    {"REPORT",     "Account",      &Settings::ReportAccount},
    {"REPORT",     "Password",     &Settings::ReportPassword},
    {"REPORT",     "Folder",       &Settings::ReportFolder},
    {"DEVELOPERS", "Network",      &Settings::Network},
    {"DATA",       "MessageKey",   &Settings::MessageKey},
    {"DATA",       "CipherTables", &Settings::CipherTables},
    {"PATCH",      "PublicKey",    &Settings::PublicKey},
};

// Both limits belong to the range. The last one is the largest 32-bit int, so that what passes
// fits the member.
constexpr NumberRow Numbers[] = {
    {"CLIENT",     "Depth",         &Settings::Depth,         15, 32},
    {"LOGIN",      "Port",          &Settings::Port,          1, 65535},
    {"LOGIN",      "GamePort",      &Settings::GamePort,      1, 65535},
    {"DEVELOPERS", "NetLog",        &Settings::NetLog,        0, 1},
    {"DATA",       "TextMask",      &Settings::TextMask,      0, 255},
    {"DATA",       "CostumeOffset", &Settings::CostumeOffset, 0, 0x7FFFFFFF},
};
// clang-format on

} // namespace

Settings LoadSettings(const IniFile& file) {
    Settings settings;
    // The member still holds its default here, which serves as the fallback for a missing key.
    for (auto& row : Texts) settings.*row.value = file.Get(row.section, row.key, settings.*row.value);
    for (auto& row : Numbers) {
        auto number = file.GetNumber(row.section, row.key, settings.*row.value);
        // A number out of range is ignored, not clamped: Port = 70000 leaves 6001. The test comes
        // before the cast, which could otherwise change the number.
        if (number >= row.lowest && number <= row.highest) settings.*row.value = static_cast<int>(number);
    }
    // The table's range lets 17 to 31 through, too; a 24 becomes 32 here.
    if (settings.Depth != 15 && settings.Depth != 16) settings.Depth = 32;
    return settings;
}
