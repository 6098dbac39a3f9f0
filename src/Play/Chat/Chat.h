#pragma once
// What players say to each other, and what the game tells them.
//
//     chat.SubmitChatLine("]Who comes along?");              // as if the player had typed it
//     chat.Hear(Channel::Guild, {speaker, name, text});      // a line, a balloon and an entry in the log
//     chat.lines.Add("$6You have learnt it");                // only a line
//
// Its own commands are in ChatCommands.h, its packets in Hearing.h.

#include "Interface/Ui.h"
#include "Network/CFenNetMngr.h"
#include "Places/Event.h"
#include "Places/Places.h"
#include "Play/Chat/Channels.h"
#include "Play/Chat/ChatLog.h"
#include "Play/Chat/ChatSteps.h"
#include "Play/Chat/ClientCommands.h"
#include "Play/Chat/FloodGuard.h"
#include "Play/Chat/MessageList.h"
#include "Play/Chat/TypedLines.h"
#include "World/Overheads.h"

struct ChatServices {
    Places& places;
    World& world;
    CFenNetMngr& net;
    Ui& ui;
    Overheads& overheads;
    GuildMarks& marks;
    ServerOptions& options;
    const Clock& calendar;
    bool inHouse = false;
    std::function<void()> saveOptions = [] {};
};

// What others say is one line, whatever they have put into it.
std::string InOneLine(std::string text);

class Chat : public ChatServices {
public:
    explicit Chat(const ChatServices& services);
    Chat(const Chat&) = delete;

    // False when the player has said the same too often and isn't heard for a while.
    bool SubmitChatLine(const std::string& line);
    ChatSteps steps;
    void AllowRepeat() { m_flood.AllowRepeat(); } // of the line that follows
    CClientCommand commands;

    struct Said {
        std::uint32_t speaker;
        std::string name;
        std::string text;
        int kind = -1; // when it isn't the channel's
    };
    // Nothing is heard of those whom the player has blocked, or while the channel is off.
    void Hear(Channel channel, Said said);
    Event<void(char_type& speaker, std::string_view text)> OnHeard; // close by
    void ShowBalloon(const char_type& speaker, std::string_view text, int kind);
    MessageList lines;
    ChatLog log;

    // Where he speaks without a prefix. One channel is on at a time.
    Channel channel() const { return m_channel; }
    void SwitchChannel(Channel to, bool on);

    // A lone quote becomes a whisper to whoever is clicked; false when none was typed.
    bool start_whisper_to(std::string_view name);
    WhisperNames whisperNames;

    // Nobody hears from them.
    std::vector<std::string> blocked;
    bool IsBlocked(std::string_view name) const;

    const std::string& Text(int group, int index) const { return ui.texts.GetGameText(group, index); }

private:
    void OpenLine();
    void Submit(EditBox& box);
    bool OnKey(const KeyEvent& key);
    bool Send(std::string line);
    void Reset();

    Channel m_channel = Channel::Near;
    CChatHistory m_history;
    FloodGuard m_flood;
    int m_warning = 0;
    std::vector<Hook> m_hooks;
};
