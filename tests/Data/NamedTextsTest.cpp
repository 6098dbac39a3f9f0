/*
 * Searches the program's sources for texts named by a group and an index and checks that the test
 * world's message table has each one found. Code loads one source file without its line comments,
 * first collects the integer constants and then reads the number pairs behind certain marks. It is
 * a plain text search and no parser, so whatever doesn't look like two known numbers is passed
 * over.
 */
#include "Data/TextDeal.h"
#include "Support/Lines.h"
#include "TestWorld/Messages.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

#include <charconv>
#include <map>

namespace {

namespace fs = std::filesystem;

// The code names texts in these ways:
//
//     constexpr TextId TooPoor{324, 11}, TooHeavy{Words, 3};
//     Text(245, 0)    GetGameText(Words, 4)    Tell({14, 2})    TextId{470, 9}
//
// Numbers that are only known while the client runs are left out.
class Code {
public:
    explicit Code(const fs::path& file) {
        std::ifstream in{file};
        // Without a comment find gives npos and the whole line is kept. The line break is put back
        // so that words of two lines don't run together.
        for (std::string line; std::getline(in, line);) m_text += line.substr(0, line.find("//")) + '\n';
    }

    std::vector<TextId> texts() {
        // The constants have to be known first, since Take looks up names such as Words.
        ReadNumbers();
        for (const std::string_view call : {"Text(", "GetGameText(", "Tell({", "TextId{"})
            EachBehind(call, [this](std::string_view rest) { Take(rest); });
        // One declaration can name several texts, so each brace up to the semicolon is tried:
        // TooPoor{324, 11}, TooHeavy{Words, 3} gives two.
        EachBehind("TextId ", [this](std::string_view rest) {
            rest = rest.substr(0, rest.find(';'));
            for (auto at = rest.find('{'); at != rest.npos; at = rest.find('{', at + 1))
                Take(rest.substr(at + 1));
        });
        // The list is moved out, so this is meant to be called once for each object.
        return std::move(m_found);
    }

private:
    template <typename Function>
    void EachBehind(std::string_view mark, Function does) {
        const std::string_view text = m_text;
        // The character before the mark must not belong to a word. Otherwise "Text(" would also be
        // found inside "GetGameText(" and that text would be counted twice.
        for (auto at = text.find(mark); at != text.npos; at = text.find(mark, at + 1))
            if (at == 0 || !IsPartOfWord(text[at - 1])) does(text.substr(at + mark.size()));
    }
    static bool IsPartOfWord(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

    // constexpr int Words = 324, Prices = 325;
    void ReadNumbers() {
        EachBehind("constexpr int ", [this](std::string_view rest) {
            for (rest = rest.substr(0, rest.find(';')); !rest.empty();) {
                const auto name = TakeWord(rest);
                // A constexpr function has a bracket here instead of the equals sign and is left
                // alone.
                if (!Skip(rest, '=')) return;
                if (const auto number = ToNumber(TakeWord(rest))) m_numbers[std::string{name}] = *number;
                if (!Skip(rest, ',')) return;
            }
        });
    }
    // Two numbers: a group and an index.
    void Take(std::string_view rest) {
        const auto group = ToNumber(TakeWord(rest));
        if (!group || !Skip(rest, ',')) return;
        const auto index = ToNumber(TakeWord(rest));
        // The index must end the expression. Text(245, 0 + i) is refused, because a space follows
        // the 0 and the real index isn't known.
        if (index && !rest.empty() && std::string_view{",)}"}.find(rest[0]) != rest.npos)
            m_found.push_back({*group, *index});
    }

    static std::string_view TakeWord(std::string_view& rest) {
        // With nothing but blanks left, find_first_not_of gives npos; min turns that into the
        // whole rest, as remove_prefix must not go past the end. Line breaks count as blanks, so
        // wrapped arguments are read too.
        rest.remove_prefix(std::min(rest.find_first_not_of(" \n"), rest.size()));
        std::size_t end = 0;
        while (end < rest.size() && IsPartOfWord(rest[end])) ++end;
        const auto word = rest.substr(0, end);
        rest.remove_prefix(end);
        return word;
    }
    static bool Skip(std::string_view& rest, char sign) {
        rest.remove_prefix(std::min(rest.find_first_not_of(" \n"), rest.size()));
        if (!rest.starts_with(sign)) return false;
        rest.remove_prefix(1);
        return true;
    }
    std::optional<int> ToNumber(std::string_view word) const {
        int number = 0;
        const auto end = word.data() + word.size();
        // The number has to fill the whole word. Of 0x1F only the 0 would be read, so the word is
        // looked up as a name instead and not found.
        if (const auto [at, error] = std::from_chars(word.data(), end, number);
            error == std::errc{} && at == end)
            return number;
        const auto known = m_numbers.find(word);
        return known == m_numbers.end() ? std::nullopt : std::optional{known->second};
    }

    std::string m_text;
    // std::less<> allows a search by string_view without making a string.
    std::map<std::string, int, std::less<>> m_numbers;
    std::vector<TextId> m_found;
};

} // namespace

TEST(NamedTexts, AllAreInTheTestWorldsTable) {
    const TestFolder test;
    WriteMessages(test.folder);
    TextDeal texts;
    ASSERT_TRUE(texts.LoadFile(test.folder, "data\\ext\\misc_05.dat"));
    std::size_t count = 0;
    const fs::path sources = fs::path{"../../src"}; // tests run in their own folder
    for (const auto& file : fs::recursive_directory_iterator{sources}) {
        const auto& path = file.path();
        // These read other tables, whose columns have two numbers as well.
        if (path.filename() == "ServerTables.cpp" || (path.extension() != ".cpp" && path.extension() != ".h"))
            continue;
        // The loop runs over a vector returned by value. A reference into the temporary Code
        // object would not be sure to outlive it.
        for (const TextId text : Code{path}.texts()) {
            ++count;
            EXPECT_TRUE(texts.Has(text)) << path << ": {" << text.group << ", " << text.index << "}";
        }
    }
    // Without this the test would also pass if the search recognised nothing at all.
    EXPECT_GT(count, 300u);
}
