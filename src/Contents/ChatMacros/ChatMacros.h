#pragma once
// Chat lines that the client types for the player. They come from a file that is dropped on the window
// ("*.cs.xml"):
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

    // Plays the file after those that are still running. Tells the player when it can't be read, and returns
    // false.
    bool Load(const std::string& path);
    bool Add(std::string_view file);
    bool playing() const { return !m_running.empty() || !m_waiting.empty(); }

private:
    // An element of the file that is being played, and the position in it.
    struct Progress {
        const XmlNode* node;
        std::size_t child = 0;
        std::size_t line = 0; // the current line of a text
        bool paused = false;  // the pause before that line has been made
        int turns = 1;        // remaining turns of a loop, including the current one
    };

    bool Drop(const std::string& path);
    void Update();
    bool Step(); // false when it has to wait
    bool Enter(const XmlNode& node);
    bool Say(Progress& place, const std::string& text);
    bool Wait(double seconds);
    std::string ExpandValues(std::string_view line) const;
    void Clear();

    const GameTools& m_game;
    std::deque<XmlNode> m_waiting; // the first one is being played
    std::vector<Progress> m_running;
    std::map<std::string, std::string> m_values;
    double m_delay = 0; // in milliseconds, from m_since
    Milliseconds m_since = 0;
    PlaceHooks<ChatMacros> m_places;
};
