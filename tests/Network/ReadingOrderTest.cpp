// `Move(in.u16(), in.u16())` compiles, but C++ doesn't say whether x or y is read first. This test searches
// the client's sources for two reads in one expression. They are only allowed between braces or in separate
// statements.

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <sstream>

// Whether a call that reads begins here, like `.u16()` or `.text(12)`. Calls that write have a value:
// `.u16(x)`, `.text(x, 12)`.
static bool IsRead(std::string_view code) {
    for (std::string_view call : {".u8()", ".u16()", ".u32()", ".u64()", ".i8()", ".i16()", ".i32()",
                                  ".i64()", ".name()", ".rest()", ".shortText()"})
        if (code.starts_with(call)) return true;
    constexpr std::string_view text = ".text(";
    // A read has a single argument without brackets or commas: in `.text(12)` the first of these
    // characters is the closing bracket, in `.text(x, 12)` it is the comma.
    return code.starts_with(text) && code.find_first_of("(,)", text.size()) == code.find(')');
}

// The lines with a second read.
static std::vector<long> UnorderedReads(std::string_view code) {
    // One open bracket: whether it is a brace, and how many reads stand directly in it since the
    // last point where C++ fixes the order.
    struct Level {
        bool braces;
        int reads;
    };
    // The file itself counts as a brace level. It stays on the stack even if brackets don't match,
    // so back() is valid.
    std::vector<Level> levels{{true, 0}};
    std::vector<long> lines;
    for (std::size_t i = 0; i < code.size(); ++i) {
        auto& level = levels.back();
        auto next = code.substr(i);
        if (next.starts_with("//")) {
            i = std::min(code.find('\n', i), code.size());
        } else if (code[i] == '"') {
            while (++i < code.size() && code[i] != '"') i += code[i] == '\\';
        } else if (next.starts_with("'(") || next.starts_with("')") || next.starts_with("'\"")) {
            i += 2;
        } else if (code[i] == '(' || code[i] == '{' || code[i] == '[') {
            levels.push_back({code[i] == '{', 0});
        } else if (code[i] == ')' || code[i] == '}' || code[i] == ']') {
            // Copied because level refers to the element that is removed next. A closed brace ends
            // a statement without a semicolon, so the outer count starts again.
            bool block = level.braces;
            if (levels.size() > 1) levels.pop_back();
            if (block) levels.back().reads = 0;
        } else if (code[i] == ';' || next.starts_with("&&") || next.starts_with("||") ||
                   next.starts_with(" : ") || (code[i] == ',' && level.braces)) {
            // What stands before these is evaluated first, or, for the two sides of ` : `, only
            // one is evaluated. A comma counts only between braces, since arguments in round
            // brackets have no fixed order.
            level.reads = 0;
        } else if (code[i] == '.' && IsRead(next) && ++level.reads == 2) {
            // Comparing with exactly 2 reports an expression once, however many reads follow.
            lines.push_back(std::count(code.begin(), code.begin() + i, '\n') + 1);
        }
    }
    return lines;
}

TEST(ReadingOrder, FindsTwoReadsInOneExpression) {
    for (const char* ordered : {
             "auto x = in.u16(); auto y = in.u16();",
             "list.push_back({in.u32(), in.name()});",
             "for (auto entry : in.entries(in.u8(), 5)) a[entry.u8()] = 1;",
             "if (in.u8() == 1 && in.u8() == 2) { x = in.u8(); } y = in.u8();",
             "auto count = wide ? in.u32() : in.u8();",
             "out.u8(in.u8()).u16(in.u16());",
         })
        EXPECT_THAT(UnorderedReads(ordered), testing::IsEmpty()) << ordered;
    // These samples don't trip the search of the sources below, which includes this file, because
    // texts in quotes are skipped.
    for (const char* unordered : {
             "Move(in.u16(), in.u16());",
             "auto seconds = in.u8() * 60 + in.u8();",
             "Point p{in.u16() | in.u8(), 0};",
             "log.Print(\"%d (%s)\", in.u8(), in.text(12));",
             "m_names[in.u8()] = 1, list.emplace_back(in.u8(), a, in.u8());",
         })
        EXPECT_THAT(UnorderedReads(unordered), testing::SizeIs(1)) << unordered;
}

TEST(ReadingOrder, NoSourceHasTwoReadsInOneExpression) {
    // The paths are relative, so the test must run two folders below the project's root; a missing
    // folder makes the iterator throw.
    for (const char* folder : {"../../src", "../../tests"})
        for (const auto& file : std::filesystem::recursive_directory_iterator{folder}) {
            std::ifstream in{file.path()};
            std::ostringstream source;
            // For other files and for folders the source stays empty and gives no lines.
            if (file.path().extension() == ".cpp" || file.path().extension() == ".h") source << in.rdbuf();
            EXPECT_THAT(UnorderedReads(source.str()), testing::IsEmpty()) << "in lines of " << file.path();
        }
}
