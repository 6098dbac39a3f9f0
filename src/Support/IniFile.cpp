/*
 * Keeps an ini file as a list of UTF-8 lines and edits single lines in place, which preserves
 * comments and order. The constructor detects the encoding and splits the text; lookups scan the
 * lines each time, so there is no index to keep in step. Set edits the lines and also records the
 * change, and Save replays those records on a fresh copy of the file before writing it.
 */
#include "Support/IniFile.h"

#include "Platform/FileSystem.h"
#include "Platform/LetterCase.h"
#include "Support/TextCode.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>

namespace {

constexpr std::string_view Utf16Mark = "\xFF\xFE";
constexpr std::string_view Utf8Mark = "\xEF\xBB\xBF";

std::string_view Trim(std::string_view text) {
    auto first = text.find_first_not_of(" \t");
    return first == text.npos ? std::string_view{}
                              : text.substr(first, text.find_last_not_of(" \t") - first + 1);
}

bool IsQuoted(std::string_view text) {
    return text.size() >= 2 && (text[0] == '"' || text[0] == '\'') && text.back() == text[0];
}

bool IsHeader(std::string_view line) { return Trim(line).starts_with('['); }

// Comments and lines without an equals sign give an empty key, which FindKey never matches.
std::string_view KeyOf(std::string_view line) {
    auto equals = line.find('=');
    return equals == line.npos || Trim(line).starts_with(';') ? std::string_view{}
                                                              : Trim(line.substr(0, equals));
}

std::string_view ValueOf(std::string_view line) {
    // Splits at the first equals sign, so "Path=a=b" has the value "a=b". Callers pass only lines
    // that FindKey has found, which do have one.
    auto value = Trim(line.substr(line.find('=') + 1));
    return IsQuoted(value) ? value.substr(1, value.size() - 2) : value;
}

// Quotes a value that would be read back differently; a line end in it would start a new line.
std::string Written(std::string_view value) {
    std::string text{value};
    std::ranges::replace_if(
        text, [](char c) { return c == '\r' || c == '\n' || c == '\0'; }, ' ');
    // A text that already has quotes gets a second pair, because ValueOf removes one pair when it
    // reads. Outer blanks need quotes to survive Trim.
    return IsQuoted(text) || Trim(text) != text ? '"' + text + '"' : text;
}

} // namespace

IniFile::IniFile(std::filesystem::path file) : m_file{std::move(file)} {
    // A file that can't be read counts as empty.
    auto bytes = ReadWholeFile(m_file).value_or(Bytes{});
    std::string text{reinterpret_cast<const char*>(bytes.data()), bytes.size()};
    if (text.starts_with(Utf16Mark)) {
        m_encoding = Encoding::Utf16;
        // One unit less for the mark: 10 bytes hold 4 characters after it. An odd last byte is
        // dropped by the division.
        std::u16string wide(text.size() / 2 - 1, u'\0');
        std::memcpy(wide.data(), text.data() + Utf16Mark.size(), wide.size() * 2);
        text = Utf16ToUtf8(wide);
    } else if (text.starts_with(Utf8Mark)) {
        text.erase(0, Utf8Mark.size());
    } else if (!IsUtf8(text)) {
        m_encoding = Encoding::CodePage;
        text = ToUtf8(text);
    }

    m_lines = SplitString(text, "\n");
    // A final line end leaves an empty piece after it, which would otherwise grow into an extra
    // blank line on writing.
    if (!m_lines.empty() && m_lines.back().empty()) m_lines.pop_back();
    for (auto& line : m_lines) {
        if (!line.ends_with('\r')) continue;
        // A single such line is enough for Write to end all lines this way.
        m_carriageReturns = true;
        line.pop_back();
    }
}

std::optional<std::string> IniFile::Find(std::string_view section, std::string_view key) const {
    auto header = FindSection(section);
    auto line = header ? FindKey(*header, key) : std::nullopt;
    if (!line) return {};
    return std::string{ValueOf(m_lines[*line])};
}

std::string IniFile::Get(std::string_view section, std::string_view key, std::string_view otherwise) const {
    return Find(section, key).value_or(std::string{otherwise});
}

std::int64_t IniFile::GetNumber(std::string_view section, std::string_view key,
                                std::int64_t otherwise) const {
    auto value = Find(section, key);
    if (!value) return otherwise;
    bool hexadecimal = value->starts_with("0x") || value->starts_with("0X");
    // Reads up to the first character that doesn't fit, so "12px" is 12. Base 10 is given
    // explicitly, so "010" is ten and not octal.
    return std::strtoll(value->c_str(), nullptr, hexadecimal ? 16 : 10);
}

void IniFile::Set(std::string_view section, std::string_view key, std::string_view value) {
    // An unchanged value isn't recorded, so Save won't overwrite what someone else has stored
    // there. A missing key differs even from an empty value and is added.
    if (Find(section, key) == value) return;
    m_changes.emplace_back(std::string{section}, std::string{key}, std::string{value});
    auto header = FindSection(section);
    if (!header) {
        // Sets the new section off with one blank line, unless there is one already or the file is
        // empty.
        if (!m_lines.empty() && !m_lines.back().empty()) m_lines.emplace_back();
        header = m_lines.size();
        m_lines.push_back("[" + std::string{section} + "]");
    }
    auto line = std::string{key} + "=" + Written(value);
    if (auto old = FindKey(*header, key))
        m_lines[*old] = std::move(line);
    else
        m_lines.insert(m_lines.begin() + static_cast<std::ptrdiff_t>(SectionEnd(*header)), std::move(line));
}

void IniFile::Set(std::string_view section, std::string_view key, std::int64_t value) {
    Set(section, key, std::to_string(value));
}

bool IniFile::Save() {
    IniFile newest{m_file};
    // If the file is gone or empty, the lines held here are written instead, so nothing that was
    // loaded is lost.
    if (newest.m_lines.empty()) newest = *this;
    for (const auto& [section, key, value] : m_changes) newest.Set(section, key, value);
    if (!newest.Write()) return false;
    // Cleared only after a successful write, so a later Save can try the same changes again.
    m_changes.clear();
    return true;
}

bool IniFile::Write() const {
    std::string text;
    for (auto& line : m_lines) text.append(line).append(m_carriageReturns ? "\r\n" : "\n");
    if (m_encoding == Encoding::CodePage) text = FromUtf8(text);
    if (m_encoding != Encoding::Utf16) return WriteWholeFile(m_file, std::as_bytes(std::span{text}));

    // The mark goes back in front, since the constructor recognises UTF-16 by it.
    auto wide = u"\uFEFF" + Utf8ToUtf16(text);
    return WriteWholeFile(m_file, std::as_bytes(std::span{wide}));
}

std::optional<std::size_t> IniFile::FindSection(std::string_view section) const {
    for (std::size_t i = 0; i < m_lines.size(); ++i) {
        auto line = Trim(m_lines[i]);
        // Without a closing bracket the count is huge and substr takes the whole rest, so "[FONT"
        // still names FONT. The first matching section wins.
        if (IsHeader(line) && EqualIgnoringCase(Trim(line.substr(1, line.find(']') - 1)), section)) return i;
    }
    return {};
}

std::optional<std::size_t> IniFile::FindKey(std::size_t section, std::string_view key) const {
    // The search ends at the next header, so equal keys in other sections don't interfere. Of
    // duplicates in one section, the first counts.
    for (auto i = section + 1; i < m_lines.size() && !IsHeader(m_lines[i]); ++i)
        if (!key.empty() && EqualIgnoringCase(KeyOf(m_lines[i]), key)) return i;
    return {};
}

// The line after the section's last line that isn't blank.
std::size_t IniFile::SectionEnd(std::size_t section) const {
    auto end = section + 1;
    // With a header at 0, a key at 1, a blank at 2 and the next header at 3 the result is 2, so a
    // new key goes before the blank line.
    for (auto i = end; i < m_lines.size() && !IsHeader(m_lines[i]); ++i)
        if (!Trim(m_lines[i]).empty()) end = i + 1;
    return end;
}
