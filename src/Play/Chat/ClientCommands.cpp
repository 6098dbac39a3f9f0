/*
 * Keeps the commands that features add and runs the one whose name begins a typed line. The map
 * holds only weak pointers; the Hook from Add owns the rows, so a command vanishes when its Hook
 * is dropped.
 */
#include "Play/Chat/ClientCommands.h"

#include "Support/Format.h"
#include "Support/TextCode.h"

#include <algorithm>

namespace {

std::string Lower(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
    return text;
}

} // namespace

Hook CClientCommand::Add(std::initializer_list<Row> rows) {
    auto all = std::make_shared<std::vector<std::shared_ptr<const Row>>>();
    for (const auto& row : rows) {
        all->push_back(std::make_shared<const Row>(row));
        // Adding a name again replaces the earlier command, which doesn't return when the newer
        // Hook is dropped.
        m_rows[{Lower(row.name.word), Lower(row.name.subWord)}] = all->back();
    }
    return all;
}

std::string CClientCommand::Listing() const {
    constexpr int columns = 3; // in the message box
    std::string lines;
    int count = 0;
    for (const auto& [name, held] : m_rows)
        if (const auto row = held.lock())
            lines += Sprintf("[%s] /%-16s", row->whom == ForWhom::Everybody ? "O" : "i",
                             name.first + " " + name.second) +
                     (++count % columns == 0 ? "\n" : "");
    return lines;
}

bool CClientCommand::Dispatch(std::string_view line, bool inHouse) {
    if (!line.starts_with('/')) return false;
    const auto words = SplitString(line.substr(1), " ", true);
    if (words.empty()) return false;
    const auto may = [inHouse](ForWhom whom) { return inHouse || whom == ForWhom::Everybody; };
    const auto word = Lower(words[0]);
    // The name of two words is tried first: /big size 3 looks for big size, then for big alone.
    for (const auto& subWord : {words.size() > 1 ? Lower(words[1]) : "", std::string{}}) {
        const auto found = m_rows.find({word, subWord});
        if (found == m_rows.end()) continue;
        // The locked pointer keeps the row alive while it runs, even if the command drops its own
        // Hook.
        if (const auto row = found->second.lock(); row && may(row->whom)) {
            row->does(words);
            return true;
        }
    }
    return false;
}
