#pragma once
// The client types lines for the player, from a file that he drops on the window ("*.cs.xml"):
//
//     <Script>
//         <Value name='who' value='Li Wei'/>
//         <Loop name='i' start='1' end='4' step='1' intarvalTime='2'>Hello #who#, number #i#</Loop>
//     </Script>

#include "ChatMacros/CXMLMng.h"
#include "Play/GameTools.h"

#include <map>

class ChatMacros {
public:
    explicit ChatMacros(const GameTools& game);

    // Played after those that still run. False, and a word to the player, when it can't be read.
    bool Load(const std::string& path);
    bool Add(std::string_view file);
    bool playing() const { return !m_running.empty() || !m_waiting.empty(); }

private:
    // A part of the file that is being played, and how far.
    struct Progress {
        const XmlNode* node;
        std::size_t child = 0;
        std::size_t line = 0; // within a text
        bool paused = false;  // before that line
        int turns = 1;        // of a loop, this one included
    };

    bool Drop(const std::string& path);
    void Update();
    bool Step(); // false when something has to be waited for
    bool Enter(const XmlNode& node);
    bool Say(Progress& place, const std::string& text);
    bool Wait(double seconds);
    std::string ExpandValues(std::string_view line) const;
    void Clear();

    const GameTools& m_game;
    std::deque<XmlNode> m_waiting; // the first is being played
    std::vector<Progress> m_running;
    std::map<std::string, std::string> m_values;
    double m_delay = 0; // milliseconds, from m_since
    Milliseconds m_since = 0;
    PlaceHooks<ChatMacros> m_places;
};
