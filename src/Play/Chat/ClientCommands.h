#pragma once
// Lines that begin with "/" and that the client carries out by itself. Features bring their own:
//
//     m_commands = chat.commands.Add({
//         {"shadowmove", [this](const Words& typed) { ... }},
//         {{"big", "size"}, [this](const Words& typed) { ... }, ForWhom::Developers},
//     });
//
// A command gets all words of the line as they were typed, its own first. Letters of either case are the
// same.

#include "Places/PlaceList.h"

#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <vector>

enum class ForWhom { Developers, Everybody }; // developers: on their own network

class CClientCommand {
public:
    using Words = std::vector<std::string>;
    struct Name {
        Name(const char* theWord, const char* theSubWord = "") : word{theWord}, subWord{theSubWord} {}
        std::string word, subWord;
    };
    struct Row {
        Name name;
        std::function<void(const Words& typed)> does;
        ForWhom whom = ForWhom::Everybody;
    };

    [[nodiscard]] Hook Add(std::initializer_list<Row> rows);

    enum class Answer { Unknown, Done, NotBuilt };
    Answer Dispatch(std::string_view line, bool inHouse); // with its "/"
    std::string Listing() const; // those of developers have an [i], the others an [O]

private:
    using Key = std::pair<std::string, std::string>;
    std::map<Key, std::weak_ptr<const Row>> m_rows;
};
