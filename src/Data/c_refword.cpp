#include "Data/c_refword.h"

#include "Data/FileHeader.h"
#include "Support/TextCode.h"

#include <algorithm>

namespace {

constexpr auto Name = "data\\ext\\misc_01.dat";
constexpr int Level = 2; // words of higher levels are allowed

char FirstByte(const std::string& word) { return word.front(); }

} // namespace

bool c_refword::Load(const DataFolder& folder) {
    m_words.clear();
    auto bytes = folder.Read(Name);
    if (!bytes) return true;

    ByteReader in{*bytes};
    int failed = 0; // number of the first check that failed
    auto check = [&](int number) {
        if (in.failed() && failed == 0) failed = number;
    };
    in.skip(FileHeader);
    auto count = in.u32();
    check(118);
    for (std::uint32_t i = 0; i < count && failed == 0; ++i) {
        int level = in.u8();
        check(130);
        in.skip(1);
        check(135);
        auto length = in.u8();
        check(140);
        auto word = folder.MaskedText(in, length);
        check(146);
        length = in.u8(); // length of another text, which the client doesn't use
        check(151);
        in.skip(length);
        check(157);
        if (level <= Level && !word.empty()) m_words.push_back(std::move(word));
    }
    // Sorted by first byte, so that a search only compares the words that could match
    std::ranges::stable_sort(m_words, {}, FirstByte);
    if (failed == 0 && !in.atEnd()) failed = 173;
    return failed == 0 || folder.FileLoadFail("c_refword::c_refword", failed, Name);
}

bool c_refword::FilterText(std::string& text) const {
    if (text.starts_with('/')) return false;
    bool found = false;
    for (std::size_t at = 0; at < text.size();) {
        auto rest = std::string_view{text}.substr(at);
        const auto likely = std::ranges::equal_range(m_words, rest.front(), {}, FirstByte);
        const auto word = std::ranges::find_if(likely, [&](auto& w) { return rest.starts_with(w); });
        if (word == likely.end()) {
            at += CharacterLength(text, at);
            continue;
        }
        text.replace(at, word->size(), word->size(), '-');
        at += word->size();
        found = true;
    }
    return found;
}

bool c_refword::check_char_name(std::string name) const {
    constexpr std::string_view refused = "\"#$%&' ,/?\\`";
    for (std::size_t i = 0; i < name.size(); ++i) {
        if (static_cast<unsigned char>(name[i]) < 0x80) {
            if (refused.find(name[i]) != refused.npos) return false;
            continue;
        }
        // The euro sign has only one byte, so the dollar sign after it isn't half a character.
        if (name.compare(i, 2, "\x80$") == 0) return false;
        ++i; // skip the character's second byte, which could look like another character
    }
    return !name.empty() && !FilterText(name);
}
