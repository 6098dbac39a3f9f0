#pragma once
// The chat between players, and the game's messages in it.
//
//     chat.SubmitChatLine("]Who comes along?");              // sends it as if the player had typed it
//     chat.Hear(Channel::Guild, {speaker, name, text});      // a line, a balloon and an entry in the log
//     chat.lines.Add("$6You have learnt it");                // only adds a line
//
// ChatCommands.h has the chat's own commands, and Hearing.h its packets.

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

// Removes line breaks, so that a message of another player is always one line.
std::string InOneLine(std::string text);

class Chat : public ChatServices {
public:
    explicit Chat(const ChatServices& services);
    Chat(const Chat&) = delete;

    // False when the player has repeated a line too often and is muted for a while.
    bool SubmitChatLine(const std::string& line);
    ChatSteps steps;
    void AllowRepeat() { m_flood.AllowRepeat(); } // the next line may be repeated
    CClientCommand commands;

    struct Said {
        std::uint32_t speaker;
        std::string name;
        std::string text;
        int kind = -1;       // -1: the channel's kind
        bool lit = false;    // a light stands behind the line's icon
        bool titled = false; // the balloon also shows the speaker's title
    };
    // Ignores blocked players, and channels that are switched off.
    void Hear(Channel channel, Said said);
    Event<void(char_type& speaker, std::string_view text)> OnHeard; // a character near the hero speaks
    void ShowBalloon(const char_type& speaker, std::string_view text, int kind, bool titled = false);
    MessageList lines;
    ChatLog log;

    // The channel for lines without a prefix. Only one is active at a time.
    Channel channel() const { return m_channel; }
    void SwitchChannel(Channel to, bool on);
    void EndChannel(Channel gone); // when the player has left those who could hear him

    // Completes a typed quotation mark to a whisper to this player. False when there was none.
    bool start_whisper_to(std::string_view name);
    WhisperNames whisperNames;

    // Players whose messages are ignored.
    std::vector<std::string> blocked;
    bool IsBlocked(std::string_view name) const;

    const std::string& Text(TextId text) const { return ui.texts.GetGameText(text); }
    const std::string& Text(int group, int index) const { return ui.texts.GetGameText(group, index); }

private:
    void OpenLine();
    void Submit(EditBox& box);
    bool OnKey(const KeyEvent& key);
    bool Send(std::string line);
    void Reset();
    void ForgetPlayer();

    Channel m_channel = Channel::Near;
    CChatHistory m_history;
    FloodGuard m_flood;
    int m_warning = 0;
    std::vector<Hook> m_hooks;
};
