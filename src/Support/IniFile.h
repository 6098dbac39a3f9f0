#pragma once
// A file of "[SECTION]" and "Key=Value" lines. Letter case doesn't matter in sections and keys. Unknown lines
// and comments stay where they are. Values are UTF-8 here, whatever encoding the file has.
//
//     IniFile options{folder / "GameOption.ini"};      // empty when there is none
//     auto size = options.GetNumber("FONT", "Size_12", 12);
//     options.Set("FONT", "Size_12", size);
//     options.Save();

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class IniFile {
public:
    explicit IniFile(std::filesystem::path file);

    std::optional<std::string> Find(std::string_view section, std::string_view key) const;
    std::string Get(std::string_view section, std::string_view key, std::string_view otherwise = {}) const;
    // Decimal, or hexadecimal after "0x". A text that isn't a number counts as 0.
    std::int64_t GetNumber(std::string_view section, std::string_view key, std::int64_t otherwise = 0) const;

    void Set(std::string_view section, std::string_view key, std::string_view value);
    void Set(std::string_view section, std::string_view key, std::int64_t value);

    // Writes what has changed to the file that was read, in the same encoding. What another client has changed
    // there meanwhile stays.
    bool Save();

private:
    enum class Encoding { Utf8, CodePage, Utf16 };
    struct Change {
        std::string section, key, value;
    };

    bool Write() const;
    std::optional<std::size_t> FindSection(std::string_view section) const;
    std::optional<std::size_t> FindKey(std::size_t section, std::string_view key) const;
    std::size_t SectionEnd(std::size_t section) const;

    std::filesystem::path m_file;
    std::vector<std::string> m_lines; // without line ends
    std::vector<Change> m_changes;    // since the last Save
    Encoding m_encoding = Encoding::Utf8;
    bool m_carriageReturns = false;
};
