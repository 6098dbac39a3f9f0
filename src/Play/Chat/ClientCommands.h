#pragma once
// Commands that start with "/" and are carried out by the client itself. Features add their own:
//
//     m_commands = chat.commands.Add({
//         {"shadowmove", [this](const Words& typed) { ... }},
//         {{"big", "size"}, [this](const Words& typed) { ... }, ForWhom::Developers},
//     });
//
// A command gets all words of the line as they were typed, beginning with its own name. Letter case doesn't
// matter in the name.

#include "Places/PlaceList.h"

#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <vector>

enum class ForWhom { Developers, Everybody }; // Developers: only on the developers' network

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

    // False when there is no such command, or not for this player. The line begins with its "/".
    bool Dispatch(std::string_view line, bool inHouse);
    std::string Listing() const; // commands for developers are marked [i], the others [O]

private:
    using Key = std::pair<std::string, std::string>;
    std::map<Key, std::weak_ptr<const Row>> m_rows;
};
