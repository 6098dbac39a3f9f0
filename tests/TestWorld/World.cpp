/*
 * Creates the data folder first, then writes pictures, messages, tables and sounds into it, and
 * last the options. The text mask comes from the default Settings.
 */
#include "TestWorld/World.h"

#include "Support/GameOption.h"
#include "Support/Settings.h"
#include "TestWorld/Messages.h"
#include "TestWorld/Sounds.h"
#include "TestWorld/Tables.h"
#include "TestWorld/TestFolder.h"
#include "TestWorld/WritePictures.h"

void WriteWorld(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder / "data");
    WritePictures(folder);

    RecordedLog log;
    RecordedErrors errors;
    const DataFolder data{folder, static_cast<std::uint8_t>(Settings{}.TextMask), log, errors};
    WriteMessages(data);
    WriteGameTables(data);
    WriteSounds(data);

    // Options that can't be set in any window.
    IniFile optionFile{folder / "GameOption.ini"};
    // Existing options are read first, so only the two effects change and the player's other
    // choices survive.
    auto option = LoadGameOption(optionFile);
    option.WeatherEffect = option.FogEffect = true;
    SaveGameOption(option, optionFile);
    optionFile.Save();
}
