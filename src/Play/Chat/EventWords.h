#pragma once
// Words of a celebration. Of all who type one only one in so many says it aloud, and a firework bursts over him.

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
