#pragma once
// Words for celebrations. Only a few of the players who type one are heard, and a firework bursts over them.

#include "Play/Chat/Chat.h"

class EventWords {
public:
    explicit EventWords(Chat& chat);

private:
    bool Type(std::string& line);
    void Hear(char_type& speaker, std::string_view text) const;
    bool Says(int group, int first, int count, std::string_view line) const;
    int PlayersInView() const;

    Chat& m_chat;
    std::vector<Hook> m_hooks;
};
